/*
 * Compares a copy of the shared switch states with the present ones once a tick, and calls the
 * listeners when any differs, so that code which sets a state need not announce it.
 */
#include "action/blocks/Switches.h"

#include "action/blocks/BlockBehaviours.h"

namespace switches {
namespace {

auto states() {
  return std::array{SwitchBlock::IsSwitchOn_Blue,          SwitchBlock::IsSwitchOn_Red,
                    SwitchBlock::IsSwitchOn_Yellow,        SwitchBlock::IsSwitchOn_Electro,
                    SwitchBlock::IsSwitchOn_HiElectro,     SwitchBlock::IsSwitchOn_EnergizationOrb_Yellow,
                    PressSwitchBlock::IsPressSwitchOn_Blue};
}

Signal<> changed;
decltype(states()) shown;
Running watcher;

void showStates() {
  shown = states();
  changed.fire();
}

}  // namespace

void reset() {
  SwitchBlock::IsSwitchOn_Blue = SwitchBlock::IsSwitchOn_Red = SwitchBlock::IsSwitchOn_Yellow = false;
  SwitchBlock::IsSwitchOn_Electro = SwitchBlock::IsSwitchOn_HiElectro = false;
  SwitchBlock::IsSwitchOn_EnergizationOrb_Yellow = false;
  PressSwitchBlock::IsPressSwitchOn_Blue = false;
  PressSwitchBlock::switchNokoriTime = 0;
  showStates();
}

void follow(Owner owner, std::function<void()> refresh) {
  // Listeners that are already there hear of a pending change first; otherwise the newcomer alone
  // would be up to date until the next tick.
  if (shown != states()) showStates();
  refresh();
  changed.listen(std::move(owner), std::move(refresh));
  // The watcher belongs to the process and not to the first owner, so it outlives that owner and
  // serves later ones.
  if (watcher.isRunning()) return;
  watcher = eachTick(Owner::process(), [] {
    if (shown != states()) showStates();
  });
}

}  // namespace switches
