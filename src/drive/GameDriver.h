#pragma once

#include <filesystem>
#include <map>
#include <memory>
#include <set>
#include <stdexcept>
#include <string>

#include "engine/Engine.h"
#include "game/Game.h"

/// A step that failed: what was asked, and what was found instead.
struct DriveError : std::runtime_error {
  using std::runtime_error::runtime_error;
};

/// A new, empty one; the caller removes it.
std::filesystem::path makeTemporaryFolder();

/// Runs the whole game in this process, without a window and at full speed, through the real input path. For tests and
/// for `drive`.
class GameDriver {
public:
  struct Options {
    std::filesystem::path data{};  // empty: a new folder, removed at the end
    int width = 540, height = 960;
    std::string service{};  // an external service's address
    std::string firstScene = "RezodeInit";
  };
  explicit GameDriver(Options options);
  GameDriver() : GameDriver(Options()) {}
  ~GameDriver();

  void frames(int count);
  static constexpr int patience = 3600;
  void untilScene(const std::string& name, int frames = patience);
  void untilObject(const std::string& name, int frames = patience);
  void untilGone(const std::string& name, int frames = patience);
  void untilText(const std::string& text, int frames = patience);

  /// A tap on the middle of the `index`th active object of that name, counted from 1.
  void press(const std::string& name, int index = 1) { hold(name, 2, index); }
  void hold(const std::string& name, int frames, int index = 1);
  // Canvas units.
  void touch(Vec2 point, int frames = 2) { drag(point, point, frames); }
  void drag(Vec2 from, Vec2 to, int frames);
  /// Pushes the joystick that is on the screen; 1 is as far as it goes.
  void stick(Vec2 way, int frames);
  void type(const std::string& name, const std::string& text);
  void key(const std::string& name, int frames = 2);
  // These take no time, and hold until they are undone or the game ends.
  void keyDown(const std::string& name);
  void keyUp(const std::string& name);
  /// A further finger, on the middle of an object.
  void fingerDown(const std::string& name);
  void fingerUp(const std::string& name);

  /// Is that part of any visible text?
  bool shows(const std::string& text) const;
  /// What an object and those below it show.
  std::string text(const std::string& name) const;
  /// The active objects, one a line, with what they show.
  std::string tree(const std::string& name = "") const;
  std::string status() const;
  /// Frames are not drawn otherwise.
  void draw();
  void shot(const std::filesystem::path& file);

private:
  void until(const std::string& what, int frames, const std::function<bool()>& holds);
  Ref<GameObject> find(const std::string& name, int index) const;
  Ref<GameObject> findAtRest(const std::string& name, int index) const;

  struct HeldFinger {
    int id;
    Vec2 point;
  };
  std::map<std::string, HeldFinger> heldFingers_;
  std::set<std::string> heldKeys_;
  int lastFinger_ = 0;
  std::filesystem::path ownData_;
  std::unique_ptr<Game> game_;
};
