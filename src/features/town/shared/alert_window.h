#pragma once

#include <functional>
#include <string>

#include "ui/component.h"
#include "ui/widgets/button.h"
#include "ui/widgets/panel.h"
#include "ui/widgets/text.h"

namespace town {

// The oldest alert: a picture, words, and a button or two. It is hidden until `show`.
class AlertWindow final : public ui::Component {
 public:
  struct Data {
    std::string text;
    std::string icon{};           // an item's picture; some of these items are offered for sale
    std::function<void()> fun{};  // runs on OK; adds a cancel button unless an item is for sale
  };

  AlertWindow();
  void setData(const Data& data);
  void show();
  void resetpos();  // moves the alert to the middle of the screen
  void hide();

 private:
  void addSecond(const char* key, std::function<void()> act);
  void buy();

  ui::BrelPanel& panel_;
  ui::BrelNewButton& ok_;
  ui::BrelNewText& info_;
  ui::BrelNewButton* second_ = nullptr;
  display::Image* icon_ = nullptr;
  std::int32_t item_ = 0;  // the item for sale; 0 is none
  std::function<void()> fun_;
};

}  // namespace town
