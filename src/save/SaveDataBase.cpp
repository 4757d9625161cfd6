/*
 * Holds one store in memory and keeps it as a JSON file with two parallel lists, keys and values.
 * Setters, `Remove` and `Clear` change the memory only; `Save` writes at once, or puts the store
 * in a queue while `SaveTogether` runs. `write` gathers the changed files through `addChange` and
 * hands them over together. Content that can't be parsed leaves the store empty and marked as
 * damaged, and the old file is copied aside before it is replaced. Other errors of loading and
 * writing end in `fail`.
 */
#include "save/SaveDataBase.h"

#include <fcntl.h>
#include <unistd.h>

#include "engine/Log.h"
#include "engine/Numbers.h"
#include "engine/Resources.h"
#include "engine/device/DataFolder.h"
#include "save/SaveHooks.h"

namespace fs = std::filesystem;
using nlohmann::json;
using namespace engine;

namespace {

constexpr std::string_view byteOrderMark = "\xEF\xBB\xBF";

void checkKey(const std::string& key) {
  if (key.empty()) throw std::invalid_argument("invalid key!!");
}

/// Tells the player, then raises the error as `SaveException`.
[[noreturn]] void fail(const std::exception& error, const std::string& message) {
  log::error("save file: {}", error.what());
  // This text is the one that `checkFolder` throws; the two must stay the same for the right popup
  // to appear.
  saveHooks.restartPopup(std::string(error.what()) == "SDCard"
                             ? "データ保存場所の変更を検知しました\n安全のためアプリの再起動をお願いします"
                             : message + "\n安全のためアプリの再起動をお願いします");
  throw SaveException(error.what());
}

/// Keeps what could not be read, for whoever wants to rescue it.
void setAside(const fs::path& file) {
  fs::path other = file;
  other += ".damaged";
  // Looks for a free name, so earlier copies stay: ".damaged", then ".damaged2", ".damaged3".
  for (int i = 2; fs::exists(other); i++) {
    other = file;
    other += ".damaged" + std::to_string(i);
  }
  writePrivateFile(other, resources::read(file));
  log::error("{} could not be read and is kept as {}", file.filename().string(), other.filename().string());
}

}  // namespace

SaveDataBase::SaveDataBase(fs::path folder, std::string fileName)
    : folder_(std::move(folder)), fileName_(std::move(fileName)) {
  Load();
}

void SaveDataBase::checkFolder() {
  const std::string now = DataFolder::path().string();
  // The first check records the data folder; a later one that finds another path stops the load or
  // the write.
  if (folderCheck_.empty()) folderCheck_ = now;
  if (now != folderCheck_) throw std::runtime_error("SDCard");
}

void SaveDataBase::Load() {
  try {
    checkFolder();
    read();
  } catch (const std::exception& error) {
    fail(error, "セーブデータが読み込めませんでした(´・ω・｀)");
  }
}

void SaveDataBase::read() {
  if (!fs::exists(file())) {
    // A missing file is normal for a new store. Once it has been read, its loss is an error, so
    // that the store isn't quietly taken as empty.
    if (fileExisted_) throw std::runtime_error("file deleted");
    Clear();
    return;
  }
  fileExisted_ = true;
  // An error raised here reaches `Load` and its popup; only errors in the content below mark the
  // store as damaged.
  const std::string text = resources::read(file());
  Clear();
  try {
    const json content = json::parse(text);  // skips the byte order mark
    const auto keys = content.value("keys", std::vector<std::string>());
    const auto values = content.value("values", std::vector<std::string>());
    // Entries without a partner are dropped: three keys and two values give two pairs.
    for (size_t i = 0; i < std::min(keys.size(), values.size()); i++) {
      if (!values_.emplace(keys[i], values[i]).second) throw std::invalid_argument("a key stands twice: " + keys[i]);
      keys_.push_back(keys[i]);
    }
  } catch (const std::exception& error) {
    log::error("save file {} starts empty: {}", fileName_, error.what());
    // Also drops the pairs read before the error, so a store is never half filled.
    Clear();
    isDamaged_ = true;
  }
}

/// The stores that are saved meanwhile, in that order; null outside `SaveTogether`.
static std::vector<SaveDataBase*>* waiting = nullptr;

// In a joint save a store is queued once, at the place of its first call; its content is taken
// only when the queue is written.
void SaveDataBase::Save() {
  if (!waiting)
    write({this});
  else if (std::ranges::find(*waiting, this) == waiting->end())
    waiting->push_back(this);
}

void SaveDataBase::SaveTogether(const std::function<void()>& changes) {
  // An inner call just joins the outer one, which does the writing.
  if (waiting) return changes();
  std::vector<SaveDataBase*> stores;
  waiting = &stores;
  std::exception_ptr failure;
  try {
    changes();
  } catch (...) {
    // Held back so that the changes made before the error are still written; it is raised again
    // after that.
    failure = std::current_exception();
  }
  // Must come before `write`, which may throw: `waiting` would otherwise point to a local that is
  // gone.
  waiting = nullptr;
  write(stores);
  if (failure) std::rethrow_exception(failure);
}

void SaveDataBase::write(const std::vector<SaveDataBase*>& stores) {
  std::vector<PrivateFile> files;
  try {
    try {
      // If the second of three stores fails here, the first is still written, the third is not,
      // and the error goes on to `fail`.
      for (SaveDataBase* store : stores) store->addChange(files);
    } catch (const std::exception&) {
      writePrivateFiles(files);  // the stores before it
      throw;
    }
    writePrivateFiles(files);
  } catch (const std::exception& error) {
    fail(error, "セーブデータを書き込めませんでした(´・ω・｀)");
  }
}

void SaveDataBase::addChange(std::vector<PrivateFile>& files) {
  checkFolder();
  const bool exists = fs::exists(file());
  // The rename would also replace a file that may not be written.
  if (exists) {
    // Opened only to learn whether writing is allowed; nothing is truncated.
    const int target = open(file().c_str(), O_WRONLY | O_CLOEXEC);
    if (target < 0) throw std::system_error(errno, std::generic_category(), file().filename().string());
    close(target);
  }
  std::vector<std::string> values;
  // `keys_` gives the order in the file. Each of its keys must be in `values_`, or `at` throws.
  for (const std::string& key : keys_) values.push_back(values_.at(key));
  std::string text =
      std::string(byteOrderMark) + "{\"keys\":" + json(keys_).dump() + ",\"values\":" + json(values).dump() + "}\n";
  // An unchanged store costs no write.
  if (exists && text == resources::read(file())) return;
  // The copy must be made while the old file is still in place. The mark is then cleared, so later
  // saves make no further copy.
  if (isDamaged_) setAside(file());
  isDamaged_ = false;
  files.push_back({file(), std::move(text)});
}

void SaveDataBase::dropDamaged(const std::vector<std::string>& keys) {
  for (const std::string& key : keys) {
    values_.erase(key);
    std::erase(keys_, key);
  }
  // Nothing failed to parse here, but the mark makes `addChange` keep the file that still holds
  // the dropped entries.
  isDamaged_ = true;
  Save();
}

void SaveDataBase::SetString(const std::string& key, const std::string& value) {
  checkKey(key);
  // A known key keeps its place in the file; a new one goes to the end.
  const auto [place, isNew] = values_.insert_or_assign(key, value);
  if (isNew) keys_.push_back(key);
}

std::optional<std::string> SaveDataBase::GetJsonString(const std::string& key) const {
  checkKey(key);
  const auto found = values_.find(key);
  if (found == values_.end()) return {};
  return found->second;
}

std::string SaveDataBase::GetString(const std::string& key, const std::string& _default) const {
  return GetJsonString(key).value_or(_default);
}

void SaveDataBase::SetInt(const std::string& key, int value) { SetString(key, std::to_string(value)); }
void SaveDataBase::SetFloat(const std::string& key, float value) { SetString(key, numbers::text(value)); }

int SaveDataBase::GetInt(const std::string& key, int _default) const {
  const auto text = GetJsonString(key);
  // The default stands in for a missing key only; a stored text that is no number gives 0.
  return text ? numbers::readInt(*text).value_or(0) : _default;
}

float SaveDataBase::GetFloat(const std::string& key, float _default) const {
  const auto text = GetJsonString(key);
  return text ? numbers::readFloat(*text).value_or(0) : _default;
}

void SaveDataBase::Remove(const std::string& key) {
  checkKey(key);
  // Both containers must lose the key together, since saving looks up each listed key.
  if (values_.erase(key)) std::erase(keys_, key);
}

void SaveDataBase::Clear() {
  keys_.clear();
  values_.clear();
}
