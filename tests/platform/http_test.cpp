/*
 * Checks the client's HTTP calls against small servers that run in this process, and checks the
 * sleep of the loop that drives them. A call reports through handlers while the test pumps the
 * network, and the fixture writes each event into one text, so that order, number and content can
 * be compared at once. Name look-ups pass through a getaddrinfo defined here, which can hang on
 * demand. The later tests cancel calls from within handlers and destroy networks with calls still
 * open.
 */
#include <atomic>
#include <cstring>
#include <dlfcn.h>
#include <gtest/gtest.h>
#include <netdb.h>
#include <openssl/ssl.h>
#include <thread>
#include <unistd.h>

#include "platform/network.h"
#include "support/environment.h"
#include "support/server.h"
#include "support/turns.h"

namespace {

using namespace std::chrono_literals;

// Atomic because the look-up threads read it while the test sets and clears it.
std::atomic<bool> namesHang = false;

}  // namespace

// The system's name look-up, which curl runs in a thread. Ours can hang, as it does for a phone
// that has lost its network.
extern "C" int getaddrinfo(const char* name, const char* service, const addrinfo* hints,
                           addrinfo** found) {
  if (name && !std::strcmp(name, "hangs.test")) {
    // The flag is read again every 10 ms, so clearing it frees the thread soon. Without that it
    // ends after 500 rounds, about five seconds, which is far beyond what the tests allow a caller
    // to wait.
    for (int i = 0; namesHang && i < 500; ++i) std::this_thread::sleep_for(10ms);
    return EAI_AGAIN;
  }
  // This definition hides the system's own, so RTLD_NEXT asks for the next one in the search
  // order. Calling getaddrinfo by name here would only come back to this function.
  static const auto real =
      reinterpret_cast<decltype(&getaddrinfo)>(::dlsym(RTLD_NEXT, "getaddrinfo"));
  return real(name, service, hints, found);
}

namespace platform {
namespace {

using namespace std::string_literals;
using tests::HttpServer;
using tests::Reply;

struct HttpTest : testing::Test {
  // Servers on this machine are reached without the system's proxy.
  const EnvironmentValue proxy{"http_proxy", "http://127.0.0.1:9"};
  // Exempt from the proxy, since a request handed to the proxy would never need this name looked
  // up here.
  const EnvironmentValue direct{"no_proxy", "hangs.test"};
  SystemClock clock;
  Network network;
  std::string heard;  // a line for each event

  HttpEvents listen() {
    return {.status = [this](int status) { heard += "status " + std::to_string(status) + "\n"; },
            .done = [this](int, std::string reply) { heard += "done " + reply + "\n"; },
            .failed = [this](const std::string& reason) { heard += "failed " + reason + "\n"; }};
  }
  // Both searches give npos until one of the words appears, so the positions differ as soon as the
  // call has ended. In "status 200\ndone fine\n" they are 11 and npos.
  bool ended() const { return heard.find("done ") != heard.find("failed "); }

  std::string outcome(HttpRequest request) {
    heard.clear();
    // The call has to be held while the network is pumped. The text was cleared before, so it
    // holds this request's events alone.
    const HttpCall call = network.http(std::move(request), listen());
    EXPECT_TRUE(tests::until(network, [&] { return ended(); }));
    return heard;
  }
};

TEST_F(HttpTest, SendsTheAddressAndTheBodyAsTheyStand) {
  HttpServer server([](const std::string&) { return Reply{"fine"}; });
  const std::string host = "Host: " + server.address("").substr(7) + "\r\n";
  // Only the blank changes, to %20. The doubled slashes, the "/../", the escaped slash, the bare
  // Chinese letters and the empty parameters must reach the server as they are.
  const std::string path = "/login//io.php?a=/../b c&d=%2F刘備&&e=";
  const std::string sent = "/login//io.php?a=/../b%20c&d=%2F刘備&&e=";

  EXPECT_EQ(outcome({.address = server.address(path)}), "status 200\ndone fine\n");
  EXPECT_EQ(server.requests().at(0), "GET " + sent + " HTTP/1.1\r\n" + host +
                                         "Accept: */*\r\nAccept-Encoding: gzip\r\n\r\n");

  // The bodies hold a zero byte and signs that form encoding would change, then nothing at all,
  // which must still be a POST of length 0, then three million bytes. For a body that large curl
  // by itself adds an Expect header, which the exact comparison rules out.
  for (const std::string& body :
       {"ac=s_gang_sign& _userid=\0\xff+%"s, ""s, std::string(3000000, '&')}) {
    outcome({.address = server.address("/./x/../y"), .post = body});
    // EXPECT_EQ would print the whole body on failure, so the texts are compared first and only
    // the start is shown.
    EXPECT_TRUE(server.requests().back() ==
                "POST /./x/../y HTTP/1.1\r\n" + host +
                    "Accept: */*\r\nAccept-Encoding: gzip\r\n"
                    "Content-Type: application/x-www-form-urlencoded\r\nContent-Length: " +
                    std::to_string(body.size()) + "\r\n\r\n" + body)
        << server.requests().back().substr(0, 1000);
  }
}

TEST_F(HttpTest, TellsTheStatusAndTheProgressBeforeTheReplyIsThere) {
  tests::TcpServer server([](tests::Peer& peer) {
    // Half of the promised 1000 bytes come and then nothing for a minute, so whatever is heard was
    // told before the reply was complete.
    peer.write("HTTP/1.1 404 Not Found\r\nContent-Length: 1000\r\n\r\n" + std::string(500, 'x'));
    peer.pause(1min);
  });
  HttpEvents events = listen();
  events.progress = [&](std::int64_t received, std::int64_t total) {
    heard += std::to_string(received) + " of " + std::to_string(total);
  };
  const HttpCall call =
      network.http({.address = "http://127.0.0.1:" + std::to_string(server.port())}, events);
  EXPECT_TRUE(tests::until(network, [&] { return heard.find("500") != std::string::npos; }));
  EXPECT_EQ(heard, "status 404\n500 of 1000");
}

TEST_F(HttpTest, EndsOnceWhateverTheServerDoes) {
  HttpServer server([](const std::string& request) {
    // Each path gets its own kind of answer; any other, such as "/broken", is cut off after 500 of
    // its 1000 bytes.
    if (request.starts_with("GET /moved"))
      return Reply{.status = 302, .headers = "Location: /\r\n"};
    if (request.starts_with("GET /packed")) {
      return Reply{
          .body =
              "\x1f\x8b\x08\0\0\0\0\0\x02\x03\x4b\x4c\x1c\x05\xa3\x60\x14\x0c\x77\0\0\x03\xda"
              "\x38\x9a\xe8\x03\0\0"s,
          .headers = "Content-Encoding: gzip\r\n"};
    }
    if (request.starts_with("GET /slow")) return Reply{.body = "late", .delay = 1min};
    return Reply{.body = std::string(1000, 'x'), .breakAfter = 500};
  });
  const std::string thousand(1000, 'a');
  // The outcome is compared as a beginning, so "failed " leaves the wording of the reason open.
  // The two "/packed" cases show that the limit counts unpacked bytes: the reply unpacks to 1000
  // letters, which pass at 1000 and fail at 999.
  const struct {
    HttpRequest request;
    std::string outcome;
  } cases[] = {
      {{.address = server.address("/moved")}, "status 302\ndone \n"},
      {{.address = server.address("/packed"), .sizeLimit = 1000},
       "status 200\ndone " + thousand + "\n"},
      {{.address = server.address("/packed"), .sizeLimit = 999},
       "status 200\nfailed The reply is too long\n"},
      {{.address = server.address("/broken")}, "status 200\nfailed "},
      {{.address = server.address("/slow"), .timeLimit = 100ms}, "failed "},
      {{.address = "http://127.0.0.1:1/"}, "failed "},
      {{.address = "file:///etc/passwd"}, "failed "},
      {{.address = server.address("/\r\nX: y")}, "failed "},
      {{.address = ""}, "failed "},
  };
  for (const auto& [request, expected] : cases) {
    const Duration start = clock.now();
    EXPECT_EQ(outcome(request).substr(0, expected.size()), expected) << request.address;
    EXPECT_FALSE(heard.ends_with("failed \n")) << "it doesn't say why";
    EXPECT_LT(clock.now() - start, 2s) << request.address;
    // One more round of the network must add nothing: a call that has ended stays silent.
    const std::string all = heard;
    network.wait(5ms);
    network.update();
    EXPECT_EQ(heard, all);
  }
  // The five are "/moved", "/packed" twice, "/broken" and "/slow". Following the redirect would
  // make a sixth.
  EXPECT_EQ(server.requests().size(), 5u) << "neither redirects nor bad addresses reach a server";
}

TEST_F(HttpTest, NeverSendsABodyTwiceByItself) {
  std::atomic<int> requests = 0;
  tests::TcpServer server([&](tests::Peer& peer) {
    // The first request is answered. The second is read and counted, but the loop then ends
    // without a reply, as if the connection broke after the purchase arrived. curl may repeat a
    // request by itself when a reused connection dies; a repeat here would raise the count to 3
    // and be answered.
    while (!peer.read().empty() && ++requests != 2)
      peer.write("HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n");
  });
  const HttpRequest purchase{.address = "http://127.0.0.1:" + std::to_string(server.port()),
                             .post = "buy"};
  EXPECT_EQ(outcome(purchase), "status 200\ndone \n");
  EXPECT_TRUE(outcome(purchase).starts_with("failed ")) << heard;
  EXPECT_EQ(requests, 2);
}

TEST_F(HttpTest, RefusesAServerThatCannotShowWhoItIs) {
  tests::TcpServer server([](tests::Peer& peer) {
    const std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> key(EVP_EC_gen("P-256"),
                                                                  &EVP_PKEY_free);
    const std::unique_ptr<X509, decltype(&X509_free)> certificate(X509_new(), &X509_free);
    // Valid from an hour ago to an hour ahead and named after the address, but its issuer is
    // itself and it is signed with its own key, so no authority vouches for it.
    X509_gmtime_adj(X509_getm_notBefore(certificate.get()), -3600);
    X509_gmtime_adj(X509_getm_notAfter(certificate.get()), 3600);
    X509_set_pubkey(certificate.get(), key.get());
    X509_NAME* const name = X509_get_subject_name(certificate.get());
    X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC,
                               reinterpret_cast<const unsigned char*>("127.0.0.1"), -1, -1, 0);
    X509_set_issuer_name(certificate.get(), name);
    X509_sign(certificate.get(), key.get(), EVP_sha256());
    const std::unique_ptr<SSL_CTX, decltype(&SSL_CTX_free)> context(
        SSL_CTX_new(TLS_server_method()), &SSL_CTX_free);
    SSL_CTX_use_certificate(context.get(), certificate.get());
    SSL_CTX_use_PrivateKey(context.get(), key.get());
    const std::unique_ptr<SSL, decltype(&SSL_free)> secured(SSL_new(context.get()), &SSL_free);
    SSL_set_fd(secured.get(), peer.socket());
    // A client that refuses the certificate breaks off here. One that accepted it would get a
    // complete reply below, and the test would hear "done" instead of "failed".
    if (SSL_accept(secured.get()) != 1) return;
    char request[1000];
    SSL_read(secured.get(), request, sizeof request);
    constexpr std::string_view REPLY = "HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n";
    SSL_write(secured.get(), REPLY.data(), static_cast<int>(REPLY.size()));
  });
  outcome({.address = "https://127.0.0.1:" + std::to_string(server.port())});
  EXPECT_TRUE(heard.starts_with("failed ")) << heard;
}

TEST_F(HttpTest, AHandlerMayCancelItsOwnCallAndOthersAndStartNewOnes) {
  HttpServer server([](const std::string&) { return Reply{"fine"}; });
  struct Window {
    HttpCall first, second, third;
  };
  // On the heap, so that a handler can destroy all the calls at once, including the one it is
  // running for.
  auto window = std::make_unique<Window>();
  HttpEvents events = listen();
  // Either of the first two calls may answer first. The handler stops both, one by end() and one
  // by assigning over it, so it runs once and no "done" from them is heard.
  events.status = [&](int) {
    window->second.end();
    window->first = network.http({.address = server.address("/again")},
                                 {.done = [&](int, std::string) { window.reset(); }});
    // Reached after the handler's own call may have been replaced, so the handler must stay alive
    // until it returns.
    heard += "cancelled\n";
  };
  window->first = network.http({.address = server.address()}, events);
  window->second = network.http({.address = server.address()}, events);
  // A call without any handlers is allowed, and may still be open when the window goes.
  window->third = network.http({.address = server.address()}, {});
  EXPECT_TRUE(tests::until(network, [&] { return !window; }));
  EXPECT_EQ(heard, "cancelled\n");
}

TEST_F(HttpTest, ManyCallsRunAtOnce) {
  std::atomic<int> waiting = 0;
  HttpServer server([&](const std::string&) {
    // No request is answered until ten are waiting together, so calls made one after another would
    // never finish.
    for (++waiting; waiting < 10;) std::this_thread::sleep_for(1ms);
    return Reply{"together"};
  });
  std::vector<HttpCall> calls;
  int done = 0;
  for (int i = 0; i < 10; ++i)
    calls.push_back(
        network.http({.address = server.address()}, {.done = [&](int, std::string) { ++done; }}));
  EXPECT_TRUE(tests::until(network, [&] { return done == 10; }));
  // If some calls never arrived, the others still loop in the server; this lets them go so that it
  // can shut down.
  waiting = 10;
}

TEST_F(HttpTest, NothingWaitsForANameLookUpThatHangs) {
  namesHang = true;
  const HttpRequest request{.address = "http://hangs.test/", .timeLimit = 50ms};
  const Duration start = clock.now();
  EXPECT_TRUE(outcome(request).starts_with("failed ")) << heard;
  // curl counts whole milliseconds, and may round the last one up.
  EXPECT_GT(clock.now() - start, request.timeLimit - 1ms) << "it wasn't the look-up that hung";
  {
    // The calls are destroyed before their network, in reverse order of declaration, and none of
    // the three may wait for the hanging look-up.
    Network leaving;
    const HttpCall cancelled = leaving.http(request, listen());
    const HttpCall outlives = leaving.http(request, listen());
    leaving.update();
  }
  // Declared outside the block, so this call outlives its network, and ending it afterwards must
  // still be harmless.
  HttpCall late;
  {
    Network leaving;
    late = leaving.http(request, listen());
    leaving.update();
  }
  late.end();
  EXPECT_LT(clock.now() - start, 1s);
  // Lets the look-ups that still hang finish. No ASSERT stands before this, so it is reached even
  // after a failed expectation.
  namesHang = false;
}

TEST_F(HttpTest, SleepsUntilSomethingHappens) {
  const auto waited = [&](Duration atMost, std::span<const int> descriptors = {}) {
    const Duration start = clock.now();
    network.wait(atMost, descriptors);
    return clock.now() - start;
  };
  EXPECT_GE(waited(20ms), 20ms);
  // A wake that comes before the wait must be remembered, or a signal sent between two turns would
  // be slept through.
  network.wake();
  EXPECT_LT(waited(10s), 5s) << "woken before it slept";
  std::thread other([&] {
    std::this_thread::sleep_for(20ms);
    network.wake();
  });
  EXPECT_LT(waited(10s), 5s);
  other.join();

  int ends[2];
  ASSERT_EQ(::pipe(ends), 0);
  // An empty pipe doesn't end the wait; the byte written next makes it readable and does.
  EXPECT_GE(waited(20ms, {{ends[0]}}), 20ms);
  ASSERT_EQ(::write(ends[1], "x", 1), 1);
  EXPECT_LT(waited(10s, {{ends[0]}}), 5s);
  ::close(ends[0]);
  ::close(ends[1]);
}

}  // namespace
}  // namespace platform
