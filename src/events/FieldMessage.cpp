/*
 * Finds the portrait and the speaker's name for one line of a talk, both from the path of its
 * sheet.
 */
#include "events/FieldMessage.h"

#include "engine/Picture.h"
#include "engine/Resources.h"
#include "engine/Strings.h"

FieldMessage::FieldMessage(std::string imgPath, int spriteIndex, std::optional<std::string> text,
                           std::function<void()> act)
    : imgPath(std::move(imgPath)), spriteIndex(spriteIndex), text(std::move(text)), act(std::move(act)) {
  updateSprite();
}

void FieldMessage::updateSprite() {
  if (imgPath.empty()) return;
  // Stored back, so that speaker() cuts the name from the same plain path that the sprite is
  // loaded by.
  imgPath = resources::plain(imgPath);
  // A missing picture comes as a stand-in of one frame.
  const bool isMissing = sprites::all(imgPath).size() == 1 && !pictures::load(imgPath);
  sprite = isMissing ? Sprite() : sprites::get(imgPath, spriteIndex);
}

std::string FieldMessage::speaker() const {
  if (!name.empty()) return name;
  // Without a slash rfind() gives npos, and npos + 1 wraps to 0, so the whole path is kept.
  return engine::text::replaced(imgPath.substr(imgPath.rfind('/') + 1), "チップ", "");
}
