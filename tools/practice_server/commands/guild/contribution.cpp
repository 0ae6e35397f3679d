// Earning and spending contribution, which a player keeps as "contr".

#include "practice_server/feature.h"
#include "practice_server/rules/guilds.h"

namespace practice::guild {
namespace {

// Lets a guild member earn contribution, by signing in or by paying for flags, and spend it on
// items from a configured shop or a limited warehouse. The handlers share two stores: the guild's
// own record holds its experience, its flags and the count of each warehouse item sold, while the
// player holds his sign-in mark and his flags of the day. The new-day hook clears only the
// player's two values, so sales and flags stay with the guild.
constexpr int SIGN_IN_CONTRIBUTION = 50, SIGN_IN_EXPERIENCE = 50, SIGN_IN_SILVER_A_LEVEL = 200;
constexpr int FLAGS_A_DAY = 10, FLAG_PRICE = 50, FLAG_CONTRIBUTION = 120;

struct Offer {
  int price, item;
  int stock = 0;  // what the warehouse has when the world begins
};
const Table<Offer> SHOP({"Game_gangstorageconfigxml"}, [](const TableRow& row) {
  return Offer{row.number(0), row.number(1)};
});
// A row's id is its place, counted from 1.
constexpr Offer WAREHOUSE[] = {{900, 21132, 1}, {300, 21117, 12}, {180, 21116, 20},
                               {360, 21119, 8}, {200, 21118, 15}, {720, 21102, 3}};

// What is left is the opening stock less the guild's sales under this id. A guild that has sold
// nothing lacks the keys, and the defaults leave the full stock. With 5 sold of id 2, 12 - 5 = 7
// remain. The id must be from 1 to 6, as it indexes the array unchecked.
int stockOf(const Json& guild, int id) {
  return WAREHOUSE[id - 1].stock - guild.value("sold", Json::object()).value(std::to_string(id), 0);
}

Offer takeFromWarehouse(Call& call, Json& guild) {
  const int id = call.numberIn("id", 1, std::size(WAREHOUSE));
  require(stockOf(guild, id) > 0, 2);
  add(guild["sold"][std::to_string(id)], 1);
  return WAREHOUSE[id - 1];
}

}  // namespace

COMMAND(s_gang_sign) {
  Json& guild = ownGuild(call);
  Json& signedIn = call.player.kept["guild"]["signed"];
  require(signedIn == 0, 1);
  signedIn = 1;
  const int silver = SIGN_IN_SILVER_A_LEVEL * call.player.role["level"].get<int>();
  give(call, {Good::coin(silver), Good::of("contr", SIGN_IN_CONTRIBUTION)});
  gainGuildExperience(call.world, guild, SIGN_IN_EXPERIENCE);
  countDeed(call.player, "s_gang_sign");
  // Built after the experience is added, so the level, cap and experience sent already include
  // this sign-in.
  Json reply{{"gongx", SIGN_IN_CONTRIBUTION}, {"coin", silver},
             {"gexp", guild["exp"]},          {"gmaxexp", experienceCap(guild)},
             {"glv", guild["level"]},         {"maxmc", memberCap(guild)},
             {"flagc", guild["flags"]}};
  reply.update(newsOfTasks(call.player));
  return reply;
}

COMMAND(s_gang_juanqi) {
  Json& guild = ownGuild(call);
  Json& today = call.player.role["jqc"];
  // The upper bound is what the day still allows: after 7 flags he may give 1 to 3, and after 10
  // no number fits.
  const int flags = call.numberIn("flagc", 1, FLAGS_A_DAY - today.get<int>());
  Json reply = spend(call, {Good::money(flags * FLAG_PRICE)}, 2).asCosts();
  give(call, {Good::of("contr", flags * FLAG_CONTRIBUTION)});
  add(today, flags);
  add(guild["flags"], flags);
  // `today` refers to the stored total, so "jqc" is the day's new sum, while "flagc" is this gift
  // alone. Three flags cost 150 and bring 360 contribution.
  reply.update({{"jqc", today}, {"flagc", flags}, {"gongx", flags * FLAG_CONTRIBUTION}});
  return reply;
}

COMMAND(s_gang_dksjck) {
  const Json& guild = ownGuild(call);
  Json list = Json::array();
  for (int id = 1; id <= std::ssize(WAREHOUSE); ++id)
    list.push_back({{"id", id},
                    {"prop", WAREHOUSE[id - 1].item},
                    {"number", WAREHOUSE[id - 1].price},
                    {"itemc", stockOf(guild, id)}});
  return {{"list", list}};
}

COMMAND(s_gang_buy) {
  Json& guild = ownGuild(call);
  const int shelf = call.numberIn("t", 1, 2);
  // Shelf 1 has no stock to run out. Shelf 2 counts the item as sold in the guild's record, so
  // members share its stock.
  const Offer offer = shelf == 1 ? SHOP.need(call.number("id")) : takeFromWarehouse(call, guild);
  spend(call, {Good::of("contr", offer.price)}, 3);
  const Receipt got = give(call, {Good::item(offer.item)});
  Json reply{{"needgx", offer.price}, {"id", call.number("id")}, {"type", shelf}};
  if (!got.items.empty()) reply["items"] = pairsOf(got.items);
  if (!got.gems.empty()) reply["gem"] = pairsOf(got.gems);
  reply.update(newsOfTasks(call.player));
  return reply;
}

NEW_DAY(guild) {
  call.player.kept["guild"]["signed"] = 0;
  call.player.role["jqc"] = 0;
}

}  // namespace practice::guild
