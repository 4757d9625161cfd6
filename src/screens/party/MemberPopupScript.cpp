#include "screens/party/MemberPopupScript.h"

#include "core/CommonFunc.h"
#include "menu/AudioScript.h"
#include "menu/ScreenKit.h"
#include "screens/creatures/Portrait.h"
#include "screens/status/YousuCharaImageScript.h"

Ref<MemberPopupScript> MemberPopupScript::open(Mode mode, CharaBox::List member) {
  const auto popup = screens::openPopup("MemberTaisen/MemberPopup")->get<MemberPopupScript>();
  popup->mode = mode;
  popup->member = std::move(member);
  popup->updateList();
  return popup;
}

void MemberPopupScript::started() { baseTitleText = titleText->text; }

void MemberPopupScript::destroyed() {
  if (onDestoryAct) onDestoryAct();
  if (mode == MODE_BOUKEN) YousuCharaImageScript::noCostChange = false;
}

void MemberPopupScript::updateList() {
  CommonFunc::DestroyChildren(list);
  for (const auto& chara : *member) {
    if (!chara) continue;
    const auto row = Templates::create("MemberTaisen/MemberRecord", list);
    row->get<look::Plate>()->isChosen = chara == irekaeTarget1;
    row->getBelow<Portrait>()->showWithHealth(*chara, 0.35f);
    screens::textOf(*row, "CharaStatus")->text =
        fmt::format("{}\nHP {} / {}", chara->getRecordStatusText(), chara->hp, chara->maxHp);
    const auto details = screens::buttonOf(*row, "CharaSyousaiButton");
    details->interactable = !irekaeTarget1;
    screens::onTap(details, [this, chara] { openStatus(chara); });
    const auto swap = screens::buttonOf(*row, "CharaIrekaeButton");
    swap->object().setActive(mode == MODE_BOUKEN);
    swap->takesBackKey = chara == irekaeTarget1;
    screens::onTap(swap, [this, chara] { irekae(chara); });
  }
}

void MemberPopupScript::openStatus(const std::shared_ptr<CharaBase>& chara) {
  AudioScript::startSE_Submit1();
  CharaList members = *member;
  std::erase(members, nullptr);
  YousuCharaImageScript::noCostChange = true;
  YousuCharaImageScript::open(chara, std::move(members))->onDestroyAct = [self = Ref(this)] {
    YousuCharaImageScript::noCostChange = false;
    if (self && !self->object().isDying() && self->mode == MODE_BOUKEN) self->updateList();
  };
}

void MemberPopupScript::irekae(const std::shared_ptr<CharaBase>& chara) {
  if (const auto first = std::exchange(irekaeTarget1, nullptr)) {
    const auto a = std::ranges::find(*member, first), b = std::ranges::find(*member, chara);
    if (a != member->end() && b != member->end()) std::iter_swap(a, b);
  } else {
    irekaeTarget1 = chara;
  }
  closeButton->interactable = !irekaeTarget1;
  titleText->text = irekaeTarget1 ? "この冒険中のみ順番をかえます" : baseTitleText;
  updateList();
}

void MemberPopupScript::pushCloseButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  AudioScript::startSE_Modoru1();
  object().destroy();
  if (CloseAct) CloseAct();
}

namespace {

const DefineTemplate popup("MemberTaisen/MemberPopup", [](GameObject& root) {
  const auto window = look::popup(root, "MemberWindow", {0, 0, 880, 1380});
  const auto script = root.add<MemberPopupScript>();
  script->titleText =
      look::text(window, "TitleText", {0, 626, 800, 70}, "メンバー", look::Type::Heading, Align::Center);
  script->titleText->color = palette::butter;
  script->list = look::column(window, "MemberList", {0, 25, 820, 1120}, 8);
  script->closeButton = screens::backButton(window, "CloseButton", {0, -610, 420, 100}, "とじる");
  script->closeButton->listen(script.get(), &MemberPopupScript::pushCloseButton);
});

const DefineTemplate record("MemberTaisen/MemberRecord", [](GameObject& root) {
  look::asPlate(root, {820, 180});
  Portrait::build(root, {-304, 0, 192, 160}, "CharaImage");
  look::text(root, "CharaStatus", {24, 0, 436, 150}, "")->size = 32;
  look::button(root, "CharaSyousaiButton", {326, 42, 144, 80}, "ようす", look::Skin::Primary);
  look::button(root, "CharaIrekaeButton", {326, -42, 144, 80}, "入替");
});

}  // namespace
