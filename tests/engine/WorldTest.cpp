/*
 * Pins down when objects, components, scenes and templates come to life, can be found and go away.
 * Most tests build a few objects, call World::step() for one frame and compare taken(), the lines
 * that Recorder handlers wrote since the last call. Much takes effect at once, such as activation
 * or being hidden from World::find, while scene loads and the final removal of destroyed objects
 * wait for a step. Each test begins with World::reset(), because the world is shared by all of
 * them.
 */
#include <gtest/gtest.h>

#include "Recorder.h"
#include "drive/LoggedErrors.h"

namespace {

class WorldTest : public testing::Test {
protected:
  void SetUp() override { World::reset(), taken(); }
};

Ref<GameObject> recorder(const std::string& name, const Ref<GameObject>& parent = {}) {
  auto object = GameObject::make(name, parent);
  object->add<Recorder>();
  return object;
}

// Creation is reported as soon as the component is added, while activation and start wait for the
// first step.
TEST_F(WorldTest, HandlersRunInTheOrderOfAnObjectsLife) {
  auto a = recorder("a");
  EXPECT_EQ(taken(), (Lines{"a created"}));
  World::step();
  EXPECT_EQ(taken(), (Lines{"a activated", "a started", "a tick", "a frame", "a late"}));
  a->setActive(false);
  a->setActive(true);
  // Switching off and on between frames runs both handlers at once, and "started" doesn't come a
  // second time.
  EXPECT_EQ(taken(), (Lines{"a deactivated", "a activated"}));
  a->destroy();
  // A second call changes nothing: "destroyed" appears once below.
  a->destroy();
  // Until the step ends the reference still holds and the object gets its last tick, frame and
  // late calls, but searches no longer find it.
  EXPECT_TRUE(a);
  EXPECT_FALSE(World::find("a"));
  World::step();
  EXPECT_EQ(taken(), (Lines{"a tick", "a frame", "a late", "a deactivated", "a destroyed"}));
  EXPECT_FALSE(a);
  EXPECT_THROW(a->name(), MissingReference);
}

TEST_F(WorldTest, InactiveObjectsWaitForTheirFirstActivation) {
  auto box = GameObject::make("box");
  box->setActive(false);
  auto a = recorder("a", box);
  a->get<Recorder>()->number = 5;
  World::step();
  // An object below an inactive parent isn't even reported as created. That comes when the parent
  // is switched on, and the start with the next step.
  EXPECT_EQ(taken(), Lines{});
  box->setActive(true);
  EXPECT_EQ(taken(), (Lines{"a created"}));
  World::step();
  EXPECT_EQ(taken().at(1), "a started");
}

TEST_F(WorldTest, ScenesAreCompleteBeforeTheirHandlersRun) {
  const ExpectedError expected("no such scene");
  class Reader : public Component {
  public:
    // Looks for an object that the scene makes after this one, so it works only if handlers wait
    // until the whole scene is built, label included.
    void created() override { Recorder::lines.push_back("sees " + World::find("late")->get<Recorder>()->label); }
  };
  Scenes::define("WorldTest", [] {
    GameObject::make("reader")->add<Reader>();
    recorder("late")->get<Recorder>()->label = "value";
  });
  GameObject::make("old");
  auto keeps = GameObject::make("keeps");
  keeps->surviveScenes();
  Scenes::load("no such scene");
  Scenes::load("WorldTest");
  // Asked for twice before a step, the scene still comes up once, as the single set of lines below
  // shows. The old objects stay until that step.
  Scenes::load("WorldTest");
  EXPECT_TRUE(World::find("old"));
  World::step();
  EXPECT_EQ(taken(), (Lines{"sees value", "late created", "late activated", "late started"}));
  EXPECT_FALSE(World::find("old"));
  EXPECT_TRUE(World::find("keeps"));
  EXPECT_EQ(Scenes::active(), "WorldTest");
}

TEST_F(WorldTest, AResetForgetsTheScenes) {
  Scenes::define("Old", [] { GameObject::make("thing"); });
  Scenes::load("Old");
  World::step();
  // This load is still waiting when the world is reset, and the reset has to drop it.
  Scenes::load("Old");
  World::reset();
  EXPECT_EQ(Scenes::active(), "");
  EXPECT_TRUE(Scenes::loaded().empty());
  World::step();
  EXPECT_FALSE(World::find("thing")) << "a load that was still to come";
}

TEST_F(WorldTest, AnErrorInAHandlerIsLoggedOnceAndTheFrameGoesOn) {
  const ExpectedError expected("bad.Broken in frame");
  class Broken : public Component {
  public:
    // Stays empty, so the call through it throws in every frame.
    Ref<GameObject> nothing;
    void frame() override { nothing->destroy(); }
  };
  std::vector<std::string> log;
  auto end = log::listen([&](log::Level, const std::string& text) { log.push_back(text); });
  GameObject::make("bad")->add<Broken>();
  // Made after the broken object, so its lines show that the frame went on past the error.
  recorder("good");
  World::step();
  taken();
  World::step();
  end();
  EXPECT_EQ(taken(), (Lines{"good tick", "good frame", "good late"}));
  // The listener was there for both steps, and both raised the error, but it was logged only the
  // first time.
  ASSERT_EQ(log.size(), 1u);
  EXPECT_NE(log[0].find("bad.Broken in frame"), std::string::npos) << log[0];
}

TEST_F(WorldTest, FindsByNameInCreationOrderAndIgnoresInactiveAndDying) {
  auto first = GameObject::make("x"), second = GameObject::make("x"), third = GameObject::make("y");
  EXPECT_EQ(World::find("x"), first);
  first->setActive(false);
  EXPECT_EQ(World::find("x"), second);
  second->destroy();
  auto again = GameObject::make("x");
  EXPECT_EQ(World::find("x"), again);
  third->setName("x");  // created before `again`
  EXPECT_EQ(World::find("x"), third);
  EXPECT_FALSE(World::find("y"));
}

TEST_F(WorldTest, TheTreeIsReadDepthFirstAndByPath) {
  const ExpectedError expected("below itself");
  // Declarators are initialised from left to right, so a and b can serve as parents further along
  // the same statement.
  auto a = GameObject::make("a"), b = GameObject::make("b", a), c = GameObject::make("c", b),
       d = GameObject::make("d", a);
  c->setActive(false);
  std::string names;
  for (const auto& object : a->descendants()) names += object->name();
  // c is listed although it is inactive; only its own branch of the tree decides its place.
  EXPECT_EQ(names, "bcd");
  EXPECT_EQ(a->child("b/c"), c);
  EXPECT_FALSE(a->child("c"));
  b->moveToLast();
  EXPECT_EQ(a->children().back(), b);
  d->setParent(c);
  EXPECT_FALSE(d->isActiveInTree());
  a->setParent(c);  // refused: it would leave the tree
  EXPECT_EQ(a->parent(), nullptr);
}

TEST_F(WorldTest, ADestroyedObjectsChildrenStayUsableInTheFrame) {
  const auto window = GameObject::make("window"), row = GameObject::make("row", window);
  GameObject::make("text", row)->add<Recorder>();
  row->destroy();
  // A living parent no longer shows a destroyed child. Once window is dying too, the path through
  // row works again, so code in the same frame can still reach the text.
  EXPECT_FALSE(window->child("row"));
  window->destroy();
  EXPECT_TRUE(window->child("row/text"));
  EXPECT_TRUE(row->getBelow<Recorder>());
  EXPECT_EQ(window->descendants().size(), 2u);
  EXPECT_FALSE(World::find("text"));
}

TEST_F(WorldTest, ReparentingCanKeepTheWorldPosition) {
  auto outer = GameObject::make("outer"), inner = GameObject::make("inner");
  outer->setPosition({10, 0, 0});
  outer->setAngle(90);
  outer->setScale({2, 2, 1});
  inner->setPosition({12, 4, 1});
  // The true asks for the world position to be kept, so the local one is worked out anew. The
  // offset (2, 4) turned back by 90 degrees is (4, -2), and halved for the scale it is (2, -1).
  // The angle is 0 - 90, given as 270.
  inner->setParent(outer, true);
  EXPECT_NEAR(inner->worldPosition().x, 12, 1e-4);
  EXPECT_NEAR(inner->position().x, 2, 1e-4);
  EXPECT_NEAR(inner->position().y, -1, 1e-4);
  EXPECT_NEAR(inner->angle(), 270, 1e-2);
  outer->setPosition({0, 0, 0});
  // From here the child follows its parent: moved back by 10, its world x goes from 12 to 2.
  EXPECT_NEAR(inner->worldPosition().x, 2, 1e-4);
  inner->setRotation({0, 0, 0, 0});
  // A quaternion of zeros describes no rotation and is replaced by the identity.
  EXPECT_EQ(inner->rotation(), Quat{});
}

TEST_F(WorldTest, CopiesPointIntoThemselvesAndKeepOutsideReferences) {
  auto outside = GameObject::make("outside"), root = recorder("root"), child = recorder("child", root);
  root->get<Recorder>()->other = child;
  child->get<Recorder>()->other = outside;
  root->get<Recorder>()->number = 7;
  auto copy = root->copy();
  EXPECT_EQ(copy->get<Recorder>()->number, 7);
  // A reference to something inside the copied tree is turned to its counterpart in the copy; one
  // that leads outside is left as it is.
  EXPECT_EQ(copy->get<Recorder>()->other, copy->child("child"));
  EXPECT_EQ(copy->child("child")->get<Recorder>()->other, outside);
}

TEST_F(WorldTest, OperationsAreCalledByName) {
  const ExpectedError expected("a.Recorder in count");
  auto a = recorder("a")->get<Recorder>();
  taken();
  EXPECT_TRUE(a->call("note", std::string("hello")));
  EXPECT_TRUE(a->call("count", 3.0));
  // The result only tells whether an operation of that name exists, so a wrong argument still
  // gives true. The number stays 3.
  EXPECT_TRUE(a->call("count", std::string("no number")));  // logged
  EXPECT_FALSE(a->call("unknown"));
  EXPECT_EQ(taken(), (Lines{"a hello"}));
  EXPECT_EQ(a->number, 3);
}

TEST_F(WorldTest, TemplatesAreMadeByPathOrLeaveNothing) {
  const ExpectedError expected("template Test/");
  Templates::define("Test/箱", [](GameObject& root) {
    root.setScale({2, 2, 2});
    recorder("inside", root);
  });
  auto parent = GameObject::make("parent");
  parent->setPosition({5, 0, 0});
  auto made = Templates::create("Test/箱", parent, {1, 1, 0});
  EXPECT_EQ(made->name(), "箱");
  // The position passed is in world space: 1 - 5 = -4 below the parent at x = 5.
  EXPECT_EQ(made->position().x, -4);
  EXPECT_EQ(taken(), (Lines{"inside created"}));
  const size_t count = World::count();
  EXPECT_FALSE(Templates::create("Test/none", parent));
  EXPECT_FALSE(Templates::create("Test/箱", Ref<GameObject>()));
  // Neither an unknown path nor an empty parent may leave a half made object behind.
  EXPECT_EQ(World::count(), count);
  EXPECT_TRUE(Templates::example("Test/箱")->child("inside"));
  // The example can be looked into, but its handlers haven't run.
  EXPECT_EQ(taken(), Lines{});
}

TEST_F(WorldTest, ComponentsAreFoundBySubclassAndRemovedAlone) {
  class Special : public Recorder {};
  auto a = GameObject::make("a");
  auto special = a->add<Special>();
  EXPECT_EQ(World::all<Recorder>().size(), 1u);
  EXPECT_EQ(a->get<Recorder>(), special);
  special->remove();
  // The component is gone for searches at once, while the reference to it lasts until the step.
  EXPECT_FALSE(a->get<Recorder>());
  World::step();
  EXPECT_FALSE(special);
  EXPECT_TRUE(a->components().empty());
}

TEST_F(WorldTest, ASecondSceneTemplateOrComponentOfOneNameIsRefused) {
  Scenes::define("Twin", [] {});
  EXPECT_THROW(Scenes::define("Twin", [] {}), std::logic_error);
  Templates::define("Twin", [](GameObject&) {});
  EXPECT_THROW(Templates::define("Twin", [](GameObject&) {}), std::logic_error);
  const ComponentType& first = typeOf<Recorder>();
  Components::add(first);
  // Adding the known type passes; the same name with another type id, here that of int, throws.
  EXPECT_THROW(Components::add({first.name, typeid(int), 0, nullptr, nullptr}), std::logic_error);
}

}  // namespace
