/*
 * Turns the counters and the party of a finished arena match into labelled bonus points. A win is
 * checked against constant tables in a fixed order: counters, favourite characters, the chase
 * picture, races, elements. That order is also the order of the returned lines. A defeat gets a
 * consolation line and, if the whole party fell, a part of the lost score back.
 */
#include "versus/arena/ScoreLines.h"

#include <algorithm>

namespace {

// As the upper bound is inclusive, the largest int64_t leaves a rule open at the top.
constexpr int64_t orMore = INT64_MAX;

/// Both bounds are inclusive.
constexpr struct {
  // The pointer to member lets one loop serve different counters. The ranges of one counter don't
  // overlap, so each counter gives at most one line. Gaps give none: 3 items used score nothing, 7
  // score 3000.
  int64_t TogijoCnt::* counter;
  int64_t from, to;
  const char* label;
  int64_t points;
} counterRules[] = {
    {&TogijoCnt::itemUseCnt, 0, 0, "アイテムを使わなかった", 100},
    {&TogijoCnt::itemUseCnt, 5, 9, "アイテムの王者", 3000},
    {&TogijoCnt::itemUseCnt, 10, orMore, "アイテム依存症", 5000},
    {&TogijoCnt::battleTurnCnt, 0, 9, "キングブーン⊂二（　＾ω＾）二⊃", 1000},
    {&TogijoCnt::battleTurnCnt, 10, 14, "スピードブーン⊂二（　＾ω＾）二⊃", 500},
    {&TogijoCnt::battleTurnCnt, 15, 19, "ブーン⊂二（　＾ω＾）二⊃", 100},
    {&TogijoCnt::mikataDeathCnt, 0, 0, "全員生存", 2000},
    {&TogijoCnt::mikataDeathCnt, 1, 2, "被害が少ない", 1000},
    {&TogijoCnt::mikataDamageCnt, 1, 99, "ダメージLv１", 100},
    {&TogijoCnt::mikataDamageCnt, 100, 999, "ダメージLv２", 500},
    {&TogijoCnt::mikataDamageCnt, 1'000, 9'999, "ダメージLv3", 1000},
    {&TogijoCnt::mikataDamageCnt, 10'000, 99'999, "ダメージLv4", 2000},
    {&TogijoCnt::mikataDamageCnt, 100'000, 999'999, "ダメージLv5", 3000},
    {&TogijoCnt::mikataDamageCnt, 1'000'000, 9'999'999, "ダメージLv6", 4000},
    {&TogijoCnt::mikataDamageCnt, 10'000'000, orMore, "ダメージLv7", 5000},
};

constexpr std::pair<std::string_view, const char*> favouriteClasses[] = {
    {"Chara00001", "主人公参上( ´∀｀)"},
    {"Chara00007", "ギコのおともだち(,,ﾟДﾟ)"},
    {"Chara00002", "しぃのおともだち(*ﾟーﾟ)"},
};

/// For 8頭身 and 1さん in one party.
constexpr const char* chasePicture[] = {
    "（（（　）））", " （´Д｀； ）　ｷﾓｲﾖ～", "  / つ１ _つ", "　人 　Ｙ", " し'（＿）",
};

constexpr std::pair<std::string_view, const char*> races[] = {
    {"タビー族", "オールタビー( ´∀｀)"}, {"ギコ族", "ギコ軍団(,,ﾟДﾟ)"},
    {"ブーン族", "ブーン隊（´ω｀）"},    {"モララー族", "モララーがいっぱい（ ・∀・）"},
    {"ソフト族", "※ソフトクリームです"}, {"兄者族", "兄者分身（　´_ゝ`）"},
    {"やきう民", "やきうのおにーたん"},
};

constexpr std::pair<int, const char*> elements[] = {
    {ELE_NONE, "無属性マスター"},    {ELE_FIRE, "火属性マスター"},   {ELE_WATER, "水属性マスター"},
    {ELE_THUNDER, "雷属性マスター"}, {ELE_GROUND, "地属性マスター"}, {ELE_WIND, "風属性マスター"},
    {ELE_ICE, "氷属性マスター"},     {ELE_PLANT, "木属性マスター"},  {ELE_LIGHT, "光属性マスター"},
    {ELE_DARK, "闇属性マスター"},    {ELE_DENSETSU, "伝説って？"},   {ELE_BEAST, "獣社会"},
};

}  // namespace

std::vector<togijo::ScoreLine> togijo::winBonus(const TogijoCnt& counters, const CharaList& party) {
  std::vector<ScoreLine> lines;
  for (const auto& [counter, from, to, label, points] : counterRules)
    if (counters.*counter >= from && counters.*counter <= to) lines.push_back({label, points});

  const auto has = [&](std::string_view className) {
    return std::ranges::any_of(party, [&](const auto& one) { return std::string_view(one->className) == className; });
  };
  for (const auto& [className, label] : favouriteClasses)
    if (has(className)) lines.push_back({label, 50});
  // Each line of the picture is a score line of its own, so the pair brings 5 * 20 = 100 points.
  if (has("Chara00003") && has("Chara00004"))
    for (const char* label : chasePicture) lines.push_back({label, 20});

  // A race or element counts only when six members share it, so a smaller party never gets these
  // lines.
  constexpr int fullParty = 6;
  const auto raceOf = [](const auto& member) { return std::string_view(member->race); };
  for (const auto& [race, label] : races)
    if (std::ranges::count(party, race, raceOf) == fullParty) lines.push_back({label, 200});
  for (const auto& [element, label] : elements)
    if (std::ranges::count(party, element, &CharaBase::ele) == fullParty) lines.push_back({label, 1000});
  return lines;
}

// The minus sign turns the negative score into a bonus: a `loseScore` of -505 gives 505 / 10 = 50
// points, as integer division drops the rest.
std::vector<togijo::ScoreLine> togijo::loseBonus(const TogijoCnt& counters, const CharaList& party, int64_t loseScore) {
  std::vector<ScoreLine> lines{{"(´・ω・)ｶﾜｲｿｽ", 10}};
  if (counters.mikataDeathCnt == std::ssize(party)) lines.push_back({"全員やられた", -loseScore / 10});
  return lines;
}
