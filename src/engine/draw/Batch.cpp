/*
 * Collects quads as four corners each and groups neighbours that share a texture, a program and
 * its values into runs. Drawing uploads all corners at once and makes one call per run, in the
 * order of adding. A material is shader text under a name, compiled when it is first looked up,
 * which needs the graphics context.
 */
#include "engine/draw/Batch.h"

#include <GLES3/gl3.h>

#include <memory>

#include "engine/Log.h"

namespace engine {

// The pointer holds only until the next call, since the resize can move all corners.
Batch::Corner* Batch::add(const Texture* texture) {
  const Run* last = runs_.empty() ? nullptr : &runs_.back();
  const bool goesOn = last && last->program == program_ && last->values == values_ &&
                      (texture ? last->texture == texture : atlas::hasWhite(last->texture));
  // The count is taken before the resize, so it is the index of the quad being added: the fourth
  // quad starts its run at 3.
  if (!goesOn) runs_.push_back({texture ? texture : atlas::any(), program_, values_, pieces()});
  corners_.resize(corners_.size() + 4);
  return &corners_[corners_.size() - 4];
}

void Batch::setMaterial(const std::string& name, const gl::Values& values) {
  program_ = name.empty() ? nullptr : materials::find(name);
  values_ = materials::completed(name, values);
}

namespace {

/// The vertex buffer, and the indices of two triangles for each quad.
struct Buffers {
  unsigned layout = 0, corners = 0, indices = 0;
  size_t indexed = 0;

  // The index buffer's binding belongs to the vertex array, so it comes back with the layout; the
  // corner buffer's does not, and bind() has to set it again.
  Buffers() {
    glGenVertexArrays(1, &layout);
    glBindVertexArray(layout);
    glGenBuffers(1, &corners);
    glGenBuffers(1, &indices);
    glBindBuffer(GL_ARRAY_BUFFER, corners);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices);
    using Corner = Batch::Corner;
    const auto field = [](unsigned place, int parts, GLenum type, size_t offset) {
      glEnableVertexAttribArray(place);
      // Types other than float are normalised: 65535 arrives as 1, and the vertex shader's factor
      // of 8 makes it `brightest`.
      glVertexAttribPointer(place, parts, type, type != GL_FLOAT, sizeof(Corner), reinterpret_cast<void*>(offset));
    };
    field(0, 3, GL_FLOAT, offsetof(Corner, x));
    field(1, 2, GL_FLOAT, offsetof(Corner, u));
    field(2, 4, GL_UNSIGNED_SHORT, offsetof(Corner, r));
    field(3, 2, GL_FLOAT, offsetof(Corner, across));
  }

  void bind(size_t pieces) {
    glBindVertexArray(layout);
    glBindBuffer(GL_ARRAY_BUFFER, corners);
    if (pieces <= indexed) return;
    // Grows to twice the need, so that a slowly growing batch seldom uploads again: 5000 quads
    // make room for 10000. Quad 1 gets the indices 4, 5, 6, 4, 6, 7.
    indexed = std::max<size_t>(pieces * 2, 4096);
    std::vector<uint32_t> all;
    all.reserve(indexed * 6);
    for (uint32_t i = 0; i < indexed; i++)
      for (const uint32_t corner : {0, 1, 2, 0, 2, 3}) all.push_back(i * 4 + corner);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, long(all.size() * sizeof(uint32_t)), all.data(), GL_STATIC_DRAW);
  }
};

}  // namespace

void Batch::draw(const Mat4& view) const {
  if (corners_.empty()) return;
  static Buffers& buffers = *new Buffers;
  buffers.bind(pieces());
  glBufferData(GL_ARRAY_BUFFER, long(corners_.size() * sizeof(Corner)), corners_.data(), GL_STREAM_DRAW);
  glEnable(GL_BLEND);
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  const gl::Program* used = nullptr;
  for (size_t i = 0; i < runs_.size(); i++) {
    const Run& run = runs_[i];
    const gl::Program* program = run.program ? run.program : materials::find("");
    if (program != used) {
      program->use();
      program->set("view", view);
      used = program;
    }
    program->set(run.values);
    program->set("pixel", Color{1 / float(run.texture->width), 1 / float(run.texture->height)});
    glBindTexture(GL_TEXTURE_2D, run.texture->id);
    // Runs have no length of their own. With 5 quads and runs from 0 and 3, the second draws 12
    // indices from byte 72.
    const size_t end = i + 1 < runs_.size() ? runs_[i + 1].first : pieces();
    glDrawElements(GL_TRIANGLES, int(end - run.first) * 6, GL_UNSIGNED_INT,
                   reinterpret_cast<void*>(run.first * 6 * sizeof(uint32_t)));
  }
}

void Batch::clear() {
  corners_.clear();
  runs_.clear();
}

namespace materials {
namespace {

constexpr const char* vertex = R"(
  uniform mat4 view;
  layout(location = 0) in vec3 position;
  layout(location = 1) in vec2 texel;
  layout(location = 2) in vec4 packedTint;
  layout(location = 3) in vec2 magnified;
  out vec2 place;
  out vec4 tint;
  out vec2 scale;
  void main() {
    gl_Position = view * vec4(position, 1.0);
    place = texel;
    tint = packedTint * 8.0;
    scale = magnified;
  })";

// Pixel art: one screen pixel of blending at the edges of the picture's pixels, flat colour between them.
constexpr const char* fragmentStart = R"(
  uniform sampler2D picture;
  uniform vec2 pixel;
  in vec2 place;
  in vec4 tint;
  in vec2 scale;
  out vec4 result;
)";
// With a scale of 4, a place of 2.1 becomes 2.4, near the edge at 2, but 2.3 is clamped to 2.5,
// the middle of its pixel. With a scale of 1 the place stays as it is.
constexpr const char* fragmentEnd = R"(
  void main() {
    vec2 edge = floor(place + 0.5);
    vec2 even = edge + clamp((place - edge) * scale, -0.5, 0.5);
    result = shade(texture(picture, even * pixel) * tint, place);
  })";

struct Material {
  gl::Values values;
  std::string shade;
  std::unique_ptr<gl::Program> program;
};

std::map<std::string, Material>& all() {
  static auto& list = *new std::map<std::string, Material>;
  if (list.empty()) {
    list[""].shade = "return color;";
    // For large shapes without a picture: in software drawing, reading the texture is most of what they cost.
    list["Untextured"].shade = "return tint;";
  }
  return list;
}

}  // namespace

void define(std::string name, gl::Values values, std::string shade) {
  all()[std::move(name)] = {std::move(values), std::move(shade), nullptr};
}

gl::Values completed(const std::string& name, gl::Values values) {
  if (name.empty()) return {};
  const auto found = all().find(name);
  // insert() keeps what is already there, so given values win over the defaults.
  if (found != all().end()) values.insert(found->second.values.begin(), found->second.values.end());
  return values;
}

const gl::Program* find(const std::string& name) {
  auto found = all().find(name);
  if (found == all().end()) {
    log::error("there is no material {}", name);
    // Adding the unknown name means that its error is logged once and not with every lookup.
    found = all().emplace(name, Material{{}, "return color;", nullptr}).first;
  }
  Material& m = found->second;
  if (!m.program)
    m.program = std::make_unique<gl::Program>(
        "of the material " + name, vertex,
        fragmentStart + gl::declared(m.values) + "vec4 shade(vec4 color, vec2 place) {" + m.shade + "}" + fragmentEnd);
  // The usual program is returned even when unusable, as looking it up again here would never end.
  return m.program->isUsable() || name.empty() ? m.program.get() : find("");
}

}  // namespace materials
}  // namespace engine
