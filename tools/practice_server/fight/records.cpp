/*
 * Builds the player's side for two kinds of fight and answers with records. alone() fights once;
 * stageOfRun() fights a whole run with a team of three, keeps it in kept["run"] and hands it out
 * stage by stage.
 */
#include "practice_server/fight/records.h"

#include "practice_server/fight/fighters.h"
#include "practice_server/fight/run.h"
#include "practice_server/rules/tasks.h"

namespace practice {
namespace {

constexpr const char* STRANGERS[] = {"江上客", "燕双飞", "铁戟郎", "穿云箭",
                                     "卧云生", "杏林春", "凉州雪", "焦尾琴"};  // one for each face

// The player's real id stands in these records, since his card is made anew for them.
Side team(const Player& player) {
  return {hero(player, player.role.at("sid")), stranger(player, 6, "self"),
          stranger(player, 4, "self")};
}

}  // namespace

Fighter stranger(const Player& player, int face, const char* own) {
  // Face 6 gets id 30006 and the sixth name. Strangers on one side need different faces, or their
  // ids would clash.
  return peerOf(player, std::to_string(30'000 + face), STRANGERS[face - 1], face, own);
}

Json alone(Call& call, Side others) {
  Side own{hero(call.player, "0")};
  Json record = fight(own, others, call.world.chance).record;
  // Counted whether he wins or loses.
  countDeed(call.player, call.text("ac"));
  record.update(newsOfTasks(call.player));
  return record;
}

Json stageOfRun(Call& call, std::vector<Side> waves, Chance& chance, const char* countOfOthers) {
  Json& run = call.player.kept["run"];
  const std::int64_t stage = call.number("stage");
  // Stage 1 replaces the run kept before. Later stages read the kept one and ignore the waves
  // passed in.
  if (stage == 1) run = fightRun(team(call.player), std::move(waves), chance, countOfOthers);
  // A run ends at its first defeat, so stages after that are refused here too.
  if (stage < 1 || stage > std::ssize(run)) return {{"ret", NO_FIGHT}};
  return run[stage - 1];
}

}  // namespace practice
