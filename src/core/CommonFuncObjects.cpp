/*
 * Creates, copies, finds and clears game objects, and passes sprite requests on to the engine.
 * Creation under a parent first goes through isThere(), so a missing parent is logged and gives
 * null instead of an object; callers have to check the result.
 */
#include "core/CommonFunc.h"
#include "engine/draw/Text.h"

namespace CommonFunc {
namespace {

Ref<GameObject> placed(const Ref<GameObject>& object) {
  // A copy starts with the pose of its model; position and rotation are reset and the scale is
  // left alone.
  object->setPosition({});
  object->setRotation({});
  return object;
}

/// Logs what is missing.
bool isThere(const Ref<GameObject>& object, const char* complaint) {
  if (!object) log::error("{}", complaint);
  return bool(object);
}

constexpr const char* noParent = "parentGameObject null";

}  // namespace

Ref<GameObject> createPrefab(const Ref<GameObject>& parent, std::string_view path) {
  return isThere(parent, noParent) ? Templates::create(path, parent) : nullptr;
}
Ref<GameObject> createPrefab(const Ref<GameObject>& parent, std::string_view path, Vec3 position) {
  return isThere(parent, noParent) ? Templates::create(path, parent, position) : nullptr;
}
Ref<GameObject> createPrefab(const Ref<GameObject>& parent, std::string_view path, Vec3 position, Vec3 scale) {
  return isThere(parent, noParent) ? Templates::create(path, parent, position, scale) : nullptr;
}
Ref<GameObject> createPrefab(std::string_view path) { return Templates::create(path); }

// Null in, null out, without the log entry that the overload with a parent writes.
Ref<GameObject> createGameObject(const Ref<GameObject>& prefab) { return prefab ? placed(prefab->copy()) : nullptr; }
Ref<GameObject> createGameObject(const Ref<GameObject>& parent, const Ref<GameObject>& prefab) {
  // The checks stop at the first failure, so when both are null only the parent is reported.
  return isThere(parent, noParent) && isThere(prefab, "prefab null") ? placed(prefab->copy(parent)) : nullptr;
}

Ref<GameObject> loadPrefab(std::string_view path) {
  // Asks first, so that an unknown path gives null and never reaches example().
  return Templates::exists(path) ? Templates::example(path) : nullptr;
}

Sprite getSprite(const std::string& imagePath) { return sprites::get(imagePath); }
Sprite getSprite(const std::string& imagePath, int index) { return sprites::get(imagePath, index); }
std::vector<Sprite> getSprites(const std::string& imagePath) { return sprites::all(imagePath); }
void cleanMemory() { sprites::freeUnused(); }

bool isPhoton(const GameObject& g) {
  const auto& all = g.components();
  // Compared by the type's name, so the class itself need not be included here.
  return std::any_of(all.begin(), all.end(), [](const auto& c) { return c->type().name == "FieldPhotonPlayerScript"; });
}

Ref<GameObject> FindOrCreatePhotonBoad() {
  if (const auto known = World::find("PhotonBoad")) return known;
  const auto made = createPrefab(World::find("Boad"), "FieldPhoton/PhotonBoad");
  // The lookup above goes by this name; with it the next call finds this object and makes no
  // second one.
  if (made) made->setName("PhotonBoad");
  return made;
}

std::vector<Ref<GameObject>> GetChildren(const Ref<GameObject>& obj) { return obj->descendants(); }

std::vector<Ref<GameObject>> GetChildren(const Ref<GameObject>& obj, std::string_view gameObjName) {
  auto all = obj->descendants();
  std::erase_if(all, [&](const auto& one) { return one->name() != gameObjName; });
  return all;
}

std::vector<Ref<GameObject>> getUnderParents(const Ref<GameObject>& obj) { return obj->children(); }

void DestroyChildren(const Ref<GameObject>& obj) {
  for (const auto& child : obj->children()) child->destroy();
}

void TextHeightAutoSet(engine::Text& text) { text.object().setSize({text.object().size().x, text.preferredHeight()}); }

void TextWidthAndHeightAutoSet(engine::Text& text) {
  // Width first: the height that wrapped text needs depends on the width it has.
  text.object().setSize({text.preferredWidth(), text.object().size().y});
  text.object().setSize({text.object().size().x, text.preferredHeight()});
}

}  // namespace CommonFunc
