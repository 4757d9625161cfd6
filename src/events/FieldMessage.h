#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/Engine.h"
#include "engine/draw/Sprite.h"

/// One line of a talk: a page of the message window.
struct FieldMessage {
  /// Fires once, when the talk may go on.
  using Subject = std::shared_ptr<Signal<>>;

  FieldMessage(std::string imgPath, int spriteIndex, std::optional<std::string> text, std::function<void()> act = {});

  /// The speaker's sheet; empty for narration.
  std::string imgPath;
  int spriteIndex = 0;
  Sprite sprite;
  /// Without one, the text of the line before stays.
  std::optional<std::string> text;
  /// These run when the line is put up. Taps do nothing until the subject has fired.
  std::function<void()> act;
  std::function<Subject()> subjectAct;

  /// A missing sheet or frame is logged and gives no portrait.
  void updateSprite();
  /// On the name plate; without one it is read off the sheet.
  std::string name;
  /// "しぃ" for "CharaChip/しぃチップ".
  std::string speaker() const;
};

/// One of the talks from which an event draws.
struct FieldRandamMessage {
  std::vector<FieldMessage> messages;
  void addFieldMessage(FieldMessage line) { messages.push_back(std::move(line)); }
};
