// The backgrounds of user stages: which strips each has, from far to near.
#include "core/look/Palette.h"
#include "editor/Backdrop.h"

namespace {

using Layer = Backdrop::Layer;
using Layers = std::vector<Layer>;

// Types such as Yozora create a flat template and 天体 together. Only 天体 takes deepOrder, so the two
// never share one order.
constexpr int flatOrder = -3000, deepOrder = -2900;

// `layers` is taken by value because the loop rewrites each strip name: "day-sky" becomes
// "stage-day-sky". The builder copies all it captures, so it does not depend on these arguments
// after the call returns.
void define(const std::string& name, Layers layers, Color color = {0, 0, 0, 0}, int order = flatOrder) {
  for (Layer& layer : layers) layer.strip = "stage-" + layer.strip;
  Templates::define("CustomMap/BG/" + name, [=](GameObject& root) {
    const auto backdrop = root.add<Backdrop>();
    backdrop->order = order;
    backdrop->color = color;
    backdrop->layers = layers;
  });
}

// `top` stays at 0 here; the pattern repeats in both directions.
Layer tiled(const std::string& strip, float pace, float alpha = 1, Vec2 drift = {}) {
  return {.strip = strip, .pace = pace, .alpha = alpha, .drift = drift, .isTiled = true};
}

// A pace of 0.06 keeps clouds barely moving as the camera travels, so it is mostly their drift of
// -2 pixels a second that shows.
Layer clouds(const std::string& strip) { return {strip, -150, 0.06f, 0.9f, {-2, 0}}; }

Layers sea(const std::string& water, const Layer& life, const std::string& farReef, const std::string& reef) {
  return {{water, -170},
          {"rays", -215, 0.05f, 0.16f, {1.5f, 0}},
          {farReef, -10, 0.15f, 0.5f},
          life,
          {reef, 20, 0.35f, 0.85f},
          tiled("bubbles", 0.5f, 0.6f, {0, 9})};
}

// The pace of 0.22 is also that of the jellyfish, so either fits between the reefs of `sea`.
Layer fish(const std::string& strip) { return {strip, -90, 0.22f, 0.45f, {-6, 0}}; }

// Roof and floor share the pace 0.4, so the opening between them keeps its height when the camera
// moves vertically.
Layers cave(const std::string& wall, const std::string& pillars, const std::string& roof, const std::string& floor) {
  return {tiled(wall, 0.1f), tiled(pillars, 0.22f, 0.6f), {roof, -165, 0.4f}, {floor, 20, 0.4f}};
}

// Each sky has pace 0 and stays with the camera, while nearer layers pass faster: when the camera
// moves 100 pixels, "woods" at 0.42 shifts by 42 and "far-hills" at 0.14 by 14.
void defineSkies() {
  define("地上1", {{"day-sky", -170},
                   clouds("clouds"),
                   {"cloud-bank", -35, 0.08f, 1, {-1, 0}},
                   {"far-hills", -5, 0.14f},
                   {"green-hills", 20, 0.26f},
                   {"woods", 62, 0.42f}});
  define("山1", {{"day-sky", -170},
                 clouds("clouds"),
                 {"summits", -95, 0.08f},
                 {"foothills", -22, 0.16f},
                 {"far-pines", 42, 0.28f},
                 {"pines", 55, 0.42f}});
  // The river and its bank share the pace 0.2, so the water slides along the bank only by its own
  // drift of -7.
  define("川1", {{"day-sky", -190},
                 clouds("clouds"),
                 {"foothills", -58, 0.08f, 0.45f},
                 {"far-hills", -40, 0.12f},
                 {"river-bank", -24, 0.2f},
                 {"river", 24, 0.2f, 1, {-7, 0}},
                 {"reeds", 55, 0.42f}});
  define("夕焼け1", {{"dusk-sky", -180},
                     clouds("dusk-clouds"),
                     {"birds", -70, 0.1f, 0.8f, {5, 0}},
                     {"dusk-hills", 0, 0.14f},
                     {"dusk-ridge", 36, 0.26f},
                     {"dusk-woods", 62, 0.42f}});
  define("雲の上（夕焼け）", {{"high-sky", -175},
                              clouds("high-clouds"),
                              {"cloud-sea-far", -8, 0.1f, 1, {-1, 0}},
                              {"cloud-sea", 16, 0.22f, 1, {-2, 0}},
                              {"cloud-sea-near", 52, 0.4f, 1, {-4, 0}}});
}

void defineNights() {
  define("夜空1", {{"night-sky", -170},
                   tiled("stars", 0.01f),
                   {"moon", -85},
                   {"night-hills", 15, 0.14f},
                   {"night-pines", 50, 0.36f}});
  define("宇宙1", {tiled("blue-nebula", 0.02f), tiled("stars", 0.04f), {"blue-planet", -100, 0.07f}}, palette::ink);
  define("宇宙2", {tiled("violet-nebula", 0.02f), tiled("stars", 0.04f), {"ringed-planet", -95, 0.07f}}, palette::ink);
  // This one is laid over 夜空1, 宇宙1 or 宇宙2, so its colour must stay transparent or it would hide
  // them.
  define("天体", {{"bright-stars", -230, 0.1f, 0.85f}}, {0, 0, 0, 0}, deepOrder);
  // Both layers are half transparent, so the ink beneath shows through the digits.
  define("0101", {tiled("digits", 0.1f, 0.5f, {0, -4}), tiled("bright-digits", 0.3f, 0.5f, {0, -10})}, palette::ink);
}

void defineSeas() {
  const Layer jellyfish = tiled("jellyfish", 0.22f, 0.45f, {1, 3});
  define("海中1", sea("shallows", fish("fish"), "far-reef", "reef"));
  define("海中2", sea("depths", jellyfish, "deep-far-reef", "deep-reef"));
  define("海中（夕焼け1）", sea("dusk-shallows", fish("dusk-fish"), "dusk-far-reef", "dusk-reef"));
  define("海中（夕焼け2）", sea("dusk-depths", jellyfish, "deep-far-reef", "dusk-deep-reef"));
}

void defineInteriors() {
  define("洞窟1", cave("moss-wall", "moss-pillars", "rock-roof", "moss-floor"));
  define("洞窟2", cave("violet-wall", "rock-pillars", "rock-roof", "violet-floor"));
  define("洞窟3", cave("earth-wall", "earth-pillars", "earth-roof", "earth-floor"));
  define("洞窟4", cave("rock-wall", "rock-pillars", "rock-roof", "rock-floor"));
  Layers ice = cave("ice-wall", "ice-pillars", "ice-roof", "ice-floor");
  // Appended last, the snow is the nearest layer, and its pace of 0.5 is above the floor's 0.4.
  ice.push_back(tiled("snowflakes", 0.5f, 0.7f, {-3, -8}));
  define("氷洞窟1", ice);
  define("タワー1", {tiled("tower-wall", 0.3f)});
}

// The initialiser registers the templates during static initialisation; the value itself is not
// used. 単色 has no layers, so its colour is the whole picture, and CreateOrLoadBG replaces the
// white.
[[maybe_unused]] const bool defined = [] {
  define("単色", {}, palette::white);
  defineSkies();
  defineNights();
  defineSeas();
  defineInteriors();
  return true;
}();

}  // namespace
