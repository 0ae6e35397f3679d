#include <algorithm>
#include <tuple>

#include "actions/steps.h"
#include "features/equipment/shared/picker_dialog.h"
#include "features/equipment/shared/worn_dialog.h"
#include "features/generals/commands.h"
#include "frame/window_table.h"

namespace generals {
namespace {

using equipment::Piece;

// The general gear in the bag that fits a slot, with the highest `worth` first.
std::vector<Piece> spareGearFor(std::int32_t slot,
                                std::int32_t (model::PackItemDataQV::*worth)() const) {
  std::vector<Piece> pieces;
  for (const Piece& piece : actions::getMe().packlib_new.list)
    if (piece->spdata->isGeneralsGear() && piece->status == 0 && piece->spdata->position == slot)
      pieces.push_back(piece);
  std::ranges::stable_sort(pieces, std::greater(), worth);
  return pieces;
}

// Picks a piece for a general's empty slot. Pieces of a set aren't offered here.
class QVWJZhuanbeiWearWin final : public equipment::PickerDialog {
 public:
  QVWJZhuanbeiWearWin() { loadUIXml(); }

  void setData(const GearSlot& slot) {
    wearer_ = std::to_string(slot.manid);
    std::vector<Piece> pieces = spareGearFor(slot.sendid, &model::PackItemDataQV::NewScore);
    std::erase_if(pieces, [](const Piece& piece) { return piece->effect != 0; });
    offer(std::move(pieces));
  }

 private:
  void confirm(const Piece& picked) override {
    if (picked) ui_wj_zb_wear_new(picked->id, picked->spdata->position, wearer_);
    hide();
  }

  std::string wearer_;
};

// A piece that a general wears, above those that could take its place.
class QVWJZhuanbeiWearWinHas final : public equipment::WornDialog {
 public:
  QVWJZhuanbeiWearWinHas() : WornDialog(ui::GearForm::ByType) { loadUIXml(); }

  void setData(const GearSlot& slot) {
    wearer_ = std::to_string(slot.manid);
    if (slot.packdata) shown_ = stateOf(*slot.packdata);
    if (const Piece& piece = slot.packdata)
      showWorn(piece, spareGearFor(piece->spdata->position, &model::PackItemDataQV::WJPinzhi),
               {piece->id, wearer_});
    else
      showWorn(nullptr, {}, {});
  }

 private:
  void onInitUIComplete() override {
    bindButton("bt_xiexia", "zbwear_xiexia", [this] {
      ui_wj_zb_off_net(piece_->id, piece_->spdata->position, wearer_);
      hide();
    });
    bindButton("xiangqian_btn", "zbwear_xiangqian", [this] {
      hide();
      core::openWindow("qvbaoshixqwin", piece_);
    });
    bindOpener("tipin_btn", "qv_ac_638", "qvbjzbtipinwin");
    // The event names the general. It may be about another piece of his.
    addListener(actions::WJ_HUAN_ZB_END, [this] {
      if (!piece_ || stateOf(*piece_) != shown_) hide();
    });
  }

  void refresh() override {
    constexpr std::int32_t TOP_QUALITY = 5;
    showButton("tipin_btn", piece_ && piece_->pinzhi() != TOP_QUALITY);
    WornDialog::refresh();
  }

  // All that wearing and the crafts change in a piece.
  using State = std::tuple<std::int32_t, std::int32_t, std::int32_t, std::int32_t, std::string>;
  static State stateOf(const model::PackItemDataQV& piece) {
    return {piece.status, piece.itemid, piece.sxv, piece.dhnum, piece.bs};
  }

  std::string wearer_;
  State shown_;
};

using namespace frame::steps;
const frame::Windows generalGearRows{[](frame::WindowTable& table) {
  table.reuse<QVWJZhuanbeiWearWin>("qvwjzbwear").once(add).then(name, setData);
  table.reuse<QVWJZhuanbeiWearWinHas>("qvwjzbwearwinhas").once(add).then(name, setData);
}};

}  // namespace
}  // namespace generals
