/*
 * Tests the gem windows without a server: each test fills the bag, opens a window, taps, compares
 * the command sent and then hands in the reply itself. The replies change the bag, the pieces and
 * the hero's info, which the tests read back through stack() and the rows they hold. Reading
 * commands() or toasts() also empties them, so each check covers what happened since the last one.
 * A gem's last digit is its kind, sent as type 1 for 6, 2 for 9, 3 for 8 and 4 for 7.
 */
#include "core/language.h"
#include "features/gems/rules.h"
#include "support/dialog_fixture.h"

namespace {

struct GemWindowsTest : DialogFixture {
  GemWindowsTest()
      : DialogFixture({"qvbaoshixqwin", "qvbaoshixqwinin", "qvbaoshileveupwin", "qvbaoshiFenjie",
                       "qvbaoshiZhuanhua", "baoshigongmingAlert"}) {
    info.coin = 100'000;
  }

  gems::Row addPiece(int id, int item, const std::string& sockets, int status = 0) {
    // The new piece is expected at the end of the list, where the next line takes it from. Its
    // polxyz of 30 is the luck of a gem whose number ends in 7, which later tests rely on.
    bag.setData({core::Fields(platform::Json{
        {"id", id}, {"itemid", item}, {"bs", sockets}, {"status", status}, {"polxyz", 30}})});
    return bag.list.back();
  }
  std::string stack(int gem) const {
    // Gives count and luck, such as "1 at 0", or "none" once the stack has left the bag.
    const gems::Row row = bag.getItem(gem);
    return row ? std::to_string(row->itemcount) + " at " + std::to_string(row->baoshiExp) : "none";
  }
  static std::string said(const char* key) { return "8 " + core::Language::getstr(key) + "|"; }

  model::PackItemLibQV& bag = me.packlib_new;
};

TEST_F(GemWindowsTest, AnInlayIsRefusedForItsKindFirstAndThenForWantOfASocket) {
  bag.setBaoshiData("20016,1,0|20028,2,10|20039,1,0");
  const gems::Row piece = addPiece(7, 11133, "20106,0,0,0");  // of quality 3: two sockets
  core::openWindow("qvbaoshixqwin", piece);
  // A 20106 lies in the first socket, and 20016 is of the same kind. The refusal names the kind
  // although the second socket is still free.
  tapOn("stack_20016");
  EXPECT_EQ(toasts(), said("qv_ac_284"));

  tapOn("stack_20028");
  EXPECT_EQ(commands(), "s_gem_xq&id=7&itemid=20028&t=3 ");
  EXPECT_TRUE(busy());
  answer(R"({"ret":0,"id":7,"itemid":20028,"bs":"20106,20028,0,0","zlxyz":10,"gemres":2})");
  // One of the two gems leaves the stack and takes its luck of 10 along into zlxyz. The piece's
  // polxyz belongs to another kind and stays at 30.
  EXPECT_EQ(std::tuple(stack(20028), piece->zlxyz, piece->polxyz, info.gemres, busy()),
            std::tuple("1 at 0", 10, 30, 2, false));

  // Both sockets are now full. The kind already present is still refused for its kind, the new
  // kind for want of a socket, and the third socket says that it is sealed.
  tapOn("stack_20016");
  tapOn("stack_20039");
  tapOn("bg_baoshi3");
  EXPECT_EQ(toasts(), said("qv_ac_284") + said("qv_ac_285") + said("bs_socket_sealed"));
  EXPECT_EQ(commands(), "");
}

// He sets the first of three, and the others move up.
TEST_F(GemWindowsTest, ATileThatHasJustChangedStandsForTheGemThatLayThere) {
  using namespace std::chrono_literals;
  // After the reply 20039 moves to the first place and 20028 to the second, where 20039 lay. Up to
  // 400 ms later a tap on the tile of 20028 still means 20039, and at 500 ms it means 20028. The
  // tile of 20039 took the place of the gem just used up, and stands for itself at once.
  const struct {
    const char* tile;
    platform::Duration later;
    std::string gem;
  } CASES[] = {{"stack_20028", 0ms, "20039"},
               {"stack_20028", 400ms, "20039"},
               {"stack_20028", 500ms, "20028"},
               {"stack_20039", 0ms, "20039"}};
  for (const auto& [tile, later, gem] : CASES) {
    SCOPED_TRACE(std::string(tile) + " " + std::to_string(later / 1ms));
    // The cases share one bag, so the gems and the piece of the case before have to go first.
    bag.list.clear();
    bag.setBaoshiData("20106,1,0|20039,2,0|20028,1,0");
    core::openWindow("qvbaoshixqwin", addPiece(7, 11155, "0,0,0,0"));
    tapOn("stack_20106");
    // A whole second passes before the reply, which shows that the 500 ms count from the change of
    // the list and not from the tap.
    pass(1s);
    answer(R"({"ret":0,"id":7,"itemid":20106,"bs":"20106,0,0,0"})");
    pass(later);
    tapOn(tile);
    EXPECT_NE(commands().find("itemid=" + gem), std::string::npos);
    answer(R"({"ret":1})");  // ends the busy cover
    core::send(core::CLOSE_WINDOW, "qvbaoshixqwin");
  }
}

TEST_F(GemWindowsTest, AGeneralsPieceHasItsOwnCommandsEvenWithTheIdOfAHerosPiece) {
  bag.setBaoshiData("20017,3,10");
  // Both pieces have the id 7. The reply names no more than that id, so the window has to remember
  // whose piece it asked for, or the hero's sockets would be overwritten.
  const gems::Row heros = addPiece(7, 11133, "20017,0,0,0");
  const gems::Row generals = addPiece(7, 90054, "20017,20029,0,0");
  core::openWindow("qvbaoshixqwin", generals);
  tapOn("bg_baoshi1");
  EXPECT_EQ(commands(), "wj_zb_gemxx&id=7&gemid=20017&gemtype=4&wjid=0 ");
  answer(R"({"ret":0,"id":7,"bs":"0,20029,0,0","zdl":0,
             "baoshiid":20017,"baoshicount":4,"baoshilucky":5})");
  // The count in the reply is the new total and not an addition: 3 becomes 4, and the luck goes
  // from 10 to 5.
  EXPECT_EQ(std::tuple(stack(20017), heros->bs), std::tuple("4 at 5", "20017,0,0,0"));

  tapOn("btn_xiexia");
  EXPECT_EQ(commands(), "wj_zb_gemallxx&id=7&wjid=0 ");
  answer(R"({"ret":0,"id":7,"bs":"0,0,0,0","zdl":0,"gems":"20029,1,15"})");
  EXPECT_EQ(std::tuple(stack(20029), generals->bs), std::tuple("1 at 15", "0,0,0,0"));
}

TEST_F(GemWindowsTest, AChainGoesOnWithTheRaisedGemAndEndsAfterFiveTries) {
  bag.setBaoshiData("20016,40,0|20036,2,20|20046,1,7");
  core::openWindow("qvbaoshileveupwin", bag.getItem(20036));
  tapOn("shengji_5_btn");
  EXPECT_EQ(commands(), "s_gem_uplv&itemid=20036&t=1&usemoney=0 ");
  answer(R"({"ret":0,"uplv":1,"itemid":20036,"upitemid":20046,"needitems":"20016,3",
             "needcoin":1500})");
  // The window has gone over to the raised gem: 7 is the luck that its stack already had, 1500 of
  // the 100000 silver are paid, and 2000 is the price of the next try.
  EXPECT_EQ(texts({"text_exp", "need_text"}), "7/40 98500/2000 ");
  // The successful try was the first of the five, so four more follow, all for the raised gem.
  for (int tries = 2; tries <= 5; ++tries) {
    EXPECT_EQ(commands(), "s_gem_uplv&itemid=20046&t=1&usemoney=0 ");
    answer(R"({"ret":0,"uplv":0,"itemid":20046,"luckyv":17,"needitems":"20016,4"})");
  }
  EXPECT_EQ(commands(), "");
  // Of the 40 small gems the rise took 3 and four failures 4 each, which leaves 21. The rise also
  // put the luck of the 20036 left behind back to 0.
  EXPECT_EQ(std::tuple(stack(20016), stack(20036), stack(20046)),
            std::tuple("21 at 0", "1 at 0", "2 at 17"));
}

TEST_F(GemWindowsTest, TapsDuringARunCountAsItsTries) {
  bag.setBaoshiData("20016,99,0|20036,1,0");
  core::openWindow("qvbaoshileveupwin", bag.getItem(20036));
  int tries = 0;
  // Each failed reply lets a running chain send its next try, so the loops below answer until no
  // command is waiting.
  const auto fail = [&] {
    answer(R"({"ret":0,"uplv":0,"itemid":20036})");
    ++tries;
  };
  for (const char* second : {"shengji_btn", "shengji_5_btn"}) {
    tries = 0;
    tapOn("shengji_5_btn");
    // One try is over and the second is already sent when the next button is tapped. The tap must
    // neither start a new run nor add to the five.
    fail();
    tapOn(second);
    while (!commands().empty()) fail();
    EXPECT_EQ(tries, 5) << second;
  }
  tries = 0;
  tapOn("shengji_btn");
  tapOn("shengji_5_btn");
  while (!commands().empty()) fail();
  EXPECT_EQ(tries, 5) << "the first tap is one of the five";
}

TEST_F(GemWindowsTest, AfterARefusedChainTheSingleButtonMakesOneTry) {
  bag.setBaoshiData("20036,1,0");
  core::openWindow("qvbaoshileveupwin", bag.getItem(20036));
  // There are no small gems in the bag, so the first tap fails for want of them. With gold
  // selected the second fails as well, as 29 is one short of the price of 30.
  tapOn("shengji_btn");
  tapOn("btn_sel");
  info.money = 29;
  tapOn("shengji_btn");
  EXPECT_EQ(toasts(), said("qv_ac_338") + said("qv_ac_338"));

  info.money = 60;
  // Each refusal must also forget the tries that were left, or the single button would go on with
  // the old chain afterwards.
  for (const auto& [ret, key] : {std::pair{4, "qv_ac_78"}, {5, "qv_ac_76"}, {6, "qv_ac_77"}}) {
    tapOn("shengji_5_btn");
    answer(R"({"ret":)" + std::to_string(ret) + "}");
    EXPECT_EQ(toasts(), said(key));
  }
  tapOn("shengji_btn");
  EXPECT_EQ(commands(), "s_gem_uplv&itemid=20036&t=1&usemoney=1 ");
  answer(R"({"ret":0,"uplv":0,"itemid":20036,"luckyv":10,"needmoeny":30})");
  // After one failed try nothing more is sent, although the remaining 30 gold would pay for
  // another.
  EXPECT_EQ(std::tuple(commands(), info.money), std::tuple("", 30));
}

TEST_F(GemWindowsTest, AGemInASocketHasThePiecesLuckAndStopsAtTheTopLevel) {
  bag.setBaoshiData("20017,99,0|20197,1,150");
  const gems::Row piece = addPiece(7, 11254, "20206,20197,0,0", 4);
  core::openWindow("qvbaoshixqwinin", piece);
  // The gem in the first socket is of level 20, so the tap brings a toast and opens no window.
  tapOn("button_1");
  EXPECT_EQ(toasts(), said("qv_ac_184"));
  tapOn("button_2");
  // The 30 comes from the piece's polxyz. The twin in the bag has a luck of 150, which must be
  // neither shown nor, after the rise, changed.
  EXPECT_EQ(texts({"text_exp"}), "30/190 ");

  tapOn("shengji_5_btn");
  EXPECT_EQ(commands(), "s_gem_uplv&itemid=20197&t=4&usemoney=0&id=7 ");
  answer(R"({"ret":0,"uplv":1,"itemid":20197,"upitemid":20207,"zdl":0})");
  // The chain had four tries left, but 20207 is the top level: no further command goes out, and
  // the window closes.
  EXPECT_EQ(std::tuple(piece->bs, piece->polxyz, stack(20197), commands()),
            std::tuple("20206,20207,0,0", 0, "1 at 150", ""));
  EXPECT_FALSE(dialog("qvbaoshileveupwin"));
}

TEST_F(GemWindowsTest, TheWindowFollowsAGemThatIsChangedElsewhere) {
  const gems::Row piece = addPiece(7, 11254, "20197,0,0,0", 4);
  // The comma makes the order certain: the bag is filled before the stack is looked up in it.
  const gems::Row stack = (bag.setBaoshiData("20197,3,190"), bag.getItem(20197));
  const struct {
    gems::RaisedGem gem;
    std::function<void()> send;
    const char *reply, *shown;
  } cases[] = {{{stack},
                [] { gems::ui_gem_xq_net(8, 20197); },
                R"({"ret":0,"id":8,"itemid":20197,"bs":"20197,0,0,0"})",
                "0/190 "},
               {{stack},
                [] { gems::ui_s_gem_fj_net(20197, 2); },
                R"({"ret":0,"needitem":"20197,2","addgem":"20017,342"})",
                nullptr},
               {{gems::inlaidGem(*piece, 20197), piece},
                [] { gems::ui_s_gem_allxx_net(7); },
                R"({"ret":0,"id":7,"bs":"0,0,0,0","gems":"20197,1,30"})",
                nullptr}};
  // The cases build on each other. Setting one of three gems elsewhere leaves two with no luck, so
  // the window stays with 0/190. Decomposing those two ends the stack, and emptying the sockets
  // removes the inlaid gem, and both times the window has to close, which a null shown stands for.
  for (const auto& [gem, send, reply, shown] : cases) {
    core::openWindow("qvbaoshileveupwin", gem);
    send();
    answer(reply);
    ASSERT_EQ(dialog("qvbaoshileveupwin") != nullptr, shown != nullptr) << reply;
    if (shown) {
      EXPECT_EQ(texts({"text_exp"}), shown);
    }
  }
}

TEST_F(GemWindowsTest, AnyOtherReplyLeavesTheLuckGliding) {
  bag.setBaoshiData("20197,1,190|20017,9,0");
  core::openWindow("qvbaoshileveupwin", bag.getItem(20197));
  pass(std::chrono::milliseconds{750});
  gems::ui_s_gem_zh_net(20017, 20016);
  answer(R"({"ret":0,"itemid":20017,"zhitemid":20016,"zhitemcount":1})");
  // The luck is full at 190, so the bar heads for 480 and is halfway after 750 ms. A reply about
  // other gems must not start it again from the beginning, and the next 760 ms bring it to its
  // end.
  EXPECT_NEAR(named(stage, "img_exp").width(), 240, 10);
  pass(std::chrono::milliseconds{760});
  EXPECT_EQ(named(stage, "img_exp").width(), 480);
}

TEST_F(GemWindowsTest, ConversionAndDecompositionShowAndCheckTheirPrices) {
  bag.setBaoshiData("20129,2,40|20128,5,9|20038,3,0");
  core::openWindow("qvbaoshiZhuanhua", bag.getItem(20129));
  tapOn("bg_baoshi3");
  // Raises the number from one to two, which makes the price 48000 silver; one less is refused
  // without a command.
  tapOn("up_btn");
  info.coin = 47'999;
  tapOn("zhuanhua_btn");
  EXPECT_EQ(toasts(), said("qv_ac_340"));
  info.coin = 48'000;
  tapOn("zhuanhua_btn");
  tapOn("bg_baoshi4");
  tapOn("zhuanhua_btn");  // the reply will close the window, so there is no other choice yet
  EXPECT_EQ(commands(), "s_gem_zh&itemid=20129&t=2&zhitemid=20128&zhtype=3&itemc=2 ");
  answer(R"({"ret":0,"itemid":20129,"zhitemid":20128,"zhitemcount":6})");  // no count: one
  // The reply has no count for the gems given, so one is taken: 20129 goes from 2 to 1. The count
  // for 20128 is the new total of 6, and both stacks lose their luck.
  EXPECT_EQ(std::tuple(stack(20129), stack(20128)), std::tuple("1 at 0", "6 at 0"));

  info.money = 72;
  core::openWindow("qvbaoshiFenjie", bag.getItem(20038));
  // Two taps go from one gem to all three. A gem of level 3 gives three of level 1, so 9 are
  // promised, and the price is just the 72 gold he has.
  for (int taps = 0; taps < 2; ++taps) tapOn("up_btn");
  EXPECT_EQ(texts({"zhuyi_text", "need_text"}), "本次分解将获得9个宝石 72/72 ");
  tapOn("zhuanhua_btn");
  EXPECT_EQ(commands(), "z_gem_decompose&gemId=20038&gemNum=3 ");
  answer(R"({"ret":0,"needmoney":72,"needitem":"20038,3","addgem":"20018,9"})");
  EXPECT_EQ(std::tuple(stack(20038), stack(20018), info.money), std::tuple("none", "9 at 0", 0));
}

TEST_F(GemWindowsTest, TheResonanceNamesTheFirstPositionsThatHoldBackItsNextLevel) {
  // Positions 2 and 5 stay empty, and the other seven pieces hold gems of level 6.
  for (const int position : {1, 3, 4, 6, 7, 8, 9})
    addPiece(position, 11250 + position, "20066,20067,20068,20069", position);
  const auto shownAt = [this](int level, int who = gems::OWN_RESONANCE) {
    info.gemres = level;
    core::openWindow("baoshigongmingAlert", who);
    const std::string bonus = texts({"wuli_text", "qixue1_text"});
    // At the top there is no next level and the list of positions is hidden, so just the bonus is
    // compared.
    if (!shownAs(stage, "item_bg1")) return bonus;
    return bonus + texts({"name_text1", "name_text2", "name_text3"});
  };
  const std::string second = core::Language::getstr("pack_pos_2");
  const std::string fifth = core::Language::getstr("pack_pos_5");
  EXPECT_EQ(shownAt(0), "武力+0 气血+4% " + second + " " + fifth + "  ");
  // For level 7 the pieces with gems of level 6 fall short too, so the first three positions are
  // 1, 2 and 3. An empty position is named in name_text, a worn piece by its title in zb_name,
  // which is why two of the three texts are empty.
  EXPECT_EQ(shownAt(6), "武力+50 气血+8%  " + second + "  ");
  EXPECT_EQ(texts({"zb_name3"}), bag.getItembyphpid(3)->spdata->title + " ");
  EXPECT_EQ(shownAt(25), "武力+925 气血+? ");

  model::JData::getInstance().setFriendData(
      reply(R"({"level":60,"chenghao":{},"csgmall":"","gemres":19})"));
  // With 1 the window reads the friend's level of 19. The hero's own 4 must have no effect.
  EXPECT_EQ(shownAt(4, 1), "武力+830 气血+50% ");
}

}  // namespace
