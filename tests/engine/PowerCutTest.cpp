// After a power cut a file has the content that was flushed before its rename, and the rename counts once its folder is
// flushed.
#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/syscall.h>
#include <unistd.h>

#include "engine/Folder.h"
#include "engine/device/DataFolder.h"

namespace fs = std::filesystem;
using namespace engine;

namespace {

/// What the test watches; null otherwise.
std::vector<std::string>* calls = nullptr;

void note(const std::string& call, const fs::path& path) {
  if (calls) calls->push_back(call + " " + path.filename().string());
}

}  // namespace

// These stand in for the system's.
extern "C" int fsync(int file) {
  note("flush", fs::read_symlink("/proc/self/fd/" + std::to_string(file)));
  return int(syscall(SYS_fsync, file));
}
extern "C" int rename(const char* from, const char* to) noexcept {
  note("rename", to);
  return renameat(AT_FDCWD, from, AT_FDCWD, to);
}

namespace {

TEST(PowerCut, EachFileIsFlushedBeforeItsRenameAndTheFolderAfterwards) {
  const Folder folder;
  std::vector<std::string> seen;
  calls = &seen;
  writePrivateFiles({{folder.root / "saves" / "a", "1"}, {folder.root / "saves" / "b", "2"}});
  calls = nullptr;
  EXPECT_EQ(seen, (std::vector<std::string>{"flush " + folder.root.filename().string(), "flush a.new", "flush b.new",
                                            "rename a", "rename b", "flush saves"}));
}

}  // namespace
