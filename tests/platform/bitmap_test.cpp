/*
 * Checks the reading, writing and measuring of PNG and JPEG pictures against files made on the
 * spot with libpng and libjpeg. Bitmaps hold four bytes a pixel with colours already multiplied by
 * opacity, while a PNG stores them unmultiplied, so several tests turn on that conversion. The
 * others feed damaged, oversized or slow files, which have to be refused or passed over without
 * great cost.
 */
#include "platform/bitmap.h"

#include <array>
#include <cstdio>  // jpeglib.h needs it, but doesn't include it
#include <ctime>
#include <gtest/gtest.h>
#include <jpeglib.h>
#include <png.h>
#include <random>
#include <zlib.h>

#include "platform/compress.h"
#include "platform/picture_rows.h"

namespace platform {
namespace {

// Every opacity with every colour that can stand under it.
Bitmap allShades() {
  Bitmap bitmap{256, 256, std::vector<std::uint8_t>(256 * 256 * 4)};
  for (int opacity = 0; opacity < 256; ++opacity)
    for (int colour = 0; colour < 256; ++colour) {
      auto* pixel = &bitmap.rgba[(opacity * 256 + colour) * 4];
      // A multiplied colour can't exceed its opacity, so it is capped: opacity 100 with colour 200
      // gives the pixel 100, 0, 100, 100. The cap also keeps the subtraction below from going
      // under zero.
      const int shown = std::min(colour, opacity);
      pixel[0] = static_cast<std::uint8_t>(shown);
      pixel[1] = static_cast<std::uint8_t>(opacity - shown);
      pixel[2] = static_cast<std::uint8_t>(opacity);
      pixel[3] = static_cast<std::uint8_t>(opacity);
    }
  return bitmap;
}

// Makes a JPEG of a single colour, in memory. One row is enough, since it is written again for
// each line.
std::string jpeg(int width, int height, std::array<std::uint8_t, 3> colour) {
  std::vector<std::uint8_t> row;
  for (int i = 0; i < width; ++i) row.insert(row.end(), colour.begin(), colour.end());
  jpeg_error_mgr faults;
  jpeg_compress_struct encoder{};
  encoder.err = jpeg_std_error(&faults);
  jpeg_create_compress(&encoder);
  // Starting from null lets libjpeg allocate the buffer itself; it is released with free() below,
  // after the bytes have been copied.
  unsigned char* data = nullptr;
  unsigned long size = 0;
  jpeg_mem_dest(&encoder, &data, &size);
  encoder.image_width = unsigned(width);
  encoder.image_height = unsigned(height);
  encoder.input_components = 3;
  encoder.in_color_space = JCS_RGB;
  jpeg_set_defaults(&encoder);
  jpeg_set_quality(&encoder, 95, TRUE);
  jpeg_start_compress(&encoder, TRUE);
  JSAMPROW from = row.data();
  for (int y = 0; y < height; ++y) jpeg_write_scanlines(&encoder, &from, 1);
  // Data and size are final from here on, as finishing flushes the last bytes and sets both.
  jpeg_finish_compress(&encoder);
  jpeg_destroy_compress(&encoder);
  std::string bytes(reinterpret_cast<char*>(data), size);
  std::free(data);
  return bytes;
}

// As a browser loads it: all rows roughly first, and finer with each of seven passes.
std::string interlacedPng(const Bitmap& opaque) {
  std::string bytes;
  png_structp png = png_create_write_struct(PNG_LIBPNG_VER_STRING, nullptr, nullptr, nullptr);
  png_infop info = png_create_info_struct(png);
  // Libpng hands each piece to this function, which appends it to the string behind the io
  // pointer.
  png_set_write_fn(
      png, &bytes,
      [](png_structp to, png_bytep from, std::size_t length) {
        static_cast<std::string*>(png_get_io_ptr(to))
            ->append(reinterpret_cast<char*>(from), length);
      },
      nullptr);
  png_set_IHDR(png, info, unsigned(opaque.width), unsigned(opaque.height), 8, PNG_COLOR_TYPE_RGBA,
               PNG_INTERLACE_ADAM7, PNG_COMPRESSION_TYPE_DEFAULT, PNG_FILTER_TYPE_DEFAULT);
  // The pixels are written as they stand, without undoing the multiplication. That is right at
  // full opacity alone, where both forms are equal.
  std::vector<png_bytep> rows;
  for (int y = 0; y < opaque.height; ++y)
    rows.push_back(const_cast<png_bytep>(&opaque.rgba[std::size_t(y) * opaque.width * 4]));
  png_set_rows(png, info, rows.data());
  png_write_png(png, info, PNG_TRANSFORM_IDENTITY, nullptr);
  png_destroy_write_struct(&png, &info);
  return bytes;
}

// Dividing by opacity for the file and multiplying again on reading must lose nothing. With
// rounding, 50 at opacity 100 is stored as 128, and 128 * 100 / 255 = 50.2 gives 50 again.
TEST(BitmapTest, APngKeepsEveryShadeAndHoldsPlainColours) {
  const auto bitmap = allShades();
  const auto back = decodePicture(encodePng(bitmap));
  ASSERT_TRUE(back);
  EXPECT_EQ(back->width, 256);
  EXPECT_EQ(back->height, 256);
  EXPECT_TRUE(back->rgba == bitmap.rgba);
}

TEST(BitmapTest, MultipliesTheColoursOfAPngByTheirOpacity) {
  // Two pixels by palette: (200, 100, 50) at an opacity of 128, and white.
  constexpr std::uint8_t FILE[] = {
      137, 80, 78, 71, 13,  10,  26, 10,  0,   0,   0,   13,  73,  72,  68,  82,  0,
      0,   0,  2,  0,  0,   0,   1,  8,   3,   0,   0,   0,   195, 252, 143, 184, 0,
      0,   0,  6,  80, 76,  84,  69, 200, 100, 50,  255, 255, 255, 110, 242, 226, 163,
      0,   0,  0,  1,  116, 82,  78, 83,  128, 173, 94,  91,  70,  0,   0,   0,   11,
      73,  68, 65, 84, 120, 156, 99, 96,  96,  4,   0,   0,   4,   0,   2,   191, 122,
      63,  74, 0,  0,  0,   0,   73, 69,  78,  68,  174, 66,  96,  130};
  const auto picture = decodePicture({reinterpret_cast<const char*>(FILE), sizeof FILE});
  ASSERT_TRUE(picture);
  // 200 * 128 / 255 = 100.4 becomes 100, and likewise 100 gives 50 and 50 gives 25. White has full
  // opacity and stays 255.
  EXPECT_EQ(picture->rgba, (std::vector<std::uint8_t>{100, 50, 25, 128, 255, 255, 255, 255}));
}

TEST(BitmapTest, APictureIsMeasuredWithoutItsPixels) {
  for (const std::string& file :
       {encodePng({3, 2, std::vector<std::uint8_t>(24)}), jpeg(3, 2, {})}) {
    const auto picture = measurePicture(file);
    ASSERT_TRUE(picture);
    EXPECT_EQ(picture->width, 3);
    EXPECT_EQ(picture->height, 2);
    EXPECT_TRUE(picture->rgba.empty());
  }
}

TEST(BitmapTest, APictureComesRowByRow) {
  Bitmap bitmap = allShades();
  // Every fourth byte is the opacity; it is made full because interlacedPng() writes the pixels
  // unconverted.
  for (std::size_t i = 3; i < bitmap.rgba.size(); i += 4) bitmap.rgba[i] = 255;
  for (const std::string& file :
       {encodePng(bitmap), interlacedPng(bitmap), jpeg(256, 256, {9, 99, 199})}) {
    const auto rows = PictureRows::begin(file);
    ASSERT_TRUE(rows);
    ASSERT_EQ(rows->width(), 256);
    ASSERT_EQ(rows->height(), 256);
    std::vector<std::uint8_t> rgba(bitmap.rgba.size());
    // Four reads of 64 rows, each placed behind the last, so a reader has to carry its position
    // from one call to the next.
    for (int y = 0; y < 256; y += 64) EXPECT_TRUE(rows->read(64, &rgba[std::size_t(y) * 256 * 4]));
    EXPECT_TRUE(rgba == decodePicture(file)->rgba);
    // A JPEG begins with the byte FF and loses detail, so it is compared with its own decoding and
    // not with the bitmap.
    EXPECT_TRUE(file[0] == '\xFF' || rgba == bitmap.rgba);
  }
}

TEST(BitmapTest, ReadsAJpeg) {
  const auto picture = decodePicture(jpeg(3, 2, {200, 100, 50}));
  ASSERT_TRUE(picture);
  EXPECT_EQ(picture->width, 3);
  EXPECT_EQ(picture->height, 2);
  ASSERT_EQ(picture->rgba.size(), 24u);
  // Compression shifts colours a little, so they need only be near. The opacity is exact, since a
  // JPEG has none and reads as 255.
  EXPECT_NEAR(picture->rgba[0], 200, 3);
  EXPECT_NEAR(picture->rgba[1], 100, 3);
  EXPECT_NEAR(picture->rgba[2], 50, 3);
  EXPECT_EQ(picture->rgba[3], 255);
}

TEST(BitmapTest, DamagedPicturesGiveNone) {
  EXPECT_FALSE(decodePicture(""));
  EXPECT_FALSE(decodePicture("GIF89a"));
  // A fixed seed, so that a failure comes back with the same damage on the next run.
  std::mt19937 random(7);
  for (const auto& whole : {encodePng(allShades()), jpeg(64, 64, {9, 99, 199})}) {
    // Cut within the signature, early on, in the middle and just before the end. Neither decoding
    // nor measuring may give a picture.
    for (const std::size_t length : {4ul, 20ul, whole.size() / 2, whole.size() - 20})
      EXPECT_FALSE(decodePicture(whole.substr(0, length)) ||
                   measurePicture(whole.substr(0, length)))
          << length;
    for (int round = 0; round < 300; ++round) {
      // Each round damages a fresh copy in up to four places, so damage doesn't pile up.
      auto bytes = whole;
      for (int i = 0; i < 4; ++i) bytes[random() % bytes.size()] = static_cast<char>(random());
      decodePicture(bytes);  // whatever comes out: the sanitizers watch
    }
  }
}

// Unpacking these texts would take a second or more.
TEST(BitmapTest, APngsPackedTextsArePassedOver) {
  // The type, a keyword with its closing zero and a zero for the packing method make ten bytes.
  // The length is given because the text would otherwise end at the first zero.
  std::string chunk = std::string("zTXtword\0\0", 10) + pack(std::string(9'000'000, '\0'));
  const auto inNetworkOrder = [](std::size_t number) {
    std::string bytes;
    for (const int shift : {24, 16, 8, 0}) bytes += static_cast<char>(number >> shift);
    return bytes;
  };
  // A PNG's checksum covers the type and the data, but not the length.
  const auto sum = crc32(0, reinterpret_cast<const Bytef*>(chunk.data()), uInt(chunk.size()));
  // The length counts the data alone, so the four bytes of the type come off.
  chunk = inNetworkOrder(chunk.size() - 4) + chunk + inNetworkOrder(sum);

  std::string file = encodePng({3, 2, std::vector<std::uint8_t>(24)});
  // The signature's 8 bytes and the first chunk's 25: length 4, type 4, data 13 and checksum 4.
  // The texts have to come after that chunk.
  constexpr std::size_t HEADER = 33;
  for (int text = 0; text < 100; ++text) file.insert(HEADER, chunk);
  // Processor time rather than time on the wall, so a busy machine doesn't spoil the result.
  // Unpacking all hundred texts would mean 900 million bytes.
  const std::clock_t begin = std::clock();
  EXPECT_TRUE(measurePicture(file));
  EXPECT_LT(std::clock() - begin, CLOCKS_PER_SEC / 10);
}

TEST(BitmapTest, AHugeSizeIsRefusedBeforeMemoryIsTaken) {
  auto bytes = jpeg(8, 8, {1, 2, 3});
  // The marker of a baseline frame. After its two bytes come two of length and one of precision,
  // so height and width lie at 5 to 8. All FF makes 65535 by 65535, about 17 GB at four bytes a
  // pixel.
  const auto frame = bytes.find("\xFF\xC0");
  ASSERT_NE(frame, std::string::npos);
  for (const std::size_t place : {5, 6, 7, 8}) bytes[frame + place] = '\xFF';
  EXPECT_FALSE(decodePicture(bytes));
}

}  // namespace
}  // namespace platform
