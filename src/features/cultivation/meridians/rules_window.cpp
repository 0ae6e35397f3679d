/*
 * Shows the rules of the meridians as four fixed paragraphs in one dialog.
 */
#include "frame/window_table.h"
#include "ui/blocks/rules_text.h"
#include "ui/blocks/titled_dialog.h"

namespace cultivation {
namespace {

class QVJingmaiInfoWin final : public ui::TitledDialog {
 public:
  QVJingmaiInfoWin() : TitledDialog("Atitle_wanfashuoming") { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    rules_.show({{"qv_ac_971", 36}, {"qv_ac_972", 36}, {"qv_ac_973", 36}, {"qv_ac_974", 36}});
  }

  ui::RulesText rules_{*this, "text_jingmai"};
};

using namespace frame::steps;
// The chart's rules button opens the window by this name, so the two strings must change together.
const frame::Windows rulesRows{[](frame::WindowTable& table) {
  table.reuse<QVJingmaiInfoWin>("qvjingmaiinfowin").once(add).then(name, show);
}};

}  // namespace
}  // namespace cultivation
