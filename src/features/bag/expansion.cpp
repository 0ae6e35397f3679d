/*
 * Offers the player a larger bag for gold: the dialog states the price and the enlargements left,
 * and sends the request once the gold is there.
 */
#include "actions/steps.h"
#include "core/language.h"
#include "features/bag/commands.h"
#include "frame/window_table.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/titled_dialog.h"

namespace bag {
namespace {

constexpr std::int32_t EXPANSION_PRICE = 100;

// A bag begins with 50 places, and grows by 10 fifteen times.
std::int32_t expansionsLeft() {
  // With pack_max at 50 this gives 15, at 70 it gives 13, and at 200 it gives 0.
  return core::toInteger(15 - (actions::info().pack_max - 50.0) / 10);
}

class QVPackAlertWindow final : public ui::TitledDialog {
 public:
  QVPackAlertWindow() : TitledDialog("Atitle_kuozhanbeibao") { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    ui<display::Text>("info_text")
        ->setMarkup(core::Language::getstr(
            "text_pack_alert", {{"count", EXPANSION_PRICE}, {"num", expansionsLeft()}}));
    onTap("queding_btn", [this] { expand(); });
    onTap("quxiao_btn", [this] { hide(); });
  }

  void expand() {
    // When the need isn't met, no request goes out and the dialog stays open.
    if (!ui::met({ui::gold(EXPANSION_PRICE)})) return;
    packKuochong();
    hide();
  }
};

using namespace frame::steps;
const frame::Windows expansionRows{[](frame::WindowTable& table) {
  table.reuse<QVPackAlertWindow>("qvpackalertwin").once(add).then(name, show);
}};

}  // namespace
}  // namespace bag
