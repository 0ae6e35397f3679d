#include "ui/blocks/rules_text.h"

#include "core/language.h"

namespace ui {
namespace {

constexpr double PAPER_EDGE = 14;  // of the paper
constexpr double TEXT_MARGIN = 26;

}  // namespace

RulesText::RulesText(Window& owner, std::string panel) : Block(owner) {
  owner.whenBuilt([=, this] {
    BrelPanel& paper = *owner_.ui<BrelPanel>(panel);
    view_ = &paper.add<display::Scroller>(0, 0);
    view_->moveTo(PAPER_EDGE, PAPER_EDGE);
    const auto fit = [this, &paper] {
      view_->resize(paper.area().width - 2 * PAPER_EDGE, paper.area().height - 2 * PAPER_EDGE);
    };
    fit();
    owner_.fitted.listen(fit);
  });
}

void RulesText::show(const std::vector<Paragraph>& paragraphs) {
  view_->content().clear();
  double y = TEXT_MARGIN;
  for (const Paragraph& paragraph : paragraphs) {
    auto& text =
        view_->content().add<BrelNewText>(view_->width() - 2 * TEXT_MARGIN, 0, paragraph.colour);
    text.fSize(paragraph.size);
    if (paragraph.heading) text.setFont("title");
    text.setAlign(display::HAlign::Left, display::VAlign::Top);
    text.setLineGap(paragraph.size / 4);
    text.setMarkup(core::Language::getstr(paragraph.key));
    text.setHeight(text.textBounds().height);
    text.moveTo(TEXT_MARGIN, y);
    y += text.height() + paragraph.size * (paragraph.heading ? 0.3 : 1);
  }
  view_->setContentSize(0, y);
  view_->setPosition({});
}

}  // namespace ui
