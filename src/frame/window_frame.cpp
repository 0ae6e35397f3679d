/*
 * Opens, hides, closes and draws the dialogs, mostly in answer to events that carry a window's
 * name. The constructor makes a slot for each dialog in the table, and later calls look the slot
 * up by name and act on the window it holds. Two things outlast a single call: `reconnect_`
 * watches the reconnect alert so that open() can keep it on top, and `unbuilt_` carries requests
 * from one rebuild() to the next.
 */
#include "frame/window_frame.h"

#include <algorithm>
#include <ranges>

#include "core/entry_events.h"
#include "display/toolkit.h"
#include "frame/loading_time_frame.h"
#include "model/jdata.h"
#include "net/jconnector.h"
#include "platform/log.h"
#include "ui/layouts.h"

namespace frame {
namespace {

// Two windows are also closed by a second name.
std::string_view nameOpenedAs(std::string_view name) {
  // Other names pass unchanged. Only windowClose() translates: closing "baoshigongming" closes the
  // slot "baoshigongmingAlert", while opening looks up the name as given.
  return name == "openfriendshenqingwin" ? "friendshenqing"
         : name == "baoshigongming"      ? "baoshigongmingAlert"
                                         : name;
}

// Null for a dialog that is hidden, isn't a ui::Window or has no "rootWin". nearlyCovers() then
// answers false, so such a dialog neither covers another nor is left out of the drawing.
const ui::BrelPanel* frameOf(const display::DisplayObject& dialog) {
  const auto* window = dynamic_cast<const ui::Window*>(&dialog);
  if (!window || !window->visible() || !window->has("rootWin")) return nullptr;
  return window->ui<ui::BrelPanel>("rootWin");
}

bool nearlyCovers(const display::DisplayObject& upper, const display::DisplayObject& lower) {
  constexpr double NEARLY = 0.75;
  const ui::BrelPanel *above = frameOf(upper), *below = frameOf(lower);
  if (!above || !below) return false;
  // Both frames are measured on the stage, since the dialogs can have different places and scales.
  // A lower frame of 400 by 300 counts as covered once 90000 of its 120000 units lie under the
  // upper one's background.
  const display::Rect whole = below->stageMatrix().bounds(below->area());
  const display::Rect covered = whole.intersected(above->stageMatrix().bounds(above->background()));
  return !covered.empty() && covered.width * covered.height >= NEARLY * whole.width * whole.height;
}

}  // namespace

// The layer subscribes before any window can, so it is the first to hear of each opening.
WindowFrame::WindowFrame(const WindowTable& table) {
  for (const auto& [name, row] : table.dialogs) {
    // The callbacks below keep a reference to the slot. That holds because a std::map doesn't move
    // its entries when others are added.
    Held& slot = slots_.try_emplace(name, row, *this).first->second;
    slot.made = [&slot](ui::Window& window) {
      // A new window starts with a fresh stamp, so open() doesn't take it for one that has waited
      // too long.
      slot.seen = display::Toolkit::get().clock.now();
      slot.putAside = false;
      if (auto* dialog = dynamic_cast<ui::GameNewWindow*>(&window)) dialog->isDialog = true;
    };
    slot.failed = [] { LoadingTimeFrame::getInstance().endShow(); };
  }
  addListener(core::OPEN_WINDOW, [this](const auto& request) { windowOpen(request); });
  addListener(core::CLOSE_WINDOW, [this](const auto& name) { windowClose(name); });
  addListener(core::HIDE_WINDOW, [this](const auto& name) { putAside(name, true); });
  addListener(core::SHOW_WINDOW, [this](const auto& name) { putAside(name, false); });
  addListener(core::SHOW_RECONNECT, [this](const auto& text) { reconnect(text); });
  addListener(ui::LAYOUT_CHANGED, [this](const auto& layout) { rebuild(layout); });
}

void WindowFrame::remove_stage_handler() {
  // Goes first, so that no event sent while the windows close can reach this layer and open one
  // again.
  dropListeners();
  for (auto& [name, slot] : slots_) slot.close();
}

void WindowFrame::windowOpen(const core::WindowRequest& request) {
  model::JData::getInstance().updateTimer();
  open(request);
}

void WindowFrame::open(const core::WindowRequest& request) {
  const auto found = slots_.find(request.windowName);
  if (found == slots_.end()) {
    // The opener may have left the busy cover for this window to end.
    LoadingTimeFrame::getInstance().endShow();
    return platform::log("no window is called ", request.windowName);
  }
  Held& slot = found->second;

  // A dialog that still waits unseen for a lost reply is closed, or it would block its name for
  // ever.
  const platform::Duration now = display::Toolkit::get().clock.now();
  // The stamp is renewed before it is tested, so a window that is showing or was put aside on
  // purpose never runs into the time limit below.
  if (slot.window() && (slot.window()->visible() || slot.putAside)) slot.seen = now;
  if (slot.window() && now - slot.seen >= net::JConnector::TIME_OUT) slot.close();

  // For a dialog with an atlas, a further request is dropped while its window exists or is still
  // loading.
  if (!slot.row.atlas.empty() && (slot.window() || slot.loading())) return;
  slot.open(request);
  // The reconnect alert stays on top: until it is answered, no command of the new dialog is sent.
  if (hasReconnectAlert()) put(*reconnect_);
}

bool WindowFrame::asksToReconnect() const {
  // Hidden dialogs are skipped, so the alert counts as uncovered even if an invisible one lies
  // above it. With nothing visible the answer is false.
  auto fromTop = children() | std::views::reverse;
  const auto top = std::ranges::find_if(fromTop, &DisplayObject::visible);
  return top != fromTop.end() && *top == reconnect_.get();
}

void WindowFrame::windowClose(const std::optional<std::string>& name) {
  if (!name) return;
  if (const auto slot = slots_.find(nameOpenedAs(*name)); slot != slots_.end())
    slot->second.close();
}

void WindowFrame::putAside(const std::string& name, bool aside) {
  model::JData::getInstance().updateTimer();
  const auto slot = slots_.find(name);
  // Only "sendmsgwin" can be put aside; for other names nothing but the timer update above
  // happens.
  if (name != "sendmsgwin" || slot == slots_.end() || !slot->second.window()) return;
  // Without this mark open() would count the hidden window as one waiting for a lost reply and
  // close it after the time limit.
  slot->second.putAside = aside;
  slot->second.window()->setVisible(!aside);
}

void WindowFrame::reconnect(const std::string& text) {
  const auto answer = [this] {
    // Cleared before the event goes out, so that dialogs opened in answer to it no longer find the
    // alert put above them.
    reconnect_ = {};  // the busy cover may show again
    core::send(core::GAME_OTHER_START);
  };
  open({"alert", core::Alert{.text = text, .title = "系统", .fun = answer, .cancel = false}});
  // Looked up only after open(), which has the window made. If there is none, `reconnect_` stays
  // as it was.
  if (const auto slot = slots_.find("alert"); slot != slots_.end() && slot->second.window())
    reconnect_ = display::Watch(*slot->second.window());
  LoadingTimeFrame::getInstance().endShow();
}

void WindowFrame::draw(display::Painter& painter) const {
  for (std::size_t at = 0; at < children().size(); ++at) {
    const DisplayObject& dialog = *children()[at];
    // Later children lie higher. For the topmost this span is empty, so it is always drawn.
    const auto above = children().subspan(at + 1);
    if (std::ranges::none_of(above, [&](const auto* each) { return nearlyCovers(*each, dialog); }))
      dialog.drawInPlace(painter);
  }
}

std::vector<WindowFrame::Open> WindowFrame::windows() const {
  std::vector<Open> open;
  for (const auto& [name, slot] : slots_)
    if (slot.window()) open.push_back({name, slot.window()});
  // The map yields the dialogs by name; their index among the children gives the order from the
  // lowest up.
  std::ranges::sort(open, {}, [this](const Open& each) { return indexOf(*each.window); });
  return open;
}

// Closed windows are freed only at the end of the turn, so the pointers in the list stay valid.
void WindowFrame::closeWhere(const std::function<bool(const Open&)>& chosen) {
  for (const Open& each : windows()) {
    // Hiding one dialog can dispose of another that is still in this list, so each is checked when
    // its turn comes.
    if (each.window->disposed() || !chosen(each)) continue;
    platform::attempt(std::function<void()>([&] { each.window->hide(); }));
    each.window->dispose();
  }
}

void WindowFrame::rebuild(const std::string& layout) {
  // Takes over what failed earlier and empties the list, so that a request failing again is
  // entered just once. These are tried at every layout change, whichever layout it was.
  std::vector<core::WindowRequest> requests = std::exchange(unbuilt_, {});
  // All requests are gathered before the first window closes, because closing loses the window
  // that tells which layouts it uses.
  for (const auto& [name, window] : windows())
    if (window->uses(layout)) requests.push_back(slots_.find(name)->second.request());
  for (const core::WindowRequest& request : requests) {
    windowClose(request.windowName);
    open(request);
    const Held& slot = slots_.find(request.windowName)->second;
    // A slot that is still loading isn't a failure yet and isn't kept for another try.
    if (!slot.window() && !slot.loading()) unbuilt_.push_back(request);
  }
}

}  // namespace frame
