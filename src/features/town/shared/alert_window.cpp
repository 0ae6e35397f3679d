/*
 * Draws a single alert box that is built once and refitted for each message. `setData` swaps the
 * picture, the words and the second button, but leaves the box hidden until `show`. The second
 * button buys when the picture is of an item for sale, cancels when there is only an action to
 * run, and is otherwise absent. Since `hide` takes the picture away, `setData` is needed again
 * before the next `show`.
 */
#include "features/town/shared/alert_window.h"

#include <algorithm>

#include "core/events.h"
#include "core/language.h"
#include "model/town/items.h"
#include "ui/game_area.h"
#include "ui/widgets/alert_icons.h"
#include "ui/widgets/pictures.h"

namespace town {
namespace {

constexpr double WIDTH = 600, HEIGHT = 180;
// A picture 245 wide is drawn 95 wide.
constexpr double ICON_SCALE = 95.0 / 245;
constexpr double OK_WIDTH = 200, OK_HEIGHT = 80, OK_Y = 135;

// The id can differ from the number in the picture's name: "item_417" sells 88417 and "item_408"
// sells 420.
constexpr std::pair<std::string_view, std::int32_t> FOR_SALE[] = {
    {"item_401", 401}, {"item_405", 405}, {"item_406", 406},   {"item_410", 410},
    {"item_414", 414}, {"item_416", 416}, {"item_417", 88417}, {"item_408", 420}};

}  // namespace

AlertWindow::AlertWindow()
    : panel_(add<ui::BrelPanel>("frameWindowBox", WIDTH, HEIGHT)),
      ok_(panel_.add<ui::BrelNewButton>("AbuttonCommonBlue", core::Language::getstr("ui_ok"))),
      info_(panel_.add<ui::BrelNewText>(290, 80, display::WHITE, ui::NO_OUTLINE, 32)) {
  // The button and the words exist already from the initialiser list, so the inner frame goes in
  // at a low index; added last, it would cover them.
  auto inner = std::make_unique<ui::BrelPanel>("frameBoxButton", WIDTH - 20, HEIGHT - 20);
  inner->moveTo(10, 10);
  panel_.add(std::move(inner), 1);
  ok_.setName("ok_btn");
  ok_.resize(OK_WIDTH, OK_HEIGHT);
  // The action is copied and the box hidden before it runs. It may then fill and show this same
  // alert again without losing itself or having the new message hidden.
  onTap(ok_, [this] {
    const auto act = fun_;
    hide();
    if (act) act();
  });
  info_.moveTo(137, 47);
  info_.setAutoShrink(true);
  hide();
}

void AlertWindow::setData(const Data& data) {
  if (icon_) icon_->removeFromParent();
  if (second_) second_->removeFromParent();
  second_ = nullptr;
  fun_ = data.fun;
  const auto* sale =
      std::ranges::find(FOR_SALE, data.icon, [](const auto& row) { return row.first; });
  item_ = sale == std::end(FOR_SALE) ? 0 : sale->second;

  icon_ = &panel_.add<display::Image>(data.icon.empty() ? ui::picture(ui::ICON_DEFAULT)
                                                        : ui::picture("item", data.icon));
  icon_->setScale(ICON_SCALE);
  icon_->moveTo(50, 40);
  info_.setText(data.text);
  // Alone, the button stands in the middle, at (600 - 200) / 2 = 200. This comes before
  // `addSecond`, which moves it to 137 and puts the other at 137 + 200 + 30 = 367.
  ok_.moveTo((WIDTH - OK_WIDTH) / 2, OK_Y);
  if (item_ > 0)
    addSecond("ui_buy", [this] { buy(); });
  else if (data.fun)
    addSecond("ui_cancel", [this] { hide(); });
}

void AlertWindow::addSecond(const char* key, std::function<void()> act) {
  ok_.setX(137);
  second_ = &panel_.add<ui::BrelNewButton>("AbuttonCommonRed", core::Language::getstr(key));
  second_->setName("second_btn");
  second_->resize(OK_WIDTH, OK_HEIGHT);
  second_->moveTo(ok_.x() + OK_WIDTH + 30, OK_Y);
  onTap(*second_, std::move(act));
}

void AlertWindow::buy() {
  // An item the older catalogue doesn't know only closes the alert.
  const auto definition = model::OlderItemLib::getInstance().getItem(item_);
  hide();
  if (definition) core::openWindow("shopbuywin", definition);
}

void AlertWindow::show() {
  setVisible(true);
  resetpos();
}

// Worked out anew at each `show`, so the box follows a change of the screen's size.
void AlertWindow::resetpos() {
  const display::Rect screen = ui::gameArea();
  panel_.moveTo((screen.width - panel_.width()) / 2, (screen.height - panel_.height()) / 2);
}

void AlertWindow::hide() {
  setVisible(false);
  if (icon_) icon_->removeFromParent();
  icon_ = nullptr;
}

}  // namespace town
