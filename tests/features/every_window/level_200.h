/*
 * Builds a player's state as JSON and hands it over as one order, so that a test can enter with
 * worn gear, spares and a filled bag. A separate run of taps picks the item 60871 in the smithy's
 * window and confirms in a second one. That item is part of the bag built here, so the taps belong
 * after this arrival.
 */
#pragma once

#include "features/smithy/commands.h"
#include "platform/json.h"
#include "support/play/play.h"

// The veteran at level 200, in gear of that level.
namespace level_200 {

inline constexpr const char* SMITHY = "qvronglianwin";
inline const smithy::SmithyRequest FORGING{.index = smithy::SmithyRequest::FORGING};

// The sets 1087 to 1089: two fill the nine places together, and three better pieces replace theirs.
inline Arrival atLevel200() {
  constexpr struct {
    int quality, set, parts, attribute, value;
  } WORN[] = {{5, 1089, 3, 10, 810}, {4, 1087, 4, 9, 486},  {4, 1088, 5, 17, 213},
              {5, 1089, 3, 9, 1974}, {4, 1088, 5, 7, 171},  {5, 1089, 3, 10, 1336},
              {4, 1088, 5, 11, 752}, {4, 1088, 5, 5, 3645}, {4, 1087, 4, 15, 137}};
  using platform::Json;
  Json gear = Json::array();
  const auto add = [&gear](int item, int place, int attribute, int value) -> Json& {
    // The length before the piece goes in makes the id: the nine worn pieces get 900 to 908, the
    // five spares 909 to 913, and none comes twice.
    const int id = 900 + static_cast<int>(gear.size());
    return gear.emplace_back(Json{{"id", id},
                                  {"itemkey", std::to_string(id)},
                                  {"itemid", item},
                                  {"status", place},
                                  {"zd", attribute},
                                  {"zdv", value}});
  };
  for (int place = 1; const auto& [quality, set, parts, attribute, value] : WORN) {
    // The first row gives 14'000 + 10 * 5 + 1 = 14051. The reference is used up before the next
    // add, which may move the elements.
    Json& piece = add(14'000 + 10 * quality + place, place, attribute, value);
    piece.update({{"effect", set}, {"effect_num", parts}});
    ++place;
  }
  // Place 0 keeps the spares apart from the worn pieces, whose places start at 1.
  for (const int spare : {14'041, 13'956, 13'544, 13'032, 12'551}) add(spare, 0, 10, 600);
  const Json role{{"level", 200},
                  {"exp", 17'900'000},
                  {"minelv", 200},
                  {"rongl", 9000},
                  {"coin", 9876543},
                  {"packdata",
                   "60871,1|60872,1|21107,9000|26195,20|26185,9|26175,2|26165,7|26155,5|26145,12|"
                   "26135,4|26125,1|26115,6|26105,3"},
                  {"gems", "20017,9,0"},
                  {"zb", gear}};
  return {.orders = {"veteran " + role.dump()}};
}

inline void layAHelmetOnTheAnvil(Play& play) {
  play.tap(SMITHY, "item_60871");
  play.tap(SMITHY, "compt_2");
  play.tap("qvzbwearwin", "btn_chuan");
  play.tap("qvzbwearwin", "btn_queren");
}

}  // namespace level_200
