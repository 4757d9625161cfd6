/*
 * Checks scripts that change pictures, alpha and colours by stepping an empty world. author()
 * fills a script's fields while its object is inactive, and each() records a value after every
 * frame, so the expected lists are traces. The world runs at 30 frames a second, where authored
 * times are halved and speeds doubled, so the numbers given to the scripts differ from those in
 * the traces.
 */
#include "core/behaviours/ColorScripts.h"

#include "core/BehaviourTest.h"
#include "core/behaviours/SpriteAnimeScript.h"

namespace {

class ColorScriptsTest : public BehaviourTest {
protected:
  Ref<GameObject> thing = GameObject::make("thing");
  const std::vector<Sprite> pictures = {sprites::standIn("a"), sprites::standIn("b"), sprites::standIn("c")};
};

TEST_F(ColorScriptsTest, PicturesFollowEachOther) {
  const auto image = thing->add<Image>();
  const auto other = GameObject::make("other"), partner = GameObject::make("partner");
  image->sprite = pictures[2];
  const auto anime = author<SpriteAnimeScript>(thing, [&](auto& a) {
    a.componentType = SpriteAnimeScript::COMPONENT_TYPE_IMAGE;
    a.sprites = pictures;
    a.changeTime = 8;
    a.afterActiveObj = partner;
    a.activeOffObjSpriteIndexes = {1};
    a.activeOnObjSpriteIndexes = {2};
    a.endDestoryWithObj = {other};
  });
  // Adds 10 while the partner is off, so that one number holds both states: 11 is picture 1
  // without the partner.
  const auto shown = each(15, [&] {
    return int(std::find(pictures.begin(), pictures.end(), image->sprite) - pictures.begin()) +
           (partner->isActive() ? 0 : 10);
  });
  // The change time of 8 becomes 4. The first picture is seen in 4 samples and the others in 5, so
  // 4 + 5 + 5 = 14 pass before the 15th shows the loop starting again. By then `other` has been
  // destroyed.
  EXPECT_EQ(shown, (std::vector<int>{0, 0, 0, 0, 11, 11, 11, 11, 11, 2, 2, 2, 2, 2, 0}));
  EXPECT_FALSE(other);
  anime->ResetAndStop();
  steps(20);
  EXPECT_EQ(image->sprite, pictures[0]);
  anime->Play();
  steps(5);
  EXPECT_EQ(image->sprite, pictures[1]);
  // An image that has lost its picture isn't given a new one by updateSprite().
  image->sprite = {};
  anime->updateSprite(2);
  EXPECT_FALSE(image->sprite);
}

TEST_F(ColorScriptsTest, AnAnimationEndsOnItsLastPictureOrHidden) {
  for (const bool hides : {false, true}) {
    const auto image = thing->add<Image>();
    image->sprite = pictures[0];
    const auto anime = author<SpriteAnimeScript>(thing, [&](auto& a) {
      a.componentType = SpriteAnimeScript::COMPONENT_TYPE_IMAGE;
      a.sprites = pictures;
      a.NonLoop = true, a.EndSpriteHide = hides;
    });
    steps(9);
    // Hiding disables the image but leaves the last picture in it, and ResetSpriteIndex() enables
    // it again.
    EXPECT_EQ(image->sprite, pictures[2]);
    EXPECT_EQ(image->isEnabled(), !hides);
    EXPECT_EQ(anime->spriteIndexEnded, hides);
    anime->ResetSpriteIndex();
    EXPECT_TRUE(image->isEnabled());
    image->remove(), anime->remove();
    steps(1);
  }
}

TEST_F(ColorScriptsTest, AnimationPausesOffScreen) {
  const auto sprite = thing->add<SpriteRenderer>();
  sprite->sprite = pictures[0];
  const auto anime = author<SpriteAnimeScript>(thing, [&](auto& a) { a.sprites = pictures; });
  steps(4);
  // Nothing shows the sprite here, so it counts as off screen and the index stands still until the
  // script is told to run there too.
  EXPECT_EQ(anime->spriteIndex, 0);
  anime->isOutsideCameraActive = true;
  steps(1);
  EXPECT_EQ(anime->spriteIndex, 1);
}

TEST_F(ColorScriptsTest, BlinksFromHidden) {
  const auto image = thing->add<Image>();
  image->color = {0.5f, 0.5f, 0.5f};
  author<TenmetsuScript>(thing, [&](auto& t) { t.image = image, t.tenmetsuTime = 10; });
  std::string seen;
  for (const float alpha : each(13, [&] { return image->color.a; })) seen += alpha > 0 ? "#" : ".";
  // The time of 10 becomes 5: five visible samples, six hidden ones, then visible again.
  EXPECT_EQ(seen, "#####......##");
  EXPECT_EQ(image->color, (Color{0.5f, 0.5f, 0.5f}));
}

TEST_F(ColorScriptsTest, FadesOutInAndAgain) {
  using Floats = std::vector<float>;
  const struct {
    int mode;
    float alpha, speed;
    bool loops;
    Floats alphas;
  } cases[] = {{0, 1, 0.25f, false, {1, 0.5f, 0, 0, 0}},
               {0, 1, 0.25f, true, {1, 0.5f, 0, 1, 0.5f}},
               {1, 0, 0.25f, false, {1, 0.5f, 1, 1, 1}},
               {2, 0.3f, 0.25f, false, {1, 0.3f, 0.3f, 0.3f, 0.3f}}};
  for (const auto& [mode, alpha, speed, loops, alphas] : cases) {
    const auto object = GameObject::make("fading");
    // Held because in mode 1 the object is destroyed at the end of its fade, by the third sample,
    // while the image's alpha is still read.
    const auto image = hold(object->add<Image>().get());
    author<AlphaMinusScript>(object, [&](auto& a) {
      a.mode = mode, a.alpha = alpha, a.alphaSpd = speed, a.roop = loops, a.endDestroy = mode == 1;
      a.targetType = AlphaMinusScript::TARGET_TYPE_IMAGE;
      a.startBuffer = 2;
    });
    // The start buffer of 2 becomes one frame, so the first sample is still 1. The speed of 0.25
    // becomes 0.5: mode 0 goes on to 0.5 and 0, mode 1 climbs from its alpha of 0 to 0.5 and 1,
    // and mode 2 jumps to its alpha of 0.3.
    const auto seen = each(3, [&] { return image->color.a; });
    EXPECT_EQ(seen, Floats(alphas.begin(), alphas.begin() + 3)) << mode << loops;
    EXPECT_EQ(bool(object), mode != 1);
    if (object) {
      EXPECT_EQ(each(2, [&] { return image->color.a; }), Floats(alphas.begin() + 3, alphas.end())) << mode << loops;
    }
  }
}

TEST_F(ColorScriptsTest, ColoursInTurnAndAtRandom) {
  const auto sprite = thing->add<SpriteRenderer>();
  const auto cycle = author<SpriteRendererColorChangeScript>(thing, [&](auto& c) {
    c.colorChangeSr = sprite;
    c.colors = {{255, 0, 0, 255}, {0, 51.9f, 0, 255}};
  });
  steps(2);
  // Authored channels run from 0 to 255 and lose their fraction: 51.9 becomes 51, and 51 / 255 =
  // 0.2.
  EXPECT_EQ(sprite->color, (Color{0, 0.2f, 0, 1}));
  steps(1);
  EXPECT_EQ(sprite->color, (Color{1, 0, 0, 1}));
  // Has to go first, or it would go on recolouring the sprite that the random script sets.
  cycle->remove();

  const auto other = GameObject::make("other");
  other->add<SpriteRenderer>();
  const auto random =
      author<RandomColorScript>(thing, [&](auto& r) { r.minR = r.maxR = 128, r.groupObjects = {thing, other}; });
  EXPECT_EQ(random->r, 128);
  EXPECT_EQ(random->a, 255);
  EXPECT_EQ(sprite->color, other->get<SpriteRenderer>()->color);
  EXPECT_FLOAT_EQ(sprite->color.r, 128 / 255.0f);
}

}  // namespace
