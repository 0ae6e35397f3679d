/*
 * Runs the board of up to three bounties, with the plaques for the present ring and the last
 * reward and a refresh for gold. The opening reply fills everything; later, a refresh brings a new
 * offer and price, while a claim's reply changes only the parts that it carries. `isget_` marks
 * the board as closed: it is passed on to the plaques and copied into each bounty, and once it is
 * set, replies to claims are ignored.
 */
#include "features/tasks/bounty_panel.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "actions/steps.h"
#include "core/convert.h"
#include "core/language.h"
#include "features/tasks/bounty_rows.h"
#include "ui/blocks/confirm.h"
#include "ui/blocks/hidden_until.h"
#include "ui/blocks/row_list.h"
#include "ui/widgets/button.h"

namespace tasks {
namespace {

constexpr std::size_t BOUNTIES_ON_OFFER = 3;
constexpr const char* LAST_REWARD = "800W";

// The silver for a ring, by the number of rings claimed before it.
std::int32_t ringReward(std::int32_t huanNum) {
  constexpr std::int32_t huan_coin_list[] = {100000, 150000, 200000, 250000, 300000,
                                             350000, 400000, 450000, 500000, 550000};
  // No ring claimed gives 100000 and nine give 550000. With all ten claimed there is no next ring,
  // so the result is 0 instead of a read past the table, whose length must match `RINGS_IN_ALL`.
  return huanNum >= 0 && huanNum < RINGS_IN_ALL ? huan_coin_list[huanNum] : 0;
}

// The gold for a refresh, by the number of refreshes before it.
std::int32_t refreshPrice(std::int32_t reNum) {
  constexpr std::int32_t shuaxin_money[] = {50, 100, 200, 500, 1000, 3000, 5000};
  // Two refreshes before this one make it cost 200. From the seventh refresh on the price stays at
  // 5000; the bound 6 is the table's last index and must change with it.
  return shuaxin_money[std::clamp(reNum, 0, 6)];
}

class QVTaskXSWin final : public ui::GameNewWindow {
 public:
  QVTaskXSWin() { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    setTexts({{"textarea_102", "qv_ac_516"}});
    // Both plaques must exist before a reply can arrive, since the handlers use these pointers
    // without a check.
    lastReward_ = &ui<ui::BrelPanel>("last_reward")->add<RingPlaque>(Claim::LastReward);
    ring_ = &ui<ui::BrelPanel>("ring_reward")->add<RingPlaque>(Claim::Ring);
    ui<ui::BrelPanel>("refresh_bar")->hideBackground();
    onTap("shuaxin_btn", [this] { askToRefresh(); });
    addListener(UI_S_TASKXS_REFRESH, [this](const net::Reply& reply) { showOffer(reply); });
    addListener(UI_S_TASKXS_GETREWARD, [this](const net::Reply& reply) { onReward(reply); });
    ui::hiddenUntil(*this, UI_S_TASKXS_OPEN, [this](const net::Reply& reply) { onOpen(reply); },
                    {.ask = ui_s_taskxs_open_net, .givesUp = true});
  }

  void onOpen(const net::Reply& reply) {
    // Set first, because the two calls below draw with it.
    isget_ = reply.integer("isget") == 1;
    showRings(reply);
    showOffer(reply);
    ui<ui::BrelNewButton>("shuaxin_btn")->enabledEx(!isget_);
  }

  void onReward(const net::Reply& reply) {
    if (isget_) return;
    // This reply ends the board, so whatever else it carries about rings or bounties isn't shown.
    if (reply.integer("isget") == 1) return closeBoard();
    if (reply.has("wcNum")) showRings(reply);
    // A new offer takes precedence over the mark for the bounty handed in, which may no longer
    // hang here.
    if (reply.has("taskInfo"))
      takeBounties(reply);
    else if (reply.has("taskid"))
      markHandedIn(reply.integer("taskid"));
    sublist.show(bounties_);
  }

  void showRings(const net::Reply& reply) {
    actions::take(reply, "huanNum", huanNum_);
    // `wcNum` counts on through the rings: 23 bounties with 2 rings claimed leave 3 of ten. If
    // only 1 of those rings is claimed, the result is 13, so the plaque can show more than its
    // goal.
    const double inThisRing = reply.integer("wcNum") - double(huanNum_) * BOUNTIES_IN_A_RING;
    lastReward_->setData(isget_ ? RINGS_IN_ALL : huanNum_, LAST_REWARD, isget_);
    ring_->showTitle(core::Language::getstr("task_paohuan_1", {{"num", huanNum_}}));
    ring_->setData(core::toInteger(inThisRing), std::to_string(ringReward(huanNum_)), isget_);
  }

  void showOffer(const net::Reply& reply) {
    // A reply without `reNum` leaves the last known price standing.
    if (reply.has("reNum")) needmoney = refreshPrice(reply.integer("reNum"));
    write("needmoney_text", std::to_string(needmoney));
    takeBounties(reply);
    sublist.show(bounties_);
  }

  // A poster for which the reply has no text stays as it is.
  void takeBounties(const net::Reply& reply) {
    const platform::Json& texts = reply.json("taskInfo");
    const std::size_t count = texts.is_array() ? std::min(texts.size(), BOUNTIES_ON_OFFER) : 0;
    // The list grows but never shrinks: two texts for three posters replace the first two and
    // leave the third.
    bounties_.resize(std::max(bounties_.size(), count));
    for (std::size_t n = 0; n < count; ++n) {
      bounties_[n] = Bounty::read(core::toText(texts[n]));
      // The server's text doesn't carry this flag, so each bounty that is read afresh needs it
      // again.
      bounties_[n].isget = isget_;
    }
  }

  void markHandedIn(std::int32_t type) {
    const auto bounty = std::ranges::find(bounties_, type, &Bounty::task_type);
    // A type that isn't on the board marks nothing.
    if (bounty != bounties_.end()) bounty->handedIn = true;
  }

  // The last reward has just been claimed.
  void closeBoard() {
    isget_ = true;
    lastReward_->setData(RINGS_IN_ALL, LAST_REWARD, true);
    ring_->setData(0, "0", true);
    for (Bounty& bounty : bounties_) {
      bounty.handedIn = bounty.isget = true;
      // From now on the progress counts the goods alone, without substitutes.
      bounty.showsSubstitutes = false;
    }
    sublist.show(bounties_);
    ui<ui::BrelNewButton>("shuaxin_btn")->enabledEx(false);
  }

  void askToRefresh() {
    // This and the check for gold read `needmoney` when they are called, not a copy from the tap,
    // so the price named and the price checked come from the same field.
    const auto question = [this] {
      return core::Language::getstr("qv_ac_233", {{"num", needmoney}});
    };
    ui::confirm(*this,
                {.text = question,
                 .needsAfterOk = [this] { return std::vector{ui::gold(needmoney)}; },
                 .send = [this] { ui::restWhile(*this, {"scalingWin"}, ui_s_taskxs_refresh); }});
  }

  std::int32_t huanNum_ = 0;                 // the rings claimed
  std::int32_t needmoney = refreshPrice(0);  // what the next refresh costs
  bool isget_ = false;                       // the last reward has been claimed
  std::vector<Bounty> bounties_;
  RingPlaque *lastReward_ = nullptr, *ring_ = nullptr;
  ui::RowList<IconQVTaskXSitem, Bounty> sublist{*this, "scalingWin", "", {.gap = 14}};
};

}  // namespace

std::unique_ptr<ui::GameNewWindow> bountyTab() {
  return std::make_unique<QVTaskXSWin>();
}

}  // namespace tasks
