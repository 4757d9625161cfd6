// ヤシの木ロード, from the beach up to the cold tunnel.
#include "events/story/Verbs.h"

using namespace story;

// clang-format off
static const Place avenue([] {
  // after() marks the step behind the battle, and that step sets the flag FieldEvent00129. later()
  // registers its lines as FieldEvent00129b and names them as the replacement of the first step.
  trainer("FieldEvent00129", {haahaa("(*´Д`)ﾊｧﾊｧ\n"
                                     "ボクの推しに　おしおきされてみない？")})
      .foes({{"Chara00149", 13}})
      .after({haahaa("おしおきされた～(*´Д`)ﾊｧﾊｧ")})
      .later({haahaa("１匹のタビロンを集中的に強くするのも\n"
                     "ひとつの愛の形だよ(*´Д`)ﾊｧﾊｧ")});
  trainer("FieldEvent00130", {nyu(10, "俺の前を通るな"),
                              tavi(4, "ここはみんなの道だタビ( ´∀｀)"),
                              nyu(10, "うるせぇ！　コテンパンにしてやる！！")})
      .foes({{"Chara00218", 12}, {"Chara00219", 13}})
      .after({nyu(10, "チッ・・・　調子が悪かったか")})
      .later({nyu(10, "俺に話しかけんな"),
              tavi("( ´∀｀；)")});
  trainer("FieldEvent00131", {syakin(10, "チャーハン作るよ！！(｀・ω・´)ｼｬｷｰﾝ")})
      .foes({{"Chara00062", 11}, {"Chara00157", 12}, {"Chara00167", 12}})
      .after({syakin(10, "チャーハン焦げた")})
      .later({syakin(10, "焦げたチャーハンも美味しい\n"
                         "これは失敗ではない　おこげだ(｀・ω・´)")});
  // newFoe() adds one of each item named in holding(), so the fight itself shows what the closing
  // talk recommends.
  trainer("FieldEvent00132", {neko("オイオイオイオイ　そんな装備でこの先大丈夫か？")})
      .foes({Foe{"Chara00089", 13}.holding({"Item01010", "Item01042"}),
             Foe{"Chara00195", 13}.holding({"Item01016", "Item01014"})})
      .after({neko("大丈夫そうだな")})
      .later({neko("良い装備をタビロンに持たせてやると　戦闘が楽になるよ")});
  // The third number is hosei, which newFoe() passes on to CharaBase::create. The later talk
  // explains 補正値 to the player.
  trainer("FieldEvent00133", {morala("海の生き物をたくさんとってきたぞー♪（ ・∀・）")})
      .foes({{"Chara00147", 8, 10}, {"Chara00174", 10, 4}, {"Chara00176", 10, 5}, {"Chara00181", 10, 2}})
      .after({morala("あああ　鮮度が・・・（ ・∀・）")})
      .later({morala("既に持ってるタビロンを手に入れた場合\n"
                     "補正値が上がって　その子が強くなるんだ")});
  // The text and the effect test Item01078 separately, so both must name the same item. The lines
  // are picked when the event is built, before give() runs, so a player without the bracelet reads
  // 火星の腕輪 をもらった. flag() changes the name of the flag but keeps the save group of number 134, which
  // is (134 - 1) / 100 = 1, counted from the first group.
  talk("FieldEvent00134",
       {syobon("皆にはナイショだよ(´・ω・`)"),
        when(holds("Item01078"),
             {"火星の腕輪　は既に持っているので\n"
              "かわりの材料をもらった！"},
             {"火星の腕輪 をもらった！"})})
      .flag("FieldEvent00134sdf")
      .does({check(holds("Item01078"), {give("Item10151")}, {give("Item01078")}), flagOn()})
      .later({syobon("君に渡した『火星の腕輪』は\n"
                     "火には強くなるけど　水には弱くなるんだ\n"
                     "海で着けたボクが言うんだから　間違いないよ")});
  // The 5 that is given and the 5個 in the text are independent, so change them together.
  pickUp("FieldEvent00139", "Item00058", 5, {"痺れなおしを5個ひろった！"});
});

static const Place terraces([] {
  trainer("FieldEvent00135", {syobon(4, "目と目が合う～(´・ω・`)")})
      .foes({{"Chara00261", 13}, {"Chara00156", 14}, {"Chara00213", 14}})
      .after({syobon("目を合わさなければ良かった(´・ω・`)")})
      .later({syobon("バトルしたくないとき\n"
                     "相手の背中側を　そっと通るといいよ(´・ω・`)")});
  trainer("FieldEvent00136", {neko("グスッグスッ…ズズズズ\n"
                                   "泣いてはござらん　相棒の粉のせいでござる")})
      .foes({{"Chara00262", 16}})
      .after({neko("ｼﾞｭﾙﾙ…ﾁｰﾝ（鼻をかむ音）")})
      .later({neko("グスッグスッ…鱗粉がきついでござる")});
  trainer("FieldEvent00137", {boon("ここは僕の修行場だお（ ＾ω＾）")})
      .foes({{"Chara00038", 13}, {"Chara00018", 12}, {"Chara00016", 12}, {"Chara00054", 14}})
      .after({boon("強いお・・・（ ＾ω＾）")})
      .later({boon("たくさん鍛えてもっと強くなるお（ ＾ω＾）")});
  trainer("FieldEvent00138", {ahya("ご飯にする？\n"
                                   "お風呂にする？\n"
                                   "それとも　バ・ト・ル？(ﾟ∀ﾟ)")})
      .foes({{"Chara00211", 14}, {"Chara00217", 14}, {"Chara00075", 15}})
      .after({ahya("納豆ご飯食いてぇ")})
      .later({ahya("このさきの洞窟　入ったら寒くてびっくりしたよ～\n"
                   "床が凍ってて　壁まで止まれねえんだ(ﾟ∀ﾟ)")});
  pickUp("FieldEvent00140", "Item00052", 5, {"ぷっちぷプリンを5個ひろった！"});
});
