/*
 * Gives out the sign-in rewards, the opening week's gold and the gifts for levels reached, and
 * shows the daily offer. The sign-in commands each use a flag for today and a running count, and a
 * new day clears the flags but not the counts, so a missed day costs nothing but time. Level gifts
 * are remembered instead as a list of the levels claimed. Some handlers add this state to the
 * replies of other commands.
 */
#include <algorithm>

#include "practice_server/feature.h"

namespace practice::welfare {
namespace {

constexpr int SIGNED_TODAY = 1, OVER = 4005;
constexpr int OPENING_DAYS = 7, OPENING_GOLD = 200;

struct Day {
  int item, count;
  int vip;  // from this level on the day pays double; 0 for never
};
const Table<Day> CALENDAR({"Game_signxml"}, [](const TableRow& row) {
  return Day{row.number(2), row.number(3), row.number(6)};
});

const Table<std::string> LEVEL_GIFTS({"Game_levelgiftxml", "items/item"},
                                     [](const TableRow& row) { return row.text("getitems"); });

// The daily gift only shows: nothing buys it.
Json dailyGift(Call& call) {
  const Json tiers =
      Json::array({"6|1200_money,0,600|coin,0,100000|pack,21100,10|pack,21104,20|gem,20036,1"});
  return {{"actime", "0,4102444800"},
          {"step", tiers},
          {"buyi", Json::array({0})},
          {"daypaynum", call.player.kept["daily_gifts"]}};
}

}  // namespace

COMMAND(s_sign) {
  Json& role = call.player.role;
  require(role["daysign"] == 0, SIGNED_TODAY);
  // The count wraps round: in a calendar of 30 days, 29 leads to day 30 and 30 to day 1. The rows
  // must be numbered from 1 without gaps.
  const int number = role["signcount"].get<int>() % static_cast<int>(CALENDAR.size()) + 1;
  const Day& day = CALENDAR.at(number);
  // A vip of 0 in the row must be ruled out first, or every player would meet it and be paid
  // double.
  const bool doubled = day.vip > 0 && role["vip"] >= day.vip;
  // The same text is paid out and sent as signitem, so the two cannot differ.
  const std::string paid = joined("pack", day.item, day.count * (doubled ? 2 : 1));
  give(call, readGoods(paid));
  role["signcount"] = number;
  role["daysign"] = 1;
  countDeed(call.player, "s_sign");

  Json reply{{"signcount", number}, {"signitem", paid}};
  reply.update(newsOfTasks(call.player));
  return reply;
}

COMMAND(getqiandao) {
  const Json& role = call.player.role;
  return {{"isget", role["daysign"]}, {"num", role["signcount"]}, {"items", ""}, {"currget", 0}};
}

COMMAND(wekt_osa_osing) {
  const Json& role = call.player.role;
  return {{"osaSign", role["osaSign"]}, {"osaSignCount", role["osaSignCount"]}};
}

COMMAND(wekt_osa_sign) {
  Json& role = call.player.role;
  require(role["osaSign"] == 0, SIGNED_TODAY);
  // The count is never reset here, so the gold ends after seven signed days, however far apart
  // they are.
  require(role["osaSignCount"] < OPENING_DAYS, OVER);
  role["osaSign"] = 1;
  add(role["osaSignCount"], 1);
  give(call, {Good::money(OPENING_GOLD)});
  return {{"osaSignCount", role["osaSignCount"]}, {"signitem", joined("money", 0, OPENING_GOLD)}};
}

COMMAND(getlevelgiftlist) {
  return {{"is", call.player.role["getgiftlevel"]}};
}

COMMAND(getlevelgift) {
  Json& role = call.player.role;
  const std::int64_t level = call.number("index");
  const std::vector<std::string> fields = core::splitToKeep(LEVEL_GIFTS.need(level), ',');
  std::string claimed = role["getgiftlevel"];
  // The level must be reached and not yet be in the list of claimed ones; both refusals answer 1.
  require(role["level"] >= level && std::ranges::count(numbersOf(claimed), level) == 0, 1);
  append(claimed, ',', level);
  role["getgiftlevel"] = claimed;

  // Gear and dragon souls travel as rows. They stay out of `gift`, or the client adds them twice.
  Json reply{{"index", level}};
  std::string gift;
  // The fields come in threes, and an incomplete three at the end is skipped: seven fields make
  // two goods.
  for (std::size_t at = 0; at + 2 < fields.size(); at += 3) {
    const std::string triple = joined(fields[at], fields[at + 1], fields[at + 2]);
    const Receipt given = give(call, readGoods(triple));
    if (given.gear.empty() && given.tokens.empty())
      append(gift, ',', triple);
    else
      reply.update(given.asGains());
  }
  reply["gift"] = gift;
  return reply;
}

COMMAND(s_hd_daypay) {
  return dailyGift(call);
}

AFTER(getGameData, dailyGift) {
  reply["daypi"] = dailyGift(call);
}

AFTER(s_war_guaji, dailyGift) {
  if (call.number("t") == 1) reply["daypi"] = dailyGift(call);  // the offline report
}

AFTER(s_fuben_reward, signIn) {
  reply["daysign"] = call.player.role["daysign"];
}

NEW_DAY(welfare) {
  call.player.role["daysign"] = 0;
  call.player.role["osaSign"] = 0;
  call.player.kept["daily_gifts"] = 0;
}

}  // namespace practice::welfare
