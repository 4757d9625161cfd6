/*
 * Draws the card of one practice thread and handles its buttons. A free slot offers a ready-made
 * thread or one in the player's own words, a growing one shows its text and progress, and a full
 * one can be collected for one point of thread power. The card keeps no copy of the thread:
 * updateInfo() derives what is visible from the saved slot, so each handler that changes the slot
 * calls it afterwards.
 */
#include "community/boards/KeijibanRecordScript.h"

#include "community/boards/Boards.h"
#include "community/boards/KeijibanListScript.h"
#include "core/CommonFunc.h"
#include "core/look/Motion.h"
#include "core/status/Player.h"
#include "menu/AudioScript.h"
#include "menu/ScreenKit.h"
#include "online/DateFunc.h"
#include "save/SaveDataBase.h"

namespace {

const DefineTemplate record("Keijiban/KeijibanRecord", KeijibanRecordScript::build);

const DefineTemplate gain("Keijiban/SureRyokuZouka", [](GameObject& root) {
  const auto badge = look::plate(root, "Badge", {0, 90, 560, 110}, look::Skin::Badge);
  look::text(badge, "Text", {0, 0, 500, 80}, "スレ力 +1 ↑", look::Type::Title, Align::Center);
  badge->object().add<look::Appears>();
  root.add<look::Bobs>();
  // The effect removes itself after 1.5 seconds; whoever creates it need not keep it.
  after(root, 1.5, [effect = Ref(root)] { effect->destroy(); });
});

/// Starts a practice thread with the player's own words.
class SureCreatePopupScript : public OrvithMonoBehaviour {
public:
  // Filled in by pushOwnThreadButton() right after the popup opens; sakuseiPush() relies on it.
  Ref<KeijibanRecordScript> target;
  Ref<InputField> title, naiyou;

  void sakuseiPush() {
    if (!CommonFunc::singleTouchCheck()) return;
    // The text is checked only once the title has passed. If either fails, the popup stays open
    // with the words still in it.
    if (!boards::checkTitle(title->text()) || !boards::checkText(naiyou->text())) return;
    AudioScript::startSE_Submit1();
    target->thread().start(title->text(), naiyou->text());
    target->updateInfo();
    object().destroy();
  }

  void closePush() {
    if (CommonFunc::singleTouchCheck()) object().destroy();
  }
};

const DefineTemplate createPopup("Keijiban/SureCreatePopup", [](GameObject& root) {
  const auto script = root.add<SureCreatePopupScript>();
  const auto form = boards::postForm(root, "育てるスレを書く", "作成", true);
  script->title = form.title;
  script->naiyou = form.naiyou;
  form.send->listen(script.get(), &SureCreatePopupScript::sakuseiPush);
  form.close->listen(script.get(), &SureCreatePopupScript::closePush);
});

}  // namespace

void KeijibanRecordScript::build(GameObject& root) {
  using Script = KeijibanRecordScript;
  look::asPlate(root, {800, 400});
  const auto script = root.add<Script>();
  script->keijibanText = look::text(root, "KeijibanText", {0, 50, 740, 260}, "", look::Type::Art);
  script->keijibanText->size = 28;
  script->keijibanText->rise = Rise::Top;

  script->emptySlot = look::group(root, "EmptySlot", {});
  look::text(script->emptySlot, "Hint", {0, 90, 700, 60}, "空きスロット", look::Type::Heading, Align::Center)->color =
      palette::mist;
  look::button(script->emptySlot, "CreateButton", {-150, -50, 420, 110}, "スレを立てる", look::Skin::Primary, "plus")
      ->listen(script.get(), &Script::sureSakuseiPush);
  look::button(script->emptySlot, "OwnThreadButton", {220, -50, 280, 110}, "自分で書く")
      ->listen(script.get(), &Script::pushOwnThreadButton);

  script->progress = look::bar(root, "Progress", {-130, -135, 480, 30}, look::Gauge::Exp, 0);
  script->resuCount = look::text(root, "ResuCount", {250, -135, 240, 60}, "", look::Type::Number, Align::Right);
  script->resuCount->color = palette::sky;
  // Sits in the same place as the progress bar. updateInfo() shows the button only when the thread
  // is ready and the bar only when it isn't, so they never appear together.
  const auto collect =
      look::button(root, "KaisyuButton", {-130, -132, 480, 100}, "回収する", look::Skin::Primary, "gift");
  collect->get<look::Plate>()->isChosen = true;
  collect->listen(script.get(), &Script::sureKaisyuPush);
  script->kaisyuButton = collect->object();
}

// An empty title means a free slot. The count must not be used for that, because clear() leaves
// the old one in the save data; it is merely hidden here.
void KeijibanRecordScript::updateInfo() {
  const PracticeThread slot = thread();
  const bool dataExist = !slot.title().empty();
  emptySlot->setActive(!dataExist);
  kaisyuButton->setActive(slot.isReady());
  progress->object().setActive(dataExist && !slot.isReady());
  // The bar takes a share from 0 to 1: 250 replies of 1000 give 0.25.
  progress->setValue(float(slot.resuCount()) / PracticeThread::mostReplies);
  resuCount->object().setActive(dataExist);
  resuCount->text = fmt::format("{} レス", slot.resuCount());
  keijibanText->text = !dataExist
                           ? ""
                           : fmt::format("{}\n\n1 ：{} {} ID:{}\n\n{}", slot.title(), CommonStatus::getPlayerName(),
                                         slot.createDate(), CommonStatus::getKaniId(), slot.naiyou());
}

void KeijibanRecordScript::sureSakuseiPush() {
  if (!CommonFunc::singleTouchCheck()) return;
  AudioScript::startSE_Submit1();
  // The time is fetched first because start() stamps the thread with the last fetched time. The
  // card may have been destroyed by the time the callback runs, so it is checked before use.
  DateFunc::updateDateForStatic([self = Ref(this)] {
    if (!self) return;
    self->thread().start("【スレ育】タップ経験値を増やそう",
                         "スレを育成中です\n"
                         "時間経過で右下の<color=blue>レス</color>が増えます\n"
                         "1000になったらタップ経験値を1増やすことができます");
    self->updateInfo();
  });
}

void KeijibanRecordScript::pushOwnThreadButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  screens::openPopup("Keijiban/SureCreatePopup")->get<SureCreatePopupScript>()->target = this;
}

// Doesn't test the count itself. It relies on updateInfo() showing the button for ready threads
// only, and on the call at the end to hide it again once the slot is free.
void KeijibanRecordScript::sureKaisyuPush() {
  if (!CommonFunc::singleTouchCheck()) return;
  AudioScript::startSE_Submit1();
  // The gain is saved before the thread is gone, so that a kill in between costs the player nothing.
  SaveDataBase::SaveTogether([this] {
    CommonStatus::saveSureRyoku(CommonStatus::getSureRyoku() + 1);
    thread().clear();
  });
  // Either label may be absent: the first belongs to the list in its popup or scene, the second to
  // the menu. With the popup open over the menu both exist and both are updated.
  for (const char* name : {"SureRyoku", "KeijibanMainSureRyoku"})
    if (const auto label = World::find(name)) label->get<KeijibanSureRyokuScript>()->updateSureryokuText();
  // The effect becomes a child of the card and not of the list, whose children must all be cards.
  CommonFunc::createPrefab(object(), "Keijiban/SureRyokuZouka");
  updateInfo();
}
