/*
 * Keeps a table of named full-screen effects, each with usual values and a piece of shader code,
 * and draws a picture through the one that a `ScreenPass` names. The shader is put together and
 * compiled at the first draw, then shared by all passes with that effect. Values set on a pass go
 * over the usual ones, both in `color` and in `draw`.
 */
#include "engine/draw/ScreenPass.h"

#include <GLES3/gl3.h>

#include <memory>

#include "engine/Json.h"
#include "engine/Log.h"
#include "engine/Time.h"

namespace engine {

static const Register<ScreenPass> registered;

namespace {

// Needs no vertex buffer: ids 0, 1 and 2 give the corners (0, 0), (2, 0) and (0, 2), hence
// positions (-1, -1), (3, -1) and (-1, 3). This one triangle covers the viewport, and `place` runs
// from 0 to 1 over the visible part.
constexpr const char* vertex = R"(
  out vec2 place;
  void main() {
    vec2 corner = vec2(float(gl_VertexID & 1), float(gl_VertexID >> 1)) * 2.0;
    place = corner;
    gl_Position = vec4(corner * 2.0 - 1.0, 0.0, 1.0);
  })";

constexpr const char* start = R"(
  uniform sampler2D source;
  uniform vec2 size;
  uniform float moment;
  in vec2 place;
  out vec4 result;
  vec3 picture(vec2 at) { return texture(source, at).rgb; }
  vec3 pixelAt(vec2 pixel) { return texelFetch(source, ivec2(pixel), 0).rgb; }
)";

// Pixel centres lie at halves, so the first pixel arrives as 0.5, which `pixelAt` cuts down to 0.
constexpr const char* end = "void main() { result = vec4(shade(place, place * size), 1.0); }";

// The lines are a whole number of pixels high and stay straight, so that they form no pattern of their own.
constexpr const char* oldTelevision = R"(
  vec2 p = at * 2.0 - 1.0;
  vec2 far = p * p;
  vec2 bent = p * (1.0 + curvature.r * far.yx);
  if (max(abs(bent.x), abs(bent.y)) > 1.0) return vec3(0.02, 0.02, 0.03);
  vec2 q = bent * 0.5 + 0.5;
  float high = max(floor(size.y / 400.0 + 0.5), 2.0);
  vec2 apart = vec2(split.r * 0.5 * high / size.x, 0.0);
  vec3 left = picture(q - apart), right = picture(q + apart);
  vec3 color = vec3(left.r, (left.g + right.g) * 0.5, right.b);
  float line = abs(fract((pixel.y - 0.5) / high) * 2.0 - 1.0);
  uvec2 grain = uvec2(pixel / high);
  uint n = grain.x * 1973u + grain.y * 9277u + uint(moment * 30.0) * 26699u;
  n = (n ^ (n >> 15u)) * 2246822519u;
  float snow = float((n >> 20u) & 255u) / 255.0 - 0.5;
  float light = (1.0 - scanlines.r * line) * (1.0 - corners.r * far.x * far.y) * (1.0 + scanlines.r * 0.4);
  return color * light + snow * noise.r;
)";

struct Effect {
  gl::Values values;
  std::string shade;
  // Empty until the effect is first drawn.
  std::unique_ptr<gl::Program> program;
};

std::map<std::string, Effect, std::less<>>& effects() {
  static auto& all = *[] {
    auto* made = new std::map<std::string, Effect, std::less<>>;
    const auto number = [](float v) { return Color{v, 0, 0, 0}; };
    (*made)["OldTelevision"] = {{{"curvature", number(0.06f)},
                                 {"scanlines", number(0.3f)},
                                 {"noise", number(0.07f)},
                                 {"split", number(1)},
                                 {"corners", number(0.5f)}},
                                oldTelevision,
                                nullptr};
    (*made)["Monochrome"] = {{{"amount", number(1)}, {"color", {}}},
                             "vec3 c = pixelAt(pixel);"
                             "return mix(c, dot(c, vec3(0.299, 0.587, 0.114)) * color.rgb, amount.r);",
                             nullptr};
    (*made)["AfterRender"] = {{{"color", {0, 0, 0, 1}}, {"fade", number(0)}, {"blend", number(0)}},
                              "vec3 c = pixelAt(pixel);"
                              "return mix(c, color.rgb * mix(vec3(1.0), c, blend.r), fade.r * color.a);",
                              nullptr};
    return made;
  }();
  return all;
}

}  // namespace

void ScreenPass::define(std::string effect, gl::Values values, std::string shade) {
  // Replaces an effect of the same name along with its compiled program, so the next draw compiles
  // the new code.
  effects()[std::move(effect)] = {std::move(values), std::move(shade), nullptr};
}

Color ScreenPass::color(std::string_view name) const {
  // For "OldTelevision", "noise" gives 0.07 until it is set on this pass; a name unknown to both
  // gives zeros.
  if (const auto own = values_.find(name); own != values_.end()) return own->second;
  const auto found = effects().find(effect);
  if (found == effects().end()) return {0, 0, 0, 0};
  const auto usual = found->second.values.find(name);
  return usual == found->second.values.end() ? Color{0, 0, 0, 0} : usual->second;
}

void ScreenPass::draw(unsigned texture, Vec2 pixels) const {
  auto found = effects().find(effect);
  if (found == effects().end()) {
    log::error("there is no effect {} for the screen", effect);
    // Stored under the unknown name, so that the error is logged once and later draws find an
    // effect that copies the picture unchanged.
    found = effects().emplace(effect, Effect{{}, "return picture(at);", nullptr}).first;
  }
  const auto compile = [](const std::string& name, const gl::Values& values, const std::string& shade) {
    return std::make_unique<gl::Program>(
        "of the effect " + name, vertex,
        start + gl::declared(values) + "vec3 shade(vec2 at, vec2 pixel) {" + shade + "}" + end);
  };
  Effect& e = found->second;
  if (!e.program) e.program = compile(effect, e.values, e.shade);
  // Code that does not compile is replaced by a plain copy, which is kept in its place.
  if (!e.program->isUsable()) e.program = compile(effect, {}, "return picture(at);");
  e.program->use();
  // The program is shared and its uniforms outlast a draw. Setting the usual values first wipes
  // out what another pass has set; the pass's own then go over them.
  e.program->set(e.values);
  e.program->set(values_);
  e.program->set("size", Color{pixels.x, pixels.y});
  // Wrapped at 1000 seconds, since a float that grew with the running time would become too coarse
  // for smooth movement. Effects see `moment` jump back to 0 there.
  e.program->set("moment", Color{float(std::fmod(Time::realNow(), 1000))});
  glBindTexture(GL_TEXTURE_2D, texture);
  glBindVertexArray(0);
  // The result replaces what is in the target and is not mixed with it.
  glDisable(GL_BLEND);
  glDrawArrays(GL_TRIANGLES, 0, 3);
}

void ScreenPass::describe(Description& d) {
  d.field("effect", &ScreenPass::effect);
  d.field("values", &ScreenPass::values_);
}

}  // namespace engine
