#pragma once

#include <string>
#include <vector>

#include "core/OrvithMonoBehaviour.h"

/// Destroys its object after some ticks.
class DestoryTimeLimit : public OrvithMonoBehaviour {
public:
  int time = 0;  // at 60 a second; 0: 10
  int timeCnt = 0;

  void started() override;
  void tick() override;
  static void describe(Description& d) { d.field("time", &DestoryTimeLimit::time); }
};

/// Destroys its object on some platforms.
class DestroyScript : public OrvithMonoBehaviour {
public:
  bool iosDestroy = false, androidDestroy = false;

  void created() override;
  static void describe(Description& d);
};

/// For buttons and animations.
class DestroyTargetScript : public OrvithMonoBehaviour {
public:
  Ref<GameObject> target;

  void destroyTarget() { target->destroy(); }
  static void describe(Description& d);
};

/// Destroys the target when the player owns the item.
class ItemExistsDestroy : public Component {
public:
  Ref<GameObject> target;
  std::string itemClassName;

  void created() override;
  static void describe(Description& d);
};

/// Instantiates templates each time its object is activated, replacing the previous instances.
class OnEnableInstancePrefabScript : public Component {
public:
  Ref<GameObject> createPosition, prefab;
  /// Ticks until each copy.
  std::vector<int> createStartWaits;
  std::vector<Ref<GameObject>> createdPrefabs;

  void create();
  void activated() override;
  static void describe(Description& d);
};

/// Activates or deactivates all descendants at the start, and again after a delay.
class ChildrenActivityScript : public OrvithMonoBehaviour {
public:
  std::vector<Ref<GameObject>> children;
  int activityBufTime = 0, activityBufTimeCnt = 0;  // frames at 60 a second
  bool startActivityFlg = false, endActivityFlg = false, endFlg = false;

  void started() override;
  void frame() override;
  static void describe(Description& d);

private:
  void switchChildren(bool isActive);
};

/// Holds references to templates.
class PrefabsScript : public Component {
public:
  std::vector<Ref<GameObject>> prefabs;
  static void describe(Description& d) { d.field("prefabs", &PrefabsScript::prefabs); }
};
