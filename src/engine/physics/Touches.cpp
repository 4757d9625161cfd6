/*
 * Turns the overlaps that `add` gathers during a tick's steps into enter, stay and exit calls for
 * both objects. `deliver` sorts and thins `now_`, matches it by key with `before_`, swaps the two
 * and calls handlers through `tell`. What each side has heard travels along in `told`, so an exit
 * goes just to a side that got its enter. `before_` must stay sorted by key, and a collider's
 * `touches_` counts its entries there.
 */
#include "engine/physics/Touches.h"

#include <algorithm>

#include "engine/Guard.h"

namespace engine {

void Touches::add(Shape& a, Shape& b) {
  if (!listens(*a.object) && !listens(*b.object)) return;
  // Ordering by serial gives a pair the same key whichever shape comes first.
  Shape &first = a.serial < b.serial ? a : b, &second = a.serial < b.serial ? b : a;
  now_.push_back(
      {first.serial, second.serial, 0, {}, first.collider, second.collider, a.trigger || b.trigger, {}, step});
}

void Touches::add(Shape& shape, const TileTouch& tile) {
  if (!listens(*shape.object) && !listens(tile.layer->object())) return;
  // Without `eachTile` the place stays empty, so cells with the same tile number share one key and
  // count as one touch.
  const Cell place = tile.layer->eachTile ? tile.cell : Cell();
  now_.push_back({shape.serial, tile.layer->shape_->serial, tile.tile, place, shape.collider, tile.layer,
                  shape.trigger || tile.layer->trigger, tile.cell, step});
}

/// Leaves the first of those that are the same from step to step, unless it was only left.
void Touches::dropRepeated() {
  // The sort must be stable: with equal keys in the order of their steps, a group's ends are its
  // earliest and latest touch.
  std::stable_sort(now_.begin(), now_.end(), [](const Touch& a, const Touch& b) { return a.key() < b.key(); });
  auto kept = now_.begin();
  for (auto first = now_.begin(), next = first; first != now_.end(); first = next) {
    next = std::find_if(first, now_.end(), [&](const Touch& t) { return t.key() != first->key(); });
    // With `step` at 3, a trigger touched in steps 0 and 1 is dropped; one touched in 0 and 3, or
    // first in 1, is kept.
    const bool isLeft = first->trigger && first->step == 0 && std::prev(next)->step < step;
    if (!isLeft) *kept++ = *first;
  }
  now_.erase(kept, now_.end());
}

void Touches::deliver() {
  dropRepeated();
  const auto less = [](const Touch& a, const Touch& b) { return a.key() < b.key(); };
  std::vector<Touch> over;
  auto old = before_.begin();
  for (Touch& touch : now_) {
    while (old != before_.end() && less(*old, touch)) over.push_back(*old++);
    if (old == before_.end() || less(touch, *old)) continue;
    std::copy(old->told, old->told + 2, touch.told);
    ++old;
  }
  over.insert(over.end(), old, before_.end());
  // Zeroed through the old entries, then counted anew from the new ones, because `end` takes zero
  // to mean there is nothing to do.
  for (const Touch& touch : before_) touch.a->touches_ = touch.b->touches_ = 0;
  std::swap(before_, now_);
  now_.clear();
  for (const Touch& touch : before_) touch.a->touches_++, touch.b->touches_++;

  for (const Touch& touch : over)
    for (int side : {0, 1})
      if (touch.told[side]) tell(touch, side, &Component::contactExit, "contactExit");
  // Whom a handler has put elsewhere never came to what lay further on his way.
  const auto wasPutAway = [](const Collider& c) { return c.shape_ && !c.shape_->tiles && c.shape_->hasMoved(); };
  for (int now = 0; now <= step; now++)
    for (Touch& touch : before_) {
      // A side that is skipped here, or for which `tell` returns false, stays `NotYet` and is
      // tried again next time if the touch lasts.
      if (touch.step != now || (now > 0 && (wasPutAway(*touch.a) || wasPutAway(*touch.b)))) continue;
      for (int side : {0, 1})
        if (!touch.told[side] && tell(touch, side, &Component::contactEnter, "contactEnter"))
          touch.told[side] = Touch::Now;
    }
  step = 0;
  for (Touch& touch : before_)
    for (int side : {0, 1}) {
      // Checked before `Now` turns into `Before`, so no side gets a stay in the same delivery as
      // its enter.
      if (touch.told[side] == Touch::Before) tell(touch, side, &Component::contactStay, "contactStay");
      if (touch.told[side] == Touch::Now) touch.told[side] = Touch::Before;
    }
}

bool Touches::tell(const Touch& touch, int side, Handler handler, const char* name) {
  Collider &own = side ? *touch.b : *touch.a, &other = side ? *touch.a : *touch.b;
  GameObject& object = own.object();
  if (object.isDying() || !object.isActiveInTree()) return false;
  const bool exit = handler == &Component::contactExit;
  // An exit still goes out when a shape is gone or the other object is dying; enter and stay do
  // not.
  if (!exit && (!own.shape_ || !other.shape_ || other.object().isDying())) return false;

  const auto velocity = [](const Collider& c) {
    return c.shape_ && c.shape_->mover ? c.shape_->mover->before : Vec2();
  };
  Contact contact{other, own, touch.trigger, velocity(own), velocity(other), {}, touch.tile, touch.cell};
  if (touch.tile) contact.layer = touch.b->object().get<TileLayer>();
  for (size_t i = 0; i < object.components().size(); i++) {
    if (!(object.components()[i]->type().handlers & HandlesContact)) continue;
    const auto component = object.components()[i];  // it may remove itself
    if (component->isRunning()) guarded(*component, name, [&] { (component.get()->*handler)(contact); });
  }
  return true;
}

void Touches::end(Collider& collider) {
  if (!collider.touches_) return;
  std::vector<Touch> over;
  // The entries go before handlers run from the copies, so `deliver` won't send these exits again.
  std::erase_if(before_, [&](const Touch& touch) {
    const bool ends = touch.a == &collider || touch.b == &collider;
    if (ends) over.push_back(touch), touch.a->touches_--, touch.b->touches_--;
    return ends;
  });
  for (const Touch& touch : over)
    for (int side : {0, 1})
      if (touch.told[side]) tell(touch, side, &Component::contactExit, "contactExit");
}

}  // namespace engine
