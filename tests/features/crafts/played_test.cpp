/*
 * Plays the crafts by tapping through the windows as a player would, and checks bag, gold and gear
 * afterwards. Each of the three sessions ends by comparing the client's state with the server's,
 * so a wrong booking shows even where no line checks it. The helpers take a Play, which lets the
 * sessions share them with the two tables at the end. Those tables tell NO_DEAD_END and
 * NO_SURPRISE how to reach a window and which taps send its command.
 */
#include "../bag/taps.h"
#include "core/convert.h"
#include "support/dead_ends.h"
#include "support/slow_lines.h"

namespace {

constexpr const char* ENHANCING = "qvzbdianhuawin";
constexpr const char* COMPOSING = "qvdianhuahecheng";
constexpr const char* TRANSFER = "taozhuangzhuanyi";
constexpr const char* REFINING = "zhbeixilianWin";
constexpr const char* RAISING = "qvbjzbtipinwin";
constexpr const char* SCROLLS = "canzhangAlert";

// Looks in one list of gear and falls back on the other, so an id that is in both gives the row of
// the first. The id has to be in one of them, as the sessions use the row at once.
model::PackItemLibQV::Row pieceOf(std::int32_t id) {
  const model::PackItemLibQV& bag = Play::me().packlib_new;
  return bag.getItembyphpid(id) ? bag.getItembyphpid(id) : bag.getwjzbItembyphpid(id);
}

// The piece is looked up when the returned function runs, not when the table below is built, since
// at that time there is no bag to look in.
auto openingOn(const char* window, std::int32_t id) {
  return [=](Play& play) { play.open(window, pieceOf(id)); };
}

void toTheCharms(Play& play) {
  play.goHome();
  bag_taps::opening(21100, "L")(play);
}

void enhanceCheaply(Play& play) {
  play.tap(ENHANCING, "bt_selct1");
  play.tap(ENHANCING, "btn_dianhua");
}

void refineOnce(Play& play) {
  // A roll that still waits for an answer is turned down first, which is why this can be called
  // again and again in a loop.
  if (play.shows(REFINING, "btn_baoliu")) play.tap(REFINING, "btn_baoliu");
  play.tap(REFINING, "btn_xilian");
}

using CraftsPlayedTest = PlayedFixture;

TEST_F(CraftsPlayedTest, TheVeteranEnhancesToTheLimitComposesCharmsAndReadsAllHisScrolls) {
  enter();
  const double power = info().zhanli;
  tap("bar", "btWujiang");
  tap("qvzhuangbeiwin", "icon_6");
  tap("qvzbwearwinhas", "dianhua_btn");
  // Eleven rounds are one more than the limit of ten, so at least the last one must change
  // nothing.
  for (int tries = 0; tries < 11; ++tries) enhanceCheaply(*this);
  EXPECT_EQ(pieceOf(305)->dhnum, 10);
  EXPECT_GT(info().zhanli, power);

  goHome();
  // This piece is of the other kind, the one that pieceOf finds with its second lookup.
  open(ENHANCING, pieceOf(352));
  enhanceCheaply(*this);
  EXPECT_GT(pieceOf(352)->sxv, 0);

  const int charms = me().getPackCount(21101);
  toTheCharms(*this);
  tap(COMPOSING, "zhuanhua_btn");
  EXPECT_EQ(me().getPackCount(21101), charms + 1);
  bag_taps::tapItem(*this, 21104);
  tap(SCROLLS, "btn_quanbu");
  EXPECT_EQ(me().getPackCount(21104), 0);
  expectToAgreeWithTheServer();
}

TEST_F(CraftsPlayedTest, HeRefinesWithALockUntilALineIsAddedKeepsAndReplaces) {
  enter();
  const auto ring = pieceOf(2013);
  // Splits the ring's text anew at each call, so it shows what the replies have changed, while
  // "before" stays a copy of the start.
  const auto entries = [&] { return core::splitToKeep(ring->anjin, '|'); };
  const std::vector<std::string> before = entries();
  tap("bar", "btPackn");
  bag_taps::tapItem(*this, ring->itemid);
  tap("qvzbinfoanjinwin", "xilian_btn");
  tap(REFINING, "btn_xuan1");
  // What a roll brings isn't known beforehand, so he tries until a line is added, but twenty times
  // at most.
  for (int tries = 0; tries < 20 && entries().size() == before.size(); ++tries) refineOnce(*this);
  EXPECT_TRUE(shows(REFINING, "btn_xuan3"));
  tap(REFINING, "btn_baoliu");
  // The lines start at index 2, so index 3 is the second line. It wasn't locked, but turning down
  // the roll has to leave it as it was.
  EXPECT_EQ(entries().at(3), before.at(3));

  refineOnce(*this);
  // Has to be read before the tap, because the new value is then expected in the column of the
  // current ones.
  const std::string rolled = text(REFINING, "shuxingbian2");
  tap(REFINING, "btn_tihuan");
  EXPECT_EQ(text(REFINING, "shuxingtext2"), rolled);
  // Index 2 is the first line, which btn_xuan1 has locked since the start.
  EXPECT_EQ(entries().at(2), before.at(2));

  // Nothing is checked in this loop itself; the comparison with the server below covers both
  // pieces.
  for (const std::int32_t worn : {306, 2041}) {
    goHome();
    open(REFINING, pieceOf(worn));
    refineOnce(*this);
    tap(REFINING, "btn_tihuan");
  }
  expectToAgreeWithTheServer();
}

TEST_F(CraftsPlayedTest, HeRaisesAWornPieceWithCopiesAndASpareOneWithGold) {
  enter();
  const int gems = me().getPackCount(20018);
  tap("bar", "btWujiang");
  tap("qvzhuangbeiwin", "wujiang_btn");
  tap("qvwujiangwin", "tab1");
  tap("qvwujiangwin", "general_604");
  tap("qvwujiangwin", "cunrt_4");
  tap("qvwjzbwearwinhas", "tipin_btn");
  tap(RAISING, "btn_tipin");
  // Raising changes the item id, but the piece keeps its own id, so pieceOf(354) still finds it.
  EXPECT_EQ(pieceOf(354)->itemid, 90044);
  EXPECT_EQ(me().getPackCount(20018), gems + 1);

  // Read only now, so that the first raise doesn't count in the 500 gold of the second.
  const double gold = info().money;
  goHome();
  bag_taps::opening(90022)(*this);
  tap("qvzbinfowin", "btn_tipin");
  tap(RAISING, "xuanze_btn");
  tap(RAISING, "btn_tipin");
  EXPECT_EQ(pieceOf(2031)->itemid, 90032);
  EXPECT_EQ(info().money, gold - 500);
  expectToAgreeWithTheServer();
}

// Here "reach" leads up to the point where the taps in "send" can send the command. The transfer
// and the raise are marked "once": the one empties its source, the other uses up copies.
const DeadEnd CRAFTS_COMMANDS[] = {
    {.command = "s_zb_dh",
     .window = ENHANCING,
     .reach = openingOn(ENHANCING, 305),
     .send = enhanceCheaply},
    {.command = "wj_zb_dh",
     .window = ENHANCING,
     .reach = openingOn(ENHANCING, 352),
     .send = enhanceCheaply},
    {.command = "z_dianHuaFu_compose",
     .window = COMPOSING,
     .reach = toTheCharms,
     .send = [](Play& play) { play.tap(COMPOSING, "zhuanhua_btn"); }},
    {.command = "s_use_canjuan",
     .window = SCROLLS,
     .reach =
         [](Play& play) {
           play.goHome();
           bag_taps::opening(21104)(play);
         },
     .send = [](Play& play) { play.tap(SCROLLS, "btn_shiyong"); }},
    {.command = "dz_zy",
     .window = TRANSFER,
     .reach = openingOn(TRANSFER, 2014),
     .send =
         [](Play& play) {
           // The target is picked in a second window, and only after its btn_queren can the
           // transfer be sent.
           play.tap(TRANSFER, "btn_xuanze");
           play.tap("qvzbwearwin", "btn_chuan");
           play.tap("qvzbwearwin", "btn_queren");
           play.tap(TRANSFER, "btn_zhuanyi");
         },
     .once = true},
    {.command = "zb_xl",
     .window = REFINING,
     .reach = openingOn(REFINING, 2013),
     .send = refineOnce},
    {.command = "zb_xl_set",
     .window = REFINING,
     .reach =
         [](Play& play) {
           // A roll can only be settled when there is one, so the refine belongs to the way there
           // and not to the taps that are tried.
           play.open(REFINING, pieceOf(306));
           refineOnce(play);
         },
     .send = [](Play& play) { play.tap(REFINING, "btn_tihuan"); }},
    {.command = "wj_zb_tp",
     .window = RAISING,
     .reach = openingOn(RAISING, 354),
     .send = [](Play& play) { play.tap(RAISING, "btn_tipin"); },
     .once = true},
};
NO_DEAD_END(crafts, CRAFTS_COMMANDS);

// In each row "first" sends a command, and "then" goes on before its reply is in. The "&" in
// "zb_xl&" matters: without it the text would also match zb_xl_set, which the first tap sends.
const SlowLine SLOW_CRAFTS[] = {
    {.name = "a lock on a line that is being replaced",
     .reach =
         [](Play& play) {
           play.open(REFINING, pieceOf(306));
           refineOnce(play);
         },
     .first = [](Play& play) { play.tap(REFINING, "btn_tihuan"); },
     .then =
         [](Play& play) {
           // Closing and opening again gives a new dialog, so what is still under way can't be
           // remembered by the old one alone.
           play.close(REFINING);
           play.open(REFINING, pieceOf(306));
           play.tap(REFINING, "btn_xuan1");
           play.tap(REFINING, "btn_xilian");
         },
     .mayNotSend = "zb_xl&"},
    {.name = "a copy that a general is just putting on",
     .reach =
         [](Play& play) {
           // The general is about to wear a piece that would otherwise count as a spare copy for
           // raising 354.
           play.open("qvwujiangwin");
           play.tap("qvwujiangwin", "general_601");
           play.tap("qvwujiangwin", "cunrt_4");
           play.tap("qvwjzbwear", "btn_chuan", 1);
         },
     .first = [](Play& play) { play.tap("qvwjzbwear", "btn_queren"); },
     .then =
         [](Play& play) {
           play.open(RAISING, pieceOf(354));
           play.tap(RAISING, "btn_tipin");
         },
     .mayNotSend = "wj_zb_tp"},
};
NO_SURPRISE(crafts, SLOW_CRAFTS);

}  // namespace
