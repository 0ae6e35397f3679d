/*
 * Applies single parts of a reply to the player's state, as building blocks for the commands. A
 * missing key mostly leaves the state alone: take returns false, and the counter steps first ask
 * counts whether the amount meets their condition. Adding and removing items share changePairs,
 * which is told by a member pointer which bag method to call. Amounts for the counters pass
 * through number, so that what reaches them is finite. Where a step both changes the state and
 * sends an event, the change comes first.
 */
#include "actions/steps.h"

#include <algorithm>
#include <cmath>

#include "actions/commands.h"
#include "actions/rewards.h"
#include "core/language.h"
#include "model/records.h"
#include "model/tasks.h"

namespace actions {
namespace {

double number(const core::Fields& reply, std::string_view key) {
  const double value = reply.has(key) ? reply.real(key) : 0;
  // One NaN added to a counter would stay in it for good, so it counts as 0, like a missing key.
  return std::isfinite(value) ? value : 0;
}

// Less than one whole unit counts as nothing: 0.5 fails both NotZero and AboveZero, while -2
// passes NotZero but not AboveZero. Present lets a 0 through, and Always even a missing key, as 0.
bool counts(const Reply& reply, std::string_view key, If when) {
  switch (when) {
    case If::Present:
      return reply.has(key);
    case If::NotZero:
      return std::trunc(number(reply, key)) != 0;
    case If::AboveZero:
      return number(reply, key) >= 1;
    case If::Always:
      break;
  }
  return true;
}

void changePairs(const Reply& reply, std::string_view key, const EachPair& each, OddList odd,
                 std::int32_t (model::MyGameData::*change)(double, std::int32_t)) {
  const std::vector<std::string> fields = core::splitToKeep(reply.text(key), ',');
  // The whole list is dropped before the bag changes: "5,2,7" does nothing here, but with
  // WholePairs it changes item 5 by 2 and ignores the 7.
  if (fields.size() % 2 != 0 && odd == OddList::Skipped) return;
  for (std::size_t at = 0; at + 1 < fields.size(); at += 2) {
    const std::int32_t id = core::toInteger(fields[at]), count = core::toInteger(fields[at + 1]);
    const std::int32_t now = (getMe().*change)(id, count);
    if (each) each({id, count, now});
  }
}

}  // namespace

bool take(const core::Fields& reply, std::string_view key, std::int32_t& field) {
  if (!reply.has(key)) return false;
  field = reply.integer(key);
  return true;
}

bool take(const core::Fields& reply, std::string_view key, double& field) {
  if (!reply.has(key)) return false;
  field = number(reply, key);
  return true;
}

bool take(const core::Fields& reply, std::string_view key, std::string& field) {
  if (!reply.has(key)) return false;
  field = reply.text(key);
  return true;
}

bool take(const core::Fields& reply, std::string_view key, platform::Json& field) {
  if (!reply.has(key)) return false;
  field = reply.json(key);
  return true;
}

Step toast(std::string key, core::ToastColour colour) {
  // The step outlives this call, so it owns its key.
  return [key = std::move(key), colour](const Reply& reply) {
    if (!reply.unsent) core::alertWindowQV(core::Language::getstr(key), colour);
  };
}

bool gains(std::string_view kind, const Reply& reply, std::string_view key, If when) {
  if (!counts(reply, key, when)) return false;
  info().countAdd(kind, number(reply, key));
  return true;
}

bool gainsQuietly(std::string_view kind, const Reply& reply, std::string_view key, If when) {
  if (!counts(reply, key, when)) return false;
  info().countAdd(kind, number(reply, key), false);
  return true;
}

bool spends(std::string_view kind, const Reply& reply, std::string_view key, If when) {
  if (!counts(reply, key, when)) return false;
  info().countDecrease(kind, number(reply, key));
  return true;
}

void addPairs(const Reply& reply, std::string_view key, const EachPair& each, OddList odd) {
  changePairs(reply, key, each, odd, &model::MyGameData::buySetPack);
}

void removePairs(const Reply& reply, std::string_view key, const EachPair& each, OddList odd) {
  changePairs(reply, key, each, odd, &model::MyGameData::sellSetPack);
}

void stackChanged(const Pair& pair) {
  core::send(PACK_ITEM_CHANGE, {.id = pair.id, .count = pair.now});
}

void addGearRows(const Reply& reply, std::string_view key,
                 const std::function<void(std::int32_t)>& each) {
  // Without the key no event is sent, but an empty list under it still sends one.
  if (!reply.has(key)) return;
  for (const core::Fields& row : reply.list(key)) {
    getMe().packlib_new.setData({row});
    if (each) each(row.integer("itemid"));
  }
  core::send(PACK_ITEM_CHANGE, {.type = "pack1"});
}

void addDragonSoulRows(const Reply& reply, std::string_view key) {
  getMe().packlib_new.setPackLunhunData(reply.list(key));
}

void resetAttributes(const Reply& reply) {
  getMe().resetAbt(reply);
}

void taskUpdate(const Reply& reply) {
  model::QVTaskLib::getInstance().reSetTaskList(reply);
}

void powerCheck(const Reply& reply) {
  // A missing "zdl" goes on; only one that is there and 0 ends the step.
  if (reply.has("zdl") && reply.real("zdl") == 0) return;
  if (reply.has("abt")) resetAttributes(reply);
  core::send(ONLY_UPDATE_ME_ATTRIBUTE);
}

General generalUpdate(const Reply& reply) {
  const std::int32_t wjid = reply.integer("wjid");
  // An id of 0 finds nobody, even if some general has the severid 0.
  const General general = model::findRecord(
      getMe().QVWujiangLis, [&](const auto& each) { return wjid != 0 && each.severid == wjid; });
  if (!general) return nullptr;
  take(reply, "wjtongs", general->tongs);
  take(reply, "wjpol", general->pol);
  take(reply, "wjwuLi", general->wuLi);
  take(reply, "wjzhiLi", general->zhiLi);
  return general;
}

void levelUpStep(const Reply& reply) {
  if (!reply.has("curlevel")) {
    // Uses gains rather than takeLevel, because this experience comes with a toast.
    if (gains("exp", reply, "exp")) core::send(core::HEADCOUNT_CHANGED);
    return;
  }
  // Level and experience are stored before the event, so that its listeners find the new values;
  // the popup opens last.
  takeLevel(reply);
  reGetAbt();
  core::send(core::HEADCOUNT_CHANGED);
  celebrateLevel(reply);
}

void alertWindow(std::string text) {
  core::alertWindowQV(std::move(text), core::ToastColour::Gain);
}

void addItemMsg(std::int32_t itemid) {
  core::alertWindowQV(core::Language::getstr("qv_ac_4") +
                      model::ItemLib::getInstance().id2name(itemid));
}

void decPickupCount(std::int32_t count) {
  // Stops at 0: taking 5 from 2 leaves 0, not -3.
  info().pickupcount = std::max(0.0, info().pickupcount - count);
}

}  // namespace actions
