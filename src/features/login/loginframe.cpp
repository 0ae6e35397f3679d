/*
 * Builds the screen that precedes the game and leads the player from loading through login and
 * announcement to the server list. `showLogin` ends the loading and calls `start`, which leaves
 * the login to the channel or opens the login panel; events from the channel and the panels then
 * drive the later steps through `showwin` and `showGonggao`. The child pointers are valid between
 * `onAdded` and `onRemoved`, and `loading_` also serves as the sign that loading is still going
 * on.
 */
#include "features/login/loginframe.h"

#include <algorithm>

#include "channel/platform_center.h"
#include "core/entry_events.h"
#include "core/game.h"
#include "core/language.h"
#include "core/public_data.h"
#include "features/login/announcement.h"
#include "frame/window_data.h"
#include "model/jdata.h"
#include "ui/game_area.h"
#include "ui/layouts.h"

namespace login {
namespace {

constexpr const char* ANNOUNCEMENT = "qvgonggaowin";
constexpr double START_ABOVE_BOTTOM = 400;  // where the button's middle lies
constexpr double BAR_ABOVE_BOTTOM = 300;
constexpr double BAR_LENGTH = 930;

display::Texture picture(std::string_view name) {
  return ui::picture(core::PublicData::getInstance().game_load_ui, name);
}

// The device's screen, as seen from the corner of the game's area.
display::Rect screen() {
  const core::Game& game = core::Game::getInstance();
  const double scale = game.offsetScale;
  // With a screenWidth of 1080, a fullScreenWidth of 1200 and a scale of 2, x is (1080 - 1200) / 2
  // / 2 = -30 and the width is 600: the screen starts 30 points left of the game's area.
  return {(game.screenWidth - game.fullScreenWidth) / 2.0 / scale,
          (game.screenHeight - game.fullScreenHeight) / 2.0 / scale, game.fullScreenWidth / scale,
          game.fullScreenHeight / scale};
}

bool hasOwnAccounts() {
  const std::string& platform = core::PublicData::getInstance().Loginplatform;
  return platform == "me" || platform == "dovi";
}

}  // namespace

void Loginframe::setRootGame(Root& game) {
  game_ = &game;
  core::PublicData::getInstance().PlatformUrlConfig();
}

void Loginframe::onAdded() {
  const core::Game& game = core::Game::getInstance();
  setScale(game.offsetScale);
  // Cancels the offset of `screen()`: with x = -30 and a scale of 2 the frame moves to 60, so a
  // child at -30 lands on the parent's left edge.
  moveTo(-screen().x * game.offsetScale, -screen().y * game.offsetScale);
  spreadPicture(add<display::Image>(picture("Alogin_bg1")));

  // The distance is converted into the frame's own points. With equal scales and an area 1920
  // high, the middle is 1520, the button's top 1424 and the text's top 1470.
  const double middle =
      ui::gameArea().height - START_ABOVE_BOTTOM * game.offsetScaleY / game.offsetScale;
  start_ = &add<ui::BrelNewButton>("start_btn", "", nullptr,
                                   core::PublicData::getInstance().game_load_ui);
  start_->setName("start_btn");
  start_->resize(523, 192);  // also where its picture is missing
  start_->moveTo((ui::gameArea().width - 523) / 2, middle - 192 / 2.0);
  start_->setVisible(false);
  start_->triggered.listen([this] { start(); });

  waiting_ = &add<ui::BrelNewText>(ui::gameArea().width, 100, 0xFFEEC9, 0x1A0D08, 46,
                                   core::Language::getstr("login_entering"));
  waiting_->setName("waiting_text");
  waiting_->setY(middle - 50);
  waiting_->setVisible(false);

  core::send(core::REMOVE_DEFAULT_PNG);
  // Subscribes last, because the handlers use `start_` and `waiting_`.
  listen();
}

// During the login the game's dialog layer is missing or hidden, so this frame shows the alerts and
// the busy cover in its place.
void Loginframe::listen() {
  const auto hear = [this]<class... Data>(const core::ViewEvent<Data...>& event, auto handler) {
    // The frame holds the subscriptions, and `onRemoved` ends them by clearing the list.
    listening_.push_back(core::ViewControl::getInstance().addEventListener(event, handler));
  };
  hear(core::CHANNEL_LOGIN, [this](const std::string& token) {
    core::PublicData::getInstance().platform_token = token;
    showLoading();
    showGonggao();
  });
  hear(core::GAME_OTHER_START, [this] {
    // "none" hides the start button too, so the button has to be shown after it.
    showwin("none");
    showStartBtn();
  });
  // `OlderStart` ignores attempts while `entered` is set, so a failed login clears it to allow
  // another.
  hear(core::PLATFORM_LOGIN_FAILE, [this] { entered = false; });
  hear(core::EXIT_GAME, [this] { askToLeave(); });
  hear(core::SHOW_RECONNECT, [this](const std::string& text) {
    hideLoadingFrame();
    close("char");  // the listed roles' session keys may have expired
    alert({text, [] { core::send(core::EXIT_APPLICATION); }});
    // An alert leaves the waiting text in place, so it is this call that removes it.
    showStartBtn();
  });
  hear(core::OPEN_WINDOW, [this](const core::WindowRequest& request) {
    if (request.windowName != "alert") return;
    const auto told = frame::dataOf<core::Alert>(request);
    alert({told.text(), told.fun});
  });
  hear(core::SHOW_BUSY, [this] { showLoadingFrame(); });
  hear(core::HIDE_BUSY, [this] { hideLoadingFrame(); });
  hear(ui::LAYOUT_CHANGED, [this](const std::string& layout) { rebuild(layout); });
}

void Loginframe::onRemoved() {
  // The handlers go first, since they rely on the children freed below. `fill_` and
  // `loadingLabel_` keep their old values, which is why they may be used only after a check of
  // `loading_`.
  listening_.clear();
  announcement_.end();
  panels_.clear();
  busy_ = {};
  clear();
  start_ = nullptr;
  waiting_ = loading_ = nullptr;
}

void Loginframe::spread(DisplayObject& cover) {
  const display::Rect all = screen();
  cover.resize(all.width, all.height);
  cover.moveTo(all.x, all.y);
}

// Scales the picture to fill the game's width and the screen's height, cropping what is left over.
void Loginframe::spreadPicture(display::Image& picture) {
  const display::Rect size = picture.extent(), all = screen();
  // The larger factor wins, so no gap remains. A picture of 1000 by 1000 on an area 1080 wide and
  // a screen 2400 high gets max(1.08, 2.4) = 2.4, and reaches 660 points past either side of the
  // area.
  picture.setScale(std::max(ui::gameArea().width / size.width, all.height / size.height));
  picture.moveTo((ui::gameArea().width - picture.width()) / 2,
                 (ui::gameArea().height - picture.height()) / 2);
}

void Loginframe::showLoading() {
  start_->setVisible(false);
}

// The button stays hidden while the game is loading; `showLogin` calls this again afterwards.
void Loginframe::showStartBtn() {
  start_->setVisible(!loading_);
  waiting_->setVisible(false);
}

void Loginframe::showWaiting() {
  showLoading();
  waiting_->setVisible(true);
}

void Loginframe::leadOn() {
  const auto shows = [](const auto& each) { return each.second && each.second->visible(); };
  // `stage()` is tested first because `waiting_` is null while the frame is off the stage.
  if (stage() && !waiting_->visible() && std::ranges::none_of(panels_, shows)) showStartBtn();
}

void Loginframe::showProgress() {
  // A second call keeps the bar and its progress.
  if (loading_) return;
  loading_ = &add<display::Container>();
  loading_->add<display::Image>(picture("laoding_image_bg")).resize(1008, 92);
  fill_ = &loading_->add<display::Image>(picture("loading_progress1"));
  fill_->setName("progress");
  fill_->moveTo(38, 20);
  fill_->resize(BAR_LENGTH, 50);
  fill_->setShown(0, 1);
  loadingLabel_ = &loading_->add<ui::BrelNewText>(1008, 100, display::WHITE, ui::NO_OUTLINE, 40,
                                                  "资源加载中...");
  loadingLabel_->setName("loading_text");
  loadingLabel_->setY(92);
  // The background's lower edge lies 300 points above the bottom of the area, and the label starts
  // right beneath it.
  loading_->moveTo((ui::gameArea().width - 1008) / 2,
                   ui::gameArea().height - BAR_ABOVE_BOTTOM - 92);
}

// The first packs count double: they are the largest, and a bar that moves at once reassures.
void Loginframe::progressValue(std::size_t current, std::size_t total) {
  if (!loading_) return;
  const double at = static_cast<double>(current), all = static_cast<double>(total);
  // For a total of 4 on a first load, the counts 0, 1, 2 and 3 give 0, 2/5, 4/5 and 1. On a reload
  // they give 0, 1/3, 2/3 and 1, and a total of 0 or 1 fills the bar at once instead of dividing
  // by zero. A count of 4 would exceed 1 in both cases and is capped below.
  const double part = !core::PublicData::getInstance().game_is_reload
                          ? (at <= 1 ? 2 * at : at + 2) / (all + 1)
                      : all <= 1 ? 1
                                 : at / (all - 1);
  fill_->setShown(std::min(1.0, part), 1);
}

void Loginframe::loadingLabel(const std::string& text) {
  if (loading_) loadingLabel_->setText(text);
}

void Loginframe::showLogin() {
  if (loading_) loading_->removeFromParent();
  // Must be null before `showStartBtn`, which keeps the button hidden while a bar exists.
  loading_ = nullptr;
  start();
  // Comes after `start`, which may have hidden the button. Without accounts of the game's own, the
  // button is the player's way to try the channel's login again.
  if (!hasOwnAccounts()) showStartBtn();
}

void Loginframe::start() {
  entered = false;
  if (channel::PlatformCenter::getInstance().logIn()) return;
  showLoading();
  showwin("login");
}

void Loginframe::showwin(std::string_view name, std::any data) {
  if (!stage()) return;
  // Stored so that `rebuild` can open a panel again with the same data; `open` receives a copy.
  data_ = std::move(data);
  if (name != "alert") waiting_->setVisible(false);
  if (name == "none") {
    for (const char* each : {"login", "server", "reg", "char"}) close(each);
    return showLoading();
  }
  // Here the login panel is not made for a platform without own accounts, but one that already
  // exists is opened.
  if (name == "login" && !panel(name) && !hasOwnAccounts())
    return alert({core::Language::getstr("text_neterror")});
  if (name == "server") showLoading();
  // The old alert is dropped so that the new one is added on top of the other panels.
  if (name == "alert") close(name);

  if (!panel(name)) {
    std::unique_ptr<Panel> made = Panels::make(name);
    // A name without a row in `Panels` is ignored.
    if (!made) return;
    // An alert that is up stays in sight.
    const ui::Window* above = panel("alert");
    panels_[std::string(name)] =
        display::Watch<ui::Window>(add(std::move(made), above ? indexOf(*above) : TOP));
  }
  // Runs for a reused panel as well as a new one, so panels reset their state in `open`.
  static_cast<Panel*>(panel(name))->open(std::any(data_));
}

void Loginframe::showGonggao() {
  close(ANNOUNCEMENT);
  auto& window = add<QVGonggaoWindow>();
  panels_[ANNOUNCEMENT] = display::Watch<ui::Window>(window);
  waiting_->setVisible(false);
  spread(*window.ui("cover"));
  window.windowName = ANNOUNCEMENT;
  window.setDataEx();
  window.setData("login");
  // Held apart from `listening_` because it lasts for one announcement: the handler ends it, so a
  // later hide event doesn't open the servers again.
  announcement_ = core::ViewControl::getInstance().addEventListener(LOGING_GONGGAO_HIDE, [this] {
    announcement_.end();
    showwin("server");
  });
  model::JData& session = model::JData::getInstance();
  // From here on `currentAtlas` returns the game's atlas instead of the login's.
  session.is_start_game_loading = session.is_start_game_loading_change = false;
}

// Only a visible announcement leads on to the servers. A confirmed one still exists, hidden, when
// the player may already be past the server list.
void Loginframe::askToLeave() {
  if (panel(ANNOUNCEMENT) && panel(ANNOUNCEMENT)->visible()) {
    close(ANNOUNCEMENT);
    announcement_.end();
    showwin("server");
  }
  // Comes after the server list so that the question lies above it. Staying needs no action, but
  // the empty function is still passed, because a cancel handler is what gives the alert its
  // cancel button.
  alert(exitQuestion([] {}));
}

// A hidden indicator is made anew, because its pictures may not have been loaded when it was made.
void Loginframe::showLoadingFrame() {
  if (!stage()) return;
  if (!busy_ || !busy_->visible()) {
    if (busy_) busy_->dispose();
    busy_ = display::Watch(add<frame::BusyIndicator>());
    // Undoes the frame's own scale for the indicator.
    busy_->setScale(1 / scaleX());
  }
  put(*busy_);
  busy_->startShow();
}

void Loginframe::hideLoadingFrame() {
  if (busy_) busy_->endShow();
}

// Returns null both for an unknown name and for a window that has since been destroyed.
ui::Window* Loginframe::panel(std::string_view name) const {
  const auto found = panels_.find(name);
  return found == panels_.end() ? nullptr : found->second.get();
}

void Loginframe::close(std::string_view name) {
  if (ui::Window* window = panel(name)) window->dispose();
  // Looked up separately so that the entry goes even if its window no longer exists.
  if (const auto found = panels_.find(name); found != panels_.end()) panels_.erase(found);
}

void Loginframe::rebuild(const std::string& layout) {
  // Iterates over a copy, since closing and reopening change `panels_`.
  const auto before = panels_;
  for (const auto& [name, window] : before) {
    if (!window || !window->visible() || !window->uses(layout)) continue;
    close(name);
    // The announcement is made by `showGonggao` and not from a row in `Panels`, so `showwin` can't
    // bring it back.
    name == ANNOUNCEMENT ? showGonggao() : showwin(name, std::any(data_));
  }
}

std::vector<std::pair<std::string, display::DisplayObject*>> Loginframe::views() const {
  std::vector<std::pair<std::string, DisplayObject*>> all;
  if (start_) all.emplace_back("start", start_);
  for (const auto& [name, window] : panels_)
    if (window) all.emplace_back(name, window.get());
  return all;
}

}  // namespace login
