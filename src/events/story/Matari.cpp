// マターリタウン, the coast road, マターリタワー and the bare cave beneath it.
#include "events/story/Verbs.h"
#include "model/CharaBase.h"

using namespace story;

// Overwrites the base values of one foe: 5000 HP, 400 for both attacking stats, 100 for both
// defending ones, and a fixed passive skill. It is handed to changedBy() for Chara00330 in
// FieldEvent00254, so the two foes listed before that one keep their own values. The chained
// assignments keep each pair equal; split them if the two stats should differ.
static void makeHostOfTheCave(CharaBase& foe) {
  foe.baseHp = 5000;
  foe.baseStr = foe.baseMgc = 400;
  foe.baseDef = foe.baseMdf = 100;
  foe.passiveSkill = PassiveSkillBase::create("PassiveSkill00015");
}

// clang-format off
static const Place thaw([] {
  // The chain follows the order of play: the challenge, the foes with their levels, after() for
  // the reply to a lost battle, and later() for what the trainer says when spoken to again. The
  // other trainers are built the same way, some with extra steps for prizes, titles or further
  // talk.
  trainer("FieldEvent00163", {giko("洞窟を抜けたら　いきなり暖かくなったぞ！？\n"
                                   "着込んできた俺が　バカみたいじゃねえか！")})
      .foes({{"Chara00187", 19}, {"Chara00162", 20}, {"Chara00074", 20}})
      .after({giko("…寒暖差で　ちょ～～っと調子が悪かっただけ　だぜ！")})
      .later({giko("雪楽しかったなぁ　俺はスノータウンに戻るぜ\n"
                   "…この汗が　引いたらな")});
  trainer("FieldEvent00164", {morala("モラ・・モララララララ\n"
                                     "シンニュウシャ　ヲ　ハイジョ　スルカラナ")})
      .foes({{"Chara00118", 22}})
      .after({morala("モラ・・？はっ！")})
      .later({morala("オイラは一体何を・・・？\n"
                     "森の工場を見学したあとの　記憶がないんだ")});
  talk("FieldEvent00165", {"←雪原\n"
                           "→マターリタウン"});
  // The 5 is the amount, as in FieldEvent00191, where the message names five herbs. The 1巻 in this
  // message is the volume of the book and not a count.
  pickUp("FieldEvent00190", "Item10116", 5, {"タビーくん１巻をひろった！"});
});

static const Place town([] {
  talk("FieldEvent00166", {matari(9, "マターリタウンにようこそヽ(´ー｀)ノ\n"
                                     "名物は　温泉とお茶と　なにもしない時間だよ")});
  talk("FieldEvent00167", {morala(4, "戦闘中に姿が変化するタビロンがいるらしいよ（ ・∀・）\n"
                                     "ボクも湯あたりすると　赤く変化するよ")});
  talk("FieldEvent00168", {matari(9, "マターリしていってねヽ(´ー｀)ノ\n"
                                     "塔は逃げないし　支配者は出てこないから")});
  talk("FieldEvent00169", {matari(4, "マターリ泊まっていってねヽ(´ー｀)ノ\n"
                                     "チェックアウトは　気が向いたときでいいよ")});
  fullHeal("FieldEvent00170", {tavi("まったり休憩タビ( ´∀｀)")});
  talk("FieldEvent00171", {matari(4, "ｶｷｺｶｷｺ…ん？"),
                           matari("文通相手の　ドクオくんに返事を書いてるんだ\n"
                                  "会ったことはないけど　きっと明るい人だよ")});
  talk("FieldEvent00172", {matari("敵が強くて倒せね～～！！ってときは\n"
                                  "スレを育てて　スレ力を上げるといいよ\n"
                                  "タップでもらえる経験値が　増えるからね")});
});

static const Place coastRoad([] {
  trainer("FieldEvent00173", {haahaa("腕を振れー！\n"
                                     "もっとだ！　もっと大きく振るんだ！")})
      .foes({{"Chara00274", 23}})
      .after({haahaa("腕がつかれた(;´Д｀)ﾊｧﾊｧ")})
      .later({haahaa("俺も有名なAAになりたいな～\n"
                     "持ちネタが　息切れだけじゃ厳しいかな")});
  // Ten foes, rising from level 11 to level 21. タビー complains about exactly ten after the battle,
  // so the list and that line have to change together.
  trainer("FieldEvent00174", {ahya("アヒャヒャヒャ数の暴力をくらえ！！")})
      .foes({{"Chara00032", 11}, {"Chara00034", 12}, {"Chara00054", 13}, {"Chara00065", 13}, {"Chara00079", 16},
             {"Chara00091", 16}, {"Chara00127", 18}, {"Chara00192", 19}, {"Chara00216", 20}, {"Chara00191", 21}})
      .after({ahya("数だけじゃだめか・・・"),
              tavi("10匹は　どう見てもズルタビ！")})
      .later({ahya("もうズルはしないよ・・・\n"
                   "エサ代も　バカにならないしな")});
  trainer("FieldEvent00175", {morala("頭が薄くなった気がするんだ…\n"
                                     "いま　見たね？　見たからには勝負だ")})
      .foes({{"Chara00172", 21}, {"Chara00125", 22}})
      .after({morala("髪が散らかった！！")})
      .later({morala("ボクはこれから伝説の育毛剤を探しに行くよ\n"
                     "潮風がやんだらね　いま動くと危ないから")});
  pickUp("FieldEvent00191", "Item00055", 5, {"解毒草を5個ひろった！"});
  // The guard looks for Item00010, the ticket that FieldEvent00189 in the tower hands over. The
  // same item id appears in holds(), which picks the matching conversation: with the ticket タビー
  // shows it and is let through, without it he is turned away. If one id changes, the other must
  // follow, or the talk would contradict what the guard does. The flag has a name of its own,
  // different from the class name, so code that tests it needs this exact string.
  guard("FieldEvent00193", "Item00010", Way::Left,
        {stopman("はいストップ！！樹海探索券は持ってますか？"),
         when(holds("Item00010"),
              {tavi(9, "もってるタビ！ はいコレ(ﾁﾗｯ"),
               stopman("確認しました！どうぞお通り下さい！！")},
              {tavi(9, "もってないタビ"),
               stopman("ここは通せません！！"),
               tavi(9, "そんなぁタビ～！")})})
      .flag("FieldEvent00193test2")
      .later({stopman("→は樹海です！お気をつけて！")});
  talk("FieldEvent00194", {"樹海→"});

  // Kept in one constant because the host says it twice: in then(), right after the prizes, and in
  // later(), on every return.
  constexpr Line shieldRule =
      syobon("しょぼんシールドは、チュートリアルでもらえる「しょぼーん」でしか装備できないんだ(´・ω・`)");
  // All three foes are level 100. The last one has its four skill slots, 0 to 3, filled by hand
  // and its stats replaced by makeHostOfTheCave. The title is listed twice, once after the prizes
  // and once after later(), so a player who comes back to talk is covered as well as one who has
  // just won.
  trainer("FieldEvent00254", {syobon("やあ （´・ω・｀)"),
                              syobon("ようこそ、なにもない洞窟へ。\n"
                                     "このバトルはサービスだから、まず戦って落ち着いて欲しい。")})
      .foes({{"Chara00285", 100}, {"Chara00315", 100},
             Foe{"Chara00330", 100}.knowing(0, "Skill00035").knowing(1, "Skill00044").knowing(2, "Skill00226")
                 .knowing(3, "Skill00298").changedBy(makeHostOfTheCave)})
      .after({syobon("うん、本当になにもないんだ。済まない。"),
              syobon("でも、この入口を見つけたとき、\n"
                     "君は宝の予感で胸が高鳴ったと思う。\n"
                     "その気持ちを届けたくて、ここを掘ったんだ。"),
              syobon("手ぶらで帰すのも悪いから、これをあげよう。")})
      .prize({"Item01118", 1, "「しょぼんシールド」を手に入れた！！"},
             {"Item00003", 1, "ムーンストーンの欠片を1個手に入れた！！"})
      .does({title("Syougou00008")})
      .then({shieldRule})
      .later({shieldRule})
      .does({title("Syougou00008")});
});

static const Place tower([] {
  pickUp("FieldEvent00176", "Item00004", 1, {tavi(10, "ボタンを全部押したら　カギが出てきたタビ"),
                                             "カギをひろった！"});
  talk("FieldEvent00177", {"ワクワク♪仕掛けがいっぱい　マターリタワーヽ(´ー｀)ノ\n"
                           "箱が動かせなくなったら　外に出ると元どおり"});
  pickUp("FieldEvent00178", "Item00004", 1, {"カギをひろった！",
                                             tavi(10, "こんなところに置くなんて　不用心タビ")});
  // Each door tests the pick-up event of one particular key, so finding some other key does not
  // satisfy it. The pairs are not in numeric order: door 00179 needs key 00178, door 00180 needs
  // key 00176, door 00182 needs key 00181 and door 00184 needs key 00183. When a key is moved to
  // another event, the isOn() of its door has to move with it.
  lockedDoor("FieldEvent00179", isOn("FieldEvent00178", 600002));
  lockedDoor("FieldEvent00180", isOn("FieldEvent00176", 600002));
  pickUp("FieldEvent00181", "Item00004", 1, {"カギをひろった！"});
  lockedDoor("FieldEvent00182", isOn("FieldEvent00181", 600002));
  pickUp("FieldEvent00183", "Item00009", 1, {"特別なカギをひろった！"});
  // The three doors above rely on the defaults for item and messages. This one passes Item00009,
  // the key from FieldEvent00183, and its own texts for the locked and the opened door.
  lockedDoor("FieldEvent00184", isOn("FieldEvent00183", 600002), "Item00009", {"扉には特別な鍵がかかっている"},
             {"特別なカギを使って　扉を開けた！"});
  talk("FieldEvent00185", {"一人でマターリしたいから　罠を仕掛けておいたよ！\n"
                           "\n"
                           "by支配者ヽ(´ー｀)ノ"});
  trainer("FieldEvent00186", {boon("トラップが解けないんだブーン（泣）\n"
                                   "八つ当たりさせてほしいお")})
      .foes({{"Chara00226", 24}, {"Chara00280", 25}, {"Chara00277", 25}})
      .after({boon("おっおっおっ（泣）")})
      .later({boon("いいことを教えてあげるブーン！\n"
                   "箱は押せるけど　引けないお\n"
                   "隅に入れたら　おしまいだお（泣）")});
  trainer("FieldEvent00187", {syobon("支配人が外に出てくれない(´・ω・`)\n"
                                     "君なら　引っぱり出せるかな\n"
                                     "ちょっと　腕を見せてよ")})
      .foes({{"Chara00275", 25}, {"Chara00276", 26}})
      .after({syobon("その強さで支配人を外に出してくれ(´・ω・`)")})
      .later({syobon("ここの支配人は引きこもりがちなんだ(´・ω・`)\n"
                     "ごはんを運ぶたびに　仕掛けを解いてるんだよ")});
  trainer("FieldEvent00188", {morala("ボクに勝つと　支配者に会えるよ\n"
                                     "向こうが会いたがるかは　別だけどね")})
      .foes({{"Chara00258", 25}, {"Chara00250", 25}, {"Chara00008", 26}})
      .after({morala("進んでいいよ（ ・∀・）")})
      .later({morala("支配者は上の階に居るよ（ ・∀・）\n"
                     "ノックは　やさしくね")});
  // Winning gives the ticket Item00010, which the guard in FieldEvent00193 asks for before the
  // forest. Because the way on depends on it, later() is followed by giveIfMissing: a player who
  // comes back without the ticket receives it again, while one who still has it gets no second
  // copy.
  trainer("FieldEvent00189",
          {matari("仕掛けを解いてここまで来るとはヽ(´ー｀)ノ\n"
                  "せっかく　誰も来ないようにしたのに"),
           tavi("みんな心配してたタビ\n"
                "たまには　外に出るタビ！"),
           matari("じゃあ　僕に勝てたら考えるよ\n"
                  "こたつから出ないで戦うけど　いいよね"),
           tavi("こたつごと　ひっくり返すタビ！")})
      .foes({{"Chara00253", 24}, {"Chara00279", 23}, {"Chara00071", 24}, {"Chara00205", 25}, {"Chara00234", 26}})
      .after({matari("負けてしまった\n"
                     "ひさしぶりに　汗をかいたよヽ(´ー｀)ノ"),
              matari("いつか出かけようと思って　取っておいた券だけど\n"
                     "君のほうが　先に使いそうだね"),
              tavi("ありがたく　いただくタビ")})
      .prize({"Item00010", 1, "「樹海探索券」を手に入れた！！"}, fiveFragments)
      .then({matari("樹海は奇妙なタビロンがいっぱいいるよ\n"
                    "塔の南の小道を　東へ行ってごらん")})
      .later({matari(10, "明日から外に出るよヽ(´ー｀)ノ")})
      .does({giveIfMissing("Item00010")});
});
