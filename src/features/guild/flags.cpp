/*
 * Lets the player choose a number of flags, shows what they cost and earn, and sends the donation.
 * The day's remaining flags are worked out from clan_juan_num in the shared record and set the
 * chooser's upper limit. A change of the count rewrites just the terms, while both guild events
 * redraw everything from the record.
 */
#include <algorithm>

#include "actions/steps.h"
#include "features/guild/commands.h"
#include "frame/window_table.h"
#include "ui/blocks/backdrop.h"
#include "ui/blocks/count_chooser.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/titled_dialog.h"

namespace guild {
namespace {

// A member buys war flags for his guild, and earns contribution by it.
class Qvbangpaiqizi final : public ui::TitledDialog {
 public:
  Qvbangpaiqizi() : TitledDialog("Atitle_juanxizhanqi") { loadUIXml(); }

 private:
  static constexpr std::int32_t maxJQ = 10;               // flags that may be donated in a day
  static constexpr std::int32_t GOLD = 50, EARNED = 120;  // for each flag

  void onInitUIComplete() override {
    setTexts({{"btn_quxiao", "text_cancel"},
              {"btn_queren", "text_ok"},
              {"label_count", "bp_zhanqishuliang"},
              {"label_left", "bp_shengyujuanxian"},
              {"label_cost", "bp_xiaohao"},
              {"label_gain", "bp_huodegongxian"}});
    onTap("btn_queren", [this] { donate(); });
    onTap("btn_quxiao", [this] { hide(); });
    addListener(count_.changed, [this] { showTerms(); });
    addListener(UPDATE_BANGPAI_INFO, [this] { refresh(); });
    addListener(DONATION_ANSWERED, [this] { refresh(); });
    refresh();
  }

  // The clamp keeps the result within 0 to 10 whatever the record holds: 3 given leaves 7, and 12
  // would leave 0, not -2.
  static std::int32_t left() { return maxJQ - std::clamp(actions::info().clan_juan_num, 0, maxJQ); }

  void refresh() {
    count_.range(0, left());
    showLeft(left());
    showTerms();
  }

  void showLeft(std::int32_t flags) {
    write("text_cishu", std::to_string(flags) + "/" + std::to_string(maxJQ));
  }

  void showTerms() {
    write("text_money", std::to_string(count_.count() * GOLD));
    write("text_banggong", std::to_string(count_.count() * EARNED));
  }

  // Three flags need 150 gold. The smaller remainder is written before the command goes, without
  // touching clan_juan_num, so a later refresh replaces it with what the record says.
  void donate() {
    if (!ui::met({ui::gold(count_.count() * GOLD, "qv_ac_333")})) return;
    if (left() == 0) return hide();
    showLeft(left() - count_.count());
    bangpai_juanqi(count_.count());
  }

  ui::Backdrop scene_{*this, "scene", "guild_flags", "jpg"};
  ui::CountChooser count_{*this, "jian_btn", "text_zhanqinum", "add_btn"};
};

using namespace frame::steps;
const frame::Windows flagRows{[](frame::WindowTable& table) {
  table.recreate<Qvbangpaiqizi>("banghuiqizi").then(add, name, show);
}};

}  // namespace
}  // namespace guild
