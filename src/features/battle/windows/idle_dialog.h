#pragma once

// What the small windows of the idle fight share. Most of them are lines of a label and a figure.

#include <string>
#include <string_view>

#include "core/fields.h"
#include "model/items.h"
#include "ui/blocks/titled_dialog.h"

namespace battle {

// "02小时05分", and "1天1小时00分" from a day on. What is endless or no number reads as no time.
std::string timeStrEx(double seconds, std::string_view minutesKey);

class IdleDialog : public ui::TitledDialog {
 protected:
  using TitledDialog::TitledDialog;
  using Pairs = std::initializer_list<std::pair<std::string_view, std::string_view>>;

  void setLabels(Pairs keysById);  // does what `setTexts` does, with a colon after each label
  // Shows the reply's value for `key` and returns true; without that key the text stays as it is.
  bool writeGiven(std::string_view id, const core::Fields& reply, std::string_view key);
  // Calls `show` for each pair "item,count" under that key whose item is in the catalogue.
  using ShowItem = std::function<void(const model::ShopItemDataQV& item, std::int32_t count)>;
  static void eachKnownItem(const core::Fields& reply, std::string_view key, const ShowItem& show);
  void showIcons(Pairs picturesById);  // shows pictures of items, each in the middle of its panel
};

}  // namespace battle
