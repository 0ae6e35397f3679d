#include "display/texture_file.h"

#include <algorithm>
#include <zlib.h>
#include <zstd.h>

#include "platform/log.h"

namespace display {
namespace {

// All numbers have four bytes, the lowest first: MAGIC, VERSION, the number of pages; then for each
// page its pixel format, width, height, the length and the CRC-32 of what follows: a zstd frame.
constexpr std::string_view MAGIC = "MVTX";
constexpr std::uint32_t VERSION = 1;
constexpr std::uint32_t RGBA8 = 1;  // as in a bitmap
constexpr std::uint32_t MOST_PAGES = 4096;

// Much smaller files than the quick levels give; the highest ones take seconds a page.
constexpr int PACKING_LEVEL = 12;
constexpr int PACKING_WINDOW = 20;  // as a power of two: what unpacking must keep in memory

std::uint32_t checksum(std::string_view bytes, std::uint32_t before = 0) {
  return std::uint32_t(
      crc32_z(before, reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size()));
}

void append(std::string& out, std::uint32_t number) {
  for (int shift = 0; shift < 32; shift += 8) out.push_back(char(number >> shift));
}

constexpr std::size_t START = MAGIC.size() + 8, PAGE_START = 20;  // bytes before the pages, a page

// What is left to read. Past the end all numbers are 0.
struct Numbers {
  std::string_view rest;

  std::uint32_t next() {
    std::uint32_t value = 0;
    for (int shift = 0; shift < 32 && !rest.empty(); shift += 8, rest.remove_prefix(1))
      value |= std::uint32_t(std::uint8_t(rest.front())) << shift;
    return value;
  }
};

// A page's zstd frame in its texture file. It is read by pieces: fresh memory for a whole one would
// take longer to provide than to fill.
struct PackedPage {
  static constexpr std::size_t PIECE = 128 << 10;

  std::shared_ptr<const Atlas::Reread> file;
  std::size_t at;
  std::uint32_t length, sum;

  std::string piece(std::size_t from) const {
    return (*file)(at + from, std::min(PIECE, length - from));
  }
  // Its first piece, or nothing if the file has changed since it was checked.
  std::string begin() const {
    std::string first = piece(0);
    std::uint32_t found = checksum(first);
    for (std::size_t from = PIECE; from < length; from += PIECE)
      found = checksum(piece(from), found);
    return found == sum ? first : std::string();
  }
};

class PackedSheet final : public Sheet {
 public:
  PackedSheet(int width, int height, PackedPage page)
      : Sheet(width, height), page_(std::move(page)) {}

 private:
  void unpack(int firstRow, int rows, std::uint8_t* rgba) const override {
    ZSTD_DCtx* const unpacker = commonUnpacker();
    if (firstRow == 0) {
      ZSTD_DCtx_reset(unpacker, ZSTD_reset_session_only);
      next(0, page_.begin());
    }
    ZSTD_outBuffer out{rgba, std::size_t(width()) * rows * 4, 0};
    while (!damaged_ && out.pos < out.size) {
      const std::size_t before = out.pos + rest_.pos;
      const std::size_t result = ZSTD_decompressStream(unpacker, &out, &rest_);
      if (!ZSTD_isError(result) && out.pos + rest_.pos > before) continue;
      const std::size_t read = read_ + piece_.size();
      if (!ZSTD_isError(result) && !piece_.empty() && read < page_.length) {
        next(read, page_.piece(read));
        continue;
      }
      platform::log("A page of pictures can't be unpacked; it stays transparent");
      damaged_ = true;
    }
    std::fill(rgba + out.pos, rgba + out.size, std::uint8_t(0));
    if (firstRow + rows == height()) std::string().swap(piece_);  // clear() would keep its memory
  }

  void next(std::size_t from, std::string piece) const {
    read_ = from;
    piece_ = std::move(piece);
    rest_ = {piece_.data(), piece_.size(), 0};
    if (from == 0) damaged_ = false;
  }

  // One after the other, the sheets are unpacked from their first row to their last.
  static ZSTD_DCtx* commonUnpacker() {
    static const std::unique_ptr<ZSTD_DCtx, decltype(&ZSTD_freeDCtx)> common(ZSTD_createDCtx(),
                                                                             ZSTD_freeDCtx);
    return common.get();
  }

  const PackedPage page_;
  // These are only of use from the first row to the last.
  mutable std::size_t read_ = 0;  // where the piece begins in the page
  mutable std::string piece_;
  mutable ZSTD_inBuffer rest_{};
  mutable bool damaged_ = false;
};

}  // namespace

std::string packPages(std::span<const platform::Bitmap> pages) {
  std::string out(MAGIC);
  append(out, VERSION);
  append(out, std::uint32_t(pages.size()));
  const std::unique_ptr<ZSTD_CCtx, decltype(&ZSTD_freeCCtx)> packer(ZSTD_createCCtx(),
                                                                    ZSTD_freeCCtx);
  ZSTD_CCtx_setParameter(packer.get(), ZSTD_c_compressionLevel, PACKING_LEVEL);
  ZSTD_CCtx_setParameter(packer.get(), ZSTD_c_windowLog, PACKING_WINDOW);
  std::string packed;
  for (const platform::Bitmap& page : pages) {
    packed.resize(ZSTD_compressBound(page.rgba.size()));
    packed.resize(ZSTD_compress2(packer.get(), packed.data(), packed.size(), page.rgba.data(),
                                 page.rgba.size()));
    append(out, RGBA8);
    append(out, std::uint32_t(page.width));
    append(out, std::uint32_t(page.height));
    append(out, std::uint32_t(packed.size()));
    append(out, checksum(packed));
    out += packed;
  }
  return out;
}

std::vector<std::shared_ptr<const Sheet>> readPages(std::string bytes, std::string& fault,
                                                    Atlas::Reread reread) {
  const auto damaged = [&](std::string_view reason) {
    fault = reason;
    return std::vector<std::shared_ptr<const Sheet>>();
  };
  const auto file = std::make_shared<const std::string>(std::move(bytes));
  if (file->starts_with("\x89PNG")) {
    auto page = Sheet::fromPicture(file);
    if (!page) return damaged("the PNG picture is damaged");
    if (Texture(page).width != page->width())
      return damaged("the PNG picture is too large for a page");
    return {std::move(page)};
  }
  const Atlas::Reread inMemory = [file](std::size_t at, std::size_t length) {
    return at < file->size() ? file->substr(at, length) : std::string();
  };
  const auto source = std::make_shared<const Atlas::Reread>(reread ? std::move(reread) : inMemory);
  const Atlas::Reread& read = file->empty() ? *source : inMemory;

  const std::string start = read(0, START + PAGE_START);
  if (!start.starts_with(MAGIC)) return damaged("it is no texture file");
  Numbers numbers{std::string_view(start).substr(MAGIC.size())};
  if (numbers.next() != VERSION) return damaged("it has a version that isn't known");
  const std::uint32_t count = numbers.next();
  if (count == 0 || count > MOST_PAGES) return damaged("its number of pages is impossible");
  std::vector<std::shared_ptr<const Sheet>> pages;
  std::string piece;  // a page's frame, and the start of the next page
  std::size_t at = START + PAGE_START;
  while (pages.size() < count) {
    if (numbers.next() != RGBA8) return damaged("a page has a pixel format that isn't known");
    const std::uint32_t width = numbers.next(), height = numbers.next();
    if (width - 1 >= Sheet::LARGEST || height - 1 >= Sheet::LARGEST)
      return damaged("a page has an impossible size");
    const std::size_t pixels = std::size_t(width) * height * 4;
    const std::uint32_t length = numbers.next(), sum = numbers.next();
    if (length > ZSTD_compressBound(pixels)) return damaged("a page has an impossible length");
    piece = read(at, length + (pages.size() + 1 < count ? PAGE_START : 0));
    if (piece.size() < length) return damaged("it ends too early");
    const std::string_view packed = std::string_view(piece).substr(0, length);
    if (checksum(packed) != sum || ZSTD_getFrameContentSize(packed.data(), packed.size()) != pixels)
      return damaged("the pixels of a page are damaged");
    pages.push_back(std::make_shared<PackedSheet>(int(width), int(height),
                                                  PackedPage{source, at, length, sum}));
    numbers = {std::string_view(piece).substr(length)};
    at += piece.size();
  }
  if (!read(at, 1).empty()) return damaged("there is more in it than its pages");
  return pages;
}

bool isTextureFile(const Atlas::Reread& file) {
  return file && file(0, MAGIC.size()) == MAGIC;
}

std::shared_ptr<const Atlas> Atlas::read(std::string texture, std::string_view description,
                                         std::string& fault, Reread reread) {
  const auto pages = readPages(std::move(texture), fault, std::move(reread));
  if (pages.empty()) return nullptr;
  const std::vector<PagePicture> pictures = readDescription(description, fault);
  if (pictures.empty()) return nullptr;

  const auto atlas = std::make_shared<Atlas>();
  for (const PagePicture& picture : pictures) {
    const auto within = [](int from, int length, int whole) {
      return from >= 0 && length > 0 && length <= whole && from <= whole - length;
    };
    if (picture.page < 0 || picture.page >= int(pages.size()) ||
        !within(picture.x, picture.width, pages[picture.page]->width()) ||
        !within(picture.y, picture.height, pages[picture.page]->height()) ||
        !within(picture.left, picture.width, picture.fullWidth) ||
        !within(picture.top, picture.height, picture.fullHeight)) {
      fault = "the picture \"" + picture.name + "\" has an impossible place";
      return nullptr;
    }
    Texture whole;
    whole.sheet = pages[picture.page];
    whole.area = Rect(picture.x, picture.y, picture.width, picture.height);
    whole.content = Rect(picture.left, picture.top, picture.width, picture.height);
    whole.width = picture.fullWidth;
    whole.height = picture.fullHeight;
    atlas->pictures_.insert_or_assign(picture.name, std::move(whole));
  }
  return atlas;
}

}  // namespace display
