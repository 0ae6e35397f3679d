/*
 * Lets a player wear a token, fill it with stones and refine its aptitudes. Each token is a row in
 * the role's tokeni, with its stones and aptitude values held as number lists that the commands
 * unpack, change and write back. The share rule turns the rows in use into attributes, so replies
 * work out power and abt after the row has changed.
 */
#include <algorithm>

#include "practice_server/feature.h"
#include "practice_server/rules/mail.h"

namespace practice::token {
namespace {

constexpr int GREAT_TOKEN = 21103, LESSER_TOKEN = 21106, SOUL_STONE = 9;
constexpr int LUCK_OF_A_FAILURE = 50, FULL_LUCK = 200;

// By the number of stones in the token: the price, and the chance of an empty place.
constexpr int PRICES[] = {30'000, 30'000, 30'000, 50'000, 80'000, 150'000, 200'000, 250'000};
// The 100 for no stones matters: placeFor would otherwise have no filled place to choose from. The
// 0 for seven keeps it from looking for an eighth.
constexpr int NEW_PLACE[] = {100, 100, 33, 25, 20, 15, 10, 0};

Json& needToken(Call& call) {
  return needRow(call.player.role["tokeni"], call.number("id"));
}

Json wornReply(Call& call) {
  return {{"id", call.number("id")}, {"zhanli", power(call.player)}, {"abt", abt(call.player)}};
}

// A stone's id is 30000 + 100 × its attribute + its grade from 1 to 3.
void addStone(Share& share, int stone) {
  constexpr int PERCENTS[] = {3, 6, 10};
  // Stone 30203 gives attribute 2 and grade 3, so 10. Attributes up to Speed grow by that
  // percentage, later ones by the plain number. A grade outside 1 to 3 would read past the table.
  const int id = stone / 100 % 100, percent = PERCENTS[stone % 10 - 1];
  if (Attribute{id} <= Attribute::Speed)
    share.addPercent(Attribute{id}, percent);
  else
    share.add(id, percent);
}

// The place of a lesser stone of the same kind, or else an empty or a filled one by chance.
int& placeFor(int stone, std::vector<int>& places, Chance& chance) {
  std::vector<int*> filled;
  for (int& held : places) {
    // Without the last digit, 30201 and 30203 are both 3020, the same kind. Such a stone is
    // replaced by a higher grade alone, even if other places are empty.
    if (held / 10 == stone / 10) {
      require(held < stone);
      return held;
    }
    if (held != 0) filled.push_back(&held);
  }
  if (chance.happens(NEW_PLACE[filled.size()])) return *std::ranges::find(places, 0);
  return *chance.oneOf(filled);
}

}  // namespace

SHARE(token) {
  for (const Json& token : player.role.at("tokeni")) {
    if (token.at("isuse") == 0) continue;
    int aptitude = static_cast<int>(Attribute::Insight);
    // The values belong to consecutive attributes, beginning with Insight.
    for (const int value : numbersOf(token.at("addv"))) share.add(aptitude++, value);
    for (const int stone : numbersOf(token.at("stone")))
      if (stone != 0) addStone(share, stone);
  }
}

// The token comes by mail, since nothing else would tell him of it before his next login.
BEFORE(any, firstToken) {
  const Json& role = call.player.role;
  if (role.at("level") < 30 || call.player.kept["token"]["first"] == true) return;
  // The mark is set before the tokens are looked at, so a player who already has one gets no mail
  // later either.
  call.player.kept["token"]["first"] = true;
  if (!role.at("tokeni").empty()) return;
  postMail(call.player, call.now,
           {"龙魂初醒",
            "主公威名日盛，已堪驾驭龙魂。谨奉蛟龙魂令一枚，佩于身侧，可注入龙魂石。",
            {Good::item(LESSER_TOKEN)}});
}

COMMAND(s_token_wear) {
  // All are taken off first, so that one token at most is worn.
  for (Json& token : call.player.role["tokeni"]) token["isuse"] = 0;
  needToken(call)["isuse"] = 1;
  return wornReply(call);
}

COMMAND(s_token_wearoff) {
  needToken(call)["isuse"] = 0;
  return wornReply(call);
}

COMMAND(s_token_inj) {
  require(ITEMS.need(call.number("itemid")).effect == SOUL_STONE);
  const int stone = static_cast<int>(call.number("itemid"));
  Json& token = needToken(call);
  std::vector<int> places = numbersOf(token.at("stone"));
  // The price depends on the stones already in: with two places filled it is 30,000, with three
  // 50,000.
  const int price = PRICES[std::ssize(places) - std::ranges::count(places, 0)];
  Json reply = spend(call, {Good::coin(price)}, 2).asCosts();
  reply.update(spend(call, {Good::item(stone)}).asCosts("items"));
  // The result refers into `places`, so the assignment puts the stone there. A stone that it
  // overwrites is not given back.
  placeFor(stone, places, call.world.chance) = stone;
  token["stone"] = listOf(places);
  reply.update({{"id", token["id"]}, {"stone", token["stone"]}, {"abt", abt(call.player)}});
  return reply;
}

COMMAND(s_token_refine) {
  const int aptitude = call.numberIn("t", 1, 4) - 1;
  Json& token = needToken(call);
  const bool great = token.at("tokid") == GREAT_TOKEN;
  require(token.at("refinec") < (great ? 10 : 8));
  Json reply =
      (great ? spend(call, {Good::money(40)}) : spend(call, {Good::coin(40'000)}, 4)).asCosts();

  if (token.at("tokme") == 0) token["tokme"] = FULL_LUCK;
  const int luck = token.at("tokexp"), full = token.at("tokme");
  // From zero luck and a full value of 200, four failures bring 50, 100, 150 and 200, and the
  // fifth try is certain. Success resets the luck and alone counts towards the limit of
  // refinements.
  if (luck >= full || call.world.chance.happens(30)) {
    std::vector<int> values = numbersOf(token.at("addv"));
    ++values.at(aptitude);
    token.update({{"addv", listOf(values)}, {"tokexp", 0}});
    add(token["refinec"], 1);
  } else {
    token["tokexp"] = std::min(luck + LUCK_OF_A_FAILURE, full);
  }
  for (const char* key : {"id", "tokexp", "tokme", "refinec", "addv"}) reply[key] = token[key];
  reply["abt"] = abt(call.player);
  return reply;
}

}  // namespace practice::token
