#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace tinyxml2 {
class XMLDocument;
class XMLElement;
}  // namespace tinyxml2

namespace platform {

// An element of a document: as cheap as a pointer. It, and the texts that it gives, live as long
// as the document.
class XmlElement {
 public:
  explicit XmlElement(const tinyxml2::XMLElement* element) : element_(element) {}

  std::string_view name() const;
  std::string_view text() const;  // up to the first child or comment, blanks and all
  std::optional<std::string_view> attribute(std::string_view name) const;

  std::vector<XmlElement> children() const;

  // Those that a path of names leads to, in the order of the document: "item" gives the children
  // of that name, "items/item" the "item" children of every "items" child.
  std::vector<XmlElement> all(std::string_view path) const;
  std::optional<XmlElement> first(std::string_view path) const;
  std::string_view textOf(std::string_view path) const {  // the first one's; "" for none
    const auto element = first(path);
    return element ? element->text() : "";
  }

 private:
  const tinyxml2::XMLElement* element_;
};

class XmlDocument {
 public:
  // None for damaged text; `fault` then says what is wrong, and where. An attribute may follow the
  // one before without a blank: older documents are written so.
  static std::optional<XmlDocument> parse(std::string_view text, std::string& fault);

  XmlElement root() const;

 private:
  explicit XmlDocument(std::shared_ptr<const tinyxml2::XMLDocument> document)
      : document_(std::move(document)) {}

  std::shared_ptr<const tinyxml2::XMLDocument> document_;
};

}  // namespace platform
