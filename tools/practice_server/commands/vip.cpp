/*
 * Hands out what the player's vip level and payments entitle him to: packs to buy, one free book,
 * a daily gift and a gift for leaving a contact number. Packs and book share one list of marks in
 * the player's kept data, so each can be had once. The daily gift and the contact gift have flags
 * of their own in the role's data, and a new day clears the daily one alone.
 */
#include <algorithm>

#include "practice_server/feature.h"

namespace practice::vip {
namespace {

constexpr int OUT_OF_REACH = 2, TAKEN = 3;
constexpr int PAID_TOO_LITTLE = 4008, BOUND = 2018;

// The texts qv_ac_1180 to qv_ac_1219 say the same.
constexpr struct Pack {
  int level, price;
  const char* goods;
} PACKS[] = {{4, 99, "20011,1"},
             {6, 999, "20046,1,20047,1,20048,1,20049,1"},
             {8, 5999, "21104,200,21105,20,21131,2,21117,10"},
             {10, 9999, "21119,20,21118,40,21102,5"},
             {16, 19999, "50004,30,50005,10,20000,100,21128,10"},
             {18, 59999, "20106,1,20107,1,20108,1,20109,1"},
             {20, 69999, "21108,5,21132,5,21134,50,21124,20"}};
// The number must differ from all the pack levels, or taking the book would block a pack.
constexpr int BOOK = 99;  // stands for the book among the levels of what is taken

constexpr int CONTACT_YUAN = 300;  // what a player must have paid to leave his number
constexpr const char* CONTACT_GIFT =
    "pack,21102,2|pack,21119,5|pack,21124,3|gem,20066,1|pack,21131,1";

const Table<std::string> DAILY_GIFTS({"Game_vipxml"},
                                     [](const TableRow& row) { return row.text(9); });

void markTaken(Call& call, int mark) {
  std::string taken = call.player.kept["vip_gifts"];
  // The list is text such as "4,8"; a mark already in it refuses the request, and a new one is
  // added at its end.
  require(std::ranges::count(numbersOf(taken), mark) == 0, TAKEN);
  append(taken, ',', mark);
  call.player.kept["vip_gifts"] = taken;
}

Json giveAsGetitems(Call& call, const Goods& goods) {
  return give(call, goods).asGains({.items = "getitems", .gems = "getitems"});
}

int yuanPaid(const Player& player) {
  // The division rounds down: a vipexp of 60,000 makes 300, while 59,999 makes 299 and falls short
  // of CONTACT_YUAN.
  return player.role.at("vipexp").get<int>() / 200;
}

}  // namespace

COMMAND(vip_lb_open) {
  return {{"getitems", call.player.kept["vip_gifts"]}};
}

COMMAND(vip_lb) {
  const Pack* pack = std::ranges::find(PACKS, call.number("t"), &Pack::level);
  if (pack == std::end(PACKS)) {
    // A `t` that is no pack level must be the id of a book. All fourteen ids share one mark, so he
    // gets a single book.
    const int book = call.numberIn("t", 20211, 20224);
    require(call.player.role["vip"] >= 1, OUT_OF_REACH);
    markTaken(call, BOOK);
    return giveAsGetitems(call, {Good::item(book)});
  }
  require(call.player.role["vip"] >= pack->level, OUT_OF_REACH);
  markTaken(call, pack->level);
  Json reply = spend(call, {Good::money(pack->price)}, OUT_OF_REACH).asCosts();
  reply.update(giveAsGetitems(call, readPairs(pack->goods)));
  return reply;
}

COMMAND(s_get_vipdgf) {
  Json& role = call.player.role;
  require(role["vip"] > 0 && role["vipdgf"] == 0, 1);
  role["vipdgf"] = 1;
  return give(call, readGoods(DAILY_GIFTS.lastUpTo(role["vip"]))).asGains();
}

COMMAND(z_vip_fwOpen) {
  return {{"payMoney", yuanPaid(call.player)}, {"gift", CONTACT_GIFT}};
}

COMMAND(z_vip_fwQq) {
  // The number must not be empty, but it is not stored; getVipFw merely records that the gift was
  // given.
  require(!call.text("qq").empty(), 1);
  require(yuanPaid(call.player) >= CONTACT_YUAN, PAID_TOO_LITTLE);
  require(call.player.role["getVipFw"] == 0, BOUND);
  call.player.role["getVipFw"] = 1;
  return give(call, readGoods(CONTACT_GIFT)).asGains({.gems = "items"});
}

NEW_DAY(vip) {
  call.player.role["vipdgf"] = 0;
}

}  // namespace practice::vip
