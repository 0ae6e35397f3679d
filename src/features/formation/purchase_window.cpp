#include "core/language.h"
#include "features/formation/commands.h"
#include "features/territory/commands.h"
#include "frame/window_table.h"
#include "ui/blocks/titled_dialog.h"

namespace formation {
namespace {

// Asks before gold is spent on an attempt in the territory mode, or on a reset of the formation.
class QVJiangshanruhuaBuyWin final : public ui::TitledDialog {
 public:
  QVJiangshanruhuaBuyWin() : TitledDialog("Atitle_tishi") { loadUIXml(); }

  void setData(const Purchase& purchase) {
    type_ = purchase.type;
    if (type_ == Purchase::TERRITORY_TRY)
      write("text_info", core::Language::getstr("qv_ac_963", {{"num", purchase.money}}));
    if (type_ == Purchase::FORMATION_RESET)
      write("text_info", core::Language::getstr("qv_ac_964", {{"num", purchase.money}}));
  }

 private:
  void onInitUIComplete() override {
    setTexts({{"btn_queding", "qv_queding"}, {"btn_quxiao", "qv_quxiao"}});
    onTap("btn_queding", [this] { buy(); });
    onTap("btn_quxiao", [this] { hide(); });
  }

  void buy() {
    if (type_ == Purchase::TERRITORY_TRY) territory::ui_z_jsrh_buynum();
    if (type_ == Purchase::FORMATION_RESET) ui_z_bgz_restage_net();
    hide();
  }

  std::int32_t type_ = 0;
};

using namespace frame::steps;
const frame::Windows purchaseRows{[](frame::WindowTable& table) {
  table.reuse<QVJiangshanruhuaBuyWin>("qvjiangshanruhuabuywin").once(add).then(name, setData, show);
}};

}  // namespace
}  // namespace formation
