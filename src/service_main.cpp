/*
 * Runs the service as a process until SIGINT or SIGTERM arrives. The main thread reads the
 * options, builds the service and then sleeps in sigwait; leaving the try block destroys the
 * service. The exit code is 0 after a signal, 2 for wrong options and 1 for other failures.
 */
#include <csignal>
#include <cstdio>

#include "engine/Log.h"
#include "engine/Numbers.h"
#include "engine/device/DataFolder.h"
#include "engine/device/Settings.h"
#include "game/Product.h"
#include "service/Service.h"

namespace {

constexpr const char* usage = R"(tavilon-service: the web service, tables and rooms of the game, for several players

  --address ADDRESS   where to listen (default: 127.0.0.1; 0.0.0.0 is everywhere)
  --port PORT         for HTTP over TCP and the rooms over UDP (default: 8470)
  --data FILE         the database (default: service.db in the data folder)
  --verbose           write a line for each refused request

Players name it in the settings.json of their data folder, with the secret from the one of this program:
  {"service": {"address": "http://HOST:PORT", "secret": "..."}}
)";

service::Service::Options read(int count, char** words) {
  service::Service::Options options;
  options.port = 8470;
  options.data = engine::DataFolder::path() / "service.db";
  for (int i = 1; i < count; i++) {
    const std::string option = words[i];
    if (option == "--verbose") {
      engine::log::verbose(true);
      continue;
    }
    // From here on an option needs a value, so one that is the last word is refused. --verbose
    // takes none and is handled before.
    if (i + 1 == count) throw std::invalid_argument(option);
    const std::string value = words[++i];
    // Done for each value, even an address; only --port looks at the number. Text that is no
    // number gives -1, so "--port abc" and "--port 70000" both end in the last branch and throw.
    const int port = engine::numbers::readInt(value).value_or(-1);
    if (option == "--address")
      options.address = value;
    else if (option == "--data")
      options.data = value;
    else if (option == "--port" && port >= 0 && port <= 65535)
      options.port = port;
    else
      throw std::invalid_argument(option);
  }
  options.path = engine::Settings::text("service.path");
  options.codes = engine::Settings::accessCodes();
  return options;
}

}  // namespace

int main(int count, char** words) {
  nameProduct();
  // Before any thread starts, so that only this one takes them.
  sigset_t ends;
  sigemptyset(&ends);
  for (const int signal : {SIGINT, SIGTERM}) sigaddset(&ends, signal);
  // Threads inherit this mask. A blocked signal stays pending until sigwait takes it; unblocked,
  // it would end the process at once, without destructors.
  pthread_sigmask(SIG_BLOCK, &ends, nullptr);
  try {
    const service::Service service(read(count, words));
    std::printf("listening on %s; the secret for its players is in %s\n", service.url().c_str(),
                (engine::DataFolder::path() / "settings.json").c_str());
    // Output to a pipe or file is buffered, and the program now waits, so the line would not show
    // up until the end.
    std::fflush(stdout);
    int signal = 0;
    sigwait(&ends, &signal);
    return 0;
  } catch (const std::invalid_argument&) {
    // This handler has to stand before the one for std::exception, from which invalid_argument
    // derives.
    std::fputs(usage, stderr);
    return 2;
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
