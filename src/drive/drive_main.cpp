// tavilon-drive [FILE]
// tavilon-drive --remote: see Remote.h
// For a `restart` it replaces itself by: tavilon-drive --resume TEMPORARY-FOLDER LINE SETUP-COMMAND...
#include <fcntl.h>
#include <unistd.h>

#include <iostream>

#include "drive/GameDriver.h"
#include "drive/Remote.h"
#include "drive/Script.h"

namespace {

void replaceProcess(const std::filesystem::path& temporary, const Resume& resume) {
  std::vector<std::string> words{"tavilon-drive", "--resume", temporary.string(), std::to_string(resume.line)};
  words.insert(words.end(), resume.setup.begin(), resume.setup.end());
  std::vector<char*> arguments;
  for (std::string& word : words) arguments.push_back(word.data());
  arguments.push_back(nullptr);
  std::cout.flush();
  closefrom(3);
  execv("/proc/self/exe", arguments.data());
  std::cout << "the game can't be started again" << std::endl;
}

}  // namespace

int main(int count, char** words) {
  // Else SDL turns Ctrl-C into an event that no script reads.
  setenv("SDL_NO_SIGNAL_HANDLERS", "1", 0);
  if (count == 2 && std::string_view(words[1]) == "--remote") {
    std::setvbuf(stdin, nullptr, _IONBF, 0);  // so that a waiting command can be seen
    runRemote(std::cout);
    return 0;
  }
  const bool resumes = count >= 4 && std::string_view(words[1]) == "--resume";
  if (count > 1 && !resumes && dup2(open(words[1], O_RDONLY), STDIN_FILENO) < 0) {
    std::cout << "the script " << words[1] << " can't be read" << std::endl;
    return 1;
  }
  // The next process reads on where this one stops.
  std::setvbuf(stdin, nullptr, _IONBF, 0);

  const std::filesystem::path temporary = resumes ? words[2] : makeTemporaryFolder();
  Resume resume = resumes ? Resume{std::atoi(words[3]), {words + 4, words + count}}
                          : Resume{0, {fmt::format("data \"{}\"", temporary.string())}};
  const Outcome outcome = runScript(std::cin, std::cout, resume);
  if (outcome == Outcome::Restart) replaceProcess(temporary, resume);
  std::error_code ignored;
  std::filesystem::remove_all(temporary, ignored);
  return outcome == Outcome::Done ? 0 : 1;
}
