#include "model/team.h"

#include <algorithm>

#include "model/jdata.h"

namespace model {

void TeamLibQV::setShangzhenlist(std::string_view ids) {
  sz_list = core::splitToKeep(ids, ',');
  JData::getInstance().getMe().info.szcount = static_cast<std::int32_t>(sz_list.size());
}

bool TeamLibQV::isshangzhen(std::int32_t sid) const {
  return std::ranges::any_of(sz_list,
                             [sid](const std::string& id) { return core::toReal(id) == sid; });
}

bool TeamLibQV::hasHired(const std::string& sid) const {
  return std::ranges::any_of(list2,
                             [&sid](const core::Fields& row) { return row.text("sid") == sid; });
}

void TeamLibQV::freedata() {
  list1.clear();
  list2.clear();
  sz_list.clear();
}

}  // namespace model
