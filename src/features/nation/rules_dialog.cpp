/*
 * Fills a dialog with three fixed pairs of heading and explanation and sets the headings in bold;
 * it asks the server for nothing.
 */
#include "frame/window_table.h"
#include "ui/blocks/titled_dialog.h"

namespace nation {
namespace {

// Explains gathering, petitions and the strongholds.
class QVTyShuomingWin final : public ui::TitledDialog {
 public:
  QVTyShuomingWin() : TitledDialog("Atitle_wanfashuoming") { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    setTexts({{"textarea_6", "qv_choujzy"},
              {"textarea_7", "qv_tyshuom1"},
              {"textarea_8", "qv_chenqm"},
              {"textarea_9", "qv_tyshuom2"},
              {"textarea_10", "qv_judianzdm"},
              {"textarea_11", "qv_tyshuom3"}});
    // The even boxes hold the headings and the odd ones their explanations, so a new pair has to
    // be added both here and in the list above.
    for (const char* heading : {"textarea_6", "textarea_8", "textarea_10"})
      ui<ui::BrelNewText>(heading)->setBold(true);
  }
};

using namespace frame::steps;
const frame::Windows warRulesRows{[](frame::WindowTable& table) {
  table.reuse<QVTyShuomingWin>("qvtyshuomingwin").once(add).then(name);
}};

}  // namespace
}  // namespace nation
