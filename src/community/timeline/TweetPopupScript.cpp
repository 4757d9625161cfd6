/*
 * Builds the popups for writing a post, writing a reply and reading the post that a reply answers.
 * The two writers share one path: the send button checks the text, a yes-no popup asks back,
 * send() puts the post's id and message after the fields from form(), and sendAfter() clears the
 * draft, reloads the timeline and closes the popup. Cancelling stores the text in static members,
 * which outlive the popup, and started() puts it back into the field.
 */
#include "community/timeline/TweetPopupScript.h"

#include "community/timeline/TimelineMainScript.h"
#include "core/CommonFunc.h"
#include "core/look/NeedsReading.h"
#include "engine/Strings.h"
#include "menu/ScreenKit.h"
#include "menu/TojiruPopupScript.h"
#include "menu/YesNoPopupScript.h"

namespace {

constexpr int longestMessage = 250, idLength = 30;
const std::string limitsHint = "\n\n90文字まで入力可\n\n6行以降はタイムラインに表示されません";

/// Returns the send button.
Ref<Button> addWriter(TweetWriterScript* script, const std::string& title, const std::string& hint,
                      const std::string& sendWords) {
  const auto window = look::popup(*script, "TweetWindow", {0, 220, 820, 680}, title);
  window->object().add<look::NeedsReading>();
  script->inputField = look::input(window, "TweetInput", {0, 60, 720, 400}, hint, 0, InputField::Kind::Lines);
  screens::backButton(window, "TweetCancelButton", {185, -235, 350, 110}, "やめる")
      ->listen(script, &TweetWriterScript::pushCancelButton);
  const auto send = look::button(window, "TweetSendButton", {-185, -235, 350, 110}, sendWords, look::Skin::Primary);
  send->listen(script, &TweetWriterScript::pushSendButton);
  return send;
}

const DefineTemplate tweetPopup("Timeline/TweetPopup", [](GameObject& root) {
  addWriter(root.add<TweetPopupScript>().get(), "つぶやく", "いまどうしてる？" + limitsHint, "つぶやく");
});

const DefineTemplate replyPopup("Timeline/TweetReplyPopup", [](GameObject& root) {
  const auto script = root.add<TweetReplyPopupScript>();
  // The hint stays empty here because it names the recipient, who is known only when started()
  // runs.
  script->tweetReplyButtonText = screens::textOf(addWriter(script.get(), "メッセージ", "", "返信")->object(), "Text");
});

const DefineTemplate detailPopup("Timeline/TweetReplySyousaiPopup", [](GameObject& root) {
  const auto script = root.add<TweetReplySyousaiPopupScript>();
  const auto window = look::popup(root, "TweetReplySyousaiWindow", {0, 60, 820, 720}, "返信先のつぶやき");
  script->playerNameText = look::text(window, "PlayerNameText", {0, 250, 700, 60}, "", look::Type::Heading);
  script->playerNameText->color = palette::butter;
  const auto card = look::plate(window, "MessageCard", {0, 10, 720, 380});
  script->messageText = look::text(card, "MessageText", {0, 0, 670, 340}, "");
  script->messageText->rise = Rise::Top;
  script->messageText->tags = false;
  screens::backButton(window, "SyousaiCloseButton", {0, -265, 400, 110}, "とじる")
      ->listen(script.get(), &TweetReplySyousaiPopupScript::pushCloseButton);
});

}  // namespace

void TweetWriterScript::pushSendButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  // Both checks look at the raw text, before send() cleans it. Exactly 250 passes and 251 is
  // refused.
  if (inputField->text().empty())
    TojiruPopupScript::create("内容を入力してね（＾ν＾）");
  else if (text::length(inputField->text()) > longestMessage)
    TojiruPopupScript::create("250文字以内にしてね（＾ν＾）");
  else
    YesNoPopupScript::create("送信するとフレンドのタイムラインに反映されます。よろしいですか？（ ・∀・）",
                             [self = Ref(this)] {
                               // The popup may be gone by the time the question is answered; the
                               // Ref is then empty and nothing is sent.
                               if (self) self->send();
                             });
}

void TweetWriterScript::send() {
  engine::Form fields = form();
  fields.emplace_back("timeline_id", CommonFunc::GenerateRandomStr(idLength));
  fields.emplace_back("message", CommonFunc::clearWordForKeijiban(inputField->text()));
  const auto sent = [self = Ref(this)] {
    TojiruPopupScript::create("つぶやきました( ´∀｀)", [self] {
      if (self) self->sendAfter();
    });
  };
  timeline::write(fields, sent, "timeline_id");
}

void TweetWriterScript::sendAfter() {
  // A draft that started() restored is still stored at this point, and without this it would come
  // back in the next popup.
  forgetDraft();
  if (tlms) tlms->updateList();
  object().destroy();
}

void TweetWriterScript::pushCancelButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  keepDraft();
  object().destroy();
}

void TweetPopupScript::started() { inputField->setText(beforeCancelMessage); }

void TweetReplyPopupScript::started() {
  // Drafts are matched by player and not by post, so a text begun under one post returns under
  // another post of the same player. toPlayerId has to be set before this runs.
  if (beforeToPlayerId == toPlayerId) inputField->setText(beforeCancelMessage);
  inputField->hint->get<Text>()->text = toPlayerName + "へ返信" + limitsHint;
}

engine::Form TweetReplyPopupScript::form() const {
  return {{"mode", "IR"}, {"to_timeline_id", toTimelineId}, {"to_player_id", toPlayerId}};
}

void TweetReplyPopupScript::keepDraft() {
  // There is one slot for replies: cancelling a reply to a second player overwrites the text kept
  // for the first.
  beforeCancelMessage = inputField->text();
  beforeToPlayerId = toPlayerId;
}

void TweetReplyPopupScript::forgetDraft() {
  beforeCancelMessage.clear();
  beforeToPlayerId.clear();
}

void TweetReplySyousaiPopupScript::updateMessage() {
  // Whoever opens the popup fills data first and then calls this; until then both texts are empty.
  playerNameText->text = data.to_player_name;
  messageText->text = data.to_message;
}

void TweetReplySyousaiPopupScript::pushCloseButton() { timeline::closeWithSound(object()); }
