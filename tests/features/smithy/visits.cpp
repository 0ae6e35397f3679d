/*
 * Lists the states in which the smithy page and its dialogs are to be visited: its tabs with and
 * without something chosen, and its lists both filled and empty. The request given as data selects
 * the tab, the arrival decides what the bag holds, and the helpers tap the page into the wanted
 * state.
 */
#include "features/smithy/commands.h"
#include "support/play/visit.h"

namespace {

using smithy::SmithyRequest;

constexpr const char* PAGE = "qvronglianwin";
const SmithyRequest FORGING{.index = SmithyRequest::FORGING};
const SmithyRequest LOST_BOOKS{.index = SmithyRequest::LOST_BOOKS};
const Arrival NEW_ROLE{.player = "newcomer"};

// Serves as an entry's way of opening, so it has to open the page itself before it taps; picking,
// in contrast, runs once the page is there.
auto inTheSmithy(const char* button) {
  return [=](Play& play) {
    play.open(PAGE);
    play.tap(PAGE, button);
  };
}

auto picking(const char* book) {
  return [=](Play& play) {
    play.tap(PAGE, "btn_choice");
    play.tap("qvlingwu", book);
  };
}

// The recipe is laid down before the gear picker is opened from the anvil. The picker is a window
// of its own, so the last two taps go there.
void layGearOnTheAnvil(Play& play) {
  play.tap(PAGE, "item_60094");
  play.tap(PAGE, "compt_2");
  play.tap("qvzbwearwin", "btn_chuan");
  play.tap("qvzbwearwin", "btn_queren");
}

// The 6 passed to qvronglianxuanzb is the number of pieces that may be ticked, one for each slot
// on the table.
const Visits smithyVisits{{
    {.window = PAGE, .name = "new_role", .arrival = NEW_ROLE},
    {.window = PAGE, .name = "smelting", .then = [](Play& play) { play.tap(PAGE, "btn_9"); }},
    {.window = PAGE, .name = "no_recipes", .arrival = NEW_ROLE, .data = FORGING},
    {.window = PAGE, .name = "forging", .data = FORGING, .then = layGearOnTheAnvil},
    {.window = PAGE,
     .name = "forging_short",
     .arrival = {.orders = {R"(veteran {"packdata": "60103,1|60081,3"})"}},
     .data = FORGING,
     .then = [](Play& play) { play.tap(PAGE, "item_60103"); }},
    {.window = PAGE, .name = "seclusion", .data = SmithyRequest{.index = SmithyRequest::SECLUSION}},
    {.window = PAGE, .name = "no_book", .data = LOST_BOOKS},
    {.window = PAGE, .name = "book", .data = LOST_BOOKS, .then = picking("item_20212")},
    {.window = PAGE, .name = "book_short", .data = LOST_BOOKS, .then = picking("item_20211")},
    {.window = "qvronglianxuanzb",
     .data = 6,
     .then = [](Play& play) { play.tap("qvronglianxuanzb", "btn_chuan"); }},
    {.window = "qvronglianxuanzb", .name = "empty", .arrival = NEW_ROLE, .data = 6},
    {.window = "qvzbdazaowin", .open = inTheSmithy("btn_7")},
    {.window = "qvduihuanyt", .open = inTheSmithy("btn_10")},
    {.window = "qvlingwu"},
    {.window = "qvlingwu", .name = "empty", .arrival = NEW_ROLE},
}};

}  // namespace
