/*
 * Builds a help popup that holds one hidden frame for each explained item, then reveals the frame
 * whose object name equals the requested item class. The equipment popup creates it as its own
 * child and calls openFrame straight afterwards.
 */
#include "action/menu/FieldMenuHelpPopupScript.h"

#include "core/CommonFunc.h"
#include "core/look/Look.h"
#include "menu/AudioScript.h"
#include "model/ItemBase.h"

namespace {

// The class name serves twice: it creates the item that supplies name and picture, and it names
// the frame for openFrame. A new piece of equipment needs a row here to be explained. The two
// empty items have rows as well, because help can be opened on an empty slot.
constexpr struct {
  const char *className, *words;
} helps[] = {
    {"Item00019", "冷気を放つ。水面に当てると氷柱ができ、シャボン玉に当てると凍って足場になる。"},
    {"Item00020", "まっすぐ飛ぶ弾を撃つ。離れたスイッチも押せる。"},
    {"Item00022", "目の前を斬る。リーチは短いが威力が高く、ツタも切れる。"},
    {"Item00023", "3マス先まで届く。並んだ敵をまとめて攻撃できる。"},
    {"Item00024",
     "投げたあと もう一度押すと、ブーメランと自分の場所が入れ替わる。フィールドでは飛んでいる間 動かせる。"},
    {"Item00026", "自分がダメージを受ける。先へ進めなくなったときに使おう。"},
    {"Item00027", "押すとジャンプ。4マスの高さまで届く。水中では泳げる。"},
    {"Item00028", "少しの間 ダメージを防ぎ、敵の弾を消す。"},
    {"Item00029", "壁で跳ね返るシャボン玉を飛ばす。ロッドの魔法を当てると性質が変わる。"},
    {"Item00031", "置いておくと、見つけた敵が寄っていく。"},
    {"Item00032", "炎を放つ。氷を溶かし、シャボン玉に当てると浮かぶ足場になる。"},
    {"Item00037", "なにも装備していない。"},
    {"Item00038", "なにも装備していない。"},
    {"Item00039", "威力が高く、かたいブロックや足元のブロックも壊せる。"},
    {"Item00041", "ジャンプのあと押し続けると、ゆっくり落ちる。"},
    {"Item00042", "押している間、落ちずにまっすぐ進む。ジャンプと合わせると遠くへ渡れる。"},
    {"Item00043", "重力を受けずに跳ね返り続ける手鞠を投げる。"},
    {"Item00044", "円の中のものの時間を止める。もう一度押すと動き出す。"},
    {"Item00045", "円の中のものを異次元へしまう。もう一度押すと目の前に出てくる。"},
    {"Item00046", "押している間 磁力を出す。押すたびにN極とS極が入れ替わる。動かないものには自分が動かされる。"},
    {"Item00047", "壁に刺さって放電する針を4本まで放てる。ゴムブーツがあれば足場になる。"},
    {"Item00048", "ジャンプができる。装備している間は電流のダメージを受けない。"},
    {"Item20001", "速い弾を撃つ。押し続けると連射する。"},
    {"Item20002", "箱を放り投げる。8個まで置けて、足場や重しになる。"},
    {"Item20003", "押している間 無敵で滑り込む。"},
    {"Item20004", "弾みながら進む火の玉を投げる。氷を溶かす。"},
};

const DefineTemplate popup("FieldMenu/FieldMenuHelpPopup", [](GameObject& root) {
  const auto script = root.add<FieldMenuHelpPopupScript>();
  const auto window = look::popup(root, "HelpWindow", {0, 0, 780, 520}, "つかいかた");
  look::closeButton(window, "HelpCloseButton")->listen(script.get(), &FieldMenuHelpPopupScript::pushCloseButton);
  for (const auto& [className, words] : helps) {
    const auto item = ItemBase::create(className, 1);
    const auto frame = look::group(window, className, {0, 0, 700, 440});
    look::picture(look::plate(frame, "Plate", {-250, 105, 180, 180}), "Picture", {0, 0, 144, 144},
                  item->getImagePath());
    look::text(frame, "Name", {110, 105, 480, 80}, item->name, look::Type::Heading);
    look::paragraph(frame, "Words", {0, -115, 680, 200}, words);
    // The frames all lie in the same place, so they start hidden and openFrame shows a single one.
    frame->setActive(false);
    script->Frames.push_back(frame);
  }
});

}  // namespace

// Nothing hides a frame again, so this is meant for one call per popup. For a class without a row,
// the window stays open with its title and close button only.
void FieldMenuHelpPopupScript::openFrame(const std::string& itemClassName) {
  const auto frame = std::ranges::find(Frames, itemClassName, [](const auto& one) { return one->name(); });
  if (frame != Frames.end()) (*frame)->setActive(true);
}

void FieldMenuHelpPopupScript::pushCloseButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  AudioScript::startSE_denshiketteion5();
  // Removes the help alone. The equipment popup beneath it stays open, together with its
  // FieldPause.
  object().destroy();
}
