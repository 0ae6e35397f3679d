/*
 * Turns text into characters, each with the accent that holds at its place. MarkupReader goes
 * through the text from the front and tries a tag at each "<" and a reference at each "&". Both
 * take their piece off the text only once all of it has proved good, so a refused one is left to
 * be added character by character. Open tags lie on a stack with the accent from before them,
 * which their closing brings back.
 */
#include "display/markup.h"

#include <algorithm>
#include <charconv>
#include <optional>
#include <utility>

#include "platform/utf8.h"

namespace display {
namespace {

constexpr std::size_t DEEPEST = 16;
// Bounds how far a "<" without its ">" is searched, which would otherwise run to the end of the
// text each time.
constexpr std::size_t LONGEST_TAG = 256;    // bytes
constexpr int SMALLEST = 6, LARGEST = 200;  // points

char lower(char c) {
  return c >= 'A' && c <= 'Z' ? static_cast<char>(c + 32) : c;
}

bool same(std::string_view a, std::string_view b) {
  return std::equal(a.begin(), a.end(), b.begin(), b.end(),
                    [](char x, char y) { return lower(x) == lower(y); });
}

template <class Number, class... Base>
std::optional<Number> number(std::string_view digits, Base... base) {
  Number value{};
  const char* end = digits.data() + digits.size();
  const auto [stop, fault] = std::from_chars(digits.data(), end, value, base...);
  // The whole text must be the number: "12pt", "+2", an empty value or one too large for the type
  // gives none.
  return fault == std::errc() && stop == end ? std::optional(value) : std::nullopt;
}

// Reads a text piece by piece from its front.
struct Source {
  std::string_view rest;

  bool take(char c) {
    if (rest.empty() || rest.front() != c) return false;
    rest.remove_prefix(1);
    return true;
  }
  template <class Test>
  std::string_view takeWhile(Test test) {
    const auto end = std::find_if_not(rest.begin(), rest.end(), test);
    const auto piece = rest.substr(0, end - rest.begin());
    rest.remove_prefix(piece.size());
    return piece;
  }
  void skipBlanks() { takeWhile(isBlank); }
  static bool isBlank(char c) { return c == ' ' || c == '\t' || c == '\n' || c == '\r'; }
};

enum class Tag { Font, Bold, Paragraph, Break };
constexpr std::pair<std::string_view, Tag> TAGS[] = {
    {"font", Tag::Font}, {"b", Tag::Bold}, {"p", Tag::Paragraph}, {"br", Tag::Break}};

class MarkupReader {
 public:
  MarkupReader(const Fonts::Faces& faces, std::vector<Character>& into)
      : faces_(faces), into_(into) {}

  void read(std::string_view markup) {
    source_.rest = markup;
    while (!source_.rest.empty()) {
      const char next = source_.rest.front();
      if ((next == '<' && tag()) || (next == '&' && reference())) continue;
      std::size_t length = 0;
      const char32_t code = platform::nextCharacter(source_.rest, length);
      source_.rest.remove_prefix(length);
      add(code);
    }
  }

 private:
  struct Open {
    Tag tag;
    Accent outside;
  };

  void add(char32_t code) {
    // The break that ends a paragraph waits for the next character, so that a closing tag at the
    // very end leaves no empty line. "<p>a</p><p>b</p>" becomes a, one break, b.
    if (std::exchange(paragraphOver_, false)) into_.push_back({'\n', accent_});
    into_.push_back({code, accent_});
    lineBegun_ = code != '\n';
  }

  bool tag() {
    Source tag{source_.rest.substr(1, LONGEST_TAG)};
    tag.skipBlanks();
    const bool closes = tag.take('/');
    const auto name = tag.takeWhile([](char c) { return lower(c) >= 'a' && lower(c) <= 'z'; });
    const auto known = std::find_if(std::begin(TAGS), std::end(TAGS),
                                    [&](const auto& each) { return same(each.first, name); });
    // This also turns away "<3" and "a < b = c", which then show as written.
    if (known == std::end(TAGS)) return false;
    Accent accent = accent_;
    if (known->second == Tag::Bold) accent.bold = true;
    bool empty = false;
    // When the text or the permitted length runs out before ">", attribute() finds no name and the
    // tag is refused, so the loop ends.
    for (tag.skipBlanks(); !tag.take('>'); tag.skipBlanks()) {
      if (tag.take('/')) {
        empty = true;
      } else if (!attribute(tag, accent)) {
        return false;
      }
    }
    // Both views look into the same text, so the distance between their fronts is the tag's length
    // with both brackets: 4 for "<br>".
    const std::size_t length = tag.rest.data() - source_.rest.data();
    if (!apply(known->second, closes, empty, accent)) return false;
    source_.rest.remove_prefix(length);
    return true;
  }

  bool attribute(Source& tag, Accent& accent) {
    const auto name = tag.takeWhile([](char c) { return lower(c) >= 'a' && lower(c) <= 'z'; });
    if (name.empty()) return false;
    tag.skipBlanks();
    if (!tag.take('=')) return false;
    tag.skipBlanks();
    const char quote = tag.rest.empty() ? '\0' : tag.rest.front();
    const bool quoted = quote == '"' || quote == '\'';
    if (quoted) tag.take(quote);
    // A quoted value may hold blanks, "/" and ">", while a bare one ends before them.
    const auto value = tag.takeWhile(
        [&](char c) { return quoted ? c != quote : !Source::isBlank(c) && c != '>' && c != '/'; });
    if (quoted && !tag.take(quote)) return false;
    if (same(name, "color")) {
      // The prefix must go because the number reader takes bare digits only. "#ff8000", "0xff8000"
      // and "ff8000" mean the same.
      const auto digits = value.starts_with('#')                               ? value.substr(1)
                          : value.starts_with("0x") || value.starts_with("0X") ? value.substr(2)
                                                                               : value;
      if (const auto colour = number<Rgb>(digits, 16); colour && *colour <= WHITE) {
        accent.colour = *colour;
        accent.coloured = true;
      }
    } else if (same(name, "size")) {
      // 500 becomes 200, and 2 becomes 6. A value that is no number leaves the size as it was.
      if (const auto size = number<int>(value)) accent.size = std::clamp(*size, SMALLEST, LARGEST);
    } else if (same(name, "face")) {
      // An unknown name gives the text face, which then also overrides the face set in the
      // layout's rules.
      accent.face = faces_.find(value);
      accent.faced = true;
    }
    // Unknown attributes and unreadable values are passed over; only a broken form makes the tag
    // show as text.
    return true;
  }

  bool apply(Tag tag, bool closes, bool empty, const Accent& accent) {
    // A break counts in each form, be it "<br>", "<br/>" or "</br>".
    if (tag == Tag::Break) {
      add('\n');
      return true;
    }
    if (closes) {
      // Finds the innermost open tag of this kind. Those opened inside it end with it: in
      // "<font><b>x</font>y" the y is no longer bold, and a later "</b>" finds no partner and
      // vanishes without effect.
      const auto open = std::find_if(open_.rbegin(), open_.rend(),
                                     [&](const Open& each) { return each.tag == tag; });
      if (open == open_.rend()) return true;
      // Must come before the erasing, which removes the entry that this reads.
      accent_ = open->outside;
      open_.erase(open.base() - 1, open_.end());
    } else if (!empty) {
      // Nothing has changed yet at this point, so the refused tag can still show as text.
      if (open_.size() == DEEPEST) return false;
      open_.push_back({tag, accent_});
    }
    // Opening and closing both end a line that has begun. At the start of the text or right after
    // a break they add nothing.
    if (tag == Tag::Paragraph) paragraphOver_ |= lineBegun_;
    if (!closes && !empty) accent_ = accent;
    return true;
  }

  bool reference() {
    // The ";" must be among the first 12 bytes, counted from the "&". So an "&" in running text is
    // soon given up.
    const std::size_t end = source_.rest.substr(0, 12).find(';');
    if (end == std::string_view::npos) return false;
    const auto name = source_.rest.substr(1, end - 1);
    constexpr std::pair<std::string_view, char32_t> NAMES[] = {
        {"lt", '<'}, {"gt", '>'}, {"amp", '&'}, {"quot", '"'}, {"apos", '\''}, {"nbsp", 0xA0}};
    std::optional<char32_t> code;
    for (const auto& [known, character] : NAMES)
      if (same(name, known)) code = character;
    if (name.starts_with("#")) {
      const bool hex = name.size() > 1 && lower(name[1]) == 'x';
      const auto value = number<std::uint32_t>(name.substr(hex ? 2 : 1), hex ? 16 : 10);
      if (value) code = *value;
    }
    // Zero, the halves of surrogate pairs and anything above 0x10FFFF are no characters, and such
    // a reference shows as written.
    const bool valid = code && *code && *code <= 0x10FFFF && !(*code >= 0xD800 && *code < 0xE000);
    if (!valid) return false;
    source_.rest.remove_prefix(end + 1);
    // The character goes straight to the result, so the "<" from "&lt;" can't begin a tag.
    add(*code);
    return true;
  }

  const Fonts::Faces& faces_;
  std::vector<Character>& into_;
  Source source_;
  Accent accent_;
  std::vector<Open> open_;
  bool lineBegun_ = false;
  bool paragraphOver_ = false;  // what follows begins a line
};

}  // namespace

void readPlain(std::string_view text, std::vector<Character>& into) {
  // nextCharacter() moves `at` on. The accent stays empty, so the text's own style holds
  // throughout.
  for (std::size_t at = 0; at < text.size();)
    into.push_back({platform::nextCharacter(text, at), {}});
}

void readMarkup(std::string_view markup, const Fonts::Faces& faces, std::vector<Character>& into) {
  MarkupReader(faces, into).read(markup);
}

}  // namespace display
