#include "practice_server/command.h"

using namespace practice;

COMMAND(kuang_chk_end) {
  return call.player.kept["mine"];
}
