/*
 * Draws a stage's thumbnail from two parallel lists in its record: object ids split by commas, and
 * positions split by slashes, where entry i of one belongs to entry i of the other.
 * `createStageThumbnail` stacks a clipped picture, with the background behind the cells, and a
 * frame. An entry that can't be read is skipped without shifting the others.
 */
#include "editor/browser/StageThumbnail.h"

#include "editor/StageBackground.h"
#include "editor/objects/CellItem.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "engine/draw/Renderer.h"
#include "engine/ui/Region.h"

namespace {

constexpr float cellSize = 80;
constexpr Vec2 pictureSize{9 * cellSize, 7 * cellSize};

// "3,-2" gives (3, -2), while "3" and "3,a" give nothing. Parts after the second are ignored.
std::optional<Vec2> readPosition(const std::string& pair) {
  const auto parts = text::split(pair, ',');
  if (parts.size() < 2) return {};
  const auto x = numbers::readInt(parts[0]), y = numbers::readInt(parts[1]);
  if (!x || !y) return {};
  return Vec2{float(*x), float(*y)};
}

Ref<SpriteRenderer> firstRenderer(const CellItem& item) {
  if (const auto prefab = Templates::example(item.getPrefabPath()))
    for (const auto& renderer : prefab->getAllBelow<SpriteRenderer>())
      if (renderer->object().name() != "Mark") return renderer;
  return {};
}

void createThumbnailCell(look::Parent cells, const CellItem& item, Vec2 position) {
  if (item.scrollItemType == ScrollItemType::BGObj) return;
  const Sprite sprite = item.GetIconSprite();
  if (!sprite) return;
  // Positions and sprite sizes are in cells: (2, -1) lands at (160, -80), and a sprite of one cell
  // is 80 units wide.
  const Vec2 at = position * cellSize, size = sprite.size() * cellSize;
  const auto cell = look::group(cells, "ThumbnailCell", {at.x, at.y, size.x, size.y});
  const auto image = cell->add<Image>();
  image->sprite = sprite;
  // Without an override sprite the tint comes from the object's own template, and from `iconColor`
  // if that has no fitting renderer.
  const auto renderer = item.OverrideSpritePath.empty() ? firstRenderer(item) : Ref<SpriteRenderer>();
  image->color = renderer ? renderer->color : item.iconColor;
  cell->setRotation(Quat::euler(item.iconRotate.x, item.iconRotate.y, item.iconRotate.z));
  cell->setScale(item.iconScale);
}

/// False when not one object could be read.
bool createThumbnailCells(look::Parent cells, const StageData& stage) {
  if (stage.thumbnail_id_data.empty()) {
    log::info("サムネイル情報がありません(´・ω・｀)");
    return false;
  }
  const auto ids = text::split(stage.thumbnail_id_data, ','), positions = text::split(stage.thumbnail_pos_data, '/');
  bool hasObject = false;
  for (size_t i = 0; i < ids.size(); i++) {
    const auto item = findCellItem(ids[i]);
    const auto position = i < positions.size() ? readPosition(positions[i]) : std::nullopt;
    if (!item) {
      log::info("cellItemが見つかりませんでした(´・ω・｀)");
    } else if (!position) {
      log::info("object {} of the thumbnail has no position", i);
    } else {
      createThumbnailCell(cells, *item, *position);
      hasObject = true;
    }
  }
  return hasObject;
}

}  // namespace

Ref<GameObject> createStageThumbnail(look::Parent parent, Vec2 at, const StageData& stage) {
  const look::Area whole{0, 0, pictureSize.x, pictureSize.y};
  const auto thumbnail = look::group(parent, "Thumbnail", {at.x, at.y, whole.width, whole.height});
  const auto picture = look::group(thumbnail, "Picture", whole);
  picture->add<ClipsDrawing>();
  const auto background = look::group(picture, "ThumbnailBG", whole);
  background->add<Image>()->color = palette::night;
  const auto bgType = numbers::readInt(stage.stage_bg_type);
  // The cells are created first, whatever the background type is. The background needs at least
  // one readable object and a numeric type; otherwise the plain night colour stays.
  if (createThumbnailCells(look::group(picture, "ThumbnailCells", whole), stage) && bgType)
    createBGThumbnail(BGType(*bgType), background);
  // The frame is a sibling of the picture, so the clipping doesn't cut it. At 740 by 580 it stands
  // out by 10 units on each side.
  look::plate(thumbnail, "Frame", {0, 0, whole.width + 20, whole.height + 20}, look::Skin::Frame);
  return thumbnail;
}
