/*
 * Plays the equipment windows by taps against the practice server, and most tests end by comparing
 * the client's records with the server's. Wearing, taking off, replacing, locking and selling are
 * covered, with the gems counted before and after. The two tables at the end feed shared checks:
 * one holds the way to each command and the taps that send it, the other pairs of actions in quick
 * succession with a command that the second may not send. Tests and tables share gear() and
 * openSlot() and address pieces by the ids of the practice data.
 */
#include <algorithm>

#include "core/convert.h"
#include "features/equipment/shared/gear_rows.h"
#include "practice_server/rules/attributes.h"
#include "support/dead_ends.h"
#include "support/folders.h"
#include "support/slow_lines.h"

namespace {

constexpr const char* PAGE = "qvzhuangbeiwin";
constexpr const char* WORN = "qvzbwearwinhas";
constexpr const char* PICKER = "qvzbwearwin";
constexpr const char* SALE = "qvsallequipwin";
constexpr const char* CARD = "qvzbinfowin";

// Gives a null piece once the id has left the bag, which the sale test relies on. Generals' pieces
// such as 1011 and 355 are looked up with getwjzbItembyphpid instead.
equipment::Piece gear(std::int32_t id) {
  return Play::me().packlib_new.getItembyphpid(id);
}

// Takes the number of the button, not the position of the gear. The bar is only tapped if the page
// isn't showing, so this works from home as well as after an earlier tap on the page. A filled
// place opens WORN, an empty one PICKER.
void openSlot(Play& play, int button) {
  if (!play.shows(PAGE)) play.tap("bar", "btWujiang");
  play.tap(PAGE, "icon_" + std::to_string(button));
}

struct EquipmentPlayedTest : PlayedFixture {
  // Counts those in the bag and in all sockets.
  static int gemsOwned() {
    // Loose gems count by their stack, set ones by the sockets that don't read "0": a piece with
    // "20076,0,0,0" adds 1. Gems that move between bag and sockets therefore leave the sum as it
    // was.
    int gems = 0;
    for (const auto& row : me().packlib_new.list) {
      if (row->isOfKind(model::ShopItemDataQV::GEM)) gems += row->itemcount;
      for (const std::string_view socket : core::split(row->bs, ',')) gems += socket != "0";
    }
    return gems;
  }

  // Scrolls on until a row shows this piece, and taps that row's button.
  void replaceWith(std::int32_t id) {
    using Row = equipment::QVWearItemWinHas;
    // The list is taken to be the panel's last child. The cast is to a reference, so another kind
    // of widget there throws and can't go unnoticed.
    auto& list = dynamic_cast<ui::ScrollContainerTarvo<Row>&>(
        *part<display::Container>(WORN, "panel_list").children().back());
    // Five scrolls for each entry bound the search, so a missing piece ends in FAIL and not in an
    // endless loop. A row knows its entry by indexqv, which counts from 1, hence the - 1.
    for (std::size_t step = 0; step < 5 * list.datalist.size(); ++step) {
      for (ui::ListItem* row : list.inViewItem())
        if (list.datalist.at(static_cast<Row*>(row)->indexqv - 1)->id == id)
          return tap(*row->ui("btn_tihuan"));
      scroll(WORN, 300, 1);
    }
    FAIL() << "no row shows " << id;
  }
};

TEST_F(EquipmentPlayedTest, ANewRoleWearsHisFirstLootAndLosesWhatItGaveWhenHeTakesItOff) {
  enter({.player = "newcomer"});
  tap("bar", "btFight");
  const auto& bag = me().packlib_new.list;
  const auto loot = [&] { return std::ranges::find_if(bag, &model::PackItemDataQV::isHeroGear); };
  until([&] { return loot() != bag.end(); }, std::chrono::minutes{20});
  const equipment::Piece piece = *loot();
  // The index is the position of the gear and the value its button: position 3 is at icon_8,
  // position 8 at icon_3. Positions count from 1, so entry 0 is a filler.
  constexpr const char* SLOT_OF_POSITION[] = {"", "1", "2", "8", "4", "6", "5", "10", "3", "9"};
  const std::string slot = std::string("icon_") + SLOT_OF_POSITION[piece->spdata->position];

  goHome();
  EXPECT_NE(text("bar", "btWujiang").find("新"), std::string::npos);
  tap("bar", "btWujiang");
  EXPECT_NE(text(PAGE, slot).find("新"), std::string::npos);
  tap(PAGE, slot);
  tap(PICKER, "btn_chuan");
  // btn_chuan only chooses the piece and btn_queren sends the command, so the power is read
  // between the two.
  const double before = info().zhanli;
  tap(PICKER, "btn_queren");
  EXPECT_GT(info().zhanli, before);
  EXPECT_EQ(text(PAGE, "zhandouli_text"), "战斗力 : " + core::toText(info().zhanli));
  EXPECT_FALSE(shows(PICKER));

  const double level = info().level;
  // He gains a level while dressed, so restoring the values from before he put the piece on would
  // be wrong. They have to be worked out for the new level.
  until([&] { return info().level > level; }, std::chrono::minutes{30});
  goHome();
  tap("bar", "btWujiang");
  tap(PAGE, slot);
  tap(WORN, "bt_xiexia");
  // A second world from the same practice data holds a newcomer who never wore anything. Raised to
  // the hero's level, he has exactly the attributes that must remain after taking the piece off; a
  // leftover bonus would show as a difference.
  practice::World world(tests::practiceFolder());
  practice::Player& neverDressed = world.player("newcomer");
  neverDressed.role["level"] = serverRecord().integer("level");
  EXPECT_EQ(lastReply("s_zb_wearoff").text("abt"), practice::abt(neverDressed));
  expectToAgreeWithTheServer();
}

TEST_F(EquipmentPlayedTest, NoGemIsLostOrDoubledWhenTheVeteranChangesHisGear) {
  enter();
  const int gems = gemsOwned();
  // Counts the bonus lines drawn in the colour of an active one. Each replacement below costs one
  // line, so the windows opened in turn show 4, 3 and 2.
  const auto litBonuses = [&] {
    int lit = 0;
    for (const char* line : {"xiaoguo_text1", "xiaoguo_text2", "xiaoguo_text3", "xiaoguo_text4"})
      lit += part<display::Text>(WORN, line).style().colour == 0x1FBC18;
    return lit;
  };
  openSlot(*this, 1);
  EXPECT_EQ(litBonuses(), 4);
  replaceWith(1004);
  tapText("alert", "移入宝石");
  EXPECT_EQ(gear(1004)->bs, "20076,0,0,0") << "it has one socket for the two gems";
  EXPECT_EQ(gear(301)->bs, "0,0,0,0");
  // The second gem finds no socket in 1004, so the sum only holds if it went back to the bag as a
  // loose one.
  EXPECT_EQ(gemsOwned(), gems);

  openSlot(*this, 2);
  EXPECT_EQ(litBonuses(), 3);
  replaceWith(1006);
  tapText("alert", "只换装备");
  EXPECT_EQ(gear(1006)->status, 2);
  // With the answer 只换装备 piece 1006 ends up with gem 20036, with 移入宝石 in the next test with 20066,
  // so mixing up the two answers would show.
  EXPECT_EQ(gear(1006)->bs, "20036,0,0,0");
  EXPECT_EQ(gemsOwned(), gems);

  openSlot(*this, 5);
  EXPECT_EQ(litBonuses(), 2);
  const double power = info().zhanli;
  tap(WORN, "bt_xiexia");
  EXPECT_LT(info().zhanli, power);
  // An empty place shows its bare label, 铠甲, with no 新 beside it.
  EXPECT_EQ(text(PAGE, "icon_5"), "铠甲");
  EXPECT_EQ(gemsOwned(), gems);
  expectToAgreeWithTheServer();
}

// Taking off needs a free place in the bag. Replacing doesn't, since one piece leaves the bag as
// the other enters it.
TEST_F(EquipmentPlayedTest, AFullBagTakesNothingOffButLetsHimReplace) {
  enter({.orders = {R"(veteran {"bagmax": 5})"}});
  openSlot(*this, 2);
  tap(WORN, "bt_xiexia");
  // The client has to hold the command back by itself, before the server is asked.
  EXPECT_EQ(commands().find("s_zb_wearoff"), std::string::npos);
  // Calls the command directly, past the window's own check, to see the server refuse it too.
  equipment::ui_zb_wearoff(302, 2);
  settle();
  EXPECT_EQ(lastReply("s_zb_wearoff").ret(), 1) << "the server keeps the same rule";
  replaceWith(1006);
  tapText("alert", "移入宝石");
  EXPECT_EQ(gear(1006)->bs, "20066,0,0,0");
  expectToAgreeWithTheServer();
}

TEST_F(EquipmentPlayedTest, APieceThatWasLockedBehindAClosedCardSurvivesTheSale) {
  enter();
  const int gems = gemsOwned();
  const double coin = info().coin;
  tap("bar", "btPackn");
  tap("pack", "item_" + std::to_string(gear(312)->itemid));
  // The card closes after the tap but before the reply, so the lock must reach the piece in the
  // bag without a window there to receive it.
  beforeReplyTo("s_zb_lock", [&] { leave(CARD); });
  tap(CARD, "btn_lock");
  const std::int32_t blue = me().packlib_new.getEquipNum(3);
  tap("pack", "maichu_btn");
  tap(SALE, "sall_btn3");
  EXPECT_TRUE(gear(312));
  EXPECT_LT(me().packlib_new.getEquipNum(3), blue);
  // Takes what the button for a single kind left over: 1005 and 311 go, while the locked 312 and
  // also 310 stay.
  tap(SALE, "all_sall_btn");
  EXPECT_TRUE(gear(312) && gear(310) && !gear(1005) && !gear(311));
  EXPECT_GT(info().coin, coin);
  EXPECT_EQ(gemsOwned(), gems);
  close(SALE);

  const model::PackItemLibQV& bag = me().packlib_new;
  open(CARD, bag.getwjzbItembyphpid(1011));
  tap(CARD, "btn_sell");
  tapText("alert", "确定", 1);
  EXPECT_FALSE(bag.getwjzbItembyphpid(1011) || shows(CARD));
  // Unlike 1011, this piece isn't sold: the alert speaks of gems, 宝石, and confirming it leaves
  // both the piece and the card in place.
  open(CARD, bag.getwjzbItembyphpid(1012));
  tap(CARD, "btn_sell");
  EXPECT_NE(text("alert").find("宝石"), std::string::npos);
  tapText("alert", "确定");
  EXPECT_TRUE(bag.getwjzbItembyphpid(1012) && shows(CARD));
  expectToAgreeWithTheServer();
}

TEST_F(EquipmentPlayedTest, ThePageAndTheLargestCardLeadToTheWindowsOfOtherFeatures) {
  enter();
  tap("bar", "btWujiang");
  tap(PAGE, "btn_guantong");
  EXPECT_TRUE(shows("guantongbamaiAlert", "btn_tisheng")) << "his own bonus can be raised";

  const std::pair<const char*, const char*> WAYS[] = {{"btn_dianhua", "qvzbdianhuawin"},
                                                      {"btn_xiangqian", "qvbaoshixqwin"},
                                                      {"xilian_btn", "zhbeixilianWin"},
                                                      {"zhuanyi_btn", "taozhuangzhuanyi"}};
  // Going home before each way keeps a window from the previous one from lying over the card.
  for (const auto& [button, window] : WAYS) {
    goHome();
    open("qvzbinfowinex", gear(1007));
    tap("qvzbinfowinex", button);
    EXPECT_TRUE(shows(window)) << window;
  }
}

// Built on Play itself, because the size of the screen goes to its constructor.
struct EquipmentOnALowScreenTest : testing::Test, Play {
  EquipmentOnALowScreenTest() : Play({1080, 1482}) {}
};

TEST_F(EquipmentOnALowScreenTest, TheLongestPanelAndCardStayInReach) {
  // Both edges are converted to stage coordinates, so the scale and offset of the parents count. A
  // button that is only partly on the screen fails.
  const auto expectOnScreen = [&](const char* window, const char* id) {
    const display::DisplayObject& button = part(window, id);
    EXPECT_GE(button.toStage({0, 0}).y, 0) << id;
    EXPECT_LE(button.toStage({0, button.height()}).y, 1482) << id;
  };
  enter();
  open("qvzbinfowinex", gear(1007));
  for (const char* id : {"close_btn", "btn_lock", "zhuanyi_btn"})
    expectOnScreen("qvzbinfowinex", id);
  tap("qvzbinfowinex", "btn_lock");
  openSlot(*this, 5);
  for (const char* id : {"close_img", "bt_xiexia", "btn_tihuan"}) expectOnScreen(WORN, id);
  // A button within the screen could still be covered, so it is also tapped, and piece 306 must
  // really come off.
  tap(WORN, "btn_tihuan");
  tapText("alert", "移入宝石");
  EXPECT_EQ(gear(306)->status, 0);
  EXPECT_EQ(logged(), "");
}

void askAboutGems(Play& play, const char* answer) {
  play.tap(WORN, "btn_tihuan");
  play.tapText("alert", answer);
}

// `reach` brings the play to the window and `send` makes the taps that send the command. The ways
// look at the present state first, so they still work after an earlier send went through: once 301
// is no longer worn, for example, place 2 is used instead of place 1.
const DeadEnd EQUIPMENT_COMMANDS[] = {
    {.command = "s_zb_wear",
     .window = PICKER,
     .reach =
         [](Play& play) {
           // If the place is empty, this tap has already opened the picker. Otherwise the piece
           // comes off first, and the second tap finds the place empty.
           openSlot(play, 1);
           if (!play.shows(WORN)) return;
           play.tap(WORN, "bt_xiexia");
           openSlot(play, 1);
         },
     .send =
         [](Play& play) {
           play.tap(PICKER, "btn_chuan");
           play.tap(PICKER, "btn_queren");
         }},
    {.command = "s_zb_wearoff",
     .window = WORN,
     .reach = [](Play& play) { openSlot(play, gear(301)->status != 0 ? 1 : 2); },
     .send = [](Play& play) { play.tap(WORN, "bt_xiexia"); }},
    {.command = "s_zb_replace",
     .window = WORN,
     .reach = [](Play& play) { openSlot(play, gear(301)->status != 0 ? 1 : 2); },
     .send = [](Play& play) { askAboutGems(play, "只换装备"); }},
    {.command = "s_zb_replace2",
     .window = WORN,
     .reach = [](Play& play) { openSlot(play, 1); },
     .send = [](Play& play) { askAboutGems(play, "移入宝石"); }},
    {.command = "s_zb_lock",
     .window = CARD,
     .reach = [](Play& play) { play.open(CARD, gear(310)); },
     .send = [](Play& play) { play.tap(CARD, "btn_lock"); }},
    {.command = "s_zb_sell",
     .window = SALE,
     .reach = [](Play& play) { play.open(SALE); },
     .send = [](Play& play) { play.tap(SALE, gear(1005) ? "sall_btn1" : "all_sall_btn"); }},
    {.command = "s_item_sell",
     .window = CARD,
     .reach =
         [](Play& play) {
           // Piece 1011 can only be sold once; when it is gone, 355 takes its turn.
           const bool first = Play::me().packlib_new.getwjzbItembyphpid(1011) != nullptr;
           play.open(CARD, platform::Json(first ? 1011 : 355));
         },
     .send =
         [](Play& play) {
           play.tap(CARD, "btn_sell");
           play.tapText("alert", "确定", 1);
         }},
};
NO_DEAD_END(equipment, EQUIPMENT_COMMANDS);

// `first` sends a command, and `then` acts at once on something which that command is about to
// change. `mayNotSend` names the command that would hit something other than what the player saw.
const SlowLine EQUIPMENT_ON_A_SLOW_LINE[] = {
    {.name = "a purple piece that joins those for sale",
     .reach = [](Play& play) { openSlot(play, 2); },
     .first = [](Play& play) { play.tap(WORN, "bt_xiexia"); },
     .then =
         [](Play& play) {
           // The button sells a whole kind at once, so the piece that is just coming off would go
           // with it.
           play.open(SALE);
           play.tap(SALE, "sall_btn4");
         },
     .mayNotSend = "s_zb_sell"},
    {.name = "a better piece than the one for sale",
     .reach =
         [](Play& play) {
           play.open("qvbjzbtipinwin", Play::me().packlib_new.getwjzbItembyphpid(355));
           play.tap("qvbjzbtipinwin", "xuanze_btn");
         },
     .first = [](Play& play) { play.tap("qvbjzbtipinwin", "btn_tipin"); },
     .then =
         [](Play& play) {
           // The card offers the very piece that is being improved, so a sale now would give away
           // the better one.
           play.open(CARD, Play::me().packlib_new.getwjzbItembyphpid(355));
           play.tap(CARD, "btn_sell");
           play.tapText("alert", "确定", 1);
         },
     .mayNotSend = "s_item_sell"},
    {.name = "a place that is being filled",
     .reach =
         [](Play& play) {
           openSlot(play, 1);
           play.tap(WORN, "bt_xiexia");
           openSlot(play, 1);
           play.tap(PICKER, "btn_chuan");
         },
     .first = [](Play& play) { play.tap(PICKER, "btn_queren"); },
     .then =
         [](Play& play) {
           // Repeats the choice for the same place while the first piece is on its way there.
           play.tap(PICKER, "btn_chuan");
           play.tap(PICKER, "btn_queren");
         },
     .mayNotSend = "s_zb_wear"},
};
NO_SURPRISE(equipment, EQUIPMENT_ON_A_SLOW_LINE);

}  // namespace
