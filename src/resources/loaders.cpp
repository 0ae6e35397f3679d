/*
 * Reads files through Source and turns them into atlases, pictures or raw bytes. Each loader keeps
 * its read in `reading_`, and ending or replacing that subscription is what cancels it. ALoader
 * runs the common course of load, open and finish, where subclasses supply only the decoding in
 * open(); its outcome goes out by signal, while AtlasLoader and ResLoader call the functions they
 * were given.
 */
#include "resources/loaders.h"

#include "display/texture_file.h"
#include "platform/compress.h"
#include "platform/log.h"
#include "resources/source.h"

namespace resources {

using Contents = platform::Files::Contents;

namespace {

// 64 MiB, the limit that BinaryLoader hands to platform::unpack.
constexpr std::size_t LARGEST_PICTURE_FILE = 64 * 1024 * 1024;

std::string fileName(std::string_view url) {
  // A backslash counts as separator only in an address without any slash. The folders go first, so
  // that their dots don't matter: "../ui/icons.v2.swf" gives "icons".
  const std::size_t slash = url.rfind(url.find('/') == std::string_view::npos ? '\\' : '/');
  if (slash != std::string_view::npos) url.remove_prefix(slash + 1);
  return std::string(url.substr(0, url.find('.')));
}

}  // namespace

void AtlasLoader::load(const std::string& texResPath, const std::string& texXmlPath, Done done) {
  // Runs once the description is there and starts the second read, whose subscription takes the
  // place of the first in `reading_`; dispose() thus cancels whichever step is under way. The
  // paths are captured by value, since the callbacks may run after load() has returned.
  const auto readTexture = [this, texResPath, texXmlPath, done](Contents description) {
    if (!description) return done(nullptr, texXmlPath);
    const auto pieces = Source::getInstance().pieces(texResPath);
    const auto build = [=, description = std::move(description)](Contents texture) {
      if (!texture) return done(nullptr, texResPath);
      std::string fault;
      auto atlas = display::Atlas::read(std::move(*texture), *description, fault, pieces);
      done(atlas, atlas ? "" : texResPath + ": " + fault);
    };
    // Providing memory for whole atlases would take longer than reading them.
    if (display::isTextureFile(pieces)) return build("");
    reading_ = Source::getInstance().read(texResPath, build);
  };
  reading_ = Source::getInstance().read(texXmlPath, readTexture);
}

void ResLoader::load(const std::string& address, Done done, std::function<void()> failed) {
  reading_ = Source::getInstance().read(address, [address, done, failed](Contents bytes) {
    const display::Texture picture(
        bytes ? display::Sheet::fromPicture(std::make_shared<const std::string>(*std::move(bytes)))
              : nullptr);
    if (picture) return done(picture);
    platform::log("no picture from ", address);
    if (failed) failed();
  });
}

// The key is made from the member `url`, because `file` has been moved from by then. This relies
// on `url` being declared before `key`.
LibData::LibData(std::string file, std::string name, std::string date, std::string kind)
    : url(std::move(file)),
      key(name.empty() ? fileName(url) : std::move(name)),
      version(std::move(date)),
      type(std::move(kind)) {}

void ALoader::load() {
  // A second call does nothing while a read is under way or after a success, so the signals don't
  // come twice for one load.
  if (isLoaded_ || reading_.active()) return;
  loadData.reset();
  Source& source = Source::getInstance();
  reading_ = source.read(
      source.getSafeFile(url()).value_or(url()),
      [this](Contents bytes) {
        if (!bytes) return finish("it can't be read");
        const auto size = static_cast<std::int64_t>(bytes->size());
        bytes_ = std::make_shared<const std::string>(*std::move(bytes));
        // Brings the progress to 100 even if the read never reported any. An empty file has a
        // total of 0, which calcPercent ignores.
        loadData.calcPercent(size, size);
        finish(open());
      },
      [this](std::int64_t received, std::int64_t total) { loadData.calcPercent(received, total); });
}

void ALoader::finish(std::string fault) {
  // With the read ended, load() may start again after a failure. `isLoaded_` is set before the
  // signals, so a listener to `completed` already finds the loader loaded.
  reading_.end();
  isLoaded_ = fault.empty();
  if (isLoaded_) return completed();
  fault.insert(0, url() + ": ");
  if (failed.heard()) return failed(fault);
  platform::log(fault);
}

std::string IMGLoader::open() {
  picture_ = display::Texture(display::Sheet::fromPicture(bytes_));
  return picture_ ? "" : "it is no picture";
}

std::string BinaryLoader::open() {
  auto file = platform::unpack(*bytes_, LARGEST_PICTURE_FILE);
  if (!file) return "it can't be unpacked";
  // From here on getByteArray() gives the unpacked file, which IMGLoader::open then decodes;
  // `loadData` has counted the packed size.
  bytes_ = std::make_shared<const std::string>(*std::move(file));
  return IMGLoader::open();
}

}  // namespace resources
