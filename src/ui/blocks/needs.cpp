/*
 * Turns each requirement into a result and a ready refusal text, and `met` tells the first refusal
 * in the list. A need is a snapshot of the player's data at the moment it is made, so it has to be
 * made anew for each command.
 */
#include "ui/blocks/needs.h"

#include <algorithm>

#include "core/events.h"
#include "core/language.h"
#include "model/jdata.h"

namespace ui {
namespace {

const model::MyGameData& me() {
  return model::JData::getInstance().getMe();
}

}  // namespace

Need need(bool met, std::string_view refusalKey) {
  return {met, core::Language::getstr(refusalKey)};
}

Need gold(double amount, std::string_view refusalKey) {
  return need(me().info.money >= amount, refusalKey);
}

Need silver(double amount, std::string_view refusalKey) {
  return need(me().info.coin >= amount, refusalKey);
}

Need prestige(double amount, std::string_view refusalKey) {
  return need(me().info.sw >= amount, refusalKey);
}

Need respect(double amount, std::string_view refusalKey) {
  return need(me().info.pespect >= amount, refusalKey);
}

Need honour(double amount, std::string_view refusalKey) {
  return need(me().info.rongyu >= amount, refusalKey);
}

Need items(double item, std::int32_t count, std::string_view refusalKey) {
  const std::string name = model::ItemLib::getInstance().id2name(item);
  return {me().packlib_new.getCountByItemid(item) >= count,
          core::Language::getstr(refusalKey, {{"item", name}})};
}

// The whole list is evaluated before this runs, so a failing need doesn't keep the expressions
// after it from being computed. An empty list counts as met.
bool met(const std::vector<Need>& needs) {
  // The order of the list decides what the player reads: of {true, false, false} only the second
  // refusal is told.
  const auto lacking = std::ranges::find(needs, false, &Need::met);
  if (lacking != needs.end()) core::alertWindowQV(lacking->refusal);
  return lacking == needs.end();
}

}  // namespace ui
