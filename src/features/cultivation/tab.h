#pragma once

#include <memory>
#include <string>

#include "display/image.h"
#include "ui/blocks/picture_file.h"
#include "ui/game_window.h"
#include "ui/widgets/panel.h"

namespace cultivation {

// The id of the widget for the n-th of several things, counted from 0: "slot_", 0 gives "slot_1".
inline std::string nth(const char* prefix, std::size_t index) {
  return prefix + std::to_string(index + 1);
}

// One of the page's four tabs. All that stands in its "scalingWin" shrinks on a low screen, in
// front of a painted backdrop that fills that panel.
class Tab : public ui::GameNewWindow {
 public:
  // The player has chosen this tab, or another. Only the chosen one holds its backdrop in memory.
  void setChosen(bool chosen);

 protected:
  explicit Tab(std::string backdrop) : backdropName_(std::move(backdrop)) {}

  virtual void onChosen() {}
  ui::BrelPanel& band() const { return *ui<ui::BrelPanel>("scalingWin"); }

 private:
  void reSetScalingWin() final;
  void otherClear() final { backdrop_.cancel(); }
  void showBackdrop();
  void shrink(DisplayObject& piece) const;

  const std::string backdropName_;
  ui::PictureFile backdrop_;
  display::Image* painting_ = nullptr;
  bool hasBackdrop_ = false;  // the backdrop shows, or is being loaded
};

std::unique_ptr<ui::GameNewWindow> tacticsTab();
std::unique_ptr<ui::GameNewWindow> strategiesTab();
std::unique_ptr<ui::GameNewWindow> insightTab();
std::unique_ptr<ui::GameNewWindow> meridiansTab();

}  // namespace cultivation
