/*
 * Checks HTTP requests against a small server on this machine. The handler and the fixture's
 * alerts write into one log, so the tests see both what was heard and in which order. Network
 * traffic runs in real time through until(), while time-outs follow the clock that pass() moves
 * on, so a minute costs no waiting.
 */
#include "net/http_request.h"

#include "net/form.h"
#include "net/net_fixture.h"

namespace net {
namespace {

using namespace std::chrono_literals;
using tests::HttpServer;

struct HTTPRequestTest : NetFixture {
  const HTTPRequest::Callback hear = [this](const std::string& reply) { note(reply); };
  // A time-out tells the handler first and then brings up the reconnect window with its text.
  const std::string timeOut =
      "{\"errorType\":\"timeOut\",\"errorNum\":\"9999\"}\nclosewindow\nshow_reconnect\n"
      "网络连接超时，请检查网络重新登录\n";
};

TEST_F(HTTPRequestTest, AddressesAreCompleted) {
  // A question mark is added unless the address already ends in one or in an ampersand, so that a
  // query can be appended directly.
  const std::pair<std::string, std::string> CASES[] = {{"http://a/game.php?", "http://a/game.php?"},
                                                       {"http://a/game.php", "http://a/game.php?"},
                                                       {"http://a/?x=1&", "http://a/?x=1&"},
                                                       {"?x", "?x?"},
                                                       {"", "?"}};
  for (const auto& [given, kept] : CASES) {
    http.setHttpUrl(given);
    EXPECT_EQ(http.httpUrl(), kept);
  }

  // The reply is the start of the request itself, which shows the method and path that arrived.
  HttpServer server([](const std::string& request) { return tests::Reply{request.substr(0, 12)}; });
  http.setHttpUrl(server.address("/game"));
  const auto first = http.postRequest("sid=1", formBody({{"n", "刘 &"}, {"b", ""}}), hear);
  ASSERT_TRUE(tests::until(network, [&] { return first->answered(); }));
  const auto second = http.getRequest(server.address("/own"), hear);
  ASSERT_TRUE(tests::until(network, [&] { return second->answered(); }));
  EXPECT_EQ(log, "POST /game?s\nGET /own HTT\n");
  // Form values are encoded byte by byte from UTF-8, and an empty value keeps its equals sign.
  EXPECT_TRUE(server.requests().at(0).ends_with("\r\n\r\nn=%E5%88%98%20%26&b="));
}

TEST_F(HTTPRequestTest, EveryFailureIsOneAnswer) {
  HttpServer server([](const std::string& request) {
    if (request.starts_with("GET /missing"))
      return tests::Reply{.body = "no such page", .status = 404};
    return tests::Reply{.body = "{\"half\": 1}", .breakAfter = 5};
  });
  http.setHttpUrl("http://127.0.0.1:1/");
  const auto answer = [&](const std::string& url) {
    const auto request = http.getRequest(url, hear);
    EXPECT_TRUE(tests::until(network, [&] { return request->answered(); }));
    // Further turns and a long wait give a second answer or a late time-out the chance to show up
    // in the log.
    for (int i = 0; i < 3; ++i) {
      network.wait(20ms);
      network.update();
    }
    pass(62s);
    return takeLog();
  };
  // Broken requests name the base address set above, not the address they were sent to.
  const std::string broken = "{\"errorType\":\"IOError\",\"errorNum\":\"http://127.0.0.1:1/?\"}\n";
  EXPECT_EQ(answer(server.address("/missing")),
            "{\"errorType\":\"httpStatus\",\"errorNum\":404}\n");
  EXPECT_EQ(answer(server.address("/half")), broken);
  EXPECT_EQ(answer("nobody listens there"), broken);
}

TEST_F(HTTPRequestTest, ATimeOutComesWithTheNextSweepAfterIt) {
  HttpServer server([](const std::string&) { return tests::Reply{.delay = 1h}; });
  // Half a second shifts the request off the sweep: due at 15.5 s, it is still silent then and is
  // told at 16 s.
  pass(500ms);
  auto request = http.getRequest(server.address(), hear, {.timeOut = 15s});
  pass(15s);
  EXPECT_EQ(takeLog(), "");
  pass(500ms);
  EXPECT_EQ(takeLog(), timeOut);

  request = http.getRequest(server.address(), hear, {.timeOut = 2s, .reload = true});
  ASSERT_TRUE(tests::until(network, [&] { return server.requests().size() == 1; }));
  // With reload the first time-out sends the request again without telling anyone; the second one
  // is reported.
  pass(3s);
  EXPECT_EQ(takeLog(), "");
  EXPECT_TRUE(tests::until(network, [&] { return server.requests().size() == 2; }));
  pass(3s);
  EXPECT_EQ(takeLog(), timeOut);

  // Who drops a request hears nothing; who does so on hearing of the time-out gets no alert either.
  request = http.getRequest(server.address(), hear);
  request.reset();
  // The handler destroys the very request that is calling it, which must be harmless.
  request = http.getRequest(server.address(), [&](const std::string&) { request.reset(); });
  pass(62s);
  EXPECT_EQ(takeLog(), "");
}

}  // namespace
}  // namespace net
