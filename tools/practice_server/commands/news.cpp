/*
 * Turns the activities and notices of the world's news into replies, with times reckoned from the
 * moment of the call. Activities appear only while they are marked as running, and an order can
 * set that mark.
 */
#include "practice_server/feature.h"

namespace practice::news {
namespace {

// Every activity and notice began yesterday and lasts for another week.
Json linesOf(const Json& activities, std::int64_t now) {
  // The third field numbers only the running activities, without gaps.
  Json lines = Json::array();
  for (const Json& activity : activities)
    if (activity.at("runs") == true)
      lines.push_back(joined(activity.at("id"), activity.at("name"), lines.size() + 1, now - DAY,
                             now + 7 * DAY, activity.at("summary"), activity.at("text")));
  return lines;
}

}  // namespace

COMMAND(s_hd_info) {
  return {{"info", linesOf(call.world.news["activities"], call.now)},
          {"disi", call.world.news["discounts"]}};
}

COMMAND(wekt_osa_list) {
  return {{"info", linesOf(call.world.news["opening_activities"], call.now)}};
}

ORDER(activity, "ID   this activity of news.json begins") {
  Json* activity = findRow(world.news["activities"], std::stoi(rest));
  if (!activity) throw std::invalid_argument("no such activity");
  (*activity)["runs"] = true;
}

COMMAND(s_gettaskmsg) {
  Json notices = Json::array();
  // A copy, so that the times are not written into the shared news.
  for (Json notice : call.world.news["notices"]) {
    notice["starttime"] = call.now - DAY;
    notice["endtime"] = call.now + 7 * DAY;
    notices.push_back(notice);
  }
  return {{"list", notices}};
}

}  // namespace practice::news
