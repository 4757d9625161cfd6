#pragma once

#include "engine/Engine.h"

/// Asks the service, as its screen opens, whether this version may still play.
class CheckVersionScript : public Component {
public:
  bool appVerCheck = false;      // ask for an update where it may not
  bool bundleCodeCheck = false;  // tell those who play online that a newer one exists

  void check();

  void started() override { check(); }
  static void describe(Description& d);

private:
  void judge(const std::string& res) const;
};
