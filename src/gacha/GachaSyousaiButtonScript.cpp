/*
 * Opens a popup that lists a gacha's pool, one row per entry with its rarity and name. The button
 * builds the window and gives the list a count and a function that fills a row on request. Closing
 * destroys the popup's root object, and the window and list with it.
 */
#include "gacha/GachaSyousaiButtonScript.h"

#include "core/CommonFunc.h"
#include "gacha/Lights.h"
#include "menu/AudioScript.h"
#include "menu/ListKit.h"
#include "menu/ScreenKit.h"
#include "menu/TallPopup.h"

namespace {

const char* titleOf(gacha::Kind kind) {
  if (kind.isItem()) return "アイテムガチャ詳細";
  switch (kind.charaGachaType) {
    case gacha::CharaGachaType::Nomal:
      return "転校生ガチャ詳細";
    case gacha::CharaGachaType::Kamikourin:
      return "神　降　臨　ガチャ詳細";
    case gacha::CharaGachaType::NewFacePickup:
      return "ニューフェースガチャ詳細";
  }
  // For a type that has no title above.
  return "ガチャ詳細";
}

// The list asks for this template by its name, and the filling function finds the two children by
// theirs.
const DefineTemplate record("Gacha/GachaSyousaiRecord", [](GameObject& root) {
  look::asPlate(root, {730, 70});
  look::group(root, "Rarity", {-338, 0, 14, 42})->add<Image>();
  look::text(root, "RecordText", {10, 0, 650, 56}, "");
});

class GachaSyousaiScript : public OrvithMonoBehaviour {
public:
  void closeButtonPush() {
    if (!CommonFunc::singleTouchCheck()) return;
    AudioScript::startSE_Modoru1();
    object().destroy();
  }
};

}  // namespace

void GachaSyousaiButtonScript::push() {
  if (!CommonFunc::singleTouchCheck()) return;
  AudioScript::startSE_Submit1();
  openGachaSyousaiPopup();
}

void GachaSyousaiButtonScript::openGachaSyousaiPopup() const {
  const auto popup = look::group(World::find("Boad"), "GachaSyousai", {});
  const auto window = look::popup(popup, "Frame", {0, 0, 840, 1340 + tallExtra()}, titleOf(kind));
  look::closeButton(window)->listen(popup->add<GachaSyousaiScript>().get(), &GachaSyousaiScript::closeButtonPush);

  const gacha::Pool& pool = kind.pool();
  const auto rows =
      lists::recycling(window, "GachaSyousaiList", {0, -20, 740, 1200 + tallExtra()}, "Gacha/GachaSyousaiRecord", "");
  // The function refers to the pool and may be called after this method has returned, so the pool
  // must outlive the popup.
  rows->show(pool.size(), [&pool](GameObject& row, int index) {
    const gacha::Entry& entry = pool.at(index);
    // The colour is set only when a row is filled, and rarityColor changes with the time for 7, so
    // the highest rarity gets a fixed colour instead.
    row.child("Rarity")->get<Image>()->color = entry.rare == 7 ? palette::coral : gacha::rarityColor(entry.rare);
    screens::textOf(row, "RecordText")->text = fmt::format("★{}　{}", entry.rare, entry.name);
  });
}
