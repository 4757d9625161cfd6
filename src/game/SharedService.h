#pragma once

#include <filesystem>
#include <memory>
#include <string>

namespace service {
class Service;
}

/// Serves the database of another device's embedded service, so that a game in this process meets its players.
class SharedService {
public:
  explicit SharedService(const std::filesystem::path& dataFolder);
  ~SharedService();

  std::string url() const;

private:
  std::unique_ptr<service::Service> service_;
};
