#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace service {

/// The fields of a post. None is decoded before its length is known to be right.
class RequestForm {
public:
  using Fields = std::map<std::string, std::string>;
  /// The most bytes of each field that may be longer than others.
  using LongFields = std::map<std::string, size_t>;

  /// Raises BadRequest for more fields than any request has. The body must outlive the form.
  explicit RequestForm(std::string_view body);
  /// Empty when it is missing.
  std::string text(std::string_view name) const;
  /// Names and titles among them become short lines, since others see them in lists.
  Fields fields(const LongFields& longFields) const;

  /// In bytes, with room for a text of which each byte is escaped.
  static size_t largestBody(const LongFields& longFields);

private:
  std::vector<std::pair<std::string_view, std::string_view>> raw_;
};

}  // namespace service
