// The first days of a new role. He does everything by taps, and follows every guide that he is
// shown. Nothing comes to him by an order but time, and one recharge.
//
// A day is a function, and so is each deed. To add a day, write it after the others and call it
// after another `sleep`.

#include <algorithm>

#include "features/battle/taps.h"
#include "features/corps/taps.h"
#include "features/cultivation/taps.h"
#include "features/equipment/taps.h"
#include "features/generals/taps.h"
#include "features/mine/taps.h"
#include "features/smithy/taps.h"
#include "features/team/taps.h"
#include "model/stages.h"
#include "model/tasks.h"
#include "model/team.h"
#include "support/played_fixture.h"
#include "ui/widgets/button.h"

namespace {

using namespace std::chrono_literals;
using battle_taps::watchTheFight;

constexpr const char *BATTLE = "qvwarwindow", *GEAR = "qvzhuangbeiwin", *MARKET = "qvsellmainwin",
                     *WORN = "qvzbwearwinhas", *ARENA = "jingjiWin", *STRONGHOLD = "qvtyjudianwin";

// Most deeds begin with `comeHome`, so they can follow one another from whatever page the last one
// left. Those that don't, such as `goOnToStage`, `fightQuicklyAtStageSix` and
// `enterTheTournament`, need the page that the deed before them leaves open.
struct LifeTest : PlayedFixture {
  static constexpr int LIAO_HUA = 11011;  // the first general whose souls a new role wins
  static constexpr int ORE = 26045;

  // The order carries the day. The guides followed after level 5 bring him to the page where
  // `placeTheFirstTactic` begins, and the bosses up to 5 must fall before stage 6 can be entered.
  void firstDay() {
    followTheGuides();
    beatTheBossesTo(2);
    recruitAndDeploy(LIAO_HUA);
    wearWhatIsBetter();
    makeFriends();
    comeHome();
    waitForLevel(5);
    followTheGuides();
    placeTheFirstTactic();
    takeTheGifts();
    claimTheTasks();

    beatTheBossesTo(5);
    fightQuicklyAtStageSix();
    wearWhatIsBetter();
    smeltAsTheHandsShow();
    beatTheBossesTo(8);
  }

  // The book that `learnATacticFromABook` looks for comes from the bosses, so they are fought
  // first.
  void secondDay() {
    takeTheGifts();
    wearWhatIsBetter();
    smeltAllSpareGear();
    forge();
    beatTheBossesTo(13);
    learnATacticFromABook();
    joinAGuild();
    gatherATeam();
    clearATeamDungeon();
    fightInTheArena();
    claimTheTasks();
  }

  // The rebate needs the recharge ordered for the night before. The corps must be founded right
  // before the tournament, which is entered from the hall that founding leaves open.
  void thirdDay() {
    takeTheGifts();
    claimTheRebate();
    wearWhatIsBetter();
    smeltAllSpareGear();
    beatTheBossesTo(18);
    digForOre();
    foundACorps();
    enterTheTournament();
    meetAnAdventure();
    watchHisGuildsWar();
    claimTheTasks();
  }

  void fourthDay() {
    takeTheGifts();
    // The ore was dug in the night after `digForOre`. Eight pieces are four hours' worth, though
    // he was away for twenty.
    EXPECT_EQ(me().getPackCount(ORE), 8) << "two for each hour";
    wearWhatIsBetter();
    putOnHisWings();
    occupyAStronghold();
    watchHisCorpsAndSpendItsPrestige();
    claimTheTasks();
  }

  // The two occupations, on this day and the last, bring 300 merit each and the attack 100. These
  // 700 cover the 600 that `spendHisMerit` pays.
  void fifthDay() {
    takeTheGifts();
    attackAStronghold();
    occupyAStronghold();
    spendHisMerit();
    claimTheTasks();
  }

  static Arrival after(std::chrono::seconds time, std::vector<std::string> orders = {}) {
    // The time goes behind the other orders of the night, in seconds: 20h becomes "later 72000".
    orders.push_back("later " + std::to_string(time.count()));
    return {.player = "newcomer", .orders = orders, .idleFight = true, .firstGuide = true};
  }

  // He leaves the game for the night. What he had when he left is what a fresh login tells him.
  void sleep(const std::vector<std::string>& ordersOfTheNight = {}) {
    comeHome();
    followTheGuides();
    expectToAgreeWithTheServer();
    const std::string before = standing();
    // No time passes before this login, so a difference in `standing` means that the client showed
    // something the server had not kept. Only the second login lets the night go by.
    enterAgain(after(0s));
    expectToAgreeWithTheServer();
    EXPECT_EQ(standing(), before);
    enterAgain(after(20h, ordersOfTheNight));
  }

  // What the comparison with the game data leaves out: friends, companions and tasks.
  std::string standing() {
    // Gathers everything in one string, so that two logins compare with a single `==` and a
    // failure prints both.
    comeHome();
    tap("bar", "btFriend");
    std::string all = text("friendQV", "container");
    if (info().zuduicount > 0) team_taps::toTheTeam(*this);
    for (const std::string& companion : model::TeamLibQV::getInstance().sz_list)
      all += "\ncompanion " + companion;
    for (const auto& [id, task] : model::QVTaskLib::getInstance().list)
      if (task->curStatus == model::QVTaskData::DONE) all += "\ndone " + task->name;
    return all;
  }

  // Each window has a button that closes it, but the one for a new level, which goes by itself.
  void closeTheUppermost() {
    // The last of the open dialogs is the one on top; a button of a lower one could be covered.
    const std::string window = dialogs().back();
    for (const char* button : {"close_btn", "close_img", "closeImg", "btn_ok"})
      if (shows(window, button)) return tap(window, button);
    pass(1s);
  }

  void comeHome() {
    for (int taps = 0; !dialogs().empty(); ++taps) {
      // A window that can't be closed, or that opens again each time, ends the test here instead
      // of looping forever.
      if (taps == 20) throw std::runtime_error(dialogs().back() + " has no way out");
      closeTheUppermost();
    }
    tap("bar", "btMain");
  }

  void tapWhileItShows(const char* window, const char* button) {
    // Asks again after each tap, because the same button may come back for the next gift or the
    // next step of a guide. The limit of 50 catches one that a tap doesn't move on.
    for (int taps = 0; shows(window, button); ++taps) {
      if (taps == 50) throw std::runtime_error(std::string(button) + " leads nowhere");
      tap(window, button);
    }
  }

  // An arrow points at a button, which glows.
  void followTheGuides() {
    // The bar comes first, since its glowing button may open the fight page, where the next one
    // glows. A view that shows no glow is passed over.
    for (const char* view : {"bar", BATTLE}) tapWhileItShows(view, "glow");
  }

  void tapWhereTheHandPoints(const char* window) {
    // Taps whatever lies under the hand's own origin and names no button, so a hand that points at
    // the wrong place makes the following steps fail.
    const display::Point fingertip = part(window, "hand").toStage({0, 0});
    tap(*client().stage.hit(fingertip));
  }

  void waitForLevel(int level) {
    // The hour is the limit for growing, not a fixed wait.
    until([&] { return info().level >= level; }, 1h);
    pass(5s);  // the game celebrates the new level
  }

  void goOnToStage(int stage) {
    // The next stage opens to a role only at the level that the stage table asks for.
    waitForLevel(model::FubenLib::getInstance().getStageById(stage)->level);
    tap(BATTLE, "btn_nextfb");
    EXPECT_EQ(info().curfbid, stage);
  }

  // Goes from one boss to the next. One who beats him waits until he has grown.
  void beatTheBossesTo(int stage) {
    comeHome();
    tap("bar", "btFight");
    // `fubenid` is the stage he has still to beat and `curfbid` the one he stands at. From 1 and
    // 1, with a goal of 2, a win makes `fubenid` 2, he moves on to stage 2, and the next win makes
    // it 3, which ends the loop. He then still stands at stage 2.
    for (int defeats = 0; info().fubenid <= stage;) {
      if (info().curfbid < info().fubenid) goOnToStage(static_cast<int>(info().curfbid) + 1);
      // Kept from before the fight, because a raised `fubenid` is the only sign of victory used
      // below.
      const double beaten = info().fubenid;
      tap(BATTLE, "btn_tiaozhan");
      watchTheFight(*this);
      pass(5s);
      if (shows("qvstagetishiwin")) tap("qvstagetishiwin", "btn_ok");
      // The alert interrupts the climb. The deed it starts ends on the fight page again, where the
      // next round of this loop taps.
      if (shows("alert")) buyAndSetTheFirstGem();
      if (info().fubenid > beaten) continue;
      // Defeats add up over the whole climb and not for each stage; the third one fails the test.
      ASSERT_LT(++defeats, 3) << "at stage " << info().curfbid;
      waitForLevel(static_cast<int>(info().level) + 1);
    }
  }

  // A guide on the home page leads him to the fight, and another there to the quick battle.
  void fightQuicklyAtStageSix() {
    // Needs the fight page open and stage 5 beaten, as `beatTheBossesTo(5)` leaves them.
    goOnToStage(6);
    comeHome();
    until([this] { return shows("bar", "guide"); });
    followTheGuides();
    tap("qvkuaisuwar", "btn_queren");
    EXPECT_TRUE(shows("qvbaogaowin"));
  }

  // The game sends him to the market, and hands then point at the way to the socket.
  void buyAndSetTheFirstGem() {
    tap("alert", "ok_btn");
    tap(MARKET, "btn_buy");
    tap("alert", "ok_btn");
    tap("bar", "btWujiang");
    tap(GEAR, "icon_4");
    tapWhereTheHandPoints(WORN);
    // Taken after the purchase and just before the gem goes in, so that the gain checked below is
    // the gem's own.
    const double power = info().zhanli;
    tap("qvbaoshixqwinin", "stack_20036");
    EXPECT_GT(info().zhanli, power);
    tapWhereTheHandPoints("qvbaoshixqwinin");
    tap("qvbaoshileveupwin", "shengji_btn");
    EXPECT_EQ(lastReply("s_gem_uplv").ret(), 0);
    comeHome();
    // Back to the page that `beatTheBossesTo` expects.
    tap("bar", "btFight");
  }

  void wearWhatIsBetter() {
    comeHome();
    tap("bar", "btWujiang");
    const double power = info().zhanli;
    for (int button = 1; button <= 10; ++button) {
      const std::string slot = "icon_" + std::to_string(button);
      // The sign 新, "new", on a slot tells that the bag holds something for it. Slots without it
      // are left alone.
      if (text(GEAR, slot).find("新") == std::string::npos) continue;
      tap(GEAR, slot);
      // A slot opens one of two windows: a list to choose from, or the piece he wears, with a
      // button to swap it. A swap may ask what to do with the gems, and he answers 移入宝石, to move
      // them into the new piece.
      if (shows("qvzbwearwin")) {
        equipment_taps::takeTheFirstPiece(*this);
      } else {
        tap(WORN, "btn_tihuan");
        if (shows("alert")) tapText("alert", "移入宝石");
      }
      EXPECT_EQ(text(GEAR, slot).find("新"), std::string::npos) << slot;
    }
    // At least one slot must have had something better, so call this only after new loot has come
    // in.
    EXPECT_GT(info().zhanli, power);
  }

  void recruitAndDeploy(int general) {
    comeHome();
    const double power = info().zhanli;
    generals_taps::openRoster(*this);
    tap("alert", "ok_btn");
    generals_taps::recruitByTaps(*this, general);
    // Closes the window still open after recruiting, which would cover the button tapped next.
    closeTheUppermost();
    tap(GEAR, "wujiang_btn");
    generals_taps::deployFirst(*this);
    EXPECT_GT(info().zhanli, power);
  }

  // The guide has brought him to the page, where a hand shows how.
  void placeTheFirstTactic() {
    using namespace cultivation_taps;
    ASSERT_TRUE(shows(PAGE, "hand"));
    // The hand shows the movement first; he drags the tile himself only after it has gone.
    until([this] { return !shows(PAGE, "hand"); });
    dropTile(*this, "tactic_1", "slot_1");
    EXPECT_EQ(text(PAGE, "tactic_1"), text(PAGE, "caption_1") + "LV.1");
  }

  void claimTheTasks() {
    comeHome();
    tap("bar", "btTask");
    for (const char* tab : {"tab0", "tab1", "tab2"}) {
      tap("Task", tab);
      tapWhileItShows("Task", "claim_btn");
    }
  }

  void takeTheGifts() {
    comeHome();
    tap("mainwin", "btn_qiandao");
    tap("qiandaowin", "qiandao_btn");
    // The alert offers 继续签到, to sign in all the same. It doesn't come each day, so it is answered
    // only when it shows.
    if (shows("alert")) tapText("alert", "继续签到");
    EXPECT_EQ(info().daysign, 1);
    comeHome();
    tap("mainwin", "btn_chengzhang");
    tapWhileItShows("qvchengzhangwin", "lingqu_btn");
    comeHome();
    tap("bar", "btYoujia");
    if (shows("youxiang", "lingqubtu")) tap("youxiang", "lingqubtu");
  }

  void claimTheRebate() {
    constexpr const char* OFFERS = "qvshouchongfanli2beiwin";
    comeHome();
    tap("mainwin", "activity_1021");
    tap(OFFERS, "claim_btn");
    // The text 已领取 means "already received", so the button itself tells that the claim went
    // through.
    EXPECT_EQ(text(OFFERS, "claim_btn"), "已领取");
  }

  void makeFriends() {
    comeHome();
    tap("bar", "btFriend");
    tap("friendQV", "btn_shenqing");
    tap("friendshenqing", "btn_accept");
    tap("friendshenqing", "close_btn");
    tap("friendQV", "btn_tuijian");
    for (int stranger = 0; stranger < 2; ++stranger) tap("friendtuijian", "btn_add");
    comeHome();
    tap("bar", "btFriend");
    // One request accepted and two strangers added make 3.
    EXPECT_EQ(text("friendQV", "num_text"), "3/5");
  }

  void smeltAsTheHandsShow() {
    comeHome();
    smithy_taps::toTheSmithy(*this);
    tapWhereTheHandPoints(smithy_taps::SMITHY);
    // The first tap moves the guide on, and the hand then points at another place. After the
    // second it must be gone.
    tapWhereTheHandPoints(smithy_taps::SMITHY);
    EXPECT_GT(info().ronglian, 0);
    EXPECT_FALSE(shows(smithy_taps::SMITHY, "hand"));
  }

  // Loot that finds the bag full is sold.
  void smeltAllSpareGear() {
    // Only hero gear with status 0 counts as spare; other things in the bag don't keep the loop
    // going.
    const auto isSpare = [](const auto& row) { return row->isHeroGear() && row->status == 0; };
    comeHome();
    smithy_taps::toTheSmithy(*this);
    for (int smelts = 0; std::ranges::any_of(me().packlib_new.list, isSpare); ++smelts) {
      // Each smelt must empty the bag a little. If none does, the limit stops the test.
      ASSERT_LT(smelts, 50);
      smithy_taps::smeltWhatComesFirst(*this);
    }
  }

  void forge() {
    using namespace smithy_taps;
    comeHome();
    toTheSmithy(*this);
    tap(SMITHY, "btn_7");
    tap(MAKING, "btn_dz");
    EXPECT_EQ(lastReply("s_zb_makeok").ret(), 0);
  }

  void learnATacticFromABook() {
    comeHome();
    tap("bar", "btBingfa");
    tap(cultivation_taps::PAGE, "tab1");
    for (int strategy = 1; strategy <= 14; ++strategy) {
      tap(cultivation_taps::PAGE, "strategy_" + std::to_string(strategy));
      // The note says "the book is in hand and the aptitude suffices". The first strategy with
      // this note is learned and put into slot 5; the window of any other is closed so that the
      // next tile can be tapped.
      const bool hasItsBook = text("qvbingfaleanwin", "note_text") == "书已在手，资质亦足";
      tap("qvbingfaleanwin", hasItsBook ? "learn_btn" : "close_btn");
      if (hasItsBook)
        return cultivation_taps::dropTile(*this, "strategy_" + std::to_string(strategy), "slot_5");
    }
    FAIL() << "the bosses left him no book";
  }

  // The great guilds want stronger members. The small ones stand at the list's end.
  void joinAGuild() {
    comeHome();
    tap("bar", "btClan");
    // Far more than the list is long, so it stops at its end.
    scroll("Groupno", 9999);
    // Tries one row after the other until a guild has taken him, which is when `clanid` is no
    // longer 0.
    for (int row = 0; info().clanid == 0; ++row) {
      tap("Groupno", "btn_join", row);
      if (shows("alert")) tap("alert", "ok_btn");  // it is of another nation
    }
    comeHome();
    tap("bar", "btClan");
    tap("Group", "qiandao");
    EXPECT_EQ(info().clan_qiandao, 1);
  }

  void gatherATeam() {
    comeHome();
    team_taps::toTheTeam(*this);
    // Two ways to find people, and each brings one companion, invited from his own card.
    for (const char* button : {"btn_pipei", "btn_find"}) {
      tap(team_taps::PAGE, button);
      tap(team_taps::MATCHING, "face");
      tap("chakanfriendinfo", "zudui_btn");
    }
    tap(team_taps::PAGE, "btn_chakan");
    for (int companion = 0; companion < 2; ++companion)
      tap(team_taps::DEPLOYMENT, "btn_tick", companion);
    tap(team_taps::DEPLOYMENT, "queren_btn");
    // The order sent to the server must fill the places from the front: the last two are 0, and
    // the first is not.
    EXPECT_TRUE(lastReply("zd_sz").text("ids").ends_with(",0,0"));
    EXPECT_FALSE(lastReply("zd_sz").text("ids").starts_with("0,"));
  }

  void clearATeamDungeon() {
    comeHome();
    team_taps::toTheDungeons(*this);
    tap(team_taps::DUNGEONS, "btn_face");
    tap(team_taps::PASSES, "btn_tiaozhan");
    watchTheFight(*this);
    EXPECT_EQ(info().fbteamwinc, 1);
  }

  void fightInTheArena() {
    comeHome();
    tap("mainwin", "btn_2");
    const int before = std::stoi(text(ARENA, "text_info_pm"));
    // Rows count from 0, so this is the third opponent.
    tap(ARENA, "btn_challenge", 2);
    watchTheFight(*this);
    // The page is opened anew so that the rank is read after the fight. A smaller number is a
    // better rank.
    comeHome();
    tap("mainwin", "btn_2");
    EXPECT_LT(std::stoi(text(ARENA, "text_info_pm")), before);
  }

  void foundACorps() {
    using namespace corps_taps;
    comeHome();
    toTheHall(*this);
    tap(HALL, "btn_create");
    // The qualified name is needed, because this method hides the function of the same name.
    corps_taps::foundACorps(*this, "听雨楼");
    toTheManagement(*this);
    EXPECT_NE(text(HALL, "management_view").find("听雨楼"), std::string::npos);
  }

  // Two strangers have asked to join him.
  void enterTheTournament() {
    using namespace corps_taps;
    tap(HALL, "btn_applications");
    for (int member = 0; member < 2; ++member) tap(LETTERS, "btn_agree", member);
    comeHome();
    toTheTournament(*this);
    tapAndAgree(*this, TOURNAMENT, "cur_2");
    // The text 已报名 means "already entered".
    EXPECT_EQ(text(TOURNAMENT, "cur_2"), "已报名");
  }

  void watchHisCorpsAndSpendItsPrestige() {
    using namespace corps_taps;
    comeHome();
    toTheTournament(*this);
    tap(TOURNAMENT, "btn_see");
    watchTheFight(*this);
    EXPECT_EQ(info().pespect, 300);
    toTheExchange(*this);
    tap(HALL, "btn_buy");
    // The purchase costs 20 prestige of the 300 that the tournament brought.
    EXPECT_EQ(info().pespect, 280);
  }

  void meetAnAdventure() {
    comeHome();
    corps_taps::toTheResidence(*this);
    tap(corps_taps::HALL, "btn_adventure");
    tap("qvzzqiyuwin", "btn_act");
    // Not each adventure ends in a fight, so he watches one only if the fight page has opened.
    if (shows(BATTLE)) watchTheFight(*this);
    comeHome();
  }

  void watchHisGuildsWar() {
    comeHome();
    tap("mainwin", "btn_9");
    tap("qvjuntuanwin", "button_53");
    watchTheFight(*this);
    EXPECT_EQ(lastReply("s_gang_warlx").integer("islast"), 1);
  }

  void putOnHisWings() {
    constexpr const char* WINGS = "qvchibangwin";
    comeHome();
    const double power = info().zhanli;
    tap("mainwin", "btn_11");
    tap(WINGS, "cunrt_4");
    // Tapping the fourth pair puts it on, which raises his power at once; the first is tapped next
    // to raise its level.
    EXPECT_GT(info().zhanli, power);
    tap(WINGS, "cunrt_1");
    tap("qvchibangupwin", "up_btn");
    EXPECT_EQ(lastReply("z_wings_uplv").ret(), 0);
    comeHome();
    EXPECT_TRUE(shows("mainwin", "wings"));
  }

  void digForOre() {
    using namespace mine_taps;
    comeHome();
    toTheMine(*this);
    tap(MINE, "level40");
    actOn(*this, "slot9");
    EXPECT_EQ(lastReply("kuang_wa").ret(), 0);
    EXPECT_TRUE(shows(MINE, "own_marker"));
  }

  void fetchTheGrain() {
    comeHome();
    tap("mainwin", "btn_4");
    tap("qvtymainwin", "buttond_2");
    tap("qvtyzylcwin", "button_kuozhan");
    tap("qvtyliangcangtwin", "button_kuozhan");
    // A move against a stronghold takes grain, so both stronghold deeds start by fetching it.
    EXPECT_GE(info().ty_grain, 50'000);
  }

  void toTheStronghold() {
    comeHome();
    tap("mainwin", "btn_4");
    tap("qvtymainwin", "btnjudian_1");
  }

  void occupyAStronghold() {
    fetchTheGrain();
    toTheStronghold();
    until([this] { return shows(STRONGHOLD, "btn_gongzhan"); });  // he rests after an attack
    tap(STRONGHOLD, "btn_gongzhan");
    tap("alert", "ok_btn");
    // Comes back an hour later, because the yield of 300 must first grow.
    enterAgain(after(1h));
    toTheStronghold();
    // Read after the login, so that only the claim lies between the two numbers.
    const double merit = info().ty_gredit;
    tap(STRONGHOLD, "btn_lingqu");
    EXPECT_EQ(info().ty_gredit, merit + 300);
  }

  void attackAStronghold() {
    fetchTheGrain();
    toTheStronghold();
    const double merit = info().ty_gredit;
    tap(STRONGHOLD, "btn_attack");
    tap("alert", "ok_btn");
    watchTheFight(*this);
    EXPECT_EQ(info().ty_gredit, merit + 100);
  }

  void spendHisMerit() {
    constexpr const char* MERIT_SHOP = "qvtyzhangongwin";
    comeHome();
    tap("mainwin", "btn_4");
    tap("qvtymainwin", "buttond_1");
    const double merit = info().ty_gredit;
    // The second button marked 购买, "buy", whose goods cost 600 merit.
    tapText(MERIT_SHOP, "购买", 1);
    EXPECT_EQ(info().ty_gredit, merit - 600);
  }
};

TEST_F(LifeTest, ANewRoleRisesFromHisFirstFightToTheWarOfTheNations) {
  enter(after(0s));
  firstDay();
  sleep();
  secondDay();
  // The one recharge falls in this night, so that the third day finds a rebate to claim.
  sleep({"recharge 30 newcomer"});
  thirdDay();
  sleep();
  fourthDay();
  sleep();
  fifthDay();
  sleep();
}

}  // namespace
