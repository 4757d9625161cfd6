/*
 * Gives vectors and colours their JSON form, through functions that the JSON library finds by
 * argument type, and instantiates the field codecs that rely on them. Vectors become arrays; a
 * colour becomes a hex string if its channels fit, else an array.
 */
#include "engine/Json.h"

#include <algorithm>
#include <cmath>

#include "engine/GameObject.h"

namespace engine {

void to_json(json& j, Vec2 v) { j = json::array({v.x, v.y}); }
void from_json(const json& j, Vec2& v) { v = {j.at(0), j.at(1)}; }
void to_json(json& j, Vec3 v) { j = json::array({v.x, v.y, v.z}); }
void from_json(const json& j, Vec3& v) { v = {j.at(0), j.at(1), j.at(2)}; }

void to_json(json& j, Color c) {
  // Two hex digits end at 255, so a channel above 1 needs the array, which runs r, g, b, a.
  if (std::max({c.r, c.g, c.b, c.a}) > 1) {
    j = json::array({c.r, c.g, c.b, c.a});
    return;
  }
  // Negative channels become 0; 0.5 gives 127.5, rounded to 128, written "80".
  const auto part = [](float v) { return int(std::lround(std::max(v, 0.0f) * 255)); };
  j = fmt::format("#{:02x}{:02x}{:02x}{:02x}", part(c.a), part(c.r), part(c.g), part(c.b));
}

void from_json(const json& j, Color& c) {
  if (j.is_array()) {
    c = {j.at(0), j.at(1), j.at(2), j.at(3)};
    return;
  }
  const auto text = j.get<std::string>();
  // The digit check is needed because std::stoul would stop quietly at the first bad character.
  if ((text.size() != 9 && text.size() != 7) || text[0] != '#' ||
      text.find_first_not_of("0123456789abcdefABCDEF", 1) != std::string::npos)
    throw std::invalid_argument("not a colour: " + text);
  const unsigned long value = std::stoul(text.substr(1), nullptr, 16);
  // Alpha comes first: "#80ff0000" is red with alpha 128 / 255. Seven characters mean opaque.
  c = Color::rgb(unsigned(value & 0xffffff), text.size() == 9 ? float(value >> 24) / 255 : 1);
}

namespace detail {

template struct JsonCodec<bool>;
template struct JsonCodec<int>;
template struct JsonCodec<int64_t>;
template struct JsonCodec<float>;
template struct JsonCodec<double>;
template struct JsonCodec<std::string>;
template struct JsonCodec<Vec2>;
template struct JsonCodec<Vec3>;
template struct JsonCodec<Color>;
template struct JsonCodec<std::vector<int>>;
template struct JsonCodec<std::vector<float>>;
template struct JsonCodec<std::vector<std::string>>;
template struct JsonCodec<std::vector<Vec2>>;
template struct JsonCodec<std::vector<Vec3>>;
template struct JsonCodec<std::vector<Color>>;

// Keeps the order of the ids, with one entry for each.
std::vector<Ref<GameObject>> objectsByIds(const json& ids, const ObjectById& find) {
  std::vector<Ref<GameObject>> objects;
  for (const json& id : ids) objects.push_back(find(id));
  return objects;
}

}  // namespace detail
}  // namespace engine
