// The side stories and the anniversary places.
#include "events/story/Verbs.h"
#include "model/CharaBase.h"

using namespace story;

// Runs after the creature is made and knowing() is applied, so the four moves stay as chosen in
// the exam. newFoe() calls enh() once this returns.
static void makeChampion(CharaBase& foe) {
  foe.name = "ギコ（チャンピオン）";
  foe.imagePathName = "ギコ";
  // Adds to the creature's own value, so the total still depends on Chara00007.
  foe.baseHp += 500;
}

// The item is given only if it is missing, but the title and the flag come either way. The
// caller's lines need a when() on the same item, because they are chosen apart from the effect,
// when the event is built.
static void anniversary(const char* className, const char* item, const char* syougou, Lines lines) {
  talk(className, lines)
      .does({giveIfMissing(item), title(syougou), flagOn()})
      .later({tavi("これからもタビロンをよろしくおねがいします( ´∀｀)")})
      .does({title(syougou)});
}

// Kept once so that the exam and the treasure cave end on the same words.
static constexpr Line cleared = "アナザーストーリーをクリアしました";

// clang-format off
static const Place exam([] {
  // The first does() belongs to the after() step, the second to the later() step. A player whose
  // flag is already on therefore still gets the title by talking again.
  trainer("FieldEvent01001", {yokan("オッス！オラようかんマン！\n"
                                    "四天王に入れてくれ！ヽ|・∀・|ノ"),
                              giko("四天王に入るには　バトルでの実力が不可欠だ"),
                              giko("ようかんマンくん　君の実力をはからせてもらうよ"),
                              yokan("おっしゃー！いくぞ！\n"
                                    "そりゃー！ヽ|・∀・|ノ")})
      .foes({fixedLevel("Chara00245", 50), fixedLevel("Chara00427", 50), fixedLevel("Chara00380", 50),
             fixedLevel("Chara00270", 50),
             fixedLevel("Chara00007", 50).knowing(0, "Skill00970").knowing(1, "Skill00969").knowing(2, "Skill00968")
                 .knowing(3, "Skill00967").changedBy(makeChampion)},
            BattleBGMType::Taisen3)
      .after({giko("合格だ(,,ﾟДﾟ)"),
              yokan("やったー！\n"
                    "これで今日からボクも四天王だ！！ヽ|・∀・|ノ"),
              giko("よろしく頼むぜ(,,ﾟДﾟ)"),
              cleared})
      .does({title("Syougou10101")})
      .later({giko("四天王入りおめでとう！\n"
                   "これからよろしくな(,,ﾟДﾟ)"),
              yokan("オッス！ヽ|・∀・|ノ"),
              cleared})
      .does({title("Syougou10101")});
});

static const Place treasureCave([] {
  // knowing() replaces just the named slot: Chara00075 gets Skill01076 in slot 0 and keeps what it
  // was created with in the others.
  trainer("FieldEvent01002", {ahya("！！！\n"
                                   "オマエも宝を探しに来たのか！")})
      .foes({fixedLevel("Chara00003", 51).knowing(0, "Skill00003").knowing(1, "Skill00803").knowing(2, "Skill01075"),
             fixedLevel("Chara00075", 52).knowing(0, "Skill01076")})
      .after({ahya("宝が～(ﾟ∀ﾟ)")})
      .later({ahya("ここよりさらに地下があるみたいだな(ﾟ∀ﾟ)")});
  trainer("FieldEvent01003", {owata("！！！\n"
                                    "ｽｷｱﾘ!!!(^o^)")})
      .foes({fixedLevel("Chara00375", 52), fixedLevel("Chara00093", 55).knowing(2, "Skill01077")})
      .after({owata("(^o^)･∵. ｸﾞﾊｯ!!")})
      .later({owata("／(^o^)＼ｼｯｹﾃﾞ ｶﾗﾀﾞｶﾞ ｶﾋﾞｿｳ")});
  trainer("FieldEvent01004", {morala("！！！\n"
                                     "俺が宝を手に入れるんだ！！")})
      .foes({fixedLevel("Chara00377", 48), fixedLevel("Chara00264", 55).knowing(3, "Skill01082")})
      .after({morala("ぐわー（ ・∀・）")})
      .later({morala("地底湖にはでっかい亀が出るとか出ないとか（ ・∀・）")});
  // The 海パン exists in the text alone. No effect here gives or takes an item; the story grants its
  // title and sets the flag through after().
  trainer("FieldEvent01005", {tavi("さてさて宝箱の中身を拝見するタビー( ´∀｀)"),
                              syobon(10, "待ってくれ。その宝をこちらによこしてもらおうか(´・ω・｀)"),
                              tavi("オマエは誰だタビー！！絶対あげないタビ！！！( ´∀｀)")})
      .foes({fixedLevel("Chara00336", 53).knowing(2, "Skill01080"), fixedLevel("Chara00216", 56).knowing(3, "Skill01081"),
             fixedLevel("Chara00251", 58).knowing(2, "Skill01079"), fixedLevel("Chara00001", 60).knowing(0, "Skill01078")},
            BattleBGMType::Taisen3)
      .after({tavi("ぐえーー( ´Д｀)"),
              syobon(10, "ふっ　他愛もない(´・ω・｀)"),
              syobon(10, "どれどれ宝の中身は(´・ω・｀)"),
              "誰かの海パンを手に入れた！",
              syobon(10, "………(´・ω・｀)"),
              "誰かの海パンを宝箱に戻した！",
              syobon(10, "帰るか(´・ω・｀)"),
              cleared})
      .does({title("Syougou10105")})
      .later({tavi("この海パン見覚えがあるタビ…( ´∀｀；)")})
      .does({title("Syougou10105")});
});

static const Place anniversaries([] {
  // The number 1101 gives the save group (1101 - 1) / 100 = 11, the same as 1200, the highest
  // number newFirstStep() speaks of in its error.
  anniversary("FieldEvent01101", "Item01220", "Syougou20001",
              {tavi("2周年記念にこれをあげます( ´∀｀)"),
               when(holds("Item01220"),
                    {tavi("あら…\n"
                          "「2周年の箱」はもう持たれているようですね(；´∀｀)")},
                    {"2周年の箱 をもらった！"})});
  // join() runs only for a player without Chara00457; the empty side does nothing. The title and
  // the flag stand outside the check and come in both cases. The when() is tested while the event
  // is built, before join(), so a new member is announced as new.
  talk("FieldEvent01102",
       {"ノッてるかい？（　´_ゝ`）（´<_｀ 　）",
        tavi("わしょーい！ノリノリタビ！( ´∀｀)"),
        "こんなナウでノリノリな雰囲気を作れるなんて（　´_ゝ`）\n"
        "流石だよな俺ら（ナウは死語だぞ兄者…）（´<_｀ 　） ",
        "時にタビーよ\n"
        "俺たちも冒険に連れて行ってくれないか？（　´_ゝ`） ",
        tavi("わしょーい！一緒に来るタビ！( ´∀｀)"),
        when(owns("Chara00457"), {"おっと　もう仲間だったわ（　´_ゝ`） "}, {"DJ兄弟が仲間になった！"})})
      .does({check(owns("Chara00457"), {}, {join("Chara00457", 5)}), title("Syougou20002"), flagOn()})
      .later({"俺たちDJの才能あるんじゃね？（　´_ゝ`）\n"
              "流石だよな俺ら（´<_｀ 　） "})
      .does({title("Syougou20002")});
  // Item01262 is named for the effect and again for the choice of lines. If the two differed, the
  // text could announce a gift that wasn't given.
  anniversary("FieldEvent01103", "Item01262", "Syougou20003",
              {tavi("4周年記念にこれをあげます( ´∀｀)"),
               when(holds("Item01262"),
                    {tavi("あら…\n"
                          "「ブリューナク」はもう持たれているようですね(；´∀｀)")},
                    {"ブリューナク をもらった！"})});
});
