/*
 * Queues items won elsewhere in kept["parcels"], skipping counts below one; the next
 * s_fuben_reward gives them all, empties the queue and lists them before its own items.
 */
#include "practice_server/commands/campaign/parcels.h"

#include "practice_server/feature.h"

namespace practice {

void sendParcel(Player& player, int item, int count) {
  if (count > 0) player.kept["parcels"].push_back(joined(item, count));
}

AFTER(s_fuben_reward, parcels) {
  Json& parcels = call.player.kept["parcels"];
  if (parcels.empty()) return;
  std::string pairs = listOf(parcels);
  give(call, readPairs(pairs));
  parcels.clear();
  if (reply.contains("items")) append(pairs, ',', reply["items"]);
  reply["items"] = pairs;
}

}  // namespace practice
