/*
 * Wraps the shader programs, textures and framebuffers of OpenGL ES 3. A Program compiles and
 * links its two shaders, then records the location and type of its uniforms, so that set can later
 * turn a Color into the right kind of value. Those values go to whichever program is current, so
 * use must come before set. A shared flag tells the destructors whether there is still a context
 * to delete from.
 */
#include "engine/draw/Gl.h"

#include <GLES3/gl3.h>

#include "engine/Log.h"

namespace engine::gl {
namespace {

bool open = false;

unsigned compile(const std::string& name, GLenum kind, const std::string& text) {
  const std::string whole = "#version 300 es\nprecision highp float;\nprecision highp int;\n" + text;
  const char* source = whole.c_str();
  const unsigned shader = glCreateShader(kind);
  glShaderSource(shader, 1, &source, nullptr);
  glCompileShader(shader);
  GLint ok = 0;
  glGetShaderiv(shader, GL_COMPILE_STATUS, &ok);
  if (ok) return shader;
  char why[500] = "";
  glGetShaderInfoLog(shader, sizeof why, nullptr, why);
  std::string line = why;
  std::replace(line.begin(), line.end(), '\n', ' ');
  log::error("the shader {} is broken: {}", name, line);
  glDeleteShader(shader);
  return 0;
}

}  // namespace

bool isReady() { return open; }
void setReady(bool ready) { open = ready; }

std::string declared(const Values& values) {
  std::string text;
  for (const auto& [name, value] : values) text += "uniform vec4 " + name + ";\n";
  return text;
}

Program::Program(const std::string& name, const std::string& vertex, const std::string& fragment) {
  const unsigned parts[] = {compile(name, GL_VERTEX_SHADER, vertex), compile(name, GL_FRAGMENT_SHADER, fragment)};
  GLint ok = parts[0] && parts[1];
  if (ok) {
    id_ = glCreateProgram();
    for (const unsigned part : parts) glAttachShader(id_, part);
    glLinkProgram(id_);
    glGetProgramiv(id_, GL_LINK_STATUS, &ok);
    if (!ok) {
      log::error("the shader {} can't be linked", name);
      // With id_ back at 0, isUsable is false and the destructor has nothing to delete.
      glDeleteProgram(std::exchange(id_, 0));
    }
  }
  // Shaders attached to a program live on until it is deleted, and a 0 is ignored, so this fits
  // both outcomes.
  for (const unsigned part : parts) glDeleteShader(part);
  if (!id_) return;
  GLint count = 0;
  glGetProgramiv(id_, GL_ACTIVE_UNIFORMS, &count);
  for (GLint i = 0; i < count; i++) {
    char uniform[100] = "";
    GLint size = 0;
    GLenum type = 0;
    glGetActiveUniform(id_, GLuint(i), sizeof uniform, nullptr, &size, &type, uniform);
    uniforms_[uniform] = {glGetUniformLocation(id_, uniform), type};
  }
}

Program::~Program() {
  if (id_ && open) glDeleteProgram(id_);
}

void Program::use() const { glUseProgram(id_); }

void Program::set(std::string_view name, Color v) const {
  const auto found = uniforms_.find(name);
  if (found == uniforms_.end()) return;
  const int place = found->second.place;
  switch (found->second.type) {
    case GL_FLOAT:
      glUniform1f(place, v.r);
      break;
    case GL_FLOAT_VEC2:
      glUniform2f(place, v.r, v.g);
      break;
    case GL_FLOAT_VEC3:
      glUniform3f(place, v.r, v.g, v.b);
      break;
    case GL_FLOAT_VEC4:
      glUniform4f(place, v.r, v.g, v.b, v.a);
      break;
    // Samplers and integers take the red part as a whole number: 2.0 selects texture unit 2.
    default:
      glUniform1i(place, int(v.r));
      break;
  }
}

void Program::set(std::string_view name, const Mat4& value) const {
  const auto found = uniforms_.find(name);
  if (found != uniforms_.end()) glUniformMatrix4fv(found->second.place, 1, GL_FALSE, value.m);
}

void Program::set(const Values& values) const {
  for (const auto& [name, value] : values) set(name, value);
}

unsigned makeTexture(int width, int height, const void* pixels) {
  unsigned texture = 0;
  glGenTextures(1, &texture);
  glBindTexture(GL_TEXTURE_2D, texture);
  glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
  // The default minifying filter needs mipmaps; with level 0 alone, the texture would be
  // incomplete.
  for (const GLenum filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
    glTexParameteri(GL_TEXTURE_2D, filter, GL_LINEAR);
  for (const GLenum edge : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
    glTexParameteri(GL_TEXTURE_2D, edge, GL_CLAMP_TO_EDGE);
  return texture;
}

// Null pixels reserve storage without filling it. The new framebuffer stays bound, so the caller
// has to bind the one it wants next.
Target::Target(int w, int h) : width(w), height(h), texture_(makeTexture(w, h, nullptr)) {
  glGenFramebuffers(1, &frame_);
  glBindFramebuffer(GL_FRAMEBUFFER, frame_);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture_, 0);
}

Target::~Target() {
  if (!open) return;
  glDeleteFramebuffers(1, &frame_);
  glDeleteTextures(1, &texture_);
}

}  // namespace engine::gl
