/*
 * Builds a room where buttons heal the adventuring party or open the world map. Two behaviours sit
 * on the canvas: one handles the room's buttons, the other the sound on entering and the way back.
 * Each handler first asks singleTouchCheck and does nothing if that refuses the touch.
 */
#include "core/CommonFunc.h"
#include "core/CommonStatus.h"
#include "core/SceneChanger.h"
#include "core/look/Look.h"
#include "menu/AudioScript.h"
#include "menu/TojiruPopupScript.h"
#include "model/CharaBox.h"
#include "model/ItemBox.h"

// The scene "KoukokuRoom", where watching an advert heals the party.

namespace {

class KoukokuRoomCommonScript : public OrvithMonoBehaviour {
public:
  void pushHPKaihuku() {
    if (!CommonFunc::singleTouchCheck() || !CommonStatus::charaBox) return;
    // The popup and the sound come after the healing and saving call, so the message is never
    // shown before the work was requested.
    CharaBox::hpZenkaihukuAndSave(*CommonStatus::charaBox->boukenMember);
    TojiruPopupScript::create("冒険メンバーのHPが全回復した！");
    AudioScript::startSE_Zenkaihuku();
  }
  void pushPPKaihuku() {
    // Both boxes are checked before anything changes, because the members' PP are in one and the
    // equipment's in the other. A missing one would otherwise leave the job half done.
    if (!CommonFunc::singleTouchCheck() || !CommonStatus::charaBox || !CommonStatus::itemBox) return;
    CharaBox::ppZenkaihukuAndSave(*CommonStatus::charaBox->boukenMember);
    CommonStatus::itemBox->zenkaihukuPP();
    TojiruPopupScript::create("冒険メンバーと装備のPPが全回復した！");
    AudioScript::startSE_Zenkaihuku();
  }
  void pushChizu() {
    if (!CommonFunc::singleTouchCheck()) return;
    AudioScript::startSE_Button1();
    CommonFunc::createPrefab(World::find("Boad"), "Chizu/ChizuPopup");
  }
};

class KoukokuRoomModoruScript : public OrvithMonoBehaviour {
public:
  void started() override {
    OrvithStart();
    // The water sounds loop until they are stopped, so they would go on in this room.
    AudioScript::stopAnySE();
    // Sets the normal volume again, in case the last scene had lowered the music to a third for
    // water.
    AudioScript::updateNowBGMVolume();
  }
  void pushModoru() {
    if (!CommonFunc::singleTouchCheck()) return;
    // Starts the current track again only if it isn't playing, so music that goes on is not
    // interrupted.
    AudioScript::startBGM();
    AudioScript::startSE_Select1();
    SceneChanger::backScene();
  }
};

const DefineScene scene("KoukokuRoom", [] {
  const auto screen = look::screen({.title = "やすらぎの部屋", .scenery = "forest", .hasBack = true});
  const auto back = screen.canvas->add<KoukokuRoomModoruScript>();
  // The button is used without a check, so hasBack has to stay true above.
  screen.board->child("Header/BackButton")->get<Button>()->listen(back.get(), &KoukokuRoomModoruScript::pushModoru);
  const auto room = screen.canvas->add<KoukokuRoomCommonScript>();
  look::picture(screen.body, "Host", {0, 250, 500, 420}, "AA/しぃ");
  look::balloon(screen.body, "Welcome", {0, 480}, "ゆっくりしていってね！");
  look::button(screen.body, "HPKaihukuButton", {0, -100, 640, 120}, "HPを全回復", look::Skin::Primary, "heart")
      ->listen(room.get(), &KoukokuRoomCommonScript::pushHPKaihuku);
  look::button(screen.body, "PPKaihukuButton", {0, -240, 640, 120}, "PPを全回復", look::Skin::Primary, "star")
      ->listen(room.get(), &KoukokuRoomCommonScript::pushPPKaihuku);
  look::button(screen.body, "ChizuButton", {0, -380, 640, 120}, "世界地図", look::Skin::Normal, "map")
      ->listen(room.get(), &KoukokuRoomCommonScript::pushChizu);
});

}  // namespace
