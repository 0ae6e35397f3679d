#pragma once

#include <condition_variable>
#include <deque>
#include <filesystem>
#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <thread>

#include "platform/signal.h"

namespace platform {

class Inbox;

enum class Folder {
  Application,  // what was installed: only read
  Storage,      // what the application keeps on this device, for this user alone
};

// The device's files, named by paths from their folder, such as "./pro_res/close.png". A path that
// would lead out of the folder names no file: it is neither read nor written.
class Files {
 public:
  using Contents = std::optional<std::string>;  // none: missing or unreadable

  Files(std::filesystem::path application, std::filesystem::path storage, Inbox& inbox);
  ~Files();
  Files(const Files&) = delete;
  Files& operator=(const Files&) = delete;

  bool exists(Folder folder, std::string_view path) const;
  Contents read(Folder folder, std::string_view path) const;

  // Keeps the file open, for reading a piece of it now and then. The function is empty if there is
  // no such file; it tells how many bytes it has read.
  using Pieces = std::function<std::size_t(std::size_t at, std::span<char> to)>;
  Pieces pieces(Folder folder, std::string_view path) const;

  // Reads without holding up the turn; the files come one after the other, as they were asked for.
  // Dropping the returned handle cancels the callback.
  [[nodiscard]] Subscription read(Folder folder, std::string_view path,
                                  std::function<void(Contents)> done);

  // These work in the storage, make the folders on the way, and tell whether it was done. A file
  // is replaced as a whole: whatever goes wrong, even the end of the process, the old one stays.
  bool write(std::string_view path, std::string_view bytes);
  bool remove(std::string_view path);  // true as well where there was none

 private:
  struct Read;
  std::optional<std::filesystem::path> locate(Folder folder, std::string_view path) const;
  void readAsAsked();

  const std::filesystem::path application_;
  const std::filesystem::path storage_;
  Inbox& inbox_;

  std::mutex guard_;  // protects the members below
  std::condition_variable asked_;
  std::deque<std::shared_ptr<Read>> reads_;
  bool ending_ = false;
  std::thread reader_;
};

}  // namespace platform
