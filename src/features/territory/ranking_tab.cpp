/*
 * Shows a ranking for each domain under tabs of its own. Choosing a tab opens its list, which is
 * asked for by the server's type, and the answer comes back as an event and is filed under the tab
 * it belongs to. The conversion between tab and type is its own inverse, so the same formula
 * serves both ways and has to be changed in both places.
 */
#include "features/arena/shared/rivals.h"
#include "features/ranking/shared/top_lists.h"
#include "features/territory/commands.h"
#include "features/territory/tabs.h"
#include "ui/blocks/hidden_until.h"
#include "ui/blocks/ranking_row.h"
#include "ui/blocks/row_list.h"

namespace territory {
namespace {

// The server numbers the rankings against the order of their tabs.
void askForRanking(std::size_t tab) {
  // With three domains, tab 0 asks for type 2, tab 1 for type 1 and tab 2 for type 0.
  jingshan_rank_list(DOMAINS - 1 - static_cast<std::int32_t>(tab));
}

class QVJiangshanruhuaItem final : public ui::RankingRow {
 public:
  QVJiangshanruhuaItem()
      : RankingRow(1000, [this](const std::string& sid) {
          arena::lookAtRival(sid, holder_.integer("type"), holder_.integer("serverid"));
        }) {
    addServerColumn();
  }

  void setData(const core::Fields& holder, std::size_t index) {
    holder_ = holder;
    // The place is the position in the list, counted from 1, so the order of the records must be
    // kept.
    show({.place = static_cast<std::int32_t>(index) + 1,
          .name = holder.text("name"),
          .value = holder.text("zhanli"),
          .player = ui::PlayerFace{holder.text("sid"), holder.integer("headurl"),
                                   holder.integer("level")},
          .server = "s" + holder.text("serverid")});
  }

 private:
  core::Fields holder_;
};

// The first twenty of each domain.
class QVJiangshanruhuaPaihangWin final : public ui::GameNewWindow {
 public:
  QVJiangshanruhuaPaihangWin() { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    setTexts({{"textarea_1", "qv_paiming"},
              {"textarea_2", "qv_jiaose"},
              {"textarea_3", "qv_zhandouli"},
              {"textarea_4", "qv_ac_965"}});
    addListener(tabs_.chosen, [this] { lists_.open(); });
    addListener(RANK_JIANGSHAN_INIT_LIST, [this](const DomainRanking& came) {
      // A type outside the range has no tab and is dropped. Type 2 goes to tab 0, and type 0 to
      // tab 2.
      if (came.type >= 0 && came.type < DOMAINS) lists_.take(DOMAINS - 1 - came.type, came.list);
    });
    ui::hiddenUntil(*this, {.ask = [] { askForRanking(0); }, .givesUp = true});
  }

  void reSetScalingWin() override { ui<ui::BrelPanel>("container")->lengthen(-getup); }

  void draw(const platform::Json& list) {
    std::vector<core::Fields> holders;
    for (const platform::Json& holder : list) holders.emplace_back(holder);
    rows_.show(std::move(holders));
    // Another list should begin at its first place, wherever the previous one was scrolled to.
    rows_.scrollTo(0);
  }

  ui::TabSet tabs_{*this, "domains", {"qv_ac_966", "qv_ac_967", "qv_ac_968"}, ui::TabSet::LOW};
  ui::RowList<QVJiangshanruhuaItem, core::Fields> rows_{*this, "container"};
  // Stands after tabs_ and rows_ because members are constructed in this order, and it is handed
  // the tabs and draws into the rows.
  ranking::TopLists lists_{*this,
                           tabs_,
                           {.ask = askForRanking,
                            .draw = [this](const platform::Json& list) { draw(list); },
                            .clear = [this] { rows_.show({}); }},
                           ranking::TopLists::Cover::UntilAnswered};
};

}  // namespace

std::unique_ptr<ui::GameNewWindow> rankingTab() {
  return std::make_unique<QVJiangshanruhuaPaihangWin>();
}

}  // namespace territory
