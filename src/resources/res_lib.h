#pragma once

#include <functional>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "core/single.h"
#include "resources/loaders.h"
#include "resources/res_manager.h"
#include "resources/source.h"

namespace resources {

// An entry of the start-up list.
struct Pack {
  std::string url;  // an atlas's texture file without its suffix, or a picture's folder
  std::string key;
  std::string xml;  // an atlas's description
  std::string version;
  std::string type;  // "atf" for an atlas, "jpg", "png", or "swf" for a library
};

// The game's pictures, by atlas and name, and what brings them in. Handlers are called at once
// where nothing has to be read. Otherwise, dropping the returned handle cancels both the load and
// its handlers.
class ResLib : public core::Single<ResLib> {
 public:
  using Handler = std::function<void()>;
  using Handle = platform::Subscription;

  ResLib(platform::Files& files, platform::Network& network) : source_(files, network) {}

  // An empty texture when there is none. "cn_newui" stands for all atlases of the interface,
  // "item" and "char_head" for all of their kind.
  display::Texture getTexture(std::string_view atlas, std::string_view name) const;
  std::vector<display::Texture> getTextures(std::string_view atlas, std::string_view prefix) const;
  void miss(std::string_view atlas, std::string_view name);  // says so in the log, once
  std::function<std::string(int place)> tacticIcon;          // the player's tactics count from 1

  // Loads the start-up packs, one after the other, and passes over those that aren't there.
  void init(std::vector<Pack> packs, std::function<void(int loaded, int total)> progress,
            Handler done);
  void loadGameRes();  // goes on after a pause

  // Loads an atlas; `done` is called whether or not that succeeded.
  [[nodiscard]] Handle loadRes(std::string key, const std::string& texturePath,
                               const std::string& descriptionPath, Handler done);

  // The art of one screen, there from its opening to its closing. If the pack can't be read, the
  // player gets an alert and `failed` is called, so that the caller can abandon the opening.
  [[nodiscard]] Handle UptextTrue(std::string key, Handler ready, Handler failed);
  void DisposetextTrue(std::string_view key);

  // A picture that is a file of its own. It stays loaded until many such pictures are no longer
  // shown. Its name may come from a server, so only a plain one is looked for: none that could lead
  // to another folder or address.
  static bool isPlainName(std::string_view name);
  [[nodiscard]] Handle getTextureDynamicUI(const std::string& name, ResLoader::Done show,
                                           const std::string& type = "png",
                                           const std::string& folder = "newui");
  bool ishaveTexture(std::string_view name) const { return textureArrDynamicUI_.contains(name); }
  display::Texture loadedPicture(std::string_view name) const;  // an empty one before it has come

  // The address of a file below RES_PATH, for callers that load it themselves. The result is cached
  // for each path, so `lookForCopy` only matters the first time.
  const std::string& getCurResPath(std::string_view path, bool lookForCopy = true);
  static std::string_view textureSuffix();  // this device's kind of texture file

  void push(std::string key, std::shared_ptr<const display::Atlas> atlas);

 private:
  template <class Value>
  using ByName = std::map<std::string, Value, std::less<>>;

  display::Texture find(std::string_view atlas, std::string_view name) const;
  Handle load(const std::string& key, const std::string& texturePath,
              const std::string& descriptionPath, std::function<void(const std::string&)> done);
  std::string packFile(const std::string& name) const;
  void loadAtlas(const Pack& pack);
  void loadSingle(const Pack& pack);
  void passOver(const std::string& key, const std::string& fault);
  void loadNext();
  void forgetUnshownPictures();

  Source source_;
  RESManager manager_;
  ByName<std::shared_ptr<const display::Atlas>> textureArr_;
  std::vector<std::string> keyArr_{"cn_newui", "cn_newui1", "cn_newui2", "cn_hdui"};
  ByName<display::Texture> textureArrDynamicUI_;
  ByName<std::string> currespath_;
  std::set<std::string> missed_;

  std::vector<Pack> gameRes_;
  std::size_t resIndex_ = 0;
  bool loading_ = false;
  AtlasLoader resLoader_;
  platform::Subscription single_;
  std::string missing_;  // packs passed over so far
  std::function<void(int, int)> progress_;
  Handler done_;
};

}  // namespace resources
