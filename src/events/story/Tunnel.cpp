// トンネル: the rest stop, the gate, the way to the sea and the side galleries.
#include "events/story/Verbs.h"

using namespace story;

// clang-format off
static const Place restStop([] {
  talk("FieldEvent00056", {neko("ここはトンネルの休憩所だよ\n"
                                "この先は　勝負好きが並んで待ってるから\n"
                                "ベンチで　ひと眠りしていきなよ")});
  // Saves nothing, so the answer follows the pass: it is tested anew whenever the event is built.
  talk("FieldEvent00057",
       {haahaa(4, "トンネルを通るには　トンネル通行許可証が必要なんだ(*´Д｀)ﾊｧﾊｧ"),
        when(holds("Item00005"),
             {tavi(9, "タビタワーでゲットしてきたタビ！"),
              haahaa(4, "おお！君は強いんだね！")},
             {tavi(9, "どこで手に入れるタビ？？"),
              haahaa(4, "タビタウンの東にあるタビタワーでもらえるよ(*´Д｀*)")})});
  talk("FieldEvent00058", {morala("ふぅ・・・\n"
                                  "南の寄り道で　キノコを眺めてたら3周してたよ\n"
                                  "あの道　ぐるっと輪になってるんだね")});
});

static const Place gate([] {
  // With the pass guard() sets the flag FieldEvent00060, without it the player is walked back to
  // the right. The roof event in TaviTower.cpp reads this flag by name and group to take the ruler
  // away, so neither can change here alone. The when() must test the same item as the guard.
  guard("FieldEvent00060", "Item00005", Way::Right,
        {stopman("はいストップ！！トンネル通行許可証は持ってますか？"),
         when(holds("Item00005"),
              {tavi(9, "もってるタビ！ はいコレ(ｻｯ"),
               stopman("確認しました！どうぞお通り下さい！！")},
              {tavi(9, "もってないタビ"),
               stopman("ここは通せません！！"),
               tavi(9, "そんなぁタビ～！")})})
      .replacedBy("FieldEvent00061");
  talk("FieldEvent00061", {"どうぞお通り下さい！！"});
  // The ruler of タビタワー, on holiday.
  talk("FieldEvent00055b", {Speaker{tavi.sheet, "支配者"}("渡した通行許可証があれば\n"
                                                              "このトンネルは　何度でも行き来できる\n"
                                                              "私かい？　塔は留守にして　海水浴さ")})
      .does({title("Syougou00002")});
});

static const Place tube([] {
  trainer("FieldEvent00062", {ahya("声が反響して楽しいぜ！\n"
                                   "オマエの悲鳴も　響かせてやるよ(ﾟ∀ﾟ)")})
      .foes({{"Chara00073", 7}, {"Chara00081", 7}, {"Chara00110", 7}})
      .after({ahya("ｱﾋｬｰｰｰｰ(ﾟ∀ﾟ)\n"
                   "　　ﾋｬｰｰｰ…\n"
                   "　　　　ｬｰｰ…")})
      .later({ahya("トンネルの中で叫ぶと気持ちがいいぜ(ﾟ∀ﾟ)\n"
                   "返事をしてくれるのは　こだまだけだけどな")});
  trainer("FieldEvent00063", {syakin(4, "サバーク砂漠は暑かったなぁ\n"
                                        "やっと涼しくなったし　熱い勝負をしよう！")})
      .foes({{"Chara00076", 7}, {"Chara00078", 7}, {"Chara00075", 8}})
      .after({syakin(4, "つ、つよ(｀・ω・´；)")})
      .later({syakin(4, "暑いところは 僕に向いてないみたいだ…(｀・ω・´；)ｱｾｱｾ")});
  trainer("FieldEvent00064", {syobon("ニチアサの　しまむライダー 観てる？\n"
                                     "観てないの？　じゃあ本物を見せてあげる")})
      .foes({{"Chara00116", 10}})
      .after({syobon("しまむライダーは　無敵…(´・ω・｀)\n"
                     "今のは　来週逆転するための前編だから")})
      .later({syobon("道路交通法は　守ろう(´・ω・｀)\n"
                     "トンネルでは　ヒーローもライトをつけるんだ")});
  // Without Item00007 no effect runs and no flag is set, so the player can return with it. With
  // it, who already holds the shoes Item01077 gets Item10152 instead, and everyone else gets the
  // shoes. takeAway() is on the same side as flagOn(), so the 海パン goes only when the request is
  // done. The nested when() repeats both tests for the text and must be kept in step with the
  // effect.
  talk("FieldEvent00065",
       {giko(5, "暑いときは　海に入りたくなるよな？"),
        tavi("せやな( ´∀｀)"),
        giko(5, "この先の海水浴場で　俺のパンツが　流されちまってよ\n"
                "見つけたら　届けてくれねえか？　ハート柄だ"),
        when(holds("Item00007"),
             {tavi("実は、、、"),
              "しぃタワーで貰った海パンを見せた",
              giko("こ・・これは！まさしく俺の海パン！！"),
              giko("お礼に　これをあげよう"),
              when(holds("Item01077"),
                   {"真珠をもらった！！",
                    giko("前にあげた「ギコシューズ」は使ってくれてるか？")},
                   {"ギコシューズをもらった！！",
                    giko("このシューズは　ギコ族専用だが\n"
                         "履けば　力も速さも　ぐんと上がるぞゴルァ")})},
             {tavi("りょーかい　まかせろタビ( ´∀｀)")})})
      .does({check(holds("Item00007"),
                   {check(holds("Item01077"), {give("Item10152")}, {give("Item01077")}), title("Syougou00005"),
                    flagOn(), takeAway("Item00007")})})
      .later({giko(5, "海パン　見つけてくれて　ありがとうな！！"),
              giko(5, "柄のことは　誰にも言うんじゃねえぞ")})
      .does({title("Syougou00005")});
});

static const Place galleries([] {
  pickUp("FieldEvent00059", "Item10140", 4, {"なにかの胞子を4個ひろった！"});
});
