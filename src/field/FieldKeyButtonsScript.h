#pragma once

#include <array>

#include "core/OrvithMonoBehaviour.h"
#include "engine/ui/Button.h"

class FieldControl;

/// The cross keys with their two zoom buttons: "FieldCommon/KeyButtons".
class FieldKeyButtonsScript : public OrvithMonoBehaviour {
public:
  enum Pushing {
    PUSHING_NON,
    PUSHING_UP,
    PUSHING_RIGHT,
    PUSHING_DOWN,
    PUSHING_LEFT,
    PUSHING_KAKUDAI,
    PUSHING_SYUKUSYOU
  };
  static void build(GameObject& root);

  Ref<FieldControl> fc;
  Ref<GameObject> jujiButtons, scaleButtons;
  Pushing pushing = PUSHING_NON;

  /// Switches the opposite button off meanwhile.
  void push(Pushing button);
  void release(Pushing button);
  /// Ends every press.
  void releaseCommon();

  void created() override;
  void frame() override;

private:
  void bind(Pushing which, const Ref<Button>& button);
  std::array<Ref<Button>, 7> buttons_;  // by `Pushing`
};
