/*
 * Reveals a message piece by piece and signals when all of it is visible. setText() only prepares
 * the state; the next frame() clears the display through initText() and then lets writeText() add
 * pieces. Once displayLen reaches textLen, the arrow appears and writeComplete opens the way for
 * tapNext().
 */
#include "core/behaviours/TextWriteScript.h"

#include <algorithm>

#include "core/CommonFunc.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"

static const Register<TextWriteScript> registered;

void TextWriteScript::setText(const std::string& newText) {
  text = engine::text::replaced(newText, "[改行]", "\n");
  textSplit = CommonFunc::splitStrPositive(text);
  textLen = int(textSplit.size());
  writeComplete = false;
  writeCnt = 0;
  initFlg = true;
  if (okuriYajirushiBox) okuriYajirushiBox->setActive(false);
}

void TextWriteScript::begin() {
  // No index equals -1, so the first random pick can be any message.
  randomBeforeIndex = -1;
  if (randomMessages.empty()) return;
  const int index = randomStartIndexIsRandom ? random::range(0, int(randomMessages.size())) : randomStartIndex;
  setText(randomMessages.at(size_t(index)));
}

void TextWriteScript::init(const std::vector<std::string>& messages) {
  randomMessages = messages;
  begin();
  initText();
}

void TextWriteScript::initText() {
  if (!initFlg) return;
  show("");
  displayLen = 0;
  initFlg = false;
}

void TextWriteScript::show(const std::string& written) {
  displayText = written;
  messageText->text = keepsLayout ? text : written;
  // The complete text gets -1 instead of a count.
  if (keepsLayout) messageText->shownUnits = written == text ? -1 : engine::text::length(written);
}

void TextWriteScript::writeText() {
  // Reached one frame after the last piece was added, or on the first frame for an empty text.
  if (displayLen == textLen) {
    if (okuriYajirushiBox) okuriYajirushiBox->setActive(true);
    writeComplete = true;
    return;
  }
  // With writeSpd 2, pieces appear at counts 0, 2 and 4, the first without delay. The lower bound
  // of 1 prevents a modulo by zero.
  if (writeCnt % std::max(writeSpd, 1) == 0) {
    show(displayText + textSplit.at(size_t(displayLen)));
    displayLen++;
  }
  writeCnt++;
}

void TextWriteScript::tapNext(const std::string& nextMessage) {
  if (writeComplete) setText(nextMessage);
}

void TextWriteScript::tapNextForRandom() {
  const int count = int(randomMessages.size());
  // With a single message the loop below could never find a different index.
  if (count < 2) return;
  int index = randomBeforeIndex;
  while (index == randomBeforeIndex) index = random::range(0, count);
  randomBeforeIndex = index;
  tapNext(randomMessages.at(size_t(index)));
}

void TextWriteScript::textAllDisplay() {
  show(text);
  displayLen = textLen;
  // A clear still pending from setText() would wipe the text again on the next frame. The arrow
  // and writeComplete follow in the next writeText().
  initFlg = false;
}

void TextWriteScript::started() {
  writeSpd = CommonFunc::castTime(writeSpd == 0 ? 2 : writeSpd);
  begin();
}

void TextWriteScript::frame() {
  initText();
  writeText();
}

void TextWriteScript::describe(Description& d) {
  d.field("messageText", &TextWriteScript::messageText);
  d.field("writeSpd", &TextWriteScript::writeSpd);
  d.field("okuriYajirushiBox", &TextWriteScript::okuriYajirushiBox);
  d.field("randomMessages", &TextWriteScript::randomMessages);
  d.field("randomStartIndex", &TextWriteScript::randomStartIndex);
  d.field("randomStartIndexIsRandom", &TextWriteScript::randomStartIndexIsRandom);
  d.operation("tapNextForRandom", &TextWriteScript::tapNextForRandom);
  d.operation("textAllDisplay", &TextWriteScript::textAllDisplay);
}
