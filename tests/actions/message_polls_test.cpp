/*
 * The tests poll for messages and feed in replies to see how rows are ordered, merged and turned
 * into sentences in the player's lists. The later ones cover gifts, sales and trade, whose replies
 * change the older bag, the buildings and the backgrounds. Reading sent() empties it, so each
 * expectation covers the events since the last reading.
 */
#include "model/gifts.h"
#include "model/records.h"
#include "model/town/bosses.h"
#include "model/town/home.h"
#include "model/town/own_guild.h"
#include "support/command_fixture.h"

namespace {

struct MessagePollsTest : CommandFixture {
  actions::VadodiCenter& hub = centres.messages;
  model::UserInfo& info = me.info;

  // Entering sends events of its own; reading them here keeps them out of the tests' expectations.
  MessagePollsTest() {
    enter();
    sent();
  }
  static std::string lines(const platform::Json& list) {
    std::string all;
    for (const platform::Json& entry : list) all += core::toText(entry.at("msg")) + " ";
    return all;
  }
  // Takes the list by value, because it drops each row after reading it.
  static std::string lines(model::NoticeList ticker) {
    std::string all;
    for (; !ticker.empty(); ticker.dropFront()) all += ticker.front().text("msg") + " ";
    return all;
  }
};

TEST_F(MessagePollsTest, ReplacingFilesTheLastRowFirstAndNewsOnlyAfterTheFirstPoll) {
  hub.sendGameMessage("x");
  answer("{}");
  // The poll goes out by itself once the message has been answered, and the first one asks from
  // timeline 0.
  EXPECT_EQ(commands(), "type=5000&ac=getmessage&timeline=0&t=game ");
  answer(
      R"({"timeline":41,"labamsg":[{"msg":"A"},{"msg":"B"}],"gmmsg":[{"msg":"G"}],"clanmsg":[{"msg":"C"}],
      "taskmsg":[{"content":"T"}],"chuanwen":[{"type":7},{"type":36},{"type":1,"player":"P","value":"V","item":425}]})");
  // Rows are stored last first, so A, B becomes B, A; the task and the hearsay follow. Hearsay of
  // types 7 and 36, which comes without its details here, leaves no line.
  EXPECT_EQ(lines(info.labamsg), "B A T P击败V，夺得了传音海螺。 ");
  EXPECT_EQ(lines(info.newwordMsg) + lines(info.newtopMsg) + lines(info.newgmmsg), "B A ");
  EXPECT_EQ(lines(me.clanlib->msg), "C ");
  EXPECT_EQ(info.havemsg, 6);

  hub.getMessage("gm");
  // The next poll asks from one past the last timeline: 41 + 1 = 42.
  EXPECT_EQ(commands(), "type=5000&ac=getmessage&timeline=42&t=gm ");
  answer(R"({"timeline":42,"gmmsg":[{"msg":"H"}]})");
  // The reply has no labamsg, yet A and B are gone, since this kind of poll replaces what was
  // there. H also counts as news, which G of the first poll did not.
  EXPECT_EQ(lines(info.labamsg) + lines(info.gmmsg) + lines(info.newgmmsg), "H H ");
  sent();
  hub.getMessage("gm", 1);
  // A text in place of the list must not keep the event from being sent.
  answer(R"({"gmmsg":"none"})");
  EXPECT_EQ(sent(), "onOldMessage ");
}

TEST_F(MessagePollsTest, MergingSkipsWhatIsKnown) {
  hub.getMessageBySystem("game");
  answer(R"({"timeline":1,"labamsg":[{"msg":"A","addtime":5},{"msg":"A","addtime":6}],
      "chuanwen":[{"type":7,"player":"P","value":"V"}]})");
  EXPECT_EQ(lines(info.labamsg) + lines(info.newwordMsg) + lines(info.newtopMsg),
            "A A P挑落了V，声名大振。 ");
  // Takes the hearsay line away, so the next expectation no longer contains it.
  info.newtopMsg.dropFront();

  hub.getMessageBySystem("game");
  // B bears the time "5" of the first A and is skipped, although its text differs and its time is
  // a string. C with 7 is new. The notice A isn't added again.
  answer(R"({"timeline":2,"labamsg":[{"msg":"B","addtime":"5"},{"msg":"C","addtime":7}],
      "noticemsg":[{"msg":"A"}],"taskmsg":[{"content":"T","fromid":1}]})");
  EXPECT_EQ(lines(info.labamsg) + lines(info.newwordMsg) + lines(info.newtopMsg), "A A C T C T ");
  // No row of the reply carries 99; the client puts it in.
  EXPECT_EQ(info.labamsg.back().at("fromid"), "99");
}

TEST_F(MessagePollsTest, HearsayNamesTheOlderTownsBosses) {
  auto tiger = std::make_shared<model::MapBossXmlData>();
  tiger->bossid = 7;
  tiger->name = "白虎";
  model::MapBossXmlLib::getInstance().list.push_back(tiger);
  hub.getMessage("game");
  // Boss 7 is in the older list and gets its name, while 8 is unknown and stays a number. The
  // second row comes out first.
  answer(R"({"chuanwen":[{"type":9,"player":"P","item":425,"value":8},
                         {"type":9,"player":"P","item":425,"value":7}]})");
  EXPECT_EQ(lines(info.labamsg), "P讨平白虎，缴获了传音海螺。 P讨平8，缴获了传音海螺。 ");
}

TEST_F(MessagePollsTest, AFriendPollWithoutAListKeepsTheOldOne) {
  // The second reply has no list, so the rows of the first remain, and the event is sent all the
  // same.
  for (const char* json : {R"({"friendmsg":[{"msg":"A"},{"msg":"B"}]})", R"({"errorNum":9000})"}) {
    hub.getFriendMessage();
    answer(json);
    EXPECT_EQ(lines(info.friendmsg) + sent(), "B A onReadFriendMessage ");
  }
}

TEST_F(MessagePollsTest, OlderGiftsAndSalesWorkOnTheOlderBag) {
  model::GiftLib& gifts = model::GiftLib::getInstance();
  gifts.addGift(core::Fields(platform::Json{{"id", 12}}));
  hub.openGift(12);
  hub.makeItemStart(3, 5);
  hub.makeItemStart(3, 5, 2);
  // The two makeItemStart calls lead to one command.
  EXPECT_EQ(commands(),
            "type=5000&id=12&ac=opengift type=5000&iid=3&count=1&ac=makeitemstart&t=2 ");
  answer(R"({"id":12,"money":9,"itemsmd5":[{"itemkey":"a"},{"itemkey":"b"},{"itemkey":"c"}]})");
  answer("{}");
  EXPECT_TRUE(info.money == 9 && gifts.list.empty());

  // The first reply removes a and b and passes over the unknown x, which leaves c. The second
  // names b, already gone. Coins are set, not added: 100, then 20.
  for (const char* json : {R"({"key":"a,x,b","coin":100})", R"({"key":"b","coin":20})"}) {
    hub.sellTimeItem("a");
    answer(json);
  }
  EXPECT_EQ(info.coin, 20);
  EXPECT_EQ(me.packlib.list.size(), 1u);
  EXPECT_EQ(logged(), "no window is called alert\nno window is called alert\n")
      << "one for each success";
}

TEST_F(MessagePollsTest, OlderTradeCountsForItemsThatTheTownKnows) {
  auto house = std::make_shared<model::ShopItemData>();
  house->id = 501;
  model::made(me.map).builds["kuang"].duration = 1;
  const auto trade = [&](auto ask, std::string_view reply) {
    ask();
    answer(reply);
  };
  // In the first round the item is unknown, so neither reply changes anything or sends an event.
  // In the second it is known, and the text "70" becomes the building's duration.
  for (int known = 0; known < 2; ++known) {
    if (known) model::OlderItemLib::getInstance().setItem(house);
    sent();
    trade([&] { hub.buyBuildItem(501, 1); }, R"({"itemid": 501, "csbg": "a,501,1,0"})");
    trade([&] { hub.makeItemStart(501, 1, 2); }, R"({"makeid": 501, "csduration": "70"})");
    EXPECT_EQ(me.map->builds["kuang"].duration, known ? 70 : 1);
    EXPECT_EQ(me.bglib != nullptr, known == 1);
    EXPECT_EQ(sent(), known ? "build_need_restore " : "");
  }
  // An empty list of backgrounds clears the stored ones, and the task list sends its own event.
  trade([&] { hub.buyBgItem(501, 1); }, R"({"itemid": 501, "csbg": "", "tasklist": []})");
  EXPECT_TRUE(me.bglib->list.empty());
  EXPECT_EQ(sent(), "reset_task ");
}

}  // namespace
