#include "resources/loaders.h"

#include "platform/log.h"
#include "resources/source.h"

namespace resources {

using Contents = platform::Files::Contents;

void AtlasLoader::load(const std::string& texResPath, const std::string& texXmlPath, Done done) {
  const auto readTexture = [this, texResPath, texXmlPath, done](Contents description) {
    if (!description) return done(nullptr, texXmlPath);
    const auto build = [texResPath, description = std::move(description), done](Contents texture) {
      if (!texture) return done(nullptr, texResPath);
      std::string fault;
      auto atlas = display::Atlas::read(std::move(*texture), *description, fault);
      done(atlas, atlas ? "" : texResPath + ": " + fault);
    };
    reading_ = Source::getInstance().read(texResPath, build);
  };
  reading_ = Source::getInstance().read(texXmlPath, readTexture);
}

void ResLoader::load(const std::string& address, Done done, std::function<void()> failed) {
  reading_ = Source::getInstance().read(address, [address, done, failed](Contents bytes) {
    auto picture = bytes ? platform::decodePicture(*bytes) : std::nullopt;
    if (picture) return done(display::Texture(display::Sheet::fromBitmap(std::move(*picture))));
    platform::log("no picture from ", address);
    if (failed) failed();
  });
}

}  // namespace resources
