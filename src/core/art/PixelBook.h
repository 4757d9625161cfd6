#pragma once

#include <map>
#include <string>
#include <vector>

#include "core/art/Drawing.h"

namespace art {

/// A text file of pixel art. Rows of palette letters make drawings, "_" is a shadow on the ground; the words between
/// them:
///
///   # a remark                     (with the space)
///   tile 16 16                     larger frames are cut into tiles of this size
///   frame NAME                     a frame; the same name again is its next frame of animation
///   part NAME                      a drawing that only others use
///   put NAME X Y [CHANGES]         lays a drawing over the one begun last
///   use FILE                       the drawings of another file, such as Tiles/Meadow, can be put too
///
/// Changes are "mirror" (left and right), "turn" (top and bottom), "quarter" (clockwise), a size such as "80x48" (the
/// middle third repeats) and paints such as "kj=cb" (k becomes c, j becomes b). A line that can't be read is logged
/// with its number, and its drawing shows a sign instead.
class PixelBook {
public:
  struct Frame {
    std::string name;
    Drawing drawing;
  };

  PixelBook(const std::string& text, std::string file);

  const std::vector<Frame>& frames() const { return all; }
  /// The frames of one name, in order.
  std::vector<Drawing> frames(const std::string& name) const;
  /// A frame or part; throws when there is none.
  const Drawing& drawing(std::string_view name) const;
  bool has(const std::string& name) const { return byName.contains(name); }

private:
  using Words = std::vector<std::string>;
  void read(const Words& words);
  void row(const std::string& letters);
  void put(const Words& words);
  void begin(const std::string& name, bool frame);
  void finish();
  void fault(int line, const std::string& why);

  std::string file;
  std::vector<Frame> all;
  std::map<std::string, Drawing, std::less<>> byName;
  std::string open;  // the drawing that rows go to
  Drawing current;
  bool isFrame = false, isFaulty = false;
  int tileWidth = 0, tileHeight = 0;
};

/// The book of a file under assets/art/, read once; throws when there is no such file.
const PixelBook& book(std::string_view name);

/// The placeholder for a picture that can't be drawn.
const Drawing& faultSign();

/// Frames side by side, at most 16 in a row.
engine::Sheet sheetOf(const std::vector<Drawing>& frames, float pixelsPerUnit = 16);

}  // namespace art
