// The first ending: the credits, over the places of the journey.
#include "core/CommonFunc.h"
#include "core/SceneChanger.h"
#include "core/behaviours/MoveScripts.h"
#include "core/look/Look.h"
#include "core/status/Position.h"
#include "engine/draw/Canvas.h"
#include "engine/ui/Region.h"
#include "menu/AudioScript.h"

namespace {

struct Credit {
  /// `chip` is empty for a heading.
  const char *chip, *role, *name;
};

// In the order of the roll. A heading uses `name` alone; its `chip` must be an empty string and
// not null, as addCredits() reads the first character.
constexpr Credit credits[] = {
    {"", "", "塔の支配者たち"},
    {"タビー", "タビタワー", "もうひとりのタビー"},
    {"しぃ", "しぃタワー", "しぃ"},
    {"おにぎり", "おにぎりタワー", "おにぎり"},
    {"マターリ", "マターリタワー", "マターリ"},
    {"オワタ", "オワタワー", "オワタ"},
    {"モララー", "モララタワー", "モララー"},
    {"ブーン", "ブーンタワー（自称）", "ブーン"},
    {"ドクオ", "ドクオタワー", "ドクオ"},
    {"", "", "チャンピオンタワー"},
    {"ようかんマン", "四天王の中でも最弱", "ようかんマン"},
    {"ハゲ", "自然のきびしさ", "ハゲ"},
    {"三の王", "次に進む権利", "三の王"},
    {"ギコ", "チャンピオン", "ギコ"},
    {"", "", "旅をささえた人たち"},
    {"ストップマン", "交通整理", "ストップマン"},
    {"しょぼーん", "新人研修", "しょぼーん"},
    {"ハァハァ", "呼吸", "ハァハァ"},
    {"アヒャ", "体当たりの演技", "アヒャ"},
    {"うちゅー人", "地球侵略", "うちゅー人のみなさん"},
    {"１さん", "行方不明", "＞＞１さん"},
    {"", "", "そして"},
    {"タビー", "選ばれし者", "あなたのタビー"},
};
// The first is also the scenery of the screen itself. The roll is divided evenly among them, so
// another entry shortens the time of each.
constexpr const char* sceneries[] = {"meadow", "desert", "shore", "snow", "forest", "heights", "sky", "night"};
constexpr float rowHeight = 250, rollSpeed = 2.1f;

// Follows the roll of credits: it starts the music, fades the sceneries by how far the roll has
// come and shows the button at the end. It reads the position of the list but leaves the moving to
// MoveStartScript.
class Ending01MainScript : public OrvithMonoBehaviour {
public:
  // The scene fills these references after adding the script, so created() must not use them;
  // started() and frame() do.
  Ref<MoveStartScript> endingListScript;
  Ref<GameObject> nextButtonObj;
  /// Each fades in over the one before as the roll goes on.
  std::vector<Ref<Image>> views;

  void created() override {
    CommonFunc::setFPS(30);
    startBgmTime_ = CommonFunc::castTime(140);
  }

  void started() override { nextButtonObj->setActive(false); }

  void frame() override {
    // Once the button is up, the work of this script is done.
    if (nextButtonObj->isActive()) return;
    if (endingListScript->endFlg) return nextButtonObj->setActive(true);
    // The count goes up by one a frame and is compared for equality, so the music is started a
    // single time.
    if (timeCnt_++ == startBgmTime_) AudioScript::startBGM_TaviHip();
    const auto& roll = *endingListScript;
    // Runs from 0 at the start to the number of views at the end: with eight views, half way up is
    // 4.
    const float view = (roll.getY() - roll.startY) / (roll.endY - roll.startY) * float(views.size());
    for (size_t i = 1; i < views.size(); i++) {
      // View i begins to show when `view` reaches i and is solid a sixth later. For i = 3, a
      // `view` of 3.0 gives 0, 3.1 gives 0.6 and 3.17 gives 1.
      views[i]->color.a = std::clamp((view - float(i)) * 6, 0.0f, 1.0f);
      views[i]->object().setActive(views[i]->color.a > 0);
      // A view that the next one covers completely needn't be drawn. It comes back if the next one
      // is less than solid.
      views[i - 1]->setEnabled(views[i]->color.a < 1);
    }
  }

  /// Into the back world.
  void pushNextButton() {
    if (!CommonFunc::singleTouchCheck()) return;
    // The position is reset before the last field's name is read, since that name picks the scene.
    CommonStatus::resetFieldAndMapPotisionWhereUraStart();
    AudioScript::startSE_Submit1();
    SceneChanger::goScene(CommonStatus::loadLastFieldName());
  }

private:
  int timeCnt_ = 0, startBgmTime_ = 0;
};

/// Returns how far below the list's origin its last words stand.
float addCredits(const Ref<GameObject>& list) {
  using look::Type;
  look::text(list, "Title", {0, 0, 800, 160}, "タビロン", Type::Title, Align::Center)->size = 110;
  float y = -300;
  // `side` flips before each card and starts at 1, so the first card leans left: the card at x =
  // -50, its figure at -250 and the words at +70. Headings leave it as it is, so the sides go on
  // alternating across them.
  for (int side = 1; const auto& [chip, role, name] : credits) {
    // Headings take a full row too. The first heading's row is at -550 and the first card at -800.
    y -= rowHeight;
    if (!*chip) {
      look::text(list, "Heading", {0, y - 30, 800, 90}, name, Type::Title, Align::Center)->color = palette::butter;
      continue;
    }
    side = -side;
    const auto card = look::plate(list, "Credit", {float(side) * 50, y, 700, 200}, look::Skin::Window);
    look::picture(card, "Figure", {float(side) * 250, 0, 130, 160}, "")->sprite =
        CommonFunc::getSprite(fmt::format("CharaChip/{}チップ", chip), 7);
    look::text(card, "Role", {float(side) * -70, 38, 460, 46}, role, Type::Small, Align::Center);
    look::text(card, "Name", {float(side) * -70, -26, 460, 70}, name, Type::Heading, Align::Center)->size = 44;
  }
  // A gap of three quarters of the screen keeps the last words apart from the credits.
  y -= canvas::size().y * 0.75f;
  look::text(list, "Last", {0, y, 800, 140}, "おしまい…？", Type::Title, Align::Center)->size = 80;
  // `y` has only gone down, so the result is positive: 300 + 23 rows of 250 is 6050, and three
  // quarters of the canvas height come on top.
  return -y;
}

const DefineScene scene("Ending01", [] {
  const auto screen = look::screen({.scenery = sceneries[0]});
  const auto script = screen.canvas->add<Ending01MainScript>();
  for (const char* scenery : sceneries) script->views.push_back(look::scenery(screen.under, scenery, 0.3f));

  const auto view = look::group(screen.board, "CreditsView", {0, 0, canvas::size().x, canvas::size().y});
  // Cuts off what is outside the view, as the list is much taller than the screen.
  view->add<ClipsDrawing>();
  const auto list = look::group(view, "EndingList", {});
  const auto roll = script->endingListScript = list->add<MoveStartScript>();
  roll->up = true;
  // The title's box is 160 high around the list's origin, so at the start its upper edge is 20
  // below the screen.
  roll->startY = -canvas::size().y / 2 - 100;
  // This call also builds the credits. Raising the list by the returned depth brings the last
  // words to the middle, and the 100 more leave them a little above it.
  roll->endY = addCredits(list) + 100;
  roll->spdY = rollSpeed;

  const auto next = look::button(screen.board, "NextButton", {0, -260, 520, 130}, "扉のむこうへ", look::Skin::Primary);
  next->listen(script.get(), &Ending01MainScript::pushNextButton);
  // Handed to the script, whose started() hides the button until the roll has ended.
  script->nextButtonObj = next->object();
});

}  // namespace
