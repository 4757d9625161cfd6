#pragma once

#include "community/timeline/TimelineData.h"
#include "community/timeline/TimelineKit.h"
#include "core/OrvithMonoBehaviour.h"

class TimelineMainScript;

/// A paged list of posts with the actions of its rows: the base of the timeline and of the list of replies.
class TweetListScript : public OrvithMonoBehaviour {
public:
  Ref<GameObject> tweetList;

  void updateList();

  void pushTweetDeleteButton(const std::string& timelineId);
  void pushTweetReplyButton(const std::string& timelineId, const std::string& playerId, const std::string& playerName);
  void pushTweetReplySyousaiButton(const TimelineData& data);
  void pushGoodButton(const std::string& timelineId, bool plus);
  void pushPrevPageButton() { turnPage(-1); }
  void pushNextPageButton() { turnPage(1); }
  void pushCloseButton() { timeline::closeWithSound(object()); }

  void addPager(look::Parent parent, Vec2 at);
  void frame() override { cooldown.frame(); }

protected:
  TweetListScript(const char* mode, const char* overlayName) : mode_(mode), overlayName_(overlayName) {}

  /// The screen that is reloaded after a reply.
  virtual Ref<TimelineMainScript> mainScript() = 0;
  /// After a like has been given or taken back.
  virtual void goodAfter() { updateList(); }

  timeline::Cooldown cooldown;
  /// The next list keeps the scroll position.
  bool goodAfterFlg = false;

private:
  void show(const std::vector<TimelineData>& posts);
  void fillRow(GameObject& row, TimelineData data);
  void deleteTweet(const std::string& timelineId);
  void turnPage(int step);

  const char *mode_, *overlayName_;
  timeline::RowWindow window_;
  Ref<Text> pageText_;
};
