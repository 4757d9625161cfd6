#include "engine/device/DataFolder.h"

#include <fcntl.h>
#include <pwd.h>
#include <sys/stat.h>
#include <unistd.h>

#include "engine/Resources.h"

namespace fs = std::filesystem;

namespace engine {
namespace {

fs::path chosen;

void makePrivate(const fs::path& folder) {
  if (folder.empty() || fs::is_directory(folder)) return;
  makePrivate(folder.parent_path());
  if (mkdir(folder.c_str(), 0700) != 0 && errno != EEXIST)
    throw std::runtime_error(fmt::format("can't make the folder {}: {}", folder.string(), std::strerror(errno)));
}

}  // namespace

fs::path userFolder(const char* variable, const char* otherwise) {
  if (productFolder.empty()) throw std::logic_error("the program hasn't set its productFolder");
  // Relative paths are ignored.
  if (const char* set = std::getenv(variable); set && *set == '/') return set / productFolder;
  const char* home = std::getenv("HOME");
  if (!home || !*home) {
    const passwd* user = getpwuid(getuid());
    home = user ? user->pw_dir : "/";
  }
  return fs::path(home) / otherwise / productFolder;
}

fs::path DataFolder::path() {
  const fs::path folder = chosen.empty() ? userFolder("XDG_DATA_HOME", ".local/share") : chosen;
  makePrivate(folder);
  return folder;
}

void DataFolder::use(fs::path folder) { chosen = folder.empty() ? folder : fs::absolute(folder); }

std::optional<std::string> DataFolder::read(const std::string& name) {
  const fs::path file = path() / name;
  if (!fs::exists(file)) return {};
  return resources::read(file);
}

void DataFolder::write(const std::string& name, std::string_view text) { writePrivateFile(path() / name, text); }

void writePrivateFile(const fs::path& path, std::string_view text) {
  makePrivate(path.parent_path());
  const fs::path beside = path.string() + ".new";
  const auto fail = [&](int error) {
    unlink(beside.c_str());
    throw std::runtime_error(fmt::format("can't write {}: {}", path.string(), std::strerror(error)));
  };
  unlink(beside.c_str());  // a file left by a crash may have other permissions
  const int file = open(beside.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0600);
  if (file < 0) fail(errno);
  int error = 0;
  while (!text.empty() && !error) {
    const ssize_t written = ::write(file, text.data(), text.size());
    if (written >= 0)
      text.remove_prefix(size_t(written));
    else if (errno != EINTR)
      error = errno;
  }
  if (close(file) != 0 && !error) error = errno;
  if (!error && rename(beside.c_str(), path.c_str()) != 0) error = errno;
  if (error) fail(error);
}

}  // namespace engine
