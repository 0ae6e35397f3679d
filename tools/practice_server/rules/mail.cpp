/*
 * Puts mail into a player's kept box as rows for the client, with the goods flattened into one
 * text, and formats dates for China.
 */
#include "practice_server/rules/mail.h"

#include <ctime>

#include "practice_server/feature.h"

namespace practice {
namespace {

// Goods with a count of zero or less are dropped; with none left the text is empty.
std::string attachmentsOf(const Goods& goods) {
  constexpr const char* KIND_NAMES[] = {"pack", "gem", "md5", "wjzb", "lh"};  // by Item::Kind
  std::string text;
  for (const Good& good : goods) {
    if (good.count <= 0) continue;
    if (!good.currency.empty()) {
      append(text, '|', joined(good.currency, 0, good.count));
      continue;
    }
    // The client counts one place in the bag for each entry of hero gear.
    const Item::Kind kind = ITEMS.at(good.id).kind;
    // Three pieces of hero gear become three entries of 1, but three gems stay one entry of 3.
    const std::int64_t entries = kind == Item::HeroGear ? good.count : 1;
    for (std::int64_t n = 0; n < entries; ++n)
      append(text, '|', joined(KIND_NAMES[kind], good.id, good.count / entries));
  }
  return text;
}

}  // namespace

void postMail(Player& to, std::int64_t now, const Mail& mail) {
  Json& mine = to.kept["mail"];
  // Raised before the row is built, so the new row takes the fresh id.
  add(mine["last_id"], 1);
  mine["untold"] = true;
  mine["box"].push_back({{"id", mine["last_id"]},
                         {"fromid", mail.from ? core::toInteger(mail.from->role.at("sid")) : 0},
                         {"fromname", mail.from ? mail.from->role.at("username") : Json("系统")},
                         {"type", mail.from ? 2 : 1},
                         {"title", mail.title},
                         {"content", mail.content},
                         {"sendtime", now},
                         {"status", 0},
                         {"itemInfo", attachmentsOf(mail.goods)}});
}

std::string dateOf(std::int64_t time) {
  // Shifted by eight hours and then read as UTC, so the machine's own time zone plays no part:
  // 20:00 UTC already gives the next day.
  const std::time_t inChina = time + 8 * HOUR;
  std::tm parts{};
  char text[16];
  std::strftime(text, sizeof text, "%Y-%m-%d", gmtime_r(&inChina, &parts));
  return text;
}

}  // namespace practice
