#include <algorithm>

#include "actions/steps.h"
#include "features/equipment/gear_dialog.h"
#include "features/equipment/shared/gear_rows.h"
#include "features/equipment/shared/pieces.h"
#include "frame/window_table.h"
#include "model/guide_flags.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/pointing_hand.h"
#include "ui/game_area.h"

namespace equipment {
namespace {

constexpr const char* GEM_GUIDE = "zb_baoshi_zhiyin20160114";

// A worn piece of hero gear, above the spare pieces that could take its place.
class QVZhuanbeiWearWinHas final : public GearDialog {
 public:
  QVZhuanbeiWearWinHas()
      : GearDialog("close_img",
                   {.form = ui::GearForm::Hero, .setColours = ui::ORANGE_SET, .corner = 190}) {
    loadUIXml();
  }

  void setData(const Piece& piece) {
    piece_ = piece && piece->spdata ? piece : nullptr;
    if (piece_) list_->fill(spareGearFor(piece_->spdata->position), {piece_->id}, {15, 4});
    ui("image_empty")->setVisible(list_->datalist.empty());
    refresh();
  }

 private:
  using List = ui::ScrollContainerTarvo<QVWearItemWinHas>;
  static constexpr double LIST_INSET = 10;

  void onInitUIComplete() override {
    constexpr double TALLEST = 1740, MARGINS = 150;
    setFrameHeight("rootWin", std::min(TALLEST, ui::gameArea().height - MARGINS));
    ui::BrelPanel& ground = *ui<ui::BrelPanel>("panel_list");
    list_ = &ground.add<List>(ground.area().width - 30, 0);
    list_->moveTo(15, LIST_INSET);

    bindOpener("dianhua_btn", "zbwear_shenqidianhua", "qvzbdianhuawin");
    bindOpener("xilian_btn", "zbwear_xilian", "zhbeixilianWin");
    bindOpener("zhuanyi_btn", "zbwear_tzzhuanyi", "taozhuangzhuanyi");
    bindButton("bt_xiexia", "zbwear_xiexia", [this] { takeOff(); });
    bindButton("xiangqian_btn", "zbwear_xiangqian", [this] { inlay(); });
    bindButton("shouqi_btn", "zbwear_shouqi", [this] { toggleSections(); });

    addListener(HUAN_ZB_END, [this] { hide(); });
    addListener(TAOZHUANG_ZHUANYI_UPDATE, [this] { hide(); });
    addListener(UPDATE_ZB_INFO_BAOSHI, [this] { refresh(); });
    addListener(UPDATE_DIANHUA_BAOSHI, [this] { refresh(); });
    addListener(UPDATE_XILIAN_ITEM_INFO, [this] { refresh(); });
  }

  void refresh() {
    detail_->show(piece_);
    showButton("shouqi_btn", detail_->collapsible());
    showButton("xiangqian_btn", piece_ && piece_->pinzhi() != 1);
    showButton("dianhua_btn", piece_ && ui::canBeEnhanced(*piece_, ui::GearForm::Hero));
    showButton("xilian_btn", piece_ && !piece_->anjin.empty());
    showButton("zhuanyi_btn", piece_ && piece_->effect > 0);
    shareHeight();
    showGemHint();
  }

  // The list takes what the detail leaves. On a low screen the detail scrolls instead of pushing
  // the list's first button out of reach.
  void shareHeight() {
    constexpr double KEPT_FROM_THE_DETAIL = 450, FOOT = 34;
    const double frame = ui<ui::BrelPanel>("rootWin")->area().height;
    const double top =
        arrange(frame - KEPT_FROM_THE_DETAIL,
                {"bt_xiexia", "xiangqian_btn", "dianhua_btn", "xilian_btn", "zhuanyi_btn"});
    const double height = frame - FOOT - top;
    ui("panel_list")->setY(top);
    setFrameHeight("panel_list", height);
    list_->setHeight(height - 2 * LIST_INSET);
    ui("image_empty")->setY((height - ui("image_empty")->height()) / 2);
  }

  void showGemHint() {
    if (!ui("xiangqian_btn")->visible() || !model::JuqingLib::canJuqing(GEM_GUIDE)) return;
    if (!hand_) hand_ = &ui<ui::BrelPanel>("rootWin")->add<ui::PointingHand>();
    hand_->pointAt(*ui("xiangqian_btn"));
  }

  void toggleSections() {
    detail_->collapsed(!detail_->collapsed());
    setTexts({{"shouqi_btn", detail_->collapsed() ? "qv_ac_639" : "qv_ac_640"}});
    refresh();
  }

  void takeOff() {
    const bool room = actions::getMe().packlib_new.getPackEquipNum() < actions::info().pack_max;
    if (ui::met({ui::need(room, "qv_ac_8")})) ui_zb_wearoff(piece_->id, piece_->spdata->position);
  }

  void inlay() {
    hide();
    model::JuqingLib::saveClientData(GEM_GUIDE);
    openInlay(piece_);
  }

  List* list_ = nullptr;
  ui::PointingHand* hand_ = nullptr;
};

using namespace frame::steps;
const frame::Windows wornPanelRows{[](frame::WindowTable& table) {
  table.reuse<QVZhuanbeiWearWinHas>("qvzbwearwinhas").once(add).then(name, setPiece, show);
}};

}  // namespace
}  // namespace equipment
