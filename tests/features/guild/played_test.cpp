/*
 * Plays whole guild careers against the server: a newcomer who joins, a member who donates and
 * hires, a founder who leads and hands over, and a leader who dissolves his guild. The tests end
 * by logging in again and comparing the player's standing, which shows that the client had worked
 * out the same as the server keeps. The two tables at the end name the taps that send each
 * command, for checks of failing replies and of taps made in a hurry. Both tables use the same
 * small helpers as the tests.
 */
#include <algorithm>
#include <tuple>

#include "core/entry_events.h"
#include "core/language.h"
#include "model/tasks.h"
#include "support/dead_ends.h"
#include "support/slow_lines.h"

namespace {

constexpr const char* MEMBERS = "banghuichengyuan";

// Taps the field first, since typing goes to the field that was tapped last, and then confirms in
// the same window.
void fillIn(Play& play, const char* window, const char* field, const char* words, const char* ok) {
  play.tap(window, field);
  play.type(words);
  play.tap(window, ok);
}

// For buttons that ask first: the command goes out with the answer in the alert. It fits no button
// that acts at once, as there would be no alert to tap. The index counts equal buttons from 0.
void tapAndConfirm(Play& play, const char* window, const char* button, int nth = 0) {
  play.tap(window, button, nth);
  play.tap("alert", "ok_btn");
}

// Expects the page for players without a guild to be open. The name holds a tag, so a test can see
// that the hall shows it as plain text.
void foundAGuild(Play& play) {
  play.tap("Groupno", "button_chuangjian");
  fillIn(play, "qvbangpaichuangjianwin", "text_mingcheng", "<b>义军", "btn_queding");
}

struct GuildPlayedTest : PlayedFixture {
  // The game data doesn't tell the contribution, so the hall is opened after the new login.
  void expectTheSameAfterANewLogin(const Arrival& arrival = {}) {
    // Compares with the server before the logout, because entering again would replace a wrong
    // value with the right one and hide the difference.
    expectToAgreeWithTheServer();
    // Reads the player's data anew at each call and returns copies, so the tuple taken before the
    // logout isn't changed by the login.
    const auto standing = [] {
      return std::tuple(info().clanname, info().clanpost, info().clan_my_gongxian,
                        info().clan_juan_num, info().clan_qiandao);
    };
    const auto before = standing();
    core::send(core::GAME_OTHER_START);  // back to the login
    pass(std::chrono::seconds{1});
    // The arrival must be the one that the test began with, or somebody else's standing would be
    // compared.
    enter(arrival);
    tap("bar", "btClan");
    EXPECT_EQ(standing(), before);
  }

  // Chooses by name, since a row's place can change with its member's rank.
  void choose(const std::string& name) { tapText(MEMBERS, name); }
  // Goes by the list in the data, and at() throws when there are too few members, so the test
  // stops there instead of tapping a wrong row.
  std::string nameAt(int place) const { return info().clanplayers.at(place).at("name"); }
};

TEST_F(GuildPlayedTest, ANewRoleJoinsAGuildOfHisNationSignsInAndBuys) {
  enter({.player = "newcomer", .orders = {"recruit 15"}});
  tap("bar", "btClan");
  commands();
  // The third row raises an alert and sends nothing. The first row's request does go out and is
  // refused.
  tap("Groupno", "btn_join", 2);  // a guild of Shu
  EXPECT_EQ(commands(), "");
  tap("alert", "ok_btn");
  tap("Groupno", "btn_join");
  EXPECT_EQ(toasts(), core::Language::getstr("qv_ac_47") + "|");

  // The rows are refilled on the way to the list's end, and none takes the hidden button with it.
  scroll("Groupno", 9999);
  // Counts the shown texts that contain a word; the container's texts come as one string parted by
  // bars.
  const auto count = [this](const char* word) {
    const std::vector<std::string> shown = core::splitToKeep(text("Groupno", "container"), '|');
    return std::ranges::count_if(shown,
                                 [&](const auto& words) { return words.find(word) != words.npos; });
  };
  // A row has one join button and one count of members written with a slash. Equal numbers mean
  // that no row lost its button when it was refilled.
  EXPECT_EQ(count("加入"), count("/"));
  tap("Groupno", "button_sousuo");
  fillIn(*this, "qvbangpaisousuowin", "input_text", "铜雀台", "btn_queding");
  ASSERT_TRUE(shows("Group"));
  EXPECT_EQ(info().clanpost, 1);
  // A plain member, post 1, isn't offered the button for editing the notice.
  EXPECT_FALSE(shows("Group", "gonggao_btn"));

  tap("Group", "qiandao");
  // Drops the message of the successful sign-in, so that the next check sees just the answer to
  // the second tap.
  toasts();
  tap("Group", "signed");  // the seal on the medal
  EXPECT_EQ(toasts(), core::Language::getstr("qv_ac_334") + "|");
  tap("Group", "cangku");
  tapAndConfirm(*this, "banghuicangku", "btn_buy");
  EXPECT_EQ(text("banghuicangku", "text_gongxian"), "我的贡献：10");
  toasts();
  // The first purchase leaves 10, too little for another. The refusal comes at the tap, before any
  // question, so there is no alert to confirm.
  tap("banghuicangku", "btn_buy");
  EXPECT_EQ(toasts(), "贡献不足|");

  int fulfilled = 0;
  // Tasks are picked by the command in their condition, so only the guild's count: two of them
  // must have become done through the steps above.
  for (const auto& [id, task] : model::QVTaskLib::getInstance().list)
    if (task->condition.starts_with("s_gang_") && task->curStatus == model::QVTaskData::DONE)
      ++fulfilled;
  EXPECT_EQ(fulfilled, 2);
  expectTheSameAfterANewLogin({.player = "newcomer"});
}

TEST_F(GuildPlayedTest, TheVeteranGivesHisLastFlagsBuysTheLastPieceAndHires) {
  enter();
  tap("bar", "btClan");
  // The total depends on the game data, so it is read first and the gain of 3 is checked against
  // it.
  const int flags = std::stoi(text("Group", "qizinum"));
  tap("Group", "juanqi");
  for (int n = 0; n < 3; ++n) tap("banghuiqizi", "add_btn");
  tap("banghuiqizi", "btn_queren");
  // The second confirmation finds no flags left to give: the total rises by 3 and no more, and the
  // window is gone.
  tap("banghuiqizi", "btn_queren");
  EXPECT_FALSE(shows("banghuiqizi"));
  EXPECT_EQ(text("Group", "qizinum"), std::to_string(flags + 3));

  tap("Group", "cangku");
  tap("banghuicangku", "tab1");
  tapAndConfirm(*this, "banghuicangku", "btn_buy");
  EXPECT_EQ(text("banghuicangku", "name"), "兵法真解x0");
  toasts();
  // The stock is down to x0 but the row can still be tapped. The server's refusal must come as a
  // message.
  tapAndConfirm(*this, "banghuicangku", "btn_buy");
  EXPECT_EQ(toasts(), core::Language::getstr("qv_ac_58") + "|");
  tap("banghuicangku", "tab0");
  tapAndConfirm(*this, "banghuicangku", "btn_buy", 5);  // buys a gem
  close("banghuicangku");

  tap("Group", "chengyuan");
  // The first row is the leader. The veteran is no leader here, so he may hire him but gets no
  // button to expel him.
  choose(nameAt(0));
  EXPECT_FALSE(shows(MEMBERS, "tichu_btn"));
  tap(MEMBERS, "btn_guyong");
  tap("friendguyong", "btn_queren");
  EXPECT_EQ(lastReply("s_gang_gy").ret(), 0);
  expectTheSameAfterANewLogin();
}

TEST_F(GuildPlayedTest, TheVeteranFoundsAGuildLeadsItToWarAndHandsItOver) {
  enter();
  tap("bar", "btClan");
  tap("Group", "tuihui");
  tap("bptuibang", "btn_queren");
  tap("bar", "btClan");
  foundAGuild(*this);
  // The tag in the name must be shown as typed and not be taken for formatting.
  EXPECT_EQ(text("Group", "text_bhname"), "<b>义军");

  tap("Group", "gonggao_btn");
  // The ampersand parts the keys of a command, so it comes back whole only if the text is encoded
  // when sent.
  fillIn(*this, "bpgonggaoAlert", "input_text", "同心&协力", "send_btn");
  EXPECT_EQ(text("Group", "gonggao_text"), "同心&协力");
  tap("Group", "chengyuan");
  tap(MEMBERS, "btn_tiaojian");
  fillIn(*this, "bprubangAler", "zhanlinum", "5000", "btn_queren");
  EXPECT_EQ(info().claninfo["jiarxz"], 5000);
  // Kept because the mail to all members costs 150,000 silver, which is checked as a difference.
  const double silver = info().coin;
  tap(MEMBERS, "btn_qunfayoujian");
  fillIn(*this, "bpyoujianAler", "input_text", "明日点兵", "send_btn");
  EXPECT_EQ(info().coin, silver - 150'000);

  // The names are taken before anybody is promoted, since the places in the list follow the ranks
  // from then on.
  const std::string heir = nameAt(1), first = nameAt(2), second = nameAt(3), last = nameAt(4);
  // The heir goes up two steps, the first and second one step each. With them in place, a further
  // step is refused both for the first and for the last.
  for (const std::string& name : {heir, heir, first, second}) {
    choose(name);
    tap(MEMBERS, "shengzhi_btn");
  }
  for (const std::string& name : {first, last}) {
    choose(name);
    toasts();
    tap(MEMBERS, "shengzhi_btn");
    EXPECT_EQ(toasts(), core::Language::getstr("qv_ac_188") + "|");
  }
  // The last member is still chosen from the loop above, so he is the one expelled, which brings
  // the guild to 5 of 20.
  tapAndConfirm(*this, MEMBERS, "tichu_btn");
  close(MEMBERS);
  EXPECT_EQ(text("Group", "renshu"), "5/20");

  goHome();
  tap("mainwin", "btn_9");
  tapAndConfirm(*this, "qvjuntuanwin", "btn_baoming");
  // Signing up isn't enough for this button. It appears after the server's time has moved on by an
  // hour and the page is opened again.
  EXPECT_FALSE(shows("qvjuntuanwin", "button_53"));
  goHome();
  order("later 3600");
  tap("mainwin", "btn_9");
  EXPECT_TRUE(shows("qvjuntuanwin", "button_53"));

  goHome();
  tap("bar", "btClan");
  tap("Group", "chengyuan");
  choose(heir);
  // Promoting the heir once more hands him the guild, which is why this step asks first and the
  // earlier ones didn't.
  tapAndConfirm(*this, MEMBERS, "shengzhi_btn");
  // The founder loses the leader's buttons at once, and the heir moves to the first row.
  EXPECT_FALSE(shows(MEMBERS, "btn_tiaojian"));
  EXPECT_EQ(nameAt(0), heir);
  expectTheSameAfterANewLogin();
  EXPECT_EQ(text("Group", "tuihui"), "退团");
}

// Both arrivals stand before the tables that copy them, as objects in one file are initialized
// from top to bottom. Without a guild, its number, name and post are all emptied together.
const Arrival WITHOUT_A_GUILD{.orders = {R"(veteran {"groupid": 0, "groupname": "", "gpos": 0})"}};
const Arrival AS_LEADER{.orders = {R"(veteran {"gpos": 4})"}};

TEST_F(GuildPlayedTest, ALeaderAloneDissolvesHisGuildAndJoinsAnotherFromItsRow) {
  enter(WITHOUT_A_GUILD);
  tap("bar", "btClan");
  foundAGuild(*this);
  tap("Group", "chengyuan");
  // The number of others is taken once, before the list shrinks. Each expulsion moves the next
  // member up to place 1, so the same place is chosen every time; with six players this goes round
  // five times.
  for (std::size_t others = info().clanplayers.size() - 1; others > 0; --others) {
    choose(nameAt(1));
    tapAndConfirm(*this, MEMBERS, "tichu_btn");
  }
  close(MEMBERS);
  tap("Group", "tuihui");
  // He is alone by now, so the same two taps that let a member leave dissolve the guild.
  tap("bptuibang", "btn_queren");
  EXPECT_TRUE(shows("mainwin"));
  EXPECT_EQ(info().clanid, 0);

  // The reply holds a single guild, so the first join button is sure to belong to the one whose
  // name is checked below.
  answerNext("s_gang_list", R"({"ret":0,"glist":[{"gname":"桃园","gcamp":2}]})");
  tap("bar", "btClan");
  tap("Groupno", "btn_join");
  EXPECT_TRUE(dialogs().empty());
  EXPECT_EQ(text("Group", "text_bhname"), "桃园");
  expectTheSameAfterANewLogin();
}

void tapTheGuildButton(Play& play) {
  play.tap("bar", "btClan");
}

// Returns a callable for the tables that goes through the hall to the given button. It holds the
// bare pointer, so pass a string literal.
auto throughTheHall(const char* button) {
  return [button](Play& play) {
    tapTheGuildButton(play);
    play.tap("Group", button);
  };
}

// Opens a dialog with a button, fills in its field and confirms. The callable copies pointers and
// not texts, so the arguments must be literals or other strings that last.
auto typing(const char* from, const char* button, const char* window, const char* field,
            const char* words, const char* ok) {
  return [=](Play& play) {
    play.tap(from, button);
    fillIn(play, window, field, words, ok);
  };
}

// Serves two commands: whether s_gang_exit or wekt_gang_diss goes out depends on the player's
// post, and so on the arrival of the entry.
void takeLeave(Play& play) {
  play.tap("Group", "tuihui");
  play.tap("bptuibang", "btn_queren");
}

// In an entry, reach leads to the place and send makes the taps that send the command. Keep them
// apart: a tap that belongs to the way there should not stand in send. The name tells two entries
// of one command apart, as for s_gang_memberl.
const DeadEnd GUILD_COMMANDS[] = {
    {.command = "s_gang_list",
     .window = "Groupno",
     .arrival = WITHOUT_A_GUILD,
     .send = tapTheGuildButton},
    {.command = "s_gang_jiaru",
     .window = "Groupno",
     .arrival = WITHOUT_A_GUILD,
     .reach = tapTheGuildButton,
     .send = typing("Groupno", "button_sousuo", "qvbangpaisousuowin", "input_text", "桃园",
                    "btn_queding"),
     .once = true},
    {.command = "s_gang_create",
     .window = "Groupno",
     .arrival = WITHOUT_A_GUILD,
     .reach = tapTheGuildButton,
     .send = foundAGuild,
     .once = true},
    {.command = "s_gang_memberl", .name = "officers", .window = "Group", .send = tapTheGuildButton},
    {.command = "s_gang_memberl",
     .name = "members",
     .window = MEMBERS,
     .send = [](Play& play) { play.open(MEMBERS); }},
    {.command = "s_gang_sign",
     .window = "Group",
     .reach = tapTheGuildButton,
     .send = [](Play& play) { play.tap("Group", "qiandao"); },
     .once = true},
    {.command = "s_gang_juanqi",
     .window = "banghuiqizi",
     .reach =
         [](Play& play) {
           // The helper returns a callable, which is called on the spot. A flag is added here too,
           // so that send consists of the confirmation alone.
           throughTheHall("juanqi")(play);
           play.tap("banghuiqizi", "add_btn");
         },
     .send = [](Play& play) { play.tap("banghuiqizi", "btn_queren"); }},
    {.command = "s_gang_dksjck",
     .window = "banghuicangku",
     .reach = throughTheHall("cangku"),
     .send = [](Play& play) { play.tap("banghuicangku", "tab1"); }},
    {.command = "s_gang_buy",
     .window = "banghuicangku",
     .reach = throughTheHall("cangku"),
     .send = [](Play& play) { tapAndConfirm(play, "banghuicangku", "btn_buy"); }},
    {.command = "s_gang_bjgg",
     .window = "Group",
     .arrival = AS_LEADER,
     .reach = tapTheGuildButton,
     .send = typing("Group", "gonggao_btn", "bpgonggaoAlert", "input_text", "点兵", "send_btn")},
    {.command = "s_gang_jiarxz",
     .window = MEMBERS,
     .arrival = AS_LEADER,
     .reach = throughTheHall("chengyuan"),
     .send = typing(MEMBERS, "btn_tiaojian", "bprubangAler", "zhanlinum", "9", "btn_queren")},
    {.command = "s_gang_fsyj",
     .window = MEMBERS,
     .reach = throughTheHall("chengyuan"),
     .send =
         typing(MEMBERS, "btn_qunfayoujian", "bpyoujianAler", "input_text", "点兵", "send_btn")},
    {.command = "s_gang_chpos",
     .window = MEMBERS,
     .arrival = AS_LEADER,
     .reach = throughTheHall("chengyuan"),
     .send =
         [](Play& play) {
           // Row 0 is the leader himself, whose post he can't lower, so the next row is chosen.
           // The same holds for the expulsion below.
           play.tap(MEMBERS, "text_online", 1);
           play.tap(MEMBERS, "jiangzhi_btn");
         }},
    {.command = "s_gang_kick",
     .window = MEMBERS,
     .arrival = AS_LEADER,
     .reach = throughTheHall("chengyuan"),
     .send =
         [](Play& play) {
           play.tap(MEMBERS, "text_online", 1);
           tapAndConfirm(play, MEMBERS, "tichu_btn");
         }},
    {.command = "s_gang_gy",
     .window = MEMBERS,
     .reach = throughTheHall("chengyuan"),
     .send =
         [](Play& play) {
           play.tap(MEMBERS, "text_online");
           play.tap(MEMBERS, "btn_guyong");
           play.tap("friendguyong", "btn_queren");
         },
     .once = true},
    {.command = "s_gang_exit",
     .window = "Group",
     .reach = tapTheGuildButton,
     .send = takeLeave,
     .once = true},
    {.command = "wekt_gang_diss",
     .window = "Group",
     .arrival = AS_LEADER,
     .reach = tapTheGuildButton,
     .send = takeLeave,
     .success = 2027},
};
NO_DEAD_END(guild, GUILD_COMMANDS);

// Each entry makes two steps close together: first starts something whose reply is still to come,
// and then taps before the screen has caught up. The command in mayNotSend must not go out from
// that second tap.
const SlowLine GUILD_IN_A_HURRY[] = {
    {.name = "a guild that the new list has put in the place of another",
     .arrival = WITHOUT_A_GUILD,
     .reach = tapTheGuildButton,
     .first =
         [](Play& play) {
           // Prepares a reply with another guild for the first row and then asks for the list
           // anew.
           play.answerNext("s_gang_list", R"({"ret":0,"glist":[{"gname":"桃园","gcamp":2}]})");
           play.tap("Groupno", "button_shenqing");
         },
     .then =
         [](Play& play) {
           // The tap falls right after the reply, when the row has just come to stand for a
           // different guild than the one the player saw.
           play.afterReplyTo("s_gang_list", [&play] { play.tapAtOnce("Groupno", "btn_join"); });
         },
     .mayNotSend = "s_gang_jiaru",
     .isTold = false},
    {.name = "a member whose rank is just changing",
     .arrival = AS_LEADER,
     .reach = throughTheHall("chengyuan"),
     .first =
         [](Play& play) {
           play.tap(MEMBERS, "text_online", 1);
           play.tap(MEMBERS, "jiangzhi_btn");
         },
     .then =
         [](Play& play) {
           // The demotion is still under way, so a promotion now would rest on an old rank. The
           // demotion itself sends the same command with t=2, which is why mayNotSend names t=1 as
           // well.
           play.tap(MEMBERS, "shengzhi_btn");
           // A promotion may ask first. Confirming the question makes sure that a command waiting
           // behind it would be noticed too.
           if (play.shows("alert")) play.tap("alert", "ok_btn");
         },
     .mayNotSend = "s_gang_chpos&t=1"},
};
NO_SURPRISE(guild, GUILD_IN_A_HURRY);

}  // namespace
