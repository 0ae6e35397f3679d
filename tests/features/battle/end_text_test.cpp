/*
 * Checks what the end of a fight writes into the log and does to the player's data. `ending` feeds
 * one reply to a fresh keeper and returns its lines as plain text, and the tests then compare the
 * player's fields, toasts, events and windows. The last two tests check the log's length and the
 * stage table.
 */
#include "model/stages.h"
#include "support/battle_fixture.h"

namespace {

using battle::EndKind;
using battle::Result;

struct EndTextTest : BattleFixture {
  EndTextTest() : BattleFixture(false) {}

  // The ending's lines, with "|" before each.
  std::string ending(std::string_view reply, Result result = Result::None,
                     EndKind mode = EndKind::Plain, bool draw = false) {
    // A new keeper for each ending means the result holds its lines alone. The event and toast
    // lists are emptied for the same reason, so callers may count what this one reply caused.
    battle::WarSpekTextItem keeper;
    sent();
    toasts();
    keeper.addWarEndText(result, net::Reply(Json::parse(reply)), mode, 0, draw);
    // The log is markup. Setting it on a text object resolves tags and entities, and the line
    // breaks then become the bars that the expectations use.
    display::Text plain(0, 0);
    plain.setMarkup(markup = keeper.getWarText());
    std::string lines = plain.text();
    std::ranges::replace(lines, '\n', '|');
    return lines;
  }
  std::string markup;
};

TEST_F(EndTextTest, TheLinesDependOnTheKindOfFight) {
  // One reply serves several kinds of fight, and each picks its own field: the arena 4, the
  // nation's arena 6, the team arena the score, cut from 7.9 to 7. An idle fight writes nothing
  // unless it is a draw.
  const char* ranks = R"({"nowrank":4,"tgnowrank":6,"score":7.9})";
  EXPECT_EQ(ending(ranks, Result::Lost, EndKind::Idle), "");
  EXPECT_EQ(ending(ranks, Result::Lost, EndKind::Idle, true), "|未能取胜|双方战平");
  EXPECT_EQ(ending(ranks, Result::Lost, EndKind::Arena), "|未能取胜|竞技排名：第4名");
  EXPECT_EQ(ending(ranks, Result::Won, EndKind::NationArena), "|大获全胜|同国排名：第6名");
  EXPECT_EQ(ending(ranks, Result::Won, EndKind::TeamArena), "|大获全胜|当前积分：7");
  // A reply of null still has to give the heading.
  EXPECT_EQ(ending("null", Result::Won, EndKind::Stronghold), "|大获全胜");
  EXPECT_EQ(ending(R"({"addgrain":3})", Result::Won, EndKind::Stronghold),
            "|大获全胜|获得粮草3|获得战功100|获得银币：200000 ");
  // The text names 100 merit and 200000 silver, but of the three only the grain is added to the
  // player's data here.
  EXPECT_EQ(std::tuple(info.menpaidekc, info.ty_grain, info.ty_gredit, info.coin),
            std::tuple(0, 3, 0, 0));
}

TEST_F(EndTextTest, RewardsArriveWithOneToastEachAndWhatIsUnknownStopsNothing) {
  info.zhenqi_value = 90;
  me.buySetPack(20100, 2);
  // Unknown numbers, such as item 1 and skill 9, stand before known ones in each list, so stopping
  // at the first would lose the rest. The sold piece 10012 is still named as gained.
  EXPECT_EQ(ending(R"({"exp":12,"coin":80,"zhenqi":30,"items":"1,1,21107,2","xhitems":"20100,1",
      "md5":[{"itemid":1},{"itemid":10011,"id":5}],"sellid":"1,10012","zbprice":10,
      "jn":{"a":{"jid":9},"b":{"jid":101101,"id":8,"sld":120,"place":1}},"jnsld":"9,1,110101,4","kswarc":2})"),
            "|获得经验  12|获得银币  80|获得历练  30|获得 陨铁x2|获得 【初】葛布头巾x1|获得 "
            "【初】麻布护腕x1"
            "| 装备已自动卖出，获得银币10 ");
  const std::string said = toasts(), events = sent();
  EXPECT_EQ(std::tuple(timesIn(said, "\t+12"), timesIn(said, "\t+80"), timesIn(said, "历练已满"),
                       timesIn(said, "：Lv.")),
            std::tuple(1, 1, 1, 1))
      << said;
  for (const char* event : {"LilianManTip", "JinengUpTip", "PackItemChange"})
    EXPECT_EQ(timesIn(events, event), 1) << event;
  // Silver is 80 plus 10 from the sale. 90 + 30 would be 120, but this value stops at 100, which
  // is what the toast and the event tell of.
  EXPECT_EQ(std::tuple(info.exp, info.coin, info.zhenqi_value, info.kswarc),
            std::tuple(12, 90, 100, 2));
  EXPECT_EQ(std::tuple(me.getPackCount(21107), me.getPackCount(20100), me.getPackCount(10011),
                       me.getPackCount(10012)),
            std::tuple(2, 1, 1, 0));
  const auto& skills = model::WarSkillLibQV::getInstance();
  // Skill 101101 takes the place of 101100 in the same entry, so the old id leads to the new one.
  // `jnsld` is read in pairs of id and amount: 110101 gets 4.
  EXPECT_EQ(std::tuple(skills.getById(101100)->curId, skills.getById(101101)->SeverId,
                       skills.getById(110101)->shuliandu),
            std::tuple(101101, 8, 4));
}

TEST_F(EndTextTest, ANewLevelTakesThePlaceOfTheExperience) {
  // With a new level, `curexp` is the whole experience and the 500 gained is not added. The
  // positions mix numbers, strings and an empty one, which must not stop the rest.
  ending(R"({"exp":500,"curlevel":2,"curexp":30,"wjopos":[2,1],"wjpos":["4",""]})");
  EXPECT_EQ(std::tuple(info.level, info.exp, info.expMax, info.wjopos[0]),
            std::tuple(2, 30, 200, 2));
  EXPECT_TRUE(dialog("qvleveupwin"));
  EXPECT_EQ(commands(), "s_reabt ");
}

TEST_F(EndTextTest, StagesBringTheirTipsOnce) {
  // The next stage is the cleared one plus one, even past the last. Of these only 4 brings a tip;
  // 82 and the unknown 900 bring none.
  for (const auto& [cleared, tip] : {std::pair(3, false), {4, true}, {82, false}, {900, false}}) {
    ending(R"({"fubenid":)" + std::to_string(cleared) + R"(,"winc":1})");
    EXPECT_EQ(std::tuple(info.fubenid, bool(dialog("qvstagetishiwin"))),
              std::tuple(cleared + 1, tip));
    EXPECT_EQ(timesIn(sent(), "ChageCurStageID"), 1);
    // Closed before the next round, so that a window found there was opened by that round's reply.
    core::send(core::CLOSE_WINDOW, "qvstagetishiwin");
  }
  // The same reply comes twice, and only the first may ask.
  for (const bool first : {true, false}) {
    ending(R"({"curfbid":8})");
    EXPECT_EQ(bool(dialog("alert")), first);
    core::send(core::CLOSE_WINDOW, "alert");
  }
}

TEST_F(EndTextTest, TheLogKeepsItsNewestLinesOnly) {
  battle::WarSpekTextItem keeper;
  keeper.addWordText("6|公告");
  // Thirty lines go in and #7 to #30 remain, which is 24 lines with 23 breaks between them. The
  // announcement is kept in a separate text and is not counted here.
  for (int line = 1; line <= 30; ++line) keeper.addWarStarText("#" + std::to_string(line) + " ");
  const std::string kept = keeper.getWarText();
  EXPECT_EQ(std::tuple(timesIn(kept, "&#xA;"), timesIn(kept, "#6 "), timesIn(kept, "#7 ")),
            std::tuple(23, 0, 1));
  EXPECT_TRUE(
      keeper.getWordText().starts_with("&#xA;<font color='#ff0000' size='35'>【系统】</font>"));
}

TEST_F(EndTextTest, EveryStageHasItsBossesAndTheCampaignAnEnd) {
  const auto& campaign = model::FubenLib::getInstance();
  for (int id = 1; id <= 82; ++id) {
    const model::StageData* here = campaign.getStageById(id);
    ASSERT_TRUE(here && campaign.getMonster(here->bossPTId) && campaign.getMonster(here->bossJYId))
        << id;
    EXPECT_TRUE(here->level > 0 && here->x > 0 && here->y > 0 && !here->miaoshu.empty()) << id;
  }
  // Just outside the range there is no stage, and 1.5 must not be rounded to stage 1 or 2.
  EXPECT_FALSE(campaign.getStageById(0) || campaign.getStageById(1.5) || campaign.getStageById(83));
}

}  // namespace
