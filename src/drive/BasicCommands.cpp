// The commands that work in any scene: setting up, waiting, input, looking.
#include <iostream>

#include "drive/Check.h"
#include "drive/Command.h"
#include "engine/Numbers.h"
#include "engine/device/Clock.h"
#include "engine/draw/Text.h"
#include "engine/net/Latency.h"

namespace {

// For commands that only fill in start options: once the game runs, a change to them would come
// too late, so the script stops with an error.
void requireNotStarted(const Script& script) {
  if (script.hasStarted()) throw DriveError("it must come before the game starts");
}

const DefineCommand dataCommand("data", [](Script& s, Words& w) {
  requireNotStarted(s);
  s.options.data = w.text("a folder");
});

// Allowed at any time: before the start it sets the options, and afterwards it resizes the running
// game as well. Fractions are cut off, so 640.9 becomes 640.
const DefineCommand sizeCommand("size", [](Script& s, Words& w) {
  const Vec2 size = w.point();
  s.options.width = int(size.x), s.options.height = int(size.y);
  if (s.hasStarted()) App::resize(int(size.x), int(size.y));
});

const DefineCommand serviceCommand("service", [](Script& s, Words& w) {
  requireNotStarted(s);
  s.options.service = w.text("an address");
});

const DefineCommand seedCommand("seed", [](Script&, Words& w) { random::seed(uint64_t(w.number("N"))); });

const DefineCommand clockCommand("clock", [](Script&, Words& w) {
  // A time contains a space between date and clock, so the whole rest of the line is taken instead
  // of one word.
  const std::string text = w.rest();
  const auto time = DateTime::parse(text);
  if (!time) throw DriveError("a time looks like 2026-01-31 12:00:00, not " + text);
  Clock::set(*time);
});

const DefineCommand latencyCommand("latency", [](Script&, Words& w) {
  // The number is read once, while the command runs; the stored function then returns this same
  // delay at each call.
  setLatency([seconds = double(w.number("seconds"))] { return seconds; });
});

const DefineCommand sceneCommand("scene", [](Script& s, Words& w) {
  const std::string name = w.text("a name");
  // Before the start, the named scene also becomes the first one, so the game doesn't open another
  // scene on the way.
  if (!s.hasStarted()) s.options.firstScene = name;
  if (!Scenes::exists(name)) throw DriveError("there is no scene " + name);
  // Called for its effect alone: the driver must exist before a scene is loaded.
  s.driver();
  Scenes::load(name);
  s.driver().frames(1);
  s.driver().untilScene(name, 1);
});

const DefineCommand expectCommand("expect", [](Script& s, Words& w) {
  // The word "error" is read first, and more() then asks for text behind it. "expect error no
  // connection" stores "no connection"; "expect error" alone is refused.
  if (w.text("the word error") != "error" || !w.more()) throw DriveError("it reads: expect error TEXT");
  s.expectedErrors.emplace_back(w.rest());
});

const DefineCommand framesCommand("frames", [](Script& s, Words& w) { s.driver().frames(int(w.number("N"))); });

const DefineCommand untilCommand("until", [](Script& s, Words& w) {
  // The declarators are evaluated from left to right, so the kind is the first word and the name
  // the second.
  const std::string kind = w.text("scene, object, gone or text"), what = w.text("a name");
  // N may be left out; the driver's usual patience then applies.
  const int frames = w.count("N", GameDriver::patience);
  if (kind == "scene")
    s.driver().untilScene(what, frames);
  else if (kind == "object")
    s.driver().untilObject(what, frames);
  else if (kind == "gone")
    s.driver().untilGone(what, frames);
  else if (kind == "text")
    s.driver().untilText(what, frames);
  else
    throw DriveError("it can wait for scene, object, gone or text, not for " + kind);
});

// Waits for a lift or a crate to come by, since battles and talks of any length may have gone before.
const DefineCommand awaitCommand("await", [](Script& s, Words& w) {
  // The distance is measured in a straight line: for the place (3, 2), an object at (3.1, 2.1) is
  // about 0.14 away and counts, while one at (3.2, 2) does not.
  constexpr float tolerance = 0.15f;
  const std::string name = w.text("a name");
  const Vec2 place = w.point();
  const int frames = w.count("N", GameDriver::patience);
  GameDriver& driver = s.driver();
  const auto isThere = [&](const auto& object) { return (object->worldPosition().xy() - place).length() <= tolerance; };
  // The test comes before the first frame, so an object that is already there costs no time, and N
  // = 0 looks just once. The objects are looked up anew in each round, since they can appear or
  // vanish while the game runs.
  for (int waited = 0; std::ranges::none_of(World::findAll(name), isThere); waited++) {
    if (waited == frames) {
      // The error lists where the objects of this name are now; an empty list means that none
      // exists.
      std::string places;
      for (const auto& object : World::findAll(name))
        places += fmt::format(" ({:.2f} {:.2f})", object->worldPosition().x, object->worldPosition().y);
      throw DriveError(fmt::format("no {} came there within {} frames; they are at:{}", name, frames, places));
    }
    driver.frames(1);
  }
});

const DefineCommand pressCommand("press", [](Script& s, Words& w) {
  // Read into a variable first, because C++ leaves the order of evaluation of a call's arguments
  // open: with both reads inside the call, the count could be taken before the name. The other
  // commands with several words do the same.
  const std::string name = w.text("a name");
  s.driver().press(name, w.count("K", 1));
});

const DefineCommand pageCommand("page", [](Script& s, Words& w) {
  constexpr int mostPages = 50;
  const std::string name = w.text("a name");
  // Looks before each turn, so nothing is pressed if the object is already there. After 50 turns
  // without it, the command gives up instead of running for ever.
  for (int turned = 0; !World::find(name); turned++) {
    if (turned == mostPages) throw DriveError("no page shows " + name);
    s.driver().press("RightButton");
  }
});

// Presses the button in the row that shows a given text. In a list, the buttons of all rows share
// one name, so the text tells them apart.
const DefineCommand rowCommand("row", [](Script& s, Words& w) {
  constexpr float lowestInView = -450;
  constexpr int mostDrags = 30;
  const std::string words = w.text("a text"), name = w.text("a name");
  const auto buttons = World::findAll(name);
  const auto found = std::ranges::find_if(buttons, [&](const Ref<GameObject>& button) {
    // Searches below the button's parent, since the text of a row usually stands beside the button
    // and not inside it.
    return std::ranges::any_of(button->parent()->getAllBelow<Text>(), [&](const Ref<Text>& text) {
      return text->layout().plain().find(words) != std::string::npos;
    });
  });
  if (found == buttons.end()) throw DriveError(fmt::format("no row with a {} shows {}", name, words));
  // A button below -450 is first brought up by dragging the list. If a drag moves it by 300, one
  // at -900 needs two: -600, then -300. After 30 drags it is pressed wherever it is.
  for (int drags = 0; drags < mostDrags && (*found)->worldPosition().y < lowestInView; drags++) {
    s.driver().drag({0, -300}, {0, 0}, 30);
    // Gives the list time to come to rest, so that the next look at the position doesn't read a
    // moving row.
    s.driver().frames(60);
  }
  // press counts from 1 and the iterator from 0: the third button found has the distance 2 and is
  // pressed as number 3. This needs press to count in the order of findAll.
  s.driver().press(name, int(found - buttons.begin()) + 1);
});

const DefineCommand holdCommand("hold", [](Script& s, Words& w) {
  const std::string name = w.text("a name");
  s.driver().hold(name, int(w.number("N")));
});

const DefineCommand touchCommand("touch", [](Script& s, Words& w) {
  const Vec2 point = w.point();
  s.driver().touch(point, w.count("N", 2));
});

const DefineCommand dragCommand("drag", [](Script& s, Words& w) {
  // The first point on the line is where the drag starts, as declarators are evaluated in order.
  const Vec2 from = w.point(), to = w.point();
  s.driver().drag(from, to, int(w.number("N")));
});

const DefineCommand stickCommand("stick", [](Script& s, Words& w) {
  const Vec2 way = w.point();
  s.driver().stick(way, int(w.number("N")));
});

// Press and release are commands of their own, so that others can run between them: keydown,
// frames 30, keyup.
const DefineCommand keyDownCommand("keydown", [](Script& s, Words& w) { s.driver().keyDown(w.text("a key")); });
const DefineCommand keyUpCommand("keyup", [](Script& s, Words& w) { s.driver().keyUp(w.text("a key")); });
const DefineCommand downCommand("down", [](Script& s, Words& w) { s.driver().fingerDown(w.text("a name")); });
const DefineCommand upCommand("up", [](Script& s, Words& w) { s.driver().fingerUp(w.text("a name")); });

const DefineCommand keyCommand("key", [](Script& s, Words& w) {
  const std::string name = w.text("a key");
  s.driver().key(name, w.count("N", 2));
});

const DefineCommand typeCommand("type", [](Script& s, Words& w) {
  const std::string name = w.text("a name");
  // Takes the rest of the line, so the typed text may contain spaces.
  s.driver().type(name, w.rest());
});

const DefineCommand textCommand("text",
                                [](Script& s, Words& w) { s.out << s.driver().text(w.text("a name")) << std::endl; });

const DefineCommand treeCommand("tree", [](Script& s, Words& w) {
  // The name is optional, so more() is asked before text() demands a word.
  s.out << s.driver().tree(w.more() ? w.text("a name") : "") << std::flush;
});

const DefineCommand shotCommand("shot", [](Script& s, Words& w) { s.driver().shot(w.text("a file")); });

const DefineCommand checkCommand("check", [](Script& s, Words&) {
  s.driver();
  // Collects the faults before it throws, so that one run reports them all.
  std::string all;
  for (const auto& fault : interfaceFaults()) all += "\n  " + fault;
  if (!all.empty()) throw DriveError("the interface has faults:" + all);
});

const DefineCommand statusCommand("status", [](Script& s, Words&) { s.out << s.driver().status() << std::endl; });

}  // namespace
