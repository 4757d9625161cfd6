// 天空, ブーンの里, 星の降る丘 and ブーンタワー.
#include "events/story/Verbs.h"
#include "model/CharaBase.h"

using namespace story;

// Shared by the wild ぽ in the clouds and the 孤高のぽ on the hill.
static constexpr Speaker po{"CharaChip/ぽチップ"};

// Overwrites the base values instead of adding to them, so those of Chara00233 no longer count.
// The moves set by knowing() are left alone, and newFoe() calls enh() afterwards on the new
// values.
static void makeLoner(CharaBase& foe) {
  foe.name = "孤高のぽ";
  foe.baseHp = 2000;
  foe.baseStr = foe.baseDef = foe.baseMgc = foe.baseMdf = 300;
  foe.passiveSkill = PassiveSkillBase::create("PassiveSkill00015");
}

// clang-format off
static const Place clouds([] {
  trainer("FieldEvent00236", {onigiri("雲の上へ　ようこそワッショイ！\n"
                                      "白くてふわふわ　炊きたての世界だ！")})
      .foes({{"Chara00049", 36}, {"Chara00045", 36}, {"Chara00046", 37}})
      .after({onigiri("天にも昇る負けっぷりワッショイ")})
      .later({onigiri("雲は　食べても味がしないワッショイ\n"
                      "東へ行くと　ブーンの里だ")});
  // foes() makes the battle step FieldEvent00237_2 and then() the step FieldEvent00237_3. Unlike
  // after(), then() sets no flag, so vanish() concerns only the event in use: nothing is saved,
  // and a newly built one is there again.
  talk("FieldEvent00237", {po("ぽ？")})
      .foes({{"Chara00233", 40}}, BattleBGMType::Yasei)
      .then({po("ぽ～")})
      .does({vanish()});
  trainer("FieldEvent00238", {uchujin("ゲッ　工場ヲ潰シタ　チキュウ人！\n"
                                      "迎エノ船ガ来ルマデ　ジャマハサセナイ")})
      .foes({{"Chara00005", 37}, {"Chara00176", 36}, {"Chara00175", 36}, {"Chara00152", 37}})
      .after({uchujin("同郷ダト思ッテ　集メタノニ…\n"
                      "コイツラ　海ノ生キ物ナノカ")})
      .later({uchujin("迎エノ船ハ　二百年後ニ来ルラシイ"),
              tavi("里のホテルを　予約しておくといいタビ")});
  talk("FieldEvent00239", {stopman("ここは穴が開いてるから危険だよ～\n"
                                   "引き返してね")});
  pickUp("FieldEvent00250", "Item01115", 1, {"S-ROM「ゴールデン・チェーン」を拾った！"});
});

static const Place village([] {
  // These lines come first; the step FieldEvent00241b then heals. No flag is set, so the bed can
  // be used again.
  fullHeal("FieldEvent00241", {tavi("この部屋で休憩するタビ")},
           {"タビロンが元気になった！",
            tavi("雲のベッドは　沈みすぎて起きられないタビ")});

  // Opens both FieldEvent00245 and FieldEvent00245b, so the request reads the same before and
  // after the fight on the hill.
  constexpr Line request = syobon("「孤高のぽ」がいるせいで　散歩ができないんだ\n"
                                  "もし撃退してくれたらいいものをあげる");
  // Watches the flag of the fight on the hill instead of its own. No group is passed because none
  // is needed: 245 and 240 both give (n - 1) / 100 = 2, so the flag is read where FieldEvent00240
  // writes it.
  talk("FieldEvent00245", {request,
                           tavi(4, "どこにいるタビ？"),
                           syobon("北の　星の降る丘のてっぺんだよ\n"
                                  "とんでもなく強いから　無理はしないでね")})
      .flag("FieldEvent00240")
      .replacedBy("FieldEvent00245b");
  // This is an event of its own and not a later() step. A later() step would share the flag
  // FieldEvent00240, which is already on by then, and nothing would record that the present has
  // been handed over. Here flagOn() sets FieldEvent00245b, which leads on to FieldEvent00245c.
  talk("FieldEvent00245b",
       {request,
        tavi(4, "それなら　もう追い払ったタビ！"),
        syobon("本当かい！？　ありがとう(´・ω・`)\n"
               "約束どおり　これをあげるよ"),
        when(holds("Item01113"),
             {"天使の輪っか　は既に持っているので　神秘の鱗を手に入れた"},
             {"天使の輪っか　を手に入れた"})})
      .does({check(holds("Item01113"), {give("Item10157")}, {give("Item01113")}), flagOn()})
      .replacedBy("FieldEvent00245c");
  // The fight grants the same title, so a player who has the flags but not the title gets it by
  // talking here.
  talk("FieldEvent00245c", {syobon("おかげで　散歩ができるよ(´・ω・`)\n"
                                   "ドクオくんへの手紙に　君のことを書こう")})
      .does({title("Syougou00100")});

  talk("FieldEvent00367", {boon(4, "しっかりつかまっててね！\n"
                                   "出発ブーン⊂二二二（　＾ω＾）二⊃")});
});

static const Place hill([] {
  // This flag has two readers: goneOnceFlagged() removes the event itself, and FieldEvent00245 in
  // the village moves on to its thanks. Renaming the event means changing the flag() call there as
  // well. makeLoner comes after the four knowing() calls have been applied.
  trainer("FieldEvent00240", {po("……ぽ。"),
                              tavi("ただのぽじゃないタビ…\n"
                                   "ものすごいオーラで　毛が逆立つタビ！")})
      .goneOnceFlagged()
      .foes({Foe{"Chara00233", 50}.knowing(0, "Skill00024").knowing(1, "Skill00038").knowing(2, "Skill00039")
                 .knowing(3, "Skill00643").changedBy(makeLoner)})
      .after({po("ぽ……。（満足そうに　去っていった）")})
      .does({vanish(), title("Syougou00100")});
  trainer("FieldEvent00242", {boon("ここは　ご先祖さまのブーン城の跡だお\n"
                                   "一族の名にかけて　勝負だお！")})
      .foes({{"Chara00304", 40}, {"Chara00306", 40}, {"Chara00307", 42}})
      .after({boon("城が落ちた理由が　わかった気がするお")})
      .later({boon("お城は　流れ星が当たって崩れたんだお\n"
                   "みんな願いごとに夢中で　逃げ遅れたお")});
  trainer("FieldEvent00243", {dokuo("星を見に来たら　カップルだらけだったゾ\n"
                                    "この叫びを　受け止めろ")})
      .foes({{"Chara00325", 41}, {"Chara00329", 42}, {"Chara00326", 42}})
      .after({dokuo("叫んだら　少しすっきりしたゾ")})
      .later({dokuo("流れ星に　三回願ったゾ\n"
                    "「帰りたい」「帰りたい」「帰りたい」")});
  trainer("FieldEvent00244", {uchujin("チキュウノ最強兵器ヲ　手ニ入レタ\n"
                                      "毎日食ベルト　体ガ重クナルノダ"),
                              tavi(10, "それは　ただの食べすぎタビ"),
                              uchujin(4, "オマエモ　カロリーニ沈メ！")})
      .foes({{"Chara00322", 41}, {"Chara00323", 41}})
      .after({uchujin("兵器ガ　オイシク　イタダカレタ…"),
              tavi(10, "ごちそうさまタビ( ´∀｀)")})
      .later({uchujin("征服ハ　ヤメタ\n"
                      "チーズノアル星ヲ　滅ボシテハイケナイ")});
  pickUp("FieldEvent00252", "Item01117", 1, {"S-ROM「スター・オーシャン」を拾った！"});
});

// Snow.cpp has a tower too; static keeps the two names apart.
static const Place tower([] {
  trainer("FieldEvent00246", {morala("星の上を歩くのは　はじめてかい？\n"
                                     "足がすくんでるうちに　勝負だよ（ ・∀・）")})
      .foes({{"Chara00004", 41}, {"Chara00013", 41}, {"Chara00067", 41}})
      .after({morala("黒星がついちゃった（ ・∀・）")})
      .later({morala("道が途切れていたら　スイッチを探してごらん\n"
                     "消えている星に　明かりがともるから")});
  trainer("FieldEvent00247", {shi("きらきらして　素敵な塔ネ♪\n"
                                  "わたしの塔も　こんなふうにしようかな")})
      .foes({{"Chara00053", 41}, {"Chara00112", 41}, {"Chara00252", 41}})
      .after({shi("目の前に　星が飛んでる～")})
      .later({shi("ひとつ持って帰ろうとしたら　熱かったの(*ﾟーﾟ)")});
  trainer("FieldEvent00248", {ahya("オレは　この塔のスターだ！\n"
                                   "サインが欲しけりゃ　勝ってみな(ﾟ∀ﾟ)")})
      .foes({{"Chara00318", 40}, {"Chara00326", 40}, {"Chara00056", 41}, {"Chara00320", 41}})
      .after({ahya("スターダストになっちまった(ﾟ∀ﾟ)")})
      .later({ahya("この先の支配者な　あれ自称だぜ\n"
                   "でも強さは本物だから　誰も文句が言えねえ")});
  // prize() puts its check into the after() step and the matching line into a step behind it.
  // later() attaches to the first step wherever in the chain it is called, so it may stand at the
  // end. Its giveIfMissing() hands out the チェンソー to a player whose flag is on but who doesn't hold
  // it.
  trainer("FieldEvent00249",
          {tavi("あなたが　この塔の支配者タビ？"),
           boon(4, "いかにも！　ブーンタワーの支配者ブーンだお"),
           tavi("誰に任命されたタビ？"),
           boon(4, "いちばん上で昼寝してたら　誰も来なかったから\n"
                   "そういうことにしたお（ ＾ω＾）"),
           tavi(10, "言ったもの勝ちタビ…"),
           boon(4, "文句があるなら　勝ってから言うお！")})
      .foes({{"Chara00308", 41}, {"Chara00055", 41}, {"Chara00305", 42}, {"Chara00307", 44}})
      .after({boon(4, "負けたお！　支配者らしく　ごほうびをあげるお"),
              tavi("雲の上なのに　物騒なものが出てきたタビ"),
              boon(4, "きみの家の←に枯れ木があるじゃろ？\n"
                      "伐採して進んでみるといいお（＾ω＾）")})
      .prize({"Item00013", 1, "「チェンソー」を手に入れた！！"}, fiveFragments)
      .then({tavi(10, "こんなに遠くまで来て\n"
                      "次の行き先は　家の裏タビ…( ´∀｀；)")})
      .later({boon("きみにあげた「チェンソー」を使って\n"
                   "タビーの家の西側（←側）にいってみたかお？（ ＾ω＾）")})
      .does({giveIfMissing("Item00013")});
  pickUp("FieldEvent00251", "Item01116", 1, {"S-ROM「シルバー・チェーン」を拾った！"});
});
