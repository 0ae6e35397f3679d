#include "ui/blocks/rules_text.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

#include "core/language.h"
#include "ui/widgets/panel.h"
#include "ui/widgets/text.h"

namespace ui {
namespace {

constexpr const char* HEADING_FONT = "title";
constexpr double ROOM = 16;   // below the last line in view, less than what parts two lines
constexpr double FADE = 72;   // reaches over that line
constexpr double BLANK = 40;  // more of it at the foot looks like the text's end

}  // namespace

std::string inked(std::string_view markup, display::Rgb colour, int size) {
  char digits[7];
  std::snprintf(digits, sizeof digits, "%06x", colour & 0xFFFFFFu);
  std::string tag = std::string("<font color='#") + digits + "'";
  if (size > 0) tag += " size='" + std::to_string(size) + "'";
  return tag + ">" + std::string(markup) + "</font>";
}

RulesText::RulesText(Window& owner, std::string panel, RulesInsets insets)
    : Block(owner), margin_(insets.margin) {
  owner.whenBuilt([this, panel, edge = insets.edge] {
    paper_ = owner_.ui<BrelPanel>(panel);
    view_ = &paper_->add<display::Scroller>(0, 0);
    view_->moveTo(edge, edge);
    view_->setFade(FADE);
    fit();
    owner_.fitted.listen([this] { fit(); });
  });
}

void RulesText::show(const std::vector<Paragraph>& paragraphs) {
  view_->content().clear();
  for (const Paragraph& paragraph : paragraphs) {
    auto& text =
        view_->content().add<BrelNewText>(view_->width() - 2 * margin_, 0, paragraph.colour);
    text.setName("text");
    text.fSize(paragraph.size);
    if (paragraph.heading) text.setFont(HEADING_FONT);
    text.setAlign(display::HAlign::Left, display::VAlign::Top);
    text.setRim({.colour = 0x3A2412, .onlyFaint = true});  // so that white words can be read
    text.setMarkup(paragraph.key.empty() ? paragraph.markup
                                         : core::Language::getstr(paragraph.key));
  }
  fit();
  view_->setPosition({});
}

void RulesText::fit() {
  const display::Rect paper = paper_->area();
  const double edge = view_->x(), room = paper.height - 2 * edge;
  double height = room;
  // A section that ends at the foot would pass for the last one: so lines move closer together
  // until the next one begins in view, unless that takes too much.
  for (const double closer : {0, 1, 2, 3, 4, 5, 6, 0}) {
    arrange(closer);
    height = viewIn(room);
    if (room - height <= BLANK) break;
  }
  double length = 0;
  if (!ends_.empty() && ends_.back() > height) {
    // Scrolled to its end, the text begins right below a line, so that a whole one is on top.
    const auto above =
        std::lower_bound(ends_.begin(), std::prev(ends_.end()), end_ - edge - height);
    length = height + std::floor(*above) + 1;
  }
  view_->resize(paper.width - 2 * edge, height);
  view_->setContentSize(0, length);
  view_->content().children().empty() ? foot_.hide() : foot_.fit(*paper_, *view_, end_);
}

// Puts the paragraphs one below the other, their lines so much closer than usual.
void RulesText::arrange(double closer) {
  ends_.clear();
  double y = margin_;
  for (display::DisplayObject* child : view_->content().children()) {
    auto& text = static_cast<BrelNewText&>(*child);
    const double size = text.style().size, gap = size * 0.3 - closer;
    const bool heading = text.style().font == HEADING_FONT;
    text.setLineGap(gap);
    text.setHeight(text.textBounds().bottom());
    text.moveTo(margin_, y);
    for (const double end : text.lineEnds()) ends_.push_back(y + end);
    y += text.height() + (heading ? gap : size);
  }
  end_ = view_->y() + y;
}

// The view's height in that room: what is too long opens with a whole line at its foot.
double RulesText::viewIn(double room) const {
  if (ends_.empty() || ends_.back() <= room) return room;
  const auto below = std::ranges::upper_bound(ends_, room - ROOM);
  return below == ends_.begin() ? room : *std::prev(below) + ROOM;
}

}  // namespace ui
