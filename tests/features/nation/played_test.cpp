// The nation war from the home page to its last button, and the map that leads to it.

#include "display/texture.h"
#include "features/generals/commands.h"
#include "features/generals/taps.h"
#include "features/nation/city/taps.h"
#include "resources/res_lib.h"
#include "support/places.h"
#include "support/played_fixture.h"
#include "ui/blocks/marks.h"
#include "ui/widgets/button.h"

namespace {

using namespace std::chrono_literals;
using namespace city_taps;

constexpr const char *MAP = "qvtymainwin", *SIEGE = "qvtyjudianwin";

// These helpers read either what the page shows or what the client's model holds, so a test can
// set one against the other and against the server's reply.
struct NationPlayedTest : PlayedFixture {
  // The dot on the home page's button of the nation war.
  bool dotted() {
    // The first RedDot among the button's children decides. A button without a dot answers false,
    // just like one whose dot is hidden.
    for (display::DisplayObject* child : part<ui::BrelNewButton>("mainwin", "btn_4").children())
      if (const auto* dot = dynamic_cast<ui::RedDot*>(child)) return dot->shown();
    return false;
  }
  // One leading character is cut off before the number is read, so "x11700" gives 11700. An empty
  // text throws, which fails the test.
  double amount(const char* id) { return std::stod(text(CITY, id).substr(1)); }  // reads "x11700"

  // Sums up the role as one line of text, so that two logins can be compared with a single
  // EXPECT_EQ. Stacks are added up by title in a sorted map: rows of 3 and 2 of the same title
  // read "x5", and the order of the rows in the pack doesn't matter.
  static std::string belongings() {
    std::map<std::string, int> counts;
    for (const auto& row : me().packlib_new.list) counts[row->spdata->title] += row->itemcount;
    std::string all = "nation " + std::to_string(info().zhenying);
    for (const double purse : {info().coin, info().money, info().ty_grain, info().ty_gredit})
      all += " " + core::toText(purse);
    for (const auto& [title, count] : counts) all += " " + title + "x" + std::to_string(count);
    return all;
  }
};

TEST_F(NationPlayedTest, ANewRoleIsCalledBackForWhatHisGeneralHasGathered) {
  enter({.player = "newcomer"});
  generals_taps::winTheFirstSouls(*this);
  generals::Wj_get_wj(11011);
  settle();
  until([] { return info().coin >= 10'000; }, 3h);
  goHome();
  tap("mainwin", "btn_4");
  tap(MAP, "button_6");
  // The id comes from the newcomer's own list, and at(0) throws if the list is empty, so he must
  // have won his general by now.
  dispatch(*this, "general_" + std::to_string(me().QVWujiangLis.at(0)->severid));
  // The last choice is the one that counts below. Ending on four hours gives the "03:59:" on the
  // map and the jump of 14400 seconds; with the pairs swapped, the gathering would run for eight.
  for (const auto& [box, shown] :
       {std::pair{"btn_set2", "<8小时可得>"}, {"btn_set1", "<4小时可得>"}}) {
    tap(CITY, "btn_biangeng");
    tap(HOURS, box);
    tap(HOURS, "button_queren");
    EXPECT_EQ(text(CITY, "text_time"), shown);
  }
  tap(CITY, "btn_muji");
  EXPECT_FALSE(part<ui::BrelNewButton>(CITY, "btn_mujilingqu").enabledEx());
  close(CITY);
  // The seconds are left open, because some may have passed since the start.
  EXPECT_TRUE(text(MAP, "textarea_6").starts_with("03:59:"));

  goHome();
  EXPECT_FALSE(dotted());
  // 4 x 3600 = 14400 seconds, the whole of the chosen time. The dot may follow a little later, so
  // it is waited for.
  order("later 14400");
  until([this] { return dotted(); }, 10min);
  tap("mainwin", "btn_4");
  tap(MAP, "button_6");
  // The offers must be read before the reward is taken. Grain is expected as the old purse plus
  // the offer. Silver is checked against the reply's addcoin, and medals against the whole count
  // in the pack, which holds because he had none before.
  const double grain = info().ty_grain + amount("text_getliangcao");
  const double silver = amount("text_getcoin"), medals = amount("text_getother");
  tap(CITY, "btn_mujilingqu");
  EXPECT_EQ(info().ty_grain, grain);
  EXPECT_EQ(lastReply("s_ty_mj_reward").real("addcoin"), silver);
  EXPECT_EQ(me().getPackCount(21128), medals);
  close(CITY);
  EXPECT_FALSE(shows(MAP, "textarea_6"));
  goHome();
  EXPECT_FALSE(dotted());
  expectToAgreeWithTheServer();
}

TEST_F(NationPlayedTest, WhatTheVeteranForgesTradesAndGivesUpIsStillSoAfterANewLogin) {
  enter({.orders = {"muster"}});
  open(MAP);
  tap(MAP, "button_6");
  tap(CITY, "tab0");
  // Each forging is expected to bring up the window of the piece, which is closed before the
  // button is tapped again. The time is looked for after the third.
  for (int piece = 0; piece < 3; ++piece) {
    tap(CITY, "btn_gf_dazao");
    close("qvzbinfowin");
  }
  EXPECT_TRUE(shows(CITY, "text_gf_time"));
  close(CITY);

  tap(MAP, "button_4");
  dispatch(*this, "general_601");
  tap(CITY, "btn_dashangj");
  // Read before the trades, since the check below is on their sum: one purchase of the first offer
  // and two of the second cost 20 gold together.
  const double gold = info().money;
  for (const char* offer : {"btn_sj_gm1", "btn_sj_gm2", "btn_sj_gm2"}) tap(CITY, offer);
  EXPECT_EQ(info().money, gold - 20);
  EXPECT_EQ(text(CITY, "text_dsj_ned1"), "x40");
  close(CITY);

  tap(MAP, "buttond_2");
  // Choosing the second aid greys its button and leaves the first one open to a change of mind.
  tap(AID, "yuanzhuBtn2");
  EXPECT_TRUE(part<ui::BrelNewButton>(AID, "yuanzhuBtn1").enabledEx());
  EXPECT_FALSE(part<ui::BrelNewButton>(AID, "yuanzhuBtn2").enabledEx());
  tap(AID, "button_kuozhan");
  tap(GRANARY, "button_kuozhan");
  tap(GRANARY, "granary");
  tap(CAPACITY, "btn_cuilian");
  EXPECT_EQ(text(GRANARY, "text_curHas"), "0/150000");

  goHome();
  // He leaves his guild before he changes his nation. The pair further down checks both at once:
  // nation 3 and clan 0.
  tap("bar", "btClan");
  tap("Group", "tuihui");
  tap("bptuibang", "btn_queren");
  goHome();
  tap("mainwin", "btn_xiulian");
  tap("xiulianserverwin", "btn_guoji");
  tap("qvzhuanhuanguojiwin", "btn_wu");
  tap("qvzhuanhuanguojiwin", "btn_zhuanhuan");
  tap("qvzhuanhuanguojialartwin", "queding_btn");
  EXPECT_EQ(std::pair(info().zhenying, info().clanid), std::pair(3, 0));
  // The change of nation has used up the token.
  EXPECT_EQ(me().getPackCount(21137), 0);

  expectToAgreeWithTheServer();
  // Noted after the client and the server agree and before the new login, so that a difference
  // afterwards means something was not kept.
  const std::string had = belongings();
  enterAgain();
  EXPECT_EQ(belongings(), had);

  open(MAP);  // his general has left the old capital with him
  tap(MAP, "button_5");
  dispatch(*this, "general_601");
  EXPECT_EQ(text(CITY, "btn_wjadd"), "更换部将");
}

TEST_F(NationPlayedTest, FiftyRoundsGiveBothAtlasesBackAndLeaveNothingBehind) {
  enter();
  // One round opens the map, a city and a siege, and ends on the home page, so that the counts are
  // taken in the same place each time.
  const auto round = [this] {
    open(MAP);
    tap(MAP, "button_4");
    close(CITY);
    tap(MAP, "btnjudian_1");
    EXPECT_TRUE(shows(SIEGE, "btn_gongzhan"));
    goHome();
  };
  // Three counts in one tuple, so that growth in one of them is enough to fail the comparison.
  const auto counts = [] {
    return std::tuple(display::DisplayObject::alive(), display::Sheet::held(),
                      core::ViewControl::getInstance().listeners());
  };
  round();
  round();  // from now on, the home page has been left and opened again
  const auto before = counts();
  // Two rounds are already done, so this adds 48 to make fifty. It stops at the first failure
  // instead of repeating it round after round.
  for (int more = 2; more < 50 && !HasFailure(); ++more) round();
  EXPECT_EQ(counts(), before) << "objects, pictures, listeners";
  const auto& pictures = resources::ResLib::getInstance();
  // Back on the home page, the library must no longer hand out a picture from the atlas of the map
  // or of the siege.
  EXPECT_FALSE(pictures.getTexture("tystageicon", "qvtymainbg"));
  EXPECT_FALSE(pictures.getTexture("tyjudian", "qvjudianbg"));
}

// Where the map's picture has its cities and fortresses, each by the middle of its foot.
struct PaintedPlace {
  // The foot is counted in pixels from the upper left corner of the map's picture, not of the
  // screen.
  const char *part, *label;
  display::Point foot;
};
constexpr PaintedPlace CITIES[] = {
    {"button_1", "textarea_1", {410, 500}}, {"button_2", "textarea_2", {725, 690}},
    {"button_3", "textarea_3", {600, 470}}, {"button_4", "textarea_4", {190, 930}},
    {"button_5", "textarea_5", {850, 985}}, {"button_6", "textarea_6", {810, 450}}};
// For a fortress the label is its effect, which has to cover the same spot as the button.
constexpr PaintedPlace FORTRESSES[] = {{"btnjudian_1", "effect_1", {233, 524}},
                                       {"btnjudian_2", "effect_2", {922, 712}},
                                       {"btnjudian_3", "effect_3", {513, 872}}};

TEST(TerritoryMapTest, EverythingLiesOnItsPlaceOfTheMapOnHighAndLowScreens) {
  for (const int height : {1920, 1482}) {
    SCOPED_TRACE(height);
    Play play({1080, height});
    play.enter();
    // Taking the server's own time as the start makes these gatherings fresh ones. All six cities
    // get one, so that every label has something to show.
    const auto now = std::to_string(play.serverRecord().integer("stime"));
    platform::Json gatherings = platform::Json::array();
    for (int city = 1; city <= 6; ++city) gatherings.push_back({std::to_string(city), "3", now});
    // Opening the map is what asks for s_ty_open, so the answer has to be laid ready first.
    play.answerNext("s_ty_open",
                    platform::Json{{"ret", 0}, {"jdi", "2,1,2"}, {"mujii", gatherings}}.dump());
    play.open(MAP);
    const auto placeIn = [&play](const char* id) { return placeOf(play.part(MAP, id)); };
    const display::Rect map = placeIn("map"), header = placeIn("panel_32");
    const display::Rect foot = placeIn("panel_bottom");
    for (const PaintedPlace& city : CITIES) {
      SCOPED_TRACE(city.part);
      const double x = map.x + city.foot.x, y = map.y + city.foot.y;
      const display::Rect sign = placeIn(city.part), label = placeIn(city.label);
      // The sign stands centred over the foot to within 10 pixels and begins below the header.
      EXPECT_NEAR(sign.x + sign.width / 2, x, 10);
      EXPECT_GT(sign.y, header.y + header.height);
      EXPECT_LT(sign.y + sign.height / 2, y - 40);  // its plate is the upper half
      // The label is centred to within 20 pixels, starts within 40 of the foot, and must end above
      // the bottom panel, which is tightest on the low screen.
      EXPECT_NEAR(label.x + label.width / 2, x, 20);
      EXPECT_NEAR(label.y, y, 40);
      EXPECT_LT(label.y + label.height, foot.y);
    }
    for (const PaintedPlace& fortress : FORTRESSES) {
      SCOPED_TRACE(fortress.part);
      // A point 40 pixels above the foot: (233, 524) gives (233, 484) on the map. Button and
      // effect must both contain it.
      const display::Point gate{map.x + fortress.foot.x, map.y + fortress.foot.y - 40};
      EXPECT_TRUE(placeIn(fortress.part).contains(gate));
      EXPECT_TRUE(placeIn(fortress.label).contains(gate));
    }
    EXPECT_EQ(play.logged(), "");
  }
}

}  // namespace
