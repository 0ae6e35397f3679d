#include "practice_server/feature.h"

namespace practice::cards {

// The ends of the monthly and the annual card come only with the reply to a sign-in.
// `kept["card_days"]` has the days that each had left when the server began.
AFTER(s_sign, cards) {
  if (!call.player.kept.contains("card_days")) return;
  const Json& days = call.player.kept["card_days"];
  reply["vipcard1"] = call.world.start + days[0].get<int>() * DAY;
  reply["vipcard2"] = call.world.start + days[1].get<int>() * DAY;
}

}  // namespace practice::cards
