/*
 * Steers the running game by name: a name is looked up among the active objects, turned into a
 * point on the canvas, and touched there through queued input events. Nothing takes effect until
 * App::step runs a frame, so the steps here mix events with frames and wait a limited number of
 * them. What can't be done ends in a DriveError that names the obstacle or lists what is on the
 * screen. The data folders are global, set before the game is built and reset after it is
 * destroyed.
 */
#include "drive/GameDriver.h"

#include <SDL.h>
#include <unistd.h>

#include "core/look/NeedsReading.h"
#include "drive/InputEvents.h"
#include "drive/Status.h"
#include "engine/Strings.h"
#include "engine/device/DataFolder.h"
#include "engine/device/Device.h"
#include "engine/device/Identity.h"
#include "engine/device/Settings.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Text.h"
#include "engine/net/Latency.h"
#include "engine/ui/Input.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Joystick.h"
#include "engine/ui/Pointers.h"

namespace fs = std::filesystem;
using inputEvents::finger;
using inputEvents::FingerAct;

namespace {

/// The visible text: without tags, and only as far as it is typed.
std::string shownBy(const GameObject& object) {
  // A negative shownUnits sets no limit; 3 lets only the first three units through.
  if (const auto text = object.get<Text>()) {
    const std::string all = text->layout().plain();
    return text->shownUnits < 0 ? all : text::first(all, text->shownUnits);
  }
  if (const auto mesh = object.get<TextMesh>()) return mesh->layout().plain();
  return {};
}

// Objects that show nothing are left out, so that they don't fill the list in an error with blank
// lines.
std::vector<std::string> shownTexts() {
  std::vector<std::string> all;
  for (const auto& text : World::all<Text>()) all.push_back(shownBy(text->object()));
  for (const auto& mesh : World::all<TextMesh>()) all.push_back(shownBy(mesh->object()));
  std::erase(all, "");
  return all;
}

/// The middle of an object on the canvas, wherever it is drawn.
Vec2 middleOf(const GameObject& object) {
  // Below a Canvas, world positions are canvas units already. Others are projected by the last
  // camera in order, then turned from screen into canvas units.
  if (object.getUpwards<Canvas>()) return object.worldPosition().xy();
  const auto cameras = Camera::inOrder();
  if (cameras.empty()) throw DriveError(object.name() + " is in the world, but there is no camera");
  return canvas::fromScreen(cameras.back()->toScreen(object.worldPosition()).xy());
}

// Stops after 30 entries, so that an error stays readable; with 31 the last becomes "...". Line
// breaks turn into " / ", which keeps each entry on its own line.
std::string list(const std::vector<std::string>& all) {
  std::string result;
  for (size_t i = 0; i < all.size() && i < 30; i++) result += "\n  " + text::replaced(all[i], "\n", " / ");
  return all.size() > 30 ? result + "\n  ..." : result;
}

}  // namespace

fs::path makeTemporaryFolder() {
  // mkdtemp writes the final name over the X's, so it needs a string of its own that it can
  // change. It makes the folder in the same step, so two processes can't get the same one.
  std::string pattern = (fs::temp_directory_path() / "tavilon-XXXXXX").string();
  if (!mkdtemp(pattern.data())) throw DriveError("no folder for the game's data can be made");
  return pattern;
}

GameDriver::GameDriver(Options options) {
  // ownData_ stays empty when the caller names a folder, and the destructor then removes nothing.
  if (options.data.empty()) options.data = ownData_ = makeTemporaryFolder();
  DataFolder::use(options.data);
  Identity::use(options.data / "device");
  device::usePicturesFolder(options.data / "pictures");
  try {
    Settings::set("service.address", options.service);
  } catch (const Settings::Mistake&) {
    // The game says so itself.
  }
  game_ = std::make_unique<Game>(Game::Options{
      .app = {.title = "タビロン", .width = options.width, .height = options.height, .hidden = true, .pictures = false},
      .driven = true,
      .firstScene = options.firstScene});
}

GameDriver::~GameDriver() {
  setLatency({});
  // The input state outlives the game.
  for (const std::string& name : heldKeys_) inputEvents::key(name, false);
  // Releases are only queued, so two frames must follow while the game still exists. Otherwise the
  // next game in this process would begin with keys or fingers down.
  for (const auto& [name, held] : heldFingers_) finger(FingerAct::Up, held.point, held.id);
  if (!heldKeys_.empty() || !heldFingers_.empty()) frames(2);
  // The game goes before its folders are reset and removed, so that whatever it does at its end
  // still finds them.
  game_.reset();
  DataFolder::use({});
  Identity::use({});
  device::usePicturesFolder({});
  // With an error code, a failed removal can't throw out of the destructor.
  std::error_code none;
  if (!ownData_.empty()) fs::remove_all(ownData_, none);
}

void GameDriver::frames(int count) {
  for (int i = 0; i < count; i++) App::step();
}

// The condition is tested before each frame and once more after the last, so one that holds
// already costs no time, and 0 frames is a plain check. It may be called again after it held, so
// it must not change anything.
void GameDriver::until(const std::string& what, int frames, const std::function<bool()>& holds) {
  for (int i = 0; i < frames && !holds(); i++) App::step();
  if (!holds())
    throw DriveError(fmt::format("no {} within {} frames; the scene is {} and shows:{}", what, frames, Scenes::active(),
                                 list(shownTexts())));
}

void GameDriver::untilScene(const std::string& name, int frames) {
  until("scene " + name, frames, [&] { return Scenes::active() == name; });
}
void GameDriver::untilObject(const std::string& name, int frames) {
  until("object " + name, frames, [&] { return bool(World::find(name)); });
}
void GameDriver::untilGone(const std::string& name, int frames) {
  // Holds at once if the object was never there, so wait for it to appear first where that
  // matters.
  until("end of " + name, frames, [&] { return !World::find(name); });
}
void GameDriver::untilText(const std::string& text, int frames) {
  until("text " + text, frames, [&] { return shows(text); });
}

// Each object's text is searched by itself; words spread over two objects are not found as one
// phrase.
bool GameDriver::shows(const std::string& text) const {
  return std::ranges::any_of(shownTexts(),
                             [&](const std::string& shown) { return shown.find(text) != std::string::npos; });
}

// Never returns an empty reference: index 3 with two such objects throws, as does an index below
// 1. The set removes repeated names from the error's list and sorts them.
Ref<GameObject> GameDriver::find(const std::string& name, int index) const {
  const auto all = World::findAll(name);
  if (index >= 1 && size_t(index) <= all.size()) return all[size_t(index) - 1];
  if (!all.empty()) throw DriveError(fmt::format("there are only {} active objects {}", all.size(), name));
  std::set<std::string> names;
  for (const auto& target : World::all<TouchTarget>()) names.insert(target->object().name());
  throw DriveError(fmt::format("there is no active object {} in scene {}; these can be touched:{}", name,
                               Scenes::active(), list({names.begin(), names.end()})));
}

static bool isBehindBusyOverlay(Vec2 point) {
  const auto target = Pointers::targetAt(point);
  return target && target->object().name() == "BusyOverlay";
}

/// Waits for the object to stop moving and for the processing overlay to go, as a player would.
Ref<GameObject> GameDriver::findAtRest(const std::string& name, int index) const {
  constexpr int longest = 30;
  for (int i = 0;; i++) {
    // Looked up anew each round, since a frame can replace the object by another of that name.
    // After 30 frames it is returned even if it still moves, and hold then makes its own checks.
    const auto object = find(name, index);
    const Vec2 before = middleOf(*object);
    if (i == longest) return object;
    App::step();
    // The object may have gone during the frame, so this is tested before its place is read again.
    const bool isAtRest = object && object->isActiveInTree() && !object->isDying() && middleOf(*object) == before;
    const auto question = isAtRest ? object->getUpwards<look::NeedsReading>() : nullptr;
    if (isAtRest && !isBehindBusyOverlay(before) && !(question && question->isUnread(before))) return object;
  }
}

void GameDriver::hold(const std::string& name, int frames, int index) {
  const auto object = findAtRest(name, index);
  const Vec2 point = middleOf(*object);
  if (object->getUpwards<Canvas>()) {
    const auto target = Pointers::targetAt(point);
    if (!target) throw DriveError(fmt::format("{} can't be touched at ({:.0f}, {:.0f})", name, point.x, point.y));
    GameObject& hit = target->object();
    // Touching a part of the object, or something that contains it, counts as touching it.
    // Anything else at that point would take the tap instead.
    if (&hit != object.get() && !hit.isBelow(*object) && !object->isBelow(hit))
      throw DriveError(fmt::format("{} is covered by {}", name, hit.name()));
    if (!target->isInteractable()) throw DriveError(name + " is switched off");
  }
  touch(point, frames);
}

// The finger is down for `frames` frames, and one more reads its release. With 5, the moves go to
// 1/4, 2/4, 3/4 and all of the way. A tap sends no moves at all.
void GameDriver::drag(Vec2 from, Vec2 to, int frames) {
  finger(FingerAct::Down, from);
  App::step();
  for (int i = 1; i < frames; i++) {
    const float part = float(i) / float(std::max(frames - 1, 1));
    if (from != to) finger(FingerAct::Move, from + (to - from) * part);
    App::step();
  }
  finger(FingerAct::Up, to);
  App::step();
}

// The finger lands on the middle in a frame of its own before it moves. A way of (0.5, 0) holds
// the stick half its reach to the right.
void GameDriver::stick(Vec2 way, int frames) {
  const auto joystick = World::any<Joystick>();
  if (!joystick) throw DriveError("there is no joystick in scene " + Scenes::active());
  const Vec2 middle = joystick->object().worldPosition().xy();
  finger(FingerAct::Down, middle);
  App::step();
  finger(FingerAct::Move, middle + way * joystick->reach);
  this->frames(frames);
  finger(FingerAct::Up, middle);
  App::step();
}

void GameDriver::type(const std::string& name, const std::string& text) {
  press(name);
  const auto field = InputField::focused();
  if (!field) throw DriveError(name + " takes no text");
  // Backspace deletes before the cursor, so the cursor goes to the end first. A press that changes
  // nothing throws, as the loop would never finish.
  key("end");
  while (!field->text().empty()) {
    const std::string before = field->text();
    key("backspace", 1);
    if (field->text() == before) throw DriveError(name + " can't be emptied");
  }
  // One frame for each piece, as long texts don't fit into one event.
  for (std::string_view rest = text; !rest.empty(); App::step()) rest.remove_prefix(inputEvents::text(rest));
  // The field may have gone while the frames ran, hence the test.
  key(field && field->kind == InputField::Kind::Lines ? "escape" : "return");
}

void GameDriver::key(const std::string& name, int frames) {
  inputEvents::key(name, true);
  this->frames(frames);
  inputEvents::key(name, false);
  App::step();
}

// An unknown name throws before it is stored, so the destructor only releases keys that exist.
void GameDriver::keyDown(const std::string& name) {
  inputEvents::key(name, true);
  heldKeys_.insert(name);
}

void GameDriver::keyUp(const std::string& name) {
  if (!heldKeys_.erase(name)) throw DriveError("the key " + name + " is not held");
  inputEvents::key(name, false);
}

// Ids start at 1, because drag uses finger 0. The point is kept, so the finger lifts where it
// landed even if the object has moved since.
void GameDriver::fingerDown(const std::string& name) {
  const HeldFinger held{++lastFinger_, middleOf(*find(name, 1))};
  if (!heldFingers_.emplace(name, held).second) throw DriveError("a finger is on " + name + " already");
  finger(FingerAct::Down, held.point, held.id);
}

void GameDriver::fingerUp(const std::string& name) {
  const auto held = heldFingers_.extract(name);
  if (!held) throw DriveError("no finger is on " + name);
  finger(FingerAct::Up, held.mapped().point, held.mapped().id);
}

std::string GameDriver::text(const std::string& name) const {
  const auto object = find(name, 1);
  std::string all = shownBy(*object);
  for (const auto& below : object->descendants()) {
    const std::string shown = below->isActiveInTree() ? shownBy(*below) : "";
    if (!shown.empty()) all += (all.empty() ? "" : "\n") + shown;
  }
  return all;
}

std::string GameDriver::tree(const std::string& name) const {
  std::string lines;
  // The lambda is handed to itself, since it can't name itself while its type is being deduced. An
  // inactive or dying object hides its whole branch.
  const auto add = [&](const GameObject& object, int depth, const auto& self) -> void {
    if (!object.isActiveInTree() || object.isDying()) return;
    const Vec3 at = object.position();
    // The empty string is padded to twice the depth: 6 spaces at depth 3.
    lines += fmt::format("{:{}}{} ({:.5g}, {:.5g})", "", depth * 2, object.name(), at.x, at.y);
    for (const auto& part : object.components()) lines += " " + part->type().name;
    if (const auto shown = shownBy(object); !shown.empty()) lines += " \"" + text::replaced(shown, "\n", "\\n") + "\"";
    lines += "\n";
    for (const auto& child : object.rawChildren()) self(*child, depth + 1, self);
  };
  if (!name.empty())
    add(*find(name, 1), 0, add);
  else
    for (const auto& scene : Scenes::all())
      for (const auto& root : scene->roots) add(*root, 0, add);
  return lines;
}

std::string GameDriver::status() const { return playerStatus(); }

void GameDriver::draw() {
  if (!App::draw()) throw DriveError("there is nothing to draw on");
}

void GameDriver::shot(const fs::path& file) {
  if (!App::capture(file)) throw DriveError("the picture " + file.string() + " can't be made");
}
