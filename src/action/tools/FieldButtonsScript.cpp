/*
 * Lets the player use the two chosen tools on top-down maps. Buttons and keys end in `buttonExec`,
 * which picks a method by the item's class name; that method creates a shot, a weapon or an
 * attached object ahead of the player or on him. Shots go through `createBeam` and share one
 * waiting time, which `frame` counts, while other tools are held back by looking for one that is
 * still there. Everything relies on `fc`, which `started` sets.
 */
#include "action/tools/FieldButtonsScript.h"

#include "action/menu/ActionButtons.h"
#include "action/menu/ActionFieldShortcutButtonsScript.h"
#include "action/menu/FieldMenuPopupScript.h"
#include "action/tools/ToolParts.h"
#include "core/CommonFunc.h"
#include "core/status/Field.h"
#include "engine/ui/Input.h"
#include "engine/ui/Pointers.h"
#include "field/FieldControl.h"
#include "field/FieldTransitions.h"
#include "menu/AudioScript.h"
#include "model/ItemBase.h"

namespace {

using Slots = FieldMenuPopupScript;

const DefineTemplate buttons("ActionField/FieldButtons", [](GameObject& root) {
  const auto script = root.add<FieldButtonsScript>();
  const auto [jump, attack, change] = ActionButtons::build(root);
  script->jumpButton = jump;
  script->attackButton = attack;
  script->changeButton = change;
  jump->onDown.listen(*script, [script] { script->pushAButton(); });
  attack->onDown.listen(*script, [script] { script->pushBButton(); });
  change->listen(script.get(), &FieldButtonsScript::pushChangeButton);
});

/// The base of top-down maps on which tools are used.
const DefineTemplate base("ToolFieldBase", [](GameObject& root) {
  // The base is created first, as the buttons are placed below its `Canvas/Boad`.
  Templates::create("ActionField/FieldButtons", Templates::create("FieldBase", root)->child("Canvas/Boad"));
});

Vec2 facing() { return direction::vector(CommonStatus::playerDirect); }

}  // namespace

void FieldButtonsScript::started() {
  // Has to come before `updateButtonImage`, which passes `*fc` on.
  fc = FieldControl::find();
  fc->pinchable = false;
  afsbs = ActionFieldShortcutButtonsScript::create();
  if (afsbs) afsbs->fbs = this;
  updateButtonImage();
}

void FieldButtonsScript::tick() {
  // Keys don't reach through what covers the field.
  if (!fc->checkControlable() || isFieldTransition() || Pointers::targetAt({})) return;
  if (Input::isPressed("z") || Input::isPressed("space")) pushAButton();
  if (Input::isPressed("x")) pushBButton();
  if (Input::isPressed("c")) openChangeMenu();
}

void FieldButtonsScript::frame() {
  // Counts only while the field runs, so a stop doesn't shorten the wait, and halts at the limit.
  if (!CommonStatus::fieldStop && attackBufTimeCnt < attackBufTime) attackBufTimeCnt++;
}

void FieldButtonsScript::pushAButton() { buttonExec(Slots::selectItemRedField->className); }

void FieldButtonsScript::pushBButton() { buttonExec(Slots::selectItemYellowField->className); }

void FieldButtonsScript::pushChangeButton() {
  // The check concerns touches only; the key opens the menu without it.
  if (CommonFunc::singleTouchCheck()) openChangeMenu();
}

void FieldButtonsScript::openChangeMenu() {
  if (openedChangeMenu) return;
  // The flag takes the result of `open`, so a menu that didn't open doesn't block the next try. On
  // closing, the pictures are renewed because the choice may have changed.
  openedChangeMenu = Slots::open(*fc, Slots::SousaTypeField, [this] {
    openedChangeMenu = false;
    updateButtonImage();
  });
}

void FieldButtonsScript::updateButtonImage() {
  // Comes first, since the two chosen items are dereferenced right below.
  Slots::initSelectItems(*fc);
  ActionButtons::show(jumpButton, *Slots::selectItemRedField);
  ActionButtons::show(attackButton, *Slots::selectItemYellowField);
  if (!afsbs) afsbs = World::any<ActionFieldShortcutButtonsScript>();
  if (afsbs) afsbs->refreshAll();
}

void FieldButtonsScript::buttonExec(const std::string& itemClassName) {
  using Self = FieldButtonsScript;
  // An item that isn't listed fires the plain cannon. One listed with `nullptr` does nothing at
  // all, so removing that entry would make it shoot.
  static const std::map<std::string, void (Self::*)()> actions = {
      {"Item00019", &Self::freezeRod},      {"Item00022", &Self::testunoken}, {"Item00023", &Self::wip},
      {"Item00024", &Self::magicBoomerang}, {"Item00026", &Self::zetsubou},   {"Item00027", nullptr},
      {"Item00028", &Self::shield},         {"Item00029", &Self::syabon},     {"Item00031", &Self::huloagura},
      {"Item00032", &Self::meltRod},        {"Item00039", &Self::hammer}};
  const auto found = actions.find(itemClassName);
  if (const auto action = found == actions.end() ? &Self::taviHou : found->second) (this->*action)();
}

Ref<FieldBeamScript> FieldButtonsScript::createBeam(const std::string& tool, Vec2 offset, float speed, int lifeTicks,
                                                    int damage) {
  // The result is empty during the wait or when nothing could be spawned, so callers test it
  // before they shape the shot. The wait starts before spawning and is spent even if that fails.
  if (attackBufTimeCnt < attackBufTime) return {};
  attackBufTimeCnt = 0;
  const auto shot = tools::spawn(tool, fc->object().worldPosition() + offset);
  return shot ? tools::launch(*shot, facing() * speed, lifeTicks, damage) : nullptr;
}

void FieldButtonsScript::taviHou() { createBeam("タビーキャノン", facing() * 0.5f, 0.15f, 30, 1); }

void FieldButtonsScript::freezeRod() {
  if (const auto beam = createBeam("フリーズロッド", facing() * 0.5f, 0.05f, 200, 0)) tools::makeIceShot(*beam);
}

void FieldButtonsScript::syabon() {
  if (const auto beam = createBeam("リバウンドバブル", facing() * 0.5f, 0.12f, 500, 0)) tools::makeBubble(*beam);
}

void FieldButtonsScript::meltRod() {
  // Sideways the shot starts 0.2 lower: facing right gives (0.5, -0.2), facing up (0, 0.5).
  const Vec2 offset = facing() * 0.5f + Vec2{0, facing().x != 0 ? -0.2f : 0};
  if (const auto beam = createBeam("メルトロッド", offset, 0.2f, 200, 2)) tools::makeMeltShot(*beam);
}

void FieldButtonsScript::huloagura() {
  // Tested before `createBeam`, so pressing again while one stands doesn't restart the wait. The
  // name set below is what this test looks for.
  if (tools::entity("フォアグラ")) return;
  const auto beam = createBeam("フォアグラ", facing() * 0.5f, 0, 500, 0);
  if (!beam) return;
  beam->object().setName(tools::entityName("フォアグラ"));
  // On a top-down map gravity would pull it towards the lower edge.
  beam->get<Body>()->gravityScale = 0;
  AudioScript::startSE_Nazotokion();
}

void FieldButtonsScript::magicBoomerang() {
  const auto thrown = tools::entity(tools::boomerang);
  // Its last place may lie in the wall that it has just hit.
  if (thrown && boomerangV3.size() > 3) {
    // Pressing again during the flight swaps places with the boomerang, at the last place but one:
    // with four places recorded that is index 2. The record is kept if the swap fails, so the next
    // press can try again.
    if (tools::swapWithBoomerang(*fc, *thrown, boomerangV3[boomerangV3.size() - 2])) boomerangV3.clear();
    return;
  }
  const auto beam = createBeam(tools::boomerang, facing() * 0.1f, 0.15f, 500, 1);
  boomerangV3.clear();
  if (!beam) return;
  beam->object().setName(tools::entityName(tools::boomerang));
  tools::steerBoomerang(*beam, *fc);
  // The record grows by one place on each tick and belongs to the throw that began with the
  // `clear` above.
  eachTick(beam, [this, beam] { boomerangV3.push_back(beam->object().worldPosition()); });
}

void FieldButtonsScript::swing(const std::string& tool, float reach) {
  if (tools::entity(tool)) return;
  const Vec2 way = facing();
  const auto weapon = tools::attach(tool, fc->object(), way * reach);
  const Vec3 scale = weapon->scale();
  // Facing up turns the weapon by 90 degrees and facing down by -90, with y mirrored as well.
  // Sideways the angle is 0, and facing left mirrors x. The template's own size is kept in both
  // cases.
  weapon->setAngle(90 * way.y);
  weapon->setScale({way.x < 0 ? -scale.x : scale.x, way.y < 0 ? -scale.y : scale.y, 1});
  AudioScript::startSE_Hyu1();
}

void FieldButtonsScript::hammer() {
  if (tools::entity("ハンマー")) return;
  // Facing left mirrors the whole hammer by a scale of -1, which also turns its collider's offset
  // round. The x offset below is therefore positive for both sides, while y, which isn't mirrored,
  // keeps its sign: facing down gives -0.3.
  const Vec2 way = facing();
  const auto head =
      tools::spawn("ハンマー", fc->object().worldPosition() + way * 0.5f, {way.x < 0 ? -1.0f : 1.0f, 1, 1});
  if (!head) return;
  head->setName(tools::entityName("ハンマー"));
  // It strikes the cell ahead, not the ground below as in side view.
  head->get<BoxCollider>()->offset = {std::abs(way.x) * 0.3f, way.y * 0.3f};
  head->get<BoxCollider>()->size = {0.9f, 0.9f};
  AudioScript::startSE_Sindou();
}

void FieldButtonsScript::attachOnce(const std::string& tool) {
  // One that is already there stays as it is; it isn't renewed.
  if (!tools::entity(tool)) tools::attach(tool, fc->object());
}
