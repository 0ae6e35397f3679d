/*
 * Shows the corps standings in a window with three tabs, and asks the server for a stage's list
 * while it holds no reply for that stage. Replies are kept by stage, so a tab opened again is
 * drawn from memory. Sending and drawing are apart: `openTab` sends, and the listener for
 * QV_BWDH_RANK stores what comes and draws it through `refresh`. The window table knows the window
 * as "qvzzbwpmwin".
 */
#include <algorithm>
#include <map>

#include "features/ranking/shared/rank_row.h"
#include "features/tournament/commands.h"
#include "frame/window_table.h"
#include "net/command_watch.h"
#include "ui/blocks/row_list.h"
#include "ui/blocks/tab_set.h"
#include "ui/blocks/titled_dialog.h"

namespace tournament {
namespace {

// The corps by their points, with a tab for each stage. The player's own stands below the list.
class QVZZBwdhPHWindowEx final : public ui::TitledDialog {
 public:
  QVZZBwdhPHWindowEx() : TitledDialog("Atitle_ranking") { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    setTexts({{"textarea_1", "qv_ac_807"},
              {"textarea_2", "qv_ac_864"},
              {"textarea_3", "qv_ac_997"},
              {"textarea_4", "qv_ac_222"}});
    own_ = &ui<ui::BrelPanel>("own")->add<ranking::IconQVpaihangitem>();
    own_->setVisible(false);
    addListener(tabs_.chosen, [this] { openTab(); });
    addListener(QV_BWDH_RANK, [this](const net::Reply& reply) {
      // The reply names its own stage, because the player may have changed tabs before it came. It
      // is stored in either case, but drawn only if its tab is open.
      const auto stage = static_cast<std::size_t>(reply.integer("t"));
      received_[stage] = reply;
      if (stage == tabs_.current()) refresh(reply);
    });
    openTab();
  }

  void openTab() {
    const std::size_t stage = tabs_.current();
    if (received_.contains(stage)) return refresh(received_.at(stage));
    // Blank the list first, or the former tab's rows would stand under this tab until the reply
    // comes.
    refresh({});
    net::CommandWatch::run([stage] { onZZ_s_biwu_rankFn(stage); },
                           whileLiving([this, stage](bool succeeded) {
                             if (!succeeded) tabs_.offerAgain(stage);
                           }));
  }

  void refresh(const core::Fields& reply) {
    constexpr std::size_t MOST_ROWS = 30;
    std::vector<ranking::Ranked> rows = ranking::ranked(reply.json("ls"), ranking::Kind::Corps);
    // The lesser size wins: 45 rows become 30, while 12 stay 12. A plain resize to 30 would pad a
    // short list with empty rows.
    rows.resize(std::min(rows.size(), MOST_ROWS));
    list_.show(std::move(rows));
    list_.scrollTo(0);
    own_->setVisible(reply.has("myinfo"));
    if (reply.has("myinfo")) own_->setData({0, reply.json("myinfo"), ranking::Kind::Corps});
  }

  std::map<std::size_t, core::Fields> received_;  // the replies by their stages
  ranking::IconQVpaihangitem* own_ = nullptr;
  ui::TabSet tabs_{*this, "tabs", {"qv_ac_865", "qv_ac_866", "qv_ac_1124"}, ui::TabSet::LOW};
  ui::RowList<ranking::IconQVpaihangitem, ranking::Ranked> list_{
      *this, "container", "", {.gap = 0}};
};

using namespace frame::steps;
const frame::Windows standingsRows{[](frame::WindowTable& table) {
  table.reuse<QVZZBwdhPHWindowEx>("qvzzbwpmwin").once(add).then(name);
}};

}  // namespace
}  // namespace tournament
