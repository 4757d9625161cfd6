#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/GameObject.h"
#include "engine/Signal.h"

namespace engine {

class Scene {
public:
  std::string name;
  std::vector<std::shared_ptr<GameObject>> roots;
};

/// Makes the objects of a scene or template.
using SceneBuilder = std::function<void()>;

class Scenes {
public:
  /// Throws when the name is taken.
  static void define(std::string name, SceneBuilder builder);
  /// Asked for the names that nobody defined, such as those of maps.
  static void addSource(std::function<SceneBuilder(const std::string& name)> source);
  static bool exists(const std::string& name);

  /// At the end of the frame, destroys all but the surviving objects, then builds and starts the scene. An unknown name
  /// is logged and ignored. The last call of a frame wins.
  static void load(const std::string& name);
  /// Loads a scene additively.
  static void add(const std::string& name);
  static void unload(const std::string& name);

  /// The scene loaded last with `load`.
  static const std::string& active();
  static std::vector<std::string> loaded();
  static const std::vector<std::unique_ptr<Scene>>& all();
  /// Increases with every scene loaded or unloaded.
  static long changes();

  static Signal<const std::string&> onLoaded, onUnloaded;

private:
  friend class GameObject;
  friend class World;
  static Scene& current();
  static Scene& surviving();
  static void applyChanges();
  static void build(const std::string& name, const SceneBuilder& builder);
  static void clear(Scene& scene);
  static void reset();
};

/// Registers a scene from a static object beside its script.
struct DefineScene {
  DefineScene(std::string name, SceneBuilder builder) { Scenes::define(std::move(name), std::move(builder)); }
};

/// Object trees made by path.
class Templates {
public:
  using Builder = std::function<void(GameObject& root)>;
  /// The root has the last part of the path as its name; the builder may change that. Throws when the path is taken.
  static void define(std::string path, Builder builder);
  /// A fallback for undefined paths; it returns an empty builder for those it doesn't know.
  static void addSource(std::function<Builder(const std::string& path)> source);
  static bool exists(std::string_view path);

  /// At the root of the scene. Logs an error and returns null for an unknown template.
  static Ref<GameObject> create(std::string_view path);
  /// Under a parent, at its origin. Logs an error and returns null without a parent.
  static Ref<GameObject> create(std::string_view path, const Ref<GameObject>& parent);
  static Ref<GameObject> create(std::string_view path, const Ref<GameObject>& parent, Vec3 worldPosition);
  static Ref<GameObject> create(std::string_view path, const Ref<GameObject>& parent, Vec3 worldPosition, Vec3 scale);
  /// An inactive example to read from; not part of any scene.
  static Ref<GameObject> example(std::string_view path);
};

struct DefineTemplate {
  DefineTemplate(std::string path, Templates::Builder builder) {
    Templates::define(std::move(path), std::move(builder));
  }
};

}  // namespace engine
