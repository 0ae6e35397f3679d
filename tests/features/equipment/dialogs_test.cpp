/*
 * Opens the equipment dialogs on pieces set up in the pack and checks their buttons, texts and
 * commands as the pieces change. The dialogs share those pieces through pointers and redraw when
 * an event announces a change, so many tests edit a piece first and then send the event. Others
 * close a window or start a second request before the first reply, to see that the reply still
 * reaches the right piece.
 */
#include "actions/steps.h"
#include "features/equipment/shared/gear_rows.h"
#include "fixture.h"
#include "ui/blocks/pointing_hand.h"

namespace {

using namespace equipment;
using namespace std::chrono_literals;

constexpr const char* WITH_SET = R"({"effect": 1001, "effect_num": 4})";
constexpr const char* WITH_DARK_GOLD = R"({"anjin": "9,1,0,5|0"})";
constexpr const char* HIS_RECORD = R"({"sid": 77, "level": 9, "chenghao": {}})";
constexpr const char* WITH_BOTH = R"({"effect": 1001, "effect_num": 4, "anjin": "9,1,0,5|0"})";

struct EquipmentDialogsTest : EquipmentFixture {
  using TickList = ui::ScrollContainerTarvo<QVWearItemWin>;

  // The dialog's own buttons that show, from left to right.
  std::string buttonsOf(const char* window) {
    // Sorted by x because the order in which the buttons are found need not be their order on
    // screen. Buttons without text are left out.
    auto buttons = all<ui::BrelNewButton>(*dialog(window));
    std::ranges::sort(buttons, {}, &ui::BrelNewButton::x);
    std::string words;
    for (const ui::BrelNewButton* button : buttons)
      if (button->visible() && !button->text().empty()) words += button->text() + " ";
    return words;
  }
  void close(const char* window) { core::send(core::CLOSE_WINDOW, window); }
  // Triggers the first visible button of the row directly, without a tap at a position, so the row
  // need not be in view. A row without a visible button is left as it is.
  static void tick(display::DisplayObject& row) {
    for (ui::BrelNewButton* box : all<ui::BrelNewButton>(row))
      if (box->visible()) return box->triggered();
  }
  // Returns right after the tap, as the tap may close the alert and take the remaining buttons
  // with it. FAIL is reached when no label matches.
  void tapAlert(std::string_view label) {
    for (ui::BrelNewButton* button : all<ui::BrelNewButton>(*dialog("alert")))
      if (button->text() == label) return tap(*button);
    FAIL() << label;
  }
};

TEST_F(EquipmentDialogsTest, ACardsButtonsGoByThePieceAndByWhoLooks) {
  // On qvzbinfowin the pieces 90041 and 90051 offer raising and selling where 10041 offers the
  // lock. The other cards add their own buttons, so the same 90041 shows a lock on
  // qvzbinfoanjinwin.
  const struct {
    const char* card;
    std::int32_t item;
    const char* buttons;
  } cases[] = {
      {"qvzbinfowin", 10011, "锁定 "},
      {"qvzbinfowin", 10041, "神器点化 宝石 锁定 "},
      {"qvzbinfowin", 90041, "宝石 提升品质 卖出 "},
      {"qvzbinfowin", 90051, "神器点化 宝石 提升品质 卖出 "},
      {"qvzbinfotaozhuangwin", 10031, "宝石 锁定 套装转移 "},
      {"qvzbinfoanjinwin", 90041, "神器点化 宝石 锁定 洗练 "},
      {"qvzbinfowinex", 10051, "神器点化 宝石 锁定 洗练 套装转移 "},
  };
  for (const auto& [card, item, buttons] : cases) {
    const Piece piece = own(item, item, WITH_BOTH);
    core::openWindow(card, platform::Json{{"data", item}});
    EXPECT_EQ(buttonsOf(card), buttons) << item;
    // Another player's record arriving in the session must not make the card of one's own piece
    // look like his.
    session.setFriendData(reply(HIS_RECORD));  // his page has arrived
    core::send(UPDATE_ZB_INFO_BAOSHI);
    EXPECT_EQ(buttonsOf(card), buttons) << item;
    close(card);
    // A copy of the piece stands for one that belongs to another player, so the card offers
    // nothing to press, even after his record is cleared from the session.
    core::openWindow(card, std::make_shared<model::PackItemDataQV>(*piece));
    EXPECT_EQ(buttonsOf(card), "") << "the other player's " << item;
    session.setOtherDataNull();  // and has closed
    core::send(UPDATE_ZB_INFO_BAOSHI);
    EXPECT_EQ(buttonsOf(card), "") << "the other player's " << item;
    close(card);
  }
  core::openWindow("qvzbinfowin", GearCard{own(1, 10051, WITH_BOTH), 0});
  EXPECT_EQ(buttonsOf("qvzbinfowin"), "");
  for (const display::DisplayObject* part : all<ui::BrelPanel>(*dialog("qvzbinfowin")))
    EXPECT_FALSE(part->name().starts_with("taozhuang") || part->name() == "anjin_root");
}

TEST_F(EquipmentDialogsTest, ACardCountsThePartsOfTheSetThatItsOwnerWears) {
  core::openWindow("qvzbinfotaozhuangwin",
                   own(1, 11241, R"({"status": 1, "effect": 1008, "effect_num": 4})"));
  // The colour shows whether the set effect is reached. It is compared with itself before and
  // after the other player's record arrives, so the test needs no fixed colour.
  const auto lit = [this] { return named<display::Text>(stage, "xiaoguo_text1").style().colour; };
  const display::Rgb lightened = lit();
  session.setFriendData(reply(HIS_RECORD));
  core::send(UPDATE_ZB_INFO_BAOSHI);
  EXPECT_EQ(lit(), lightened);
}

TEST_F(EquipmentDialogsTest, ACardOpensTheCraftsAndFollowsWhatTheyChange) {
  const Piece piece = own(1, 10051, WITH_BOTH);
  // Each craft must get the very same piece and not a copy, because it edits that piece and the
  // card reads it again afterwards.
  for (const auto& [button, window] : {std::pair{"btn_dianhua", "qvzbdianhuawin"},
                                       {"btn_xiangqian", "qvbaoshixqwin"},
                                       {"xilian_btn", "zhbeixilianWin"},
                                       {"zhuanyi_btn", "taozhuangzhuanyi"}}) {
    core::openWindow("qvzbinfowinex", piece);
    tapOn(button);
    EXPECT_EQ(opened.back().windowName, window);
    EXPECT_EQ(std::any_cast<Piece>(opened.back().data), piece);
    close(window);
  }
  // The card from the last round is still open. Each edit below is followed by its own event, and
  // the card has to show the new value.
  piece->bs = "20016,0,0,0";
  core::send(UPDATE_ZB_INFO_BAOSHI);
  EXPECT_EQ(texts({"box1_text"}), "1级赤玉\t 统帅+4 ");
  piece->sxid = piece->sxv = 9;
  core::send(UPDATE_DIANHUA_BAOSHI);
  EXPECT_EQ(texts({"sqsx_value_text"}), "攻击+9% ");
  piece->anjin = "10,0,0,6";
  core::send(UPDATE_XILIAN_ITEM_INFO);
  EXPECT_EQ(texts({"anjin_text"}), "【非锁定】 防御+6\n ");
  core::send(TAOZHUANG_ZHUANYI_UPDATE, piece, nullptr);
  EXPECT_FALSE(dialog("qvzbinfowinex"));

  const Piece raised = own(2, 90041);
  core::openWindow("qvzbinfowin", raised);
  core::send(WJ_TIN_PIN_ZB_END, own(3, 90051));
  EXPECT_EQ(texts({"text_pingfen"}), "A级 ") << "that was another piece";
  tapOn("btn_sell");
  // The piece improves while the question about selling it is open. The question must name the new
  // piece, and a yes may no longer sell it, since it was asked about the lesser one.
  raised->spdata = model::ItemLib::getInstance().getItem(90051);
  core::send(WJ_TIN_PIN_ZB_END, raised);
  session.replied();
  EXPECT_NE(texts({"text"}).find(raised->spdata->title), std::string::npos);
  tapOn("ok_btn");
  EXPECT_EQ(commands(), "") << "he had agreed to sell a lesser one";
  close("alert");
  // Piece 90051 cannot be raised further, so the button gives a toast.
  tapOn("btn_tipin");
  EXPECT_EQ(texts({"text_pingfen"}) + toasts(), "S级 8 这件装备已是最高品质|");
}

TEST_F(EquipmentDialogsTest, ALockReplyReachesItsOwnPieceAndClosesOnlyItsCard) {
  // Two pieces of the same item, so a mix-up between them would show in their locks.
  const Piece first = own(1, 10031), second = own(2, 10031, R"({"islock": 1})");
  core::openWindow("qvzbinfowin", first);
  tapOn("btn_lock");
  EXPECT_EQ(commands(), "s_zb_lock&id=1&status=1 ");
  close("qvzbinfowin");
  core::openWindow("qvzbinfowin", second);
  // The card now open belongs to the second piece, yet the reply has to lock the first, for which
  // the request was sent. The status comes as text here.
  answer(R"({"ret":0,"status":"1"})");
  EXPECT_EQ(sentOf({"resetzbcont", "UI_Zb_lock"}), "resetzbcont UI_Zb_lock ");
  EXPECT_EQ(first->is_lock, 1);

  pass(500ms);
  tapOn("btn_lock");
  EXPECT_EQ(commands(), "s_zb_lock&id=2&status=0 ");
  // A refused request leaves the lock as it was and closes the card.
  answer(R"({"ret":1,"status":0})");
  EXPECT_EQ(second->is_lock, 1);
  EXPECT_FALSE(dialog("qvzbinfowin"));
}

TEST_F(EquipmentDialogsTest, TheSaleCountsAgainWhenTheReplyHasCome) {
  own(1, 10021);
  own(2, 10021, R"({"islock": 1})");
  own(3, 10041);
  core::openWindow("qvsallequipwin");
  tapOn("sall_btn1");
  EXPECT_EQ(commands(), "");
  tapOn("all_sall_btn");
  EXPECT_EQ(commands(), "s_zb_sell&t=0 ");
  // The counts fall to 0 as soon as the sale is sent, before the server has answered.
  EXPECT_EQ(texts({"info_text2", "info_text4"}), "绿色装备x0 紫色装备x0 ");
  // Just piece 3 was sold, so the unlocked green piece counts again. The locked one stays out,
  // hence x1 and not x2.
  answer(R"({"ids":"3"})");
  EXPECT_EQ(texts({"info_text2", "info_text4"}), "绿色装备x1 紫色装备x0 ");
}

TEST_F(EquipmentDialogsTest, WhatIsBeingSoldStaysGoneUntilThatSaleIsAnswered) {
  own(1, 10021);
  own(2, 10031);
  core::openWindow("qvsallequipwin");
  tapOn("sall_btn2");
  tapOn("sall_btn3");
  EXPECT_EQ(commands(), "s_zb_sell&t=2 s_zb_sell&t=3 ");
  const auto shown = [this] { return texts({"info_text2", "info_text3"}); };
  // A pack change from elsewhere makes the dialog count again while both sales are open; the
  // pieces being sold must not come back through it.
  core::send(actions::PACK_ITEM_CHANGE, {});  // a fight has ended
  session.replied();
  EXPECT_EQ(shown(), "绿色装备x0 蓝色装备x0 ");
  answer(R"({"ids":"1"})");
  EXPECT_EQ(shown(), "绿色装备x0 蓝色装备x0 ");
  // A reply without ids ends the second sale with nothing sold, so the blue piece returns to the
  // count.
  answer("{}");
  EXPECT_EQ(shown(), "绿色装备x0 蓝色装备x1 ") << "the server has refused it";
}

TEST_F(EquipmentDialogsTest, TwoHundredRowsOfMixedHeightsLeaveNoGapAndKeepOneTick) {
  // Each kind is paired with the height its row must have. Piece id + 1 takes kind id % 5, and
  // since indexqv counts from 1, the check below subtracts 1: row 7 is kind 6 % 5 = 1, 1248 high.
  const std::pair<const char*, int> kinds[] = {
      {"{}", 628}, {WITH_BOTH, 1248}, {WITH_SET, 904}, {"{}", 628}, {WITH_DARK_GOLD, 962}};
  for (std::int32_t id = 0; id < 200; ++id) own(id + 1, 10039, kinds[id % 5].first);
  core::openWindow("qvzbwearwin", platform::Json{{"data", "9"}});
  TickList& list = *all<TickList>(stage).at(0);
  auto rows = all<QVWearItemWin>(list);
  // Three row objects serve 200 pieces and are filled anew during scrolling.
  ASSERT_EQ(rows.size(), 3u);
  const auto scrollAllTheWay = [&](double step) {
    // Ends when a step no longer moves the list, which happens at either end, or at the first
    // failure. Starting at -1 guarantees one pass.
    for (double before = -1; before != list.position().y && !HasFailure();) {
      before = list.position().y;
      list.setPosition({0, before + step});
      toolkit.emptyBin();
      // Recycled rows change places, so they are put in list order before neighbours are compared.
      // The lambda sorts the outer vector, so afterwards rows[0] is the topmost row and rows[2]
      // the lowest.
      std::ranges::sort(rows, {}, &QVWearItemWin::indexqv);
      for (std::size_t n = 0; n < 3; ++n) {
        EXPECT_EQ(rows[n]->showheight, kinds[(rows[n]->indexqv - 1) % 5].second);
        if (n == 0) continue;
        EXPECT_EQ(rows[n]->y(), rows[n - 1]->y() + rows[n - 1]->showheight);
      }
      // The three rows must cover the visible part of the list, with a tolerance of 4 at the top
      // and 8 at the bottom.
      EXPECT_LE(rows[0]->y(), list.position().y + 4);
      EXPECT_GE(rows[2]->y() + rows[2]->showheight + 8, list.position().y + list.height());
    }
  };
  tick(*rows[0]);
  scrollAllTheWay(530);
  EXPECT_EQ(rows[2]->indexqv, 200u);
  // This tick replaces the one on row 1, which has long been scrolled away. Back at the top, row 1
  // must show no tick, and the command names piece 200 alone.
  tick(*rows[2]);
  scrollAllTheWay(-530);
  EXPECT_EQ(rows[0]->indexqv, 1u);
  EXPECT_FALSE(shownAs(*rows[0], "btn_chuan1"));

  tapOn("btn_queren");
  EXPECT_EQ(commands(), "s_zb_wear&id=200&index=9 ");
  tapOn("close_img");
  // The ticks are flags on the pieces in the pack and would outlive the dialog if closing did not
  // clear them.
  EXPECT_EQ(std::ranges::count(me.packlib_new.list, true, &model::PackItemDataQV::is_xuanzhong), 0);
}

TEST_F(EquipmentDialogsTest, TheSmithysPickerOffersThePiecesOfOneItemThatHaveNoSet) {
  own(1, 10041, WITH_SET);
  own(2, 10031);
  const Piece spare = own(3, 10041), worn = own(4, 10041, R"({"status": 1, "sxv": 5})");
  // The two callers differ in the event that reports the choice, so both go through the same
  // steps.
  for (const auto& [type, event] :
       {std::pair{"duanzao", &DUANZAO_XZ_ZB_END}, {"zhuanyi", &ZHUANYI_XZ_ZB_END}}) {
    Piece reported;
    const auto hearing = bus.addEventListener(*event, [&](const Piece& it) { reported = it; });
    core::openWindow("qvzbwearwin", GearPick{10041, type});
    pass(500ms);
    // Empties the toasts, so the one checked below comes from confirming without a tick.
    toasts();
    tapOn("btn_queren");
    EXPECT_NE(toasts(), "") << "he is told why nothing changes";
    EXPECT_FALSE(reported || dialog("qvzbwearwin"));

    core::openWindow("qvzbwearwin", GearPick{10041, type});
    pass(500ms);
    // Piece 1 has a set and piece 2 is another item. Of the rest the worn piece comes first, so
    // the spare is in row 1.
    EXPECT_EQ(all<TickList>(stage).at(0)->datalist, (std::vector{worn, spare}));
    tick(*all<QVWearItemWin>(stage).at(1));
    tapOn("btn_queren");
    EXPECT_EQ(reported, spare);
    // The choice is reported by the event alone and sends nothing to the server.
    EXPECT_EQ(commands(), "");
  }
}

TEST_F(EquipmentDialogsTest, SeveralTicksStopAtTheLimitButMayBeTakenBack) {
  const std::vector pieces{own(1, 10031), own(2, 10031)};
  auto& list = stage.add<TickList>(928, 1200);
  list.fill(pieces, Ticks::Several);
  const auto rows = all<QVWearItemWin>(list);
  tick(*rows[0]);
  // From here a new tick is refused, while an existing one can be taken off. Of the four presses
  // the second has no effect, which leaves three events.
  core::send(NO_SAVE_GOON);
  tick(*rows[1]);
  tick(*rows[0]);
  core::send(CAN_SAVE_GOON);
  tick(*rows[1]);
  EXPECT_EQ(sentOf({"xuanzhongZBRL", "qudiaoZBRL"}), "xuanzhongZBRL qudiaoZBRL xuanzhongZBRL ");
  EXPECT_TRUE(!pieces[0]->is_xuanzhong && pieces[1]->is_xuanzhong);
}

TEST_F(EquipmentDialogsTest, TheGemsAreAskedAboutFromLevel15) {
  const Piece worn = own(1, 10041, R"({"status": 1})");
  own(2, 10031);
  const std::string plain = "s_zb_replace&oldid=1&newid=2&index=1 ";
  // A null answer means that no question is expected. At 14 the gem is passed over without asking;
  // at 15 the answer decides between s_zb_replace and s_zb_replace2, which moves the gems.
  const struct {
    int level;
    const char *gems, *answer;
    std::string sent;
  } cases[] = {{14, "0,20016,0,0", nullptr, plain},
               {15, "0,,0,0", nullptr, plain},
               {15, "0,20016,0,0", "只换装备", plain},
               {15, "0,20016,0,0", "移入宝石", "s_zb_replace2&oldid=1&newid=2&index=1 "},
               {15, "0,20016,0,0", "", ""}};
  core::openWindow("qvzbwearwinhas", worn);
  for (const auto& [level, gems, label, wanted] : cases) {
    info.level = level;
    worn->bs = gems;
    tapOn("btn_tihuan");
    if (label) tapAlert(label);
    EXPECT_EQ(commands(), wanted) << level << gems;
    // These requests get no reply, so they are dropped before the next case.
    forgetCommands();
  }
}

TEST_F(EquipmentDialogsTest, AGeneralsPieceIsWornOnlyOnceTheServerAgrees) {
  const Piece old = own(1, 90032, R"({"status": 2})"), spare = own(2, 90042);
  // The general wears piece 1 in zb2 at the start, and the swap has to turn that into 2.
  me.setQVWujiangLis({reply(R"({"id": 601, "itemid": 15013, "zb2": 1})")});
  stage.add<ui::ScrollContainerTarvo<QVWearItemWinHas>>(928, 1200).fill({spare}, {1, "601"});
  tapOn("btn_tihuan");
  EXPECT_EQ(commands(), "wj_zb_wear&id=2&place=2&wj_id=601 ");
  // A refusal must leave the spare unworn. The second tap then sends the request again, and the
  // accepted reply changes both pieces and the general together.
  answer(R"({"ret":1})");
  EXPECT_EQ(spare->status, 0);
  tapOn("btn_tihuan");
  answer(R"({"ret":0,"zdl":0,"id":2,"oldid":1,"place":2,"wjid":601,"wjtongs":50})");
  const auto& general = *me.QVWujiangLis.at(0);
  EXPECT_EQ(std::tie(old->status, spare->status, general.zb2, general.tongs),
            std::tuple(0, 2, 2, 50));
}

TEST_F(EquipmentDialogsTest, ThePanelFoldsItsSectionsAndPointsAtTheGemsUntilTheyAreTapped) {
  // A piece that offers nothing but taking off has no gem button, so no hand may appear.
  core::openWindow("qvzbwearwinhas", own(1, 10011, R"({"status": 1})"));
  EXPECT_EQ(buttonsOf("qvzbwearwinhas"), "卸下 ");
  EXPECT_TRUE(all<ui::PointingHand>(stage).empty());
  close("qvzbwearwinhas");

  const Piece worn = own(2, 10042, R"({"status": 2, "effect": 1001, "effect_num": 4})");
  core::openWindow("qvzbwearwinhas", worn);
  EXPECT_EQ(buttonsOf("qvzbwearwinhas"), "卸下 宝石 神器点化 套装转移 收起 ");
  // Kept to show that folding moves the list up and unfolding returns it to exactly the same
  // place.
  const double unfolded = named(stage, "panel_list").y();
  tapOn("shouqi_btn");
  EXPECT_LT(named(stage, "panel_list").y(), unfolded);
  EXPECT_EQ(named<ui::BrelNewButton>(stage, "shouqi_btn").text(), "展开");
  tapOn("shouqi_btn");
  EXPECT_EQ(named(stage, "panel_list").y(), unfolded);

  EXPECT_EQ(all<ui::PointingHand>(stage).size(), 1u);
  // Opens the gem window in place of this one. The tap is remembered beyond the dialog, so the
  // hand is gone when the panel opens again for the same piece.
  tapOn("xiangqian_btn");
  EXPECT_TRUE(dialog("qvbaoshixqwinin") && !dialog("qvzbwearwinhas"));
  core::openWindow("qvzbwearwinhas", worn);
  EXPECT_TRUE(all<ui::PointingHand>(stage).empty());
}

}  // namespace
