/*
 * Builds the popup that sets up a test battle between two registered parties, and starts that
 * battle. The template makes the widgets and links them to the script, and `started` puts the last
 * options and parties into them. The select buttons record which side is to be filled, open
 * another popup and hide this one. The fight button needs both parties and waits for the update
 * check; `tatakau` then stores the options and hands both parties to the battle.
 */
#include "versus/members/MemberTaisenPopupScript.h"

#include "battle/BattleStart.h"
#include "community/friends/TimelineFriendPopupScript.h"
#include "community/timeline/TimelineKit.h"
#include "core/CommonFunc.h"
#include "core/status/Battle.h"
#include "core/status/Possessions.h"
#include "core/status/Weather.h"
#include "menu/AudioScript.h"
#include "menu/ScreenKit.h"
#include "menu/TojiruPopupScript.h"
#include "model/CharaBox.h"
#include "versus/AppUpdateCheck.h"
#include "versus/members/MemberTaisenMemberSelectPopupScript.h"

namespace {

using Script = MemberTaisenPopupScript;

// In percent and in the order of the dropdown: index 2 is 500, labelled 5倍. `started` looks up the
// stored value here, so it has to be one of these; a value that is not found gives index 5, one
// past the last option.
constexpr int hitPercentages[] = {100, 200, 500, 1000, 10000};
// Both a label and the mark for "no override": `tatakau` compares the chosen text with it and
// parses the other options as numbers.
constexpr const char* ownLevels = "指定なし";

// The inspect button is kept in the returned `Side` because `show` has to switch it on and off;
// the select button stays usable, so no reference to it is kept.
Script::Side addSide(look::Parent window, const std::string& prefix, float y, Script& script, void (Script::*select)(),
                     void (Script::*inspect)()) {
  const auto card = look::plate(window, prefix + "Card", {0, y, 760, 220}, look::Skin::Parchment);
  Script::Side side;
  side.playerNameText = look::text(card, prefix + "PlayerNameText", {-100, 58, 500, 46}, "");
  side.memberName = look::text(card, prefix + "MemberName", {-100, -26, 500, 110}, "", look::Type::Heading);
  side.playerNameText->tags = side.memberName->tags = false;
  look::button(card, prefix + "MemberSelectButton", {265, 48, 190, 90}, "えらぶ", look::Skin::Primary)
      ->listen(&script, select);
  side.syousaiButton = look::button(card, prefix + "SyousaiButton", {265, -48, 190, 90}, "ようす");
  side.syousaiButton->listen(&script, inspect);
  return side;
}

// `tatakau` reads the chosen index, so the order of the options carries their meaning; only the
// level goes by its text. `add` moves 106 down after each row, which puts the four rows at -66,
// -172, -278 and -384.
void addOptions(look::Parent window, Script& script) {
  float y = -66;
  const auto add = [&](const std::string& name, const char* label, const std::vector<std::string>& options) {
    look::text(window, name + "Label", {-205, y, 330, 50}, label);
    const auto dropdown = look::dropdown(window, name + "Dropdown", {180, y, 400, 96}, options);
    y -= 106;
    return dropdown;
  };
  // In the order of the weather numbers.
  script.weatherDropdown =
      add("Weather", "天気", {"なし", "雨", "晴れ", "雪", "吹雪", "地吹雪", "砂嵐", "強風", "あられ", "濃霧"});
  script.damageRandomDropdown = add("DamageRandom", "ダメージの乱数", {"あり", "なし"});
  std::vector<std::string> hits;
  for (const int percentage : hitPercentages) hits.push_back(fmt::format("{}倍", percentage / 100));
  script.hitDropdown = add("Hit", "命中率", hits);
  script.levelDropdown = add("Level", "レベル統一", {ownLevels, "1", "5", "10", "20", "30", "50", "70", "100"});
}

const DefineTemplate popup("MemberTaisen/MemberTaisenPopup", [](GameObject& root) {
  Script& script = *root.add<Script>();
  const auto window = look::popup(root, "MemberTaisenWindow", {0, 0, 840, 1260}, "メンバー対戦");
  script.mikata = addSide(window, "Mikata", 450, script, &Script::pushMikataMemberSelectButton,
                          &Script::pushMikataMemberSyousaiButton);
  look::text(window, "VersusText", {0, 298, 200, 76}, "VS", look::Type::Title, Align::Center);
  script.enemy = addSide(window, "Enemy", 146, script, &Script::pushEnemyMemberSelectButton,
                         &Script::pushEnemyMemberSyousaiButton);
  addOptions(window, script);
  screens::backButton(window, "MemberTaisenTojiruButton", {-235, -530, 290, 120}, "とじる")
      ->listen(&script, &Script::pushTojiruButton);
  look::button(window, "MemberTatakauButton", {155, -530, 450, 120}, "たたかう！", look::Skin::Primary, "sword")
      ->listen(&script, &Script::pushTatakauButton);
});

// Disabling the button for an empty side matters beyond looks: `inspect` calls `value()`, which
// throws when there is no party.
void show(const Script::Side& side, const std::optional<MemberData>& data, const char* request, Color color) {
  side.playerNameText->text = data ? data->player_name : request;
  side.memberName->text = data ? data->member_name : "未指定";
  side.memberName->color = data ? color : Color{0.5f, 0.5f, 0.5f, 1};
  side.syousaiButton->interactable = data.has_value();
}

}  // namespace

void MemberTaisenPopupScript::started() {
  weatherDropdown->setValue(CommonStatus::testingWeather);
  // "あり" comes first in the list, so true is index 0; `tatakau` turns it back with `== 0`.
  damageRandomDropdown->setValue(CommonStatus::testingDamageRandom ? 0 : 1);
  hitDropdown->setValue(int(std::ranges::find(hitPercentages, CommonStatus::testingHitBairitsu) - hitPercentages));
  levelDropdown->setValue(levelChoice);
  updateMemberInfo();
}

// The texts are not bound to the data, so this has to run again after `mikataData` or `enemyData`
// changes.
void MemberTaisenPopupScript::updateMemberInfo() {
  show(mikata, mikataData, "自分のメンバーを選んでね", CommonFunc::getFloatColorFor255(99, 66, 204));
  show(enemy, enemyData, "相手のメンバーを選んでね", CommonFunc::getFloatColorFor255(214, 55, 55));
}

void MemberTaisenPopupScript::pushMikataMemberSelectButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  AudioScript::startSE_Select1();
  memberDataSelectMode = MEMBER_DATA_SELECT_MODE_MIKATA;
  const auto picker =
      MemberTaisenMemberSelectPopupScript::open(MemberTaisenMemberSelectPopupScript::KOUKAI_TYPE_MY, mss);
  picker->mtps = this;
  picker->updateList();
  object().setActive(false);
}

// Takes one step more than the own side: the friend popup comes first, and it gets this popup and
// `mss` to work with. The mode is set before that, so it already names the enemy side when a party
// is chosen.
void MemberTaisenPopupScript::pushEnemyMemberSelectButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  AudioScript::startSE_Select1();
  memberDataSelectMode = MEMBER_DATA_SELECT_MODE_ENEMY;
  const auto owners = screens::openPopup("MemberTaisen/MemberTaisenSelectPopup")->get<TimelineFriendPopupScript>();
  owners->type = TimelineFriendPopupScript::TYPE_TAISEN_SELECT;
  owners->mtps = this;
  owners->mss = mss;
  owners->updateList();
  object().setActive(false);
}

void MemberTaisenPopupScript::inspect(const std::optional<MemberData>& data) {
  if (!CommonFunc::singleTouchCheck()) return;
  AudioScript::startSE_Select1();
  data.value().inspect(object());
}

void MemberTaisenPopupScript::pushTatakauButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  if (!mikataData || !enemyData) {
    TojiruPopupScript::create(mikataData  ? "相手メンバーを指定してください"
                              : enemyData ? "味方メンバーを指定してください"
                                          : "味方メンバーと相手メンバーを指定してください");
    return;
  }
  AudioScript::startSE_Select1();
  // The callback holds a reference that it can test, not a bare `this`, so an answer that comes
  // after the popup has gone starts nothing.
  versus::appUpdateCheck([self = Ref(this)] {
    if (self) self->tatakau();
  });
}

// The dropdowns are read only here, so changes to them are not kept when the popup is closed
// without a battle. The parties are dereferenced without a test, because `pushTatakauButton` has
// already turned empty ones away.
void MemberTaisenPopupScript::tatakau() {
  CommonStatus::testingWeather = weatherDropdown->value();
  CommonStatus::testingDamageRandom = damageRandomDropdown->value() == 0;
  CommonStatus::testingHitBairitsu = hitPercentages[hitDropdown->value()];
  levelChoice = levelDropdown->value();
  CharaBox::CreateMemberParam param;
  // Index 3 is the text "10", so the override becomes 10. For the first option the field is left
  // untouched. Both parties are built with the same `param`, so an override applies to both sides.
  if (const std::string& level = levelDropdown->options().at(size_t(levelChoice)); level != ownLevels)
    param.overide_level = std::stoi(level);
  const auto mikatas = std::make_shared<CharaList>(CharaBox::CreateUnmineMember(*mikataData, &param));
  battle::start({.mode = CommonStatus::BATTLE_MODE_TESTING,
                 .enemies = CharaBox::CreateUnmineMember(*enemyData, &param),
                 .members = mikatas,
                 .music = battle::anyMatchTune(),
                 .scenery = "arena",
                 .opponent = CommonFunc::clearWordForName(enemyData->player_name),
                 .party = CommonFunc::clearWordForName(enemyData->member_name)});
}

void MemberTaisenPopupScript::pushTojiruButton() { timeline::closeWithSound(object()); }
