/*
 * Runs the two halves of a field change: an iris that opens on arrival and one that closes before
 * the player leaves. Each template puts an Iris on its root beside a script that counts frames and
 * sets the iris's opening. The scripts' static flags tell the rest of the field whether a
 * transition is running, so they are also cleared when a script is destroyed early.
 */
#include "field/FieldTransitions.h"

#include "core/CommonFunc.h"
#include "core/SceneChanger.h"
#include "core/look/Look.h"
#include "core/status/Battle.h"
#include "core/status/Field.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Canvas.h"
#include "engine/physics/Physics.h"
#include "field/FieldControl.h"

namespace {

/// Covers the screen but for a circle of coarse pixels around the player.
class Iris : public Drawable {
public:
  /// From 0, closed, to 1, open.
  float opening = 0;

  void draw(Painter& painter) override {
    constexpr float row = 10;
    const Rect all = Rect::around({}, canvas::size());
    const Vec2 middle = playerOnCanvas();
    // The distance to the canvas corner farthest from the player: on 800 x 600 with him at (100,
    // 50) it is the length of (500, 350), about 610. Squaring the opening makes the circle grow
    // slowly at first: 0.5 gives a quarter of that.
    const float farthest = (Vec2{std::abs(middle.x), std::abs(middle.y)} + all.size() / 2).length();
    const float radius = farthest * opening * opening;
    for (float y = all.bottom; y < all.top; y += row) {
      const float rise = y + row / 2 - middle.y;
      // Rounded to whole rows for the coarse edge: radius 100 and rise 35 give 93.7, so 90. Rows
      // beyond the circle get 0, and the two fills meet.
      const float half = std::round(std::sqrt(std::max(radius * radius - rise * rise, 0.0f)) / row) * row;
      if (middle.x - half > all.left) painter.fill({all.left, y, middle.x - half, y + row}, palette::ink);
      if (middle.x + half < all.right) painter.fill({middle.x + half, y, all.right, y + row}, palette::ink);
    }
  }

private:
  static Vec2 playerOnCanvas() {
    const auto player = World::find("Player"), camera = World::find("MapCamera");
    // The middle of the canvas, if there is no one to centre on.
    if (!player || !camera) return {};
    return canvas::fromScreen(camera->get<Camera>()->toScreen(player->worldPosition()).xy());
  }
};

/// A transition takes no touches, so a finger that comes down on the stick meanwhile walks as soon as it can.
template <class Script>
void buildTransition(GameObject& root, float opening) {
  root.add<Iris>()->opening = opening;
  root.add<Script>();
}

const DefineTemplate entering("FieldChange/FieldStartAnime",
                              [](GameObject& root) { buildTransition<FieldStartAnimeScript>(root, 0); });
const DefineTemplate leaving("FieldChange/FieldChangeAnime",
                             [](GameObject& root) { buildTransition<FieldChangeAnimeScript>(root, 1); });

}  // namespace

void FieldStartAnimeScript::started() {
  // An older one still running destroys itself in its next frame, and destroyed() then leaves the
  // flags to this one.
  newest_ = this;
  fieldStartAnimeFlg = true;
  fieldStartAnimeEndFlg = false;
  fieldStartAnimeTime = CommonFunc::castTime(fieldStartAnimeTime);
}

void FieldStartAnimeScript::frame() {
  if (fieldStartAnimeEndFlg || newest_ != this) return object().destroy();
  // With a time of 40, frames 1 to 40 open the iris, the 41st clears the flag and the 42nd
  // destroys the object. A time of 0 ends here before the division.
  if (fieldStartAnimeCnt == fieldStartAnimeTime) {
    fieldStartAnimeFlg = false;
    fieldStartAnimeEndFlg = true;
    return;
  }
  get<Iris>()->opening = float(++fieldStartAnimeCnt) / float(fieldStartAnimeTime);
}

void FieldStartAnimeScript::destroyed() {
  if (newest_ != this) return;
  newest_ = nullptr;
  fieldStartAnimeFlg = false;
}

/// At once, so that a second door that is entered in the same tick sees it.
void FieldChangeAnimeScript::created() {
  fieldChangeAnimeFlg = true;
  fieldChangeAnimeEndFlg = false;
}

void FieldChangeAnimeScript::started() { fieldChangeAnimeTime = CommonFunc::castTime(fieldChangeAnimeTime); }

void FieldChangeAnimeScript::frame() {
  // Keeps changeScene() from running twice while the closed iris waits for the next scene.
  if (!fieldChangeAnimeFlg) return;
  if (fieldChangeAnimeCnt == fieldChangeAnimeTime) {
    fieldChangeAnimeFlg = false;
    fieldChangeAnimeEndFlg = true;
    return changeScene();
  }
  get<Iris>()->opening = 1 - float(++fieldChangeAnimeCnt) / float(fieldChangeAnimeTime);
}

void FieldChangeAnimeScript::changeScene() {
  if (sameField) {
    // The scene stays, so the cover has to remove itself.
    SceneChanger::warpSameField(nextX, nextY, direct);
    object().destroy();
  } else if (noSaveFieldName) {
    SceneChanger::goSceneNoPositionSave(nextSceneName);
  } else {
    SceneChanger::nextField(nextSceneName, nextX, nextY, direct);
  }
}
