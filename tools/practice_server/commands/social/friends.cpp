/*
 * Keeps friendships, the applications that lead to them, and what friends can do: write, send
 * gifts and hire each other. A friendship is a row in the lists of both players, and an
 * application is a row on both sides under one id, so changes have to be made in pairs. fd_add
 * files an application and fd_confirm answers it; made-up roles accept at once. The intimacy `hot`
 * starts at 1 for a new friendship, grows with each s_user_qiecuo between the two, and decides
 * which favours are open.
 */
#include "practice_server/rules/friends.h"

#include <algorithm>
#include <cstdlib>

#include "practice_server/feature.h"
#include "practice_server/rules/mail.h"
#include "practice_server/rules/people.h"

namespace practice::friends {
namespace {

// The numbers are kept in the applications and sent to the client, and fd_confirm accepts the
// range from ACCEPTED to REFUSED, so the order must stay.
enum Status { WAITING, ACCEPTED, REFUSED };
constexpr int MOST_FRIENDS = 15, LETTER_PRICE = 30'000, FRIENDS_GIFT = 21105;

// Each of the two has a row for an application: "id", the "other" role, "sent" or not, "status".
Json& applicationsOf(Player& player) {
  return player.kept["friends"]["applications"];
}

bool waitsForHim(const Json& application) {
  return application.at("sent") == false && application.at("status") == WAITING;
}

bool hasRoom(Player& player) {
  // `fdcount` is the number of places he has, not of friends; fd_max raises it.
  return friendsOf(player).size() < player.role["fdcount"].get<std::size_t>();
}

Player& otherRole(Call& call, const char* key, int ret) {
  // Refuses an unknown role and also the player himself, so no caller can make him his own friend
  // or correspondent.
  Player* other = call.world.changeRole(call.text(key));
  require(other && other != &call.player, ret);
  return *other;
}

void addFriend(Player& player, const Player& other, int intimacy) {
  friendsOf(player).push_back({{"sid", other.role.at("sid")}, {"hot", intimacy}});
  countDeed(player, "friends");
}

// Starts both sides at 1, which is already enough for fd_gy but not for the 3 that a gift needs.
void befriend(Player& one, Player& other) {
  addFriend(one, other, 1);
  addFriend(other, one, 1);
}

void forget(Player& player, const Json& sid) {
  std::erase_if(friendsOf(player).get_ref<Json::array_t&>(),
                [&sid](const Json& row) { return row.at("sid") == sid; });
}

Json rowOfFriend(const World& world, const Json& friendship) {
  Json row = cardOf(*world.findRole(friendship.at("sid")));
  row["hot"] = friendship.at("hot");
  return row;
}

}  // namespace

// The files name a friendship on one side only. Made-up roles don't begin with a new role's
// application, which they would never answer.
AT_START(friends) {
  for (const Player* each : world.roles()) {
    if (isMadeUp(*each)) applicationsOf(*world.changeRole(each->role.at("sid"))).clear();
    for (const Json& row : each->kept.at("friends").at("list")) {
      Player& other = *world.changeRole(row.at("sid"));
      // If A lists B at 4 and B doesn't list A, B gets a row for A at 4 as well. The check leaves
      // pairs alone that are already complete, including those completed earlier in this loop.
      if (!findFriend(other, each->role.at("sid"))) addFriend(other, *each, row.at("hot"));
    }
  }
}

NEW_DAY(friends) {
  // Opens the day's gifts again: fd_sendgift refuses whoever is in this list.
  call.player.kept["friends"]["gifted"].clear();
  for (Json& row : friendsOf(call.player)) row.update({{"yz1", 0}, {"yz2", 0}});
}

COMMAND(fd_list) {
  Json list = Json::array();
  for (const Json& friendship : friendsOf(call.player)) {
    Json row = rowOfFriend(call.world, friendship);
    if (call.number("t") == 1)
      row.update({{"yz1", friendship.value("yz1", 0)}, {"yz2", friendship.value("yz2", 0)}});
    list.push_back(std::move(row));
  }
  return {{"list", list},
          {"isapply", std::ranges::any_of(applicationsOf(call.player), waitsForHim) ? 1 : 0}};
}

// The twelve strangers nearest to his level, six at a time.
COMMAND(fd_online) {
  constexpr std::size_t BATCH = 6;
  std::vector<const Player*> strangers = call.world.roles();
  std::erase_if(strangers, [&call](const Player* each) {
    return each == &call.player || each->role.at("username") == "" ||
           findFriend(call.player, each->role.at("sid"));
  });
  const int level = call.player.role["level"];
  // The sort is stable, so strangers equally far in level keep their order and two calls in a row
  // split the same list.
  std::ranges::stable_sort(strangers, {}, [level](const Player* each) {
    return std::abs(each->role.at("level").get<int>() - level);
  });
  Json& batches = call.player.kept["friends"]["batches"];
  Json list = Json::array();
  // Even calls take places 0, 2, 4 to 10 and odd calls 1, 3, 5 to 11, so both batches are about
  // equally near to his level. With five strangers the batches have three and two.
  for (std::size_t n = batches.get<int>() % 2; n < std::min(2 * BATCH, strangers.size()); n += 2)
    list.push_back(cardOf(*strangers[n]));
  add(batches, 1);
  return {{"list", list}};
}

COMMAND(fd_appmsg) {
  Json list = Json::array();
  for (const Json& application : applicationsOf(call.player)) {
    const Json& other = call.world.findRole(application.at("other"))->role;
    const bool sent = application.at("sent");
    const Json& from = sent ? call.player.role : other;
    const Json& to = sent ? other : call.player.role;
    // Applications are stored oldest first; inserting each at the front turns the list round, so
    // the newest comes first.
    list.insert(list.begin(), Json{{"id", application.at("id")},
                                   {"fsid", core::toInteger(from.at("sid"))},
                                   {"fname", from.at("username")},
                                   {"tsid", core::toInteger(to.at("sid"))},
                                   {"tname", to.at("username")},
                                   {"status", application.at("status")},
                                   {"time", application.value("time", "")}});
  }
  return {{"list", list}};
}

COMMAND(fd_add) {
  Player& other = otherRole(call, "otherid", 3);
  const Json sid = other.role["sid"];
  require(!findFriend(call.player, sid), 7);
  // Received applications have an "other" too, so one that waits in either direction blocks a
  // second. One that was answered doesn't.
  for (const Json& earlier : applicationsOf(call.player))
    require(earlier.at("other") != sid || earlier.at("status") != WAITING, 4);
  require(hasRoom(call.player), 5);
  require(hasRoom(other), 6);

  // The counter belongs to the world and not to a player, because fd_confirm finds the other half
  // of an application by the same id.
  Json& lastId = call.world.state("friends")["last_application"];
  add(lastId, 1);
  Json application{{"id", lastId},
                   {"other", sid},
                   {"sent", true},
                   {"status", isMadeUp(other) ? ACCEPTED : WAITING},
                   {"time", dateOf(call.now)}};
  applicationsOf(call.player).push_back(application);
  // The sender's copy is already filed, so the same object can be turned round for the receiver:
  // his "other" is the sender, and "sent" is false.
  application.update({{"other", call.player.role["sid"]}, {"sent", false}});
  applicationsOf(other).push_back(application);
  if (isMadeUp(other)) befriend(call.player, other);
  return {};
}

COMMAND(fd_confirm) {
  const int status = call.numberIn("status", ACCEPTED, REFUSED);
  Player& other = otherRole(call, "otherid", 1);
  Json& application = needRow(applicationsOf(call.player), call.number("id"));
  // Only the receiver can answer, only once, and only if `otherid` is the role that really
  // applied.
  require(waitsForHim(application) && application["other"] == other.role["sid"]);
  application["status"] = status;
  // The sender's half gets the answer too, or his list would show it as waiting and fd_add would
  // go on refusing him. A half that isn't found is passed over.
  if (Json* his = findRow(applicationsOf(other), call.number("id"))) (*his)["status"] = status;
  if (status == REFUSED) return {};

  // Room was checked when the application was made, but both lists may have filled while it
  // waited.
  require(hasRoom(call.player), 4);
  require(hasRoom(other), 5);
  require(!findFriend(call.player, other.role["sid"]), 6);
  befriend(call.player, other);
  // `befriend` appends, so the last row is the new friend.
  return {{"list", rowOfFriend(call.world, friendsOf(call.player).back())}};
}

COMMAND(fd_del) {
  Player& other = otherRole(call, "fid", 1);
  require(findFriend(call.player, call.text("fid")));
  // Both sides go together; s_user_qiecuo relies on the other's row being there whenever one's own
  // is.
  forget(call.player, other.role["sid"]);
  forget(other, call.player.role["sid"]);
  return {{"sid", other.role["sid"]}};
}

COMMAND(fd_max) {
  const int places = call.player.role["fdcount"];
  require(places < MOST_FRIENDS);
  // The sixth place is free, as 100 * (5 - 5) is 0; the seventh costs 100 and the fifteenth, the
  // last, 900. The formula expects at least 5 places.
  Json reply = spend(call, {Good::money(100 * (places - 5))}, 2).asCosts();
  reply["fdc"] = call.player.role["fdcount"] = places + 1;
  return reply;
}

COMMAND(fd_msg) {
  Player& other = otherRole(call, "otherid", 1);
  require(!call.text("msg").empty());
  const auto letter = [](const Player& from, std::string words) {
    return Mail{
        from.role.at("username").get<std::string>() + "的来信", std::move(words), {}, &from};
  };
  postMail(other, call.now, letter(call.player, call.text("msg")));
  // Made-up roles answer at once with a set letter, so the writer gets mail back within the same
  // command.
  if (isMadeUp(other))
    postMail(call.player, call.now, letter(other, "来信已悉，见字如面。他日相逢，当与君痛饮。"));
  return spend(call, {Good::coin(LETTER_PRICE)}, 2).asCosts();
}

COMMAND(fd_sendgift) {
  Player& other = otherRole(call, "otherid", 2);
  const Json* friendship = findFriend(call.player, call.text("otherid"));
  require(friendship, 2);
  // Needs an intimacy of 3, which is two s_user_qiecuo after befriending, and a `vip` of at least
  // 1.
  require(friendship->at("hot") >= 3 && call.player.role["vip"] >= 1, 3);
  Json& gifted = call.player.kept["friends"]["gifted"];
  require(std::ranges::count(gifted, other.role["sid"]) == 0, 4);
  gifted.push_back(other.role["sid"]);
  // The gift travels by mail and the sender pays nothing; the limit is one for each friend a day.
  postMail(other, call.now,
           {"好友赠礼", "区区薄礼，聊表寸心。", {Good::item(FRIENDS_GIFT)}, &call.player});
  return {{"items", FRIENDS_GIFT}};
}

COMMAND(fd_gy) {
  const Json* friendship = findFriend(call.player, call.text("fid"));
  require(friendship && friendship->at("hot") >= 1, 2);
  return hire(call, call.text("fid"), 1);
}

AFTER(s_user_qiecuo, intimacy) {
  Json* friendship = findFriend(call.player, call.text("qcid"));
  if (!friendship) return;
  add((*friendship)["hot"], 1);
  // Found without a check, which holds because friendships are added and removed on both sides at
  // once.
  Json& his = *findFriend(*call.world.changeRole(call.text("qcid")), call.player.role["sid"]);
  add(his["hot"], 1);
}

}  // namespace practice::friends
