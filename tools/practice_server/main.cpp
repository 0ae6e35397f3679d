#include <cstdio>
#include <string_view>
#include <unistd.h>

#include "core/public_data.h"
#include "practice_server/server.h"

namespace {

constexpr const char* USAGE =
    "practice_server [--settings FILE]\n"
    "Plays the game server for the client that uses the same settings file, until it is ended.\n"
    "While it runs, it takes orders:  curl -d 'error 7777' http://127.0.0.1:7100/practice\n\n";

int fail(const std::string& fault) {
  std::fprintf(stderr, "practice_server: %s\n", fault.c_str());
  return 2;
}

}  // namespace

int main(int count, char** arguments) {
  const std::string_view option = count > 1 ? arguments[1] : "";
  if (option == "--help") return std::printf("%s%s", USAGE, practice::Server::orders().c_str()) < 0;
  if (count != 1 && (count != 3 || option != "--settings")) return fail(USAGE);

  std::string fault;
  auto settings = count == 3 ? core::Settings::read(arguments[2], fault) : core::Settings();
  if (!settings) return fail(fault);
  core::PublicData data(*settings);  // knows the port of each edition
  data.PlatformUrlConfig();
  settings->message_port = data.msg_server_port;
  try {
    const practice::Server server(*settings);
    std::printf("The practice server answers at %s, its message server on port %d.\n",
                server.settings().login.c_str(), server.settings().message_port);
    std::fflush(stdout);
    while (true) ::pause();
  } catch (const std::exception& problem) {
    return fail(problem.what());
  }
}
