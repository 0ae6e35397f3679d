#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "frame/layer.h"
#include "frame/slot.h"

namespace frame {

// The layer of the pages, which fill the screen. One is current; it stays in sight until the next
// one says that it is ready, and meanwhile no other is opened.
class MainActivityFrame final : public ScaledLayer<MainActivityFrame> {
 public:
  explicit MainActivityFrame(const WindowTable& table);

  // The name of the current page, followed by that of the page that is being opened, if any.
  const std::vector<std::string>& winLis() const { return winLis_; }
  bool isOpenIng() const { return waiting_.running(); }
  ui::GameNewWindow* page(std::string_view name) const;  // none while it isn't made

  void windowClose(const std::optional<std::string>& name);
  void closeOtherWin();  // called when the page that is being opened is ready
  void closeallwin();
  void free();

 private:
  void remove_stage_handler() override { free(); }
  void windowOpen(const core::WindowRequest& request);
  bool prepareBattle();  // makes the battle page unseen; tells whether it exists now
  void giveUp();
  void destroy(std::string_view name);
  void rebuild(const std::string& layout);
  bool isLast(std::string_view name) const { return !winLis_.empty() && winLis_.back() == name; }

  std::map<std::string, Slot, std::less<>> slots_;
  std::vector<std::string> winLis_;
  platform::Timer& waiting_;                    // runs while a page is being opened
  std::optional<core::WindowRequest> unbuilt_;  // waits for its layout to be mended
};

}  // namespace frame
