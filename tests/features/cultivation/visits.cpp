/*
 * Lists the states in which the cultivation page and its dialogs are visited. A row names a window
 * and, where needed, the player to arrive with, the way or data to open it with, and the steps to
 * take once it is open. The steps are functions built by the small helpers, so nothing is tapped
 * and no bag is read until a visit runs. Rows for the same window differ in name.
 */
#include "app/client.h"
#include "core/home_events.h"
#include "features/cultivation/commands.h"
#include "support/places.h"
#include "support/play/visit.h"

namespace {

constexpr const char* PAGE = "qvbingfawin";

// The ids are copied into the step, but the texts they point to are not, so pass literals.
std::function<void(Play&)> tapping(const char* window, std::vector<const char*> ids) {
  return [=](Play& play) {
    for (const char* id : ids) play.tap(window, id);
  };
}

// The way from the home page, over these buttons of the page, to a dialog.
std::function<void(Play&)> fromThePage(std::vector<const char*> ids) {
  // Goes through the bar, as a player would, instead of opening the dialog directly; the last id
  // is the button that brings it up.
  return [=](Play& play) {
    play.tap("bar", "btBingfa");
    tapping(PAGE, ids)(play);
  };
}

// Gives the first row with this item. It reads the bag of the running play, so call it from within
// a step and not while the table is built.
model::PackItemLibQV::Row stackOf(std::int32_t item) {
  for (const auto& row : Play::me().packlib_new.list)
    if (row->itemid == item) return row;
  // A missing item ends the visit with its number in the message, instead of opening a dialog on
  // nothing.
  throw std::runtime_error("the bag lacks " + std::to_string(item));
}

std::function<void(Play&)> book(std::int32_t item, std::int32_t tactic) {
  return [=](Play& play) {
    // Record and stack are fetched when the step runs, because both belong to the player who has
    // arrived by then.
    const auto record = model::WarSkillLibQV::getInstance().getById(tactic);
    play.open("qvbingfaleanwin", cultivation::TacticBook{record, stackOf(item)});
  };
}

// The finger stays down, with the fifth tactic over the second slot.
void dragging(Play& play) {
  using enum platform::TouchPhase;
  // The way leads over another part before the slot, so the touch has clearly moved and is no tap.
  // No Ended follows.
  for (const auto& [phase, id] :
       {std::pair{Began, "tactic_5"}, {Moved, "order_2"}, {Moved, "slot_2"}}) {
    const display::Rect box = placeOf(play.part(PAGE, id));
    // Aims right of and above the middle: in a box of 100 by 100 at the origin the finger is at
    // 80, 20.
    const platform::Input touch =
        platform::TouchInput{0, phase, box.x + box.width * 0.8, box.y + box.height * 0.2};
    // Handed over one by one, so each box is measured after the page has dealt with the touch
    // before.
    play.client().handle({&touch, 1});
  }
}

// One learned tactic on no slot, since the guiding hand does not show once it finds a placed one.
const Arrival UNPLACED{.orders = {R"(veteran {"level": 7, "exp": 0, "zhenq": 60000,)"
                                  R"( "jn": [{"jid": 101101, "id": 1, "sld": 0, "place": 0}]})"}};
const Arrival NEW_ROLE{.player = "newcomer"};
// The energy equals its maximum, and all four meridians get the same values.
const Arrival AT_THE_TOP{
    .orders = {R"(veteran {"zhenq": 300000, "zqmax": 300000,)"
               R"( "jingmai": "20,62,0,6300,20,62,0,6300,20,62,0,6300,20,62,0,6300"})"}};

// A row with data hands it to the window, while one with open brings the window up by its own
// steps. What is in then runs afterwards and needs the window to be showing.
const Visits cultivationVisits{{
    {.window = PAGE, .name = "tactics"},
    {.window = PAGE, .name = "tactics_locked", .arrival = NEW_ROLE},
    {.window = PAGE, .name = "tactics_dragged", .then = dragging},
    {.window = PAGE,
     .name = "tactics_guided",
     .arrival = UNPLACED,
     .then = [](Play&) { core::send(core::XIUXING_NEW_TIP); }},
    {.window = PAGE, .name = "tactics_again", .then = tapping(PAGE, {"tab3", "tab0"})},
    {.window = PAGE, .name = "stratagems", .then = tapping(PAGE, {"tab1"})},
    {.window = PAGE, .name = "formations", .then = tapping(PAGE, {"tab1", "kind_2"})},
    {.window = PAGE,
     .name = "celestial_locked",
     .arrival = NEW_ROLE,
     .then = tapping(PAGE, {"tab1", "kind_3"})},
    {.window = PAGE, .name = "insight", .then = tapping(PAGE, {"tab2", "jia_btn2"})},
    {.window = PAGE, .name = "meridians", .then = tapping(PAGE, {"tab3"})},
    {.window = PAGE,
     .name = "meridians_top",
     .arrival = AT_THE_TOP,
     .then = tapping(PAGE, {"tab3"})},

    {.window = "qvbingfaleveupwin", .open = fromThePage({"tactic_2"})},
    {.window = "qvbingfaleveupwin", .name = "last_step", .open = fromThePage({"tactic_3"})},
    {.window = "qvbingfaleanwin", .name = "ready", .open = book(20226, 120200)},
    {.window = "qvbingfaleanwin", .name = "learned", .open = book(20211, 110103)},
    {.window = "qvbingfaleanwin",
     .name = "lacking",
     .arrival = NEW_ROLE,
     .open = fromThePage({"tab1", "kind_3", "strategy_5"})},

    {.window = "qvzhenqiwin", .data = 3},
    {.window = "qvzhenqiwin", .name = "top", .data = 1},
    {.window = "qvjingmaijinwin", .name = "top"},
    {.window = "qvjingmaijinwin",
     .name = "gold",
     .then = tapping("qvjingmaijinwin", {"tab1", "btnSelect_2"})},
    {.window = "qvjingmaiinfowin"},
    {.window = "qvcuilian"},
    {.window = "guantongbamaiAlert", .data = 0},
    {.window = "guantongbamaiAlert", .name = "viewed_top", .arrival = AT_THE_TOP, .data = 1},

    {.window = "danyaoAlert", .open = [](Play& play) { play.open("danyaoAlert", stackOf(20012)); }},
    {.window = "danyaozizhiAlert",
     .data = 20003,
     .then = tapping("danyaozizhiAlert", {"btn_jia2"})},
    {.window = "danyaozizhixiaoguoAlert",
     .data = 20002,
     .then = tapping("danyaozizhixiaoguoAlert", {"btn_jia1", "btn_jian3"})},
    {.window = "danyaoduibiAlert", .data = 20013, .rest = std::chrono::seconds{4}},
}};

}  // namespace
