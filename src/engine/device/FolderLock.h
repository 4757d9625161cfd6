#pragma once

#include <filesystem>
#include <stdexcept>

namespace engine {

/// Keeps other processes out of a folder while it lives. The system releases it when the process is killed.
class FolderLock {
public:
  struct Taken : std::runtime_error {
    using std::runtime_error::runtime_error;
  };
  /// Throws `Taken` when another process has the folder, and std::system_error when it can't be opened.
  explicit FolderLock(const std::filesystem::path& folder);
  ~FolderLock();
  FolderLock(const FolderLock&) = delete;

private:
  int folder_;
};

}  // namespace engine
