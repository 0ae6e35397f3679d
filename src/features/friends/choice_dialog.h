#pragma once

#include "ui/blocks/titled_dialog.h"

namespace friends {

// A small dialog that ends in "btn_queren" and "btn_quxiao". The second closes it.
class ChoiceDialog : public ui::TitledDialog {
 protected:
  explicit ChoiceDialog(std::string_view titleKey) : TitledDialog(titleKey) {
    whenBuilt([this] {
      setTexts({{"btn_queren", "text_ok"}, {"btn_quxiao", "text_cancel"}});
      onTap("btn_queren", [this] { confirm(); });
      onTap("btn_quxiao", [this] { hide(); });
    });
  }

 private:
  virtual void confirm() = 0;
};

}  // namespace friends
