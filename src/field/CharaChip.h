#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/Engine.h"
#include "engine/draw/Renderer.h"

// Chips are the sprite sheets of the figures that walk on fields.

enum class PlayerChipType {
  NULL_CHIP = -1,
  NONE,
  TAVI,
  SHI,
  GIKO,
  MORALA,
  SYAKIN,
  SYOBON,
  AHYA,
  HAAHAA,
  BOON,
  IPPANNEKO,
  NYU,
  SANGURASUGIKO,
  MATARI,
  STOPMAN,
  ONIGIRI,
  DOKUO,
  OWATA,
  YOUKANMAN,
  TIMPOPPO,
  ICHISAN,
  TESTCHIP,
  HAGE,
};

/// The digit is the direction. Side-view acts exist for right and left only.
enum class ChipActType {
  stand0,
  stand1,
  stand2,
  stand3,
  walk0,
  walk1,
  walk2,
  walk3,
  jump1,
  jump3,
  fall1,
  fall3,
  swim1,
  swim3,
  mapJump0,
  mapJump1,
  mapJump2,
  mapJump3,
  none,
};

struct CharaChipData {
  int speed;  // extra updates for which each frame stays
  std::vector<int> spriteIndexes;
};

/// Which frames of a chip show which act.
class CharaChipBase {
public:
  CharaChipBase();
  std::map<ChipActType, CharaChipData> chipData;
};

namespace chip {

/// An unknown type gets the default sheet.
std::string path(PlayerChipType type);

/// The sheet frame of a walking figure. `step` runs from 0 to 3.
int walkFrame(int direct, int step);
inline constexpr int standingStep = 1;

/// How far a figure's feet are below its object, which is in the middle of its tile.
inline constexpr float feet = 0.4f;

/// Adds a picture named `name`, sorted by its feet, and a "Shadow". The picture is the first renderer below `root`.
Ref<SpriteRenderer> addFigure(GameObject& root, const std::string& name = "Image");
/// Sets the sprite of such a picture and keeps its lower edge on the feet, whatever its size.
void show(SpriteRenderer& picture, const Sprite& sprite);

}  // namespace chip
