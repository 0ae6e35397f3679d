/*
 * Queues commands for the game server, signs them and sends them one by one, each under the key
 * that the reply before it left behind. A timer tick takes the next command, request() signs and
 * posts it, and receive() stores the new key and time, releases the oldest query, calls the
 * handler and clears busy_. sendbuff_ holds what still waits, and sendacbuff_ also what has left
 * but isn't released. An error stops the timer and fills halted_, until resetNet() starts the
 * timer again.
 */
#include "net/jconnector.h"

#include <algorithm>
#include <utility>

#include "core/events.h"
#include "core/game.h"
#include "core/language.h"
#include "core/snsdata.h"
#include "net/command_watch.h"
#include "platform/digest.h"
#include "platform/log.h"

namespace net {
namespace {

// Queued commands leave only on these ticks, at most one on each.
constexpr platform::Duration SEND_INTERVAL = std::chrono::milliseconds{600};
constexpr platform::Duration TIME_OUT_AT_ONCE = std::chrono::seconds{8};

// The command's name, for the log. Its values are left out, because they may be private.
std::string_view nameOf(std::string_view query) {
  // Without "&ac=", find gives npos, and adding 1 wraps it to 0, so the whole query is tested and
  // fails. In "type=3000&ac=s_sign" the blank-free name starts at 10, and "s_sign" is returned.
  const std::size_t name = query.starts_with("ac=") ? 0 : query.find("&ac=") + 1;
  const std::string_view rest = query.substr(name);
  return rest.starts_with("ac=") ? rest.substr(3, rest.find('&') - 3) : "A request";
}

// Parses a reply, and logs its error number: the player sees the same alert for most errors.
Reply read(std::string_view query, const std::string& text, std::string url) {
  // Empty text or a web page becomes error 5000. The substitute starts with a brace, so this calls
  // itself only once.
  if (!text.starts_with('{') && !text.starts_with('['))
    return read(query, R"({"errorType":"server","errorNum":"5000"})", std::move(url));
  auto json = parseReply(text);
  if (!json) platform::log(nameOf(query), ": its reply can't be read");
  Reply reply(json ? std::move(*json) : platform::Json::object());
  // A refusal by "ret" still counts as a result; only an error number or unreadable text gives 0.
  reply.result = json && !reply.has("errorNum");
  reply.url = std::move(url);
  if (reply.has("errorNum")) platform::log(nameOf(query), ": error ", reply.text("errorNum"));
  return reply;
}

// Stops a handler's exception here, or else receive() would never reach the line that clears
// busy_, and the queue would stand still.
void call(std::string_view query, const ReplyHandler& handler, const Reply& reply) {
  try {
    handler(reply);
  } catch (const std::exception& fault) {
    platform::log(nameOf(query), ": its reply broke off: ", fault.what());
  }
}

}  // namespace

JConnector::JConnector(HTTPRequest& http, platform::Timers& timers, const platform::Clock& clock,
                       const core::Settings& settings)
    : Single("实例化单例类出错-JConnector"),
      http_(http),
      clock_(clock),
      settings_(settings),
      nettimer_(timers, SEND_INTERVAL, [this] { onNetTimer(); }) {
  resetNet();
  told_ = core::ViewControl::getInstance().addEventListener(
      core::SHOW_RECONNECT, [this](const std::string& text) {
        if (halted_) halted_ = text;  // keeps the latest text, such as a time-out's
      });
}

bool JConnector::postRequest(const std::string& query, ReplyHandler handler,
                             std::function<bool()> mayLeave, bool urgent) {
  // request() sets updatetime, so a command sent by postRequest2, which skips this test, can open
  // the way for the queue.
  if (!(core::snsdata::getInstance().updatetime > 0)) return false;
  // The command is queued all the same. The text goes out as a copy, because the constructor's
  // listener assigns to halted_ during the event.
  if (halted_ && !(playerIsAsked && playerIsAsked()))
    core::send(core::SHOW_RECONNECT, std::string(*halted_));
  const auto waits = [&](const Command& command) { return command.url == query; };
  if (std::any_of(sendbuff_.begin(), sendbuff_.end(), waits)) return false;
  if (std::find(sendacbuff_.begin(), sendacbuff_.end(), query) != sendacbuff_.end()) return false;
  // The server releases the oldest query, so both lists have the same order.
  const auto place = urgent ? sendbuff_.begin() : sendbuff_.end();
  // An urgent query goes behind those already sent: with A sent and B and C waiting, D gives A, D,
  // B, C. This comes before the insertion into sendbuff_, which would invalidate `place`.
  sendacbuff_.insert(
      place == sendbuff_.end() ? sendacbuff_.end() : std::ranges::find(sendacbuff_, place->url),
      query);
  sendbuff_.insert(place, {query, std::move(handler), std::move(mayLeave)});
  return true;
}

// Bypasses the duplicate test, busy_ and a halt, but is signed like the others, and its reply
// renews the same keys.
void JConnector::postRequest2(const std::string& query, ReplyHandler handler) {
  request({query, std::move(handler)}, TIME_OUT_AT_ONCE);
}

void JConnector::onNetTimer() {
  // Goes round again only after a command that may not leave; busy_ is tested anew because that
  // command's handler may have sent something.
  while (!busy_ && !sendbuff_.empty()) {
    Command command = std::move(sendbuff_.front());
    sendbuff_.pop_front();
    if (!command.mayLeave || command.mayLeave()) return request(std::move(command), TIME_OUT);
    // Comes before the handler, so that it can post the same query again.
    std::erase(sendacbuff_, command.url);
    Reply reply;
    reply.unsent = true;
    call(command.url, command.handlerFun, reply);
  }
}

// The servers expect the blank before "_userid" and the spelling "severid".
void JConnector::request(Command command, platform::Duration timeOut) {
  core::snsdata& keys = core::snsdata::getInstance();
  busy_ = true;
  leaving(command.url);
  keys.updatetime = std::chrono::duration<double, std::milli>(clock_.now()).count();
  const std::string lv = std::to_string(std::uint64_t{keys.ServerTime} + 15);
  const std::string query = command.url + "&ssk=" + keys.ssk;
  // The body carries a digest of the query, salt and key. `pid` then covers the time and the
  // finished body, so the body can't be changed after it.
  const std::string body = query + "& _userid=" + platform::md5(query + settings_.salt + keys.ssk);
  const std::string pid = platform::md5(settings_.constant + lv + body);
  const std::string url = "sid=" + keys.SID + "&lid=" + keys.LID + "&sn=" + keys.SSKEY +
                          "&lv=" + lv + "&pid=" + pid +
                          "&severid=" + core::Game::getInstance().serverid;
  keep(http_.postRequest(url, body,
                         [this, url, command = std::move(command)](const std::string& text) {
                           receive(command, read(command.url, text, url));
                         },
                         {.timeOut = timeOut}));
}

// An error number in the reply is only logged: it neither halts the queue nor releases a query.
void JConnector::getRequest(const std::string& url,
                            std::function<void(const core::Fields&)> handler) {
  keep(http_.getRequest(url, [url, handler = std::move(handler)](const std::string& text) {
    call(url, handler, read(url, text, url));
  }));
}

// Deals with error numbers itself instead of through receive(), and calls the handler in every
// case, after any alert.
void JConnector::request_the(const std::string& url, std::string value, ReplyHandler handler,
                             platform::Duration timeOut) {
  const auto receive = [this, url, handler = std::move(handler)](const std::string& text) {
    const Reply reply = read(url, text, url);
    const std::string errorNum = reply.text("errorNum");
    const auto alert = [](const char* id) {
      core::send(core::OPEN_WINDOW, {"alert", core::Alert{core::Language::L[id]}});
    };
    if (errorNum == "9999") {
      nettimer_.stop();
      halted_ = core::Language::L["text_relogin"];
      alert("text_relogin");
    } else if (errorNum == "9000") {
      // This error leaves the timer running, so queued commands go on.
      alert("text_neterror");
      busy_ = false;
    } else if (reply.has("errorNum")) {
      askToReconnect("text_neterror");
    }
    call(url, handler, reply);
  };
  keep(http_.postRequest(url, std::move(value), receive, {.timeOut = timeOut}));
}

// Holds the handle, since dropping it would cancel the request. Answered ones are removed first,
// so the list doesn't grow with every command.
void JConnector::keep(HTTPRequest::RequestHandle request) {
  std::erase_if(requests_, [](const auto& earlier) { return earlier->answered(); });
  requests_.push_back(std::move(request));
}

void JConnector::clearNet() {
  CommandWatch::forgetAll();
  nettimer_.stop();
  sendbuff_.clear();
  sendacbuff_.clear();
  requests_.clear();
  halted_.reset();
  // The cancelled request will bring no reply to clear this.
  busy_ = false;
}

// Both lists are kept, so commands that waited during an error leave now.
void JConnector::resetNet() {
  halted_.reset();
  nettimer_.stop();
  nettimer_.start();
}

// The handler may end this entry into the game; this channel then still lives to the end of the
// turn.
void JConnector::receive(const Command& command, Reply reply) {
  core::snsdata& keys = core::snsdata::getInstance();
  if (reply.has("sslivetime")) keys.ServerTime = core::toUnsigned(reply.json("sslivetime"));
  // "netac" releases the oldest query, whichever command it names. A failed reply does too, or else
  // its command could never be sent again.
  if ((reply.has("netac") || !reply.result) && !sendacbuff_.empty()) sendacbuff_.pop_front();
  if (reply.text("isemail") == "1") core::send(core::SERVER_NEW_EMAIL);
  // Stored before the handler runs, because a command it sends by postRequest2 is signed with this
  // key.
  if (reply.has("ssk")) keys.ssk = reply.text("ssk");
  // Halts before the handler runs, so a command that it queues stays until resetNet().
  if (reply.has("errorNum")) refuse(reply.text("errorNum"));
  call(command.url, command.handlerFun, reply);
  busy_ = false;
  answered(reply);
}

// "9000" closes the window without halting the queue. The 5000 that read() makes up gets the
// general network text.
void JConnector::refuse(const std::string& errorNum) {
  if (errorNum == "9000") return core::send(core::CLOSE_WINDOW, std::nullopt);
  core::send(core::HIDE_BUSY);
  askToReconnect(errorNum == "7777"    ? "text_relogin"
                 : errorNum == "4444"  ? "text_net_t_ren"
                 : errorNum == "44441" ? "text_server_weihu"
                                       : "text_neterror");
}

void JConnector::askToReconnect(std::string_view text) {
  nettimer_.stop();
  // Must be filled before SHOW_RECONNECT, as the listener keeps texts only while there is one.
  halted_ = core::Language::L[text];
  core::send(core::CLOSE_WINDOW, std::nullopt);
  core::send(core::SHOW_RECONNECT, core::Language::L[text]);
}

}  // namespace net
