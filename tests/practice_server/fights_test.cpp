/*
 * Checks fights and everything paid for them: records, win rates, rewards, tries, daily resets and
 * the progress of a new role. Audience recomputes each record blow by blow and fails where its
 * figures do not add up. FightsTest sends the commands and moves the clock. A fight only promises
 * its reward, which s_fuben_reward pays later, so a test that sends a fight without collecting
 * leaves something owed to the next collection.
 */
#include <algorithm>
#include <gtest/gtest.h>
#include <set>

#include "command_fixture.h"
#include "core/convert.h"
#include "core/documents.h"
#include "platform/xml.h"
#include "practice_server/feature.h"
#include "practice_server/fight/campaign.h"
#include "practice_server/fight/fighters.h"
#include "practice_server/fight/spoils.h"
#include "practice_server/rules/stacks.h"

namespace practice {
namespace {

using core::splitToKeep;
using core::toInteger;

// Replays a record by the rules of its form, and notes what there was to see.
struct Audience {
  struct Card {
    bool own;
    int hp, fl, maxHp, maxFl;
  };
  // The cards stay after watch() returns, so a run can compare the health its fighters left with
  // and came back with.
  std::map<std::string, Card> cards;
  // Gathered over many records and not cleared by watch(), so that a test can ask whether each
  // feature of the form has turned up.
  std::set<std::string> seen;
  int actions = 0;

  // An ASSERT leaves only the function it stands in, so whoever calls this must check for fatal
  // failures to stop as well.
  void seat(const std::string& text) {
    const auto row = splitToKeep(text, ',');
    ASSERT_EQ(row.size(), 9u) << text;
    const Card card{row[4] == "self", toInteger(row[5]), toInteger(row[6]), toInteger(row[7]),
                    toInteger(row[8])};
    ASSERT_TRUE(cards.emplace(row[0], card).second) << "twice: " << text;
    ASSERT_TRUE(card.hp > 0 && card.hp <= card.maxHp) << text;
    // A monster's card id is its number, then 'g' and more: "12g2" is looked up as 12.
    if (row[4] == "monster" || row[4] == "boss")
      ASSERT_TRUE(MONSTERS.contains(toInteger(row[0].substr(0, row[0].find('g'))))) << text;
    else
      ASSERT_TRUE(toInteger(row[2]) >= 1 && toInteger(row[2]) <= 8) << text;
  }

  // Fields 0 to 5 concern the attacker and 6 to 8 the target. Fields 1, 2, 7 and 8 state hp and fl
  // as they should be after the blow, while 4 is the damage dealt and 5 what the attacker loses.
  // An attacker with 500 hp who loses 20 and regains 30 must be shown with 510.
  void blow(const std::vector<std::string>& line, bool opensAction) {
    ASSERT_EQ(line.size(), 21u);
    ASSERT_TRUE(cards.contains(line[0]) && cards.contains(line[6]));
    const auto at = [&](int field) { return toInteger(line[field]); };
    Card &attacker = cards[line[0]], &target = cards[line[6]];
    ASSERT_TRUE(attacker.own != target.own && attacker.hp > 0 && target.hp > 0);
    ASSERT_TRUE(at(3) == 0 || SKILLS.contains(at(3)));
    // A skill that strikes three targets fills three lines but is paid for once, on the first.
    if (at(3) != 0 && opensAction) attacker.fl -= SKILLS.at(at(3)).cost;
    attacker.hp += at(13) + at(14) - at(5);
    // Damage may exceed what is left: 50 against 30 hp leaves 0, not -20.
    target.hp = std::max(target.hp - at(4), 0);
    ASSERT_EQ(std::tuple(at(1), at(2), at(7), at(8)),
              std::tuple(attacker.hp, attacker.fl, target.hp, target.fl));
    // Field 15 is added after the comparison, because the line shows fl before this gain; the
    // attacker's next line must include it.
    attacker.fl += at(15);
    ASSERT_TRUE(attacker.hp <= attacker.maxHp && at(2) >= 0 && attacker.fl <= attacker.maxFl);
    ASSERT_TRUE(at(4) == 0 || at(18) + at(19) + at(20) < at(4));

    // These nine fields, the statuses and the three marks below are what the test of the whole
    // form counts.
    for (const int field : {3, 5, 13, 14, 15, 16, 18, 19, 20})
      if (at(field) > 0) seen.insert("field " + std::to_string(field));
    for (const std::string& status : splitToKeep(line[10] + '_' + line[11], '_'))
      if (!status.empty()) seen.insert("status " + status);
    if (at(4) == 0) seen.insert("miss");
    if (at(9) > 1) seen.insert("group");
    if (line[12] != "1") seen.insert("critical");
  }

  int standing(bool own) const {
    return std::ranges::count_if(
        cards, [&](const auto& each) { return each.second.own == own && each.second.hp > 0; });
  }

  void watch(const Json& record) {
    SCOPED_TRACE(record.dump());
    cards.clear();
    for (const Json& row : record.at("warchar")) ASSERT_NO_FATAL_FAILURE(seat(row));
    ASSERT_TRUE(standing(true) <= 3 && standing(false) <= 3);
    // left is the number of lines the current action still owes. At 0 the next line opens an
    // action and its field 9 says how many lines that has: with 3, left goes 2, 1, 0.
    int left = actions = 0;
    for (const std::string& text : splitToKeep(record.at("warLog").get<std::string>(), '|')) {
      const auto line = splitToKeep(text, ',');
      ASSERT_NO_FATAL_FAILURE(blow(line, left == 0)) << text;
      if (left == 0) {
        left = toInteger(line[9]);
        ++actions;
      }
      // An opening line that claims no lines at all would take this to -1 and fail here.
      ASSERT_GE(--left, 0);
    }
    // Anything left means that the record broke off within an action.
    ASSERT_EQ(left, 0);
    ASSERT_EQ(record.at("warresult") == "win", standing(false) == 0);
    // A draw needs survivors on both sides, so a side that is wiped out can never count as one.
    ASSERT_EQ(record.value("deuce", 0) == 1, standing(true) && standing(false));
  }
};

struct FightsTest : CommandTest {
  static constexpr const char *IDLE = "s_war_fuben&t=1", *BOSS = "s_war_fuben&t=2&warres=1";

  Audience audience;

  // Waits as long as the fight says it takes, or 24 seconds if it does not say, and then collects
  // what is owed.
  Json play(const std::string& command) {
    now += send(command).value("warTime", 24);
    return send("s_fuben_reward");
  }
  // Fights the boss without consequences: the count of tries is reset first and the reward
  // discarded afterwards, so that hundreds of fights meet the same level and stage.
  Json challenge() {
    role("winc") = 0;
    const Json record = send(BOSS);
    player->kept["owed"].clear();
    return record;
  }
  int referenceRate() {
    const double force = MONSTERS.at(300 + role("curfbid").get<int>()).force;
    // Equal strength gives 35 percent, and each percent of extra power adds 3: ten percent more
    // gives 65. From about 22 percent more it stays at 100, from about 12 percent less at 0.
    return std::clamp<int>(35 + (power(*player) - force) / force * 300, 0, 100);
  }
};

TEST_F(FightsTest, TheRecordsKnownByHeartAddUp) {
  std::string fault, told;
  const auto table =
      platform::XmlDocument::parse(core::builtInDocument("Game_qvwarrizhi").value(), fault).value();
  for (const platform::XmlElement row : table.root().all("libs/fuben")) {
    const Json record = Json::parse(row.first("desc")->text());
    ASSERT_NO_FATAL_FAILURE(audience.watch(record));
    told += std::string(row.first("id")->text()) + ':' + std::to_string(audience.actions) +
            (record["warresult"] == "win" ? " " : " lost");
  }
  EXPECT_EQ(told, "1:5 2:5 3:5 4:9 boss1:7 boss2:11 boss3:17 boss3loss:17 lost");
}

TEST_F(FightsTest, EveryRecordAddsUpAndAllOfTheFormIsSeen) {
  std::set<std::string> logs;
  int records = 0;
  for (const char* name : {"veteran", "newcomer"})
    for (int stage = 1; stage < 82; ++stage) {
      player = &world.player(name);
      // Stage, tries and the territory's count are set back for each round, or the commands would
      // soon be refused for reasons that have nothing to do with fighting.
      player->role.update({{"curfbid", stage}, {"fubenid", stage}, {"winc", 0}});
      // Runs through the values 1 to 8: stage 7 gives 8, stage 8 gives 1 again.
      role("headurl") = std::to_string(1 + stage % 8);
      player->kept["territory"]["used"] = 0;
      for (const std::string& command : std::vector<std::string>{
               IDLE, IDLE, BOSS, "s_war_fuben&t=3", "z_jsrh_war&t=1", "s_user_qiecuo&qcid=10003"}) {
        const Json record = send(command);
        ASSERT_EQ(record["ret"], 0) << command;
        ASSERT_NO_FATAL_FAILURE(audience.watch(record));
        EXPECT_EQ(record.contains("warTime"), command == IDLE);
        // Very short fights can coincide by chance, so only longer ones must differ from one
        // another.
        if (audience.actions > 4) {
          logs.insert(record["warLog"]);
          ++records;
        }
      }
    }
  EXPECT_EQ(std::ssize(logs), records) << "two fights were the same";
  // Nine fields, eight statuses, and the marks for a miss, a group and a critical blow.
  EXPECT_EQ(audience.seen.size(), 9u + 8 + 3) << testing::PrintToString(audience.seen);
}

TEST_F(FightsTest, AFightThatNobodyCanWinIsADraw) {
  // The ids must differ, since the audience keys its cards by them, and "other" puts the second
  // hero on the opposing side.
  Side own{hero(*player, "0")}, others{hero(*player, "7", "other")};
  // With a blow of 1 neither can bring the other down before the limit on actions ends the fight.
  own[0].blow = others[0].blow = 1;
  const Fight result = fight(own, others, world.chance);
  ASSERT_NO_FATAL_FAILURE(audience.watch(result.record));
  EXPECT_EQ(result.record["deuce"], 1);
  EXPECT_EQ(audience.actions, MOST_ACTIONS);
}

TEST_F(FightsTest, ARunCarriesItsSurvivorsOnUntilItsLastStage) {
  std::set<std::string> results;
  for (int n = 1; n <= 30; ++n) {
    // Each run uses up some of these, so they are refilled to let all thirty begin.
    player->role.update({{"sxzd", 19}, {"fbteamwinc", 0}});
    const std::string query = "s_fuben_team&nandu=3&fbid=" + std::to_string(1 + n % 18) + "&stage=";
    Json record;
    int stage = 0;
    do {
      // watch() clears the cards, so the state after the last stage is copied before the next
      // record is seen.
      const auto before = stage ? audience.cards : decltype(audience.cards)();
      record = send(query + std::to_string(++stage));
      ASSERT_NO_FATAL_FAILURE(audience.watch(record));
      for (const Json& text : record["warchar"]) {
        const auto row = splitToKeep(text.get<std::string>(), ',');
        EXPECT_NE(row[0], "0");
        if (stage > 1 && row[4] == "self") {
          // A fighter returns with exactly the health he left with. at() throws if someone joins
          // who was not there before.
          EXPECT_EQ(toInteger(row[5]), before.at(row[0]).hp);
        }
      }
      // A lost stage has to be the last, whereas a won one may lead on.
      ASSERT_TRUE(record["islast"] == 1 || record["warresult"] == "win");
    } while (record["islast"] == 0);
    results.insert(record["warresult"].dump());
    EXPECT_EQ(send(query + std::to_string(stage + 1))["ret"], 2);
  }
  EXPECT_EQ(results.size(), 2u) << "some are won and some lost: "
                                << testing::PrintToString(results);
}

TEST_F(FightsTest, ThePanelsWinRateIsRoughlyTrueAndFightsAreShort) {
  EXPECT_NEAR(referenceRate(), 60, 3);
  const auto check = [&](int stage) {
    player->role.update({{"curfbid", stage}, {"fubenid", stage}});
    int wins = 0, longOnes = 0, oddOnes = 0;
    for (int n = 0; n < 200; ++n) {
      const Json record = challenge();
      wins += record["warresult"] == "win";
      audience.watch(record);
      longOnes += audience.actions > 25;
      // An idle fight lasts ten seconds and two more for each action, so 24 seconds mean seven
      // actions. Fewer than 5 or more than 11 count as odd.
      const int actions = (send(IDLE)["warTime"].get<int>() - 10) / 2;
      oddOnes += actions < 5 || actions > 11;
    }
    // Of 200 fights half the wins are the percentage: 130 wins are 65. The wide margin allows for
    // chance and for a formula that is only approximate.
    EXPECT_NEAR(wins / 2, referenceRate(), 18) << "stage " << stage;
    EXPECT_LT(longOnes, 20) << "stage " << stage;
    EXPECT_LT(oddOnes, 40) << "stage " << stage;
  };
  for (const int stage : {20, 31, 32, 33, 34, 35, 36}) check(stage);
  beNew();
  // Each stage is tried at the level it requires and at one and two levels above.
  for (const int stage : {4, 8, 12, 26})
    for (int n = 0; n < 3; ++n) {
      while (role("level") < STAGES.at(stage).needLevel + n) gainExperience(*player, 100);
      check(stage);
    }
}

TEST_F(FightsTest, WhatRepliesTellIsWhatTheGameDataThenHolds) {
  const Json before = send("getGameData");
  std::int64_t coins = before["coin"], gold = before["money"];
  std::size_t gear = before["zb"].size();
  std::map<int, int> items;
  const Stacks held(before["packdata"]);
  for (const Stack& stack : held.all) items[stack.item] = stack.count;
  // Books a reply as the client would, from its own figures alone, so that the totals can be held
  // against the game data at the end.
  const auto credit = [&](const Json& reply) {
    ASSERT_EQ(reply["ret"], 0);
    coins += reply.value("coin", 0) + reply.value("zbprice", 0);
    gold -= reply.value("needmoney", 0);
    gear += reply.value("md5", Json::array()).size();
    for (const auto& [key, sign] : {std::pair("items", 1), {"xhitems", -1}}) {
      const Json list = reply.value(key, Json(""));
      // Lists that come as an array have another layout; the caller books those by itself.
      if (list.is_array()) continue;
      const auto pairs = splitToKeep(list.get<std::string>(), ',');
      for (std::size_t n = 0; n + 1 < pairs.size(); n += 2)
        items[toInteger(pairs[n])] += sign * toInteger(pairs[n + 1]);
    }
  };
  credit(send("s_war_guaji&t=1"));
  credit(send("s_war_guaji&t=2"));
  credit(send("s_fuben_buytz"));
  for (int n = 0; n < 4; ++n) credit(send("s_fuben_sweep"));
  for (int n = 0; n < 50; ++n) credit(play(IDLE));
  // The copy into a Json keeps the list alive through the loop; a reference into the temporary
  // reply would dangle.
  for (const Json& text : Json(send("zp_cj&t=10")["items"])) {
    const auto prize = splitToKeep(text.get<std::string>(), ',');
    if (prize[0] == "pack") items[toInteger(prize[1])] += toInteger(prize[2]);
    if (prize[0] == "coin" || prize[0] == "money")
      (prize[0] == "coin" ? coins : gold) += toInteger(prize[2]);
  }

  const Json after = send("getGameData");
  EXPECT_EQ(after["coin"], coins);
  EXPECT_EQ(after["money"], gold);
  EXPECT_EQ(after["zb"].size(), gear);
  for (const auto& [item, count] : items) EXPECT_EQ(countOf(*player, item), count) << item;
  EXPECT_LE(after["zhenq"], after["zqmax"]);
  EXPECT_GT(after["jn"][0]["sld"], before["jn"][0]["sld"]);
  // New pieces are appended, so those from the old size onwards are the ones found here.
  for (std::size_t n = before["zb"].size(); n < gear; ++n)
    EXPECT_GE(ITEMS.at(after["zb"][n]["itemid"]).quality, 3) << "he sells what is white or green";
}

TEST_F(FightsTest, RewardsAndTimeArePaidOnce) {
  const Json report = send("s_war_guaji&t=1");
  EXPECT_GT(report["warc"], 300);
  EXPECT_TRUE(report.contains("md5") && report["zbprice"] > 0 && !report.contains("curlevel"));
  EXPECT_EQ(send("s_war_guaji&t=1")["ret"], 1);
  // Fetching the game data opens a new report, which is granted but holds no fights as no time has
  // passed.
  send("getGameData");
  EXPECT_EQ(send("s_war_guaji&t=1")["warc"], 0);

  const int experience = STAGES.at(33).winExperience;
  send(IDLE);  // cut short before it was shown
  // The fight above was never collected, so this reward covers both and pays twice the experience.
  const Json both = play(IDLE);
  EXPECT_EQ(both["exp"], 2 * experience);
  EXPECT_FALSE(both.contains("istj")) << "that isn't what one fight brings";
  EXPECT_FALSE(send("s_fuben_reward").contains("exp"));

  world.repeatsAFight = true;
  EXPECT_EQ(send(IDLE)["ret"], 77);
  EXPECT_EQ(send("s_fuben_reward")["exp"], experience);
  for (int n = 0; n < 20; ++n) play(IDLE);
  now += 100;
  EXPECT_EQ(send("s_war_guaji&t=1")["wart"], 100);
  now += 3 * DAY;
  // With these settings nothing is sold, so three days fill the bag; the time paid for still stops
  // at twelve hours.
  send("s_guaji_set&set=0,0,0,0,0,0,0");
  EXPECT_EQ(send("s_war_guaji&t=1")["wart"], 12 * HOUR);
  EXPECT_EQ(std::ranges::count_if(role("zb"), [](const Json& row) { return row["status"] == 0; }),
            role("bagmax").get<int>())
      << "a full bag";
  EXPECT_EQ(send("zp_cj_open")["num"], 20 * SPIN);
}

TEST_F(FightsTest, ChallengesTakeTriesThenTicketsAndALossNeedsRest) {
  beNew();
  // Two tries are used and one ticket is held, so the loss takes the third try and the next
  // challenge needs the ticket.
  player->role.update({{"curfbid", 3}, {"fubenid", 2}, {"winc", 2}, {"packdata", "20100,1"}});
  const Json lost = play("s_war_fuben&t=2&warres=2");
  EXPECT_EQ(std::tuple(lost["winc"], lost["failtime"], lost["bosst"]), std::tuple(3, now, 2));
  EXPECT_FALSE(lost.contains("fubenid") || lost.contains("exp"));
  EXPECT_EQ(send(BOSS)["ret"], 2);
  now += 120;
  EXPECT_EQ(send(BOSS)["ret"], 99);
  // The ticket leaves the bag only with the reward, but it must not pay for a second fight
  // meanwhile.
  EXPECT_EQ(send(BOSS)["ret"], 2) << "the ticket is promised";
  const Json won = send("s_fuben_reward");
  EXPECT_EQ(std::tuple(won["fubenid"], won["xhitems"]), std::tuple(3, "20100,1"));
}

TEST_F(FightsTest, TheQuickBattleThatTheGuideShowsDoesNotCount) {
  beNew();
  player->role.update({{"curfbid", 6}, {"fubenid", 5}, {"money", 1000}});
  EXPECT_EQ(play(IDLE)["jlfbid"], 6);
  for (const int counted : {0, 1}) EXPECT_EQ(send("s_war_guaji&t=2")["kswarc"], counted);
  EXPECT_EQ(send("s_war_guaji&t=2")["ret"], 1) << "a new role has one a day";
}

TEST_F(FightsTest, AVipLevelBeyondTheTableBuysAsManyTriesAsItsLastOne) {
  role("vip") = 21;
  // The first purchase is the last one allowed, so only the second is refused.
  role("buyc") = 20;
  EXPECT_EQ(send("s_fuben_buytz")["ret"], 0);
  EXPECT_EQ(send("s_fuben_buytz")["ret"], 1);
}

TEST_F(FightsTest, TheFirstRewardOfADayTellsWhatTheNightHasReset) {
  const char* const COUNTERS[] = {"winc", "buyc", "kswarc", "daysign", "fbteamwinc", "fbteambuyc"};
  play(IDLE);
  for (const char* each : COUNTERS) role(each) = 1;
  now += DAY;
  const Json reward = play(IDLE);
  // The default of -1 tells a counter that was left out from one that was reset to 0.
  for (const char* each : COUNTERS) EXPECT_EQ(reward.value(each, -1), 0) << each;
}

TEST_F(FightsTest, RefusesWhatIsNotDueAndChangesNothing) {
  beNew();
  role("money") = 10;
  // A full copy of the role, so that a refusal that still charged or counted something would show.
  const Json before = player->role;
  const std::pair<const char*, int> CASES[] = {{"s_fuben_map&fbid=2", 1},
                                               {"s_fuben_map&fbid=-1", 1},
                                               {"s_fuben_sweep", 1},
                                               {"s_fuben_buytz", 3},
                                               {"s_war_guaji&t=2", 3},
                                               {"zp_cj&t=1", 1},
                                               {"zp_cj&t=-5", UNKNOWN},
                                               {"s_guaji_set&set=1,1", 1},
                                               {"s_war_fuben&t=4", UNKNOWN},
                                               {"s_user_qiecuo&qcid=7", 2},
                                               {"kuang_boss_start&bossid=999", 2},
                                               {"s_fuben_team&stage=2", 2}};
  for (const auto& [command, ret] : CASES) EXPECT_EQ(send(command)["ret"], ret) << command;
  EXPECT_EQ(player->role, before);
  EXPECT_EQ(send("s_guaji_set&set=1,0,0,1,1,50000,0")["gjset"], "1,0,0,1,1,50000,0");
  EXPECT_EQ(role("gjset"), "1,0,0,1,1,50000,0");
}

TEST_F(FightsTest, ANewRoleLeftAloneRisesAndFindsSomething) {
  beNew();
  EXPECT_EQ(send("s_war_guaji&t=1")["ret"], 0);
  EXPECT_EQ(send(IDLE)["ret"], 99);
  // Ten minutes by the game's clock; play() moves it, which is what ends the loop.
  for (const std::int64_t end = now + 600; now < end;) play(IDLE);
  EXPECT_TRUE(role("level") >= 5 && role("level") <= 7) << role("level");
  EXPECT_FALSE(role("zb").empty() || role("packdata") == "");
  EXPECT_GT(toInteger(splitToKeep(send("s_reabt")["abt"].get<std::string>(), ',').back()), 1000);
  // The first of the two fights brings the news of the task, so the second must be silent about
  // it.
  send(IDLE);
  EXPECT_EQ(role("taski")[1], Json({{"taskid", 2001}, {"taskstau", 1}})) << "the fifth level";
  EXPECT_FALSE(send(IDLE).contains("taski")) << "it is told once";
}

TEST_F(FightsTest, ANewRoleGoesOnStageByStage) {
  beNew();
  EXPECT_EQ(referenceRate(), 100);
  int guides = 0;
  const std::int64_t start = now;
  for (int stage = 1; stage < 10; ++stage) {
    while (send("s_fuben_map&fbid=" + std::to_string(stage + 1))["ret"] != 0) {
      // The boss is dared only while unbeaten and with better than even odds, about seven percent
      // more power than his; otherwise idle fights build up strength.
      const bool dares = role("fubenid") < stage && referenceRate() > 55;
      const Json reward = play(dares ? BOSS : IDLE);
      guides += reward.contains("jlfbid");
      // A lost challenge needs two minutes of rest before the next is accepted.
      if (dares && !reward.contains("fubenid")) now += 120;
      ASSERT_LT(now - start, 2 * HOUR) << "stuck at stage " << stage;
    }
  }
  EXPECT_EQ(guides, 1);
}

}  // namespace
}  // namespace practice
