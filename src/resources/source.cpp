/*
 * Sends each read to the storage, the installed files or the network, by how the address begins,
 * and reports through the same callback in every case. A failed request, or a status other than
 * 200, arrives there as empty contents.
 */
#include "resources/source.h"

namespace resources {
namespace {

constexpr std::string_view STORAGE = "file:";
constexpr int FOUND = 200;

bool isOnServer(const std::string& address) {
  return address.starts_with("http://") || address.starts_with("https://");
}

}  // namespace

platform::Subscription Source::read(const std::string& address, Done done, Progress progress) {
  using platform::Folder;
  // The folder stands for the prefix, which is cut off: "file:./a.png" is read as "./a.png" in the
  // storage.
  if (address.starts_with(STORAGE))
    return files_.read(Folder::Storage, std::string_view(address).substr(STORAGE.size()),
                       std::move(done));
  if (!isOnServer(address)) return files_.read(Folder::Application, address, std::move(done));
  platform::HttpEvents events;
  events.progress = std::move(progress);
  events.failed = [done](const std::string&) { done({}); };
  events.done = [done](int status, std::string file) {
    // An empty file that comes with status 200 still counts as contents.
    done(status == FOUND ? platform::Files::Contents(std::move(file)) : std::nullopt);
  };
  return network_.http({address}, std::move(events));
}

platform::Files::Pieces Source::pieces(const std::string& address) const {
  if (isOnServer(address)) return {};
  if (address.starts_with(STORAGE))
    return files_.pieces(platform::Folder::Storage, address.substr(STORAGE.size()));
  return files_.pieces(platform::Folder::Application, address);
}

bool Source::installed(std::string_view path) const {
  return files_.exists(platform::Folder::Application, path);
}

// Takes a path without the prefix and returns an address with it, ready for read() or pieces().
std::optional<std::string> Source::getSafeFile(std::string_view path) const {
  if (!files_.exists(platform::Folder::Storage, path)) return {};
  return inStorage(path);
}

std::string Source::inStorage(std::string_view path) {
  return std::string(STORAGE).append(path);
}

}  // namespace resources
