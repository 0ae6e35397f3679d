#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "core/fields.h"
#include "core/single.h"

namespace model {

// The player's team. Its lists are empty from the entry into the game until the first team reply.
class TeamLibQV : public core::Single<TeamLibQV> {
 public:
  // Rows as the replies give them: "sid", "username", "headurl", "level", "zdl", "zheny".
  std::vector<core::Fields> list1;   // the members, himself included; "zid" names their leader
  std::vector<core::Fields> list2;   // those whom he has hired
  std::vector<std::string> sz_list;  // the ids of those who fight beside him; "0": an empty place
  bool is_zudui_ui_open = false;     // the team's page is on the stage

  void setShangzhenlist(std::string_view ids);  // "0,0,10003,0"; also sets the player's `szcount`
  bool isshangzhen(std::int32_t sid) const;
  bool hasHired(const std::string& sid) const;  // by `list2`

  void freedata();
};

}  // namespace model
