#pragma once

// Paragraphs by their text keys, one below the other on a panel of paper. What is too long scrolls.
//
//   ui::RulesText rules_{*this, "container"};
//   rules_.show({ui::heading("qv_ac_971"), {"qv_ac_972"}, {"qv_ac_973", 34, 0xD00A0A}});

#include "display/scroller.h"
#include "ui/blocks/block.h"

namespace ui {

struct Paragraph {
  std::string key;
  double size = 40;
  display::Rgb colour = 0x643721;
  bool heading = false;  // in the brush hand, and close to what follows
};

inline Paragraph heading(std::string key) {
  return {std::move(key), 52, 0x8E2016, true};
}

class RulesText : public Block {
 public:
  RulesText(Window& owner, std::string panel);

  void show(const std::vector<Paragraph>& paragraphs);  // in place of those before

 private:
  display::Scroller* view_ = nullptr;
};

}  // namespace ui
