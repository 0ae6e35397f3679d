#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "platform/json.h"

namespace model {

struct ClanCharData {
  std::int32_t id = 0;
  std::string name;
  std::int32_t job = 5;  // its rank
  std::int32_t level = 0;
  std::int32_t gongxian = 0, curgongxian = 0;  // contribution: all, and what is left of it
  bool isget = false;
  std::int32_t vip = 0;
  std::string headurl = "1";
};

// The player's guild in the older town. Today's guild is in UserInfo.
struct ClanMyLib {
  std::int32_t clanid = 0;
  std::string clanname, clanowner;
  std::int32_t clanownerid = 0, level = 0, index = 0;
  std::int32_t curnum = 0, maxnum = 0;                            // members
  std::int32_t curfangrong = 0, upfangrong = 0, maxfangrong = 0;  // prosperity
  std::string notice;
  std::vector<ClanCharData> charslist;
  ClanCharData mydata;
  platform::Json msg = platform::Json::array();  // its chat
  std::int32_t isauto = 0, fbopennum = 1;

  void addchars(ClanCharData member);  // ignores an id that is listed already, or isn't above 0
  void removechar(std::int32_t id);
  const ClanCharData* getchar(std::int32_t id) const;
  std::int32_t getjobnum(std::int32_t job) const;
  std::int32_t getsum() const { return static_cast<std::int32_t>(charslist.size()); }
};

}  // namespace model
