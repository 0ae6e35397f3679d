/*
 * Lets the player tick one piece of gear in a list and hands the choice to the subclass through
 * confirm. The rows report a tick by event, and the dialog remembers the last piece reported. Each
 * new offer starts with no tick, since the marks live in the pieces themselves.
 */
#include "features/equipment/shared/picker_dialog.h"

#include "core/events.h"
#include "core/language.h"

namespace equipment {

PickerDialog::PickerDialog() : TitledDialog("Atitle_zbxuanze", "close_img") {
  whenBuilt([this] {
    ui::BrelPanel& ground = *ui<ui::BrelPanel>("bg_zbinfo");
    list_ = &ground.add<ui::ScrollContainerTarvo<QVWearItemWin>>(ground.area().width,
                                                                 ground.area().height - 20);
    list_->setY(10);
    setTexts({{"text_empty", "text_gear_none_spare"}});
    onTap("btn_queren", [this] {
      if (!picked_ && !candidates_.empty())
        core::alertWindowQV(core::Language::getstr("text_gear_none_picked"));
      // Passes a copy: if the dialog leaves the stage during confirm, unpick sets picked_ to null,
      // and a reference to it would turn null too.
      confirm(Piece(picked_));
    });
    addListener(XUANZHONG_ZB, [this](const Piece& piece) {
      if (piece) picked_ = piece;
    });
  });
}

void PickerDialog::offer(std::vector<Piece> candidates) {
  // The first call clears the marks of the old candidates while they are still listed here, the
  // second those that the new ones bring along.
  unpick();  // an open picker may be asked for again
  candidates_ = std::move(candidates);
  unpick();
  list_->fill(candidates_, Ticks::One, {30, 4});
  ui("panel_empty")->setVisible(candidates_.empty());
}

void PickerDialog::unpick() {
  picked_ = nullptr;
  for (const Piece& piece : candidates_) piece->is_xuanzhong = false;
}

}  // namespace equipment
