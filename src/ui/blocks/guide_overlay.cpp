#include "ui/blocks/guide_overlay.h"

#include <algorithm>

#include "core/game.h"
#include "display/painter.h"
#include "ui/widgets/hints.h"
#include "ui/widgets/pictures.h"

namespace ui {
namespace {

using display::Rect;

constexpr double ARROW_ROOM = 100;   // between the arrow's place and the words
constexpr double WORDS_MARGIN = 24;  // beside the words, where the screen has it to spare

// Draws another object a second time, as it looks at that moment.
class Likeness : public display::DisplayObject {
 public:
  explicit Likeness(BrelNewButton& original) : original_(original) {}

  void draw(display::Painter& painter) const override {
    if (!original_ || !original_->isShown()) return;
    const display::Painter::Inside inside(
        painter, stageMatrix().inverted() * original_->stageMatrix(), 1, 0, false);
    original_->draw(painter);
  }

 private:
  const display::Watch<BrelNewButton> original_;
};

}  // namespace

GuideOverlay::GuideOverlay(BrelNewButton& button, std::string text, double width, double height)
    : button_(button), text_(std::move(text)), boxWidth_(width), boxHeight_(height) {
  addListener(button.triggered, [this] { dispose(); });
  addListener(button.removed, [this] { dispose(); });
}

// The overlay is built here, because the screen's edges are known only on the stage.
void GuideOverlay::onAdded() {
  if (disposed() || !button_) return;
  const core::Game& game = core::Game::getInstance();
  const display::Matrix fromScreen = stageMatrix().inverted();
  const double wide = game.fullScreenWidth, high = game.fullScreenHeight;
  const Rect screen = fromScreen.bounds({0, 0, wide, high});
  auto& cover = add<BrelCover>(screen.width, screen.height, 0x000000);
  cover.moveTo(screen.x, screen.y);
  cover.setAlpha(0.5);
  cover.setVisible(dims);
  onTap(cover, [this] {
    if (!leadsOn()) dispose();
  });
  setTouchable(dims);

  add<Likeness>(*button_);
  const Rect button = button_->boundsIn(*this);
  auto& glow = add<display::Image>(picture("cn_newui1", "zhiyin_tagbg"));
  glow.resize(button.width, button.height);
  glow.moveTo(button.x, button.y);
  glow.setAdditive(true);
  glow.setTouchable(false);
  glow.setName("glow");

  addWords(button, fromScreen.bounds({(wide - game.screenWidth) / 2, (high - game.screenHeight) / 2,
                                      double(game.screenWidth), double(game.screenHeight)}));
}

// The words stand above the button, or below it where there is no room.
void GuideOverlay::addWords(const Rect& button, const Rect& area) {
  const bool above = button.y - ARROW_ROOM - boxHeight_ >= area.y;
  const double middle = button.x + button.width / 2, edge = above ? button.y : button.bottom();
  add<HintEffect>(above ? "down" : "up").moveTo(middle, edge);
  const double room = std::max(area.width - boxWidth_, 0.0),
               margin = std::min(room / 2, WORDS_MARGIN);
  auto& words = add<HintTextBg>(boxWidth_, boxHeight_, text_);
  words.setTouchable(false);
  words.moveTo(area.x + std::clamp(middle - boxWidth_ / 2 - area.x, margin, room - margin),
               above ? edge - ARROW_ROOM - boxHeight_ : edge + ARROW_ROOM);
}

display::DisplayObject* GuideOverlay::hit(display::Point own) {
  DisplayObject* found = Component::hit(own);
  if (found && leadsOn() && button_->hit(button_->fromStage(toStage(own)))) return button_.get();
  return found;
}

// Whether the button can still be tapped. If it was hidden or disabled, the overlay must not trap
// the player.
bool GuideOverlay::leadsOn() const {
  if (!button_ || !button_->isShown()) return false;
  for (const DisplayObject* each = button_.get(); each; each = each->parent())
    if (!each->touchable()) return false;
  return true;
}

}  // namespace ui
