#pragma once

// Checks, asks, and only then acts. `send` may use the asker: once that has ended, OK does nothing.
// A row gives it a copy of its record, for by then it may show another.
//
//   ui::confirm(*this, {.needs = {ui::gold(price)},
//                       .text = Language::getstr("qv_ac_199", {{"num", price}}),
//                       .send = [this] { actions.buy(id_), hide(); }});

#include "ui/blocks/needs.h"
#include "ui/component.h"

namespace ui {

struct Question {
  std::vector<Need> needs{};
  std::string_view titleKey = "qv_ac_140";
  std::string text;  // markup: a player's name goes through core::escapeMarkup
  std::string_view okKey = "qv_ac_138";
  std::function<void()> send;
};

void confirm(Component& asker, Question question);

}  // namespace ui
