#pragma once

#include <bit>
#include <cstdint>
#include <cstring>
#include <map>
#include <stdexcept>
#include <string>
#include <variant>
#include <vector>

#include "engine/net/Fields.h"

namespace engine {

/// Thrown by a packet or a list that doesn't hold what is read from it.
struct BrokenPacket : std::runtime_error {
  using std::runtime_error::runtime_error;
};

/// Plain data as bytes: numbers, texts, lists, maps, variants and records with FIELDS.
class PacketWriter {
public:
  std::string bytes;

  template <class T>
  void write(const T& value) {
    if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T>) {
      static_assert(std::endian::native == std::endian::little);
      bytes.append(reinterpret_cast<const char*>(&value), sizeof value);
    } else {
      std::apply([this](const auto&... field) { (write(field), ...); }, value.fields());
    }
  }
  void write(const std::string& text) {
    write(uint32_t(text.size()));
    bytes += text;
  }
  template <class T>
  void write(const std::vector<T>& list) {
    write(uint32_t(list.size()));
    for (const T& one : list) write(one);
  }
  template <class K, class T>
  void write(const std::map<K, T>& map) {
    write(uint32_t(map.size()));
    for (const auto& [key, value] : map) write(key), write(value);
  }
  template <class... T>
  void write(const std::variant<T...>& value) {
    write(uint8_t(value.index()));
    std::visit([this](const auto& one) { write(one); }, value);
  }
};

/// Reads what PacketWriter wrote. The bytes come from others, so every length is checked.
class PacketReader {
public:
  explicit PacketReader(std::string_view bytes) : left_(bytes) {}

  template <class T>
  void read(T& value) {
    if constexpr (std::is_same_v<T, bool>) {
      value = *take(1).data() != 0;
    } else if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T>) {
      std::memcpy(&value, take(sizeof value).data(), sizeof value);
    } else {
      std::apply([this](auto&... field) { (read(field), ...); }, value.fields());
    }
  }
  void read(std::string& text) { text = take(length()); }
  template <class T>
  void read(std::vector<T>& list) {
    list.clear();
    for (uint32_t left = length(); left > 0; left--) read(list.emplace_back());
  }
  template <class K, class T>
  void read(std::map<K, T>& map) {
    map.clear();
    for (uint32_t left = length(); left > 0; left--) {
      K key;
      read(key);
      read(map[std::move(key)]);
    }
  }
  template <class... T>
  void read(std::variant<T...>& value) {
    uint8_t index = 0, i = 0;
    read(index);
    if (index >= sizeof...(T)) throw BrokenPacket("unknown type of value");
    ((i++ == index ? (value = T(), read(std::get<T>(value))) : void()), ...);
  }

private:
  std::string_view take(size_t count) {
    if (count > left_.size()) throw BrokenPacket("packet too short");
    const auto taken = left_.substr(0, count);
    left_.remove_prefix(count);
    return taken;
  }
  /// Of a text or list; each element takes at least one byte.
  uint32_t length() {
    uint32_t count = 0;
    read(count);
    if (count > left_.size()) throw BrokenPacket("packet too short");
    return count;
  }
  std::string_view left_;
};

/// Typed values in an order that both sides know.
class ValueList {
public:
  using Value = std::variant<bool, int32_t, int64_t, float, std::string>;

  template <class... T>
  void write(const T&... values) {
    (values_.emplace_back(values), ...);
  }
  /// The next values. Throws when one is missing or of another type; those before it have been read.
  template <class... T>
  void read(T&... values) {
    (readOne(values), ...);
  }
  bool hasMore() const { return next_ < values_.size(); }

  FIELDS(values_)

private:
  template <class T>
  void readOne(T& value) {
    const T* found = hasMore() ? std::get_if<T>(&values_[next_]) : nullptr;
    if (!found) throw BrokenPacket(hasMore() ? "value of another type" : "too few values");
    value = *found;
    next_++;
  }
  std::vector<Value> values_;
  size_t next_ = 0;
};

}  // namespace engine
