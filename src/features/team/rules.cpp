/*
 * Shows the team rules as a fixed text of three headed sections, in the dialog that the team page
 * opens as "zuduiguize".
 */
#include "frame/window_table.h"
#include "ui/blocks/rules_text.h"
#include "ui/blocks/titled_dialog.h"

namespace team {
namespace {

class Qvzuiduiguize final : public ui::TitledDialog {
 public:
  Qvzuiduiguize() : TitledDialog("Atitle_zuduiguize") { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    // Entries are language keys in reading order, so a new rule goes below the heading it belongs
    // to.
    rules_.show({ui::heading("zd_guize_guaji"),
                 {"zd_guize_guaji1"},
                 {"zd_guize_guaji2"},
                 ui::heading("zd_guize_dengji"),
                 {"zd_guize_dengji1"},
                 {"zd_guize_dengji2"},
                 ui::heading("zd_guize_shouyi"),
                 {"zd_guize_shouyi1"}});
  }

  ui::RulesText rules_{*this, "container"};
};

using namespace frame::steps;
const frame::Windows teamRulesRows{[](frame::WindowTable& table) {
  table.recreate<Qvzuiduiguize>("zuduiguize").then(add, name, show);
}};

}  // namespace
}  // namespace team
