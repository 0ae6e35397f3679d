/*
 * Shows the dialog that raises a general's piece by one quality, for silver and four spare copies,
 * with gold making up for missing ones. showTerms searches the bag for copies and draws the slots
 * and prices from what it finds. It runs again after replies, because they may change both the bag
 * and the piece, and the dialog hides once the piece can't rise further. A tap checks the terms,
 * hands the copies' ids to the command and closes the dialog without waiting for the answer.
 */
#include <array>

#include "actions/steps.h"
#include "core/language.h"
#include "features/crafts/commands.h"
#include "features/equipment/shared/pieces.h"
#include "frame/window_table.h"
#include "ui/blocks/backdrop.h"
#include "ui/blocks/item_slot.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/tick_box.h"
#include "ui/blocks/titled_dialog.h"

namespace crafts {
namespace {

constexpr std::size_t COPIES = 4;
constexpr std::int32_t NEXT_QUALITY = 10;  // an item id has the quality in its tens

struct RaisePrice {
  double silver = 0;
  double goldPerCopy = 0;  // what each missing copy costs
};
// The prices from quality 1 on. The highest, 5, can't be raised.
constexpr RaisePrice RAISE_PRICES[] = {{50000, 50}, {250000, 250}, {750000, 1250}, {1500000, 6250}};

// Raises a general's piece by one quality, for four copies of it or their worth in gold.
class QVBJzbtipinWin final : public ui::TitledDialog {
 public:
  QVBJzbtipinWin() : TitledDialog("Atitle_tishengpinzhi") { loadUIXml(); }

  void setData(const Row& piece) {
    if (!piece) return;
    data_ = piece;
    // The tick is the player's consent to pay gold for missing copies, so it isn't carried over to
    // another piece.
    selMony_.ticked(false);
    showTerms();
  }

 private:
  void onInitUIComplete() override {
    setTexts({{"textarea_14", "wj_100chenggong"}, {"btn_tipin", "wj_tishengpinzhi"}});
    auto& dragon =
        ui<ui::BrelPanel>("panel_5")->add<display::Image>(ui::picture("bigset", "Qvqinglongbg"));
    dragon.resize(462, 410);
    dragon.setAlpha(0.4);
    // With all four copies at hand there is nothing for gold to replace, so the tick is refused.
    selMony_.allowed = [this] { return ui::met({ui::need(copies_.size() < COPIES, "qv_ac_371")}); };
    onTap("btn_tipin", [this] { onTipinClick(); });
    afterReplies([this] {
      if (data_) canRise() ? showTerms() : hide();
    });
  }

  // An earlier raise of the piece may still be under way, and makes this one dearer.
  void showTerms() {
    // Has to come first, since the slots, the gold price and the button below all depend on
    // copies_.
    findCopies();
    own_.show(data_->spdata.get());
    // Adding 10 moves the tens digit up by one: a piece with the item id 4321 shows 4331 as its
    // goal.
    mubiaoIcon_.show(data_->itemid + NEXT_QUALITY);
    for (std::size_t place = 0; place < COPIES; ++place)
      copySlots_[place].show(place < copies_.size() ? data_->spdata.get() : nullptr);
    write("text_needicon", core::toText(actions::info().coin) + "/" + core::toText(price().silver));
    write("yuanbao_text",
          core::toText(goldForMissing()) + core::Language::getstr("raise_gold_instead"));
    ui<ui::BrelNewButton>("btn_tipin")->actsOn(std::to_string(data_->itemid), goldForMissing());
  }

  void findCopies() {
    copies_.clear();
    // A copy has the same item id, a status of 0 and another id than the piece itself, which must
    // not be spent on its own raise. After four matches the loop adds no more.
    for (const Row& row : actions::getMe().packlib_new.list)
      if (copies_.size() < COPIES && row->spdata->isGeneralsGear() &&
          row->itemid == data_->itemid && row->status == 0 && row->id != data_->id)
        copies_.push_back(row->id);
  }

  bool canRise() const {
    return data_ && data_->pinzhi() >= 1 && data_->pinzhi() <= std::ssize(RAISE_PRICES);
  }
  // Quality 1 reads the first entry and quality 4 the last. Outside that range the prices are
  // zero, so showTerms can draw such a piece without reading past the table.
  RaisePrice price() const { return canRise() ? RAISE_PRICES[data_->pinzhi() - 1] : RaisePrice{}; }
  // One copy found for a piece of quality 2 leaves three missing, which cost 3 * 250 = 750 gold.
  // findCopies stops at COPIES, so the unsigned subtraction can't wrap.
  double goldForMissing() const {
    return static_cast<double>(COPIES - copies_.size()) * price().goldPerCopy;
  }

  void onTipinClick() {
    // Without the tick all four copies are required, which makes the gold price 0, so the gold
    // check only matters to a player who has ticked the box.
    if (!canRise() ||
        !ui::met({ui::need(selMony_.ticked() || copies_.size() == COPIES, "qv_ac_372"),
                  ui::silver(price().silver, "qv_ac_93"), ui::gold(goldForMissing())}))
      return;
    std::string ids;
    // The last id gets its comma too, because ui_wj_zb_tp_net appends the piece's own id directly
    // to this text.
    for (const std::int32_t id : copies_) ids += std::to_string(id) + ",";
    ui_wj_zb_tp_net(data_->id, ids, equipment::wearerOf(*data_));
    hide();
  }

  Row data_;
  std::vector<std::int32_t> copies_;  // the ids of the chosen copies
  ui::Backdrop scene_{*this, "scene", "crafts_five_ways", "png"};
  ui::TickBox selMony_{*this, "xuanze_btn"};
  ui::ItemSlot own_{*this, "btn_has1"};
  ui::ItemSlot mubiaoIcon_{*this, "panel_bg"};
  std::array<ui::ItemSlot, COPIES> copySlots_{
      {{*this, "btn_has2"}, {*this, "btn_has3"}, {*this, "btn_has4"}, {*this, "btn_has5"}}};
};

using namespace frame::steps;
const frame::Windows qualityRows{[](frame::WindowTable& table) {
  table.reuse<QVBJzbtipinWin>("qvbjzbtipinwin").once(add).then(name, equipment::setPiece);
}};

}  // namespace
}  // namespace crafts
