#pragma once

// A monster's head that fills a panel. An unknown enemy stands in for one that the atlases lack.
//
//   ui::MonsterHead boss_{*this, "boss_head"};
//   boss_.show(stage.monsterhead);

#include "ui/blocks/block.h"

namespace ui {

class MonsterHead : public Block {
 public:
  MonsterHead(Window& owner, std::string panel);

  void show(std::string_view name);  // replaces the earlier head

 private:
  display::Image* image_ = nullptr;
};

}  // namespace ui
