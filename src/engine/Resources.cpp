/*
 * Finds assets by name in maps built from the directory tree: the first request for a folder walks
 * it below root(), and later ones use the kept map until refresh() drops it. Keys and requested
 * names both pass through plain(), so that two spellings of one text meet. The maps are shared
 * between threads, so the public functions that touch them hold the mutex.
 */
#include "engine/Resources.h"

#include <utf8proc.h>

#include <cstdlib>
#include <fstream>
#include <map>
#include <mutex>
#include <sstream>

#include "engine/Log.h"

namespace fs = std::filesystem;

namespace engine::resources {
namespace {

using Folder = std::map<std::string, fs::path, std::less<>>;
std::map<std::string, Folder, std::less<>> folders;
std::mutex mutex;  // sound files are looked up by the mixer's thread too

// The caller must hold the mutex, also while it uses the returned reference, which refresh() would
// invalidate. A folder that can't be opened is kept as an empty map.
const Folder& folder(std::string_view name) {
  const auto known = folders.find(name);
  if (known != folders.end()) return known->second;
  Folder& found = folders[std::string(name)];
  std::error_code none;
  const fs::path top = root() / name;
  for (fs::recursive_directory_iterator i(top, none), end; i != end; i.increment(none)) {
    if (!i->is_regular_file(none)) continue;
    const fs::path below = i->path().lexically_relative(top);
    // The file art/ui/button.png gets the name ui/button in the folder art. Of two files that
    // differ only in their ending, the one met first stays, as emplace doesn't overwrite.
    found.emplace(plain((below.parent_path() / below.stem()).generic_string()), i->path());
  }
  return found;
}

}  // namespace

std::string plain(std::string_view name) {
  if (std::all_of(name.begin(), name.end(), [](char c) { return uint8_t(c) < 0x80; })) return std::string(name);
  utf8proc_uint8_t* composed = nullptr;
  const auto length =
      utf8proc_map(reinterpret_cast<const utf8proc_uint8_t*>(name.data()), utf8proc_ssize_t(name.size()), &composed,
                   utf8proc_option_t(UTF8PROC_STABLE | UTF8PROC_COMPOSE));
  // Text that isn't valid UTF-8 has no composed form and is compared as it is.
  if (length < 0) return std::string(name);
  std::string result(reinterpret_cast<char*>(composed), size_t(length));
  std::free(composed);
  return result;
}

std::optional<fs::path> file(std::string_view in, std::string_view name) {
  std::lock_guard lock(mutex);
  const Folder& files = folder(in);
  const auto found = files.find(plain(name));
  if (found == files.end()) return {};
  return found->second;
}

std::vector<std::string> names(std::string_view in) {
  std::lock_guard lock(mutex);
  std::vector<std::string> result;
  for (const auto& [name, path] : folder(in)) result.push_back(name);
  return result;
}

const fs::path& root() {
  static const fs::path found = [] {
    // Climbs from the program's own folder. The result is kept for the whole run, so refresh()
    // doesn't change it.
    std::error_code none;
    for (fs::path at = fs::read_symlink("/proc/self/exe", none).parent_path(); at.has_relative_path();
         at = at.parent_path())
      if (fs::is_directory(at / "assets", none)) return at / "assets";
    log::error("the folder assets is missing");
    return fs::path("assets");
  }();
  return found;
}

void refresh() {
  std::lock_guard lock(mutex);
  folders.clear();
}

std::string read(const fs::path& path) {
  std::ifstream in(path, std::ios::binary);
  if (!in) throw std::runtime_error("can't read " + path.string());
  std::ostringstream text;
  text << in.rdbuf();
  return text.str();
}

}  // namespace engine::resources
