#pragma once

#include <deque>
#include <functional>
#include <map>
#include <string>

#include "core/single.h"
#include "display/texture.h"
#include "platform/clock.h"
#include "platform/files.h"
#include "platform/timers.h"
#include "resources/loaders.h"

namespace resources {

// Players' portraits, fetched one after the other and kept for the day. A caller asks under a key
// of its choice, and `loadcomplete` or `loaderror` then carries that key.
class ResListLoader : public core::Single<ResListLoader> {
 public:
  // `self` tells the player's own id, while there is one.
  ResListLoader(const platform::Clock& clock, platform::Timers& timers, platform::Files& files,
                std::function<std::string()> self);

  void addLoaderInfo(const std::string& key, double sid);  // the player's own comes at once
  void deleteLoaderInfo(const std::string& key);           // unless it is already on its way
  bool getFile(const std::string& id) const;               // whether it is in today's cache

  platform::Signal<const std::string& /*key*/, const display::Texture&> loadcomplete;
  platform::Signal<const std::string& /*key*/> loaderror;

 private:
  struct Portrait {
    std::string id;  // the day and the key
    std::string key;
    double sid;
  };

  std::string today() const;
  std::string listName() const { return today() + "localreslist"; }
  std::string cacheFile(const std::string& id) const;
  void loadNext();
  void keep(const std::string& key, const display::Texture& picture);
  void saveFileClientData(const std::string& key);

  const platform::Clock& clock_;
  platform::Files& files_;
  const std::function<std::string()> self_;

  std::deque<Portrait> resDic_;
  std::string filelist_;  // ids, each with a comma behind it
  platform::Timer nettimer_;
  ResLoader loader_;
  bool busy_ = false;
  std::map<std::string, ResLoader> own_;  // the player's own portrait, by key
};

}  // namespace resources
