// The informant, whose advice follows the story as it stood when his scene started.
#include "events/FieldEventBase.h"
#include "events/FieldEvents.h"

namespace {

// One hint of one or two lines, tied to the event whose flag makes it out of date.
struct Advice {
  /// He gives it until this flag is on.
  const char* flgCode;
  // The group that holds the flag, as in `EventFlgGroup`: 600001 covers events 0 to 100, 600002
  // covers 101 to 200, and so on.
  int saveGroup;
  const char* first;
  const char* second = nullptr;
};

// Must stay in the order of the story, because the first entry whose flag is off wins. With 00055
// and 00060 on and 00125 off, he sends the player to しぃタワー, whatever the later flags say.
constexpr Advice advices[] = {
    {"FieldEvent00055", 600001,
     "まず何をすればいいかって？\n"
     "タビタウンの東側（→側）にあるタビタワーに挑んでみるといい",
     "タビタウンの↑にある洞窟やその先にある砂漠にはまだ行かないほうがいいぞ"},
    {"FieldEvent00060", 600001,
     "タビタワーをクリアしたのか？やるじゃないか\n"
     "タビタワーの支配者からトンネル通行許可証をもらっただろう？",
     "タビータウンの北側（↑側）の洞窟を抜けると砂漠だ。\n"
     "さらに砂漠の↑に行くとサバークタウンに到着する。\n"
     "サバークタウンの西側（←側）にトンネルがあるからいってみるといい。"},
    {"FieldEvent00125", 600002, "海水浴場の北西（↑←）にある「しぃタワー」に挑んでみるといい"},
    {"FieldEvent00157", 600002,
     "海水浴場の北側（↑側）を進んでいくと雪原の街に到着するんだが、"
     "この街のさらに北側（↑側）に\nおにぎりタワーがあるから挑んでみるといい"},
    {"FieldEvent00189", 600002, "雪原の街の東側（→側）の洞窟を抜けてそのまま進んでいくとマターリタワーが見当たるはずだ",
     "マターリタワーは仕掛けが難しいから　わからないときはオンラインモードで誰かに聞いてみるといいかもな"},
    {"FieldEvent00207", 600003, "樹海はマターリタワーの南側（↓側）にあるぞ",
     "樹海には「オワタワー」があるから挑んでみるといい"},
    {"FieldEvent00223", 600003,
     "樹海の先にあるモララファクトリーには行ってみたか？\n"
     "モララーが行方不明になる事件が続出しているらしい\n"
     "妙だな・・・"},
    {"FieldEvent00234", 600003,
     "モララ山脈には行ってみたか？\n"
     "モララファクトリーの南側（↓）の穴か\n"
     "サバークタウンの北の砂漠洞窟から行けるぞ",
     "山頂のどこかにモララタワーがあるらしいが・・・"},
    {"FieldEvent00249", 600003,
     "天空には行ってみたか？モララタワーの最上階から行けるぞ！\n"
     "そこにはブーンの里というところがあるらしい",
     "ブーンの里といえばブーンタワーがあるんだろうか・・・？"},
    {"FieldEvent00280", 600003,
     "チェンソーで枯れ木を切れるようになったって？\n"
     "それは良かったな\n"
     "これでタビーの家の前の枯れ木も通ることができるな",
     "次に目指すべきタワーはドクオタウンのドクオタワーだ"},
    {"FieldEvent00295", 600003,
     "ギコタウンの北東にあるチャンピオンタワーを目指せ\n"
     "最後の塔だ。気を抜くなよ"},
    {"FieldEvent00368", 600004,
     "チャンピオンにギコタウンの南東（右下）の家に行けと言われたそうだな\n"
     "あの家は前から怪しいと思っていたが…"},
};

class FieldEventHelper00001 : public FieldEventBase {
public:
  // Builds the whole talk once. The introduction always comes first, followed by the advice or,
  // when no flag is off, by the closing talk.
  FieldEventHelper00001() {
    std::vector<FieldMessage> lines;
    // Adds a line with his own portrait; 7 is the frame that `FieldMessageData::ChipIndex` calls
    // `Down`.
    const auto say = [&](const char* text) { lines.emplace_back("CharaChip/サングラスギコチップ", 7, text); };
    say("俺は情報屋だ\n"
        "行き詰まった冒険者にヒントを与える仕事をしている\n"
        "決して怪しい奴ではないから安心してくれ");
    const auto advice =
        std::ranges::find_if(advices, [](const Advice& a) { return !isEventFlgCheck(a.flgCode, a.saveGroup); });
    if (advice != std::end(advices)) {
      say(advice->first);
      // Entries with a single hint leave `second` null.
      if (advice->second) say(advice->second);
    } else {
      say("全てをやり遂げた顔をしているな\n俺にはわかるぜ");
      // The one line of another speaker, so it can't go through `say`.
      lines.emplace_back("CharaChip/タビーチップ", 4, "見守ってくれてありがとうタビ( ´∀｀)");
      say("天空に幻の塔「クリスタルタワー」が現れたそうだ\n頂上を目指して挑戦してみるといい");
    }
    // A single set, so each talk shows the same lines in the same order.
    addMessages(std::move(lines));
  }
};

const DefineEvent<FieldEventHelper00001> registered("FieldEventHelper00001");

}  // namespace
