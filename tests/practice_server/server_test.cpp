/*
 * Runs the whole server and talks to it over real local connections, HTTP for commands and TCP for
 * chat. The fixture logs in, signs each command with the session's keys and takes over the new key
 * from each reply, so commands must go out one after another. Orders given through tell change the
 * server's behaviour, its clock or its players between commands. The chat tests add listeners that
 * log in by a line of text and gather what reaches them. All waiting is done by turning the
 * network until a condition holds.
 */
#include "practice_server/server.h"

#include <gtest/gtest.h>

#include "platform/digest.h"
#include "platform/log.h"
#include "platform/tcp.h"
#include "support/turns.h"

namespace practice {
namespace {

using namespace std::chrono_literals;
using platform::md5;

// Signs by the rules, anew: nothing here is the client's or the server's.
struct PracticeServerTest : testing::Test {
  Server server;
  platform::Network network;
  // A copy, so a test can spoil a salt here without touching the server's. It is read from server,
  // which therefore has to be declared first.
  core::Settings settings = server.settings();
  std::string sid, sskey, ssk;
  std::string received;  // the last reply as it came
  std::string outcome;   // its status, or "failed"

  PracticeServerTest() {
    platform::setLogSink([](std::string_view) {});
    enter("veteran");
  }
  ~PracticeServerTest() override { platform::setLogSink({}); }

  void enter(const std::string& player) {
    const Json role = server.login(player);
    sid = role["sid"];
    sskey = role["sskey"];
    ssk = role["ssk"];
  }
  void post(const std::string& place, const std::string& body) {
    // An empty outcome means that no answer has come yet; either callback fills it and so ends the
    // wait below.
    outcome = "";
    const auto call = network.http({.address = settings.login + place, .post = body},
                                   {.done =
                                        [&](int status, std::string text) {
                                          outcome = std::to_string(status);
                                          received = text;
                                        },
                                    .failed = [&](const std::string&) { outcome = "failed"; }});
    EXPECT_TRUE(tests::until(network, [&] { return !outcome.empty(); }));
  }
  Json send(const std::string& command) {
    const std::string query = "type=3000&ac=" + command + "&ssk=" + ssk;
    // The signatures are nested: the first covers the query with the salt and the current key, the
    // second, in the address, covers the finished body. A change to the body after that would
    // spoil it.
    const std::string body = query + "& _userid=" + md5(query + settings.salt + ssk);
    const std::string lv = "1700000015";
    post("game.php?sid=" + sid + "&lid=1&sn=" + sskey + "&lv=" + lv +
             "&pid=" + md5(settings.constant + lv + body) + "&severid=1",
         body);
    // A reply that isn't JSON counts as an empty object and leaves the old key in place, which
    // lets the next command go on after a garbled answer.
    const Json reply = platform::parseJson(received).value_or(Json::object());
    if (reply.contains("ssk")) ssk = reply["ssk"];
    return reply;
  }
};

TEST_F(PracticeServerTest, CarriesOutOnlyWhatIsSignedByTheRules) {
  const auto errorNum = [&] { return send("s_hd_info").value("errorNum", ""); };
  EXPECT_EQ(errorNum(), "");
  // The fields are references, so the loop spoils the fixture's own values and then puts them
  // back. Wrong salts are answered with 11111, wrong session values with 7777.
  const struct {
    std::string& key;
    const char* errorNum;
  } KEYS[] = {{settings.salt, "11111"},
              {settings.constant, "11111"},
              {ssk, "7777"},
              {sskey, "7777"},
              {sid, "7777"}};
  for (const auto& [key, expected] : KEYS) {
    const std::string right = std::exchange(key, "wrong");
    EXPECT_EQ(errorNum(), expected);
    key = right;
    EXPECT_EQ(errorNum(), "") << "a refusal must change nothing";
  }
  const std::string before = ssk;
  EXPECT_EQ(errorNum(), "");
  // The command in between has replaced the key, so this one is already spent.
  ssk = before;
  EXPECT_EQ(errorNum(), "7777") << "a key is good for one command";

  const std::string older = sskey;
  enter("veteran");
  sskey = older;
  EXPECT_EQ(errorNum(), "7777") << "somebody came in again elsewhere";
}

TEST_F(PracticeServerTest, MischiefMeetsTheNextCommandAlone) {
  const struct {
    const char* order;
    const char* outcome;
    const char* received;  // the reply's beginning
  } CASES[] = {
      {"error 9000", "200", R"({"errorNum":"9000")"},
      {"answer <html>", "200", "<html>"},
      {"answer", "200", ""},
      {R"(answer {"ret":0,"li)", "200", R"({"ret":0,"li)"},
      {"status 500", "500", ""},
      {"break 5", "failed", ""},
  };
  for (const auto& [order, expected, beginning] : CASES) {
    server.tell(order);
    // Cleared because a broken connection delivers no text and the previous reply would still
    // stand here.
    received = "";
    send("s_reabt");
    EXPECT_EQ(outcome, expected) << order;
    EXPECT_TRUE(received.starts_with(beginning)) << order << ": " << received;
    // After "<html>" the fixture still holds its old key, and the command succeeds with it: the
    // spoilt command hasn't used the key up.
    EXPECT_EQ(send("s_reabt").value("netac", ""), "s_reabt") << "after " << order;
  }
  server.tell("without netac");
  // Both orders wait for the same command: its reply lacks netac and comes late.
  server.tell("delay 100");
  const platform::SystemClock clock;
  const auto start = clock.now();
  EXPECT_FALSE(send("s_reabt").contains("netac"));
  EXPECT_GE(clock.now() - start, 100ms);

  post("practice", "error 7777");
  EXPECT_EQ(send("s_reabt").value("errorNum", ""), "7777") << "orders come from outside, too";
  post("practice", "delay soon");
  // A faulty order sent over HTTP is answered with status 400, whereas tell throws.
  EXPECT_EQ(outcome, "400");
  EXPECT_THROW(server.tell("explode"), std::invalid_argument);
}

TEST_F(PracticeServerTest, AGuildsFirstChallengeIsFought) {
  server.tell(R"(veteran {"groupid": 2})");
  server.tell("declare 3");
  // The declared challenge has been fought only when a day of 86400 seconds has gone by; the log
  // then holds a single entry.
  server.tell("later 86400");
  EXPECT_EQ(send("s_sjtz_jqzk")["log"].size(), 1u);
}

TEST_F(PracticeServerTest, KeepsWhatCommandsChange) {
  EXPECT_EQ(send("s_tea_party")["ret"], 98);
  send("s_war_guaji&t=1");
  // Read after the start and before the time passes, so that the difference at the end is exactly
  // what the second report says was won.
  const std::int64_t coins = send("getGameData")["coin"];
  server.tell("later 600");
  const Json report = send("s_war_guaji&t=1");
  const std::int64_t won = report.value("coin", 0) + report.value("zbprice", 0);
  EXPECT_GT(won, 0);
  enter("newcomer");
  EXPECT_EQ(send("getGameData")["level"], 1);
  EXPECT_GT(send("getuserinfo&otherid=10002")["info"]["level"], 1);
  enter("veteran");
  EXPECT_EQ(send("getGameData")["coin"], coins + won);
  // The %23 has to arrive decoded, as #.
  send("errormsg&errorinfo=RET_ERROR%23");
  EXPECT_EQ(server.complaints(), std::vector<std::string>{"RET_ERROR#"});
}

struct PracticeMessagesTest : PracticeServerTest {
  struct Listener {
    platform::TcpConnection connection;
    std::string heard{};
    Listener(PracticeMessagesTest& test, const std::string& texts)
        : connection(test.network, "127.0.0.1", test.settings.message_port) {
      connection.send(texts);
    }
  };
  // The signature covers only the part from the speaker's id to the end of the text, with the chat
  // salt and "1" behind it. The text may hold commas itself.
  std::string line(const std::string& to, const std::string& from, const std::string& text) const {
    const std::string said = from + "|甲|乙|丙|丁|2|" + text;
    return "semsg,1," + to + ",星,60,9000,3," + said + "," + md5(said + settings.chat_salt + "1");
  }
  // Reads until something has come that ends so.
  bool hears(Listener& listener, const std::string& end) {
    // What was heard adds up over the calls, so a later search sees every message since the start.
    // The end must match exactly: a message that follows the expected one in the same read makes
    // the wait fail.
    return tests::until(network, [&] {
      listener.heard += listener.connection.read(1'000'000);
      return listener.heard.ends_with(end);
    });
  }
};

TEST_F(PracticeMessagesTest, CountsCharactersAndPassesOnWhatIsSaid) {
  Listener moon(*this, "login,1,10002,月");
  EXPECT_TRUE(hears(moon, R"(push0023{"msg":"5|主公月驾到，三军肃立！"})"));
  // The number after push is the length of the braces and all within: 8 for the opening, 2 for
  // "6|", 4 for the text and 2 for the closing make 16.
  server.tell("push 6|江山𠮷");  // the last one counts two
  EXPECT_TRUE(hears(moon, R"(push0016{"msg":"6|江山𠮷"})"));

  // What is said in the same breath as the login is understood, too.
  const std::string said = "10001|破军||||2|诸位，幸会";
  Listener star(*this, "login,1,10001,星semsg,1,0,星,60,9000,3," + said + "," +
                           md5(said + settings.chat_salt + "1"));
  EXPECT_TRUE(hears(moon, R"({"msg":"2|星|3|60|9000|10001|破军|||2|诸位，幸会"})"));
  // The 8 before the text isn't part of what is signed.
  star.connection.send("bpmsg,1,0,星,60,9000,3,8,10001|破军||||2|8|集合," +
                       md5("10001|破军||||2|集合" + settings.chat_salt + "1"));
  EXPECT_TRUE(hears(moon, R"({"msg":"4|0|星|3|60|9000|10001|破军|||2|8|集合"})"));
  star.connection.send("semsg,1,10002,星,60,9000,3," + said + "," + md5(said + "other salt1"));
  // Sent on the same connection after the forged line, it marks the point by which that line would
  // have arrived. The absence can then be checked without waiting for a timeout.
  star.connection.send("ggmsg,1,星得一将");
  EXPECT_TRUE(hears(moon, R"({"msg":"5|星得一将"})"));
  EXPECT_EQ(moon.heard.find("3|星"), std::string::npos) << "a forged line goes nowhere";
  EXPECT_TRUE(hears(star, R"({"msg":"5|星得一将"})"));
  EXPECT_EQ(star.heard.find("诸位"), std::string::npos) << "nobody hears himself";
}

TEST_F(PracticeMessagesTest, AChatLineReachesItsAddresseeWholeWhateverItHolds) {
  Listener moon(*this, "login,1,10002,月"), star(*this, "login,1,10001,星");
  Listener cloud(*this, "login,1,10004,云");
  // Everyone must be logged in before the first line is sent, or it could miss its addressee.
  for (Listener* each : {&moon, &star, &cloud}) ASSERT_TRUE(hears(*each, "}"));

  // Commas and even the beginning of another command stay part of the text. A bar becomes its
  // full-width form, since the plain one separates the fields.
  const std::pair<std::string, std::string> TYPED_AND_HEARD[] = {
      {"a,b,,c", "a,b,,c"}, {"左|右", "左｜右"}, {"my heart,ggmsg,1,x", "my heart,ggmsg,1,x"}};
  for (const auto& [typed, heard] : TYPED_AND_HEARD) {
    star.connection.send(line("10002", "10001", typed) + "heart,1,1");
    EXPECT_TRUE(hears(moon, "\"3|星|3|60|9000|10001|甲|乙|丙|2|" + heard + "\"}")) << moon.heard;
  }

  const std::string slow = line("10002", "10001", "慢");
  // The cut at byte 30 falls inside the speaker's 10001, so the server has to deliver the complete
  // first line and keep the rest until the remainder comes.
  star.connection.send(line("10002", "10001", "快") + slow.substr(0, 30));
  EXPECT_TRUE(hears(moon, "|快\"}"));
  star.connection.send(slow.substr(30));
  EXPECT_TRUE(hears(moon, "|慢\"}"));

  // The sender is logged in as 10001 but signs correctly as 10002, so the false id alone must stop
  // the line.
  star.connection.send(line("0", "10002", "冒名") + "ggmsg,1,完");
  EXPECT_TRUE(hears(cloud, "5|完\"}"));
  EXPECT_EQ(cloud.heard.find("星"), std::string::npos) << "neither a whisper nor a false name";
}

TEST_F(PracticeMessagesTest, TheNeighbourAnswersWhereHeIsSpokenTo) {
  Listener star(*this, "login,1,10001,星" + line("0", "10001", "有人吗"));
  const std::string he = "|风满楼|4|58|152300|10003|||百战老兵|1|";
  // The leading number tells the channel: 2 for an answer to all, 3 for one to a whisper.
  EXPECT_TRUE(hears(star, "2" + he + "幸会幸会！在下风满楼，也在此地练兵。\"}")) << star.heard;
  star.connection.send(line("10002", "10001", "你好") + line("10003", "10001", "请教"));
  EXPECT_TRUE(hears(star, "3" + he + "首领打不过，不妨先换身装备再战。\"}")) << star.heard;

  Listener himself(*this, "login,1,10003,风满楼");
  ASSERT_TRUE(hears(himself, "}"));
  // The earlier answers contain the very name that is searched for below.
  star.heard.clear();
  star.connection.send(line("10003", "10001", "在吗") + "ggmsg,1,完");
  EXPECT_TRUE(hears(star, "5|完\"}"));
  EXPECT_EQ(star.heard.find("风满楼"), std::string::npos) << "a player speaks for himself";
}

TEST_F(PracticeMessagesTest, OutlivesClientsThatVanishOrNoLongerRead) {
  Listener deaf(*this, "login,1,10001,星");
  EXPECT_TRUE(hears(deaf, "}"));
  { Listener vanished(*this, "login,1,10003,云"); }
  // About 6 MB that the deaf client never reads, enough to pile up on its connection while the
  // server must go on serving others.
  for (int i = 0; i < 600; ++i) server.tell("push 6|" + std::string(9900, '-'));

  Listener moon(*this, "login,1,10002,月");
  EXPECT_TRUE(hears(moon, "}"));
  server.tell("drop");
  EXPECT_TRUE(
      tests::until(network, [&] { return moon.connection.state() == platform::TcpState::Closed; }));
}

}  // namespace
}  // namespace practice
