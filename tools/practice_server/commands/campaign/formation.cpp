// kept["formation"] is the reply to z_bgz_dakai.

#include <algorithm>

#include "practice_server/feature.h"
#include "practice_server/fight/fighters.h"
#include "practice_server/fight/records.h"

namespace practice::formation {
namespace {

struct Layer {
  int next;  // 0 after the last
  std::vector<int> monsters;
  std::string rewards;
};
// The columns are read by position: the next layer's id, the monsters and the rewards.
const Table<Layer> LAYERS({"Game_baguazhenxml"}, [](const TableRow& row) {
  return Layer{row.number(3), numbersOf(row.text(4)), row.text(5)};
});

constexpr int FIGHT = 1, SWEEP = 2, RESET_PRICE = 1000;

// Pays the present layer, and moves on to the next.
Json pass(Call& call) {
  Json& mine = call.player.kept["formation"];
  // Looked up before the id moves on, so the goods paid are those of the layer just beaten.
  const Layer& layer = LAYERS.at(mine["id"]);
  // The highest layer ever passed. A sweep is allowed up to it, and a reset leaves it alone.
  mine["maxStage"] = std::max(mine["maxStage"].get<int>(), mine["id"].get<int>());
  // After the last layer the id stays, and "lastwin" closes z_bgz_war until a reset.
  if (layer.next == 0)
    mine["lastwin"] = 1;
  else
    mine["id"] = layer.next;
  return give(call, readGoods(layer.rewards)).asGains();
}

}  // namespace

COMMAND(z_bgz_dakai) {
  return call.player.kept["formation"];
}

COMMAND(z_bgz_war) {
  const Json& mine = call.player.kept["formation"];
  require(mine["lastwin"] == 0, NO_FIGHT);
  if (call.numberIn("t", FIGHT, SWEEP) == FIGHT) {
    Json record = alone(call, band(call.player, LAYERS.at(mine["id"]).monsters));
    // A lost fight changes nothing here, and the player may try the same layer again.
    if (record["warresult"] == "win") record.update(pass(call));
    return record;
  }
  require(mine["id"] <= mine["maxStage"], 3);
  Json reply = pass(call);
  // mine refers to the kept state itself, so it already shows the layer that pass moved to.
  reply.update(mine);
  reply["t"] = SWEEP;
  countDeed(call.player, "z_bgz_war");
  reply.update(newsOfTasks(call.player));
  return reply;
}

COMMAND(z_bgz_restage) {
  Json& mine = call.player.kept["formation"];
  // One reset a day; NEW_DAY gives back this right but not the player's place in the formation.
  require(mine["renum"] == 0, 3);
  Json reply = spend(call, {Good::money(RESET_PRICE)}, 2).asCosts();
  mine.update({{"id", 1}, {"lastwin", 0}, {"renum", 1}});
  reply.update(mine);
  return reply;
}

NEW_DAY(formation) {
  call.player.kept["formation"]["renum"] = 0;
}

}  // namespace practice::formation
