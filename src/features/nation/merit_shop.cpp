/*
 * Shows a fixed range of goods in a grid, under the player's portrait, name, level and nation. The
 * window sends no purchase itself: its cells are put into merit mode, and the balance is written
 * once at the start and again whenever HEADCOUNT_CHANGED arrives. The reply to a purchase lowers
 * the balance before it sends that event, which keeps the line at the bottom right.
 */
#include <array>

#include "actions/steps.h"
#include "core/convert.h"
#include "core/language.h"
#include "features/market/shared/goods_cell.h"
#include "features/nation/stronghold/rules.h"
#include "frame/window_table.h"
#include "ui/blocks/face_button.h"
#include "ui/blocks/titled_dialog.h"

namespace nation {
namespace {

// Item, count, and the price in merit.
constexpr std::array MERIT_GOODS{"21122,1,900", "21123,1,600",    "21124,1,1500",
                                 "21125,1,900", "21124,10,13500", "21125,10,8100"};

// Sells chests and their keys for the nation war's merit.
class QVTyZhangongSPWin final : public ui::TitledDialog {
 public:
  QVTyZhangongSPWin() : TitledDialog("Atitle_tyzhangongsp") { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    const model::UserInfo& player = actions::info();
    ui::addFace(*this, "face").show({.face = core::toInteger(player.headUrl)});
    ui<display::Image>("emblem")->setTexture(ui::picture(stronghold::emblemName(player.zhenying)));
    write("text_name", player.myName);
    write("text_leve", "Lv." + std::to_string(player.level));
    for (int index = 0; index < std::ssize(MERIT_GOODS); ++index) addGoods(index);
    addListener(core::HEADCOUNT_CHANGED, [this] { refresh(); });
    refresh();
  }

  void addGoods(int index) {
    using market::QVsellitems;
    auto& cell = ui<ui::BrelPanel>("panel_58")->add<QVsellitems>();
    cell.setdate(index, MERIT_GOODS[static_cast<std::size_t>(index)], QVsellitems::Mode::Merit);
    // Three cells to a row, filled from the left. Index 4 is column 1 of row 1, so it stands at x
    // = 30 + 293 = 323 and y = 55 + 400 = 455.
    cell.moveTo(30 + index % 3 * 293, 55 + index / 3 * 400);
    cell.setScale(260 / QVsellitems::WIDTH);
  }

  // Reads the balance afresh from the player's record, so it can be called at any time and keeps
  // nothing of its own.
  void refresh() {
    write("textarea_61",
          core::Language::getstr("qv_dangqzg") + core::toText(actions::info().ty_gredit));
  }
};

using namespace frame::steps;
const frame::Windows meritShopRows{[](frame::WindowTable& table) {
  table.reuse<QVTyZhangongSPWin>("qvtyzhangongwin").once(add).then(name);
}};

}  // namespace
}  // namespace nation
