// The cities of the nation war, and the granary. Kept times count from the server's start.

#include <algorithm>

#include "practice_server/feature.h"
#include "practice_server/rules/friends.h"
#include "practice_server/rules/gear.h"

namespace practice::nation_city {
namespace {

// Taoyuan's gatherings bring MEDAL, those of the capitals IRON, which ty_zb_make's pieces also
// cost when they are forged.
constexpr int TAOYUAN = 1, CITIES = 4, MEDAL = 21128, IRON = 21107;
constexpr std::int64_t TIME_STEP = 4 * HOUR, PETITION_WAIT = 5760;

Json& part(Player& player, std::string_view name) {
  return player.kept["nation_city"][std::string(name)];
}
// at() throws on a missing key, where operator[] would add a null to the kept state.
int figure(const Json& object, const char* key) {
  return object.at(key).get<int>();
}
std::int64_t elapsed(const Call& call) {
  return call.now - call.world.start;
}
// Replies carry real times, so kept ones pass through here on their way out.
std::int64_t serverTime(const Call& call, const Json& kept) {
  return call.world.start + kept.get<std::int64_t>();
}

int cityId(const Call& call) {  // Taoyuan, or the player's own capital
  const int city = call.numberIn("city", 1, CITIES);
  // The capitals follow Taoyuan in the order of "zheny": a player with 2 may use cities 1 and 3.
  require(city == TAOYUAN || city == TAOYUAN + figure(call.player.role, "zheny"));
  return city;
}
Json& cityOf(Call& call) {
  return part(call.player, std::to_string(cityId(call)));
}
// The yield is settled when a gathering starts, so a city counts as gathering until its yield is
// collected, even after the time is up.
bool gathers(const Json& city) {
  return city.at("yield") != "";
}
bool hasGathered(const Call& call, const Json& city) {
  // The type is the number of time steps: type 2 is done 8 hours after it began.
  return gathers(city) && elapsed(call) >= figure(city, "began") + figure(city, "type") * TIME_STEP;
}

std::vector<int> onDuty(Player& player) {
  std::vector<int> generals;
  // A general of 0 means that nobody is posted in the city.
  for (int id = 1; id <= CITIES; ++id)
    if (const int general = figure(part(player, std::to_string(id)), "general"))
      generals.push_back(general);
  return generals;
}

double stuntFactor(const Json& general, int stunt) {
  constexpr double BY_LEVEL[] = {0, 0.05, 0.1, 0.2, 0.3, 0.4, 0.5, 0.65, 0.8, 1};
  const std::string stunts = general.value("stunt", "");
  // Slots are split at the bars, and each gives the stunt's id and then its level. Level 3 yields
  // 1 + 0.2 = 1.2, and levels above 9 count as 9. The first matching slot decides; slots with
  // fewer than two numbers are passed over.
  for (const std::string& slot : core::splitToKeep(stunts, '|'))
    if (const std::vector<int> fields = numbersOf(slot); fields.size() > 1 && fields[0] == stunt)
      return 1 + BY_LEVEL[std::clamp(fields[1], 0, 9)];
  return 1;
}

// Costs and rewards belong together by index; answer 1 uses index 0 of both.
struct Petition {
  std::string costs[3], rewards[3];
};
const Table<Petition> PETITIONS({"Game_chenqingxml", "infolist/info"}, [](const TableRow& row) {
  Petition petition;
  for (int index = 0; index < 3; ++index) {
    petition.costs[index] = row.text("select_item" + std::to_string(index + 1));
    petition.rewards[index] = row.text("select_reward" + std::to_string(index + 1));
  }
  return petition;
});

// A city's petitions come in turn.
int currentPetition(Call& call) {
  std::vector<int> ids;
  for (const auto& row : PETITIONS)
    if (row.first / 10000 == cityId(call)) ids.push_back(row.first);
  // Wraps around at the end: with three petitions and four answered, index 4 % 3 = 1 is next. The
  // table needs at least one petition for each city.
  return ids[figure(cityOf(call), "answered") % ids.size()];
}

// Petitions arrive only on paper, when somebody asks, so read the waiting count through this
// method and not from the kept state.
Json& petitionsNow(Call& call) {
  Json& petitions = part(call.player, "petitions");
  const std::int64_t come = (elapsed(call) - figure(petitions, "since")) / PETITION_WAIT;
  // Moves on by whole waits only, so that the rest counts towards the next petition: after 13000,
  // two have come, "since" grows by 11520 and 1480 remain. Time runs on at the upper limit too,
  // and what comes then is lost.
  add(petitions["since"], come * PETITION_WAIT);
  petitions["waiting"] = std::min<std::int64_t>(figure(petitions, "waiting") + come,
                                                10 + call.player.role.value("vip", 0));
  return petitions;
}

Json petitionState(Call& call) {
  const Json& petitions = petitionsNow(call);
  return {{"currnum", petitions.at("waiting")},
          {"cqid", currentPetition(call)},
          {"lasttime", serverTime(call, petitions.at("since"))}};
}

// Quality 3 gives one of the items 90031 to 90034. The finished piece is kept, not just its item,
// so that the player forges exactly what he was shown.
void drawOffer(Call& call) {
  constexpr int BY_QUALITY[] = {20, 35, 30, 12, 3};
  const int quality = 1 + call.world.chance.weighted(BY_QUALITY);
  const int item = 90000 + 10 * quality + 1 + call.world.chance.below(4);
  const Json offer = makeGear(call.player, item, call.world.chance);
  part(call.player, "workshop")["offer"] = offer;
}

// From 100,000 at step 0 to 500,000 at step 8, the last that s_ty_lc_up sells.
int capacityOf(const Json& granary) {
  return 100'000 + 50'000 * figure(granary, "step");
}

void fillGranary(Json& granary, std::int64_t grain) {
  granary["held"] = std::min<std::int64_t>(figure(granary, "held") + grain, capacityOf(granary));
}

// Credits the grain of the full hours since the last call; after two and a half hours that is
// 4000, and the half hour stays for later. The player is passed separately because s_ty_lc_send
// needs a friend's granary.
Json& granaryNow(const Call& call, Player& player) {
  Json& granary = part(player, "granary");
  const std::int64_t hours = (elapsed(call) - figure(granary, "since")) / HOUR;
  add(granary["since"], hours * HOUR);
  fillGranary(granary, 2000 * hours);
  return granary;
}

}  // namespace

// The flag lies in the world's state, so it holds for every player; s_ty_cq_answer reads it.
ORDER(thanks, "       every answer to a petition earns its reward from now on") {
  world.state("nation_city")["thankful"] = true;
}

AFTER(s_ty_open, gatherings) {
  Json rows = Json::array();
  // Finished gatherings are listed too until they are collected.
  for (int id = 1; id <= CITIES; ++id)
    if (const Json& city = part(call.player, std::to_string(id)); gathers(city))
      rows.push_back(Json::array({std::to_string(id), joined(city.at("type")),
                                  std::to_string(serverTime(call, city.at("began")))}));
  reply["mujii"] = rows;
}

// A capital can't be entered any more, so its general comes back with the player.
AFTER(z_ctry_ch, garrisons) {
  // Taoyuan belongs to no country and keeps its general. In the capitals a yield not yet collected
  // is lost.
  for (int id = TAOYUAN + 1; id <= CITIES; ++id)
    part(call.player, std::to_string(id)).update({{"general", 0}, {"yield", ""}});
}

AFTER(s_fuben_reward, gatherings) {
  bool finished = false;
  for (int id = 1; id <= CITIES; ++id)
    finished |= hasGathered(call, part(call.player, std::to_string(id)));
  reply["istymjr"] = finished ? 1 : 0;
}

COMMAND(s_ty_mj_open) {
  const Json& city = cityOf(call);
  // "dis" is this city's general, "disi" are those on duty in all cities. The rest depends on the
  // state: "mji" for a gathering, whose fourth field is 0 once it can be collected, or else the
  // chosen type.
  Json reply{{"dis", city.at("general")}, {"disi", listOf(onDuty(call.player))}};
  if (gathers(city))
    reply["mji"] = Json::array({cityId(call), city.at("type"), serverTime(call, city.at("began")),
                                hasGathered(call, city) ? 0 : 1, city.at("yield")});
  else
    reply["type"] = city.at("type");
  return reply;
}

COMMAND(s_ty_mj_dispatch) {
  const int general = figure(needRow(call.player.role["wujiang"], call.number("rid")), "id");
  // onDuty() includes this city, so posting the general who is already here is refused as well.
  require(!gathers(cityOf(call)) && std::ranges::count(onDuty(call.player), general) == 0);
  cityOf(call)["general"] = general;
  return {{"disi", listOf(onDuty(call.player))}};
}

COMMAND(s_ty_mj_chtime) {
  // hasGathered() reckons with the type, so changing it during a gathering would move its end.
  require(!gathers(cityOf(call)));
  cityOf(call)["type"] = call.numberIn("t", 1, 3);
  return {{"t", call.number("t")}, {"city", cityId(call)}};
}

COMMAND(s_ty_mj_start) {
  const bool village = cityId(call) == TAOYUAN;
  const int steps = figure(cityOf(call), "type");
  require(!gathers(cityOf(call)));
  Json reply = spend(call, {Good::coin((village ? 10'000 : 20'000) * steps)}).asCosts();

  Json& city = cityOf(call);
  const Json& general = needRow(call.player.role["wujiang"], figure(city, "general"));
  // Taoyuan's silver with 32,000 drawn, two steps and a factor of 1.2 comes to 76,800; fractions
  // are dropped.
  const auto roll = [&](int low, int high, double factor) {
    return static_cast<int>(call.world.chance.between(low, high) * steps * factor);
  };
  const int silver =
      roll(village ? 30'000 : 48'000, village ? 34'000 : 54'000, stuntFactor(general, 2));
  const int grain =
      roll(village ? 8000 : 19'200, village ? 10'000 : 24'000, stuntFactor(general, 1));
  // No stunt helps here. Taoyuan yields from none up to one medal per step, a capital 20 to 40
  // iron per step.
  const int goods = village ? call.world.chance.below(steps + 1) : roll(20, 40, 1);
  // Kept in the order silver, grain, goods, which s_ty_mj_reward relies on when it takes the
  // numbers apart.
  city["yield"] = joined(silver, grain, goods);
  city["began"] = elapsed(call);
  reply.update({{"starttime", call.now}, {"status", 1}, {"type", steps}, {"gift", city["yield"]}});
  return reply;
}

COMMAND(s_ty_mj_reward) {
  require(hasGathered(call, cityOf(call)));
  const std::vector<int> yield = numbersOf(cityOf(call)["yield"].get<std::string>());
  // Frees the city for the next gathering and keeps this yield from being collected twice. The
  // general stays at his post.
  cityOf(call)["yield"] = "";
  Json reply = give(call, {Good::coin(yield[0]), Good::of("grain", yield[1]),
                           Good::item(cityId(call) == TAOYUAN ? MEDAL : IRON, yield[2])})
                   .asGains({.prefix = "add", .items = "additem"});
  if (call.world.chance.happens(30))
    reply["rand"] = give(call, {Good::item(21105), Good::of("gredit", 20)}).asGains();

  // Gathering brings a general merit, but never as much as the lowest promotion takes.
  Json* general = findRow(call.player.role["wujiang"], figure(cityOf(call), "general"));
  // The yield is paid even if the general is no longer among the player's.
  if (general && general->value("merit", 0) < 140) {
    add((*general)["merit"], 5);
    reply["wjinfo"] = {{"wjid", general->at("id")}, {"merit", general->at("merit")}};
  }
  countDeed(call.player, "s_ty_mj_reward");
  reply.update(newsOfTasks(call.player));
  return reply;
}

COMMAND(s_ty_cq_open) {
  return petitionState(call);
}

COMMAND(s_ty_cq_answer) {
  const int id = currentPetition(call), answer = call.numberIn("answer", 1, 3);
  // The client must name the petition that is current, so a stale page can't answer the next one
  // by mistake.
  require(id == call.number("cqid") && figure(petitionsNow(call), "waiting") > 0);
  const Petition& petition = PETITIONS.at(id);
  Json reply = spend(call, readGoods(petition.costs[answer - 1])).asCosts("needitem");
  add(petitionsNow(call)["waiting"], -1);
  // Makes the city's next petition current, which petitionState() then reports below; "curcqid"
  // still names the one just answered.
  add(cityOf(call)["answered"], 1);

  const std::string& reward = petition.rewards[answer - 1];  // the goods, and then their chance
  // Split at the last comma, since the goods contain commas of their own.
  const std::size_t chanceAt = reward.rfind(',');
  const bool lucky = call.world.chance.happens(std::stoi(reward.substr(chanceAt + 1)));
  if (lucky || call.world.state("nation_city").value("thankful", false)) {
    reply["reward"] = reward.substr(0, chanceAt);
    // Only noted here, and paid out by s_ty_cq_reward. It is kept under the petition's id, so if
    // the same petition comes round again, a new reward replaces one not yet fetched.
    petitionsNow(call)["owed"][std::to_string(id)] = reward.substr(0, chanceAt);
  }
  reply.update(petitionState(call));
  reply.update({{"city", cityId(call)}, {"curcqid", id}, {"answer", answer}});
  countDeed(call.player, "s_ty_cq_answer");
  reply.update(newsOfTasks(call.player));
  return reply;
}

COMMAND(s_ty_cq_reward) {
  Json& owed = part(call.player, "petitions")["owed"];
  const std::string goods = owed.value(call.text("cqid"), "");
  require(!goods.empty());
  // Removed as it is paid, so that a second request finds nothing.
  owed.erase(call.text("cqid"));
  Json reply = give(call, readGoods(goods)).asGains();
  reply.update(petitionState(call));
  return reply;
}

COMMAND(ty_zb_make) {
  const bool another = call.number("ref") == 1;
  Json reply = Json::object();
  // The first three refreshes of a day are free, and each later one costs 20 gold.
  if (another && figure(part(call.player, "workshop"), "refreshes") >= 3)
    reply = spend(call, {Good::money(20)}).asCosts();
  // Without a refresh the old offer stays, however often the page is opened; a new one is drawn
  // only if there is none, as after forging.
  if (another || !part(call.player, "workshop")["offer"].is_object()) drawOffer(call);

  Json& workshop = part(call.player, "workshop");
  if (another) add(workshop["refreshes"], 1);
  // The count of forged pieces ends a full day after the last forging, not at the change of date.
  if (elapsed(call) >= figure(workshop, "since") + DAY) workshop["forged"] = 0;
  reply.update({{"zb", workshop["offer"]},
                {"refnum", workshop["refreshes"]},
                {"_num", workshop["forged"]},
                {"lasttime", serverTime(call, workshop["since"])}});
  return reply;
}

COMMAND(ty_zb_makeok) {
  Json& workshop = part(call.player, "workshop");
  // A copy, because the offer is cleared below before the piece is handed over.
  const Json piece = workshop["offer"];
  require(piece.is_object() && piece.at("id") == call.number("id") && workshop["forged"] < 3);
  add(workshop["forged"], 1);
  workshop["since"] = elapsed(call);
  workshop["offer"] = 0;
  Json reply = spend(call, {Good::coin(20'000), Good::item(IRON, 50)}).asCosts();
  give(call, {Good::piece(piece)});
  reply["zb"] = piece;
  return reply;
}

COMMAND(ty_dsj) {
  // Opens at vip 5 with one free purchase a day, and each further level adds one.
  const int freeOnes = call.player.role.value("vip", 0) - 4;
  require(freeOnes > 0);
  Json reply = Json::object();
  if (call.text("index") != "open") {
    Json& bought = part(call.player, "merchant");
    const bool free = figure(bought, "free") < freeOnes;
    add(bought[free ? "free" : "paid"], 1);
    // The paid count already includes this purchase, so the prices run 20, 40, 60 and so on.
    if (!free) reply = spend(call, {Good::money(20 * figure(bought, "paid"))}).asCosts();
    const bool silver = call.numberIn("index", 1, 2) == 1;
    reply.update(give(call, {silver ? Good::coin(20'000) : Good::of("grain", 5000)})
                     .asGains({.prefix = "add"}));
  }
  const Json& bought = part(call.player, "merchant");
  reply.update({{"freenum", bought.at("free")}, {"num", bought.at("paid")}});
  return reply;
}

COMMAND(s_ty_lc_open) {
  // Brings the stock up to date before it is shown, as the other granary commands do before they
  // change it.
  const Json& granary = granaryNow(call, call.player);
  Json records = Json::array();
  for (const Json& aid : granary.at("aid"))
    records.push_back(joined(aid.at("name"), aid.at("kind"), serverTime(call, aid.at("time"))));
  return {{"granary", joined(granary.at("held"), capacityOf(granary))},
          {"sendi", records},
          {"curdate", call.now},
          {"lingquNum", granary.at("today")}};
}

COMMAND(s_ty_lc_get) {
  Json& granary = granaryNow(call, call.player);
  const int count = call.numberIn("count", 1, figure(granary, "held"));
  // Looks at what was taken earlier today, without the present amount.
  require(granary["today"] < 750'000);
  add(granary["held"], -count);
  add(granary["today"], count);
  return give(call, {Good::of("grain", count)}).asGains({.prefix = "add"});
}

COMMAND(s_ty_lc_up) {
  constexpr int COSTS[] = {200, 300, 400, 500, 600, 800, 1000, 1500};
  // The hours until now are credited under the old capacity, before the step is raised.
  Json& granary = granaryNow(call, call.player);
  const int step = figure(granary, "step");
  require(step < std::ssize(COSTS));
  granary["step"] = step + 1;
  const int capacity = capacityOf(granary);
  Json reply = spend(call, {Good::money(COSTS[step])}).asCosts();
  reply["maxnum"] = capacity;
  return reply;
}

COMMAND(s_ty_lc_send) {
  constexpr int AIDED_ALREADY = 7, FULL = 8;
  // Kind 1 needs vip 3 and kind 2 needs vip 6. Each is marked separately on the friendship, so one
  // friend can get both.
  const int kind = call.numberIn("t", 1, 2), amount = kind == 1 ? 20'000 : 30'000;
  const std::string flag = "yz" + std::to_string(kind);
  Json* friendship = findFriend(call.player, call.text("fid"));
  Player* other = call.world.changeRole(call.text("fid"));
  require(friendship && other && call.player.role.value("vip", 0) >= 3 * kind);
  require(friendship->value(flag, 0) == 0, AIDED_ALREADY);
  (*friendship)[flag] = 1;

  Json& granary = granaryNow(call, *other);
  // One free place is enough; grain beyond the capacity is lost, yet the helper below still gets
  // the full amount in silver.
  require(figure(granary, "held") < capacityOf(granary), FULL);
  fillGranary(granary, amount);
  const Json record{
      {"name", call.player.role.at("username")}, {"kind", kind}, {"time", elapsed(call)}};
  // The newest aid stands first.
  granary["aid"].insert(granary["aid"].begin(), record);

  Json reply = give(call, {Good::coin(amount)}).asGains({.prefix = "add"});
  reply.update({{"fid", call.text("fid")}, {"t", kind}});
  return reply;
}

// The forged pieces are left out, since their limit follows the time of the last forging.
NEW_DAY(nation_city) {
  part(call.player, "workshop")["refreshes"] = 0;
  part(call.player, "merchant") = {{"free", 0}, {"paid", 0}};
  part(call.player, "granary")["today"] = 0;
}

}  // namespace practice::nation_city
