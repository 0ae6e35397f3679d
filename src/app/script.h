#pragma once

#include <filesystem>
#include <functional>
#include <optional>
#include <string>

#include "app/client.h"

namespace app {

// What a command says when it is done: "ok ..." or "error REASON".
struct Answer {
  bool ok;
  std::string text;
};

// Asked once a turn, until it has an answer.
using Step = std::function<std::optional<Answer>()>;

// The client, and the one finger that a script has.
struct Driver {
  Client& client;
  display::Point finger{};
  platform::Duration touched = std::chrono::hours{-1};  // when it came down last
  void send(const platform::Input& input);
  void touch(platform::TouchPhase phase, double x, double y);
};

// Plays the client from a file or from standard input: one command a line, one line of answer.
class Script {
 public:
  Script(Client& client, const std::filesystem::path& source);
  ~Script();
  Script(const Script&) = delete;
  Script& operator=(const Script&) = delete;

  void turn();
  bool failed() const { return failed_; }

 private:
  std::optional<std::string> nextLine();

  Driver driver_;
  int file_;
  bool atEnd_ = false;
  std::string read_;  // what was read, but hasn't run yet
  Step running_;
  bool keepGoing_ = false;
  bool failed_ = false;
};

// The beginning of a command; a line that makes no sense is answered at once.
Step startCommand(Driver& driver, const std::string& line);

}  // namespace app
