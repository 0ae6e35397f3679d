#pragma once

#include "features/generals/shared/general_sheet.h"
#include "ui/blocks/backdrop.h"
#include "ui/blocks/tab_set.h"
#include "ui/item_window.h"

namespace other_player {

// The viewed player's generals: his last lieutenant on one tab, his last adviser on the other.
class QVChakanWjWin final : public ui::GameItemWindow {
 public:
  QVChakanWjWin();

  void setData();
  // For a page that closes it by a button of its own.
  void hideCloseButton() { ui("close_btn")->setVisible(false); }

 private:
  void onInitUIComplete() override;
  void showGeneral(const generals::General& general);

  ui::Backdrop screen_{*this, "scalingpal", "other_generals", "jpg"};
  ui::TabSet tabs_{*this, "tabs", {"other_fujiang", "other_junshi"}};
  generals::GeneralSheet sheet_{*this};
};

}  // namespace other_player
