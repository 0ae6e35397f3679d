#pragma once

// A row of any ranking of players, guilds or corps, 940 by 174. Its columns are centred around
// x = 96 (place), 392 (name), 684 (value) and 854 (nation, or a corps's points).
//
//   ui::RowList<ranking::IconQVpaihangitem, ranking::Ranked> list_{*this, "container"};
//   list_.show(ranking::ranked(reply.json("list"), ranking::Kind::Merit));

#include <cstdint>
#include <vector>

#include "platform/json.h"
#include "ui/blocks/ranking_row.h"

namespace ranking {

enum class Kind {
  Power,      // a player with "zdl"
  Wealth,     // a player with "coin"
  Level,      // a player with "level"
  GuildText,  // the text "id,name,points,nation"
  Player,     // a player without a value
  Merit,      // a player with "gredit"
  Guild,      // "gname", "num", "zheny"
  Corps,      // "cname", "serverid", "integ", and its own place in "jfrank"
};

struct Ranked {
  std::int32_t place = 0;
  platform::Json entry{};
  Kind kind = Kind::Power;
};

std::vector<Ranked> ranked(const platform::Json& list, Kind kind);  // with the places 1, 2, ...

class IconQVpaihangitem final : public ui::RankingRow {
 public:
  IconQVpaihangitem();
  IconQVpaihangitem(std::int32_t place, platform::Json entry, Kind kind = Kind::Power);

  void setData(const Ranked& ranked);
};

}  // namespace ranking
