#include "practice_server/rules/worn_gear.h"

#include "practice_server/lists.h"
#include "practice_server/rules/goods.h"
#include "practice_server/rules/items.h"

namespace practice {
namespace {

// The last digit of a gem's id, from 6 to 9, names its attribute.
void addGem(Share& share, int gem) {
  constexpr Attribute RAISED[] = {Attribute::Leadership, Attribute::Politics, Attribute::Wits,
                                  Attribute::Might};
  const int level = ITEMS.at(gem).grade;
  share.add(RAISED[gem % 10 - 6], level * (level + 7) / 2);
}

// Attributes above speed are percentages themselves.
void addPercentage(Share& share, int id, int percent) {
  if (id > 0 && Attribute{id} <= Attribute::Speed)
    share.addPercent(Attribute{id}, percent);
  else
    share.add(id, percent);
}

// Of all that his pieces give, only the four attributes count for a general.
Json gainsFromGear(const Player& player, const Json& general) {
  Share share;
  for (const char* slot : {"zb1", "zb2", "zb3", "zb4"})
    if (const Json* piece = findRow(player.role.at("wjzb"), general.value(slot, 0)))
      addPiece(share, *piece);
  Json gains;
  for (int id = 1; id <= 4; ++id)
    gains[GENERALS_QUALITIES[id - 1]] = static_cast<int>(share.amounts[Attribute{id}]);
  return gains;
}

// The part of a general's attributes that his gear has given him so far.
Json& countedGains(Player& player, const Json& general) {
  return player.kept["generals"]["from_gear"][general.at("id").dump()];
}

}  // namespace

void addPiece(Share& share, const Json& piece) {
  for (const std::string line : {"", "1", "2", "3", "4"})
    share.add(piece.value("zd" + line, 0), piece.value("zdv" + line, 0));
  addPercentage(share, piece.value("sxid", 0), piece.value("sxv", 0));
  for (const Good& gem : gemsIn(piece)) addGem(share, gem.id);
  for (const std::string& entry : core::splitToKeep(piece.value("anjin", ""), '|')) {
    const std::vector<int> fields = numbersOf(entry);  // attribute, lock, percent, value
    if (fields.size() < 4) continue;                   // the skill line
    if (fields[3] != 0)
      share.add(fields[0], fields[3]);
    else
      addPercentage(share, fields[0], fields[2]);
  }
}

// A general's row begins with his gear included.
BEFORE(any, wornGear) {
  for (const Json& general : call.player.role.at("wujiang"))
    if (Json& counted = countedGains(call.player, general); counted.is_null())
      counted = gainsFromGear(call.player, general);
}

Json newsOfWearer(Player& player, std::int64_t wjid) {
  Json* general = findRow(player.role["wujiang"], wjid);
  if (!general) return Json::object();
  const Json gains = gainsFromGear(player, *general);
  const Json before = std::exchange(countedGains(player, *general), gains);
  Json news{{"wjid", wjid}};
  for (const std::string quality : GENERALS_QUALITIES) {
    add((*general)[quality], gains.at(quality).get<int>() - before.at(quality).get<int>());
    news["wj" + quality] = general->at(quality);
  }
  news.update({{"abt", abt(player)}, {"zdl", power(player)}});
  return news;
}

}  // namespace practice
