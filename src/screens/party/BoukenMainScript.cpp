/*
 * Runs the adventure scene: it keeps the party and its cost up to date, starts the trip to a
 * field, and handles recovery, member groups and the online setting. `created()` sets the scene up
 * for the player's progress, and `started()` then loads the slots. Each change of members comes
 * back through `updateMember()`, which rebuilds the party list that the checks before leaving rely
 * on. The destinations differ only in the position they store; they meet in `start()`, which
 * checks the party, darkens the screen and goes to the saved field.
 */
#include "screens/party/BoukenMainScript.h"

#include "core/CommonFunc.h"
#include "core/SceneChanger.h"
#include "core/status/Battle.h"
#include "core/status/Player.h"
#include "core/status/Position.h"
#include "core/status/Possessions.h"
#include "core/status/Settings.h"
#include "core/status/Story.h"
#include "engine/net/RoomClient.h"
#include "menu/AudioScript.h"
#include "menu/ListKit.h"
#include "menu/ScreenKit.h"
#include "menu/TojiruPopupScript.h"
#include "menu/YesNoPopupScript.h"
#include "model/CharaBox.h"
#include "model/ItemBox.h"
#include "online/DateFunc.h"
#include "online/RoomConnection.h"
#include "save/SaveDataBase.h"
#include "save/SaveManager.h"

namespace {

constexpr const char* chatField = "Field10001";

/// Why the party can't leave; empty when it can.
std::string sortieRefusal(const CharaBox& box) {
  const CharaList& party = *box.boukenMember;
  const int limit = CommonStatus::getBoukenMemberCostMax();
  // Must come first: `none_of` is true for an empty party, which would then get the message about
  // HP.
  if (party.empty()) return "メンバーを1体以上選択してください";
  if (std::ranges::none_of(party, [](const auto& member) { return member->hp > 0; }))
    return "HP1以上のキャラが1名以上必要です";
  // A cost equal to the limit is still allowed.
  if (box.getBoukenMemberCost() > limit) return fmt::format("メンバーの合計コストは{}以下にしてください", limit);

  // Each member may hold one item of each kind. A weapon, an armour and an accessory together
  // pass, while two weapons are refused with the member's name; the first clash found ends the
  // search.
  constexpr std::pair<int, const char*> kinds[] = {
      {MOCHIMONOTYPE_BUKI, "武器"}, {MOCHIMONOTYPE_BOUGU, "防具"}, {MOCHIMONOTYPE_OTHER, "アクセ"}};
  for (const auto& member : party)
    for (const auto& [kind, word] : kinds)
      if (std::ranges::count(member->items, kind, &ItemBase::mochimonoType) > 1)
        return member->name + "が" + word + "を2つ以上持っています。装備を見直してください(´・ω・｀)";
  return "";
}

}  // namespace

void BoukenMainScript::created() {
  CommonStatus::endStory();
  // Whoever closed the game between the last talk and "THE END" has finished it, too.
  if (CommonStatus::isIchisanHome() && !CommonStatus::ZenkraiCheck()) {
    CommonStatus::resetFieldAndMapPotision();
    CommonStatus::Zenkuri();
  }
  size_t background = 0;
  // The tower is tested first, so it wins if both checks hold; in that case the title keeps its
  // usual text too.
  if (CommonStatus::checkCrisRoby()) {
    background = 3;
  } else if (CommonStatus::checkUra()) {
    background = 2;
    titleText->text = "出撃";
  }
  for (size_t i = 0; i < bgImages.size(); i++) bgImages[i]->setActive(i == background);
  // From here on, a change in the member editor also rebuilds the party, the cost and the
  // captions.
  mss->updateWithAct = [this] { updateMember(); };
  const bool isCleared = CommonStatus::ZenkraiCheck();
  tutorialButton->object().setActive(!isCleared);
  extraButton->object().setActive(isCleared);

  roomConnection::open();
  RoomClient::game().onRooms.listen(this, [this](const auto&) { OnReceivedRoomListUpdate(); });
  // Called once by hand, as rooms may be known already and the listener hears only later updates.
  OnReceivedRoomListUpdate();
}

void BoukenMainScript::started() {
  if (!screens::checkCharaBox()) return;
  // The loaded members are dropped here; the calls matter for what reviving does to the slots.
  // They come before `updateMember()`, which uses the plain `load()`. Grouping them in
  // `SaveTogether` joins what they save.
  SaveDataBase::SaveTogether([] {
    for (int slot = 0; slot < PartySlots::count; slot++) PartySlots::adventure().loadRevived(slot);
  });
  updateMember();  // recomputes the values that the rows show
  updateList();
  // The player may come from a field, with its sounds and frame rate.
  AudioScript::stopAnySE();
  CommonStatus::PlayMenuBGM();
  CommonFunc::setFPS(CommonStatus::getFPS());
}

void BoukenMainScript::updateMember() {
  CharaBox& box = *CommonStatus::charaBox;
  // Starts with a new list, so members taken out of a slot don't linger. Empty slots are skipped,
  // which means that a place in the list isn't a slot number: with slots 0 and 2 filled, the
  // second entry has place 1 but `memberIndex` 2.
  box.boukenMember = std::make_shared<CharaList>();
  for (int slot = 0; slot < PartySlots::count; slot++)
    if (const auto member = PartySlots::adventure().load(slot)) {
      member->memberIndex = slot;
      member->enhNoHp();
      box.boukenMember->push_back(member);
    }
  const int cost = box.getBoukenMemberCost(), limit = CommonStatus::getBoukenMemberCostMax();
  // The remainder may go below zero: a cost of 23 against a limit of 20 shows -3, and the text
  // turns reddish. That is only a hint; `boukenCheck()` does the refusing.
  costText->text = fmt::format("コスト {} / {}(残り{})", cost, limit, limit - cost);
  costText->color = cost <= limit ? Color() : Color{1, 0.5f, 0.5f, 1};
  updateOnlineButton();
  updatePageText();
}

// Leaving

bool BoukenMainScript::boukenCheck() {
  const std::string refusal = sortieRefusal(*CommonStatus::charaBox);
  if (!refusal.empty()) TojiruPopupScript::create(refusal);
  return refusal.empty();
}

// For buttons that ask a question or open something first: a party that can't leave is refused
// before the question, not after the answer.
bool BoukenMainScript::beginSortie() {
  if (!CommonFunc::singleTouchCheck() || !boukenCheck()) return false;
  AudioScript::startSE_Submit1();
  return true;
}

void BoukenMainScript::start() {
  if (!boukenCheck()) return;
  AudioScript::startSE_Submit1();
  screens::openPopup("FieldChange/FadeoutMask");
  // The wait lets the mask finish its fade of 0.45 seconds. The field is read only when the time
  // is up, so it is the one that `startAt()` has just stored.
  after(this, 0.5, [] {
    if (!screens::checkSaveData()) return;
    CommonStatus::charaBox->optimumBoukenMember();
    SceneChanger::goScene(SceneChanger::savedField());
  });
}

void BoukenMainScript::startAt(void (*setPosition)()) {
  // The position has to be stored before `start()`, which leads to whatever field is saved.
  setPosition();
  start();
}

void BoukenMainScript::execResetMapPotisionAndStart() { startAt(CommonStatus::resetFieldAndMapPotision); }
void BoukenMainScript::execGoTutorialRoom() { startAt(CommonStatus::setTutorialFieldAndMapPotision); }
void BoukenMainScript::execGoCrisTower() { startAt(CommonStatus::setCrisTowerFieldAndMapPotision); }

void BoukenMainScript::execGoChatRoom() {
  // Turns the online mode on but never off, so that a player who is already online stays so.
  changeOnline();
  startAt(CommonStatus::setDebugChatFieldAndMapPotision);
}

void BoukenMainScript::pushBoukenStartButton() {
  // `start()` checks the party and plays the sound itself, so only the touch is tested here.
  if (CommonFunc::singleTouchCheck()) start();
}

void BoukenMainScript::pushBoukenHajimekaraStartButton() {
  if (beginSortie())
    YesNoPopupScript::create("タビーの家から冒険を始めます。\nよろしいですか？",
                             [this] { execResetMapPotisionAndStart(); });
}

void BoukenMainScript::pushTutorialButton() {
  if (!beginSortie()) return;
  // When the scene holds an object of this name, the trip begins without the question.
  if (World::find("TutorialScript")) return execGoTutorialRoom();
  YesNoPopupScript::create("チュートリアルを始めますか？\n※「続きから」の位置がチュートリアルの位置で上書きされます",
                           [this] { execGoTutorialRoom(); });
}

void BoukenMainScript::pushExtraButton() {
  if (!beginSortie()) return;
  const auto popup = screens::openPopup("Bouken/ExtraStartPopup");
  // The popup closes before the action runs, so a message from a refused start doesn't appear over
  // it. The action is moved into the handler because `bind` has returned by the time of the tap.
  const auto bind = [&](const Ref<Button>& button, std::function<void()> action) {
    screens::onTap(button, [popup, action = std::move(action)] {
      popup->destroy();
      action();
    });
  };
  const auto buttons = popup->get<ExtraStartPopupScript>();
  bind(buttons->TutorialButton, [this] { execGoTutorialRoom(); });
  bind(buttons->CrisButton, [this] { execGoCrisTower(); });
  bind(buttons->CancelButton, AudioScript::startSE_Modoru1);
}

void BoukenMainScript::pushChatRoomButton() {
  if (!beginSortie()) return;
  std::string question = "交流部屋に入りますか？\n※「続きから」の位置が交流部屋のものに上書きされます";
  // The extra line appears only when `execGoChatRoom()` would really change the mode.
  if (!CommonStatus::loadGetFieldOnlineFlg()) question += "\n※オフラインモードの場合、オンラインモードに切り替わります";
  YesNoPopupScript::create(question, [this] { execGoChatRoom(); });
}

void BoukenMainScript::pushTogijoButton() {
  if (beginSortie()) SceneChanger::goSceneAsBackable("Togijo");
}

// Recovery with time

BoukenMainScript::LastTimeResultType BoukenMainScript::jikanKaihukuCheck() {
  constexpr const char* key = "lastTime";
  // A stamp less than a minute old gives `Min1Ika`: 59 / 60 is below 1, while 60 / 60 is not and
  // gives `Min1Ijou`. Without a readable stamp the current time is stored, so a later push has
  // something to measure from.
  if (const auto stamp = DateTime::parse(SaveManager::secureLoadString(key, SG_TIME_MEMORY)))
    return (DateFunc::Now - *stamp) / 60 < 1 ? LastTimeResultType::Min1Ika : LastTimeResultType::Min1Ijou;
  SaveManager::secureSave(key, DateFunc::Now.text(), SG_TIME_MEMORY);
  SaveManager::saveExec(SG_TIME_MEMORY);
  return LastTimeResultType::NonData;
}

void BoukenMainScript::pushJikanKaihukuButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  // The time is brought up to date first, since the check compares it with the stamp. The answer
  // may come after the player has left the scene, hence the reference that is tested before use.
  DateFunc::updateDateForStatic([self = Ref(this)] {
    if (self) self->recover();
  });
}

void BoukenMainScript::recover() {
  const auto announce = [this](const char* message) {
    updateList();
    TojiruPopupScript::create(message);
    AudioScript::startSE_Zenkaihuku();
  };
  // The first use heals the creatures fully and at once. After a minute or more, the three update
  // calls do the work instead, and only this way includes the PP of the items.
  switch (jikanKaihukuCheck()) {
    case LastTimeResultType::NonData:
      CharaBox::zenkaihukuAndSave(CommonStatus::charaBox->charas);
      announce("タビロンのHP・PPが回復した！");
      break;
    case LastTimeResultType::Min1Ika:
      TojiruPopupScript::create("時間が溜まっていません\n1分以上経ってから押してね");
      break;
    case LastTimeResultType::Min1Ijou:
      CommonFunc::syorityuCreate();
      // The lambda takes a copy of `announce`, as the local one is gone when the timer fires.
      // Tying the timer to this script matters because `announce` holds `this`.
      after(this, 0.5, [announce] {
        CommonFunc::syorityuDestory();
        CommonStatus::charaBox->updateHpData();
        CommonStatus::charaBox->updatePPData();
        CommonStatus::itemBox->updatePPData();
        announce("タビロンのHP・PP、武器のPPが回復した！");
      });
      break;
  }
}

// Member groups and the online setting

void BoukenMainScript::turnPage(int step) {
  if (!CommonFunc::singleTouchCheck()) return;
  lists::Pages groups{.pageNum = CommonStatus::getMemberGroupNum(), .maxPageNum = maxPageNum};
  groups.turn(step);
  AudioScript::startSE_karuiSelect1();
  CommonStatus::setAndSaveMemberGroupNum(groups.pageNum);
  updateList();
}

// Reads the stored number, so `turnPage()` has to save the new one before the caption is renewed.
void BoukenMainScript::updatePageText() { pageText->text = fmt::format("{}軍", CommonStatus::getMemberGroupNum()); }

void BoukenMainScript::OnReceivedRoomListUpdate() {
  const auto& rooms = RoomClient::game().knownRooms();
  if (rooms.empty()) log::info("ルームが一つもありません");
  // Offline, the caption is left as it is; `switchOnline()` doesn't renew it either.
  if (!CommonStatus::loadGetFieldOnlineFlg()) return;
  int players = 0;
  // The chat field has four floors, with room names such as "Field10001AnotherStory00000" and
  // "Field10001bAnotherStory00000". Their players are added up: 3 in the first and 2 in the second
  // show as 5.
  for (const char* floor : {"", "b", "c", "d"})
    for (const auto& room : rooms)
      if (room.name == fmt::format("{}{}AnotherStory00000", chatField, floor)) players += room.players;
  kouryuRoomButtonText->text = players < 1 ? "交流部屋" : fmt::format("交流部屋({}人)", players);
}

void BoukenMainScript::pushOnlineButton() {
  if (CommonFunc::singleTouchCheck()) switchOnline();
}

void BoukenMainScript::switchOnline() {
  // The flag is saved before the button is redrawn, because `updateOnlineButton()` takes both
  // caption and colour from the saved value.
  CommonStatus::setAndSaveFieldOnlineFlg(!CommonStatus::loadGetFieldOnlineFlg());
  updateOnlineButton();
}

void BoukenMainScript::changeOnline() {
  if (!CommonStatus::loadGetFieldOnlineFlg()) switchOnline();
}

void BoukenMainScript::updateOnlineButton() {
  const bool isOn = CommonStatus::loadGetFieldOnlineFlg();
  screens::textOf(onlineButton->object(), "Text")->text = isOn ? "オンライン" : "オフライン";
  onlineButton->get<Image>()->color =
      isOn ? CommonFunc::getFloatColorFor255(110, 160, 242) : CommonFunc::getFloatColorFor255(126, 129, 136);
}
