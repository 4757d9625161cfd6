#pragma once

#include <string>
#include <string_view>
#include <vector>

/// Small operations on UTF-8 texts.
namespace engine::text {

/// Empty parts count; a text without the separator is one part.
std::vector<std::string> split(std::string_view text, char separator);
std::string join(const std::vector<std::string>& parts, std::string_view separator);
/// Without white space around it, of any kind: a Japanese keyboard types a full-width one.
std::string trimmed(std::string_view text);
/// In one line: without line breaks, tabs and all else that isn't drawn, so that texts which look alike are equal.
std::string oneLine(std::string_view text);
/// Joins the character before it, and isn't drawn.
bool isJoined(char32_t c);
/// ASCII letters only.
std::string lowerCase(std::string_view text);
std::string replaced(std::string_view text, std::string_view what, std::string_view with);

bool isUtf8(std::string_view text);

/// Length in UTF-16 units, by which the game counts.
int length(std::string_view text);
/// The first `units` UTF-16 units, never with half a character.
std::string first(std::string_view text, int units);
/// From a UTF-16 unit on; a character that begins before it is left out.
std::string from(std::string_view text, int unit);

}  // namespace engine::text
