/*
 * Plays the gem windows against a server, from setting and raising gems to converting, decomposing
 * and taking them out, and checks after the main steps that client and server agree. Two tables
 * follow. GEM_COMMANDS says for each command how to reach the button that sends it, and SLOW_GEMS
 * describes taps made around a late reply, with the command that they must not cause.
 */
#include "core/language.h"
#include "features/gems/commands.h"
#include "support/dead_ends.h"
#include "support/slow_lines.h"

namespace {

constexpr const char* SPARE = "qvbaoshixqwin";
constexpr const char* WORN = "qvbaoshixqwinin";
constexpr const char* LEVEL_UP = "qvbaoshileveupwin";

struct GemsPlayedTest : PlayedFixture {
  static gems::Row gear(int id) { return me().packlib_new.getItembyphpid(id); }

  // The list makes only the cells in view.
  void tapStack(const char* window, int gem) {
    const std::string id = "stack_" + std::to_string(gem);
    // Scrolling far back first gives a known start, wherever the list stood. Five steps of 250
    // then search the first 1250 of the list, and a gem further down would not be found.
    scroll(window, -2000);
    for (int rows = 0; rows < 5 && !shows(window, id); ++rows) scroll(window, 250);
    tap(window, id);
  }
};

TEST_F(GemsPlayedTest, TheVeteranSetsRaisesAndTakesOutGems) {
  enter();
  tap("bar", "btWujiang");
  tap("qvzhuangbeiwin", "icon_1");
  tap("qvzbwearwinhas", "xiangqian_btn");
  const double power = info().zhanli;
  tapStack(WORN, 20088);
  EXPECT_EQ(std::tuple(gear(301)->bs, gear(301)->zlxyz), std::tuple("20076,20067,20088,0", 60));
  EXPECT_GT(info().zhanli, power);

  EXPECT_TRUE(shows(WORN, "hand"));
  tap(WORN, "button_1");
  // Empties the record of sent commands, so that the next reading counts just the chain.
  commands();
  tap(LEVEL_UP, "shengji_5_btn");
  // Each command in the record ends with a space, so five spaces are five tries.
  EXPECT_EQ(std::ranges::count(commands(), ' '), 5);
  expectToAgreeWithTheServer();

  tap(LEVEL_UP, "btn_sel");
  // The window goes away between the first try and its reply. The chain must stop there, which
  // leaves one command instead of five.
  beforeReplyTo("s_gem_uplv", [this] { leave(LEVEL_UP); });
  commands();
  tap(LEVEL_UP, "shengji_5_btn");
  const std::string sent = commands();
  EXPECT_EQ(std::ranges::count(sent, ' '), 1) << sent;
  EXPECT_FALSE(shows(WORN, "hand"));
  // Whether the try succeeded is not fixed here, so the socket and its luck are compared with the
  // server's record and not with set numbers.
  const core::Fields told = serverRecord().list("zb").front();
  EXPECT_EQ(std::tuple(gear(301)->bs, gear(301)->tsxyz),
            std::tuple(told.text("bs"), told.integer("tsxyz")));

  tap(WORN, "btn_xiexia");
  EXPECT_EQ(gear(301)->bs, "0,0,0,0");
  // The luck of 60 went into the piece's zlxyz with the gem, and comes back to the bag with it.
  EXPECT_EQ(me().packlib_new.getItem(20088)->baoshiExp, 60);
  expectToAgreeWithTheServer();
}

TEST_F(GemsPlayedTest, AGemInAGeneralsPieceMakesHimStronger) {
  enter();
  // The general is held by his row, so the same object is read before and after; his strength has
  // to change in place by the gem's 49 and back.
  const auto general = me().QVWujiangLis.front();
  const auto force = general->wuLi;
  tap("bar", "btWujiang");
  tap("qvzhuangbeiwin", "wujiang_btn");
  tap("qvwujiangwin", "general_601");
  tap("qvwujiangwin", "cunrt_1");
  tap("qvwjzbwearwinhas", "xiangqian_btn");
  tapStack(SPARE, 20079);
  EXPECT_EQ(general->wuLi, force + 49);
  tap(SPARE, "btn_xiexia");
  EXPECT_EQ(general->wuLi, force);
  expectToAgreeWithTheServer();
}

TEST_F(GemsPlayedTest, HeConvertsDecomposesAndRaisesAGemToTheTop) {
  enter();
  open(LEVEL_UP, 20016);
  tap(LEVEL_UP, "zhuanhua_btn");
  tap("qvbaoshiZhuanhua", "up_btn");
  tap("qvbaoshiZhuanhua", "zhuanhua_btn");
  EXPECT_EQ(me().getPackCount(20017), 2);

  open(LEVEL_UP, 20067);
  tap(LEVEL_UP, "zhuanhua_btn");
  tap("qvbaoshiFenjie", "shengji_btn");
  tap(LEVEL_UP, "zhuanhua_btn");
  tap("qvbaoshiFenjie", "zhuanhua_btn");
  // A gem of level n breaks into n(n-1)/2 gems of level 1. 20067 is of level 6 and gives 15, on
  // top of the two converted before.
  EXPECT_EQ(me().getPackCount(20017), 17);

  open(LEVEL_UP, 20196);
  tap(LEVEL_UP, "shengji_5_btn");
  EXPECT_EQ(me().getPackCount(20206), 1);
  // 20196 is of level 19, so its rise to 20206 reaches the top, and the level window has closed by
  // itself.
  EXPECT_TRUE(dialogs().empty());
  expectToAgreeWithTheServer();

  tap("bar", "btWujiang");
  tap("qvzhuangbeiwin", "btn_gongmin");
  EXPECT_EQ(text("baoshigongmingAlert", "zb_name1"), gear(301)->spdata->title);
}

TEST_F(GemsPlayedTest, TheLastOf36GemsWakesTheResonanceAndTakingOffAPieceEndsIt) {
  platform::Json worn = platform::Json::array();
  // Nine pieces with four sockets each make 36. Only the fourth socket of the first piece is
  // empty, and its gems of level 5 are the lowest, so filling it with a 20079 gives a resonance of
  // 5.
  for (int position = 1; position <= 9; ++position)
    worn.push_back({{"id", position},
                    {"itemid", 11250 + position},
                    {"status", position},
                    {"bs", position == 1 ? "20056,20057,20058,0" : "20066,20067,20068,20069"}});
  enter({.orders = {"veteran " + platform::Json{{"zb", worn}}.dump()}});
  open(WORN, 1);
  tapStack(WORN, 20079);
  EXPECT_EQ(info().gemres, 5);
  goHome();
  tap("bar", "btWujiang");
  tap("qvzhuangbeiwin", "icon_1");
  tap("qvzbwearwinhas", "bt_xiexia");
  if (shows("alert")) tapText("alert", core::Language::getstr("qv_ac_138"));
  EXPECT_EQ(info().gemres, 0);
  expectToAgreeWithTheServer();
}

TEST_F(GemsPlayedTest, WithoutAnyGemHeIsShownTheWayToTheMarket) {
  enter({.orders = {R"(veteran {"gems": ""})"}});
  open(WORN, 303);
  // Piece 303 already holds a gem, so it opens without the hint even though the bag has none.
  EXPECT_FALSE(shows("alert"));
  close(WORN);
  open(WORN, 307);
  tapText("alert", core::Language::getstr("qv_ac_183"));
  EXPECT_TRUE(shows("qvsellmainwin"));
  EXPECT_TRUE(dialogs().empty());
}

// The lambdas copy the window, the button and the data, because they run after this function has
// returned.
DeadEnd gemCommand(const char* command, const char* window, int data, const char* button,
                   bool once = false) {
  return {.command = command,
          .window = window,
          .reach = [=](Play& play) { play.open(window, data); },
          .send = [=](Play& play) { play.tap(window, button); },
          .once = once};
}

const DeadEnd GEM_COMMANDS[] = {
    gemCommand("s_gem_xq", WORN, 307, "stack_20196", true),
    gemCommand("wj_zb_gemxq", SPARE, 353, "stack_20196", true),
    gemCommand("s_gem_xiex", WORN, 304, "bg_baoshi2", true),
    gemCommand("wj_zb_gemxx", SPARE, 352, "bg_baoshi1", true),
    gemCommand("s_gem_allxx", WORN, 304, "btn_xiexia"),
    gemCommand("wj_zb_gemallxx", SPARE, 352, "btn_xiexia"),
    gemCommand("s_gem_uplv", LEVEL_UP, 20036, "shengji_btn"),
    {.command = "s_gem_uplv",
     .name = "in_a_socket",
     .window = LEVEL_UP,
     .reach =
         [](Play& play) {
           play.open(WORN, 303);
           play.tap(WORN, "button_1");
         },
     .send = [](Play& play) { play.tap(LEVEL_UP, "shengji_5_btn"); },
     .refusal = R"({"ret":5})"},
    gemCommand("s_gem_zh", "qvbaoshiZhuanhua", 20016, "zhuanhua_btn"),
    gemCommand("z_gem_decompose", "qvbaoshiFenjie", 20036, "zhuanhua_btn"),
};
NO_DEAD_END(gems, GEM_COMMANDS);

// A helmet's gem that is sure to rise, and its twins in the bag, with `luck`.
Arrival withTwins(int luck) {
  // 20127 is a gem of level 12 whose last digit is 7, and the piece keeps the luck of that kind in
  // polxyz.
  const platform::Json helmet{
      {"id", 1}, {"itemid", 11251}, {"status", 1}, {"bs", "20127,0,0,0"}, {"polxyz", 120}};
  // Each stack reads as item, count and luck. The many 20017 are the level 1 gems that the tries
  // use up, and 20137 is what a risen 20127 becomes.
  const platform::Json his{{"zb", {helmet}},
                           {"gems", "20017,999,0|20127,3," + std::to_string(luck) + "|20137,1,0"}};
  return {.orders = {"veteran " + his.dump()}};
}

const SlowLine SLOW_GEMS[] = {
    {.name = "the next level of a gem whose twin has risen",
     .arrival = withTwins(0),
     .reach =
         [](Play& play) {
           // The fixed seed matters: if the twin rose by itself, its chain would rightly go on
           // with 20137, and the command forbidden below would prove nothing.
           play.order("seed 5489");  // the twin's own five tries fail
           play.open(WORN, 1);
           play.tap(WORN, "button_1");
         },
     .first = [](Play& play) { play.tap(LEVEL_UP, "shengji_btn"); },
     .then =
         [](Play& play) {
           play.close(LEVEL_UP);
           play.open(LEVEL_UP, 20127);
           play.tap(LEVEL_UP, "shengji_5_btn");
         },
     .mayNotSend = "s_gem_uplv&itemid=20137",
     .isTold = false},
    {.name = "gold for luck that is used up",
     .arrival = withTwins(120),
     .reach = [](Play& play) { play.open(LEVEL_UP, 20127); },
     .first = [](Play& play) { play.tap(LEVEL_UP, "shengji_btn"); },
     .then =
         [](Play& play) {
           // The reopened window may still show the luck of 120 while the first reply is under
           // way. A rise sets that luck to 0, so gold must not be spent on the strength of the old
           // number.
           play.close(LEVEL_UP);
           play.open(LEVEL_UP, 20127);
           play.tap(LEVEL_UP, "btn_sel");
           play.tap(LEVEL_UP, "shengji_btn");
         },
     .mayNotSend = "usemoney=1"},
    {.name = "the gem beside the one that he wants",
     .reach = [](Play& play) { play.open(WORN, 307); },
     .first = [](Play& play) { play.tap(WORN, "stack_20207"); },
     .then =
         [](Play& play) {
           // 20196 stood there, until the list closed up.
           play.afterReplyTo("s_gem_xq", [&play] { play.tapAtOnce(WORN, "stack_20088"); });
         },
     .mayNotSend = "itemid=20088",
     .isTold = false},
};
NO_SURPRISE(gems, SLOW_GEMS);

}  // namespace
