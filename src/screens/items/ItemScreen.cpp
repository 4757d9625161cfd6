/*
 * Lays out and fills the item record that the item list, the recipe list and the crafting popup
 * share. A template first builds the parts without text or text widths; filling then sets picture,
 * words, widths and stars for one item. Since filling sets all of these each time, a record can be
 * filled again for another item.
 */
#include "screens/items/ItemScreen.h"

#include "core/CommonFunc.h"
#include "menu/ScreenKit.h"

namespace itemScreen {
namespace {

constexpr float width = 860, imageX = -354, textLeft = -276, buttonWidth = 150, margin = 20;
constexpr int mostStars = 7;

// Positions are centres, so width and centre change together to keep the left edge. With a right
// edge of 410 the text is 686 wide around 67; with 250 it is 526 wide around -13.
void setWidthFromLeft(GameObject& text, float right) {
  text.setSize({right - textLeft, text.size().y});
  text.setPosition({(textLeft + right) / 2, text.position().y});
}

}  // namespace

void asRecord(GameObject& root, float height) {
  look::asPlate(root, {width, height});
  const float top = height / 2;
  look::picture(root, "ItemImage", {imageX, 0, 80, 80}, "");
  const auto stars = look::group(root, "Stars", {imageX, -44, 0, 0});
  for (int i = 0; i < mostStars; i++) look::picture(stars, "Star", {0, 0, 30, 30}, "Icon/star-small");
  const auto title = look::text(root, "ItemText", {0, top - 38, 0, 46}, "", look::Type::Heading);
  title->size = 34;
  title->wraps = false;
  // Ends 12 above the lower edge and starts 3 below the title at any height: a record 144 high
  // leaves 68 for it.
  look::text(root, "SetsumeiText", {0, -26, 0, height - 76}, "", look::Type::Small);
}

Ref<Button> addRecordButton(GameObject& root, const std::string& name, const std::string& words, look::Skin skin) {
  // The centre is at 430 - 20 - 75 = 335, so the button begins at 260, 10 to the right of the
  // shortened text.
  return look::button(root, name, {width / 2 - margin - buttonWidth / 2, 0, buttonWidth, 96}, words, skin);
}

void fillRecord(GameObject& row, const ItemBase& item, const std::string& title, const std::string& description,
                bool hasButton) {
  const auto image = row.child("ItemImage");
  image->get<Image>()->sprite = CommonFunc::getSprite(item.getImagePath());
  // A rated item's picture moves up by 12 to make room for the stars.
  image->setPosition({imageX, item.rare > 0 ? 12.0f : 0.0f});
  const float right = width / 2 - margin - (hasButton ? buttonWidth + 10 : 0);
  for (const auto& [part, words] : {std::pair("ItemText", &title), std::pair("SetsumeiText", &description)}) {
    const auto text = screens::textOf(row, part);
    text->text = *words;
    setWidthFromLeft(text->object(), right);
  }
  // Many stars overlap to stay below the picture.
  const int count = std::min(item.rare, mostStars);
  // Up to 4 stars stand 26 apart; 7 stars get 88 / 6, about 14.7, and run from -44 to 44. The
  // inner maximum avoids a division by zero for a single star.
  const float step = std::min(26.0f, 88 / float(std::max(count - 1, 1)));
  int index = 0;
  for (const auto& star : row.child("Stars")->children()) {
    star->setActive(index < count);
    star->setPosition({(float(index++) - float(count - 1) / 2) * step, 0});
  }
}

std::string nameAndCount(const ItemBase& item) { return item.name + " x" + std::to_string(item.num); }

std::string productText(const ItemBase& item) {
  const std::string bonuses = item.getListSetsumei();
  // Adds the line break only with bonuses, so that the text doesn't end in an empty line.
  return item.setsumei + (bonuses.empty() ? "" : "\n" + bonuses);
}

}  // namespace itemScreen
