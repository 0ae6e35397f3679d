#pragma once

// The usual dialog. Its layout has "cover", "rootWin" and what is its own; the banner with the
// title and the close button are laid over the upper edge of "rootWin", and reach 70 points into
// it. A layout that has a widget of the button's id keeps that one; the id "" means none.
//
//   class BagDialog final : public ui::TitledDialog {
//    public:
//     BagDialog() : TitledDialog("Atitle_pack") { loadUIXml(); }  // the key of its title

#include "ui/game_window.h"

namespace ui {

class TitledDialog : public GameNewWindow {
 protected:
  explicit TitledDialog(std::string_view titleKey, std::string closeId = "close_btn",
                        std::string_view banner = "AframeTiltezi");

  void title(std::string_view words) { title_.setText(words); }  // for a title from the data
  void titleFont(std::string font) { title_.setFont(std::move(font)); }  // for one in Latin letters

 private:
  void addCloseButton(BrelPanel& frame, const std::string& id);

  Container banner_;
  BrelNewText& title_;
};

// A dialog that the player fills in: only its buttons close it.
class FormDialog : public TitledDialog {
 protected:
  explicit FormDialog(std::string_view titleKey) : TitledDialog(titleKey) { coverCloses = false; }
};

}  // namespace ui
