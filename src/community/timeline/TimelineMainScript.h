#pragma once

#include "community/timeline/TweetListScript.h"

/// The player's and his friends' posts: the scene "Timeline", and the popup "Timeline/TimelineMainPopup" on a field.
class TimelineMainScript : public TweetListScript {
public:
  TimelineMainScript() : TweetListScript("T", "TimelineMainSyorityu") {}

  /// Leaves the music alone.
  bool isPopupScript = false;
  Ref<Button> updateButton;

  void pushTweetButton();
  void pushUpdateButton();
  void pushSettingButton();
  void pushFriendButton();
  void pushReButton();
  /// Whether a profile has been saved. If not, says so and then opens the profile popup.
  bool settingCheck();

  void created() override;
  void started() override;
  void frame() override;

private:
  Ref<TimelineMainScript> mainScript() override { return this; }
  void goodAfter() override;
};

/// The popup "Timeline/TimelineRePopup": the posts that are addressed to the player.
class TimelineRePopupScript : public TweetListScript {
public:
  TimelineRePopupScript() : TweetListScript("R", "RePopupListUpdate") {}

  Ref<TimelineMainScript> tlms;

  void started() override;

private:
  Ref<TimelineMainScript> mainScript() override { return tlms; }
};
