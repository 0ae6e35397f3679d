// The nation war's strongholds, its merit shop and the change of nation.

#include <algorithm>

#include "practice_server/feature.h"
#include "practice_server/fight/fighters.h"
#include "practice_server/rules/guilds.h"
#include "practice_server/rules/people.h"
#include "practice_server/rules/stacks.h"

namespace practice::strongholds {
namespace {

// Indexed by city - 1: each stronghold is fought over by two of the three nations. The place in
// the pair, 0 or 1, is also the index into `degrees`.
constexpr int RIVALS[3][2] = {{1, 2}, {1, 3}, {2, 3}};
constexpr int FULL_DEGREE = 600, POSITIONS = 56, PER_PAGE = 8, REWARDED_RANKS = 20;
constexpr std::int64_t PERIOD = 48 * HOUR;
// Camping leads from FREE to OCCUPYING, after an hour to REWARD_WAITS, and with the reward back to
// FREE. An attack leads to RESTING for a minute, and being driven out to DEFEATED for an hour. The
// timed steps are taken when the player's next `Siege` is built, not by a clock.
enum Status { FREE, OCCUPYING, REWARD_WAITS, RESTING, DEFEATED };

// Everything of one period lies in this object, so replacing it clears camps, rankings, standings
// and claimed gifts together.
Json contested(std::int64_t since) {
  return {{"holder", 0},
          {"since", since},
          {"degrees", {0, 0}},
          {"camps", Json::array()},      // pos, sid, addtime
          {"merits", Json::array()},     // sid, num
          {"guilds", Json::array()},     // gname, zheny, num
          {"players", Json::object()}};  // each one's standing in this period, by his id
}

bool fightsFor(const Json& nation, const int (&rivals)[2]) {
  return nation == rivals[0] || nation == rivals[1];
}

// The two nations' made-up people camp on all pages but the last.
void pitchCamps(const World& world, Json& site, const int (&rivals)[2], std::int64_t now) {
  int position = 1;
  for (int number = 0; number < PEOPLE_AT_START && position <= POSITIONS - PER_PAGE; ++number) {
    const std::string sid = std::to_string(FIRST_PERSON_ID + number);
    if (!fightsFor(world.findRole(sid)->role.at("zheny"), rivals)) continue;
    site["camps"].push_back({{"pos", position}, {"sid", sid}, {"addtime", now}});
    // Leaves out each fourth place: 1, 2, 3, 5, 6, 7, 9 and so on, so players find gaps among the
    // camps.
    position += position % 4 == 3 ? 2 : 1;
  }
}

// The stronghold as time has left it. Who camps there for four hours goes, but made-up people come
// back when the last of them has gone, so that there is always somebody to attack.
Json& siteAt(World& world, int city, std::int64_t now) {
  // The order matters: a period that has run out is replaced first, then old camps go, and only
  // then is it seen whether the place is empty. A stronghold that is held gets no new camps.
  Json& site = world.state("strongholds")["sites"][city - 1];
  // `since` is also set when a nation wins, so the winner holds the place for a full 48 hours
  // before the contest starts anew.
  if (now >= site["since"].get<std::int64_t>() + PERIOD) site = contested(now);
  auto& camps = site["camps"].get_ref<Json::array_t&>();
  std::erase_if(camps, [now](const Json& camp) { return camp.at("addtime") < now - 4 * HOUR; });
  if (camps.empty() && site["holder"] == 0) pitchCamps(world, site, RIVALS[city - 1], now);
  return site;
}

void leaveCamp(Json& site, const Json& sid) {
  std::erase_if(site["camps"].get_ref<Json::array_t&>(),
                [&sid](const Json& camp) { return camp.at("sid") == sid; });
}

// Adds to the row whose `key` is that of `fresh`, and keeps the ranking in order.
void credit(Json& ranking, const char* key, const Json& fresh, int amount) {
  auto& rows = ranking.get_ref<Json::array_t&>();
  auto row =
      std::ranges::find_if(rows, [&](const Json& its) { return its.at(key) == fresh.at(key); });
  // A newcomer goes in at the end, without a "num" of its own; the line below brings in the
  // amount.
  if (row == rows.end()) row = rows.insert(row, fresh);
  add((*row)["num"], amount);
  // The sort is stable, so on a tie whoever had the points first stays ahead: with rows at 300 and
  // 200, another 100 for the second doesn't move it up.
  std::stable_sort(rows.begin(), rows.end(),
                   [](const Json& a, const Json& b) { return a.at("num") > b.at("num"); });
}

int rankIn(const Json& ranking, const char* key, const Json& value) {  // 0 for none
  for (int index = 0; index < std::ssize(ranking); ++index)
    if (ranking[index].at(key) == value) return index + 1;
  return 0;
}

// The stronghold that a command names, and the sender's standing there.
struct Siege {
  // Brings the stronghold and the sender's standing up to date before the command looks at either.
  // The members are set up in the order of their declaration below: `city` is needed for `side`
  // and `site`, and `site` and `sid` for `mine`, so don't reorder them.
  explicit Siege(Call& sent)
      : call(sent),
        city(call.numberIn("city", 1, 3)),
        sid(call.player.role.at("sid")),
        side(call.player.role.at("zheny") == RIVALS[city - 1][0] ? 0 : 1),
        site(siteAt(call.world, city, call.now)),
        mine(site["players"][sid]) {
    // `side` is 1 for whoever isn't of the first nation, so this check is what turns away the
    // third nation.
    require(call.player.role.at("zheny") == RIVALS[city - 1][side]);
    // The first visit in a period creates the standing. The test is for null, so a standing
    // written elsewhere must have all its keys.
    if (mine.is_null())
      mine = {{"status", FREE}, {"mytime", 0},  {"lasttime", 0},
              {"winnum", 0},    {"killnum", 0}, {"claimed", {0, 0, 0}}};
    const bool hourOver = mine["mytime"] <= call.now - HOUR;
    if (mine["status"] == OCCUPYING && hourOver) mine["status"] = REWARD_WAITS;
    if (mine["status"] == DEFEATED && hourOver) setFree();
    // Rest is measured from `lasttime`, the last attack, while camping and defeat are measured
    // from `mytime`.
    if (mine["status"] == RESTING && mine["lasttime"] <= call.now - MINUTE) setFree();
  }

  void setFree() { mine.update({{"status", FREE}, {"mytime", 0}}); }

  std::string degrees() const {
    return joined(RIVALS[city - 1][0], site["degrees"][0], RIVALS[city - 1][1], site["degrees"][1]);
  }

  Json campsOn(int page) const {
    Json list = Json::array();
    for (const Json& camp : site["camps"]) {
      // Places 1 to 8 are on page 1 and 9 to 16 on page 2, as (9 - 1) / 8 + 1 is 2.
      if ((camp.at("pos").get<int>() - 1) / PER_PAGE + 1 != page) continue;
      list.push_back(cardOf(*call.world.findRole(camp.at("sid"))));
      list.back().update(camp);
    }
    return list;
  }

  // The same merit counts three times: for the player's rank, for his guild's if he has one, and
  // as `gredit` to spend. Spending `gredit` later doesn't lower the rank.
  Json earn(int coin, int merit) {
    const Json& role = call.player.role;
    credit(site["merits"], "sid", {{"sid", sid}}, merit);
    if (role.at("groupid") != 0)
      credit(site["guilds"], "gname",
             {{"gname", role.at("groupname")}, {"zheny", role.at("zheny")}}, merit);
    countDeed(call.player, call.text("ac"));
    Json reply = give(call, {Good::coin(coin), Good::of("gredit", merit)}).asGains({"add"});
    reply.update(newsOfTasks(call.player));
    return reply;
  }

  Call& call;
  const int city;
  const std::string sid;
  const int side;  // 0 for the first of the two nations
  Json& site;
  Json& mine;
};

// Camps, and a merit for each of the two nations' made-up people and guilds.
void seed(World& world, Json& site, const int (&rivals)[2]) {
  if (site["holder"] == 0) pitchCamps(world, site, rivals, world.start);
  for (int number = 0; number < PEOPLE_AT_START; ++number) {
    const std::string sid = std::to_string(FIRST_PERSON_ID + number);
    // Merit rises with the number, from 100 for the first person, so the ranking starts out with
    // distinct places.
    if (fightsFor(world.findRole(sid)->role.at("zheny"), rivals))
      credit(site["merits"], "sid", {{"sid", sid}}, 100 * (number + 1));
  }
  for (const Json& row : guild::allGuilds(world))
    if (fightsFor(row.at("nation"), rivals))
      credit(site["guilds"], "gname", {{"gname", row.at("name")}, {"zheny", row.at("nation")}},
             10 * row.at("flags").get<int>());
  // Fills the guild ranking up to 25 rows, the bands alternating between the two nations. Each
  // name must be new, or `credit` would add to an existing row and the loop wouldn't end.
  for (int band = 1; site["guilds"].size() < 25; ++band)
    credit(site["guilds"], "gname",
           {{"gname", "义军" + std::to_string(band) + "营"}, {"zheny", rivals[band % 2]}}, 100);
}

}  // namespace

// Shu is one claim short of winning Hanzhong, and holds Jingzhou with the veteran's help.
AT_START(strongholds) {
  Json& sites = world.state("strongholds")["sites"];
  for (int index = 0; index < 3; ++index) sites.push_back(contested(world.start - HOUR));
  sites[0]["degrees"] = {430, 590};
  sites[1]["degrees"] = {90, 180};
  sites[2].update({{"degrees", {600, 470}}, {"holder", 2}});
  // Runs after the holders are set, because `seed` pitches no camps at a stronghold that is held.
  for (int index = 0; index < 3; ++index) seed(world, sites[index], RIVALS[index]);
  credit(sites[2]["merits"], "sid", {{"sid", world.player("veteran").role.at("sid")}}, 3650);
}

ORDER(muster, "the veteran gets grain, merit and a token to change his nation") {
  Json& role = world.player("veteran").role;
  Stacks bag(role.at("packdata"));
  // Sets the count to 1 whatever it was. z_ctry_ch takes this token.
  bag[21137].count = 1;
  role.update({{"grain", 300'000}, {"gredit", 15'000}, {"packdata", bag.text()}});
}

ORDER(dislodge, "CITY  the veteran is defeated at that stronghold") {
  // The number is clamped, so 7 means stronghold 3.
  Json& site = siteAt(world, std::clamp(std::stoi(rest), 1, 3), now);
  const std::string sid = world.player("veteran").role.at("sid");
  leaveCamp(site, sid);
  // Writes a whole standing, as the `Siege` constructor fills in the keys only where there is
  // none. What he had won or claimed in this period is lost.
  site["players"][sid] = {{"status", DEFEATED}, {"mytime", now}, {"lasttime", 0},
                          {"winnum", 0},        {"killnum", 0},  {"claimed", {0, 0, 0}}};
}

COMMAND(s_ty_open) {
  std::string holders, starts;
  for (int city = 1; city <= 3; ++city) {
    // Goes through `siteAt` and not `Siege`, since this overview is open to all nations, including
    // the one that has no part in a stronghold.
    const Json& site = siteAt(call.world, city, call.now);
    append(holders, ',', site.at("holder"));
    append(starts, ',', site.at("since"));
  }
  return {{"jdi", holders}, {"addtime", starts}};
}

COMMAND(ty_gzlist) {
  const Siege siege(call);
  Json reply = siege.mine;
  // The standing was copied into the reply, so this takes the key from the copy and leaves the
  // kept claims alone.
  reply.erase("claimed");
  reply["list"] = siege.campsOn(call.numberIn("page", 1, POSITIONS / PER_PAGE));
  return reply;
}

COMMAND(ty_gz) {
  Siege siege(call);
  require(siege.site["holder"] == 0, 99);
  require(siege.mine["status"] == FREE);
  // Takes the lowest free place; with 1, 2, 3 and 5 occupied that is 4. If all 56 are taken the
  // search stops at 57 and is refused before any grain is spent.
  int position = 1;
  while (findRow(siege.site["camps"], position, "pos")) ++position;
  require(position <= POSITIONS, 4);
  Json reply = spend(call, {Good::of("grain", 50'000)}).asCosts();
  siege.site["camps"].push_back({{"pos", position}, {"sid", siege.sid}, {"addtime", call.now}});
  siege.mine.update({{"status", OCCUPYING}, {"mytime", call.now}});
  const int page = (position - 1) / PER_PAGE + 1;
  reply.update({{"page", page}, {"list", siege.campsOn(page)}});
  return reply;
}

COMMAND(ty_gzgift) {
  Siege siege(call);
  require(siege.mine["status"] == REWARD_WAITS);
  siege.setFree();
  add(siege.mine["winnum"], 1);
  leaveCamp(siege.site, siege.sid);
  Json reply = siege.earn(100'000, 300);
  // Once a nation holds the place, a camp begun earlier still earns its reward but no longer moves
  // the degrees.
  if (siege.site["holder"] == 0) {
    Json& degree = siege.site["degrees"][siege.side];
    add(degree, 10);
    if (degree >= FULL_DEGREE)
      siege.site.update({{"holder", call.player.role.at("zheny")}, {"since", call.now}});
  }
  // The ranking can't be empty here, because `earn` has just credited the sender.
  const Player& best = *call.world.findRole(siege.site["merits"][0].at("sid"));
  reply.update({{"zld", siege.degrees()}, {"firstn", best.role.at("username")}});
  return reply;
}

COMMAND(ty_gj) {
  Siege siege(call);
  require(siege.site["holder"] == 0, 99);
  // A defeated player can't camp for an hour but may attack, and the attack turns his status into
  // RESTING, so he is free after a minute.
  require(siege.mine["status"] == FREE || siege.mine["status"] == DEFEATED);
  const std::string target = call.text("othersid");
  // Used only to see whether the target camps here; the camps aren't a ranking.
  require(rankIn(siege.site["camps"], "sid", target) > 0);
  const Player& occupier = *call.world.findRole(target);
  require(occupier.role.at("zheny") != call.player.role.at("zheny"));

  Json reply = spend(call, {Good::of("grain", 25'000)}).asCosts();
  Side own{hero(call.player, "0")}, others{hero(occupier, target, "other")};
  Fight outcome = fight(own, others, call.world.chance);
  outcome.record["result"] = outcome.record.at("warresult");
  reply["info"] = outcome.record;
  // Set before the outcome is looked at, so a lost attack costs the minute of rest as well.
  siege.mine.update({{"status", RESTING}, {"lasttime", call.now}});
  if (!outcome.won) return reply;

  add(siege.mine["killnum"], 1);
  leaveCamp(siege.site, target);
  // Made-up occupiers usually have no standing. Writing one for them through `[]` would leave a
  // row with two keys only, which `Siege` would later take for a complete one.
  if (Json& players = siege.site["players"]; players.contains(target))
    players[target].update({{"status", DEFEATED}, {"mytime", call.now}});
  reply.update(siege.earn(200'000, 100));
  return reply;
}

COMMAND(ty_zk) {
  const Siege siege(call);
  const int kind = call.numberIn("t", 1, 3);
  if (kind == 1) return {{"list", Json::array({Json{{"gjinfo", siege.degrees()}}})}};
  if (kind == 3) return {{"list", siege.site["guilds"]}};
  const Json& merits = siege.site["merits"];
  Json list = Json::array();
  for (const Json& row : merits) {
    list.push_back(cardOf(*call.world.findRole(row.at("sid"))));
    list.back()["gredit"] = row.at("num");
  }
  const int rank = rankIn(merits, "sid", siege.sid);
  // The rank counts from 1 and 0 means unranked, so `mygredit` must not index the list in that
  // case.
  return {{"list", list},
          {"myrank", rank},
          {"mygredit", rank > 0 ? merits[rank - 1].at("num").get<int>() : 0}};
}

COMMAND(ty_wingift) {
  Siege siege(call);
  const int kind = call.numberIn("t", 1, 4);
  Json& claimed = siege.mine["claimed"];
  // Kind 4 only tells which gifts are claimed, and so it is answered before the check that
  // somebody holds the stronghold.
  if (kind == 4) return {{"is", listOf(claimed)}};
  require(siege.site["holder"] != 0, 5);
  require(claimed[kind - 1] == 0, 2);
  // One claim for each kind in a period; the marks go when `contested` starts the next one.
  claimed[kind - 1] = 1;

  const Json& role = call.player.role;
  const int rank = rankIn(siege.site["merits"], "sid", siege.sid);
  Json reply = Json::object();
  Goods gift;
  if (kind == 1) {
    require(rank > 0, 4);
    reply = spend(call, {Good::of("gredit", 100)}, 3).asCosts();
    // Both nations may claim for the same 100 `gredit`, but the holder's people get far more than
    // the losers.
    if (siege.site["holder"] == role.at("zheny"))
      gift = {Good::coin(300'000), Good::of("grain", 100'000), Good::item(21122)};
    else
      gift = {Good::of("grain", 50'000)};
  } else if (kind == 2) {
    require(rank > 0 && rank <= REWARDED_RANKS, 3);
    // The first gets 1050 - 50 = 1000 `gredit` and the twentieth 1050 - 1000 = 50. Ranks beyond
    // that are refused above, or the amount would fall to 0 and below.
    gift = {Good::item(21124), Good::coin(200'000), Good::of("gredit", 1050 - 50 * rank)};
  } else {
    require(role.at("groupid") != 0, 4);
    const int guildRank = rankIn(siege.site["guilds"], "gname", role.at("groupname"));
    require(guildRank > 0 && guildRank <= REWARDED_RANKS, 6);
    gift = {Good::coin(100'000), Good::of("rongy", 200), Good::of("sw", 200)};
  }
  reply.update(give(call, gift).asGains({"add"}));
  return reply;
}

COMMAND(s_ty_shop_buy) {
  // Item, count and price. The count is part of the offer: ten of 21124 cost 13,500 instead of
  // 15,000, and a count that isn't listed is refused, not multiplied.
  constexpr int ROWS[][3] = {{21122, 1, 900}, {21123, 1, 600},     {21124, 1, 1500},
                             {21125, 1, 900}, {21124, 10, 13'500}, {21125, 10, 8100}};
  for (const auto& [item, count, price] : ROWS) {
    if (item != call.number("itemid") || count != call.number("count")) continue;
    Json reply = spend(call, {Good::of("gredit", price)}).asCosts();
    reply.update(give(call, {Good::item(item, count)}).asGains({.items = "additem"}));
    return reply;
  }
  refuse();
}

COMMAND(z_ctry_ch) {
  const int camp = call.numberIn("camp", 1, 3, 2020);
  // He must be without a guild, since guilds belong to a nation, and must choose another nation
  // than his own; both are checked before the token is spent.
  require(call.player.role["groupid"] == 0, 2021);
  require(call.player.role["zheny"] != camp, 2022);
  Json reply = spend(call, {Good::item(21137)}, 2003).asCosts("needitem");
  call.player.role["zheny"] = camp;
  reply["camp"] = camp;
  return reply;
}

}  // namespace practice::strongholds
