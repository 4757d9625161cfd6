// The last ending: the core's end, the talk at home (the map "Ending02_2") and the closing screen.
#include "core/CommonFunc.h"
#include "core/SceneChanger.h"
#include "core/look/Look.h"
#include "core/status/Position.h"
#include "core/status/Story.h"
#include "engine/draw/Animator.h"
#include "events/FieldEventBase.h"
#include "events/FieldEvents.h"
#include "field/FieldControl.h"
#include "menu/AudioScript.h"

namespace {

// Gives the clip of the scene "Ending02_1" the things it can call: two sounds and the change to
// the next scene.
class Ending02_1MainScript : public Component {
public:
  void SE_Syoutotsu() { AudioScript::startSE_MeltRod3(); }
  void SE_Syoumetsu() { AudioScript::startSE_Atomspheric_1(); }
  void NextScene() { SceneChanger::goScene("Ending02_2"); }

  void created() override { CommonFunc::setFPS(30); }
  void started() override { AudioScript::stopBGM(0); }
  // The clip calls these by their strings, so a name changed here must be changed in clip.call()
  // as well.
  static void describe(Description& d) {
    d.operation("SE_Syoutotsu", &Ending02_1MainScript::SE_Syoutotsu);
    d.operation("SE_Syoumetsu", &Ending02_1MainScript::SE_Syoumetsu);
    d.operation("NextScene", &Ending02_1MainScript::NextScene);
  }
};

/// The ship rams the core, which bursts; what it had held rises as lights, and the screen turns white.
const DefineScene lastBlow("Ending02_1", [] {
  // The moments on the clip's clock. Most keys below are reckoned from them, but some, such as
  // those at 9 and 10.8, are fixed and don't move along.
  constexpr float hit = 3.2f, burst = 5.6f, end = 13;
  constexpr Vec2 core{0, 260};
  const Color clear{1, 1, 1, 0}, solid{};
  const auto board = look::screen({.scenery = "last-blow"}).board;
  Clip clip(end);

  // Its crown turns until the burst, and then flies apart.
  const auto addCrown = [&](const char* name, const char* picture, float size, float turn) {
    // The name ties the picture to its keys in the clip, so both must use the same one.
    look::picture(board, name, {core.x, core.y, size, size}, picture);
    // The part grows to three times its size from 5.6 to 7.6, and fades from 6.2, so the burst is
    // seen before it thins out.
    clip.turn(name, {{0, 0}, {burst + 2, turn}})
        .scale(name, {{burst, {1, 1, 1}}, {burst + 2, {3, 3, 1}}})
        .tint(name, {{burst + 0.6f, solid}, {burst + 2, clear}});
  };
  // The opposite signs make the blades and the ring turn against each other.
  addCrown("Blades", "Shooter/Bosses/core-blades", 660, -150);
  addCrown("Ring", "Shooter/Bosses/core-ring", 470, 220);
  look::picture(board, "Core", {core.x, core.y, 480, 480}, "Shooter/Bosses/core");
  std::vector<Key<Vec3>> shake{{0, {core.x, core.y}}};
  // Shakes the core harder and harder from the hit until just before the burst. The 36 keys are
  // 1/15 apart, from 3.2 to about 5.53. The sign alternates and the whole-number division raises
  // the width every second key: -4, 4, -5, 5 and so on up to 21. The x stands alone because core.x
  // is 0.
  for (int i = 0; i < 36; i++)
    shake.push_back({hit + float(i) / 15, {float(i % 2 * 2 - 1) * float(4 + i / 2), core.y}});
  // The core shrinks to nothing in the last 0.3 before the burst, while its crown flies outwards.
  clip.move("Core", shake).scale("Core", {{burst - 0.3f, {1, 1, 1}}, {burst, {0, 0, 1}}});

  look::picture(board, "Ship", {0, -1300, 190, 190}, "Shooter/Ships/ship");
  // The ship comes up from below, draws back from -420 to -520 for the run-up and rams the core at
  // `hit`. Thrown back, it waits at -480 until 9 and then leaves over the top.
  clip.move("Ship", {{0, {0, -1300}, Ease::Smooth},
                     {2, {0, -420}, Ease::Smooth},
                     {2.8f, {0, -520}},
                     {hit, {0, 60}, Ease::Smooth},
                     {hit + 1.5f, {0, -480}},
                     {9, {0, -480}, Ease::Smooth},
                     {end, {0, 1300}}});

  // The people of the back world, set free.
  constexpr const char* freed[] = {"ギコ",     "しぃ",         "しょぼーん", "おにぎり",
                                   "モララー", "てぃむぽっぽ", "ドクオ",     "アヒャ"};
  // Eight figures, an eighth of a turn apart, fill the circle around the core. The offset of 0.4
  // turns the ring a little: the first one goes to about (313, 392). The name is made before `i`
  // goes up, so it starts with "Freed0".
  for (int i = 0; const char* who : freed) {
    const std::string name = fmt::format("Freed{}", i);
    const float angle = float(i++) * std::numbers::pi_v<float> / 4 + 0.4f;
    const Vec3 out{core.x + 340 * std::cos(angle), core.y + 340 * std::sin(angle)};
    look::picture(board, name, {core.x, core.y, 100, 125}, "")->sprite =
        CommonFunc::getSprite(fmt::format("CharaChip/{}チップ", who), 7);
    // They spread until 8.1 and then climb by 420 until the end, but have faded away by 11.5,
    // while still rising.
    clip.move(name, {{burst, {core.x, core.y}, Ease::Smooth}, {burst + 2.5f, out}, {end, {out.x, out.y + 420}}})
        .tint(name, {{burst, clear}, {burst + 0.8f, palette::butter}, {9, solid}, {11.5f, palette::ice.withAlpha(0)}});
  }

  // Added after the pictures, so that it lies over them.
  look::anchored(board, "Flash", 0, 0, 0, 0)->add<Image>();
  // The clear key just before each flash keeps the white from creeping in over the whole time
  // since the last one. The final white builds slowly from 10.8 and is full 0.4 before the scene
  // changes.
  clip.tint("Flash", {{hit - 0.05f, clear},
                      {hit, solid},
                      {hit + 0.5f, clear},
                      {burst - 0.1f, clear},
                      {burst, solid},
                      {burst + 1.2f, clear},
                      {10.8f, clear},
                      {end - 0.4f, solid}});
  clip.call(hit, "SE_Syoutotsu").call(burst, "SE_Syoumetsu").call(end, "NextScene");
  // On the same object as the Animator, whose clip calls the script's operations.
  board->add<Ending02_1MainScript>();
  board->add<Animator>()->add("ending", clip);
});

/// In the map "Ending02_2". The figures are pictures; the player only holds the talk.
class Ending02_2MainScript : public Component {
public:
  void started() override {
    const auto fc = World::any<FieldControl>();
    fc->spriteRenderer->setEnabled(false);
    fc->stop = true;
    // A frame later, so that controls put up during this frame are found as well. One that isn't
    // there is passed over.
    nextFrame(this, [] {
      for (const char* name : {"Hearts", "BoukenSubMenu"})
        if (const auto control = World::find(name)) control->setActive(false);
    });
    after(this, 1.5, [fc] { EventStart(fc); });
  }

private:
  // No character on the map starts this event, so it is given the field's control by hand before
  // it runs.
  static void EventStart(const Ref<FieldControl>& fc) {
    const auto event = FieldEvents::create("FieldEvent00368");
    event->fieldControl = fc;
    event->exec();
  }
};
const Register<Ending02_2MainScript> registered;

class Ending02_3MainScript : public Component {
public:
  /// Whoever closes the game here has finished it, too.
  void started() override {
    AudioScript::startBGM_TaviHip();
    CommonStatus::resetFieldAndMapPotision();
    CommonStatus::Zenkuri();
  }

  void PushEndButton() {
    if (CommonFunc::singleTouchCheck()) SceneChanger::goScene("Bouken");
  }
};

const DefineScene closing("Ending02_3", [] {
  using look::Type;
  const auto screen = look::screen({});
  look::scenery(screen.under, "meadow", 0.05f);
  look::text(screen.board, "Title", {0, 440, 800, 180}, "THE END", Type::Title, Align::Center)->size = 120;
  look::text(screen.board, "Thanks", {0, 300, 800, 70}, "最後まで遊んでくれて　ありがとう！", Type::Title,
             Align::Center)
      ->size = 42;

  // A group photograph: the back row first.
  const std::vector<const char*> rows[] = {
      {"ハゲ", "三の王", "ようかんマン", "オワタ", "マターリ", "うちゅー人"},
      {"ドクオ", "モララー", "おにぎり", "しぃ", "しょぼーん"},
      {"ブーン", "１さん", "タビー", "ギコ"},
  };
  // Rows are 130 apart and figures 170 high, so each row, being added later, covers the feet of
  // the one behind it.
  for (float y = -60; const auto& row : rows) {
    // Centres the row with steps of 140: six figures stand from -350 to 350, four from -210 to
    // 210. A row mustn't be empty, since size() - 1 would wrap to a huge number.
    for (float x = -70 * float(row.size() - 1); const char* who : row) {
      look::picture(screen.board, "Figure", {x, y, 135, 170}, "")->sprite =
          CommonFunc::getSprite(fmt::format("CharaChip/{}チップ", who), 7);
      x += 140;
    }
    y -= 130;
  }
  // The script is made before the button, which needs it as the receiver of the tap.
  const auto script = screen.canvas->add<Ending02_3MainScript>();
  look::button(screen.board, "EndButton", {0, -600, 520, 130}, "冒険はつづく", look::Skin::Primary)
      ->listen(script.get(), &Ending02_3MainScript::PushEndButton);
  look::fadeIn(1.2f);
});

}  // namespace
