/*
 * Lists, opens and deletes the mail in a player's box, and fills boxes through gift codes and an
 * operator's order. A mail's goods lie in it as text in `itemInfo` until it is opened; its
 * `status` then goes from 0 to 1, and that alone marks the goods as taken. The hooks tell the
 * client about new and unopened mail along with other replies.
 */
#include <algorithm>
#include <utility>

#include "practice_server/feature.h"
#include "practice_server/rules/mail.h"

namespace practice::mailbox {
namespace {

constexpr std::pair<const char*, const char*> GIFT_CODES[] = {
    {"MORVANE", "money,0,100|coin,0,50000"},
    {"TAOYUAN", "pack,21104,3|gem,20016,2"},
    {"VIP888", "pack,21124,1|pack,21122,1"}};

Json::array_t& boxOf(Player& player) {
  return player.kept["mail"]["box"].get_ref<Json::array_t&>();
}

bool holdsGoods(const Json& mail) {
  return mail.at("status") == 0 && mail.at("itemInfo") != "";
}

// The goods are read before the status is set, because `holdsGoods` looks at the status. A second
// call on the same mail yields nothing.
Goods emptyOut(Json& mail) {
  const Goods goods = holdsGoods(mail) ? readGoods(mail["itemInfo"]) : Goods();
  mail["status"] = 1;
  return goods;
}

}  // namespace

AFTER(any, newMail) {
  Json& untold = call.player.kept["mail"]["untold"];
  // Reads the flag and clears it in one step, so each arrival is announced in one reply only.
  if (std::exchange(untold, false) == true) reply["isemail"] = 1;
}

AFTER(getGameData, mail) {
  const auto isUnclaimed = [](const Json& mail) { return mail.at("status") == 0; };
  reply["isnew"] = std::ranges::any_of(boxOf(call.player), isUnclaimed) ? 1 : 0;
}

// A mail of the players' files has no time, but the `days` by which it is older than the server.
COMMAND(getGiftList) {
  Json gifts = Json::array();
  // Each mail is copied, so the times worked out for the client don't get into the box. With
  // `days` at 3 the mail is dated three days before the server's start.
  for (Json mail : boxOf(call.player)) {
    if (mail.contains("days")) mail["sendtime"] = call.world.start - mail["days"].get<int>() * DAY;
    mail.erase("days");
    mail["senddate"] = dateOf(mail["sendtime"]);
    gifts.push_back(std::move(mail));
  }
  return {{"gifts", gifts}};
}

COMMAND(opengift) {
  Json& mail = needRow(call.player.kept["mail"]["box"], call.number("id"), 2);
  require(mail["status"] == 0, 2);
  const int room = roomInBag(call.player);
  Json reply = give(call, emptyOut(mail)).asGains();
  // With room for 2, three pieces of gear leave -1, which is below 0 and refused. A bag already at
  // -1 stays at -1 with a mail of coins, and that passes.
  require(roomInBag(call.player) >= std::min(room, 0));  // a mail without gear always opens
  reply.update({{"id", call.number("id")}, {"status", 1}});
  return reply;
}

COMMAND(opengiftall) {
  Goods all;
  for (Json& mail : boxOf(call.player)) std::ranges::move(emptyOut(mail), std::back_inserter(all));
  return give(call, all).asGains();
}

// The client asks no question before it deletes all, so those that still hold something stay.
COMMAND(s_email_delete) {
  const bool all = call.numberIn("t", 1, 2) == 2;
  std::erase_if(boxOf(call.player), [&](const Json& mail) {
    // Deleting a single mail by its id doesn't ask whether it still holds goods; only deleting all
    // does.
    return all ? !holdsGoods(mail) : mail.at("id") == call.number("id");
  });
  return {};
}

COMMAND(codegift) {
  const std::string code = call.text("code");
  const auto* gift =
      std::ranges::find(GIFT_CODES, code, [](const auto& each) { return std::string(each.first); });
  Json& used = call.player.kept["mail"]["codes"];
  // Each code works once for each player. The test for the end must come first, as `gift->second`
  // is read below.
  require(gift != std::end(GIFT_CODES) && std::ranges::count(used, Json(code)) == 0);
  used.push_back(code);
  postMail(call.player, call.now,
           {"礼包到了", "主公兑换的礼包在此，请查收。", readGoods(gift->second)});
  return {};
}

ORDER(mail, "GOODS    every played role gets a mail with these, such as coin,0,500|pack,21104,2") {
  for (const Player* each : world.roles())
    if (!each->kept.value("made_up", false))
      postMail(*world.changeRole(each->role.at("sid")), now,
               {"朝廷赏赐", "些许心意，请主公笑纳。", readGoods(std::string(rest))});
}

}  // namespace practice::mailbox
