/*
 * Turns a stored BGType into one or two Backdrop objects. A table gives each type its template
 * names and, for plain backgrounds, a colour; CreateOrLoadBG creates what is named and applies the
 * colour, and the thumbnail reuses it with a widget as the area to fill.
 */
#include "editor/StageBackground.h"

#include "core/CommonFunc.h"
#include "core/look/Look.h"
#include "editor/Backdrop.h"

namespace {

const std::string folder = "CustomMap/BG/";

struct Background {
  std::string flat, deep{};  // the "2d" and the "3d" template
  // 0 means that the template keeps its own colour, so a plain background cannot be pure black
  // this way; Black uses 0x282828.
  unsigned color = 0;        // of "単色"
};

// Null for a value that the table lacks. The table is static, so the returned pointer stays valid.
const Background* backgroundOf(BGType type) {
  using enum BGType;
  static const std::map<BGType, Background> all = {
      {White, {"単色", "", 0xffffff}},
      {Black, {"単色", "", 0x282828}},
      {Yozora, {"夜空1", "天体"}},
      {Planet1, {"宇宙1", "天体"}},
      {Yuyake, {"夕焼け1"}},
      {ZeroOne, {"0101"}},
      {Sky_1, {"地上1"}},
      {Beju, {"雲の上（夕焼け）"}},
      {Planet2, {"宇宙2", "天体"}},
      {Doukutsu1, {"", "洞窟1"}},
      {Tower1, {"", "タワー1"}},
      {IceDoukutsu1, {"", "氷洞窟1"}},
      {Doukutsu2, {"", "洞窟2"}},
      {Kaityu1, {"海中1"}},
      {Kaityu2, {"海中2"}},
      {KaityuYuyake1, {"海中（夕焼け1）"}},
      {KaityuYuyake2, {"海中（夕焼け2）"}},
      {Doukutsu3, {"洞窟3"}},
      {Doukutsu4, {"洞窟4"}},
      {Yama1, {"山1"}},
      {Kawa1, {"川1"}},
      {Mizuiro, {"単色", "", 0xa2e2ff}},
      {Orange, {"単色", "", 0xffdba8}},
      {Green, {"単色", "", 0xa7e6dd}},
      {Mizuiro2, {"単色", "", 0x96aaff}},
  };
  const auto found = all.find(type);
  return found == all.end() ? nullptr : &found->second;
}

}  // namespace

std::map<std::string, Ref<GameObject>> CreateOrLoadBG(BGType bgType, const Ref<GameObject>& parent2d,
                                                      const Ref<GameObject>& parent3d) {
  std::map<std::string, Ref<GameObject>> made;
  const Background* background = backgroundOf(bgType);
  if (!background) return made;
  const auto make = [&](const char* key, const std::string& name, const Ref<GameObject>& parent) {
    // An empty name leaves the key out of the result: Doukutsu1 yields only "3d".
    if (name.empty()) return;
    made[key] = parent ? CommonFunc::createPrefab(parent, folder + name) : CommonFunc::loadPrefab(folder + name);
  };
  make("2d", background->flat, parent2d);
  make("3d", background->deep, parent3d);
  // Every entry with a colour names 単色 as its flat template, so "2d" exists here.
  if (background->color) made["2d"]->get<Backdrop>()->color = Color::rgb(background->color);
  return made;
}

Ref<GameObject> createBGThumbnail(BGType bgType, const Ref<GameObject>& parent) {
  const auto thumbnail = look::anchored(parent, "BG", 0, 0, 0, 0);
  // The thumbnail is the parent of both parts and also the area they fill.
  for (const auto& [key, object] : CreateOrLoadBG(bgType, thumbnail, thumbnail))
    object->get<Backdrop>()->widget = thumbnail;
  return thumbnail;
}
