#include "frame/top_alert_frame.h"

#include <cmath>
#include <cstdio>
#include <memory>

#include "ui/widgets/pictures.h"
#include "ui/widgets/text.h"

namespace frame {
namespace {

using namespace std::chrono_literals;

constexpr std::size_t MOST_LINES = 20;
constexpr double TOAST_FONT = 60, STEP = 120, MARGIN = 30;  // points
constexpr double BOX = 100, RISE = 80;                      // pixels, on every screen

// A text that is too long for one line shrinks until it keeps clear of the screen's sides and of
// its neighbours. Its middle stays where it is.
void fit(display::Text& text, double scale) {
  const double room = BOX * scale;
  text.moveTo(MARGIN * scale, (BOX - room) / 2);
  text.resize(text.width() - 2 * MARGIN * scale, room);
  text.setAutoShrink(true);
}

// The dark ground that keeps a line readable over any window. It is as wide as the letters need,
// and just low enough not to overlap the grounds of the neighbouring lines.
std::unique_ptr<display::NineSlice> groundBehind(const display::Text& text, double scale) {
  constexpr double PADDING = 56;  // points, on either side of the letters
  const display::Rect letters = text.textBounds();
  const double width = letters.width / scale + 2 * PADDING;
  auto ground = std::make_unique<display::NineSlice>(ui::picture("toast_ground"),
                                                     display::Rect{48, 48, 96, 24});
  ground->resize(width, STEP);
  ground->setScale(scale);
  ground->moveTo(text.x() + letters.x - PADDING * scale, (BOX - STEP * scale) / 2);
  ground->setVisible(!text.text().empty());
  return ground;
}

}  // namespace

TopAlertItem::TopAlertItem(std::string_view info, core::ToastColour infocolor) {
  const double scale = core::Game::getInstance().offsetScale;
  auto& text = add<ui::BrelNewText>(core::Game::DESIGN_WIDTH * scale, BOX,
                                    getPinzhiColorEx(infocolor), 0x060606);
  text.fSize(TOAST_FONT * scale);
  text.setBold(true);  // the thin strokes of the running text get lost over a busy screen
  text.setText(info);
  if (text.lineCount() > 1) fit(text, scale);
  add(groundBehind(text, scale), 0);

  auto& leaving = tween(500ms).delay(800ms);
  for (DisplayObject* part : children())
    leaving.moveTo(*part, part->x(), part->y() - RISE).fadeTo(*part, 0);
  addListener(leaving.finished, [this] { dispose(); });
}

void TopAlertItem::resetY(double y) {
  setY(std::trunc(y));
}

display::Rgb TopAlertItem::getPinzhiColorEx(core::ToastColour type) {
  using enum core::ToastColour;
  switch (type) {
    case Loss:
      return 0xD80202;
    case Gain:
      return 0x6BCF00;
    case White:
      return 0xFFFFFF;
    case Green:
      return 0x1DCE2A;
    case Blue:
      return 0x2DB9F9;
    case Violet:
      return 0x6F32FD;
    case Orange:
      return 0xFB6C27;
    default:
      return 0xE7D09A;
  }
}

std::string TopAlertItem::getPinzhiColor(core::ToastColour type) {
  char digits[9];
  std::snprintf(digits, sizeof digits, "%06x", static_cast<unsigned>(getPinzhiColorEx(type)));
  return digits;
}

TopAlertFrame::TopAlertFrame() : timer_(every(60ms, [this] { showNext(); })) {
  timer_.stop();
  setTouchable(false);
  addListener(core::TOP_TIP_ALERT, [this](const core::Toast& toast) {
    getdatlist_.push_back(toast);
    wake();
  });
}

void TopAlertFrame::startTime() {
  started_ = true;
  wake();
}

void TopAlertFrame::wake() {
  if (started_ && !getdatlist_.empty()) timer_.start();
}

void TopAlertFrame::showNext() {
  const core::Toast toast = std::move(getdatlist_.front());
  getdatlist_.pop_front();
  if (getdatlist_.empty()) timer_.stop();

  add<TopAlertItem>(toast.info_msg, toast.color ? core::ToastColour::Orange : toast.colortype);
  if (children().size() > MOST_LINES) children().front()->removeFromParent();

  const core::Game& game = core::Game::getInstance();
  auto steps = static_cast<double>(children().size());
  for (DisplayObject* line : children())
    static_cast<TopAlertItem*>(line)->resetY((game.screenHeight - 30) / 2.0 -
                                             steps-- * STEP * game.offsetScale);
}

}  // namespace frame
