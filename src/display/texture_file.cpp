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

std::uint32_t checksum(std::string_view bytes) {
  return std::uint32_t(
      crc32_z(0, reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size()));
}

void append(std::string& out, std::uint32_t number) {
  for (int shift = 0; shift < 32; shift += 8) out.push_back(char(number >> shift));
}

// What is left to read. Past the end all numbers are 0 and all pieces empty.
struct Reader {
  std::string_view rest;

  std::string_view piece(std::size_t length) {
    if (length > rest.size()) return rest = {};
    const std::string_view taken = rest.substr(0, length);
    rest.remove_prefix(length);
    return taken;
  }
  std::uint32_t number() {
    std::uint32_t value = 0;
    int shift = 0;
    for (const char byte : piece(4)) {
      value |= std::uint32_t(std::uint8_t(byte)) << shift;
      shift += 8;
    }
    return value;
  }
};

// A page's zstd frame in its texture file.
struct PackedPage {
  std::shared_ptr<const Atlas::Reread> file;
  std::size_t at;
  std::uint32_t length, sum;

  // Empty if the file has changed since it was checked.
  std::string read() const {
    std::string bytes = (*file)(at, length);
    return checksum(bytes) == sum ? bytes : std::string();
  }
};

class PackedSheet final : public Sheet {
 public:
  PackedSheet(int width, int height, PackedPage page)
      : Sheet(width, height), page_(std::move(page)) {}

 private:
  void unpack(int firstRow, int rows, std::uint8_t* rgba) const override {
    if (firstRow == 0) {
      unpacker_.reset(ZSTD_createDCtx());
      packed_ = page_.read();
      rest_ = {packed_.data(), packed_.size(), 0};
    }
    ZSTD_outBuffer out{rgba, std::size_t(width()) * rows * 4, 0};
    while (unpacker_ && out.pos < out.size) {
      const std::size_t before = out.pos + rest_.pos;
      const std::size_t result = ZSTD_decompressStream(unpacker_.get(), &out, &rest_);
      if (!ZSTD_isError(result) && out.pos + rest_.pos > before) continue;
      platform::log("A page of pictures can't be unpacked; it stays transparent");
      unpacker_.reset();
    }
    std::fill(rgba + out.pos, rgba + out.size, std::uint8_t(0));
    if (firstRow + rows == height()) {
      unpacker_.reset();
      std::string().swap(packed_);  // clear() would keep its memory
    }
  }

  struct Free {
    void operator()(ZSTD_DCtx* unpacker) const { ZSTD_freeDCtx(unpacker); }
  };
  const PackedPage page_;
  // These three are held from the first row to the last.
  mutable std::string packed_;
  mutable std::unique_ptr<ZSTD_DCtx, Free> unpacker_;
  mutable ZSTD_inBuffer rest_{};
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
  if (!reread)
    reread = [file](std::size_t at, std::size_t length) { return file->substr(at, length); };
  const auto source = std::make_shared<const Atlas::Reread>(std::move(reread));
  Reader reader{*file};
  if (reader.piece(MAGIC.size()) != MAGIC) return damaged("it is no texture file");
  if (reader.number() != VERSION) return damaged("it has a version that isn't known");
  const std::uint32_t count = reader.number();
  if (count == 0 || count > MOST_PAGES) return damaged("its number of pages is impossible");
  std::vector<std::shared_ptr<const Sheet>> pages;
  while (pages.size() < count) {
    if (reader.number() != RGBA8) return damaged("a page has a pixel format that isn't known");
    const std::uint32_t width = reader.number(), height = reader.number();
    if (width - 1 >= Sheet::LARGEST || height - 1 >= Sheet::LARGEST)
      return damaged("a page has an impossible size");
    const std::uint32_t length = reader.number(), sum = reader.number();
    if (length > reader.rest.size()) return damaged("it ends too early");
    const PackedPage page{source, file->size() - reader.rest.size(), length, sum};
    const std::string_view packed = reader.piece(length);
    if (checksum(packed) != sum ||
        ZSTD_getFrameContentSize(packed.data(), packed.size()) != std::uint64_t(width) * height * 4)
      return damaged("the pixels of a page are damaged");
    pages.push_back(std::make_shared<PackedSheet>(int(width), int(height), page));
  }
  if (!reader.rest.empty()) return damaged("there is more in it than its pages");
  return pages;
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
