#pragma once

#include <string>

#include "practice_server/rules/goods.h"

namespace practice {

struct Mail {
  std::string title, content;
  // Items, and the currencies "coin", "money", "sw", "rongy", "contr", "grain", "gredit",
  // "pespect".
  Goods goods{};
  const Player* from = nullptr;  // none: the game itself
};

// Lays the mail into his box; the next reply to him tells of it. Get anybody but the sender of the
// command from `world.changeRole`.
void postMail(Player& to, std::int64_t now, const Mail& mail);

std::string dateOf(std::int64_t time);  // "2026-01-05", in China

}  // namespace practice
