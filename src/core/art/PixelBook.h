#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "core/art/Drawing.h"

namespace art {

/// A text file of pixel art. Rows of palette letters make drawings; the words between them:
///
///   # a remark                     (with the space)
///   tile 16 16                     larger frames are cut into tiles of this size
///   frame NAME                     a frame; the same name again is its next frame of animation
///   part NAME                      a drawing that only others use
///   put NAME X Y [CHANGES]         lays a drawing over the one begun last
///   use FILE                       the drawings of another file, such as Tiles/Meadow, can be put too
///   edges NAME INNER OUTER SHAPE   47 frames that join two grounds, see EdgeTiles.h
///
/// Changes are "mirror", "turn" and paints such as "kj=cb" (k becomes c, j becomes b).
class PixelBook {
public:
  struct Frame {
    std::string name;
    Drawing drawing;
  };

  /// Throws with the number of the line that can't be read.
  explicit PixelBook(const std::string& text);

  const std::vector<Frame>& frames() const { return all; }
  /// A frame or part; throws when there is none.
  const Drawing& drawing(const std::string& name) const;
  bool has(const std::string& name) const { return byName.contains(name); }

private:
  void command(const std::vector<std::string>& words);
  void row(const std::string& letters);
  void finish();

  std::vector<Frame> all;
  std::map<std::string, Drawing> byName;
  std::string open;  // the drawing that rows go to
  Drawing current;
  bool isFrame = false;
  int tileWidth = 0, tileHeight = 0;
};

/// The file's book, read once. A file that can't be read is logged with the place and gives one frame that shows it.
const PixelBook& bookAt(const std::filesystem::path& file);

/// Frames side by side, at most 16 in a row.
engine::Sheet sheetOf(const std::vector<Drawing>& frames, float pixelsPerUnit = 16);

}  // namespace art
