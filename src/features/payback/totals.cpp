/*
 * Runs three payback windows through one dialog, whose variant names the request, the event that
 * answers it, the looks and whether dates show. `setData` picks the type, dresses the window,
 * empties the tiers and asks the server. The answer comes back as an event, and `getInfoFn` turns
 * its thresholds into titled tiers and a bar plan for `showTiers`. Totals and thresholds stay in
 * the server's units until they are written as text.
 */
#include "core/convert.h"
#include "core/language.h"
#include "features/payback/commands.h"
#include "features/payback/tier_dialog.h"
#include "frame/window_table.h"
#include "ui/blocks/hidden_until.h"
#include "ui/blocks/rules_text.h"

namespace payback {
namespace {

using core::Language;

// How one of the three windows asks and looks.
struct TotalsVariant {
  struct Look {
    const char* title = "";
    const char* scene = "payback_recharge";
  };
  TotalEvent answered;
  void (*ask)(std::int32_t type);
  // A variant that leaves out `rechargedGrand` gets an empty title and the default scene for that
  // type.
  Look recharged, spent, rechargedGrand{};
  bool hasDates = true;
};

constexpr TotalsVariant::Look RECHARGE_LOOK{"chongzhi_huikui_title", "payback_recharge"};
constexpr TotalsVariant::Look SPENDING_LOOK{"xiaofei_huikui_title", "payback_spending"};

// How much the player has recharged or spent during an activity, and what that has earned him.
class TotalsDialog : public TierDialog {
 public:
  void setData(std::int32_t type) {
    type_ = type == 0 ? RECHARGED : type;
    const TotalsVariant::Look& look = type_ == SPENT             ? variant_.spent
                                      : type_ == RECHARGED_GRAND ? variant_.rechargedGrand
                                                                 : variant_.recharged;
    title({look.title});
    scene(look.scene);
    setTexts({{"shijian_text", "hd_buxianzhi"}, {"neirong_text", "hd_neirong"}});
    write("yichong_text", Language::getstr(type_ == SPENT ? "qv_ac_956" : "qv_ac_955"));
    write("yuanbao_text", Language::getstr(type_ == SPENT ? "qv_ac_415" : "qv_ac_957"));
    write("money_text", "");
    // Clears the bar and the rows, so that the tiers of an earlier type don't stand under the new
    // title while the answer is awaited.
    showTiers({}, {}, "");
    ui::hiddenUntil(*this, {.ask = [this] { variant_.ask(type_); }});
  }

 protected:
  // `variant_` must be set before the layout loads, since `onInitUIComplete` reads it.
  explicit TotalsDialog(const TotalsVariant& variant) : variant_(variant) { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    writeCaptions("huodong_static_1", "huodong_static_2");
    ui("huodong_static_1")->setVisible(variant_.hasDates);
    ui("shijian_text")->setVisible(variant_.hasDates);
    ui("text_num7")->setVisible(false);
    addListener(variant_.answered, [this](const net::Reply& reply, std::int32_t type) {
      // Two of the windows listen to the same event, and a window can change its type between
      // request and answer, so an answer for another type is dropped.
      if (type == type_ && reply.ret() == 0) getInfoFn(reply);
    });
  }

  void getInfoFn(const net::Reply& reply) {
    const std::int32_t reached = reply.integer("ljmoney");
    writeDates(reply.text("actime"));
    write("neirong_text", reply.text("accon"));
    write("money_text", amount(reached));

    std::vector<std::int32_t> thresholds;
    std::vector<Tier> tiers;
    for (const std::string& field : core::splitToKeep(reply.text("stmoney"), ',')) {
      // An empty field makes no tier; otherwise it would count as a threshold of its own.
      // `thresholds` and `tiers` grow together, so an index means the same tier in both.
      if (field.empty()) continue;
      const std::int32_t threshold = thresholds.emplace_back(core::toInteger(field));
      tiers.push_back({.title = tierTitle(threshold), .reached = reached >= threshold});
    }
    BarPlan plan = planTotals(thresholds, reached);
    // Runs over the stops, not the thresholds: with nine thresholds the plan has seven stops,
    // while the rows below still show nine tiers.
    for (std::size_t index = 0; index < plan.stops.size(); ++index)
      plan.stops[index].label = barLabel(thresholds[index]);
    showTiers(plan, std::move(tiers), reply.text("desc"));
  }

  // Recharges travel in 200ths of a yuan.
  std::string amount(std::int32_t units) const {
    // The divisor is a double to keep the fraction: 500 units become 2.5, not 2. Spending is
    // written undivided.
    return core::toText(type_ == SPENT ? units : units / 200.0);
  }

  std::string barLabel(std::int32_t threshold) const {
    // Shortens large spending for the narrow bar: 50000 becomes "5W", while 10000 itself is still
    // written in full. The row's title gives the whole number.
    if (type_ == SPENT && threshold > 10000) return std::to_string(threshold / 10000) + "W";
    return amount(threshold);
  }

  std::string tierTitle(std::int32_t threshold) const {
    if (type_ == SPENT)
      return Language::getstr("qv_ac_961") + ui::inked(amount(threshold), TIER_RED) +
             Language::getstr("qv_ac_415");
    return Language::getstr("qv_ac_960") +
           ui::inked(amount(threshold) + Language::getstr("qv_ac_957"), TIER_RED);
  }

  // Held by value, because the constructors below pass a temporary and a reference to it would
  // dangle.
  const TotalsVariant variant_;
  std::int32_t type_ = RECHARGED;
};

class QVHdhHuikuiWin final : public TotalsDialog {
 public:
  QVHdhHuikuiWin()
      : TotalsDialog({.answered = UI_HD_CUM,
                      .ask = ui_s_hd_cum_net,
                      .recharged = RECHARGE_LOOK,
                      .spent = SPENDING_LOOK}) {}
};

class QVHdhHuikuiWinNew final : public TotalsDialog {
 public:
  QVHdhHuikuiWinNew()
      : TotalsDialog({.answered = UI_HD_CUM,
                      .ask = ui_s_hd_cum_net,
                      .recharged = RECHARGE_LOOK,
                      .spent = SPENDING_LOOK,
                      .rechargedGrand = {"huodongczhl_title", "payback_grand"},
                      .hasDates = false}) {}
};

class QVHdhHuikuiKFWin final : public TotalsDialog {
 public:
  QVHdhHuikuiKFWin()
      : TotalsDialog({.answered = UI_HD_KF_CUM,
                      .ask = ui_s_hd_cum_kf_net,
                      .recharged = {"huodonglc_title", "payback_opening_recharge"},
                      .spent = {"huodongxf_title", "payback_opening_spending"}}) {}
};

using namespace frame::steps;
const frame::Windows totalsRows{[](frame::WindowTable& table) {
  table.reuse<QVHdhHuikuiWin>("qvhdhuikuiwin").once(add).then(name, setData);
  table.reuse<QVHdhHuikuiWinNew>("qvhdhuikuiwinnew").once(add).then(name, setData);
  table.reuse<QVHdhHuikuiKFWin>("qvhdhuikuikfwin").once(add).then(name, setData);
}};

}  // namespace
}  // namespace payback
