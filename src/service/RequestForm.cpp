/*
 * Splits a form-encoded request body into names and values and decodes them on demand. The
 * constructor only cuts the body into views; each lookup then decodes what it needs, with a limit
 * on every length. Reading all fields at once also shortens the labels that others see. Whatever
 * exceeds a limit ends in BadRequest.
 */
#include "service/RequestForm.h"

#include <charconv>

#include "engine/Strings.h"
#include "service/Endpoint.h"

namespace service {
namespace {

constexpr size_t mostFields = 50, longestName = 50, longestField = 16 << 10, ordinaryBody = 64 << 10;
constexpr size_t escapedByte = 3;  // "%E3"

/// "+" is a space.
std::string decoded(std::string_view text, size_t longest) {
  std::string result;
  // A decoded byte takes at most three characters, so a longer text can't fit and is refused
  // before the loop. With a limit of 50, 151 characters fail here, while 150 plain letters fail
  // only at the check below.
  if (text.size() > longest * escapedByte) throw BadRequest("a field is too long");
  for (size_t i = 0; i < text.size(); i++) {
    unsigned byte = 0;
    if (text[i] == '+') {
      result += ' ';
    } else if (text[i] == '%' && i + 2 < text.size() &&
               std::from_chars(&text[i + 1], &text[i + 1] + 2, byte, 16).ptr == &text[i + 1] + 2) {
      result += char(byte);
      i += 2;
    } else {
      // A percent sign without two hex digits after it stays as it is.
      result += text[i];
    }
  }
  if (result.size() > longest) throw BadRequest("a field is too long");
  return result;
}

/// An endless one would hold up everyone who opens the list.
void shortenLabels(RequestForm::Fields& fields) {
  constexpr int name = 30, title = 100;
  constexpr std::pair<const char*, int> labels[] = {{"player_name", name},  {"platform", name},
                                                    {"app_ver", name},      {"title", title},
                                                    {"member_name", title}, {"stage_name", title}};
  for (const auto& [field, longest] : labels) {
    const auto found = fields.find(field);
    if (found == fields.end()) continue;
    std::string& text = found->second;
    if (!engine::text::isUtf8(text)) throw BadRequest(std::string(field) + " is no text");
    text = engine::text::first(engine::text::oneLine(text), longest);
    // A title may be blank.
    if (field == std::string_view("player_name")) text = engine::text::trimmed(text);
  }
}

}  // namespace

RequestForm::RequestForm(std::string_view body) {
  while (!body.empty()) {
    const auto field = body.substr(0, body.find('&'));
    // The last field has no "&" behind it, so the step must end with the body.
    body.remove_prefix(std::min(field.size() + 1, body.size()));
    const auto equals = field.find('=');
    if (equals == std::string_view::npos) continue;
    if (raw_.size() == mostFields) throw BadRequest("too many fields");
    raw_.emplace_back(field.substr(0, equals), field.substr(equals + 1));
  }
}

std::string RequestForm::text(std::string_view name) const {
  // Compares with the name as it was sent, still escaped. Of duplicates the first counts, as in
  // fields().
  const auto found = std::ranges::find(raw_, name, [](const auto& field) { return field.first; });
  return found == raw_.end() ? "" : decoded(found->second, longestField);
}

RequestForm::Fields RequestForm::fields(const LongFields& longFields) const {
  Fields result;
  for (const auto& [rawName, value] : raw_) {
    const std::string name = decoded(rawName, longestName);
    const auto found = longFields.find(name);
    result.emplace(name, decoded(value, found == longFields.end() ? longestField : found->second));
  }
  shortenLabels(result);
  return result;
}

size_t RequestForm::largestBody(const LongFields& longFields) {
  size_t bytes = ordinaryBody;
  // The lists in saveLists add up to 900,000 bytes, which makes 2,700,000 escaped and 2,765,536 in
  // all.
  for (const auto& [name, longest] : longFields) bytes += longest * escapedByte;
  return bytes;
}

}  // namespace service
