/*
 * Rewrites HTML in one pass: text is copied, and each tag is taken apart, changed and written
 * again. No tree is built, so an opening tag and its closing tag are converted independently.
 * "div" tags vanish while their content stays, and "span" becomes "font". Attribute values keep
 * their quotes all the way, so they can be written back as they came.
 */
#include "net/html_util.h"

#include <algorithm>
#include <charconv>
#include <vector>

#include "core/convert.h"
#include "net/string_util.h"

namespace net::HTMLUtil {
namespace {

using StringUtil::equalsIgnoreCase;
using StringUtil::isWhitespace;

struct Attribute {
  std::string name;
  std::string value;  // with its quotes
};

bool inQuotes(std::string_view value) {
  // A lone quote is not a quoted value, hence the check of the size.
  return value.size() > 1 && (value.front() == '"' || value.front() == '\'') &&
         value.back() == value.front();
}

std::string bare(const std::string& value) {
  return inQuotes(value) ? value.substr(1, value.size() - 2) : value;
}

// What stands between "<" and ">", taken apart.
struct Tag {
  explicit Tag(std::string_view text) {
    // Removes from the front of `text` what it returns and leaves the character that ended it for
    // the next step.
    const auto takeUntil = [&](auto ends) {
      const auto end = std::find_if(text.begin(), text.end(), ends);
      const std::string piece(text.begin(), end);
      text.remove_prefix(piece.size());
      return piece;
    };
    const auto skipBlanks = [&] { takeUntil([](char c) { return !isWhitespace(c); }); };
    // The name runs to the first blank, so it includes a slash: "/div", or "br/".
    name = takeUntil(isWhitespace);
    // Each round takes at least one character, if only a "=" without a name before it, so the loop
    // ends on malformed tags too.
    for (skipBlanks(); !text.empty(); skipBlanks()) {
      Attribute attribute{takeUntil([](char c) { return c == '=' || isWhitespace(c); }), ""};
      skipBlanks();
      if (text.starts_with('=')) {
        text.remove_prefix(1);
        skipBlanks();
        const char quote = text.empty() ? ' ' : text.front();
        if (quote == '"' || quote == '\'') {
          // Finds the place after the closing quote. If there is none, `npos` is cut down to the
          // last character and the value takes all the rest.
          const std::size_t end = std::min(text.find(quote, 1), text.size() - 1) + 1;
          attribute.value = text.substr(0, end);
          text.remove_prefix(end);
        } else {
          attribute.value = takeUntil(isWhitespace);
        }
      }
      attributes.push_back(std::move(attribute));
    }
  }

  bool is(std::string_view other) const { return equalsIgnoreCase(name, other); }

  // An attribute with an empty value is written as its name alone, so "a=" comes out as "a".
  std::string written() const {
    std::string text = "<" + name;
    for (const Attribute& attribute : attributes)
      text += " " + attribute.name + (attribute.value.empty() ? "" : "=" + attribute.value);
    return text + ">";
  }

  std::string name;
  std::vector<Attribute> attributes;
};

void dropClass(Tag& tag) {
  // Only the first two attributes are searched, or fewer if the tag has fewer. A class further
  // back stays.
  const auto end = tag.attributes.begin() + std::min<std::ptrdiff_t>(2, tag.attributes.size());
  const auto found = std::find_if(tag.attributes.begin(), end,
                                  [](auto& each) { return equalsIgnoreCase(each.name, "class"); });
  if (found != end) tag.attributes.erase(found);
}

void scalePicture(Tag& tag, double scale) {
  for (Attribute& attribute : tag.attributes) {
    if (!equalsIgnoreCase(attribute.name, "width") && !equalsIgnoreCase(attribute.name, "height"))
      continue;
    const std::string size = bare(attribute.value);
    int whole = 0;
    // Reads the leading digits and drops quotes and unit: "120px" at a scale of 0.5 becomes 60. A
    // value that starts with no number, such as "auto", stays as it is.
    if (std::from_chars(size.data(), size.data() + size.size(), whole).ec == std::errc())
      attribute.value = core::toText(whole * scale);
  }
}

// The first of several families is the one that was meant.
std::string family(std::string_view families) {
  const std::string first = StringUtil::trim(families.substr(0, families.find(',')));
  return inQuotes(first) ? first : '"' + first + '"';
}

void turnStyleIntoAttributes(Tag& tag) {
  const auto style = std::find_if(tag.attributes.begin(), tag.attributes.end(),
                                  [](auto& each) { return equalsIgnoreCase(each.name, "style"); });
  if (style == tag.attributes.end()) return;
  // Has to be a copy, taken before the attribute is erased, because the declarations in the loop
  // below are views into it.
  const std::string declarations = bare(style->value);
  tag.attributes.erase(style);
  std::erase_if(tag.attributes, [](auto& each) { return equalsIgnoreCase(each.name, "lang"); });
  // "color:red;font-size:12px" gives color="red" and size="12". Other properties are lost with the
  // style.
  for (const std::string_view declaration : core::split(declarations, ';')) {
    const std::size_t colon = declaration.find(':');
    if (colon == declaration.npos) continue;
    const std::string property = StringUtil::trim(declaration.substr(0, colon));
    const std::string value = StringUtil::trim(declaration.substr(colon + 1));
    if (equalsIgnoreCase(property, "font-family"))
      tag.attributes.push_back({"face", family(value)});
    if (equalsIgnoreCase(property, "font-size"))
      tag.attributes.push_back({"size", '"' + StringUtil::remove(value, "px") + '"'});
    if (equalsIgnoreCase(property, "color")) tag.attributes.push_back({"color", '"' + value + '"'});
  }
}

}  // namespace

std::string convertUselessTag(std::string_view html, bool dropClasses, double scale) {
  const std::string line = StringUtil::replace(StringUtil::fixNewlines(html), "\n", " ");
  std::string result;
  for (std::string_view rest = line; !rest.empty();) {
    const std::size_t begin = rest.find('<');
    // Looks for ">" only from the "<" on, so an earlier ">" counts as text. Without a "<", the
    // search starts at the end and finds nothing.
    const std::size_t end = rest.find('>', std::min(begin, rest.size()));
    // If no complete tag is left, all the rest is text, even an unclosed "<".
    result += rest.substr(0, end == rest.npos ? rest.npos : begin);
    if (end == rest.npos) break;
    Tag tag(rest.substr(begin + 1, end - begin - 1));
    rest.remove_prefix(end + 1);
    if (tag.is("div") || tag.is("/div")) continue;
    if (dropClasses) dropClass(tag);
    if (scale != 1 && tag.is("img")) scalePicture(tag, scale);
    if (tag.is("span")) {
      turnStyleIntoAttributes(tag);
      // Comes after the styles are converted. A span without a style becomes a "font" with its
      // remaining attributes.
      tag.name = "font";
    }
    if (tag.is("/span")) tag.name = "/font";
    result += tag.written();
  }
  return StringUtil::trim(result);
}

}  // namespace net::HTMLUtil
