/*
 * Drives the smithy's windows by taps over a bag that each test fills, with server replies and the
 * passing of time under the test's control. Results are read from the table's slots, the commands
 * still waiting for a reply, the toasts and the shown texts. Replies reach the commands in the
 * order of sending, so a test can make a new choice before the answer to the old one comes.
 * Several waits are part of what is checked, because the windows ignore certain presses just after
 * their content has changed.
 */
#include "features/equipment/commands.h"
#include "features/equipment/shared/gear_rows.h"
#include "features/smithy/tabs.h"
#include "fixture.h"

namespace {

using namespace std::chrono_literals;
using smithy::SmithyRequest;

struct SmithyWindowsTest : SmithyFixture {
  // The ids of the pieces in the six slots, with "-" for an empty one.
  std::string onTable() {
    std::string slots;
    for (int slot = 1; slot <= 6; ++slot) {
      // A piece lies on top of its slot as the last child, named "piece_" and its id. Dropping
      // those six characters leaves the id, and any other name on top means an empty slot.
      const std::string& top =
          named<display::Container>(stage, "btn_" + std::to_string(slot)).children().back()->name();
      slots += top.starts_with("piece_") ? top.substr(6) + " " : "- ";
    }
    return slots;
  }

  // The pieces are all of one item, so quality cannot order them and auto-fill takes them by
  // rising id.
  void ownSpare(int count) {
    for (int id = 1; id <= count; ++id) own(id, 10011);
  }

  // Taps the box of one of the choice list's three rows, in view or not.
  void tick(std::size_t row) {
    auto& list = dynamic_cast<display::Container&>(named(stage, "bg_zbinfo"));
    std::vector<equipment::QVWearItemWin*> rows;
    // Goes down through the containers in the order of their children and stops at each row found.
    // The row's button is then triggered directly, not tapped, which is why a row scrolled out of
    // view works too. Asking for a row that does not exist throws.
    const std::function<void(display::DisplayObject&)> collect = [&](display::DisplayObject& each) {
      if (auto* found = dynamic_cast<equipment::QVWearItemWin*>(&each))
        return rows.push_back(found);
      if (auto* branch = dynamic_cast<display::Container*>(&each))
        for (display::DisplayObject* child : branch->children()) collect(*child);
    };
    collect(list);
    rows.at(row)->ui<ui::BrelNewButton>("btn_chuan")->triggered();
  }
};

TEST_F(SmithyWindowsTest, AutoFillTakesTheLowestQualitiesAndNothingWornLockedOrOfAGeneral) {
  own(20, 10011, {{"status", 1}});
  own(21, 10011, {{"islock", 1}});
  own(22, 90011);
  // Integer division gives the ids in pairs a falling item number: 1 and 2 get 10051, 3 and 4 get
  // 10041, down to 10011 for 9 and 10. The lowest qualities thus have the highest ids, and the
  // expected order cannot come from sorting by id.
  for (int id = 1; id <= 10; ++id) own(id, 10001 + 10 * (5 - (id - 1) / 2));
  openSmithy();
  tapOn("btn_8");
  EXPECT_EQ(toasts(), said("qv_ac_501"));
  tapOn("btn_9");
  EXPECT_EQ(onTable(), "9 10 7 8 5 6 ");
  // Tapping a filled slot takes its piece off, so 10 is missing from the ids sent.
  tapOn("btn_2");
  tapOn("btn_8");
  EXPECT_EQ(commands(), "s_zb_rl&ids=9,7,8,5,6, ");
}

TEST_F(SmithyWindowsTest, TheYieldIsToldOnceThePiecesHaveMeltedAlsoUnderAnotherTab) {
  ownSpare(7);
  openSmithy();
  tapOn("btn_9");
  tapOn("btn_8");
  answer(R"({"ret":0,"ids":"1,2,3,4,5,6,","rlz":[42],"zb":[],"ys":[]})");
  EXPECT_EQ(texts({"text_ronlianzhi"}), "熔炼值:42 ");
  tapOn("btn_1");  // ignored while they melt
  tapOn("tab1");
  // At 750 ms the slots have shrunk to a quarter, but the pieces are still on them and nothing has
  // been told. By 800 ms the toast is out, even under the other tab, and by 1000 ms piece 7 has
  // moved into the first slot.
  pass(750ms);
  tapOn("tab0");
  EXPECT_EQ(onTable() + toasts(), "1 2 3 4 5 6 ");
  EXPECT_NEAR(named(stage, "btn_1").scaleX(), 0.25, 1e-9);
  tapOn("tab1");
  pass(50ms);
  EXPECT_EQ(toasts(), said("smelt_found_no_gear"));
  pass(200ms);
  tapOn("tab0");
  EXPECT_EQ(onTable(), "7 - - - - - ");
}

TEST_F(SmithyWindowsTest, ALateReplyTakesItsPiecesOffTheRefilledTable) {
  ownSpare(8);
  openSmithy();
  tapOn("btn_9");
  tapOn("btn_8");
  // Without a reply the six pieces are still in the bag, so the refilled table shows them again.
  // When the reply removes them, 7 and 8 move up and the yield is told at once, as nothing is
  // melting any more.
  pass(2s);
  EXPECT_EQ(onTable(), "1 2 3 4 5 6 ");
  answer(R"({"ret":0,"ids":"1,2,3,4,5,6,","rlz":[],"zb":[],"ys":[]})");
  EXPECT_EQ(onTable() + toasts(), "7 8 - - - - " + said("smelt_found_no_gear"));
}

TEST_F(SmithyWindowsTest, WhatTheTableHasFilledItselfWithIsNotSmeltedAtOnce) {
  ownSpare(8);
  openSmithy();
  tapOn("btn_1");
  tick(0);
  tapOn("btn_queren");
  tapOn("btn_8");
  EXPECT_EQ(commands(), "s_zb_rl&ids=1, ");
  answer(R"({"ret":0,"ids":"1,","rlz":[7],"zb":[],"ys":[]})");
  // By now the table has refilled itself with pieces that the player did not pick. A press at this
  // moment sends nothing, and the same press half a second later does.
  pass(1s);
  EXPECT_EQ(onTable(), "2 3 4 5 6 7 ");
  tapOn("btn_8");
  EXPECT_EQ(commands(), "");
  pass(500ms);
  tapOn("btn_8");
  EXPECT_EQ(commands(), "s_zb_rl&ids=2,3,4,5,6,7, ");
}

TEST_F(SmithyWindowsTest, ThePiecesOnTheTableAreNotOfferedAgain) {
  ownSpare(3);
  openSmithy();
  tapOn("btn_9");
  tapOn("btn_2");
  core::openWindow("qvzbwearwin", equipment::GearPick{10011, "duanzao"});  // it lists them, too
  tapOn("close_img");
  tapOn("btn_2");
  // Pieces 1 and 3 are still on the table, so the first row on offer has to be 2.
  tick(0);
  tapOn("btn_queren");
  EXPECT_EQ(onTable(), "1 2 3 - - - ");
}

TEST_F(SmithyWindowsTest, AnEnhancedPieceIsSmeltedOnlyAfterAQuestion) {
  own(1, 10041, {{"sxv", 3}});
  openSmithy();
  tapOn("btn_9");
  tapOn("btn_8");
  tapOn("cancel_btn");
  EXPECT_EQ(commands() + onTable(), "1 - - - - - ");
  tapOn("btn_8");
  tapOn("ok_btn");
  EXPECT_EQ(commands(), "s_zb_rl&ids=1, ");
  EXPECT_TRUE(busy());

  // The smelt is unanswered, so the table takes the piece up again and the next press asks about
  // it again. The reply then removes the piece, and the question has to close with it.
  pass(2s);
  tapOn("btn_8");
  answer(R"({"ret":0,"ids":"1,","rlz":[],"zb":[],"ys":[]})");
  EXPECT_FALSE(dialog("alert")) << "the piece that it asks about is gone";
}

TEST_F(SmithyWindowsTest, TheChoiceKeepsItsLimitAndLeavesNoMarkBehind) {
  ownSpare(3);
  const auto marked = [&] {
    return std::ranges::count_if(me.packlib_new.list,
                                 [](const Row& row) { return row->is_xuanzhong; });
  };
  openSmithy();
  core::openWindow("qvronglianxuanzb", 2);
  // Closing the list without confirming must clear the mark that the tick has set on the row in
  // the bag.
  tick(0);
  tapOn("close_img");
  EXPECT_EQ(marked(), 0);

  core::openWindow("qvronglianxuanzb", 2);
  // With a limit of 2, rows 2 and 0 are ticked, row 1 is refused, row 0 is unticked and row 1 then
  // fits. That leaves ids 3 and 2, in the order in which they were ticked.
  for (const std::size_t row : {2, 0, 1, 0, 1})
    tick(row);  // the third is refused, the fourth unticks
  tapOn("btn_queren");
  EXPECT_EQ(onTable(), "3 2 - - - - ");
  EXPECT_EQ(marked(), 2);

  tapOn("btn_8");
  // A refused smelt has to release its pieces as well, so the marks are gone once the melting is
  // over.
  answer(R"({"ret":1})");
  pass(800ms);
  EXPECT_EQ(marked(), 0);

  // Confirms the whole bag by the event itself, without the list window. Leaving for another page
  // must then clear the three marks.
  core::send(smithy::QUE_REN_ZB_RL, me.packlib_new.list);
  EXPECT_EQ(marked(), 3);
  core::openPage("pack");
  EXPECT_EQ(marked(), 0);
}

TEST_F(SmithyWindowsTest, WhatIsGoneLeavesTheTableAndTheAnvil) {
  const Row sword = own(1, 10011), helmet = own(2, 10641);
  me.packlib_new.setOldPackData("60011,1|21107,120|20017,1");
  info.coin = 30000;
  openSmithy({me.packlib_new.getItem(60011), SmithyRequest::FORGING});
  // The helmet goes on the anvil here and by auto-fill on the table too, so its sale below must
  // clear it from both places.
  core::send(equipment::DUANZAO_XZ_ZB_END, helmet);
  tapOn("tab0");
  tapOn("btn_9");
  EXPECT_EQ(onTable(), "1 2 - - - - ");

  equipment::ui_zb_lock(sword, 1);
  answer(R"({"ret":0,"status":1})");
  equipment::sallEquip(4);
  answer(R"({"ids":"2"})");
  EXPECT_EQ(onTable(), "- - - - - - ");
  tapOn("tab1");
  // Empties the toasts collected so far, so that the check below sees only what the forge button
  // says.
  toasts();
  tapOn("compt_9");
  EXPECT_EQ(commands() + toasts(), said("qv_ac_403"));
  EXPECT_EQ(named<ui::BrelNewButton>(stage, "compt_2").text(), "装备");
}

TEST_F(SmithyWindowsTest, TheMakingWindowClosesWithoutAnOfferAndAsksBeforeAPaidOne) {
  core::openWindow("qvzbdazaowin");
  answer(R"({"ret":1})");
  EXPECT_FALSE(dialog("qvzbdazaowin") || busy());

  // Both amounts are one short of what passes further down: making is refused at 699 smelt value
  // and sent at 700, although the reply names 500 as the price, and the paid refresh is refused at
  // 19 gold and sent at 20.
  info.ronglian = 699;
  info.money = 19;
  core::openWindow("qvzbdazaowin");
  EXPECT_EQ(commands(), "s_zb_make&ref=0 ");
  answer(R"({"ret":0,"refnum":3,"needrlz":500,
             "zb":{"id":8,"itemid":10044,"zd":9,"zdv":14,"zd1":2,"zdv1":3,"sxid":18,"sxv":4}})");
  EXPECT_EQ(texts({"text_pingfen", "text_info_1", "text_info_2", "text_sxnum", "text_rlz"}),
            "50 攻击+14 武力+3 0 500（当前拥有699) ");
  EXPECT_FALSE(shownAs(stage, "text_info_3"));
  tapOn("btn_dz");
  tapOn("btn_sx");
  tapOn("ok_btn");
  EXPECT_EQ(commands() + toasts(), said("qv_ac_252") + said("qv_ac_2"));

  info.money = 20;
  tapOn("btn_sx");
  tapOn("ok_btn");
  EXPECT_EQ(commands(), "s_zb_make&ref=1 ");
  // The refused refresh leaves the earlier offer standing, so the making that follows still names
  // piece 8.
  answer(R"({"ret":2})");
  info.ronglian = 700;
  tapOn("btn_dz");
  EXPECT_EQ(commands(), "s_zb_makeok&id=8 ");
  // A finished making takes its price, 700 - 500 = 200, and the window asks for the next offer by
  // itself.
  answer(R"({"ret":0,"needrlz":500,"zb":{"id":8,"itemid":10044}})");
  EXPECT_EQ(commands(), "s_zb_make&ref=0 ");
  EXPECT_EQ(info.ronglian, 200);
}

TEST_F(SmithyWindowsTest, APieceThatHeHasNotSeenIsNotThrownAway) {
  info.ronglian = 9999;
  info.money = 99;
  core::openWindow("qvzbdazaowin");
  answer(R"({"ret":0,"refnum":0,"zb":{"id":0,"itemid":10044}})");
  tapOn("btn_dz");
  tapOn("btn_sx");
  EXPECT_EQ(commands(), "s_zb_makeok&id=0 ") << "an id like any other";
  // The window has now asked for its next offer. Until that one is shown, the refresh button may
  // only repeat the request with ref=0, because ref=1 would discard a piece that the player never
  // saw.
  answer(R"({"ret":0,"needrlz":500,"zb":{"id":8,"itemid":10044}})");
  dropsCommands = true;  // as the channel drops a double
  tapOn("btn_sx");
  tapOn("btn_dz");
  dropsCommands = false;
  EXPECT_EQ(commands(), "s_zb_make&ref=0 ");
  answer(R"({"ret":1})");
  tapOn("btn_sx");
  EXPECT_EQ(commands(), "s_zb_make&ref=0 ") << "he sees it first";
  answer(R"({"ret":0,"refnum":0,"zb":{"id":0,"itemid":10054}})");
  // The offer has only just appeared, so this press may have been meant for the one before and is
  // ignored. Half a second later the buttons count again.
  tapOn("btn_dz");
  EXPECT_EQ(commands(), "");
  pass(500ms);
  tapOn("btn_sx");
  EXPECT_EQ(commands(), "s_zb_make&ref=1 ");
}

TEST_F(SmithyWindowsTest, APieceThatOnlyTheServerKnowsIsNotMade) {
  info.ronglian = 700;
  core::openWindow("qvzbdazaowin");
  answer(R"({"ret":0,"refnum":0,"zb":{"id":8,"itemid":10044}})");
  tapOn("btn_sx");
  // The client's catalogue does not know item 19999. The old name must go, and making stays closed
  // even after the usual wait, while a refresh is open at once.
  answer(R"({"ret":0,"refnum":1,"zb":{"id":9,"itemid":19999}})");
  EXPECT_FALSE(shownAs(stage, "text_name")) << "that was the piece before";
  tapOn("btn_sx");
  EXPECT_EQ(commands(), "s_zb_make&ref=1 ") << "he may ask for the next at once";
  forgetCommands();
  pass(500ms);
  tapOn("btn_dz");
  EXPECT_EQ(commands(), "");
}

TEST_F(SmithyWindowsTest, TheExchangeGoesByTheServersCountOfTheSmeltValue) {
  core::openWindow("qvduihuanyt");
  // With no price known, the exchange button repeats the opening request instead of exchanging.
  answer(R"({"ret":1})");
  tapOn("btn_dh");
  EXPECT_EQ(commands(), "z_smelExc_mopen ") << "nobody has told him the price";
  answer(R"({"ret":0,"needSmel":500,"needMoney":10,"rongl":500,"meteNum":100})");
  tapOn("btn_dh");
  EXPECT_EQ(commands(), "z_smelExc_mexc ");
  // The reply also brings the next terms: 750 smelt value when he has 749. The tap right after it
  // is ignored, as the price has just changed, and the one after the wait is refused for the
  // missing point.
  answer(R"({"ret":0,"items":"21107,100","needSmel":750,"needMoney":20,"rongl":749,"meteNum":90})");
  EXPECT_EQ(texts({"item_name_text", "text_name1", "text_name2"}), "x90 750(当前拥有749) 20 ");
  tapOn("btn_dh");
  EXPECT_EQ(commands() + toasts(), "8 获得陨铁x100|") << "he had been told 10 gold";
  pass(500ms);
  tapOn("btn_dh");
  EXPECT_EQ(commands() + toasts(), said("qv_ac_103"));
}

TEST_F(SmithyWindowsTest, ForgingChecksInItsOrderAndCountsTheBagWhenARecipeIsChosen) {
  const Row helmet = own(5, 10641);
  me.packlib_new.setOldPackData("60011,1|21107,119|20017,1");
  const auto refusal = [&] {
    tapOn("compt_9");
    return commands() + toasts();
  };
  openSmithy({me.packlib_new.getItem(60011), SmithyRequest::FORGING});
  EXPECT_EQ(texts({"compt_10", "compt_11", "compt_15"}),
            "陨铁x120 需要30级" + core::Language::getstr("pack_pos_1") + " 30000 ");
  // The bag now holds the 120 iron that the recipe needs, but the anvil still goes by the 119
  // counted when the recipe was chosen. Only choosing it again counts anew, and the refusal then
  // moves on to the missing gear and after that to the silver.
  me.buySetPack(21107, 1);
  EXPECT_EQ(refusal(), said("qv_ac_179"));
  tapOn("text_info");  // the recipe's name
  EXPECT_EQ(refusal(), said("qv_ac_403"));
  tapOn("compt_2");
  EXPECT_EQ(std::any_cast<equipment::GearPick>(opened.back().data).data, 10641);
  dialog("qvzbwearwin")->dispose();
  core::send(equipment::DUANZAO_XZ_ZB_END, helmet);
  EXPECT_EQ(refusal(), said("qv_ac_39"));
  info.coin = 30000;
  EXPECT_EQ(refusal(), "dz_start&id=5&itemid=60011 ");

  // The only copy of the recipe is used up, so the anvil loses its recipe along with the gear.
  answer(R"({"ret":0,"zdl":0,"id":5,"itemid":60011})");
  EXPECT_EQ(refusal(), said("qv_ac_404"));
  EXPECT_EQ(named<ui::BrelNewButton>(stage, "compt_2").text(), "装备");
}

TEST_F(SmithyWindowsTest, TheReplyToAnEarlierForgingLeavesHisNextChoice) {
  const Row helmet = own(5, 10641), bracer = own(6, 10642);
  me.packlib_new.setOldPackData("60011,1|60012,2|21107,360|20017,1|20018,1");
  info.coin = 90000;
  openSmithy({.index = SmithyRequest::FORGING});
  const auto forge = [&](const char* recipe, const Row& piece) {
    tapOn(recipe);
    core::send(equipment::DUANZAO_XZ_ZB_END, piece);
    tapOn("compt_9");
  };
  forge("item_60011", helmet);
  EXPECT_EQ(commands(), "dz_start&id=5&itemid=60011 ");
  forge("item_60012", bracer);
  // This answers the first forging while the second is already chosen and sent. It takes 240 of
  // the 360 iron and the only stone 20018, so the second choice stays on the anvil but now shows a
  // lack of material.
  answer(R"({"ret":0,"zdl":0,"id":5,"itemid":60011,"effect":1001,"needys":240,"needbs":20018})");
  EXPECT_EQ(commands(), "dz_start&id=6&itemid=60012 ");
  EXPECT_EQ(texts({"text_static1", "compt_11"}),
            model::ItemLib::getInstance().id2name(60012) + " " + bracer->spdata->title + " ");
  EXPECT_TRUE(shownAs(stage, "compt_14")) << "the earlier one has taken the material";
  EXPECT_FALSE(shownAs(stage, "item_60011"));
}

TEST_F(SmithyWindowsTest, ALostBookNeedsABookThenSilverThenMaterials) {
  me.packlib_new.setOldPackData("20211,2|21104,9|20011,1|21107,1");
  const auto refusal = [&] {
    tapOn("compt_btn");
    return commands() + toasts();
  };
  const auto pick = [&] {
    tapOn("btn_choice");
    tapOn("text_info");  // the book's name
  };
  openSmithy({.index = SmithyRequest::LOST_BOOKS});
  EXPECT_EQ(refusal(), said("qv_ac_661"));
  pick();
  EXPECT_EQ(refusal(), said("qv_ac_230"));
  info.coin = 20000;
  // The tenth 21104 completes the material, yet the press is still refused, because the count
  // dates from when the book was picked. Picking it again brings the count up to date.
  me.buySetPack(21104, 1);
  EXPECT_EQ(refusal(), said("qv_ac_662"));
  pick();
  // Item 21107 has no recipe. Choosing it only gives a toast and leaves book 20211 selected, as
  // the command then shows.
  core::send(smithy::GET_SELECT_ITEM_LINGWU, me.packlib_new.getItem(21107));
  EXPECT_EQ(refusal(), "s_zz_hecheng&t=20211 " + said("lost_book_no_recipe"));

  // Success reports both what was used and what was gained, and clears the chosen book, so the
  // next press asks for one again.
  answer(R"({"ret":0,"needitem":"21104,10","items":"21130,1"})");
  EXPECT_EQ(toasts(), "8 消耗兵法残卷x10|8 获得兵法心得x1|" + said("qv_ac_663"));
  EXPECT_EQ(refusal(), said("qv_ac_661"));
}

TEST_F(SmithyWindowsTest, TheReplyToAnEarlierLostBookLeavesHisNextChoice) {
  me.packlib_new.setOldPackData("20211,2|20212,2|21104,20|20011,2");
  info.coin = 40000;
  openSmithy({.index = SmithyRequest::LOST_BOOKS});
  // Both books are sent before a reply comes, since until then the bag still counts 20 of item
  // 21104 and silver for both. The first reply takes all 20, which must leave the second book
  // chosen but marked as short.
  for (const char* book : {"item_20211", "item_20212"}) {
    tapOn("btn_choice");
    tapOn(book);
    tapOn("compt_btn");
  }
  answer(R"({"ret":0,"needitem":"21104,20","items":"21130,1"})");
  EXPECT_EQ(texts({"txt_5"}), model::ItemLib::getInstance().id2name(20212) + "×2 ");
  EXPECT_TRUE(shownAs(stage, "txt_4a")) << "the earlier one has taken the material";
}

}  // namespace
