#include "platform/picture_rows.h"

#include <algorithm>
#include <csetjmp>
#include <cstdio>  // jpeglib.h needs it, but doesn't include it
#include <jpeglib.h>
#include <png.h>
#include <string>
#include <vector>

namespace platform {
namespace {

constexpr std::uint64_t MOST_PIXELS = 64'000'000;

void multiplyByOpacity(std::uint8_t* rgba, std::size_t pixels) {
  for (; pixels > 0; --pixels, rgba += 4) {
    const unsigned opacity = rgba[3];
    if (opacity == 255) continue;
    for (int c = 0; c < 3; ++c)
      rgba[c] = static_cast<std::uint8_t>((rgba[c] * opacity + 127) / 255);
  }
}

// Both libraries report a fault by a jump out of their functions. Only work without destructors may
// be cut short so.
template <class Work>
bool succeeds(std::jmp_buf& place, Work work) {
  if (setjmp(place)) return false;
  work();
  return true;
}

class PngRows final : public PictureRows {
 public:
  explicit PngRows(std::string_view bytes) : rest_(bytes) {
    png_set_read_fn(png_, this, [](png_structp png, png_bytep to, std::size_t length) {
      std::string_view& rest = static_cast<PngRows*>(png_get_io_ptr(png))->rest_;
      if (length > rest.size()) png_error(png, "it ends too early");
      std::copy_n(rest.data(), length, to);
      rest.remove_prefix(length);
    });
    // Only what makes the picture is read. Packed texts could keep it busy for half a minute.
    png_set_keep_unknown_chunks(png_, PNG_HANDLE_CHUNK_NEVER, nullptr, -1);
  }
  ~PngRows() override { png_destroy_read_struct(&png_, &info_, nullptr); }

  bool readHeader() {
#ifdef PNG_IGNORE_ADLER32  // Debian 13 builds the library without it
    png_set_option(png_, PNG_IGNORE_ADLER32, PNG_OPTION_ON);  // each chunk has a sum of its own
#endif
    return succeeds(png_jmpbuf(png_), [this] {
      png_read_info(png_, info_);
      png_set_expand(png_);
      png_set_scale_16(png_);
      png_set_gray_to_rgb(png_);
      png_set_add_alpha(png_, 255, PNG_FILLER_AFTER);
      passes_ = png_set_interlace_handling(png_);
      png_read_update_info(png_, info_);
      width_ = static_cast<int>(png_get_image_width(png_, info_));
      height_ = static_cast<int>(png_get_image_height(png_, info_));
    });
  }

  bool read(int rows, std::uint8_t* rgba) override {
    const std::size_t row = std::size_t(width_) * 4;
    if (passes_ > 1 && !readInterlaced(row)) return false;
    if (passes_ > 1) {
      std::copy_n(&whole_[row * done_], row * rows, rgba);
      done_ += rows;
    } else if (!succeeds(png_jmpbuf(png_), [&] {
                 for (int i = 0; i < rows; ++i) png_read_row(png_, rgba + row * i, nullptr);
               })) {
      return false;
    }
    multiplyByOpacity(rgba, std::size_t(width_) * rows);
    return true;
  }

 private:
  // Its rows are complete only after the last pass.
  bool readInterlaced(std::size_t row) {
    if (!whole_.empty()) return true;
    whole_.resize(row * height_);
    return succeeds(png_jmpbuf(png_), [&] {
      for (int pass = 0; pass < passes_; ++pass)
        for (int y = 0; y < height_; ++y) png_read_row(png_, &whole_[row * y], nullptr);
    });
  }

  std::string_view rest_;
  png_structp png_ = png_create_read_struct(
      PNG_LIBPNG_VER_STRING, nullptr, [](png_structp png, auto) { png_longjmp(png, 1); },
      [](auto, auto) {});
  png_infop info_ = png_create_info_struct(png_);
  int passes_ = 1;
  std::vector<std::uint8_t> whole_;
  int done_ = 0;  // rows read so far
};

class JpegRows final : public PictureRows {
 public:
  explicit JpegRows(std::string_view bytes) {
    jpeg_.err = jpeg_std_error(&faults_);
    jpeg_.client_data = this;
    faults_.error_exit = [](j_common_ptr jpeg) {
      std::longjmp(static_cast<JpegRows*>(jpeg->client_data)->fault_, 1);
    };
    // By default the decoder only warns of missing data and fills the rest with grey.
    faults_.emit_message = [](j_common_ptr jpeg, int level) {
      if (level < 0) jpeg->err->error_exit(jpeg);
    };
    // A crafted file could keep it busy for minutes.
    progress_.progress_monitor = [](j_common_ptr jpeg) {
      constexpr int MOST_SCANS = 500;
      if (reinterpret_cast<j_decompress_ptr>(jpeg)->input_scan_number > MOST_SCANS)
        jpeg->err->error_exit(jpeg);
    };
    jpeg_create_decompress(&jpeg_);
    jpeg_.progress = &progress_;
    jpeg_mem_src(&jpeg_, reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size());
  }
  ~JpegRows() override { jpeg_destroy_decompress(&jpeg_); }

  bool readHeader() {
    return succeeds(fault_, [this] {
      jpeg_read_header(&jpeg_, TRUE);
      jpeg_.out_color_space = JCS_EXT_RGBA;
      width_ = static_cast<int>(jpeg_.image_width);
      height_ = static_cast<int>(jpeg_.image_height);
    });
  }

  bool read(int rows, std::uint8_t* rgba) override {
    return succeeds(fault_, [&] {
      if (!started_) started_ = jpeg_start_decompress(&jpeg_);
      const std::size_t row = std::size_t(width_) * 4;
      for (int i = 0; i < rows; ++i) {
        JSAMPROW to = rgba + row * i;
        jpeg_read_scanlines(&jpeg_, &to, 1);
      }
    });
  }

 private:
  jpeg_decompress_struct jpeg_{};
  jpeg_error_mgr faults_{};
  jpeg_progress_mgr progress_{};
  std::jmp_buf fault_{};
  bool started_ = false;
};

template <class Rows>
std::unique_ptr<PictureRows> begun(std::string_view bytes) {
  auto rows = std::make_unique<Rows>(bytes);
  if (!rows->readHeader() || rows->width() <= 0 || rows->height() <= 0) return nullptr;
  // A small file can claim any size.
  if (std::uint64_t(rows->width()) * rows->height() > MOST_PIXELS) return nullptr;
  return rows;
}

}  // namespace

std::unique_ptr<PictureRows> PictureRows::begin(std::string_view bytes) {
  const auto whole = [&](std::string_view end) { return bytes.rfind(end) != std::string::npos; };
  if (bytes.starts_with("\x89PNG") && whole("IEND")) return begun<PngRows>(bytes);
  if (bytes.starts_with("\xFF\xD8") && whole("\xFF\xD9")) return begun<JpegRows>(bytes);
  return nullptr;
}

}  // namespace platform
