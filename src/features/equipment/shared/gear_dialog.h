#pragma once

#include <initializer_list>

#include "display/scroller.h"
#include "features/equipment/commands.h"
#include "ui/blocks/gear_detail.h"
#include "ui/blocks/titled_dialog.h"

namespace equipment {

// What the item cards and the worn panel share: one piece of gear on the paper "panel_detail", and
// a line of buttons below it.
class GearDialog : public ui::TitledDialog {
 protected:
  GearDialog(std::string closeId, ui::GearLook look);

  // The paper follows the detail's height up to `most`, beyond which the detail scrolls. The
  // buttons that show are centred below it, in this order. Returns the y below them.
  double arrange(double most, std::initializer_list<const char*> buttons);
  void setFrameHeight(const char* panel, double height);

  // These do nothing for a button that the layout lacks.
  void showButton(const char* id, bool shown);
  void bindButton(const char* id, std::string_view key, std::function<void()> action);
  void bindOpener(const char* id, std::string_view key, const char* window);  // gives it the piece

  Piece piece_;  // null if the dialog was opened without one
  ui::GearDetail* detail_ = nullptr;

 private:
  display::Scroller* view_ = nullptr;
};

}  // namespace equipment
