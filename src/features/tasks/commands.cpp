/*
 * Sends the task commands, books what the replies give and take, and then tells the windows
 * through events. The offer on the board is also noted as text in `QVTaskLib`; a refresh or a
 * hand-in is tied to that note, so that it doesn't act on a board that has changed since.
 */
#include "features/tasks/commands.h"

#include <algorithm>
#include <nlohmann/json.hpp>
#include <utility>

#include "actions/goods.h"
#include "core/language.h"
#include "model/tasks.h"

namespace tasks {

using namespace actions;

namespace {

void stackReceived(const Pair& pair) {
  stacksChanged();
  toastObtained(pair);
}

void stackHandedIn(const Pair& pair) {
  stacksChanged();
  toastPair("qv_ac_110", pair);
}

void takeTaskReward(const Reply& reply) {
  gains("money", reply, "money");
  gains("coin", reply, "coin");
  addPairs(reply, "items", stackReceived);
  addPairs(reply, "addgem", stackReceived);
  if (reply.has("toki")) {
    addDragonSoulRows(reply, "toki");
    core::alertWindowQV(core::Language::getstr("qv_ac_61"));
    stacksChanged();
  }
  addGearRows(reply, "itemsmd5", [](std::int32_t item) { toastObtained({item, 1, 1}); });
  gains("sw", reply, "sw", If::NotZero);
  gains("rongyu", reply, "rongy", If::NotZero);
}

// Notes which bounties hang on the board, whatever has become of each.
void takeOffer(const Reply& reply) {
  if (!reply.has("taskInfo")) return;
  std::string& offer = model::QVTaskLib::getInstance().bounties;
  // Emptied first, because the loop appends.
  offer.clear();
  for (const platform::Json& bounty : reply.json("taskInfo")) {
    const std::string text = core::toText(bounty);
    // Cuts off the last part, the mark for handed in: "2_pack,21105,3_coin,0,8000_0" is noted as
    // "2_pack,21105,3_coin,0,8000|". Handing in one bounty thus doesn't make the board look new.
    offer += text.substr(0, text.rfind('_')) + "|";
  }
}

void takeBountyReward(const Reply& reply) {
  gains("coin", reply, "addcoin", If::AboveZero);
  removePairs(reply, "repItem", stackHandedIn, OddList::WholePairs);
  removePairs(reply, "items", stackHandedIn);
  removePairs(reply, "gem", stackHandedIn);
  core::send(core::HEADCOUNT_CHANGED);
  // Sent last, after the goods have been removed, since the posters count the bag again when they
  // are drawn.
  if (reply.has("type")) core::send(UI_S_TASKXS_GETREWARD, reply);
}

}  // namespace

void GetTaskCompelet(const std::string& taskid) {
  Command("s_task_reward").with("taskid", taskid).done(takeTaskReward).done(taskUpdate).send();
}

void send_task_word() {
  // Sets the flag and reads its old value in one step, so a second call sends nothing, even before
  // the first reply.
  if (std::exchange(model::JData::getInstance().is_msg_task, true)) return;
  Command("s_task_fy").done(tell(model::TASK_REWARD_PAID)).done(taskUpdate).send();
}

void ui_s_taskxs_open_net() {
  // The offer is noted before the window hears of it, so a tap there finds the note up to date.
  Command("s_taskxs_open").done(takeOffer).done(tell(UI_S_TASKXS_OPEN)).send();
}

// Nobody pays for new ones if a hand-in has just brought some.
void ui_s_taskxs_refresh() {
  Command("s_taskxs_refresh")
      .ifStill([] { return model::QVTaskLib::getInstance().bounties; })
      .done(takeOffer)
      .done([](const Reply& reply) { spends("money", reply, "needmoney", If::Always); })
      .done(tell(core::HEADCOUNT_CHANGED))
      .done(tell(UI_S_TASKXS_REFRESH))
      .send();
}

// Only a bounty is tied to the noted offer. For the other claims the compared text is constant, so
// new posters don't hold them back.
void ui_s_taskxs_getreward(Claim t, std::int32_t taskid, bool replace, const Goods& asked) {
  Command("s_taskxs_getreward")
      .with("t", static_cast<int>(t))
      .with("taskid", taskid)
      .with("replace", replace ? 1 : 0)
      .ifStill([t] { return t == Claim::Bounty ? model::QVTaskLib::getInstance().bounties : ""; })
      .ifNoDearer(lacking(asked.item, asked.count))
      .done(takeOffer)
      .done(takeBountyReward)
      .on(5, toast("qv_ac_111"))
      .on(3, toast("qv_ac_112"))
      .send();
}

}  // namespace tasks
