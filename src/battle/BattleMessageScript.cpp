/*
 * Types messages out character by character. messageInput stores the lines and opens the first,
 * frame reveals it, and messageNext opens the following one. writeComplete tells the caller that
 * the line is finished; nothing here advances or closes the message by itself.
 */
#include "battle/BattleMessageScript.h"

#include "core/CommonFunc.h"
#include "engine/Strings.h"

void BattleMessageScript::started() {
  messageSpd = CommonFunc::castTime(2);
  text_ = messageText->get<Text>();
  // A message may have arrived before this runs, so the parts are hidden only when there is none.
  if (messages_.empty()) active(false);
}

void BattleMessageScript::messageInput(const std::string& str) { messageInput(std::vector{str}); }

void BattleMessageScript::messageInput(std::vector<std::string> lines) {
  messages_ = std::move(lines);
  messagesIndex_ = 0;
  // The list must hold at least one line, since at(0) throws on an empty one.
  messageInputSet(messages_.at(0));
}

void BattleMessageScript::messageInputSet(const std::string& str) {
  active(true);
  // Fetched here too, because a message can come before started has set it.
  text_ = messageText->get<Text>();
  text_->text = str;
  text_->shownUnits = 0;
  messageCnt_ = splitMessageIndex_ = 0;
  writeComplete = false;
}

void BattleMessageScript::active(bool b) {
  for (const auto& part : {messageBG, messageText, messageTouchPanel}) part->setActive(b);
}

void BattleMessageScript::frame() {
  if (messages_.empty()) return;
  if (splitMessageIndex_ >= text::length(messages_[messagesIndex_])) {
    writeComplete = true;
    return;
  }
  // With messageSpd 2, the counts 0, 2 and 4 each reveal one character, the first without delay.
  if (messageCnt_++ % messageSpd == 0) text_->shownUnits = ++splitMessageIndex_;
}

void BattleMessageScript::describe(Description& d) {
  d.field("messageBG", &BattleMessageScript::messageBG);
  d.field("messageText", &BattleMessageScript::messageText);
  d.field("messageTouchPanel", &BattleMessageScript::messageTouchPanel);
}
