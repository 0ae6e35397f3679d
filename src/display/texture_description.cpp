#include <tinyxml2.h>

#include "display/texture_file.h"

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
  tinyxml2::XMLDocument document;
  if (document.Parse(description.data(), description.size()) != tinyxml2::XML_SUCCESS) {
    fault = document.ErrorStr();
    return {};
  }
  std::vector<PagePicture> pictures;
  const tinyxml2::XMLElement* root = document.FirstChildElement("atlas");
  for (auto* at = root ? root->FirstChildElement("picture") : nullptr; at;
       at = at->NextSiblingElement("picture")) {
    PagePicture picture;
    picture.name = at->Attribute("name") ? at->Attribute("name") : "";
    picture.page = at->IntAttribute("page");
    picture.x = at->IntAttribute("x", -1);
    picture.y = at->IntAttribute("y", -1);
    picture.width = at->IntAttribute("width");
    picture.height = at->IntAttribute("height");
    picture.left = at->IntAttribute("left");
    picture.top = at->IntAttribute("top");
    picture.fullWidth = at->IntAttribute("fullWidth", picture.width);
    picture.fullHeight = at->IntAttribute("fullHeight", picture.height);
    pictures.push_back(std::move(picture));
  }
  if (pictures.empty()) fault = "the description names no pictures";
  return pictures;
}

}  // namespace display
