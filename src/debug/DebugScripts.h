#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "engine/draw/Text.h"
#include "online/RequestBase.h"

// The scripts of the scenes "Debug" and "InitDebug", which only `drive` has.

/// Writes the encounter index file.
class DebugSceneMainScript : public Component {
public:
  void started() override;
};

/// Its object exists only in debug mode.
class DebugModeScript : public OrvithMonoBehaviour {
public:
  void started() override;
};

/// Its object is drawn only in debug mode.
class DebugMeshRendererScript : public OrvithMonoBehaviour {
public:
  void started() override;
};

class DebugManager : public Component {
public:
  /// Makes every request to the web service fail.
  static inline bool& IsWWWError = RequestBase::failsAll;
  bool wwwError = false;
};

/// Lists the owned items before and after reloading the record of "Item00002".
class DebugTextScript : public OrvithMonoBehaviour {
public:
  /// Shared by all instances; it only grows.
  static inline std::string message;
  static void addMessage(const std::string& str) { message += str; }

  Ref<Text> text;
  void started() override;
};

/// Reloads the creatures and goes to the main menu, past the start-up scenes.
class InitDebugScript : public OrvithMonoBehaviour {
public:
  void push();
};
