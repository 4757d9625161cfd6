// The back world: the dead city, the town, the desert with its castle and temple, and the tunnel.
#include "events/FieldEventBase.h"
#include "events/story/Verbs.h"
#include "menu/AudioScript.h"
#include "model/CharaBase.h"

using namespace story;

namespace {

// The second value is the name shown for the speaker. It is optional: other speakers are built
// from the image path alone.
constexpr Speaker face{"EnemyChip/タナシン顔チップ", "？？？"};

/// The five foes of the red room, each stronger than the one before.
template <int Number>
void makeRedRoom(CharaBase& foe) {
  // The five foes share this name, and just the picture tells them apart: Number 3 uses 赤い部屋3.
  foe.name = "あなたは好きですか？";
  foe.imagePathName = Name(fmt::format("赤い部屋{}", Number));
  // Adds to the values the foe already has, so it must run once per foe and after its base values
  // are set; a second run would stack. Number 1 adds 500 HP and 100 to each of the five stats,
  // Number 5 adds 2500 and 500.
  foe.baseHp += 500 * Number;
  // The loop goes over addresses so that it changes the foe itself. All five members have to be
  // int64_t, or the list does not compile.
  for (int64_t* stat : {&foe.baseStr, &foe.baseDef, &foe.baseSpd, &foe.baseMgc, &foe.baseMdf}) *stat += 100 * Number;
  // Base and current element are set together, so that they agree from the start.
  foe.baseEle = foe.ele = ELE_DARK;
  // Replaces the whole skill list with a single skill, Skill10038 for Number 1 up to Skill10042
  // for Number 5. The number needs no zero padding because it already has five digits.
  foe.skills = {SkillBase::create(fmt::format("Skill{}", 10037 + Number))};
  foe.passiveSkill = PassiveSkillBase::create("PassiveSkill00088");
}

}  // namespace

// clang-format off
static const Place city([] {
  // The flag name carries a suffix that the event name lacks, so the two strings are not
  // interchangeable when this event's state is looked up.
  trainer("FieldEvent00321", {"TURKEY RICE..."})
      .flag("FieldEvent00321test")
      .foes({{"Chara00372", 73}, {"Chara00378", 74}, {"Chara00383", 73}})
      .after({"TURKEY...?\n...Tamago kake...?\n\nGOHANﾟ∀"})
      .later({"Tamago kakesin...（ ・"});
  // The three texts spell one word, やめて, a syllable at each stage of the event, so they can only
  // be changed together.
  trainer("FieldEvent00322", {"や"})
      .foes({{"Chara00239", 73}, {"Chara00290", 74}, {"Chara00029", 73}, {"Chara00381", 74}})
      .after({"め"})
      .later({"て"});
  openScreen("FieldEvent00329", "FreeKeijiban/KeijibanHomePopup", {tavi("掲示板でも眺めるタビ")})
      .does({sound(AudioScript::startSE_compute1)});
  // One character id serves for all five foes; the last value of each entry is the function that
  // reshapes it. There is no after() here, so the ending is written out step by step: the message,
  // the item, flagOn() and the closing sound, with the flag set after the item has been given.
  trainer("FieldEvent00330", {"あなたは　好きですか？"})
      .foes({{"Chara90001", 100, 0, makeRedRoom<1>}, {"Chara90001", 110, 0, makeRedRoom<2>},
             {"Chara90001", 120, 0, makeRedRoom<3>}, {"Chara90001", 130, 0, makeRedRoom<4>},
             {"Chara90001", 140, 0, makeRedRoom<5>}})
      .does({sound(AudioScript::startSE_compute1)})
      .then({"犠牲者の名簿　を手に入れた…"})
      .does({give("Item10166"), flagOn(), sound(AudioScript::startSE_compute2)})
      .later({"パソコンは壊れてしまったようだ…"});
  openScreen("FieldEvent00331", "FreeKeijiban/BattleErrorLogPopup", {"なにかのログが表示されている"})
      .does({sound(AudioScript::startSE_compute1)});
  trainer("FieldEvent00340", {"おめでとうございます！！\n"
                              "あなたは　1人目のお客様です！！\n"
                              "寝ているだけで　天使になれます！！"})
      .foes({{"Chara00376", 75}})
      .after({"つづきはこちら→\n"
              "ttp://ねるだけ.てんし.invalid/"})
      .later({"この広告は　あと5秒でスキップできます\n"
              "この広告は　あと5秒でスキップできます"});
  // The list of lines for after the rest may be left out, as it is here; the bed in ドクオタウン passes
  // its own.
  fullHeal("FieldEvent00361", {tavi("機械の音がうるさいけど…\n"
                                    "排気があったかいから　ここで寝るタビ")});
});

static const Place town([] {
  // The give() step is the substitute for a player who already owns Chara00356. The count stands
  // both in that step and in the text, 5 in each, and neither is derived from the other.
  gift("FieldEvent00301", "Chara00356", 5, give("Item00051", 5),
       {syobon(10, "崖の下に　洞窟の入口が見えるんだけど\n"
                   "どこから降りるんだろう・・・"),
        syobon("あ　そうだ　さっきこの子を拾ったんだ\n"
               "ボクはここを動けないから　連れていってあげて"),
        when(owns("Chara00356"),
             {"ピッチャー　は既に仲間になっているので\n"
              "非常食　を5個もらった！"},
             {"ピッチャー　が仲間になった！"})})
      .later({syobon(10, "どうやったら崖の下に行けるんだろう・・・")});
  pickUp("FieldEvent00302", "Item10158", 1, {"床に何か書かれている…",
                                             "勝利の方程式 を 1個 ひろった！"});
  // Said four times without a speaker. The fifth time it comes from the unknown face and breaks
  // off after 来, so that text is written out separately.
  constexpr Line question = "ねぇ、君はどこから来たの？";
  trainer("FieldEvent00323", {question, question, question, question, face(0, "ねぇ、君はどこから来")})
      .foes({{"Chara00357", 71}, {"Chara00351", 72}, {"Chara00063", 71}, {"Chara10010", 72}})
      .after({"そっか\n"
              "卵から産まれたんだね！"})
      .later({"か弱いから　もげちゃうんだ"});
  chimingPickUp("FieldEvent00352", "Item00069", "タビコーラをひろった！");
});

static const Place caves([] {
  pickUp("FieldEvent00304", "Item01142", 1, {"S-ROM「霧雨」を拾った！"});
  trainer("FieldEvent00324", {"僕の瞳を見て\n"
                              "深淵へと導いてあげる"})
      .foes({{"Chara00341", 71}, {"Chara00283", 73}, {"Chara00041", 72}, {"Chara00261", 74}})
      .after({"導かれたかい？"})
      .later({"僕も導かれた身さ"});
  // Foe is named here because holding() has to be called on an object; a bare braced pair, as in
  // the other teams, offers nothing to call it on.
  trainer("FieldEvent00326", {"MOTTO　強い装備…"})
      .foes({Foe{"Chara00358", 73}.holding({"Item01016", "Item01082", "Item01184"}),
             Foe{"Chara00007", 72}.holding({"Item01152", "Item01163"})})
      .after({"MOTTO!!!!"})
      .later({"SONNA SOBI... SONNA..."});
  chimingPickUp("FieldEvent00353", "Item00070", "サンドイッチをひろった！");
});

static const Place castle([] {
  pickUp("FieldEvent00303", "Item01141", 1, {"S-ROM「晴天」を拾った！"});
  pickUp("FieldEvent00307", "Item01145", 1, {"S-ROM「人工砂嵐」を拾った！"});
  keyItem("FieldEvent00309", "Item00016", {"渇きの水瓶　を手に入れた！！！"});
  // All three doors take the same kind of key, yet each one checks the flag of one particular
  // find: 00310 goes with 00313, 00311 with 00336 and 00312 with 00337.
  lockedDoor("FieldEvent00310", isOn("FieldEvent00313", 600002), "Item00017");
  lockedDoor("FieldEvent00311", isOn("FieldEvent00336", 600004), "Item00017");
  lockedDoor("FieldEvent00312", isOn("FieldEvent00337", 600004), "Item00017");
  constexpr Line key = "サバーク城のカギをひろった！";
  // The number has to match the one checked by door FieldEvent00310, 600002. The other two keys
  // set no flag of their own, and their doors check 600004.
  pickUp("FieldEvent00313", "Item00017", 1, {key}).flag("FieldEvent00313", 600002);
  pickUp("FieldEvent00336", "Item00017", 1, {key});
  pickUp("FieldEvent00337", "Item00017", 1, {key});
  // The team is defined relative to the party, with offsets from 1 to 15, so no fixed level
  // appears here. The last foe wears Item01173, the same armour that is won as a prize.
  trainer("FieldEvent00316", {"…"})
      .foes({aboveParty("Chara00105", 1).holding({"Item01164", "Item01171"}).knowing(0, "Skill00748"),
             aboveParty("Chara00367", 3).holding({"Item01007", "Item01162", "Item01158"}),
             aboveParty("Chara00360", 5).holding({"Item01156", "Item01163"}),
             aboveParty("Chara00042", 9).holding({"Item01079", "Item01112"}),
             aboveParty("Chara00200", 12).holding({"Item01026", "Item01155"}),
             aboveParty("Chara00191", 15).holding({"Item01165", "Item01173", "Item01154"})})
      .standingStill()
      .after({"…"})
      .prize({"Item01173", 1, "「サバークの鎧」を手に入れた！！"}, {"Item10148", 1, "メドゥーサの鏡を手に入れた！！"})
      .then({"…"})
      .later({"…"});
  chimingPickUp("FieldEvent00369", "Item00069", "タビコーラをひろった！");
});

static const Place temple([] {
  pickUp("FieldEvent00308", "Item01146", 1, {"S-ROM「人工突風」を拾った！"});
  uniquePickUp("FieldEvent00315", "Item01172", {"「水星の腕輪」を拾った！"});
  // The condition is kept under the name of a field, not of a key's event as in the castle. This
  // door also brings its own two texts, refused and opened; the castle doors go without them.
  lockedDoor("FieldEvent00317", isOn("Field00045_18", 600010), "Item00018",
             {"扉には鍵がかかっている\n"
              "ここの神殿のカギが必要なようだ"},
             {"モララ神殿のカギを使って扉を開けた！"});
  keyItem("FieldEvent00318", "Item00021", {"溢水のスポンジ　を手に入れた！！！"});
  // A tool takes two texts: the first names the find, the second explains its use. Keep the
  // explanation in step with what the item does.
  tool("FieldEvent00319", "Item00019",
       {"アクションアイテム「フリーズロッド」を拾った！",
        "アイテムをフリーズロッドに持ち替えて使ってみよう！\n"
        "魔法が水面に触れると氷柱が発生して足場にすることができるぞ！"});
});

static const Place tunnel([] {
  // The foe of FieldEvent00328 holds this same bracelet.
  uniquePickUp("FieldEvent00320", "Item01191", {"「地球の腕輪」を拾った！"});
  trainer("FieldEvent00327", {"Moon Light Tanasiction..."})
      .foes({Foe{"Chara00149", 78}.holding({"Item01181", "Item01078"})})
      .after({"おしおきは嫌だ…"})
      .later({"おしおき嫌…やめて…"});
  trainer("FieldEvent00328", {"お茶レンジャー観てる？"})
      .foes({Foe{"Chara00391", 74}.holding({"Item01191"})})
      .after({"熱々戦隊～お茶レンジャー"})
      .later({"5つのベーシックマテリアルは\n"
              "戦隊の色と同じだって　気～づいちゃった"});
});
