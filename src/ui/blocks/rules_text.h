#pragma once

// Paragraphs one below the other on a panel of paper. What is too long scrolls: it shows whole
// lines where it begins and where it ends, and fades into the paper where it goes on. A paragraph
// is the text of a key, or markup that the caller has put together.
//
//   ui::RulesText rules_{*this, "container"};
//   rules_.show({ui::heading("qv_ac_971"), {"qv_ac_972"}, {"qv_ac_973", 34, 0xD00A0A}});
//   rules_.show({ui::written(before + ui::inked(price, 0xD00A0A) + after, 34)});

#include "display/scroller.h"
#include "ui/blocks/block.h"
#include "ui/blocks/paper_foot.h"

namespace ui {

inline constexpr display::Rgb RULES_INK = 0x643721;

struct Paragraph {
  std::string key;  // empty where `markup` holds the words
  double size = 40;
  display::Rgb colour = RULES_INK;
  bool heading = false;  // in the brush hand, and close to what follows
  std::string markup{};
};

inline Paragraph heading(std::string key) {
  return {std::move(key), 52, 0x8E2016, true};
}

inline Paragraph written(std::string markup, double size = 40, display::Rgb colour = RULES_INK) {
  return {.key = "", .size = size, .colour = colour, .markup = std::move(markup)};
}

// The markup in another colour, and in another size unless that is 0. Any rich text can show it.
std::string inked(std::string_view markup, display::Rgb colour, int size = 0);

struct RulesInsets {
  double edge = 14;    // from the panel's border to the part that scrolls
  double margin = 26;  // from there to the letters
};

class RulesText : public Block {
 public:
  RulesText(Window& owner, std::string panel, RulesInsets insets = {});

  void show(const std::vector<Paragraph>& paragraphs);  // replaces those before
  display::Scroller& view() const { return *view_; }

 private:
  void fit();
  void arrange(double closer);
  double viewIn(double room) const;

  const double margin_;
  BrelPanel* paper_ = nullptr;
  display::Scroller* view_ = nullptr;
  PaperFoot foot_;
  std::vector<double> ends_;  // of the lines, in the view's content
  double end_ = 0;            // of the words on the paper
};

}  // namespace ui
