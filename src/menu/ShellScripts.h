#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "engine/draw/Text.h"
#include "engine/ui/Button.h"

// Small behaviours that scenes and templates carry.

/// Shows itself while the player's creatures or items are being loaded.
class NowLoadingScript : public OrvithMonoBehaviour {
public:
  Ref<GameObject> loadingPlate, loadingText;

  void loading() { show(true); }
  void notLoading() { show(false); }

  void frame() override;
  static void describe(Description& d);

private:
  void show(bool isLoading);
};

class ReviewManager : public OrvithMonoBehaviour {
public:
  /// Opens the game's page in the store.
  void Request();
  static void describe(Description& d) { d.operation("Request", &ReviewManager::Request); }
};

/// Asks first.
class GameEndButtonScript : public OrvithMonoBehaviour {
public:
  void click();
  void end();
  static void describe(Description& d) { d.operation("click", &GameEndButtonScript::click); }
};

class GameEndScript : public OrvithMonoBehaviour {
public:
  void end();
  static void describe(Description& d) { d.operation("end", &GameEndScript::end); }
};

/// The buttons of the template "Bouken/ExtraStartPopup".
class ExtraStartPopupScript : public Component {
public:
  Ref<Button> TutorialButton, CrisButton, CancelButton;
  static void describe(Description& d);
};

class IndexScript : public OrvithMonoBehaviour {
public:
  int index = 0;
  static void describe(Description& d) { d.field("index", &IndexScript::index); }
};

/// Shows what is stored under a key of the common group, as it was when the object started.
class LabelScript : public OrvithMonoBehaviour {
public:
  std::string saveKey, prefix, suffix;
  Ref<Text> label;

  void started() override;
  static void describe(Description& d);
};

class TopBlackScript : public OrvithMonoBehaviour {
public:
  Ref<Image> image;
  void created() override { image = get<Image>(); }
};
