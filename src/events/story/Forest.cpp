// 樹海, オワタワー and モララファクトリー.
#include "events/story/Verbs.h"

using namespace story;

// Kept here and not with the shared speakers. The two robots that talk in the factory use it.
static constexpr Speaker moral{"CharaChip/MORALチップ"};

// clang-format off
static const Place owataTower([] {
  talk("FieldEvent00195", {"オワタワー＼(^o^)／", "支配者は　レベル30以上の　ＡＡを連れている"});
  talk("FieldEvent00196", {"頂上で待つ／(^o^)＼\n"
                           "by 支配者"});
  trainer("FieldEvent00197", {boon("侵入者がきたおー！！！！（ ＾ω＾）")})
      .foes({{"Chara00204", 27}, {"Chara00162", 28}})
      .after({boon("侵入を許してしまったお・・・（ ＾ω＾）")})
      .later({boon("突然の２Dアクションでびっくりしたかお？（ ＾ω＾）\n"
                   "トゲに触ると　ハートが減るから気をつけるお")});
  // One line for both the words after the fight and those of later visits, so a change reaches
  // both.
  constexpr Line halfway = morala("塔はあと半分！頑張れ～！！（ ・∀・）");
  trainer("FieldEvent00198", {morala("ここが塔の半分だよ（ ・∀・）\n"
                                     "折り返しの記念に　一戦どうぞ")})
      .foes({{"Chara00098", 30}})
      .after({halfway})
      .later({halfway});
  talk("FieldEvent00199", {"「地図」「HP」「PP」オブジェに触ると\n"
                           "力尽きたとき　そこから再開できます"});
  pickUp("FieldEvent00200", "Item01104", 1, {"S-ROM「枯葉カッター」を拾った！"});
  talk("FieldEvent00201", {"もしも　壊れるブロックが　壊れて進めなくなった場合\n"
                           "「地図」「HP」「PP」を触ると　ブロックが元に戻って進めるようになるよ！"});
  pickUp("FieldEvent00202", "Item01105", 1, {"S-ROM「ミニクエイク」を拾った！"});
  trainer("FieldEvent00203", {ahya("崖っぷちへようこそ(ﾟ∀ﾟ)\n"
                                   "追いつめられたヤツの強さを　見せてやる！")})
      .foes({{"Chara00065", 28}, {"Chara00024", 29}, {"Chara00087", 28}})
      .after({ahya("追いつめられたまま　負けたぜ(ﾟ∀ﾟ)")})
      .later({ahya("登ったはいいが　怖くて降りられねえんだ\n"
                   "笑ってるのは　ひざだぜ(ﾟ∀ﾟ)")});
  pickUp("FieldEvent00204", "Item01106", 1, {"S-ROM「グラビトン」を拾った！"});
  talk("FieldEvent00205", {"タビー砲で　ひびのあるブロックを　壊してしまいましょう！"});
  talk("FieldEvent00206", {"針のある狭い道は、タイミングをうまく調節してジャンプしましょう"});
  // The ticket won here opens the factory, where the guard FieldEvent00217 asks for Item00011. The
  // later talk gives it again if it is missing, so losing it does not close the way for good.
  trainer("FieldEvent00207",
          {tavi("やっと頂上タビ…！\n"
                "こんなに苦労したんだから\n"
                "勝ったら　いいものをもらうタビ！"),
           owata("あのトゲを越えてきたの！？\n"
                 "作った僕でも　300回はオワタのに＼(^o^)／")})
      .foes({{"Chara00060", 29}, {"Chara00284", 30}})
      .after({owata("人生ｵﾜﾀ＼(^o^)／"),
              tavi("まだ終わってないタビ\n"
                   "いいものを　もらってないタビ"),
              owata("じゃあ　ポストに入ってた　この券をあげる")})
      .prize({"Item00011", 1, "「モララファクトリー見学券」を手に入れた！！"}, fiveFragments)
      .then({owata("樹海の東の工場だよ\n"
                   "見学した人は　みんな様子が変になるんだって")})
      .later({owata("工場の見学は　どうだった？\n"
                    "僕は　入口の段差でオワタよ／(^o^)＼")})
      .does({giveIfMissing("Item00011")});
  talk("FieldEvent00208", {"←おかえりはこちら"});
});

static const Place factoryYard([] {
  pickUp("FieldEvent00209", "Item10002", 1, {"グリーンマテリアルを拾った！"});
  pickUp("FieldEvent00210", "Item00060", 3, {"食べごたえキノコを3つ拾った！"});
  talk("FieldEvent00211", {"モララファクトリー"});
  // Works as the guard of チャンピオンタワー does: the item named here decides about the way, and the same
  // item in holds() decides about the words. Both must be changed together.
  guard("FieldEvent00217", "Item00011", Way::Down,
        {stopman("はいストップ！！モララファクトリー見学券は持ってますか？"),
         when(holds("Item00011"),
              {tavi(9, "もってるタビ！ はいコレ(ｼﾞｬｰﾝ"),
               stopman("確認しました！見学楽しんでいってね")},
              {tavi(9, "もってないタビ"),
               stopman("見学券を持ってきてくださいね")})})
      .later({stopman("見学楽しんでいってね")});
  // He stands in the way until the flag of FieldEvent00223 is on, which happens when the boss of
  // the factory has been beaten. The road to the mountains thus stays shut however often he is
  // spoken to.
  talk("FieldEvent00224", {uchujin("モシモシ　工場長デスカ\n"
                                   "ハイ　山ヘノ道ハ　フサイデイマス\n"
                                   "ハイ　ハイ　イエ　サボッテイマセン"),
                           "電話に夢中で　どいてくれそうにない"})
      .goneIf(isOn("FieldEvent00223", 600003));
});

static const Place factory([] {
  talk("FieldEvent00212", {moral("ヨウコソ　モララファクトリーヘ\n"
                                 "流レテクル箱ニ　ゴ注意クダサイ\n"
                                 "当工場ハ　ケッシテ　アヤシクアリマセン")});
  // A talk with a fight in it and not a trainer, so the music is named and there are no words for
  // later. The robot vanishes after its last line. No flagOn() is asked for, unlike in
  // FieldEvent00223, where the defeat has to be remembered.
  talk("FieldEvent00213", {moral("安定性試験ヲ　開始シマス\n"
                                 "ワタシハ　トテモ　安定シテ　シテ　シテシテシテ")})
      .foes({{"Chara00118", 30}}, BattleBGMType::Yasei)
      .then({moral("試験結果　フゴウカク\n"
                   "次ノ機体ヲ　用意シマス…")})
      .does({vanish()});
  talk("FieldEvent00214", {"安定性試験室"});
  talk("FieldEvent00215", {"関係者以外立ち入り禁止！"});
  // The small print tells the player to push the bookshelf. It is the hint that leads on to
  // FieldEvent00219, whose first line complains that the secret is out.
  talk("FieldEvent00216", {"この先は作業員も立ち入り禁止です！",
                           tavi("先なんて　どこにもないタビ\n"
                                "…ん？　下に小さい字で　なにか書いてあるタビ"),
                           "カンブハ　ソコノ　ホンダナヲ\n"
                           "オシテハイッテクダサイ"});
  talk("FieldEvent00218", {"作業員は　ネジを締めるのに忙しそうだ\n"
                           "話しかけるのは　やめておこう"});
  trainer("FieldEvent00219", {uchujin("ナゼ　ホンダナノ秘密ガ　バレタ！？\n"
                                      "チキュウ人ハ　小サイ字ヲ読マナイハズ！")})
      .foes({{"Chara00202", 32}})
      .after({uchujin("利用規約ヲ　全部読ムタイプカ…")})
      .later({uchujin("ワタシハ　タダノ着グルミデス\n"
                      "中ノ人ハ　チキュウ人デス")});
  // Chara00118 is listed twice on purpose: each entry is a foe of its own, so three stand here.
  trainer("FieldEvent00220", {uchujin("ココカラ先ハ　工場長ノ部屋ダ\n"
                                      "デキタテノMORALデ　オモテナシスル")})
      .foes({{"Chara00118", 30}, {"Chara00118", 30}, {"Chara00202", 31}})
      .after({uchujin("検品ヲ　省イタノガ　イケナカッタカ")})
      .later({uchujin("納期ガ　キビシイノダ\n"
                      "母星ノ上司ハ　現場ヲ知ラナイ")});
  pickUp("FieldEvent00221", "Item01109", 1, {"S-ROM「電撃波」を拾った！"});
  pickUp("FieldEvent00222", "Item00056", 3, {"「殺虫剤」を3つ拾った！"});
  // The two steps at the end do different work. flagOn() makes the victory last: goneOnceFlagged()
  // then keeps him away on later visits, and the man on the telephone in FieldEvent00224 leaves
  // his post. vanish() takes him out of the scene at once. Since he does not come back, he has no
  // lines for later. The flag is raised after his last words, so the road opens when he has said
  // that it will.
  trainer("FieldEvent00223",
          {uchujin("見学コースヲ　外レタナ　チキュウ人"),
           tavi("あんなにロボットを作って　どうする気タビ？"),
           uchujin("アレハ　チキュウ征服ノタメノ軍隊ダ\n"
                   "ミンナ同ジ顔ナラ　紛レテモ気ヅカレナイ"),
           uchujin("…シマッタ　全部シャベッテシマッタ\n"
                   "モウ　帰スワケニハ　イカナイ！"),
           "うちゅー人が襲ってきた！！！"})
      .goneOnceFlagged()
      .foes({{"Chara00112", 29}, {"Chara00201", 30}, {"Chara00118", 30}, {"Chara00253", 31}, {"Chara00200", 32}})
      .after({uchujin("バカナ…　予算ヲ　全部ツギコンダノニ")})
      .then({uchujin("計画ハ中止ダ！\n"
                     "山ヘノ道ノ見張リモ　引キアゲサセロ！"),
             tavi("これで　モララ山脈へ行けるタビ！"),
             uchujin("オボエテイロ　タビー！\n"
                     "報告書ニ　名前ヲ書イテヤルカラナ！")})
      .does({flagOn(), vanish()});
});
