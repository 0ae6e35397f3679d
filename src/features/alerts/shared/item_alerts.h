#pragma once

#include <functional>
#include <string>

#include "core/fields.h"

namespace alerts {

// What the dialogs "alertvip" and "alertupdate" are given.
struct ItemAlert {
  std::string text;  // plain
  // "alertupdate" offers to buy some of the items that it may name, and then never calls `fun`.
  std::string icon = "nui_icon_alert";
  std::function<void()> fun{};  // on OK, once the dialog has gone; it brings a cancel button
  bool withoutCancel = false;   // "alertvip" never has one

  static ItemAlert read(const core::Fields& event);  // as a script gives it
};

void alertVipWindow(ItemAlert alert);

}  // namespace alerts
