#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "display/container.h"
#include "platform/xml.h"

namespace ui {

class BrelCover;
class Window;

// Reads the attributes of a layout's element. An absent one reads as 0, or as the empty text.
struct Attributes {
  platform::XmlElement element;

  bool has(std::string_view name) const { return element.attribute(name).has_value(); }
  std::string text(std::string_view name) const;
  double number(std::string_view name) const;  // decimal or "0x..."; anything else reads as 0
  display::Rgb colour(std::string_view name) const;
  void size(display::DisplayObject& widget) const;  // "width" and "height", where they are given
};

// The widget of an element, without what stands inside it; none for a tag that builds nothing.
// `parent` is where it will stand.
std::unique_ptr<display::DisplayObject> makeVer2(const platform::XmlElement& element,
                                                 const Window& owner,
                                                 const display::Container& parent);
std::unique_ptr<display::DisplayObject> makeVer1(const platform::XmlElement& element,
                                                 const Window& owner,
                                                 const display::Container& parent);
std::unique_ptr<BrelCover> makeCover(const platform::XmlElement& element);

}  // namespace ui
