/*
 * Reads the command line, starts the practice server and then keeps the process alive. The ports
 * are settled before the server is built, and the settings for the client are written after it,
 * when the ports in use are known. Faults found on the way are printed and end the program with
 * status 2.
 */
#include <cstdio>
#include <fstream>
#include <random>
#include <string_view>
#include <unistd.h>

#include "core/public_data.h"
#include "practice_server/server.h"

namespace {

constexpr const char* USAGE =
    "practice_server [--settings FILE [--tell FILE]]\n"
    "Plays the game server for the client that uses the same settings file, until it is ended.\n"
    "With --tell it takes any ports that are free, and writes the settings for the client there.\n"
    "While it runs, it takes orders:  curl -d 'error 7777' http://127.0.0.1:7100/practice\n\n";

int fail(const std::string& fault) {
  std::fprintf(stderr, "practice_server: %s\n", fault.c_str());
  return 2;
}

// Copies the given settings and replaces just the two addresses, so every other member reaches the
// client unchanged.
void tell(const core::Settings& found, const char* given, const char* file) {
  platform::Json settings = platform::Json::parse(std::ifstream(given));
  settings["login"] = found.login;
  settings["message_port"] = found.message_port;
  // std::endl flushes, so that a failed write already shows in the stream's state here.
  if (!(std::ofstream(file) << platform::writeJson(settings) << std::endl))
    throw std::runtime_error(std::string(file) + " can't be written");
}

}  // namespace

int main(int count, char** arguments) {
  const std::string_view option = count > 1 ? arguments[1] : "";
  if (option == "--help") {
    std::printf("%s%s", USAGE, practice::Server::orders().c_str());
    return 0;
  }
  // The program's name counts too: 5 means both options with their files.
  const bool tells = count == 5 && std::string_view(arguments[3]) == "--tell";
  if (count != 1 && ((count != 3 && !tells) || option != "--settings")) return fail(USAGE);

  std::string fault;
  auto settings = count > 1 ? core::Settings::read(arguments[2], fault) : core::Settings();
  if (!settings) return fail(fault);
  core::PublicData data(*settings);  // knows the port of each edition
  data.PlatformUrlConfig();
  // Port 0 lets the system pick a free one, so the real number is known only from
  // server.settings().
  settings->message_port = tells ? 0 : data.msg_server_port;
  if (tells) settings->login = "http://127.0.0.1:0/";
  try {
    practice::Server server(*settings);
    // Gives each run other dice; a later `seed` order replaces them.
    server.tell("seed " + std::to_string(std::random_device()()));
    if (tells) tell(server.settings(), arguments[2], arguments[4]);
    std::printf("The practice server answers at %s, its message server on port %d.\n",
                server.settings().login.c_str(), server.settings().message_port);
    // Output into a pipe is buffered, and the endless wait below would hold the line back.
    std::fflush(stdout);
    while (true) ::pause();
  } catch (const std::exception& problem) {
    return fail(problem.what());
  }
}
