#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/net/Http.h"

class CharaBase;

/// The dex's two lists of creature classes.
namespace ZukanFunc {

/// The creatures that were met, and those that were beaten.
inline constexpr const char* KEY_FOUND_CHARAS = "FoundCharas";
inline constexpr const char* KEY_COLLECTED_CHARAS = "CollectedCharas";

/// Adds a creature to a list and reports the new counts; false when it is there already.
bool write(const CharaBase& chara, const std::string& key);
bool exists(const CharaBase& chara, const std::string& key);
/// New creatures of level 1, in stored order. Names that the catalogue lacks are skipped.
std::vector<std::shared_ptr<CharaBase>> getList(const std::string& key);
int64_t getNum(const std::string& key);
std::string getAllStr(const std::string& key, int saveGroup);
/// An empty text changes nothing.
void writeAll(const std::string& data, const std::string& key);
void clear();

/// Posts the counts for the dex ranking. Without callbacks a failure is ignored: the next new entry sends them again.
using Callback = std::function<void(const std::string& text)>;
void updateZukanData(Callback successAction = {}, engine::Http::Failure errorAction = {});

}  // namespace ZukanFunc
