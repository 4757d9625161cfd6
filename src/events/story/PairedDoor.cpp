// ツガイノトビラ, where the story ends, and the return home in the scene "Ending02_2".
#include "core/CommonFunc.h"
#include "core/status/Field.h"
#include "engine/draw/Renderer.h"
#include "events/FieldEventBase.h"
#include "events/FieldEvents.h"
#include "events/story/Verbs.h"
#include "field/FieldControl.h"
#include "field/FieldNpcScript.h"
#include "menu/AudioScript.h"
#include "menu/YesNoPopupScript.h"
#include "model/CharaBase.h"

using namespace story;

namespace {

using Subject = FieldMessage::Subject;
// The flag carries the name of the door event, yet it is FieldEvent00365_3 that sets it, as its
// first page appears. The constructor of FieldEvent00365 reads it on a later visit to decide
// whether to offer the skip. Both must use the same name and the same EVENT_DATA_301_400 block.
constexpr const char *coreName = "ツガイノトビラ_コア", *flag = "FieldEvent00365";
/// The frames of a sheet in which the figure stands.
enum Pose { Up = 1, Right = 4, Down = 7, Left = 10 };

// Changes the sprite of a standing figure, found by name. For example, pose("１さん", Right) looks
// for "１さんImage" and gives it frame 4 of "CharaChip/１さんチップ". If the scene has no such object,
// nothing happens.
void pose(const std::string& who, int frame) {
  if (const auto image = World::find(who + "Image"))
    image->get<SpriteRenderer>()->sprite = CommonFunc::getSprite("CharaChip/" + who + "チップ", frame);
}

void faceUp(FieldEventBase& event) { event.fieldControl->charaStandBack(); }

/// Runs `step` until it returns false, then lets the talk go on.
template <class Stream>
Subject until(Stream stream, FieldEventBase& event, std::function<bool()> step) {
  // The signal is shared between the running step and the caller, so it outlives this function. It
  // fires once, on the call where the step returns false, and that same call returns false to the
  // stream.
  const auto done = std::make_shared<Signal<>>();
  stream(event.fieldControl, [done, step] {
    if (step()) return true;
    done->fire();
    return false;
  });
  return done;
}

// Switches the drawing of the core on or off without removing it, so it can be shown again later.
// Returns null when the scene has no core, which callers must check.
Ref<GameObject> drawCore(bool isDrawn) {
  const auto core = World::find(coreName);
  if (core) core->get<SpriteRenderer>()->setEnabled(isDrawn);
  return core;
}

void moveBy(GameObject& object, Vec3 way) { object.setPosition(object.position() + way); }

// Shows the core at the origin and lifts it by 0.06 a frame until its height reaches 4, which
// takes 67 steps (66 give 3.96, the next 4.02). The core is tested again in every step because it
// may be destroyed between frames. Without a core there is nothing to wait for and an empty
// Subject is returned.
Subject coreRises(FieldEventBase& event) {
  faceUp(event);
  pose("１さん", Up);
  const auto core = drawCore(true);
  if (!core) return {};
  core->setPosition({0, 0, 0});
  AudioScript::startSE_Atomspheric_1();
  return until(eachFrame<std::function<bool()>>, event, [core] {
    if (!core || core->position().y >= 4) return false;
    moveBy(*core, {0, 0.06f, 0});
    return true;
  });
}

Subject carDrivesIn(FieldEventBase& event) {
  const auto object = World::find("登場ブーン");
  if (!object) return {};
  const auto car = object->get<FieldNpcScript>();
  car->direct = int(Way::Left);
  AudioScript::startSE_car1();
  // The car moves left by 1 a tick while its world x is at least 125. At exactly 125 it still
  // takes one more step, and the next tick ends the wait.
  return until(eachTick<std::function<bool()>>, event, [car] {
    if (!car || car->object().worldPosition().x < 125) return false;
    moveBy(car->object(), {-1, 0, 0});
    car->updateAnim();
    return true;
  });
}

// clang-format off

/// After the battle.
class FieldEvent00365_3 : public FieldEventBase {
public:
  /// Where the player faced when the talk began.
  int taviStartDirect = 0;

  FieldEvent00365_3() {
    // Attached to the first page, so the victory is recorded as soon as this talk opens and not at
    // its end. A skipped battle leads here too and sets the same flag.
    const auto win = [](FieldEventBase& event) { event.eventFlgOn(flag, EVENT_DATA_301_400); };
    const auto directTavi = [](FieldEventBase& event) {
      constexpr int opposite[] = {Down, Left, Up, Right};
      // The table is indexed by the player's direction, 0 to 3 for up, right, down and left, and
      // gives １さん the frame that faces him. A player who faced right (1) gets １さん turned left.
      // directIchi then turns the player back to his own starting direction, so the two look at
      // each other.
      pose("１さん", opposite[startDirect(event)]);
    };
    const auto directIchi = [](FieldEventBase& event) { event.fieldControl->charaStand(startDirect(event)); };
    const auto faceCar = [](FieldEventBase& event) {
      event.fieldControl->charaStandRight();
      pose("１さん", Right);
    };
    say(*this, {doing(win, "グッ…"),
                tavi(10, "やったか！？( ´∀｀；)"),
                doing(directTavi, ichisan("モ…タビー？")),
                doing(directIchi, tavi(10, "＞＞１さん！正気に戻ったタビね！\n"
                                           "さぁ！早く戻るタビ！( ´∀｀；)")),
                ichisan("うん！…でもね帰る前に\n"
                        "この世界を「解放」しないといけないんだ"),
                tavi(10, "解放？( ´∀｀)"),
                ichisan("この世界で生まれた複製物や\n"
                        "没入してしまった者たちを救うためにね\n"
                        "さっきは助けてくれてありがとう"),
                tavi(10, "…少し読めてきたタビ( ´∀｀)"),
                awaiting(coreRises, ichisan("！")),
                ichisan("コアが逃げる！追おう！"),
                tavi(10, "でもあんな高いところどうやって…"),
                awaiting(carDrivesIn, "BOOOOOOOOOOON！！"),
                doing(faceCar, tavi(10, "！")),
                boon(4, "あいつの力が弱ってきたのかな…？\n"
                        "気づいたら体が戻ってたブーン（＾ω＾）\n"
                        "さぁ君たち乗りなよ！"),
                ichisan("行こう！"),
                tavi(10, "この世界を解放するタビ！( ´∀｀)")});
  }

  void end() override {
    AudioScript::startSE_PowerUp();
    // This step has no stopping condition: the core keeps rising, by 0.1 a frame, while the screen
    // fades to the next stage. The base end() is not called, as the fade leaves the scene.
    if (const auto core = drawCore(true)) eachFrame(core, [core] { moveBy(*core, {0, 0.1f, 0}); });
    fadeTo(*this, "TaviShotStage10000");
  }

private:
  // The mask keeps the index inside the four entries of the table in directTavi; a value of 4, for
  // instance, would become 0.
  static int startDirect(FieldEventBase& event) { return static_cast<FieldEvent00365_3&>(event).taviStartDirect & 3; }
};
const DefineEvent<FieldEvent00365_3> afterBattle("FieldEvent00365_3");

class FieldEvent00365_2 : public FieldEventBase {
public:
  // Public because FieldEvent00365 stores the player's direction in it before the battle. It is
  // also the nextFieldEvent, so the object written to is the very one that plays afterwards.
  const std::shared_ptr<FieldEvent00365_3> after = std::make_shared<FieldEvent00365_3>();

  FieldEvent00365_2() { nextFieldEvent = after; }

  void skip() {
    skipBattle_ = true;
    say(*this, {"（バトルをスキップしました）"});
  }

  // After a skip this returns before fight(), leaving just the notice set by skip(). Otherwise two
  // foes appear, and rename applies to the second alone.
  void originalExec() override {
    if (skipBattle_) return;
    const auto rename = [](CharaBase& foe) { foe.name = "T A N A S I N N"; };
    fight(*this, {{"Chara10101", 99}, {"Chara10100", 100, 0, rename}}, BattleBGMType::Taisen4);
  }

private:
  bool skipBattle_ = false;
};
const DefineEvent<FieldEvent00365_2> battleStep("FieldEvent00365_2");

/// The door speaks. A player who has won before may skip the battle.
class FieldEvent00365 : public FieldEventBase {
public:
  FieldEvent00365() {
    // The door leads to battle_, which in turn leads to its after. Using these same objects, not
    // fresh ones, is what carries the direction and the skip along the chain. The core is hidden
    // here until coreRises shows it.
    nextFieldEvent = battle_;
    drawCore(false);
    const auto hum = [](FieldEventBase&) { AudioScript::startSE_Biosphere_1(); };
    const auto directIchi = [](FieldEventBase& event) {
      // The direction is read when the page is shown, not when the constructor builds it, so
      // originalExec must have stored it by then. A player who started facing up is turned down;
      // any other direction is restored as it was.
      const int start = static_cast<FieldEvent00365&>(event).battle_->after->taviStartDirect;
      event.fieldControl->charaStand(start == int(Way::Up) ? int(Way::Down) : start);
    };
    const auto offerSkip = [](FieldEventBase& event) { return static_cast<FieldEvent00365&>(event).askToSkip(); };
    say(*this, {tavi(10, "＞＞１さん！"),
                ichisan("…"),
                doing(faceUp, tavi(10, "そしてこの扉は…？\n"
                                       "＞＞１さんの家にあった扉と似てるタビ\n"
                                       "この世界は一体…")),
                doing(hum, "ワタシハ　オマイラニツクラレタAI\n"
                           "『コズミック・コア』　型番ハTN1001-204ALC"),
                "没入者ノ　記憶カラ\n"
                "複製世界ノ進化ヲ　重ネテキタ産物\n"
                "ソレガ　コノ世界ダ",
                tavi(10, "うわ！？扉がしゃべったタビ！( ´∀｀；)"),
                doing(directIchi, ichisan("…")),
                tavi(10, "＞＞１さんどうしたタビ？様子が変タビ( ´∀｀；)"),
                "コノ世界ヘ　没入シカケテイルノダ",
                doing(faceUp, tavi(10, "やめろ！そうはさせないタビ！( ´∀｀；)"))});
    // A first-time player does not get this page. Its text is empty because it exists to hold the
    // talk open while the question is up.
    if (isEventFlgCheck(flag, EVENT_DATA_301_400)) sayMore(*this, {awaiting(offerSkip, "")});
  }

  // Must happen before the first faceUp page, which turns the player and would hide how he
  // originally stood.
  void originalExec() override { battle_->after->taviStartDirect = CommonStatus::playerDirect; }

private:
  Subject askToSkip() {
    const auto answered = std::make_shared<Signal<>>();
    // The handler holds a shared pointer to this event, so the event stays alive until a button is
    // pressed; it must therefore be owned by a shared_ptr. The order matters: skip() has to come
    // before end(), since the battle that follows checks skipBattle_ when it starts.
    const auto answer = [this, held = shared_from_this(), answered](bool skips) {
      question_->destroy();
      if (skips) battle_->skip();
      answered->fire();
      end();
    };
    question_ = YesNoPopupScript::create("既に一度勝利しています\nバトルをスキップしますか？",
                                         [answer] { answer(true); }, [answer] { answer(false); });
    return answered;
  }

  const std::shared_ptr<FieldEvent00365_2> battle_ = std::make_shared<FieldEvent00365_2>();
  Ref<GameObject> question_;
};
const DefineEvent<FieldEvent00365> door("FieldEvent00365");

// Runs with ギコ's first line: the music starts, and タビー, who was facing left, turns right as ギコ
// appears.
void gikoComesIn(FieldEventBase&) {
  AudioScript::startBGM_MainMenu();
  pose("ギコ", Up);
  pose("タビー", Right);
}

const Place ending([] {
  talk("FieldEvent00366", {doing([](FieldEventBase& event) { event.fieldControl->charaStandFront(); },
                                 tavi(4, "扉の前に＞＞１さんがいるタビ！！"))});
  // Here all three figures, タビー included, are turned by changing their sprites through pose(),
  // while FieldEvent00366 turns the player through fieldControl. After the last line the event's
  // flag is set and the scene fades to "Ending02_3".
  talk("FieldEvent00368",
       {doing([](FieldEventBase&) { pose("１さん", Right); }, ichisan(5, "…僕の家だ！")),
        doing([](FieldEventBase&) { pose("タビー", Left); }, tavi(10, "帰ってきたタビ…\n"
                                                                     "ほこりのにおいが　こんなにうれしいなんて")),
        doing(gikoComesIn, giko(10, "なんだ今の音は！？　扉が消えてるぞ！")),
        doing([](FieldEventBase&) { pose("ギコ", Left); }, giko(10, "タビー！　それに＞＞１さん！！\n"
                                                                   "よく…　よく帰ってきたｺﾞﾙｧ…！")),
        tavi(5, "ただいまタビ( ´∀｀)\n"
                "サボテンは　元気タビ？"),
        giko(10, "ああ　毎日3回　たっぷり水をやっておいたぞ"),
        tavi(5, "やりすぎないでって　言ったタビ！！"),
        giko(10, "安心しろ　家より大きく育ってる"),
        tavi(5, "…モララチョコ99年分は？"),
        giko(10, "それなんだが　置き場所がなくてな\n"
                 "この家の2階に　詰めてある"),
        ichisan(5, "僕の家だってば！\n"
                   "…ふふっ　帰ってきた実感がわいてきたよ\n"
                   "今日のこと　スレにしてもいいかな"),
        giko(10, "おう　今度は立て逃げするなよ"),
        tavi(5, "2ゲットは　もらったタビ！( ´∀｀)")})
      .does({flagOn()})
      .fadesTo("Ending02_3");
});

}  // namespace
