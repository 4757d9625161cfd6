/*
 * Plays the death of the player's character on a field. Both kinds of death show their lines first
 * and then hand over to a common last step, which leaves the field for the game over scene. In a
 * stage's test play the character's words give way to a remark that depends on the number of
 * deaths.
 */
#include "events/FieldDeath.h"

#include "core/status/Field.h"
#include "core/status/Story.h"
#include "events/FieldEvents.h"
#include "field/FieldControl.h"
#include "field/objects/GameOver.h"

namespace {

const DefineEvent<FieldEvent_FieldDeath> fieldDeath("FieldEvent_FieldDeath");
const DefineEvent<FieldEvent_CliffDeath> cliffDeath("FieldEvent_CliffDeath");
const DefineEvent<FieldEvent_FieldDeath_2> lastStep("FieldEvent_FieldDeath_2");

// Two lines of one talk: what the character says, and what is told about him.
struct LastWords {
  PlayerChipType chip;
  const char *said, *told;
};

/// Who isn't listed speaks as the first.
constexpr LastWords lastWords[] = {
    {PlayerChipType::TAVI, "こ・・こんなところで・・死ぬわけには・・\nごふっ(´Д｀)", "タビーは　いきたえた"},
    {PlayerChipType::SHI, "お腹空いたし　もう帰るね", "しぃは　帰宅した"},
    {PlayerChipType::GIKO, "足がつったー！！！！", "ギコは　動けなくなった"},
    {PlayerChipType::SYOBON, "しょぼーん(´・ω・｀)", "しょぼーんは　もう一度やらないか？と訴えかけている"},
    {PlayerChipType::OWATA, "人生ｵﾜﾀ＼(^o^)／", "悲しい音だけが　響き渡った"},
    {PlayerChipType::YOUKANMAN, "うわ　カドが欠けたヽ|・∀・；|ノ", "ようかんマンは　落ち込んだ"},
    {PlayerChipType::YOUKANMAN, "ぐわーーーー！ヽ|；∀；|ノ", "ようかんマンは　ばらばらになった"},
};

// The first line has the character's portrait, standing and facing down; the second has none.
std::vector<FieldMessage> linesOf(const LastWords& words) {
  return {{chip::path(words.chip), chip::walkFrame(direction::down, chip::standingStep), words.said},
          {"", 0, words.told}};
}

// Counts 5 and 10 have a line of their own and 15 and up share one. The rest, such as 7 or 12, get
// the plain line.
const char* testPlayLine(int count) {
  if (count >= 15) return "ぼくは　くじけない";
  if (count == 10) return "…少し難しすぎたか？";
  return count == 5 ? "やれやれだぜ" : "テストプレイで　いきたえた";
}

}  // namespace

// Needs `fieldControl` for the player's chip, so it must be set before this runs.
void FieldEvent_FieldDeath::ManualConstractor() {
  nextFieldEvent = std::make_shared<FieldEvent_FieldDeath_2>();
  if (CommonStatus::getStoryMode() == CommonStatus::StoryMode::FieldCustomEditor)
    return addMessages({{"", 0, testPlayLine(++testPlayDeathCnt)}});
  // A character listed twice gets two sets, of which `messageExec` draws one.
  for (const LastWords& words : lastWords)
    if (words.chip == fieldControl->playerChip) addMessages(linesOf(words));
  if (fieldRandomMessages.empty()) addMessages(linesOf(lastWords[0]));
}

// Runs as soon as the first line is up, so the field already stands still during the last words.
void FieldEvent_FieldDeath::originalExec() { CommonStatus::fieldStop = true; }

FieldEvent_CliffDeath::FieldEvent_CliffDeath() {
  addMessages(linesOf({PlayerChipType::TAVI, "あ～れ～(´Д｀)", "タビーは　崖の下で一生を終えた"}));
  nextFieldEvent = std::make_shared<FieldEvent_FieldDeath_2>();
}

void FieldEvent_FieldDeath_2::GameOverToScene() { gameOver::leaveField(); }

// This step has no lines, so without the wait `exec` would end it at once, and `release` would let
// the player move again.
void FieldEvent_FieldDeath_2::originalExec() {
  // The player stays stopped until the scene is gone.
  waitForEnd();
  GameOverToScene();
}
