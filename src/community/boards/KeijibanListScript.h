#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "core/look/Look.h"

/// The practice threads, by which thread power grows: in the popup "Keijiban/KeijibanPopup" and the scene "Keijiban".
class KeijibanListScript : public OrvithMonoBehaviour {
public:
  /// Empty in the scene.
  Ref<GameObject> keijibanPopup;

  void reloadList();
  void pushModoruButton();

  void started() override;

private:
  void init();
};

/// A label that shows the thread power.
class KeijibanSureRyokuScript : public OrvithMonoBehaviour {
public:
  static void build(look::Parent parent, const std::string& name, look::Area area, Align align);

  void updateSureryokuText();
  void started() override { updateSureryokuText(); }
};
