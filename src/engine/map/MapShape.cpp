/*
 * Converts the editor's objects from pixels with y down into tile units with y up, and cuts their
 * outlines into convex parts. read() stores points relative to the middle and unturned;
 * convexParts() turns them and moves them into place.
 */
#include "engine/map/MapShape.h"

#include "engine/Json.h"

namespace engine {
namespace {

Vec2 turned(Vec2 v, float degrees) {
  const float c = std::cos(radians(degrees)), s = std::sin(radians(degrees));
  return {v.x * c - v.y * s, v.x * s + v.y * c};
}

}  // namespace

MapShape MapShape::read(const json& object, Vec2 tile, float height) {
  const auto number = [](const json& of, const char* name) { return of.value(name, 0.0f); };
  // Flips y but leaves out `height`, since polygon points are offsets; it is added once, to the
  // middle. With 16-pixel tiles and height 10, a 16 by 16 rectangle at (32, 48) gives (2, -3),
  // then the middle (2.5, 6.5).
  const auto place = [&](const json& of) { return Vec2{number(of, "x") / tile.x, -number(of, "y") / tile.y}; };
  MapShape shape;
  shape.size = {number(object, "width") / tile.x, number(object, "height") / tile.y};
  shape.angle = -number(object, "rotation");
  // A picture hangs above its position, everything else below.
  Vec2 toMiddle{shape.size.x / 2, object.contains("gid") ? shape.size.y / 2 : -shape.size.y / 2};
  const char* list = object.contains("polygon") ? "polygon" : object.contains("polyline") ? "polyline" : nullptr;
  if (list) {
    shape.kind = object.contains("polygon") ? Polygon : Line;
    Box box;
    for (const json& point : object[list]) shape.points.push_back(place(point)), box.add(shape.points.back());
    toMiddle = box.centre();
    shape.size = box.size();
    for (Vec2& point : shape.points) point -= toMiddle;
  } else if (object.value("ellipse", false)) {
    shape.kind = Ellipse;
  } else if (!object.value("point", false) && shape.size.x > 0 && shape.size.y > 0) {
    // An object without an area stays a Point and so closes nothing.
    shape.kind = Rectangle;
  }
  // The editor turns an object about its position, not its middle, so the way to the middle must
  // be turned as well.
  shape.middle = place(object) + turned(toMiddle, shape.angle) + Vec2{0, height};
  return shape;
}

std::vector<Convex> MapShape::convexParts() const {
  // A circle around the longer axis stands for the ellipse: 2 by 1 tiles give radius 1. The angle
  // then makes no difference.
  if (kind == Ellipse) return {Convex::circle(middle, std::max(size.x, size.y) / 2)};
  std::vector<Vec2> outline = points;
  if (kind == Rectangle)
    outline = {
        {-size.x / 2, -size.y / 2}, {size.x / 2, -size.y / 2}, {size.x / 2, size.y / 2}, {-size.x / 2, size.y / 2}};
  if (kind == Point || kind == Line) outline.clear();
  for (Vec2& point : outline) point = middle + turned(point, angle);
  return engine::convexParts(outline);
}

}  // namespace engine
