/*
 * Checks the catalogue's rows while the program runs, for mistakes that would otherwise show up
 * late. The name and save-group checks throw, so the first bad row ends them. The picture checks
 * append a line to a list for each gap and carry on, so one run reports them together.
 */
#include "catalogue/Checks.h"

#include "catalogue/Catalogue.h"
#include "catalogue/encounters/Encounters.h"
#include "catalogue/recipes/Recipes.h"
#include "catalogue/shop/Shop.h"
#include "catalogue/titles/Titles.h"
#include "core/art/PixelBook.h"
#include "engine/Resources.h"
#include "model/SaveGroupOf.h"
#include "save/SaveGroups.h"

namespace catalogue {
namespace {

// The first row whose number lies in no save group ends the whole check.
void check(Name className, int group) {
  if (save::findGroup(group)) return;
  throw std::logic_error(
      fmt::format("{} can't be saved: take a number whose save group exists, or add the group {} to "
                  "save/SaveGroups.cpp",
                  std::string_view(className), group));
}

void checkPicture(Name className, Name picture, std::vector<std::string>& complaints) {
  // An empty name means that no picture is wanted. It has to be tested first, as the path would
  // otherwise be just "creatures/".
  if (picture.empty() || engine::resources::file("art", fmt::format("creatures/{}", std::string_view(picture)))) return;
  complaints.push_back(fmt::format("{} has no picture: draw assets/art/creatures/{}.txt", std::string_view(className),
                                   std::string_view(picture)));
}

// The lookups' results are dropped: they are made because a family is read at its first use, which
// is when doubled names throw.
template <class... Row>
void readFamilies() {
  (findRow<Row>(""), ...);
}

}  // namespace

void checkNames() {
  // A family left out here has its doubled names found only when something first looks it up.
  readFamilies<SkillRow, PassiveSkillRow, ItemRow, CharaRow, SyougouRow, RecipeRow, ShopItemRow, ShopRow, EncountRow>();
}

void checkSaveGroup(const CharaRow& row) { check(row.className, saveGroupOf(row)); }
void checkSaveGroup(const ItemRow& row) { check(row.className, saveGroupOf(row)); }

void checkSaveGroups() {
  for (const CharaRow* row : allRows<CharaRow>()) checkSaveGroup(*row);
  for (const ItemRow* row : allRows<ItemRow>()) checkSaveGroup(*row);
}

std::vector<std::string> missingPictures(const CharaRow& row) {
  std::vector<std::string> complaints;
  const CharaData& data = row.data;
  // The row's own name stands in for an empty imagePathName; the two others may stay empty and are
  // then skipped.
  for (const Name picture :
       {data.imagePathName.empty() ? row.name : data.imagePathName, data.hensin1AAName, data.hensin2AAName})
    checkPicture(row.className, picture, complaints);
  for (const ItemPicture& holding : data.customImages) checkPicture(row.className, holding.imageName, complaints);
  return complaints;
}

std::vector<std::string> missingPictures(const ItemRow& row) {
  // getImagePath belongs to the item, not to the row, so a temporary item is filled.
  ItemBase item;
  item.fill(row, 1);
  const std::string path = item.getImagePath();
  // Splits at the last slash: "a/b/c" gives the file "a/b" and the frame "c".
  const size_t slash = path.rfind('/');
  const std::string file = path.substr(0, slash), frame = path.substr(slash + 1);
  const auto frames = art::book(file).frames(frame);
  // The size is tested first because frames[0] needs a frame to exist.
  if (frames.size() == 1 && frames[0].width == 16 && frames[0].height == 16) return {};
  return {fmt::format("{} has no icon: draw one \"frame {}\" of 16 by 16 in assets/art/{}.txt",
                      std::string_view(row.className), frame, file)};
}

std::vector<std::string> missingPictures() {
  std::vector<std::string> complaints;
  for (const CharaRow* row : allRows<CharaRow>())
    for (std::string& line : missingPictures(*row)) complaints.push_back(std::move(line));
  for (const ItemRow* row : allRows<ItemRow>())
    for (std::string& line : missingPictures(*row)) complaints.push_back(std::move(line));
  for (const EncountRow* table : allRows<EncountRow>())
    for (const EncountGroup& group : table->charas) checkPicture(table->className, group.imagePathName, complaints);
  return complaints;
}

}  // namespace catalogue
