/*
 * Shows the player's mail and hands out the presents in it, one at a time. On opening, the popup
 * first lets a pending present finish, then reads the mailbox and builds a row for each mail. A
 * row receives its present through PendingPresent, removes itself and frees the popup, whose busy
 * flag is shared by the rows and the close button. Receive-all is a chain on top of this: it
 * queues rows and starts the next one from the end of the one before.
 */
#include "screens/rewards/MailBoxPopupScript.h"

#include "core/CommonFunc.h"
#include "menu/AudioScript.h"
#include "menu/ScreenKit.h"
#include "menu/TallPopup.h"
#include "menu/TojiruPopupScript.h"
#include "menu/YesNoPopupScript.h"
#include "model/CharaBase.h"
#include "model/ItemBase.h"
#include "online/PendingPresent.h"
#include "online/ServiceCall.h"

namespace {

// The question in pushIkkatsuButton names this number in its text, so both have to change
// together.
constexpr size_t mostAtOnce = 10;

const DefineTemplate record("Hosyu/HosyuRecord", [](GameObject& root) {
  look::asPlate(root, {750, 170});
  const auto script = root.add<HosyuRecordScript>();
  look::plate(root, "IconGround", {-298, 0, 120, 120}, look::Skin::Plain);
  script->icon = look::picture(root, "Icon", {-298, 0, 96, 96}, "Icon/mail");
  script->dateText = look::text(root, "DateText", {-28, 52, 384, 36}, "", look::Type::Small);
  script->titleText = look::text(root, "TitleText", {-28, 6, 384, 48}, "", look::Type::Heading);
  script->rewardText = look::text(root, "RewardText", {-28, -44, 384, 44}, "");
  script->button = look::button(root, "GetButton", {266, 0, 184, 100}, "受け取る", look::Skin::Primary);
  script->button->listen(script.get(), &HosyuRecordScript::pushGetButton);
});

const DefineTemplate popup("Hosyu/MailBoxPopup", [](GameObject& root) {
  const auto script = root.add<MailBoxPopupScript>();
  const float more = tallExtra();
  const auto window = look::popup(root, "MailBoxWindow", {0, 0, 860, 1300 + more}, "メールボックス");
  look::closeButton(window, "TojiruButton")->listen(script.get(), &MailBoxPopupScript::pushTojiruButton);
  const auto area = look::anchored(window, "MailArea", 40, 100, 40, 180);
  script->list = look::list(area, "MailList");
  script->emptyHint = look::emptyHint(area, "メールはありません\nまた明日きてね( ´∀｀)")->object().parent();
  script->emptyHint->setActive(false);
  script->ikkatsuButton = look::button(window, "IkkatsuButton", {0, -550 - more / 2, 520, 110}, "まとめて受け取る",
                                       look::Skin::Primary, "gift");
  script->ikkatsuButton->listen(script.get(), &MailBoxPopupScript::pushIkkatsuButton);
});

}  // namespace

// A row

void HosyuRecordScript::init() {
  dateText->text = mail.give_date;
  titleText->text = mail.mail_title;
  if (isMessage()) {
    rewardText->text = mail.from_player_name.empty() ? "おてがみ" : mail.from_player_name + "より";
    screens::textOf(button->object(), "Text")->text = "読む";
    return;
  }
  if (mail.mail_type == "chara") {
    if (const auto chara = CharaBase::create(mail.housyu_class_name, 1, 0))
      return showPresent("Gacha/ガチャ玉", std::string(chara->name));
  } else if (mail.mail_type == "item" && mail.housyu_num > 0) {
    if (const auto item = ItemBase::create(mail.housyu_class_name, mail.housyu_num))
      return showPresent(item->getImagePath(), item->name + "　x" + std::to_string(item->num));
  }
  icon->sprite = sprites::get("Icon/question");
  rewardText->text = "受け取れないメールです";
  button->interactable = false;
}

void HosyuRecordScript::showPresent(const std::string& picture, const std::string& reward) {
  isReceivable = true;
  icon->sprite = sprites::get(picture);
  rewardText->text = reward;
}

void HosyuRecordScript::pushGetButton() {
  if (!CommonFunc::singleTouchCheck() || mbps->isBusy()) return;
  if (isMessage())
    TojiruPopupScript::create(mail.mail_naiyou);
  else if (isReceivable)
    getHosyu({});
}

// On success the row goes before the popup is freed, because setBusy counts the rows that remain,
// and endAct comes last so that the next row can set the flag again. The other callback reloads
// the list without calling endAct, which also stops a receive-all.
void HosyuRecordScript::getHosyu(std::function<void()> endAct) {
  mbps->setBusy(true);
  const auto received = [self = Ref(this), popup = mbps, endAct] {
    if (!self) return;
    self->object().destroy();
    popup->setBusy(false);
    if (endAct) endAct();
  };
  PendingPresent::receive(mail, received, [popup = mbps] {
    if (popup) popup->updateList();
  });
}

// The popup

void MailBoxPopupScript::started() {
  // Set directly and not through setBusy, which would show the hint for an empty mailbox before
  // any mail has been read.
  isBusy_ = true;
  ikkatsuButton->interactable = false;
  PendingPresent::resume([self = Ref(this)] {
    if (self) self->updateList();
  });
}

void MailBoxPopupScript::updateList() {
  // Cleared before the read, so the popup can be closed while the list loads. The receive-all
  // button stays disabled until setBusy runs on the answer.
  isBusy_ = false;
  for (const auto& row : list->children()) row->destroy();
  const ServiceCall call{.path = "Mailbox/SelectMyMailbox_v2.php",
                         .accessCode = "mailRead",
                         .message = MAIL_FAILURE_MESSAGE,
                         .onFailure = ServiceCall::OnFailure::Report,
                         .overlayName = "MailBoxSyorityu"};
  call.read<MailboxData>([self = Ref(this)](const auto& mails) {
    if (self) self->selectMyMailboxSuccess(mails);
  });
}

void MailBoxPopupScript::selectMyMailboxSuccess(const std::vector<MailboxData>& mails) {
  for (const MailboxData& mail : mails) {
    const auto row = CommonFunc::createPrefab(list, "Hosyu/HosyuRecord")->get<HosyuRecordScript>();
    row->mbps = Ref(this);
    row->mail = mail;
    // Reads the mail, so it has to come after the assignments.
    row->init();
  }
  setBusy(false);
}

void MailBoxPopupScript::setBusy(bool isBusy) {
  isBusy_ = isBusy;
  // Destroyed rows can still be among the children, so they are left out. After the last present
  // this makes the hint appear at once and disables receive-all.
  const bool hasRows = std::ranges::any_of(list->children(), [](const auto& row) { return !row->isDying(); });
  ikkatsuButton->interactable = hasRows && !isBusy;
  emptyHint->setActive(!hasRows);
}

void MailBoxPopupScript::pushIkkatsuButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  YesNoPopupScript::create("上から10件までのプレゼントを一括で受け取ります。よろしいですか？", [self = Ref(this)] {
    if (self) self->ikkatsu();
  });
}

void MailBoxPopupScript::ikkatsu() {
  hrsList.clear();
  getHousyuIndex = 0;
  // Messages and unreceivable rows don't use up the limit: of 3 messages followed by 12 presents,
  // the first 10 presents are queued.
  for (const auto& row : list->getAllBelow<HosyuRecordScript>())
    if (row->isReceivable && hrsList.size() < mostAtOnce) hrsList.push_back(row);
  if (hrsList.empty())
    TojiruPopupScript::create("プレゼントがありません(´・ω・｀)");
  else
    getSingleRecord();
}

void MailBoxPopupScript::getSingleRecord() {
  // The index moves on before the row starts, so the callback finds the next one. Three rows run
  // as 0, 1 and 2; the fourth call sees 3, equal to the size, and empties the queue.
  if (getHousyuIndex == hrsList.size()) return hrsList.clear();
  hrsList[getHousyuIndex++]->getHosyu([this] { getSingleRecord(); });
}

/// A receive-all brings up to ten notices at once.
void MailBoxPopupScript::frame() {
  Ref<Image> ground;
  for (const auto& popup : object().parent()->children()) {
    if (popup->name() != "TojiruPopup" || popup->isDying()) continue;
    const auto own = popup->child("PopupGround")->get<Image>();
    popup->setActive(!ground);
    if (ground)
      own->color = ground->color;
    else
      ground = own;
  }
}

void MailBoxPopupScript::pushTojiruButton() {
  // The popup has to stay while a present is pending, since the row's callbacks work on it.
  if (!CommonFunc::singleTouchCheck() || isBusy_) return;
  AudioScript::startSE_Modoru1();
  object().destroy();
}
