/*
 * Stores ranking entries in five lists and finds the reward bracket for a rank. The add methods
 * share addRanked for the common fields and then set what is special to their list. The brackets
 * come from an XML document whose callback is registered here, and init replaces them as a whole.
 */
#include "model/rankings.h"

#include <algorithm>

#include "core/convert.h"

namespace model {
namespace {

// Returns a reference into the list, which the next entry added may invalidate; callers use it at
// once and do not keep it.
RankingData& addRanked(std::vector<RankingData>& list, const core::Fields& source,
                       std::int32_t place) {
  RankingData& entry = list.emplace_back();
  entry.index = place;
  entry.sid = source.text("sid");
  entry.level = source.text("level");
  entry.vip = source.integer("vip");
  entry.headurl = source.text("headurl");
  entry.username = source.text("username");
  return entry;
}

}  // namespace

void LeaderPvpData::setFromXml(platform::XmlElement row) {
  const auto number = [&](const char* name) {
    return core::toInteger(row.attribute(name).value_or(""));
  };
  start = number("start");
  end = number("end");
  coin = number("coin");
  coin1 = number("coin1");
  coin2 = number("coin2");
  rongyu = number("rongyu");
  shengwang1 = number("shengwang1");
  shengwang2 = number("shengwang2");
  moneyNum = number("money");
}

void LeaderPvpLib::init(platform::XmlElement root) {
  list.clear();
  for (const platform::XmlElement& rows : root.all("datas"))
    for (const platform::XmlElement& row : rows.all("data")) list.emplace_back().setFromXml(row);
}

const LeaderPvpData* LeaderPvpLib::getData(std::int32_t rank) const {
  // Both ends belong to a bracket. With brackets 1 to 1 and 2 to 5, rank 5 finds the second and
  // rank 6 finds none. Where brackets overlap, the earlier row wins.
  const auto found = std::ranges::find_if(
      list, [rank](const LeaderPvpData& row) { return row.start <= rank && rank <= row.end; });
  return found == list.end() ? nullptr : &*found;
}

void RankingLib::addRankingLevelData(const core::Fields& source, std::int32_t place) {
  addRanked(list_level, source, place).pvp1 = source.integer("pvp1");
}

void RankingLib::addRankingPvpData(const core::Fields& source, std::int32_t place) {
  addRanked(list_pvp, source, place).pvp1 = source.integer("pvp1");
}

void RankingLib::addRankingChuanshuoData(const core::Fields& source, std::int32_t place) {
  addRanked(list_chuanshuo, source, place).pvp1 = source.integer("pvp1");
}

void RankingLib::addRankingLeaderData(const core::Fields& source, std::int32_t position) {
  // The caller counts from 0 here but the stored place from 1, so position 0 becomes place 1.
  addRanked(list_leader, source, position + 1);
}

void RankingLib::addRankingShangjinData(const core::Fields& source, std::int32_t place) {
  // This list keeps a reward text, and pvp1 stays at its default of 0.
  addRanked(list_shangjin, source, place).reward = source.text("reward");
}

void RankingLib::clear() {
  // The loop goes over pointers so that the members themselves are cleared, not copies.
  for (auto* list : {&list_level, &list_pvp, &list_leader, &list_chuanshuo, &list_shangjin})
    list->clear();
}

void registerRankingTables(Tables& tables) {
  tables.add<RankingLib>();
  LeaderPvpLib& brackets = tables.add<LeaderPvpLib>();
  tables.document("Game_leaderpvpxml", [&](platform::XmlElement root) { brackets.init(root); });
}

}  // namespace model
