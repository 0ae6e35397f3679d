/*
 * Lets the player move a set from one piece of gear to another for silver. The source comes with
 * the opening, the target from a picker window that answers through ZHUANYI_XZ_ZB_END, and two
 * slots show them. Confirming sends the ids of both rows once both pieces and the silver are
 * there, and closes the dialog straight away.
 */
#include "core/language.h"
#include "features/crafts/commands.h"
#include "features/equipment/shared/pieces.h"
#include "frame/window_table.h"
#include "ui/blocks/backdrop.h"
#include "ui/blocks/item_slot.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/titled_dialog.h"

namespace crafts {
namespace {

using core::Language;

constexpr double TRANSFER_SILVER = 50000;

// Moves a piece's set to another piece of the same item.
class QvtaozhuangzhuanyiAlert final : public ui::TitledDialog {
 public:
  QvtaozhuangzhuanyiAlert() : TitledDialog("zbwear_zhuanyi_tzzy") { loadUIXml(); }

  void setData(const Row& source) {
    sdata_ = source;
    if (source) source_.show(source->spdata.get());
  }

 private:
  void onInitUIComplete() override {
    setTexts({{"text_guize", "zbwear_zhuanyi_info"},
              {"btn_quxiao", "text_cancel"},
              {"btn_zhuanyi", "zbwear_zhuanyi_zhuanyi"}});
    write("textarea_249", Language::getstr("qv_xiaohao") + ":");
    onTap("btn_xuanze", [this] { xuanzeClick(); });
    onTap("btn_quxiao", [this] { hide(); });
    onTap("btn_zhuanyi", [this] { btn_zhuanyiClick(); });
    // The answer may be empty. Then the slot is handed a null and the check in btn_zhuanyiClick()
    // refuses to go on.
    addListener(equipment::ZHUANYI_XZ_ZB_END, [this](const Row& target) {
      saveZbdata_ = target;
      target_.show(target ? target->spdata.get() : nullptr);
    });
  }

  void xuanzeClick() const {
    // The picker is given the itemid, which pieces of the same item share, whereas the transfer
    // itself takes the id of each single piece.
    if (sdata_) core::openWindow("qvzbwearwin", equipment::GearPick{sdata_->itemid, "zhuanyi"});
  }

  void btn_zhuanyiClick() {
    // Both rows are dereferenced below, so this check has to come first.
    if (!ui::met({ui::need(sdata_ && saveZbdata_, "qv_ac_514"),
                  ui::silver(TRANSFER_SILVER, "qv_ac_230")}))
      return;
    ui_dz_zy_net(sdata_->id, saveZbdata_->id);
    hide();
  }

  Row sdata_;       // the piece that has the set
  Row saveZbdata_;  // the piece that is to get it
  ui::Backdrop scene_{*this, "scene", "crafts_passage", "jpg"};
  ui::ItemSlot source_{*this, "panel_source", 9};
  ui::ItemSlot target_{*this, "btn_xuanze", 9,
                       Language::getstr("qv_ac_502") + "\n" + Language::getstr("qv_ac_503")};
};

using namespace frame::steps;
const frame::Windows transferRows{[](frame::WindowTable& table) {
  table.recreate<QvtaozhuangzhuanyiAlert>("taozhuangzhuanyi")
      .then(add, equipment::setPiece, name, show);
}};

}  // namespace
}  // namespace crafts
