#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/Math.h"

/// The few things that drawing needs from OpenGL ES 3.
namespace engine::gl {

/// True between the window's opening and its closing.
bool isReady();
void setReady(bool ready);

/// Named values of a shader; a number is the colour's red part.
using Values = std::map<std::string, Color, std::less<>>;
/// Their declarations in a shader, each a vec4.
std::string declared(const Values& values);

class Program {
public:
  /// Both texts without the version line. An error is logged, and the program is not usable.
  Program(const std::string& name, const std::string& vertex, const std::string& fragment);
  ~Program();
  Program(const Program&) = delete;

  bool isUsable() const { return id_ != 0; }
  void use() const;
  /// Names that the shader doesn't have are ignored.
  void set(std::string_view name, Color value) const;
  void set(std::string_view name, const Mat4& value) const;
  void set(const Values& values) const;

private:
  struct Uniform {
    int place;
    unsigned type;
  };
  unsigned id_ = 0;
  std::map<std::string, Uniform, std::less<>> uniforms_;
};

/// A picture that can be drawn into.
class Target {
public:
  Target(int width, int height);
  ~Target();
  Target(const Target&) = delete;

  const int width, height;
  unsigned texture() const { return texture_; }
  unsigned frame() const { return frame_; }

private:
  unsigned texture_ = 0, frame_ = 0;
};

unsigned makeTexture(int width, int height, const void* pixels);

}  // namespace engine::gl
