#include "engine/Json.h"

#include "engine/GameObject.h"

namespace engine::detail {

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

std::vector<Ref<GameObject>> objectsByIds(const json& ids, const ObjectById& find) {
  std::vector<Ref<GameObject>> objects;
  for (const json& id : ids) objects.push_back(find(id));
  return objects;
}

}  // namespace engine::detail
