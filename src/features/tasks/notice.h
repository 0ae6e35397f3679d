#pragma once

#include <string>

#include "ui/blocks/framed_picture.h"
#include "ui/item_window.h"

namespace tasks {

// What hangs on the board: a task's slip, a bounty's poster or a ring's plaque. Each has a layout
// of its own with the same ids.
class Notice : public ui::GameItemWindow {
 protected:
  virtual void onMouseAddClick() = 0;  // the button was tapped

  void showPicture(const std::string& frame, display::Texture picture);
  void showButton(std::string_view labelKey, bool enabled);

  // Both give an empty texture for what has no picture.
  static display::Texture taskPicture(const std::string& number);
  static display::Texture goodsPicture(std::int32_t item);

 private:
  void onInitUIComplete() final;

  ui::FramedPicture* picture_ = nullptr;
};

}  // namespace tasks
