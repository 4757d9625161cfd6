// チュートリアル: one lesson a room.
#include "core/SceneChanger.h"
#include "engine/ui/Button.h"
#include "events/story/Verbs.h"
#include "model/CharaBase.h"
#include "save/SaveManager.h"

using namespace story;

// All four slots get the same move, so the foe has no other to choose from. newFoe() calls this
// after creation, so it overrides what level 1 gave the creature.
static void weaken(CharaBase& foe) {
  foe.baseHp = 50;
  foe.baseStr = foe.baseMgc = 5;
  foe.baseDef = foe.baseMdf = 10;
  for (size_t slot = 0; slot < 4; slot++) foe.repSkills[slot] = SkillBase::create("Skill00695");
}

static void finishTutorial(FieldEventBase&) {
  SaveManager::secureSave("tutorial_bouken1", true, SG_SUB_DATA);
  SaveManager::saveExec(SG_SUB_DATA);
  // The bar may be absent; then there is nothing to switch back on.
  if (const auto bar = World::find("BottomButtons"))
    for (const auto& button : bar->getAllBelow<Button>()) button->interactable = true;
  SceneChanger::goScene("Bouken");
}

// clang-format off
static const Place tutorial([] {
  openScreen("FieldEvent00256", "FieldEvent/SousaModePopup",
             {"チュートリアルへようこそ！[改行]ここでは冒険の簡単な説明を受けることが出来ます",
              "マップ上の操作モードには３つあります。\n"
              "まずは操作モードを選んでください"});
  trainer("FieldEvent00257", {syobon(4, "やあ　新入りさんだね(´・ω・｀)\n"
                                        "僕でバトルの練習をしていきなよ\n"
                                        "「たたかう」から技を選ぶだけ　簡単でしょ")})
      .foes({{"Chara00330", 1, 0, weaken}}, BattleBGMType::Yasei)
      .after({syobon(4, "参りました(´・ω・｀)\n"
                        "減ったHPとPPは　バトルの後もそのままだから\n"
                        "この先のベッドで　休んでいってね")})
      .does({title("Syougou00007")})
      .later({syobon(4, "負けるのが　僕の仕事なんだ(´・ω・｀)\n"
                        "外の相手は　手加減してくれないからね")})
      .does({title("Syougou00007")});
  fullHeal("FieldEvent00258", {tavi("おやすみタビー( ´∀｀)")}, {"タビロンのHP・PPが全回復した！"});
  pickUp("FieldEvent00259", "Item00004", 1,
         {"カギをひろった！",
          tavi("鍵穴のある扉に　ぶつかって試してみるタビ！")});
  // The group must be the one FieldEvent00259 writes to: (259 - 1) / 100 = 2, two past the 600001
  // used for event 39 in TaviTower.cpp.
  lockedDoor("FieldEvent00261", isOn("FieldEvent00259", 600003));
  // The step b has no lines and only carries the effects. join() stands before finishTutorial,
  // which leaves for another scene. For a player who owns Chara00330 the when() adds no lines and
  // nobody joins.
  talk("FieldEvent00260",
       {morala(10, "おめでとう！　これで授業は　おしまいだよ\n"
                   "歩く　戦う　寝る　拾う　冒険はそれで全部さ"),
        tavi(4, "もし　わからなくなったら　どうするタビ？"),
        morala(10, "チャットで　ほかの冒険者に聞いてごらん\n"
                   "このチュートリアルも　何度でも受けられるよ"),
        when(owns("Chara00330"), {},
             {morala(10, "あと仲間が３匹じゃ心もとないから、僕のしょぼーんを連れてくといい（ ・∀・）"),
              "しょぼーんが仲間に加わった！"}),
        morala(10, "さぁ冒険の始まりだ（ ・∀・）\n"
                   "冒険準備画面から「家からスタート」を選んでね")})
      .then({}, "b")
      .does({check(owns("Chara00330"), {}, {join("Chara00330", 5)}), finishTutorial});
});
