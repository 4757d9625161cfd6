#pragma once

#include "core/look/Palette.h"
#include "engine/draw/Rect.h"
#include "engine/draw/Sprite.h"

namespace look {

/// What a part of the interface is made of. The one table of frames and colours is in Skin.cpp.
enum class Skin {
  Window,     // deep indigo with a double line
  Card,       // something that lies in a window, such as a row of a list
  Parchment,  // letters, notices on boards
  Board,      // what people write on boards
  Balloon,    // what somebody says or hints at
  Field,      // where something is written or chosen
  Primary,    // the buttons: what the screen is there for,
  Normal,     // what one can do besides,
  Quiet,      // back and close,
  Danger,     // what can't be undone,
  Chosen,     // and the one that is chosen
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

/// A frame that stretches, and where in it the ground shows through.
struct Frame {
  engine::Sprite sprite;
  float left = 0, bottom = 0, right = 0, top = 0;  // pixels of the drawing
};

/// `shape` is a drawing of assets/art/Look.txt.
Frame frame(const std::string& shape, const Tones& tones);

const Tones& tones(Skin skin);
/// The skin that is meant by a colour which a script gives to a button: the nearest of the palette.
Tones tinted(engine::Color color);
const char* shape(Skin skin, bool isPressed = false);
/// Dark words stand on it.
bool isLight(Skin skin);

}  // namespace look
