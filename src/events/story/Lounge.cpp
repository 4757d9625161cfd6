// 交流部屋 with its courts and cellar, and ひみつのばしょ, where the cellar's key lies.
#include "core/CommonFunc.h"
#include "events/FieldEventBase.h"
#include "events/FieldEvents.h"
#include "events/story/Verbs.h"
#include "field/FieldNpcScript.h"
#include "menu/AudioScript.h"
#include "menu/ShellScripts.h"
#include "menu/YesNoPopupScript.h"

using namespace story;

namespace {

// Asks before opening the review page. The yes handler runs after this function has returned, so
// it captures its own copy of the NPC scripts instead of the event reference. The first of them
// must carry the ReviewManager. No handler is passed for a refusal, so nothing is requested then.
void askForReview(FieldEventBase& event) {
  YesNoPopupScript::create("レビューページを開きます\nよろしいですか？（ ・∀・）", [npcs = event.fieldNpcScripts] {
    guarded("FieldEvent00314", "review", [&] { npcs.at(0)->get<ReviewManager>()->Request(); });
  });
}

// clang-format off

void courtRules(const char* className, const char* closingNote) {
  // FieldEvent00192 and FieldEvent00379 share these pages and differ in the closing note alone, so
  // a change to the rules here reaches both signs.
  talk(className, {"対人戦（PVP）について",
                   "二人で各色の丸に乗って少し待つとバトルが開始されます\n"
                   "いつまでも開始されない場合は　乗り直して下さい",
                   "バトルが始まる前に　コートの外にある観戦床に乗ると\n"
                   "試合を観戦することができます\n"
                   "既に始まっている場合は観戦できません\n"
                   "観戦したい人は先に観戦床へ乗って下さい",
                   "以下は各階のコート特性です\n"
                   "1F:補正値有効\n"
                   "2F:補正値無効",
                   closingNote});
}

/// Old pictures of the game, one above the message window at a time.
class FieldEvent00377 : public FieldEventBase {
public:
  FieldEvent00377() {
    // A page wrapped in doing() swaps the picture, and a plain page leaves the current one up. So
    // the page after show<1> still has picture 1 above it, and show<0> clears the screen for the
    // farewell.
    say(*this, {"画像が散らかっている",
                doing(show<1>, "タビロン最初期の画像だ"),
                "このころは　タビーが一匹　立っているだけだった\n"
                "押せるボタンも　ひとつだけだった",
                doing(show<2>, "2枚目\n"
                               "はじめてのバトル画面\n"
                               "ふたりとも　まだ技を持っていない"),
                doing(show<3>, "3枚目\n"
                               "はじめての草原\n"
                               "どこまで歩いても　なにも起きなかった"),
                doing(show<4>, "4枚目\n"
                               "はじめてのガチャ\n"
                               "中身は全部　さいたまだった"),
                doing(show<5>, "5枚目\n"
                               "はじめての不具合\n"
                               "この子は今でも　かべのなかにいる"),
                doing(show<6>, "6枚目\n"
                               "仲間が増えてきたころの　集合写真"),
                doing(show<0>, "こんな奥まで遊んでくれて　ありがとう\n"
                               "タビロン製作者一同")});
  }

  // Clears the picture once more, so that none stays behind if the scene ends before the farewell
  // page. After that page popup_ is already null and this changes nothing.
  void end() override {
    FieldEventBase::end();
    show<0>(*this);
  }

private:
  /// 0: none.
  template <int Number>
  static void show(FieldEventBase& event) {
    // The cast holds because show is private and handed just to this class's own pages and end().
    auto& popup = static_cast<FieldEvent00377&>(event).popup_;
    if (popup) popup->destroy();
    // The number is padded to three digits: show<4> loads "Snap/SnapPopup004". The old popup is
    // destroyed first, and for 0 the reference becomes null, so a later call does not destroy it
    // twice.
    popup = Number == 0 ? nullptr : CommonFunc::createPrefab(World::find("Boad"), fmt::format("Snap/SnapPopup{:03}", Number));
  }

  Ref<GameObject> popup_;
};
const DefineEvent<FieldEvent00377> snapshots("FieldEvent00377");

/// The stone's answer. The book counts as it was when the scene started.
class FieldEvent00381_2 : public FieldEventBase {
public:
  FieldEvent00381_2() {
    // hasItem_ is declared further down but is initialised before this body runs, so it can
    // already choose the line.
    say(*this, {hasItem_ ? tavi("終末の書なら持ってるタビ！(ﾋｮｲ")
                         : tavi("終末の書…？\n"
                                "書を手に入れたらまたここに来るタビ( ´∀｀；)")});
  }

  void end() override {
    // Without the book the scene closes in the usual way. With it, the base end() is not called,
    // and the fade to "Field00049_u" takes the player on instead.
    if (!hasItem_) return FieldEventBase::end();
    AudioScript::startSE_PowerUp();
    fadeTo(*this, "Field00049_u");
  }

private:
  // Read once and const, so the line spoken and the exit taken in end() cannot disagree, even if
  // the inventory changes during the talk.
  const bool hasItem_ = itemExistsCheck("Item01245");
};
const DefineEvent<FieldEvent00381_2> stoneAnswer("FieldEvent00381_2");

const Place lounge([] {
  talk("FieldEvent00314", {yokan("タビロンについてレビューをください！\n"
                                 "作者のモチベーションにも繋がります！！")})
      .atEnd(askForReview);
  fullHeal("FieldEvent00346", {tavi("試合の前に　ひと眠りするタビ")},
           {"タビロンが元気になった！",
            tavi("実は…\n"
                 "対人戦では全回復状態で試合が始まるから\n"
                 "自分で回復しなくても良いタビ( ´∀｀)")});
  openScreen("FieldEvent00347", "Jucebox/JuceboxPCBoad", {tavi("このパソコンからBGMが選べるタビ( ´∀｀)")});
  courtRules("FieldEvent00192", "勝っても負けても　最後は「乙」で\n"
                                "なかよく遊んでね　　作者より");
  courtRules("FieldEvent00379", "この階では　ガチャ運は関係ありません\n"
                                "編成と読み合いで　勝負してね　　作者より");
  fullHeal("FieldEvent00378", {tavi("薄暗いからよく眠れそうタビ( ´∀｀)")},
           {"タビロンが元気になった！",
            tavi("変な夢を見たタビ…( ´∀｀)")});
});

const Place secretPlace([] {
  chimingPickUp("FieldEvent00370", "Item00070", "サンドイッチをひろった！");
  keyItem("FieldEvent00380", "Item00082", {"交流部屋のカギを拾った！"});
  // The follow-up is found by its name, which must match the string given to DefineEvent for
  // stoneAnswer above.
  talk("FieldEvent00381", {"シュウマツノショ　ヲ　ココニ　カカゲヨ"}).goesOn("FieldEvent00381_2");
});

}  // namespace
