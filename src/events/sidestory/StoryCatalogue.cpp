/*
 * Holds the table of special stories and turns a class name into a filled-in AnotherStory. The
 * rows are constant data, and create() is the way out of them: it finds the row whose number is in
 * the requested name, derives the mode, the title's class name and the member-save switch from
 * that number, and takes the rest over field by field. A name without a row gives a null pointer,
 * so callers have to test the result. Adding a story means adding a row, while a new property
 * needs both a member in Row and an assignment in create().
 */
#include "core/status/Story.h"
#include "events/sidestory/AnotherStory.h"
#include "field/CharaChip.h"

namespace {

using Chip = PlayerChipType;

// Rows are filled by position, so the order of these members is the order of the values in the
// table. From playerName on there are defaults, which may be left off at the end but not skipped:
// story 20003 spells out two empty strings, Chip::TAVI and {} just to reach startDate.
struct Row {
  int number;
  const char *name, *setsumei, *setsumei2;
  const char* startFieldName;
  float x, y;
  int nanido;
  // Only side stories have a hero of their own.
  const char *playerName = "", *playerSyougouName = "";
  Chip chip = Chip::TAVI;
  std::vector<AnotherStory::Member> members{};
  const char* startDate = "";
};

// clang-format off
const Row rows[] = {
    {10101, "ようかんマンの入試",
     "チャンピオンタワーの四天王になるべくチャンピオンに挑むようかんマン。果たして入試に合格できるのか！？",
     "達成すると称号「ヽ|・∀・|ノ」がもらえる",
     "Field00044", 126, 30, 2, "ようかんマン", "ヽ|・∀・|ノ", Chip::YOUKANMAN,
     {{"Chara00403", 50, {{3, "Skill00922"}}},
      {"Chara00401", 50, {{2, "Skill00226"}, {3, "Skill00744"}}},
      {"Chara00235", 50, {}, {"Item01031", "Item01216"}},
      {"Chara00237", 50, {{0, "Skill00820"}, {3, "Skill00965"}}},
      {"Chara00258", 50, {{3, "Skill00744"}}},
      {"Chara00359", 55, {}, {"Item01073", "Item01044"}}}},
    {10102, "おにぎり山の決戦", "", "達成すると称号「＼＼　 おにぎりワッショイ！！　／／」がもらえる",
     "Field00046", 126, 30, 3, "おにぎり", "＼＼　 おにぎりワッショイ！！　／／", Chip::ONIGIRI},
    {10103, "遺跡発掘！",
     "水道管工事をしていたショボーンは地下から遺跡を掘り起こした。中はどうなっているのか気になったショボーンは遺跡の奥へ・・・",
     "達成すると称号「遺跡を発掘した」がもらえる",
     "Field00044", 126, 30, 2, "ショボーン", "遺跡を発掘した", Chip::SYOBON},
    {10104, "冥界の神殿", "tanasinn...", "達成すると称号「tanasinn」がもらえる",
     "Field00044", 126, 30, 5, ">>1", "tanasinn", Chip::ICHISAN},
    {10105, "洞窟のお宝", "洞窟の湖に浮かぶ深層への穴。お宝が眠っているとされる深層を探索だ！",
     "達成すると称号「(´・ω・｀)」がもらえる",
     "Field00004", 47, 88.75f, 5, "しょぼーん", "(´・ω・｀)", Chip::SYOBON,
     {{"Chara00461", 55, {}, {"Item01247"}},
      {"Chara00458", 53, {}, {"Item01043"}},
      {"Chara00459", 51, {}, {"Item01037"}},
      {"Chara00467", 54, {}, {"Item01250"}},
      {"Chara00469", 55, {}, {"Item01248", "Item00111"}},
      {"Chara00466", 58, {{2, "Skill01086"}}, {"Item01249"}}}},
    {10106, "海底遺跡", "", "達成すると称号「遺跡調査団」がもらえる",
     "Field00004", 47, 88.75f, 5, "ハゲ", "遺跡調査団", Chip::HAGE,
     {{"Chara00467", 50, {}, {"Item01250"}},
      {"Chara00465", 50, {}, {"Item01207"}},
      {"Chara00466", 50, {{2, "Skill01086"}}, {"Item01249"}},
      {"Chara00468", 50, {}, {"Item01200"}},
      {"Chara00464", 50, {}, {"Item01251", "Item01006"}},
      {"Chara00469", 55, {}, {"Item01248", "Item00111"}}}},
    {20001, "タビロン2周年イベント", "タビロン2周年を記念してパーティを開催したタビー達。",
     "製作者に話しかけると、称号「タビロン2周年記念」と記念装備「2周年の箱」がもらえる",
     "Field20001", 24, 46, 0},
    {20002, "タビロン3周年イベント", "タビロン3周年を記念してパーティを開催したタビー達。",
     "流石兄弟に話しかけると、称号「タビロン3周年記念」と記念タビロン「DJ兄弟」がもらえる",
     "Field20002", 24, 46, 0},
    {20003, "タビロン4周年イベント", "タビロン4周年を記念してコスモレストランに集まったタビー達。",
     "製作者に話しかけると、称号「タビロン4周年記念」と記念装備「ブリューナク」がもらえる",
     "Field20003", 24, 46, 0, "", "", Chip::TAVI, {}, "2021/01/01"},
    {30001, "タビロン1万DL記念ダンジョン", "タビロン1万DLを記念して作られたダンジョン",
     "ゴールにたどり着くと称号「タビロン1万DL記念」と記念装備「1万DLの腕輪」がもらえる",
     "Field00003", 466.5f, 9.5f, 1},
};
// clang-format on

}  // namespace

std::shared_ptr<AnotherStory> AnotherStory::create(const std::string& className) {
  // The projection builds the full name of a row for the comparison, so "AnotherStory10103" finds
  // row 10103. The match is exact.
  const auto row =
      std::ranges::find(rows, className, [](const Row& row) { return fmt::format("AnotherStory{}", row.number); });
  if (row == std::end(rows)) return nullptr;
  // Numbers below 20000 are side stories: 10106 gives true, 20001 and 30001 give false. The result
  // decides both the mode and useMemberSave, so a number picked from the wrong range changes both.
  const bool isSideStory = row->number < 20000;
  auto story = std::make_shared<AnotherStory>();
  story->className = className;
  story->mode = isSideStory ? CommonStatus::StoryMode::AnotherStory : CommonStatus::StoryMode::EventStory;
  story->syougouClassName = fmt::format("Syougou{}", row->number);
  story->playerSyougouName = row->playerSyougouName;
  story->playerName = row->playerName;
  story->name = row->name;
  story->setsumei = row->setsumei;
  story->setsumei2 = row->setsumei2;
  story->startFieldName = row->startFieldName;
  story->startPosX = row->x;
  story->startPosY = row->y;
  story->playerCharaChipType = row->chip;
  story->useMemberSave = isSideStory;
  story->nanido = row->nanido;
  story->startDate = row->startDate;
  story->members = row->members;
  return story;
}
