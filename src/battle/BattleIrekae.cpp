/*
 * Lets the player switch the fighting creature, by choice or because it has fallen. The command
 * opens a list with one row per party member, and mikataDeathIrekaeFlg on that list tells the rows
 * which case applies. Pressing a row checks the switch, then either performs it through exec() or,
 * online, only reports it. Spectators share these screens, but get no refusal message and cannot
 * open the details.
 */
#include "battle/BattleIrekae.h"

#include "battle/BattleEnemyScript.h"
#include "battle/BattleHooks.h"
#include "battle/BattleMenu.h"
#include "battle/BattleMikataScript.h"
#include "core/CommonFunc.h"
#include "core/look/Look.h"
#include "core/look/NeedsReading.h"
#include "core/status/Battle.h"
#include "core/status/Possessions.h"
#include "engine/draw/Canvas.h"
#include "menu/AudioScript.h"
#include "menu/TojiruPopupScript.h"
#include "model/BattleFunc.h"
#include "model/CharaBox.h"

// The command

void BattleIrekaeButtonScript::created() { get<Button>()->listen(this, &BattleIrekaeButtonScript::push); }

void BattleIrekaeButtonScript::push() {
  if (!CommonFunc::singleTouchCheck()) return;
  battle::report(CTRL_PUSH_IREKAE);
  open(false);
}

void BattleIrekaeButtonScript::open(bool replacesFallen) {
  irekaeList = CommonFunc::createPrefab(World::find("Boad"), "Battle/Irekae/IrekaeList");
  // Setting this after creation is enough: the rows read it only when they are pressed.
  irekaeList->get<IrekaeListScript>()->mikataDeathIrekaeFlg = replacesFallen;
  // A fallen creature has to be replaced, so the list must not be closed without a choice.
  if (replacesFallen) World::find("IrekaeBackButton")->destroy();
}

// The list

void IrekaeListScript::created() {
  World::find("IrekaeBackButton")->get<Button>()->listen(this, &IrekaeListScript::backButtonPush);
  const auto box = World::find("IrekaeListBox");
  for (const auto& member : *CommonStatus::charaBox->battleMember) {
    const auto row = Templates::create("Battle/Irekae/IrekaeRecord", box);
    row->child("IrekaeCharaStatus")->get<Text>()->text =
        fmt::format("{}\nHP {} / {}", member->getRecordStatusText(), member->hp, member->maxHp);
    // The picture may be missing; the row then works without one.
    if (const auto image = Templates::create(member->getImagePath(), row->child("IrekaeCharaImage")))
      image->setScale({0.33f, 0.33f, 1});
    row->child("HpGauge")->get<Slider>()->setValue(CommonFunc::getValueForBar(member->hp, member->maxHp));
    const auto button = row->child("IrekaeCharaButton");
    button->get<IrekaeCharaButtonScript>()->chara = member;
    // A creature falls below 1 HP, so one with 1 HP left can still be sent in. The fighter is
    // recognised by identity, not by species or name.
    const bool fell = member->hp < 1, fights = member == BattleSides::mikata()->chara;
    if (!fell && !fights) continue;
    // The row stays visible but can't be pressed; with the button's image off, only the grey label
    // remains. A fighter that has also fallen shows the fallen label, as that is tested first.
    button->get<Button>()->interactable = false;
    button->get<Image>()->setEnabled(false);
    const auto label = button->child("Text")->get<Text>();
    label->text = fell ? "あぼーん" : "戦闘中";
    label->color = {0.5f, 0.5f, 0.5f, 1};
  }
}

void IrekaeListScript::backButtonPush() {
  if (!CommonFunc::singleTouchCheck()) return;
  battle::report(CTRL_PUSH_IREKAE_MODORU);
  AudioScript::startSE_Modoru1();
  object().destroy();
}

// A row of the list

void IrekaeCharaButtonScript::created() {
  get<Button>()->listen(this, &IrekaeCharaButtonScript::push);
  // The details button is a sibling on the same row, so it is reached through the parent.
  if (const auto details = object().parent()->child("SyousaiButton"))
    details->get<Button>()->listen(this, &IrekaeCharaButtonScript::pushSyousaiButton);
}

Ref<IrekaeListScript> IrekaeCharaButtonScript::list() const { return object().getUpwards<IrekaeListScript>(); }

void IrekaeCharaButtonScript::push() {
  if (!CommonFunc::singleTouchCheck()) return;
  AudioScript::startSE_Submit1();
  if (!irekaeCheck()) {
    // A spectator made no choice of their own, so the refusal stays silent for them.
    if (!CommonStatus::kansenFlg) TojiruPopupScript::create("入れ替えができない！");
    return;
  }
  // Online, nothing changes here: the press is sent with the member's index, and the list stays
  // open. Offline, the switch happens at once.
  if (CommonStatus::onlineFlg)
    battle::report(list()->mikataDeathIrekaeFlg ? CTRL_PUSH_IREKAE_CHARA_DEATH : CTRL_PUSH_IREKAE_CHARA,
                   chara->memberIndex);
  else
    exec();
}

bool IrekaeCharaButtonScript::irekaeCheck() const {
  // Replacing a fallen creature skips the rule check; a switch by choice must pass it against both
  // fighters.
  return list()->mikataDeathIrekaeFlg ||
         BattleFunc::checkIrekae(*BattleSides::mikata()->chara, *BattleSides::enemy()->chara, *chara);
}

void IrekaeCharaButtonScript::exec() {
  BattleMikataScript& mikata = *BattleSides::mikata();
  mikata.guard([&] {
    mikata.turn->bringIn(mikata, chara);
    // A switch by choice uses the player's turn, so the turn starts now. A replacement costs none,
    // so nothing is started.
    if (!list()->mikataDeathIrekaeFlg) BattleSides::startTurn(false);
  });
  // The list is destroyed last, because list() still has to walk up to it from this button.
  list()->object().destroy();
}

void IrekaeCharaButtonScript::pushSyousaiButton() {
  if (!CommonFunc::singleTouchCheck() || CommonStatus::kansenFlg) return;
  AudioScript::startSE_Submit1();
  // Set before the status screen is created, so the chosen creature is in place when that screen
  // starts.
  CommonStatus::charaBox->selectChara = chara;
  // This hook has no default, and calling an empty std::function throws, so it is tested first.
  if (const auto box = CommonFunc::createPrefab(World::find("Boad"), "Yousu/YousuBox"))
    if (battleHooks.browseMembers) battleHooks.browseMembers(*box);
}

// The look

namespace {

const DefineTemplate listTemplate("Battle/Irekae/IrekaeList", [](GameObject& root) {
  // The centre lies 700 above the screen's lower edge and half the height is 680, which leaves a
  // gap of 20. At a canvas height of 1600 the centre is at -100 and the foot at -780, with the
  // screen ending at -800.
  const auto window = look::popup(root, "IrekaeWindow", {0, 700 - canvas::size().y / 2, 880, 1360}, "いれかえ");
  window->object().add<look::NeedsReading>();
  look::list(window, "IrekaeListBox", {0, 40, 840, 1160}, 12);
  const auto back = look::button(window, "IrekaeBackButton", {0, -610, 420, 100}, "もどる", look::Skin::Quiet);
  back->takesBackKey = true;
  // backButtonPush() plays its own sound, so the plate must not add another.
  back->get<look::Plate>()->isSilent = true;
  root.add<IrekaeListScript>();
});

const DefineTemplate record("Battle/Irekae/IrekaeRecord", [](GameObject& root) {
  look::asPlate(root, {830, 180});
  look::group(root, "IrekaeCharaImage", {-320, 0, 160, 160});
  // middle is 145 - 230 = -85, so text and bar run from -230 to 60. That keeps them clear of the
  // picture, which ends at -240, and of the buttons on the right.
  constexpr float wide = 290, middle = wide / 2 - 230;
  look::text(root, "IrekaeCharaStatus", {middle, 20, wide, 110}, "");
  look::bar(root, "HpGauge", {middle, -56, wide, 26}, look::Gauge::Hp);
  look::iconButton(root, "SyousaiButton", {124, 0}, "search");
  // The script sits on the button itself, not on the row: created() of the list fetches it from
  // there, and the details button is looked up through its parent.
  look::button(root, "IrekaeCharaButton", {290, 0, 210, 120}, "いけ！", look::Skin::Primary)
      ->object()
      .add<IrekaeCharaButtonScript>();
});

}  // namespace
