#pragma once

#include "core/OrvithMonoBehaviour.h"

/// Hands a text and a link to the device's share sheet. Screens carry it on their object "TweetButton".
class TweetFuncScript : public OrvithMonoBehaviour {
public:
  /// Returns at once; a wait of 0 means one second. The screenshot stays in the data folder.
  void Share(const std::string& tweetMsg, const std::string& tweetUrlMsg, float waitForSeconds, bool noScreenShot);

private:
  Routine ShareScreenShot(std::string tweetMsg, std::string tweetUrlMsg, float waitForSeconds, bool noScreenShot);
};
