/*
 * Checks the guild's commands without any window: what text each one sends, and what its reply
 * does to the player's data and to the messages shown. A test calls a command, reads the text with
 * commands(), hands in a reply with answer() and then looks at info. The fixture makes the player
 * the leader of a small guild whose two lists, of all members and of those with a post, must be
 * kept in step by the replies.
 */
#include "features/guild/commands.h"

#include "core/language.h"
#include "support/command_fixture.h"

namespace guild {
namespace {

using platform::Json;

struct GuildCommandsTest : CommandFixture {
  model::UserInfo& info = me.info;

  GuildCommandsTest() { joinAsLeader(); }

  // Also called between cases, so it sets each field anew and doesn't rely on what an earlier
  // reply left behind.
  void joinAsLeader() {
    info.sid = "7";
    info.clanid = 8;
    info.clanpost = LEADER;
    info.clan_my_gongxian = 100;
    // The ids are mixed on purpose as test data: the player's own is the text "7" while his row
    // holds the number 7, and one row holds the text "1". Comparing ids without converting them
    // would miss rows.
    info.claninfo = {{"flagc", 10}, {"glv", 1}};
    // The leader stands last, where a walk that stops at its target would miss him.
    info.clanplayers = Json::parse(R"([{"sid":"1","name":"甲","pos":1},{"sid":2,"pos":2},
                                       {"sid":3,"pos":3},{"sid":7,"pos":4}])");
    // The list of posts leaves out the first row, a plain member, and so starts as 2, 3, 7.
    info.clanplayers_post = Json(info.clanplayers.begin() + 1, info.clanplayers.end());
  }

  // Writes the rows in their order, so a changed order shows up as well as a changed post. The
  // fresh list gives "1:1 2:2 3:3 7:4 ".
  static std::string positions(const Json& roll) {
    std::string all;
    for (const Json& row : roll) all += core::toText(row["sid"]) + ":" + row["pos"].dump() + " ";
    return all;
  }
};

// The name "a&b" must arrive as a%26b, or the rest of it would be read as another key. Clears is
// false for the two commands that leave the guild alone on code 10.
TEST_F(GuildCommandsTest, EachSendsItsKeysAndMostClearTheGuildOnCode10) {
  const struct {
    std::function<void()> send;
    const char* query;
    bool clears = true;
  } cases[] = {
      {bangpai_list, "s_gang_list"},
      {[] { bangpai_jiaru("a&b"); }, "s_gang_jiaru&gname=a%26b"},
      {[] { bangpai_create("ab"); }, "s_gang_create&name=ab"},
      {[] { bangpai_info(); }, "s_gang_memberl&t=1"},
      {[] { bangpai_players(); }, "s_gang_memberl&t=2"},
      {[] { bangpai_zhanli(9); }, "s_gang_jiarxz&zl=9"},
      {[] { bangpai_bjgg("n"); }, "s_gang_bjgg&notice=n"},
      {[] { bangpai_fsyj("c"); }, "s_gang_fsyj&content=c"},
      {bangpai_sign, "s_gang_sign"},
      {[] { bangpai_juanqi(3); }, "s_gang_juanqi&flagc=3"},
      {[] { bangpai_shop_buy(WAREHOUSE, 5); }, "s_gang_buy&id=5&t=2"},
      {[] { bangpai_chpos(DEMOTE, 3); }, "s_gang_chpos&t=2&chsid=3"},
      {bangpai_tuichu, "s_gang_exit"},
      {bangpai_jiesan, "wekt_gang_diss"},
      {[] { bangpai_kick(3); }, "s_gang_kick&btsid=3", false},
      {ui_s_gang_dksjck_net, "s_gang_dksjck", false},
  };
  // Holding the subscription keeps the listener in place for the whole loop. It checks that
  // whenever a reply asks for a main window, it is the home page.
  const auto home = bus.addEventListener(
      core::OPEN_MAINWINDOW, [](const auto& request) { EXPECT_EQ(request.windowName, "mainwin"); });
  for (const auto& [send, query, clears] : cases) {
    // The case before has usually cleared the guild, so the leader joins again before the next
    // command.
    joinAsLeader();
    send();
    EXPECT_EQ(commands(), query + std::string(" "));
    answer(R"({"ret":10})");
    EXPECT_EQ(info.clanid == 0, clears) << query;
    // The contribution belongs to the player and survives the loss of the guild.
    EXPECT_EQ(info.clan_my_gongxian, 100) << query;
  }
}

// The codes have a meaning only together with their command: 1 gives three different messages for
// joining, signing in and dissolving. None of these refusals may cost him the guild.
TEST_F(GuildCommandsTest, RefusalsAreToldByTheirCodes) {
  const auto join = [] { bangpai_jiaru("a"); };
  const auto buy = [] { bangpai_shop_buy(SHOP, 1); };
  const std::tuple<std::function<void()>, int, const char*> cases[] = {
      {join, 1, "qv_ac_50"},
      {join, 2, "qv_ac_49"},
      {join, 3, "qv_ac_47"},
      {join, 4, "qv_ac_48"},
      {[] { bangpai_create("a"); }, 5, "qv_ac_54"},
      {bangpai_sign, 1, "qv_ac_53"},
      {buy, 2, "qv_ac_58"},
      {buy, 3, "qv_ac_59"},
      {bangpai_jiesan, 2027, "pb_tuichu_tishi3"},
      {bangpai_jiesan, 2028, "pb_tuichu_tishi5"},
      {bangpai_jiesan, 1, "pb_tuichu_tishi4"},
  };
  for (const auto& [send, ret, key] : cases) {
    send();
    answer(Json{{"ret", ret}}.dump());
    EXPECT_EQ(toasts(), "8 " + core::Language::getstr(key) + "|") << key;
    EXPECT_EQ(info.clanid, 8);
  }
}

// The same key is read in two ways. A donation's flagc is added, 10 + 3 = 13, and its gongx too,
// 100 + 360 = 460; a sign-in's flagc of 3 replaces the total.
TEST_F(GuildCommandsTest, ASignInTellsTheFlagsTotalAndADonationItsGain) {
  bangpai_juanqi(3);
  answer(R"({"ret":0,"flagc":3,"gongx":360,"jqc":3})");
  EXPECT_EQ(info.claninfo["flagc"], 13);
  EXPECT_EQ(info.clanplayers_post.back()["gongx"], 460);

  bangpai_sign();
  answer(R"({"ret":0,"flagc":3,"glv":2})");
  EXPECT_EQ(info.claninfo, (Json{{"flagc", 3}, {"glv", 2}}));
  EXPECT_EQ(info.clanleve, 2);
  EXPECT_EQ(info.clan_qiandao, 1);
  EXPECT_EQ(info.clan_my_gongxian, 460);
}

TEST_F(GuildCommandsTest, BothListsFollowEveryPositionAndThereIsAlwaysOneLeader) {
  // The request is the same each time; who moves, and to which post, is taken from the reply
  // alone.
  const auto move = [this](const char* reply) {
    bangpai_chpos(PROMOTE, 0);
    answer(reply);
    return positions(info.clanplayers) + "| " + positions(info.clanplayers_post);
  };
  // Member 1 had no post, so he is appended to the second list, while in the first he keeps his
  // place.
  EXPECT_EQ(move(R"({"ret":0,"chsid":1,"pos":2})"), "1:2 2:2 3:3 7:4 | 2:2 3:3 7:4 1:2 ");
  EXPECT_EQ(toasts(), "8 甲已改任长老|");
  // The id comes as text and the row holds a number. Falling to post 1 takes member 2 off the
  // second list.
  EXPECT_EQ(move(R"({"ret":0,"chsid":"2","pos":1})"), "1:2 2:1 3:3 7:4 | 3:3 7:4 1:2 ");
  EXPECT_EQ(info.clanpost, LEADER);
  // Handing over changes two rows in one reply: 3 becomes the leader, and mypos puts the player,
  // 7, down to 1 and off the second list.
  EXPECT_EQ(move(R"({"ret":0,"chsid":3,"pos":4,"mypos":1})"), "1:2 2:1 3:4 7:1 | 3:4 1:2 ");
  EXPECT_EQ(info.clanpost, MEMBER);
}

// Three commands are under way before the first reply, and leaving is answered first. Requiring
// null also catches a late reply that writes a single key into the cleared data.
TEST_F(GuildCommandsTest, RepliesThatComeAfterTheGuildIsLostLeaveItCleared) {
  bangpai_tuichu();
  bangpai_sign();
  bangpai_kick(1);
  answer(R"({"ret":0})");
  answer(R"({"ret":0,"gexp":5,"gongx":1})");
  answer(R"({"ret":0,"btsid":1})");
  EXPECT_TRUE(info.claninfo.is_null() && info.clanplayers_post.is_null());
}

}  // namespace
}  // namespace guild
