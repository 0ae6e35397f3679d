#pragma once

#include "features/gems/commands.h"
#include "frame/steps.h"
#include "ui/blocks/titled_dialog.h"

namespace gems {

// The gem that a window is opened with: a RaisedGem, a stack of the bag, or the item id of one, as
// a script gives it. Its row is null where there is no such gem.
RaisedGem requestedGem(const core::WindowRequest& request);

// For a window's row, in place of `setData`: it calls `setData(const RaisedGem&)`.
inline const auto setGem =
    frame::steps::step("setData", [](auto& window, const core::WindowRequest& request) {
      if (const RaisedGem gem = requestedGem(request); gem.gemdate) window.setData(gem);
    });

// A dialog that turns one gem into another. Its layout has the places "bg_baoshi1", "bg_baoshi2"
// and so on, each with a caption "name_text1", "name_text2".
class GemDialog : public ui::TitledDialog {
 protected:
  using TitledDialog::TitledDialog;

  void showGem(const Row& gem);  // the gem becomes `gem_`, and takes the first place
  void showResult(int place, std::int32_t gem, int style);  // `style` is one of ui::IconQVShopItem
  void addArrow();                                          // fills the panel "jiantou_bg"
  void leaveFor(const std::string& window);                 // the window is opened with `gem_`
  void closeOn(const GemReply& event);  // closes it if the reply is about `gem_`

  Row gem_;

 private:
  Container& emptied(int place);
};

}  // namespace gems
