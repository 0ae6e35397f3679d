#pragma once

#include <gtest/gtest.h>
#include <string>

#include "practice_server/feature.h"
#include "support/folders.h"

namespace practice {

// Sends commands to a world directly, as the veteran unless `player` is set to another.
struct CommandTest : testing::Test {
  std::int64_t now = 20'000 * DAY;  // eight in the morning
  World world = asItBegins(now);
  Player* player = &world.player("veteran");

  Json send(const std::string& command) {  // "s_fuben_map&fbid=2"
    return answer({world, *player, readForm("ac=" + command), now});
  }
  Json& role(const char* key) { return player->role[key]; }
  static World asItBegins(std::int64_t now) {
    static const World made(tests::practiceFolder(), now);  // quicker to copy than to make
    return made;
  }
  void beNew() { player = &world.player("newcomer"); }
};

}  // namespace practice
