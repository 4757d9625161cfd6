// `debug OPERATION [ARGUMENT]` runs one of debug/DebugData.h; `open TEMPLATE` opens a popup.
#include "core/status/Possessions.h"
#include "core/status/Version.h"
#include "debug/DebugData.h"
#include "debug/DebugScripts.h"
#include "drive/Command.h"
#include "menu/ScreenKit.h"

namespace {

using namespace DebugData;

// Gives an operation without arguments the signature that the table needs. The words stay unread,
// so Script::run complains if any were given.
template <void (*operation)()>
void plain(Words&) {
  operation();
}

// Lambdas without captures convert to the same function pointers. They read their own arguments:
// debugRes takes the whole rest of the line, spaces included, and sureRyokuUp cuts a fraction off,
// so 2.7 becomes 2.
const std::map<std::string, void (*)(Words&)> operations{
    {"tutorialReset", plain<tutorialReset>},
    {"tutorialFinish", plain<tutorialFinish>},
    {"freeKeijibanIkou", plain<freeKeijibanIkou>},
    {"debugCreateChara", plain<debugCreateChara>},
    {"createAllChara", plain<createAllChara>},
    {"charaHoseiReset", plain<charaHoseiReset>},
    {"createAllItem", plain<createAllItem>},
    {"customItem", plain<customItem>},
    {"itemNumAndHoseiReset", plain<itemNumAndHoseiReset>},
    {"clearZukanData", plain<clearZukanData>},
    {"completeZukanData", plain<completeZukanData>},
    {"completeWarpGate", plain<completeWarpGate>},
    {"clearTakarabakoFlg", plain<clearTakarabakoFlg>},
    {"resetEventFlg", plain<resetEventFlg>},
    {"resetDayEvent", plain<resetDayEvent>},
    {"createHukasiken", plain<createHukasiken>},
    {"sureRyokuUp", [](Words& w) { sureRyokuUp(int(w.number("N"))); }},
    {"charaDelete", [](Words& w) { charaDelete(w.text("a creature")); }},
    {"syuseiPlayerId", [](Words& w) { syuseiPlayerId(w.text("an id")); }},
    {"debugRes", [](Words& w) { debugRes(w.rest()); }},
    {"debugMode", [](Words& w) { CommonStatus::debugMode = w.number("0 or 1") != 0; }},
    {"IsWWWError", [](Words& w) { DebugManager::IsWWWError = w.number("0 or 1") != 0; }},
};

const DefineCommand debugCommand("debug", [](Script& s, Words& w) {
  const std::string name = w.text("an operation");
  const auto found = operations.find(name);
  if (found == operations.end()) throw DriveError("there is no operation " + name);
  // Asking hasStarted keeps this command from starting the game itself, as a call of driver()
  // would. It comes before the item box is looked at, and both come before the operation runs,
  // since without them there is no player's data to work on.
  if (!s.hasStarted() || !CommonStatus::itemBox) throw DriveError("no player is loaded yet");
  found->second(w);
});

// Unlike `debug`, this starts the game where it isn't running yet, so that comes before the popup
// is opened. One frame then passes before the next command.
const DefineCommand openCommand("open", [](Script& s, Words& w) {
  s.driver();
  screens::openPopup(w.text("a template"));
  s.driver().frames(1);
});

}  // namespace
