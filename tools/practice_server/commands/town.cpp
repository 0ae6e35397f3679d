#include "practice_server/feature.h"

// The older town: its activities, and its shop for prestige.
namespace practice::town {
namespace {

// Older gear is known by ids below 1000, and its owner alone keeps it. The client has no definition
// of the third offer, and the last is beyond anybody's means.
struct Offer {
  int item, count, price;
  int silver = 0;  // what comes in place of the item
};
constexpr Offer OFFERS[] = {{501, 1, 300},   {502, 1, 240},      {599, 1, 100},
                            {21104, 3, 150}, {504, 1, 50, 8000}, {503, 1, 50'000}};

Json olderGear(int item) {
  return {{"itemkey", "town" + std::to_string(item)},
          {"itemid", item},
          {"itemcount", 1},
          {"status", 0},
          {"started", 0},
          {"skill7", 4},
          {"skill8", 1}};
}

Json activity(int row, int id, const char* title, std::int64_t start, std::int64_t end) {
  return {{"id", row}, {"id2", id}, {"start", start}, {"end", end}, {"title", title}};
}

}  // namespace

COMMAND(gethuodonginfo) {
  return {{"ret", 0},
          {"hd",
           {activity(1, 2, "春日庆典", call.now - DAY, call.now + 5 * DAY),
            activity(2, 101, "桃园回馈", call.now - DAY, call.now + 2 * DAY),
            activity(3, 102, "旧岁返利", call.now - 9 * DAY, call.now - DAY)}}};
}

COMMAND(getswlist) {
  Json list = Json::array();
  for (const Offer& offer : OFFERS)
    list.push_back({{"itemid", offer.item}, {"itemcount", offer.count}, {"price", offer.price}});
  return {{"ret", 0}, {"list", list}};
}

COMMAND(buysw) {
  const int index = call.number("index");
  require(index >= 1 && index <= std::ssize(OFFERS), 1);
  const Offer& offer = OFFERS[index - 1];
  spend(call, {Good::of("sw", offer.price)}, 2);
  Json reply{{"ret", 0}, {"getitemprice", offer.price}};
  if (offer.silver > 0) {
    give(call, {Good::coin(offer.silver)});
    reply["coin"] = offer.silver;
  } else if (offer.item < 1000) {
    reply["itemsmd5"] = Json::array({olderGear(offer.item)});
  } else {
    give(call, {Good::item(offer.item, offer.count)});
    reply["getitemid"] = offer.item;
    reply["getitemcount"] = offer.count;
  }
  return reply;
}

}  // namespace practice::town
