#pragma once

#include <memory>

#include "engine/Engine.h"
#include "engine/draw/Sprite.h"
#include "save/SaveManager.h"

class FieldControl;
class FieldNpcScript;

/// What the layers below `events` know of a field event; `FieldEventBase` is the whole of it. Always held by a shared
/// pointer.
class FieldEvent : public EventFlag, public std::enable_shared_from_this<FieldEvent> {
public:
  virtual ~FieldEvent() = default;

  /// Whoever starts the event sets it first.
  Ref<FieldControl> fieldControl;
  /// Its characters are removed: at once when this is set on construction, otherwise when the event ends.
  bool destory = false;
  /// Shown in place of the character's own picture.
  Sprite replaceSprite;

  /// For content that depends on the player; the creator calls it after setting `fieldControl`.
  virtual void ManualConstractor() {}
  virtual void exec(FieldNpcScript& fns) = 0;
  virtual void exec() = 0;
  /// Starts the next step, or gives control back to the player.
  virtual void end() = 0;
  /// Loads the flag `flgCode` of `saveGroup` into `isFlg`.
  virtual void loadEventFlg() = 0;
};
