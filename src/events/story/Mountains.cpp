// モララ山脈, its secret dungeon and モララタワー.
#include "events/story/Verbs.h"

using namespace story;

// clang-format off
static const Place ore([] {
  // Eleven events, 00084 to 00094, each giving one piece. Every piece has its own event name, so
  // each is picked up separately. The total matters elsewhere: FieldEvent00095 says there are
  // eleven, and the laboratory asks for 5 to reach the Moon and 11 for Mars. With one name fewer
  // here, the dialogue would promise a piece that this list does not give.
  for (const char* className : {"FieldEvent00084", "FieldEvent00085", "FieldEvent00086", "FieldEvent00087",
                                "FieldEvent00088", "FieldEvent00089", "FieldEvent00090", "FieldEvent00091",
                                "FieldEvent00092", "FieldEvent00093", "FieldEvent00094"})
    pickUp(className, "Item00006", 1, {"モララニウム を ひろった！"});
});

static const Place foot([] {
  // The last line tells the player that the mountain holds eleven ores, which is the length of the
  // list in ore above. Keep the two in step.
  trainer("FieldEvent00095", {boon(4, "希少な鉱石を発掘しに来たぶーーーーーーーん！\n"
                                      "ライバルは　入口で減らしておくお")})
      .foes({{"Chara00203", 32}, {"Chara00169", 32}, {"Chara00163", 33}, {"Chara00211", 33}})
      .after({boon(4, "いたいブーン")})
      .later({boon(4, "この山の頂上は　星が綺麗らしいブーン\n"
                      "鉱石は　全部で11個あるって話だお")});
  // A single foe, because the joke is that the trainer himself steps in. A second entry would
  // spoil both タビー's surprise and the line after the battle.
  trainer("FieldEvent00098", {ahya("俺と戦え\n"
                                   "タビロンじゃねえ　俺とだ(ﾟ∀ﾟ)"),
                              tavi(9, "本人が出てくるタビ！？")})
      .foes({{"Chara00191", 35}})
      .after({ahya("痛てえええ死ぬ！！！"),
              tavi(9, "だから　ふつうはタビロンに任せるタビ")})
      .later({ahya("体が痛くて帰れない…\n"
                   "つり橋が揺れるだけで　ひびくんだ")});
});

static const Place mine([] {
  trainer("FieldEvent00096", {morala("ここはモララ山脈の内部だよ\n"
                                     "名前が同じだから　ボクの山みたいなものさ")})
      .foes({{"Chara00180", 32}, {"Chara00179", 32}, {"Chara00181", 32}, {"Chara00167", 33}})
      .after({morala("強っ！")})
      .later({morala("モララニウムって鉱石ひろったけど何に使うんや\n"
                     "タビタワーの北の研究所なら　わかるかな")});
  trainer("FieldEvent00097", {syobon(4, "お月様を見に来たんだけど見えなかった(´・ω・｀)\n"
                                        "天井があるって　気づかなかったんだ")})
      .foes({{"Chara00113", 32}, {"Chara00149", 33}, {"Chara00122", 33}})
      .after({syobon(4, "(´・ω・｀)ｼｮﾎﾞｰﾝ")})
      .later({syobon(4, "頂上の星空は見てきたかい？\n"
                        "ボクは　光る石を星だと思うことにしたよ")});
  trainer("FieldEvent00099", {neko("半分は登ったかな？\n"
                                   "休憩がてら　一勝負しようよ")})
      .foes({{"Chara00153", 33}, {"Chara00154", 33}, {"Chara00215", 33}})
      .after({neko("もうすぐ頂上なのに　なんで戦ってんだろ俺")})
      .later({neko("マップ広いから歩くのが大変！\n"
                   "ワープゲートは　踏んでおいたほうがいいよ")});
  trainer("FieldEvent00100", {haahaa("きみのタビロン見せてよ(*´Д`)ﾊｧﾊｧ")})
      .foes({{"Chara00005", 33}, {"Chara00112", 33}, {"Chara00208", 34}})
      .after({haahaa("あぁん強い(*´Д`)ﾊｧﾊｧ")})
      .later({haahaa("すぐそこに上り坂があるけど長くて大変だよ\n"
                     "ボクは　登る前から息が切れてるけどね")});
  trainer("FieldEvent00101", {giko("あぁん？いまこっち見ただろ？")})
      .foes({{"Chara00147", 32}, {"Chara00151", 33}})
      .after({giko("もう見るんじゃねーぞ！恥ずかしいからな///")})
      .later({giko("この前　火山のタビロンを見たんだ\n"
                   "頭から煙を出しながら「さいたま」って言ってた")});
  // The five pieces mentioned in later() match the Moon flight described in FieldEvent00110 at the
  // laboratory. The ore offered after the battle is just spoken of: no prize() is attached, and
  // the pieces themselves come from the events in ore.
  trainer("FieldEvent00102", {neko("ぼくは研究者でモララニウムの調査をしに来たよ\n"
                                   "君の強さも　ついでに調査させてもらおう")})
      .foes({{"Chara00042", 31}, {"Chara00155", 32}, {"Chara00204", 32}})
      .after({neko("そこにあるモララニウム君にあげるよ\n"
                   "もともと　ぼくのじゃないけどね")})
      .later({neko("モララニウムは不思議な力を持った鉱石として有名なんだ\n"
                   "5個もあれば　月まで飛べる計算だよ")});
  talk("FieldEvent00226", {"シークレットダンジョン１",
                           "ストーリーとは関係の無い　高難易度ダンジョンです\n"
                           "めちゃんこ難しいので　無理しないでね（ ・∀・）"});
  // No amount is passed, unlike the pickUp calls for the ore, since this is for an item meant to
  // be found once.
  uniquePickUp("FieldEvent00227", "Item01112", {"「金星の腕輪」を拾った！"});
});

static const Place tower([] {
  // The level 38 on this sign is borne out by Chara00048, the last foe of the ruler in
  // FieldEvent00234. The two before it are 36 and 37, so lowering that last level would make the
  // sign wrong.
  talk("FieldEvent00225", {"モララタワー\n"
                           "天を突き抜ける大きな塔",
                           "支配者は　レベル38以上の　ＡＡを連れている"});
  talk("FieldEvent00228", {"頂上で待ってまーす（ ・∀・）\n"
                           "\n"
                           "by 支配者"});
  trainer("FieldEvent00229", {giko("山を登りきったと思ったら　また階段かよ！\n"
                                   "この怒り　全弾ぶちこんでやるｺﾞﾙｧ！")})
      .foes({{"Chara00215", 38}})
      .after({giko("弾切れだ…　ついでに息も切れた")})
      .later({giko("なんで階段が　塔の外側についてんだ\n"
                   "下は見るなよ　絶対に見るなよ")});
  trainer("FieldEvent00230", {haahaa("空気が…うすい…(;´Д｀)ﾊｧﾊｧ\n"
                                     "今日のﾊｧﾊｧは　本物だよ…")})
      .foes({{"Chara00195", 35}, {"Chara00201", 35}, {"Chara00216", 36}})
      .after({haahaa("さ　酸素を…(;´Д｀)ﾊｧﾊｧ")})
      .later({haahaa("深呼吸したら　落ち着いたよ\n"
                     "…ボクの個性が　なくなっちゃった")});
  trainer("FieldEvent00231", {nyu("高いところから見下ろすのが好きなんだ\n"
                                  "お前も　見下ろしてやる")})
      .foes({{"Chara00207", 35}, {"Chara00218", 34}, {"Chara00219", 34}, {"Chara00203", 35}, {"Chara00221", 36}})
      .after({nyu("チッ・・・　風向きが悪かった")})
      .later({nyu("さっさと上へ行け\n"
                  "・・・上から見下ろすなよ")});
  trainer("FieldEvent00232", {neko("雲の上は　いつでも晴れ！\n"
                                   "太陽の子たちが　いちばん元気な場所さ")})
      .foes({{"Chara00031", 36}, {"Chara00032", 36}, {"Chara00200", 37}})
      .after({neko("日が暮れちゃった…")})
      .later({neko("さいたまは　何匹いても　にぎやかでいいねえ\n"
                   "装備には　種族を選ぶのもあるから　見ておきな")});
  trainer("FieldEvent00233", {syobon("支配者に　君を止めてこいって言われたんだ\n"
                                     "ここまで降りるだけで　疲れたよ(´・ω・`)")})
      .foes({{"Chara00067", 35}, {"Chara00069", 35}, {"Chara00123", 36}, {"Chara00038", 36}})
      .after({syobon("止められなかった(´・ω・`)")})
      .later({syobon("報告しに　また登るのか…(´・ω・`)\n"
                     "ついでに　伝えておいてくれない？")});
  // There is no prize() on purpose of the dialogue: タビー asks for a reward and is told that the
  // view is it. Adding a prize would mean rewriting the lines in after().
  trainer("FieldEvent00234",
          {morala("ようこそ　世界でいちばん高い塔へ（ ・∀・）\n"
                  "ボクが支配者のモララーだよ"),
           tavi("階段が　まだ上に続いてるタビ"),
           morala("この先は　雲の上の「天空」さ\n"
                  "通りたければ　ボクを倒してからだからな")})
      .foes({{"Chara00182", 36}, {"Chara00208", 37}, {"Chara00048", 38}})
      .after({morala("お見事！　天空へ行っていいよ（ ・∀・）"),
              tavi("ごほうびは　ないタビ？"),
              morala("この景色が　ごほうびだからな\n"
                     "雲には穴があるから　足元に気をつけて")})
      .later({morala("天空には　ブーンたちの里と塔があるよ\n"
                     "あっちのほうが高いのは　内緒だからな")});
  // Offers Chara00302, with five of Item00059 as the substitute for a player who already owns it.
  // The when() tests the same ownership, so the message fits what is received: an owner reads of
  // five モララチョコ, anyone else reads that カタニュムリ has joined. The character id stands in two places
  // and the amount 5 is repeated in the text, so change them together.
  gift("FieldEvent00235", "Chara00302", 40, give("Item00059", 5),
       {nyu(4, "三年かけて　ここまで登った\n"
               "降りるのは面倒だ　俺を連れていけ"),
        tavi("頼み方は偉そうだけど　根性は認めるタビ"),
        when(owns("Chara00302"),
             {"カタニュムリ　は既に仲間になっているので\n"
              "モララチョコ　を5個もらった！"},
             {"カタニュムリが仲間になった！"})})
      .later({nyu("カタニュムリは　足は遅いが殻は固い\n"
                  "先に殴らせて　あとから殴り返せ")});
});
