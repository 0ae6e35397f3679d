/*
 * Gives the worn-gear dialog its hero form: it finds the spares for the same position and adds
 * taking off and gem inlay. Opening the window leads through setPiece to setData and on to
 * showWorn. The window closes once gear at its position has been changed, and after each refresh
 * it may point a hand at the gem button.
 */
#include "actions/steps.h"
#include "features/equipment/shared/pieces.h"
#include "features/equipment/shared/worn_dialog.h"
#include "frame/window_table.h"
#include "model/guide_flags.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/pointing_hand.h"

namespace equipment {
namespace {

constexpr const char* GEM_GUIDE = "zb_baoshi_zhiyin20160114";

// A worn piece of hero gear, above the spare pieces that could take its place.
class QVZhuanbeiWearWinHas final : public WornDialog {
 public:
  QVZhuanbeiWearWinHas() : WornDialog(ui::GearForm::Hero) { loadUIXml(); }

  void setData(const Piece& piece) {
    if (piece && piece->spdata)
      showWorn(piece, spareGearFor(piece->spdata->position), {piece->id});
    else
      showWorn(nullptr, {}, {});
  }

 private:
  void onInitUIComplete() override {
    bindButton("bt_xiexia", "zbwear_xiexia", [this] { takeOff(); });
    bindButton("xiangqian_btn", "zbwear_xiangqian", [this] { inlay(); });
    addListener(HUAN_ZB_END, [this](std::int32_t position) {
      // With no piece shown, a change at any position closes the window.
      if (!piece_ || piece_->spdata->position == position) hide();
    });
  }

  void refresh() override {
    // Must run first: it decides whether "xiangqian_btn" is visible, which showGemHint then asks.
    WornDialog::refresh();
    showGemHint();
  }

  void showGemHint() {
    if (!ui("xiangqian_btn")->visible() || !model::JuqingLib::canJuqing(GEM_GUIDE)) return;
    // The hand is made when first needed and used again at later refreshes.
    if (!hand_) hand_ = &ui<ui::BrelPanel>("rootWin")->add<ui::PointingHand>();
    hand_->pointAt(*ui("xiangqian_btn"));
  }

  void takeOff() {
    // The piece goes back into the bag, so at least one place must be free: with a pack_max of
    // 100, 99 pieces pass and 100 don't.
    const bool room = actions::getMe().packlib_new.getPackEquipNum() < actions::info().pack_max;
    if (ui::met({ui::need(room, "qv_ac_8")})) ui_zb_wearoff(piece_->id, piece_->spdata->position);
  }

  void inlay() {
    hide();
    model::JuqingLib::saveClientData(GEM_GUIDE);
    openInlay(piece_);
  }

  ui::PointingHand* hand_ = nullptr;
};

using namespace frame::steps;
const frame::Windows wornPanelRows{[](frame::WindowTable& table) {
  table.reuse<QVZhuanbeiWearWinHas>("qvzbwearwinhas").once(add).then(name, setPiece, show);
}};

}  // namespace
}  // namespace equipment
