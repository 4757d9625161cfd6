#include "screens/party/MemberSelectScript.h"

#include "core/CommonFunc.h"
#include "core/status/Player.h"
#include "core/status/Possessions.h"
#include "menu/AudioScript.h"
#include "menu/ScreenKit.h"
#include "menu/TojiruPopupScript.h"
#include "model/CharaBox.h"
#include "model/ItemBox.h"
#include "screens/creatures/BoukenSelectCharaListScript.h"
#include "screens/creatures/Portrait.h"
#include "screens/party/MemberTourokuPopupScript.h"
#include "screens/status/YousuCharaImageScript.h"

void MemberSelectScript::created() {
  if (titleText) baseTitleText = titleText->text;
  for (const auto& row : CommonFunc::GetChildren(list, "CharaRecord")) {
    const int index = int(charaRecords.size());
    const CharaRecord record{.recordObj = row,
                             .portrait = row->getBelow<Portrait>(),
                             .statusText = screens::textOf(*row, "StatusText"),
                             .irekaeButton = screens::buttonOf(*row, "Buttons/IrekaeButton"),
                             .selectButton = screens::buttonOf(*row, "Buttons/SelectButton"),
                             .hazusuButton = screens::buttonOf(*row, "Buttons/HazusuButton"),
                             .syousaiButton = screens::buttonOf(*row, "Buttons/SyousaiButton"),
                             .chara = nullptr};
    record.irekaeButton->listen(this, [this, index] { pushIrekaeButton(index); });
    screens::onTap(record.selectButton, [this, index] { pushSelectButton(index); });
    screens::onTap(record.hazusuButton, [this, index] { pushHazusuButton(index); });
    screens::onTap(record.syousaiButton, [this, index] { pushSyousaiButton(index); });
    charaRecords.push_back(record);
  }
  if (isAwakeUpdateList) updateList();
}

std::string MemberSelectScript::getSaveKey() const {
  if (dataType == DATA_TYPE::Bouken) return CommonStatus::getMemberSaveKeyPrefix();
  return fmt::format("{}_{}_", saveKey, saveIndex);
}

CharaList MemberSelectScript::GetCharaList() const {
  CharaList charas;
  for (const CharaRecord& record : charaRecords)
    if (record.chara) charas.push_back(record.chara);
  return charas;
}

void MemberSelectScript::updateList() {
  int index = 0;
  for (CharaRecord& record : charaRecords) {
    record.chara = slots().load(index++);
    draw(record);
  }
  if (updateWithAct) updateWithAct();
}

void MemberSelectScript::draw(const CharaRecord& record) {
  const bool isFilled = bool(record.chara);
  record.statusText->text = isFilled ? PartySlots::describe(*record.chara) : "";
  if (isFilled)
    record.portrait->showWithHealth(*record.chara, 0.4f);
  else
    record.portrait->clear();
  record.recordObj->get<Image>()->color.a = isFilled ? 0.94f : 0.45f;
  record.recordObj->child("Empty")->setActive(!isFilled);
  record.hazusuButton->object().setActive(isFilled);
  record.syousaiButton->object().setActive(isFilled);
}

void MemberSelectScript::ExecMemberSelect(const std::shared_ptr<CharaBase>& selectChara, int index) {
  charaRecords.at(size_t(index)).chara = selectChara;
  slots().save(index, selectChara);
}

void MemberSelectScript::DeleteMember(int index) { slots().save(index, nullptr); }

// The buttons of a row

void MemberSelectScript::pushSelectButton(int index) {
  AudioScript::startSE_Select1();
  const auto picker = BoukenSelectCharaListScript::open();
  for (const auto& member : GetCharaList()) picker->NotfilterClassNames.push_back(member->className);
  picker->offerStatusScreen();
  picker->closeAct = [this, popup = picker->charaSelectPopup] {
    updateList();
    popup->destroy();
  };
  picker->selectAct = [this, index, close = picker->closeAct](const std::shared_ptr<CharaBase>& chara) {
    AudioScript::startSE_Submit1();
    ExecMemberSelect(chara, index);
    close();
  };
}

void MemberSelectScript::pushHazusuButton(int index) {
  AudioScript::startSE_Submit1();
  DeleteMember(index);
  updateList();
}

void MemberSelectScript::pushSyousaiButton(int index) {
  const auto chara = charaRecords.at(size_t(index)).chara;
  if (!chara) return;
  AudioScript::startSE_Select1();
  YousuCharaImageScript::open(chara, GetCharaList(), [this] { updateList(); });
}

void MemberSelectScript::pushIrekaeButton(int index) {
  if (!irekaeTarget1) {
    if (charaRecords.at(size_t(index)).chara) beginIrekae(index);
    return;
  }
  slots().swap(*irekaeTarget1, index);
  // Before the refresh, which may give the buttons new colours.
  endIrekae();
  updateList();
}

void MemberSelectScript::markIrekaeTarget(bool isChosen) {
  const CharaRecord& record = charaRecords.at(size_t(*irekaeTarget1));
  record.recordObj->get<look::Plate>()->isChosen = isChosen;
  record.irekaeButton->takesBackKey = isChosen;
}

void MemberSelectScript::beginIrekae(int index) {
  irekaeTarget1 = index;
  markIrekaeTarget(true);
  if (titleText) titleText->text = "入替モード";
  for (const auto& tagged : World::withTag("Buttons")) {
    const auto button = tagged->get<Button>();
    if (!button || tagged->name() == "IrekaeButton") continue;
    Color& color = tagged->get<Image>()->color;
    irekaeDisableButtons.push_back({button, color, button->interactable});
    color = {0.1f, 0.1f, 0.1f, 0.5f};
    button->interactable = false;
  }
}

void MemberSelectScript::endIrekae() {
  markIrekaeTarget(false);
  irekaeTarget1.reset();
  if (titleText) titleText->text = baseTitleText;
  for (const auto& [button, color, interactable] : std::exchange(irekaeDisableButtons, {})) {
    if (!button) continue;
    button->get<Image>()->color = color;
    button->interactable = interactable;
  }
}

// Registered parties

void MemberSelectScript::MemberAutoSelectSave() {
  if (!CommonFunc::singleTouchCheck()) return;
  AudioScript::startSE_Select1();
  screens::openPopup("MemberTouroku/MemberTourokuPopup")->get<MemberTourokuPopupScript>()->mss = this;
}

void MemberSelectScript::MemberAutoSelectFromDB() {
  if (!CommonFunc::singleTouchCheck()) return;
  AudioScript::startSE_Select1();
  openRegistered(*this);
}

void MemberSelectScript::ExecemberAutoSelectFromDB(const PartyString& data) {
  CharaList party = CharaBox::createUnmineMember(data);
  if (party.size() > charaRecords.size()) party.resize(charaRecords.size());
  for (int index = 0; index < int(charaRecords.size()); index++) DeleteMember(index);

  std::string missingCharas, missingItems;
  std::set<std::shared_ptr<CharaBase>> placed;
  for (size_t index = 0; index < party.size(); index++) {
    const auto owned = PartySlots::findOwned(party[index]->className);
    // A class is owned once, so it can't fill a second row.
    if (!owned || !placed.insert(owned).second) {
      missingCharas += "\n" + party[index]->name;
      continue;
    }
    owned->allSoubiHazusu();
    for (const auto& wanted : party[index]->items) {
      if (CommonStatus::itemBox->ExistsItem(wanted->className))
        owned->soubiItem(nullptr, *CommonStatus::itemBox->fiindItemForClassName(wanted->className));
      else
        missingItems += "\n" + wanted->name;
    }
    ExecMemberSelect(owned, int(index));
  }
  updateList();
  if (!missingCharas.empty() || !missingItems.empty())
    TojiruPopupScript::create("以下が不足のため再現されませんでした" + missingCharas + missingItems);
}

// Layout

namespace {

void addRow(look::Parent list, look::Area area, int number) {
  const auto row = look::plate(list, "CharaRecord", area);
  const float top = area.height / 2, bottom = -top;
  // The name runs over the whole width; the shorter lines below it leave room for the picture.
  const float pictureHeight = area.height - 156;
  Portrait::build(row, {area.width / 2 - 96, bottom + 102 + pictureHeight / 2, 168, pictureHeight}, "AA");
  const auto status = look::text(row, "StatusText", {0, top - 104, area.width - 32, 184}, "");
  status->size = 28;
  status->lineSpacing = 1.08f;
  status->wraps = false;
  status->rise = Rise::Top;
  look::text(row, "Empty", {0, 56, 300, 60}, fmt::format("{}体目　あき", number), look::Type::Body, Align::Center)
      ->color = palette::paper;

  const auto buttons = look::line(row, "Buttons", {0, bottom + 50, area.width, 80}, 2);
  const auto add = [&](const char* name, const char* words, look::Skin skin) {
    GameObject& button = look::button(buttons, name, {0, 0, 100, 80}, words, skin)->object();
    button.tag = "Buttons";
    button.child("Text")->setSize({86, 60});
    screens::textOf(button, "Text")->size = 27;
  };
  add("SelectButton", "えらぶ", look::Skin::Primary);
  add("SyousaiButton", "ようす", look::Skin::Normal);
  add("IrekaeButton", "入替", look::Skin::Normal);
  add("HazusuButton", "はずす", look::Skin::Quiet);
}

}  // namespace

Ref<MemberSelectScript> MemberSelectScript::build(look::Parent area) {
  constexpr float gap = 10;
  const World::Building building;
  const Vec2 room = area.object->size();
  const Vec2 cell{(room.x - gap) / 2, std::min(std::floor((room.y - 2 * gap) / 3), 340.0f)};
  const auto list = look::group(area, "MemberList", {0, 0, room.x, room.y});
  for (int i = 0; i < PartySlots::count; i++)
    addRow(list, {(float(i % 2) - 0.5f) * (cell.x + gap), float(1 - i / 2) * (cell.y + gap), cell.x, cell.y}, i + 1);
  const auto editor = list->add<MemberSelectScript>();
  editor->list = list;
  return editor;
}
