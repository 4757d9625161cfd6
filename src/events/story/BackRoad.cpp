// 裏道 behind the hero's home, the ancestor's grave, ドクオタウン and the highway to ギコタウン.
#include "core/status/Possessions.h"
#include "events/FieldEventBase.h"
#include "events/FieldEvents.h"
#include "events/story/Verbs.h"
#include "model/CharaBox.h"

using namespace story;

namespace {

// Used for the check, the replacement, the prize and the item held by the ancestor's last foe, so
// all four stay the same item.
constexpr const char* cannon = "Item01124";

/// The ancestor fights once, and afterwards replaces his gift whenever it is lost.
class FieldEvent00268 : public FieldEventBase {
public:
  // Runs the set-up at once, so that nextFieldEvent and the messages fit the saved flag as soon as
  // the object exists. A virtual call in a constructor stops at this class; an override in a
  // subclass would not be reached from here.
  FieldEvent00268() { beforeExec(); }

  // Chooses between two states by the saved flag. Before the win nextFieldEvent leads on to
  // FieldEvent00268_2 and the challenge is spoken; after it nextFieldEvent is null, and the words
  // depend on whether the cannon is still held.
  void beforeExec() override {
    // The constructor has already run this method once, so a later call has to start from an empty
    // list instead of adding to the old lines.
    fieldRandomMessages.clear();
    const bool isBeaten = isEventFlgCheck("FieldEvent00268", EVENT_DATA_201_300);
    nextFieldEvent = isBeaten ? nullptr : FieldEvents::create("FieldEvent00268_2");
    if (isBeaten)
      say(*this, {when(holds(cannon), {"ここはワシの墓なんじゃよ"},
                       {"おや？あげたアイテムを無くしたようだな", "「高出力タビー砲」を手に入れた！！"})});
    else
      say(*this, {"ワシはオマエさんの先祖じゃ", "子孫がどれだけ強くなったかみてやろう\nレベルはオマエさんに合わせる"});
  }

  // Relies on beforeExec() having set nextFieldEvent: while it is non-null the fight is still
  // ahead and nothing is handed out. Once it is null, the title is applied again and the cannon is
  // given if it is missing.
  void originalExec() override {
    if (nextFieldEvent) return;
    title("Syougou00012")(*this);
    giveIfMissing(cannon)(*this);
  }
};
const DefineEvent<FieldEvent00268> ancestor("FieldEvent00268");

// Runs as a step of the event, so the party's level is read when the fight starts and not while
// the static objects are being built.
void fightAncestor(FieldEventBase& event) {
  Foe breadClip = fixedLevel("Chara00079", 1);
  // This foe stays at level 1 and gets its strength from hosei instead, at five times the highest
  // level among the members: a best level of 40 gives 200.
  breadClip.hosei = 5 * int(CommonStatus::charaBox->getBoukenMemberMaxLv());
  // Set before fight(), so the event already carries the setting when the battle is requested.
  event.battleAfterStatic = true;
  fight(event, {aboveParty("Chara00144", 0).holding({"Item01083", "Item01037"}).knowing(2, "Skill00496"),
                aboveParty("Chara00341", 1).holding({"Item01007", "Item01113"}),
                aboveParty("Chara00254", 5).holding({"Item01021"}), breadClip,
                aboveParty("Chara00008", 6).holding({"Item01026"}).knowing(2, "Skill00698"),
                aboveParty("Chara00001", 10).holding({cannon})});
}

}  // namespace

// clang-format off
static const Place grave([] {
  // The steps are listed in playing order: the battle, the ancestor's words, the prize, his
  // farewell and the title. The later visits are handled by the class above, which repeats the
  // title and replaces the cannon.
  stepsOf("FieldEvent00268")
      .does({fightAncestor})
      .after({"ここまでやるとは・・\n"
              "タビーくんにイイものをあげよう"})
      .prize({cannon, 1, "「高出力タビー砲」を手に入れた！！"}, {"Item10144", 5, "無を5個手に入れた！！"})
      .then({"子孫が元気そうでよかった"})
      .does({title("Syougou00012")});
  // The same item lies in backRoad as FieldEvent00255; the separate event names keep the two finds
  // apart.
  pickUp("FieldEvent00253", "Item00503", 1, {"清めの粉を拾った！"});
});

// The variable is not used by name here; constructing it hands the lambda to Place. Each trainer
// chain lists the challenge, the team, the words on losing and the words for later visits.
static const Place backRoad([] {
  trainer("FieldEvent00262", {morala("おや　枯れ木の向こうから人が来るとは\n"
                                     "ご近所どうし　あいさつ代わりに一戦しよう")})
      .foes({{"Chara00338", 43}, {"Chara00222", 43}, {"Chara00078", 43}, {"Chara00003", 44}})
      .after({morala("お隣さんが　こんなに強かったなんて（ ・∀・）")})
      .later({morala("お？もう一回戦うかい？\n"
                     "イベントリセット券を使うとボクがLv+10した状態で再戦できるよ\n"
                     "ストーリーが最初からになっちゃうけどね！")});
  trainer("FieldEvent00263", {onigiri("裏道を行くとは　通だなワッショイ！\n"
                                      "のりの裏表が　わかるくらい　通だワッショイ！")})
      .foes({{"Chara00015", 44}, {"Chara00022", 44}, {"Chara00333", 44}})
      .after({onigiri("湿気で　のりがしなしなワッショイ…")})
      .later({onigiri("この先は　ドクオタウン　につながってるワッショイ！")});
  // Chara00331 is listed twice on purpose: each entry is a foe of its own, so this team has three.
  trainer("FieldEvent00264", {shi("お散歩中なの♪\n"
                                  "うちの子たち　知らない人を見ると飛びつくのよ")})
      .foes({{"Chara00331", 44}, {"Chara00331", 44}, {"Chara00332", 45}})
      .after({shi("遊んでくれて　ありがとネ♪")})
      .later({shi("北のお墓に近づくと　この子たちが吠えるの\n"
                  "誰もいないのにネ(*ﾟーﾟ)")});
  trainer("FieldEvent00265", {giko("この沼は　虫とりの穴場なんだ\n"
                                   "今日の収穫を見せてやるぞｺﾞﾙｧ！")})
      .foes({{"Chara00293", 40}, {"Chara00292", 40}, {"Chara00289", 40}, {"Chara00084", 40}, {"Chara00273", 40},
             {"Chara00291", 40}})
      .after({giko("虫かごが　空になっちまった")})
      .later({giko("つかまえたヤツが　どれも俺に似てるのは\n"
                   "深く考えないことにしてる")});
  trainer("FieldEvent00266", {uchujin("タビー　ハッケン！")})
      .foes({{"Chara00202", 47}})
      .after({uchujin("タビー　キケン！")})
      .later({uchujin("タビー　ミナカッタコトニスル！")});
  trainer("FieldEvent00267", {syobon("雨の日は　この子と踊ることにしてるんだ\n"
                                     "ボクの顔は　これでも楽しんでるんだよ")})
      .foes({{"Chara00338", 48}})
      .after({syobon("足がすべって　沼に落ちた(´・ω・`)")})
      .later({syobon("南の町は　一年じゅう雨なんだ\n"
                     "みんな家から出ないから　困らないんだって")});
  pickUp("FieldEvent00255", "Item00503", 1, {"清めの粉を拾った！"});
});

static const Place town([] {
  // orSay() adds a second version of the talk. Lines inside one list belong to the same talk, so
  // putting both letters into one list would read them out together.
  talk("FieldEvent00269", {dokuo(5, "マターリタウンのマターリくんへ　いつもお返事ありがとう（はぁと）")})
      .orSay({dokuo(5, "ブーン里のしょぼーんくんへ　いつもお返事ありがとう（はぁと）")});
  fullHeal("FieldEvent00270", {tavi("おやすみタビ( ´∀｀)")},
           {"タビロンが元気になった！",
            tavi("寝る前に歯を磨き忘れたタビ…( ´∀｀)")});
});

static const Place highway([] {
  trainer("FieldEvent00281", {morala("この畑の野菜が　よく育つ理由を知りたい？\n"
                                     "肥料のみなさんを　紹介するよ（ ・∀・）")})
      .foes({{"Chara00241", 41}, {"Chara00240", 41}, {"Chara00243", 42}})
      .after({morala("運がなかったね　あんなにいたのに")})
      .later({morala(4, "バトルのあとは　手を洗おうね（ ・∀・）")});
  trainer("FieldEvent00282", {onigiri("ここは　オレたちの生まれた田んぼだ！\n"
                                      "里帰りの一族が　相手になるワッショイ！")})
      .foes({{"Chara00046", 41}, {"Chara00045", 41}, {"Chara00121", 42}})
      .after({onigiri("実るほど　こうべを垂れるワッショイ…")})
      .later({onigiri(10, "街道をまっすぐ東へ行けば　ギコタウンだ\n"
                          "お米ひと粒も　残すなよワッショイ！")});
  // Kept as one Line because both versions of the later talk open with it; they differ just in the
  // third line, where the snack wins or loses.
  constexpr Line snack = ahya(5, "アタリ付きのお菓子を買ったんだけど\n"
                                 "当たるかな～？");
  trainer("FieldEvent00283", {ahya("対戦相手ｷﾀ━(ﾟ∀ﾟ)━!")})
      .foes({{"Chara00197", 40}, {"Chara00303", 41}, {"Chara00260", 42}, {"Chara00025", 42}})
      .after({ahya("ﾏｹﾀ━(゜∀。)━!")})
      .later({snack, ahya(5, "・・・"), ahya("アタリｷﾀ━(ﾟ∀ﾟ)━!")})
      .orSay({snack, ahya(5, "・・・"), ahya("ﾊｽﾞﾚﾀ━(゜∀。)━!")});
  trainer("FieldEvent00284", {syobon("お金を置いていってもらおうか(´・ω・`)\n"
                                     "…今月　ほんとうに苦しいんだ")})
      .foes({{"Chara00143", 43}, {"Chara00285", 44}})
      .after({syobon("この先にあるチャンピオンタワーに挑んでみたら？\n"
                     "最後まで勝つと　たんまり賞金がもらえるらしいよ")})
      .later({syobon("この先のチャンピオンタワーには挑んでみた？\n"
                     "最後まで勝つと　たんまり賞金がもらえるらしいよ")});
  trainer("FieldEvent00285", {matari("「明日から外に出る」の明日が　やっと来たよ\n"
                                     "記念に　バトルしようヽ(´ー｀)ノ")})
      .foes({{"Chara00119", 40}, {"Chara00109", 41}, {"Chara00275", 41}, {"Chara00276", 42}})
      .after({matari("外は　きびしいなあヽ(´ー｀)ノ")})
      .later({matari("文通相手の町まで来たけど\n"
                     "おたがい照れくさいから　手紙を置いて帰るよ")});
});
