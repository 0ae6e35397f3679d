/*
 * Lists the recharge tiers and lets the player claim the rebate of each. The window joins the
 * tiers of PayLib with the claim states in the player's record into `rebates_`, and each change
 * redraws the list from there. A tap travels from the row's signal to claim(), which sends the
 * command; the reply comes back as PAY_2BEI_INFO and marks the tier as claimed.
 */
#include <algorithm>

#include "actions/steps.h"
#include "core/language.h"
#include "core/public_data.h"
#include "features/activities/shared/activity_dialog.h"
#include "features/payback/commands.h"
#include "frame/window_table.h"
#include "model/recharges.h"
#include "ui/blocks/marks.h"
#include "ui/blocks/row_list.h"
#include "ui/item_window.h"

namespace payback {
namespace {

using core::Language;

struct Rebate {
  static constexpr std::int32_t CLAIMABLE = 1, CLAIMED = 2;

  std::int32_t index;  // the tier's number, from 1
  model::PayData tier;
  std::int32_t state;
  // Lives only as long as the window: a tier tapped but not claimed has its dot again when the
  // window is built anew.
  bool tapped = false;
};

// The entries read "index,state": "3,1" makes tier 3 claimable. An entry without a state, or no
// entry at all, gives 0, for which the row shows no button.
std::int32_t rebateState(std::int32_t index) {
  for (const platform::Json& entry : actions::info().isPayGetItem) {
    const std::vector<std::string> fields = core::splitToKeep(core::toText(entry), ',');
    if (core::toInteger(fields[0]) == index)
      return fields.size() > 1 ? core::toInteger(fields[1]) : 0;
  }
  return 0;
}

std::string goldOf(const model::PayData& tier) {
  if (core::PublicData::getInstance().Loginplatform != "dovi") return tier.num;
  // On this platform the gold is reckoned from the price: a `money` of 6 gives 18000. The product
  // is taken in 64 bits, since 3000 times a large 32-bit number would overflow.
  return std::to_string(std::int64_t{3000} * core::toInteger(tier.money));
}

class QvgamevipAndroiditem2bei final : public ui::GameItemWindow {
 public:
  QvgamevipAndroiditem2bei() { loadUIXml(); }

  platform::Signal<std::int32_t> claimed;  // tells the tier's number

  void setData(const Rebate& rebate) {
    constexpr std::int32_t RICHEST_PICTURE = 9;
    index_ = rebate.index;
    // Tiers above the ninth share its picture: tier 12 shows "pay_9".
    ui<ui::brelImage>("picture")->setTexture(
        ui::picture("pay_" + std::to_string(std::min(index_, RICHEST_PICTURE))));
    write("gold_text", goldOf(rebate.tier));
    write("price_text", Language::getstr("qv_ac_846", {{"num", rebate.tier.money}}));

    // State 1 gives a live button, state 2 a disabled one with the other caption, and any other
    // state hides it.
    const bool claimable = rebate.state == Rebate::CLAIMABLE;
    auto& button = *ui<ui::BrelNewButton>("claim_btn");
    button.setVisible(claimable || rebate.state == Rebate::CLAIMED);
    button.enabledEx(claimable);
    button.text(Language::getstr(claimable ? "qv_ac_815" : "qv_ac_847"));
    dot_->show(claimable && !rebate.tapped);
  }

 private:
  void onInitUIComplete() override {
    // The button holds the dot. setData uses `dot_` unchecked, so it may run only after this.
    dot_ = &ui<ui::BrelNewButton>("claim_btn")->add<ui::RedDot>(156);
    onTap("claim_btn", [this] { claimed(index_); });
  }

  std::int32_t index_ = 0;
  ui::RedDot* dot_ = nullptr;
};

// The first recharge of each tier earns its gold a second time, which is claimed here.
class QVShouchongfanli2beiWindow final : public activities::ActivityDialog {
 public:
  QVShouchongfanli2beiWindow() : ActivityDialog({"shouchong_fanli2bie_title"}) { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    const auto activity = activities::activityRecord(1021);
    scene("payback_double");
    writeCaptions("huodong_static_1", "textarea_17");
    write("textarea_21", activities::period(activity));
    if (activity)
      ui<ui::BrelNewText>("textarea_18")->setMarkup(core::changeHtmlText(activity->dis));

    list_.onRows(&QvgamevipAndroiditem2bei::claimed, [this](std::int32_t index) { claim(index); });
    addListener(PAY_2BEI_INFO, [this](const RebateClaim& claim) { markAsClaimed(claim.index); });

    std::int32_t index = 0;
    // Tiers are numbered by their place in the list, also those without an entry in the record.
    // claim() relies on this when it looks up `index - 1`.
    for (const model::PayData& tier : model::PayLib::getInstance().list) {
      ++index;
      rebates_.push_back({index, tier, rebateState(index)});
    }
    list_.show(rebates_);
  }

  void claim(std::int32_t index) {
    // Only the dot goes at once. The state waits for the reply, so after a refused claim the
    // button can be tapped again.
    rebates_.at(index - 1).tapped = true;
    list_.show(rebates_);
    pay_2bei_lingqu(index);
  }

  // Takes the tier's number from the reply, not from the last tap, so replies to several quick
  // claims each mark their own tier. A number that fits no tier changes nothing.
  void markAsClaimed(std::int32_t index) {
    for (Rebate& rebate : rebates_)
      if (rebate.index == index) rebate.state = Rebate::CLAIMED;
    list_.show(rebates_);
  }

  // In the order of the tiers, so tier n stands at n - 1; don't sort or filter it.
  std::vector<Rebate> rebates_;
  ui::RowList<QvgamevipAndroiditem2bei, Rebate> list_{*this, "info_bg2", "", {.gap = 2}};
};

using namespace frame::steps;
const frame::Windows doubleRebateRows{[](frame::WindowTable& table) {
  table.reuse<QVShouchongfanli2beiWindow>("qvshouchongfanli2beiwin").once(add).then(name);
}};

}  // namespace
}  // namespace payback
