/*
 * Shows a title and a description on a paper sheet that can face either way, and hides when
 * tapped. `setData` fills in the words, fits the sheet and shows the hint. `Mirroring` redraws the
 * sheet at its full height of 250, so a fitted height lasts only until then.
 */
#include "features/town/shared/hint_tootip.h"

#include "ui/widgets/pictures.h"

namespace town {
namespace {

constexpr double SHEET_WIDTH = 183, SHEET_HEIGHT = 250, TAIL = 16;
constexpr display::Rgb INK = 0x663300;

}  // namespace

HintTootip::HintTootip(std::string background, bool mirrored)
    : background_(std::move(background)),
      title_(add<ui::BrelNewText>(145, 30, INK, ui::NO_OUTLINE, 20)),
      description_(add<ui::BrelNewText>(150, 160, INK, ui::NO_OUTLINE, 18)),
      tap_(onTap(*this, [this] { hideHint(); })) {
  // A flipped sheet reaches left from its x: at 183 - 16 = 167 it covers -16 to 167.
  drawBackground(mirrored, mirrored ? SHEET_WIDTH - TAIL : 0);
  setVisible(!mirrored);
  title_.inColor(display::WHITE);
  title_.fSize(20);
  title_.setRim(
      {.colour = INK, .reachX = 1, .reachY = 1, .strength = 2});  // legible on its own colour, too
  description_.fSize(18);
  for (ui::BrelNewText* text : {&title_, &description_}) {
    text->setAlign(display::HAlign::Left, display::VAlign::Top);
    text->setTouchable(false);
  }
  title_.moveTo(20, 19);
  description_.moveTo(20, 54);
}

void HintTootip::drawBackground(bool mirrored, double x) {
  if (background_.empty()) return;
  if (sheet_) sheet_->removeFromParent();
  // Index 0 keeps a redrawn sheet under the words.
  sheet_ = &add(std::make_unique<display::Image>(ui::picture(background_)), 0);
  sheet_->resize(SHEET_WIDTH, SHEET_HEIGHT);
  // The flip follows `resize` and negates the scale that it set.
  if (mirrored) sheet_->setScaleX(-sheet_->scaleX());
  sheet_->setX(x);
}

void HintTootip::Mirroring(bool mirrored) {
  drawBackground(mirrored, mirrored ? -TAIL : 0);
  // The words move left with the sheet: 15 - 183 = -168.
  const double x = mirrored ? 15 - SHEET_WIDTH : 15;
  title_.setX(x);
  description_.setX(x);
}

void HintTootip::setData(const std::string& title, const std::string& description,
                         display::Rgb titleColour) {
  title_.setText(title);
  title_.inColor(titleColour);
  title_.setAlign(display::HAlign::Left);
  title_.setWidth(SHEET_WIDTH);
  description_.setText(description);
  description_.setAlign(display::HAlign::Left, display::VAlign::Top);
  description_.setWidth(140);
  if (sheet_) {
    // With a sheet 250 high and a title of 30, the description gets 195. It is set first because
    // the sheet then takes the height of the whole hint.
    description_.setHeight(sheet_->height() - title_.height() - 25);
    sheet_->setHeight(height());
  }
  showHint();
}

}  // namespace town
