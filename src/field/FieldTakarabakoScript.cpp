/*
 * Opens a chest on touch and lets its item rise above the player. What then happens is up to a
 * FieldEvent that created() gets from the hooks; without one, or once opened is set, contacts do
 * nothing. contactEnter() does the opening, and contactStay() tries again for a player who is
 * already touching the chest.
 */
#include "field/FieldTakarabakoScript.h"

#include "core/status/Field.h"
#include "engine/draw/Animator.h"
#include "engine/draw/Renderer.h"
#include "engine/physics/Contact.h"
#include "field/FieldControl.h"
#include "field/FieldHooks.h"
#include "field/FieldPause.h"
#include "field/objects/ObjectParts.h"
#include "menu/AudioScript.h"
#include "model/ItemBase.h"

static const Register<FieldTakarabakoScript> registered;

namespace {

/// The item rises above the player's head for a moment.
void showItem(GameObject& player, const std::string& itemClassName) {
  // Made only for its image path; nothing in this function gives the item to the player.
  const auto item = ItemBase::create(itemClassName, 1);
  const auto find = GameObject::make("Find", player);
  const auto picture = find->add<SpriteRenderer>();
  picture->sprite = sprites::get(item->getImagePath());
  picture->size = {0.75f, 0.75f};
  picture->order = 200;
  find->add<Animator>()->add("rise", Clip(1.4f)
                                         .move("", {{0, {0, 0.6f}, Ease::Smooth}, {0.3f, {0, 1.3f}}, {1.4f, {0, 1.4f}}})
                                         .scale("", {{0, {0.3f, 0.3f, 1}, Ease::Smooth}, {0.3f, {1, 1, 1}}}));
  // The clip lasts 1.4, so the object goes shortly before the clip's end.
  after(find, 1.3, [find] { find->destroy(); });
}

}  // namespace

void FieldTakarabakoScript::created() {
  fieldEvent = fieldHooks.chestEvent(*this);
  if (fieldEvent && fieldEvent->destory) objectParts::leaveOut(object());
}

void FieldTakarabakoScript::showOpen() {
  opened = true;
  // A chest without an opendSprite keeps its old picture but still counts as opened.
  if (const auto picture = object().getBelow<SpriteRenderer>(); picture && opendSprite) picture->sprite = opendSprite;
}

void FieldTakarabakoScript::endAction() {
  if (endDeleteFlg) object().destroy();
}

void FieldTakarabakoScript::contactEnter(const Contact& contact) {
  const auto player = contact.get<FieldControl>();
  if (contact.trigger || opened || !fieldEvent || !player || !fieldCanBegin()) return;
  fieldEvent->fieldControl = player;
  // Before exec(), so that opened already turns away further contacts when the event starts.
  showOpen();
  AudioScript::startSE_takarabako();
  fieldEvent->exec();
  showItem(player->object(), itemClassName);
}

/// He may have touched it when nothing could begin.
void FieldTakarabakoScript::contactStay(const Contact& contact) {
  const auto player = contact.get<FieldControl>();
  const auto place = [](GameObject& one) { return one.worldPosition().xy(); };
  // He must be walking and facing the chest; leaning on it with another direction isn't enough.
  // contactEnter() repeats its own checks, so nothing opens here that it would refuse.
  if (!opened && player && player->walking &&
      CommonStatus::playerDirect == direction::toward(place(player->object()), place(object())))
    contactEnter(contact);
}

void FieldTakarabakoScript::describe(Description& d) {
  d.field("takaraFlgName", &FieldTakarabakoScript::takaraFlgName);
  d.field("itemClassName", &FieldTakarabakoScript::itemClassName);
  d.field("itemNum", &FieldTakarabakoScript::itemNum);
  d.field("itemHosei", &FieldTakarabakoScript::itemHosei);
  d.field("endDeleteFlg", &FieldTakarabakoScript::endDeleteFlg);
  d.field("opendSprite", &FieldTakarabakoScript::opendSprite);
  d.field("isOnlyOne", &FieldTakarabakoScript::isOnlyOne);
}
