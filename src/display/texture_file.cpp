#include "display/texture_file.h"

#include <algorithm>
#include <optional>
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

constexpr std::size_t START = MAGIC.size() + 8, PAGE_START = 20;  // lengths of the two headers
constexpr std::size_t FRAME_START = 18;  // bytes that tell how much a zstd frame holds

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

// Goes through a part of a texture file. Only one reader is at work at a time, so that all use one
// room: fresh memory would take longer to provide than to fill.
class Reader {
 public:
  static constexpr std::size_t ROOM = 128 << 10;

  Reader(const Atlas::Reread& file, std::size_t at, std::size_t length)
      : file_(&file), next_(at), unread_(length) {}

  // The next bytes, or fewer where the part ends: `ROOM` at most, and good until the next call.
  std::string_view look(std::size_t length) {
    if (here_.size() < length && unread_ > 0) {
      static std::vector<char> room(ROOM);
      std::copy(here_.begin(), here_.end(), room.begin());
      const std::span<char> free = std::span(room).subspan(here_.size());
      const std::size_t read = (*file_)(next_, free.first(std::min(free.size(), unread_)));
      here_ = {room.data(), here_.size() + read};
      next_ += read;
      unread_ = read > 0 ? unread_ - read : 0;
    }
    return here_.substr(0, length);
  }
  std::string_view take(std::size_t length) {
    const std::string_view taken = look(length);
    here_.remove_prefix(taken.size());
    return taken;
  }
  std::size_t place() const { return next_ - here_.size(); }

  // The sum of the next `length` bytes, which it takes; none if there are fewer.
  std::optional<std::uint32_t> checksum(std::size_t length) {
    std::uint32_t sum = 0;
    while (length > 0) {
      const std::string_view piece = take(std::min(length, ROOM));
      if (piece.empty()) return {};
      sum = display::checksum(piece, sum);
      length -= piece.size();
    }
    return sum;
  }

 private:
  const Atlas::Reread* file_;
  std::size_t next_, unread_;
  std::string_view here_;  // the unread part of the room
};

// A page's zstd frame in its texture file.
struct PackedPage {
  std::shared_ptr<const Atlas::Reread> file;
  std::size_t at;
  std::uint32_t length, sum;

  Reader read() const { return {*file, at, length}; }
};

// One after the other, the sheets are unpacked from their first row to their last.
class Unpacker {
 public:
  static Unpacker& common() {
    static Unpacker common;
    return common;
  }

  void begin(const PackedPage& page) {
    ZSTD_DCtx_reset(zstd_.get(), ZSTD_reset_session_only);
    packed_ = {};
    reader_ = page.read();
    reader_->look(Reader::ROOM);
    damaged_ = Reader(*reader_).checksum(page.length) != page.sum;  // the file may have changed
    if (page.length > Reader::ROOM) reader_ = page.read();          // its start has left the room
  }

  void unpack(std::span<std::uint8_t> rgba) {
    ZSTD_outBuffer out{rgba.data(), rgba.size(), 0};
    while (!damaged_ && out.pos < out.size) {
      if (packed_.pos == packed_.size) {
        const std::string_view piece = reader_->take(Reader::ROOM);
        packed_ = {piece.data(), piece.size(), 0};
      }
      const std::size_t before = out.pos + packed_.pos;
      const std::size_t result = ZSTD_decompressStream(zstd_.get(), &out, &packed_);
      damaged_ = ZSTD_isError(result) || out.pos + packed_.pos == before;
    }
    std::fill(rgba.begin() + out.pos, rgba.end(), std::uint8_t(0));
  }

  bool damaged() const { return damaged_; }

 private:
  const std::unique_ptr<ZSTD_DCtx, decltype(&ZSTD_freeDCtx)> zstd_{ZSTD_createDCtx(),
                                                                   ZSTD_freeDCtx};
  std::optional<Reader> reader_;
  ZSTD_inBuffer packed_{};  // what was read and is still to be unpacked
  bool damaged_ = false;
};

class PackedSheet final : public Sheet {
 public:
  PackedSheet(int width, int height, PackedPage page)
      : Sheet(width, height), page_(std::move(page)) {}

 private:
  void unpack(int firstRow, int rows, std::uint8_t* rgba) const override {
    Unpacker& unpacker = Unpacker::common();
    if (firstRow == 0) unpacker.begin(page_);
    unpacker.unpack({rgba, std::size_t(width()) * rows * 4});
    if (firstRow + rows == height() && unpacker.damaged())
      platform::log("A page of pictures can't be unpacked; it stays transparent");
  }
  const PackedPage page_;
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

std::vector<std::shared_ptr<const Sheet>> readPages(std::shared_ptr<const std::string> file,
                                                    std::string& fault, Atlas::Reread reread) {
  const auto damaged = [&](std::string_view reason) {
    fault = reason;
    return std::vector<std::shared_ptr<const Sheet>>();
  };
  if (file->starts_with("\x89PNG")) {
    auto page = Sheet::fromPicture(file);
    if (!page) return damaged("the PNG picture is damaged");
    if (Texture(page).width != page->width())
      return damaged("the PNG picture is too large for a page");
    return {std::move(page)};
  }
  const Atlas::Reread inMemory = [file](std::size_t at, std::span<char> to) {
    return at < file->size() ? file->copy(to.data(), to.size(), at) : 0;
  };
  const auto source = std::make_shared<const Atlas::Reread>(reread ? std::move(reread) : inMemory);
  Reader reader(file->empty() ? *source : inMemory, 0, std::string::npos);

  if (reader.look(MAGIC.size()) != MAGIC) return damaged("it is no texture file");
  Numbers numbers{reader.take(START).substr(MAGIC.size())};
  if (numbers.next() != VERSION) return damaged("it has a version that isn't known");
  const std::uint32_t count = numbers.next();
  if (count == 0 || count > MOST_PAGES) return damaged("its number of pages is impossible");
  std::vector<std::shared_ptr<const Sheet>> pages;
  while (pages.size() < count) {
    numbers = {reader.take(PAGE_START)};
    if (numbers.next() != RGBA8) return damaged("a page has a pixel format that isn't known");
    const std::uint32_t width = numbers.next(), height = numbers.next();
    if (width - 1 >= Sheet::LARGEST || height - 1 >= Sheet::LARGEST)
      return damaged("a page has an impossible size");
    const std::size_t pixels = std::size_t(width) * height * 4;
    const std::uint32_t length = numbers.next(), sum = numbers.next();
    if (length > ZSTD_compressBound(pixels)) return damaged("a page has an impossible length");
    const std::size_t at = reader.place();
    const std::string_view frame = reader.look(FRAME_START);
    if (ZSTD_getFrameContentSize(frame.data(), frame.size()) != pixels ||
        reader.checksum(length) != sum)
      return damaged("the pixels of a page are damaged");
    pages.push_back(std::make_shared<PackedSheet>(int(width), int(height),
                                                  PackedPage{source, at, length, sum}));
  }
  if (!reader.look(1).empty()) return damaged("there is more in it than its pages");
  return pages;
}

bool isTextureFile(std::string_view file) {
  return file.starts_with(MAGIC);
}

bool isTextureFile(const Atlas::Reread& file) {
  return file && Reader(file, 0, MAGIC.size()).look(MAGIC.size()) == MAGIC;
}

std::shared_ptr<const Atlas> Atlas::read(std::string texture, std::string_view description,
                                         std::string& fault, Reread reread) {
  const auto pages =
      readPages(std::make_shared<const std::string>(std::move(texture)), fault, std::move(reread));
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
