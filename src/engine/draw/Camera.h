#pragma once

#include "engine/draw/Renderer.h"
#include "engine/draw/View.h"

namespace engine {

/// Shows the world from its object's place, along +z. Several draw one above the other.
class Camera : public Component {
public:
  int order = 0;
  bool orthographic = false;
  /// Vertical angle in degrees. It and `height` refer to the minimum canvas height; a taller canvas shows more above
  /// and below.
  float fov = 60;
  /// World units from the bottom to the top of an orthographic view; 0: as many as the canvas has.
  float height = 0;
  /// Fills the canvas first; clear: what lower cameras drew stays.
  Color background{0, 0, 0, 0};
  /// One bit for each `GameObject::layer` that is drawn.
  int layers = -1;

  /// Pixels of the window from its bottom left; z is the distance from the camera.
  Vec3 toScreen(Vec3 world) const;
  Vec3 toWorld(Vec3 screen) const;
  View view() const;

  static void describe(Description& d);

  /// The running ones, from the lowest to the topmost.
  static std::vector<Ref<Camera>> inOrder();
  /// Tells the components of the objects that came into a camera's view or left it.
  static void notifySeen();
  /// What the camera sees, into the batch.
  void draw(Batch& batch);

private:
  friend class Sight;
};

}  // namespace engine
