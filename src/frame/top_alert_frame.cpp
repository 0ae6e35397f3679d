#include "frame/top_alert_frame.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <memory>

#include "ui/widgets/pictures.h"
#include "ui/widgets/text.h"

namespace frame {
namespace {

using namespace std::chrono_literals;

constexpr std::size_t MOST_LINES = 20;
constexpr double TOAST_FONT = 60, MARKED_FONT = 70, STEP = 120, MARGIN = 30;  // points
constexpr double PADDING = 56;          // points of the ground on either side of the letters
constexpr double BOX = 100, RISE = 80;  // pixels, on every screen

// A text that is too long for one line shrinks until it keeps clear of the screen's sides and of
// its neighbours. Its middle stays where it is.
void fit(display::Text& text, double scale) {
  const double room = BOX * scale;
  text.moveTo(MARGIN * scale, (BOX - room) / 2);
  text.resize(text.width() - 2 * MARGIN * scale, room);
  text.setAutoShrink(true);
}

// Gives a text of several lines the room that it needs. Its middle stays where it is.
double unfold(display::Text& text, double scale) {
  text.setWidth(text.width() - 2 * PADDING * scale);
  const double room = std::max(BOX, text.textBounds().height);
  text.setHeight(room);
  text.moveTo(PADDING * scale, (BOX - room) / 2);
  return room;
}

// The dark ground that keeps a toast readable over any window. It is as wide as the letters need.
std::unique_ptr<display::NineSlice> groundBehind(const display::Text& text, double height,
                                                 double scale) {
  const display::Rect letters = text.textBounds();
  const double width = letters.width / scale + 2 * PADDING;
  auto ground = std::make_unique<display::NineSlice>(ui::picture("toast_ground"),
                                                     display::Rect{48, 48, 96, 24});
  ground->resize(width, height);
  ground->setScale(scale);
  ground->moveTo(text.x() + letters.x - PADDING * scale, (BOX - height * scale) / 2);
  ground->setVisible(!text.text().empty());
  return ground;
}

}  // namespace

TopAlertItem::TopAlertItem(std::string_view info, core::ToastColour infocolor, Drawing drawing) {
  const bool marked = drawing == Drawing::Markup;
  const double scale = core::Game::getInstance().offsetScale;
  auto& text = add<ui::BrelNewText>(core::Game::DESIGN_WIDTH * scale, BOX,
                                    getPinzhiColorEx(infocolor), 0x060606);
  text.fSize((marked ? MARKED_FONT : TOAST_FONT) * scale);
  text.setBold(true);  // the thin strokes of the running text get lost over a busy screen
  marked ? text.setMarkup(info) : text.setText(info);
  double ground = STEP;  // just low enough not to overlap the grounds of the neighbouring lines
  if (drawing == Drawing::Paragraph)
    ground = std::max(STEP, unfold(text, scale) / scale + PADDING);
  else if (text.lineCount() > 1)
    fit(text, scale);
  add(groundBehind(text, ground, scale), 0);

  auto& leaving =
      tween(drawing == Drawing::Paragraph ? 800ms : 500ms).delay(marked ? 500ms : 800ms);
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

  add<TopAlertItem>(toast.info_msg, toast.color != 0 ? core::ToastColour::Orange : toast.colortype);
  if (children().size() > MOST_LINES) children().front()->removeFromParent();

  const core::Game& game = core::Game::getInstance();
  auto steps = static_cast<double>(children().size());
  for (DisplayObject* line : children())
    static_cast<TopAlertItem*>(line)->resetY((game.screenHeight - 30) / 2.0 -
                                             steps-- * STEP * game.offsetScale);
}

}  // namespace frame
