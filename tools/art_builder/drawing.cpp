/*
 * Turns a picture's SVG into pixels with librsvg and cairo, and the pixels into files. Both the
 * single pictures and the sheets go through paint, which draws in whatever coordinates the pen has
 * at that moment. useFonts has to run before the first text is drawn, because fontconfig reads its
 * settings once, when they are first needed. Failures are thrown as Fault.
 */
#include "art_builder/drawing.h"

#include <cairo.h>
#include <cstdlib>
#include <librsvg/rsvg.h>
#include <turbojpeg.h>

#include "art_builder/expression.h"
#include "art_builder/files.h"
#include "display/texture_file.h"
#include "platform/compress.h"

namespace art {
namespace {

// One deleter for the three kinds of C object; the overload is picked by the pointer's type.
struct Free {
  void operator()(cairo_t* at) const { cairo_destroy(at); }
  void operator()(cairo_surface_t* at) const { cairo_surface_destroy(at); }
  void operator()(RsvgHandle* at) const { g_object_unref(at); }
};
using Surface = std::unique_ptr<cairo_surface_t, Free>;
using Pen = std::unique_ptr<cairo_t, Free>;

Surface surface(int width, int height) {
  return Surface(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height));
}

void paint(cairo_t* pen, const Picture& picture) {
  GError* error = nullptr;
  auto* bytes = reinterpret_cast<const guint8*>(picture.svg.data());
  std::unique_ptr<RsvgHandle, Free> svg(
      rsvg_handle_new_from_data(bytes, picture.svg.size(), &error));
  RsvgRectangle area{0, 0, static_cast<double>(picture.width), static_cast<double>(picture.height)};
  if (!svg || !rsvg_handle_render_document(svg.get(), pen, &area, &error)) {
    // Either call sets `error` when it fails. The message is copied because freeing the error
    // frees it too.
    std::string reason = error->message;
    g_error_free(error);
    throw Fault(picture.source + ": " + reason);
  }
}

std::string encodeJpeg(const platform::Bitmap& bitmap) {
  tjhandle packer = tjInitCompress();
  // With no buffer and a size of 0, the library allocates one itself, which has to go back through
  // tjFree.
  unsigned char* bytes = nullptr;
  unsigned long size = 0;
  // The 0 after the width says that rows follow each other without padding. RGBX makes the encoder
  // skip the fourth byte, as JPEG has no transparency.
  const int fault = tjCompress2(packer, bitmap.rgba.data(), bitmap.width, 0, bitmap.height,
                                TJPF_RGBX, &bytes, &size, TJSAMP_444, 93, 0);
  std::string result;
  if (!fault) result.assign(reinterpret_cast<const char*>(bytes), size);
  // Both are released before the throw below, so a failed picture leaks nothing.
  tjFree(bytes);
  tjDestroy(packer);
  if (fault) throw Fault("a picture can't be packed as JPEG");
  return result;
}

}  // namespace

void useFonts(const std::filesystem::path& fonts, const std::filesystem::path& notes) {
  std::string settings = "<?xml version=\"1.0\"?>\n<fontconfig>\n<dir>" + fonts.string() +
                         "</dir>\n<cachedir>" + notes.string() + "</cachedir>\n";
  for (const auto& [name, family] :
       {std::pair("text", "LXGW WenKai"), std::pair("title", "Ma Shan Zheng"),
        std::pair("figures", "Smiley Sans")}) {
    // Each rule swaps the client's name for the real family. The strong binding makes the new
    // family outweigh other properties when fontconfig picks a font.
    settings +=
        std::string("<match target=\"pattern\"><test name=\"family\"><string>") + name +
        "</string></test><edit name=\"family\" mode=\"assign\" binding=\"strong\"><string>" +
        family + "</string></edit></match>\n";
  }
  const auto file = notes / "fonts.conf";
  writeFile(file, settings + "</fontconfig>\n");
  setenv("FONTCONFIG_FILE", file.c_str(), 1);
}

platform::Bitmap draw(const Picture& picture) {
  Surface canvas = surface(picture.width, picture.height);
  paint(Pen(cairo_create(canvas.get())).get(), picture);
  // Cairo may hold back drawing, so it has to be flushed before the pixels are read directly.
  cairo_surface_flush(canvas.get());
  platform::Bitmap bitmap{picture.width, picture.height, {}};
  // Rows of 4-byte pixels need no padding in cairo, so the whole image is one block of width *
  // height * 4 bytes.
  const auto size = static_cast<std::size_t>(picture.width) * picture.height * 4;
  const std::uint8_t* drawn = cairo_image_surface_get_data(canvas.get());
  bitmap.rgba.assign(drawn, drawn + size);
  // Cairo has blue first.
  for (std::size_t at = 0; at < size; at += 4) std::swap(bitmap.rgba[at], bitmap.rgba[at + 2]);
  return bitmap;
}

// Whatever their name says, see-through pictures become texture files, as atlases do: the client
// unpacks those in a fifth of a PNG file's time.
void writePicture(const Picture& picture, const std::filesystem::path& file) {
  const platform::Bitmap bitmap = draw(picture);
  const std::string bytes =
      file.extension() == ".jpg" ? encodeJpeg(bitmap) : display::packPages({&bitmap, 1});
  writeFile(file, picture.packed ? platform::pack(bytes) : bytes);
}

void drawSheet(const std::vector<Picture>& pictures, const std::filesystem::path& file) {
  constexpr double WIDTH = 1600;
  // The limit for a picture's longer side. Among several, one of 760x200 is halved to 380x100;
  // smaller ones are never enlarged, as the scale stops at 1.
  const double largest = pictures.size() == 1 ? WIDTH * 2 : 380;
  constexpr double GAP = 24;
  // Once to find the height, then once to draw.
  Surface canvas = surface(1, 1);
  // Both rounds run the same layout, so the height found in the first fits the second. The first
  // paints on a canvas of one pixel, which is replaced at its end.
  for (bool measuring : {true, false}) {
    Pen pen(cairo_create(canvas.get()));
    cairo_set_source_rgb(pen.get(), 0.36, 0.29, 0.25);
    cairo_paint(pen.get());
    double x = GAP;
    double y = GAP;
    double row = 0;
    for (const Picture& picture : pictures) {
      double scale = std::min(1.0, largest / std::max(picture.width, picture.height));
      double width =
          std::max(picture.width * scale, 8.0 * static_cast<double>(picture.name.size()));
      if (x + width + GAP > WIDTH) {
        x = GAP;
        // The row's tallest picture plus two gaps, which leave room for the captions.
        y += row + 2 * GAP;
        row = 0;
      }
      row = std::max(row, picture.height * scale);
      if (!measuring) {
        cairo_save(pen.get());
        cairo_translate(pen.get(), x, y);
        cairo_scale(pen.get(), scale, scale);
        // The clip keeps a drawing from spilling over its neighbours. cairo_restore lifts it
        // together with the shift and the scale, so the caption is placed in the sheet's own
        // coordinates.
        cairo_rectangle(pen.get(), 0, 0, picture.width, picture.height);
        cairo_clip(pen.get());
        paint(pen.get(), picture);
        cairo_restore(pen.get());
        cairo_set_source_rgb(pen.get(), 1, 1, 1);
        cairo_set_font_size(pen.get(), 15);
        cairo_move_to(pen.get(), x, y + picture.height * scale + 18);
        cairo_show_text(pen.get(), picture.name.c_str());
      }
      x += width + GAP;
    }
    if (measuring) canvas = surface(static_cast<int>(WIDTH), static_cast<int>(y + row + 2 * GAP));
  }
  if (auto status = cairo_surface_write_to_png(canvas.get(), file.c_str())) {
    throw Fault(file.string() + ": " + cairo_status_to_string(status));
  }
}

}  // namespace art
