// The crystal tower's lobby: it loads the player's row and offers to resume an interrupted run.
#include "core/CommonFunc.h"
#include "core/SceneChanger.h"
#include "core/status/Possessions.h"
#include "core/status/Story.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "events/tower/CrisFloorMainScript.h"
#include "events/tower/PrizeExchange.h"
#include "menu/TojiruPopupScript.h"
#include "menu/YesNoPopupScript.h"
#include "model/CharaBox.h"
#include "model/ItemBase.h"

namespace {

CristalStatus& tower = CommonStatus::_CristalStatus;

/// A question whose two answers both close it.
void ask(const std::string& question, const std::string& yes, const std::string& no, void (*onYes)(), void (*onNo)()) {
  // Both callbacks are built before the popup exists, so they share this holder, which is filled
  // once create has returned.
  const auto popup = std::make_shared<Ref<GameObject>>();
  const auto closeAnd = [popup](void (*action)()) {
    return [popup, action] {
      (*popup)->destroy();
      // The question is gone before its action runs, so an action that asks again, as
      // offerToResume does, doesn't stack one popup on another.
      action();
    };
  };
  *popup = YesNoPopupScript::create(question, yes, no, closeAnd(onYes), closeAnd(onNo));
}

/// Whether the member is the saved one with the same items and moves. Its HP and PP are lowered to the saved ones as
/// far as it matches.
bool takeOver(CharaBase& member, const CharaBase& saved) {
  // Items are compared pairwise by className, so the same items in another order don't match. The
  // moves below may stand in another order.
  if (!std::ranges::equal(member.items, saved.items, {}, &ItemBase::className, &ItemBase::className)) return false;
  const auto moves = member.getAllSkills(), savedMoves = saved.getAllSkills();
  if (moves.size() != savedMoves.size()) return false;
  for (const auto& savedMove : savedMoves) {
    const auto move = std::ranges::find(moves, savedMove->className, &SkillBase::className);
    if (move == moves.end()) return false;
    (*move)->pp = std::min((*move)->pp, savedMove->pp);
  }
  // A resume never heals: with 80 HP saved, a member at 120 drops to 80 and one at 50 stays at 50.
  member.hp = std::min(member.hp, saved.hp);
  return true;
}

// Rebuilds the saved party from the row, with the HP and PP stored there, and looks each saved
// member up by className, so the order of the party doesn't matter.
bool matchesParty(const CrisUserDataTable& row) {
  const CharaBox::CreateMemberParam state{.chara_hps = row.chara_hps, .chara_pps = row.chara_pps};
  const CharaList saved = CharaBox::CreateUnmineMember(row, &state);
  const CharaList& party = *CommonStatus::charaBox->boukenMember;
  return saved.size() == party.size() && std::ranges::all_of(saved, [&](const auto& savedMember) {
           const auto member = std::ranges::find(party, savedMember->className, &CharaBase::className);
           return member != party.end() && takeOver(**member, *savedMember);
         });
}

/// Stops at the first part that is no number; the floor draws the foes that are then missing.
void readFoes(const std::string& indexes) {
  for (const std::string& part : text::split(indexes, ',')) {
    const auto index = numbers::readLong(part);
    // "3,x,5" leaves just 3 in the list.
    if (!index) return log::warning("the resumed floor's foes can't be read: {}", indexes);
    tower.EncountIndeies.push_back(int(*index));
  }
}

class CrisLobyMainScript : public OrvithMonoBehaviour {
public:
  void started() override {
    if (tower.IsDataLoaded) return;
    tower = {};
    // The data must be loaded before the exchange is resumed, because resume reads the points
    // again only if IsDataLoaded is set. The offer waits until that exchange has ended.
    CrisFloorMainScript::LoadCrisMyData([] {
      PrizeExchange::resume([] {
        if (CommonStatus::_RestoreCristalStatus) offerToResume();
      });
    });
  }

private:
  static void offerToResume() {
    ask("階層を上がった時点での途中データがあります\n続けますか？（ ・∀・）\n※メンバーは同一であること\n"
        "※階層を上がった時のHP・PP以下で再開されます",
        "続ける", "破棄", restoreStart,
        [] { ask("本当に破棄しますか？？", "破棄", "まって", hakiExec, offerToResume); });
  }

  static void hakiExec() {
    // Floor 0 is sent as the current floor, and take offers a resume from floor 2 on. The counters
    // are reset after the update is booked, since a retry fills its form from them again.
    CrisFloorMainScript::UpdateCrisUserData(CrisFloorMainScript::newReceipt(), 0, 0, [] {
      TojiruPopupScript::create("途中データを破棄しました");
      tower.ResetCount();
      CrisFloorMainScript::LoadCrisMyData([] {});
    });
  }

  static void restoreStart() {
    // This copy keeps the row alive while restore resets the status that held it.
    const auto row = CommonStatus::_RestoreCristalStatus->RestoreTable;
    // Stays false unless matchesParty runs to its end, so a row that can't be rebuilt counts as a
    // different party.
    bool matches = false;
    guarded("crystal tower", "resume", [&] { matches = matchesParty(*row); });
    if (matches) return restore(*row);
    ask("メンバーの内容が異なるため再開できません(´・ω・｀)"
        "\nメンバーやその装備品を階を上がった時点での途中データと一致させてください\n"
        "一致できないときは破棄を選んでください",
        "破棄", "もどる", hakiExec, cancel);
  }

  static void cancel() {
    // With the flag still set, the next lobby would return at once from started and not offer the
    // run again.
    tower.IsDataLoaded = false;
    CommonStatus::_RestoreCristalStatus.reset();
    SceneChanger::goSceneNoPositionSave("Bouken");
  }

  static void restore(const CrisUserDataTable& row) {
    tower.Floor = row.current_floor;
    tower.TotalGiveBp = row.current_total_bp;
    tower.WinCount = row.current_all_win_cnt;
    // UpdateCrisUserData sends WinCountInFloor as "encounted_cnt", so it is read back from there
    // and not from the floor's win count.
    tower.WinCountInFloor = row.encounted_cnt;
    // readFoes appends, so the list has to be empty first.
    tower.EncountIndeies.clear();
    tower.nextRestoreEncountData = !row.encount_indeies.empty();
    if (tower.nextRestoreEncountData) readFoes(row.encount_indeies);
    CommonStatus::_RestoreCristalStatus.reset();
    // Floor 12 leads to the scene "Cris00012".
    CommonFunc::FadeIn({}, [] { SceneChanger::goScene(fmt::format("Cris{:05}", tower.Floor)); }, World::find("Boad"));
  }
};
const Register<CrisLobyMainScript> registered;

}  // namespace
