#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/fields.h"
#include "core/single.h"
#include "model/tables.h"

namespace model {

// What the places from `start` to `end` earn in the arena's ladders.
struct LeaderPvpData {
  std::int32_t start = 0, end = 0;
  std::int32_t coin = 0, coin1 = 0, coin2 = 0;  // silver: personal, team and same-nation ladder
  std::int32_t rongyu = 0;                      // honour, of the personal ladder
  std::int32_t shengwang1 = 0, shengwang2 = 0;  // prestige; the second is the same-nation ladder's
  std::int32_t moneyNum = 0;                    // gold, of the personal ladder

  void setFromXml(platform::XmlElement row);
};

class LeaderPvpLib : public core::Single<LeaderPvpLib> {
 public:
  std::vector<LeaderPvpData> list;

  void init(platform::XmlElement root);
  void freedata() { list.clear(); }
  std::size_t total() const { return list.size(); }
  const LeaderPvpData* getData(std::int32_t rank) const;  // the first bracket that has it, or null
};

struct RankingData {
  std::int32_t index = 1;  // the place
  std::string sid, level, username, headurl;
  std::int32_t vip = 0, pvp1 = 0;
  std::string reward;
};

// Five stored rankings. No reply fills them: the ranking window keeps its own lists.
class RankingLib : public core::Single<RankingLib> {
 public:
  std::vector<RankingData> list_level, list_pvp, list_leader, list_chuanshuo, list_shangjin;

  void addRankingLevelData(const core::Fields& source, std::int32_t place = 1);
  void addRankingPvpData(const core::Fields& source, std::int32_t place = 1);
  void addRankingChuanshuoData(const core::Fields& source, std::int32_t place = 1);
  void addRankingLeaderData(const core::Fields& source, std::int32_t position = 0);  // starts at 0
  void addRankingShangjinData(const core::Fields& source, std::int32_t place = 1);

  void clear();
  void freedata() { clear(); }
};

void registerRankingTables(Tables& tables);

}  // namespace model
