/*
 * Reads the options and settings, then turns the client until it stops running, with a script
 * beside it if one was given. The exit code is 2 for bad options or settings, 1 for a failed
 * script or an exception, and 0 otherwise.
 */
#include <cstdio>
#include <exception>
#include <optional>

#include "app/client.h"
#include "app/game.h"
#include "app/script.h"

namespace {

constexpr platform::Duration SCRIPT_PACE = std::chrono::milliseconds{10};

int run(const app::Options& options, core::Settings settings) {
  app::Client client(options, std::move(settings));
  // Declared after the client it refers to, and so destroyed before it.
  app::Game game(client);
  if (options.gallery) game.loaded.listen([&game] { game.showWithoutRole("gallery"); });
  client.views = [&game] { return game.views(); };

  std::optional<app::Script> script;
  if (!options.script.empty()) script.emplace(client, options.script);
  while (client.running()) {
    // With a script each turn is given the same fixed 10 milliseconds.
    script ? client.turn(SCRIPT_PACE) : client.turn();
    if (script) script->turn();
  }
  return script && script->failed() ? 1 : 0;
}

}  // namespace

int main(int count, char** arguments) {
  std::string fault;
  const auto options = app::Options::read({arguments + 1, arguments + count}, fault);
  // Neither options nor a fault means that only the usage text is wanted. fputs() is negative on
  // failure, so printing it exits with 0 and failing to with 1.
  if (!options && fault.empty()) return std::fputs(app::Options::USAGE, stdout) < 0;
  if (!options) {
    std::fprintf(stderr, "morvane: %s\n%s", fault.c_str(), app::Options::USAGE);
    return 2;
  }
  auto settings = options->settings.empty() ? std::optional<core::Settings>(std::in_place)
                                            : core::Settings::read(options->settings, fault);
  if (!settings) {
    std::fprintf(stderr, "morvane: %s\n", fault.c_str());
    return 2;
  }
  try {
    return run(*options, std::move(*settings));
  } catch (const std::exception& problem) {
    std::fprintf(stderr, "morvane: %s\n", problem.what());
    return 1;
  }
}
