/*
 * Keeps the list of received gifts in step with the server's rows. Full lists go through reset and
 * single rows through addGift, and both end in GiftData::setData, which copies the fields that are
 * present.
 */
#include "model/gifts.h"

#include <algorithm>

#include "core/events.h"
#include "model/jdata.h"

namespace model {

void GiftData::setData(const core::Fields& row) {
  const auto number = [&row](std::string_view key, std::int32_t& field) {
    if (row.has(key)) field = row.integer(key);
  };
  const auto text = [&row](std::string_view key, std::string& field) {
    if (row.has(key)) field = row.text(key);
  };
  number("id", id);
  number("fromid", fromid);
  text("fromname", fromname);
  number("type", type);
  number("itemid", itemid);
  number("itemcount", itemcount);
  text("senddate", senddate);
  text("sendtime", sendtime);
  text("getdatetime", getdatetime);
  number("status", status);
}

std::string GiftData::toString() const {
  return "id=" + std::to_string(id) + ",itemid=" + std::to_string(itemid) +
         ",itemcount=" + std::to_string(itemcount);
}

void GiftLib::init(const std::vector<core::Fields>& rows) {
  reset(rows);
  const UserInfo& info = JData::getInstance().getMe().info;
  // Tests the list that reset has just filled, and reads the player's record, so the login data
  // must be stored before init runs.
  if (!list.empty() && info.loginfirst != 1 && !info.isFirst) core::openWindow("giftwin");
}

void GiftLib::reset(const std::vector<core::Fields>& rows) {
  list.clear();
  for (const core::Fields& row : rows) addGift(row);
}

void GiftLib::addGift(const core::Fields& row) {
  list.emplace_back().setData(row);
}

void GiftLib::deleteGift(std::int32_t id) {
  std::erase_if(list, [id](const GiftData& gift) { return gift.id == id; });
}

const GiftData* GiftLib::getGiftData(double id) const {
  // The id is compared as a double, so 5.5 matches nothing. The pointer returned goes into the
  // vector and may dangle once gifts are added or deleted.
  const auto found = std::ranges::find(list, id, &GiftData::id);
  return found == list.end() ? nullptr : &*found;
}

}  // namespace model
