/*
 * Shows a worn piece above a list of spare ones and divides the window's height between the two.
 * showWorn sets the piece and fills the list, then calls refresh, which redraws the detail,
 * decides which buttons show and ends in shareHeight. The crafting events and the fold button lead
 * to the same refresh. As refresh is virtual, a subclass that extends it is reached on each of
 * these ways.
 */
#include "features/equipment/shared/worn_dialog.h"

#include <algorithm>

#include "ui/game_area.h"

namespace equipment {
namespace {

constexpr double LIST_INSET = 10;

}  // namespace

WornDialog::WornDialog(ui::GearForm form)
    : GearDialog("close_img", {.form = form, .setColours = ui::ORANGE_SET, .corner = 190}),
      form_(form) {
  whenBuilt([this] { bind(); });
}

void WornDialog::bind() {
  constexpr double TALLEST = 1740, MARGINS = 150;
  // A game area 1600 high gives a frame of 1450; one of 2000 would give 1850 and is held at 1740.
  setFrameHeight("rootWin", std::min(TALLEST, ui::gameArea().height - MARGINS));
  ui::BrelPanel& ground = *ui<ui::BrelPanel>("panel_list");
  // The height of 0 is provisional: shareHeight sets the real one at each refresh.
  list_ = &ground.add<List>(ground.area().width - 30, 0);
  list_->moveTo(15, LIST_INSET);

  bindOpener("dianhua_btn", "zbwear_shenqidianhua", "qvzbdianhuawin");
  bindOpener("xilian_btn", "zbwear_xilian", "zhbeixilianWin");
  bindOpener("zhuanyi_btn", "zbwear_tzzhuanyi", "taozhuangzhuanyi");
  bindButton("shouqi_btn", "zbwear_shouqi", [this] { toggleSections(); });

  addListener(TAOZHUANG_ZHUANYI_UPDATE, [this](const Piece& from, const Piece& to) {
    // The shown piece may be on either side of the transfer, and the window closes in both cases.
    if (piece_ == from || piece_ == to) hide();
  });
  addListener(UPDATE_ZB_INFO_BAOSHI, [this] { refresh(); });
  addListener(UPDATE_DIANHUA_BAOSHI, [this] { refresh(); });
  addListener(UPDATE_XILIAN_ITEM_INFO, [this] { refresh(); });
}

void WornDialog::showWorn(const Piece& piece, std::vector<Piece> spares, const Replaced& replaced) {
  piece_ = piece;
  list_->fill(std::move(spares), replaced, {15, 4});
  ui("image_empty")->setVisible(list_->datalist.empty());
  refresh();
}

void WornDialog::refresh() {
  detail_->show(piece_);
  showButton("shouqi_btn", detail_->collapsible());
  showButton("xiangqian_btn", piece_ && piece_->pinzhi() != 1);
  showButton("dianhua_btn", piece_ && ui::canBeEnhanced(*piece_, form_));
  showButton("xilian_btn", piece_ && !piece_->anjin.empty());
  showButton("zhuanyi_btn", piece_ && piece_->effect > 0);
  // Comes last, because the detail's content and the visible buttons decide how much height is
  // left for the list.
  shareHeight();
}

// The list takes what the detail leaves. On a low screen the detail scrolls instead of pushing
// the list's first button out of reach.
void WornDialog::shareHeight() {
  // In a frame of 1500 the detail may reach down to 1050. If arrange returns that, the panel gets
  // 1500 - 34 - 1050 = 416, and the list 396 after its two insets.
  constexpr double KEPT_FROM_THE_DETAIL = 450, FOOT = 34;
  const double frame = ui<ui::BrelPanel>("rootWin")->area().height;
  const double top = arrange(
      frame - KEPT_FROM_THE_DETAIL,
      {"bt_xiexia", "xiangqian_btn", "dianhua_btn", "xilian_btn", "zhuanyi_btn", "tipin_btn"});
  const double height = frame - FOOT - top;
  ui("panel_list")->setY(top);
  setFrameHeight("panel_list", height);
  list_->setHeight(height - 2 * LIST_INSET);
  ui("image_empty")->setY((height - ui("image_empty")->height()) / 2);
}

void WornDialog::toggleSections() {
  detail_->collapsed(!detail_->collapsed());
  setTexts({{"shouqi_btn", detail_->collapsed() ? "qv_ac_639" : "qv_ac_640"}});
  refresh();
}

}  // namespace equipment
