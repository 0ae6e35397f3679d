#include "core/home_events.h"
#include "frame/system_notice_frame.h"
#include "platform/digest.h"
#include "support/battle_fixture.h"
#include "support/message_server.h"

namespace {

using namespace std::chrono_literals;
using battle::Channel;

struct ChatTest : BattleFixture {
  MessageServer server{*this};

  // These values return in the expected lines: `77|虎将|||四|2|` holds the first and fourth titles
  // with two empty ones between, then 2 from `zhenying`. The 9 appears in guild lines and decides
  // which guild lines are shown.
  ChatTest() {
    game.serverid = "21";
    info.zhenying = 2;
    info.chenghao1 = "虎将";
    info.chenghao4 = "四";
    info.clanid = 9;
  }
  // Sends the words by way of the entry field. The field is opened only if it is not showing yet,
  // since choosing a partner opens it already.
  void says(const std::string& words) {
    if (!shows("field")) tapOn("text_spekbg");
    named<display::EntryField>(page(), "field").setText(words);
    tapOn("queding_btn");
  }
  // Types without sending, which leaves a draft in the field.
  void begins(const std::string& words) {
    tapOn("text_spekbg");
    named<display::EntryField>(page(), "field").setText(words);
  }
  // Chooses a private partner by the message that a profile sends. It also opens the entry field.
  static void talkTo(const char* id, const char* name) {
    core::send(core::OPEN_WAR, core::Fields(Json{{"infotypa", 3}, {"sid", id}, {"name", name}}));
  }
  static void comes(const std::string& line) {
    core::send(core::OSTREL_MESSAGE, core::Fields(Json{{"msg", line}}));
  }
  static std::string senders(Channel channel) {
    std::string all;
    for (const model::ChatSender& each : page().log().senders(channel)) all += each.id + " ";
    return all;
  }
  static bool dotted() { return named<ui::Mark>(page(), "redQImg").shown(); }
};

TEST_F(ChatTest, EachChannelWritesItsLineAndThenWaits) {
  server.connect();
  // The digest covers the titles, the words, the salt and the server id. The guild number is not
  // part of it, so the guild line further down carries the same digest although its text has an
  // extra `9|`.
  const std::string digest =
      platform::md5("77|虎将|||四|2|好,<b>" + core::Settings{}.chat_salt + "21");
  tapOn("btn_spekAll");
  EXPECT_EQ(text("text_spekbg") + text("infotext"),
            "[请输入世界聊天内容]天下尚静，主公不妨先开口。");
  says("好,<b>");
  // Comma and tag go out as typed. The 0 after the server id stands where a private line has its
  // receiver.
  EXPECT_EQ(server.heard(), "semsg,21,0,阿云,1,330,1,77|虎将|||四|2|好,<b>," + digest);
  EXPECT_EQ(text("infotext") + commands(), "\n【蜀】阿云[虎将][四]说：好,<b>s_task_fy ");

  std::string labels;
  // The label is read before each second passes, so the wait runs from 5s to 0s, and each tap
  // during it is refused with a toast and nothing more.
  for (int second = 0; second < 5; ++second, ticks(1)) {
    labels += page().ui<ui::BrelNewButton>("btn_fasong")->text();
    toasts();
    tapOn("btn_fasong");
    EXPECT_EQ(toasts(), "8 请稍后发送|");
  }
  EXPECT_EQ(labels + page().ui<ui::BrelNewButton>("btn_fasong")->text(), "5s4s3s2s1s0s");
  tapOn("btn_gjbp");
  says("好,<b>");
  EXPECT_EQ(server.heard(), "bpmsg,21,0,阿云,1,330,1,9,77|虎将|||四|2|9|好,<b>," + digest);

  // Lets the wait after the guild line end, or the next line would be refused. The partner's id is
  // larger than any 32-bit number and has to arrive unshortened.
  ticks(5);
  core::send(core::OPEN_WAR,
             core::Fields(Json{{"infotypa", 3}, {"sid", "90000000001"}, {"name", "小乔"}}));
  says("好,<b>");
  EXPECT_EQ(server.heard(), "semsg,21,90000000001,阿云,1,330,1,77|虎将|||四|2|好,<b>," + digest);
  EXPECT_EQ(text("infotext"), "\n【蜀】你对小乔说：好,<b>");
}

TEST_F(ChatTest, AnOpenEntryGoesWithItsTabAndTellsWhereItsWordsGo) {
  server.connect();
  talkTo("5", "小乔");
  const struct {
    const char *tab, *title, *line;
  } TABS[] = {{"btn_kssj", "请输入世界聊天内容", "semsg,21,0,"},
              {"btn_gjbp", "请输入军团聊天内容", "bpmsg,21,0,"},
              {"btn_fbgr", "[和小乔的私聊]", "semsg,21,5,"}};
  // Goes through all nine pairs, a tab followed by itself included. The words typed under the
  // first tab go where the second one leads, and the title has to say so before they are sent.
  for (const auto& from : TABS)
    for (const auto& to : TABS) {
      SCOPED_TRACE(from.title + std::string(" ") + to.title);
      tapOn(from.tab);
      begins("机密");
      tapOn(to.tab);
      EXPECT_EQ(text("shuru_static_text"), to.title);
      tapOn("queding_btn");
      // The words stand between the last bar and the comma before the digest, so this search finds
      // them without working out the digest.
      const std::string line = server.heard();
      EXPECT_TRUE(line.starts_with(to.line) && line.find("|机密,") != line.npos) << line;
      ticks(5);
    }
  tapOn("btn_gjbp");
  begins("集合");
  // Membership was fine when the entry was opened, so it has to be checked again on sending.
  info.clanid = 0;  // the guild has dismissed him meanwhile
  toasts();
  tapOn("queding_btn");
  EXPECT_EQ(toasts(), "8 请先加入军团|");
}

TEST_F(ChatTest, WordsThatWereNotSentWaitInTheirOwnLine) {
  // Each road leaves the chat line in its own way and comes back to the world channel. Both kinds
  // of draft are taken along every road.
  const struct {
    const char* what;
    std::function<void()> away, back;
  } ROADS[] = {
      {"a page comes late", [] { core::openPage("mainwin"); }, [] { open(2); }},
      {"the battle log", [this] { tapOn("btn_spekAll"); }, [this] { tapOn("btn_spekAll"); }},
      {"the bottom bar", [] { core::send(core::HIDE_FRIEND_FRAME_SPEED); },
       [this] { tapOn("btn_kssj"); }},
      {"another partner", [] { talkTo("6", "大乔"); }, [this] { tapOn("btn_kssj"); }}};
  for (const auto& [what, away, back] : ROADS) {
    SCOPED_TRACE(what);
    talkTo("5", "小乔");
    if (!shows("field")) tapOn("text_spekbg");
    named<display::EntryField>(page(), "field").setText("密");
    away();
    back();
    // The private draft must not show in the world line, where it could be sent to everybody. It
    // has to be back once partner 5 is chosen again.
    EXPECT_EQ(text("text_spekbg").find("密"), std::string::npos);
    core::send(core::HIDE_FRIEND_FRAME_SPEED);
    talkTo("5", "小乔");
    EXPECT_EQ(named<display::EntryField>(page(), "field").text(), "密");

    core::send(core::HIDE_FRIEND_FRAME_SPEED);
    tapOn("btn_kssj");
    begins("诸位");
    away();
    back();
    EXPECT_EQ(text("text_spekbg"), "诸位");
    // Closes the entry so that the next road starts from the same state.
    core::send(core::HIDE_FRIEND_FRAME_SPEED);
  }
}

TEST_F(ChatTest, OnEveryScreenItHasRoomForTwoLongMessages) {
  // `rise` is how far the panel moves up when the log opens. The two squatter screens, 1482/1080
  // and 2388/1668, need 170; at 1728/1080 and above there is room already.
  const struct {
    int width, height;
    double rise;
  } SCREENS[] = {{1080, 1482, 170}, {1668, 2388, 170}, {1080, 1728, 0}, {1080, 1920, 0}};
  for (const auto& [width, height, rise] : SCREENS) {
    SCOPED_TRACE(std::to_string(width) + "x" + std::to_string(height));
    setScreen(width, height);
    enter();
    open();
    const auto places = [] {
      std::vector<display::Rect> all;
      // Turns the places back into the page's own coordinates, so that the same 170 holds for a
      // screen 1668 wide as for one 1080 wide.
      for (const char* id :
           {"scalingWin", "image_33", "text_stagename", "btn_baoxiang", "infotext"})
        all.push_back(page().stageMatrix().inverted().bounds(placeOf(named(page(), id))));
      return all;
    };
    const auto fight = places();
    tapOn("btn_spekAll");
    for (const char* words : {"一二三四五六七八九十一二三四五六七八九十一二三四五六七八九十",
                              "甲乙丙丁戊己庚辛壬癸甲乙丙丁戊己庚辛壬癸甲乙丙丁戊己庚辛"})
      comes(std::string("2|小乔|1|9|50|5||||1|") + words);
    const auto& box = named<display::Text>(page(), "infotext");
    ASSERT_EQ(box.lineCount(), 5u);  // the first one is empty
    // Four of the five lines hold words, two for each message, so the box need only be four fifths
    // as high as the text.
    EXPECT_GE(box.height(), box.textBounds().height * 4 / 5);
    const auto chat = places();
    for (std::size_t part = 0; part < chat.size(); ++part)
      EXPECT_NEAR(chat[part].y, fight[part].y - rise, 0.01) << part;
    // Part 1 is `image_33`. It moves up by `rise` and grows by as much, so its lower edge stays in
    // place.
    EXPECT_NEAR(chat[1].height, fight[1].height + rise, 0.01);
    tapOn("btn_spekAll");
    // Compared exactly: closing the log has to undo the move without a remainder.
    EXPECT_EQ(places(), fight);
  }
}

TEST_F(ChatTest, GreatVictoriesAreToldToAllUnderTheNameThatHeChose) {
  // The name holds tags, an entity and a bar, which is also the separator between fields. It has
  // to survive the way to the server and back and be shown letter by letter.
  info.myName = "[/br]<b>云|font]&lt;";
  server.connect();
  start(core::STAR_WAR_WITH_QIYU, record({{"fubenid", 13}}));
  ticks(16);
  const std::string head = "ggmsg,21,", notice = server.heard();
  ASSERT_TRUE(notice.starts_with(head)) << notice;
  const std::string shown = "典韦败于[/br]<b>云|font]&lt;之手，天下为之震动！";
  // The notice is returned as the server would pass it on, with its head replaced by a number. 5
  // sends it to the notice frame alone, 7 to the world log; the log check would fail if the first
  // had been written there too.
  comes("5|" + notice.substr(head.size()));
  EXPECT_EQ(frame::SystemNoticeFrame::getInstance().text(), shown);
  comes("7|" + notice.substr(head.size()));
  EXPECT_EQ(log(Channel::World), "\n【系统】" + shown);
}

TEST_F(ChatTest, WhatCannotBeSentIsRefused) {
  info.clanid = 0;
  tapOn("btn_spekAll");
  toasts();
  says("[笑]");
  tapOn("btn_gjbp");
  tapOn("btn_fbgr");
  says("在吗");
  // The bracketed word counts as empty. The second toast comes from choosing the guild tab without
  // a guild, the third from sending with no partner. The refused words stay, and pass to the
  // partner chosen next.
  EXPECT_EQ(toasts() + text("text_spekbg"), "8 请输入信息|8 请先加入军团|8 没有私聊对象|在吗");
  talkTo("5", "小乔");
  EXPECT_EQ(named<display::EntryField>(page(), "field").text(), "在吗");
  // Cancelling throws the draft away, and the private log shows that nothing was sent.
  tapOn("quxiao_btn");
  EXPECT_EQ(text("text_spekbg") + log(Channel::Private), "[和小乔的私聊]");
}

TEST_F(ChatTest, LinesGoToTheirChannelAsTheyWereWritten) {
  const struct {
    const char* line;
    Channel channel;
    // Tags and entities stay as written, while a line break becomes a space. Guild 10 is not his,
    // so its line is dropped, and so is a world line with one bar too many. A bare "6" or an empty
    // line must do no harm.
    const char* shown;
  } CASES[] = {{"2|<b>甲|1|9|50|5|一||三|1|a&#xA;b\nc", Channel::World,
                "\n【魏】<b>甲[一][三]说：a&#xA;b c"},
               {"3|乙|1|9|50|6|一|||0|你好", Channel::Private, "\n乙对你说：你好"},
               {"4|x|丙|1|9|50|7||二||3|9|集合", Channel::Guild, "\n【吴】丙[二]说：集合"},
               {"4|x|丁|1|9|50|8||||3|10|别家", Channel::Guild, ""},
               {"2|甲|1|9|50|5||||1|a|b", Channel::World, ""},
               {"7|[font color='#00ff00' font]维护[/font]|余下", Channel::World, "\n【系统】维护"},
               {"6", Channel::World, ""},
               {"", Channel::World, ""}};
  for (const auto& each : CASES) {
    // Comparing with the log as it was shows that each line adds exactly its own text, or nothing.
    // At the end the senders of dropped lines are absent, and nobody is listed twice.
    const std::string before = log(each.channel);
    comes(each.line);
    EXPECT_EQ(log(each.channel), before + each.shown) << each.line;
  }
  EXPECT_EQ(senders(Channel::World) + senders(Channel::Private) + senders(Channel::Guild),
            "5 6 7 ");
}

TEST_F(ChatTest, TheBlockedAreListedButNotHeard) {
  // Sender 1 is blocked by this. Fourteen world lines follow and 13 are written, his being the
  // missing one. Sender 2 speaks twice but is listed once.
  model::SiliaoLib::saveClientData("siliao_ids1");
  comes("4|x|丁|1|9|50|1||||3|10|别家");
  for (const int id : {1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 2, 13})
    comes("2|甲|1|9|50|" + std::to_string(id) + "||||0|喂");
  EXPECT_EQ(senders(Channel::Guild) + senders(Channel::World), "1 2 3 4 5 6 7 8 9 10 11 12 13 ");
  EXPECT_EQ(timesIn(log(Channel::World), "喂"), 13);
}

TEST_F(ChatTest, ADotTellsOfNewsUnlessTheChatIsClosed) {
  // With this set the chat is closed: the first line is dropped entirely. The one sent as a notice
  // is kept but raises no dot.
  shared.setArr[4] = "1";
  comes("6|一");
  core::send(model::NOTICE_MESSAGE, "6|二");
  // The setting is now absent, not merely off, and has to count as open. The line with 5 goes to
  // the notice frame and raises no dot, the next one does.
  shared.setArr.resize(2);
  comes("5|三");
  EXPECT_FALSE(dotted());
  comes("6|四");
  EXPECT_TRUE(dotted());
  tapOn("btn_spekAll");
  // News that arrives while the log is open is already seen, so no dot appears.
  comes("6|五");
  EXPECT_FALSE(dotted());
  EXPECT_EQ(text("infotext"), "\n【系统】二\n【系统】四\n【系统】五");
}

TEST_F(ChatTest, AProfileBringsItsViewAndItsPartner) {
  core::openPage("mainwin");
  core::openWindow("friendQV");
  core::openWindow("qvleveupwin");
  open(3);
  // The partner's id comes as a number here and as a string elsewhere; both must work. The
  // friends' window closes because it led here, while the unrelated one stays.
  core::send(core::OPEN_WAR, core::Fields(Json{{"infotypa", 3}, {"sid", 5}, {"name", "小乔"}}));
  EXPECT_EQ(text("shuru_static_text"), "[和小乔的私聊]");
  EXPECT_TRUE(!dialog("friendQV") && dialog("qvleveupwin"));
  core::send(core::HIDE_FRIEND_FRAME_SPEED);
  EXPECT_FALSE(shows("field"));

  core::openWindow("friendQV");
  start(core::STAR_WAR_WITH_USER, {{"sid", 5}});
  EXPECT_TRUE(shows("panel_spek") && !dialog("friendQV")) << "he goes on talking";
}

TEST_F(ChatTest, OnlyATapInTheChatViewListsTheSenders) {
  const auto lists = [] { return bool(dialog("qvliaotianlistwin")); };
  tap(200, 800);
  EXPECT_FALSE(lists());
  tapOn("btn_spekAll");
  // Starts on the very point that lists the senders later, but moves 100 down, so it has to count
  // as scrolling.
  swipe({200, 800}, {200, 900}, 200ms);
  tap(800, 800);
  tap(60, 620);  // the chest reaches into it
  EXPECT_FALSE(lists());
  ASSERT_TRUE(dialog("qvzhuanpanwarwin"));
  // The chest's window has to go first, as it would lie over the point tapped next.
  dialog("qvzhuanpanwarwin")->hide();
  tap(200, 800);
  EXPECT_TRUE(lists());
}

}  // namespace
