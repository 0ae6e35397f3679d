/*
 * Exercises what features share: paying and receiving goods, undoing a refused command, steps that
 * run at set moments, shares in the attributes, and the reading of player files. A small feature
 * is registered here through the same macros, and the tests reach its commands with send, like
 * those of the game. Its commands call the shared functions directly, while its steps leave counts
 * in the player's kept data and in the world's state, where the tests read them. The last two
 * tests need no fixture: one gives an order to a whole server, the other reads files from a
 * temporary folder.
 */
#include <fstream>

#include "command_fixture.h"
#include "platform/log.h"
#include "practice_server/fight/spoils.h"
#include "practice_server/files.h"
#include "practice_server/server.h"
#include "support/folders.h"
#include "support/temporary_folder.h"

// A feature of the tests' own. Its steps do nothing for a player who lacks its keys.
namespace practice::trial {

// Takes the payment before it hands out the gain, so a refusal by give comes when the cost is
// already gone and has to be undone. The 3 is the code with which spend refuses.
COMMAND(trial_trade) {
  Json reply = spend(call, readGoods(call.text("pay")), 3).asCosts();
  reply.update(give(call, readGoods(call.text("get"))).asGains());
  return reply;
}

COMMAND(trial_discard) {
  const Json& row = needGear(call.player, call.number("id"), 4);
  return {{"rows", spend(call, {Good::piece(row)}, 5).gear}};
}

COMMAND(trial_meddle) {
  // Touches the player, another role, the world's state and the list of roles, so that an undo
  // which forgets one of them shows up. The experience is enough for a rise in level.
  give(call, readGoods("coin,0,5|md5,11141,1|exp,0,9000000"));
  call.world.changeRole("10003")->role["coin"] = 1;
  call.world.state("trial")["meddled"] = true;
  call.world.addRole({{"username", "过客"}});
  const std::string end = call.text("end");
  if (end == "refuse") refuse(7, {{"why", "no"}});
  if (end == "throw") throw std::runtime_error("a fault");
  // Without this flag even a command that returns normally leaves no trace; only "keep" makes the
  // changes last.
  call.keepsChanges = end == "keep";
  return {{"ret", 8}};
}

// Runs in place of the command's main body when its condition holds; the AFTER step still follows,
// as the reply with both "free" and "after" shows.
COMMAND_CASE(trial_trade, free, call.text("pay") == "nothing") {
  return {{"free", 1}};
}

AFTER(trial_trade, trial) {
  reply["after"] = 1;
}

BEFORE(any, trial) {
  if (call.player.kept.contains("trial_commands")) add(call.player.kept["trial_commands"], 1);
}

NEW_DAY(trial) {
  if (call.player.kept.contains("trial_days")) add(call.player.kept["trial_days"], 1);
}

NEW_WORLD_DAY(trial) {
  add(call.world.state("trial")["days"], 1);
}

SHARE(trial) {
  share.addPairs(player.kept.value("trial_share", ""));
}

LOOT(trial) {
  if (call.player.kept.contains("trial_loot") && victory.foe == Foe::Boss)
    spoils.found.push_back(Good::item(90011));
}

ORDER(trial, "NUMBER  the veteran takes it as his name") {
  world.player("veteran").role["username"] = std::to_string(std::stoi(rest));
}

namespace {

using GroundTest = CommandTest;

TEST_F(GroundTest, GoodsGoWhereTheirKindBelongsAndRepliesTellThem) {
  beNew();
  player->role.update({{"coin", 1000}, {"sw", 0}, {"packdata", "21107,5"}, {"gems", "20016,2,40"}});
  // Coins go from 1000 to 700, and the five 21107 are used up, so their entry vanishes. Gem 20016
  // goes from 2 to 1 and then to 4, keeping its third number 40, while the new 20017 starts with
  // 0. The payment of zero money isn't mentioned in the reply.
  const Json reply = send(
      "trial_trade&pay=coin,0,300|money,0,0|pack,21107,5|gem,20016,1"
      "&get=sw,0,7|pack,21104,2|gem,20016,3|gem,20017,1|md5,11141,2|wjzb,90011,1|lh,21106,1");
  EXPECT_EQ(std::tuple(reply["needcoin"], reply["needitems"]), std::tuple(300, "21107,5,20016,1"));
  EXPECT_FALSE(reply.contains("needmoney"));
  EXPECT_EQ(std::tuple(reply["sw"], reply["items"], reply["addgem"]),
            std::tuple(7, "21104,2", "20016,3,20017,1"));
  EXPECT_EQ(std::tuple(role("coin"), role("sw"), role("packdata"), role("gems")),
            std::tuple(700, 7, "21104,2", "20016,4,40|20017,1,0"));
  EXPECT_EQ(gemTriples(*player, {{20016, 3}}), "20016,3,40");
  EXPECT_EQ(player->kept["spent"]["coin"], 300);

  // Two pieces of 11141 make two rows with ids of their own, followed by the row of 90011; the
  // token is told apart from them, under "toki".
  const Json& rows = reply["itemsmd5"];
  ASSERT_EQ(rows.size(), 3u);
  EXPECT_NE(rows[0]["id"], rows[1]["id"]);
  EXPECT_TRUE(findRow(role("zb"), rows[1]["id"]) && findRow(role("wjzb"), rows[2]["id"]));
  EXPECT_TRUE(findRow(role("tokeni"), reply["toki"].at(0)["id"]));

  EXPECT_EQ(send("trial_discard&id=" + rows[2]["id"].dump())["rows"], Json::array({rows[2]}));
  EXPECT_FALSE(findRow(role("wjzb"), rows[2]["id"]));
}

TEST_F(GroundTest, WhatHeCannotPayCostsHimNothing) {
  role("packdata") = "21107,5";
  // Neither piece can serve as payment: the first has status 1, the second is locked. That is why
  // paying one 11141 fails although two are there.
  role("zb") = Json::parse(R"([{"id": 1, "itemid": 11141, "status": 1},
                               {"id": 2, "itemid": 11141, "status": 0, "islock": 1}])");
  const Json before = player->role;
  // The second case asks twice for 3 of 5: each part could be paid alone, but not the sum of 6. In
  // the fifth the coin can be paid and the gain is refused, so the coin must come back.
  const std::pair<const char*, int> CASES[] = {{"trial_trade&pay=coin,0,1|money,0,999999999", 3},
                                               {"trial_trade&pay=pack,21107,3|pack,21107,3", 3},
                                               {"trial_trade&pay=coin,0,-5", 3},
                                               {"trial_trade&pay=md5,11141,1", 3},
                                               {"trial_trade&pay=coin,0,1&get=pack,21107,-1", 1},
                                               {"trial_discard&id=1", 5},
                                               {"trial_discard&id=2", 5},
                                               {"trial_discard&id=3", 4}};
  for (const auto& [command, ret] : CASES) {
    EXPECT_EQ(send(command), Json({{"ret", ret}})) << command;
    EXPECT_EQ(player->role, before) << command;
  }
}

TEST_F(GroundTest, ARefusalUndoesAllThatTheCommandHasTouched) {
  // One ordinary command goes first, so that whatever it leaves behind is already in the snapshot.
  send("s_reabt");
  const auto everything = [&] {
    return Json{player->role, player->kept, world.findRole("10003")->role, world.state("trial"),
                world.roles().size()};
  };
  const Json before = everything();
  EXPECT_EQ(send("trial_meddle&end=refuse"), Json({{"why", "no"}, {"ret", 7}}));
  EXPECT_EQ(everything(), before);
  EXPECT_EQ(send("trial_meddle&end=return")["ret"], 8);
  EXPECT_EQ(everything(), before);
  EXPECT_THROW(send("trial_meddle&end=throw"), std::runtime_error);
  EXPECT_EQ(everything(), before);

  EXPECT_EQ(send("trial_meddle&end=keep")["ret"], 8);
  const Json after = everything();
  // Each of the five parts must differ once the changes are kept; otherwise the equalities above
  // would hold even if the command had never touched that part.
  for (std::size_t n = 0; n < after.size(); ++n) EXPECT_NE(after[n], before[n]) << n;
  EXPECT_NE(role("abt"), before[0]["abt"]) << "he has risen in level";
}

TEST_F(GroundTest, SharesCountInFullAndRaisePower) {
  for (const char* name : {"newcomer", "veteran"}) {
    player = &world.player(name);
    const std::vector<int> before = numbersOf(abt(*player));
    // Pairs of key and amount: key 4 raises place 10 of the array by 30, key 16 raises place 12 by
    // 5, and the pair with key 0 changes nothing. Place 24 is the power, computed anew with the
    // share in force.
    player->kept["trial_share"] = "4,30,16,5,0,99";
    std::vector<int> expected = before;
    expected[10] += 30;
    expected[12] += 5;
    expected[24] = power(*player);
    EXPECT_EQ(numbersOf(send("getGameData")["abt"]), expected) << name;
    EXPECT_GT(expected[24], before[24]);
  }
  beNew();
  player->kept["trial_share"] = "";
  const int life = attribute(*player, Attribute::Life);
  player->kept["trial_share"] = "5,80,24,50";
  // The flat 80 is added before the 50 percent: a life of 1000 would become 1080 and then 1620.
  EXPECT_EQ(attribute(*player, Attribute::Life), (life + 80) * 3 / 2);
  EXPECT_EQ(numbersOf(send("getGameData")["sqabt"])[4], 50);
}

TEST_F(GroundTest, TheStatedAttributesIncludeTheSharesOfTheStart) {
  const TemporaryFolder folder;
  std::filesystem::copy(tests::practiceFolder(), folder.path,
                        std::filesystem::copy_options::recursive);
  std::ofstream(folder.path / "players/veteran/trial.json")
      << R"({"kept": {"trial_share": "9,500,1,90000"}})";
  World other(folder.path);
  Player& veteran = other.player("veteran");
  // Loading must not add the share on top: the attributes in the files are taken as totals that
  // already contain it.
  EXPECT_EQ(veteran.role["abt"], readPlayer(folder.path / "players/veteran").role["abt"]);

  const int attack = attribute(veteran, Attribute::Attack);
  veteran.kept["trial_share"] = "";
  // Taking the share away lowers the attack by roughly its 500; the tolerance leaves room for
  // percentages that act on the flat amount.
  EXPECT_NEAR(attribute(veteran, Attribute::Attack), attack - 500, 350) << "percentages apply";
  EXPECT_GT(attribute(veteran, Attribute::Leadership), 0);
}

TEST_F(GroundTest, RegisteredStepsRunAtTheirMoments) {
  player->kept.update({{"trial_days", 0}, {"trial_commands", 0}, {"trial_loot", true}});
  EXPECT_EQ(send("trial_trade&pay=nothing"), Json({{"ret", 0}, {"free", 1}, {"after", 1}}));
  EXPECT_FALSE(send("trial_trade").contains("free"));
  // The fixture's clock stands 20 hours before the change of day, so this stops one unit short of
  // it.
  now += 20 * HOUR - 1;
  send("s_reabt");
  EXPECT_EQ(player->kept["trial_days"], 0);
  now += 1;
  send("trial_trade&pay=coin,0,-1");
  send("s_reabt");
  EXPECT_EQ(player->kept["trial_days"], 1) << "once, even though that command was refused";
  // The two trades, the first s_reabt, the refused trade and the last s_reabt make five: a refusal
  // doesn't take back what the BEFORE step counted.
  EXPECT_EQ(player->kept["trial_commands"], 5);

  const std::size_t pieces = role("wjzb").size();
  EXPECT_EQ(send("s_fuben_sweep")["ret"], 0);
  EXPECT_GT(role("wjzb").size(), pieces);
  beNew();
  send("s_reabt");
  // The world's day has begun once, however many players send commands on it.
  EXPECT_EQ(world.state("trial")["days"], 1);
}

TEST_F(GroundTest, NamesACommandThatItDoesNotKnow) {
  std::string log;
  platform::setLogSink([&](std::string_view line) { log += line; });
  EXPECT_EQ(send("s_tea_party")["ret"], UNKNOWN);
  // The sink refers to the local string, so it must be gone before the test ends.
  platform::setLogSink({});
  EXPECT_EQ(log, "practice server: doesn't know the command s_tea_party");
}

TEST(FeatureOrderTest, IsTakenLikeTheServersOwn) {
  Server server;
  server.tell("trial 12");
  EXPECT_EQ(server.login()["username"], "12");
  // The order's std::stoi throws on a word, and the exception reaches whoever gave the order.
  EXPECT_THROW(server.tell("trial soon"), std::invalid_argument);
}

TEST(PlayerFilesTest, AddUpAndNameTheFileThatContradictsAnother) {
  const TemporaryFolder folder;
  std::ofstream(folder.path / "a.json") << R"({"role": {"coin": 1, "wjopos": [1, 1],
      "zb": [{"id": 1}], "packdata": "405,1|425,2", "gems": "20016,1,30"}, "kept": {"x": {"a": 1}}})";
  // Rewrites b.json beside the unchanged a.json; the stream closes at the end of its statement, so
  // the text is on disk before the folder is read.
  const auto with = [&](const char* text) {
    std::ofstream(folder.path / "b.json") << text;
    return readPlayer(folder.path);
  };
  // Lists are joined and counts of the same item added: 425 has 2 and 3, which makes 5, and gem
  // 20016 has 1 and 2, which makes 3.
  const Player both = with(R"({"role": {"zb": [{"id": 2}], "packdata": "425,3|20000,1",
      "gems": "20016,2,0"}, "kept": {"x": {"b": 2}}})");
  EXPECT_EQ(both.role, Json::parse(R"({"coin": 1, "wjopos": [1, 1], "zb": [{"id": 1}, {"id": 2}],
      "packdata": "405,1|425,5|20000,1", "gems": "20016,3,30"})"));
  EXPECT_EQ(both.kept["x"], Json({{"a", 1}, {"b", 2}}));

  // In turn: another value for coin, another for an array that isn't a list of rows, an id already
  // used in zb, a key outside role and kept, and text that isn't JSON.
  for (const char* faulty : {R"({"role": {"coin": 2}})", R"({"role": {"wjopos": [2, 2]}})",
                             R"({"role": {"wjzb": [{"id": 1}]}})", R"({"coin": 2})", "{"}) {
    try {
      with(faulty);
      ADD_FAILURE() << faulty;
    } catch (const std::runtime_error& fault) {
      EXPECT_NE(std::string(fault.what()).find("b.json"), std::string::npos) << fault.what();
    }
  }
}

}  // namespace
}  // namespace practice::trial
