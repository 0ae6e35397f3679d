/*
 * Gives rows their tie to the list that holds them, and gives item windows the events that go with
 * showing and hiding. A row tells its list whenever it moves, so that the list can judge its
 * visibility or its own size again. GameItemWindow picks its events by windowName, so a new window
 * gets the decoration events unless its name is added to the exceptions.
 */
#include "ui/item_window.h"

#include <algorithm>

#include "core/events.h"
#include "core/town_events.h"
#include "ui/layout_elements.h"
#include "ui/lists/scroll_container.h"

namespace ui {
namespace {

constexpr std::string_view LEAVE_THE_DECORATION[] = {"chartipwin", "shopbuywin", "packsellwin",
                                                     "sendmsgwin", "buyendwin"};
constexpr std::string_view HIDE_THE_LAND[] = {"mapgatewin", "warfriendwin",  "warmonsterwin",
                                              "warwinboss", "fubenstagewin", "leaderpvpwin"};

}  // namespace

std::unique_ptr<display::DisplayObject> ListItem::addTextInput(
    const platform::XmlElement& element) {
  const Attributes given{element};
  auto input = std::make_unique<BrelTextInput>();
  input->moveTo(given.number("x"), given.number("y"));
  return input;
}

ScrollContainer* ListItem::scrollContainer() const {
  // The watch alone isn't enough: a row that was moved to another parent still has it set, but no
  // longer belongs to the list.
  return list_ && parent() == &list_->content() ? list_.get() : nullptr;
}

void ListItem::growWhenPressed() {
  constexpr double PRESSED = 1.1;
  const auto grow = [this](double factor) {
    setScaleX(scaleX() * factor);
    setScaleY(scaleY() * factor);
  };
  setTouchable(true);
  // `rest` is set only while a press lasts, so a second Began can't grow the row twice. The shift
  // by 5% of width and height keeps the row's middle in place, and the release returns to the
  // saved point.
  addListener(touched, [this, grow, rest = std::optional<display::Point>()](
                           display::TouchEvent& event) mutable {
    event.stop();
    if (event.is(display::TouchPhase::Began) && !rest) {
      rest = {x(), y()};
      grow(PRESSED);
      moveTo(x() + width() * (1 - PRESSED) / 2, y() + height() * (1 - PRESSED) / 2);
      TouchOn();
    } else if (rest && !event.is(display::TouchPhase::Moved)) {
      grow(1 / PRESSED);
      moveTo(rest->x, rest->y);
      rest.reset();
    }
  });
}

void ListItem::onMoved() {
  if (ScrollContainer* list = scrollContainer()) list->onPlaced(*this);
}

void GameItemWindow::show() {
  setVisible(true);
  if (!std::ranges::count(LEAVE_THE_DECORATION, windowName)) core::send(DECORATION_OFF);
  if (std::ranges::count(HIDE_THE_LAND, windowName)) core::send(core::ACTIVITY_HIDE_HEAVEN);
  if (windowName == "fubenmapwin") core::send(core::CLOSE_WINDOW, "mapgatewin");
  // The listener in GameWindow's constructor is the counterpart: when fubenstagewin ends, it shows
  // fubenmapwin again.
  if (windowName == "fubenstagewin") core::send(core::HIDE_WINDOW, "fubenmapwin");
  if (windowName == "warmonsterwin") core::send(core::HIDE_WINDOW, "fubenstagewin");
}

void GameItemWindow::hide() {
  Window::hide();
  if (!std::ranges::count(LEAVE_THE_DECORATION, windowName)) core::send(DECORATION_ON);
}

void GameItemWindow::closeSelfWindow() {
  if (windowName == "qvleveupwin") Window::closeSelfWindow();
}

}  // namespace ui
