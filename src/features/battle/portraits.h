#pragma once

#include "model/stages.h"
#include "resources/res_lib.h"
#include "ui/widgets/pictures.h"

namespace battle {

// A monster's head, or a generic warrior's if there is no picture of that name.
inline display::Texture monsterHead(std::string_view name) {
  const display::Texture head = resources::ResLib::getInstance().getTexture("char_head", name);
  return head ? head : ui::picture("char_head", "charhead_10000");
}

}  // namespace battle
