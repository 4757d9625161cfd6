#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "core/look/Look.h"
#include "online/MailboxData.h"

class MailBoxPopupScript;

/// A row of the mailbox, the template "Hosyu/HosyuRecord".
class HosyuRecordScript : public OrvithMonoBehaviour {
public:
  Ref<MailBoxPopupScript> mbps;
  MailboxData mail;
  Ref<Image> icon;
  Ref<Text> dateText, titleText, rewardText;
  Ref<Button> button;
  /// False for messages, and for rewards that this version can't build.
  bool isReceivable = false;

  void init();
  void pushGetButton();
  /// Receives the present and removes the row.
  void getHosyu(std::function<void()> endAct);

private:
  bool isMessage() const { return mail.mail_type == "send" || mail.mail_type == "received"; }
  void showPresent(const std::string& picture, const std::string& reward);
};

/// The popup "Hosyu/MailBoxPopup".
class MailBoxPopupScript : public OrvithMonoBehaviour {
public:
  Ref<Button> ikkatsuButton;
  Ref<GameObject> list, emptyHint;

  void updateList();
  void pushIkkatsuButton();
  void pushTojiruButton();

  /// Only one present can be pending, so the popup takes no taps while one is.
  bool isBusy() const { return isBusy_; }
  void setBusy(bool isBusy);

  void started() override;
  /// Shows the notices on the screen one after the other.
  void frame() override;

private:
  void selectMyMailboxSuccess(const std::vector<MailboxData>& mails);
  void ikkatsu();
  void getSingleRecord();

  /// The queue of a receive-all.
  std::vector<Ref<HosyuRecordScript>> hrsList;
  size_t getHousyuIndex = 0;
  bool isBusy_ = false;
};
