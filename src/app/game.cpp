#include "app/game.h"

#include <algorithm>

#include "channel/channels.h"
#include "core/convert.h"
#include "core/documents.h"
#include "core/entry_events.h"
#include "core/language.h"
#include "frame/layers.h"
#include "frame/main_activity_frame.h"
#include "frame/top_alert_frame.h"
#include "frame/window_frame.h"
#include "model/shared_tables.h"
#include "model/war_skills.h"
#include "platform/browser.h"
#include "platform/log.h"
#include "platform/xml.h"

namespace app {
namespace {

int osIndexOf(const std::string& system) {
  constexpr std::string_view NAMES[] = {"Windows", "Mac", "Linux", "iP"};
  const auto* name = std::find_if(std::begin(NAMES), std::end(NAMES), [&](std::string_view each) {
    return system.find(each) != std::string::npos;
  });
  return static_cast<int>(name - std::begin(NAMES));
}

platform::XmlDocument builtIn(std::string_view name) {
  std::string fault = "it is missing";
  const auto text = core::builtInDocument(name);
  auto document = text ? platform::XmlDocument::parse(*text, fault) : std::nullopt;
  if (!document) throw std::runtime_error("damaged build: " + std::string(name) + ": " + fault);
  return *std::move(document);
}

double seconds(platform::Duration time) {
  return std::chrono::duration<double>(time).count();
}

}  // namespace

Game::Game(Client& client)
    : client_(client),
      settings_(client.settings),
      storage_(client.clock, client.files,
               [this] {
                 return session_.entered() ? std::optional(session_.getMe().info.sid)
                                           : std::nullopt;
               }),
      sound_(client.audio, storage_),
      http_(client.network, client.timers, client.clock),
      art_(client.files, client.network),
      session_(client.clock, client.timers, client.network),
      sdk_(client.timers, client.settings.channel_user),
      platform_(client.settings, sdk_),
      root_(client.stage.add<display::Container>()),
      layers_(root_.add<display::Container>()),
      surround_(client.stage.add<Surround>(client.files, client.fit, client.window.width(),
                                           client.window.height(),
                                           settings_.Loginplatform != "sfonline")) {
  const ScreenFit& fit = client.fit;
  fullScreenWidth = client.window.width();
  fullScreenHeight = client.window.height();
  offsetScale = fit.scale;
  offsetScaleX = fullScreenWidth / static_cast<double>(DESIGN_WIDTH);
  offsetScaleY = fullScreenHeight / static_cast<double>(DESIGN_HEIGHT);
  screenWidth = static_cast<int>(fit.game.width);
  screenHeight = static_cast<int>(fit.game.height);
  staticHeight = fit.designHeight;
  viewport_.emplace();
  layers_.moveTo(fit.game.x, fit.game.y);
  layers_.setClip(display::Rect{0, 0, fit.game.width, fit.game.height});
#ifdef MORVANE_LAYOUTS
  // A test on a driven clock would look for changes thousands of times a second.
  if (&client.clock == &platform::SYSTEM_CLOCK) layouts_.watch(MORVANE_LAYOUTS, client.timers);
#endif
  const std::string& system = client.settings.os;
  osIndex = osIndexOf(system.empty() ? platform::operatingSystem() : system);
  if (!client.settings.application_id.empty()) applicationId = client.settings.application_id;
  settings_.packName = settings_.SFIOSAPPID = applicationId;
  if (!client.settings.version.empty()) descriptorVersion = client.settings.version;
  for (const channel::Edition& edition : channel::EDITIONS)
    if (edition.application == applicationId && client.settings.edition.empty())
      settings_.sifuform = edition.code;

  model::registerSharedTables(tables_);
  art_.tacticIcon = [this](int place) {
    if (!session_.entered()) return std::string();
    const auto& tactics = model::WarSkillLibQV::getInstance();
    const auto own = tactics.getById(core::toReal(tactics.getPlayerSkillList1().at(place - 1)));
    return own ? own->icon : "";
  };
  renewEntry();

  listening_.push_back(client.foregroundChanged.subscribe(
      [this](bool foreground) { foreground ? activate() : deactivate(); }));
  listening_.push_back(client.backPressed.subscribe([this] {
    if (!settings_.isopenNoticeWin) platform_.back();
  }));
  listening_.push_back(
      events_.addEventListener(core::EXIT_APPLICATION, [&client] { client.quit(); }));
  listening_.push_back(events_.addEventListener(core::OPEN_IN_BROWSER, platform::openInBrowser));

  sound_.playerOneMusic(core::SoundControl::SOUND_LOADING);
  sound_.restoreSettings();
  core::Language::init(builtIn("Game_langxml").root());
  keys_.RES_PATH = builtIn("Game_initxml").root().first(settings_.local_lang + "_respath")->text();
  loadLoginArt([this] { loadGameRes(); });
}

// The windows are freed first, while the records and services that they use still exist.
Game::~Game() {
  loginFrame_.removeFromParent();
  layers_.clear();
  client_.toolkit.emptyBin();
}

// If the art can't be read, the login screen is plain, but works.
void Game::loadLoginArt(std::function<void()> done) {
  const std::string& key = settings_.game_load_ui;
  artLoading_ =
      art_.loadRes(key, art_.getCurResPath(key + std::string(resources::ResLib::textureSuffix())),
                   art_.getCurResPath(key + ".xml"), std::move(done));
}

void Game::loadGameRes() {
  hearEvents();
  loginFrame_.setRootGame(*this);
  root_.put(loginFrame_);
  platformReady_ = events_.addEventListener(core::PLATFORM_INIT_SUCCESS, [this] {
    platformReady_.end();
    loadIni();
  });
  platform_.start();
}

// Subscribes before the login frame does, so as to hear these events first; but no earlier, since
// they all need a login screen to return to.
void Game::hearEvents() {
  const auto start = [this] { loginFrame_.showStartBtn(); };
  const auto channelLogsIn = [] { core::send(core::RESET_WAR_PROCESS); };
  const auto logInAgain = [this] { core::send(core::CHANNEL_LOGIN, platform_.puclic_token); };
  auto listen = [&]<class... Data>(const core::ViewEvent<Data...>& event, auto handler) {
    listening_.push_back(events_.addEventListener(event, std::move(handler)));
  };
  listen(core::GAME_RESET_START, [=, this](core::NextLogin next) {
    if (next == core::NextLogin::ByChannel)
      returnToLogin(channelLogsIn);
    else
      returnToLogin(start);
  });
  listen(core::GAME_OTHER_START, [=, this] { returnToLogin(start); });
  listen(core::GAME_OTHER_START_EX, [=, this] { returnToLogin(logInAgain); });
  // The channel may be quicker than the way back, and no login screen hears it yet.
  listen(core::CHANNEL_LOGIN, [this](const std::string& token) {
    if (!ending_ || loginFrame_.stage()) return;
    ending_ = [token] { core::send(core::CHANNEL_LOGIN, token); };
  });
  listen(core::REMOVE_DEFAULT_PNG, [this] {
    surround_.removeSplash();
    core::send(core::SHOW_LOGIN);
  });
}

void Game::loadIni() {
  session_.is_start_game_loading = true;
  loginFrame_.showwin("none");
  loginFrame_.showProgress();
  const platform::XmlDocument start = builtIn("Game_initxml");
  for (const platform::XmlElement& entry :
       start.root().all(settings_.local_lang + "_reslist/gameres")) {
    const auto attribute = [&](const char* name) {
      return std::string(entry.attribute(name).value_or(""));
    };
    packs_.push_back({attribute("url"), attribute("key"), attribute("xml"), attribute("version"),
                      attribute("type")});
  }
  remote_.setItemLib();
  tables_.read();
  fetchTable();
}

// Fetches the server's tables one after the other. Nothing reads their contents yet.
void Game::fetchTable() {
  const std::vector<model::INI::Entry> tables = remote_.getResXmlUrl();
  if (tablesLoaded_ == tables.size()) return loadPacks();
  loginFrame_.progressValue(tablesLoaded_, tables.size() + packs_.size());
  const std::string& url = tables[tablesLoaded_++].at("url");
  tableLoading_ = http_.getRequest(keys_.RES_SERVER + url + "?v=" + keys_.VERSION,
                                   [this](const std::string&) { fetchTable(); });
}

void Game::loadPacks() {
  art_.init(
      std::move(packs_),
      [this](int loaded, int total) {
        loginFrame_.progressValue(tablesLoaded_ + loaded, tablesLoaded_ + total);
      },
      [this] { initFrames(); });
}

void Game::initFrames() {
  settings_.loading_complete = true;
  loaded();
  if (loginFrame_.stage()) loginFrame_.showLogin();  // a listener may have entered the game
}

std::vector<View> Game::views() const {
  std::vector<View> views;
  for (const auto& [name, panel] : loginFrame_.views()) views.push_back({"panel", name, panel});
  if (layers_.children().empty()) return views;
  for (const auto& [name, window] : frame::WindowFrame::getInstance().windows())
    views.push_back({"window", name, window});
  const auto& pages = frame::MainActivityFrame::getInstance();
  for (const std::string& name : pages.winLis())
    if (ui::Window* page = pages.page(name)) views.push_back({"page", name, page});
  views.push_back({"layer", "bar", &frame::GameBottom::getInstance()});
  return views;
}

void Game::showWithoutRole(const std::string& page) {
  if (!windows.pages.contains(page)) return platform::log("this build has no ", page);
  session_.initGameData();
  channel_->clearNet();  // no command may leave any more
  session_.is_start_game_loading = false;
  addLayers();
  removeLoginFrame();
  core::openPage(page);
  frame::TopAlertFrame::getInstance().startTime();
}

// A second tap is ignored while the game data is on its way: dropping that request would lose the
// new session key in its reply. A later tap begins the entry anew, since the first page may have
// failed to open. So does a tap after another login, because the awaited data is another role's.
void Game::initGameFrames() {
  const std::string login = keys_.SID + " " + keys_.SSKEY;
  if (std::exchange(login_, login) == login && channel_->busy()) return;
  core::send(core::SHOW_BUSY);
  viewport_->setTouchable(false);
  layers_.clear();
  renewEntry();
  status_.emplace().setTouchable(false);
  entering_.push_back(events_.addEventListener(core::ADD_OTHER_FRAME, [this] { addOtherFrame(); }));
  entering_.push_back(
      events_.addEventListener(core::REMOVE_LOGIN_FRAME, [this] { removeLoginFrame(); }));
  centres_->gameData.getGameData();
}

void Game::addOtherFrame() {
  entering_.front().end();
  portraits_.emplace(client_.clock, client_.timers, client_.files,
                     [this] { return session_.getMe().info.sid; });
  addLayers();
}

void Game::addLayers() {
  layers_.add<frame::Layers>(windows);
  viewport_->setTouchable(true);
  if (status_) status_->setTouchable(true);
}

void Game::removeLoginFrame() {
  entering_.clear();
  core::send(core::HIDE_BUSY);
  loginFrame_.removeFromParent();
  art_.DisposetextTrue(settings_.game_load_ui);
}

// The caller may be the handler of a reply or of a window. So the windows and records are freed
// from the inbox, when no such handler is running.
void Game::returnToLogin(std::function<void()> ending) {
  const bool underWay = ending_ != nullptr;
  ending_ = std::move(ending);
  if (underWay) return;
  entering_.clear();  // a first page that is ready only now would take the login screen's art away
  core::send(core::SHOW_BUSY);
  loadLoginArt([this] {
    client_.inbox.post([this] {
      const auto last = std::exchange(ending_, nullptr);
      allFree();
      loginFrame_.setRootGame(*this);
      root_.put(loginFrame_);
      loginFrame_.showwin("none");
      core::send(core::HIDE_BUSY);
      last();
    });
  });
}

// The windows are freed first, the bin included: they read the records while they close, and some
// of them would react to the events that follow.
void Game::allFree() {
  layers_.clear();
  client_.toolkit.emptyBin();
  settings_.stop_war = false;  // it may have been set while the game was in the background
  settings_.game_is_reload = true;
  sound_.AllmusicSwitch(false);
  tables_.readAgain();
  renewEntry();
}

// No record, connection or reply of one entry into the game reaches the next.
void Game::renewEntry() {
  sound_.isEnterGame = false;
  entering_.clear();
  status_.reset();
  session_.clearData();
  portraits_.reset();
  if (channel_) {
    channel_->clearNet();
    net::JConnector::destroyInstance();
    centres_->retire();
    client_.inbox.post([old = std::shared_ptr(std::move(channel_)),
                        centres = std::shared_ptr(std::move(centres_))] {});
  }
  channel_ =
      std::make_unique<net::JConnector>(http_, client_.timers, client_.clock, client_.settings);
  centres_ = std::make_unique<actions::Centres>(
      std::bind_front(&net::JConnector::postRequest, channel_.get()));
  channel_->playerIsAsked = [] {
    return frame::WindowFrame::exists() && frame::WindowFrame::getInstance().asksToReconnect();
  };
}

void Game::activate() {
  platform_.resume();
  session_.LoadingStart();
  if (!sound_.isEnterGame) return;
  sound_.restoreSettings();
  const double left = session_.timeAdd;
  // The device's calendar may have been set back meanwhile.
  session_.timeAdd = left == 0 ? 1 : std::max(0.0, seconds(client_.clock.wall()) - left);
  session_.ServerTimeUpdate();
}

void Game::deactivate() {
  platform_.pause();
  session_.LoadingStop();
  if (!sound_.isEnterGame) return;
  sound_.AllmusicSwitch(false);
  session_.timeAdd = seconds(client_.clock.wall());
  session_.ServerTimeStop();
}

}  // namespace app
