/*
 * Drives scene changes through SceneChanger and checks what is saved, remembered and carried over.
 * The fixture defines small scenes that each create a Music object, and a change takes effect in
 * the world step after it is asked for. Saved places are read back from the position store.
 */
#include "core/SceneChanger.h"

#include <gtest/gtest.h>

#include "core/status/Field.h"
#include "core/status/Position.h"
#include "core/status/Story.h"
#include "engine/Folder.h"
#include "engine/Replacements.h"
#include "save/SaveManager.h"

namespace {

class SceneChangerTest : public testing::Test {
protected:
  SceneChangerTest() {
    World::reset();
    CommonStatus::setStoryMode(CommonStatus::StoryMode::Bouken);
    for (const char* name : {"FieldA", "FieldB", "A", "B", "Bouken", "Hosyu"})
      replaceScene(name, [] { GameObject::make("Music")->add<DontDestroyScript>(); });
  }

  void enter(const char* name) {
    Scenes::load(name);
    World::step();
  }
  // Runs the change and one step before it asks for the active scene, as the change isn't done
  // until then.
  std::string after(const std::function<void()>& change) {
    change();
    World::step();
    return Scenes::active();
  }
  static std::string savedField() { return SaveManager::secureLoadString("FieldName", SG_LEVEL_POSITION); }
  Folder folder;
};

TEST_F(SceneChangerTest, LeavingAFieldKeepsThePlace) {
  enter("A");
  after([] { SceneChanger::goScene("FieldA"); });
  // Going from a plain scene into a field saves nothing; the field is saved when it is left.
  EXPECT_EQ(savedField(), "");
  CommonStatus::playerX = 12.5f;
  after([] { SceneChanger::goScene("A"); });
  EXPECT_EQ(savedField(), "FieldA");
  EXPECT_EQ(CommonStatus::loadLastFieldName(), "FieldA");
  EXPECT_EQ(SaveManager::secureLoadFloat("PlayerX", 0, SG_LEVEL_POSITION), 12.5f);

  // Walking into a field counts only from another one.
  after([] { SceneChanger::nextField("FieldB", 3, 4, CommonStatus::DIRECT_UP); });
  EXPECT_EQ(savedField(), "FieldA");
  after([] { SceneChanger::nextField("FieldA", 3, 4, CommonStatus::DIRECT_LEFT); });
  EXPECT_EQ(savedField(), "FieldA");
  EXPECT_EQ(CommonStatus::playerX, 3);
  // Both calls pass 3 and 4, so it is the direction that shows the second one was taken.
  EXPECT_EQ(CommonStatus::loadMapDirect(), CommonStatus::DIRECT_LEFT);
}

TEST_F(SceneChangerTest, OneSceneIsRememberedForTheWayBack) {
  enter("B");
  EXPECT_EQ(after([] { SceneChanger::goSceneAsBackable("A"); }), "A");
  EXPECT_EQ(after([] { SceneChanger::goSceneAsBackable("Bouken"); }), "Bouken");
  EXPECT_EQ(after(SceneChanger::backScene), "A");
  // The second way back stays in A: B was forgotten once A was remembered.
  EXPECT_EQ(after(SceneChanger::backScene), "A");
  EXPECT_EQ(after([] { SceneChanger::goSceneNoPositionSave("Bouken"); }), "Bouken");
  CommonStatus::setStoryMode(CommonStatus::StoryMode::Unknown);
  // Only the name Bouken depends on the story mode; B below is loaded as asked.
  EXPECT_EQ(after([] { SceneChanger::goSceneNoPositionSave("Bouken"); }), "Hosyu");
  EXPECT_EQ(after([] { SceneChanger::goSceneNoPositionSave("B"); }), "B");
}

TEST_F(SceneChangerTest, TheActionRunsOnceInTheNewScene) {
  enter("A");
  std::vector<std::string> scenes;
  SceneChanger::goScene("B", [&] { scenes.push_back(Scenes::active()); });
  // Steps beyond the first would show an action that runs again.
  for (int i = 0; i < 4; i++) World::step();
  EXPECT_EQ(scenes, std::vector<std::string>{"B"});
}

TEST_F(SceneChangerTest, OnlyOneCopySurvivesScenes) {
  enter("A");
  World::step();
  const auto first = World::find("Music_DontDestroyOnLoad");
  enter("B");
  World::step();
  EXPECT_TRUE(first);
  // The survivor has been renamed, while a fresh copy would still be called Music, so both names
  // are counted.
  EXPECT_EQ(World::findAll("Music_DontDestroyOnLoad").size() + World::findAll("Music").size(), 1u);
}

}  // namespace
