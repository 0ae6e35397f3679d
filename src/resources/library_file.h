#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "display/container.h"
#include "platform/bitmap.h"
#include "resources/loaders.h"

namespace resources {

// Pictures around an origin, the later ones above the earlier ones.
struct Drawing {
  struct Part {
    const platform::Bitmap* picture;
    display::Point place;
  };
  std::vector<Part> parts;

  display::Rect bounds() const;
  platform::Bitmap render(const display::Rect& area) const;  // places the parts on whole pixels
};

using FrameSequence = std::vector<Drawing>;

// A resource library file: pictures, sprites, moving pictures and sounds by their class names. It
// is data alone: nothing in it is run. Its first line is a JSON object, and behind it stand the
// PNG, JPEG and MP3 files that this names by their beginning and length. A picture comes before the
// sprites and frames that show it, each time with its place from their origin:
//
//   {"sword": {"picture": [0, 812]}, "bell": {"sound": [812, 4096]},
//    "banner": {"sprite": [["sword", -10, 0], ["sword", 2, 5]]},
//    "walk": {"frames": [[["sword", 0, 0]], [["sword", 4, 0]]]}}
//
// The library's main sequence has the empty name.
class Library {
 public:
  struct Sound {
    std::string file;
  };
  using Symbol = std::variant<platform::Bitmap, Drawing, FrameSequence, Sound>;

  static std::shared_ptr<const Library> read(std::string_view file);  // null for a damaged one

  // Null where there is nothing of that kind under the name.
  const Symbol* getClass(std::string_view name) const;
  template <class Kind>
  const Kind* get(std::string_view name) const {
    const Symbol* symbol = getClass(name);
    return symbol ? std::get_if<Kind>(symbol) : nullptr;
  }

  std::unique_ptr<display::Container> getSprite(std::string_view name) const;
  // Whatever can be seen: a picture, a sprite, or a moving picture that plays.
  std::unique_ptr<display::Container> getSkin(std::string_view name) const;

 private:
  std::map<std::string, Symbol, std::less<>> symbols_;  // drawings point at pictures in here
};

class SWFLoader final : public ALoader {
 public:
  using ALoader::ALoader;
  const Library& library() const { return *library_; }  // only once it is loaded

 private:
  std::string open() override {
    library_ = Library::read(*bytes_);
    return library_ ? "" : "it is no library";
  }

  std::shared_ptr<const Library> library_;
};

}  // namespace resources
