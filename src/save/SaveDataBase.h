#pragma once

#include <filesystem>
#include <functional>
#include <nlohmann/json.hpp>
#include <optional>
#include <stdexcept>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/device/DataFolder.h"
#include "save/SaveException.h"

/// One save file, held in memory. Only `Load` takes over what is on the disk, and only `Save` writes it.
class SaveDataBase {
public:
  /// Reads the file at once.
  SaveDataBase(std::filesystem::path folder, std::string fileName);

  void Load();
  /// Writes the whole file, unless it already has this content.
  void Save();
  /// Runs the changes, then writes the stores in the order in which they were first saved, much faster than one by one.
  static void SaveTogether(const std::function<void()>& changes);

  void SetString(const std::string& key, const std::string& value);
  std::string GetString(const std::string& key, const std::string& _default) const;
  std::optional<std::string> GetJsonString(const std::string& key) const;
  void SetInt(const std::string& key, int value);
  int GetInt(const std::string& key, int _default) const;
  void SetFloat(const std::string& key, float value);
  float GetFloat(const std::string& key, float _default) const;

  template <class T>
  void SetClass(const std::string& key, const T& obj) {
    SetString(key, nlohmann::json(obj).dump());
  }
  template <class T>
  T GetClass(const std::string& key, const T& _default) const {
    const auto text = GetJsonString(key);
    return text ? nlohmann::json::parse(*text).get<T>() : _default;
  }
  template <class T>
  void SetList(const std::string& key, const std::vector<T>& list) {
    SetClass(key, nlohmann::json{{"target", list}});
  }
  template <class T>
  std::vector<T> GetList(const std::string& key, const std::vector<T>& _default) const {
    const auto text = GetJsonString(key);
    return text ? nlohmann::json::parse(*text).at("target").get<std::vector<T>>() : _default;
  }

  /// The file was there, but was empty or not JSON of the right form.
  bool isDamaged() const { return isDamaged_; }
  /// Keeps a copy of the file for whoever wants to rescue it, then writes it anew without these keys.
  void dropDamaged(const std::vector<std::string>& keys);

  void Remove(const std::string& key);
  void Clear();
  bool ContainsKey(const std::string& key) const { return values_.contains(key); }
  /// In the order in which they came.
  const std::vector<std::string>& Keys() const { return keys_; }

private:
  std::filesystem::path file() const { return folder_ / fileName_; }
  /// A store belongs to the data folder that it was loaded from.
  void checkFolder();
  void read();
  static void write(const std::vector<SaveDataBase*>& stores);
  /// Adds the file, unless the disk has this content already.
  void addChange(std::vector<engine::PrivateFile>& files);

  std::filesystem::path folder_;
  std::string fileName_;
  std::vector<std::string> keys_;
  std::unordered_map<std::string, std::string> values_;
  std::string folderCheck_;
  bool fileExisted_ = false;
  bool isDamaged_ = false;  // what is on the disk could not be read
};
