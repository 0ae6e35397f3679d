#pragma once

// Checks the needs, asks the player, and acts on OK. The handlers may use the asker: once it has
// closed, the buttons do nothing.
//
//   ui::confirm(*this, {.needs = {ui::gold(price)},
//                       .text = Language::getstr("qv_ac_199", {{"num", price}}),
//                       .send = [this] { buy(); }});
//
// Without an asker the buttons always act. That is the form for a row, which may be refilled or
// gone by then: its handlers capture copies, never `this`. This one also asks first and checks
// after OK, and its cancel button has an action:
//
//   ui::confirm({.text = Language::getstr("qv_ac_238"),
//                .cancelKey = "qv_ac_240",
//                .needsAfterOk = [price] { return std::vector{ui::gold(price)}; },
//                .send = [id] { wear(id, Gems::Move); },
//                .cancel = [id] { wear(id, Gems::Leave); }});

#include "core/events.h"
#include "ui/blocks/needs.h"
#include "ui/component.h"

namespace ui {

struct Question {
  std::vector<Need> needs{};  // checked before the question is asked
  std::string_view titleKey = "qv_ac_140";
  // Markup: a player's name goes through core::escapeMarkup. What may change before the player has
  // answered, such as a price or a count, is worded by a function: see core::Alert.
  core::Wording text = "";
  std::string_view okKey = "qv_ac_138";
  std::string_view cancelKey = "qv_ac_139";
  std::function<std::vector<Need>()> needsAfterOk{};
  std::function<void()> send;
  std::function<void()> cancel{};  // for the cancel button; the close button only closes
};

void confirm(Component& asker, Question question);
void confirm(Question question);

}  // namespace ui
