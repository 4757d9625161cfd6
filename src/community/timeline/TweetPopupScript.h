#pragma once

#include "community/timeline/TimelineData.h"
#include "core/OrvithMonoBehaviour.h"
#include "core/look/Look.h"
#include "engine/net/Http.h"

class TimelineMainScript;

/// What the two writing popups share. An unsent text comes back when the popup is opened again.
class TweetWriterScript : public OrvithMonoBehaviour {
public:
  /// Reloaded after a send; may be empty.
  Ref<TimelineMainScript> tlms;
  Ref<InputField> inputField;

  void pushSendButton();
  void pushCancelButton();

protected:
  /// The mode and its fields before the new post's own.
  virtual engine::Form form() const = 0;
  virtual void keepDraft() = 0;
  virtual void forgetDraft() = 0;

private:
  void send();
  void sendAfter();
};

/// "Timeline/TweetPopup": a new post.
class TweetPopupScript : public TweetWriterScript {
public:
  static inline std::string beforeCancelMessage;

  void started() override;

private:
  engine::Form form() const override { return {{"mode", "I"}}; }
  void keepDraft() override { beforeCancelMessage = inputField->text(); }
  void forgetDraft() override { beforeCancelMessage.clear(); }
};

/// "Timeline/TweetReplyPopup": a reply, or without `toTimelineId` a direct message.
class TweetReplyPopupScript : public TweetWriterScript {
public:
  std::string toTimelineId, toPlayerId, toPlayerName;
  Ref<Text> tweetReplyButtonText;
  static inline std::string beforeToPlayerId, beforeCancelMessage;

  void started() override;

private:
  engine::Form form() const override;
  void keepDraft() override;
  void forgetDraft() override;
};

/// "Timeline/TweetReplySyousaiPopup": the post that a reply answers.
class TweetReplySyousaiPopupScript : public OrvithMonoBehaviour {
public:
  Ref<Text> playerNameText, messageText;
  TimelineData data;

  void updateMessage();
  void pushCloseButton();
};
