// ドクオタワー: the library with its switches, the cramped rooms and the attic.
#include "engine/Numbers.h"
#include "events/FieldEventBase.h"
#include "events/FieldEvents.h"
#include "events/story/Verbs.h"
#include "field/FieldNpcScript.h"

using namespace story;

namespace {

/// A bookshelf. Three hits without a miss between them open the iron door; every shelf examined and every reset makes a
/// hit likelier. The shelves share the counters, which start again with the scene.
class FieldEvent00271 : public FieldEventBase {
public:
  static constexpr int ATARI_INDEX_MAX = 24, switches = 3;
  // Static because the shelves play one common game: a hit on one shelf counts for the next.
  // flgIndex is the number of switches pressed, shirabeIndex the shelves examined since the last
  // reset, and atariYasusa the number of resets.
  static inline int flgIndex = 0, shirabeIndex = 0, atariYasusa = 0;

  // Making a shelf clears the counters for the others too. That is harmless while the scene is
  // being built, but a shelf made in the middle of the game would undo the switches pressed so
  // far.
  FieldEvent00271() { flgIndex = shirabeIndex = atariYasusa = 0; }

  void originalExec() override {
    // A fresh result event is made for each examination, so that lines from an earlier shelf do
    // not pile up. Its own step then looks at the door once the lines have been read.
    const auto result = FieldEvents::create("FieldEvent00271b");
    std::vector<FieldMessage> lines;
    for (const std::string& text : examine()) lines.emplace_back("", 0, text);
    result->addMessages(lines);
    nextFieldEvent = result;
  }

private:
  std::vector<std::string> examine() {
    // Drawn before shirabeIndex goes up. The first shelf draws from 0 up to 24 and hits below 1,
    // so 0 is needed. The fifth draws up to 20 and hits below 5. Without any reset the thirteenth
    // draws up to 12 and hits below 13, which cannot miss. The max keeps the upper end at 1 or
    // more.
    const int atariIndex = random::range(0, std::max(ATARI_INDEX_MAX - shirabeIndex, 1));
    // Tests and marks the shelf in one go. A shelf seen before leaves the counters alone, so
    // tapping the same one again does not improve the odds.
    if (std::exchange(customFlg, true)) return {"この本棚はもう調べた…"};
    shirabeIndex++;
    std::vector<std::string> lines{"本棚を調べた"};
    if (flgIndex == switches) {
      lines.push_back("もうすでにドアは開いている");
    } else if (atariIndex < shirabeIndex + atariYasusa) {
      constexpr const char* ordinals[] = {"１", "２", "３"};
      // flgIndex is still the old count here, so 0 gives the first ordinal. The branch above has
      // ruled out 3, which would run past the array.
      lines.push_back(fmt::format("本棚の奥にスイッチがある！\n{}つ目のスイッチを押した！", ordinals[flgIndex]));
      if (++flgIndex == switches) lines.push_back("ドアの開く音がした！");
    } else {
      lines.push_back("しかしなにもなかった！");
      // A miss before the first switch costs nothing. The shelves stay marked and shirabeIndex
      // keeps growing, so the next one is likelier to hit.
      if (flgIndex == 0) return lines;
      lines.push_back("しまった！スイッチが全て戻ってしまった！");
      resetShelves();
    }
    return lines;
  }

  static void resetShelves() {
    // Unmarks the shelves so that they can be searched again, including the one that has just
    // missed. The loop does not tell shelves from other characters: it clears customFlg on
    // whatever has an event in OBJBox. An event there that needs its customFlg would lose it too.
    for (const auto& npc : World::find("OBJBox")->getAllBelow<FieldNpcScript>())
      if (npc->fieldEvent) static_cast<FieldEventBase&>(*npc->fieldEvent).customFlg = false;
    flgIndex = shirabeIndex = 0;
    // Not cleared with the other two, so the help lasts. After two resets the first shelf hits
    // below 3 and not below 1.
    atariYasusa++;
  }
};
const DefineEvent<FieldEvent00271> bookshelf("FieldEvent00271");

void openIfAllPressed(FieldEventBase& event) {
  // Called after each examination, so the count decides whether anything happens. openDoor() only
  // builds the step, and the second pair of brackets runs it.
  if (FieldEvent00271::flgIndex == FieldEvent00271::switches) openDoor("鉄扉1")(event);
}

}  // namespace

// clang-format off
static const Place library([] {
  // The lines are empty because originalExec() fills them in. The talk carries the flag of
  // FieldEvent00274, the iron door, and not one of its own.
  talk("FieldEvent00271b", {}).flag("FieldEvent00274").does({openIfAllPressed});
  trainer("FieldEvent00272", {giko("この塔になんのようだゴラァ！")})
      .foes({{"Chara00025", 45}, {"Chara00017", 45}, {"Chara00210", 45}, {"Chara00229", 45}})
      .after({giko("くそっ！")})
      .later({giko("本棚の中に全部で３つのスイッチがある\n"
                   "全て押すとドアが開く仕組みだ"),
              giko("調べてスイッチがなかったら　スイッチがリセットされてしまうんだ\n"
                   "あんまり苦戦すると　慈悲でアタリを引きやすくなるって噂もある")});
  trainer("FieldEvent00273", {morala("塔に挑みに来たら　本棚だらけじゃないか\n"
                                     "読書より　バトルがしたいんだよボクは")})
      .foes({{"Chara00258", 45}, {"Chara00272", 46}, {"Chara00263", 46}})
      .after({morala("攻略本を　探してくるよ（ ・∀・）")})
      .later({morala("あの鉄の扉　どうやったら開くんだろう\n"
                     "入口のギコなら　知ってそうだけど")});
  talk("FieldEvent00274", {"頑丈な鉄扉で塞がっている"}).goneOnceFlagged();
});

static const Place rooms([] {
  // The flag has a name that differs from the event's. Whatever asks whether this fight is over
  // has to use exactly this string, and changing it would part the event from flags already saved.
  trainer("FieldEvent00275", {boon("警備のバイトに来たら　物置に詰められたお\n"
                                   "両手も広げられないお！　イライラするお！")})
      .flag("FieldEvent00275sdfd")
      .foes({{"Chara00076", 46}, {"Chara00311", 47}})
      .after({boon("助走さえ　つけられれば…")})
      .later({boon("もっと広い部屋がいいブーン")});
  pickUp("FieldEvent00276", "Item01125", 1, {"S-ROM「オーラ」を拾った！"});
  pickUp("FieldEvent00278", "Item00055", 2, {"解毒草を2つひろった！"});
});

static const Place attic([] {
  trainer("FieldEvent00277", {ahya("この先に支配者が待ってるぞ\n"
                                   "その前に実力をはからせてもらう！")})
      .foes({{"Chara00312", 47}, {"Chara00342", 47}})
      .after({ahya("紳士がふたりがかりで　負けちまった(ﾟ∀ﾟ)")})
      .later({ahya("この先で支配者が待ってるぞ")});
  pickUp("FieldEvent00279", "Item10120", 1, {"練習用壁をひろった！"});
  // The ticket is what the guard FieldEvent00297 asks for, so the way on depends on it.
  // giveIfMissing in the later talk hands it out again to a player who has won but does not hold
  // it, and does nothing for the others.
  trainer("FieldEvent00280",
          {dokuo(10, "…来たか　あまり近くに寄るなヨ"),
           tavi("あなたが支配者タビ？　顔色が悪いタビ"),
           dokuo(10, "生まれつきだ\n"
                     "それより　考えたことはあるか"),
           dokuo(10, "なぜ各地に塔があって\n"
                     "なぜ支配者が　挑戦者を待っているのか"),
           tavi("そこに塔があるから　のぼってただけタビ"),
           dokuo(10, "支配者を倒してまわるのは　儀式なんだ\n"
                     "「選ばれし者」を　見つけ出すためのナ"),
           tavi("選ばれると　どうなるタビ？"),
           dokuo(10, "…知らないほうが幸せだゾ\n"
                     "ここで負けて　家に帰れ")})
      .foes({{"Chara00063", 46}, {"Chara00115", 45}, {"Chara00041", 45}, {"Chara00341", 45}, {"Chara00184", 46},
             {"Chara00343", 49}})
      .after({dokuo(10, "強いナ\n"
                        "深いことは考えず最後の塔「チャンピオンタワー」に挑むがいい")})
      .prize({"Item00014", 1, "「チャンピオンタワー入場券」を手に入れた！！"}, fiveFragments)
      .then({dokuo(10, "そこの階段を上がれば出口につながっているゾ")})
      .later({dokuo(10, "最後の塔「チャンピオンタワー」は\n"
                        "街道を東へ行った　ギコタウンの北だゾ")})
      .does({giveIfMissing("Item00014")});
  // The first two pages are read in either case. The rest opens with the flag of FieldEvent00298,
  // which ギコ's talk raises at its end. Before that, タビー stops reading, so the diary does not give
  // away the door too early.
  talk("FieldEvent00300",
       {"『今日から支配者だ　なりたくてなったわけじゃない\n"
        "あの人に　昔書いたポエムを握られている』",
        "『この塔は　なんのためにあるんだ\n"
        "のぼってくる連中は　なにが欲しいんだ』",
        when(isOn("FieldEvent00298", 600003),
             {"（…日記はまだまだ続くが　チャンピオンの言っていたことが気になったので続きを読んだ）",
              "『支配者になって3か月　やっとわかった\n"
              "塔は　ふるいだ』",
              "『tanasinnの扉に触れられる「選ばれし者」を\n"
              "挑戦者の中から　選り分けている』",
              "『扉の向こうへ消えた>>1さんを\n"
              "連れ戻させるために』",
              "『ところで　うちゅー人の襲撃が増えたのは\n"
              "あの扉が見つかってからだ　偶然とは思えない』",
              "（ここから先は　字が乱れている）",
              "『扉を調べはじめて半年　熱が下がらない\n"
              "目を閉じると　点がたくさん見える∴∵』",
              "『たぶん　あの扉に感染したんだと思う\n"
              "考えるより先に　感じてしまう』",
              "『誰かにうつしたら　いけない』",
              "『もう外には出ないことにする\n"
              "さびしくはない　手紙があるから』",
              "（…日記はここで終わっている\n"
              "ひきこもりなのは　周りに迷惑をかけないためらしい）"},
             {"（…日記はまだまだ続くが　タビーは嫌な予感がしたので読むのをやめた）"})});
});
