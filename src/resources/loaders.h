#pragma once

#include <functional>
#include <memory>
#include <string>

#include "display/texture.h"
#include "platform/signal.h"

namespace resources {

// Loaders are used again and again, one load at a time: a new one takes the place of the one under
// way. Nobody is called any more once the loader is gone.

// The two files of an atlas, the description first.
class AtlasLoader {
 public:
  // Without an atlas, `fault` names the file that is to blame.
  using Done =
      std::function<void(std::shared_ptr<const display::Atlas> atlas, const std::string& fault)>;

  void load(const std::string& texResPath, const std::string& texXmlPath, Done done);
  void dispose() { reading_.end(); }

 private:
  platform::Subscription reading_;
};

// One picture. Whoever shows something else meanwhile, and keeps it, leaves `failed` out.
class ResLoader {
 public:
  using Done = std::function<void(const display::Texture&)>;

  void load(const std::string& address, Done done, std::function<void()> failed = {});
  void dispose() { reading_.end(); }

 private:
  platform::Subscription reading_;
};

}  // namespace resources
