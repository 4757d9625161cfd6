/*
 * Swaps the field for a battle and back without leaving the field's scene, and draws the mask that
 * closes over it before. Opening renames and deactivates the field's canvas and keeps a reference
 * to it; returning uses that reference and the changed names to undo this. A lost battle can
 * instead leave for another scene behind a fade. The two halves must therefore agree on the names
 * "Canvas_Field" and "Boad_Field".
 */
#include "battle/FieldBattle.h"

#include "battle/BattleHooks.h"
#include "battle/BattleMarks.h"
#include "core/CommonFunc.h"
#include "core/SceneChanger.h"
#include "core/look/Look.h"
#include "core/status/Battle.h"
#include "core/status/Field.h"
#include "core/status/Possessions.h"
#include "core/status/Story.h"
#include "engine/draw/Canvas.h"
#include "model/CharaBox.h"

void battle::openOverField() {
  CommonStatus::battleFlg = true;
  CharaBox& box = *CommonStatus::charaBox;
  // Which party is made ready depends on the flag that `battle::start` has set from the mode.
  CommonStatus::onlineFlg ? box.initStatusOnlineMember() : box.initStatusBoukenMember();
  box.applyBattleDataForBouken();
  CharaBox::zenkaihukuNoSave(*box.boukenEnemys);
  const auto board = World::find("Boad");
  if (const auto canvas = World::find("Canvas")) {
    CommonStatus::fieldCanvas = canvas;
    // The field gives up its names before the battle box is created, so a search for "Canvas" or
    // "Boad" no longer finds the field's objects.
    canvas->setName("Canvas_Field");
    if (board) board->setName("Boad_Field");
    canvas->setActive(false);
  }
  CommonStatus::battleBox = Templates::create("Battle/BattleBox");
  look::fadeIn(0.25f);
}

// Every object is looked up and tested first, so a missing one is passed over. The field has its
// names back before `battleReturn` runs, while the battle box still exists; it is destroyed only
// after that.
void battle::backFieldScene() {
  if (const auto camera = World::find("BattleCamera")) camera->get<BattleCameraScript>()->battleEnd();
  if (const auto canvas = CommonStatus::fieldCanvas) {
    canvas->setActive(true);
    canvas->setName("Canvas");
  }
  if (const auto board = World::find("Boad_Field")) board->setName("Boad");
  if (const auto mask = World::find("EncountMask")) mask->destroy();
  battleHooks.battleReturn();
  if (CommonStatus::battleBox) CommonStatus::battleBox->destroy();
  look::fadeIn(0.25f);
  battleHooks.updateBGM();
  if (CommonStatus::getStoryMode() == CommonStatus::StoryMode::AnotherStory && CommonStatus::story)
    battleHooks.SaveAnotherStoryMember();
}

void battle::leaveBeaten(const std::string& words) {
  // Runs as the callback of the fade, so it holds its own copy of the words. The timer belongs to
  // the process, not to an object of the field. Half a second of fading and 1.5 seconds to read
  // make about 2 seconds until the scene changes.
  const auto showWords = [words] {
    constexpr double toRead = 1.5;
    look::text(World::find("Curtain"), "Words", {0, 40, 840, 120}, words, look::Type::Title, Align::Center)->size = 46;
    after(Owner::process(), toRead, [] {
      SceneChanger::goSceneNoPositionSave("Bouken");
      look::fadeIn();
    });
  };
  look::fadeOut(showWords, 0.5f);
}

// The encounter mask

namespace {

/// Bars that close over the field from both sides, in coarse steps.
class MaskBars : public Drawable {
public:
  void frame() override { time_ += Time::delta(); }
  void draw(Painter& painter) override {
    constexpr int bars = 12;
    const Rect all = Rect::around({}, object().size());
    const float high = all.height() / bars, flash = std::max(0.0f, 1 - time_ / 0.12f);
    painter.fill(all, palette::white.withAlpha(flash * 0.8f));
    for (int i = 0; i < bars; i++) {
      // Bar i starts at 0.06 + 0.01 * i seconds and takes 0.26, so the last one is closed at 0.43.
      // Rounding up to tenths makes the steps: at 0.12 seconds the first bar is at 0.23 of its way
      // and covers 0.3 of the width.
      const float part = std::clamp((time_ - 0.06f - 0.01f * float(i)) / 0.26f, 0.0f, 1.0f);
      const float wide = all.width() * std::ceil(part * 10) / 10, bottom = all.bottom + high * float(i);
      const float left = i % 2 ? all.right - wide : all.left;
      // The extra unit of height overlaps the next bar, so no gap shows between them.
      painter.fill({left, bottom, left + wide, bottom + high + 1}, palette::ink);
    }
  }

private:
  float time_ = 0;
};

const DefineTemplate mask("Encount/EncountMask", [](GameObject& root) {
  const auto cover = look::anchored(root, "Bars", 0, 0, 0, 0);
  // The cover is created before the root has its size, so its anchor is applied once by hand
  // afterwards.
  root.setSize(canvas::size());
  cover->get<Anchor>()->arrange();
  cover->add<MaskBars>();
  cover->add<TouchTarget>();
});

}  // namespace
