#include "action/ActionTest.h"

namespace {

using ToolsOnBlocks = ActionTest;

TEST_F(ToolsOnBlocks, OnlyTheRightToolRemovesABlock) {
  constexpr const char *cannon = "Item00020", *sword = "Item00022", *meltRod = "Item00032", *hammer = "Item00039";
  const std::tuple<const char*, const char*, bool> cases[] = {{"Special/ひび割れブロック", cannon, true},
                                                              {"Special/ツタ", cannon, false},
                                                              {"Special/ツタ", sword, true},
                                                              {"Snow/氷モララブロック", sword, false},
                                                              {"Snow/氷モララブロック", meltRod, true},
                                                              {"Planet/ガラスブロック", sword, false},
                                                              {"Planet/ガラスブロック", hammer, true}};
  for (const auto& [cell, tool, removes] : cases) {
    enter({"......", "......", "......", ".@a...", "######"});
    const auto block = place(std::string("CustomMap/Cell/") + cell, 'a');
    equip(tool);
    driver.key("x", 2);
    driver.frames(40);
    EXPECT_EQ(!block, removes) << cell << " " << tool;
  }
}

}  // namespace
