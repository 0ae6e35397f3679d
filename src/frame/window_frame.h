#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "frame/layer.h"
#include "frame/slot.h"

namespace frame {

// The layer of the dialogs. They are opened and closed by name, through events; there is at most
// one of each name, and each dims and blocks what lies below it by itself. One that is nearly
// covered by a later one isn't drawn: its title would look out above the other's.
class WindowFrame final : public ScaledLayer<WindowFrame> {
 public:
  explicit WindowFrame(const WindowTable& table);

  void windowClose(const std::optional<std::string>& name);

  struct Open {
    std::string name;
    ui::Window* window;
  };
  std::vector<Open> windows() const;  // the lowest first; those that wait unseen as well
  // Closes the chosen dialogs as their close buttons would, even those whose `hide` doesn't close.
  void closeWhere(const std::function<bool(const Open&)>& chosen);

  bool hasReconnectAlert() const { return reconnect_ && !reconnect_->disposed(); }
  bool asksToReconnect() const;  // the reconnect alert is open, and no dialog covers it

  void draw(display::Painter& painter) const override;

 private:
  struct Held : Slot {
    using Slot::Slot;
    platform::Duration seen{0};  // when it was made, or last found showing
    bool putAside = false;
  };

  void remove_stage_handler() override;
  void windowOpen(const core::WindowRequest& request);
  void open(const core::WindowRequest& request);
  void putAside(const std::string& name, bool aside);
  void reconnect(const std::string& text);
  void rebuild(const std::string& layout);

  std::map<std::string, Held, std::less<>> slots_;
  display::Watch<ui::Window> reconnect_;
  std::vector<core::WindowRequest> unbuilt_;  // wait for their layouts to be mended
};

}  // namespace frame
