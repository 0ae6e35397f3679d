#pragma once

#include <vector>

#include "features/equipment/shared/gear_dialog.h"
#include "features/equipment/shared/gear_rows.h"

namespace equipment {

// A worn piece, of the hero or of a general, above the spare pieces that could take its place. It
// binds the buttons that open crafting windows and the one that folds the detail, and follows what
// crafting changes. "bt_xiexia", "xiangqian_btn" and a "tipin_btn" are left to the subclass.
class WornDialog : public GearDialog {
 protected:
  explicit WornDialog(ui::GearForm form);

  void showWorn(const Piece& piece, std::vector<Piece> spares, const Replaced& replaced);
  virtual void refresh();

 private:
  using List = ui::ScrollContainerTarvo<QVWearItemWinHas>;

  void bind();
  void shareHeight();
  void toggleSections();

  const ui::GearForm form_;
  List* list_ = nullptr;
};

}  // namespace equipment
