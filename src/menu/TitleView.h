#pragma once

#include "core/look/Look.h"

/// The title picture: the logo, and タビー and friends in front of the hills.
class TitleView : public Component {
public:
  /// Behind all that is on the canvas so far.
  static void build(const Ref<GameObject>& canvas);

  void frame() override;

private:
  struct Letter {
    Ref<GameObject> object;
    Vec3 home;
  };
  struct Cloud {
    Ref<GameObject> object;
    float start, speed;  // units, and units a second
  };
  struct Friend {
    Ref<GameObject> object;
    Vec3 home;
    float phase;
  };
  void addSky();
  void addFriends();
  void addName();

  std::vector<Letter> letters_;
  std::vector<Cloud> clouds_;
  std::vector<Friend> friends_;
  Ref<Image> cat_;  // the letter that blinks
};
