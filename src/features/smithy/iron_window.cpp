/*
 * Offers meteoric iron for smelt value and gold. Opening the window asks the server for the terms,
 * which arrive through UI_S_DH_INFO; an exchange answers through the same event, so showTerms also
 * brings the window up to date after a trade. Until the first terms arrive, the button asks for
 * them again instead of trading.
 */
#include "core/language.h"
#include "features/smithy/commands.h"
#include "frame/window_table.h"
#include "ui/blocks/backdrop.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/titled_dialog.h"

namespace smithy {
namespace {

using core::Language;

// Trades smelt value and gold for meteoric iron, on the server's terms.
class QVDuihuanYuntieWin final : public ui::TitledDialog {
 public:
  QVDuihuanYuntieWin() : TitledDialog("Atitle_dazaoyuntie") { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    write("xiangqing_static_text", Language::getstr("qv_ac_411") + ":");
    write("xiaohao_static_text", Language::getstr("qv_ac_412") + ":");
    write("zhuyi_static_text", Language::getstr("qv_ac_413") + ":");
    write("text_info_1", Language::getstr("qv_ac_414") + ":");
    write("text_info_2", Language::getstr("qv_ac_415") + ":");
    setTexts({{"btn_dh", "qv_ac_144"}});
    auto& iron = ui<ui::BrelPanel>("icon_bg")->add<display::Image>(ui::picture("item", "10109"));
    iron.resize(170, 170);
    iron.moveTo(5, 5);

    onTap("btn_dh", [this] { exchange(); });
    // The listener is in place before the request goes out, so the first terms can't be missed.
    addListener(UI_S_DH_INFO, [this](const net::Reply& terms) { showTerms(terms); });
    ui_s_duihuan_yuntie_info_net();
  }

  void showTerms(const net::Reply& terms) {
    needSmel_ = terms.integer("needSmel");
    rongl_ = terms.integer("rongl");
    write("item_name_text", "x" + std::to_string(terms.integer("meteNum")));
    write("text_name1", std::to_string(needSmel_) + "(" + Language::getstr("qv_ac_410") +
                            std::to_string(rongl_) + ")");
    const std::string gold = std::to_string(terms.integer("needMoney"));
    write("text_name2", gold);
    // Both prices go in as one text, such as "300 50", so a change in either changes it.
    ui<ui::BrelNewButton>("btn_dh")->actsOn(std::to_string(needSmel_) + " " + gold);
    known_ = true;
  }

  // Only the server checks the gold.
  void exchange() const {
    if (!known_) return ui_s_duihuan_yuntie_info_net();
    // Having exactly the price is enough: 300 of 300 passes, 299 doesn't.
    if (ui::met({ui::need(rongl_ >= needSmel_, "qv_ac_103")})) ui_s_dh_make_net();
  }

  bool known_ = false;  // a reply has brought the terms
  std::int32_t needSmel_ = 0;
  std::int32_t rongl_ = 0;  // the smelt value, as the server counts it
  ui::Backdrop scene_{*this, "scene", "smithy_meteor", "jpg"};
};

using namespace frame::steps;
const frame::Windows ironRows{[](frame::WindowTable& table) {
  table.reuse<QVDuihuanYuntieWin>("qvduihuanyt").once(add).then(name);
}};

}  // namespace
}  // namespace smithy
