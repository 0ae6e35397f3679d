#pragma once

#include <functional>
#include <memory>
#include <string>

#include "display/texture.h"
#include "platform/signal.h"
#include "resources/load_progress.h"

namespace resources {

// Destroying a loader cancels its callbacks. AtlasLoader and ResLoader can be used again: a new
// load cancels the one under way.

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

// Loads one picture. Omit `failed` if a placeholder is showing that may simply stay.
class ResLoader {
 public:
  using Done = std::function<void(const display::Texture&)>;

  void load(const std::string& address, Done done, std::function<void()> failed = {});
  void dispose() { reading_.end(); }

 private:
  platform::Subscription reading_;
};

// A file, and the name that its owner knows it by: without one, the file's own up to its first dot.
struct LibData {
  explicit LibData(std::string url, std::string key = {}, std::string version = {},
                   std::string type = "swf");

  std::string url, key, version, type;
};

// Loads one file, once. After a failure it may be tried again.
class ALoader {
 public:
  explicit ALoader(LibData file) : libData_(std::move(file)) {}
  virtual ~ALoader() = default;

  void load();  // prefers a downloaded update of the file to the installed one
  bool isLoaded() const { return isLoaded_; }

  const std::string& url() const { return libData_.url; }
  const std::string& key() const { return libData_.key; }
  const std::string& type() const { return libData_.type; }
  const std::string& getByteArray() const { return *bytes_; }  // only once it is loaded

  LoadData loadData;
  platform::Signal<> completed;
  // Carries the file's address and the reason. Without a listener, that text is logged.
  platform::Signal<const std::string&> failed;

 protected:
  // Decodes `bytes_`. Returns the reason for a failure, or "" for success.
  virtual std::string open() { return {}; }
  std::shared_ptr<const std::string> bytes_;

 private:
  void finish(std::string fault);

  const LibData libData_;
  platform::Subscription reading_;
  bool isLoaded_ = false;
};

// A picture that stays loaded.
class IMGLoader : public ALoader {
 public:
  using ALoader::ALoader;
  const display::Texture& getBitmap() const { return picture_; }

 protected:
  std::string open() override;

 private:
  display::Texture picture_;
};

// A picture whose whole file is packed as one zlib stream, although its name doesn't tell.
class BinaryLoader final : public IMGLoader {
 public:
  using IMGLoader::IMGLoader;

 private:
  std::string open() override;
};

}  // namespace resources
