// What a live battle shows between the turns: waiting, the time limit, and the watched player's presses.
#include "battle/BattleGiveup.h"
#include "battle/BattleIrekae.h"
#include "battle/BattleMenu.h"
#include "battle/BattleMikataScript.h"
#include "core/CommonFunc.h"
#include "core/look/Look.h"
#include "core/status/Battle.h"
#include "engine/draw/Canvas.h"
#include "versus/duel/VersusBattle.h"
#include "versus/live/FieldPhotonMessageLogScript.h"

namespace {

// Has to hold every name that waitingFor() can return, because showWaiting() creates and removes
// only these.
constexpr std::string_view overlays[] = {"TurnWait", "IrekaeWait", "Tusintyu"};

const DefineTemplate timeLimit("Battle/BattleTimeLimit", [](GameObject& root) {
  root.setSize(canvas::size());
  const auto sign = look::anchored(root, "TimeSign", Anchor::loose, 146, 16, Anchor::loose);
  look::asPlate(sign, {300, 60}, look::Skin::Sign);
  sign->get<Anchor>()->arrange();
  look::text(sign, "Text", {0, 0, 264, 46}, "", look::Type::Small, Align::Center);
});

// A touch target over the whole canvas, with the leave button as its child. replayPresses() calls
// the menu scripts directly, so it needs no touches.
const DefineTemplate spectatorCover("Battle/BattleKansenNoClick", [](GameObject& root) {
  root.setSize(canvas::size());
  root.add<TouchTarget>();
  const auto corner = look::anchored(root, "KansenCorner", 16, 216, Anchor::loose, Anchor::loose);
  corner->setSize({300, 90});
  corner->get<Anchor>()->arrange();
  look::button(corner, "KansenEndButton", {0, 0, 300, 90}, "観戦をやめる", look::Skin::Quiet)->takesBackKey = true;
});

// Does nothing when no such script is there, so a replayed press whose button is gone is simply
// passed over.
template <class Script>
void press(void (Script::*push)()) {
  if (const auto script = World::any<Script>()) (*script.*push)();
}

}  // namespace

/// The open chat must hide neither the opponent's HP, nor the time that is left, nor the spectator's way out.
void VersusBattle::makeRoomForChat() {
  constexpr std::string_view topControls[] = {"EnemyPlate", "RivalBand",  "WeatherPlate",
                                              "TimeSign",   "KansenSign", "KansenCorner"};
  const auto chat = FieldPhotonMessageLogScript::getFieldPhotonMessageLogScript();
  if (!chat) return;
  for (const auto& part : CommonStatus::battleBox->descendants())
    if (std::ranges::count(topControls, part->name())) chat->slideWithPanel(*part);
}

// The player

bool VersusBattle::hasChosen() const { return own() && (own()->selected || own()->hasReplacement()); }

const char* VersusBattle::waitingFor() const {
  if (isTurnPlaying_ || !far_.controller) return nullptr;
  // After turn 2 this device counts 3. Until the opponent's state says 3 as well, his device is
  // still showing the old turn, and no choice is taken here.
  if (!far_.controller->battleStarted || far_.controller->turnCnt < turnCnt_) return "TurnWait";
  // If both have lost a member, there is no overlay, because the local player has to choose as
  // well.
  if (far_.mustReplace && !near_.mustReplace) return "IrekaeWait";
  return hasChosen() ? "Tusintyu" : nullptr;
}

bool VersusBattle::awaitsPlayer() const {
  // waitingFor() is also null during a turn and without the opponent's controller, so both are
  // tested here as well.
  return near_.side && own() && far_.controller && !isTurnPlaying_ && !waitingFor();
}

void VersusBattle::showWaiting() {
  const char* const shown = waitingFor();
  for (const std::string_view name : overlays)
    if (shown && name == shown)
      CommonFunc::tusintyuCreate(std::string(name));
    else
      CommonFunc::tusintyuDestory(std::string(name));
}

void VersusBattle::countTime() {
  const bool waits = waitingFor();
  // Counts only unbroken waiting. With a limit of 3000, the battle is cut off at the 12001st frame
  // in a row.
  waitedFrames_ = waits ? waitedFrames_ + 1 : 0;
  // His own limit would have ended the battle by now, even on a device that shows a quarter of this one's frames.
  if (waitedFrames_ > 4 * timeLimitCntMax) cutOff("the opponent has been silent for too long");
  // The limit starts over at 3000 whenever a turn plays or an overlay is up, so only frames in
  // which the player himself could choose are counted.
  timeLimitCnt = isTurnPlaying_ || waits ? timeLimitCntMax : timeLimitCnt - 1;
  // The sign first appears at 2989 and then reads 99, as 2989 / 30 is cut to a whole number. From
  // 29 down it reads 0.
  const bool isShown = timeLimitCnt < timeLimitCntMax - 10;
  battleTimeLimitText->text = isShown ? fmt::format("残り時間：{}", timeLimitCnt / 30) : "";
  battleTimeLimitText->object().parent()->setActive(isShown);
  if (timeLimitCnt >= 1) return;
  FieldPhotonMessageLogScript::battleTimeoutMessage();
  // Must be set before battleEnd(), because end() reads it: the timeout message takes the place of
  // the one for winning or losing.
  isShowWinLoseChatMessage = false;
  near_.side->battleEnd();
}

// The spectator

/// Only for show: the turns come from the histories. Presses may be missed, so each opens the menu that it needs.
void VersusBattle::replayPresses() {
  const BattlePhotonCPUScript* const watched = near_.controller.get();
  // The watched device may be ahead or behind. Its presses are shown only while both count the
  // same turn and no replacement is due.
  const bool isInStep = !isTurnPlaying_ && watched && watched->turnCnt == turnCnt_ && !near_.mustReplace;
  CommonStatus::kansenCtrlable = isInStep && watched->ctrl != CommonStatus::kansenCtrl;
  if (!CommonStatus::kansenCtrlable) return;
  CommonStatus::kansenCtrl = watched->ctrl;
  CommonStatus::kansenCtrlIndex = watched->ctrlIndex;

  const auto list = World::any<IrekaeListScript>();
  if (const auto popup = World::any<GiveupPopupButtonScript>()) popup->no();
  // Only a press on a member needs the list to stay open; for any other press it is closed first.
  if (list && watched->ctrl != CTRL_PUSH_IREKAE_CHARA) list->backButtonPush();
  if (watched->ctrl != CTRL_PUSH_WAZA) press(&BattleWazaBackButtonScript::push);
  // Codes without a case open nothing. A confirmed give-up, for one, takes effect through `gaveUp`
  // in the history.
  switch (watched->ctrl) {
    case CTRL_PUSH_TATAKAU:
      return press(&BattleTatakauButtonScript::push);
    case CTRL_PUSH_WAZA:
      if (!watched->selected) return;
      // The move buttons are looked up only after this press has opened their menu, in case the
      // press that opened it was missed.
      press(&BattleTatakauButtonScript::push);
      for (const auto& button : World::all<BattleWazaButtonScript>())
        if (button->index == CommonStatus::kansenCtrlIndex) button->push();
      return;
    case CTRL_PUSH_IREKAE:
      return press(&BattleIrekaeButtonScript::push);
    case CTRL_PUSH_IREKAE_CHARA:
      for (const auto& button : World::all<IrekaeCharaButtonScript>())
        if (button->chara->memberIndex == CommonStatus::kansenCtrlIndex) button->push();
      return;
    case CTRL_PUSH_GIVE_UP:
      return press(&BattleGiveupButtonScript::push);
  }
}
