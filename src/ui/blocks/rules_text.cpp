#include "ui/blocks/rules_text.h"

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
    const auto fit = [this, edge] {
      view_->resize(paper_->area().width - 2 * edge, paper_->area().height - 2 * edge);
      foot_.fit(*paper_, *view_, end_);
    };
    fit();
    owner_.fitted.listen(fit);
  });
}

void RulesText::show(const std::vector<Paragraph>& paragraphs) {
  view_->content().clear();
  double y = margin_;
  for (const Paragraph& paragraph : paragraphs) {
    auto& text =
        view_->content().add<BrelNewText>(view_->width() - 2 * margin_, 0, paragraph.colour);
    text.setName("text");
    text.fSize(paragraph.size);
    if (paragraph.heading) text.setFont("title");
    text.setAlign(display::HAlign::Left, display::VAlign::Top);
    text.setRim({.colour = 0x3A2412, .onlyLight = true});  // so that white words can be read
    text.setLineGap(paragraph.size * 0.3);
    text.setMarkup(paragraph.key.empty() ? paragraph.markup
                                         : core::Language::getstr(paragraph.key));
    text.setHeight(text.textBounds().bottom());
    text.moveTo(margin_, y);
    y += text.height() + paragraph.size * (paragraph.heading ? 0.3 : 1);
  }
  view_->setContentSize(0, y);
  view_->setPosition({});
  end_ = view_->y() + y;
  foot_.fit(*paper_, *view_, end_);
}

}  // namespace ui
