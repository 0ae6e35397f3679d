/*
 * Turns a ladder's reply into opponents and lets the player challenge them. OpponentPool parses
 * and keeps the whole list and hands out up to three at a time; a scroll shows one of them with
 * the rewards of his rank. The ladder given at construction decides the record format, the rewards
 * shown and the command that a challenge sends.
 */
#include "features/arena/opponents.h"

#include <algorithm>

#include "actions/fights.h"
#include "core/language.h"
#include "features/arena/attempts.h"
#include "features/arena/shared/rivals.h"

namespace arena {

Holder Holder::read(std::string_view record, Ladder ladder) {
  std::vector<std::string> fields = core::splitToKeep(record, ',');
  fields.resize(6);
  const auto number = [&](std::size_t place) { return core::toInteger(fields[place]); };
  const bool typed = ladder == PERSONAL;
  // "4,812,A,3,2,9000" on the personal ladder gives type 2 and power 9000. On the same-nation
  // ladder "4,812,A,3,9000" gives type 0 and the same power, taken from the fifth field.
  return {number(0), number(1), fields[2], number(3), typed ? number(4) : 0, number(typed ? 5 : 4)};
}

model::LeaderPvpData rewardsOf(std::int32_t rank) {
  const model::LeaderPvpData* bracket = model::LeaderPvpLib::getInstance().getData(rank);
  return bracket ? *bracket : model::LeaderPvpData{};
}

OpponentScroll::OpponentScroll(Ladder ladder) : ladder_(ladder) {
  loadUIXml();
  face_ = &ui::addFace(*this, "face",
                       [this](const std::string& sid) { lookAtRival(sid, holder_.type); });
  write("label_rank", core::Language::getstr("qv_ac_807") + ":");
  write("label_reward", core::Language::getstr("qv_ac_809") + ":");
  setTexts({{"btn_challenge", "qv_ac_811"}});
  ui("personal_rewards")->setVisible(ladder == PERSONAL);
  onTap("btn_challenge", [this] { challenge(); });
}

void OpponentScroll::setData(const Holder& holder) {
  using core::Language;
  holder_ = holder;
  face_->show({.sid = std::to_string(holder.sid), .face = holder.face});
  ui<ui::BrelNewButton>("btn_challenge")->actsOn(std::to_string(holder.sid));
  write("text_rank", std::to_string(holder.rank));
  write("text_name", holder.name);
  write("text_power", Language::getstr("qv_ac_808") + ":" + std::to_string(holder.power));

  const model::LeaderPvpData rewards = rewardsOf(holder.rank);
  // One bracket holds the rewards of both ladders in separate fields.
  if (ladder_ == PERSONAL) {
    write("text_silver", times(rewards.coin));
    write("text_gold", times(rewards.moneyNum));
    write("text_honour", Language::getstr("qv_ac_164") + times(rewards.rongyu));
  } else {
    write("text_silver", times(rewards.coin2));
    write("text_prestige", Language::getstr("qv_ac_810") + times(rewards.shengwang2));
  }
}

void OpponentScroll::challenge() const {
  if (ui::met(
          {actions::noFightRuns("qv_ac_288"), ui::need(Attempts(ladder_).left() > 0, "qv_ac_289")}))
    ui_rodeo_individual_net(holder_.sid, holder_.type, ladder_ == PERSONAL ? 0 : 1);
}

void OpponentPool::take(const core::Fields& reply) {
  // Cleared first, so a reply without a list empties the pool.
  holders_.clear();
  for (const std::string& record : core::splitToKeep(reply.text("list"), '|'))
    if (!record.empty()) holders_.push_back(Holder::read(record, ladder_));
}

std::vector<Holder> OpponentPool::draw() {
  constexpr std::size_t SHOWN = 3;
  // Shuffles and cuts a copy, so later draws still choose from the whole list.
  std::vector<Holder> drawn = holders_;
  // A same-nation list of one or two keeps the server's order.
  if (ladder_ == PERSONAL || drawn.size() >= SHOWN) std::ranges::shuffle(drawn, dice_);
  drawn.resize(std::min(drawn.size(), SHOWN));
  return drawn;
}

bool OpponentPool::wantsNewList() {
  constexpr int BATCHES_OF_A_LIST = 7;
  // Runs from 1 to 7 and around: six taps lead from 1 to 7, and the seventh gives 7 % 7 + 1 = 1,
  // which asks for a new list.
  batch_ = batch_ % BATCHES_OF_A_LIST + 1;
  return batch_ == 1;
}

}  // namespace arena
