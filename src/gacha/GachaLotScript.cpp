/*
 * Registers the four result scenes and feeds them: single or ten-draw, charas or items. Each
 * builder makes an empty screen, adds its script and passes it the results with the pace of that
 * scene. The results come from the static lists of GachaLotScript and GachaLotForItemScript, which
 * ten-draws read as well, so these must be filled before a scene opens.
 */
#include "gacha/GachaLotScript.h"

#include "core/CommonFunc.h"
#include "gacha/TenDrawScript.h"
#include "model/ItemBase.h"

// The four result scenes: what each shows, and at which pace.

namespace {

using namespace gacha;

constexpr int charaSceneFPS = 30;

// Can come back without prizes, unlike `itemResults`; the kind is the one last stored in
// `charaGachaType`.
Results charaResults() {
  return {{GACHA_TYPE_CHARA, GachaLotScript::charaGachaType}, prizesOf(GachaLotScript::lotCharas)};
}

/// A scene that is opened without a draw shows a stand-by item.
Results itemResults() {
  auto prizes = prizesOf(GachaLotForItemScript::lotItems);
  if (prizes.empty()) prizes.emplace_back(*ItemBase::create("Item01001", 1));
  return {{GACHA_TYPE_ITEM}, prizes};
}

class GachaLot10RenScript : public TenDrawScript {
public:
  static void buildScene() {
    // Only the two chara scenes set a frame rate; the item scenes run at the one they find.
    // GachaScript sets the player's own rate again on the way back.
    CommonFunc::setFPS(charaSceneFPS);
    const auto screen = look::screen({});
    screen.canvas->add<GachaLot10RenScript>()->build(
        screen, charaResults(),
        {.wait = waitOf(GachaLotScript::charaGachaType), .interval = 150, .secondsToReveal = 0.3f});
  }

private:
  static int waitOf(CharaGachaType kind) {
    if (kind == CharaGachaType::NewFacePickup) return 110;
    // Any kind not named here, the normal one included, gets the longest wait.
    return kind == CharaGachaType::Kamikourin ? 50 : 250;
  }
};

class GachaLot10RenForItemScript : public TenDrawScript {
public:
  static void buildScene() {
    const auto screen = look::screen({});
    screen.canvas->add<GachaLot10RenForItemScript>()->build(screen, itemResults(),
                                                            {.wait = 10, .interval = 200, .secondsToReveal = 1.7f});
  }
};

// A scene is opened by its name, so these strings must match what is passed to
// `SceneChanger::goScene`.
const DefineScene chara("GachaLot", GachaLotScript::buildScene);
const DefineScene item("GachaLotForItem", GachaLotForItemScript::buildScene);
const DefineScene tenCharas("GachaLot10Ren", GachaLot10RenScript::buildScene);
const DefineScene tenItems("GachaLot10RenForItem", GachaLot10RenForItemScript::buildScene);

}  // namespace

void GachaLotScript::buildScene() {
  CommonFunc::setFPS(charaSceneFPS);
  const auto screen = look::screen({});
  screen.canvas->add<GachaLotScript>()->build(
      screen, charaResults(),
      {.stageEnd = 300, .approach = 276, .syutyusenDispTime = 300, .modoruButtonDispTime = 400, .soundDelay = 0});
}

void GachaLotForItemScript::buildScene() {
  const auto screen = look::screen({});
  // Here the reveal at 225 comes 75 after the stage's end, and the sound another 0.3 later.
  screen.canvas->add<GachaLotForItemScript>()->build(
      screen, itemResults(),
      {.stageEnd = 150, .approach = 150, .syutyusenDispTime = 225, .modoruButtonDispTime = 300, .soundDelay = 0.3});
}
