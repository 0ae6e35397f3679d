#include "features/friends/commands.h"
#include "features/smithy/commands.h"
#include "platform/json.h"
#include "support/play/visit.h"

// What a player sees who has come to level 200, in gear of that level.
namespace {

using platform::Json;
using smithy::SmithyRequest;

constexpr const char* SMITHY = "qvronglianwin";

// The sets 1087 to 1089: two fill the nine places together, and three better pieces replace theirs.
Arrival atLevel200() {
  constexpr struct {
    int quality, set, parts;
  } WORN[] = {{5, 1089, 3}, {4, 1087, 4}, {4, 1088, 5}, {5, 1089, 3}, {4, 1088, 5},
              {5, 1089, 3}, {4, 1088, 5}, {4, 1088, 5}, {4, 1087, 4}};
  Json gear = Json::array();
  const auto add = [&gear](int item, int place, int attribute) -> Json& {
    const int id = 900 + static_cast<int>(gear.size());
    return gear.emplace_back(Json{{"id", id},
                                  {"itemkey", std::to_string(id)},
                                  {"itemid", item},
                                  {"status", place},
                                  {"zd", attribute},
                                  {"zdv", 1840}});
  };
  for (int place = 1; const auto& [quality, set, parts] : WORN) {
    add(14'000 + 10 * quality + place, place, 9).update({{"effect", set}, {"effect_num", parts}});
    ++place;
  }
  for (const int spare : {14'041, 13'956, 13'544, 13'032, 12'551}) add(spare, 0, 10);
  const Json role{{"level", 200},    {"exp", 17'900'000},
                  {"minelv", 200},   {"rongl", 9000},
                  {"coin", 9876543}, {"packdata", "60871,1|60872,1|21107,9000|26195,20|26105,3"},
                  {"zb", gear}};
  return {.orders = {"veteran " + role.dump()}};
}

Visit seenBy200(const char* window, const char* name, std::any data = {}) {
  return {.window = window, .name = name, .arrival = atLevel200(), .data = std::move(data)};
}

void lookAtHimself(Play& play) {
  Json info = play.serverRecord().json();
  info["sid"] = "9";
  play.answerNext("getuserinfo", Json{{"ret", 0}, {"info", info}}.dump());
  friends::friend_playerinfo("9", 0);
  play.settle();
}

const Visits levelVisits{{
    seenBy200("mainwin", "home"),
    seenBy200("qvzhuangbeiwin", "equipment"),
    seenBy200("qvzbwearwinhas", "worn", Json{{"data", 900}, {"wjmedata", 1}}),
    seenBy200("pack", "bag"),
    seenBy200(SMITHY, "smelting"),
    seenBy200(SMITHY, "forging", SmithyRequest{.index = SmithyRequest::FORGING}),
    seenBy200(SMITHY, "seclusion", SmithyRequest{.index = SmithyRequest::SECLUSION}),
    seenBy200(SMITHY, "lost_books", SmithyRequest{.index = SmithyRequest::LOST_BOOKS}),
    seenBy200("qvzbdazaowin", "making"),
    seenBy200("qvkuangwin", "mine"),
    seenBy200("paihangwin", "ranking"),
    {.window = "chakanfriendinfo",
     .name = "another",
     .arrival = atLevel200(),
     .open = lookAtHimself},
}};

}  // namespace
