/*
 * Cleans, cuts, splits and generates the strings that the game stores, sends or shows. Most
 * functions return a new string, while the two `Delete…` functions change their argument. The
 * splitting ones share `characters`, which keeps the bytes of a UTF-8 character together, and the
 * cleaning ones for chat, names and boards chain the smaller steps.
 */
#include "core/CommonFunc.h"
#include "engine/Strings.h"
#include "engine/device/Secure.h"

namespace CommonFunc {
namespace {

struct Replacement {
  const char *from, *to;
};

// Both directions of the conversion use this table, so each character on either side may stand in
// one row only.
constexpr Replacement escapes[] = {{",", "繭"}, {"/", "嬴"}, {"_", "璽"}, {">", "逓"},
                                   {"<", "澳"}, {"|", "灣"}, {"^", "藏"}};

// The rows run in turn, each on the result of the one before. An empty replacement deletes the
// match.
constexpr Replacement ngWords[] = {
    {"殺す", "幸せにする"},           {"死ね", "寧ろ生きろ"},     {"死んで", "僕が死にます"},
    {"自殺", "美味しいもの食べたい"}, {"暴言テスト", "たびたび"}, {"\uFDFD", ""},
};

void replace(std::string& s, const char* from, const char* to) { s = text::replaced(s, from, to); }

std::vector<std::string> characters(const std::string& s) {
  std::vector<std::string> all;
  for (const char c : s) {
    // UTF-8 continuation bytes have the form 10xxxxxx. "あ" is E3 81 82: E3 opens a piece, and the
    // other two join it.
    const bool begins = (c & 0xC0) != 0x80;
    if (begins || all.empty()) all.emplace_back();
    all.back() += c;
  }
  return all;
}

}  // namespace

std::string ConvertToDataBaseStr(const std::string& text) {
  std::string result = text;
  for (const auto& row : escapes) replace(result, row.from, row.to);
  return result;
}

std::string RecoverFromDataBaseStr(const std::string& text) {
  std::string result = text;
  for (const auto& row : escapes) replace(result, row.to, row.from);
  return result;
}

void DeleteTextLimitNum(std::string& text, int textLimitNum) {
  // A limit of -1 means no limit.
  if (textLimitNum != -1) text = engine::text::first(text, textLimitNum);
}

void DeleteDataBaseStr(std::string& text, int textLimitNum) {
  // The cut comes first, so the result can be shorter than the limit: "ab,cd" with 3 becomes "ab,"
  // and then "ab".
  DeleteTextLimitNum(text, textLimitNum);
  std::erase_if(text, [](char c) { return std::string_view(",/_><|").find(c) != std::string_view::npos; });
}

std::string clearNGWord(const std::string& s) {
  std::string result = s;
  for (const auto& row : ngWords) replace(result, row.from, row.to);
  return result;
}

std::string clearNewLine(const std::string& s) { return text::oneLine(s); }

std::string clearSpecialWord(const std::string& s) { return text::replaced(text::replaced(s, "<", "＜"), ">", "＞"); }

std::string clearWordForChat(const std::string& s) { return clearSpecialWord(clearNewLine(clearNGWord(s))); }
std::string clearWordForName(const std::string& s) { return clearSpecialWord(clearNewLine(s)); }
// Boards keep their line breaks, and names skip the word list.
std::string clearWordForKeijiban(const std::string& s) { return clearSpecialWord(clearNGWord(s)); }

// The length must not be negative, since the cast to `size_t` would make it huge.
std::string GenerateRandomStr(int length) { return secure::text(size_t(length), RANDOM_STR_CHARS); }
std::string GenerateRandomPasswordStr(int length) { return secure::text(size_t(length), RANDOM_PASSWORD_STR_CHARS); }

std::string GetSyouryakuString(const std::string& text, int textShowNum) {
  if (textShowNum < 0) log::error("a text can't be cut to {} characters", textShowNum);
  if (textShowNum < 0 || engine::text::length(text) <= textShowNum) return text;
  // The dots come on top of the limit: "abcde" with 3 gives "abc...".
  return engine::text::first(text, textShowNum) + "...";
}

std::vector<std::string> SubstringAtCount(const std::string& self, int count) {
  std::vector<std::string> pieces;
  int free = 0;
  for (const std::string& character : characters(self)) {
    const int length = text::length(character);
    // A character is never split: one that doesn't fit opens the next piece. "abcde" with a count
    // of 2 gives "ab", "cd" and "e"; an empty text gives no pieces.
    if (pieces.empty() || length > free) {
      pieces.emplace_back();
      free = count;
    }
    pieces.back() += character;
    free -= length;
  }
  return pieces;
}

std::vector<std::string> splitStrPositive(const std::string& targetStr) { return characters(targetStr); }

std::vector<std::string> splitStrNegative(const std::string& targetStr) {
  auto all = characters(targetStr);
  std::reverse(all.begin(), all.end());
  return all;
}

std::string createLoopString(int loopTime, const std::string& loopStr) {
  std::string result;
  for (int i = 0; i < loopTime; i++) result += loopStr;
  return result;
}

std::string ConvertEncoding(const std::string& src) {
  std::string result;
  for (const std::string& character : characters(src))
    result += character.size() == 1 ? character : std::string(size_t(text::length(character)), '?');
  return result;
}

}  // namespace CommonFunc
