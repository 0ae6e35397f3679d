/*
 * Tests the campaign map and the window through which a stage is entered. The first fixtures open
 * single windows with made-up data and answer by hand; the played tests go the whole way from the
 * battle page over the map to a stage, against a server whose record can be compared. tapStage()
 * opens the entrance from a mark, and btn_jinru there asks for the stage. Limits, missing
 * pictures, a late reply and pictures not given back are covered too.
 */
#include "core/language.h"
#include "display/scroller.h"
#include "model/stages.h"
#include "support/dead_ends.h"
#include "support/dialog_fixture.h"

namespace {

using namespace std::chrono_literals;

// The lookup is dereferenced unchecked, so id must be a stage that exists.
const model::StageData& stageNumber(int id) {
  return *model::FubenLib::getInstance().getStageById(id);
}

struct StageEntranceTest : DialogFixture {
  StageEntranceTest() : DialogFixture({"qvstagerk"}) {}
};

TEST_F(StageEntranceTest, TheLevelIsTestedFirstAndOnlyAnOpenStageIsEntered) {
  // With progress at 12, stage 12 asks for level 19 and stage 13 for level 20. Stage 13 at level
  // 19 gets the toast about the level, which shows that this is tested before the progress; at
  // level 20 it is refused without a toast or a command.
  const struct {
    int stage, level;
    const char *toast, *command;
  } CASES[] = {{12, 18, "8 等级不足|", ""},
               {13, 19, "8 等级不足|", ""},
               {13, 20, "", ""},
               {12, 19, "", "s_fuben_map&fbid=12 "}};
  info.fubenid = 12;
  for (const auto& [id, level, toast, command] : CASES) {
    info.level = level;
    core::openWindow("qvstagerk", stageNumber(id));
    EXPECT_EQ(shownAs(stage, "text_need") != nullptr, id == 13);
    tapOn("btn_jinru");
    EXPECT_EQ(toasts(), toast);
    EXPECT_EQ(commands(), command);
  }
}

TEST_F(StageEntranceTest, TheFightBeginsAnewFromLevelFiveOn) {
  info.fubenid = 3;
  // Either level moves to stage 2, but only from 5 on is GetNewWarEffctDataAC sent, and it comes
  // before the change of stage.
  for (const auto& [level, events] :
       {std::pair(4, "ChageCurStageID "), std::pair(5, "GetNewWarEffctDataAC ChageCurStageID ")}) {
    info.level = level;
    core::openWindow("qvstagerk", stageNumber(2));
    tapOn("btn_jinru");
    answer(R"({"ret":0,"fbid":2})");
    EXPECT_EQ(info.curfbid, 2);
    EXPECT_EQ(sentOf({"GetNewWarEffctDataAC", "ChageCurStageID"}), events);
  }
}

TEST_F(StageEntranceTest, EveryFamousBossHasBothTextsOfHisTip) {
  for (const int boss :
       {305, 309, 313, 318, 322, 326, 331, 333, 334, 335, 336, 337, 338, 339, 340, 341})
    for (const char* prefix : {"text_bossAir_", "text_bossget_"})
      EXPECT_NE(core::Language::L[prefix + std::to_string(boss)], "") << prefix << boss;
}

struct CampaignMapPicturesTest : DialogFixture {
  CampaignMapPicturesTest() : DialogFixture({"qvstagemap"}) {}
};

TEST_F(CampaignMapPicturesTest, PlainPaperStandsInForOneThatIsMissing) {
  // The folder is a reference into a singleton. It has to be put back before the window opens, or
  // every picture would be missing and not only the second.
  std::string& folder = core::snsdata::getInstance().RES_PATH;
  const std::string right = std::exchange(folder, "./nowhere/");
  art.getCurResPath("qvstagemap2.jpg");  // the library remembers this address
  folder = right;

  core::openWindow("qvstagemap");
  for (int file = 0; file < 4; ++file) filesCome();  // the atlas, and then each picture
  EXPECT_NE(logged().find("qvstagemap2.jpg"), std::string::npos);
  // Counted from 0, part 1 is the second picture and has become a plain quad; its neighbour is a
  // real image.
  const auto parts = named<display::Scroller>(stage, "map").content().children();
  EXPECT_TRUE(dynamic_cast<display::Quad*>(parts[1]));
  EXPECT_TRUE(dynamic_cast<display::Image*>(parts[2]));
  EXPECT_FALSE(busy());
}

using CampaignPlayedTest = PlayedFixture;

void toTheMap(Play& play) {
  play.tap("bar", "btFight");
  play.tap("qvwarwindow", "btn_fbgr");
}

void tapStage(Play& play, int id) {
  // Taps the first child of the mark instead of the mark itself.
  auto& mark = play.part<display::Container>("qvstagemap", "stage" + std::to_string(id));
  play.tap(*mark.children().front());
}

TEST_F(CampaignPlayedTest, MarksAreGreyBeyondProgressAndRefuseBeyondTheLimit) {
  // Progress is 9 and the limit 12, while the fight is on stage 8. So 10 is grey, 12 still opens
  // its entrance with the need shown, and 13 is refused by a toast.
  enter({.orders = {R"(veteran {"fubenid": 9, "sxfb": 12, "curfbid": 8})"}});
  open("qvstagemap");
  EXPECT_EQ(part<display::Scroller>("qvstagemap", "map").position().x, 2159);
  EXPECT_EQ(part("qvstagemap", "icon", 9).grey(), 0);
  EXPECT_EQ(part("qvstagemap", "icon", 10).grey(), 1);
  EXPECT_EQ(part("qvstagemap", "fighting").parent()->name(), "stage8");
  tapStage(*this, 13);
  EXPECT_EQ(toasts(), "暂未开放，敬请期待|");
  tapStage(*this, 12);
  EXPECT_TRUE(shows("qvstagerk", "text_need"));
  close("qvstagerk");

  tapStage(*this, 8);
  tap("qvstagerk", "btn_jinru");
  EXPECT_TRUE(shows("qvstagemap")) << "the stage is still the same";
}

TEST(CampaignMapTest, OnTheLowestScreenEveryMarkIsWholeAndOpensItsOwnStage) {
  Play play({1080, 1482});
  play.enter();
  play.open("qvstagemap");
  // Marks must lie wholly within the height of the map. Comparing the name after each tap also
  // finds a mark that is covered by its neighbour.
  const display::DisplayObject& map = play.part("qvstagemap", "map");
  for (int id = 1; id <= 82; ++id) {
    const display::Rect mark = play.part("qvstagemap", "stage" + std::to_string(id)).boundsIn(map);
    EXPECT_GE(mark.y, 0) << id;
    EXPECT_LE(mark.bottom(), map.height()) << id;
    tapStage(play, id);
    EXPECT_EQ(play.text("qvstagerk", "text_name"), stageNumber(id).stagename);
    play.leave("qvstagerk");
  }
}

TEST_F(CampaignPlayedTest, ANewRoleMeetsTheTipForStageFiveAndMovesBackOnTheMap) {
  enter({.player = "newcomer"});
  // Plays on until the tip appears, at most 60 rounds of up to 40 seconds. If the current stage is
  // below the progress it is cleared and the next one is taken; otherwise it is challenged.
  for (int round = 0; round < 60 && !shows("qvstagetishiwin"); ++round) {
    goHome();
    tap("bar", "btFight");
    const bool cleared = info().curfbid < info().fubenid;
    tap("qvwarwindow", cleared ? "btn_nextfb" : "btn_tiaozhan");
    for (int second = 0; second < 40 && !shows("qvstagetishiwin"); ++second) pass(1s);
  }
  ASSERT_TRUE(shows("qvstagetishiwin"));
  EXPECT_EQ(text("qvstagetishiwin", "text_title"), "吕布:");
  goHome();

  toTheMap(*this);
  tapStage(*this, 2);
  tap("qvstagerk", "btn_jinru");
  EXPECT_FALSE(shows("qvstagemap"));
  // Clears the commands gathered so far, so that the wait below sees only a fight asked for after
  // the move.
  commands();
  until([&] { return commands().find("s_war_fuben") != std::string::npos; });
  EXPECT_EQ(serverRecord().integer("curfbid"), 2);
  until([&] { return text("qvwarwindow", "text_stagename") == "长社"; });
  expectToAgreeWithTheServer();
}

// The query is the same as that of the button, and isn't sent twice.
TEST_F(CampaignPlayedTest, TheMapAlsoLeadsToTheStageThatTheBattlePageHasJustAskedFor) {
  enter({.orders = {R"(veteran {"curfbid": 5})"}});
  tap("bar", "btFight");
  // The reply takes 8 seconds, so the map is still open right after the tap. After 10 seconds the
  // single reply must have done both: moved the stage to 6 and closed the map.
  delayReply(std::chrono::seconds{8});
  tap("qvwarwindow", "btn_nextfb");
  tap("qvwarwindow", "btn_fbgr");
  tapStage(*this, 6);
  tap("qvstagerk", "btn_jinru");
  EXPECT_TRUE(shows("qvstagemap"));
  pass(std::chrono::seconds{10});
  EXPECT_EQ(info().curfbid, 6);
  EXPECT_FALSE(shows("qvstagemap"));
}

TEST_F(CampaignPlayedTest, MapAndMineGiveTheirPicturesBack) {
  enter();
  const auto visit = [this](const char* window) {
    open(window);
    until([&] { return shows(window); });
    close(window);
  };
  // Only the mine is visited before counting. The map isn't, so anything that even its first visit
  // keeps would show in the comparison.
  visit("qvkuangwin");  // the home page is made anew after it
  const auto held = display::Sheet::held();
  for (int round = 0; round < 20; ++round) {
    visit("qvstagemap");
    visit("qvkuangwin");
  }
  EXPECT_EQ(display::Sheet::held(), held);
}

const DeadEnd CAMPAIGN_COMMANDS[] = {
    {.command = "s_fuben_map",
     .window = "qvstagemap",
     .reach = [](Play& play) { play.open("qvstagemap"); },
     .send =
         [](Play& play) {
           // It has to be a stage that the role may enter, as a refused one sends no command.
           tapStage(play, 4);
           play.tap("qvstagerk", "btn_jinru");
         }},
};
NO_DEAD_END(campaign, CAMPAIGN_COMMANDS);

}  // namespace
