/*
 * Plays the role record, the titles and the change of name. Some tests change the player's data in
 * place and then send the event that makes the open page follow. A new name costs 5000 gold and
 * must pass the client's own checks before its command leaves; the server then decides by its own
 * figures. The lists at the end hand the renaming to the shared checks for dead ends and slow
 * lines.
 */
#include "core/language.h"
#include "features/role/commands.h"
#include "support/dead_ends.h"
#include "support/slow_lines.h"

namespace {

// Enough for two names at 5000 each; after one of them 5000 is left.
const Arrival RICH{.orders = {R"(veteran {"money": 10000})"}};

void renameTo(Play& play, const std::string& name) {
  play.tap("qvgaimingwin", "input_text");
  play.type(name);
  play.tap("qvgaimingwin", "Btn_True");
}

struct RolePlayedTest : PlayedFixture {
  std::string figures(std::initializer_list<const char*> keys) const {
    std::string all;
    for (const char* key : keys) all += text("roleinfo", std::string("role_") + key) + " ";
    return all;
  }
};

TEST_F(RolePlayedTest, TheVeteranReadsHisRecordFindsHisTitlesAndTakesANewName) {
  enter(RICH);
  tap("bar", "btWujiang");
  tap("qvzhuangbeiwin", "xiangqing_btn");
  EXPECT_EQ(text("roleinfo", "level_text") + text("roleinfo", "name_text"), "lv62关山月");
  EXPECT_EQ(figures({"qixue", "yizhi"}), "48600 " + std::to_string(info().hengxin) + " ");
  tapAtOnce("roleinfo", "change1");
  tapAtOnce("roleinfo", "change2");  // a double tap: the two lie on one spot
  // Had the second tap counted, the record would have turned back and the name would show again.
  EXPECT_FALSE(shows("roleinfo", "name_text"));
  pass(std::chrono::seconds{1});
  EXPECT_EQ(figures({"bubingjiacheng", "huojingtong", "zizhidan"}),
            "6% 120 14/" + std::to_string(info().dan_zizhi_max) + " ");
  tap("roleinfo", "btn_shuoming");
  tap("roleshuoming", "close_btn");
  tap("roleinfo", "change2");
  tap("roleinfo", "close_btn");
  goHome();

  open("chenghao");
  EXPECT_EQ(text("chenghao", "name_text"), "天下无双");
  // The first tab is searched for one held title and the second for the other. A row must read as
  // obtained exactly when it bears that name.
  for (const char* held : {"破虏将军", "名门贵胄"}) {
    for (int row = 0; row < 6; ++row)
      EXPECT_EQ(text("chenghao", "state_text", row),
                text("chenghao", "name_text", row) == held ? "已获得" : "未获得");
    EXPECT_TRUE(shows("chenghao", "held_ring"));
    if (held == std::string("破虏将军")) tap("chenghao", "tab1");
  }
  tap("chenghao", "close_btn");

  open("qvgaimingwin");
  renameTo(*this, "<b>云长");
  EXPECT_TRUE(dialogs().empty());
  EXPECT_EQ(text("mainwin", "text_usename"), "<b>云长");
  EXPECT_EQ(info().money, 5000);
  expectToAgreeWithTheServer();
}

TEST_F(RolePlayedTest, TheRecordFollowsAttributesAndNationAndTakesWhatIsUnknownAsZero) {
  enter();
  open("roleinfo");
  info().tongshuai_attr = 3;
  // Unknown values must count as zero instead of leaking into the figures: wuli reads 0 here and
  // buqulv 0% further down.
  info().wuli_attr = info().xy_buqu = model::UserInfo::UNKNOWN;
  info().zhili_attr = info().zhengzhi_attr = 0;
  info().xy_lianji = 12.5;
  info().level = 63;
  core::send(model::UPDATE_ME_ATTRIBUTE);
  EXPECT_EQ(figures({"shengming_jia", "mingzhong_jia", "sudu_jia", "wuli", "gongji_jia",
                     "baoji_jia", "fagong_jia", "shanbi_jia", "falihuifu_jia", "renxing_jia",
                     "wufang_jia", "fafang_jia"}),
            "177 9 11 0 10 10 12 8 5 9 2 2 ");
  // The event refreshes the attributes but not the level, so the 63 set above does not show.
  EXPECT_EQ(text("roleinfo", "level_text"), "lv62");

  info().zhenying = 0;
  core::send(role::UPDATE_ZHENYING_INFO);
  EXPECT_FALSE(shows("roleinfo", "emblem"));
  info().zhenying = 3;
  core::send(role::UPDATE_ZHENYING_INFO);
  EXPECT_TRUE(shows("roleinfo", "emblem"));

  tap("roleinfo", "change1");
  EXPECT_EQ(figures({"buqulv", "lianjilv"}), "0% 12.5% ");
}

TEST_F(RolePlayedTest, ANewNameNeedsItsPriceFirstAndThenTheRightWidth) {
  enter({.orders = {R"(veteran {"money": 3680})"}});
  pass(std::chrono::seconds{20});  // the commands that follow an entry leave
  commands();
  info().money = 4999;
  open("qvgaimingwin");
  renameTo(*this, "一二三四五六七");
  // The name is too wide as well, but the price is checked first, so there is a toast and no
  // alert.
  EXPECT_EQ(toasts(), "金币不足|");
  EXPECT_FALSE(shows("alert"));

  // This raises the client's figure alone. The server was given 3680, so names that pass the
  // checks below are sent and still not granted.
  info().money = 5000;
  // Names of 3 and 13 letters are refused, while 4 and 12 pass further down. A Chinese character
  // counts for more than a letter, since seven are already too many.
  const std::pair<const char*, const char*> REFUSED[] = {{"一二三四五六七", "qv_ac_197"},
                                                         {"abcdefghijklm", "qv_ac_197"},
                                                         {"abc", "text_shurutaiduan"},
                                                         {"", "text_shurutaiduan"}};
  for (const auto& [name, key] : REFUSED) {
    goHome();
    open("qvgaimingwin");
    renameTo(*this, name);
    EXPECT_EQ(text("alert", "text"), core::Language::getstr(key)) << name;
    // An empty field shows its hint again.
    EXPECT_EQ(text("qvgaimingwin", "input_text"), *name ? name : "点此输入新名字");
  }
  EXPECT_EQ(commands(), "");
  for (const char* name : {"abcd", "abcdefghijkl"}) {
    goHome();
    open("qvgaimingwin");
    renameTo(*this, name);
    EXPECT_EQ(commands(), std::string("s_rename&rename=") + name + " ");
  }
  EXPECT_EQ(info().myName, "关山月") << "the server knows that he has less gold";
}

const DeadEnd ROLE_COMMANDS[] = {
    {.command = "s_rename",
     .window = "qvgaimingwin",
     .arrival = RICH,
     .reach = [](Play& play) { play.open("qvgaimingwin"); },
     .send = [](Play& play) { renameTo(play, Play::info().myName + "a"); }},
};
NO_DEAD_END(role, ROLE_COMMANDS);

// RICH pays for both names, so a shortage of gold cannot be what holds the second one back while
// the first is still under way.
const SlowLine SLOW_NAMES[] = {
    {.name = "a second name for gold before the first one shows",
     .arrival = RICH,
     .reach = [](Play& play) { play.open("qvgaimingwin"); },
     .first = [](Play& play) { renameTo(play, "jiangwei"); },
     .then =
         [](Play& play) {
           // The window closes when a name is sent, so it has to be opened again.
           play.open("qvgaimingwin");
           renameTo(play, "zhaoyun");
         },
     .mayNotSend = "s_rename&rename=zhaoyun"},
};
NO_SURPRISE(role, SLOW_NAMES);

}  // namespace
