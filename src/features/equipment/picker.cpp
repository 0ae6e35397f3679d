#include <vector>

#include "features/equipment/shared/picker_dialog.h"
#include "features/equipment/shared/pieces.h"
#include "frame/window_table.h"

namespace equipment {
namespace {

// Picks one piece of hero gear: to wear it, to forge it, or to move a set onto it.
class QVZhuanbeiWearWin final : public PickerDialog {
 public:
  QVZhuanbeiWearWin() { loadUIXml(); }

  void setData(const GearPick& pick) {
    report_ = pick.type == "duanzao"   ? &DUANZAO_XZ_ZB_END
              : pick.type == "zhuanyi" ? &ZHUANYI_XZ_ZB_END
                                       : nullptr;
    position_ = report_ ? std::nullopt : std::optional(pick.data);
    const auto isTheItemWithoutSet = [&](const model::PackItemDataQV& piece) {
      return piece.effect == 0 && piece.isOf(pick.data);
    };
    const std::vector<Piece> candidates =
        report_ ? heroGearWhere(isTheItemWithoutSet) : spareGearFor(pick.data);
    offer(candidates);
    ui("btn_queren")->setVisible(!candidates.empty());
  }

 private:
  void onInitUIComplete() override {
    addListener(UI_ZB_WEAR, [this](const net::Reply& reply) {
      if (reply.integer("index") == position_) hide();
    });
  }

  void confirm(const Piece& picked) override {
    if (picked && !report_) return ui_zb_wear(picked->id, picked->spdata->position);
    if (picked) core::send(*report_, picked);
    hide();
  }

  const core::ViewEvent<const Piece&>* report_ = nullptr;  // null: the piece is to be worn
  std::optional<std::int32_t> position_;                   // where it is to be worn
};

using namespace frame::steps;
const frame::Windows pickerRows{[](frame::WindowTable& table) {
  table.reuse<QVZhuanbeiWearWin>("qvzbwearwin").once(add).then(name, setData, show);
}};

}  // namespace
}  // namespace equipment
