/*
 * Spends medals or gold on a general's merit, one or five at a time. The buttons lead to use,
 * which checks the payment and the general's office before it sends the command, while refresh
 * redraws the number of medals in the bag.
 */
#include "actions/steps.h"
#include "core/language.h"
#include "features/generals/rules.h"
#include "frame/window_table.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/tick_box.h"
#include "ui/blocks/titled_dialog.h"

namespace generals {
namespace {

// Medals, or gold in their place, add to a general's merit.
class QVWjZJGXWin final : public ui::TitledDialog {
 public:
  QVWjZJGXWin() : TitledDialog("wj_medals_title", "colse_btn") { loadUIXml(); }

  void setData(const General& general) {
    general_ = general;
    refresh();
  }

 private:
  // Five at once therefore cost 2500 gold.
  static constexpr std::int32_t GOLD_A_MEDAL = 500;

  void onInitUIComplete() override {
    ui<display::Image>("image_medal")->setTexture(ui::picture("item", std::to_string(MEDAL)));
    onTap("btn_show1", [this] { use(1); });
    onTap("btn_show5", [this] { use(5); });
    afterReplies([this] { refresh(); });
  }

  void refresh() {
    write("text_count", core::Language::getstr("qv_ac_648") + "\n" +
                            std::to_string(actions::getMe().getPackCount(MEDAL)) + "/1");
  }

  void use(std::int32_t count) {
    const bool gold = withGold_.ticked();
    // The tick decides both which payment is checked and the last argument of the command, 2 for
    // gold and 1 for medals. A general in the top office is turned away.
    if (ui::met({gold ? ui::gold(GOLD_A_MEDAL * count) : ui::items(MEDAL, count, "qv_ac_93"),
                 ui::need(general_->office < TOP_OFFICE, "qv_ac_647")}))
      WjShowGXZ(general_->severid, count, gold ? 2 : 1);
  }

  ui::TickBox withGold_{*this, "btn_isuse"};
  General general_;
};

using namespace frame::steps;
const frame::Windows medalRows{[](frame::WindowTable& table) {
  table.reuse<QVWjZJGXWin>("qvwjzjgxwin").once(add).then(name, setGeneral, show);
}};

}  // namespace
}  // namespace generals
