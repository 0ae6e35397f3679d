#include "ui/blocks/rules_text.h"

#include <algorithm>
#include <cstdio>

#include "core/language.h"
#include "ui/widgets/panel.h"
#include "ui/widgets/text.h"

namespace ui {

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
    fit();
    owner_.fitted.listen([this] { fit(); });
  });
}

void RulesText::fit() {
  const display::Rect paper = paper_->area();
  const double edge = view_->x();
  double height = paper.height - 2 * edge, length = cuts_.empty() ? 0 : end_ - edge;
  // What is too long opens with a cut at its foot, and has one at its top when scrolled to the end.
  const auto beyond = std::ranges::upper_bound(cuts_, height);
  if (beyond != cuts_.begin() && beyond != cuts_.end()) {
    height = *std::prev(beyond);
    length = height + *std::lower_bound(cuts_.begin(), std::prev(cuts_.end()), length - height);
  }
  view_->resize(paper.width - 2 * edge, height);
  view_->setContentSize(0, length);
  foot_.fit(*paper_, *view_, end_);
}

void RulesText::show(const std::vector<Paragraph>& paragraphs) {
  view_->content().clear();
  cuts_.clear();
  double y = margin_;
  for (const Paragraph& paragraph : paragraphs) {
    auto& text =
        view_->content().add<BrelNewText>(view_->width() - 2 * margin_, 0, paragraph.colour);
    text.setName("text");
    text.fSize(paragraph.size);
    if (paragraph.heading) text.setFont("title");
    text.setAlign(display::HAlign::Left, display::VAlign::Top);
    text.setRim({.colour = 0x3A2412, .onlyFaint = true});  // so that white words can be read
    const double gap = paragraph.size * 0.3;
    text.setLineGap(gap);
    text.setMarkup(paragraph.key.empty() ? paragraph.markup
                                         : core::Language::getstr(paragraph.key));
    text.setHeight(text.textBounds().bottom());
    text.moveTo(margin_, y);
    if (!paragraph.heading)
      for (const double end : text.lineEnds()) cuts_.push_back(y + end + gap / 2);
    y += text.height() + (paragraph.heading ? gap : paragraph.size);
  }
  end_ = view_->y() + y;
  fit();
  view_->setPosition({});
}

}  // namespace ui
