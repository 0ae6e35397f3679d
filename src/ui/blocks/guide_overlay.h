#pragma once

// Dims the whole screen but for one button, and points at that with an arrow and a few words. It
// goes when the button has been tapped, which then does what it always does.
//
//   add<GuideOverlay>(*ui<BrelNewButton>("btFight"), Language::getstr("qv_ac_283"));
//
// The screen that adds it keeps track of whether the player has seen it before.

#include "ui/component.h"
#include "ui/widgets/button.h"

namespace ui {

class GuideOverlay : public Component {
 public:
  // `width` and `height` are those of the box with the words.
  GuideOverlay(BrelNewButton& button, std::string text, double width = 800, double height = 200);

  // False: it only points, and blocks no taps. Set this before the overlay is added.
  bool dims = true;

  display::Rect extent() const override { return {}; }  // so that nothing centred moves
  DisplayObject* hit(display::Point own) override;

 private:
  void onAdded() override;
  void addWords(const display::Rect& button, const display::Rect& area);
  bool leadsOn() const;

  const display::Watch<BrelNewButton> button_;
  const std::string text_;
  const double boxWidth_, boxHeight_;
};

}  // namespace ui
