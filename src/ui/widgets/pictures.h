#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "display/image.h"
#include "platform/signal.h"

namespace ui {

class Window;

// The atlas key of a widget: that of the window that owns it, else that of the interface.
const std::string& atlasOf(const Window* owner);

// A picture of the interface, or of another atlas. One that is missing costs a line in the log, and
// the placeholder stands in for it.
display::Texture picture(std::string_view name);
display::Texture picture(std::string_view atlas, std::string_view name);

// An image that takes no touches on the transparent border around what it shows.
class brelImage : public display::Image {
 public:
  explicit brelImage(display::Texture texture = {});
};

// A picture by its name. One that no atlas has is a file of its own in `folder`; the placeholder
// stands in until it has come.
class BrelNewImage : public display::Image {
 public:
  explicit BrelNewImage(const std::string& name = "", int width = 0, int height = 0,
                        const std::string& folder = "big", const std::string& type = "png");

  std::function<void()> LoadUIComplete;  // the file has taken the placeholder's place

 private:
  void swap(const display::Texture& picture);

  platform::Subscription loading_;
};

// One colour; it takes touches however transparent it is.
class BrelCover : public display::Quad {
 public:
  using Quad::Quad;
};

}  // namespace ui
