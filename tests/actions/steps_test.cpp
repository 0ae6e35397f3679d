/*
 * The tests call single reply steps with hand-written replies and check what they change in the
 * player's record, which toasts they show and which events they send. Most need no command,
 * because the reply is passed straight in. The level step sends one itself, so the last test also
 * answers it. Where order matters, a listener reads the record at the moment of the event.
 */
#include "actions/steps.h"

#include "model/levels.h"
#include "support/command_fixture.h"

namespace actions {
namespace {

Reply reply(std::string_view json) {
  return Reply(platform::Json::parse(json));
}

using StepsTest = CommandFixture;

TEST_F(StepsTest, AnAmountCountsAsItsConditionSays) {
  // Present needs the key but accepts 0, and text that is no number counts as 0. NotZero and
  // AboveZero judge the value, and Always takes a missing key as 0. The large amount shows that
  // sums beyond 32 bits survive and that the fraction is cut off.
  const struct {
    If when;
    const char* reply;
    double coin;
    const char* toast;
  } CASES[] = {
      {If::Present, R"({"c":0})", 0, "2 银币\t+0|"},
      {If::Present, R"({})", 0, ""},
      {If::Present, R"({"c":"5000000000.9"})", 5e9, "2 银币\t+5000000000|"},
      {If::Present, R"({"c":"many"})", 0, "2 银币\t+0|"},
      {If::NotZero, R"({"c":"0"})", 0, ""},
      {If::NotZero, R"({})", 0, ""},
      {If::NotZero, R"({"c":7})", 7, "2 银币\t+7|"},
      {If::AboveZero, R"({"c":-7})", 0, ""},
      {If::Always, R"({})", 0, "2 银币\t+0|"},
  };
  for (const auto& each : CASES) {
    // Set back each time, so that the expected coin is what this case alone has added.
    me.info.coin = 0;
    gains("coin", reply(each.reply), "c", each.when);
    EXPECT_EQ(me.info.coin, each.coin) << each.reply;
    EXPECT_EQ(toasts(), each.toast) << each.reply;
  }

  gainsQuietly("money", reply(R"({"m":30})"), "m");
  spends("money", reply(R"({"m":50})"), "m");
  // 30 - 50 stops at 0 instead of going negative, while the toast names the full 50. The quiet
  // gain of 30 leaves no toast.
  EXPECT_EQ(me.info.money, 0);
  EXPECT_EQ(toasts(), "1 金币\t-50|");
}

TEST_F(StepsTest, PairsReachTheBagOneByOneAndOnlyWhole) {
  std::string heard;
  const auto listener = bus.addEventListener(PACK_ITEM_CHANGE, [&](const PackItemChange& change) {
    heard += std::to_string(change.count) + "/" + std::to_string(me.getPackCount(21105)) + " ";
  });
  // By default a list with an odd number of parts is refused whole: even the complete pair 21107,1
  // isn't added.
  for (const char* odd : {R"({})", R"({"i":""})", R"({"i":"21107"})", R"({"i":"21107,1,21105"})"})
    addPairs(reply(odd), "i", stackChanged);
  EXPECT_TRUE(me.packlib_new.list.empty());

  addPairs(reply(R"({"i":"21107,5,21105,2"})"), "i", stackChanged);
  removePairs(reply(R"({"i":"21107,4,21105"})"), "i", stackChanged, OddList::WholePairs);
  // At the first event 21105 isn't in the bag yet, hence 5/0; its own pair gives 2/2. WholePairs
  // ignores the id left over at the end and removes 4 of 5, hence 1/2.
  EXPECT_EQ(heard, "5/0 2/2 1/2 ");
}

TEST_F(StepsTest, GearRowsAreToldOneByOneAndTheBagOnce) {
  addGearRows(reply(R"({"md5":[{"itemkey":"a","itemid":12111,"id":1},
                               {"itemkey":"b","itemid":12111,"id":2}]})"),
              "md5", addItemMsg);
  EXPECT_TRUE(me.packlib_new.getItembyphpid(2));
  // Two rows give two tips but a single change of the bag, which comes after them.
  EXPECT_EQ(sent(), "Top_Tip_Alert Top_Tip_Alert PackItemChange ");
  EXPECT_TRUE(toasts().starts_with("8 获得" + model::ItemLib::getInstance().id2name(12111) + "|"));
}

TEST_F(StepsTest, PowerIsCheckedUnlessTheReplySaysItIsTheSame) {
  me.info.zhanli = 900;
  // A zdl of "0" means no change, so nothing is updated; a reply without it does cause an update.
  powerCheck(reply(R"({"zdl":"0","abt":"1,2"})"));
  EXPECT_EQ(sent(), "");
  powerCheck(reply("{}"));
  EXPECT_EQ(sent(), "onlyUpdateMeAttribute ");
  EXPECT_EQ(me.info.zhanli, 900);
}

TEST_F(StepsTest, OnlyTheNamedGeneralTakesWhatTheReplyHas) {
  // A general with the id 0 is in the list so that a reply without wjid can't match him by a
  // default of 0.
  for (const int id : {0, 601}) {
    auto& general = *me.QVWujiangLis.emplace_back(std::make_shared<model::QVWujiangData>());
    general.severid = id;
    general.pol = 40;
  }
  EXPECT_FALSE(generalUpdate(reply(R"({"wjtongs":9})")));
  EXPECT_FALSE(generalUpdate(reply(R"({"wjid":602,"wjtongs":9})")));
  const General general = generalUpdate(reply(R"({"wjid":"601","wjtongs":9})"));
  ASSERT_EQ(general, me.QVWujiangLis[1]);
  // The reply has no pol, so the 40 stays.
  EXPECT_EQ(std::pair(general->tongs, general->pol), std::pair(9, 40));
}

TEST_F(StepsTest, ALevelIsStoredBeforeAnybodyHearsOfIt) {
  int heard = 0;
  const auto listener =
      bus.addEventListener(core::HEADCOUNT_CHANGED, [&] { heard = me.info.level; });
  levelUpStep(reply(R"({"curlevel":20,"curexp":3,"exp":500,"wjopos":[1,0],"wjpos":["601",""]})"));
  EXPECT_EQ(heard, 20);
  EXPECT_EQ(me.info.exp, 3);
  // The maximum comes from the level table, not from the 500 in the reply.
  EXPECT_EQ(me.info.expMax, model::UseLeveMaxExpLib::getInstance().getItem(20)->maxExp);
  EXPECT_EQ(std::pair(me.info.wjopos[0], me.info.wjpos[0]), std::pair(1, std::string("601")));
  EXPECT_EQ(commands(), "s_reabt ");
  EXPECT_EQ(sent(), "HeadCountChange openwindow OpenNewWJPoinEnd ");
  levelUpStep(reply(R"({"curlevel":1200,"curexp":3})"));
  // Level 1200 uses the row of level 200.
  EXPECT_EQ(me.info.expMax, model::UseLeveMaxExpLib::getInstance().getItem(200)->maxExp);

  levelUpStep(reply(R"({"exp":500})"));
  // Without curexp, exp is a gain: 3 + 500 = 503. This is the one toast of all three calls, so the
  // 500 beside curexp was not announced.
  EXPECT_EQ(me.info.exp, 503);
  EXPECT_EQ(toasts(), "2 经验\t+500|");
}

// Nothing else would bring them soon.
TEST_F(StepsTest, TheAttributesOfANewLevelAreAskedForOnceMore) {
  // Either kind of failure leads to one more request; after a second failure the step gives up, so
  // a failing server isn't asked forever.
  for (const char* failure : {R"({"ret":1})", R"({"errorNum":5000})"}) {
    levelUpStep(reply(R"({"curlevel":20})"));
    answer(failure);
    EXPECT_EQ(commands(), "s_reabt ");
    answer(failure);
    EXPECT_EQ(commands(), "");
  }
}

}  // namespace
}  // namespace actions
