/*
 * Turns HTML into paragraphs of plain text and shows them on a sheet of paper. PageReader works
 * from the front of the page: each step takes either a tag, which may end the current paragraph,
 * or one character of text. WebView checks the address, fetches the page and passes it to
 * readPage(). Either the paragraphs or a message about loading, failure or an empty page then goes
 * to page_.
 */
#include "features/town/web_view.h"

#include <algorithm>
#include <cctype>

#include "net/http_request.h"

namespace town {
namespace {

constexpr std::size_t LONGEST_TEXT = 20'000;  // bytes; laying out much more would be felt

constexpr std::string_view UNREAD[] = {"head", "script", "style", "noscript", "template", "svg"};
constexpr std::string_view INLINE[] = {"a",   "b",    "strong", "i",     "em",  "u",   "span",
                                       "img", "font", "small",  "label", "sub", "sup", "code"};

bool isOneOf(std::span<const std::string_view> names, std::string_view name) {
  return std::ranges::find(names, name) != names.end();
}

bool isBlank(char c) {
  return std::isspace(static_cast<unsigned char>(c)) != 0;
}

class PageReader {
 public:
  std::vector<ui::Paragraph> read(std::string_view html) {
    // When tag() returns false it has taken nothing, so letter() takes the "<" as text and the
    // loop still moves on. Only characters of text count towards the limit, not tags or white
    // space.
    for (rest_ = html; !rest_.empty() && length_ < LONGEST_TEXT;)
      if (rest_.front() != '<' || !tag()) letter();
    endParagraph();
    return std::move(paragraphs_);
  }

 private:
  void letter() {
    const char next = rest_.front();
    rest_.remove_prefix(1);
    if (isBlank(next)) {
      // White space is only remembered here. A run of it becomes one space before the next
      // character, and none is written at the start or end of a paragraph.
      blank_ = !words_.empty();
      return;
    }
    if (std::exchange(blank_, false)) words_ += ' ';
    // The words are later used as markup, so a bare "<" must be escaped, while references such as
    // "&amp;" pass through as they stand.
    next == '<' ? words_ += "&lt;" : words_ += next;
    ++length_;
  }

  // False for a "<" that begins no tag.
  bool tag() {
    if (rest_.starts_with("<!--")) {
      skipPast("-->");
      return true;
    }
    const std::string_view inside = rest_.substr(1);
    const bool closes = inside.starts_with('/');
    // In "a < b" a space follows the "<", so it stays text.
    if (inside.empty() || !(closes || inside[0] == '!' || inside[0] == '?' || isLetter(inside[0])))
      return false;
    const std::string name = nameIn(inside.substr(closes));
    skipPast(">");
    if (!closes && isOneOf(UNREAD, name)) skipElement(name);
    if (!isOneOf(INLINE, name)) endParagraph();
    // This must follow endParagraph(), which needs the old value: at a closing h2 the words before
    // it become a heading, and only then is heading_ cleared.
    if (name.size() == 2 && name[0] == 'h' && name[1] >= '1' && name[1] <= '3') heading_ = !closes;
    return true;
  }

  static bool isLetter(char c) { return std::isalpha(static_cast<unsigned char>(c)) != 0; }
  static std::string nameIn(std::string_view tag) {
    std::string name;
    for (const char c : tag) {
      if (!std::isalnum(static_cast<unsigned char>(c))) break;
      name += static_cast<char>(std::tolower(static_cast<unsigned char>(c)));
    }
    return name;
  }

  void skipPast(std::string_view end) {
    const std::size_t found = rest_.find(end);
    // Without the end mark the rest of the page is dropped, which also stops the loops that wait
    // for rest_ to be empty.
    rest_ = found == rest_.npos ? "" : rest_.substr(found + end.size());
  }

  void skipElement(const std::string& name) {
    while (!rest_.empty()) {
      skipPast("</");
      // Closing tags of other names inside the element are passed over.
      if (nameIn(rest_) == name) return skipPast(">");
    }
  }

  void endParagraph() {
    blank_ = false;
    if (words_.empty()) return;
    ui::Paragraph paragraph = heading_ ? ui::heading("") : ui::written("");
    paragraph.markup = std::exchange(words_, "");
    paragraphs_.push_back(std::move(paragraph));
  }

  std::string_view rest_;
  std::string words_;  // the paragraph so far; its references are left to the text
  bool blank_ = false, heading_ = false;
  std::size_t length_ = 0;
  std::vector<ui::Paragraph> paragraphs_;
};

}  // namespace

std::vector<ui::Paragraph> readPage(std::string_view html) {
  return PageReader().read(html);
}

WebView::WebView(const display::Rect& viewport) : viewport_(viewport) {
  loadUIXml();
}

void WebView::onInitUIComplete() {
  ui::BrelPanel& paper = *ui<ui::BrelPanel>("page");
  paper.moveTo(viewport_.x, viewport_.y);
  paper.resize(viewport_.width, viewport_.height);
  paper.refurbishSize();
}

void WebView::load(const std::string& address) {
  if (address.empty()) return say("town_page_empty");
  if (!address.starts_with("http://") && !address.starts_with("https://"))
    return say("town_page_failed");
  say("town_page_loading");
  keep(net::HTTPRequest::getInstance().fetchPage(address, std::nullopt, [this](const auto& html) {
    const auto paragraphs = html ? readPage(*html) : std::vector<ui::Paragraph>();
    paragraphs.empty() ? say(html ? "town_page_empty" : "town_page_failed")
                       : page_.show(paragraphs);
  }));
}

void WebView::say(const char* key) {
  page_.show({{key}});
}

}  // namespace town
