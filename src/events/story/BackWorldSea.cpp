// The back world: the red sea with its temple, the frozen town, おにぎり山 and the temples of the forest.
#include "events/story/Verbs.h"

using namespace story;

// At file scope, so the lambdas below can use it without a capture.
static constexpr Speaker poppo{"CharaChip/てぃむぽっぽチップ"};

/// Two temples have the same one.
static void silentGuardian(const char* className) {
  // The event name is the one thing that differs between the two calls, FieldEvent00338 in the sea
  // and FieldEvent00362 in the forest temples. Any change to the team, the words or the prizes
  // therefore reaches both fights.
  trainer(className, {"…"})
      .foes({aboveParty("Chara00399", 5).holding({"Item01156", "Item01005", "Item01163"}),
             aboveParty("Chara00378", 7).holding({"Item01052", "Item01003", "Item01175"}).knowing(3, "Skill00820"),
             aboveParty("Chara00395", 12).holding({"Item01050", "Item01036", "Item01075"}),
             aboveParty("Chara00407", 25).holding({"Item01013", "Item01083", "Item01069"}),
             aboveParty("Chara00350", 16).holding({"Item01054", "Item01046", "Item01078"}),
             aboveParty("Chara00359", 30).holding({"Item01049", "Item01082", "Item01074"})})
      .standingStill()
      .after({"…"})
      .prize({"Item01202", 1, "「泡の石碑」を手に入れた！！"}, {"Item10156", 5, "切れない髭を5個手に入れた！！"})
      .then({"…"})
      .later({"…"});
}

// clang-format off
static const Place sea([] {
  trainer("FieldEvent00325", {"大漁sin..."})
      .foes({{"Chara00131", 71, 1}, {"Chara00134", 73, 5}, {"Chara00140", 74, 12}, {"Chara00175", 73, 20},
             {"Chara00180", 72, 34}})
      .after({"RELEASE IT.."})
      .later({"...RELEASE!!!!"});
  // Listening is enough to earn the title; there is no battle in this event. The heart pattern
  // refers to the swimming trunks won from しぃ at the top of しぃタワー.
  talk("FieldEvent00356", {"ギコの海パンは　波に　さらわれたんじゃない\n"
                           "ハート柄を笑われて　自分から　逃げたんだ"})
      .does({title("Syougou00006")});
  chimingPickUp("FieldEvent00354", "Item00069", "タビコーラをひろった！");
  // The item id and both texts have to name the same tool, since the name is typed into the
  // messages by hand.
  tool("FieldEvent00332", "Item00029",
       {"アクションアイテム「リバウンドバブル」を拾った！",
        "アイテムをリバウンドバブルに持ち替えて使ってみよう！\n"
        "壁に触れると跳ね返るシャボン玉が作れるぞ！"});
  keyItem("FieldEvent00333", "Item00030", {"放浪の靴下　を手に入れた！！！"});
  uniquePickUp("FieldEvent00334", "Item01197", {"「海王の腕輪」を拾った！"});
  tool("FieldEvent00335", "Item00031",
       {"アクションアイテム「フォアグラ」を拾った！",
        "アイテムをフォアグラに持ち替えて使ってみよう！\n"
        "敵の視界に置くと囮（おとり）にできるぞ！"});
  // The sea's copy of the shared guardian; its team and prizes are set in silentGuardian().
  silentGuardian("FieldEvent00338");
});

static const Place ice([] {
  tool("FieldEvent00339", "Item00032",
       {"アクションアイテム「メルトロッド」を拾った！",
        "アイテムをメルトロッドに持ち替えて使ってみよう！\n"
        "冷たい塊を溶かすことができるぞ！"});
  pickUp("FieldEvent00305", "Item01143", 1, {"S-ROM「人工降雪」を拾った！"});
  pickUp("FieldEvent00306", "Item01144", 1, {"S-ROM「人工地吹雪」を拾った！"});
  trainer("FieldEvent00341", {"…さむ　い\n"
                              "とかした　のは　きみ？\n"
                              "いい夢を　みていた　のに"})
      .foes({{"Chara00367", 72}, {"Chara00385", 73}, {"Chara00411", 72}})
      .after({"目が　さめた\n"
              "さめて　しまった"})
      .later({"夢のなかでは　この町にも　春がきていたよ"});
  trainer("FieldEvent00342", {"賞味期限ハ　トックニ　スギテイマス\n"
                              "解凍後ハ　オハヤメニ　オメシアガリクダサイ"})
      .foes({{"Chara00411", 73}, {"Chara00368", 74}})
      .after({"再冷凍ハ　品質ヲ　ソコナイマス"})
      .later({"直射日光ヲサケ　スズシイ世界デ　保存シテクダサイ"});
  // Works like the gift of ピッチャー in the desert town: someone who already owns Chara00410 gets two
  // of Item00062 instead. The 2 appears in the step and again in the message, so change both
  // together.
  gift("FieldEvent00343", "Chara00410", 80, give("Item00062", 2),
       {poppo(4, "この町で凍らなかったのは　ぽっぽだけだっぽ"),
        poppo(4, "この子を抱いていたおかげだっぽ\n"
                 "山へ行くなら　連れていくといいっぽ(*‘ω‘ *)"),
        tavi("ぽかぽかタビ～　もう手放せないタビ"),
        when(owns("Chara00410"),
             {"湯たんぽっぽ　は既に仲間になっているので\n"
              "世界樹の葉　を2個もらった！"},
             {"湯たんぽっぽが仲間になった！"})})
      .later({poppo("湯たんぽっぽの技「あたためる」は\n"
                    "氷属性のタビロンによく効くぽっぽ(*‘ω‘ *)")});
  keyItem("FieldEvent00344", "Item00034", {"永久凍土　を手に入れた！！！"});
  // The opening is a dialogue, and the order of the list is the order of speaking. Both voices
  // return after the battle, tavi in the thanks and both in the later talk.
  trainer("FieldEvent00345",
          {onigiri(4, "山ごもりして　はや百年ワショーイ！"),
           tavi("カチカチに凍ってるタビ…"),
           onigiri(4, "これが鍛えた体だ！\n"
                      "修行の仕上げに　つきあってもらうワショーイ！"),
           tavi("歯が欠けないように　気をつけるタビ")})
      .foes({aboveParty("Chara00395", 5).knowing(0, "Skill00447").holding({"Item01050", "Item01175", "Item01191"}),
             aboveParty("Chara00380", 8).knowing(2, "Skill00700").holding({"Item01199", "Item01007", "Item01074"}),
             aboveParty("Chara00323", 12).knowing(0, "Skill00840").knowing(1, "Skill00753")
                 .holding({"Item01185", "Item01180", "Item00102"}),
             aboveParty("Chara00411", 16).knowing(2, "Skill00840").holding({"Item01001", "Item01006", "Item01065"}),
             aboveParty("Chara00045", 30).knowing(0, "Skill00909").knowing(1, "Skill00910")
                 .holding({"Item01010", "Item01083", "Item01170"}),
             aboveParty("Chara00264", 20).knowing(0, "Skill00727").knowing(1, "Skill00726")
                 .holding({"Item01067", "Item01207", "Item01184"})})
      .standingStill()
      .after({onigiri(4, "負…負けた！！！\n"
                         "君にこれをあげるワショーイ！")})
      .prize({"Item01211", 1, "「氷の鏡」を手に入れた！！"}, {"Item00502", 5, "雪だるまを5個手に入れた！！"})
      .then({tavi("ありがとうタビー( ´∀｀)")})
      .later({onigiri(4, "あと百年　こもることにしたワショーイ！"),
              tavi("冷凍焼けには　気をつけるタビ")});
});

static const Place temples([] {
  // Key and door watch each other: the door checks the key's flag, and the key is gone once the
  // door's flag is on. They refer to each other by name, so renaming one event means changing the
  // other line as well.
  keyItem("FieldEvent00350", "Item00036", {"導きのカギをひろった！"}).goneIf(isOn("FieldEvent00351", 600004));
  lockedDoor("FieldEvent00351", isOn("FieldEvent00350", 600004), "Item00036", {"扉には鍵がかかっている"},
             {"導きのカギを使って扉を開けた！"});
  silentGuardian("FieldEvent00362");
  keyItem("FieldEvent00348", "Item00035", {"ジャックビーンズ　を手に入れた！！！"});
  // Neighbouring string literals are joined into one, and just \n starts a new line. The last two
  // pieces therefore form a single long line, split here for the width of the source.
  tool("FieldEvent00349", "Item00024",
       {"アクションアイテム「冥界のブーメラン」を拾った！",
        "アイテムを冥界のブーメランに持ち替えて使ってみよう！\n"
        "投げてから移動アクションでブーメランを自由に操ることができ、さらにもう一度ブーメランを使うと"
        "自分との位置を入れ替えることができるぞ！"});
});
