#pragma once

#include <deque>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/single.h"
#include "display/texture.h"
#include "resources/library_file.h"
#include "resources/loaders.h"
#include "resources/picture_data.h"

namespace resources {

// Names something that was loaded under `libId`.
struct AssetData {
  static constexpr const char* AS_LIB = "as";
  static constexpr const char* SWF_LIB = "ui";

  std::string className;
  std::string libId = SWF_LIB;
  std::string key() const { return className + "_" + libId; }
};

// Loads the start-up's single pictures and libraries, many at once, and keeps them by their keys
// for the run.
class RESManager : public core::Single<RESManager> {
 public:
  void add(std::shared_ptr<ALoader> loader);
  void load();  // loads all that were added; with none, `completed` comes at once

  // None, when nothing of that kind was loaded under the key.
  const IMGLoader* getIMGLoader(const AssetData& asset) const;
  const SWFLoader* getSWFLoader(const AssetData& asset) const;
  const std::string* getByteArray(std::string_view key) const;
  std::vector<display::Texture> getTextures(std::string_view key) const;  // a library's frames

  // What a library holds under the asset's class name; see Library.
  std::unique_ptr<display::Container> getSkin(const AssetData& asset) const;
  std::unique_ptr<display::Container> getSprite(const AssetData& asset) const;
  const FrameSequence* getMC(const AssetData& asset) const { return get<FrameSequence>(asset); }
  const platform::Bitmap* getBD(const AssetData& asset) const {
    return get<platform::Bitmap>(asset);
  }
  const Library::Sound* getSound(const AssetData& asset) const {
    return get<Library::Sound>(asset);
  }

  LoadModel model;
  platform::Signal<> completed;  // comes whether or not every file could be read

 private:
  template <class Value>
  using ByKey = std::map<std::string, Value, std::less<>>;

  template <class Loader>
  const Loader* find(std::string_view key) const;
  template <class Kind>
  const Kind* get(const AssetData& asset) const {
    const SWFLoader* loader = getSWFLoader(asset);
    return loader ? loader->library().get<Kind>(asset.className) : nullptr;
  }
  void makeTextures(const std::string& key);
  void startLoads();
  void ended(const std::string& key);
  void end();

  struct Waiting {
    std::shared_ptr<ALoader> loader;
    platform::Subscription completed, failed;
  };
  std::deque<std::string> queue_;
  ByKey<Waiting> waiting_;  // queued or under way
  ByKey<std::shared_ptr<ALoader>> loaded_;
  ByKey<std::vector<display::Texture>> reslist_;
  BDUtil pictures_;
};

}  // namespace resources
