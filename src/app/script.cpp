/*
 * Runs a script line by line while the client keeps going. A call of turn() asks the running step
 * again, or takes a new line that startCommand() makes into the next step. Bytes gather in read_
 * until nextLine() can cut a line from them.
 */
#include "app/script.h"

#include <fcntl.h>
#include <iostream>
#include <poll.h>
#include <stdexcept>
#include <unistd.h>

namespace app {

// Standard input is duplicated, so the destructor closes the copy and leaves the original open.
Script::Script(Client& client, const std::filesystem::path& source)
    : driver_{client, {}},
      file_(source == "-" ? dup(STDIN_FILENO) : ::open(source.c_str(), O_RDONLY)) {
  if (file_ < 0) throw std::runtime_error("the script " + source.string() + " can't be read");
}

Script::~Script() {
  close(file_);
}

// Gives a line as soon as it is whole, and never waits for one: the client has to go on meanwhile.
std::optional<std::string> Script::nextLine() {
  // The timeout of 0 makes poll() return at once; a line without its end stays in read_ for a
  // later turn.
  for (pollfd ready{file_, POLLIN, 0};
       !atEnd_ && read_.find('\n') == std::string::npos && poll(&ready, 1, 0) > 0;) {
    char piece[4096];
    const ssize_t length = ::read(file_, piece, sizeof piece);
    if (length <= 0)
      atEnd_ = true;
    else
      read_.append(piece, static_cast<std::size_t>(length));
  }
  const std::size_t end = read_.find('\n');
  // The last line may lack its newline: once the input has ended, what is left counts as a line.
  if (end == std::string::npos && (!atEnd_ || read_.empty())) return std::nullopt;
  std::string line = read_.substr(0, end);
  read_.erase(0, end == std::string::npos ? end : end + 1);
  while (!line.empty() && (line.back() == '\r' || line.back() == ' ')) line.pop_back();
  return line;
}

void Script::turn() {
  if (!running_) {
    const std::optional<std::string> line = nextLine();
    if (!line) {
      if (atEnd_) driver_.client.quit();
      return;
    }
    if (line->empty() || line->front() == '#') return;
    if (*line == "keep-going") {
      keepGoing_ = true;
      std::cout << "ok" << std::endl;
      return;
    }
    running_ = startCommand(driver_, *line);
  }
  const std::optional<Answer> answer = running_();
  if (!answer) return;
  running_ = nullptr;
  std::cout << (answer->ok ? "ok" : "error") << (answer->text.empty() ? "" : " ") << answer->text
            << std::endl;
  if (answer->ok) return;
  // After "keep-going" an error is printed, but the script goes on and doesn't count as failed.
  failed_ = !keepGoing_;
  if (failed_) driver_.client.quit();
}

}  // namespace app
