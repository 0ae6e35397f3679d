#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "core/single.h"
#include "platform/files.h"
#include "platform/network.h"

namespace resources {

// Reads files by their addresses:
//   ./pro_res/item.png       installed with the client
//   file:./pro_res/item.png  in the storage: an update copy, or what the client keeps for itself
//   http://...               on a server
class Source : public core::Single<Source> {
 public:
  using Done = std::function<void(platform::Files::Contents)>;
  using Progress = std::function<void(std::int64_t received, std::int64_t total)>;

  Source(platform::Files& files, platform::Network& network) : files_(files), network_(network) {}

  // Dropping the returned handle cancels the callbacks. `progress` is only called for a server's
  // files.
  [[nodiscard]] platform::Subscription read(const std::string& address, Done done,
                                            Progress progress = {});

  platform::Files::Pieces pieces(const std::string& address) const;  // empty for a server's file

  bool installed(std::string_view path) const;
  // The address of the copy that an update has brought, where there is one.
  std::optional<std::string> getSafeFile(std::string_view path) const;
  static std::string inStorage(std::string_view path);

 private:
  platform::Files& files_;
  platform::Network& network_;
};

}  // namespace resources
