/*
 * Offers the next step of the true qi cap and sends the request for it. The cap, its price and the
 * next cap are worked out from the player's record at each call and not stored, so showStep() is
 * all that has to run after a reply.
 */
#include <cmath>

#include "actions/steps.h"
#include "core/convert.h"
#include "features/cultivation/commands.h"
#include "frame/window_table.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/titled_dialog.h"

namespace cultivation {
namespace {

// Raises the cap of true qi for gold.
class QVCuilianWin final : public ui::TitledDialog {
 public:
  QVCuilianWin() : TitledDialog("Atitle_liliankuorong") { loadUIXml(); }

 private:
  // The cap grows in steps up to the last but one, and from there at once to the highest.
  static constexpr double STEP = 20'000, LAST_BUT_ONE = 180'000, MaxrunLiang = 300'000;

  static double cap() { return actions::info().zhenqi_max; }
  // Each full STEP in the cap adds 50 to the base of 100: a cap of 100,000 holds five, so 100 + 5
  // * 50 = 350.
  static double price() { return 100 + std::floor(cap() / STEP) * 50; }

  static std::string nextCap() {
    if (cap() == MaxrunLiang) return "-";
    return core::toText(cap() == LAST_BUT_ONE ? MaxrunLiang : cap() + STEP);
  }

  void onInitUIComplete() override {
    setTexts({{"btn_cuilian", "qv_ac_896"}, {"heading", "jingmai_kuochong"}});
    onTap("btn_cuilian", [this] { temper(); });
    afterReplies([this] { showStep(); });
    showStep();
  }

  void showStep() {
    write("text_curzhenqi", core::toText(cap()));
    write("text_nextzhenqi", nextCap());
    write("text_needmony", core::toText(price()));
    ui<ui::BrelNewButton>("btn_cuilian")->actsOn(core::toText(price()));
  }

  void temper() {
    // At the highest cap price() still yields a number, 850, so gold alone wouldn't stop the
    // request.
    if (!ui::met({ui::gold(price()), ui::need(cap() != MaxrunLiang, "qv_ac_396")})) return;
    ui_s_meridian_dantian_net();
    hide();
  }
};

using namespace frame::steps;
const frame::Windows temperingRows{[](frame::WindowTable& table) {
  table.reuse<QVCuilianWin>("qvcuilian").once(add).then(name, show);
}};

}  // namespace
}  // namespace cultivation
