/*
 * Draws the frames of a walking figure from nothing but its name. looksOf() first settles a part
 * or colour for each slot, by a random choice seeded with the name and then by the list's own
 * entries. Tailor lays those parts over each other in one pose after another, still in role
 * letters, and recolours each finished frame. drawCharacterSprites() puts the poses in a fixed
 * order, so whoever shows them can rely on the index.
 */
#include "core/art/CharacterSprites.h"

#include "core/art/NameSeededRandom.h"
#include "core/art/PixelBook.h"
#include "core/art/Tones.h"
#include "engine/Log.h"
#include "engine/Resources.h"

namespace art {
namespace {

constexpr int Width = 16, Height = 20;

using Looks = std::map<std::string, std::string>;  // slot, part or colour

struct Wardrobe {
  std::map<std::string, Looks> people;
  std::map<std::string, std::vector<std::string>> choices;  // by slot, for those who aren't listed
};

// Read once, at the first use. "any hat cap hood" offers two parts for the slot hat, and "folk
// Name hat=cap" fixes one for that figure. A missing list leaves both maps empty.
const Wardrobe& wardrobe() {
  static const Wardrobe read = [] {
    Wardrobe result;
    const auto file = engine::resources::file("art", "character-list");
    std::istringstream lines(file ? engine::resources::read(*file) : "");
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
      ++number;
      std::istringstream in(line);
      std::string what, name, word;
      if (!(in >> what >> name) || what == "#") continue;
      if (what == "any")
        while (in >> word) result.choices[name].push_back(word);
      else if (what == "folk")
        while (in >> word) result.people[name][word.substr(0, word.find('='))] = word.substr(word.find('=') + 1);
      else
        engine::log::error("character-list.txt:{}: can't read \"{}\"", number, line);
    }
    return result;
  }();
  return read;
}

Looks looksOf(const std::string& name) {
  NameSeededRandom random(name);
  Looks looks;
  // Slots take their turn in sorted order from one random sequence, so a slot added to the list
  // can change what unlisted figures wear.
  for (const auto& [slot, parts] : wardrobe().choices) looks[slot] = random.of(parts);
  if (const auto listed = wardrobe().people.find(name); listed != wardrobe().people.end()) {
    // A listed figure wears these four only if its own entry says so, hence they are cleared
    // before the entry is applied. Slots that the entry leaves out keep the choice made from the
    // name.
    for (const char* slot : {"hat", "held", "mark", "tail"}) looks[slot] = "none";
    for (const auto& [slot, part] : listed->second) looks[slot] = part;
  }
  return looks;
}

enum class Side { Back, Right, Front };

class Tailor {
public:
  explicit Tailor(const std::string& name) : looks(looksOf(name)), parts(book("CharacterParts")) {
    if (const auto more = looks.find("tall"); more != looks.end()) tall = std::stoi(more->second);
    paint("fur", "ABCD");
    paint("clothes", "EFG");
    paint("thing", "HIJ");
  }

  /// Step is -1 and 1 for the two steps, 0 for standing.
  Drawing walking(Side side, int step) const { return pose(side, step, step ? 1 : 0, 0, step); }
  Drawing jumping() const { return pose(Side::Right, 1, -1, -4, 0); }
  Drawing falling() const { return pose(Side::Right, -1, 0, -5, 0); }
  Drawing swimming(int kick) const { return pose(Side::Right, kick, 1, -2, 2); }

private:
  // Both strings must grow by the same number of letters, because pose() joins them into one
  // "from=to" recolouring.
  void paint(const std::string& slot, const std::string& roles) {
    change[0] += roles;
    change[1] += tones(looks[slot]).substr(0, roles.size());
  }

  const Drawing* part(const std::string& slot, Side side) const {
    const auto look = looks.find(slot);
    if (look == looks.end() || look->second == "none") return nullptr;
    const std::string name = slot + "-" + look->second;
    const char* seen = side == Side::Back ? "-back" : side == Side::Right ? "-side" : "-front";
    if (parts.has(name + seen)) return &parts.drawing(name + seen);
    // A view without its own drawing borrows the front one, except that face and mark vanish from
    // behind.
    const bool hidden = side == Side::Back && (slot == "face" || slot == "mark");
    return !hidden && parts.has(name + "-front") ? &parts.drawing(name + "-front") : nullptr;
  }

  Drawing pose(Side side, int step, int sink, int lift, int swing) const {
    Drawing frame(Width, Height + tall);
    const int ground = 17 + tall;
    const auto put = [&](const std::string& slot, int x, int y) {
      if (const Drawing* drawing = part(slot, side)) frame.put(*drawing, x, y);
    };
    put("tail", 0, 0);
    const Drawing& foot = parts.drawing("foot");
    if (side == Side::Right) {
      // The far foot comes first and in shifted tones. At step 1 it stands at column 4 and the
      // near one at 8, raised a row; at step -1 they are at 8, raised, and 2.
      frame.put(foot.painted("AB=BC"), 6 - 2 * step, ground - (step < 0));
      frame.put(foot, 5 + 3 * step, ground - (step > 0));
    } else {
      frame.put(foot, 3, ground - (step > 0));
      frame.put(foot.mirrored(), 8, ground - (step < 0));
    }
    // Being tall by any amount moves arms and body to these rows; only the feet and the canvas
    // follow the amount.
    const int arm = (tall ? 11 : 13) + lift;
    if (side == Side::Back) put("held", 0, 0);
    put("body", 0, tall ? 9 : 12);
    if (const Drawing* sleeve = part("arm", side); sleeve && side != Side::Right) {
      frame.put(*sleeve, 2, arm + (swing > 0));
      frame.put(sleeve->mirrored(), 11, arm + (swing < 0));
    }
    if (side == Side::Right) put("arm", 6 + 2 * swing, arm);
    for (const char* slot : {"head", "ears", "face", "mark", "hat"}) put(slot, 0, sink);
    if (side != Side::Back) put("held", 0, 0);
    // Recolouring comes last, so that the far foot's shifted letters get the figure's own tones
    // too.
    return frame.painted(change[0] + "=" + change[1]);
  }

  Looks looks;
  const PixelBook& parts;
  int tall = 0;  // rows more than others have
  std::string change[2] = {"M", "t"};
};

}  // namespace

bool isCharacterListed(const std::string& name) { return wardrobe().people.contains(name); }

std::vector<Drawing> drawCharacterSprites(const std::string& name) {
  const Tailor tailor(name);
  std::vector<Drawing> frames;
  const auto walk = [&](Side side, bool mirrored) {
    for (int step = -1; step <= 1; ++step) {
      const Drawing frame = tailor.walking(side, step);
      frames.push_back(mirrored ? frame.mirrored() : frame);
    }
  };
  walk(Side::Back, false);
  walk(Side::Right, false);
  walk(Side::Front, false);
  walk(Side::Right, true);
  // Frame 12 repeats the figure standing to the front, which keeps the jumps at 13 and 14.
  frames.push_back(frames[7]);
  for (const Drawing& frame : {tailor.jumping(), tailor.falling()}) {
    frames.push_back(frame);
    frames.push_back(frame.mirrored());
  }
  const Drawing kicks[] = {tailor.swimming(-1), tailor.swimming(1)};
  for (const Drawing& frame : kicks) frames.push_back(frame);
  for (const Drawing& frame : kicks) frames.push_back(frame.mirrored());
  return frames;
}

}  // namespace art
