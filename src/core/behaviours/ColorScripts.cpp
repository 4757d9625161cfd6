#include "core/behaviours/ColorScripts.h"

#include "core/CommonFunc.h"
#include "engine/Json.h"
#include "engine/Numbers.h"

static const Register<TenmetsuScript> tenmetsu;
static const Register<AlphaMinusScript> alphaMinus;
static const Register<SpriteRendererColorChangeScript> colorChange;
static const Register<RandomColorScript> randomColor;

using CommonFunc::castSpd, CommonFunc::castTime;

void TenmetsuScript::started() {
  tenmetsuTime = castTime(tenmetsuTime);
  if (text) baseColor = text->color;
  if (image) baseColor = image->color;
}

void TenmetsuScript::frame() {
  if (tenmetsuTimeCnt < tenmetsuTime) {
    tenmetsuTimeCnt++;
    return;
  }
  tenmetsuTimeCnt = 0;
  const Color color = visibleNow ? baseColor : Color{0, 0, 0, 0};
  if (text) text->color = color;
  if (image) image->color = color;
  visibleNow = !visibleNow;
}

void TenmetsuScript::describe(Description& d) {
  d.field("image", &TenmetsuScript::image);
  d.field("text", &TenmetsuScript::text);
  d.field("tenmetsuTime", &TenmetsuScript::tenmetsuTime);
}

Color* AlphaMinusScript::target() const {
  const auto colorOf = [](const auto& part) { return part ? &part->color : nullptr; };
  switch (targetType) {
    case TARGET_TYPE_TEXT:
      return colorOf(get<Text>());
    case TARGET_TYPE_IMAGE:
      return colorOf(get<Image>());
    case TARGET_TYPE_SPRITE:
      return colorOf(get<SpriteRenderer>());
    default:
      return nullptr;
  }
}

void AlphaMinusScript::setColor(float a) {
  Color* color = target();
  if (!color) return;
  r = color->r;
  g = color->g;
  b = color->b;
  color->a = a;
}

void AlphaMinusScript::started() {
  startBuffer = castTime(startBuffer);
  alphaSpd = castSpd(alphaSpd);
  roopInitAlpha = alpha;
  if (endAlpha == 0) endAlpha = 1;
  if (startBufferInvisible) setColor(0);
}

void AlphaMinusScript::frame() {
  if (endFlg) return;
  if (startBufferCnt < startBuffer) {
    startBufferCnt++;
    return;
  }
  if (mode == MODE_INVISIBLE) {
    alpha -= alphaSpd;
    if (alpha < 0) end(0);
  } else if (mode == MODE_VISIBLE) {
    alpha += alphaSpd;
    if (alpha >= endAlpha) end(endAlpha);
  }
  setColor(alpha);
}

void AlphaMinusScript::end(float last) {
  alpha = roop ? roopInitAlpha : last;
  endFlg = !roop;
  if (endFlg && endDestroy) object().destroy();
}

void AlphaMinusScript::describe(Description& d) {
  d.field("mode", &AlphaMinusScript::mode);
  d.field("targetType", &AlphaMinusScript::targetType);
  d.field("alpha", &AlphaMinusScript::alpha);
  d.field("endAlpha", &AlphaMinusScript::endAlpha);
  d.field("alphaSpd", &AlphaMinusScript::alphaSpd);
  d.field("startBuffer", &AlphaMinusScript::startBuffer);
  d.field("startBufferInvisible", &AlphaMinusScript::startBufferInvisible);
  d.field("roop", &AlphaMinusScript::roop);
  d.field("endDestroy", &AlphaMinusScript::endDestroy);
}

void SpriteRendererColorChangeScript::frame() {
  if (++colorChangeFrameSpanCnt < colorChangeFrameSpan || colors.empty()) return;
  colorChangeFrameSpanCnt = 0;
  if (colorsIndex >= int(colors.size())) colorsIndex = 0;
  const auto [r, g, b, a] = colors.at(size_t(colorsIndex));
  colorChangeSr->color = CommonFunc::getFloatColorFor255(int(r), int(g), int(b), int(a));
  colorsIndex++;
}

void SpriteRendererColorChangeScript::describe(Description& d) {
  d.field("colorChangeSr", &SpriteRendererColorChangeScript::colorChangeSr);
  d.field("colors", &SpriteRendererColorChangeScript::colors);
  d.field("colorChangeFrameSpan", &SpriteRendererColorChangeScript::colorChangeFrameSpan);
}

void RandomColorScript::created() {
  r = random::range(minR, maxR);
  g = random::range(minG, maxG);
  b = random::range(minB, maxB);
  a = random::range(minA, maxA);
  if (groupObjects.empty()) return applyColor(object());
  for (const auto& one : groupObjects) applyColor(one);
}

void RandomColorScript::applyColor(const Ref<GameObject>& target) {
  sr = target->get<SpriteRenderer>();
  if (sr) sr->color = CommonFunc::getFloatColorFor255(r, g, b, a);
}

void RandomColorScript::describe(Description& d) {
  d.field("minR", &RandomColorScript::minR);
  d.field("maxR", &RandomColorScript::maxR);
  d.field("minG", &RandomColorScript::minG);
  d.field("maxG", &RandomColorScript::maxG);
  d.field("minB", &RandomColorScript::minB);
  d.field("maxB", &RandomColorScript::maxB);
  d.field("minA", &RandomColorScript::minA);
  d.field("maxA", &RandomColorScript::maxA);
  d.field("groupObjects", &RandomColorScript::groupObjects);
}
