#include "screens/party/BoukenTutorialScript.h"

#include "core/status/Possessions.h"
#include "engine/ui/Pointers.h"
#include "model/CharaBox.h"

namespace {

enum Step { None = -1, ChooseSlot, OpenStatus, Train, CloseStatus, Start, ChooseChara };

/// A balloon over the first object of a name below `scope`; hidden while that object can't be pressed.
class PointingHint : public Component {
public:
  std::string scope, target, words;
  /// Of the tip over the target's middle, as a part of the target's height.
  float lift = 0.45f;

  void late() override {
    const std::optional<Vec2> tip = findTip();
    if (tip == tip_) return;
    tip_ = tip;
    for (const auto& old : object().children()) old->destroy();
    if (tip) look::balloon(object(), "Hint", *tip, words);
  }

private:
  std::optional<Vec2> findTip() const {
    const auto root = World::find(scope);
    for (const auto& found : World::findAll(target)) {
      if (!root || !found->isBelow(*root)) continue;
      const Vec2 middle = found->worldPosition().xy();
      const auto hit = Pointers::targetAt(middle);
      if (!hit || !hit->isInteractable() || (&hit->object() != found.get() && !hit->object().isBelow(*found))) break;
      return middle + Vec2{0, found->size().y * lift};
    }
    return {};
  }

  std::optional<Vec2> tip_;
};

}  // namespace

Ref<BoukenTutorialScript> BoukenTutorialScript::build(const look::Screen& screen) {
  const auto tutorial = look::group(screen.canvas, "TutorialScript", {})->add<BoukenTutorialScript>();
  tutorial->tutorialSaveKey = "tutorial_bouken1";
  tutorial->tutorialGameObjs.resize(ChooseChara + 1);
  const auto hint = [&](Step step, const char* scope, const char* target, const char* words) {
    const auto hint = look::group(tutorial, fmt::format("Step{}", int(step)), {})->add<PointingHint>();
    hint->scope = scope;
    hint->target = target;
    hint->words = words;
    tutorial->tutorialGameObjs[size_t(step)] = hint->object();
    return hint;
  };
  hint(ChooseSlot, "MemberList", "SelectButton", "まずは なかまをえらぼう！");
  hint(ChooseChara, "CharaSelectPopup", "SelectButton", "好きななかまをえらんでね");
  hint(OpenStatus, "MemberList", "SyousaiButton", "ようすを見てみよう");
  hint(Train, "YousuBox", "CharaWindow", "なかまをタップして、レベル3まで育てよう！")->lift = -0.41f;
  hint(CloseStatus, "YousuBox", "ModoruButton", "強くなった！ もどろう");
  hint(Start, "Boad", "TutorialButton", "準備OK！ 歩きかたを教わりに行こう");
  return tutorial;
}

void BoukenTutorialScript::tutorialIndexCustomUpdate() {
  constexpr int trainedLevel = 3;
  if (!CommonStatus::charaBox) return;
  const CharaList& party = *CommonStatus::charaBox->boukenMember;
  const bool showsStatus = bool(World::find("YousuBox")), showsPicker = bool(World::find("CharaSelectPopup"));
  if (World::find("KeijibanPopup")) {
    tutorialIndex = None;
  } else if (party.empty()) {
    if (!showsStatus) tutorialIndex = showsPicker ? ChooseChara : ChooseSlot;
  } else if (party.front()->lv < trainedLevel) {
    tutorialIndex = showsStatus ? Train : OpenStatus;
  } else if (showsStatus) {
    tutorialIndex = CloseStatus;
  } else {
    tutorialIndex = showsPicker ? None : Start;
  }
}
