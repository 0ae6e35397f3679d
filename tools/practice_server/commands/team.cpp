/*
 * Lets a player form a team of up to three with made-up roles and choose which mates and hires
 * stand in his four places. Teams live in one list in the world's state, where the first member
 * leads, while each role's own data carries what follows from it, such as zdcount and szsids. A
 * command therefore changes the list first and then calls regroup, which brings the roles
 * concerned into line through deploy. The loot rule at the end reads the same places, and the
 * team's age, to raise the spoils.
 */
#include <algorithm>
#include <utility>

#include "practice_server/feature.h"
#include "practice_server/fight/spoils.h"
#include "practice_server/rules/people.h"
#include "practice_server/rules/teams.h"

namespace practice::teams {
namespace {

// Places 0 and 1 are for mates, 2 and 3 for hires. A full team leaves a player two mates, so they
// fit.
constexpr std::size_t SEATS = 3, PLACES = 4, FIRST_HIRED_PLACE = 2, PROPOSED = 9;
constexpr int TEAM_LEVEL = 11, WIDEST_GAP = 10, HIGHEST_LEVEL = 5;

bool holds(const Json& ids, const Json& sid) {
  return std::ranges::count(ids, sid) > 0;
}

int levelGap(const Player& one, const Player& other) {
  return std::abs(one.role.at("level").get<int>() - other.role.at("level").get<int>());
}

// Refuses the command if the player has no team, so callers can use the result unchecked. It
// refers into the team list and dies when that team is erased.
Json& ownTeam(Call& call) {
  Json* team = teamOf(call.world, call.player);
  require(team != nullptr);
  return *team;
}

// Made-up roles whom the player could invite.
std::vector<const Player*> freeRoles(Call& call) {
  // The tests match what zd_add asks of the other role, so one proposed here is not refused there
  // on his own account. A player of level 25 gets levels 15 to 35, one of level 15 gets 11 to 25.
  std::vector<const Player*> found;
  for (const Player* other : call.world.roles())
    if (isMadeUp(*other) && other != &call.player && other->role.at("level") >= TEAM_LEVEL &&
        levelGap(*other, call.player) <= WIDEST_GAP && !teamOf(call.world, *other) &&
        !holds(call.player.kept.at("hired"), other->role.at("sid")))
      found.push_back(other);
  return found;
}

// Of the wanted places he keeps those that hold a mate or a hire of his, each of them once.
void deploy(World& world, Player& player, std::vector<int> wanted) {
  Json mates = Json::array();
  for (const Player* mate : teamMates(world, player)) mates.push_back(mate->role.at("sid"));
  std::vector<int> places(PLACES);
  // A short list is filled up with zeros and a long one cut, so the loop can index it freely.
  wanted.resize(PLACES);
  for (std::size_t place = 0; place < PLACES; ++place) {
    const Json& allowed = place < FIRST_HIRED_PLACE ? mates : player.kept.at("hired");
    // Ids are kept as text but placed as numbers, hence the conversion. With mate 7 and hire 9, a
    // wanted 7,7,9,0 becomes 7,0,9,0: the second 7 is already placed, and nobody moves up into the
    // gap.
    if (holds(allowed, std::to_string(wanted[place])) && !std::ranges::count(places, wanted[place]))
      places[place] = wanted[place];
  }
  player.role.update({{"szsids", listOf(places)}, {"szcount", PLACES}});
}

// Brings the game data of these roles into line with the teams as they are now.
void regroup(World& world, Json ids) {
  // The team list must already be changed, because teamOf decides here who still belongs to a
  // team. Each id must name an existing role, since the pointer is used unchecked.
  for (const Json& sid : ids) {
    Player& member = *world.changeRole(sid);
    const Json* team = teamOf(world, member);
    member.role["zdcount"] = team ? team->at("members").size() : 0;
    // Joining ends the search for a team. The seekers step relies on this, or it would place the
    // same player again.
    if (team) member.kept["team"]["seeking_since"] = 0;
    // Deploying the present places once more drops mates who are gone and leaves the others where
    // they stand.
    deploy(world, member, numbersOf(member.role.at("szsids")));
  }
}

Json& found(Call& call, const Player& leader) {
  Json& all = call.world.state("teams")["list"];
  // The team starts with its leader alone, so the caller has to add a second member and then
  // regroup. A later push to the list may move the teams and invalidate the returned reference.
  all.push_back({{"members", Json::array({leader.role.at("sid")})},
                 {"since", call.now},
                 {"board", Json::object()}});
  return all.back();
}

// A team ends when one member is left.
void dismiss(World& world, Json& team, const std::string& sid) {
  // The copy still names the one who goes, so regroup resets his data as well as that of those who
  // stay.
  const Json before = team["members"];
  Json& members = team["members"];
  members.erase(std::find(members.begin(), members.end(), Json(sid)));
  team["board"].erase(sid);
  Json& all = world.state("teams")["list"];
  // A team of two ends here, and `team` must not be used afterwards. If the leader leaves a team
  // of three, the next member moves to the front and leads.
  if (members.size() == 1) all.erase(std::find(all.begin(), all.end(), team));
  regroup(world, before);
}

Json threeLists(Call& call, const char* deploymentKey) {
  Json members = Json::array(), hired = Json::array();
  if (const Json* team = teamOf(call.world, call.player))
    for (const Json& sid : team->at("members")) {
      members.push_back(cardOf(*call.world.findRole(sid)));
      members.back().update({{"zid", team->at("members").front()}, {"addtime", team->at("since")}});
    }
  for (const Json& sid : call.player.kept.at("hired"))
    hired.push_back(cardOf(*call.world.findRole(sid)));
  // The places are checked anew before they are sent, so that no mate or hire who has gone is
  // still shown in them.
  deploy(call.world, call.player, numbersOf(call.player.role.at("szsids")));
  return {{"list", members}, {"list2", hired}, {deploymentKey, call.player.role.at("szsids")}};
}

// Whether none of his mates is stronger. It is looked up once for all the fights of a report, and a
// night has 1,800.
bool isStrongestNow(Call& call) {
  Json& mine = call.player.kept["team"];
  // The answer holds while call.now stays the same, so a change of power within that time goes
  // unnoticed. A mate of equal power is not stronger, so two members can both count as strongest.
  if (mine["compared_at"] == call.now) return mine["strongest"];
  const int own = power(call.player);
  const auto isStronger = [own](const Player* mate) { return power(*mate) > own; };
  mine["compared_at"] = call.now;
  mine["strongest"] = std::ranges::none_of(teamMates(call.world, call.player), isStronger);
  return mine["strongest"];
}

}  // namespace

AT_START(teams) {
  for (Json& team : world.state("teams")["list"]) {
    // An hours_old of 48 puts the founding two days before the world's start, and the loot rule
    // counts the team's days from there.
    team["since"] = world.start - team.at("hours_old").get<int>() * HOUR;
    regroup(world, team.at("members"));
  }
}

ORDER(disband, "      every team ends") {
  // The list is emptied before the first regroup, so teamOf finds nothing and each former member's
  // zdcount becomes 0.
  for (const Json& team : std::exchange(world.state("teams")["list"], Json::array()))
    regroup(world, team.at("members"));
}

COMMAND(zd_login) {
  ownTeam(call);
  return threeLists(call, "list3");
}

COMMAND(zd_showsz) {
  return threeLists(call, "list3");
}

COMMAND(zd_sz) {
  deploy(call.world, call.player, numbersOf(call.text("ids")));
  return {{"ids", call.player.role.at("szsids")}};
}

// Each request goes on where the one before it stopped.
COMMAND(zd_autolist) {
  const std::vector<const Player*> roles = freeRoles(call);
  Json& proposed = call.player.kept["team"]["proposed"];
  Json list = Json::array();
  // The smaller of the two numbers keeps a role from appearing twice in one list, and avoids a
  // division by zero when nobody is free. With 12 free roles the first request shows indexes 0 to
  // 8, the next 9 to 11 and then 0 to 5.
  while (list.size() < std::min(roles.size(), PROPOSED)) {
    Json card = cardOf(*roles[proposed.get<std::size_t>() % roles.size()]);
    card["zhanli"] = card.at("zdl");
    card.erase("zdl");
    list.push_back(card);
    add(proposed, 1);
  }
  return {{"list", list}};
}

COMMAND(zd_add) {
  const Player* other = call.world.findRole(call.text("otherid"));
  // The checks run from top to bottom, and the first that fails gives its number as the answer.
  require(other && other != &call.player, 1);
  Json* team = teamOf(call.world, call.player);
  require(!team || team->at("members").front() == call.player.role.at("sid"), 6);
  require(!team || team->at("members").size() < SEATS, 2);
  require(!teamOf(call.world, *other), 3);
  require(levelGap(*other, call.player) <= WIDEST_GAP, 4);
  require(other->role.at("level") >= TEAM_LEVEL, 7);
  require(isMadeUp(*other), 8);
  require(!holds(call.player.kept.at("hired"), other->role.at("sid")), 9);
  require(call.player.role.at("level") >= TEAM_LEVEL, 10);

  // Founding waits until all checks are passed, or a refusal would leave a team of one behind.
  if (!team) team = &found(call, call.player);
  (*team)["members"].push_back(other->role.at("sid"));
  regroup(call.world, team->at("members"));
  return threeLists(call, "szsids");
}

COMMAND(zd_kick) {
  Json& team = ownTeam(call);
  const std::string sid = call.text("otherid");
  const Json& own = call.player.role.at("sid");
  require(team["members"].front() == own && own != sid && holds(team["members"], sid));
  dismiss(call.world, team, sid);
  return {{"otherid", sid}, {"szsids", call.player.role.at("szsids")}};
}

COMMAND(zd_leave) {
  // The hires go first, so that the deploy within dismiss takes them out of his places too.
  call.player.kept["hired"].clear();
  dismiss(call.world, ownTeam(call), call.player.role.at("sid"));
  return {{"szsids", call.player.role.at("szsids")}};
}

COMMAND(zd_apply) {
  Json& since = call.player.kept["team"]["seeking_since"];
  require(!teamOf(call.world, call.player), 2);
  require(since == 0, 1);
  since = call.now;
  return Json::object();
}

// The player if he seeks a team, and some made-up roles who are online.
COMMAND(zd_applylist) {
  Json list = Json::array();
  if (call.player.kept["team"]["seeking_since"] != 0) list.push_back(cardOf(call.player));
  for (const Player* other : freeRoles(call))
    if (isOnline(*other) && list.size() < PROPOSED) list.push_back(cardOf(*other));
  return {{"list", list}};
}

// A minute after he began to seek, two made-up roles take him in.
BEFORE(any, seekers) {
  const std::int64_t since = call.player.kept["team"]["seeking_since"];
  if (since == 0 || call.now < since + MINUTE) return;
  const std::vector<const Player*> roles = freeRoles(call);
  // seeking_since stays as it is here, so a later call tries again.
  if (roles.size() < SEATS - 1) return;
  // The first made-up role founds the team and so leads it, while the player comes last.
  Json& members = found(call, *roles[0])["members"];
  members.push_back(roles[1]->role.at("sid"));
  members.push_back(call.player.role.at("sid"));
  regroup(call.world, members);
}

COMMAND(zd_showly) {
  Json list = Json::array();
  for (const auto& [sid, message] : ownTeam(call)["board"].items())
    list.push_back({{"sid", sid}, {"msg", message}});
  return {{"list", list}};
}

COMMAND(zd_liuyan) {
  require(!call.text("msg").empty());
  // The board is keyed by sid, so a new message replaces the member's older one.
  ownTeam(call)["board"][call.player.role.at("sid").get<std::string>()] = call.text("msg");
  return Json::object();
}

// What the team's rules promise for idle fights: more silver for each companion and for being the
// team's strongest, and book fragments, which come sooner in a team of a higher level.
LOOT(team) {
  constexpr int SHARE_PERCENT = 5, POINTS_FOR_A_FRAGMENT = 200;
  if (victory.foe != Foe::Troops) return;
  const std::vector<int> places = numbersOf(call.player.role.at("szsids"));
  std::int64_t shares =
      std::min<std::int64_t>(std::ssize(places) - std::ranges::count(places, 0), 2);
  if (shares == 0) return;

  if (const Json* team = teamOf(call.world, call.player)) {
    if (isStrongestNow(call)) ++shares;
    const std::int64_t days = (call.now - team->at("since").get<std::int64_t>()) / DAY;
    Json& points = call.player.kept["team"]["fragment_points"];
    // A team in its first day earns 1 point a fight and needs 200 fights for a fragment. From the
    // fifth full day on it earns 6 and needs 34, with the 4 points left over carried on.
    add(points, 1 + std::min<std::int64_t>(days, HIGHEST_LEVEL));
    if (points >= POINTS_FOR_A_FRAGMENT) {
      add(points, -POINTS_FOR_A_FRAGMENT);
      spoils.found.push_back(Good::item(BOOK_FRAGMENT));
    }
  }
  // Two companions and being strongest make 3 shares, so 1,000 silver becomes 1,150. The division
  // rounds down, and the silver must already be in the spoils when this runs.
  spoils.coins += spoils.coins * shares * SHARE_PERCENT / 100;
}

}  // namespace practice::teams
