// タビタワー: the meadow before it, its four floors and the roof.
#include "events/story/Verbs.h"

using namespace story;

// clang-format off
static const Place outside([] {
  talk("FieldEvent00034", {"タビタワー\n"
                           "屋上の支配者に勝った者には\n"
                           "トンネル通行許可証を授ける"});
  talk("FieldEvent00035",
       {"「HP」「MP」のオブジェは　「HP全回復」「PP全回復」をすることができます",
        "「地図」のオブジェからは　冒険の準備に戻れます\n"
        "ベンチでのお昼寝も　ご自由にどうぞ"});
});

static const Place firstFloor([] {
  talk("FieldEvent00036", {"ここはタビタワー\n"
                           "4階建て＋屋上　エレベーターはありません"});
  // The number beside each foe is a base level. newFoe() passes it through getBattleEnemyLv(), so
  // the level the player meets need not be exactly this one.
  trainer("FieldEvent00037", {giko("おいゴルァ！　\n"
                                   "あいさつも無しに　上る気か？\n"
                                   "オレの自慢の子たちが　相手だ！")})
      .foes({{"Chara00031", 1}, {"Chara00032", 1}})
      .after({giko("オレの　さいたまが…")})
      .later({giko("オレの　さいたま　可愛かっただろ？\n"
                   "火属性だから　水だけは　かけてやるなよ")});
  // pickUp() sets the flag and also calls vanish(). The flag keeps a newly built event away, while
  // vanish() marks the one in use, so neither can replace the other.
  pickUp("FieldEvent00038", "Item00052", 1, {"ぷっちぷプリンをひろった！"});
  // Picking this up gives the key and sets the flag FieldEvent00039 in the first save group, as
  // (39 - 1) / 100 = 0. The door below accepts either of the two.
  pickUp("FieldEvent00039", "Item00004", 1,
         {tavi(10, "こんなところに　鍵が落ちてるタビ"),
          "カギを手に入れた！"});
  // Opens with the key in hand, or without it once FieldEvent00039 has been picked up. In the
  // second case useUp() finds no key and takes nothing. The save group is written out here, so it
  // must stay the one that pickUp() uses for number 39. The flag() call renames the door's own
  // flag and has no part in the test.
  lockedDoor("FieldEvent00040", isOn("FieldEvent00039", 600001)).flag("FieldEvent00040test");
  trainer("FieldEvent00041", {morala("僕に勝たないと先に進めないんだ\n"
                                     "という決まりを　いま作ったよ（・∀・）")})
      .foes({{"Chara00029", 1}, {"Chara00028", 2}, {"Chara00008", 1}, {"Chara00052", 1}})
      .after({morala("やるじゃーん(・∀・)")})
      .later({morala("鍵穴のついた扉は　カギを拾うと開けられるよ\n"
                     "この階のカギは　眉毛の立派な彼が見張ってる")});
  trainer("FieldEvent00042", {ahya("オマエの　タビロン　みせてみろよ(ﾟ∀ﾟ)")})
      .foes({{"Chara00030", 2}, {"Chara00035", 1}, {"Chara00089", 3}})
      .after({ahya("オマエ　強いな\n"
                   "笑うしかねえや　ｱﾋｬﾋｬﾋｬ(ﾟ∀ﾟ)")})
      .later({ahya("また今度戦おうぜ(ﾟ∀ﾟ)\n"
                   "次までに　トンファーの使い方を教えとくからよ")});
  pickUp("FieldEvent00043", "Item00501", 10, {"雪玉を10個ひろった！"});
  trainer("FieldEvent00044", {syobon("さぁ　おっぱじめようか(´・ω・｀)")})
      .foes({{"Chara00025", 3}, {"Chara00038", 4}})
      .after({syobon("負けたよ(´・ω・｀)\n"
                     "顔には出ないけど　すごく悔しい")})
      .later({syobon("アイテムのなかには　バトル中にも使えるものと　メニューでしか使えないものがある。\n"
                     "雪玉は投げられるけど　非常食は戦いの後でね")});
  // This fight neither gives nor takes the key he talks about: it is the pickup FieldEvent00039,
  // which the player can take without fighting him. The hint of FieldEvent00041 also points to
  // him, so he has to stay on this floor.
  trainer("FieldEvent00045", {syakin("カギは渡さないぞ！(｀・ω・´)\n"
                                     "そこに落ちてるのも　内緒だからな！")})
      .foes({{"Chara00088", 4}, {"Chara00095", 4}, {"Chara00103", 5}})
      .after({syakin("くっそ～(｀・ω・´)　カギは持ってていいよ")})
      .later({syakin("2階に行くと　みんな一気に強くなるから　少し育ててからのほうがいいかもよ")});
});

static const Place secondFloor([] {
  trainer("FieldEvent00046", {syobon("2階まで上がってくるとはな(´・ω・｀)\n"
                                     "ここから先は　筋肉がものを言う")})
      .foes({{"Chara00012", 4}, {"Chara00059", 4}, {"Chara00015", 5}})
      .after({syobon("流石だね(´・ω・｀)\n"
                     "今夜のプロテインは　しょっぱくなりそうだ")})
      .later({syobon("筋肉は大抵「獣」属性の攻撃に弱いから覚えておくといい")});
  trainer("FieldEvent00047", {morala("いけ！僕のコレクション達！（・∀・）")})
      .foes({{"Chara00026", 3}, {"Chara00013", 3}, {"Chara00018", 4}, {"Chara00020", 4}, {"Chara00021", 4}})
      .after({morala("あー！僕のコレクションが負けたぁ！？（・∀・）")})
      .later({morala("なんで負けたんだろう　僕のコレクション…\n"
                     "飾ってばかりで　育ててなかったからかな")});
  trainer("FieldEvent00048", {morala("ふむふむ　僕の分析によれば　君の弱点は…（・∀・）\n"
                                     "戦ってみれば　わかるそうだ！")})
      .foes({{"Chara00063", 4}, {"Chara00029", 4}, {"Chara00092", 5}})
      .after({morala("あれれ～　ＰＣが壊れちゃった　分析中止。。。（・∀・）")})
      .later({morala("僕のPCを弁償してくれ（・∀・）\n"
                     "叩けば直ると思って　叩いたのは僕だけど")});
  trainer("FieldEvent00049", {neko("プリンは好き？（・ω・）\n"
                                   "うちのは　食べようとすると反撃するよ")})
      .foes({{"Chara00096", 4}, {"Chara00097", 4}})
      .after({neko("プリンが崩れた…（・ω・）")})
      .later({neko("プリンの使う技は　敵から受けた攻撃を倍返しするんだ。\n"
                   "ひと口で食べきるのが　いちばん安全だよ")});
});

static const Place thirdFloor([] {
  trainer("FieldEvent00050", {boon("一緒に走るお⊂二二二（ ＾ω＾）二⊃ ")})
      .foes({{"Chara00016", 4}, {"Chara00054", 5}})
      .after({boon("・・・（＾ω＾）"),
              boon("久しぶりに誰かと走れて　楽しかったお\n"
                   "泣いてないお　これは汗だお")})
      .later({boon("走ってて煩いからって3階に一人置かれてるお（＾ω＾）\n"
                   "2階の人には　前より怒られるようになったお")});
  pickUp("FieldEvent00051", "Item00051", 3, {"非常食を3個ひろった！"});
});

static const Place fourthFloor([] {
  trainer("FieldEvent00052", {syakin("4階まで来たか。\n"
                                     "だが屋上への道は　この眉毛より険しいぞ！")})
      .foes({{"Chara00058", 5}, {"Chara00062", 6}, {"Chara00064", 5}})
      .after({syakin("くっ・・・先に進みな(｀・ω・´)")})
      .later({syakin("冒険モードでは、ガチャにないＡＡもいるらしいぞ(｀・ω・´)")});
  // The later talk describes the three foes of the roof by attribute, so it has to follow any
  // change to the list of FieldEvent00055.
  trainer("FieldEvent00053", {neko("おいおいおい　頂上の支配者に合うつもりか？\n"
                                   "俺に勝てないようじゃ　話にならないぜ")})
      .foes({{"Chara00082", 6}, {"Chara00074", 6}})
      .after({neko("その強さなら勝てるかもな")})
      .later({neko("頑張れよ\n"
                   "支配者は　雷・光・闇の3匹を使ってくる\n"
                   "雷には　地属性を出せば痛くもないぜ")});
  trainer("FieldEvent00054", {haahaa("俺に勝てば　支配者に会えるよ\n"
                                     "息が荒いのは　階段のせいだから気にしないで")})
      .foes({{"Chara00003", 6}, {"Chara00004", 6}, {"Chara00087", 7}})
      .after({haahaa("やるじゃないか(*´Д`*)ﾊｧﾊｧ")})
      .later({haahaa("支配者には会えたかい？(*´Д`*)\n"
                     "誰かさんに　そっくりなんだよね")});
});

// The ruler has the hero's own sheet: he faces the reader, the hero looks left. Behind the gate he is on holiday.
static const Place roof([] {
  // Takes the sheet from tavi, so a new picture for the hero reaches the ruler too. Tunnel.cpp
  // builds the same speaker again for FieldEvent00055b.
  constexpr Speaker ruler{tavi.sheet, "支配者"};
  // unless() marks the step it is called on, so it must stand before foes(), which moves on to a
  // new step. The pass is tested at each start: who holds it hears the short talk, with no battle
  // and no effects. goneIf() removes the ruler once the guard in Tunnel.cpp has set
  // FieldEvent00060, which lies in the first save group, as (60 - 1) / 100 = 0. The step behind
  // the battle is a then(), since after() would set the flag behind all effects and so behind
  // give().
  trainer("FieldEvent00055",
          {tavi(10, "タビ！？同じ顔だタビ( ´∀｀；)"),
           ruler("よく来たね　私がこの塔の支配者だ\n"
                 "同じ顔はふたつも要らない…とは言わないが\n"
                 "どちらが強いかは　決めておこうか"),
           tavi(10, "語尾に「タビ」も付けないやつには\n"
                    "負けられないタビ！")})
      .unless(holds("Item00005"), {ruler("渡した通行許可証があれば\n"
                                         "サバークタウンの西のトンネルを通れる\n"
                                         "その先の　海辺の塔にも　挑んでみなさい")})
      .goneIf(isOn("FieldEvent00060", 600001))
      .foes({{"Chara00083", 6}, {"Chara00093", 7}, {"Chara00099", 7}})
      .then({tavi(10, "やったー！勝ったタビー！！！( ´∀｀)"),
             ruler("見事だ　今日からは君が支配者を名乗るといい\n"
                   "それから　これも持っていきなさい")})
      // The pass comes last: who holds it can't earn the flag any more.
      .does({title("Syougou00002"), flagOn(), give("Item00005")})
      .then({"「トンネル通行許可証」を手に入れた！！"})
      .then({ruler("次は　サバークタウンの西にあるトンネルに向かってみなさい\n"
                   "タビタウンの北の洞窟を抜け　砂漠を越えた先だ"),
             tavi(10, "いってきますタビ！\n"
                      "…鏡に向かって　しゃべってる気分タビ")});
});
