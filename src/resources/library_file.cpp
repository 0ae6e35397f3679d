/*
 * Turns the bytes of a library file into named symbols and builds display objects from them.
 * Library::read fills the symbol table once; afterwards the library is handed out as const, and
 * getClass is the lookup behind the other getters. Sprites and frames hold no pixels of their own
 * but point at pictures in the same table, so a Drawing must not outlive its library. getSprite
 * and getSkin make a new container with new textures at each call, which the caller then owns.
 */
#include "resources/library_file.h"

#include <algorithm>
#include <cmath>

#include "display/image.h"
#include "display/movie.h"
#include "platform/json.h"

namespace resources {
namespace {

using display::Container;
using display::Rect;
using platform::Bitmap;
using platform::Json;

display::Texture textureOf(const Bitmap& picture) {
  return display::Texture(display::Sheet::fromBitmap(picture));
}

std::unique_ptr<Container> spriteOf(const Drawing& drawing) {
  auto sprite = std::make_unique<Container>();
  for (const Drawing::Part& part : drawing.parts)
    sprite->add<display::Image>(textureOf(*part.picture)).moveTo(part.place.x, part.place.y);
  return sprite;
}

std::unique_ptr<Container> movieOf(const FrameSequence& sequence) {
  Rect all;
  // One area around all frames gives every rendered frame the same size and origin, so that the
  // figure doesn't jump as the frames change.
  for (const Drawing& frame : sequence) all = all.united(frame.bounds());
  std::vector<display::Texture> frames;
  for (const Drawing& frame : sequence) frames.push_back(textureOf(frame.render(all)));
  auto skin = std::make_unique<Container>();
  auto& movie = skin->add<display::Movie>();
  movie.addFrames(frames);
  // Truncated just as in Drawing::render, so that the two offsets cancel out: with all.x at -10.4
  // the movie stands at -10, a part at 2 is drawn in column 12, and it appears at 2 again.
  movie.moveTo(std::trunc(all.x), std::trunc(all.y));
  movie.start();
  return skin;
}

// Lays a picture over another. Both have their colours multiplied by their opacity.
void lay(const Bitmap& picture, int x, int y, Bitmap& onto) {
  // Clips to the part that both pictures share. With x at -3 the loop begins at column 0 of
  // `onto`, which takes column 3 of the picture.
  const int left = std::max(x, 0), right = std::min(x + picture.width, onto.width);
  const int top = std::max(y, 0), bottom = std::min(y + picture.height, onto.height);
  for (int row = top; row < bottom; ++row)
    for (int column = left; column < right; ++column) {
      const auto* from = &picture.rgba[(std::size_t(row - y) * picture.width + (column - x)) * 4];
      auto* to = &onto.rgba[(std::size_t(row) * onto.width + column) * 4];
      // What lies below shows through by the share that the upper alpha leaves. Red 128 with alpha
      // 128 over white gives 128 + 255 * 127 / 255 = 255 for red and 127 for green. A colour is at
      // most its alpha here, so the sum stays within a byte.
      for (int i = 0; i < 4; ++i)
        to[i] = static_cast<std::uint8_t>(from[i] + to[i] * (255 - from[3]) / 255);
    }
}

}  // namespace

Rect Drawing::bounds() const {
  Rect all;
  for (const Part& part : parts)
    all = all.united(
        {part.place.x, part.place.y, double(part.picture->width), double(part.picture->height)});
  return all;
}

Bitmap Drawing::render(const Rect& area) const {
  Bitmap bitmap{int(area.width), int(area.height), {}};
  // The new bytes are zero, so whatever no part covers stays fully transparent.
  bitmap.rgba.resize(std::size_t(bitmap.width) * bitmap.height * 4);
  for (const Part& part : parts)
    lay(*part.picture, int(std::lround(part.place.x - std::trunc(area.x))),
        int(std::lround(part.place.y - std::trunc(area.y))), bitmap);
  return bitmap;
}

// Any exception on the way, from a missing key to a value of the wrong type, ends in the handler
// below, so a caller gets a complete library or null.
std::shared_ptr<const Library> Library::read(std::string_view file) try {
  const std::size_t line = file.find('\n');
  const auto index = platform::parseJson(file.substr(0, line));
  if (!index || !index->is_object() || line == file.npos) return nullptr;
  const std::string_view files = file.substr(line + 1);
  // Places count from behind the first line break: [812, 4096] is the 4096 bytes that start 812
  // bytes after it. A beginning past the end throws.
  const auto fileAt = [&](const Json& place) {
    return files.substr(place.at(0).get<std::size_t>(), place.at(1).get<std::size_t>());
  };

  const auto library = std::make_shared<Library>();
  auto& symbols = library->symbols_;
  const auto drawing = [&](const Json& parts) {
    Drawing made;
    // A name that isn't read yet makes at() throw, and one that is no picture makes std::get
    // throw. The address taken here stays good while more symbols are added, because a std::map
    // doesn't move its entries.
    for (const Json& part : parts)
      made.parts.push_back({&std::get<Bitmap>(symbols.at(part.at(0).get<std::string>())),
                            {part.at(1).get<double>(), part.at(2).get<double>()}});
    return made;
  };
  for (const auto& [name, symbol] : index->items()) {
    if (symbol.contains("picture")) {
      symbols.emplace(name, platform::decodePicture(fileAt(symbol["picture"])).value());
    } else if (symbol.contains("sprite")) {
      symbols.emplace(name, drawing(symbol["sprite"]));
    } else if (symbol.contains("sound")) {
      symbols.emplace(name, Sound{std::string(fileAt(symbol["sound"]))});
    } else {
      // The last kind is not tested for: at() throws if there are no "frames" either, so an
      // unknown kind of symbol rejects the whole file.
      FrameSequence frames;
      for (const Json& frame : symbol.at("frames")) frames.push_back(drawing(frame));
      symbols.emplace(name, std::move(frames));
    }
  }
  return library;
} catch (const std::exception&) {  // something is missing, or of another kind than it should be
  return nullptr;
}

const Library::Symbol* Library::getClass(std::string_view name) const {
  const auto found = symbols_.find(name);
  return found == symbols_.end() ? nullptr : &found->second;
}

std::unique_ptr<Container> Library::getSprite(std::string_view name) const {
  const auto* drawing = get<Drawing>(name);
  return drawing ? spriteOf(*drawing) : nullptr;
}

std::unique_ptr<Container> Library::getSkin(std::string_view name) const {
  // A lone picture becomes a drawing of one part. A name stands for one kind only, so the order of
  // these tests doesn't matter; a sound or an unknown name ends as null in getSprite.
  if (const auto* picture = get<Bitmap>(name)) return spriteOf({{{picture, {}}}});
  if (const auto* sequence = get<FrameSequence>(name)) return movieOf(*sequence);
  return getSprite(name);
}

}  // namespace resources
