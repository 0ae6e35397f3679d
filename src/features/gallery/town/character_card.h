#pragma once

#include "model/town/characters.h"
#include "ui/widgets/panel.h"

namespace gallery {

// A character of the older town, with the six things that it wears and knows, and its strength with
// all of them.
class CharacterCard : public ui::BrelPanel {
 public:
  static constexpr double WIDTH = 980, HEIGHT = 900;

  explicit CharacterCard(const model::CharData& character);

 private:
  void addPerson(const model::CharData& character);
  void addSlots(const model::CharData& character);
  void addTotals(const model::CharData& character);
};

}  // namespace gallery
