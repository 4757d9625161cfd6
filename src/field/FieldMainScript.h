#pragma once

#include <string>
#include <vector>

#include "core/OrvithMonoBehaviour.h"

/// The root script of a field, on "MainScript": frame rate, music and weather.
class FieldMainScript : public OrvithMonoBehaviour {
public:
  /// Empty outside a field.
  static Ref<FieldMainScript> find();

  int bgmIndex = 0;  // 0: the music goes on
  bool useFPS30 = false;
  int weather = 0;
  /// The view of assets/art/scenery.txt on which battles stand; empty: one that fits the opponent.
  std::string scenery;
  /// The weather that battles fall back to.
  int ObsWeather = 0;

  static void StartBGM(int index);
  void updateBGM() { StartBGM(bgmIndex); }
  void changeBGM(int index);
  /// That of the camera area at this place, or else the field's.
  std::string sceneryAt(Vec2 place) const;

  void created() override;
  void started() override;
  void late() override;
  void destroyed() override;
  static void describe(Description& d);

private:
  Ref<GameObject> weatherPicture_;
};

/// Its object is missing from some kinds of story.
class FieldStoryModeScript : public OrvithMonoBehaviour {
public:
  bool isBoukenStoryHide = false, isAnotherStoryHide = false;
  /// The side stories that keep it all the same.
  std::vector<std::string> showAnotherStoryClassNames;

  void created() override;
  static void describe(Description& d);
};

/// Its object exists only after the last ending.
class FieldCrisTowerHideScript : public Component {
public:
  void created() override;
};
