/*
 * Finds the glyph or picture for a character and makes the letter from it, mostly through
 * FreeType. shape() settles once per face and character where the letter comes from and how far it
 * moves the pen at size 1: the face itself, then the text face, then the emoji, and at last a box.
 * letter() has make() draw that shape for one cut and keeps the result in two maps, fresh and old.
 * Measuring needs no drawing, so a layout can ask for advances at no cost in pictures.
 */
#include "display/letters.h"

#include <ft2build.h>
#include FT_ADVANCES_H
#include FT_FREETYPE_H
#include FT_OUTLINE_H

#include <cmath>
#include <utility>

#include "platform/log.h"

namespace display {
namespace {

// More than the letters of the fullest screen. With the old ones, up to twice this much is kept.
constexpr std::size_t MOST_FRESH_BYTES = 6 << 20;

// Characters that steer others and show nothing themselves, such as the colour of a face's skin.
bool silent(char32_t c) {
  // A line break falls into the first range, so it has neither an advance nor a picture.
  return (c < 0x20 && c != '\t') || (c >= 0x7F && c < 0xA0) || (c >= 0x200B && c <= 0x200F) ||
         (c >= 0x202A && c <= 0x202E) || (c >= 0x2060 && c <= 0x206F) || c == 0x20E3 ||
         (c >= 0xFE00 && c <= 0xFE0F) || c == 0xFEFF || (c >= 0x1F3FB && c <= 0x1F3FF) ||
         (c >= 0xE0000 && c <= 0xE0FFF);
}

bool blank(char32_t c) {
  return c == ' ' || c == '\t' || c == 0xA0 || c == 0x3000 || silent(c);
}

Coverage box(const Cut& cut, double advance, int& left, int& top) {
  // For an em of 40 by 40 pixels and an advance of 1, the edge is 2, the box 33 wide and 28 high,
  // and it begins 3 pixels right of the pen. At least three edges each way leave a hole in even
  // the smallest box.
  const int edge = std::max(1, static_cast<int>(cut.height / 20));
  const int width = std::max(3 * edge, static_cast<int>(cut.width * (advance - 0.16)));
  const int height = std::max(3 * edge, static_cast<int>(cut.height * 2 * MIDDLE));
  left = static_cast<int>(cut.width * 0.08);
  top = height;
  Coverage drawn{width, height, std::vector<std::uint8_t>(width * height, 255)};
  for (int y = edge; y < height - edge; ++y)
    std::fill_n(&drawn.bytes[y * width + edge], width - 2 * edge, 0);
  return drawn;
}

Coverage framed(const Coverage& letter, int margin) {
  const int width = letter.width + 2 * margin, height = letter.height + 2 * margin;
  Coverage whole{width, height, std::vector<std::uint8_t>(width * height)};
  for (int y = 0; y < letter.height; ++y)
    std::copy_n(&letter.bytes[y * letter.width], letter.width,
                &whole.bytes[(y + margin) * width + margin]);
  return whole;
}

}  // namespace

Fonts::Faces::Faces() {
  FT_Init_FreeType(&library_);
  newFace("text");
}

Fonts::Faces::~Faces() {
  FT_Done_FreeType(library_);  // closes all files, too
}

Fonts::Faces::Face& Fonts::Faces::newFace(std::string name) {
  // The id is the index in faces_. A name given again leads to the new face from then on, while
  // ids handed out before still mean the former one. The faces are held by pointer, so references
  // to them outlast the growth of the vector.
  names_[std::move(name)] = static_cast<FaceId>(faces_.size());
  return *faces_.emplace_back(std::make_unique<Face>());
}

void Fonts::Faces::add(std::string name, const std::filesystem::path& path) {
  if (name == "emoji") {
    // The file is opened only when lookForEmoji() first needs it.
    emoji_.path = path;
    return;
  }
  FT_Face file = nullptr;
  // Only scalable faces will do: advances are taken in units of the em, and draw() works on
  // outlines.
  if (FT_New_Face(library_, path.c_str(), 0, &file) || !FT_IS_SCALABLE(file)) {
    platform::log("The typeface \"", name, "\" can't be read from ", path.string());
    if (file) FT_Done_Face(file);
    file = nullptr;
  }
  const bool text = name == "text";
  Face& face = text ? *faces_[TEXT_FACE] : newFace(std::move(name));
  face.path = path;
  face.file = file;
  if (!text) return;
  // The others may have borrowed letters, or boxes, from the face as it was.
  for (const auto& each : faces_) each->shapes.clear();
  fresh_.clear();
  old_.clear();
}

void Fonts::Faces::alias(std::string name, std::string_view known) {
  // The alias is settled now. If the known name isn't there yet, it means the text face, even when
  // that name is added later.
  names_[std::move(name)] = find(known);
}

void Fonts::Faces::addPictures(std::string name, double lineHeight,
                               std::map<char32_t, Texture> letters) {
  Face& face = newFace(std::move(name));
  face.lineHeight = lineHeight;
  face.pictures = std::move(letters);
}

FaceId Fonts::Faces::find(std::string_view name) const {
  const auto at = names_.find(name);
  return at == names_.end() ? TEXT_FACE : at->second;
}

double Fonts::Faces::advance(FaceId face, char32_t character) {
  return shape(face, character).advance;
}

const Fonts::Faces::Shape& Fonts::Faces::shape(FaceId id, char32_t character) {
  Face& face = *faces_[id];
  const auto [at, unknown] = face.shapes.try_emplace(character);
  Shape& shape = at->second;
  // A silent character keeps the empty shape, with an advance of 0.
  if (!unknown || silent(character)) return shape;
  if (character == '\t') character = ' ';
  // Each look leaves the shape untouched when it fails, so after all three it has neither file nor
  // picture and make() draws a box. An unknown Latin letter then takes half an em, an unknown
  // Chinese one a whole em.
  if (!look(face, character, shape) && !look(*faces_[TEXT_FACE], character, shape) &&
      !lookForEmoji(character, shape))
    shape.advance = blank(character) || character < 0x2E80 ? 0.5 : 1;
  return shape;
}

bool Fonts::Faces::look(Face& face, char32_t character, Shape& shape) {
  if (const auto at = face.pictures.find(character); at != face.pictures.end()) {
    const Texture& picture = at->second;
    // A picture 36 wide in a face with a line height of 48 has an advance of 0.75. The pointer
    // stays good because a face's pictures aren't changed after addPictures().
    shape = {nullptr, 0, &picture, picture.width / face.lineHeight,
             picture.height / face.lineHeight};
    return true;
  }
  // FreeType answers 0 for a character that the face lacks.
  const FT_UInt glyph = face.file ? FT_Get_Char_Index(face.file, character) : 0;
  if (!glyph) return false;
  FT_Fixed advance = 0;
  if (FT_Get_Advance(face.file, glyph, FT_LOAD_NO_SCALE, &advance)) {
    platform::log("The typeface in ", face.path.string(), " is damaged");
    // The file stays open, since shapes found earlier still point to it.
    face.file = nullptr;  // others lend it their letters from now on
    return false;
  }
  // Without scaling, the advance comes in font units: 512 of 1024 units per em make 0.5, whatever
  // size was last set for the file.
  shape = {face.file, glyph, nullptr, static_cast<double>(advance) / face.file->units_per_EM};
  return true;
}

bool Fonts::Faces::lookForEmoji(char32_t character, Shape& shape) {
  FT_Face& file = emoji_.file;
  // Taking the path away makes this a single try: a file that can't be read isn't opened, or
  // logged, again for each character.
  if (const auto path = std::exchange(emoji_.path, {}); !path.empty())
    if (FT_New_Face(library_, path.c_str(), 0, &file) || FT_Select_Size(file, 0)) {
      platform::log("The emoji can't be read from ", path.string());
      if (file) FT_Done_Face(file);
      file = nullptr;
    }
  const FT_UInt glyph = file ? FT_Get_Char_Index(file, character) : 0;
  if (glyph) shape = {file, glyph, nullptr, 1.06, 1};
  return glyph;
}

const Letter& Fonts::Faces::letter(const Cut& cut, char32_t character) {
  const auto steps = [](double pixels) {
    return static_cast<std::uint64_t>(std::lround(pixels * 32)) & 0xFFFF;
  };
  // Lengths count in steps of 1/32 pixel, so 20.5 becomes 656, and 16 bits tell them apart below
  // 2048 pixels. The character has the lowest 21 bits and the face bits 22 to 31, so only ids up
  // to 1023 stay clear of the width.
  const Key key{character | std::uint64_t{cut.bold} << 21 | std::uint64_t{cut.face} << 22 |
                    steps(cut.width) << 32 | steps(cut.height) << 48,
                steps(cut.reachX) | steps(cut.reachY) << 16 | steps(cut.strength) << 32 |
                    std::uint64_t{cut.hollow} << 48};
  if (const auto at = fresh_.find(key); at != fresh_.end()) return at->second;
  // The old letters are dropped here and the fresh ones become old. A letter asked for again moves
  // back to the fresh ones without being drawn anew, so only those unused since the last change
  // are lost.
  if (freshBytes_ > MOST_FRESH_BYTES) {
    old_ = std::exchange(fresh_, {});
    freshBytes_ = 0;
  }
  const auto known = old_.find(key);
  const auto at = known != old_.end() ? fresh_.insert(old_.extract(known)).position
                                      : fresh_.emplace(key, make(cut, character)).first;
  const Texture& picture = at->second.picture;
  freshBytes_ += sizeof(Letters::value_type) +
                 static_cast<std::size_t>(picture.area.width * picture.area.height) *
                     (at->second.coloured ? 4 : 1);
  return at->second;
}

Letter Fonts::Faces::make(const Cut& cut, char32_t character) {
  const Shape& shape = this->shape(cut.face, character);
  const bool rim = cut.reachX > 0 || cut.reachY > 0;
  if (blank(character)) return {};
  // A box has no file, and neither have emoji that aren't open, so the test for a file keeps a box
  // from passing as an emoji. Neither emoji nor pictures get a rim. With an em of 40, an emoji
  // reaches from 34.4 above the base line to 5.6 below, around the middle at 14.4.
  if (const bool coloured = shape.file && shape.file == emoji_.file; coloured || shape.picture) {
    if (rim) return {};
    // Pictures of different heights share their middle line, which is that of the other letters.
    return {coloured ? emoji(shape, cut) : *shape.picture,
            {0, -(MIDDLE + shape.pictureHeight / 2) * cut.height, shape.advance * cut.width,
             shape.pictureHeight * cut.height},
            coloured};
  }
  int left = 0, top = 0;
  Coverage drawn = shape.file ? draw(shape, cut, left, top) : box(cut, shape.advance, left, top);
  if (drawn.bytes.empty()) return {};
  // One clear pixel all around, so that edges stay smooth where letters are turned or scaled.
  const int margin = 1 + static_cast<int>(std::ceil(std::max(cut.reachX, cut.reachY)));
  Coverage whole = rim ? rimAround(drawn, cut, margin) : framed(drawn, margin);
  // FreeType counts the top upwards from the base line, while y grows downwards here. A left of 2
  // and a top of 20 with a margin of 1 put the corner at 1, -21.
  const Rect place{double(left - margin), double(-top - margin), double(whole.width),
                   double(whole.height)};
  return {Texture(Sheet::fromCoverage(whole.width, whole.height, std::move(whole.bytes))), place};
}

Texture Fonts::Faces::emoji(const Shape& shape, const Cut& cut) {
  if (FT_Load_Glyph(shape.file, shape.glyph, FT_LOAD_COLOR)) return {};
  const FT_Bitmap& bitmap = shape.file->glyph->bitmap;
  if (bitmap.pixel_mode != FT_PIXEL_MODE_BGRA) return {};
  platform::Bitmap drawn{int(bitmap.width), int(bitmap.rows), {}};
  for (int y = 0; y < drawn.height; ++y)
    for (int x = 0; x < drawn.width; ++x) {
      // FreeType stores blue, green, red and opacity, and its rows lie a pitch apart, which
      // needn't be the width times 4.
      const std::uint8_t* pixel = bitmap.buffer + std::ptrdiff_t{y} * bitmap.pitch + 4 * x;
      drawn.rgba.insert(drawn.rgba.end(), {pixel[2], pixel[1], pixel[0], pixel[3]});
    }
  return Texture(Sheet::fromBitmap(std::move(drawn), std::lround(shape.advance * cut.width)));
}

Coverage Fonts::Faces::draw(const Shape& shape, const Cut& cut, int& left, int& top) {
  // FreeType takes sizes in 1/64 point, and at 72 dots per inch a point is a pixel. The size is
  // set each time because all cuts share the file.
  const auto width = std::lround(cut.width * 64), height = std::lround(cut.height * 64);
  FT_Set_Char_Size(shape.file, width, height, 72, 72);
  if (FT_Load_Glyph(shape.file, shape.glyph, FT_LOAD_NO_BITMAP | FT_LOAD_NO_HINTING)) return {};
  FT_GlyphSlot slot = shape.file->glyph;
  if (cut.bold) {
    // For an em 40 pixels high this is 91/64, about 1.4 pixels. Moving back by half spreads the
    // growth to both sides. The advance stays that of the plain letter, so bold text is laid out
    // just as wide.
    const FT_Pos more = height / 28;
    FT_Outline_Embolden(&slot->outline, more);
    FT_Outline_Translate(&slot->outline, -more / 2, -more / 2);
  }
  if (FT_Render_Glyph(slot, FT_RENDER_MODE_NORMAL)) return {};
  const FT_Bitmap& bitmap = slot->bitmap;
  Coverage drawn{int(bitmap.width), int(bitmap.rows), {}};
  drawn.bytes.reserve(std::size_t(bitmap.width) * bitmap.rows);
  for (int y = 0; y < drawn.height; ++y) {
    // Rows are copied one by one to leave out what pads them. A glyph without ink gives no bytes,
    // and make() then returns no picture.
    const std::uint8_t* row = bitmap.buffer + std::ptrdiff_t{y} * bitmap.pitch;
    drawn.bytes.insert(drawn.bytes.end(), row, row + drawn.width);
  }
  left = slot->bitmap_left;
  top = slot->bitmap_top;
  return drawn;
}

}  // namespace display
