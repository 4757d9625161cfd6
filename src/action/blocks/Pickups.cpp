/*
 * Carries out what a pickup does to the player or the enemy that touches it. `bind` installs the
 * handlers, and the player's one switches on the kind at the moment of touch, with equipment as
 * the default case. Held equipment lives in a list shared with the menu, and the slots share its
 * items, so taking items away means filling the red and yellow slots again. Growth and the star's
 * shine run as streams on their receiver, because the pickup is destroyed at once.
 */
#include "action/blocks/Pickups.h"

#include "action/ActionFieldPlayerScript.h"
#include "action/ActionStage.h"
#include "action/blocks/FieldObjStatusScript.h"
#include "action/blocks/Movers.h"
#include "action/gimmicks/ActionFieldEnemyScript.h"
#include "action/gimmicks/ContactScripts.h"
#include "action/menu/FieldMenuPopupScript.h"
#include "core/behaviours/Zanzou.h"
#include "core/status/Field.h"
#include "engine/Numbers.h"
#include "field/FieldPlayerFootAtariScript.h"
#include "field/objects/FieldDamageScript.h"
#include "field/objects/FieldHeartsScript.h"
#include "menu/AudioScript.h"
#include "model/ItemBase.h"

namespace pickups {
namespace {

using Status = FieldObjStatusScript;
using Kind = Status::ItemType;
using Item = std::shared_ptr<ItemBase>;

constexpr int redSlot = FieldMenuPopupScript::red, yellowSlot = FieldMenuPopupScript::yellow;
/// A body that is larger grows no further, and destroys what it touches.
constexpr float giantScale = 6;

// A kind that has no case of its own in `takeByPlayer` needs an entry here, or `at` throws when it
// is touched.
const std::map<Kind, const char*> equipment = {
    {Kind::FreezeRod, "Item00019"},  {Kind::MeltRod, "Item00032"},    {Kind::Bubble, "Item00029"},
    {Kind::Boomerang, "Item00024"},  {Kind::IronSword, "Item00022"},  {Kind::Wip, "Item00023"},
    {Kind::Hammer, "Item00039"},     {Kind::AngelBoots, "Item00041"}, {Kind::DashBoots, "Item00042"},
    {Kind::UtyuTemari, "Item00043"}, {Kind::StaticRod, "Item00044"},  {Kind::DimensionRod, "Item00045"},
    {Kind::MagneRod, "Item00046"},   {Kind::PlasmaRod, "Item00047"},  {Kind::NormalJump, "Item00027"},
    {Kind::GomBoots, "Item00048"}};

std::string textOf(const Status& status) { return status.FreeValues.empty() ? "" : status.FreeValues.front(); }

// Null if the object that touches is no foot hitbox.
Ref<FieldControl> playerOf(const GameObject& foot) {
  const auto hitbox = foot.get<FieldPlayerFootAtariScript>();
  return hitbox ? hitbox->fieldControl : nullptr;
}

void consume(Status& status, void (*playSound)()) {
  status.object().destroy();
  playSound();
}

// Equipment

std::vector<Item>& held() { return FieldMenuPopupScript::TempItemList; }
Item& slot(int type) { return FieldMenuPopupScript::slot(FieldMenuPopupScript::SousaTypeYokoAction, type); }

void redrawButtons() {
  if (const auto player = World::any<ActionFieldPlayerScript>()) player->updateButtonImage();
}

void equip(Status& status, const char* className) {
  auto found = std::ranges::find_if(held(), [&](const Item& item) { return item->className == className; });
  // An item already held is reused, so picking it up twice adds no duplicate. Either way it takes
  // over the slot of its type, and the item selected before stays in the list.
  if (found == held().end()) found = held().insert(found, ItemBase::create(className, 1));
  slot((*found)->actionItemType) = *found;
  redrawButtons();
  consume(status, AudioScript::startSE_PowerUp);
}

/// Selects the last held item of a type, or else "no equipment".
void refill(int type) {
  const auto last =
      std::find_if(held().rbegin(), held().rend(), [&](const Item& item) { return item->actionItemType == type; });
  // The "no equipment" item joins the held list too, so a later search can find it. Types other
  // than red get the yellow one, so callers pass only these two.
  slot(type) = last != held().rend()
                   ? *last
                   : held().emplace_back(ItemBase::create(type == redSlot ? "Item00038" : "Item00037", 1));
}

void confiscateType(int type) {
  // Erasing first leaves `refill` nothing to find, so the slot ends up with "no equipment".
  std::erase_if(held(), [&](const Item& item) { return item->actionItemType == type; });
  refill(type);
}

void confiscateNamed(const std::string& name) {
  const auto isMeant = [&](const Item& item) { return item->name == name; };
  const auto found = std::ranges::find_if(held(), isMeant);
  if (found == held().end()) return;
  // Read before the erasure, which invalidates `found`.
  const int type = (*found)->actionItemType;
  std::erase_if(held(), isMeant);
  // Another item of the same type moves up if one is held; slots of other types are left as they
  // are.
  if (type == redSlot || type == yellowSlot) refill(type);
}

void confiscate(const std::string& target) {
  if (target == "すべて没収") {
    held().clear();
    refill(yellowSlot);
    refill(redSlot);
  } else if (target == "赤枠をすべて没収") {
    confiscateType(redSlot);
  } else if (target == "黄枠をすべて没収") {
    confiscateType(yellowSlot);
  } else {
    // Any other text is taken as an item's name, and one that isn't held changes nothing.
    confiscateNamed(target);
  }
}

// Food

void heal(Status& status, FieldHeartsScript& hearts) {
  // Full hearts get no sound, but the food is used up all the same.
  if (hearts.hp < hearts.maxHp) AudioScript::startSE_denshiketteion3();
  status.object().destroy();
  const std::string text = textOf(status);
  if (const auto amount = numbers::readInt(text))
    hearts.hp = int(std::min<int64_t>(hearts.maxHp, int64_t(hearts.hp) + *amount));
  else if (text == "To1")
    hearts.hp = 1;
  else
    return;
  hearts.updateHp();
}

void grow(GameObject& target) {
  // The goal is twice the size at the start of the stream. From 1 it is 2, approached by 0.1 a
  // tick, and growth ends with the first step beyond it.
  eachTick(target, [&target, goal = target.scale().x * 2] {
    if (CommonStatus::fieldStop) return true;
    target.setScale(target.scale() + Vec3{0.1f, 0.1f, 0.1f});
    // The check keeps a second stream, or the next tick of this one, from adding the component
    // again.
    if (target.scale().x >= giantScale && !target.get<ActionFieldBlackHoleScript>())
      target.add<ActionFieldBlackHoleScript>();
    return target.scale().x <= goal;
  });
}

/// `Holder` is the player's hearts or an enemy; the effect goes below `bearer`.
template <class Holder>
void shine(Holder& holder, GameObject& bearer) {
  const auto effect = Templates::create("CustomMap/Effect/StawerEffect", bearer);
  effect->get<FieldDamageScript>()->damageValue = 10000;
  const auto picture = effect->getBelow<SpriteRenderer>();
  holder.Stawaring = true;
  eachTick(holder, [&holder, effect, picture, frame = 0]() mutable {
    // Read anew each tick: a second star resets the count and thereby prolongs the running effect.
    const int time = holder.StawerTime, count = holder.StawerTimeCnt;
    // Also ends early if the flag is cleared elsewhere or the effect is gone.
    if (count >= time || !holder.Stawaring || !effect) {
      holder.Stawaring = false;
      if (effect) effect->destroy();
      return false;
    }
    GameObject& image = picture->object();
    if (count == 0)
      image.setScale({1.5f, 1.5f, 1.5f});
    else if (count == time - time / 2 || count == time - time / 5)
      image.setScale(image.scale() * (1 / 1.25f));
    if (frame++ % 3 == 0) CommonFunc::Zanzou(*picture, 0.5f, {}, {}, {}, effect->parent(), 0.05f);
    holder.StawerTimeCnt++;
    return true;
  });
}

template <class Holder>
void takeStar(Status& status, Holder& holder, GameObject& bearer) {
  const auto ticks = numbers::readInt(textOf(status));
  // Without a readable number the star stays where it is.
  if (!ticks) return;
  holder.StawerTime = *ticks;
  holder.StawerTimeCnt = 0;
  // The time and count are set before this, since the stream reads both. A holder that shines
  // already keeps its effect and gets no second one.
  if (!holder.Stawaring) shine(holder, bearer);
  consume(status, AudioScript::startSE_PowerUp);
}

void takeByPlayer(Status& status, GameObject& foot) {
  // Coins, keys and equipment work without a player; food and the star need one and otherwise stay
  // in place.
  const auto player = playerOf(foot);
  switch (status.tempItemType) {
    case Kind::Coin:
      ActionStage::CoinNum++;
      if (const auto effect = status.get<ActionFieldOnDestroyScript>()) effect->DestroyAct();
      return consume(status, AudioScript::startSE_CoinyouPikoponPiano);
    case Kind::RedKey:
      ActionStage::RedKeyNum++;
      return consume(status, AudioScript::startSE_Nazotokion);
    case Kind::BlueKey:
      ActionStage::BlueKeyNum++;
      return consume(status, AudioScript::startSE_Nazotokion);
    case Kind::YellowKey:
      ActionStage::YellowKeyNum++;
      return consume(status, AudioScript::startSE_Nazotokion);
    case Kind::Heal:
      if (player) heal(status, *player->fhs);
      return;
    case Kind::Kinoko:
      if (!player) return;
      // Beyond the limit the player still uses up the mushroom without growing, whereas
      // `takeByEnemy` leaves it lying.
      if (player->object().scale().x <= giantScale) grow(player->object());
      return consume(status, AudioScript::startSE_PowerUp);
    case Kind::Stawar:
      if (player) takeStar(status, *player->fhs, foot);
      return;
    case Kind::SoubiDelete:
      confiscate(textOf(status));
      [[fallthrough]];
    case Kind::SoubiRedDelete:
    case Kind::SoubiYellowDelete:
      redrawButtons();
      return consume(status, AudioScript::startSE_Kobosu1);
    default:
      return equip(status, equipment.at(status.tempItemType));
  }
}

void takeByEnemy(Status& status, GameObject& other) {
  const auto enemy = other.getBelow<ActionFieldEnemyScript>();
  if (!enemy) return;
  // `bind` gives enemies just the star and the mushroom, so the rest of this function is the
  // mushroom.
  if (status.tempItemType == Kind::Stawar) return takeStar(status, *enemy, other);
  if (other.scale().x > giantScale) return;
  grow(other);
  consume(status, AudioScript::startSE_PowerUp);
}

}  // namespace

void bind(Status& status) {
  const Kind kind = status.tempItemType;
  // Relies on the enum's order: `None` comes first and `Stawar` last, and a kind added behind
  // `Stawar` would get no handlers.
  if (kind <= Kind::None || kind > Kind::Stawar) return;
  status.EnterAct = [&status](GameObject&, GameObject& other) { takeByPlayer(status, other); };
  if (kind == Kind::Kinoko || kind == Kind::Stawar)
    status.EnemyEnterAct = [&status](GameObject&, GameObject& other) { takeByEnemy(status, other); };
}

}  // namespace pickups
