#pragma once

#include "core/OrvithMonoBehaviour.h"

/// Shares a text and a link. A desktop has no share sheet, so the text goes to the clipboard and the screenshot into
/// the player's pictures. Screens carry it on their object "TweetButton".
class TweetFuncScript : public OrvithMonoBehaviour {
public:
  /// Returns at once; a wait of 0 means one second.
  void Share(const std::string& tweetMsg, const std::string& tweetUrlMsg, float waitForSeconds, bool noScreenShot);

private:
  Routine ShareScreenShot(std::string tweetMsg, std::string tweetUrlMsg, float waitForSeconds, bool noScreenShot);
};
