// The rods that act on an area in front of the player.
#include "action/tools/ActionFieldMagneScript.h"
#include "action/tools/ActionFieldStopScript.h"
#include "action/tools/StageTools.h"
#include "action/tools/ToolParts.h"
#include "core/behaviours/SpriteAnimeScript.h"
#include "menu/AudioScript.h"

namespace stageTools {
namespace {

constexpr float fieldDistance = 3.5f;

/// Two halves of equal length; the alpha starts at 0 and changes by a half's step in each of its ticks.
struct Fade {
  // {8, 0.1, -0.1} rises to 0.8 at tick 8 and is back at 0 at tick 16. {4, 0.1, 0.2} reaches 0.4,
  // then passes 1 and is clamped, so that field stays visible.
  int halfTicks;
  float firstStep, secondStep;
};

void tint(GameObject& field, Color color) {
  for (const auto& picture : field.getAllBelow<SpriteRenderer>()) picture->color = color;
}

// The fade is tied to the player and not to the field. If the field disappears early, the ticks
// still run out and `end` still clears the running flag, without which the rod would refuse every
// later press.
void fade(Player& player, const Ref<GameObject>& field, Fade how, std::function<void()> end) {
  eachTick(player, [field, how, end, ticks = 0, alpha = 0.0f]() mutable {
    // The count is compared before it is raised, so each half gets exactly halfTicks steps and
    // `end` runs in call 2 * halfTicks.
    alpha += ticks++ < how.halfTicks ? how.firstStep : how.secondStep;
    if (field) tint(*field, Color().withAlpha(std::clamp(alpha, 0.0f, 1.0f)));
    if (ticks < 2 * how.halfTicks) return true;
    end();
    return false;
  });
}

/// The first press: the field catches what is in it until the fade ends.
void openField(Player& player, const std::string& tool, Ref<ActionFieldStopScript>& field, bool& isRunning, Fade how) {
  const auto object = tools::spawn(tool, ahead(player, fieldDistance), player.object().worldScale());
  // The running flag is still false here, so a failed creation leaves the rod ready for another
  // press.
  if (!object) return;
  // `field` refers to the player's own member. What is stored here is what the next press finds,
  // and its presence makes that press the closing one.
  field = object->get<ActionFieldStopScript>();
  isRunning = true;
  player.attackBufTimeCnt = 0;
  tint(*object, Color().withAlpha(0));
  tools::setMonochrome(player, true);
  // The field itself stays after the fade; only its catching ends. The references captured here
  // are to members of the player, who also drives the fade.
  fade(player, object, how, [&player, &isRunning, &field] {
    if (field) field->OnTriggerEnd = true;
    tools::setMonochrome(player, false);
    isRunning = false;
  });
}

/// The second press.
void closeField(Player& player, Ref<ActionFieldStopScript>& field, bool& isRunning) {
  // The flag is raised again for the closing fade, so a third press can't reach a field that is
  // about to be destroyed.
  isRunning = true;
  field->GravityRetrun();
  tint(field->object(), {0.5f, 0.5f, 0.5f, 0.5f});
  // Alpha climbs to 0.5 in 10 ticks and is back at 0 after 20. Only then is the field destroyed
  // and the member emptied, which makes the next press an opening one.
  fade(player, field->object(), {10, 0.05f, -0.05f}, [&field, &isRunning] {
    if (field) field->object().destroy();
    field = nullptr;
    isRunning = false;
  });
}

void setAnimated(const ActionFieldStopScript& field, bool isAnimated) {
  for (const auto& animation : field.object().getAllBelow<SpriteAnimeScript>()) animation->setEnabled(isAnimated);
}

void aim(ActionFieldMagneScript& magnet, const Player& player) {
  using enum ActionFieldMagneScript::MagneDirectType;
  magnet.MagneDirect = player.directRight ? Right : Left;
  magnet.object().setAngle(player.directRight ? 0 : 180);
}

Ref<ActionFieldMagneScript> holdMagnet(Player& player, const std::string& tool,
                                       ActionFieldMagneScript::MagneType type) {
  const auto object = tools::attach(tool, player.object(), {0.05f, 0});
  const auto magnet = object->get<ActionFieldMagneScript>();
  magnet->shotPlayer = player;
  magnet->magneSN = player.magneSN;
  magnet->_MagneType = type;
  aim(*magnet, player);
  if (const auto image = object->child(player.magneSN == 1 ? "S_Image" : "N_Image")) image->setActive(true);
  return magnet;
}

}  // namespace

// One button does both halves: without a field it opens one, with a field it closes it. Presses
// during either fade are ignored through staticRodRunning.
void staticRod(Player& player) {
  if (player.inWater() || player.staticRodRunning) return;
  auto& field = player.staticStopScript;
  if (field) {
    AudioScript::startSE_ReStaticRod();
    // The pictures were stopped when the field opened, so they are set going again before it fades
    // out.
    setAnimated(*field, true);
    return closeField(player, field, player.staticRodRunning);
  }
  AudioScript::startSE_StaticRod();
  openField(player, "スタティックロッド", field, player.staticRodRunning, {8, 0.1f, -0.1f});
  // openField leaves the member empty when the object couldn't be created.
  if (field) setAnimated(*field, false);
}

void dimensionRod(Player& player) {
  if (player.inWater() || player.dimensionRodRunning) return;
  auto& field = player.dimensionStopScript;
  if (!field) {
    AudioScript::startSE_Dimention();
    // The opening place is remembered because the second press needs the distance between the two
    // places.
    player.dimentionCreatePos = ahead(player, fieldDistance);
    openField(player, "ディメンションロッド", field, player.dimensionRodRunning, {4, 0.1f, 0.2f});
    return;
  }
  AudioScript::startSE_ReDimention();
  player.attackBufTimeCnt = 0;
  player.dimentionReturnPos = ahead(player, fieldDistance);
  field->object().setWorldPosition(player.dimentionReturnPos);
  // A field opened at x = 3.5 and brought back at x = 10 gives a shift of 6.5. It must be stored
  // before closeField, which calls GravityRetrun on the field.
  field->DimentionReturnV3 = player.dimentionReturnPos - player.dimentionCreatePos;
  for (const auto& animation : field->object().getAllBelow<SpriteAnimeScript>()) animation->ResetAndStop();
  closeField(player, field, player.dimensionRodRunning);
}

void magneRod(Player& player) {
  using enum ActionFieldMagneScript::MagneType;
  if (std::exchange(player.magneRodRunning, true)) return;
  // Each use flips the sign, so the poles alternate. It has to happen before holdMagnet, which
  // copies the sign into the magnets and picks their picture by it.
  player.magneSN = -player.magneSN;
  const std::array magnets = {holdMagnet(player, "マグネロッド", MagneRod),
                              holdMagnet(player, "マグネロッドHi", HiMagneRod)};
  player.magneSN == 1 ? AudioScript::startSE_Magne_S() : AudioScript::startSE_Magne_N();
  // After the contacts, which give the orders, and before the tick, which uses them up.
  eachFrame(player, [&player, magnets] {
    // Gravity is restored every frame and then switched off only if orders are waiting, so he
    // falls again as soon as no magnet moves him.
    player.resetGravity();
    if (player.pushingAttackButton) {
      // He can turn while holding the button, so the magnets are turned after him each frame.
      for (const auto& magnet : magnets) aim(*magnet, player);
      if (!player.nextVelocityForces_Magne.empty()) player.rig->gravityScale = 0;
      return true;
    }
    player.magneRodRunning = false;
    for (const auto& magnet : magnets) magnet->object().destroy();
    // The sign can't have flipped since the start, because magneRodRunning refused further uses;
    // this therefore stops the sound that was started.
    player.magneSN == 1 ? AudioScript::stopSE_Magne_S() : AudioScript::stopSE_Magne_N();
    return false;
  });
}

}  // namespace stageTools
