/*
 * Reads atlases from the folder of built art and puts them into a library. `bringBuiltArt` takes
 * the keys from the start document and pushes each atlas that `builtAtlas` can give, passing over
 * the others. The atlases are shared: a static map holds them until the program ends.
 */
#include "support/built_art.h"

#include <fstream>
#include <map>
#include <span>
#include <sstream>

#include "core/documents.h"
#include "platform/log.h"
#include "support/documents.h"
#include "support/folders.h"

namespace tests {
namespace {

std::shared_ptr<const display::Atlas> readAtlas(const std::string& key) {
  std::ifstream description(builtFolder() / (key + ".xml"));
  if (!description) return nullptr;
  std::ostringstream pictures;
  pictures << description.rdbuf();
  const auto texture =
      std::make_shared<std::ifstream>(builtFolder() / (key + "_etc.atf"), std::ios::binary);
  const auto piece = [texture](std::size_t at, std::span<char> bytes) {
    // A read that hit the end of the file leaves its error flags set, and with them the next seek
    // would fail.
    texture->clear();
    texture->seekg(std::streamoff(at));
    texture->read(bytes.data(), std::streamsize(bytes.size()));
    return std::size_t(texture->gcount());
  };
  std::string fault;
  auto atlas = display::Atlas::read({}, pictures.str(), fault, piece);
  if (!atlas) platform::log("no pictures from ", key, ": ", fault);
  return atlas;
}

}  // namespace

std::shared_ptr<const display::Atlas> builtAtlas(const std::string& key) {
  static std::map<std::string, std::shared_ptr<const display::Atlas>> known;
  // A failure is remembered as well: the null stays in the map, and the files aren't tried again.
  const auto [place, isNew] = known.try_emplace(key);
  if (isNew) place->second = readAtlas(key);
  return place->second;
}

void bringBuiltArt(resources::ResLib& library) {
  readDocument(*core::builtInDocument("Game_initxml"), [&](platform::XmlElement start) {
    for (const platform::XmlElement& pack : start.all("cn_reslist/gameres"))
      if (const std::string key(*pack.attribute("key")); auto atlas = builtAtlas(key))
        library.push(key, std::move(atlas));
  });
}

}  // namespace tests
