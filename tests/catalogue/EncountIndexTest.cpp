/*
 * Checks the index from a creature to the fields where it can be met, first by asking for single
 * names and then over the whole catalogue. The second test writes the same kind of data to a
 * temporary folder and reads the file back as text.
 */
#include <gtest/gtest.h>

#include <set>

#include "catalogue/Catalogue.h"
#include "catalogue/encounters/EncountIndex.h"
#include "debug/DebugData.h"
#include "engine/Folder.h"
#include "engine/Resources.h"

TEST(EncountIndex, NamesEachFieldOnceAndNeverTheCrystalTower) {
  EXPECT_EQ(EncountIndex::GetEncountFieldNames("Chara00001"), std::vector<std::string>{"家の裏"});
  // Names must match exactly, and unknown ones give an empty list.
  for (const char* name : {"chara00001", "Chara10100", "Item00001", ""})
    EXPECT_TRUE(EncountIndex::GetEncountFieldNames(name).empty()) << name;
  size_t most = 0;
  for (const Name className : catalogue::classNames<CharaRow>()) {
    const auto& fields = EncountIndex::GetEncountFieldNames(className);
    most = std::max(most, fields.size());
    EXPECT_EQ(std::set(fields.begin(), fields.end()).size(), fields.size()) << className;
    for (const auto& field : fields) EXPECT_EQ(field.find("クリスタルタワー"), std::string::npos) << className;
  }
  // Without a creature in several fields, the test for duplicates would prove nothing.
  EXPECT_GT(most, 1u);
}

TEST(EncountIndex, IsWrittenAsOneLineOfJsonIntoASubfolder) {
  const Folder folder;
  DebugData::CreateEncountFileData(folder.root);
  const std::string text = engine::resources::read(folder.root / "JsonData" / "EncountData.json");
  EXPECT_TRUE(text.starts_with(R"({"epds":[{"chara":"Chara00001","fields":["家の裏"]},)")) << text.substr(0, 100);
  // No creature is written with an empty list.
  EXPECT_EQ(text.find("[]"), std::string::npos);
}
