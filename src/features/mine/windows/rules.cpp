/*
 * Shows the mine's two pages of rules as titled dialogs, one for digging and one for the bosses.
 * Both only fill in texts by language key when their UI is ready; they take no data and ask the
 * server nothing.
 */
#include "frame/window_table.h"
#include "ui/blocks/rules_text.h"
#include "ui/blocks/titled_dialog.h"

namespace mine {
namespace {

// The rules of digging, around a small table of the two qualities of slots.
class QVKuangdongshuomingAlert final : public ui::TitledDialog {
 public:
  QVKuangdongshuomingAlert() : TitledDialog("Atitle_wanfashuoming") { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    // Each pair joins an id in the window's layout to a language key, so the ids must match those
    // in the layout.
    setTexts({{"text_1", "kuang_shuoming1"},
              {"text_2", "kuang_shuoming2"},
              {"text_3", "kuang_shuoming3"},
              {"text_4", "kuang_shuoming4"},
              {"text_5", "kuang_shuoming5"},
              {"text_6", "kuang_shuoming6"},
              {"text_7", "kuang_shuoming7"},
              {"quality_1", "kuang_pinzhi1"},
              {"quality_2", "kuang_pinzhi2"}});
  }
};

// The rules of the bosses.
class QVKuangdongyaowangshmAlert final : public ui::TitledDialog {
 public:
  QVKuangdongyaowangshmAlert() : TitledDialog("Atitle_wanfashuoming") { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    // The paragraphs are passed in reading order.
    rules_.show({{"kuang_yaowang_info1"},
                 {"kuang_yaowang_info2"},
                 {"kuang_yaowang_info3"},
                 {"kuang_yaowang_info4"},
                 {"kuang_yaowang_info5"}});
  }

  ui::RulesText rules_{*this, "container"};
};

using namespace frame::steps;
// Each dialog is opened by the name given here, so a change of name must reach its openers too.
const frame::Windows mineRulesRows{[](frame::WindowTable& table) {
  table.reuse<QVKuangdongshuomingAlert>("Kuangdongshuoming").once(add).then(name, show);
  table.reuse<QVKuangdongyaowangshmAlert>("Kuangdongyaowangshm").once(add).then(name, show);
}};

}  // namespace
}  // namespace mine
