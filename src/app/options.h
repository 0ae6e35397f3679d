#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <vector>

namespace app {

// What the client is told when it is started.
struct Options {
  std::filesystem::path settings;  // empty: the settings that are built in
  std::filesystem::path storage;   // empty: where the system keeps an application's files
  std::filesystem::path script;    // empty: no script; "-": standard input
  int width = 0;                   // 0: what suits the display
  int height = 0;
  bool headless = false;
  bool gallery = false;  // shows what screens are made of, in place of the login

  static constexpr const char* USAGE =
      "usage: morvane [--settings FILE] [--storage DIR] [--size WIDTHxHEIGHT] [--headless]\n"
      "               [--gallery] [--script FILE]   (- is standard input)\n";
  // None when an argument makes no sense, with the reason in `fault`, or when help is wanted.
  static std::optional<Options> read(const std::vector<std::string>& arguments, std::string& fault);
};

}  // namespace app
