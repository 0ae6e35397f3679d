/*
 * Tests the dialogs around the idle fight: the quick battle, the buying of tries, the settings and
 * the advice on bosses. A test sets the player's counters, opens a dialog, taps, and compares the
 * command or toast that results; a reply then changes the counters. Some limits are checked before
 * anything is sent and others are left to the reply, and the tests keep the two apart.
 */
#include "display/entry_field.h"
#include "model/vip.h"
#include "support/dialog_fixture.h"

namespace {

using namespace std::chrono_literals;
using Settings = std::vector<std::string>;

struct IdleOffersTest : DialogFixture {
  // The level is set within the initializer, so the row and the player's level agree from the
  // start.
  const model::QVVipData& vip = *model::QVVipList::getInstance().getData(info.vip = 10);

  IdleOffersTest()
      : DialogFixture({"qvkuaisuwar", "qvguajishezhiwin", "qvjinangwin", "qvbaogaowin"}) {}

  std::string offer(const std::string& mode) {
    core::openWindow("qvkuaisuwar", mode);
    pass(500ms);  // he sees an offer that has changed before he can take it
    return texts({"title", "text_info"});
  }
  // Joins both lists, so one string shows whether the tap sent a command or only a toast.
  std::string confirming() {
    tapOn("btn_queren");
    return commands() + toasts();
  }
};

TEST_F(IdleOffersTest, AQuickBattleIsRefusedOnlyWhenNoneIsLeftAndEndsInItsReport) {
  // One more than allowed: the text has to say 0 left, not -1.
  info.kswarc = vip.speednum + 1;
  EXPECT_TRUE(offer("kuaisu").ends_with("\n(VIP10今日还可快速战斗0次) "));
  EXPECT_EQ(confirming(), "8 今日次数已用完|");

  info.kswarc = 3;
  EXPECT_TRUE(offer("kuaisu").starts_with("快速战斗 花费135金币"));
  EXPECT_EQ(confirming(), "s_war_guaji&t=2 ");
  EXPECT_FALSE(dialog("qvkuaisuwar"));
  // Too little gold for a quick battle is told by the reply, whereas a try that can't be paid is
  // refused before it is sent.
  answer(R"({"ret":3})");
  EXPECT_EQ(toasts(), "8 金币不足|");

  info.money = 140;
  offer("kuaisu");
  confirming();
  answer(R"({"ret":0,"kswarc":4,"needmoney":135})");
  EXPECT_EQ(texts({"title"}), "快速战报 ");
  EXPECT_EQ(std::tuple(info.kswarc, info.money), std::tuple(4, 5));
}

TEST_F(IdleOffersTest, AVipLevelBeyondTheTableAllowsWhatItsLastOneAllows) {
  const model::QVVipData& highest = *model::QVVipList::getInstance().getData(20);
  info.vip = 21;
  // One quick battle and one try are left by the row of level 20, and 320 is the highest price of
  // a try, so both commands can go out only if level 21 uses that row.
  info.kswarc = highest.speednum - 1;
  info.buyc = highest.challenge - 1;
  info.money = 320;
  offer("kuaisu");
  tapOn("btn_queren");
  offer("");
  EXPECT_EQ(confirming(), "s_war_guaji&t=2 s_fuben_buytz ");
}

TEST_F(IdleOffersTest, ATryCostsTwiceTheLastUpToItsCap) {
  // The price is 20 doubled for each try already bought: 3 bought gives 20 * 8 = 160, 4 gives 320,
  // and there it stays.
  for (const auto& [bought, price] : {std::pair(0, 20), {3, 160}, {4, 320}, {99, 320}}) {
    info.buyc = bought;
    EXPECT_EQ(offer(""),
              "购买 " +
                  core::Language::getstr("qv_ac_461", {{"num", bought + 1}, {"count", price}}) +
                  " ");
  }
  info.buyc = vip.challenge;
  EXPECT_EQ(confirming(), "8 " + core::Language::getstr("qv_ac_458") + "|");
  // With one try bought the next costs 40, so 39 gold is refused and 40 is enough. The open dialog
  // works this out at the tap.
  info.buyc = 1;
  info.money = 39;
  EXPECT_EQ(confirming(), "8 金币不足|");
  info.money = 40;
  EXPECT_EQ(confirming(), "s_fuben_buytz ");
  answer(R"({"ret":0,"buyc":2,"needmoney":40})");
  EXPECT_EQ(toasts(), "1 金币\t-40|8 购买成功|");
  EXPECT_EQ(std::tuple(info.buyc, info.money), std::tuple(2, 0));
  EXPECT_TRUE(sent().ends_with("ChageCurStageID HeadCountChange "));

  offer("buy");
  tapOn("btn_vip");
  EXPECT_TRUE(dialog("gameVip") && !dialog("qvkuaisuwar"));
}

TEST_F(IdleOffersTest, SettingsAreSentAsSevenFieldsAndTheReplyHasTheLastWord) {
  // Only six fields are stored, as an older answer may have them; the seventh must still be sent,
  // as 0.
  shared.setArr = {"1", "0", "0", "1", "1", "50000"};
  core::openWindow("qvguajishezhiwin");
  EXPECT_EQ(texts({"input_text"}), "50000 ");
  tapOn("btn_set1");
  tapOn("btn_set2");
  tapOn("btn_set6");
  tapOn("btn_set7");
  tapOn("input_text");
  // The letter is dropped and the number ends at eight digits: 50000 and 1234 give 50000123.
  display::EntryField::take(platform::TextInput{"a1234"});
  display::EntryField::take(platform::KeyInput{platform::Key::Done});
  pass(10ms);
  EXPECT_EQ(confirming(), "s_guaji_set&set=0,1,0,1,1,50000123,0 ");
  // Music and sound aren't among the seven fields; reading them back shows that confirming has
  // stored them.
  sounds.restoreSettings();
  EXPECT_TRUE(!sounds.musicSwitch() && sounds.soundSwitch());
  answer(R"({"ret":0,"gjset":"0,1"})");
  EXPECT_EQ(shared.setArr, (Settings{"0", "1"}));

  core::openWindow("qvguajishezhiwin");
  tapOn("btn_set6");
  tapOn("input_text");
  // Removes what is in the field, and an empty entry goes out as 0, like the fields that the short
  // reply left out.
  display::EntryField::take(platform::KeyInput{platform::Key::Backspace});
  display::EntryField::take(platform::KeyInput{platform::Key::Done});
  pass(10ms);
  EXPECT_EQ(confirming(), "s_guaji_set&set=0,1,0,0,0,0,0 ");
  EXPECT_TRUE(sounds.musicSwitch());
}

TEST_F(IdleOffersTest, AnEarlierReplyDoesNotUndoWhatHeHasTickedSince) {
  core::openWindow("qvguajishezhiwin");
  confirming();
  // Opened again while the first command is unanswered, so its reply of seven zeros arrives after
  // the new tick.
  core::openWindow("qvguajishezhiwin");
  tapOn("btn_set2");
  answer(R"({"ret":0,"gjset":"0,0,0,0,0,0,0"})");
  EXPECT_EQ(confirming(), "s_guaji_set&set=0,1,0,0,0,0,0 ");
}

TEST_F(IdleOffersTest, CancellingTheSettingsKeepsTheChatClosedButNotTheMusic) {
  core::openWindow("qvguajishezhiwin");
  tapOn("btn_set5");
  tapOn("btn_set6");
  tapOn("closeImg");
  EXPECT_FALSE(dialog("qvguajishezhiwin"));
  EXPECT_EQ(commands(), "");
  // Only the fifth setting outlives the cancelling, and without a command; the tap on the music is
  // undone.
  EXPECT_EQ(shared.setArr, (Settings{"0", "0", "0", "0", "1", "0", "0"}));
  EXPECT_TRUE(sounds.musicSwitch());
}

TEST_F(IdleOffersTest, EveryBossHasSomeAdvice) {
  // A boss with advice of his own gets it. Above the last one, as with 400, the advice of 347 is
  // used; a low number, a word or nothing at all gets that of 333.
  const std::pair<std::string, std::string> CASES[] = {
      {"301", "301"}, {"347", "347"}, {"400", "347"}, {"12", "333"}, {"boss", "333"}, {"", "333"}};
  for (const auto& [boss, tip] : CASES) {
    core::openWindow("qvjinangwin", boss);
    EXPECT_EQ(texts({"text_info"}), core::Language::getstr("qv_BossJinang_" + tip) + " ");
  }
}

}  // namespace
