/*
 * Shows the four moves of a creature and lets the player teach it moves from cartridges or take
 * them out again. A taught move lies in repSkills over the move of the same place and hides it, so
 * clearing the place brings the old one back. An empty place leads to the cartridge picker, a
 * taught one to a popup with two ways out: forgetting the move, or spending an item to get its
 * cartridge back. Each change saves the creature and then the player's data, and the screens are
 * refreshed in the follow-up of that save.
 */
#include "screens/status/WazaPopupScript.h"

#include "core/CommonFunc.h"
#include "core/look/Look.h"
#include "core/status/Possessions.h"
#include "menu/AudioScript.h"
#include "menu/ScreenKit.h"
#include "menu/TallPopup.h"
#include "menu/TojiruPopupScript.h"
#include "menu/YesNoPopupScript.h"
#include "model/ItemBox.h"
#include "model/ModelHooks.h"

namespace {

using Move = std::shared_ptr<SkillBase>;

// A place without a taught move is either null or holds the dummy skill, so a test for null alone
// isn't enough.
bool isEmpty(const Move& place) { return !place || place->className == "SkillDummy"; }

// Counted from the creature itself, independent of the total that updateList keeps for the display
// and the picker.
int costOf(const CharaBase& chara) {
  int cost = 0;
  for (const Move& move : chara.repSkills)
    if (!isEmpty(move)) cost += move->repSkillCost;
  return cost;
}

void savePlayer(std::function<void()> then) { screen::saved(modelHooks.saveUserData, std::move(then)); }

using screens::onTap;
using screens::textOf;

}  // namespace

// The moves

void WazaPopupScript::started() {
  // Without a creature the popup stays empty, since the fields are filled in only after it has
  // been created.
  if (chara) updateList();
}

// Lines up the creature's own moves, then those lent by its items, and lays the taught ones over
// the first four places. With own moves A and B, a lent C and R taught at place 0, the result is
// R, B, C and null. The loop goes upwards, so the list is at least i long at each step and a push
// lands exactly at place i. repSkills must have four entries.
std::vector<Move> WazaPopupScript::shownMoves() const {
  std::vector<Move> moves = chara->skills;
  for (const auto& item : chara->items)
    if (item->addSkill) moves.push_back(item->addSkill);
  for (size_t i = 0; i < 4; i++) {
    const Move taught = isEmpty(chara->repSkills[i]) ? nullptr : chara->repSkills[i];
    if (i >= moves.size())
      moves.push_back(taught);
    else if (taught)
      moves[i] = taught;
  }
  // Own and lent moves together can be more than four; those beyond the fourth place are not
  // shown.
  moves.resize(4);
  return moves;
}

void WazaPopupScript::updateList() {
  const auto list = World::find("WazaList");
  CommonFunc::DestroyChildren(list);
  if (modelHooks.refreshItemList) modelHooks.refreshItemList();
  // Summed up anew from the taught moves in the loop below. For a creature that isn't the player's
  // it stays 0.
  totalCost = 0;
  int index = 0;
  for (const Move& move : shownMoves()) {
    // The callbacks need the place of their own row, so it is copied here; index goes on counting.
    const int place = index++;
    const auto row = Templates::create("Yousu/WazaRecord", list);
    const auto rom = row->child("RomButton")->get<Button>();
    textOf(*row, "WazaName")->text = move ? std::string(move->name) : "--";
    if (move) textOf(*row, "WazaSetsumei")->text = move->getWazaRecordSetsumeiStr();
    // A move lent by an item can't be replaced from here: its place gets no ROM button for as long
    // as that item exists.
    const bool isLent = move && !move->skillAddItem.expired();
    rom->object().setActive(chara->isMine && !isLent);
    // Only a taught move counts towards the cost and opens the popup for taking it out. For other
    // places the button keeps the template's "ROM EMPTY" and opens the picker.
    if (chara->isMine && move && move->isRepSkill) {
      textOf(rom->object(), "Text")->text = "ROM FULL";
      rom->get<Image>()->color = CommonFunc::getFloatColorFor255(255, 255, 155);
      onTap(rom, [this, place] { pushFullRomButton(place); });
      totalCost += move->repSkillCost;
    } else {
      onTap(rom, [this, place] { pushRomButton(place); });
    }
  }
  costText->text = "ROMコスト　" + std::to_string(totalCost) + "/" + std::to_string(costMax);
}

void WazaPopupScript::closeButtonPush() {
  if (!CommonFunc::singleTouchCheck()) return;
  AudioScript::startSE_Modoru1();
  object().destroy();
}

void WazaPopupScript::pushRomButton(int index) {
  if (!screens::checkChangeable(*chara)) return;
  const auto picker =
      CommonFunc::createPrefab(World::find("Boad"), "Yousu/RomSelectPopup")->get<RomSelectPopupScript>();
  // The picker builds its list in started and does nothing there without a creature, so the fields
  // have to be set right after creation. This path is for places without a taught move, so the
  // total holds no cost that teaching would free.
  picker->chara = chara;
  picker->skillIndex = index;
  picker->totalCost = totalCost;
  picker->wps = this;
}

// Taking a taught move out

void WazaPopupScript::clearPlace() {
  chara->repSkills.at(size_t(fullRomButtonIndex)) = nullptr;
  chara->save();
}

void WazaPopupScript::pushHaki(std::function<void()> afterAct) {
  clearPlace();
  // The list is refreshed only if this popup still exists, while afterAct, which closes the
  // smaller popup, and the notice run in either case.
  savePlayer([self = Ref(this), afterAct = std::move(afterAct)] {
    if (self) self->updateList();
    afterAct();
    TojiruPopupScript::create("ROM技を忘れて元の技を思い出した！");
  });
}

void WazaPopupScript::pushSRAM(const std::shared_ptr<ItemBase>& sram, const std::shared_ptr<ItemBase>& srom,
                               std::function<void()> afterAct) {
  // The question may be answered long after the count was read, so the count is checked again
  // before anything changes.
  if (sram->num < 1) return;
  // The gain is saved before its price, so that a kill in between costs the player nothing.
  CommonStatus::itemBox->addItem(*srom);
  clearPlace();
  sram->syouhiDec(1);
  savePlayer([self = Ref(this), srom, afterAct = std::move(afterAct)] {
    if (self) self->updateList();
    afterAct();
    TojiruPopupScript::create("ROM技を忘れて元の技を思い出した！\n" + std::string(srom->name) + "を手に入れた！");
  });
}

void WazaPopupScript::pushFullRomButton(int index) {
  if (!screens::checkChangeable(*chara)) return;
  fullRomButtonIndex = index;
  const Move taught = chara->repSkills.at(size_t(index));
  // Taking a move out can raise the total if its cost is negative. Under a limit of 50, a total of
  // 48 without a move of cost -5 becomes 53, which is refused; a result equal to the limit is
  // allowed.
  const int total = costOf(*chara), left = total - taught->repSkillCost;
  if (left > costMax) {
    TojiruPopupScript::create("S-ROMの総コストが50を超えてしまうため外ません");
    return;
  }
  const auto popup = CommonFunc::createPrefab(World::find("Boad"), "Yousu/FullRomPopup");
  const auto parts = popup->get<FullRomPopupScript>();
  const auto close = [popup] { popup->destroy(); };
  parts->CostText->text = fmt::format("ROMコスト {}/{}→{}/{}", total, costMax, left, costMax);
  onTap(parts->CancelButton, [close] {
    AudioScript::startSE_Modoru1();
    close();
  });
  onTap(parts->WasureButton, [this, close] {
    YesNoPopupScript::create("ROM技を忘れて元の技を思い出しますか？\nこの選択肢はS-ROMに戻りません",
                             [this, close] { pushHaki(close); });
  });

  const auto fault = [](const char* code) {
    TojiruPopupScript::create(std::string("エラー：") + code +
                              "\n製作者に教えて下さい\n操作はキャンセルします(´・ω・｀)");
  };
  // Three things must hold before the cartridge is offered: the move names one, it can be built,
  // and it teaches this same move. Otherwise the player would pay and get back something else. The
  // code in the message tells which one failed.
  if (taught->sRomClassName.empty()) return fault("PURB1");
  const auto srom = ItemBase::create(taught->sRomClassName, 1);
  if (!srom) return fault("PURB3");
  if (!srom->repSkill || srom->repSkill->className != taught->className) return fault("PURB2");

  parts->NowWazaName->text = taught->name;
  parts->NowWazaSetsumei->text = taught->getWazaRecordSetsumeiStr();
  // The creature's own move under the taught one. A place beyond its own moves has none, and a
  // move lent by an item isn't looked up here.
  const Move learned = size_t(index) < chara->skills.size() ? chara->skills[size_t(index)] : nullptr;
  parts->MotoWazaName->text = learned ? std::string(learned->name) : "技なし";
  parts->MotoWazaSetsumei->text = learned ? learned->getWazaRecordSetsumeiStr() : "";

  const auto sram = CommonStatus::itemBox->fiindItemForClassName("Item10277");
  const int64_t count = sram ? sram->num : 0;
  // With 3 in stock the label reads "S-RAM x 3 → 2"; with none the arrow is left out.
  std::string label = "技を剥がしてS-ROMにする\nS-RAM x " + std::to_string(count);
  if (count > 0) {
    label += " → " + std::to_string(count - 1);
    onTap(parts->SRAMButton, [this, sram, srom, close] {
      YesNoPopupScript::create("ROM技をS-ROMに戻して元の技を思い出しますか？\n（S-RAMを一つ消費します）",
                               [this, sram, srom, close] { pushSRAM(sram, srom, close); });
    });
  } else {
    // The button only looks disabled. It still takes taps, so that it can explain what is missing.
    parts->SRAMButton->get<Image>()->color = {0.5f, 0.5f, 0.5f, 1};
    onTap(parts->SRAMButton, [] { TojiruPopupScript::create("S-RAMを所持していません(´・ω・｀)"); });
  }
  parts->SRAMButtonText->text = label;
}

// Teaching

void RomSelectPopupScript::started() {
  if (chara) updateList();
}

void RomSelectPopupScript::updateList() {
  const auto list = World::find("SkillRomList");
  CommonFunc::DestroyChildren(list);
  // A cartridge is bound to one place or, with -1, fits each of them. For place 2 the list takes
  // those marked 2 or -1.
  const auto roms = screens::listedItems([this](const ItemBase& item) {
    return item.itemType == ITEM_TYPE_ROM && item.repSkill &&
           (item.replaceSkillIndex == skillIndex || item.replaceSkillIndex == -1);
  });
  for (const auto& item : roms) {
    const auto row = Templates::create("Yousu/SkillRomRecord", list)->get<SkillRomRecordScript>();
    row->chara = chara;
    row->item = item;
    row->skillIndex = skillIndex;
    row->totalCost = totalCost;
    row->wps = wps;
    row->rsps = this;
    // Reads the item and the total, so it has to come after the assignments above.
    row->show();
  }
  if (roms.empty()) look::emptyHint(list, "ここに使えるS-ROMを持っていません。");
}

void RomSelectPopupScript::puchCancelButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  AudioScript::startSE_Modoru1();
  object().destroy();
}

void SkillRomRecordScript::show() {
  textOf(object(), "RomText")->text = item->getRomGaiyouText() + "\n" + item->getRomSetsumeiText();
  const auto button = object().child("RomSelectButton")->get<Button>();
  button->listen(this, &SkillRomRecordScript::pushRomSelectButton);
  // The limit itself is still allowed. Above it the row stays in the list, but its button is
  // disabled and names the reason.
  if (totalCost + item->repSkill->repSkillCost <= WazaPopupScript::costMax) return;
  button->interactable = false;
  textOf(button->object(), "Text")->text = "コスト\n不足";
}

void SkillRomRecordScript::pushRomSelectButton() {
  const Move& taught = chara->repSkills.at(size_t(skillIndex));
  const std::string name = item->repSkill->name;
  constexpr const char* note = "を覚えますか？\n※ROMは使用すると１つ消費されます";
  if (totalCost + item->repSkill->repSkillCost > WazaPopupScript::costMax) {
    TojiruPopupScript::create("コストオーバーです(´・ω・`)");
    return;
  }
  // First the taught move alone is looked at, since only that one can make the cartridge
  // pointless. If there is none, the creature's own move takes its place for the question, which
  // names what will be hidden. With neither, the question speaks of a new move.
  Move old = isEmpty(taught) ? nullptr : taught;
  if (old && old->className == item->repSkill->className) {
    TojiruPopupScript::create("置き換えようとしている技は　既に覚えている技と同じです！");
    return;
  }
  if (!old && size_t(skillIndex) < chara->skills.size()) old = chara->skills[size_t(skillIndex)];
  YesNoPopupScript::create(old ? std::string(old->name) + "を忘れるかわりに" + name + note : "新しく" + name + note,
                           [self = Ref(this)] {
                             if (self) self->yes();
                           });
}

void SkillRomRecordScript::yes() {
  // The question was asked earlier, so the stock is checked again before the move is written.
  if (item->num < 1) return;
  // A new instance, since other creatures may learn the same move.
  const Move move = SkillBase::create(item->repSkill->className);
  // This mark makes updateList treat the place as taught and add its cost to the total.
  move->isRepSkill = true;
  chara->repSkills.at(size_t(skillIndex)) = move;
  // The move is saved before its cartridge is spent, so that a kill in between costs the player nothing.
  chara->save();
  item->syouhiDec(1);
  // Both references are copied, since the row belongs to the picker that is destroyed here. The
  // move list is refreshed first, then the picker closes.
  savePlayer([wps = wps, rsps = rsps] {
    if (wps) wps->updateList();
    if (rsps) rsps->object().destroy();
  });
}

void FullRomPopupScript::describe(Description& d) {
  d.field("CostText", &FullRomPopupScript::CostText);
  d.field("NowWazaName", &FullRomPopupScript::NowWazaName);
  d.field("NowWazaSetsumei", &FullRomPopupScript::NowWazaSetsumei);
  d.field("MotoWazaName", &FullRomPopupScript::MotoWazaName);
  d.field("MotoWazaSetsumei", &FullRomPopupScript::MotoWazaSetsumei);
  d.field("SRAMButtonText", &FullRomPopupScript::SRAMButtonText);
  d.field("WasureButton", &FullRomPopupScript::WasureButton);
  d.field("SRAMButton", &FullRomPopupScript::SRAMButton);
  d.field("CancelButton", &FullRomPopupScript::CancelButton);
}

// The look

namespace {

using look::Skin;
using look::Type;

// The text block for move and cartridge details. It starts at the top, since these descriptions
// differ in their number of lines.
Ref<Text> figures(look::Parent parent, const char* name, look::Area area, const char* words) {
  const auto text = look::text(parent, name, area, words, Type::Small);
  text->size = 27;
  text->color = palette::paper;
  text->rise = Rise::Top;
  return text;
}

const DefineTemplate moves("Yousu/WazaPopup", [](GameObject& root) {
  const auto window = look::popup(root, "WazaWindow", {0, 0, 880, 1240}, "技一覧");
  const auto script = root.add<WazaPopupScript>();
  script->costText = look::text(window, "CostText", {0, 530, 780, 60}, "", Type::Body, engine::Align::Center);
  look::column(window, "WazaList", {0, 20, 840, 940}, 12);
  screens::backButton(window, "CloseButton", {0, -545, 420, 100}, "とじる")
      ->listen(script.get(), &WazaPopupScript::closeButtonPush);
});

// The texts here are those of an empty place. updateList replaces them only where there is a move,
// so "何も覚えていない" and "ROM EMPTY" stay for the others.
const DefineTemplate move("Yousu/WazaRecord", [](GameObject& root) {
  look::asPlate(root, {830, 222});
  look::text(root, "WazaName", {-100, 74, 600, 52}, "", Type::Heading)->size = 36;
  figures(root, "WazaSetsumei", {-94, -28, 612, 140}, "何も覚えていない");
  look::button(root, "RomButton", {310, 0, 180, 120}, "ROM EMPTY");
});

const DefineTemplate roms("Yousu/RomSelectPopup", [](GameObject& root) {
  const float more = tallExtra();
  const auto window = look::popup(root, "RomWindow", {0, 0, 880, 1240 + more}, "S-ROMをえらぶ");
  // The list is found by its name when the rows are made, so the name has to match the one in
  // RomSelectPopupScript::updateList.
  look::list(window, "SkillRomList", {0, 50, 840, 1040 + more}, 12);
  screens::backButton(window, "CancelButton", {0, -545 - more / 2, 420, 100}, "やめる")
      ->listen(root.add<RomSelectPopupScript>().get(), &RomSelectPopupScript::puchCancelButton);
});

const DefineTemplate rom("Yousu/SkillRomRecord", [](GameObject& root) {
  look::asPlate(root, {830, 230});
  figures(root, "RomText", {-94, 0, 612, 190}, "");
  // Gets its listener later in show, when the row has its cartridge.
  look::button(root, "RomSelectButton", {310, 0, 180, 120}, "覚える", Skin::Primary);
  root.add<SkillRomRecordScript>();
});

const DefineTemplate full("Yousu/FullRomPopup", [](GameObject& root) {
  const auto window = look::popup(root, "FullRomWindow", {0, 0, 880, 1180}, "ROM技");
  const auto parts = root.add<FullRomPopupScript>();
  parts->CostText = look::text(window, "CostText", {0, 490, 780, 60}, "", Type::Body, engine::Align::Center);
  // Builds one of two equal cards and writes its texts into the references passed in, so
  // pushFullRomButton can fill the taught and the earlier move without looking up names, which are
  // the same in both cards.
  const auto card = [&](const char* name, const char* title, float y, Ref<Text>& words, Ref<Text>& description) {
    const auto card = look::plate(window, name, {0, y, 820, 270}, Skin::Card);
    look::text(card, "Title", {0, 102, 760, 40}, title, Type::Small);
    words = look::text(card, "Name", {0, 56, 760, 50}, "", Type::Heading);
    description = figures(card, "Setsumei", {0, -48, 760, 140}, "");
  };
  card("Now", "今の技（S-ROM）", 310, parts->NowWazaName, parts->NowWazaSetsumei);
  card("Moto", "元の技", 20, parts->MotoWazaName, parts->MotoWazaSetsumei);
  parts->SRAMButton = look::button(window, "SRAMButton", {0, -210, 780, 130}, "", Skin::Primary);
  parts->SRAMButtonText = textOf(parts->SRAMButton->object(), "Text");
  parts->WasureButton = look::button(window, "WasureButton", {0, -350, 780, 110}, "忘れて元の技にもどす", Skin::Danger);
  parts->CancelButton = screens::backButton(window, "CancelButton", {0, -490, 420, 100}, "やめる");
});

}  // namespace
