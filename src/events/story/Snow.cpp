// ひえひえトンネル, 雪原, スノータウン and おにぎりタワー.
#include "events/story/Verbs.h"

using namespace story;

// clang-format off
static const Place snowfield([] {
  // Signs like this one have no effects and set no flag, so they can be read again and again.
  talk("FieldEvent00141", {"↑雪原\n"
                           "↓ヤシの木ロード"});
  // gift() joins Chara00273 at level 20 or, if it is already owned, gives ten of Item00052; the
  // flag is set in both cases. The when() among the lines is a separate test and must ask for the
  // same creature, and the 10個 in the text must follow the 10 in give().
  gift("FieldEvent00159", "Chara00273", 20, give("Item00052", 10),
       {giko(4, "最近モグラのコスプレにハマっててよ～\n"
                "弟分にも着せたら　穴掘りが止まらねえんだ\n"
                "外の世界を　見せてやってくれねえか？"),
        tavi("落とし穴だけは　掘らないでほしいタビ"),
        when(owns("Chara00273"),
             {"もぐらギコ　は既に仲間になっているので\n"
              "ぷっちぷプリン　を10個もらった！"},
             {"もぐらギコが仲間になった！"})})
      .later({giko("もぐらギコは地属性だから雷属性に強い！\n"
                   "水をかけられると　めっぽう弱いけどな")});
  talk("FieldEvent00142", {"→スノータウンすぐそこ\n"
                           "あたたかいベッド　あります"});
  // flagOn() stands outside the check, so the present comes once, whichever of the two it is. The
  // when() is settled before give() runs; tested afterwards, it would tell every player that the
  // spray was already held.
  talk("FieldEvent00158",
       {syobon(4, "うわ！びっくりした！(´・ω・`)"),
        tavi("こんな雪の中で　なにしてるタビ？"),
        syobon(4, "雪だるまの顔を　全部しょぼーんに描きかえてたんだ"),
        syobon(4, "道具をあげるから　見なかったことにしてね"),
        when(holds("Item01084"),
             {"ショボーンスプレー は既に持っているので\n"
              "モララチョコ　を5個もらった！"},
             {"ショボーンスプレー をもらった！"})})
      .does({check(holds("Item01084"), {give("Item00059", 5)}, {give("Item01084")}), flagOn()})
      .later({syobon("しょぼーんスプレーは使ってるかい？\n"
                     "持たせるだけで　技がひとつ増えるんだよ")});
  pickUp("FieldEvent00160", "Item00502", 4, {"雪だるま を4個ひろった！"});
  pickUp("FieldEvent00161", "Item10132", 3, {"太陽のもと を3個ひろった！"});
  pickUp("FieldEvent00162", "Item10005", 5, {"ピンクマテリアル を5個ひろった！"});
  // The 18 is the highest level in the foe list of FieldEvent00157 below. If that list changes,
  // this sign has to follow.
  talk("FieldEvent00150", {"おにぎりタワー", "支配者は　レベル18以上の　ＡＡを連れている"});
});

static const Place town([] {
  talk("FieldEvent00143", {syobon(9, "スノータウンにようこそ(´・ω・`)\n"
                                     "東の洞窟は　ひびのある岩でふさがってるよ")});
  talk("FieldEvent00144", {morala(4, "うぉぉぉぉぉ～　冷える！\n"
                                     "君は　そんな薄着で平気なのかい？"),
                           tavi("へぇ～ぃ、ひしひし冷えるさ～♪（´∀｀）")});
  talk("FieldEvent00145", {neko("この街の北を降りた草むらに\n"
                                "めったに会えないタビロンが出るんだって\n"
                                "吹雪の中の　くぼ地を探してごらん")});
  talk("FieldEvent00146", {haahaa(4, "ここの花は寒い地方にしか咲かない「サムーイ花」っていうんだ\n"
                                     "名前を付けた人のセンスも寒いよね(*´Д｀)")});
  talk("FieldEvent00147", {dokuo("外は寒いから出たくないゾ"),
                           tavi(4, "わかるタビ（´∀｀）")});
  talk("FieldEvent00148", {morala(4, "ベッドは　ご自由にお使い下さい（ ・∀・）")});
  // The healing is the effect of the second step, FieldEvent00149b, so it comes after the first
  // line. Nothing is saved as a flag, and the bed stays usable.
  fullHeal("FieldEvent00149", {tavi("よっこらせタビ")},
           {"タビロンが元気になった！",
            tavi("寒い日のベッドは格別タビ( ´∀｀)")});
});

static const Place tower([] {
  trainer("FieldEvent00151", {boon("つるーんつるん♪（ ＾ω＾）")})
      .foes({{"Chara00212", 15}, {"Chara00067", 15}, {"Chara00265", 16}})
      .after({boon("ズデッ（ ＾ω＾）")})
      .later({boon("コケたお（ ＾ω＾）")});
  trainer("FieldEvent00152", {morala("氷をペロペロ（ ・∀・）")})
      .foes({{"Chara00043", 16}, {"Chara00013", 17}})
      .after({morala("氷美味しい（ ・∀・）")})
      .later({morala("6月1日は氷の日らしい（ ・∀・）")});
  trainer("FieldEvent00153", {morala("かき氷はいかが？（ ・∀・）")})
      .foes({{"Chara00272", 19}})
      .after({morala("頭がツーンとする！（ ・∀・）")})
      .later({morala("かき氷はブルーハワイが好き（ ・∀・）")});
  trainer("FieldEvent00154", {haahaa("クリスマス今年も一人だよ(´Д｀)")})
      .foes({{"Chara00266", 19}})
      .after({haahaa("来年は良い出会いがありますように(´Д｀)")})
      .later({haahaa("一人は寂しぃよう(´Д｀)")});
  trainer("FieldEvent00155", {giko("ｺﾞﾙｧｧ！！乾布摩擦しろ！！")})
      .foes({{"Chara00007", 16}, {"Chara00012", 16}, {"Chara00025", 16}, {"Chara00224", 16}, {"Chara00156", 17}})
      .after({giko("焼け切れるような強さだ…")})
      .later({giko("ゴシゴシ・・・ゴシゴシ・・・\n"
                   "背中の毛が　なくなってきたぞｺﾞﾙｧ")});
  trainer("FieldEvent00156", {ahya("アヒャ！！！やっと人が来た！！")})
      .foes({{"Chara00011", 17}, {"Chara00026", 17}, {"Chara00264", 18}})
      .after({ahya("つえーな")})
      .later({ahya("ここでじっと待ってるの　結構辛いんだぜ")});
  // A player who already holds Item00008 gets fiveFragments instead, with the line to match. The
  // then() behind it speaks of the 掘削機 in both cases, which works because the player has one
  // either way. In the later talk giveIfMissing() supplies the tool to someone whose flag is on
  // but who lacks it, and does nothing for the others.
  trainer("FieldEvent00157",
          {onigiri("おにぎりワッショイ！！おにぎりワッショイ！！"),
           onigiri("冷やしおにぎりの塔へ　よくぞ滑ってきた！\n"
                   "オレに勝てたら　いいブツをやるワッショイ！"),
           tavi("焼きおにぎりにしてやるタビ！")})
      .foes({{"Chara00265", 15}, {"Chara00160", 16}, {"Chara00045", 15}, {"Chara00268", 17}, {"Chara00121", 18}})
      .after({onigiri(4, "約束のブツをやろう！ワッショイ！")})
      .prize({"Item00008", 1, "「掘削機」を手に入れた！！"}, fiveFragments)
      .then({onigiri(10, "その掘削機で　ひびのある岩を壊せるワッショイ！\n"
                         "スノータウンの東の洞窟で　試してみるんだ！")})
      .later({onigiri(10, "オマエにあげた掘削機は　ひびのある岩を壊せるワッショイ！\n"
                          "具の梅干しの種も　砕けるワッショイ！"),
              tavi("それは　遠慮しておくタビ")})
      .does({giveIfMissing("Item00008")});
});
