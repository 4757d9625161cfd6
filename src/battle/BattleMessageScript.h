#pragma once

#include <string>
#include <vector>

#include "core/OrvithMonoBehaviour.h"
#include "engine/draw/Text.h"

/// Types out one message at a time; the side scripts decide how long it stays.
class BattleMessageScript : public OrvithMonoBehaviour {
public:
  Ref<GameObject> messageBG, messageText, messageTouchPanel;
  /// All of the current line is written.
  bool writeComplete = false;
  int messageSpd = 1;  // frames for each character

  void messageInput(const std::string& str);
  void messageInput(std::vector<std::string> lines);
  void messageNext() { messageInputSet(messages_.at(++messagesIndex_)); }
  void messageEnd() { active(false); }
  void active(bool b);

  void started() override;
  void frame() override;
  static void describe(Description& d);

private:
  void messageInputSet(const std::string& str);

  std::vector<std::string> messages_;
  size_t messagesIndex_ = 0;
  int splitMessageIndex_ = 0, messageCnt_ = 0;
  Ref<Text> text_;
};
