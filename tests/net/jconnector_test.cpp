/*
 * Checks the command channel to the game server, from the signed bytes of a request to what the
 * player sees when a reply fails. Commands posted to the channel wait in a queue, leave one at a
 * time as the virtual clock advances, and get their replies through the network from a local
 * server. Handler notes, log lines, windows and alerts end up in one log, so expectations check
 * their order too. A channel can be left and entered anew, which must cut off whatever the former
 * one still had under way.
 */
#include "net/jconnector.h"

#include <list>
#include <mutex>

#include "core/documents.h"
#include "core/language.h"
#include "net/net_fixture.h"

namespace net {
namespace {

using namespace std::chrono_literals;

// A channel to a server that answers one command after the other as it was told, and then with {}.
struct JConnectorTest : NetFixture {
  const core::Settings settings;
  std::mutex guard;  // the server's threads read the replies
  std::vector<tests::Reply> replies;
  // Counts requests as they arrive, before any delay of the reply, and doubles as the index of the
  // next reply.
  std::atomic<std::size_t> answered = 0;
  // Declared after the members its callback uses, so it is destroyed before them.
  tests::HttpServer server{[this](const std::string&) {
    const std::lock_guard lock(guard);
    const std::size_t next = answered++;
    return next < replies.size() ? replies[next] : tests::Reply{"{}"};
  }};
  std::list<JConnector> channels;  // the last one is in use

  JConnectorTest() {
    std::string fault;
    const auto texts = platform::XmlDocument::parse(*core::builtInDocument("Game_langxml"), fault);
    core::Language::init(texts->root());
    // The program's own log lines join the notes of the handlers.
    platform::setLogSink([this](std::string_view line) { note(line); });
    http.setHttpUrl(server.address("/game.php?"));
    keys.SID = "1204";
    keys.LID = "88";
    keys.SSKEY = "a9f0c3";
    keys.ssk = "k7Gq";
    keys.ServerTime = 100;
    // Must not be 0, as the channel refuses commands while it is.
    keys.updatetime = 1;
    game.serverid = "3";
    enter();
  }

  void answerWith(std::vector<tests::Reply> next) {
    const std::lock_guard lock(guard);
    replies = std::move(next);
    answered = 0;
  }

  void enter() { channels.emplace_back(http, timers, clock, settings); }
  // Ends the entry as a return to the login does, but the channel object stays in the list until a
  // test removes it.
  void reset() {
    JConnector::getInstance().clearNet();
    JConnector::destroyInstance();
  }

  bool post(const std::string& name, std::function<void(const Reply&)> more = {}) {
    // Captures by value, since the reply comes long after post() has returned.
    const auto heard = [=, this](const Reply& reply) {
      note(name + " " + std::to_string(reply.result));
      if (more) more(reply);
    };
    return JConnector::getInstance().postRequest("type=3000&ac=" + name, heard);
  }

  // Whether a command has left by now.
  bool leaves(platform::Duration time = 600ms) {
    // The channel raises updatetime when it sends, so this works without waiting for the server.
    const double before = keys.updatetime;
    pass(time);
    return keys.updatetime > before;
  }

  // Lets the next command leave and its reply come.
  std::string exchange() {
    // Needs an empty log: anything left in it would end the wait before the reply is there.
    EXPECT_TRUE(leaves());
    EXPECT_TRUE(tests::until(network, [&] { return !log.empty(); }));
    return takeLog();
  }
};

TEST_F(JConnectorTest, SignsToTheByte) {
  // Its key and time must take effect for the second command, which is signed with 新钥 and not with
  // k7Gq.
  answerWith({{R"({"ssk": "新钥", "sslivetime": "1764000000", "netac": 0})"}});
  const std::string sender = "sid=1204&lid=88&sn=a9f0c3&lv=";
  const struct {
    std::string name, url, body;
  } CASES[] = {
      {"s_gang_sign", sender + "115&pid=8a1b8f60d915e88de09677da55cabef7&severid=3",
       "type=3000&ac=s_gang_sign&ssk=k7Gq& _userid=9f91f4d1a811f9908c2ba0ec6fd9d249"},
      {"s_name&n=%E5%88%98%E5%A4%87",
       sender + "1764000015&pid=c5217c5143cf988d0c11fafbdf00b584&severid=3",
       "type=3000&ac=s_name&n=%E5%88%98%E5%A4%87&ssk=新钥& "
       "_userid=57481c9b1611cffd5135effecdf25dd5"},
  };
  for (const auto& [name, url, body] : CASES) {
    post(name, [&](const Reply& reply) { EXPECT_EQ(reply.url, url); });
    exchange();
    const std::string request = server.requests().back();
    EXPECT_TRUE(request.starts_with("POST /game.php?" + url + " HTTP/1.1\r\n")) << request;
    EXPECT_TRUE(request.ends_with("\r\n\r\n" + body)) << request;
  }
}

TEST_F(JConnectorTest, EveryReplyLeavesThePlayerAWayOn) {
  // The log of a reply that stops the channel: the windows change, the player is asked to
  // reconnect, and the handler hears 0.
  const auto halted = [](const std::string& number, const std::string& text) {
    return "a: error " + number + "\nhide_busy\nclosewindow\nshow_reconnect\n" + text + "\na 0\n";
  };
  // The flag goesOn tells whether the next command still leaves. Error numbers count as text or as
  // a number. An empty or HTML reply halts the channel, while broken JSON or 100 nested brackets
  // fail one command. A cut character in a name and values of the wrong kind do no harm. The two
  // padded replies mark the limit: 3 + 8388605 bytes make exactly 8 MiB and pass, one byte more
  // doesn't.
  const struct {
    tests::Reply reply;
    std::string heard;
    bool goesOn;
  } CASES[] = {
      {{R"({"errorNum": 7777})"}, halted("7777", "你的帐号在别的地方登录了"), false},
      {{R"({"errorNum": "4444"})"}, halted("4444", "帐号已禁用，请联系管理员"), false},
      {{R"({"errorNum": 44441})"}, halted("44441", "服务器维护，请退出游戏"), false},
      {{R"({"errorNum": "11111"})"}, halted("11111", "网络异常"), false},
      {{""}, halted("5000", "网络异常"), false},
      {{"<html>"}, halted("5000", "网络异常"), false},
      {{.body = "{}", .status = 502}, halted("502", "网络异常"), false},
      {{R"({"errorNum": "9000"})"}, "a: error 9000\nclosewindow\na 0\n", true},
      {{R"({"ret": )"}, "a: its reply can't be read\na 0\n", true},
      {{std::string(100, '[') + std::string(100, ']')}, "a: its reply can't be read\na 0\n", true},
      {{"{\"name\": \"刘\xE5\xA4\"}"}, "a 1\n", true},
      {{"[1]"}, "a 1\n", true},
      {{"[1]" + std::string((8 << 20) - 3, ' ')}, "a 1\n", true},
      {{"[1]" + std::string((8 << 20) - 2, ' ')},
       "A command got no reply: The reply is too long\na: its reply can't be read\na 0\n",
       true},
      {{R"({"isemail": "1"})"}, "SERVER_NEW_EMAIL\na 1\n", true},
      {{R"({"isemail": 0, "sslivetime": [], "ssk": {}})"}, "a 1\n", true},
  };
  for (const auto& [reply, heard, goesOn] : CASES) {
    answerWith({reply});
    post("a");
    post("b");
    EXPECT_EQ(exchange(), heard) << reply.body.substr(0, 80);
    EXPECT_EQ(leaves(), goesOn) << reply.body.substr(0, 80);
    // A halted channel would send nothing more, so the next case gets a new one.
    reset();
    enter();
  }
}

TEST_F(JConnectorTest, AHaltedChannelBringsBackTheQuestionThatWasPutAway) {
  answerWith({{R"({"errorNum": 7777})"}});
  post("a");
  exchange();
  bool asked = true;
  // While the question is still open, posting stays silent; once it is gone, each command posted
  // brings it back.
  JConnector::getInstance().playerIsAsked = [&] { return asked; };
  post("b");
  EXPECT_EQ(takeLog(), "");
  asked = false;
  for (const char* name : {"b", "c"}) {
    post(name);
    EXPECT_EQ(takeLog(), "show_reconnect\n你的帐号在别的地方登录了\n") << name;
  }
}

TEST_F(JConnectorTest, AFailedReplyLocksNoCommand) {
  // The first reply breaks off at netac, the second is an error without it. Neither may leave the
  // command locked.
  for (const char* reply : {R"({"netac": )", R"({"errorNum": "9000"})"}) {
    answerWith({{reply}});
    post("a");
    exchange();
    EXPECT_TRUE(post("a")) << reply;
    reset();
    enter();
  }
}

TEST_F(JConnectorTest, ACommandWaitsUntilTheServerReleasesIt) {
  // The first reply has no netac, so a stays locked even after its own reply. The reply to b
  // carries one, whatever its value, and releases a, while b is still refused inside its own
  // handler.
  answerWith({{"{}"}, {R"({"netac": "whatever"})"}});
  EXPECT_TRUE(post("a"));
  EXPECT_FALSE(post("a"));
  post("b", [&](const Reply&) {
    EXPECT_TRUE(post("a"));
    EXPECT_FALSE(post("b"));
  });
  EXPECT_TRUE(leaves());
  EXPECT_FALSE(leaves(3s)) << "two at a time";
  EXPECT_TRUE(tests::until(network, [&] { return !log.empty(); }));
  EXPECT_FALSE(post("a"));
  EXPECT_EQ(takeLog(), "a 1\n");
  EXPECT_EQ(exchange(), "b 1\n");
  EXPECT_EQ(exchange(), "a 1\n");
  EXPECT_FALSE(leaves());

  reset();
  enter();
  // With updatetime at 0 the command is refused outright and nothing leaves.
  keys.updatetime = 0;
  EXPECT_FALSE(post("c"));
  EXPECT_FALSE(leaves());
}

TEST_F(JConnectorTest, ACommandIsAskedWhetherItMayLeaveWhenItsTurnComes) {
  bool may = true;
  // The third argument is asked when the command's turn comes, not when it is posted. It says yes
  // at first, and the reply to a turns it to no.
  const auto postIfItMay = [&] {
    return JConnector::getInstance().postRequest(
        "type=3000&ac=b", [this](const Reply& reply) { note(reply.unsent ? "unsent" : "b"); },
        [&] { return may; });
  };
  post("a", [&](const Reply&) { may = false; });
  EXPECT_TRUE(postIfItMay());
  post("c");
  EXPECT_EQ(exchange(), "a 1\n");
  EXPECT_EQ(exchange(), "unsent\n");
  // An unsent command doesn't use up the pause between two commands, so c needs no further time.
  EXPECT_TRUE(tests::until(network, [&] { return !log.empty(); })) << "the next leaves at once";
  EXPECT_EQ(takeLog(), "c 1\n");
  may = true;
  EXPECT_TRUE(postIfItMay()) << "it was never on its way";
  EXPECT_EQ(exchange(), "b\n");
}

TEST_F(JConnectorTest, AnUrgentCommandLeavesFirstAndIsReleasedByItsOwnReply) {
  // Four replies cover a, u, u and b; their netac lets u be posted a second time.
  answerWith(std::vector<tests::Reply>(4, {R"({"netac": 0})"}));
  const auto postUrgently = [this](const Reply& = {}) {
    EXPECT_TRUE(JConnector::getInstance().postRequest(
        "type=3000&ac=u", [this](const Reply&) { note("u"); }, {}, true));
  };
  // The urgent command is posted while b already waits, and still leaves before it.
  post("a", postUrgently);
  post("b");
  EXPECT_EQ(exchange(), "a 1\n");
  EXPECT_EQ(exchange(), "u\n");
  postUrgently();
  EXPECT_EQ(exchange(), "u\n");
  EXPECT_EQ(exchange(), "b 1\n");
}

TEST_F(JConnectorTest, AHandlerThatThrowsStopsNothing) {
  post("s_name&n=secret", [](const Reply&) { throw std::logic_error("no game"); });
  post("b");
  // The first line is the test's own note, written before the throw. The channel's line names the
  // command without its parameters, which keeps secret out of it.
  EXPECT_EQ(exchange(), "s_name&n=secret 1\ns_name: its reply broke off: no game\n");
  EXPECT_EQ(exchange(), "b 1\n");
}

TEST_F(JConnectorTest, ATimeOutIsToldByTheNewestAlert) {
  answerWith({{.delay = 1h}});
  post("a");
  EXPECT_TRUE(leaves());
  // The command left within the first 600 milliseconds, so 15 more seconds aren't enough for the
  // time-out to be told and one further second is.
  pass(15s);
  EXPECT_EQ(takeLog(), "");
  pass(1s);
  // The channel reports its failure first, then the request shows its own alert, whose text is the
  // one left standing.
  EXPECT_EQ(takeLog(),
            "a: error 9999\nhide_busy\nclosewindow\nshow_reconnect\n网络异常\na 0\n"
            "closewindow\nshow_reconnect\n网络连接超时，请检查网络重新登录\n");
}

TEST_F(JConnectorTest, NothingOfOneEntryReachesTheNext) {
  answerWith({{.body = R"({"ssk": "old"})", .delay = 20ms}, {R"({"ssk": "k2"})"}, {.delay = 1h}});
  post("late");
  // Waits until the server has taken the request, so that its reply is under way when the entry
  // ends.
  EXPECT_TRUE(leaves());
  while (!answered) network.update();
  reset();
  enter();
  // Destroys the former channel while its reply, with the key old, is still to come.
  channels.pop_front();

  // From here on the handler itself goes back to the login and enters again, with the old channel
  // kept to the end of the turn.
  const auto again = [&](const Reply&) {
    reset();
    enter();
    post("next");
  };
  post("a", again);
  post("never sent");
  EXPECT_EQ(exchange(), "a 1\n");
  // The key in the reply to a is kept although the handler left the entry; old hasn't got through.
  EXPECT_EQ(keys.ssk, "k2");
  // Safe to remove now that the handler has returned; inside it, the channel making the call would
  // have been destroyed.
  channels.pop_front();

  reset();
  enter();
  post("slow", again);
  EXPECT_TRUE(leaves());
  pass(16s);
  // The request's own alert is absent here, unlike in the time-out test above, because the handler
  // has already entered anew.
  EXPECT_EQ(takeLog(),
            "slow: error 9999\nhide_busy\nclosewindow\nshow_reconnect\n网络异常\nslow 0\n");
  // Clears the delayed reply, so that next is answered at once.
  answerWith({});
  EXPECT_TRUE(tests::until(network, [&] { return !log.empty(); }));
  EXPECT_EQ(takeLog(), "next 1\n");
}

TEST_F(JConnectorTest, RequestsPastTheQueue) {
  JConnector& channel = JConnector::getInstance();
  const auto hear = [this](const core::Fields& reply) { note(reply.text("v")); };
  // No time is passed here: these requests go out without waiting for a turn in the queue.
  const auto answer = [&](const std::string& reply, auto send) {
    answerWith({{reply}});
    send();
    EXPECT_TRUE(tests::until(network, [&] { return !log.empty(); }));
    return takeLog();
  };
  const auto plain = [&] { channel.request_the(server.address("/x"), "a=b c", hear); };

  EXPECT_EQ(answer(R"({"v": 1})", [&] { channel.postRequest2("type=1&ac=a", hear); }), "1\n");
  // postRequest2() signs its body as queued commands do, whereas request_the() below sends the
  // text exactly as given.
  EXPECT_TRUE(server.requests().back().find("&ssk=k7Gq& _userid=") != std::string::npos);
  EXPECT_EQ(answer(R"({"v": 2})", [&] { channel.getRequest(server.address("/x"), hear); }), "2\n");
  EXPECT_EQ(answer(R"({"v": 3, "ssk": "x"})", plain), "3\n");
  EXPECT_TRUE(server.requests().back().ends_with("\r\n\r\na=b c"));
  // A key in the reply to a plain request doesn't replace the channel's own.
  EXPECT_EQ(keys.ssk, "k7Gq");
  // An error number brings an alert, and the handler still gets the reply's values.
  EXPECT_EQ(answer(R"({"v": 4, "errorNum": 9000})", plain),
            "A request: error 9000\nopenwindow\nalert: 网络异常\n4\n");
  // With an empty reply the handler is called all the same and finds no text under v.
  EXPECT_EQ(answer("", plain), "A request: error 5000\nclosewindow\nshow_reconnect\n网络异常\n\n");
  // Here 9999 shows the text that the queue shows for 7777, not the one for a time-out.
  EXPECT_EQ(answer(R"({"v": 5, "errorNum": 9999})", plain),
            "A request: error 9999\nopenwindow\nalert: 你的帐号在别的地方登录了\n5\n");
}

}  // namespace
}  // namespace net
