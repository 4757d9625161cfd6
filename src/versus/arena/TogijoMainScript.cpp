/*
 * Builds the arena's menu and leads from it into a match. The start button runs a chain in which
 * each step is passed on as the continuation of the one before: version check, upload of the
 * party, search for an opponent, booking of the defeat, battle. The steps are static and hand over
 * their results through CommonStatus::charaBox, apart from the opponent's name, which travels as
 * an argument. The menu's other buttons open scenes that can return here.
 */
#include "battle/BattleStart.h"
#include "core/CommonFunc.h"
#include "core/SceneChanger.h"
#include "core/status/Battle.h"
#include "core/status/Player.h"
#include "core/status/Possessions.h"
#include "menu/AudioScript.h"
#include "menu/HubMenu.h"
#include "menu/ScreenKit.h"
#include "menu/TojiruPopupScript.h"
#include "model/CharaBox.h"
#include "screens/party/BoukenMainScript.h"
#include "versus/AppUpdateCheck.h"
#include "versus/arena/TogijoKit.h"

namespace {

/// The scene "Togijo". A match starts with a chain of requests, of which a failure repeats only the one that failed.
class TogijoMainScript : public OrvithMonoBehaviour {
public:
  void pushTatakai() {
    // The touch check comes first, so a rejected touch does not reach boukenCheck().
    if (!CommonFunc::singleTouchCheck() || !BoukenMainScript::boukenCheck()) return;
    AudioScript::startSE_Submit1();
    taisen();
  }
  void pushKoukoku() { open("TogijoKoukoku"); }
  void pushRanking() { open("TogijoRanking"); }
  void pushTesting() {
    // open() does its own touch check, so none is made here. Without the timeline setting, the
    // popup leads to the settings instead of the test battle.
    if (CommonStatus::getTimelineSettingFlg()) return open("TogijoTesting");
    TojiruPopupScript::create("先に設定を行ってください（ ・∀・）", [this] { pushSettingButton(); });
  }
  void pushSettingButton() {
    if (CommonFunc::singleTouchCheck()) screens::openPopup("Timeline/TimelineSettingPopup");
  }
  void pushModoruButton() {
    if (!CommonFunc::singleTouchCheck()) return;
    AudioScript::startSE_Modoru1();
    SceneChanger::goScene("Bouken");
  }

private:
  static void open(const std::string& sceneName) {
    if (!CommonFunc::singleTouchCheck()) return;
    AudioScript::startSE_Select1();
    // The scene is opened as backable, so that backScene() in the ranking and in the strengthening
    // scene finds its way back here.
    SceneChanger::goSceneAsBackable(sceneName);
  }

  static void taisen() {
    // The members' status is set up before the chain begins, because the later steps upload the
    // party and read its strength.
    CommonStatus::charaBox->initStatusBoukenMember();
    versus::appUpdateCheck(updateTaisenData);
  }

  static void updateTaisenData() {
    engine::Form party;
    // The party's fields go in as `before`, so they stand ahead of the strength and the highest
    // level in the form.
    CharaBox::partyString(*CommonStatus::charaBox->boukenMember).each([&](const char* key, const std::string& text) {
      party.emplace_back(key, text);
    });
    togijo::partyCall("CreateTogijoData.php", "togijoUpload", party).write(createEnemysData);
  }

  // The reply is parsed inside the handler and not in the returned action, so the next request
  // starts only once the enemies have been read. createEnemysForDBData() also fills `name`, which
  // is therefore cleaned only after that call.
  static void createEnemysData() {
    togijo::partyCall("SelectTogijoData_v2.php", "togijoSearch")
        .send([](const std::string& res) -> ServiceCall::Action {
          std::string name;
          CommonStatus::charaBox->boukenEnemys =
              std::make_shared<CharaList>(CharaBox::createEnemysForDBData(res, name));
          return [name = CommonFunc::clearWordForName(name)] { updateSocreData(name); };
        });
  }

  /// Books the defeat in advance, so that a match which is never finished counts as lost.
  static void updateSocreData(const std::string& opponent) {
    // The lose score is negative, so adding it lowers the day's score. Wins and losses are sent as
    // 0 here, because the result scene counts the match once its outcome is known; a 1 here would
    // count a defeat twice.
    const std::string defeat = std::to_string(CommonStatus::charaBox->getTogijoLoseScore());
    togijo::partyCall("CreateTogijoScoreData.php", "togijoBook", {},
                      {{"plusScore", defeat}, {"plusWin", "0"}, {"plusLose", "0"}})
        .write([opponent] { togijoIn(opponent); });
  }

  // Reached only after the defeat has been booked. The result scene relies on that when it takes
  // the defeat out again.
  static void togijoIn(const std::string& opponent) {
    battle::start({.mode = CommonStatus::BATTLE_MODE_TAISEN,
                   .enemies = *CommonStatus::charaBox->boukenEnemys,
                   .music = battle::anyMatchTune(),
                   .scenery = "arena",
                   .opponent = opponent});
  }
};

const DefineScene scene("Togijo", [] {
  using Script = TogijoMainScript;
  const auto screen = look::screen({.title = "闘技場", .scenery = "arena", .hasBack = true});
  const auto script = screen.canvas->add<Script>().get();
  screens::buttonOf(*screen.board, "Header/BackButton")->listen(script, &Script::pushModoruButton);
  look::iconButton(screen.board->child("Header"), "SettingButton", {380, -8}, "gear", look::Skin::Quiet)
      ->listen(script, &Script::pushSettingButton);

  constexpr float rowHeight = 130;
  const auto [top, party, start] = look::strips(screen.body, {0, 270, 140});
  // Read while the scene is built, to mark the strengthening button as active.
  const bool isBoosted = CharaBox::togijoKyokaBai > 0;
  // The height is reserved for 3 rows and has to match the number of menu.add() calls below.
  HubMenu menu(top, {"AA/シャキーン忍者", "強さの近い相手と勝負だ！", ELE_THUNDER}, HubMenu::heightOf(3, rowHeight),
               rowHeight);
  menu.add("KoukokuButton",
           {"Icon/star", "メンバー強化", "次の試合だけ、ステータス２倍", "", isBoosted ? "強化中" : ""})
      ->listen(script, &Script::pushKoukoku);
  menu.add("RankingButton", {"Icon/trophy", "ランキング", "その日のスコアで勝負。上位3人にごほうび"})
      ->listen(script, &Script::pushRanking);
  menu.add("TestingButton", {"Icon/people", "テスト対戦", "登録したメンバーどうしで腕だめし"})
      ->listen(script, &Script::pushTesting);

  // Without a box the scene still opens, only without the party window. A negative strength is
  // shown as 0.
  if (const auto& box = CommonStatus::charaBox)
    togijo::showParty(party, fmt::format("出場メンバー　強さ {}", std::max<int64_t>(box->getBoukenMemberStrength(), 0)),
                      *box->boukenMember);
  look::button(start, "TatakaiButton", {0, 0, 860, 140}, "対戦する！", look::Skin::Primary, "sword")
      ->listen(script, &Script::pushTatakai);
});

}  // namespace
