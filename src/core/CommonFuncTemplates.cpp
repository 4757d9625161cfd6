/*
 * Registers templates that build overlays, banners and fades in code, each under the path that
 * names it. Each builder gets an empty root and fills it through a shared helper: the waiting
 * overlays and fades stretch over the parent with `cover`, and the banners get a sliding plate
 * from `band`. The variants differ only in their words, icons, places or direction of fade.
 */
#include "core/look/Motion.h"
#include "core/look/Popups.h"
#include "engine/draw/Animator.h"
#include "engine/draw/Canvas.h"

// The templates of CommonFunc's overlays, banners and fades.

namespace {

void cover(GameObject& root) {
  const auto anchor = root.add<Anchor>();
  // Zero distance on all four sides stretches the root to its parent's edges.
  anchor->left = anchor->right = anchor->top = anchor->bottom = 0;
  anchor->arrange();
}

const DefineTemplate processing("Syorityu/Syorityu", [](GameObject& root) {
  cover(root);
  look::busy(root, "処理中…");
});

const DefineTemplate communicating("Tusintyu/Tusintyu", [](GameObject& root) {
  cover(root);
  look::busy(root, "通信中…");
});

/// A band that slides in, so far below the screen's top; newer banners push its root upwards.
Ref<look::Plate> band(GameObject& root, float below, Vec2 size, Vec2 from, look::Skin skin) {
  // Heights count upwards from the middle of the canvas. On one 1280 high, `below` = 380 gives 640
  // - 380 = 260.
  const auto plate = look::plate(root, "Band", {0, canvas::size().y / 2 - below, size.x, size.y}, skin);
  plate->object().add<look::Slides>()->from = from;
  return plate;
}

const DefineTemplate mapName("Hosyu/MapNameNotification", [](GameObject& root) {
  const auto plate = band(root, 380, {620, 100}, {-800, 0}, look::Skin::Parchment);
  look::text(plate, "Text", {0, 0, 560, 70}, "", look::Type::Heading, Align::Center);
});

void notification(GameObject& root, const char* icon, const char* words) {
  // Between the plates of a battle and the opponent's face, and above the name of a map.
  const auto plate = band(root, 200, {840, 120}, {0, 300}, look::Skin::Window);
  look::icon(plate, "Icon", {-360, 0}, icon);
  look::text(plate, "Text", {30, 0, 680, 90}, words, look::Type::Body, Align::Center);
}

// `{0}` stays in the text as a placeholder for the name.
const DefineTemplate title("Hosyu/SyougouNotification",
                           [](GameObject& root) { notification(root, "trophy", "称号「{0}」を手に入れた！"); });
const DefineTemplate dex("Hosyu/ZukanNotification",
                         [](GameObject& root) { notification(root, "star", "「{0}」が図鑑に登録された！"); });
const DefineTemplate announcement("Hosyu/TyukanNotification", [](GameObject& root) { notification(root, "bell", ""); });

void fade(GameObject& root, float from, float to) {
  constexpr float seconds = 0.8f;
  cover(root);
  // The image starts in the clip's first colour, so nothing else shows before the animator's first
  // step.
  root.add<Image>()->color = palette::ink.withAlpha(from);
  root.add<Animator>()->add(
      "fade", Clip(seconds).tint("", {{0, palette::ink.withAlpha(from)}, {seconds, palette::ink.withAlpha(to)}}));
}

// Here "in" means that the ink comes in: the alpha runs from 0 to 1 and the screen ends covered.
// `FadeOut` uncovers it again.
const DefineTemplate fadeIn("Common/Fade/FadeIn", [](GameObject& root) { fade(root, 0, 1); });
const DefineTemplate fadeOut("Common/Fade/FadeOut", [](GameObject& root) { fade(root, 1, 0); });

}  // namespace
