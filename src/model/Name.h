/*
 * A string view that can only refer to literals or interned texts, so it never outlives its
 * characters.
 */
#pragma once

#include <concepts>
#include <string>
#include <string_view>

/// An interned text of the catalogues: cheap to copy, never freed.
class Name : public std::string_view {
public:
  constexpr Name() = default;
  // `N` includes the closing zero: "abc" has an `N` of 4 and a length of 3.
  template <size_t N>
  consteval Name(const char (&literal)[N]) : std::string_view(literal, N - 1) {}
  // Explicit, because each new text stays in memory for good.
  explicit Name(const std::string& text) : std::string_view(kept(text)) {}

  operator std::string() const { return std::string(data(), size()); }
  template <std::convertible_to<std::string_view> T>
  friend std::string operator+(Name a, const T& b) {
    return std::string(a).append(std::string_view(b));
  }
  // Excludes `Name` on the left, since adding two names would otherwise match both operators.
  template <std::convertible_to<std::string_view> T>
    requires(!std::same_as<T, Name>)
  friend std::string operator+(const T& a, Name b) {
    return std::string(a).append(b);
  }

private:
  static std::string_view kept(const std::string& text);
};
