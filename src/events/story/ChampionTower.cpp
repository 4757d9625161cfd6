// 祝福の路, チャンピオンタワー, and the sealed door in the house of >>1さん.
#include "core/CommonFunc.h"
#include "core/status/Story.h"
#include "engine/draw/Renderer.h"
#include "events/story/Verbs.h"
#include "field/GoFieldScript.h"
#include "menu/AudioScript.h"

using namespace story;

namespace {

// A speaker is called like a function to turn a text into a line with that speaker's picture.
constexpr Speaker thirdKing{"CharaChip/三の王チップ"};
constexpr auto music = BattleBGMType::Taisen3;

/// Where >>1さん is.
constexpr Condition isHome = isOn(CommonStatus::ichisanHomeFlg, CommonStatus::ichisanHomeSaveGroup),
                    isMissing = isOff(CommonStatus::ichisanHomeFlg, CommonStatus::ichisanHomeSaveGroup);

// The door's event goes by the flag of the king in front of it, not by one of its own. A wrong
// second name would leave the door shut after the victory, or open it for another king's defeat.
void ironDoor(const char* className, const char* king) {
  talk(className, {"頑丈な鉄扉で塞がっている"}).goneIf(isOn(king, 600003));
}

void showDoorOpen(FieldEventBase&) {
  // The picture sits on a child named Picture, so the sprite is changed there. If the door is not
  // in the scene, nothing happens and the talk carries on.
  if (const auto door = World::find("tanasinnの扉"))
    door->child("Picture")->get<SpriteRenderer>()->sprite = CommonFunc::getSprite("CharaChip/tanasinnの扉_解放");
}

// The player is made transparent and not switched off. warpToEnding still has to find the Player
// object two steps later.
void hidePlayer(FieldEventBase&) { World::find("PlayerImage")->get<SpriteRenderer>()->color = {1, 1, 1, 0}; }

void warpToEnding(FieldEventBase&) {
  // The warp is made from the general template, so its target has to be filled in here: the scene
  // Ending01, position 0, 0, facing down. This is done right after creation, before the function
  // returns to the game.
  const auto warp = CommonFunc::createPrefab(World::find("Player"), "Warp/WarpTemplete")->get<GoFieldScript>();
  warp->nextSceneName = "Ending01";
  warp->nextX = warp->nextY = 0;
  warp->direct = int(Way::Down);
  warp->audioSE = 0;
  warp->noSaveFieldName = true;
}

}  // namespace

// clang-format off
static const Place gate([] {
  // The ticket is named twice, once for the guard and once for the choice of lines, and the two
  // must agree. Otherwise the guard could say he lets the player pass and still bar the way. The
  // ticket is the prize of FieldEvent00280 in ドクオタワー.
  guard("FieldEvent00297", "Item00014", Way::Right,
        {"チャンピオンタワー入場券はもっているか？",
         when(holds("Item00014"),
              {tavi("もってるタビ！ はいコレ(ﾃﾞﾃﾞｰﾝ"),
               "OK！通ってヨシ！"},
              {tavi("もってないタビ・・・"),
               "ドクオタワーをクリアすると手に入るぞ\n"
               "手に入れたら　また来てくれ"})})
      .later({"OK！通ってヨシ！"});
});

static const Place kings([] {
  // Shared by the words after the fight and those of later visits, so the two cannot drift apart.
  constexpr Line weakest = yokan("ボクは四天王の中でも最弱…\n"
                                 "さぁ次に進むが良い");
  // The four kings follow one pattern: fight, a word from the king, the message about the door,
  // then openDoor. The step belongs to the message before it, so the door opens as the text says
  // so. The second numbers of the foes climb from 47 to 50 here up to 55 to 60 for the champion.
  trainer("FieldEvent00287", {yokan("我は四天王の1人目　ようかんマンだ！"),
                              yokan("ボクは水属性のタビロンを使うが\n"
                                    "君はどんなタビロンを使うのかな？"),
                              yokan("いざ　しょうぶ！")})
      .foes({{"Chara00163", 47}, {"Chara00222", 48}, {"Chara00235", 47}, {"Chara00198", 48}, {"Chara00053", 49},
             {"Chara00258", 50}}, music)
      .then({weakest})
      .then({"奥の扉が開いた"})
      .does({openDoor("鉄扉1")})
      .later({weakest});
  // Names the event of the king just above. The pairs go 00288 with 00287, 00290 with 00289, 00292
  // with 00291 and 00294 with 00293.
  ironDoor("FieldEvent00288", "FieldEvent00287");
  // The number in openDoor counts the doors in walking order: this king opens 鉄扉2, the one before
  // him 鉄扉1. A king moved to another room needs the number of that room's door.
  trainer("FieldEvent00289", {hage("ワシは四天王の2人目　ハゲだ"),
                              hage("茂るものは　いつか枯れる\n"
                                   "自然のきびしさを　その身に教えてやろう")})
      .foes({{"Chara00304", 49}, {"Chara00276", 50}, {"Chara00287", 49}, {"Chara00088", 50}, {"Chara00350", 51},
             {"Chara00289", 52}}, music)
      .then({hage("根こそぎ　やられたわい\n"
                  "先へ進むがよい")})
      .then({"奥の扉が開いた"})
      .does({openDoor("鉄扉2")})
      .later({hage("この部屋の木々には　毎日水をやっておる\n"
                   "頭にも　やっておるのだがな")});
  ironDoor("FieldEvent00290", "FieldEvent00289");
  trainer("FieldEvent00291", {thirdKing("ワタシは四天王の3人目だ。\n"
                                        "私を倒したら次に進む権利を与えよう"),
                              thirdKing("準備はいいか？\n"
                                        "さぁいくぞ！")})
      .foes({{"Chara00104", 52}, {"Chara00057", 50}, {"Chara00242", 51}, {"Chara00273", 51}, {"Chara00285", 53},
             {"Chara00321", 55}}, music)
      .then({thirdKing("よかろう\n"
                       "次に進む権利を与える！")})
      .then({"奥の扉が開いた"})
      .does({openDoor("鉄扉3")})
      .later({thirdKing("次に進む権利はもう与えただろう？")});
  ironDoor("FieldEvent00292", "FieldEvent00291");
  // His lines are plain strings without a speaker, unlike those of the other three kings.
  trainer("FieldEvent00293", {"ボクは四天王の4人目だ。\n"
                              "擬態していたのに見つけるとは流石といったところか",
                              "さぁ　はじめようか\n"
                              "雪の力を　思い知るがいい！！"})
      .foes({{"Chara00013", 53}, {"Chara00272", 51}, {"Chara00211", 54}, {"Chara00082", 52}, {"Chara00011", 54},
             {"Chara00264", 56}}, music)
      .then({"熱い戦いで　少し溶けてしまった\n"
             "行け　チャンピオンが待っている"})
      .then({"奥の扉が開いた"})
      .does({openDoor("鉄扉4")})
      .later({"奥の部屋にチャンピオンがいるぞ"});
  ironDoor("FieldEvent00294", "FieldEvent00293");
  // The title stands both after the fight and after the later talk, so a champion already beaten
  // can still hand it over. What he says later depends on whether >>1さん is home: until then he
  // repeats the invitation, so a player who forgot where to go can ask again.
  trainer("FieldEvent00295",
          {giko(4, "ようこそ　チャンピオンの部屋へ\n"
                   "よくぞ　ここまでたどり着いた"),
           giko(4, "先人達は「選ばれし者」を\n"
                   "各地のタワーで戦わせて　選別してきた"),
           giko(4, "君がその「選ばれし者」かどうか　ここで決める！\n"
                   "さぁ！全力でかかってこい！щ(ﾟДﾟщ)")})
      .foes({{"Chara00071", 57}, {"Chara00149", 55}, {"Chara00281", 58}, {"Chara00188", 57}, {"Chara00270", 59},
             {"Chara00050", 60}}, music)
      .after({giko(4, "強いな・・・\n"
                      "これで君は選ばれし者となった！"),
              tavi(10, "やったタビー！\n"
                       "で？なにかもらえるタビ？"),
              giko(4, "・・・実は君にお願いがあるんだ"),
              tavi(10, "？"),
              giko(4, "ギコタウンの南東（右下）にある民家に来てくれないか？"),
              tavi(10, "わかったタビ( ´∀｀)")})
      .does({title("Syougou00020")})
      .later({when(isMissing,
                   {giko(4, "実は君にお願いがあるんだ\n"
                            "ギコタウンの南東（右下）にある民家に来てくれないか？"),
                    tavi(10, "わかったタビ( ´∀｀)\n"
                             "先に行ってるタビ")},
                   {giko(4, "おう　選ばれし者！\n"
                            ">>1さんも　すっかり元気になったぞ"),
                    tavi(10, "また　遊びに行くタビ( ´∀｀)")})})
      .does({title("Syougou00020")});
});

// isHome and isMissing test the same flag in opposite ways. So exactly one of FieldEvent00384 and
// FieldEvent00298 is present, and the two can stand in the same house without a further check.
static const Place house([] {
  // When he is home again, neither ギコ nor the door is here any more.
  talk("FieldEvent00384",
       {ichisan("タビー！　いらっしゃい\n"
                "助けてくれて　本当にありがとう"),
        tavi(4, "スレの続きは　書けたタビ？"),
        ichisan("うん　みんなが　待っていてくれたんだ\n"
                "今度は　最後まで書くよ")})
      .goneIf(isMissing);
  // The long talk is cut into pieces because a walk belongs between certain lines: one step up
  // before the first touch, then a longer push. The flag is raised in the very last step, so a
  // talk that breaks off earlier does not count. That flag unlocks the door below and the rest of
  // the diary in FieldEvent00300.
  talk("FieldEvent00298",
       {giko(10, "よく来てくれた\n"
                 "ここは　>>1さんの家だ"),
        tavi(4, "ほこりだらけタビ　留守タビ？"),
        giko(10, "ずっと前から　行方がわからないんだ\n"
                 "スレを立てたまま　いなくなってしまった"),
        tavi(4, "立て逃げタビ"),
        tavi(4, "…冗談を言う空気じゃなかったタビ"),
        giko(10, "この扉を見てくれ")})
      .then({tavi(4, "見たタビ"),
             giko(10, "触ってみてくれ")})
      .does({walkNow(Way::Up, 1)})
      .then({tavi(4, "触ったタビ"),
             giko(10, "！？")})
      .does({walkNow(Way::Up, 20)})
      .then({tavi(4, "？"),
             giko(10, "本当に触れるとは・・・\n"
                      "俺たちでは　手がすり抜けてしまうんだ"),
             tavi(4, "ひんやりして　少し脈打ってるタビ"),
             giko(10, "先人の言い伝えによると、この扉は「tanasinnの扉」。\n"
                      "真理の扉とも呼ばれ、選ばれた者にしか触れることができないらしい"),
             tavi(4, "そんなものを　先に触らせないでほしいタビ"),
             giko(10, ">>1さんは　この扉の向こうにいるかもしれない"),
             tavi(4, "いやな予感がしてきたタビ"),
             giko(10, "頼む　>>1さんを助け出してくれ\n"
                      "これは　君にしかできないんだ"),
             tavi(4, "…条件が　ふたつあるタビ"),
             giko(10, "なんでも言ってくれ"),
             tavi(4, "留守のあいだ　家のサボテンに水をやってほしいタビ"),
             giko(10, "まかせろ　もうひとつは？"),
             tavi(4, "帰ってきたら　モララチョコを1年分もらうタビ"),
             giko(10, "99年分　用意しよう"),
             tavi(4, "話がわかるタビ！( ´∀｀)"),
             giko(10, "向こうがどうなっているかは　誰も知らない\n"
                      "準備ができたら　扉に触れてくれ"),
             tavi(4, "サボテンは　水をやりすぎないことタビ"),
             giko(10, "無事を祈る")})
      .does({walkNow(Way::Right, 1), flagOn()})
      .later({giko(10, ">>1さんを連れて帰ってきてくれ\n"
                       "たのんだぞ・・・")})
      .goneIf(isHome);
  // Until FieldEvent00298 has been heard, the door shows its first line and stops there. After
  // that the steps run in a fixed order: the door opens, the player fades from view, ギコ speaks,
  // the flag is raised and the warp comes last. The flag has to come before the warp, because the
  // warp leaves the scene in which this talk is running.
  talk("FieldEvent00299", {"禍々しい扉だ"})
      .goneIf(isHome)
      .goesOnOnlyIf({isOn("FieldEvent00298", 600003)})
      .then({"扉の奥から誘うような声がきこえる"})
      .then({"禍々しい扉が開いた"}, "b")
      .does({showDoorOpen, sound(AudioScript::startSE_OpenDoor)})
      .then({"タビーは扉の中へと消えていった…"}, "b_2")
      .does({hidePlayer, sound(AudioScript::startSE_PowerUp)})
      .then({giko(10, "・・・行ってしまった"),
             giko(10, "扉に触れる資格というのは\n"
                      "あの度胸のことなのかもしれないな")}, "b_3")
      .does({flagOn()})
      .then({""}, "b_4")
      .does({warpToEnding});
});
