/*
 * Describes the states in which the generals' windows are to be visited, as one table of
 * designated initializers. An entry names a window and, where the window comes up again, a name
 * that tells the states apart. Arrival says who enters, data is what the window is opened with,
 * open replaces the plain opening with steps of its own, and then goes on from the opened window.
 * The functions above the table build those steps. They look up the player's generals and gear
 * when a step runs, not while the table is being built, when nobody has entered yet.
 */
#include "features/generals/commands.h"
#include "support/play/visit.h"

namespace {

using generals::InfoRequest;

// Some of the veteran's generals
constexpr int GUAN_YU = 601, ZHANG_FEI = 602, HUANG_ZHONG = 603, XU_SHU = 3001, LU_BU = 3002;

// The callable keeps the bare pointer, so tab must outlive the table; the string literals passed
// below do.
auto strengthen(const char* tab) {
  return [tab](Play& play) { play.tap("qvwjqianghuawin", tab); };
}

// Sends the same event as a choice from the list, with the general the player really owns. The
// lookup stays inside the lambda because it needs a player who has entered.
auto viewFromTheList(int general) {
  return [general](Play& play) {
    core::send(generals::CHAKAN_WJ, generals::generalOf(general));
    play.settle();
  };
}

// Both numbers are copied into the callable, and the piece is fetched from the pack when the visit
// runs. Fetching it outside the lambda would ask a pack that isn't filled yet.
auto wornBy(int general, int piece) {
  return [=](Play& play) {
    play.open("qvwjzbwearwinhas",
              generals::GearSlot{.manid = general,
                                 .packdata = Play::me().packlib_new.getwjzbItembyphpid(piece)});
  };
}

// Makes a throwaway general for each type in the library, so the player's own list isn't touched.
// Settling inside the loop lets each portrait be shown before the next event replaces it.
void showEveryPortrait(Play& play) {
  for (const auto& [type, person] : model::QVWjpersonLib::getInstance().infolist) {
    const auto general = std::make_shared<model::QVWujiangData>();
    general->resteId(type);
    core::send(generals::CHAKAN_WJ, general);
    play.settle();
  }
}

// Fills the player's list directly, without the server, then opens the window and scrolls far
// down.
void listAHundred(Play& play) {
  for (int n = 0; n < 100; ++n) {
    // The reference is to the general, not to his place in the vector, so it would stay good even
    // if the vector grew.
    auto& general = *Play::me().QVWujiangLis.emplace_back(std::make_shared<model::QVWujiangData>());
    general.severid = 9000 + n;
    // The two remainders give 20 different types, since 5 and 4 share no factor: n = 7 gives 11011
    // + 2000 + 30 = 13041.
    general.resteId(11011 + 1000 * (n % 5) + 10 * (n % 4));
  }
  play.open("wujiangshagnzhenwin", std::string("0"));
  play.scroll("wujiangshagnzhenwin", 9000);
}

// Puts 300 pieces into the pack before the window opens. They share five item ids but differ in id
// and value: n = 7 gives id 9007, item 90033 and value 7.
void offerThreeHundred(Play& play) {
  for (int n = 0; n < 300; ++n)
    Play::me().packlib_new.setData({core::Fields(platform::Json{
        {"id", 9000 + n}, {"itemid", 90013 + 10 * (n % 5)}, {"zd", 4}, {"zdv", n}})});
  play.open("qvwjzbwear", generals::GearSlot{.manid = GUAN_YU, .sendid = 3});
  play.scroll("qvwjzbwear", 9000);
}

// Must stand before the table: objects in one file are initialized from top to bottom, and the
// entries copy it.
const Arrival NEW_ROLE{.player = "newcomer"};

// Keep window and name unique as a pair. Designated initializers must follow the order in which
// the fields are declared, so a new field can't be put just anywhere in an entry.
const Visits generalsVisits{{
    {.window = "qvwujiangwin"},
    {.window = "qvwujiangwin",
     .name = "advisors",
     .then =
         [](Play& play) {
           play.tap("qvwujiangwin", "tab1");
           play.tap("qvwujiangwin", "general_604");
         }},
    {.window = "qvwujiangwin", .name = "viewed", .then = viewFromTheList(LU_BU)},
    {.window = "qvwujiangwin", .name = "every_portrait", .then = showEveryPortrait},
    {.window = "qvwujiangwin", .name = "empty", .arrival = NEW_ROLE},
    {.window = "qvwjqianghuawin", .name = "stars", .data = GUAN_YU},
    {.window = "qvwjqianghuawin", .name = "grade", .data = XU_SHU, .then = strengthen("tab1")},
    {.window = "qvwjqianghuawin",
     .name = "last_grade",
     .data = ZHANG_FEI,
     .then = strengthen("tab1")},
    {.window = "qvwjqianghuawin", .name = "office", .data = GUAN_YU, .then = strengthen("tab2")},
    {.window = "qvwjqianghuawin", .name = "top_office", .data = LU_BU, .then = strengthen("tab2")},
    {.window = "qvronglianwin",
     .name = "seclusion",
     .then =
         [](Play& play) {
           play.tap("qvronglianwin", "tab2");
           play.tap("qvronglianwin", "item_20214");
         }},
    {.window = "qvronglianwin",
     .name = "no_books",
     .arrival = NEW_ROLE,
     .then = [](Play& play) { play.tap("qvronglianwin", "tab2"); }},
    {.window = "wujiangshagnzhenwin", .data = std::string("0")},
    {.window = "wujiangshagnzhenwin", .name = "long", .open = listAHundred},
    {.window = "wujiangshagnzhenwin",
     .name = "empty",
     .arrival = NEW_ROLE,
     .data = std::string("1")},
    {.window = "wujiangwupinduihuanWin"},
    {.window = "wujiangwupinduihuanWin",
     .name = "advisors",
     .then =
         [](Play& play) {
           play.tap("wujiangwupinduihuanWin", "btn_right");
           play.scroll("wujiangwupinduihuanWin", 710);
         }},
    {.window = "wujiangchuanchengwin", .data = GUAN_YU},
    {.window = "wujiangchuanchengwin", .name = "at_the_cap", .data = LU_BU},
    {.window = "qvwjzjgxwin", .data = HUANG_ZHONG},
    {.window = "qvwjleanwin",
     .data = GUAN_YU,
     .then = [](Play& play) { play.tap("qvwjleanwin", "item_70007"); }},
    {.window = "qvwjleveupwin",
     .data = GUAN_YU,
     .then = [](Play& play) { play.tap("qvwjleveupwin", "btn_choise1"); }},
    {.window = "qvwjleveupwin",
     .name = "no_books",
     .data = LU_BU,
     .then = [](Play& play) { play.tap("qvwjleveupwin", "btn_choise2"); }},
    {.window = "qvwjzbwear", .data = generals::GearSlot{.manid = GUAN_YU, .sendid = 3}},
    {.window = "qvwjzbwear", .name = "long", .open = offerThreeHundred},
    {.window = "qvwjzbwear",
     .name = "empty",
     .arrival = NEW_ROLE,
     .data = generals::GearSlot{.sendid = 2}},
    {.window = "qvwjzbwearwinhas", .open = wornBy(GUAN_YU, 352)},
    {.window = "qvwjzbwearwinhas", .name = "all_buttons", .open = wornBy(LU_BU, 3013)},
    {.window = "qvwujiangskillinfowin",
     .name = "skill",
     .open =
         [](Play& play) {
           // This window is reached from another one, so the entry opens the roster itself and
           // taps the fourth skill, as the index counts from 0.
           play.open("qvwujiangwin");
           play.tap("qvwujiangwin", "skill", 3);
         }},
    {.window = "qvwujiangskillinfowin",
     .name = "item",
     .data = InfoRequest{.typa = InfoRequest::ITEM, .id = 20000}},
    {.window = "qvwujiangskillinfowin",
     .name = "wing_skill",
     .data = InfoRequest{.typa = InfoRequest::WING_SKILL, .name = "疾风", .skillid = "37002"}},
    {.window = "qvwujiangskillinfowin",
     .name = "longest",
     .data =
         InfoRequest{.typa = InfoRequest::WING_SKILL,
                     .name = "斩将夺旗LV.10",
                     .introduction = "直取敌将，造成300%武力伤害，36%几率令其一回合不能出手。"}},
    {.window = "qvwujiangskillinfowin",
     .name = "gift_pack",
     .data = InfoRequest{.typa = InfoRequest::GIFT_PACK, .itemid = 40057, .x = 100, .y = 700}},
}};

}  // namespace
