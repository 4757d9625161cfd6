// The back world's summit, where the relics grow the bean tree, and the way up from there.
#include "core/CommonFunc.h"
#include "events/FieldEventBase.h"
#include "events/FieldEvents.h"
#include "events/story/Verbs.h"
#include "menu/AudioScript.h"
#include "model/CharaBase.h"

using namespace story;

namespace {

/// The object itself stays active, so that it is found again.
void setPartsActive(const char* objectName, bool isActive) {
  // An object that is not found is passed over without an error. The loop goes over the children,
  // so an object with no children shows no change.
  if (const auto object = World::find(objectName))
    for (const auto& part : CommonFunc::GetChildren(object)) part->setActive(isActive);
}

// Takes an event it does not use, because the steps given to doing() are called with one.
void chime(FieldEventBase&) { AudioScript::startSE_Nazotokion(); }
void fanfare(FieldEventBase&) { AudioScript::startSE_RapaFanfare1(); }

// clang-format off

/// The planting. The tree appears behind a fade.
class FieldEvent00359 : public FieldEventBase {
public:
  // Static, so that the keeper below can set the scene without having a planting event at hand.
  static void SetMizugameActive(bool b) { setPartsActive("渇きの水瓶", b); }
  static void SetMamenokiActive(bool b) { setPartsActive("豆の木", b); }

  FieldEvent00359() {
    say(*this, {doing(chime, "そう言って　モララーは　「渇きの水瓶」を置いた"),
                doing(chime, "「渇きの水瓶」に「永久凍土」を入れ\n"
                             "「ジャックビーンズ」を埋めた"),
                doing(chime, "「放浪の靴下」に「溢水のスポンジ」を入れ\n"
                             "水瓶の上に置いた"),
                "さぁ！いでよ！！巨大な豆の木！！！（ ・∀・）"});
    // The planting raises no flag itself. It hands over to the talk FieldEvent00360, which carries
    // the flag of FieldEvent00358, the one hasGrown() reads. If this link is cut, the tree stands
    // until the scene is built again and is then hidden.
    nextFieldEvent = FieldEvents::create("FieldEvent00360");
  }

  void originalExec() override { SetMizugameActive(true); }

  void end() override {
    // The event stays open through both fades, because the base end() is put off until goOn. A tap
    // in between must not move it on.
    ignoreTaps();
    AudioScript::startSE_PowerUp();
    // The captured held keeps the event alive until the fade calls back. A plain this would dangle
    // if the last other owner let go in the meantime.
    fade_ = CommonFunc::FadeIn({}, [this, held = shared_from_this()] { uncover(); }, World::find("Boad"));
  }

private:
  void uncover() {
    // The tree is switched on before the first fade is destroyed, so the player does not see it
    // pop up.
    SetMamenokiActive(true);
    fade_->destroy();
    const auto goOn = [this, held = shared_from_this()] {
      fade_->destroy();
      FieldEventBase::end();
    };
    // fade_ is used for both fades in turn. The first is destroyed above, before its handle is
    // overwritten here, and goOn then destroys the second through the same field.
    fade_ = CommonFunc::FadeOut({}, goOn, World::find("Boad"));
  }

  Ref<GameObject> fade_;
};
const DefineEvent<FieldEvent00359> planting("FieldEvent00359");

/// The keeper, who wants to see all five relics. He takes none.
class FieldEvent00358 : public FieldEventBase {
public:
  FieldEvent00358() {
    // Jar and tree follow the flag as soon as the keeper is made: both are hidden before the
    // planting and both are shown after it.
    FieldEvent00359::SetMizugameActive(hasGrown());
    FieldEvent00359::SetMamenokiActive(hasGrown());
  }

  void beforeExec() override {
    fieldRandomMessages.clear();
    // The same keeper can be spoken to again, so what the last talk left is cleared. Otherwise a
    // planting chained by the talk with all five relics would still follow the short line about
    // the view.
    nextFieldEvent = nullptr;
    if (hasGrown()) return say(*this, {"雲の上は景色がきれいだよ（ ・∀・）"});

    say(*this, {"今から話す「裏世界の遺物」\nをすべて集めて　ここに持ってきてくれ",
                "ひとつめは\nサバーク城の1Fの奥にある\n「渇きの水瓶」",
                "ふたつめは\nモララ神殿の水位を\n最大まで高めることで得られる\n「溢水のスポンジ」",
                "みっつめは\nポセイドン神殿を上に出た外にある\n「放浪の靴下」",
                "よっつめは\nおにぎり山の頂上から採ることができる\n「永久凍土」",
                "さいごに\n冥界の神殿に隠された\n「ジャックビーンズ」",
                "全部集めると天空まで登ることができるよ（ ・∀・）"});
    constexpr const char* relics[] = {"Item00016", "Item00021", "Item00030", "Item00034", "Item00035"};
    // One missing relic is enough to leave here with nextFieldEvent still null. The relics are
    // checked and not taken away, so the check gives the same answer if the player comes back
    // before planting.
    if (!std::ranges::all_of(relics, itemExistsCheck)) return sayMore(*this, {tavi("天空はさらに景色が良さそうタビ( ´∀｀)")});
    sayMore(*this, {tavi("全部集めたタビ(ﾊﾟﾝﾊﾟｶﾊﾟｰﾝ"),
                    "おぉ！すべての遺物を集めたんだね！！\n"
                    "これがあると天空まで登ることができるよ（ ・∀・）"});
    nextFieldEvent = FieldEvents::create("FieldEvent00359");
  }

private:
  static bool hasGrown() { return isEventFlgCheck("FieldEvent00358", EVENT_DATA_301_400); }
};
const DefineEvent<FieldEvent00358> keeper("FieldEvent00358");

// The foe keeps its species and gets a new name, picture, element and skills. The element goes
// into both baseEle and ele, so that the base and the current value agree. The skill list is
// replaced as a whole, leaving two moves.
void decay(CharaBase& foe, Name name, Name picture, const char* firstMove) {
  foe.name = name;
  foe.imagePathName = picture;
  foe.baseEle = foe.ele = ELE_DARK;
  foe.skills = {SkillBase::create(firstMove), SkillBase::create("Skill01037")};
}

// The bonus is added to what the foe already has and does not replace it: a baseHp of 1000 becomes
// 1500. It must therefore be applied once per foe.
void decayGiko(CharaBase& foe) {
  decay(foe, "ギコ", "退廃したギコ", "Skill01035");
  foe.baseHp += 500;
  foe.baseStr += 200;
}

void decayShi(CharaBase& foe) {
  decay(foe, "しぃ", "退廃したしぃ", "Skill01036");
  foe.baseHp += 400;
  foe.baseMgc += 200;
}

// FieldEvent00360 borrows the keeper's flag, so its flagOn() is what makes hasGrown() true from
// then on.
const Place climb([] {
  talk("FieldEvent00360", {doing(fanfare, "ジャックビーンズは急速に成長し\n"
                                          "夕焼けに向かって伸びた"),
                           "さぁ　登っておいで\n"
                           "君の探しものは　いちばん上にあるよ（ ・∀・）",
                           tavi("靴下のにおいがする豆の木タビ…( ´∀｀；)")})
      .flag("FieldEvent00358")
      .does({flagOn()});
  trainer("FieldEvent00363", {"ｺﾞ…ﾙｧ…　ここから　さきは\n"
                              "ダッコ…　ダッコ…　いかせない"})
      .foes({aboveParty("Chara00007", 5).holding({"Item01136"}).changedBy(decayGiko),
             aboveParty("Chara00002", 2).holding({"Item01213"}).changedBy(decayShi)})
      .standingStill()
      .after({"…おれたちは　写しだ\n"
              "あいつの思い出から　つくられた",
              "あいつは　空のずっと上にいる[改行]ほんものの　おれたちのことを[改行]忘れかけている",
              "はやく　いってあげて…"})
      .prize({"Item01242", 1, "「服の破損データ」を手に入れた！！"}, {"Item10157", 1, "「神秘の鱗」を手に入れた！！"})
      .then({"ふたりは　寄りそったまま　動かなくなった"})
      .later({"…"});
  pickUp("FieldEvent00364", "Item10272", 1, {"S-ROM「404 Not Found」を拾った！"});
});

}  // namespace
