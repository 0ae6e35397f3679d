#pragma once

#include <compare>
#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "display/fonts.h"

using FT_Library = struct FT_LibraryRec_*;
using FT_Face = struct FT_FaceRec_*;

namespace display {

using FaceId = std::uint16_t;
inline constexpr FaceId TEXT_FACE = 0;

// So far above the base line lies the middle of Chinese letters and of figures, at size 1. It is
// also the middle of a line, so that both stand right in a button.
inline constexpr double MIDDLE = 0.36;

// How letters are made, in device pixels. With a reach they are only the rim around the letters.
struct Cut {
  FaceId face = TEXT_FACE;
  bool bold = false;
  double width = 0;  // an em's width
  double height = 0;
  double reachX = 0;
  double reachY = 0;
  double strength = 0;
  bool hollow = false;  // the rim leaves the letter free, which is to be seen through
};

struct Letter {
  Texture picture;        // none for a blank
  Rect place;             // measured from the pen, which stands on the base line
  bool coloured = false;  // it keeps its own colours
};

// White of some opacity.
struct Coverage {
  int width = 0;
  int height = 0;
  std::vector<std::uint8_t> bytes;
};

// The border around a letter, `margin` pixels larger on each side.
Coverage rimAround(const Coverage& letter, const Cut& cut, int margin);

class Fonts::Faces {
 public:
  Faces();
  ~Faces();
  void add(std::string name, const std::filesystem::path& file);
  void alias(std::string name, std::string_view known);
  void addPictures(std::string name, double lineHeight, std::map<char32_t, Texture> letters);

  FaceId find(std::string_view name) const;
  // How far a letter moves the pen on, at size 1: the same at all scales.
  double advance(FaceId face, char32_t character);
  // Good until the next call. Letters longest unused are forgotten when there are very many.
  const Letter& letter(const Cut& cut, char32_t character);

 private:
  struct Shape {
    FT_Face file = nullptr;  // neither file nor picture: a box stands for it
    unsigned glyph = 0;
    const Texture* picture = nullptr;
    double advance = 0;  // at size 1, as is the next
    double pictureHeight = 0;
  };
  struct Face {
    std::filesystem::path path;
    FT_Face file = nullptr;
    double lineHeight = 0;
    std::map<char32_t, Texture> pictures;
    std::unordered_map<char32_t, Shape> shapes;
  };
  struct Key {
    std::uint64_t letter, rim;
    friend bool operator==(const Key&, const Key&) = default;
  };
  struct Hash {
    std::size_t operator()(const Key& key) const {
      return (key.letter ^ key.rim * 0x9E3779B97F4A7C15) * 0xD6E8FEB86659FD93 >> 16;
    }
  };
  using Letters = std::unordered_map<Key, Letter, Hash>;

  Face& newFace(std::string name);
  const Shape& shape(FaceId face, char32_t character);
  bool look(Face& face, char32_t character, Shape& shape);
  bool lookForEmoji(char32_t character, Shape& shape);
  static Texture emoji(const Shape& shape, const Cut& cut);
  Letter make(const Cut& cut, char32_t character);
  Coverage draw(const Shape& shape, const Cut& cut, int& left, int& top);

  FT_Library library_ = nullptr;
  std::vector<std::unique_ptr<Face>> faces_;
  std::map<std::string, FaceId, std::less<>> names_;
  Face emoji_;
  // When the fresh ones have become many, they take the place of the old ones.
  Letters fresh_, old_;
  std::size_t freshBytes_ = 0;
};

}  // namespace display
