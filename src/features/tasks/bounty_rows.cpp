/*
 * Turns the server's text into bounties, draws the posters and plaques, and sends what is claimed
 * on them. A tap on a poster checks the goods in the bag and, if there are substitutes, first asks
 * whether to use them. A tap on a plaque compares the number reached with its goal.
 */
#include "features/tasks/bounty_rows.h"

#include "actions/steps.h"
#include "core/language.h"
#include "ui/blocks/confirm.h"

namespace tasks {
namespace {

using core::Language;

constexpr std::int32_t SUBSTITUTE = 21127;  // stands in for any goods

std::int64_t held(std::int32_t item) {
  return actions::getMe().packlib_new.getCountByItemid(item);
}

// The server may number its bounties beyond those that have a title of their own.
std::string titleOf(const Bounty& bounty) {
  const std::string& own = Language::L["task_paohuan_task_type" + std::to_string(bounty.task_type)];
  return own.empty() ? Language::getstr("task_xuanshang") : own;
}

ui::Need enough(const Bounty& bounty, bool withSubstitutes) {
  // Substitutes count one for one: 2 of the item and 1 substitute are enough for a bounty of 3.
  const std::int64_t have = held(bounty.item) + (withSubstitutes ? held(SUBSTITUTE) : 0);
  return {have >= bounty.count, Language::getstr("qv_ac_160", {{"num", bounty.count}})};
}

void handIn(const Bounty& bounty, bool withSubstitutes) {
  ui_s_taskxs_getreward(Claim::Bounty, bounty.task_type, withSubstitutes,
                        {bounty.item, bounty.count});
}

void handInOwnGoods(const Bounty& bounty) {
  if (ui::met({enough(bounty, false)})) handIn(bounty, false);
}

std::vector<std::string> partsOf(const std::string& text, char separator, std::size_t count) {
  std::vector<std::string> parts = core::splitToKeep(text, separator);
  // Pads a short text with empty parts and drops surplus ones, so that `read` can use its fixed
  // indexes on any input.
  parts.resize(count);
  return parts;
}

}  // namespace

Bounty Bounty::read(const std::string& text) {
  // From "2_pack,21105,3_coin,0,8000_0" come type 2, item 21105, count 3, coin "8000" and, from
  // the last 0, not handed in.
  const auto parts = partsOf(text, '_', 4);
  const auto goods = partsOf(parts[1], ',', 3);
  return {.task_type = core::toInteger(parts[0]),
          .item = core::toInteger(goods[1]),
          .count = core::toInteger(goods[2]),
          .coin = partsOf(parts[2], ',', 3)[2],
          .handedIn = core::toInteger(parts[3]) != 0};
}

void IconQVTaskXSitem::setData(const Bounty& bounty) {
  bounty_ = bounty;
  const model::ItemLib& items = model::ItemLib::getInstance();
  const std::string count = std::to_string(bounty.count);
  const std::int64_t have = held(bounty.item) + (bounty.showsSubstitutes ? held(SUBSTITUTE) : 0);

  write("title_text", titleOf(bounty));
  write("info_text", Language::getstr("qv_ac_821") + items.id2name(bounty.item) + "*" + count);
  write("progress_text", std::to_string(have) + "/" + count);
  write("reward_text", "x" + bounty.coin);
  showPicture(ui::qualityFrame(items.id2pinzhi(bounty.item)), goodsPicture(bounty.item));
  // Uses the same sum as the progress text, so a poster also lights up when only the substitutes
  // make it full.
  ui("highlight")->setVisible(!bounty.handedIn && have >= bounty.count);
  // Comes before the test of `handedIn`, since a closed board closes all its posters alike.
  if (bounty.isget)
    showButton("qv_ac_823", false);
  else
    showButton(bounty.handedIn ? "qv_ac_822" : "qv_ac_821", !bounty.handedIn);
  ui<ui::BrelNewButton>("claim_btn")->actsOn(std::to_string(bounty.item) + " " + count);
}

// The question closes when another bounty hangs here. Until then its handlers hold a copy.
void IconQVTaskXSitem::onMouseAddClick() {
  // Without substitutes there is nothing to choose, so the question is left out.
  if (held(SUBSTITUTE) == 0) return handInOwnGoods(bounty_);
  // Compares all fields, so a bounty that has been marked as handed in meanwhile also counts as
  // another one.
  const auto question = [this, asked = bounty_] {
    return bounty_ == asked ? Language::getstr("qv_ac_161") : "";
  };
  // Agreeing hands in with substitutes. Declining isn't a retreat: it tries to hand in the goods
  // alone, which may still be too few.
  ui::confirm(*this, {.needs = {enough(bounty_, true)},
                      .text = question,
                      .send = [bounty = bounty_] { handIn(bounty, true); },
                      .cancel = [bounty = bounty_] { handInOwnGoods(bounty); }});
}

RingPlaque::RingPlaque(Claim claim) : claim_(claim) {
  loadUIXml();
  showPicture("AframeBoxItem", taskPicture(isLast() ? "1" : "2"));
  setTexts({{"info_text", isLast() ? "qv_ac_817" : "qv_ac_820"}});
  // The ring's plaque gets its title later through `showTitle`, as that names a number that
  // changes.
  if (isLast()) setTexts({{"title_text", "qv_ac_816"}});
}

void RingPlaque::setData(std::int32_t reached, const std::string& getcoin, bool claimed) {
  reached_ = reached;
  write("progress_text", std::to_string(reached) + "/" + std::to_string(goal()));
  write("reward_text", "x" + getcoin);
  showButton(claimed ? "qv_ac_818" : "qv_ac_819", !claimed);
}

void RingPlaque::onMouseAddClick() {
  // More than the goal also passes, because bounties done beyond an unclaimed ring are counted
  // too.
  if (ui::met({ui::need(reached_ >= goal(), isLast() ? "qv_ac_292" : "qv_ac_293")}))
    ui_s_taskxs_getreward(claim_);
}

}  // namespace tasks
