/*
 * Changes the player's counters by name, and derives bonuses, titles and discounts from what the
 * server sent. countAdd, countDecrease and countSet go through `change`, which looks the name up
 * in COUNTERS and applies the new value only if that entry allows the operation. A name or
 * operation that isn't there is passed over silently. HostInfo at the end is filled separately.
 */
#include "model/user_info.h"

#include <algorithm>
#include <cmath>
#include <utility>
#include <variant>

#include "core/convert.h"
#include "core/events.h"
#include "core/language.h"
#include "model/records.h"

namespace model {
namespace {

// Bits, so that an entry can allow several. TAKE may carry a counter below 0, TAKE_TO_0 stops
// there.
enum Operation : unsigned { ADD = 1, TAKE = 2, TAKE_TO_0 = 4, SET = 8 };

struct Counter {
  std::string_view kind;
  std::variant<std::int32_t UserInfo::*, double UserInfo::*> member;
  unsigned operations;
};
// Names are matched with their case: "expMax" adds to the same field that "expmax" sets. No entry
// has both TAKE and TAKE_TO_0, which countDecrease relies on.
constexpr Counter COUNTERS[] = {
    {"char", &UserInfo::charCount, ADD | TAKE | SET},
    {"exp", &UserInfo::exp, ADD | SET},
    {"expMax", &UserInfo::expMax, ADD},
    {"expmax", &UserInfo::expMax, SET},
    {"level", &UserInfo::level, ADD | SET},
    {"money", &UserInfo::money, ADD | TAKE_TO_0 | SET},
    {"gold", &UserInfo::gold, ADD | TAKE | SET},
    {"point", &UserInfo::point, ADD | TAKE | SET},
    {"shiwu", &UserInfo::shiwu, ADD | TAKE | SET},
    {"coin", &UserInfo::coin, ADD | TAKE_TO_0 | SET},
    {"rongyu", &UserInfo::rongyu, ADD | TAKE_TO_0 | SET},
    {"pespect", &UserInfo::pespect, ADD | TAKE_TO_0},
    {"sw", &UserInfo::sw, ADD | TAKE_TO_0 | SET},
    {"charmax", &UserInfo::charMax, SET},
    {"warmax", &UserInfo::warmax, SET},
    {"warcount", &UserInfo::warcount, SET},
    {"pickupmax", &UserInfo::pickupmax, SET},
};

// The field's type picks the overload: integer counters are converted, the others keep the value
// as it is.
void store(std::int32_t& field, double value) {
  field = core::toInteger(value);
}
void store(double& field, double value) {
  field = value;
}

template <class Next>
void change(UserInfo& info, std::string_view kind, unsigned operation, Next next) {
  const auto counter = std::ranges::find(COUNTERS, kind, &Counter::kind);
  if (counter == std::end(COUNTERS) || !(counter->operations & operation)) return;
  // The visit hands `next` the present value as a double, whichever type the field has.
  std::visit([&](auto member) { store(info.*member, next(info.*member)); }, counter->member);
}

// Drops the fraction towards 0, so 2.9 becomes 2 and -2.9 becomes -2. Not-a-number and infinity
// become 0, and can't spoil a counter.
double whole(double amount) {
  return std::isfinite(amount) ? std::trunc(amount) : 0;
}

void showChange(std::string_view kind, char sign, double amount, core::ToastColour colour) {
  // The label is looked up by the counter's name, "info_gold" for "gold", so a new kind that is
  // shown needs its own text.
  core::alertWindowQV(
      core::Language::L["info_" + std::string(kind)] + "\t" + sign + core::toText(amount), colour);
}

std::shared_ptr<QVHdlistData> activity(const UserInfo::Activities& list, std::int32_t id) {
  return findRecord(list, [&](const QVHdlistData& each) { return each.numberID == id; });
}

std::string titles(const UserInfo& info, std::string_view between) {
  std::string line;
  for (const std::string* title :
       {&info.chenghao1, &info.chenghao2, &info.chenghao3, &info.chenghao4}) {
    if (title->empty()) continue;
    // The separator goes only between titles that are there: "A", an empty one and "C" give "[A]",
    // the separator, "[C]".
    if (!line.empty()) line += between;
    line += "[" + *title + "]";
  }
  return line;
}

}  // namespace

void UserInfo::countAdd(std::string_view kind, double amount, bool toast) {
  amount = whole(amount);
  change(*this, kind, ADD, [&](double value) { return value + amount; });
  // The toast doesn't depend on the change: it appears even for a kind that COUNTERS doesn't let
  // grow.
  if (toast) showChange(kind, '+', amount, core::ToastColour::Gain);
}

void UserInfo::countDecrease(std::string_view kind, double amount) {
  amount = whole(amount);
  // At most one of these two calls takes effect. Taking 5 from 3 leaves gold at -2 but money at 0.
  change(*this, kind, TAKE, [&](double value) { return value - amount; });
  change(*this, kind, TAKE_TO_0, [&](double value) { return std::max(value - amount, 0.0); });
  // Shows the amount asked for, not the one taken: money going from 3 to 0 may still show 5.
  if (amount > 0) showChange(kind, '-', amount, core::ToastColour::Loss);
}

void UserInfo::countSet(std::string_view kind, double to) {
  // The value isn't cut by `whole` first, so a counter held as a double can receive a fraction.
  change(*this, kind, SET, [&](double) { return to; });
}

void UserInfo::xflis(std::string text) {
  xflis_ = std::move(text);
  // Split from the stored text, because `text` can't be relied on after the move.
  const auto parts = core::split(xflis_, ',');
  const auto bonus = [&](std::size_t place) {
    // Whole steps of 50 count: "120" gives 2 and "49" gives 0. A list too short for the place
    // gives 0.
    return place < parts.size() ? core::toInteger(parts[place]) / 50 : 0;
  };
  xfgetjiyuan = bonus(1);
  xfgetqiyun = bonus(3);
  xfgetwuxing = bonus(5);
  xfgethengxin = bonus(7);
}

std::string UserInfo::getChenghao() const {
  return titles(*this, "");
}

std::string UserInfo::getChenghaoEx() const {
  return titles(*this, "\n");
}

double UserInfo::getzhekou(std::string_view kind) const {
  constexpr std::pair<std::string_view, std::size_t> PLACES[] = {
      {"nanhua", 0}, {"zhuanzhuan", 3}, {"xilian", 5}};
  const auto place =
      std::ranges::find(PLACES, kind, &std::pair<std::string_view, std::size_t>::first);
  // No discounts at all, or a kind not listed above, gives 0. A list that is there but too short
  // gives UNKNOWN instead: "xilian" needs six entries.
  if (hd_info_zhekou.empty() || place == std::end(PLACES)) return 0;
  return place->second < hd_info_zhekou.size() ? core::toReal(hd_info_zhekou[place->second])
                                               : UNKNOWN;
}

std::shared_ptr<QVHdlistData> UserInfo::getHdData(Integer id) const {
  return activity(hd_info_list, id);
}

std::shared_ptr<QVHdlistData> UserInfo::getHdKFData(Integer id) const {
  return activity(hd_info_kf_list, id);
}

void HostInfo::setData(const core::Fields& data) {
  hostid = data.integer("hostid");
  // With a hostid of 0 only the id changes and the other fields keep their old values, so look at
  // hostid before reading them.
  if (hostid == 0) return;
  type = data.text("type");
  coin = data.integer("coin");
  createdate = data.text("createdate");
  username = data.text("username");
  level = data.integer("level");
  headurl = data.text("headurl");
}

}  // namespace model
