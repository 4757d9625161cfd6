#include "drive/Script.h"

#include <iomanip>
#include <iostream>

#include "drive/BattleFile.h"
#include "drive/CatalogueJson.h"
#include "drive/Check.h"
#include "drive/Duel.h"
#include "drive/Kit.h"
#include "engine/Numbers.h"
#include "engine/Text.h"
#include "engine/device/Clock.h"

namespace {

/// The words of one line.
class Words {
public:
  explicit Words(std::string line) : line_(std::move(line)) { skip(); }
  bool more() const { return at_ < line_.size(); }

  std::string text(const char* what) {
    if (!more()) throw DriveError(std::string("it lacks ") + what);
    std::string word;
    if (line_[at_] == '"') {
      const size_t end = line_.find('"', at_ + 1);
      if (end == std::string::npos) throw DriveError("a quote does not end");
      word = line_.substr(at_ + 1, end - at_ - 1);
      at_ = end + 1;
    } else {
      const size_t end = std::min(line_.find_first_of(" \t", at_), line_.size());
      word = line_.substr(at_, end - at_);
      at_ = end;
    }
    skip();
    return word;
  }
  float number(const char* what) {
    const std::string word = text(what);
    const auto value = numbers::readFloat(word);
    if (!value) throw DriveError(fmt::format("{} should be a number, not {}", what, word));
    return *value;
  }
  int count(const char* what, int otherwise) { return more() ? int(number(what)) : otherwise; }
  Vec2 point() {
    const float x = number("X");
    return {x, number("Y")};
  }
  std::string rest() { return line_.substr(std::exchange(at_, line_.size())); }

private:
  void skip() { at_ = std::min(line_.find_first_not_of(" \t", at_), line_.size()); }
  std::string line_;
  size_t at_ = 0;
};

class Script {
public:
  explicit Script(std::ostream& out) : out_(out) {}

  void run(const std::string& line) {
    Words words(line);
    const std::string command = words.text("a command");
    const auto found = commands().find(command);
    if (found == commands().end()) throw DriveError("there is no command " + command);
    found->second(*this, words);
    if (words.more()) throw DriveError("it does not take \"" + words.rest() + "\"");
  }

private:
  using Command = std::function<void(Script&, Words&)>;

  Kit& kit() {
    if (!kit_) kit_ = std::make_unique<Kit>(options_);
    return *kit_;
  }
  void before() {
    if (kit_) throw DriveError("it must come before the game starts");
  }
  void until(Words& words) {
    const std::string kind = words.text("scene, object, gone or text"), what = words.text("a name");
    const int frames = words.count("N", Kit::patience);
    if (kind == "scene")
      kit().untilScene(what, frames);
    else if (kind == "object")
      kit().untilObject(what, frames);
    else if (kind == "gone")
      kit().untilGone(what, frames);
    else if (kind == "text")
      kit().untilText(what, frames);
    else
      throw DriveError("it can wait for scene, object, gone or text, not for " + kind);
  }

  static const std::map<std::string, Command>& commands() {
    static const std::map<std::string, Command> all = {
        {"data", [](Script& s, Words& w) { s.before(), s.options_.data = w.text("a folder"); }},
        {"size",
         [](Script& s, Words& w) {
           const Vec2 size = w.point();
           s.options_.width = int(size.x), s.options_.height = int(size.y);
           if (s.kit_) App::resize(int(size.x), int(size.y));
         }},
        {"service", [](Script& s, Words& w) { s.before(), s.options_.service = w.text("an address"); }},
        {"seed", [](Script&, Words& w) { random::seed(uint64_t(w.number("N"))); }},
        {"clock",
         [](Script&, Words& w) {
           const std::string text = w.rest();
           const auto time = DateTime::parse(text);
           if (!time) throw DriveError("a time looks like 2026-01-31 12:00:00, not " + text);
           Clock::set(*time);
         }},
        {"scene",
         [](Script& s, Words& w) {
           const std::string name = w.text("a name");
           if (!s.kit_) s.options_.firstScene = name;
           if (!Scenes::exists(name)) throw DriveError("there is no scene " + name);
           s.kit();
           Scenes::load(name);
           s.kit().frames(1);
           s.kit().untilScene(name, 1);
         }},
        {"restart", [](Script& s, Words&) { s.kit().restart(); }},
        {"frames", [](Script& s, Words& w) { s.kit().frames(int(w.number("N"))); }},
        {"until", [](Script& s, Words& w) { s.until(w); }},
        {"press",
         [](Script& s, Words& w) {
           const std::string name = w.text("a name");
           s.kit().press(name, w.count("K", 1));
         }},
        {"hold",
         [](Script& s, Words& w) {
           const std::string name = w.text("a name");
           s.kit().hold(name, int(w.number("N")));
         }},
        {"touch",
         [](Script& s, Words& w) {
           const Vec2 point = w.point();
           s.kit().touch(point, w.count("N", 2));
         }},
        {"drag",
         [](Script& s, Words& w) {
           const Vec2 from = w.point(), to = w.point();
           s.kit().drag(from, to, int(w.number("N")));
         }},
        {"stick",
         [](Script& s, Words& w) {
           const Vec2 way = w.point();
           s.kit().stick(way, int(w.number("N")));
         }},
        {"key",
         [](Script& s, Words& w) {
           const std::string name = w.text("a key");
           s.kit().key(name, w.count("N", 2));
         }},
        {"type",
         [](Script& s, Words& w) {
           const std::string name = w.text("a name");
           s.kit().type(name, w.rest());
         }},
        {"text", [](Script& s, Words& w) { s.out_ << s.kit().text(w.text("a name")) << std::endl; }},
        {"tree", [](Script& s, Words& w) { s.out_ << s.kit().tree(w.more() ? w.text("a name") : "") << std::flush; }},
        {"shot", [](Script& s, Words& w) { s.kit().shot(w.text("a file")); }},
        {"catalogue",
         [](Script&, Words& w) {
           const std::string family = w.text("a family");
           writeCatalogue(family, w.text("a file"));
         }},
        {"battle", [](Script& s, Words& w) { openBattle(s.kit(), w.text("a file")); }},
        {"duel", [](Script& s, Words& w) { playDuel(w.text("a file"), s.out_); }},
        {"check",
         [](Script& s, Words&) {
           s.kit();
           std::string all;
           for (const auto& fault : interfaceFaults()) all += "\n  " + fault;
           if (!all.empty()) throw DriveError("the interface has faults:" + all);
         }},
        {"status", [](Script& s, Words&) { s.out_ << s.kit().status() << std::endl; }},
    };
    return all;
  }

  std::ostream& out_;
  Kit::Options options_;
  std::unique_ptr<Kit> kit_;
};

}  // namespace

bool runScript(std::istream& in, std::ostream& out) {
  Script script(out);
  std::string line;
  for (int number = 1; std::getline(in, line); number++) {
    line = text::trimmed(line);
    if (line.empty() || line[0] == '#') continue;
    try {
      script.run(line);
    } catch (const std::exception& error) {
      out << "line " << number << ", " << line << ": " << error.what() << std::endl;
      return false;
    }
  }
  return true;
}
