#pragma once

#include <stdlib.h>

#include <filesystem>

#include "engine/device/DataFolder.h"
#include "engine/device/Identity.h"

/// A data folder and a device of its own for each test.
class Folder {
public:
  Folder() {
    std::string name = (std::filesystem::temp_directory_path() / "tavilon-XXXXXX").string();
    root = mkdtemp(name.data());
    engine::DataFolder::use(root / "data");
    engine::Identity::use(root / "device");
  }
  ~Folder() {
    engine::DataFolder::use({});
    engine::Identity::use({});
    std::filesystem::remove_all(root);
  }
  Folder(const Folder&) = delete;
  std::filesystem::path root;
};
