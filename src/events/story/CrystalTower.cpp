// クリスタルタワー: the reception, the sellers and record keepers of the lobby, and the summit.
#include "core/CommonFunc.h"
#include "core/status/Story.h"
#include "events/FieldEventBase.h"
#include "events/FieldEvents.h"
#include "events/FieldMessageScript.h"
#include "events/story/Verbs.h"
#include "events/tower/CrisFloorMainScript.h"
#include "events/tower/KeihinKoukanPopupScript.h"
#include "menu/AudioScript.h"
#include "menu/ScreenKit.h"

using namespace story;

namespace {

using Subject = FieldMessage::Subject;
// A reference and not a copy, so each talk reads the record as it stands at that moment. A copy
// would keep the values from program start.
const CristalStatus& record = CommonStatus::_CristalStatus;

/// The talk goes on when the shop closes.
template <int ShopType>
Subject openShop(FieldEventBase& event) {
  // Shared, because the signal is used after this function has returned: the popup's callback
  // fires it and the waiting message listens to it.
  const auto closed = std::make_shared<Signal<>>();
  const auto shop = screens::openPopup("Keihin/KeihinKoukanPopup")->get<KeihinKoukanPopupScript>();
  shop->KeihinShopType = ShopType;
  // The signal fires first, so that the wait is over before nextMessage() moves on to the line of
  // thanks. The captured held keeps the event alive while the shop is open, which makes the plain
  // reference to it valid.
  shop->closeedAct = [closed, &event, held = event.shared_from_this()] {
    closed->fire();
    event.nextMessage();
  };
  after(shop, 0.15, AudioScript::startSE_Attack1);
  return closed;
}

// clang-format off

/// The receptionist's answer to the choice.
class FieldEvent00371_2 : public FieldEventBase {
public:
  // The order must match the labels in openChoice(), where the index of the button is cast
  // straight to a Choice. Swapping two names here would make a button do the work of another.
  enum Choice { Enter, Rules, Decline };

  // Both arguments have defaults so that the event can also be made by its name alone. It then
  // declines, the choice that neither enters the tower nor asks again.
  explicit FieldEvent00371_2(Choice choice = Decline, bool isRepeat = false) : selectedIndex_(choice) {
    if (choice == Enter) say(*this, {morala("冒険メンバーを全回復させました（ ・∀・）\nそれではご入場ください～")});
    if (choice == Decline) say(*this, {morala("そっか～\nやりたくなったらきてね～")});
    // The other two answers have their single line by now. What follows is the explanation.
    if (choice != Rules) return;
    say(*this, {morala(isRepeat ? "もう一度言うね\nタワーを何階まで上がれるかチャレンジできるよ\n途中でアイテムを使ってもオッケー！（ ・∀・）"
                                : "タワーを何階まで上がれるかチャレンジできるよ\n途中でアイテムを使ってもオッケー！（ ・∀・）"),
                morala("1層あたり6体まで出現するよ\n"
                       "3体倒した時点でワープが光るから それを踏んで次の階に昇ってね"),
                morala("タワー内の敵を倒した記録に応じて\n"
                       "バトルポイント（BP）がもらえるよ\n"
                       "BPが溜まったら隣のしょぼーんから景品と交換してもらってね"),
                morala("ここに出現するタビロンはすべて幻影なんだ\n"
                       "装備を持たないけどレベルが高いから気を付けて\n"
                       "幻影だから倒しても討伐記録は残らないよ"),
                morala("2階以降アプリが落ちても、その階の最初から状態を復元できるけど、再開にはメンバーとその装備を"
                       "階層を上がった時点の状態と一致していなければならないなど条件があるから、"
                       "なるべくここのロビーに直行してね（ ・∀・）"),
                morala("復帰時はその階での討伐数、BPはリセットされる（HPやPPは減ったまま）から"
                       "なるべくアプリは落とさないほうが良いよ（ ・∀・）"),
                morala("それとBP獲得についてだけど、各階を登ったタイミングで途中までの獲得BPが精算されて"
                       "所持BPとしてデータに反映されるんだ\n"
                       "アプリを落として復帰しなかった場合もそれまでの階のBPは得られることになる（ ・∀・）"),
                morala("また進行中は　技や装備は変更することができないから　準備してから入ってね（ ・∀・）")});
  }

  // Defined further down, because it makes a FieldEvent00371, which is not declared yet at this
  // point.
  void end() override;

private:
  Choice selectedIndex_;
};
const DefineEvent<FieldEvent00371_2> answer("FieldEvent00371_2");

/// The reception. After the rules it asks again, in fewer words.
class FieldEvent00371 : public FieldEventBase {
public:
  explicit FieldEvent00371(bool isRepeat = false) : isRepeat_(isRepeat) {
    // The cast holds because this function is given only to the event's own message, so the event
    // it is called with is this reception.
    const auto choose = [](FieldEventBase& event) { return static_cast<FieldEvent00371&>(event).openChoice(); };
    say(*this, {morala(isRepeat ? "クリスタルタワーに挑戦しますか？"
                                : "ここではクリスタルタワーに挑戦することができます\nやりますか？"),
                awaiting(choose, morala(nullptr))});
  }

private:
  Subject openChoice() {
    const auto chosen = std::make_shared<Signal<>>();
    const std::array labels{"やる！", isRepeat_ ? "もう一回説明して…" : "なにそれ？", "やらないお"};
    fms->SelectEventOnner->setActive(true);
    // Goes over the buttons and not the labels, so that spare ones are hidden. With five buttons,
    // 0 to 2 get a text and an action, while 3 and 4 are switched off.
    for (size_t i = 0; i < fms->SelectEventButtons.size(); i++) {
      fms->SelectEventButtons[i]->object().setActive(i < labels.size());
      if (i >= labels.size()) continue;
      fms->SelectEventButtonTexts[i]->text = labels[i];
      screens::onTap(fms->SelectEventButtons[i], [this, chosen, choice = FieldEvent00371_2::Choice(i)] {
        // The healing happens at the tap, before the answer is shown, so the line saying that the
        // party was healed is already true.
        if (choice == FieldEvent00371_2::Enter) heal()(*this);
        // Must be set before end() is called below, since end() is what goes on to the next event.
        // The answer is also told whether this was a repeat, which picks the opening of the rules.
        nextFieldEvent = std::make_shared<FieldEvent00371_2>(choice, isRepeat_);
        chosen->fire();
        end();
      });
    }
    return chosen;
  }

  bool isRepeat_;
};
const DefineEvent<FieldEvent00371> reception("FieldEvent00371");

void FieldEvent00371_2::end() {
  // Entering leaves through the fade and skips the base end(), since the scene is about to change.
  if (selectedIndex_ == Enter) {
    AudioScript::startSE_PowerUp();
    return fadeTo(*this, "Cris00001");
  }
  // The rules lead back to a new reception with isRepeat set, so the player can go round as often
  // as he likes. A refusal leaves nextFieldEvent alone and the talk ends there.
  if (selectedIndex_ == Rules) nextFieldEvent = std::make_shared<FieldEvent00371>(true);
  FieldEventBase::end();
}

class FieldEvent00373 : public FieldEventBase {
public:
  void beforeExec() override {
    const int n = record.MaxFoor;
    // The limits are tested from the top down, so the first that fits wins. A record of 12 gets
    // the loud praise, 7 the middle line, 3 the dry one, and 0 the invitation to try.
    const std::string line =
        n >= 10  ? fmt::format("えー！{}階まで登れたのかよ！？www\n\nｽｹﾞ━━━━━━ヽ(ﾟДﾟ)ﾉ━━━━━━!!!!", n)
        : n >= 5 ? fmt::format("最高記録が{}階だってな\nなかなかやるな(,,ﾟДﾟ)", n)
        : n >= 1 ? fmt::format("最高記録は{}階だってな\nフツーはそんなもんだろ(,,ﾟДﾟ)", n)
                 : "最高何階まで進めたか記録してやるよ\nほら、受付行って挑んできな(,,ﾟДﾟ)";
    // The line is built again at each talk, because the record may have grown since the last one.
    // The old line has to go first.
    fieldRandomMessages.clear();
    say(*this, {giko(10, line.c_str())});
  }
};
const DefineEvent<FieldEvent00373> floorRecord("FieldEvent00373");

class FieldEvent00375 : public FieldEventBase {
public:
  void beforeExec() override {
    fieldRandomMessages.clear();
    say(*this, {shi(10, "1フロアあたり6匹まで敵がでるんだけど\n"
                        "上の階ほど得られるBPが増えるから\n"
                        "3体倒した時点で積極的に進んだほうが稼げるよ！\n"
                        "最高獲得BPを競いたいなら別だけどね♪(*ﾟーﾟ)")});
    // No points yet means there is no record to read out, so she sends タビー to the reception and
    // does not report a best of 0 BP.
    if (record.MaxBp == 0)
      return sayMore(*this, {shi(10, "タビーくんの最高獲得BP（一周あたり）を数えてあげる♪\n"
                                     "さぁ受付に逝ってらっしゃい♪♪"),
                             tavi(5, "い…逝ってくるタビ( ´∀｀；)")});
    const std::string line = fmt::format("タビーくんの一周あたりの最高記録はね…\n最高獲得BP：{} BP\n最高討伐数：{} 体\nだよ♪(*ﾟーﾟ)",
                                         record.MaxBp, record.MaxWinCnt);
    sayMore(*this, {shi(10, line.c_str())});
  }
};
const DefineEvent<FieldEvent00375> pointsRecord("FieldEvent00375");

const Place tower([] {
  // The line with the null text has nothing to say: it opens the shop and holds the talk until the
  // shop closes. The thanks come after it for that reason. The four sellers differ in the number
  // given to openShop, which picks the stock.
  talk("FieldEvent00372", {haahaa("タワーで集めたBPを…(;´Д｀)ﾊｧﾊｧ\n"
                                  "…景品と交換ｯｯ！…(;´Д｀)ﾊｧﾊｧ"),
                           awaiting(openShop<0>, haahaa(nullptr)),
                           haahaa("ご利用ありがとうございました(*´Д｀*)ﾊｧﾊｧ")});
  talk("FieldEvent00376", {syobon("タワーで集めたBPを\n"
                                  "景品と交換できます"),
                           awaiting(openShop<1>, syobon(nullptr)),
                           syobon("ご利用ありがとうございました")});
  talk("FieldEvent00382", {yokan("えのぐはいらんかね～ヽ|・∀・|ノ"),
                           awaiting(openShop<2>, yokan(nullptr)),
                           yokan("えのぐの効果はPVPだけだよヽ|・∀・|ノ\n"
                                 "※PVP：交流部屋などの対人戦のこと"),
                           tavi("クリスタルタワーでは使えないタビね( ´∀｀)")});
  talk("FieldEvent00383", {dokuo("えのぐ…　いるか？\n"
                                 "地味な色ばかり　押しつけられたんだゾ"),
                           awaiting(openShop<3>, dokuo(nullptr)),
                           dokuo("クレヨンは　発動の条件をよく読んでから使えヨ"),
                           tavi("クレヨンじゃなくて　えのぐタビ( ´∀｀)"),
                           dokuo("…はぁ　売り物の名前も覚えられない('A`)")});
  // The title is given with the talk itself. EndTower() waits for atEnd, so the greeting can be
  // read to the end before the tower is closed.
  talk("FieldEvent00374", {morala("頂上到達おめでとうございます！（ ・∀・）"),
                           morala("ロビーまで送りしますね（ ・∀・）")})
      .does({title("Syougou00035")})
      .atEnd([](FieldEventBase&) {
        AudioScript::startSE_PowerUp();
        EndTower();
      });
});

}  // namespace
