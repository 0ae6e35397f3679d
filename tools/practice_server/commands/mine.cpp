/*
 * Answers its one command with the player's kept state, unchanged.
 */
#include "practice_server/feature.h"

namespace practice::mine {

COMMAND(kuang_chk_end) {
  return call.player.kept["mine"];
}

}  // namespace practice::mine
