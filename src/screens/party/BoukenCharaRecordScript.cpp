/*
 * Shows one party slot and lets the player swap, remove, inspect or replace its member. The
 * actions write to `PartySlots::adventure()` and reload the scene instead of updating the rows, so
 * `started()` reads the slots afresh. A swap takes two pushes on different rows, linked by a
 * static reference to the first row.
 */
#include "screens/party/BoukenCharaRecordScript.h"

#include "core/CommonFunc.h"
#include "core/SceneChanger.h"
#include "core/status/Possessions.h"
#include "menu/AudioScript.h"
#include "menu/ScreenKit.h"
#include "model/CharaBox.h"
#include "screens/creatures/BoukenSelectCharaListScript.h"
#include "screens/status/YousuCharaImageScript.h"

// Makes the class known under the names given in `describe()`.
static const Register<BoukenCharaRecordScript> registered;

static void reload() { SceneChanger::loadScene("Bouken"); }

void BoukenCharaRecordScript::started() {
  if (screens::checkCharaBox()) updateRecord();
}

void BoukenCharaRecordScript::updateRecord() {
  const auto holder = object().child("AA");
  // The old picture and text go before the slot is read, so an empty slot leaves a blank row.
  CommonFunc::DestroyChildren(holder);
  label->text.clear();
  chara = PartySlots::adventure().loadRevived(memberIndex);
  if (!chara) return;
  const auto image = Templates::create(chara->getImagePath(), holder);
  image->setName(fmt::format("AA{}", memberIndex));
  image->setScale({0.35f, 0.35f, 0.35f});
  label->text = PartySlots::describe(*chara);
}

void BoukenCharaRecordScript::switchButton(Button& button, bool isEnabled) {
  // The buttons named here keep their own colour and only change whether they can be pushed;
  // others turn green or grey.
  static const std::set<std::string> untinted = {
      "MapPositionResetButton", "ExtraButton", "TozukiButton", "TutorialButton", "ChatRoomButton",
      "TogijoButton",           "RightButton", "LeftButton",   "BottomButton"};
  button.interactable = isEnabled;
  if (untinted.contains(button.object().name())) return;
  button.get<Image>()->color = isEnabled ? Color{0.1f, 1, 0.3f, 1} : Color{0.5f, 0.5f, 0.5f, 1};
}

void BoukenCharaRecordScript::pushIrekaeButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  // `std::exchange` empties the static reference as it reads it, so the second push completes the
  // swap and the next push begins a new one.
  if (const auto first = std::exchange(irekaeFirstPushBCRS, {})) {
    PartySlots::adventure().swap(first->memberIndex, memberIndex);
    return reload();
  }
  irekaeFirstPushBCRS = this;
  for (const auto& tagged : World::withTag("Buttons")) {
    const auto row = tagged->getUpwards<BoukenCharaRecordScript>();
    // Partners are the swap buttons of rows with another member or none. With A, B and an empty
    // slot, a push on A leaves B and the empty row enabled and switches A's own button off. The
    // name is tested first, so `row` is used only for swap buttons, which must lie inside a row.
    const bool isPartner = tagged->name() == "IrekaeButton" && (!row->chara || row->chara != chara);
    if (const auto button = tagged->get<Button>()) switchButton(*button, isPartner);
  }
}

void BoukenCharaRecordScript::hazusuButtonPush() {
  if (!CommonFunc::singleTouchCheck()) return;
  AudioScript::startSE_Submit1();
  // Saving null empties the slot.
  PartySlots::adventure().save(memberIndex, nullptr);
  reload();
}

void BoukenCharaRecordScript::pushSyousaiButton() {
  if (!CommonFunc::singleTouchCheck() || !chara) return;
  AudioScript::startSE_Select1();
  YousuCharaImageScript::open(chara, *CommonStatus::charaBox->boukenMember, reload);
}

void BoukenCharaRecordScript::push() {
  if (!CommonFunc::singleTouchCheck()) return;
  AudioScript::startSE_Select1();
  const auto picker = BoukenSelectCharaListScript::open();
  // Classes already in the party are passed to the picker, including that of the member being
  // replaced.
  for (const auto& member : *CommonStatus::charaBox->boukenMember)
    picker->NotfilterClassNames.push_back(member->className);
  picker->offerStatusScreen();
  picker->closeAct = reload;
  // The slot number is copied, so the choice doesn't depend on this row still being there.
  picker->selectAct = [slot = memberIndex](const std::shared_ptr<CharaBase>& chosen) {
    AudioScript::startSE_Submit1();
    // A creature that is already a member isn't saved a second time; the scene just reloads.
    if (std::ranges::count(*CommonStatus::charaBox->boukenMember, chosen) == 0)
      PartySlots::adventure().save(slot, chosen);
    reload();
  };
}

// The names are plain strings, so renaming a member in the code doesn't change them.
void BoukenCharaRecordScript::describe(Description& d) {
  d.field("memberIndex", &BoukenCharaRecordScript::memberIndex);
  d.field("label", &BoukenCharaRecordScript::label);
  d.operation("pushIrekaeButton", &BoukenCharaRecordScript::pushIrekaeButton);
  d.operation("hazusuButtonPush", &BoukenCharaRecordScript::hazusuButtonPush);
  d.operation("pushSyousaiButton", &BoukenCharaRecordScript::pushSyousaiButton);
  d.operation("push", &BoukenCharaRecordScript::push);
}
