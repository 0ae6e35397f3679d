#include "frame/main_activity_frame.h"

#include "core/language.h"
#include "core/memory.h"
#include "core/war_events.h"
#include "frame/loading_time_frame.h"
#include "model/jdata.h"
#include "net/jconnector.h"
#include "platform/log.h"
#include "ui/layouts.h"

namespace frame {
namespace {

constexpr const char* HOME = "mainwin";
constexpr const char* BATTLE = "qvwarwindow";

void markActivity() {
  model::JData::getInstance().updateTimer();
}

}  // namespace

MainActivityFrame::MainActivityFrame(const WindowTable& table)
    : waiting_(every(net::JConnector::TIME_OUT, [this] { giveUp(); })) {
  waiting_.stop();
  for (const auto& [key, row] : table.pages) {
    const std::string& name = key;
    Slot& slot = slots_.try_emplace(name, row, *this).first->second;
    // A page may say again and again that it is ready, also while the next one is being opened.
    slot.made = [this, name](ui::Window& window) {
      auto& page = static_cast<ui::GameNewWindow&>(window);
      page.loadui_complete_fun = [this, name] {
        if (isLast(name)) closeOtherWin();
      };
      page.loadui_failed_fun = [this, name] {
        if (isLast(name) && isOpenIng()) giveUp();
      };
    };
    slot.failed = [this, name] {
      if (isLast(name)) giveUp();
    };
  }
  addListener(core::OPEN_MAINWINDOW, [this](const auto& request) { windowOpen(request); });
  addListener(core::CLOSE_MAINWINDOW, [this](const auto& name) { windowClose(name); });
  addListener(core::HIDE_MAINWINDOW, markActivity);
  addListener(core::SHOW_MAINWINDOW, markActivity);
  addListener(core::WAR_START, [this] { prepareBattle(); });
  // If the battle page didn't exist when a fight started, it is made and the event is sent again:
  // the player has already paid for that fight.
  for (const core::WarStart& start : core::WAR_STARTS)
    addListener(start, [this, &start](const core::Fields& data) {
      if (!page(BATTLE) && prepareBattle()) core::send(start, data);
    });
  addListener(ui::LAYOUT_CHANGED, [this](const auto& layout) { rebuild(layout); });
}

bool MainActivityFrame::prepareBattle() {
  if (const auto battle = slots_.find(BATTLE); battle != slots_.end()) battle->second.prepare();
  return page(BATTLE);
}

ui::GameNewWindow* MainActivityFrame::page(std::string_view name) const {
  const auto slot = slots_.find(name);
  return slot == slots_.end() ? nullptr : static_cast<ui::GameNewWindow*>(slot->second.window());
}

void MainActivityFrame::windowOpen(const core::WindowRequest& request) {
  const auto slot = slots_.find(request.windowName);
  if (slot == slots_.end()) return platform::log("no page is called ", request.windowName);
  if (isOpenIng() || disposed()) return;
  markActivity();
  if (isLast(request.windowName)) return;
  LoadingTimeFrame::getInstance().startShow();
  core::GC();
  winLis_.push_back(request.windowName);
  waiting_.start();
  slot->second.open(request);
}

void MainActivityFrame::closeOtherWin() {
  while (winLis_.size() > 1) {
    const std::string below = winLis_.front();
    winLis_.erase(winLis_.begin());
    windowClose(below);
  }
  core::send(isLast(HOME) ? core::LITTLE_VISIBLE_TRUE : core::LITTLE_VISIBLE_FALSE);
  waiting_.stop();
  LoadingTimeFrame::getInstance().endShow();
}

// Drops the page that is being opened, so that the previous one stays. If there is none, the player
// is brought home, or back to the login if there is no home page either.
void MainActivityFrame::giveUp() {
  const std::string last = winLis_.back();
  winLis_.pop_back();
  windowClose(last);
  waiting_.stop();
  LoadingTimeFrame::getInstance().endShow();
  if (!winLis_.empty()) return;
  if (last != HOME && page(HOME)) return core::openPage(HOME);
  core::send(core::SHOW_RECONNECT, core::Language::getstr("text_page_failed"));
}

void MainActivityFrame::windowClose(const std::optional<std::string>& name) {
  if (!name) return;
  markActivity();
  const auto slot = slots_.find(*name);
  if (slot == slots_.end()) return;
  if (slot->second.row.putAway && slot->second.window())
    platform::attempt(slot->second.row.putAway, *slot->second.window());
  else
    destroy(*name);
}

// The page's `hide` is called after it has been disposed, so it finds no widgets any more.
void MainActivityFrame::destroy(std::string_view name) {
  const auto slot = slots_.find(name);
  if (slot == slots_.end()) return;
  ui::Window* page = slot->second.window();
  slot->second.close();
  if (page) platform::attempt(std::function<void()>([page] { page->hide(); }));
}

void MainActivityFrame::closeallwin() {
  waiting_.stop();
  if (const auto battle = slots_.find(BATTLE); battle != slots_.end()) battle->second.close();
  while (!winLis_.empty()) {
    const std::string last = winLis_.back();
    winLis_.pop_back();
    core::send(core::CLOSE_MAINWINDOW, last);
  }
}

void MainActivityFrame::free() {
  closeallwin();
  dropListeners();
  destroy(HOME);
  for (auto& [name, slot] : slots_) slot.close();
}

void MainActivityFrame::rebuild(const std::string& layout) {
  if (isOpenIng()) return;
  std::optional<core::WindowRequest> request = std::exchange(unbuilt_, {});
  for (auto& [name, slot] : slots_) {
    if (!slot.window() || !slot.window()->uses(layout)) continue;
    if (isLast(name)) {
      request = slot.request();
      winLis_.clear();
    }
    destroy(name);
  }
  if (!request) return;
  windowOpen(*request);
  if (!isLast(request->windowName)) unbuilt_ = request;
}

}  // namespace frame
