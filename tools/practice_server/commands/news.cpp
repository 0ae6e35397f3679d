#include "practice_server/feature.h"

namespace practice::news {

// Every activity and notice began yesterday and lasts for another week.

COMMAND(s_hd_info) {
  Json activities = Json::array();
  for (const Json& activity : call.world.news["activities"])
    activities.push_back(activity["id"].dump() + ',' + activity["name"].get<std::string>() + ',' +
                         std::to_string(activities.size() + 1) + ',' +
                         std::to_string(call.now - DAY) + ',' + std::to_string(call.now + 7 * DAY) +
                         ',' + activity["summary"].get<std::string>() + ',' +
                         activity["text"].get<std::string>());
  return {{"info", activities}, {"disi", call.world.news["discounts"]}};
}

COMMAND(s_gettaskmsg) {
  Json notices = Json::array();
  for (Json notice : call.world.news["notices"]) {
    notice["starttime"] = call.now - DAY;
    notice["endtime"] = call.now + 7 * DAY;
    notices.push_back(notice);
  }
  return {{"list", notices}};
}

}  // namespace practice::news
