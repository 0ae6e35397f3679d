/*
 * Reads files from two root folders, and writes and removes them in the storage folder only. Each
 * path goes through `locate` first, which turns it down or puts it under its root. Reads with a
 * callback queue up for one thread, which hands the contents back through the inbox; `guard_`
 * protects the queue and the flag for the end.
 */
#include "platform/files.h"

#include <SDL_rwops.h>
#include <SDL_thread.h>
#include <algorithm>
#include <cerrno>
#include <cstring>
#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>
#include <utility>

#include "platform/inbox.h"
#include "platform/log.h"

namespace platform {
namespace {

namespace fs = std::filesystem;

// Opens through SDL, which also finds the files inside a phone application's package. Folders are
// refused here, because SDL would open them as if they were files.
auto open(const fs::path& path) {
  auto close = [](SDL_RWops* file) { SDL_RWclose(file); };
  std::error_code ignored;
  return std::unique_ptr<SDL_RWops, decltype(close)>(
      fs::is_directory(path, ignored) ? nullptr : SDL_RWFromFile(path.c_str(), "rb"));
}

// An empty file gives an empty string, not none. None stands for a file that can't be opened, has
// no known size or yields fewer bytes than that size.
Files::Contents readWhole(const fs::path& path) {
  const auto file = open(path);
  const auto size = file ? SDL_RWsize(file.get()) : -1;
  if (size < 0) return {};
  std::string bytes(static_cast<std::size_t>(size), '\0');
  if (SDL_RWread(file.get(), bytes.data(), 1, bytes.size()) != bytes.size()) return {};
  return bytes;
}

// Makes the parents first: for "a/b", "a" and then "a/b". The empty parent of a relative path ends
// the recursion.
bool makeFolder(const fs::path& folder) {
  std::error_code ignored;
  if (folder.empty() || fs::is_directory(folder, ignored)) return true;
  return makeFolder(folder.parent_path()) && ::mkdir(folder.c_str(), 0700) == 0;
}

bool writeWhole(const fs::path& path, std::string_view bytes) {
  const int file = ::open(path.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
  if (file < 0) return false;
  bool going = true;
  while (going && !bytes.empty()) {
    const auto written = ::write(file, bytes.data(), bytes.size());
    // A write may take only part of the bytes or be interrupted by a signal; both just lead to
    // another round with what is left.
    going = written >= 0 || errno == EINTR;
    if (written > 0) bytes.remove_prefix(static_cast<std::size_t>(written));
  }
  const bool whole = going && ::fsync(file) == 0;
  ::close(file);
  return whole;
}

// Gives false so that it can end a condition. It has to come right after the failed call, before
// another one changes `errno`.
bool failed(const fs::path& path) {
  log("cannot write ", path.native(), ": ", std::strerror(errno));
  return false;
}

}  // namespace

struct Files::Read {
  fs::path path;
  std::function<void(Contents)> done;  // touched by the main thread only
  Contents contents;
};

// The thread starts at once, so the members that it uses have to be initialised before `reader_`.
Files::Files(fs::path application, fs::path storage, Inbox& inbox)
    : application_(std::move(application)),
      storage_(std::move(storage)),
      inbox_(inbox),
      reader_([this] { readAsAsked(); }) {}

// Waits for a read in progress, but drops those still queued. The flag is set under the lock, or
// the thread could check it just before, fall asleep just after and miss the wake-up.
Files::~Files() {
  {
    const std::lock_guard lock(guard_);
    ending_ = true;
  }
  asked_.notify_one();
  reader_.join();
}

bool Files::exists(Folder folder, std::string_view path) const {
  const auto place = locate(folder, path);
  return place && open(*place);
}

Files::Contents Files::read(Folder folder, std::string_view path) const {
  const auto place = locate(folder, path);
  return place ? readWhole(*place) : Contents{};
}

Files::Pieces Files::pieces(Folder folder, std::string_view path) const {
  const auto place = locate(folder, path);
  if (!place) return {};
  // Shared, because a `std::function` has to be copyable; the file stays open as long as any copy
  // of the function.
  const std::shared_ptr<SDL_RWops> file = open(*place);
  if (!file) return {};
  return [file](std::size_t at, std::span<char> to) {
    const bool there = SDL_RWseek(file.get(), Sint64(at), RW_SEEK_SET) >= 0;
    return there ? SDL_RWread(file.get(), to.data(), 1, to.size()) : 0;
  };
}

Subscription Files::read(Folder folder, std::string_view path, std::function<void(Contents)> done) {
  // A path that names no file is "read" like the others, so that no caller is called back before
  // it holds the handle.
  const auto read = std::make_shared<Read>(locate(folder, path).value_or(""), std::move(done));
  {
    const std::lock_guard lock(guard_);
    reads_.push_back(read);
  }
  asked_.notify_one();
  // Ending the handle only clears the callback: the file may still be read, but nobody is told.
  return Subscription{[read] { read->done = nullptr; }};
}

void Files::readAsAsked() {
  std::unique_lock lock(guard_);
  while (true) {
    asked_.wait(lock, [this] { return ending_ || !reads_.empty(); });
    if (ending_) break;
    auto read = std::move(reads_.front());
    reads_.pop_front();
    // Reads without the lock, so that the main thread can queue more files without waiting for the
    // disk.
    lock.unlock();
    read->contents = readWhole(read->path);
    inbox_.post([read = std::move(read)] {
      // The callback is moved out first: it may end its own handle, which would destroy it.
      if (const auto done = std::exchange(read->done, nullptr)) done(std::move(read->contents));
    });
    lock.lock();
  }
  SDL_TLSCleanup();  // SDL doesn't clean up after a thread that it didn't start
}

// Writes a draft beside the file and renames it over the old one only when it is complete and
// synced, so a failure on the way leaves the old contents in place.
bool Files::write(std::string_view path, std::string_view bytes) {
  const auto place = locate(Folder::Storage, path);
  if (!place) return false;
  auto draft = *place;
  draft += ".new";
  if (makeFolder(place->parent_path()) && writeWhole(draft, bytes) &&
      ::rename(draft.c_str(), place->c_str()) == 0)
    return true;
  failed(*place);
  ::unlink(draft.c_str());
  return false;
}

bool Files::remove(std::string_view path) {
  const auto place = locate(Folder::Storage, path);
  // A file that doesn't exist counts as removed.
  return place && (::unlink(place->c_str()) == 0 || errno == ENOENT || failed(*place));
}

// Compares whole parts of the path, so "a/../b" is turned down, though it would stay inside, while
// "a..b" passes. "a/./b" comes out as "a/b" under the root.
std::optional<fs::path> Files::locate(Folder folder, std::string_view path) const {
  const auto control = [](unsigned char c) { return c < 0x20 || c == 0x7F; };
  const fs::path relative = path;
  if (path.empty() || relative.is_absolute() || std::any_of(path.begin(), path.end(), control) ||
      std::find(relative.begin(), relative.end(), "..") != relative.end())
    return {};
  return (folder == Folder::Application ? application_ : storage_) / relative.lexically_normal();
}

}  // namespace platform
