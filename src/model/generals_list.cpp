/*
 * Keeps the player's generals as shared records: a full list replaces them, a single reply appends
 * one, and a server id removes one.
 */
#include <algorithm>

#include "model/my_game_data.h"

namespace model {
namespace {

std::shared_ptr<QVWujiangData> general(std::int32_t severid, const core::Fields& row) {
  auto general = std::make_shared<QVWujiangData>();
  general->setData(row);
  // Set separately, because setData takes the type from "itemid" and leaves the server's id alone.
  general->severid = severid;
  return general;
}

}  // namespace

void MyGameData::setQVWujiangLis(const std::vector<core::Fields>& rows) {
  QVWujiangLis.clear();
  for (const core::Fields& row : rows) QVWujiangLis.push_back(general(row.integer("id"), row));
}

void MyGameData::addWujiang(const core::Fields& reply) {
  if (reply.has("id")) QVWujiangLis.push_back(general(reply.integer("id"), reply.object("info")));
}

void MyGameData::shanWujiang(std::int32_t severid) {
  const auto found =
      std::ranges::find(QVWujiangLis, severid, [](const auto& each) { return each->severid; });
  // Removes the first match; whoever still holds the shared pointer keeps a valid record.
  if (found != QVWujiangLis.end()) QVWujiangLis.erase(found);
}

}  // namespace model
