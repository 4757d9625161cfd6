/*
 * Stores the player's files so that a reader finds either the old or the new version. Each text
 * goes into a file beside its target, is flushed, and is then renamed over it; NextVersion owns
 * that file and removes it if any step fails. DataFolder picks the folder and passes its writes to
 * the same functions. Failures on the way surface as WriteFailure.
 */
#include "engine/device/DataFolder.h"

#include <fcntl.h>
#include <pwd.h>
#include <sys/stat.h>
#include <unistd.h>

#include "engine/Resources.h"

namespace fs = std::filesystem;

namespace engine {
namespace {

// Empty means the platform's folder.
fs::path chosen;

/// An error number, or 0. Some file systems have nothing to flush and say so.
int flush(int file, int (*sync)(int) = fsync) { return sync(file) == 0 || errno == EINVAL ? 0 : errno; }

}  // namespace

void flushFolder(const fs::path& folder) {
  const int file = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  if (file < 0) return;  // one may write in a folder that one may not read
  const int error = flush(file);
  close(file);
  if (error) throw WriteFailure(fmt::format("can't write {}: {}", folder.string(), std::strerror(error)));
}

namespace {

// Makes missing parents first, each open to the user alone; folders that exist keep their
// permissions. EEXIST is fine, as another process may have been quicker.
void makePrivate(const fs::path& folder) {
  if (folder.empty() || fs::is_directory(folder)) return;
  makePrivate(folder.parent_path());
  if (mkdir(folder.c_str(), 0700) != 0 && errno != EEXIST)
    throw WriteFailure(fmt::format("can't make the folder {}: {}", folder.string(), std::strerror(errno)));
  // The entry of a new folder is in its parent, so that is what must reach the disk.
  flushFolder(folder.parent_path());
}

/// The next version of a file, written beside it. It is removed again unless it is put in place.
class NextVersion {
public:
  NextVersion(fs::path path, std::string_view text) : path_(std::move(path)), beside_(path_.string() + ".new") {
    unlink(beside_.c_str());  // a file left by a crash may have other permissions
    // With O_EXCL the file is certain to be new, and so to have these permissions.
    file_ = open(beside_.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0600);
    if (file_ < 0) fail(errno);
    // write may take only part of the text or be interrupted by a signal, so it goes on with what
    // remains.
    while (!text.empty()) {
      const ssize_t written = ::write(file_, text.data(), text.size());
      if (written >= 0)
        text.remove_prefix(size_t(written));
      else if (errno != EINTR)
        fail(errno);
    }
    // The disk begins while further files are written.
    sync_file_range(file_, 0, 0, SYNC_FILE_RANGE_WRITE);
  }
  // The source is left with -1, so its destructor doesn't remove the file that has moved on. The
  // vector in writePrivateFiles needs this when it grows.
  NextVersion(NextVersion&& other) noexcept
      : path_(std::move(other.path_)), beside_(std::move(other.beside_)), file_(std::exchange(other.file_, -1)) {}
  ~NextVersion() { discard(); }

  void flush(int (*sync)(int) = fsync) {
    if (const int error = engine::flush(file_, sync)) fail(error);
  }
  void putInPlace() {
    if (rename(beside_.c_str(), path_.c_str()) != 0) fail(errno);
    // Giving up file_ also tells the destructor that there is nothing left to remove.
    close(std::exchange(file_, -1));
  }

private:
  void discard() {
    if (file_ < 0) return;
    close(std::exchange(file_, -1));
    unlink(beside_.c_str());
  }
  // Discards by itself, because a constructor that throws gets no destructor call. The error comes
  // as an argument, since close and unlink may change errno.
  [[noreturn]] void fail(int error) {
    discard();
    throw WriteFailure(fmt::format("can't write {}: {}", path_.string(), std::strerror(error)));
  }

  fs::path path_, beside_;
  int file_ = -1;
};

}  // namespace

fs::path homeFolder() {
  if (const char* home = std::getenv("HOME"); home && *home) return home;
  const passwd* user = getpwuid(getuid());
  return user ? user->pw_dir : "/";
}

std::string shownPath(const fs::path& path) {
  // The slash at the end keeps "/home/ab" from passing as part of "/home/a".
  const std::string shown = path.string(), home = (homeFolder() / "").string();
  return shown.starts_with(home) && home != "/" ? "~/" + shown.substr(home.size()) : shown;
}

fs::path userFolder(const char* variable, const char* otherwise) {
  if (productFolder.empty()) throw std::logic_error("the program hasn't set its productFolder");
  // Relative paths are ignored.
  if (const char* set = std::getenv(variable); set && *set == '/') return set / productFolder;
  return homeFolder() / otherwise / productFolder;
}

fs::path DataFolder::path() {
  const fs::path folder = chosen.empty() ? userFolder("XDG_DATA_HOME", ".local/share") : chosen;
  makePrivate(folder);
  return folder;
}

// Made absolute at once, so a later change of the working directory doesn't move it.
void DataFolder::use(fs::path folder) { chosen = folder.empty() ? folder : fs::absolute(folder); }

std::optional<std::string> DataFolder::read(const std::string& name) {
  const fs::path file = path() / name;
  if (!fs::exists(file)) return {};
  return resources::read(file);
}

void DataFolder::write(const std::string& name, std::string_view text) { writePrivateFile(path() / name, text); }

// The temporary object ends with the statement and takes its file along; nothing is put in place.
void DataFolder::checkWritable() { NextVersion(path() / "write-test", std::string(64 << 10, ' ')); }

void writePrivateFile(const fs::path& path, std::string_view text) { writePrivateFiles({{path, std::string(text)}}); }

// Writes all, flushes all, then renames. An error before the first rename leaves every old file as
// it was; one between renames leaves the earlier files replaced.
void writePrivateFiles(const std::vector<PrivateFile>& files) {
  std::vector<NextVersion> versions;
  std::set<fs::path> folders;
  for (const auto& [path, text] : files) {
    makePrivate(path.parent_path());
    versions.emplace_back(path, text);
    folders.insert(path.parent_path());
  }
  // For dozens of files it is quicker to flush their whole file system once.
  if (versions.size() > 16)
    versions[0].flush(syncfs);
  else
    for (auto& version : versions) version.flush();
  for (auto& version : versions) version.putInPlace();
  // Makes the renames themselves last; the set spares flushing a shared folder twice.
  for (const auto& folder : folders) flushFolder(folder);
}

}  // namespace engine
