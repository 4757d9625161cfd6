/*
 * Lays out the demo cards and keeps their stages playing. showDemos gives each card a Stage, which
 * builds its scene at the start and again whenever its time has run out; sprite and walker supply
 * figures for the scenes.
 */
#include "gallery/GalleryStage.h"

#include "core/behaviours/SpriteAnimeScript.h"
#include "engine/draw/Canvas.h"
#include "engine/ui/Region.h"

namespace gallery {

using namespace look;

// Destroys the children only, so the components on the stage itself, this one included, stay. play
// is called without a check and must be set before started() runs. The Building has a name so that
// it lasts until play returns.
void Stage::begin() {
  left_ = seconds;
  for (const auto& part : object().children()) part->destroy();
  const World::Building building;
  play(object());
}

void Stage::frame() {
  left_ -= Time::realDelta();
  if (left_ <= 0) begin();
}

void showDemos(Parent page, std::span<const Demo> demos) {
  constexpr float width = 420, gap = 20, foot = 60;
  const Vec2 room = page.object->size();
  const size_t rows = (demos.size() + 1) / 2;
  // With 7 demos in a room 1000 high there are 4 rows of (1000 - 20) / 4 - 20 = 225. The cap of
  // 340 keeps a few cards from growing too tall.
  const float height = std::min((room.y - gap) / float(rows) - gap, 340.0f);
  for (size_t i = 0; i < demos.size(); i++) {
    // An odd last card has no neighbour and stands in the middle; pairs stand at x = -220 and 220.
    const bool isAlone = i % 2 == 0 && i + 1 == demos.size();
    const float x = isAlone ? 0 : (width + gap) / 2 * (i % 2 ? 1.0f : -1.0f);
    // i / 2 is meant as a whole number, the row: cards 0 and 1 share row 0.
    const float y = room.y / 2 - gap - height / 2 - float(i / 2) * (height + gap);
    const auto card = plate(page, "Demo", {x, y, width, height});
    text(card, "Name", {0, foot / 2 + 6 - height / 2, width - 40, 40}, demos[i].name, Type::Small, Align::Center);
    const auto stage = group(card, "Stage", {0, foot / 2, width - 24, height - foot - 24});
    stage->add<ClipsDrawing>();
    const auto shown = stage->add<Stage>();
    shown->play = demos[i].play;
    shown->seconds = demos[i].seconds;
  }
}

Ref<SpriteRenderer> sprite(Parent stage, Vec2 at, const std::string& picture, float height) {
  const auto renderer = group(stage, "Sprite", {at.x, at.y})->add<SpriteRenderer>();
  renderer->sprite = sprites::get(picture);
  // One factor for both axes keeps the proportions: a picture 45 high shown at 90 gets 2. Its
  // height must not be zero.
  const float scale = height / renderer->sprite.size().y;
  renderer->object().setScale({scale, scale, 1});
  return renderer;
}

Ref<SpriteRenderer> walker(Parent stage, Vec2 at) {
  const auto renderer = sprite(stage, at, figure);
  const auto steps = renderer->object().add<SpriteAnimeScript>();
  // Step 4 comes twice, so the loop swings 3, 4, 5, 4 and back to 3 without a jump.
  for (const int step : {3, 4, 5, 4}) steps->sprites.push_back(sprites::get(figure, step));
  steps->changeTime = 8;
  steps->isOutsideCameraActive = true;
  return renderer;
}

}  // namespace gallery
