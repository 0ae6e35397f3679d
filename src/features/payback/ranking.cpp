/*
 * Shows the recharge ranking on one tab and the activity's dates and text on the other. setData
 * and taps on the tabs both end in showTab, which asks for the ranking the first time it is
 * needed. The lines come back through RANK_PAY_INIT_LIST to showPayers, which turns each into a
 * row, while a failed command ends in showRefusal. `hasRanking_` links the two paths and decides
 * whether to ask again.
 */
#include "core/convert.h"
#include "core/language.h"
#include "features/activities/shared/activity_dialog.h"
#include "features/payback/commands.h"
#include "frame/window_table.h"
#include "net/command_watch.h"
#include "ui/blocks/ranking_row.h"
#include "ui/blocks/row_list.h"
#include "ui/blocks/rules_text.h"
#include "ui/blocks/tab_set.h"

namespace payback {
namespace {

using Payer = ui::RankingRow::Entry;

// "rank|face|level|name|amount|server"
Payer readPayer(const std::string& line) {
  // "1|3|20|Ann|500|7" becomes place 1, face 3, level 20, name "Ann", value "500" and server "7服".
  std::vector<std::string> fields = core::splitToKeep(line, '|');
  // A short line is filled up with empty fields, so that the six reads below stay in range; fields
  // beyond the sixth are dropped.
  fields.resize(6);
  return {.place = core::toInteger(fields[0]),
          .name = fields[3],
          .value = std::to_string(core::toInteger(fields[4])),
          .player = ui::PlayerFace{.face = core::toInteger(fields[1]),
                                   .level = core::toInteger(fields[2])},
          .server = fields[5] + "服"};
}

class IconQVpaihangpayitem final : public ui::RankingRow {
 public:
  IconQVpaihangpayitem() { addServerColumn(); }
  void setData(const Payer& payer) { show(payer); }
};

// Who has recharged most during the activity; a second tab has the activity's dates and text.
class QVRankingPayWindowEx final : public activities::ActivityDialog {
 public:
  QVRankingPayWindowEx() : ActivityDialog({"Atitle_chognzhipaihang"}) { loadUIXml(); }

  void setData(std::int32_t tab) {
    // Any number but DETAILS opens the ranking.
    tabs_.mark(tab == DETAILS ? DETAILS : RANKING);
    showTab();
  }

 private:
  enum Tab { RANKING, DETAILS };

  void onInitUIComplete() override {
    scene("payback_ranking");
    writeCaptions("huodong_static_1", "huodong_static_2");
    setTexts({{"textarea_1", "qv_ac_807"},
              {"textarea_2", "qv_jiaose"},
              {"textarea_3", "qv_ac_996"},
              {"textarea_4", "qv_ac_997"}});
    addListener(tabs_.chosen, [this] { showTab(); });
    addListener(RANK_PAY_INIT_LIST, [this](const platform::Json& lines) { showPayers(lines); });
  }

  void showTab() {
    const bool details = tabs_.current() == DETAILS;
    ui("ranking")->setVisible(!details);
    ui("item_list_bg")->setVisible(details);
    // The details need no command. The ranking is asked for only until it has come once, so
    // changing tabs doesn't send it again. whileLiving guards the callback, since the window may
    // be closed before the answer.
    if (details)
      showDetails();
    else if (!hasRanking_)
      net::CommandWatch::run(rank_pay_list, whileLiving([this](bool succeeded) {
                               if (!succeeded) showRefusal();
                             }));
  }

  // `hasRanking_` stays false and the tab is offered again, so the player can tap it for another
  // try.
  void showRefusal() {
    payers_.whenEmpty("hd_wubang");
    payers_.show({});
    tabs_.offerAgain(RANKING);
  }

  void showDetails() {
    const auto activity = activities::activityRecord(1019);
    write("time_num_text", activities::period(activity));
    text_.show({ui::written(activity ? core::changeHtmlText(activity->dis) : "", 36)});
  }

  void showPayers(const platform::Json& lines) {
    // Set for an empty ranking too: that is an answer, and needs no second request.
    hasRanking_ = true;
    // An earlier refusal may have left its own text here, so it is replaced before the rows are
    // shown.
    payers_.whenEmpty("qv_ac_998");
    std::vector<Payer> payers;
    // Anything but an array counts as a ranking without lines.
    if (lines.is_array())
      for (const platform::Json& line : lines) payers.push_back(readPayer(core::toText(line)));
    payers_.show(std::move(payers));
  }

  ui::TabSet tabs_{*this, "tabs", {"qv_ac_1325", "qv_ac_1326"}, ui::TabSet::LOW};
  ui::RowList<IconQVpaihangpayitem, Payer> payers_{*this, "container", "", {.gap = 0}};
  ui::RulesText text_{*this, "info_bg2", {.edge = 0, .margin = 5.5}};
  bool hasRanking_ = false;
};

using namespace frame::steps;
const frame::Windows rechargeRankingRows{[](frame::WindowTable& table) {
  table.reuse<QVRankingPayWindowEx>("rankingpaywin").once(add).then(name, setData, show);
}};

}  // namespace
}  // namespace payback
