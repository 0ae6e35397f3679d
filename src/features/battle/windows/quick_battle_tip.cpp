/*
 * Shows a fixed notice with one button that closes it. The texts are written once, when the layout
 * is ready, so the window is registered without a step that passes data, and opening it only has
 * to show it.
 */
#include "frame/window_table.h"
#include "ui/blocks/titled_dialog.h"

namespace battle {
namespace {

// Tells which boss must be beaten before there are quick battles.
class QVKuaisuWarTishiWin final : public ui::TitledDialog {
 public:
  QVKuaisuWarTishiWin() : TitledDialog("Atitle_tishi", "closeImg") { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    setTexts({{"text_info", "war_zhanshenglvbu"},
              {"tishi_text", "war_tishixiangqian"},
              {"btn_queren", "qv_queding"}});
    onTap("btn_queren", [this] { hide(); });
  }
};

using namespace frame::steps;
const frame::Windows quickBattleTipRows{[](frame::WindowTable& table) {
  table.reuse<QVKuaisuWarTishiWin>("qvkuaisuwartishi").once(add).then(name, show);
}};

}  // namespace
}  // namespace battle
