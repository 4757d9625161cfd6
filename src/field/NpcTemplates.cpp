// The characters, signs, finds and chests that maps place. Each stands on the middle of its tile.
#include "core/status/Field.h"
#include "engine/draw/Animator.h"
#include "engine/physics/Collider.h"
#include "field/CharaChip.h"
#include "field/FieldNpcScript.h"
#include "field/FieldTakarabakoScript.h"

namespace {

// Gives the script back so that a caller can set more on it, as the wanderer does with its walking
// values. The box is solid, since only sightBox makes its collider a trigger.
Ref<FieldNpcScript> addPerson(GameObject& root) {
  chip::addFigure(root);
  root.add<BoxCollider>()->size = {0.95f, 0.8f};
  const auto npc = root.add<FieldNpcScript>();
  npc->direct = CommonStatus::DIRECT_DOWN;
  npc->walkAnimeSpeed = 10;
  return npc;
}

// The picture goes on a child and the collider on the root. An empty picture name leaves the child
// without a sprite, so such a thing consists only of its box; "Field/Thing" relies on this.
void addSolid(GameObject& root, const std::string& picture, Vec2 size) {
  const auto image = GameObject::make("Image", root)->add<SpriteRenderer>();
  if (!picture.empty()) image->sprite = sprites::get(picture);
  image->stands = true;
  root.add<BoxCollider>()->size = size;
}

// The builder runs after this function has returned, so it holds copies of the picture name and
// the size.
Templates::Builder thing(std::string picture, Vec2 size) {
  return [=](GameObject& root) {
    addSolid(root, picture, size);
    root.add<FieldNpcScript>();
  };
}

// The opened picture is found by name: "Tiles/Works/chest" needs "Tiles/Works/chest-open" beside
// it. A new kind of chest must bring both.
Templates::Builder chest(std::string picture) {
  return [=](GameObject& root) {
    addSolid(root, picture, {0.9f, 0.8f});
    root.add<FieldTakarabakoScript>()->opendSprite = sprites::get(picture + "-open");
  };
}

template <class Aye>
void sightBox(GameObject& root) {
  // A trigger reports who enters it and holds nobody back. Neither a size nor a picture is set
  // here.
  root.add<BoxCollider>()->trigger = true;
  root.add<Aye>();
}

const DefineTemplate npc("Field/Npc", [](GameObject& root) { addPerson(root); });

// Starts as an ordinary person, so a change in addPerson reaches wanderers too; only the values
// for walking are added.
const DefineTemplate wanderer("Field/Wanderer", [](GameObject& root) {
  const auto npc = addPerson(root);
  npc->walkSpd = 0.02f;
  npc->walkUpdateTime = 100;
  npc->walkingTime = 50;
  npc->randDirectUpdateTime = 50;
  npc->wanderRange = 2;
});

const DefineTemplate sign("Field/Sign", thing("Tiles/Town/sign", {0.8f, 0.8f}));
const DefineTemplate pickUp("Field/PickUp", thing("Finds/bag", {0.7f, 0.7f}));
const DefineTemplate key("Field/Key", thing("Finds/key", {0.7f, 0.7f}));
const DefineTemplate lockedDoor("Field/LockedDoor", thing("Tiles/Works/key-door", {1, 1}));
// Lies over a bed or a poster of the tile layers. It is larger than the tile, so that it is touched first.
const DefineTemplate bareThing("Field/Thing", thing("", {1.1f, 1.1f}));

const DefineTemplate plainChest("Field/Chest", chest("Tiles/Works/chest"));
const DefineTemplate blueChest("Field/BlueChest", chest("Tiles/Works/blue-chest"));
const DefineTemplate redChest("Field/RedChest", chest("Tiles/Works/red-chest"));

const DefineTemplate battleAye("Field/BattleAye", sightBox<FieldNpcBattleAyeScript>);
const DefineTemplate eventAye("Field/EventAye", sightBox<FieldNpcEventAyeScript>);

// Swells from 0.2 to 1.3 of its size and settles at 1. The clip finds the picture by its child
// name "Image", so the two names must agree.
const DefineTemplate findMark("FieldEvent/FindMark", [](GameObject& root) {
  const auto picture = GameObject::make("Image", root)->add<SpriteRenderer>();
  picture->object().setPosition({0, 1.3f});
  picture->sprite = sprites::get("CharaChip/発見");
  picture->order = 200;
  root.add<Animator>()->add("pop", Clip(1).scale("Image", {{0, {0.2f, 0.2f, 1}, Ease::Smooth},
                                                           {0.1f, {1.3f, 1.3f, 1}, Ease::Smooth},
                                                           {0.2f, {1, 1, 1}}}));
  // The mark removes itself, so whoever makes it needn't keep hold of it.
  after(root, 0.7, [&root] { root.destroy(); });
});

}  // namespace
