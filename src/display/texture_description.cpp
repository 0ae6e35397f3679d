/*
 * Turns the places of pictures on their pages into XML and back. Both directions use the same
 * element and attribute names, so they must change together. Reading fills in defaults for numbers
 * and leaves it to Atlas::read to refuse impossible places; an empty result means failure, with
 * the reason in the fault.
 */
#include <charconv>
#include <tinyxml2.h>

#include "display/texture_file.h"
#include "platform/xml.h"

namespace display {

std::string describePictures(std::span<const PagePicture> pictures) {
  tinyxml2::XMLPrinter out;
  out.OpenElement("atlas");
  for (const PagePicture& picture : pictures) {
    out.OpenElement("picture");
    out.PushAttribute("name", picture.name.c_str());
    out.PushAttribute("page", picture.page);
    out.PushAttribute("x", picture.x);
    out.PushAttribute("y", picture.y);
    out.PushAttribute("width", picture.width);
    out.PushAttribute("height", picture.height);
    out.PushAttribute("left", picture.left);
    out.PushAttribute("top", picture.top);
    out.PushAttribute("fullWidth", picture.fullWidth);
    out.PushAttribute("fullHeight", picture.fullHeight);
    out.CloseElement();
  }
  out.CloseElement();
  return out.CStr();
}

std::vector<PagePicture> readDescription(std::string_view description, std::string& fault) {
  const auto document = platform::XmlDocument::parse(description, fault);
  if (!document) return {};
  std::vector<PagePicture> pictures;
  for (const platform::XmlElement& element : document->root().all("picture")) {
    const auto number = [&](std::string_view name, int otherwise) {
      const std::string_view text = element.attribute(name).value_or("");
      // Leaves its target alone when the text is missing, no number or too large for an int, so
      // the default comes back. "12px" gives 12.
      std::from_chars(text.data(), text.data() + text.size(), otherwise);
      return otherwise;
    };
    PagePicture picture;
    picture.name = element.attribute("name").value_or("");
    picture.page = number("page", 0);
    // A missing position becomes -1, which Atlas::read refuses, where 0 could pass for a real one.
    picture.x = number("x", -1);
    picture.y = number("y", -1);
    picture.width = number("width", 0);
    picture.height = number("height", 0);
    picture.left = number("left", 0);
    picture.top = number("top", 0);
    // Must follow width and height, which are the defaults for a picture without a cut border.
    picture.fullWidth = number("fullWidth", picture.width);
    picture.fullHeight = number("fullHeight", picture.height);
    pictures.push_back(std::move(picture));
  }
  if (pictures.empty()) fault = "the description names no pictures";
  return pictures;
}

}  // namespace display
