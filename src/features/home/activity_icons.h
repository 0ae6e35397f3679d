#pragma once

#include "ui/blocks/block.h"

namespace home {

// The activities that were going on when the player came in, down the right side of the page.
class ActivityIcons : public ui::Block {
 public:
  explicit ActivityIcons(ui::Window& page);

 private:
  void initHuodongBtn();

  bool is_hd_init = false;
};

}  // namespace home
