/*
 * Lists the guild's recent challenges and plays one again on request. The window asks for the log
 * after adding its listeners, and each row keeps its record for the replay button. The window
 * closes on STAR_MINGMEN_FB_WAR, the same event that replay() hands to showFight().
 */
#include "actions/fights.h"
#include "features/challenge/commands.h"
#include "features/challenge/tall_dialog.h"
#include "frame/window_table.h"
#include "ui/blocks/row_list.h"
#include "ui/blocks/titled_dialog.h"
#include "ui/item_window.h"

namespace challenge {
namespace {

// A record's key begins with its date: "20251226200000" gives 2025-12-26.
std::string dateOf(const std::string& key) {
  // A shorter key is shown as it is. This also keeps substr() from throwing on a start beyond the
  // key's end.
  if (key.size() < 8) return key;
  return key.substr(0, 4) + "-" + key.substr(4, 2) + "-" + key.substr(6, 2);
}

void replay(const core::Fields& fight) {
  if (!ui::met({actions::noFightRuns("qv_ac_288")})) return;
  // The fight is asked for by the record's whole tztime, under the name "fbid", and not by the
  // general's id.
  const platform::Json keys{{"fbid", fight.text("tztime")}, {"curName", fight.text("fbname")}};
  actions::showFight(core::STAR_MINGMEN_FB_WAR, core::Fields(keys));
}

class QVZhankuangItem final : public ui::GameItemWindow {
 public:
  QVZhankuangItem() { loadUIXml(); }

  void setData(const core::Fields& fight) {
    write("text_name", fight.text("fbname"));
    write("text_time", dateOf(fight.text("tztime")));
    const bool won = fight.integer("jieguo") != 0;
    // Both pictures are set each time, so that a refilled row shows exactly one of them.
    ui("image_won")->setVisible(won);
    ui("image_lost")->setVisible(!won);
    onTap("btn_replay", [fight] { replay(fight); });
  }
};

// The guild's recent challenges, each of which can be watched again.
class QVMJZhankuangWin final : public ui::TitledDialog {
 public:
  QVMJZhankuangWin() : TitledDialog("Atitle_jinqizhankuang") { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    // The frame asks for its own present height, so it can only shrink. At 1400 high on a screen
    // of 1500, it is cut to 1500 - 180 = 1320, and the list loses the same 80.
    setFrameHeight(*this, ui<ui::BrelPanel>("rootWin")->area().height, {"list"});
    setTexts({{"head_name", "mj_boss"},
              {"head_time", "mj_shijian"},
              {"head_result", "mj_zhanguo"},
              {"head_details", "mj_xiangqing"}});
    addListener(core::STAR_MINGMEN_FB_WAR, [this] { hide(); });
    addListener(UI_S_SJTZ_JQZK, [this](const net::Reply& reply) {
      if (reply.ret() == 0) list_.show(reply.list("log"));
    });
    ui_s_sjtz_jqzk_net();
  }

  ui::RowList<QVZhankuangItem, core::Fields> list_{*this, "list", "mj_no_records"};
};

using namespace frame::steps;
const frame::Windows recordRows{[](frame::WindowTable& table) {
  table.reuse<QVMJZhankuangWin>("qvmjzhankuangwin").once(add).then(name, show);
}};

}  // namespace
}  // namespace challenge
