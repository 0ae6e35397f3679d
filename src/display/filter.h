#pragma once

#include <deque>
#include <initializer_list>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "display/object.h"
#include "display/surface.h"

namespace display {

class Program;

// Changes how an object looks. The object is drawn onto a texture of its own, whose sides are
// powers of two, and from there through the filter's program into its place. Program and textures
// are made when the object is first drawn with the filter, and freed with the filter; that must
// happen before the renderer goes.
//
//   auto mosaic = std::make_shared<MosaicFilter>(12, 12);
//   picture.setFilter(mosaic);
//   mosaic->thresholdX = 20;
class Filter {
 public:
  virtual ~Filter();
  Filter(const Filter&) = delete;
  Filter& operator=(const Filter&) = delete;

  // The next frame shows what it is set to.
  template <class T>
  class Property {
   public:
    Property(const Filter& filter, T value) : filter_(filter), value_(value) {}
    Property(const Property&) = delete;
    operator T() const { return value_; }
    Property& operator=(T value) {
      if (std::exchange(value_, value) != value) filter_.redraw();
      return *this;
    }
    Property& operator=(const Property& other) { return *this = T(other); }

   private:
    const Filter& filter_;
    T value_;
  };

 protected:
  using Reading = Surface::Reading;
  struct Other {  // a texture that the program reads besides the object's
    const char* name;
    Texture texture;
  };
  // `program` defines `vec4 filtered(vec2 at)` in the language of OpenGL ES 3: the colour, already
  // multiplied by its opacity, that shows at this place of the object's texture. Both sides of a
  // texture go from 0 to 1. It may use `image(at)`, the object's own colour, and `size`, that of
  // its texture in points. All textures are read in the same way.
  explicit Filter(const char* program, Reading reading = Reading::Smooth,
                  std::vector<Other> others = {});
  static constexpr const char* UNCHANGED = "vec4 filtered(vec2 at) { return image(at); }";
  const std::vector<Other>& others() const { return others_; }

  virtual void load() const {}  // hands the properties to the program, with `set`
  static constexpr int MOST_VALUES = 4;
  void set(const char* uniform, std::initializer_list<double> values) const;

  virtual bool keeps() const { return false; }  // true if its texture keeps the earlier picture
  virtual double scale() const { return 1; }    // pixels of the texture for each point
  // A filter that gives a bitmap has the frame copied into it, from its upper left corner and as it
  // stands once the object is drawn. `copied` comes when the frame has ended.
  virtual platform::Bitmap* canvas() { return nullptr; }
  virtual void copied() {}

 private:
  friend class DisplayObject;
  friend class Renderer;
  void redraw() const;
  bool prepare(double width, double height);
  Point size() const;  // its texture's size in points
  void use(int width, int height) const;
  void rest() const;

  const char* const program_;
  const Reading reading_;
  std::vector<Other> others_;
  Watch<DisplayObject> object_;
  std::unique_ptr<Program> made_;
  std::unique_ptr<Surface> image_;
  std::deque<Surface> copies_;  // one for each of `others_`
  double pixelsPerPoint_ = 1;
};

}  // namespace display
