#include <vector>

#include "features/equipment/shared/gear_rows.h"
#include "features/equipment/shared/pieces.h"
#include "frame/window_table.h"
#include "ui/blocks/titled_dialog.h"

namespace equipment {
namespace {

// Picks one piece of hero gear: to wear it, to forge it, or to move a set onto it.
class QVZhuanbeiWearWin final : public ui::TitledDialog {
 public:
  QVZhuanbeiWearWin() : TitledDialog("Atitle_zbxuanze", "close_img") { loadUIXml(); }

  void setData(const GearPick& pick) {
    report_ = pick.type == "duanzao"   ? &DUANZAO_XZ_ZB_END
              : pick.type == "zhuanyi" ? &ZHUANYI_XZ_ZB_END
                                       : nullptr;
    const auto isTheItemWithoutSet = [&](const model::PackItemDataQV& piece) {
      return piece.effect == 0 && piece.isOf(pick.data);
    };
    unpick();  // an open picker may be asked for again
    candidates_ = report_ ? heroGearWhere(isTheItemWithoutSet) : spareGearFor(pick.data);
    unpick();
    list_->fill(candidates_, Ticks::One, {30, 4});
    ui("btn_queren")->setVisible(!candidates_.empty());
    ui("panel_empty")->setVisible(candidates_.empty());
  }

 private:
  using List = ui::ScrollContainerTarvo<QVWearItemWin>;

  void onInitUIComplete() override {
    ui::BrelPanel& ground = *ui<ui::BrelPanel>("bg_zbinfo");
    list_ = &ground.add<List>(ground.area().width, ground.area().height - 20);
    list_->setY(10);
    setTexts({{"text_empty", "text_gear_none_spare"}});
    onTap("btn_queren", [this] { confirm(); });
    addListener(XUANZHONG_ZB, [this](const Piece& piece) {
      if (piece) picked_ = piece;
    });
    addListener(UI_ZB_WEAR, [this] { hide(); });
  }

  // A mark that stayed would keep the piece out of the smelting picker.
  void remove_stage_handler() override { unpick(); }

  void unpick() {
    picked_ = nullptr;
    for (const Piece& piece : candidates_) piece->is_xuanzhong = false;
  }

  void confirm() {
    if (picked_ && !report_) return ui_zb_wear(picked_->id, picked_->spdata->position);
    if (const Piece picked = picked_) core::send(*report_, picked);
    hide();
  }

  List* list_ = nullptr;
  const core::ViewEvent<const Piece&>* report_ = nullptr;  // null: the piece is to be worn
  std::vector<Piece> candidates_;
  Piece picked_;
};

using namespace frame::steps;
const frame::Windows pickerRows{[](frame::WindowTable& table) {
  table.reuse<QVZhuanbeiWearWin>("qvzbwearwin").once(add).then(name, setData, show);
}};

}  // namespace
}  // namespace equipment
