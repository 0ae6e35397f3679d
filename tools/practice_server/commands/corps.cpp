// The corps of three, their prestige shop and their tournament.

#include <algorithm>

#include "core/formatting.h"
#include "practice_server/feature.h"
#include "practice_server/fight/fighters.h"
#include "practice_server/rules/mail.h"
#include "practice_server/rules/people.h"

namespace practice::corps {
namespace {

constexpr std::size_t SEATS = 3;
// The states of a letter's "astatus". The last two are also the client's "t" when it answers one.
constexpr int WAITING = 0, AGREED = 1, REFUSED = 2;
constexpr int FOUNDING_PRICE = 800, SIGN_UP_FEE = 100'000, PRIZE = 300, POINTS_A_DAY = 9;
constexpr int MATCHES = 4, BYE = 3;  // the last match of a day finds no opponent
constexpr int SERVER = 21;
constexpr std::int64_t THINKING_TIME = 30;  // seconds, until a made-up role answers

struct PrestigeOffer {
  int price, item, count;
};
// An offer's id is its place here, counted from 1, both in the list sent out and in the purchase,
// so a change of order changes the ids.
constexpr PrestigeOffer PRESTIGE_OFFERS[] = {{20, 21138, 5}, {180, 21138, 50}, {60, 20012, 1},
                                             {60, 20013, 1}, {40, 21125, 1},   {90, 21124, 1},
                                             {50, 21120, 5}, {80, 21128, 2},   {30, 21127, 1}};

std::string idOf(const Player& player) {
  return player.role.at("sid");
}

const Player& roleOf(const World& world, const Json& sid) {
  const Player* player = world.findRole(sid);
  // refuse must not return, since the pointer is used right after it.
  if (!player) refuse(1);
  return *player;
}

std::string nameOf(const World& world, const Json& sid) {
  return roleOf(world, sid).role.at("username");
}

std::string namesOf(const World& world, const Json& sids) {
  std::string names;
  for (const Json& sid : sids) names += (names.empty() ? "" : "、") + nameOf(world, sid);
  return names;
}

bool holds(const Json& sids, const Json& sid) {
  return std::find(sids.begin(), sids.end(), sid) != sids.end();
}

void drop(Json& sids, const Json& sid) {
  sids.erase(std::remove(sids.begin(), sids.end(), sid), sids.end());
}

Json& allCorps(World& world) {
  return world.state("corps")["all"];
}

// The first match is enough, as admit and s_corps_cre let nobody into a second corps. The pointer
// leads into the "all" array, so it must not be used after a corps has been added or removed.
Json* corpsOf(World& world, const Json& sid) {
  for (Json& corps : allCorps(world))
    if (holds(corps["members"], sid)) return &corps;
  return nullptr;
}

Json& ownCorps(Call& call) {
  Json* corps = corpsOf(call.world, idOf(call.player));
  if (!corps) refuse(1);
  return *corps;
}

// Like ownCorps, but refuses with ret anyone who isn't the first member, that is the captain.
Json& ledCorps(Call& call, int ret = 1) {
  Json& corps = ownCorps(call);
  require(corps["members"][0] == idOf(call.player), ret);
  return corps;
}

// Corps and letters share this one counter, so no two of them have the same id.
std::int64_t nextId(World& world) {
  Json& last = world.state("corps")["last_id"];
  add(last, 1);
  return last;
}

void note(Json& corps, std::int64_t time, const std::string& name, const std::string& deed) {
  const std::string msg =
      "[font color='#8e2016' font]" + core::escapeMarkup(name) + "[/font]" + deed;
  corps["chronicle"].insert(corps["chronicle"].begin(), Json{{"ctime", time}, {"msg", msg}});
}

// The captain is the first member. "enrolled" are those signed up for the coming match day, and
// "lineup" those who fight on "wardate".
Json& found(World& world, const std::string& name, const Json& members, std::int64_t time) {
  Json corps{{"id", nextId(world)}, {"cname", name}, {"members", members},
             {"points", 0},         {"wardate", 0},  {"disbanded_on", 0}};
  for (const char* list :
       {"chronicle", "applications", "invitations", "history", "enrolled", "lineup"})
    corps[list] = Json::array();
  note(corps, time, nameOf(world, members[0]), "竖起大旗，创建了战队。");
  allCorps(world).push_back(corps);
  // The stored element, not the local copy, so that what callers change in it lasts. Adding a
  // corps can move the others, so references taken before are no longer valid.
  return allCorps(world).back();
}

void addLetter(World& world, Json& letters, const Json& sid, std::int64_t time) {
  letters.push_back({{"id", nextId(world)}, {"sid", sid}, {"sendt", time}, {"astatus", WAITING}});
}

// Only unanswered letters count, so someone who was refused may apply or be invited again.
bool waits(const Json& letters, const Json& sid) {
  return std::any_of(letters.begin(), letters.end(), [&](const Json& letter) {
    return letter.at("sid") == sid && letter.at("astatus") == WAITING;
  });
}

void attractApplicants(World& world, Json& corps, std::int64_t time) {
  // Goes down from the last of the people there at the start, passing over those in a corps, until
  // four applications lie there or nobody is left.
  for (int number = PEOPLE_AT_START - 1; number >= 0 && corps["applications"].size() < 4; --number)
    if (const Json sid = std::to_string(FIRST_PERSON_ID + number); !corpsOf(world, sid))
      addLetter(world, corps["applications"], sid, time);
}

// The one way into an existing corps. It changes nothing and returns false if the corps is full or
// the role has joined one since his letter was written; of several letters, the first to be
// accepted wins.
bool admit(World& world, Json& corps, const Json& sid, std::int64_t time) {
  if (corps["members"].size() >= SEATS || corpsOf(world, sid)) return false;
  corps["members"].push_back(sid);
  note(corps, time, nameOf(world, sid), "加入了战队，从此同进同退。");
  return true;
}

void dismiss(Call& call, Json& corps, const Json& sid, const std::string& deed) {
  // The captain can neither leave nor be sent away. He has to hand over the lead first or disband
  // the corps, so a corps always has a captain.
  require(holds(corps["members"], sid) && corps["members"][0] != sid, 1);
  drop(corps["members"], sid);
  // Whoever goes loses his prize for the coming match day, but his name stays in "lineup" and so
  // in the day's record.
  drop(corps["enrolled"], sid);
  note(corps, call.now, nameOf(call.world, sid), deed);
}

// 13:00 in China is 05:00 UTC, and the day is cut at midnight UTC. At 14:00 in China the result is
// tomorrow; at 02:00 the UTC day is still the one before, so adding a day gives 13:00 of the same
// Chinese date. At 13:00 sharp it is tomorrow's.
std::int64_t nextMatchDay(std::int64_t now) {  // the time of its first match, 13:00 in China
  const std::int64_t today = now / DAY * DAY + 5 * HOUR;
  return now < today ? today : today + DAY;
}

// The result is fixed: nine points for each day, whoever fought. It relies on "lineup" and
// "wardate" being set, and puts the newest entry first.
void recordMatchDay(const World& world, Json& corps) {
  const std::string names = namesOf(world, corps["lineup"]);
  add(corps["points"], POINTS_A_DAY);
  corps["history"].insert(
      corps["history"].begin(),
      Json::array(
          {names, "0", names + "登台比武，三场战罢，一场轮空，共得九分。", corps["wardate"]}));
  note(corps, corps["wardate"], names, "登台比武，为战队扬名。");
}

void answerAsMadeUpRoles(Call& call, Json& corps) {
  for (const std::string kind : {"applications", "invitations"})
    for (Json& letter : corps[kind]) {
      // An application is decided by the captain, an invitation by the one invited. Only made-up
      // deciders answer here; a real player's letter waits until he answers it himself.
      const Json decider = kind == "applications" ? corps["members"][0] : letter["sid"];
      if (letter["astatus"] == WAITING && letter["sendt"] <= call.now - THINKING_TIME &&
          isMadeUp(roleOf(call.world, decider)))
        letter["astatus"] = admit(call.world, corps, letter["sid"], call.now) ? AGREED : REFUSED;
    }
}

// Does what has fallen due since the last look. Disbanded corps go first, so they neither answer
// letters nor get a match day recorded.
void passTime(Call& call) {
  Json& all = allCorps(call.world);
  const auto disbanded = [&](const Json& corps) {
    return corps.at("disbanded_on") != 0 && corps.at("disbanded_on") <= dayOf(call.now);
  };
  all.erase(std::remove_if(all.begin(), all.end(), disbanded), all.end());

  for (Json& corps : all) {
    answerAsMadeUpRoles(call, corps);
    // A day is settled once its last match has begun, three hours after "wardate", so from 16:00
    // in China.
    if (corps["enrolled"].empty() || corps["wardate"] > call.now - BYE * HOUR) continue;
    recordMatchDay(call.world, corps);
    for (const Json& sid : corps["enrolled"])
      postMail(*call.world.changeRole(sid), call.now,
               {"比武大会",
                "今日比武已毕，奉上威望，可在演武堂兑换物品。",
                {Good::of("pespect", PRIZE)}});
    // Keeps the day from being settled twice. "lineup" and "wardate" stay, since the matches'
    // states and replays are read from them.
    corps["enrolled"] = Json::array();
  }
}

Json overview(Call& call) {
  const Json sid = idOf(call.player);
  // "lst" tells the client which of two screens to show: 2 for his own corps with its chronicle, 1
  // for the list of corps he can apply to.
  if (const Json* own = corpsOf(call.world, sid))
    return {{"lst", 2},
            {"cid", own->at("id")},
            {"memnum", own->at("members").size()},
            {"list", own->at("chronicle")}};
  Json list = Json::array();
  for (const Json& corps : allCorps(call.world))
    list.push_back({{"id", corps.at("id")},
                    {"cname", corps.at("cname")},
                    {"capname", nameOf(call.world, corps.at("members")[0])},
                    {"memnum", corps.at("members").size()},
                    {"isapply", waits(corps.at("applications"), sid) ? 1 : 0}});
  return {{"lst", 1}, {"list", list}};
}

Json memberRows(Call& call, const Json& corps) {
  Json rows = Json::array();
  for (const Json& sid : corps.at("members")) {
    const Player& member = roleOf(call.world, sid);
    Json row = cardOf(member);
    row["zhanli"] = power(member);
    // No rows yet means that this is the first member, the captain.
    row["pos"] = rows.empty() ? 1 : 0;
    // Someone offline is shown as last seen an hour ago, whatever the truth.
    row["online"] = isOnline(member) ? call.now : call.now - HOUR;
    rows.push_back(row);
  }
  return rows;
}

Json management(Call& call, const Json& corps) {
  const Player& captain = roleOf(call.world, corps.at("members")[0]);
  // Compares addresses, so it relies on the world finding the very object that the call holds.
  const bool leads = &captain == &call.player;
  return {{"headinfo",
           {{"cname", corps.at("cname")},
            {"capname", captain.role.at("username")},
            {"caphead", captain.role.at("headurl")}}},
          {"list", memberRows(call, corps)},
          {"iscap", leads ? 1 : 0},
          {"isdis", corps.at("disbanded_on") != 0 ? 1 : 0},
          {"isaly", leads && findRow(corps.at("applications"), WAITING, "astatus") ? 1 : 0}};
}

std::string answerOf(const Json& letter) {
  if (letter.at("astatus") == WAITING) return "";
  return letter.at("astatus") == AGREED ? "（已同意）" : "（已拒绝）";
}

// The letter is taken by value: the text and the corps id are added for the client only and don't
// get into the stored one.
Json applicationRow(const World& world, const Json& corps, Json letter) {
  letter["msg"] = nameOf(world, letter["sid"]) + "慕名而来，申请加入战队。" + answerOf(letter);
  letter["cid"] = corps.at("id");
  return letter;
}

Json invitationRow(const Json& corps, Json letter) {
  letter["msg"] =
      "战队【" + joined(corps.at("cname")) + "】邀你入队，共赴比武大会。" + answerOf(letter);
  letter["cid"] = corps.at("id");
  return letter;
}

// Copies, sorted by points from high to low. The sort is stable, so corps with equal points keep
// the order in which they were founded.
std::vector<Json> standings(World& world) {
  std::vector<Json> ranked(allCorps(world).begin(), allCorps(world).end());
  std::ranges::stable_sort(ranked, std::greater<>(),
                           [](const Json& corps) { return corps.at("points").get<int>(); });
  return ranked;
}

// "0" means never signed up, "1" still to come, "3" fought and "4" the bye. The matches start an
// hour apart from "wardate" on, so at 14:30 in China the four states are 3,3,1,1.
std::string stateOfMatch(const Call& call, const Json& corps, int match) {
  if (corps.at("lineup").empty()) return "0";
  if (corps.at("wardate") > call.now - match * HOUR) return "1";
  return match == BYE ? "4" : "3";
}

Json signUpOf(const Call& call, const Json& corps) {
  std::string status;
  for (int match = 0; match < MATCHES; ++match)
    append(status, ',', stateOfMatch(call, corps, match));
  return {{"isbm", holds(corps.at("enrolled"), idOf(call.player)) ? 1 : 0}, {"status", status}};
}

// True from the first match until passTime settles the day and empties "enrolled".
bool matchesAreOn(const Call& call, const Json& corps) {
  return !corps.at("enrolled").empty() && corps.at("wardate") <= call.now;
}

}  // namespace

AT_START(corps) {
  // A copy, because found writes to the same state while the loop runs.
  const Json seeds = world.state("corps").at("seeds");
  for (const Json& seed : seeds) {
    Json& corps = found(world, seed.at("cname"), seed.at("members"), world.start - 30 * DAY);
    corps["points"] = seed.at("points");
    for (const Json& sid : seed.value("invites", Json::array()))
      addLetter(world, corps["invitations"], sid, world.start - HOUR);
  }
  // The seeds must put the veteran into a corps, or there would be nothing to point to.
  Json& veterans = *corpsOf(world, idOf(world.player("veteran")));
  attractApplicants(world, veterans, world.start - 2 * HOUR);
  veterans["lineup"] = veterans["members"];
  // Ten past match days, oldest first because each record goes to the front; they add 90 points to
  // the seed's. The last "wardate" is over a day ago, so its three fights can be replayed at once.
  for (int daysAgo = 11; daysAgo >= 2; --daysAgo) {
    veterans["wardate"] = nextMatchDay(world.start) - daysAgo * DAY;
    recordMatchDay(world, veterans);
  }
}

// Time catches up with the corps when the player enters the game, so that his prize lies in the
// mail, and whenever he comes to look at one.
BEFORE(getGameData, corps) {
  passTime(call);
}
BEFORE(s_lobby_open, corps) {
  passTime(call);
}
BEFORE(s_corps_open, corps) {
  passTime(call);
}
BEFORE(s_corps_admin, corps) {
  passTime(call);
}
BEFORE(s_biwu_open, corps) {
  passTime(call);
}

AFTER(s_lobby_open, corps) {
  const Json* own = corpsOf(call.world, idOf(call.player));
  reply["cid"] = own ? joined(own->at("id")) : "0";
}

COMMAND(s_corps_open) {
  return overview(call);
}

COMMAND(s_corps_cre) {
  const std::string name = call.text("cname");
  require(!name.empty() && !corpsOf(call.world, idOf(call.player)), 1);
  // Names are unique among the corps that exist, including those about to disband.
  for (const Json& corps : allCorps(call.world)) require(corps.at("cname") != name, 4);
  Json reply = spend(call, {Good::money(FOUNDING_PRICE)}, 2).asCosts();
  Json& corps = found(call.world, name, Json::array({idOf(call.player)}), call.now);
  attractApplicants(call.world, corps, call.now);
  reply["cid"] = joined(corps.at("id"));
  reply["openif"] = overview(call);
  return reply;
}

COMMAND(s_corps_admin) {
  const Json& corps = ownCorps(call);
  require(corps.at("id") == call.number("cid"), 1);
  return management(call, corps);
}

COMMAND(s_corps_dis) {
  // Only sets the day. The corps goes on until passTime removes it on the next day or later, and
  // management reports it as "isdis" until then.
  ledCorps(call, 15)["disbanded_on"] = dayOf(call.now) + 1;
  return Json::object();
}

COMMAND(s_corps_exit) {
  dismiss(call, ownCorps(call), idOf(call.player), "退出了战队。");
  return {{"openif", overview(call)}};
}

COMMAND(s_corps_kick) {
  Json& corps = ledCorps(call);
  dismiss(call, corps, call.text("ksid"), "被队长请离了战队。");
  return {{"list", memberRows(call, corps)}};
}

COMMAND(s_corps_zhuanrang) {
  Json& corps = ledCorps(call);
  Json& members = corps["members"];
  const auto heir = std::find(members.begin(), members.end(), Json(call.text("bzrsid")));
  require(heir != members.end(), 1);
  // The old captain takes the heir's seat. From here on members[0] is the heir, whose name the
  // note needs, and the reply no longer shows the caller as captain.
  std::iter_swap(members.begin(), heir);
  note(corps, call.now, nameOf(call.world, members[0]), "接过令旗，成为队长。");
  return management(call, corps);
}

COMMAND(s_corps_aly) {
  const Json sid = idOf(call.player);
  require(!corpsOf(call.world, sid), 1);
  Json& applications = needRow(allCorps(call.world), call.number("cid"))["applications"];
  // Applying again while the first letter waits adds no second one, but gets the same reply.
  if (!waits(applications, sid)) addLetter(call.world, applications, sid, call.now);
  return {{"cid", call.number("cid")}, {"astatus", 1}};
}

COMMAND(s_corps_aly_open) {
  const Json& corps = ledCorps(call);
  Json list = Json::array();
  // Answered letters stay in the list, with the answer added to their text.
  for (const Json& letter : corps.at("applications"))
    list.push_back(applicationRow(call.world, corps, letter));
  return {{"list", list}};
}

COMMAND(s_corps_aly_pro) {
  Json& corps = ledCorps(call);
  Json& letter = needRow(corps["applications"], call.number("id"));
  require(letter["astatus"] == WAITING, 1);
  Json reply{{"t", call.numberIn("t", AGREED, REFUSED)}};
  if (reply["t"] == REFUSED) {
    note(corps, call.now, nameOf(call.world, letter["sid"]), "的申请被队长婉拒。");
  } else {
    reply["lst"] = corps["members"].size();
    // A full corps isn't refused: "lst" tells the client that all seats are taken, and the letter
    // goes on waiting.
    if (corps["members"].size() >= SEATS) return reply;
    // As the corps has a free seat here, this fails only if the applicant has joined another one.
    require(admit(call.world, corps, letter["sid"], call.now), 5);
  }
  letter["astatus"] = reply["t"];
  reply["msg"] = applicationRow(call.world, corps, letter)["msg"];
  reply["list"] = memberRows(call, corps);
  return reply;
}

COMMAND(s_corps_invfriend) {
  // Any member may invite, not just the captain.
  Json& corps = ownCorps(call);
  const Json sid = idOf(roleOf(call.world, call.text("fid")));
  require(!corpsOf(call.world, sid), 5);
  require(corps["members"].size() < SEATS, 10);
  if (!waits(corps["invitations"], sid)) addLetter(call.world, corps["invitations"], sid, call.now);
  return Json::object();
}

COMMAND(s_corps_inv) {
  Json list = Json::array();
  for (const Json& corps : allCorps(call.world))
    for (const Json& letter : corps.at("invitations"))
      if (letter.at("sid") == idOf(call.player)) list.push_back(invitationRow(corps, letter));
  return {{"ls", list}};
}

COMMAND(s_corps_invis) {
  Json& corps = needRow(allCorps(call.world), call.number("cid"));
  Json& letter = needRow(corps["invitations"], call.number("id"));
  require(letter["sid"] == idOf(call.player) && letter["astatus"] == WAITING, 1);
  // Set before the text is made, so that it already includes the answer.
  letter["astatus"] = call.numberIn("t", AGREED, REFUSED);
  Json reply{{"t", letter["astatus"]}, {"msg", invitationRow(corps, letter)["msg"]}};
  if (letter["astatus"] == REFUSED) return reply;
  require(admit(call.world, corps, letter["sid"], call.now), 9);
  reply["openif"] = overview(call);
  return reply;
}

COMMAND(s_corps_hismsg) {
  const Json* own = corpsOf(call.world, idOf(call.player));
  return own ? Json{{"ls", own->at("history")}} : Json::object();
}

COMMAND(s_pespect_open) {
  std::string items;
  int id = 0;
  for (const PrestigeOffer& offer : PRESTIGE_OFFERS)
    append(items, '|', joined(++id, offer.price, "pack", offer.item, offer.count));
  return {{"items", items}};
}

COMMAND(s_pespect_coupon) {
  // numberIn keeps the id between 1 and the number of offers, so the index stays within the array.
  const PrestigeOffer& offer =
      PRESTIGE_OFFERS[call.numberIn("id", 1, std::size(PRESTIGE_OFFERS)) - 1];
  Json reply = spend(call, {Good::of("pespect", offer.price)}).asCosts();
  reply.update(give(call, {Good::item(offer.item, offer.count)}).asGains({.items = "additems"}));
  return reply;
}

COMMAND(s_biwu_open) {
  constexpr std::size_t LEADERS = 5;
  Json leaders = Json::array();
  for (const Json& corps : standings(call.world)) {
    if (leaders.size() == LEADERS) break;
    Json members = Json::array();
    for (const Json& sid : corps.at("members"))
      members.push_back(
          Json::array({nameOf(call.world, sid), roleOf(call.world, sid).role.at("headurl")}));
    leaders.push_back({{"pm", leaders.size() + 1},
                       {"sid", SERVER},
                       {"corname", corps.at("cname")},
                       {"member", members}});
  }

  // Anyone without a corps is refused here, so he doesn't get to see the leaders either.
  const Json& own = ownCorps(call);
  Json reply = signUpOf(call, own);
  // "wardate" is the next match day for a corps that has never signed up; otherwise it is the day
  // last signed up for, even if that is over.
  reply.update(
      {{"cid", joined(own.at("id"))},
       {"isend", matchesAreOn(call, own) ? 1 : 0},
       {"integral", own.at("points")},
       {"stage", 0},
       {"bmnum", own.at("enrolled").size()},
       {"bmnames", namesOf(call.world, own.at("enrolled"))},
       {"wardate", own.at("lineup").empty() ? Json(nextMatchDay(call.now)) : own.at("wardate")},
       {"rankif", leaders}});
  return reply;
}

COMMAND(s_biwu_enrol) {
  Json& own = ownCorps(call);
  require(own["id"] == call.number("cid") && !holds(own["enrolled"], idOf(call.player)), 1);
  // During the matches nobody may sign up, as that would replace the lineup that is fighting. It
  // is possible again once the day is settled.
  require(!matchesAreOn(call, own), 3);
  Json reply = spend(call, {Good::coin(SIGN_UP_FEE)}, 2).asCosts();
  // Only the caller pays. The other real members have to enrol themselves, each for his own fee.
  for (const Json& sid : own["members"])  // made-up members follow his example
    if (!holds(own["enrolled"], sid) &&
        (sid == idOf(call.player) || isMadeUp(roleOf(call.world, sid))))
      own["enrolled"].push_back(sid);
  // From now on the previous day's replays are gone, since stateOfMatch looks at the new date.
  own["lineup"] = own["enrolled"];
  own["wardate"] = nextMatchDay(call.now);
  reply.update(signUpOf(call, own));
  reply["names"] = namesOf(call.world, own["enrolled"]);
  return reply;
}

// Later stages list fewer corps, with the same points.
COMMAND(s_biwu_rank) {
  constexpr std::size_t PLACES[] = {30, 16, 8};
  const int stage = call.numberIn("t", 0, 2);
  Json reply{{"t", stage}, {"ls", Json::array()}};
  // Goes through all the corps even when the list is full, to find the player's own; beyond the
  // last place it gets the rank 0. Without a corps there is no "myinfo".
  for (const Json& corps : standings(call.world)) {
    const bool listed = reply["ls"].size() < PLACES[stage];
    const Json row{{"jfrank", listed ? reply["ls"].size() + 1 : 0},
                   {"cname", corps.at("cname")},
                   {"serverid", SERVER},
                   {"integ", corps.at("points")}};
    if (listed) reply["ls"].push_back(row);
    if (holds(corps.at("members"), idOf(call.player))) reply["myinfo"] = row;
  }
  return reply;
}

COMMAND(s_biwu_seevid) {
  const Json own = ownCorps(call);
  const int match = call.numberIn("step", 0, MATCHES - 1);
  // Lets through only matches that have begun, and not the bye, whose state is "4".
  require(stateOfMatch(call, own, match) == "3", 1);
  std::vector<Json> rivals = standings(call.world);
  // Compares whole values, since standings returns copies; the unique id makes sure that no other
  // corps is taken out.
  std::erase(rivals, own);
  // Match 0 is against the best of the other corps, match 1 against the second and so on, by the
  // points as they stand now. There must be more other corps than the match's number, or at()
  // throws.
  const Json& rival = rivals.at(match);

  const auto sideOf = [&](const Json& sids, const char* side) {
    Side fighters;
    for (const Json& sid : sids)
      fighters.push_back(peerOf(call.player, sid, nameOf(call.world, sid),
                                core::toInteger(roleOf(call.world, sid).role.at("headurl")), side));
    return fighters;
  };
  // Our side is the lineup of that day, the other one the rival's present members.
  Side ours = sideOf(own.at("lineup"), "self"), theirs = sideOf(rival.at("members"), "other");
  // Seeded by day and match, so each match has chances of its own that are the same at every
  // viewing.
  Chance sameEachTime(own.at("wardate").get<std::uint32_t>() + match);
  Json record = fight(ours, theirs, sameEachTime).record;
  record.update({{"selfServer", SERVER},
                 {"selfName", own.at("cname")},
                 {"otherServer", SERVER},
                 {"otherName", rival.at("cname")}});
  return record;
}

}  // namespace practice::corps
