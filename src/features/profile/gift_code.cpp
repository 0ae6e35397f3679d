/*
 * Asks for a gift code and passes it to `cdkgift`, or closes on cancel.
 */
#include "features/profile/commands.h"
#include "frame/window_table.h"
#include "ui/blocks/prompt_field.h"
#include "ui/blocks/titled_dialog.h"

namespace profile {
namespace {

class Qvlibaocdk final : public ui::FormDialog {
 public:
  Qvlibaocdk() : FormDialog("Atitle_duihuan") { loadUIXml(); }

  // There is nothing to fill in, but the window's steps below include `setData`.
  void setData() {}

 private:
  void onInitUIComplete() override {
    setTexts({{"btn_queding", "qv_ac_138"}, {"btn_quxiao", "qv_ac_139"}});
    onTap("btn_queding", [this] { redeem(); });
    onTap("btn_quxiao", [this] { hide(); });
  }

  void redeem() {
    if (!ui::met({code_.filled()})) return;
    cdkgift(code_.text());
    // Closes without waiting for the answer, whose message `cdkgift` shows by itself.
    hide();
  }

  ui::PromptField code_{*this, "text_shuru", {.promptKey = "qv_ac_470", .maxnum = 16}};
};

using namespace frame::steps;
const frame::Windows giftCodeRows{[](frame::WindowTable& table) {
  table.recreate<Qvlibaocdk>("libaocdk").then(add, setData, name, show);
}};

}  // namespace
}  // namespace profile
