/*
 * Answers the client's HTTP requests. answer() sorts them by address: game commands go to
 * command(), login requests to `login_`, and orders to tell(). Letting a player in creates a
 * session with two keys; command() checks the signature against them, runs the command on the
 * world and moves the rolling key on. A staged mischief is taken up on the way and bends one
 * reply. Requests arrive on the HTTP server's threads, so the handlers hold `guard_` while they
 * use the world, the sessions or the mischief.
 */
#include "practice_server/server.h"

#include <cstdlib>
#include <ctime>
#include <random>
#include <sstream>
#include <stdexcept>
#include <utility>

#include "platform/digest.h"
#include "platform/log.h"
#include "support/folders.h"

namespace practice {
namespace {

int portOf(const std::string& address) {
  const char* port = address.c_str() + address.rfind(':') + 1;
  return std::isdigit(*port) ? std::atoi(port) : 80;
}

std::string newKey() {
  std::random_device chance;
  return platform::md5(std::to_string(chance()) + std::to_string(chance()));
}

}  // namespace

core::Settings Server::anywhere() {
  core::Settings settings;
  settings.login = "http://127.0.0.1:0/";
  return settings;
}

Server::Server(core::Settings settings, std::int64_t start)
    : Server(std::move(settings), World(tests::practiceFolder(), start)) {}

// Members are built in the order of their declaration, and `http_` comes last because a request
// may arrive as soon as it exists.
Server::Server(core::Settings settings, const World& world)
    : settings_(std::move(settings)),
      world_(world),
      ahead_(world.start - std::time(nullptr)),
      messages_(settings_, world_),
      http_([this](const std::string& request) { return answer(request); },
            portOf(settings_.login)) {
  // Holds back commands and logins that arrive while the settings still name the port asked for,
  // not the one obtained.
  const std::lock_guard lock(guard_);
  // Skips the two slashes of the scheme to find where the path begins. An address without a path
  // gets "/".
  const std::size_t path = settings_.login.find('/', settings_.login.find("//") + 2);
  settings_.login =
      http_.address(path < settings_.login.size() ? settings_.login.substr(path) : "/");
  settings_.message_port = messages_.port();
}

Server Server::onAMorning() {
  constexpr std::int64_t MORNING = 1'798'318'800;              // 27 December 2026
  static const World world(tests::practiceFolder(), MORNING);  // quicker to copy than to make
  // Built in the return statement, because a Server holds a mutex and can be neither copied nor
  // moved.
  return Server(anywhere(), world);
}

// Whoever works on a command or login holds the lock, so getting it means that work has ended.
void Server::waitWhileBusy() {
  const std::lock_guard lock(guard_);
}

// The clock starts at the world's start and then runs at the real pace; `ahead_` may be negative.
std::int64_t Server::now() const {
  return std::time(nullptr) + ahead_;
}

Json Server::login(const std::string& name) {
  const std::lock_guard lock(guard_);
  return admit(world_.player(name));
}

std::vector<std::string> Server::complaints() {
  const std::lock_guard lock(guard_);
  return world_.complaints;
}

// Call it with `guard_` held; it must not lock again, as the mutex is not recursive.
Json Server::admit(Player& player) {
  const Keys keys{.session = newKey(), .rolling = newKey()};
  const std::string id = player.role["sid"];
  // Replaces the keys of an earlier session, whose signatures fail from then on. The player is
  // kept by pointer, so he must stay where he is in memory.
  sessions_[id] = {&player, keys};
  return {{"gamepath", settings_.login},
          {"sid", id},
          {"lid", id},
          {"sskey", keys.session},
          {"ssk", keys.rolling},
          {"resserv", "./resource/"},
          {"noticepath", settings_.login + "notice.html"},
          {"lang", "cn"},
          {"stime", now()},
          {"headurl", player.role["headurl"]},
          {"username", player.role["username"]},
          {"level", player.role["level"]}};
}

tests::Reply Server::answer(const std::string& request) {
  // Takes what stands between the first two spaces: "POST /game.php?sid=5 HTTP/1.1" gives
  // "/game.php?sid=5".
  const std::size_t begin = request.find(' ') + 1;
  const std::string address = request.substr(begin, request.find(' ', begin) - begin);
  const std::size_t path = std::min(address.find('?'), address.size());
  const std::string body = request.substr(request.find("\r\n\r\n") + 4);
  const Values query = readForm(address.substr(std::min(path + 1, address.size())));
  // Comes before any lock is taken, because command() takes it itself.
  if (address.substr(0, path).ends_with("/game.php")) return command(query, body);
  const bool isGet = request.starts_with("GET");
  const Values values = isGet ? query : readForm(body);
  if (const std::string kind = Login::kindOf(address.substr(0, path), values); !kind.empty()) {
    const std::lock_guard lock(guard_);
    Mischief mischief = mischiefAt(kind);
    // With a staged text the login is not carried out at all.
    mischief.reply.body = mischief.text ? *mischief.text : login_.answer(kind, values, isGet);
    return mischief.reply;
  }
  if (address != "/practice") return {.status = 404};
  try {
    tell(body);
    return {.body = "ok\n"};
  } catch (const std::invalid_argument& fault) {
    return {.body = fault.what(), .status = 400};
  }
}

// Hands the mischief over and clears it, so it strikes once. An empty kind stands for game
// commands. The caller holds `guard_`.
Server::Mischief Server::mischiefAt(const std::string& kind) {
  return mischief_.at == kind ? std::exchange(mischief_, {}) : Mischief{};
}

tests::Reply Server::command(const Values& address, const std::string& body) {
  const std::lock_guard lock(guard_);
  const Mischief mischief = mischiefAt("");
  tests::Reply reply = mischief.reply;
  if (mischief.text) reply.body = *mischief.text;
  // Returns before the command is run, so neither the world nor the rolling key changes.
  if (mischief.text || reply.status != 200) return reply;

  const Values values = readForm(body);
  const std::string name = valueOf(values, "ac");
  const auto session = sessions_.find(valueOf(address, "sid"));
  const std::optional<Refusal> refusal =
      session == sessions_.end() ? Refusal{OTHER_SESSION, "nobody has come in with this sid"}
                                 : checkSignature(settings_, session->second.keys, address, body);
  Json json;
  if (refusal) {
    platform::log("practice server: refuses ", name, ": ", refusal->reason);
    json = {{"errorNum", refusal->errorNum}, {"reason", refusal->reason}};
  } else if (!mischief.error.empty()) {
    // The command is not carried out, but the reply still brings a new key, unlike a refusal.
    json = {{"errorNum", mischief.error}};
  } else {
    try {
      // The qualified name is needed: a plain `answer` would be the member function.
      json = practice::answer({world_, *session->second.player, values, now()});
    } catch (const std::exception& fault) {
      platform::log("practice server: ", name, " fails: ", fault.what());
      // No new key is sent, so the next command is still checked against the old one.
      return {.status = 500};
    }
  }
  json["netac"] = name;
  json["sslivetime"] = now();
  if (!refusal) json["ssk"] = newKey();
  // Removal comes before addition, so a member named in both ends up in the reply.
  json.erase(mischief.without);
  json.update(mischief.with);
  // Written before the key moves on, since its length decides whether the client gets it whole:
  // 300 bytes broken off after 50 leave the old key in force.
  reply.body = platform::writeJson(json);
  // The next command must carry the new key, unless this reply lacks it or is cut short.
  if (json.contains("ssk") && reply.body.size() <= reply.breakAfter)
    session->second.keys.rolling = json["ssk"];
  return reply;
}

}  // namespace practice
