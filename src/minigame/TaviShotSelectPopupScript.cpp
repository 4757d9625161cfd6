/*
 * Offers the shooter stages as cards and sends the player to the chosen one. Static initialisers
 * register a template for each card, the row and the popup. When the popup starts, updateList
 * creates the cards that are not hidden and that the owned ore allows, sorts them and puts them in
 * rows. A tap on a card writes its index into the popup, and the warp button reads that index,
 * closes the popup and creates a door with the card's destination. The ore is compared but not
 * spent here.
 */
#include "minigame/TaviShotSelectPopupScript.h"

#include "core/CommonFunc.h"
#include "core/FieldEventCreatePrafabParamScript.h"
#include "core/status/Possessions.h"
#include "engine/Json.h"
#include "engine/map/Fields.h"
#include "menu/ScreenKit.h"
#include "menu/TojiruPopupScript.h"
#include "model/ItemBox.h"

namespace {

// The name serves twice: it completes the template path and is the key that hideSSFileNames is
// compared with. ore is the least amount that must be owned, so 0 is open to everyone.
struct Card {
  const char *name, *title, *scene, *picture;
  int ore;
};
constexpr Card cards[] = {
    {"TaviShotSS00000", "モララ研究所", "TaviShotStage00000", "Shooter/Cards/earth", 0},
    {"TaviShotSS00001", "ムーン", "TaviShotStage00001", "Shooter/Cards/moon", 5},
    {"TaviShotSS00002", "マーズ", "TaviShotStage00002", "Shooter/Cards/mars", 11},
};
constexpr Vec2 cardSize{240, 300};
constexpr size_t rowLength = 4;
// Has to stay above areCardsDefined, which reads it during static initialisation, and that runs in
// the order of definition within a file.
const std::string cardFolder = "FieldTaviShot/TaviShotSS/";

void buildCard(GameObject& root, const Card& card) {
  const auto script = root.add<TaviShotSelectSSScript>();
  // The distance from the start of the array is the sort key: the third card gets 2. This works
  // only for a reference to an element of cards, not for a copy.
  script->no = int(&card - cards);
  script->needMoraraStoneNum = card.ore;
  script->titleName = card.title;
  script->fieldName = card.scene;
  script->noSaveFieldName = true;
  look::asPlate(root, cardSize);
  root.add<Button>()->listen(script.get(), &TaviShotSelectSSScript::push);
  look::picture(root, "Image", {0, 32, 180, 180}, card.picture);
  look::text(root, "Title", {0, -105, 210, 50}, card.title, look::Type::Body, Align::Center);
}

// The value is of no interest; initialising it registers the templates. The lambdas keep
// references into cards, which is static and so outlives them.
const bool areCardsDefined = [] {
  for (const Card& card : cards)
    Templates::define(cardFolder + card.name, [&card](GameObject& root) { buildCard(root, card); });
  return true;
}();

const DefineTemplate record("FieldTaviShot/TaviShotSelectRecord", [](GameObject& root) {
  // The width holds three cards with their gaps: 3 * 240 + 2 * 20 = 760.
  root.setSize({760, cardSize.y});
  const auto stack = root.add<Stack>();
  stack->isAcross = true;
  stack->fits = false;
  stack->along = Stack::Side::Middle;
  stack->spacing = 20;
});

const DefineTemplate popup("FieldTaviShot/TaviShotSelectPopup", [](GameObject& root) {
  const auto link = root.add<FieldEventCreatePrafabParamScript>();
  const auto script = root.add<TaviShotSelectPopupScript>();
  const auto window = look::popup(root, "TaviShotSelectWindow", {0, 0, 840, 720}, "宇宙戦闘機");
  screens::onTap(look::closeButton(window), [link] { link->destoryPrefabAndEventEnd(); });
  script->selectSSTitle =
      look::text(window, "SelectSSTitle", {0, 240, 700, 70}, "", look::Type::Heading, Align::Center);
  look::column(window, "TaviShotSelectList", {0, 30, 760, cardSize.y});
  look::text(window, "OreText", {0, -155, 740, 50}, "", look::Type::Small, Align::Center);
  look::text(window, "EmptyHint", {0, 30, 700, 60}, "いま行ける場所はありません", look::Type::Body, Align::Center);
  look::button(window, "WarpButton", {0, -260, 420, 110}, "発進！", look::Skin::Primary)
      ->listen(script.get(), &TaviShotSelectPopupScript::pushWarpButton);
});

// A missing item counts as 0, so the cards that need no ore are still offered.
int64_t ownedOre() {
  const auto ore = CommonStatus::itemBox->fiindItemForClassName("Item00006");
  return ore ? ore->num : 0;
}

/// The door's script belongs to a higher layer, so its fields are written by name.
void warpTo(const TaviShotSelectSSScript& card) {
  const json fields{{"nextSceneName", card.fieldName},
                    {"nextX", card.x},
                    {"nextY", card.y - 0.6f},
                    {"direct", 2},
                    {"audioSE", 1},
                    {"noSaveFieldName", card.noSaveFieldName}};
  for (const auto& part : CommonFunc::createPrefab(World::find("Player"), "Warp/WarpTemplete")->components())
    if (part->type().name == "GoFieldScript") writeFields(*part, fields, {});
}

}  // namespace

void TaviShotSelectPopupScript::started() {
  selectIndex = -1;
  selectSSTitle->text = "行きたい場所を選択してね";
  updateList();
}

// Rebuilds the whole list, and can run again because the old rows and references are cleared
// first. The caller has to see to selectIndex, which is left as it is.
void TaviShotSelectPopupScript::updateList() {
  const auto list = World::find("TaviShotSelectList");
  CommonFunc::DestroyChildren(list);
  taviShotSelectSSs.clear();
  const int64_t ore = ownedOre();
  for (const Card& card : cards) {
    if (std::ranges::count(hideSSFileNames, card.name)) continue;
    // The requirement is stored on the card's script, so the card is made first and destroyed
    // again if the ore falls short. With 7 ore the cards for 0 and 5 stay and the one for 11 goes.
    const auto made = screens::openPopup(cardFolder + card.name);
    if (ore < made->get<TaviShotSelectSSScript>()->needMoraraStoneNum)
      made->destroy();
    else
      taviShotSelectSSs.push_back(made);
  }
  std::ranges::sort(taviShotSelectSSs, {},
                    [](const Ref<GameObject>& card) { return card->get<TaviShotSelectSSScript>()->no; });

  Ref<GameObject> row;
  for (size_t i = 0; i < taviShotSelectSSs.size(); i++) {
    // Indexes 0 to 3 share the first row, and index 4 would begin a second.
    if (i % rowLength == 0) row = CommonFunc::createPrefab(list, "FieldTaviShot/TaviShotSelectRecord");
    taviShotSelectSSs[i]->setParent(row);
    const auto card = taviShotSelectSSs[i]->get<TaviShotSelectSSScript>();
    // This is the place in the sorted list, not the card's no. If the first card is hidden, the
    // second has no 1 but index 0, and selectIndex must hold the 0.
    card->index = int(i);
    card->mssps = this;
  }
  object().child("TaviShotSelectWindow/EmptyHint")->setActive(taviShotSelectSSs.empty());
  screens::textOf(object(), "TaviShotSelectWindow/OreText")->text = fmt::format("モララニウム x{}", ore);
  // Runs last because it needs the finished list. With selectIndex at -1 it dims every picture.
  updateSelectShadow();
}

void TaviShotSelectPopupScript::updateSelectShadow() {
  for (size_t i = 0; i < taviShotSelectSSs.size(); i++) {
    const bool isChosen = int(i) == selectIndex;
    taviShotSelectSSs[i]->child("Image")->get<Image>()->color = isChosen ? Color() : Color{0.4f, 0.4f, 0.4f, 1};
    taviShotSelectSSs[i]->get<look::Plate>()->isChosen = isChosen;
  }
}

void TaviShotSelectPopupScript::pushWarpButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  if (selectIndex == -1) {
    TojiruPopupScript::create("行き先を選択してください");
    return;
  }
  const auto card = taviShotSelectSSs.at(size_t(selectIndex))->get<TaviShotSelectSSScript>();
  CommonFunc::setFPS(60);
  object().destroy();
  warpTo(*card);
}

void TaviShotSelectPopupScript::describe(Description& d) {
  d.operation("addHideSSFileNames", &TaviShotSelectPopupScript::addHideSSFileNames);
}

// Relies on updateList having set index and mssps. The cards are redrawn by hand, since changing
// selectIndex alone alters nothing on screen.
void TaviShotSelectSSScript::push() {
  if (!CommonFunc::singleTouchCheck()) return;
  mssps->selectIndex = index;
  mssps->selectSSTitle->text = titleName;
  mssps->updateSelectShadow();
}
