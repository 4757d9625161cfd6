/*
 * Lets the player use an item as the action of a turn. The command opens a list of usable items; a
 * damage item is queued as a move at once, while a recovery item first opens a second popup to
 * choose a party member. Each accepted use ends in goOn(), which counts it, sets up both sides
 * again and starts the turn. For the fighting creature the item's skill becomes the move of the
 * turn, but for a waiting one the item is applied directly and no move is queued.
 */
#include "battle/BattleItem.h"

#include "battle/BattleEnemyScript.h"
#include "battle/BattleHooks.h"
#include "battle/BattleMenu.h"
#include "battle/BattleMikataScript.h"
#include "core/CommonFunc.h"
#include "core/look/Look.h"
#include "core/look/NeedsReading.h"
#include "core/status/Battle.h"
#include "core/status/Possessions.h"
#include "core/status/Story.h"
#include "engine/draw/Canvas.h"
#include "menu/AudioScript.h"
#include "menu/TallPopup.h"
#include "menu/TojiruPopupScript.h"
#include "model/BattleFunc.h"
#include "model/CharaBox.h"
#include "model/ItemBox.h"

namespace {

/// The player's action has been applied, or is queued as `skill`; continues the turn.
void goOn() {
  // Refused uses never get here, so they are not counted and cost no turn.
  togijoCnt.itemUseCnt++;
  BattleSides::mikata()->initChara();
  BattleSides::enemy()->initChara();
  BattleSides::startTurn();
}

// Takes one item from the stock and queues its skill as the player's move, marked with the item's
// name. The skill is dereferenced unchecked, so callers must test it first, and goOn() has to
// follow to start the turn.
void useAsMove(ItemBase& item) {
  AudioScript::startSE_Submit1();
  item.syouhiDec(1);
  item.skill->itemName = item.name;
  item.skill->itemFlg = true;
  BattleSides::mikata()->skill = item.skill;
}

void close(const char* popup) {
  if (const auto found = World::find(popup)) found->destroy();
}

/// After a recovery item.
void battleNextAction() {
  // This also serves as the callback of useExec(), so the popup may have been closed before it
  // runs. Without the popup the turn is not continued.
  if (!World::find("BattleItemTargetPopup")) return;
  goOn();
  close("BattleItemTargetPopup");
  close("BattleItemListPopup");
}

}  // namespace

// The command

void BattleItemButtonScript::created() {
  const auto button = get<Button>();
  button->listen(this, &BattleItemButtonScript::push);
  // Items need all three conditions: not a test battle, not online, and the Bouken story mode. An
  // online battle, for example, fails the second one and gets the disabled button with its changed
  // label.
  if (CommonStatus::battleMode != CommonStatus::BATTLE_MODE_TESTING && !CommonStatus::onlineFlg &&
      CommonStatus::getStoryMode() == CommonStatus::StoryMode::Bouken)
    return;
  button->interactable = false;
  object().child("Text")->get<Text>()->text = "どうぐ\n（使用不可）";
}

void BattleItemButtonScript::push() {
  if (!CommonFunc::singleTouchCheck()) return;
  battle::report(CTRL_PUSH_ITEM);
  CommonFunc::createPrefab(World::find("Boad"), "Battle/ItemPopup/BattleItemListPopup");
}

// The list

void BattleItemListScript::updateList() {
  // Old rows are removed first, so refilling the list doesn't show an item twice.
  CommonFunc::DestroyChildren(object());
  if (CommonStatus::itemBox)
    for (const auto& item : CommonStatus::itemBox->items) {
      // An item can remain in the box with a count of 0; it gets no row.
      if (!item->battleUseOK || item->num < 1) continue;
      const auto row = Templates::create("Battle/ItemPopup/BattleItemPopupRecord", object());
      row->child("ItemImage")->get<Image>()->sprite = CommonFunc::getSprite(item->getImagePath());
      row->child("ItemText")->get<Text>()->text = std::string(item->name) + " x" + std::to_string(item->num);
      row->child("ItemSetsumeiText")->get<Text>()->text = item->setsumei;
      // Assigning the item after creation is fine, since created() only connects the button and
      // the item is read on a press.
      row->get<BattleItemRecordScript>()->item = item;
    }
  // Reached with no rows when there is no item box or nothing in it can be used in battle.
  if (object().children().empty()) look::emptyHint(object(), "バトルで使える道具を持っていません。");
}

void BattleItemRecordScript::created() {
  object().child("UseButton")->get<Button>()->listen(this, &BattleItemRecordScript::pushUseButton);
}

void BattleItemRecordScript::pushUseButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  // Damage items need no target, so they start the turn and close the list. Recovery items leave
  // the list open beneath the target popup, and battleNextAction() later closes both. Other kinds
  // do nothing.
  if (item->syouhiType == SYOUHI_TYPE_DAMAGE) {
    startWaza();
    destroyPopup();
  } else if (item->syouhiType == SYOUHI_TYPE_KAIHUKU) {
    const auto popup = CommonFunc::createPrefab(World::find("Boad"), "Battle/ItemPopup/BattleItemTargetPopup");
    // updateList() copies this item into its rows, so it must be set before the list is filled.
    popup->getBelow<BattleItemTargetListScript>()->item = item;
  }
}

void BattleItemRecordScript::startWaza() {
  // Without a skill there is no move to queue, so neither the stock nor the turn changes.
  if (!item->skill) return;
  useAsMove(*item);
  goOn();
}

void BattleItemRecordScript::destroyPopup() { close("BattleItemListPopup"); }

// The target

void BattleItemTargetListScript::updateList() {
  CommonFunc::DestroyChildren(object());
  // Fallen members are listed too; whether the item suits the target is tested only when one is
  // selected.
  for (const auto& member : *CommonStatus::charaBox->battleMember) {
    const auto row = Templates::create("Battle/ItemPopup/BattleItemTargetRecord", object());
    row->child("BattleItemTargetStatus")->get<Text>()->text =
        fmt::format("{}\nHP {} / {}", member->getRecordStatusText(), member->hp, member->maxHp);
    if (const auto image = Templates::create(member->getImagePath(), row->child("BattleItemTargetImage")))
      image->setScale({0.33f, 0.33f, 1});
    row->child("HpGauge")->get<Slider>()->setValue(CommonFunc::getValueForBar(member->hp, member->maxHp));
    const auto script = row->get<BattleItemTargetRecordScript>();
    script->targetChara = member;
    script->item = item;
  }
}

void BattleItemTargetRecordScript::created() {
  object().child("SelectButton")->get<Button>()->listen(this, &BattleItemTargetRecordScript::pushSelectButton);
}

void BattleItemTargetRecordScript::pushSelectButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  if (item->itemType == ITEM_TYPE_SYOUHI && item->syouhiType == SYOUHI_TYPE_KAIHUKU) skillExec();
}

void BattleItemTargetRecordScript::skillExec() {
  // The stock is tested again here, because the popup may still be open after the last item has
  // been used.
  if (!item->skill || item->num < 1) return;
  BattleMikataScript& mikata = *BattleSides::mikata();
  // Compares identity, so another member of the same species still counts as waiting.
  const bool fights = targetChara == mikata.chara;
  CharaBase& target = *targetChara;
  // A refused use costs nothing and leaves the popups open for another choice. With hpMaxUseCheck
  // set, a member at 50 of 50 HP is refused, while one at 49 passes.
  if (item->hpMaxUseCheck && target.hp >= target.maxHp) {
    TojiruPopupScript::create(std::string(target.name) + "はHPが満タンです");
  } else if (item->ailNoneUseCheck && target.ail == AIL_NONE) {
    TojiruPopupScript::create(std::string(target.name) + "は健康です");
  } else if (fights) {
    // The fighter takes the item as its move in this turn, so the skill is queued and the turn
    // continues immediately.
    useAsMove(*item);
    item->useInBattleOption(target);
    battleNextAction();
  } else {
    AudioScript::startSE_Submit1();
    // Clears a move left from before, so that the turn doesn't play it besides the item.
    mikata.skill = nullptr;
    item->useInBattleOption(target);
    // The turn continues through the callback, not from here.
    item->useExec(&target, battleNextAction);
  }
}

// The look

namespace {

/// It stands at the foot of the screen, `more` units higher than the least screen allows.
Ref<look::Plate> listPopup(GameObject& root, const char* name, const char* title, float more = 0) {
  // Half of the extra height goes into the position, so the window grows upwards and its foot
  // stays 20 above the screen's edge. With more at 200 and a canvas height of 1800, the centre is
  // at -100, the height is 1560 and the foot is at -880, against a screen edge of -900.
  const auto window = look::popup(root, name, {0, 700 + (more - canvas::size().y) / 2, 880, 1360 + more}, title);
  window->object().add<look::NeedsReading>();
  // Moves down by half the extra height, which keeps it 70 above the window's foot.
  const auto close = look::button(window, "BackButton", {0, -610 - more / 2, 420, 100}, "もどる", look::Skin::Quiet);
  close->takesBackKey = true;
  // Holds the root, so the whole popup goes and not just the window inside it.
  close->listen([popup = Ref<GameObject>(root)] { popup->destroy(); });
  return window;
}

const DefineTemplate items("Battle/ItemPopup/BattleItemListPopup", [](GameObject& root) {
  const float more = tallExtra();
  // The list grows by the same amount as the window, so the gap of 20 to the back button is kept.
  look::list(listPopup(root, "ItemWindow", "どうぐ", more), "BattleItemList", {0, 40, 840, 1160 + more}, 12)
      ->add<BattleItemListScript>();
});

// The child names are the ones updateList() and the row's script look up, so they must change
// together.
const DefineTemplate item("Battle/ItemPopup/BattleItemPopupRecord", [](GameObject& root) {
  look::asPlate(root, {830, 150});
  look::picture(root, "ItemImage", {-340, 0, 100, 100}, "");
  look::text(root, "ItemText", {-20, 36, 500, 50}, "", look::Type::Heading)->size = 34;
  look::text(root, "ItemSetsumeiText", {-20, -28, 500, 70}, "", look::Type::Small);
  look::button(root, "UseButton", {315, 0, 170, 110}, "使う", look::Skin::Primary);
  root.add<BattleItemRecordScript>();
});

const DefineTemplate targets("Battle/ItemPopup/BattleItemTargetPopup", [](GameObject& root) {
  // No extra height is passed, so this popup keeps the basic size on tall screens.
  look::list(listPopup(root, "TargetWindow", "だれに使う？"), "BattleItemTargetList", {0, 40, 840, 1160}, 12)
      ->add<BattleItemTargetListScript>();
});

const DefineTemplate target("Battle/ItemPopup/BattleItemTargetRecord", [](GameObject& root) {
  look::asPlate(root, {830, 180});
  look::group(root, "BattleItemTargetImage", {-320, 0, 160, 160});
  look::text(root, "BattleItemTargetStatus", {-30, 20, 400, 110}, "");
  look::bar(root, "HpGauge", {-30, -56, 400, 26}, look::Gauge::Hp);
  look::button(root, "SelectButton", {290, 0, 210, 120}, "えらぶ", look::Skin::Primary);
  // The script belongs on the row's root: updateList() fetches it there, and it finds SelectButton
  // as a child.
  root.add<BattleItemTargetRecordScript>();
});

}  // namespace
