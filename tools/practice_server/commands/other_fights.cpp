// The fights that the battle panel asks for on behalf of other features. Those features keep no
// state here yet, so comrades and rivals are made up, as strong as the player, and nothing is won.

#include "practice_server/feature.h"
#include "practice_server/fight/fighters.h"
#include "practice_server/fight/records.h"

namespace practice::other_fights {

COMMAND(s_user_qiecuo) {
  const Player* other = call.world.findRole(call.text("qcid"));
  if (!other || other == &call.player) return {{"ret", NO_FIGHT}};
  return alone(call, {hero(*other, call.text("qcid"), "other")});
}

}  // namespace practice::other_fights
