#pragma once

#include <functional>
#include <string>

#include "core/fields.h"
#include "ui/widgets/alert_icons.h"

namespace alerts {

// What the dialogs "alertvip" and "alertupdate" are given.
struct ItemAlert {
  std::string text;  // plain text, without markup
  // If the icon is that of an item for sale, "alertupdate" offers to buy it and never calls `fun`.
  std::string icon = ui::ICON_DEFAULT;
  std::function<void()> fun{};  // called after OK has closed the dialog; adds a cancel button
  bool withoutCancel = false;   // "alertvip" never has one

  static ItemAlert read(const core::Fields& event);  // reads a script's event
};

void alertVipWindow(ItemAlert alert);

}  // namespace alerts
