// Opens every scene and template. An error in the log fails these tests by itself.
#include <gtest/gtest.h>

#include <set>

#include "core/SceneChanger.h"
#include "core/look/Look.h"
#include "drive/Check.h"
#include "drive/LoggedErrors.h"
#include "drive/SetScene.h"
#include "drive/WorldJson.h"
#include "engine/Replacements.h"

namespace {

struct Size {
  int width, height;
};

void PrintTo(Size size, std::ostream* out) { *out << size.width << "x" << size.height; }

class EverythingOpens : public testing::TestWithParam<Size> {
protected:
  GameDriver driver{{.width = GetParam().width, .height = GetParam().height}};

  /// Draws it too, since some pictures are only made then.
  void expectSound(const std::string& name) {
    driver.frames(40);
    driver.draw();
    for (const std::string& fault : interfaceFaults()) ADD_FAILURE() << name << ": " << fault;
    if (const std::string errors = takeUnexpectedErrors(); !errors.empty()) ADD_FAILURE() << name << ":" << errors;
  }
};

TEST_P(EverythingOpens, Fields) {
  for (const std::string& scene : worldScenes()) {
    enterFieldAt(driver, scene, 0);
    expectSound(scene);
  }
}

TEST_P(EverythingOpens, Scenes) {
  enterFieldAt(driver, "Field00003", 0);
  // The gacha's journey shows its result scenes with results.
  const ExpectedError withoutResults("nothing has been drawn");
  for (const std::string& scene : definedScenes()) {
    SceneChanger::loadScene(scene);
    expectSound(scene);
  }
}

/// Without their scripts, which need the data of whoever opens them; the monkey sees them with it.
TEST_P(EverythingOpens, Templates) {
  // The scripts of these place their parts, or hide some of them.
  const std::set<std::string> arranged{"Battle/Toutyou",          "FieldCommon/KeyButtons",
                                       "FieldMenu/MenuItem",      "FieldPhoton/FieldPhotonMessageLog",
                                       "Keijiban/KeijibanRecord", "Timeline/TimelineFriendSyousaiPopup",
                                       "Yousu/YousuBox"};
  passStartUp(driver);
  replaceScene("Empty", [] { look::screen({}); });
  Scenes::load("Empty");
  driver.frames(2);
  for (const std::string& path : definedTemplates()) {
    // These can't have a parent. The fields and the start-up open them.
    if (path.ends_with("Base") || path.starts_with("KoukokuInit/")) continue;
    const auto holder = GameObject::make("Holder", World::find("Boad"));
    holder->setActive(false);
    const auto root = Templates::create(path, holder);
    if (!root->getAllBelow<Text>().empty() && !arranged.contains(path)) {
      for (const auto& script : root->getAllBelow<OrvithMonoBehaviour>()) script->remove();
      driver.frames(1);
      holder->setActive(true);
      expectSound(path);
    }
    holder->destroy();
  }
}

INSTANTIATE_TEST_SUITE_P(Phone, EverythingOpens, testing::Values(Size{540, 960}, Size{1080, 2340}));

}  // namespace
