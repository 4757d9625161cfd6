#pragma once

#include "core/look/Palette.h"
#include "engine/draw/Rect.h"
#include "engine/draw/Sprite.h"

namespace look {

/// A widget's frame and colours; the table is in Skin.cpp.
enum class Skin {
  Window,     // deep indigo with a double line
  Card,       // an element inside a window, such as a list row
  Parchment,  // letters, notices on boards
  Board,      // board posts
  Balloon,    // speech and hints
  Field,      // input fields and dropdowns
  Primary,    // buttons: the main action,
  Normal,     // secondary actions,
  Quiet,      // back and close,
  Danger,     // irreversible actions,
  Chosen,     // and the selected one
  Sign,       // a title in the frame of a window
  Frame,      // only the edge, around a picture
  Badge,
  Plain,  // a dark band without a frame
};

/// The colours that a frame's drawing is filled with.
struct Tones {
  engine::Color line, edge, shade, side, gap, inner, top, bottom;
  bool operator==(const Tones&) const = default;
};

/// A stretchable frame and its inner area.
struct Frame {
  engine::Sprite sprite;
  float left = 0, bottom = 0, right = 0, top = 0;  // pixels of the drawing
};

/// `shape` is a drawing of assets/art/Look.txt.
Frame frame(const std::string& shape, const Tones& tones);

const Tones& tones(Skin skin);
/// The palette's button colours nearest to a colour set by a script.
Tones tinted(engine::Color color);
const char* shape(Skin skin, bool isPressed = false);
/// True for skins that need dark text.
bool isLight(Skin skin);

}  // namespace look
