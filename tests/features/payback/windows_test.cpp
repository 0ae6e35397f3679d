/*
 * Checks the payback windows with replies fed by hand: a test opens a window, reads the command it
 * sent, answers it and compares the words and pictures drawn. The arithmetic of the bar is tested
 * first, apart from any window. Order matters where two requests are open, since answer() serves
 * the earlier one first.
 */
#include "core/public_data.h"
#include "features/payback/tier_bar.h"
#include "support/block_fixture.h"
#include "support/dialog_fixture.h"

namespace {

// A stop stands at its share of 747, the place of the largest threshold, but at least 118 after
// the one before. With 600, 3000 and 6000 the first share is 74.7 and is raised to 118; the others
// are 373.5 and 747. At 1500 the fill is 118 + 900 / 2400 * 255.5 = 213.8125. Two equal thresholds
// give 747 and 865, so a stop may lie beyond 747, and of eight thresholds seven get a stop.
TEST(PaybackBarTest, StopsKeepTheirDistanceAndTheFillRunsFromStopToStop) {
  const struct {
    std::vector<std::int32_t> thresholds;
    double reached;
    std::vector<double> places;
    double fill;
  } CASES[] = {
      {{600, 3000, 6000}, 1500, {118, 373.5, 747}, 213.8125},
      {{600, 3000, 6000}, 0, {118, 373.5, 747}, 0},
      {{600, 3000, 6000}, 3000, {118, 373.5, 747}, 373.5},
      {{1000, 1000}, 5000, {747, 865}, 865},
      {{0, 0}, 5, {118, 236}, 236},
      {{}, 5, {}, 0},
      {{1, 2, 3, 4, 5, 6, 7, 8}, 1, {118, 236, 354, 472, 590, 708, 826}, 118},
  };
  for (const auto& each : CASES) {
    const payback::BarPlan plan = payback::planTotals(each.thresholds, each.reached);
    std::vector<double> places;
    for (const auto& stop : plan.stops) places.push_back(stop.place);
    EXPECT_EQ(places, each.places);
    EXPECT_DOUBLE_EQ(plan.fill, each.fill);
  }
  // Days are spaced evenly, and a count above seven stops at the full width.
  EXPECT_DOUBLE_EQ(payback::planDays(3).fill, 3 * 747.0 / 7);
  EXPECT_DOUBLE_EQ(payback::planDays(9).fill, 747);
}

struct PaybackTest : DialogFixture {
  using Words = BlockFixture::Words;

  PaybackTest()
      : DialogFixture({"qvhdhuikuiwin", "qvhdhuikuiwinnew", "qvhd7daywinnewkf", "qvshouchongwin",
                       "qvshouchongfanli2beiwin", "rankingpaywin"}) {}

  Words wordsIn(std::string_view id) { return BlockFixture::wordsOf(named(stage, id)); }
  Words drawnIn(std::string_view id, const Words& pictures) {
    return BlockFixture::drawn(named(stage, id), pictures);
  }
  // The pictures come in drawing order, so the first tier's stamp can be told from the second's:
  // yidache once the threshold is reached, weidacheng before.
  Words stamps() { return drawnIn("info_bg3", {"yidache", "weidacheng"}); }
};

// Amounts come at 200 to the yuan: 1500 is 7.5 yuan, 7 is 0.035, and 1501 is 7.505, which the
// total misses by one. The unknown kind odd gets no tile, and the reply names no gifts for the
// second tier.
TEST_F(PaybackTest, RechargesAreShownInYuanAndATierWithoutRewardsHasNoTiles) {
  core::openWindow("qvhdhuikuiwin", 1);
  EXPECT_EQ(commands(), "s_hd_cum&t=1 ");
  answer(R"({"ret":0,"stmoney":"7,1501","ljmoney":1500,"desc":"odd,1,1|coin,0,9"})");
  EXPECT_EQ(texts({"money_text", "yuanbao_text", "shijian_text"}), "7.5 元 不限制 ");
  EXPECT_EQ(wordsIn("bar"), (Words{"0", "0.035", "7.505"}));
  EXPECT_EQ(wordsIn("info_bg3"), (Words{"累计充值满0.035元", "x9", "银币", "累计充值满7.505元"}));
  EXPECT_EQ(stamps(), (Words{"yidache", "weidacheng"}));
}

TEST_F(PaybackTest, OnlyTheReplyToTheLastTypeIsShownAndAFailureLeavesTheBarEmpty) {
  core::openWindow("qvhdhuikuiwin", 1);
  core::openWindow("qvhdhuikuiwin", 2);
  // This answers the opening with type 1, which type 2 has replaced, so the window stays hidden
  // and goes on waiting.
  answer(R"({"ret":0,"stmoney":"200","ljmoney":200})");
  EXPECT_TRUE(busy() && !dialog("qvhdhuikuiwin")->visible());
  answer(R"({"ret":0,"stmoney":"10000,15000","ljmoney":10000})");
  // Type 2 counts gold, not yuan. 10000 is still written out, while 15000 is shortened to 1W.
  EXPECT_EQ(wordsIn("bar"), (Words{"0", "10000", "1W"}));
  EXPECT_EQ(wordsIn("info_bg3"), (Words{"累计消费满10000金币", "累计消费满15000金币"}));
  // The last stop, 15000, stands at 747, and 10000 is two thirds of the way.
  EXPECT_DOUBLE_EQ(named(stage, "fill").width(), 498);

  core::openWindow("qvhdhuikuiwin", 1);
  answer(R"({"ret":1})");
  EXPECT_EQ(wordsIn("bar"), Words{"0"});
  EXPECT_EQ(wordsIn("info_bg3"), Words{"眼下没有礼包，请主公稍后再来"});
  EXPECT_FALSE(shownAs(stage, "fill") || busy());
}

TEST_F(PaybackTest, SevenDaysAreShownWhateverTheReplyHolds) {
  const Words days{"0", "1天", "2天", "3天", "4天", "5天", "6天", "7天"};
  core::openWindow("qvhd7daywinnewkf");
  answer(R"({"ret":1})");
  EXPECT_EQ(wordsIn("bar"), days);
  EXPECT_EQ(BlockFixture::drawn(named(stage, "bar"), {"12125"}, "item"), Words{});

  core::openWindow("qvhd7daywinnewkf");
  EXPECT_EQ(commands(), "wekt_osa_sevpay ");
  answer(R"({"ret":0,"actiont":"1000,2000","hditemi":"money,0,3","paynum":1})");
  EXPECT_EQ(texts({"shijian_text"}),
            core::getDayFromDateHd(1000) + " - " + core::getDayFromDateHd(2000) + " ");
  EXPECT_EQ(wordsIn("bar"), days);
  EXPECT_EQ(BlockFixture::drawn(named(stage, "bar"), {"12125"}, "item").size(), 7u);
  EXPECT_EQ(wordsIn("info_bg3"),
            (Words{"累计充值1天", "x3", "金币", "累计充值2天", "累计充值3天"}));
  // Just the first two stamps are compared: a paynum of 1 reaches the first day and not the
  // second.
  EXPECT_EQ(stamps().at(0) + stamps().at(1), "yidacheweidacheng");
}

TEST_F(PaybackTest, TheFirstGiftsCaptionsNameItsItemsAndATapDescribesOne) {
  const model::ItemLib& items = model::ItemLib::getInstance();
  core::openWindow("qvshouchongwin");
  Words names;
  for (const int item : {21103, 20069, 20068, 20211, 21130}) names.push_back(items.id2name(item));
  EXPECT_EQ(wordsIn("scene"), names);
  EXPECT_EQ(texts({"tishi_text"}), "充值后可到邮件里领取礼包 ");
  tapOn("itembg4");
  Words description = BlockFixture::wordsOf(*dialog("alert"));
  // The dialog may break its text into lines, so line breaks are taken out before the comparison
  // with the item's full text.
  for (std::string& words : description) std::erase(words, '\n');
  EXPECT_EQ(std::ranges::count(description, items.id2fulltext(20211)), 1);
}

TEST_F(PaybackTest, ARebateLosesItsDotAtTheTapAndIsClaimedOnlyByTheNewList) {
  info.money = 0;
  // The first entry for an index counts: 2,1 leaves index 2 open to claim although 2,2 follows,
  // and 3,2 accounts for the single claimed row.
  info.isPayGetItem = {"x", "2,1", "2,2", "3,2", "1,7"};
  core::openWindow("qvshouchongfanli2beiwin");
  EXPECT_EQ(std::ranges::count(wordsIn("info_bg2"), "已领取"), 1);
  EXPECT_EQ(drawnIn("info_bg2", {"red_image"}).size(), 1u);

  // Neither reply brings a new isPayGetItem, so the button offers the claim again, while the dot
  // stays gone from the first tap on.
  for (const char* unclaimed : {R"({"ret":1,"money":5})", R"({"ret":0,"money":1200})"}) {
    tapOn("claim_btn");
    EXPECT_EQ(drawnIn("info_bg2", {"red_image"}).size(), 0u);
    EXPECT_EQ(commands(), "z_action_payGetItem&payIndex=2 ");
    answer(unclaimed);
    EXPECT_EQ(wordsIn("claim_btn"), Words{"领取"});
  }
  EXPECT_EQ(info.money, 1200);

  tapOn("claim_btn");
  answer(R"({"ret":0,"payIndex":"2","isPayGetItem":["2,2"]})");
  EXPECT_EQ(info.isPayGetItem, platform::Json({"2,2"}));
  EXPECT_EQ(wordsIn("claim_btn"), Words{"已领取"});
  tapOn("claim_btn");
  EXPECT_EQ(commands() + toasts(), "");
}

TEST_F(PaybackTest, OneChannelHasItsOwnRateOfGold) {
  core::PublicData::getInstance().Loginplatform = "dovi";
  core::openWindow("qvshouchongfanli2beiwin");
  EXPECT_EQ(texts({"gold_text"}), "3000 ");
}

TEST_F(PaybackTest, TheRankingIsAskedForUntilItHasCome) {
  const auto switchTabs = [this] {
    tapOn("tab1");
    tapOn("tab0");
    return commands();
  };
  core::openWindow("rankingpaywin", std::string("0"));
  answer(R"({"ret":1})");
  EXPECT_EQ(wordsIn("container"), Words{"榜单未至，请主公稍后再来"});
  EXPECT_EQ(switchTabs(), "z_hd_payRank ");
  // The first two fields choose the pictures 7dd and user_face_3; the others appear as words.
  answer(R"({"ret":0,"info":["7|3|55|name|9800|12"]})");
  EXPECT_EQ(switchTabs(), "");
  EXPECT_EQ(wordsIn("container"), (Words{"55", "name", "9800", "12服"}));
  EXPECT_EQ(drawnIn("container", {"7dd", "user_face_3"}), (Words{"7dd", "user_face_3"}));
}

}  // namespace
