#pragma once

#include <string>
#include <vector>

#include "engine/Engine.h"
#include "engine/draw/Text.h"

/// Writes a message one character after the other, then shows an arrow.
class TextWriteScript : public Component {
public:
  Ref<Text> messageText;
  std::string text;
  std::vector<std::string> textSplit;  // its characters
  int textLen = 0, displayLen = 0;
  std::string displayText;
  /// Frames for a character, at 60 a second; 0: 2.
  int writeSpd = 0;
  int writeCnt = 0;
  bool initFlg = false, writeComplete = false;
  Ref<GameObject> okuriYajirushiBox;  // the arrow
  /// The whole text is laid out at once and uncovered, so that no word jumps to the next row while it is written.
  bool keepsLayout = false;

  std::vector<std::string> randomMessages;
  int randomStartIndex = 0;
  bool randomStartIndexIsRandom = false;
  int randomBeforeIndex = 0;

  /// "[改行]" in it breaks the line.
  void setText(const std::string& newText);
  void init(const std::vector<std::string>& messages);
  void initText();
  void writeText();
  // These do nothing while it writes.
  void tapNext(const std::string& nextMessage);
  void tapNextForRandom();
  bool clickFrameCheck() const { return writeComplete; }
  void textAllDisplay();

  void started() override;
  void frame() override;
  static void describe(Description& d);

private:
  void begin();
  void show(const std::string& written);
};
