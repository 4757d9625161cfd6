/*
 * Builds the settings scene as two pages of rows, each a plate with a label and its controls or
 * one wide button. Small scripts on the canvas, the plates and the buttons answer the taps. The
 * switches come from the table of SettingButtonsScript, which also turns the pages, so the scene
 * has to hand it both pages and the texts that it rewrites.
 */
#include "core/CommonFunc.h"
#include "core/SavedPlace.h"
#include "core/look/Look.h"
#include "core/status/Field.h"
#include "core/status/Player.h"
#include "core/status/Version.h"
#include "engine/device/Device.h"
#include "engine/ui/Layout.h"
#include "menu/AudioScript.h"
#include "menu/InstScript.h"
#include "menu/ScreenKit.h"
#include "menu/SettingButtonsScript.h"
#include "menu/SettingVolumeScript.h"
#include "menu/YesNoPopupScript.h"
#include "save/SaveManager.h"

// The scene "Setting".

namespace {

constexpr float width = 860, height = 126;

/// The name may change in the popup that the button opens.
class SettingMainScript : public OrvithMonoBehaviour {
public:
  Ref<Text> playerNameText;

  void pushPlayerNameHenkouButton() { CommonFunc::createPrefab(World::find("Boad"), "Timeline/TimelineSettingPopup"); }
  void started() override { CommonStatus::getPlayerName(); }
  void frame() override { playerNameText->text = CommonStatus::playerName; }
  // Tied to the end of the canvas, so it runs whichever way the scene is left.
  void destroyed() override { InstScript::leaveScene(); }
};

class SettingMapPositionResetButtonScript : public OrvithMonoBehaviour {
public:
  void push() {
    if (!CommonFunc::singleTouchCheck()) return;
    AudioScript::startSE_Submit1();
    YesNoPopupScript::create("冒険モードのプレイヤーの位置を「はじめから」にします。よろしいですか？",
                             execResetMapPotision);
  }
  // Static, so the popup can call it without holding on to this button. `saveFieldAndPlace` is
  // given only the field's name; position and direction therefore have to be in CommonStatus
  // before the call.
  static void execResetMapPotision() {
    CommonStatus::playerX = 466.5f;
    CommonStatus::playerY = 9.5f;
    CommonStatus::playerZ = 0;
    CommonStatus::playerDirect = CommonStatus::DIRECT_DOWN;
    saveFieldAndPlace("Field00003");
  }
};

class SettingSaveDeleteButtonScript : public OrvithMonoBehaviour {
public:
  void pushButton() {
    if (!CommonFunc::singleTouchCheck()) return;
    YesNoPopupScript::create(
        "この端末のなかまとアイテムを消して、\nゲームを終了します。\n"
        "<color=red>サーバーにない分はもどりません。</color>\n本当によろしいですか？",
        deleteSave);
  }

private:
  // Each group is cleared and then written on its own. Groups outside the list, such as SG_SETTING
  // and SG_TIME_MEMORY, keep their data, so the settings survive.
  static void deleteSave() {
    for (const int group : {SG_COMMON, SG_CHARABOX, SG_ITEM}) {
      SaveManager::clearSaveData(group);
      SaveManager::saveExec(group);
    }
    // Nothing here empties the creatures and items in memory. Quitting ends the session that still
    // holds them.
    device::quit();
  }
};

/// Makes today's login bonus count as not received.
class SettingDebugButtonScript : public OrvithMonoBehaviour {
public:
  void push() {
    if (!CommonFunc::singleTouchCheck()) return;
    SaveManager::secureSave("lastDate_Present", "", SG_TIME_MEMORY);
    SaveManager::saveExec(SG_TIME_MEMORY);
  }
};

// The rows

Ref<look::Plate> row(look::Parent page, const std::string& name, const std::string& words) {
  // The shared left part of a row. Callers put their controls on the returned plate, to the right
  // of the label.
  const auto plate = look::plate(page, name, {0, 0, width, height});
  look::text(plate, "Words", {-220, 0, 370, 60}, words, look::Type::Heading);
  return plate;
}

void addName(look::Parent page, const Ref<GameObject>& canvas) {
  const auto plate = row(page, "PlayerName", "名前");
  // The script sits on the canvas and not on the plate, because the plate belongs to page 1, which
  // is switched off while page 2 shows.
  const auto script = canvas->add<SettingMainScript>();
  script->playerNameText = look::text(plate, "PlayerNameText", {20, 0, 340, 60}, "", look::Type::Body);
  look::button(plate, "PlayerNameHenkouButton", {310, 2, 200, 96}, "変更")
      ->listen(script.get(), &SettingMainScript::pushPlayerNameHenkouButton);
}

void addVolume(look::Parent page, const std::string& name, const char* words, SettingVolumeScript::Kind kind) {
  const auto plate = row(page, name, words);
  const auto script = plate->object().add<SettingVolumeScript>();
  script->kind = kind;
  // Makes one of the two volume buttons; the method pointer decides the direction. It captures by
  // reference, which is fine only because it is called within this function.
  const auto step = [&](const std::string& suffix, float x, const char* icon, void (SettingVolumeScript::*change)()) {
    const auto button = look::iconButton(plate, name + suffix, {x, 2}, icon);
    button->listen(script.get(), change);
    const auto hold = button->object().add<LongPress>();
    // Holding the button repeats the method that a tap calls, at this interval: 1 / 0.05 = 20
    // changes a second.
    hold->interval = 0.05f;
    // Copies `script` and `change`, since this handler outlives `addVolume` and references to its
    // locals would dangle.
    hold->onHeld.listen(script, [script, change] { (script.get()->*change)(); });
  };
  step("Down", 0, "minus", &SettingVolumeScript::volumeDown);
  script->text = look::text(plate, name + "Text", {115, 0, 110, 60}, "", look::Type::Number, Align::Center);
  step("Up", 230, "plus", &SettingVolumeScript::volumeUp);
  const auto mute = look::button(plate, name + "Mute", {350, 2, 120, 96}, "消音");
  mute->listen(script.get(), &SettingVolumeScript::pushMute);
  // The script gets the plate of the mute button, not the Button itself.
  script->muteButton = mute->get<look::Plate>();
}

void addSwitch(look::Parent page, const SettingButtonsScript::Switch& one) {
  const auto plate = row(page, one.name, one.words);
  const auto button = look::button(plate, one.name + std::string("Button"), {220, 2, 380, 96}, one.shown());
  // These rows stay visible but can't be tapped. The label moves up by 18 to make room for the
  // reason beneath it.
  if (one.isOfPhones) {
    button->interactable = false;
    plate->object().child("Words")->setPosition({-220, 18});
    look::text(plate, "Why", {-220, -32, 370, 40}, "スマホだけの設定です", look::Type::Small);
  }
  Text* const text = button->object().child("Text")->get<Text>().get();  // lives as long as the listener
  // Renamed only after the lookup above, which needs the name "Text".
  text->object().setName(one.name + std::string("Text"));
  button->listen([text, one] {
    if (!CommonFunc::singleTouchCheck()) return;
    AudioScript::startSE_karuiSelect2();
    one.push();
    // Read again after `push`, so the button shows the state that was really reached, even if the
    // tap changed nothing.
    text->text = one.shown();
  });
}

/// A wide button that carries its own script.
template <class Script>
void addAction(look::Parent page, const char* name, const char* words, const char* icon, void (Script::*push)(),
               look::Skin skin = look::Skin::Normal) {
  const auto button = look::button(page, name, {0, 0, width, height}, words, skin, icon);
  // The script is added to the button's own object, so the two live and die together.
  button->listen(button->object().template add<Script>().get(), push);
}

Ref<GameObject> page(look::Parent parent, const std::string& name) {
  // Returns the inner list, where rows belong. The outer object carries the plain name, by which
  // the scene finds it again to show or hide the whole page.
  return look::list(look::anchored(parent, name, 0, 0, 0, 0), name + "List", {}, 14);
}

void addSwitches(look::Parent rows, int page) {
  // Rows are added in the order of the table, so moving an entry there moves its row here.
  for (const auto& one : SettingButtonsScript::switches())
    if (one.page == page) addSwitch(rows, one);
}

const DefineScene scene("Setting", [] {
  const auto screen = screens::sharedSubMenu("設定", "cave", "Sonota");
  const auto [pages, foot] = look::strips(screen.body, {0, 100});
  const auto script = screen.canvas->add<SettingButtonsScript>();

  // Both pages are built at once and later only switched on and off, so turning a page creates
  // nothing.
  const auto first = page(pages, "Page1"), second = page(pages, "Page2");
  addName(first, screen.canvas);
  addVolume(first, "Bgm", "音楽", SettingVolumeScript::Bgm);
  addVolume(first, "Se", "効果音", SettingVolumeScript::Se);
  addVolume(first, "Gakki", "楽器", SettingVolumeScript::Gakki);
  addSwitches(first, 1);
  addSwitches(second, 2);
  look::button(second, "ChacheDeleteButton", {0, 0, width, height}, "音楽をもう一度ダウンロード", look::Skin::Normal,
               "note")
      ->listen(script.get(), &SettingButtonsScript::pushChacheDeleteButton);
  addAction(second, "MapPositionResetButton", "冒険の位置を「はじめから」に", "map",
            &SettingMapPositionResetButtonScript::push);
  addAction(second, "SaveDeleteButton", "セーブデータの削除", "trash", &SettingSaveDeleteButtonScript::pushButton,
            look::Skin::Danger);
  // The row doesn't exist at all outside debug mode.
  if (CommonStatus::debugMode)
    addAction(second, "DebugButton", "ログインボーナスを未受け取りに", "gift", &SettingDebugButtonScript::push);

  // `pageing` uses these references and the two texts, and `started` calls it, so all of them have
  // to be set before the script starts.
  script->page1 = pages->child("Page1");
  script->page2 = pages->child("Page2");
  script->titleText = screen.board->child("Header/TitleText")->get<Text>();
  const auto pager = look::pager(foot, {});
  pager.left->listen(script.get(), &SettingButtonsScript::pushLeftButton);
  pager.right->listen(script.get(), &SettingButtonsScript::pushRightButton);
  script->pageText = pager.text;
});

}  // namespace
