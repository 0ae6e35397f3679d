#pragma once

#include <vector>

#include "features/equipment/shared/gear_rows.h"
#include "ui/blocks/titled_dialog.h"

namespace equipment {

// A list of gear in "bg_zbinfo", of which the player ticks one piece and then taps "btn_queren".
class PickerDialog : public ui::TitledDialog {
 protected:
  PickerDialog();

  void offer(std::vector<Piece> candidates);      // lists the pieces, none of them ticked
  virtual void confirm(const Piece& picked) = 0;  // null if the player has ticked none

 private:
  // A mark that stayed would keep the piece out of the smelting picker.
  void remove_stage_handler() override { unpick(); }
  void unpick();

  ui::ScrollContainerTarvo<QVWearItemWin>* list_ = nullptr;
  std::vector<Piece> candidates_;
  Piece picked_;
};

}  // namespace equipment
