#pragma once

#include <gtest/gtest.h>
#include <signal.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>
#include <string>

/// tavilon-service as a process, on a free port unless one is given, with its database and settings in `folder`.
class Program {
public:
  explicit Program(const std::filesystem::path& folder, const std::string& port = "0") {
    const auto path = std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "tavilon-service";
    int ends[2];
    EXPECT_EQ(pipe(ends), 0);
    id = fork();
    if (id == 0) {
      prctl(PR_SET_PDEATHSIG, SIGKILL);  // a test that crashes leaves nothing behind
      setenv("XDG_DATA_HOME", folder.c_str(), 1);
      dup2(ends[1], STDOUT_FILENO);
      execl(path.c_str(), path.c_str(), "--port", port.c_str(), "--data", (folder / "many.db").c_str(), nullptr);
      _exit(1);
    }
    close(ends[1]);
    std::string line;
    for (char c = 0; read(ends[0], &c, 1) == 1 && c != ';';) line += c;
    close(ends[0]);
    url = line.substr(line.find("http"));
  }
  int end(int signal) const {
    int status = -1;
    kill(id, signal);
    waitpid(id, &status, 0);
    return status;
  }
  pid_t id;
  std::string url;
};
