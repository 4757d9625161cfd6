// The option sets. Stages store positions: never reorder the options of a set or the entries of a list.
#include "editor/objects/OptionSets.h"

#include <algorithm>

#include "editor/objects/Binders.h"

namespace {

using Option = std::shared_ptr<CellItemSyousaiOption>;
using Labels = std::vector<const char*>;

/// One number, or all from `first` to `last`.
struct Run {
  // Not explicit, so a list can mix single numbers with runs, as `headings` does with 125 and 140.
  Run(int only) : Run(only, only) {}
  // The last value is included when the steps land on it: Run(0, 315, 45) ends at 315. The step
  // must be above 0 for the loop in plain() to end.
  Run(int first, int last, int step = 1) : first(first), last(last), step(step) {}
  int first, last, step;
};
using Runs = std::vector<Run>;

/// Plain numbers; `initial` is a value.
Option plain(std::string label, const Runs& runs, int initial) {
  const auto option = std::make_shared<CellItemSyousaiOption>();
  option->Label = std::move(label);
  for (const Run& run : runs)
    for (int value = run.first; value <= run.last; value += run.step) option->Indexes.push_back(value);
  // Turns the initial value into its position, since that is what is selected and stored: 10 in
  // `boxSizes` is position 9. A value that no run yields gives the position after the last entry,
  // and value() then throws.
  option->SelectIndex = int(std::ranges::find(option->Indexes, initial) - option->Indexes.begin());
  return option;
}

// The value is the position plus `first`: in a range from -30 to 30, position 30 is 0. Lowering
// `first` would therefore change what stored positions mean, while raising `last` doesn't.
Option range(std::string label, int first, int last, int initial) {
  return plain(std::move(label), {Run(first, last)}, initial);
}

/// Named choices; `initial` is a position.
Option valued(std::string label, std::vector<LabelAndValue<std::string, int>> entries, int initial = 0) {
  const auto option = std::make_shared<CellItemSyousaiOption>();
  option->Label = std::move(label);
  option->OptionLabelAndValues = std::move(entries);
  option->SelectIndex = initial;
  return option;
}

/// Named choices whose values are their positions.
Option choices(std::string label, const Labels& labels, int initial = 0) {
  std::vector<LabelAndValue<std::string, int>> entries;
  // The size is read before the entry goes in, so the first label gets 0.
  for (const char* name : labels) entries.push_back({name, int(entries.size())});
  return valued(std::move(label), std::move(entries), initial);
}

/// 0, 1, -1, 2, -2 and so on.
Runs bothWays(int last) {
  Runs runs = {0};
  // Value n stands at position 2n - 1 and -n at 2n, so 10 is at 19 and -10 at 20. A larger `last`
  // only adds to the end, which leaves stored positions as they were.
  for (int value = 1; value <= last; value++) runs.insert(runs.end(), {value, -value});
  return runs;
}

// 76 sizes: 1 to 50 are at positions 0 to 49, 60 to 200 at 50 to 64, 250 to 500 at 65 to 70, and
// 600 to 1000 at 71 to 75.
const Runs boxSizes = {{1, 50}, {60, 200, 10}, {250, 500, 50}, {600, 1000, 100}};
// Not an even circle: between 105 and 165 there are only 125 and 140. 90 is at position 6 and 180
// at 11.
const Runs headings = {{0, 105, 15}, 125, 140, {165, 345, 15}};
const Runs flightSpeeds = {{1, 10}, {15, 50, 5}, {60, 200, 10}};
const Runs eighths = {0, 45, -45, 90, -90, 135, -135, 180};
const Runs barAngles = {0, 30, 45, 60, 90, 120, 135, 150, 180, 210, 225, 240, 270, 300, 315, 330};
// 50, the rotating bar's initial speed, is at position 12. No speed is negative, so the sets that
// use this list have a separate option for the direction.
const Runs turnSpeeds = {{0, 5}, {10, 30, 5}, {40, 100, 10}, {125, 200, 25}, {250, 500, 50}, {600, 1000, 100}};
// The binders use these as the mass of the turning body; the list starts at 1, so it offers no
// mass of 0.
const Runs hingeStrengths = {{1, 10}, {15, 30, 5}, 40, {50, 500, 50}, {600, 1000, 100}};
const Runs launchDistances = {{10, 100, 10}, {150, 300, 50}, 400, {500, 5000, 500}, {6000, 10000, 1000}};
const Labels metalColors = {"シルバー",         "ブラッドレッド",     "メタルグリーン",     "マリンブルー",
                            "シャインイエロー", "ファンシーピンク",   "ダークパープル",     "ジェントルマン",
                            "クリスタルブルー", "クラシックグリーン", "サンセットオレンジ", "tanasinn"};
// waterColor() in GimmickBinders.cpp has a table of the same 14 entries in the same order. A label
// added here alone would make that lookup throw when chosen.
const Labels waterColors = {"半透明青",
                            "弱透明青",
                            "強透明青",
                            "クリア",
                            "シャボンホワイト",
                            "ブルーハワイ",
                            "ストロベリーサイダー",
                            "メロンソーダ",
                            "グレープジュース",
                            "ブルースライム",
                            "グリーンスライム",
                            "レッドスライム",
                            "ダークスライム",
                            "tanasinn"};
// The position is the course number that setCourse() gets: → is 1 and ← is 3. The walker's set
// names just those two, with these numbers as values.
const Labels courses = {"↑", "→", "↓", "←", "時計回り", "反時計回り"};

// A function, so that each set that calls it gets an option and a selection of its own, unlike
// those in Shared.
Option shiftX() { return choices("位置調整X", {"真ん中", "右半マスずらし", "左半マスずらし"}); }
Option shiftY() { return choices("位置調整Y", {"真ん中", "上半マスずらし", "下半マスずらし"}); }
Option barAngle() { return plain("角度", barAngles, 0); }
Option hitType() { return choices("判定特性", {"ぶつかる", "とおりぬける", "下から乗れる"}, 2); }

/// Options that stand in the sets of several groups below, and so have one selection in the palette.
struct Shared {
  // Sets 3, 4 and 64 hold these two, so a height chosen for one ground in the palette is there for
  // the others too.
  Option groundHeight = range("縦幅", 1, 30, 5), groundWidth = range("横幅", 1, 30, 5);
  Option depth = range("奥行き", 0, 30, 0), depthSide = choices("奥行き方向&描画順", {"奥", "手前"});
};

// Returns the new set so that a caller can go on to give it a text or other selections. A number
// that is already taken throws.
CellItemSyousai& add(OptionSets& sets, int number, CellItemSyousai::Binder binder, CellItemSyousai::Options options) {
  const auto [place, isFree] =
      sets.emplace(number, std::make_shared<CellItemSyousai>(number, binder, std::move(options)));
  if (!isFree)
    throw std::logic_error(
        fmt::format("two option sets have the number {}: give the new one a number that is free", number));
  return *place->second;
}

void giveText(CellItemSyousai& set, std::string caption, std::string text) {
  set.TextName = std::move(caption);
  // Having a value, even an empty string, is what makes this a set with a text for saving and
  // loading.
  set.TextInput = std::move(text);
}

void addBlockSets(OptionSets& sets, const Shared& shared) {
  // One option in sets 1, 2 and 3, so the three share their colour in the palette.
  const auto dungeonColor =
      choices("色", {"ノーマル", "ダンジョンレッド", "ダンジョングリーン", "ダンジョンブルー", "ダンジョンイエロー",
                     "ダンジョンピンク", "ダンジョンパープル", "ダンジョンダーク", "ダンジョンクリスタル",
                     "サンドプレス", "時の遺跡", "天界"});
  add(sets, 1, binders::dungeonBlock, {dungeonColor});
  add(sets, 2, binders::pillar, {range("長さ", 1, 30, 3), plain("角度", {0, 45, 90, -45}, 0), dungeonColor});
  add(sets, 3, binders::dungeonGround, {shared.groundHeight, shared.groundWidth, dungeonColor});
  add(sets, 4, binders::ground, {shared.groundHeight, shared.groundWidth});
  add(sets, 5, binders::scaledBlock, {range("サイズ", 1, 4, 1)});
  add(sets, 6, binders::crescentBlock,
      {plain("消滅時間", {{10, 100, 10}, {125, 300, 25}, {350, 500, 50}, {600, 1000, 100}}, 100),
       range("消滅速度", 1, 20, 10), range("サイズ", 1, 4, 1)});
  add(sets, 7, binders::vanishingBlock, {range("消滅間隔", 1, 20, 10)});
  add(sets, 8, binders::conveyor, {range("速度", 1, 10, 5)});
  add(sets, 9, binders::forceBlock, {range("力", 1, 20, 10)});
  add(sets, 10, binders::pipePart,
      {choices("侵入可否", {"可", "不可"}), choices("色", metalColors),
       choices("素材", {"メタル", "フラット", "弱透明", "半透明", "強透明"}), shiftX(), shiftY()});
  // The colour's values count from 1 and its positions from 0: the initial position 4 is green,
  // with value 5.
  add(sets, 11, binders::star,
      {range("消滅間隔", 0, 20, 0), valued("星の色",
                                           {{"ホワイト", 1},
                                            {"レッド", 2},
                                            {"ブルー", 3},
                                            {"イエロー", 4},
                                            {"グリーン", 5},
                                            {"ピンク", 6},
                                            {"パープル", 7},
                                            {"グレー", 8},
                                            {"ブラック", 9},
                                            {"tanasinn", 10}},
                                           4)});
  // The contents have their position as value, while hits and type count from 1: position 2 of the
  // hits is 3 hits. New contents go at the end, so that stored positions still name the same item.
  add(sets, 12, binders::itemBlock,
      {choices("中身", {"コイン（自動取得）",
                        "コイン",
                        "カーリンググリーン",
                        "カーリングレッド",
                        "ジャンプ台",
                        "ボム",
                        "ボム3点セット",
                        "父者キノコ",
                        "鉄の剣",
                        "ウィップ",
                        "フリーズロッド",
                        "メルトロッド",
                        "リバウンドバブル",
                        "冥界のブーメラン",
                        "スポンジ",
                        "ぽ",
                        "てぃむぽっぽ",
                        "MORAL-B84",
                        "マジックソーダ",
                        "マジックソーダ_コイン入り",
                        "ブロックマジックソーダ",
                        "メルトゲル",
                        "メルトゲル_コイン入り",
                        "ブロックメルトゲル",
                        "ムーンスイッチ",
                        "インパクトブロック",
                        "カーリングミッドナイト",
                        "カーリングサンライト",
                        "ジサクジエン",
                        "またんき",
                        "いのちのかけら",
                        "ハンマー",
                        "スタティックロッド",
                        "ディメンションロッド",
                        "宇宙手鞠",
                        "エンジェルブーツ",
                        "ダッシュブーツ",
                        "マグネロッド",
                        "ほしうき",
                        "とげうき",
                        "木箱",
                        "鉄箱",
                        "ナチュラルマグネブロックS",
                        "ナチュラルマグネブロックN",
                        "マグネブロックS",
                        "マグネブロックN",
                        "マグネパッドS",
                        "マグネパッドN",
                        "プラズマロッド",
                        "ゴムブーツ",
                        "ノーマルジャンプ",
                        "モララチョコ",
                        "プレミアムモララチョコ",
                        "タビコーラ",
                        "非常食",
                        "食べごたえキノコ",
                        "エネルギータンク",
                        "毒薬",
                        "テトロドキシン",
                        "退化の霞",
                        "スタワー"}),
       valued("叩ける回数", {{"1回", 1},
                             {"2回", 2},
                             {"3回", 3},
                             {"4回", 4},
                             {"5回", 5},
                             {"6回", 6},
                             {"7回", 7},
                             {"8回", 8},
                             {"9回", 9},
                             {"10回", 10}}),
       valued("タイプ", {{"通常", 1}, {"隠し", 2}})});
  add(sets, 13, binders::turnBlock, {range("回転数", 1, 30, 5)});
}

void addMusicSets(OptionSets& sets) {
  // 20 entries, so the initial 100 is at position 19. Sets 14, 15 and 16 share this option, and
  // each begins with it because their binders build on one another.
  const auto strength = plain("音の強さ", {{5, 100, 5}}, 100);
  add(sets, 14, binders::noteStrength, {strength});
  const auto shift =
      choices("シフト", {"★ 0", "　 0.175", "○ 0.25", "　 0.425", "◎ 0.5", "　 0.675", "○ 0.75", "　 0.925", "　 0.11",
                         "　 0.22", "連 0.33", "　 0.44", "　 0.55", "連 0.66", "　 0.77", "　 0.88"});
  add(sets, 15, binders::shiftedNote, {strength, shift});
  // Position 8, the initial one, is a length of 1 cell. From position 16 on, lengthInCells()
  // calculates position minus 12, so whatever is added after 16 cells has to be 17, 18 and so on.
  const auto length = choices(
      "音の長さ",
      {"　 0.11", "　 0.175", "○ 0.25", "　 0.425", "◎ 0.5", "　 0.675", "○ 0.75", "　 0.925", "★ 1",  "　 1.25",
       "○ 1.5",   "　 1.75",  "◎ 2",    "　 2.5",   "○ 3",   "　 3.5",   "◎ 4",    "　 5",     "　 6", "　 7",
       "◎ 8",     "　 9",     "○ 10",   "　 11",    "◎ 12",  "　 13",    "○ 14",   "　 15",    "◎ 16"},
      8);
  add(sets, 16, binders::fullNote, {strength, shift, length});
  add(sets, 17, binders::noteLength, {length});
  add(sets, 18, binders::loopStart, {range("ループ回数（-1で無限）", -1, 10, -1)});
  // One option for the three triggers and the play line: a group chosen for one of them in the
  // palette is chosen for the others as well.
  const auto group = range("再生グループ", 1, 30, 1);
  add(sets, 19, binders::playTrigger,
      {group, plain("判定幅", {{1, 50}, {60, 100, 10}}, 10), plain("判定高", {{1, 50}, {60, 100, 10}}, 10)});
  add(sets, 20, binders::stopTrigger,
      {group, plain("判定幅", {{1, 50}, {60, 100, 10}}, 10), plain("判定高", {{1, 50}, {60, 100, 10}}, 10)});
  add(sets, 21, binders::restartTrigger,
      {group, plain("判定幅", {{1, 50}, {60, 100, 10}}, 10), plain("判定高", {{1, 50}, {60, 100, 10}}, 10)});
  const auto tempo = range("速度（テンポ）", 20, 270, 120);
  add(sets, 22, binders::tempoChange, {tempo});
  add(sets, 23, binders::staff, {range("拍子", 1, 4, 4), plain("小節数", {{1, 200}, {300, 1000, 100}}, 100)});
  // playLine() reads these nine by position. The height's initial 72 is at position 17, and the
  // pan's 0 is in the middle, at 20. In the lists for footing and autoplay the label for yes must
  // stay first, since the binder compares with 0.
  add(sets, 24, binders::playLine,
      {plain("音量", {{5, 100, 5}}, 100), tempo, choices("足場", {"あり", "なし"}),
       choices("<size=28>バニラノート音色（上級者向け）</size>", {"ピアノ",
                                                                  "オルゴール",
                                                                  "エレピ",
                                                                  "クラビネット",
                                                                  "オルガン",
                                                                  "パイプペダル",
                                                                  "ベース",
                                                                  "シンセベース",
                                                                  "アコギ",
                                                                  "エレキギター",
                                                                  "シンセリード",
                                                                  "ドラム",
                                                                  "ドラムマシン",
                                                                  "オーボエ",
                                                                  "フルート",
                                                                  "マリンバ",
                                                                  "鍵盤ハーモニカ",
                                                                  "ストリングス",
                                                                  "ｽﾄﾘﾝｸﾞｽ・ｽﾀｯｶｰﾄ",
                                                                  "ｽﾄﾘﾝｸﾞｽ・ﾋﾟｯﾂｨｶｰﾄ",
                                                                  "ブラス",
                                                                  "ティンパニ",
                                                                  "オーケストラ打楽器",
                                                                  "ハープ",
                                                                  "三角波",
                                                                  "矩形波",
                                                                  "ノイズドラム"}),
       choices("<size=28>音色変更対象（上級者向け）</size>",
               {"バニラノートのみ適用", "すべてに適用", "バニラソロ", "バニラミュート", "オールミュート"}),
       plain("縦幅（上級者向け）", {{0, 12}, {24, 72, 12}, {100, 1000, 100}, {1500, 3000, 500}}, 72),
       plain("パン（左右）", {{-100, 100, 5}}, 0), group, choices("自動再生", {"する", "しない"})});
}

/// Number 38 belongs to no row.
void addGimmickSets(OptionSets& sets) {
  add(sets, 25, binders::water, {choices("水の色", waterColors), choices("描画順", {"前面", "背面"})});
  // The initial 4 is the soap white that bubbleMaker() treats apart from the other colours, so
  // that label must stay at this position.
  add(sets, 26, binders::bubbleMaker,
      {choices("泡の色", waterColors, 4), choices("描画順", {"前面", "背面"}), range("生成間隔", 1, 40, 10),
       range("上昇速度", 1, 40, 10), range("半径", 1, 40, 20)});
  add(sets, 27, binders::waterSwitch,
      {plain("流入量（L/sec）", {1, 5, 10, 50, {100, 1000, 100}}, 500),
       plain("流出量（L/sec）", {1, 5, 10, 50, {100, 1000, 100}}, 500)});
  add(sets, 28, binders::screw,
      {range("サイズ", 1, 10, 1), plain("自動回転", turnSpeeds, 0), plain("ヒンジ強度", hingeStrengths, 10),
       choices("自動回転方向", {"左回転", "右回転"}), shiftX(), shiftY(), plain("初期角度", {{0, 315, 45}}, 0)});
  add(sets, 29, binders::springPad, {range("バネの強さ", 0, 12, 9)});
  // aimBarrel() reads options 1 to 10 here and in set 32, so the two sets must stay alike after
  // option 0. Options 4 to 10 are the seven that swayAndOrbit() takes.
  add(sets, 31, binders::barrel,
      {plain("自転速度", bothWays(20), 10), plain("発射力", {{10, 100, 10}}, 50),
       plain("発射距離", launchDistances, 10000), plain("初期角度", eighths, 0), range("縦移動距離", 0, 50, 0),
       plain("縦移動速度", bothWays(20), 0), range("横移動距離", 0, 50, 0), plain("横移動速度", bothWays(20), 0),
       range("公転半径", 0, 50, 0), plain("公転初期角度", eighths, 0), plain("公転速度", bothWays(20), 0)});
  add(sets, 32, binders::autoBarrel,
      {plain("自動発射(ミリ秒)", {{0, 200, 50}}, 100), plain("発射力", {{10, 100, 10}}, 50),
       plain("発射距離", launchDistances, 10000), plain("角度", eighths, 0), range("縦移動距離", 0, 50, 0),
       plain("縦移動速度", bothWays(20), 0), range("横移動距離", 0, 50, 0), plain("横移動速度", bothWays(20), 0),
       range("公転半径", 0, 50, 0), plain("公転初期角度", eighths, 0), plain("公転速度", bothWays(20), 0)});
  add(sets, 33, binders::shuttlePlatform, {range("距離", 0, 30, 9), range("速度", 0, 20, 5), choices("方向", courses)});
  // The seven options of swayAndOrbit() begin at 1 here, after the width. bothWays(3) is the
  // beginning of bothWays(20), so faster swings could be added without moving a position.
  add(sets, 34, binders::swayingPlatform,
      {range("横幅", 1, 30, 2), range("縦移動距離", 0, 50, 0), plain("縦移動速度", bothWays(3), 0),
       range("横移動距離", 0, 50, 0), plain("横移動速度", bothWays(3), 0), range("公転半径", 0, 50, 0),
       plain("公転初期角度", eighths, 0), plain("公転速度", bothWays(20), 0)});
  add(sets, 35, binders::woodStep, {range("横幅", 1, 30, 2)});
  add(sets, 36, binders::shootingSpike,
      {plain("検知幅", boxSizes, 10), plain("検知高", boxSizes, 50), plain("素直じゃない方向", headings, 0),
       plain("進行速度", flightSpeeds, 100)});
  add(sets, 37, binders::moonSwitch,
      {plain(
          "時間",
          {{10, 100, 10}, {150, 300, 50}, {400, 1000, 100}, {1250, 2000, 250}, {2500, 5000, 500}, {6000, 10000, 1000}},
          300)});
  add(sets, 39, binders::walker, {valued("初期方向", {{"→", 1}, {"←", 3}})});
  add(sets, 40, binders::hopper, {range("ジャンプ力", 1, 10, 7)});
  // The first and fifth options may be 0, which hoverer() raises to a wait of 1. Position 0 of the
  // sixth takes the beams away; the initial 1 keeps them.
  add(sets, 41, binders::hoverer,
      {range("検知後待機", 0, 20, 0), range("ジャンプ時間", 1, 20, 10), range("ジャンプ力", 1, 30, 8),
       range("滞空力", 0, 30, 10), range("落下後待機", 0, 20, 3), choices("射出物", {"なし", "またんきファイア"}, 1),
       range("検知幅", 1, 30, 2), range("検知高さ", 1, 30, 10)});
  // Sets are filed by number, so 30 may come after 41 here. The five directions must keep the
  // order of the script's HassyaPtn, to which launcher() casts the position.
  add(sets, 30, binders::launcher,
      {plain("角度", {{-45, 90, 45}}, 0), plain("発射間隔", {{10, 50, 10}, 75, {100, 500, 50}}, 100),
       range("発射力", 1, 9, 4), range("発射物同時存在数", 1, 5, 3),
       plain("生存時間 (0 = 無限)", {{0, 1500, 100}}, 500),
       choices("発射方向",
               {"プレイヤー側", "プレイヤー側（左のみ）", "プレイヤー側（右のみ）", "左固定発射", "右固定発射"}),
       range("感知半径", 1, 20, 6),
       choices("発射物",
               {"なし",
                "鉄球",
                "ボム",
                "ボム（着火済）",
                "ジャンプ台",
                "カーリンググリーン",
                "カーリングレッド",
                "カーリングミッドナイト",
                "カーリングサンライト",
                "ムーンスイッチ",
                "インパクトブロック",
                "鉄箱",
                "木箱",
                "マグネブロックN",
                "マグネブロックS",
                "ナチュラルマグネブロックN",
                "ナチュラルマグネブロックS",
                "アンチディメンションブロック",
                "とげうき",
                "ほしうき",
                "スポンジ",
                "砂漠ブロック",
                "父者キノコ",
                "ぽ",
                "MORAL-B84",
                "てぃむぽっぽ",
                "またんき",
                "ジサクジエン",
                "マジックソーダ",
                "メルトゲル",
                "メタルオイル",
                "トルネード",
                "ハイトルネード"},
               1),
       choices("色", metalColors), choices("素材", {"メタル", "フラット"})});
}

void addViewSets(OptionSets& sets, const Shared& shared) {
  const Runs extents = {{1, 50},          {60, 100, 10},     125,  150,
                        {200, 1000, 100}, {1250, 2000, 250}, 2500, {3000, 5000, 1000}};
  add(sets, 43, binders::cameraZone,
      {plain("範囲X", extents, 11), plain("範囲Y", extents, 11),
       choices("ズームイン/アウト", {"ズームイン", "ズームアウト"}, 1), range("ズーム距離", 1, 60, 11),
       range("ズーム速度", 1, 60, 21), range("オフセットX", -30, 30, 0), range("オフセットX速度", 1, 30, 3),
       range("オフセットY", -30, 30, 0), range("オフセットY速度", 1, 30, 3)});
  // The values start at 1 because warp() subtracts 1 to find the group's colour. An eleventh group
  // would need a colour there as well.
  add(sets, 44, binders::warp,
      {valued("グループ",
              {{"1", 1}, {"2", 2}, {"3", 3}, {"4", 4}, {"5", 5}, {"6", 6}, {"7", 7}, {"8", 8}, {"9", 9}, {"10", 10}})});
  // The transparency's values fall as its positions rise, from 255 for opaque to 20 for nearly
  // invisible; half transparent is 127, at position 3.
  add(sets, 45, binders::decoration,
      {shared.depth, range("拡大", 0, 30, 0), shared.depthSide,
       valued("透明度", {{"不透明", 255},
                         {"ちょい透明", 205},
                         {"そこそこ透明", 165},
                         {"半透明", 127},
                         {"結構透明", 64},
                         {"ほぼ見えない", 20}}),
       choices("色味", {"いつもの", "あか", "おれんじ", "ちゃ", "きいろ", "みどり", "みずいろ", "あお", "むらさき",
                        "ぴんく", "たなしん"})});
}

void addTextSets(OptionSets& sets, const Shared& shared) {
  // There are no options, so the whole stored string is the text, with no "^" in it to split at.
  giveText(add(sets, 42, binders::signboard, {}), "メッセージ", "");

  // One option each for sets 46 to 49: a size or shift chosen for one kind of text in the palette
  // holds for all four.
  const auto size = range("サイズ", 1, 50, 5);
  const auto x = range("位置シフト・横", -30, 30, 0), y = range("位置シフト・縦", -30, 30, 0);
  giveText(add(sets, 46, binders::backgroundText, {size, x, y, shared.depth, shared.depthSide}), "文字",
           "(´・ω・｀)\n"
           "<color=#9A15CF>(;´Д｀)ﾊｧﾊｧ</color>\n"
           "<color=red>(｀・ω・´)</color>");

  // Makes sets 47 and 48, which one binder serves, with the same options in the same order. Apart
  // from size, x and y, the options are new at each call, so set 48 can change its selections
  // without touching 47.
  const auto KenchiMojiSyousai = [&](int number) -> CellItemSyousai& {
    CellItemSyousai& set =
        add(sets, number, binders::sensingText,
            {size, x, y, plain("検知方向", headings, 0), plain("検知幅", boxSizes, 30), plain("検知高", boxSizes, 20),
             plain("進行速度", flightSpeeds, 5), plain("進行方向", headings, 90), plain("判定幅", boxSizes, 80),
             plain("判定高", boxSizes, 10), range("判定位置シフト・横", -30, 30, 0),
             range("判定位置シフト・縦", -30, 30, 0), range("ダメージ量", 0, 30, 0), hitType()});
    giveText(set, "文字", "□□□□□□□□");
    return set;
  };
  KenchiMojiSyousai(47);
  CellItemSyousai& enemy = KenchiMojiSyousai(48);
  enemy.TextInput =
      "　　　 ∧ ∧\n"
      "　　ヽ(・∀ ・)ﾉ\n"
      " 　(( ノ(　　)ヽ ))\n"
      "  　　　<　 >";
  // Starts after size, x and y: those are shared, and a change here would reach sets 46, 47 and 49
  // too.
  size_t option = 3;
  // Positions, not values, for options 3 to 13: a search box of 10 by 100 (9 and 54), speed 100
  // (22), a hit box of 15 by 30 (14 and 29), shifted by 4 and 0 (34 and 30), damage 1 and the
  // pass-through hit type. An insertion into one of those lists changes what these select.
  for (const int position : {0, 9, 54, 22, 0, 14, 29, 34, 30, 1, 1})
    enemy.numOptions.at(option++)->SelectIndex = position;

  // The distance list is `boxSizes` with 0 in front, so the same number is one position higher in
  // it: 50 is at 49 there and at 50 here.
  giveText(add(sets, 49, binders::textObject,
               {size, x, y, plain("判定幅", boxSizes, 50), plain("判定高", boxSizes, 10),
                range("判定シフト横", -30, 30, 0), range("判定シフト縦", -30, 30, 0), range("ダメージ量", 0, 30, 0),
                hitType(), plain("移動距離", {{0, 50}, {60, 200, 10}, {250, 500, 50}, {600, 1000, 100}}, 0),
                range("移動速度", 1, 20, 10), choices("移動方向", courses)}),
           "文字", "□□□□□");
}

void addPickupSets(OptionSets& sets) {
  // There is no 170 between the first two runs; adding it would move the positions after it, the
  // initial 500 at 31 among them.
  add(sets, 50, binders::invincibility,
      {plain("無敵時間", {{20, 160, 10}, {180, 300, 10}, {350, 500, 50}, {600, 2000, 100}}, 500)});
  add(sets, 51, binders::keyHole, {range("サイズ", 1, 4, 1)});
  // The values don't follow from the positions: position 7, the iron sword, gives 150. Another
  // item goes at the end, whatever its value.
  add(sets, 65, binders::confiscation, {valued("没収対象", {{"すべて没収", 0},           {"赤枠をすべて没収", 1},
                                                            {"黄枠をすべて没収", 2},     {"フリーズロッド", 100},
                                                            {"メルトロッド", 101},       {"リバウンドバブル", 102},
                                                            {"冥界のブーメラン", 103},   {"鉄の剣", 150},
                                                            {"ウィップ", 151},           {"ハンマー", 152},
                                                            {"スタティックロッド", 153}, {"ディメンションロッド", 154},
                                                            {"マグネロッド", 155},       {"宇宙手鞠", 156},
                                                            {"プラズマロッド", 157},     {"ノーマルジャンプ", 501},
                                                            {"エンジェルブーツ", 502},   {"ダッシュブーツ", 503},
                                                            {"ゴムブーツ", 504},         {"タビー砲", 1001},
                                                            {"オワタ砲", 1002},          {"みかん箱", 1003}})});
}

void addElectricSets(OptionSets& sets) {
  const Runs forces = {{50, 500, 50}, {600, 2000, 100}};
  add(sets, 52, binders::magnetPad, {plain("磁場力", forces, 500)});
  add(sets, 53, binders::magnetWallPad, {plain("磁場力", forces, 500), valued("方向", {{"左", 4}, {"右", 2}})});
  add(sets, 54, binders::magnetStep, {range("横幅", 1, 30, 2)});
  add(sets, 55, binders::bar, {range("横幅", 1, 30, 2), barAngle(), shiftX(), shiftY()});
  add(sets, 56, binders::rotatingBar,
      {range("横幅", 1, 30, 2), barAngle(), plain("自動回転速度", turnSpeeds, 50),
       plain("ヒンジ強度", hingeStrengths, 10), choices("自動回転方向", {"左回転", "右回転"}), shiftX(), shiftY()});
  // The leading -1 moves each angle up by one position: 135 is at 27 in the first list and at 28
  // in the second.
  const Runs angles = {{0, 180, 5}}, optionalAngles = {-1, {0, 180, 5}};
  // Angles 1 and 2 can't be -1, so the switch has at least two angles, and index 0, to which
  // wireSwitch() falls back, exists.
  add(sets, 57, binders::wireSwitch,
      {range("固定針金の長さ", 0, 30, 3), plain("固定針金の角度", angles, 180), range("可動針金の長さ", 1, 30, 2),
       choices("可動針金の初期角度", {"角度1", "角度2", "角度3", "角度4"}), plain("角度1", angles, 135),
       plain("角度2", angles, 45), plain("角度3(-1で無し)", optionalAngles, -1),
       plain("角度4(-1で無し)", optionalAngles, -1), plain("角度5(-1で無し)", optionalAngles, -1)});
  add(sets, 58, binders::lightningElemental,
      {range("縦移動距離", 0, 50, 0), range("縦移動速度", 0, 20, 0), range("横移動距離", 0, 50, 0),
       range("横移動速度", 0, 20, 0), range("公転半径", 0, 50, 0), plain("公転初期角度", {{0, 315, 45}}, 0),
       range("公転速度", 0, 50, 0), choices("公転方向", {"反時計周り", "時計周り"})});
  add(sets, 59, binders::fan,
      {range("送風量", 1, 50, 10), plain("風の強さ", {{100, 2000, 100}}, 1000), choices("向き", {"右", "左"})});
}

void addShapeSets(OptionSets& sets, const Shared& shared) {
  const Runs levels = {0, 5, {10, 250, 10}, 255};
  // One red, green, blue and alpha for sets 61 to 64, so a colour mixed for one shape in the
  // palette is used by the other three.
  const auto r = plain("R(赤)", levels, 5), g = plain("G(緑)", levels, 5), b = plain("B(青)", levels, 5);
  const auto a = plain("A(透明度)", levels, 255);
  add(sets, 60, binders::thickBar, {range("幅", 1, 30, 2), range("厚さ", 1, 30, 2), barAngle(), shiftX(), shiftY()});
  // The colours begin at option 4 here, at 5 in set 62, at 1 in set 63 and at 2 in set 64, so
  // their binders can't share one index.
  add(sets, 61, binders::coloredBar, {range("横幅", 1, 30, 2), barAngle(), shiftX(), shiftY(), r, g, b, a});
  add(sets, 62, binders::coloredThickBar,
      {range("幅", 1, 30, 2), range("厚さ", 1, 30, 2), barAngle(), shiftX(), shiftY(), r, g, b, a});
  add(sets, 63, binders::simpleBlock, {range("サイズ", 1, 4, 1), r, g, b, a});
  add(sets, 64, binders::simpleGround, {shared.groundHeight, shared.groundWidth, r, g, b, a});
}

}  // namespace

OptionSets makeOptionSets() {
  OptionSets sets;
  // One Shared for the whole build, or the groups would each get options of their own. It ends
  // with this function, while its options live on in the sets that hold them.
  const Shared shared;
  addBlockSets(sets, shared);
  addMusicSets(sets);
  addGimmickSets(sets);
  addViewSets(sets, shared);
  addTextSets(sets, shared);
  addPickupSets(sets);
  addElectricSets(sets);
  addShapeSets(sets, shared);
  return sets;
}
