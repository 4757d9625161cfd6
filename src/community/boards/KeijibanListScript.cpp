/*
 * Builds the list of practice threads, both as a popup and as a scene, and keeps it current. Both
 * go through one builder that puts the thread power on top, the slots in the middle and the advert
 * button below. The list waits for the server's time, creates one card per slot and fills it, then
 * refreshes the cards with the minute job. The threads live in the save data, which the advert and
 * debug buttons change as well, so a reload is enough to show their effect.
 */
#include "community/boards/KeijibanListScript.h"

#include "community/boards/Boards.h"
#include "community/boards/KeijibanRecordScript.h"
#include "core/CommonFunc.h"
#include "core/SavedValue.h"
#include "core/SceneChanger.h"
#include "core/status/Field.h"
#include "core/status/Player.h"
#include "core/status/Version.h"
#include "menu/AudioScript.h"
#include "menu/ScreenKit.h"
#include "menu/TojiruPopupScript.h"
#include "online/DateFunc.h"
#include "screens/rewards/KoukokuButtons.h"
#include "screens/status/YousuCharaImageScript.h"

namespace {

constexpr SavedValue<std::string> ikuseiKoukokuLastTime{"ikuseiKoukokuLastTime", "", SG_TIME_MEMORY};

/// An advert for replies, which always go to the first slot.
class KeijibanKoukokuScript_UnityAds : public KoukokuButtonScript {
  static constexpr int sureIndex = 0, reward = 400;

  bool keepsPause() const override { return false; }

  void housyu() override {
    const PracticeThread thread{sureIndex};
    // With no saved count the sum starts from 0 instead of the usual default of 1. setResuCount
    // caps the result: 300 becomes 700, while 700 + 400 is stored as 1000.
    thread.setResuCount(thread.resuCount(0) + reward);
    TojiruPopupScript::create(fmt::format("レス数が{}上昇した！", reward), reView);
    ikuseiKoukokuLastTime.save(DateFunc::Now.text());
  }

  // Runs as the follow-up of the message. The scene is reloaded in place to show the new count;
  // from anywhere else, such as the popup, the player is taken to the scene.
  static void reView() {
    if (Scenes::active() == "Keijiban") return SceneChanger::reloadSence();
    SceneChanger::goSceneAsBackable("Keijiban");
  }
};

/// Fills every slot, for developers.
class KeijibanDebugScript : public OrvithMonoBehaviour {
public:
  Ref<KeijibanListScript> list;

  void push() {
    if (!CommonFunc::singleTouchCheck()) return;
    // Goes over all possible slots, not just those the player owns. A slot without a title still
    // can't be collected, since isReady() asks for a title too.
    for (int slot = 0; slot < PracticeThread::mostSlots; slot++)
      PracticeThread{slot}.setResuCount(PracticeThread::mostReplies);
    list->reloadList();
  }
};

constexpr float headHeight = 130, footHeight = 110;

Ref<KeijibanListScript> addSlots(look::Parent parent) {
  const auto [head, slots, foot] = look::strips(parent, {headHeight, 0, footHeight});
  KeijibanSureRyokuScript::build(head, "SureRyoku", {0, 35, 600, 60}, Align::Center);
  look::text(head, "SetsumeiText", {0, -35, 800, 68},
             "1000レスまで育てて回収すると、スレ力が上がるよ\nスレ力は、なかまをタップしたときの経験値にもなるよ",
             look::Type::Small, Align::Center);
  const auto list = look::list(slots, "KeijibanList")->add<KeijibanListScript>();

  const auto advert =
      look::button(foot, "KoukokuButton", {0, 0, 560, 110}, "動画を見て +400レス", look::Skin::Normal, "play");
  advert->listen(advert->object().add<KeijibanKoukokuScript_UnityAds>().get(), &KoukokuButtonScript::push);
  // Everything below is built only in debug mode.
  if (!CommonStatus::debugMode) return list;
  const auto debug = foot->add<KeijibanDebugScript>();
  debug->list = list;
  look::iconButton(foot, "KeijibanDebugButton", {350, 0}, "question", look::Skin::Danger)
      ->listen(debug.get(), &KeijibanDebugScript::push);
  return list;
}

const DefineTemplate popup("Keijiban/KeijibanPopup", [](GameObject& root) {
  // With three slots the list scrolls.
  const float slotsHeight = std::min(410 * float(PracticeThread::slotCount()) - 10, 1010.0f);
  // A card is 400 high with a gap of 10, so slotsHeight is 400 for one slot and 810 for two. Three
  // would need 1220 and are held at 1010.
  const auto window =
      look::popup(root, "KeijibanWindow", {0, 0, 880, headHeight + slotsHeight + footHeight + 140}, "スレ育");
  const auto list = addSlots(look::anchored(window, "Inside", 40, 60, 40, 40));
  // Set only here. The close button, which destroys this object, exists only in the popup as well.
  list->keijibanPopup = root;
  look::closeButton(window, "KeijibanModoruButton")->listen(list.get(), &KeijibanListScript::pushModoruButton);
});

const DefineScene scene("Keijiban", [] {
  // Going back leads to the scene that opened this one, or to the menu if none is recorded.
  const std::string& opener = CommonStatus::backSceneName;
  addSlots(boards::tallWindow(screens::subMenu("スレ育", "night", opener.empty() ? "KeijibanMenu" : opener).body));
});

}  // namespace

// The list may be gone when the time arrives, hence the check of self. A minute job that comes
// before the cards exist does no harm, as reloadList() then has no children to visit.
void KeijibanListScript::started() {
  DateFunc::updateDateForStatic([self = Ref(this)] {
    if (!self) return;
    self->init();
    self->reloadList();
  });
  // The threads grow while the player watches.
  DateFunc::onMinuteJob.listen(this, [this] { nextFrame(this, [this] { reloadList(); }); });
}

// Must run once, because it adds cards without removing earlier ones. The index has to be set
// before updateInfo() is called; left at 0, each card would show the first slot.
void KeijibanListScript::init() {
  for (int slot = 0; slot < PracticeThread::slotCount(); slot++) {
    const auto record = CommonFunc::createPrefab(object(), "Keijiban/KeijibanRecord");
    record->setName(fmt::format("keijibanRecord{}", slot));
    record->get<KeijibanRecordScript>()->index = slot;
  }
  Layout::arrangeBelow(object());
}

// Expects every child of the list to be a card, so nothing else should be parented to it.
void KeijibanListScript::reloadList() {
  for (const auto& record : object().children()) record->get<KeijibanRecordScript>()->updateInfo();
}

void KeijibanListScript::pushModoruButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  keijibanPopup->destroy();
  AudioScript::startSE_Modoru1();
  YousuCharaImageScript::updateSureikuHukidashiUpdate();
}

// The name matters: after a thread is collected, KeijibanRecordScript looks the labels up as
// "SureRyoku" and "KeijibanMainSureRyoku" to refresh them.
void KeijibanSureRyokuScript::build(look::Parent parent, const std::string& name, look::Area area, Align align) {
  const auto label = look::text(parent, name, area, "", look::Type::Number, align);
  label->color = palette::butter;
  label->wraps = false;
  label->object().add<KeijibanSureRyokuScript>();
}

void KeijibanSureRyokuScript::updateSureryokuText() {
  get<Text>()->text = fmt::format("スレ力： {}", CommonStatus::sureRyoku);
}
