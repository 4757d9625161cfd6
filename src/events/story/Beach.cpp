// 海水浴場, its caves and isles, and しぃタワー.
#include "events/story/Verbs.h"

using namespace story;

// Used by one silent figure on the beach. File scope lets the lambda reach it without a capture.
static constexpr Speaker shades{"CharaChip/サングラスギコチップ"};

// clang-format off
static const Place beach([] {
  // Each entry of a team is a character id with its level, and the outer braces hold the list.
  trainer("FieldEvent00066", {morala("君のタビロンを　みせてよ")})
      .foes({{"Chara00114", 8}, {"Chara00117", 8}, {"Chara00070", 9}})
      .after({morala("ようかんマンなら　勝てると思ったのに\n"
                     "この暑さで　ちょっと溶けてたのかな")})
      .later({morala("またバトルしようね\n"
                     "次は　冷やしてから連れてくるよ")});
  // Two entries in one list make an exchange: neko speaks first, then tavi answers. A \n inside an
  // entry just breaks the line and keeps the speaker.
  talk("FieldEvent00067", {neko(5, "海は心地いいなぁ\n"
                                   "ネコだから　入らずに見てるだけだけど"),
                           tavi("その浮き輪は　なんのためタビ…")});
  talk("FieldEvent00068", {morala(5, "海に入ったらモンスターに襲われたよ\n"
                                     "浅瀬は歩けるけど　草むらと同じなんだね")});
  talk("FieldEvent00069", {shades(14, "・・・")});
  // A signpost: plain strings without a speaker show as bare text, and the arrows have to fit the
  // layout of the map.
  talk("FieldEvent00070", {"↑ヤシの木ロード\n"
                           "←しぃタワー\n"
                           "→トンネル"});
  talk("FieldEvent00071", {neko(5, "ここには┌(^o^┐)┐が出るんだけど\n"
                                   "あれが何なのか　誰も教えてくれないんだ"),
                           neko("目が合ったら　ずっとついてくるらしいよ")});
  talk("FieldEvent00072", {boon("海は泳いでみたかお？\n"
                                "南の岬には　人魚がいるって噂だお")});
  talk("FieldEvent00073", {dokuo("海で泳いでたら大きい海藻に足をとられたｿﾞ"),
                           dokuo("よく見たら　しょぼーんとした顔がついてた\n"
                                 "ｵﾚに抱きついてくれたのは　あいつが初めてだ")});
  talk("FieldEvent00074", {haahaa(4, "海～は　広い～な～♪\n"
                                     "歌ってたら　息が切れてきた(*´Д｀)ﾊｧﾊｧ")});
  talk("FieldEvent00075", {ahya("砂漠に行ったあとの海は　冷たくて気持ちが良いぜ\n"
                                "どっちも　足元は砂だけどな(ﾟ∀ﾟ)")});
  talk("FieldEvent00076", {ahya("足がヒリヒリする～～～！！！(ﾟ∀ﾟ)\n"
                                "透明なゼリーが落ちてたから　踏んだだけなのに")});
  talk("FieldEvent00077", {boon(4, "")});
  // The guard blocks the way until the flag of FieldEvent00125, the battle with the ruler of
  // しぃタワー, is on. Until then autoWalk() leads the hero back down after the talk; without that step
  // he would be left standing at the barrier and could walk on.
  talk("FieldEvent00126", {stopman("はいストップ！！\n"
                                   "この先は　しぃタワーを制した方のみ通れます"),
                           tavi("仕方ないタビ\n"
                                "先に　北西の塔をのぼってくるタビ")})
      .goneIf(isOn("FieldEvent00125", 600002))
      .does({autoWalk(Way::Down)});
  talk("FieldEvent00127", {neko("この家の西側に「しぃタワー」があるよ\n"
                                "中はプールだから　水に強い仲間がいると安心だね")});
  talk("FieldEvent00128", {syobon("ここの海水浴場から　少し離れた孤島に\n"
                                  "大きな石の顔が並んでるんだ(´・ω・`)\n"
                                  "浜の洞窟を抜けると　渡れるらしいよ")});
});

static const Place finds([] {
  // The number given is the third value, while the message has its own count typed in: 3 here, 5
  // for the scrap iron below. Change both together, or the text will announce the wrong amount.
  pickUp("FieldEvent00078", "Item10133", 3, {"ひも を3個ひろった！"});
  pickUp("FieldEvent00079", "Item10131", 1, {"バールのようなもの をひろった！"});
  pickUp("FieldEvent00080", "Item10123", 1, {"とけない氷 をひろった！"});
  pickUp("FieldEvent00081", "Item10145", 1, {"タビマガ をひろった！"});
  pickUp("FieldEvent00082", "Item10115", 1, {"ぱくぱくバナナ をひろった！"});
  pickUp("FieldEvent00083", "Item10111", 5, {"鉄くず を 5個 ひろった！"});
});

static const Place tower([] {
  // The notice itself has no speaker, and the comment on it comes from tavi, so plain text and a
  // spoken line share one list.
  talk("FieldEvent00112", {"ここは「しぃタワー」\n"
                           "すべり台は一方通行です　逆走しないでネ",
                           tavi("塔というより　市民プールタビ")});
  // The empty line made by \n\n sets the signature apart from the rules above it.
  talk("FieldEvent00113", {"最上階にいる私を倒せたら　良いものをあげるネ☆\n"
                           "プールサイドは　走らないこと\n"
                           "\n"
                           "by 支配者(*ﾟーﾟ)"});
  // The levels in the tower climb only roughly: this team has 8, 8 and 9, and the ruler's
  // strongest has 12.
  trainer("FieldEvent00114", {boon(10, "ボクは　水の上も走れるブーン！！！\n"
                                       "右足が沈む前に　左足を出すだけだお")})
      .foes({{"Chara00117", 8}, {"Chara00126", 8}, {"Chara00237", 9}})
      .after({boon(10, "お、おぼれるブ～ン\n"
                       "…あ　足がつくお")})
      .later({boon(10, "ここのプールは海水じゃないから\n"
                       "飲んでも　しょっぱくないお（ ＾ω＾）")});
  trainer("FieldEvent00115", {ahya(4, "海の仲間の力を思い知れ！\n"
                                      "川のヤツも　混ざってるけどな(ﾟ∀ﾟ)")})
      .foes({{"Chara00128", 8}, {"Chara00131", 9}, {"Chara00134", 9}})
      .after({ahya(4, "足が滑った！！\n"
                      "ウナギのせいだ！")})
      .later({ahya(4, "内緒だが　水属性のタビロンは\n"
                      "雷属性の技で　ビリビリくるんだぜ(ﾟ∀ﾟ)")});
  trainer("FieldEvent00116", {morala(10, "一緒に泳がない？\n"
                                         "準備運動がわりに　一戦どうだい")})
      .foes({{"Chara00138", 9}, {"Chara00137", 10}})
      .after({morala(10, "あ、足がつった！！")})
      .later({morala(10, "ここのプール深いから危ない\n"
                         "流れに乗ったら　逆らわないのがコツだよ")});
  // Chara00129 stands here twice to put two of them into the team; the entries are not merged.
  trainer("FieldEvent00117", {morala(10, "そこの野郎　やらなイカ？")})
      .foes({{"Chara00129", 10}, {"Chara00129", 10}, {"Chara00130", 11}})
      .after({morala(10, "イカちゃん～～！！！！")})
      .later({morala(10, "イカの刺身は美味しいなぁ　ﾓｸﾞﾓｸﾞ")});
  // Even a single foe needs both pairs of braces, the outer one for the list and the inner one for
  // the foe.
  trainer("FieldEvent00118", {haahaa(4, "俺の立派なウニを見てくれ(´Д｀)")})
      .foes({{"Chara00135", 10}})
      .after({haahaa(4, "どうだった俺のウニは？")})
      .later({haahaa(4, "次はもっと大きなウニを見せてあげるからね(´Д｀)")});
  pickUp("FieldEvent00119", "Item10101", 5, {"MilliQ を5個ひろった！"});
  trainer("FieldEvent00120", {syobon(4, "ボクに似た生物が海に居るんだ\n"
                                        "他人とは思えなくて　連れてきちゃった")})
      .foes({{"Chara00144", 8}, {"Chara00146", 10}, {"Chara00145", 11}})
      .after({syobon(4, "な？そっくりだったろ？(´・ω・`)")})
      .later({syobon(4, "ショボーン海藻は耐久性があるから\n"
                        "打たれ弱いボクの　あこがれなんだ(´・ω・`)")});
  trainer("FieldEvent00121", {giko(10, "俺のかわいいタビロンを見てくれ")})
      .foes({{"Chara00110", 11}, {"Chara00133", 12}})
      .after({giko(10, "な？な？可愛かっただろ？")})
      .later({giko(10, "毬藻が可愛すぎて寝付けん")});
  // Chara00140 at 13 is the highest level in the tower, one above the ruler's strongest foe. Keep
  // that in mind when adjusting how hard the climb is.
  trainer("FieldEvent00122", {syakin("エビを食べろ！(｀・ω・´)")})
      .foes({{"Chara00139", 10}, {"Chara00142", 11}, {"Chara00141", 11}, {"Chara00140", 13}})
      .after({syakin("エビ(ﾟдﾟ)ｳﾏｰ")})
      .later({syakin("エビアレルギーだったらスマン")});
  // The last line promises that the ruler also has six, which is the size of the team in
  // FieldEvent00125. If that team grows or shrinks, this text has to follow. The six here are
  // between 7 and 10, so the fight is long more than hard.
  trainer("FieldEvent00123", {neko("ボクに勝ったら支配者様に会えるよ")})
      .foes({{"Chara00148", 7}, {"Chara00175", 7}, {"Chara00179", 8}, {"Chara00177", 9}, {"Chara00178", 10},
             {"Chara00180", 10}})
      .after({neko("くっ、負けるとは・・・")})
      .later({neko("君の強さなら　支配者様に勝てると思うよ。\n"
                   "あちらも6匹だから　回復を忘れずにね")});
  pickUp("FieldEvent00124", "Item10153", 3, {"うごくわかめ を3個ひろった！"});
  // The final battle of the tower, whose flag also removes the guard on the beach. The ending runs
  // in a fixed order: the talk about the trunks, the prize itself and then しぃ's wish, so the item
  // is received between promise and farewell.
  trainer("FieldEvent00125",
          {shi("しぃタワー支配者の　しぃちゃんだよ～～　なんてネ♪"),
           shi("タビーが勝ったら　海で拾った海パンをあげる"),
           tavi("い・・・いらないタビ( ´∀｀；)"),
           shi(10, "ほんじゃいくよ～～～")})
      .foes({{"Chara00143", 9}, {"Chara00222", 9}, {"Chara00163", 10}, {"Chara00235", 10}, {"Chara00155", 11},
             {"Chara00152", 12}})
      .after({tavi("やったー！勝ったタビー！！！( ´∀｀)"),
              shi(4, "じゃ　約束の海パンをあげるネ"),
              tavi(10, "誰の海パンだろう・・・\n"
                       "ハート柄タビ・・・")})
      .prize({"Item00007", 1, "「誰かの海パン」を手に入れた！！"}, fiveFragments)
      .then({shi("持ち主が見つかるとイイネ♪")})
      .later({shi("海パンの持ち主は見つかった？")});
});
