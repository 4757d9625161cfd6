/*
 * Describes the sprite sheets of walking figures: which frames belong to an act, which sheet
 * belongs to a type, and how a picture is placed so that its feet stay at the same height. The
 * walking frames lie three to a direction, with the standing one in the middle.
 */
#include "field/CharaChip.h"

CharaChipBase::CharaChipBase() {
  using enum ChipActType;
  // Direction d starts at frame 3 * d, so walk2 uses 6, 7, 8 and 7 again. A speed of 4 shows each
  // frame for 5 updates.
  chipData = {
      {stand0, {0, {1}}},
      {stand1, {0, {4}}},
      {stand2, {0, {7}}},
      {stand3, {0, {10}}},
      {walk0, {4, {0, 1, 2, 1}}},
      {walk1, {4, {3, 4, 5, 4}}},
      {walk2, {4, {6, 7, 8, 7}}},
      {walk3, {4, {9, 10, 11, 10}}},
      {jump1, {0, {13}}},
      {jump3, {0, {14}}},
      {fall1, {0, {15}}},
      {fall3, {0, {16}}},
      {swim1, {4, {17, 18}}},
      {swim3, {4, {19, 20}}},
      {mapJump0, {6, {0, 1, 2, 1}}},
      {mapJump1, {6, {3, 4, 5, 4}}},
      {mapJump2, {6, {6, 7, 8, 7}}},
      {mapJump3, {6, {9, 10, 11, 10}}},
  };
}

namespace chip {

std::string path(PlayerChipType type) {
  using enum PlayerChipType;
  static const std::map<PlayerChipType, const char*> names = {
      {SHI, "しぃ"},
      {GIKO, "ギコ"},
      {MORALA, "モララー"},
      {SYAKIN, "シャキーン"},
      {SYOBON, "しょぼーん"},
      {AHYA, "アヒャ"},
      {HAAHAA, "ハァハァ"},
      {BOON, "ブーン"},
      {IPPANNEKO, "一般ネコ"},
      {NYU, "ニュッ"},
      {SANGURASUGIKO, "サングラスギコ"},
      {MATARI, "マターリ"},
      {STOPMAN, "ストップマン"},
      {ONIGIRI, "おにぎり"},
      {DOKUO, "ドクオ"},
      {OWATA, "オワタ"},
      {YOUKANMAN, "ようかんマン"},
      {TIMPOPPO, "てぃむぽっぽ"},
      {ICHISAN, "１さん"},
      {HAGE, "ハゲ"},
  };
  if (type == TESTCHIP) return "TestCharaChip/CharaChip_dottest";
  const auto found = names.find(type);
  // NONE, TAVI and NULL_CHIP have no entry and end up here with the default name.
  return std::string("CharaChip/") + (found == names.end() ? "タビー" : found->second) + "チップ";
}

int walkFrame(int direct, int step) {
  constexpr int columns[] = {0, 1, 2, 1};
  // Direction 2 at step 3 gives 2 * 3 + 1 = 7. The masks wrap larger values, so step 4 is step 0.
  return (direct & 3) * 3 + columns[step & 3];
}

Ref<SpriteRenderer> addFigure(GameObject& root, const std::string& name) {
  constexpr float usualHeight = 1.25f;
  const auto picture = GameObject::make(name, root)->add<SpriteRenderer>();
  picture->stands = true;
  picture->object().setPosition({0, usualHeight / 2 - feet});
  const auto shadow = GameObject::make("Shadow", root)->add<SpriteRenderer>();
  shadow->sprite = sprites::get("CharaChip/影");
  shadow->object().setPosition({0, 1.0f / 16 - feet});
  return picture;
}

void show(SpriteRenderer& picture, const Sprite& sprite) {
  picture.sprite = sprite;
  // A height of 1.25 puts the centre at 0.225 and the lower edge at -0.4. An empty sprite keeps
  // the last position.
  if (sprite) picture.object().setPosition({0, sprite.size().y / 2 - feet});
}

}  // namespace chip
