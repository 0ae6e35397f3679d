/*
 * Shows one piece of gear in full, in windows that differ in the look they hand to their shared
 * base and in their layouts. Opening a window stores the piece; a refresh then draws it, picks the
 * buttons that suit it and centres the window. The buttons send commands or open crafting windows.
 * Events about the piece later make the card redraw itself or hide, while a sale hides it at once,
 * before any reply.
 */
#include "actions/steps.h"
#include "core/language.h"
#include "features/equipment/shared/gear_dialog.h"
#include "features/equipment/shared/pieces.h"
#include "frame/window_table.h"
#include "ui/blocks/confirm.h"
#include "ui/game_area.h"

namespace equipment {
namespace {

using core::Language;
using ui::GearForm;

std::string saleQuestion(const model::PackItemDataQV& piece) {
  if (piece.itemcount == 0) return "";  // it is gone
  return Language::getstr("qv_ac_248", {{"name", piece.spdata->title}});
}

// One piece of gear in full, and what can be done with it. The four cards differ in their sections,
// and in which of the buttons their layouts have.
class ItemCard : public GearDialog {
 public:
  void setData(const Piece& piece) { setCard({piece}); }

  void setCard(const GearCard& card) {
    // A row without spdata counts as no piece, since the sale question takes the title from there.
    // While piece_ is null, taps on the bound buttons do nothing.
    piece_ = card.data && card.data->spdata ? card.data : nullptr;
    mine_ = card.wjmedata != 0;
    refresh();
  }

 protected:
  explicit ItemCard(const ui::GearLook& look) : GearDialog("close_btn", look), look_(look) {}

  void onInitUIComplete() override {
    bindOpener("btn_dianhua", "zbwear_shenqidianhua", "qvzbdianhuawin");
    bindOpener("xilian_btn", "zbwear_xilian", "zhbeixilianWin");
    bindOpener("zhuanyi_btn", "zbwear_tzzhuanyi", "taozhuangzhuanyi");
    bindButton("btn_xiangqian", "zbwear_xiangqian", [this] { openInlay(piece_); });
    bindButton("btn_tipin", "zbwear_tishengbinzhi", [this] { raiseQuality(); });
    bindButton("btn_sell", "zbwear_maichu", [this] { sell(); });
    bindButton("btn_lock", "zbwear_suoding", [this] { ui_zb_lock(piece_, !piece_->is_lock); });

    addListener(UPDATE_ZB_INFO_BAOSHI, [this] { refresh(); });
    addListener(UPDATE_DIANHUA_BAOSHI, [this] { refresh(); });
    if (look_.darkGold) addListener(UPDATE_XILIAN_ITEM_INFO, [this] { refresh(); });
    addListener(TAOZHUANG_ZHUANYI_UPDATE, [this](const Piece& from, const Piece& to) {
      if (look_.set && (piece_ == from || piece_ == to)) hide();
    });
    // The event doesn't depend on the result, so a refused lock closes the card, too. Comparing
    // the pointers leaves a card alone that shows another piece.
    addListener(UI_ZB_LOCK, [this](const net::Reply&, const Piece& asked) {
      if (asked == piece_) hide();
    });
  }

 private:
  // The order matters: arrange measures the detail and counts only visible buttons, so both must
  // be up to date first. If it returns 556 on a screen of 1000, the frame is 600 high and stands
  // at y = 200.
  void refresh() {
    constexpr double FOOT = 44;
    detail_->show(piece_);
    showButtons();
    const double screen = ui::gameArea().height;
    const double height =
        FOOT + arrange(screen, {"btn_dianhua", "btn_xiangqian", "btn_lock", "btn_tipin", "btn_sell",
                                "xilian_btn", "zhuanyi_btn"});
    setFrameHeight("rootWin", height);
    ui("rootWin")->setY((screen - height) / 2);
  }

  void showButtons() {
    const bool acts = mine_ && isOwned(piece_);  // another player's gear has such cards, too
    // A hero card treats whatever owned piece it shows as the hero's. There a piece of quality 1
    // can be locked, but gets no button for gems, quality or sale.
    const bool asHeros = acts && (look_.form == GearForm::Hero || piece_->isHeroGear());
    showButton("btn_dianhua", acts && ui::canBeEnhanced(*piece_, look_.form));
    showButton("btn_xiangqian", acts && piece_->pinzhi() != 1);
    showButton("btn_lock", asHeros);
    for (const char* id : {"btn_tipin", "btn_sell"}) showButton(id, acts && !asHeros);
    for (const char* id : {"xilian_btn", "zhuanyi_btn"}) showButton(id, acts);
    if (!piece_) return;
    setTexts({{"btn_lock", piece_->is_lock == 1 ? "text_pack_jiesuo" : "text_pack_suoding"}});
  }

  void raiseQuality() {
    constexpr std::int32_t HIGHEST = 5;
    if (piece_->pinzhi() == HIGHEST) return core::alertWindowQV(Language::getstr("qv_ac_250"));
    core::openWindow("qvbjzbtipinwin", piece_);
  }

  void sell() {
    if (holdsGems(*piece_)) {
      const auto onlyClose = [] {};
      return core::alertWindowTitle(Language::getstr("qv_ac_140"), Language::getstr("qv_ac_247"),
                                    onlyClose, true);
    }
    // The question reads the shared row, and so sees a count that has dropped to 0. The id is
    // copied, so that the answer sells the piece that was asked about.
    ui::confirm(*this, {.titleKey = "qv_ac_249",
                        .text = [piece = piece_] { return saleQuestion(*piece); },
                        .send =
                            [this, id = piece_->id] {
                              ui_s_item_sell_zb_net(id);
                              hide();
                            }});
  }

  const ui::GearLook look_;
  bool mine_ = true;
};

// The plain card shows no sections, whatever the piece has.
class QVZbInfoWin final : public ItemCard {
 public:
  // Loading is left to the final classes: a virtual call made while ItemCard is under construction
  // wouldn't reach the override below.
  QVZbInfoWin() : ItemCard({.darkGold = false, .set = false}) { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    ItemCard::onInitUIComplete();
    // The row is the same one, but its new quality can change the buttons: from 1 to 2,
    // btn_xiangqian appears.
    addListener(WJ_TIN_PIN_ZB_END, [this](const Piece& raised) {
      if (raised == piece_) setData(raised);
    });
  }
};

class QVZbInfoWinTaozhuangEx final : public ItemCard {
 public:
  QVZbInfoWinTaozhuangEx()
      : ItemCard({.form = GearForm::Hero, .setColours = ui::ORANGE_SET, .darkGold = false}) {
    loadUIXml();
  }
};

class QVZbInfoAnjingWinEx final : public ItemCard {
 public:
  QVZbInfoAnjingWinEx() : ItemCard({.form = GearForm::Hero, .set = false, .gemJoint = " "}) {
    loadUIXml();
  }
};

class QVZbInfoWinEx final : public ItemCard {
 public:
  QVZbInfoWinEx() : ItemCard({.form = GearForm::Hero, .setFirst = true}) { loadUIXml(); }
};

using namespace frame::steps;
const frame::Windows cardRows{[](frame::WindowTable& table) {
  // This card needs its own step because its request may say that the piece is only to be shown.
  const auto setCard = step("setData", [](QVZbInfoWin& card, const core::WindowRequest& request) {
    card.setCard(gearOf(request));
  });
  table.reuse<QVZbInfoWin>("qvzbinfowin").once(add).then(setCard, name, show);
  table.reuse<QVZbInfoWinTaozhuangEx>("qvzbinfotaozhuangwin").once(add).then(name, setPiece, show);
  table.reuse<QVZbInfoAnjingWinEx>("qvzbinfoanjinwin").once(add).then(name, setPiece, show);
  table.reuse<QVZbInfoWinEx>("qvzbinfowinex").once(add).then(name, setPiece, show);
}};

}  // namespace
}  // namespace equipment
