/*
 * Parses XML with tinyxml2 and lets callers walk its tree through light views. XmlDocument::parse
 * builds the tree and accepts it only with exactly one root element, from which XmlElement steps
 * to children, attributes and paths without copying any text. Copies of an XmlDocument share one
 * tree, which goes with the last of them.
 */
#include "platform/xml.h"

#include <tinyxml2.h>

namespace platform {
namespace {

// Goes down one name of the path per level, depth first, which keeps the matches in document
// order: "items/item" enters each "items" child with "item" left to find. An empty name, as after
// a closing slash, matches nothing.
void gather(const tinyxml2::XMLElement& parent, std::string_view path,
            std::vector<XmlElement>& found) {
  const auto slash = path.find('/');
  for (auto* child = parent.FirstChildElement(); child; child = child->NextSiblingElement()) {
    if (path.substr(0, slash) != child->Name()) continue;
    if (slash == path.npos)
      found.emplace_back(child);
    else
      gather(*child, path.substr(slash + 1), found);
  }
}

}  // namespace

std::string_view XmlElement::name() const {
  return element_->Name();
}

std::string_view XmlElement::text() const {
  // Null where the element has no text to give, and a string_view must not be made from null.
  const char* text = element_->GetText();
  return text ? text : "";
}

std::optional<std::string_view> XmlElement::attribute(std::string_view name) const {
  for (auto* attribute = element_->FirstAttribute(); attribute; attribute = attribute->Next())
    if (name == attribute->Name()) return attribute->Value();
  return {};
}

std::vector<XmlElement> XmlElement::children() const {
  std::vector<XmlElement> found;
  for (auto* child = element_->FirstChildElement(); child; child = child->NextSiblingElement())
    found.emplace_back(child);
  return found;
}

std::vector<XmlElement> XmlElement::all(std::string_view path) const {
  std::vector<XmlElement> found;
  gather(*element_, path, found);
  return found;
}

std::optional<XmlElement> XmlElement::first(std::string_view path) const {
  const auto found = all(path);
  if (found.empty()) return {};
  return found.front();
}

std::optional<XmlDocument> XmlDocument::parse(std::string_view text, std::string& fault) {
  const auto document = std::make_shared<tinyxml2::XMLDocument>();
  if (document->Parse(text.data(), text.size()) != tinyxml2::XML_SUCCESS) {
    fault =
        std::string(document->ErrorName()) + " in line " + std::to_string(document->ErrorLineNum());
    return {};
  }
  const auto* root = document->RootElement();
  // tinyxml2 also parses several elements side by side at the top level; then the first and the
  // last one differ.
  if (!root || root != document->LastChildElement()) {
    fault = root ? "more than one root element" : "no root element";
    return {};
  }
  return XmlDocument(document);
}

XmlElement XmlDocument::root() const {
  return XmlElement(document_->RootElement());
}

}  // namespace platform
