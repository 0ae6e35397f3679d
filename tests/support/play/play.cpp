#include "support/play/play.h"

#include "core/entry_events.h"
#include "features/corps/commands.h"
#include "features/residence/commands.h"
#include "platform/log.h"
#include "support/built_art.h"
#include "support/play/running.h"

namespace {

using namespace std::chrono_literals;

constexpr platform::Duration TURN = 100ms, LONG_TURN = 500ms;  // the latter where much time passes
constexpr platform::Duration QUIET = 700ms;   // longer than a command waits for its turn to leave
constexpr platform::Duration PATIENCE = 60s;  // in real time, for a file or a reply

// Sets a channel that logs nobody in by itself.
core::Settings withoutLogin(core::Settings settings) {
  settings.platform = "mi";
  return settings;
}

// "type=3000&ac=s_sign&day=2" becomes "s_sign&day=2".
std::string fromItsName(const std::string& query) {
  const std::size_t name = ("&" + query).find("&ac=");
  return name == query.npos ? query : query.substr(name + 3);
}

// The driven clock stands still meanwhile, so that a slow machine causes no time-out.
void awaitInRealTime(app::Client& client, const std::function<bool()>& happened,
                     bool hearsServer = true) {
  const platform::Duration end = platform::SYSTEM_CLOCK.now() + PATIENCE;
  while (true) {
    client.inbox.deliver();
    if (hearsServer) client.network.update();
    if (happened()) return;
    if (platform::SYSTEM_CLOCK.now() > end) throw std::runtime_error("a file or reply never came");
    client.network.wait(5ms);
  }
}

template <class Value>
std::vector<Value> takeAll(std::multimap<std::string, Value>& map, const std::string& key) {
  std::vector<Value> values;
  for (auto [each, end] = map.equal_range(key); each != end; ++each) values.push_back(each->second);
  map.erase(key);
  return values;
}

}  // namespace

Play::Running::Log::Log() {
  platform::setLogSink([this](std::string_view line) {
    const std::lock_guard lock(guard_);
    lines_.append(line).append("\n");
  });
}

Play::Running::Log::~Log() {
  platform::setLogSink({});
}

std::string Play::Running::Log::take() {
  const std::lock_guard lock(guard_);
  return std::exchange(lines_, "");
}

Play::Running::Running(ScreenSize screen)
    : client({.settings = {},
              .storage = storage.path,
              .script = {},
              .width = screen.width,
              .height = screen.height,
              .headless = true},
             withoutLogin(server.settings()), clock) {
  client.views = [this] { return game.views(); };
  tests::bringBuiltArt(resources::ResLib::getInstance());
  core::PublicData::getInstance().upateIP = server.settings().login + "login/notice.php";
  server.tell("seed 1");
  core::ViewControl& bus = core::ViewControl::getInstance();
  listening.push_back(bus.addEventListener(
      core::TOP_TIP_ALERT, [this](const core::Toast& toast) { toasts += toast.info_msg + "|"; }));
  listening.push_back(bus.addEventListener(residence::LOBBY_OPENED,
                                           [this](const auto& hall) { corps = hall.cid; }));
  listening.push_back(bus.addEventListener(::corps::ON_SET_NEW_CID_DATA,
                                           [this](const std::string& cid) { corps = cid; }));
}

// Commands leave one at a time, so an order for "the next command" meets the one that is leaving.
void Play::Running::watchCommands() {
  net::JConnector& channel = net::JConnector::getInstance();
  listening.push_back(channel.leaving.subscribe([this](const std::string& query) {
    const std::string command = fromItsName(query);
    commands += command + " ";
    awaited = command.substr(0, command.find('&'));
    for (const std::string& line : takeAll(ordersAt, awaited)) server.tell(line);
  }));
  listening.push_back(channel.answered.subscribe([this](const net::Reply& reply) {
    lastReplies.insert_or_assign(awaited, reply);
    quiet = 0ms;
    for (const auto& action : takeAll(afterReplies, awaited)) action();
  }));
}

Play::Play(ScreenSize screen) : running_(std::make_unique<Running>(screen)) {
  bool loaded = false;
  const auto waiting = running_->game.loaded.subscribe([&] { loaded = true; });
  until([&] { return loaded; });
  logged();  // drops the start-up's line, which says that this channel has no SDK
}

Play::~Play() = default;

app::Client& Play::client() {
  return running_->client;
}

model::MyGameData& Play::me() {
  return model::JData::getInstance().getMe();
}

void Play::enter(const Arrival& arrival) {
  for (const std::string& line : arrival.orders) order(line);
  running_->corps.clear();
  core::snsdata::getInstance().InitInfo(core::Fields(running_->server.login(arrival.player)));
  step(TURN);  // at the moment 0 the session counts as not begun
  running_->game.initGameFrames();
  running_->watchCommands();
  // The home page asks for the report of his absence, and then the idle fight goes on. If it is not
  // to, the question is put in the page's place, and nothing follows.
  if (!arrival.idleFight) answerNext("s_war_guaji", R"({"ret":1})");
  const auto comingHome =
      core::ViewControl::getInstance().addEventListener(core::OPEN_MAINWINDOW, [&](const auto&) {
        if (!arrival.idleFight && !std::exchange(info().lixianFist, true))
          net::JConnector::getInstance().postRequest("type=3000&ac=s_war_guaji&t=1", [](auto&) {});
      });
  until([this] { return shows("mainwin") || shows("qvfirstname"); });
  if (shows("qvfirstname")) {
    pass(2s);
    tap("qvfirstname", "btn_EnterGame");
    until([this] { return shows("mainwin"); });
    if (!arrival.firstGuide) tap("bar", "btFight");
  }
  settle();
  running_->ordersAt.erase("s_war_guaji");  // a new role has no absence
  goHome();
  toasts();
  commands();
}

void Play::enterAgain(const Arrival& arrival) {
  core::send(core::GAME_OTHER_START);
  pass(1s);
  enter(arrival);
}

void Play::open(const std::string& name, std::any data) {
  if (running_->game.windows.dialogs.contains(name))
    core::openWindow(name, std::move(data));
  else
    core::openPage(name, std::move(data));
  settle();
}

// A turn as `app::Client::turn` takes it, but without its picture. A command that leaves in it is
// answered in it.
void Play::step(platform::Duration time) {
  Running& run = *running_;
  run.clock.advance(time);
  run.quiet += time;
  run.aheadOfServer += time;
  if (const auto whole = std::chrono::floor<std::chrono::seconds>(run.aheadOfServer); whole > 0s) {
    order("later " + std::to_string(whole.count()));
    run.aheadOfServer -= whole;
  }
  run.client.timers.update();
  run.client.toolkit.motion.advance(time);

  const auto answered = [] { return !net::JConnector::getInstance().busy(); };
  if (!answered())
    for (const auto& action : takeAll(run.beforeReplies, run.awaited)) action();
  if (run.delay > 0ms && !answered())
    run.delay -= time;
  else
    awaitInRealTime(run.client, answered);
  letFilesCome();
  run.client.toolkit.emptyBin();
}

// Files come in the order in which they were asked for.
void Play::letFilesCome() {
  bool read = false;
  const auto last =
      client().files.read(platform::Folder::Storage, "none", [&](auto) { read = true; });
  awaitInRealTime(
      client(), [&] { return read; }, running_->delay <= 0ms);
}

void Play::settle() {
  const platform::Duration end = running_->clock.now() + 1min;
  for (running_->quiet = 0ms; running_->quiet < QUIET; step(TURN))
    if (running_->clock.now() > end)
      throw std::runtime_error("commands leave without end: " + running_->awaited);
}

void Play::pass(platform::Duration time) {
  const platform::Duration longest = time > 10s ? LONG_TURN : TURN;
  for (; time > 0ms; time -= longest) step(std::min(time, longest));
}

// It may wait for what no turn waits for, such as a line of the push socket: so each turn takes a
// little real time.
void Play::until(const std::function<bool()>& happened, platform::Duration atMost) {
  const platform::Duration start = running_->clock.now();
  while (!happened()) {
    const platform::Duration waited = running_->clock.now() - start;
    if (waited > atMost) throw std::runtime_error("what was awaited didn't happen");
    client().network.wait(1ms);
    step(waited > 10s ? LONG_TURN : TURN);
  }
}

void Play::sleep(platform::Duration time) {
  client().setForeground(false);
  running_->clock.setWall(running_->clock.wall() + time);
  order("later " + std::to_string(std::chrono::floor<std::chrono::seconds>(time).count()));
  client().setForeground(true);
}

void Play::order(const std::string& line) {
  running_->server.tell(line);
}

void Play::orderAt(const std::string& command, const std::string& line) {
  running_->ordersAt.emplace(command, line);
}

void Play::answerNext(const std::string& command, const std::string& json) {
  platform::Json reply = platform::Json::parse(json);
  reply["netac"] = command;  // without it the client wouldn't send this command again
  orderAt(command, "answer " + platform::writeJson(reply));
}

void Play::delayReply(platform::Duration time) {
  running_->delay = time;
}

void Play::beforeReplyTo(const std::string& command, std::function<void()> action) {
  running_->beforeReplies.emplace(command, std::move(action));
}

void Play::afterReplyTo(const std::string& command, std::function<void()> action) {
  running_->afterReplies.emplace(command, std::move(action));
}

const net::Reply& Play::lastReply(const std::string& command) const {
  const auto found = running_->lastReplies.find(command);
  if (found == running_->lastReplies.end()) throw std::runtime_error(command + " was never sent");
  return found->second;
}

core::Fields Play::serverRecord() {
  return ask("getGameData");
}

core::Fields Play::ask(const std::string& command) {
  const std::string query = "type=3000&ac=" + command;
  const auto record = std::make_shared<std::optional<net::Reply>>();
  if (!net::JConnector::getInstance().postRequest(
          query, [record](const net::Reply& reply) { *record = reply; }))
    throw std::runtime_error("no command leaves any more");
  until([&] { return record->has_value(); });
  const std::string own = fromItsName(query) + " ";
  running_->commands.erase(running_->commands.rfind(own), own.size());
  return **record;
}

const std::string& Play::corps() const {
  return running_->corps;
}

std::string Play::toasts() {
  return std::exchange(running_->toasts, "");
}

std::string Play::commands() {
  return std::exchange(running_->commands, "");
}

std::string Play::logged() {
  return running_->log.take();
}
