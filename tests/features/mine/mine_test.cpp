/*
 * Tests the mine page, the window of a single slot, the purchase of mining time and the making of
 * gear, with the server's replies written out by hand. The page asks for the mine's status if it
 * isn't known and then for one level; the replies fill the slots or the bosses. The player's own
 * dig is kept in the fields of info, which the page, the slot window and the purchase share.
 * Refusals are compared by their language keys, in the order in which the checks are made.
 */
#include "actions/commands.h"
#include "core/language.h"
#include "core/public_data.h"
#include "core/war_events.h"
#include "display/scroller.h"
#include "features/mine/commands.h"
#include "support/dialog_fixture.h"

namespace {

using namespace std::chrono_literals;

constexpr const char* EMPTY_LEVEL = R"({"ret":0,"is":"false","info":{}})";

struct MineTest : DialogFixture {
  // A kuangIsOpenNum other than 0 means that the status is known, so the page asks for a level
  // straight away. Tests of the status check set it back to 0. ServerTime is the base from which
  // the start times in the replies are counted.
  MineTest() : DialogFixture({"qvkuangwin", "qvwakuangstarwin", "qvkuangbuytime"}) {
    core::snsdata::getInstance().ServerTime = 100'000;
    info.sid = "7";
    info.myName = "我";
    info.fubenid = 40;
    info.kuangIsOpenNum = 60;
    info.coin = info.money = 100'000;
    info.wakuangHas = info.wakuangCurHas = 7200;
  }

  void openMine(core::Fields data = {}) {
    core::openPage("qvkuangwin", std::move(data));
    filesCome();
  }
  // The five seconds after the reply are real time for the countdowns, so a dig with seven seconds
  // left when the reply comes has two when this returns.
  void openAt(const char* levelReply) {
    openMine();
    answer(levelReply);
    pass(5s);
  }
  // The strip is scrolled first, because a level outside its visible part couldn't be tapped. The
  // item sits in the strip's content, hence the two steps up to the scroller.
  void choose(int level) {
    auto& item = named(stage, "level" + std::to_string(level));
    auto& strip = dynamic_cast<display::Scroller&>(*item.parent()->parent());
    strip.setPosition({item.x() - 400, 0});
    tap(item);
  }
  std::string digger(int slot) {
    auto& tile = named<display::Container>(stage, "slot" + std::to_string(slot));
    return shownAs(tile, "text_name") ? named<display::Text>(tile, "text_name").text() : "";
  }
  std::string level(int level) {
    auto& item = named<display::Container>(stage, "level" + std::to_string(level));
    return named<display::Text>(item, "text_level").text();
  }
  void act(int slot) {
    tapOn("slot" + std::to_string(slot));
    tapOn("btn_act");
  }
  void expectToast(std::string_view key) {
    EXPECT_EQ(toasts(), "8 " + core::Language::getstr(key) + "|") << key;
  }
};

TEST_F(MineTest, ThePageGoesOnWithTheStatusCheckThatIsAlreadyUnderWay) {
  info.kuangIsOpenNum = 0;
  actions::kuang_chk_end();  // as the player's tick does
  // From here on whatever the page sends is lost, so it can only go on with the check that is
  // already waiting for its reply.
  dropsCommands = true;
  openMine();
  dropsCommands = false;
  EXPECT_EQ(commands(), "kuang_chk_end ");
  answer(R"({"ret":0,"openkuang":45,"curr_time":600,"start_time":0})");
  EXPECT_EQ(commands(), "kuang_login&k_index=45 ");
  EXPECT_FALSE(shownAs(stage, "tabs"));
  answer(R"({"ret":3})");
  EXPECT_TRUE(shownAs(stage, "boss1"));
}

TEST_F(MineTest, ARefusedStatusIsAskedForAgainWhenTheTabIsChosenAnew) {
  info.kuangIsOpenNum = 0;
  openMine();
  answer(R"({"ret":1})");
  // The page goes on to ask for a level even though the status was refused. Only the reply to the
  // second check takes the mark 未开启 off level 60.
  answer(R"({"ret":1})");  // of the level
  EXPECT_EQ(level(60), "60级(未开启)");
  tapOn("tab0");
  EXPECT_EQ(commands(), "kuang_chk_end ");
  answer(R"({"ret":0,"openkuang":60,"curr_time":600,"start_time":0})");
  answer(EMPTY_LEVEL);
  EXPECT_EQ(level(60), "60级");
}

TEST_F(MineTest, TheFirstLevelIsTheHighestThatHeCanDigOn) {
  // Level 40 is the lowest that is opened, even for a fubenid of 3.
  for (const auto& [fubenid, level] : {std::pair(3, 40), {20, 40}, {24, 50}, {40, 60}}) {
    info.fubenid = fubenid;
    enter();
    openMine();
    EXPECT_EQ(commands(), "kuang_login&k_index=" + std::to_string(level) + " ");
    forgetCommands();
  }
}

TEST_F(MineTest, AReplyOpensOnlyTheLevelThatWasAskedFor) {
  openAt(EMPTY_LEVEL);
  // Level 60 is the last one open, so any choice beyond it asks about the next, 65. The reply with
  // ret 0 opens 65 alone: level 100 still shows its bosses, and the next choice asks about 70.
  choose(100);
  EXPECT_EQ(commands(), "kuang_login&k_index=65 ");
  answer(EMPTY_LEVEL);
  EXPECT_EQ(info.kuangIsOpenNum, 65);
  EXPECT_TRUE(shownAs(stage, "boss1"));

  choose(95);
  EXPECT_EQ(commands(), "kuang_login&k_index=70 ");
  // The holder belongs to level 70 and must not appear on 95, which is the one chosen. Three tries
  // are allowed a day, and the 5 in num must give 0 left, not -2.
  answer(R"({"ret":1,"num":5,"list":{"1":{"uname":"甲","sid":"9"}}})");
  EXPECT_EQ(texts({"holder1", "text_tries"}), " 今日还可挑战0次 ");
  choose(90);
  EXPECT_EQ(commands(), "");
  tapOn("boss1");
  expectToast("qv_ac_462");
}

TEST_F(MineTest, ABossIsFoughtWithATryOrContestedWithout) {
  openAt(EMPTY_LEVEL);
  choose(65);
  // All three tries are used. Boss 1 is his own and opens nothing, boss 3 has no holder and would
  // need a try, and boss 2 is held by another and can be contested for gold. With qNum at 4 that
  // costs 16000, which is 1000 doubled four times.
  answer(R"({"ret":1,"num":3,"qNum":4,"list":{"1":{"uname":"我","sid":"7"},"2":{"sid":"9"}}})");
  std::string fought;
  const auto listening = bus.addEventListener(
      core::STAR_WAR_WITH_KUANG_BOSS,
      [&](const core::Fields& keys) { fought = platform::writeJson(keys.json()); });
  opened.clear();
  tapOn("boss1");
  EXPECT_TRUE(opened.empty());
  tapOn("boss3");
  expectToast("qv_ac_203");
  tapOn("boss2");
  const auto question = std::any_cast<core::Alert>(opened.at(0).data);
  EXPECT_NE(question.text().find("16000"), std::string::npos);
  question.fun();
  EXPECT_EQ(fought, R"({"k_index":65,"k_num":"2","bossid":"5037"})");
}

TEST_F(MineTest, SlotsCountDownByTheirRecordsAndTheOwnByThePlayersFields) {
  // A dig lasts 14400 seconds at most. His own began with 20000 in hand, so it ends when 5600 are
  // left, ten seconds from 5610. Slot 1 has run for 100000 - 85607 = 14393 seconds and has seven
  // to go; slot 2 had 3600 and has run for 4000, so it is empty at once. The record of slot 3
  // would be long over, which shows that his own slot doesn't go by it.
  info.wakuangHas = 20'000;
  info.wakuangCurHas = 5610;
  openAt(R"({"ret":0,"is":{"k_place":"3"},"info":{
    "1":{"uname":"甲","sid":"1","w_time":85607,"w_time_curr":20000},
    "2":{"uname":"乙","sid":"2","w_time":96000,"w_time_curr":3600},
    "3":{"uname":"我","sid":"7","w_time":1,"w_time_curr":1}}})");
  EXPECT_EQ(digger(1) + "," + digger(2) + "," + digger(3), "甲,,我");
  EXPECT_TRUE(shownAs(stage, "own_marker"));
  pass(3s);
  EXPECT_EQ(digger(1) + "," + digger(3), ",我");
  EXPECT_FALSE(info.kuangCanWa);
  pass(3s);
  EXPECT_EQ(digger(3), "");
  EXPECT_TRUE(info.kuangCanWa);
  EXPECT_FALSE(shownAs(stage, "own_marker"));
}

TEST_F(MineTest, AReplyMarksTheSlotOfItsRequestAndABoughtHourKeepsIt) {
  openAt(EMPTY_LEVEL);
  act(4);
  EXPECT_EQ(commands(), "kuang_wa&k_index=60&k_place=4 ");
  tapOn("close_btn");
  tapOn("slot5");
  // The reply names no slot, and by now the window shows slot 5. The mark has to go to slot 4, for
  // which the request was sent.
  answer(R"({"ret":0,"info":"no","start_time":100000,"needcoin":25000})");
  tapOn("close_btn");
  EXPECT_EQ(digger(4) + "," + digger(5), "我,");

  const auto buyAnHour = [this] {
    mine::ui_kuang_buy_time_net();
    answer(R"({"ret":0,"needmoney":50,"curr_buy_num":1})");
  };
  buyAnHour();
  EXPECT_EQ(digger(4), "我");
  // He began with 7200 seconds and bought 3600, 10800 in all. After 9000 of them 1800 are left,
  // the half hour that the window shows.
  core::snsdata::getInstance().ServerTime += 9000;  // the bought hour isn't over yet
  info.wakuangCurHas = 1800;
  tapOn("slot4");
  EXPECT_EQ(texts({"text_slot", "value_1"}), "4号矿点 00:30:00 ");
  tapOn("btn_act");
  answer(R"({"ret":0,"shengyu_time":1800})");
  // Once the dig has been stopped, a further hour adds time but must not put him back on the slot.
  buyAnHour();
  EXPECT_EQ(digger(4), "");
}

TEST_F(MineTest, TheWindowsCountdownEndsTheDigAndAllowsAnother) {
  // The dig has run for 14398 of its 14400 seconds, so two are left; the second value is all the
  // time he has, 5602 seconds or 1:33:22.
  info.wakuangstar = 85'602;
  info.wakuangHas = 20'000;
  info.wakuangCurHas = 5602;
  core::openWindow("qvwakuangstarwin", mine::SlotView{{40, 1}, reply(R"({"sid":"7"})")});
  EXPECT_EQ(texts({"value_1", "value_2"}), "00:00:02 01:33:22 ");
  info.wakuangstar = 0;  // so that the player's tick doesn't end it first
  pass(2100ms);
  EXPECT_TRUE(info.kuangCanWa);
}

TEST_F(MineTest, ASeizureIsRefusedByTheFirstThingThatItLacks) {
  const auto seize = [this] {
    const auto record = reply(R"({"sid":"9","w_time":100000,"w_time_curr":600})");
    core::openWindow("qvwakuangstarwin", mine::SlotView{{40, 3}, record});
    tapOn("btn_act");
  };
  // Everything is wrong at the start. Each mend removes only the obstacle that was just reported,
  // so the list also fixes the order of the checks, and a new check needs a row in its proper
  // place.
  core::PublicData::getInstance().isWar = true;
  info.wakuangqd = 10;
  info.coin = 29'999;
  info.wakuangCurHas = 0;
  const std::pair<const char*, std::function<void()>> MENDS[] = {
      {"qv_ac_131", [] { core::PublicData::getInstance().isWar = false; }},
      {"qv_ac_534", [&] { info.wakuangqd = 9; }},
      {"qv_ac_532", [&] { info.kuangCanWa = true; }},
      {"qv_ac_230", [&] { info.coin = 30'000; }},
      {"qv_ac_533", [&] { info.wakuangCurHas = 1; }}};
  for (const auto& [refusal, mend] : MENDS) {
    seize();
    expectToast(refusal);
    mend();
  }
  seize();
  EXPECT_EQ(commands(), "kuang_wa&k_index=40&k_place=3 ");
}

TEST_F(MineTest, ALevelNeedsItsStageCleared) {
  openAt(EMPTY_LEVEL);
  // Lowered only after level 60 is open; set earlier, it would make the page open at a lower
  // level.
  info.fubenid = 26;
  tapOn("slot4");
  EXPECT_EQ(toasts(), "8 通关长坂坡之后，方可在此层开采|");
}

TEST_F(MineTest, AnHourNeedsGoldBeforeItNeedsToBeOnOffer) {
  // With four hours bought the next costs 250. At 249 the lack of gold is reported, and only with
  // enough gold does he learn that no more is on offer.
  info.wakuangbuy = 4;
  info.money = 249;
  core::openWindow("qvkuangbuytime");
  tapOn("btn_ok");
  expectToast("qv_ac_2");
  info.money = 250;
  tapOn("btn_ok");
  expectToast("qv_ac_463");
}

TEST_F(MineTest, SynthesisChecksItsCostsInOrderAndChoosesNoPositionBelowVipFive) {
  info.minelv = 60;
  info.vip = 4;
  info.coin = info.pack_max = 0;
  openMine(reply(R"({"showtype":1})"));
  EXPECT_EQ(commands(), "");
  tapOn("position_3");
  // Each pick also adds four pieces to the pack, so picking the same ore twice gives eight. Ore
  // 26045 isn't accepted and leaves the count empty.
  const auto pick = [this](int ore) {
    me.packlib_new.addItemOld(ore, 4);
    core::send(mine::GET_SELECT_ITEM, me.packlib_new.getItem(ore));
    return texts({"text_ore_count"});
  };
  tapOn("btn_hecheng");
  expectToast("qv_ac_465");
  EXPECT_EQ(pick(26045), " ");
  EXPECT_EQ(pick(26065), "4/10 ");
  EXPECT_EQ(pick(26055), "4/5 ");

  // Silver, iron, ore and room are checked in this order. The one piece of ore added here makes 4
  // + 1 = 5, just what 26055 needs.
  const std::pair<const char*, std::function<void()>> MENDS[] = {
      {"qv_ac_230", [&] { info.coin = 27'500; }},
      {"qv_ac_466", [&] { me.packlib_new.addItemOld(mine::METEOR_IRON, 550); }},
      {"qv_ac_467", [&] { me.packlib_new.addItemOld(26055, 1); }},
      {"qv_ac_468", [&] { info.pack_max = 1; }}};
  for (const auto& [refusal, mend] : MENDS) {
    tapOn("btn_hecheng");
    expectToast(refusal);
    mend();
  }
  tapOn("btn_hecheng");
  // The position is sent as 0 although position_3 was tapped, since his vip is 4.
  EXPECT_EQ(commands(), "zb_hc&itemid=26055&p=0 ");
  answer(R"({"ret":2})");
  expectToast("qv_ac_40");
  EXPECT_EQ(texts({"text_cost"}), "27500 ");

  tapOn("btn_hecheng");
  // Another ore is picked while the request is out. The reply takes the 550 iron and five pieces
  // of 26055, and the page must go on showing 26065 with its own needs.
  pick(26065);
  answer(R"({"ret":0,"zb":{"id":5,"itemid":10011},"kid":26055,"needNum":5,"needys":550})");
  EXPECT_EQ(texts({"text_ore_count", "text_iron_count"}), "8/10 0/650 ")
      << "what he has chosen since stays";
}

}  // namespace
