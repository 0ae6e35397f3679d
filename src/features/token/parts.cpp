/*
 * Holds what the token's windows share: finding the token that a window is asked to show, reading
 * the comma-separated numbers in its `stone` and `addv`, and drawing items, captions and the ring
 * of stones. Widgets are looked up by ids put together from a name and a number, so the layout of
 * a window that uses these helpers must contain them. StoneRing keeps the ids of the stones it
 * showed last, and its taps read them from there.
 */
#include "features/token/parts.h"

#include "actions/steps.h"
#include "core/language.h"
#include "features/generals/commands.h"
#include "ui/blocks/framed_picture.h"
#include "ui/blocks/pack_icon.h"

namespace token {
namespace {

// In "5,0,12", index 2 gives 12 and index 3 gives 0. A short or empty list thus reads as zeros and
// not past its end.
std::int32_t numberAt(const std::string& list, std::size_t at) {
  const auto fields = core::split(list, ',');
  return at < fields.size() ? core::toInteger(fields[at]) : 0;
}

}  // namespace

TokenView requestedToken(const core::WindowRequest& request) {
  TokenView view;
  if (const auto* given = std::any_cast<TokenView>(&request.data)) {
    view = *given;
  } else if (const auto* row = std::any_cast<Row>(&request.data)) {
    view.data = *row;
  } else if (const auto loose = frame::looseData(request.data)) {
    // A script passes only the server's id, so the row has to be looked up in the player's bag.
    view.data = actions::getMe().packlib_new.getItembyphpid(
        core::toInteger(frame::dataMember(*loose)), model::ShopItemDataQV::TOKEN);
    actions::take(core::Fields(*loose), "typa", view.typa);
  }
  // An item of another kind gives an empty view, on which setToken leaves the window without a
  // call of setData().
  return view.data && ui::isDragonSoulToken(*view.data) ? view : TokenView{};
}

void showAptitudes(ui::Window& window, const model::PackItemDataQV& token) {
  constexpr std::size_t FIRST_ATTRIBUTE = 27;
  for (std::size_t at = 0; at < APTITUDES.size(); ++at) {
    // The names have consecutive keys, "text_zd_27" to "text_zd_30", in the order of APTITUDES and
    // of `addv`.
    const std::string name =
        core::Language::getstr("text_zd_" + std::to_string(FIRST_ATTRIBUTE + at));
    window.write(std::string("addtext_") + APTITUDES[at],
                 name + ":" + std::to_string(numberAt(token.addv, at)));
  }
}

void showOn(ui::BrelNewButton& button, const model::ShopItemDataQV* item, double size) {
  // The earlier picture is found by the name that is set below. Without it, each call would lay
  // one more picture on the button.
  if (display::DisplayObject* old = button.find("item")) old->removeFromParent();
  if (!item) return;
  auto& image = button.add<display::Image>(ui::itemPicture(item));
  image.setName("item");
  image.resize(size, size);
  // On a button 200 wide, a picture of 180 starts at (200 - 180) / 2 = 10.
  image.moveTo((button.width() - size) / 2, (button.height() - size) / 2);
}

void showStone(ui::Window& window, std::size_t place, const model::ShopItemDataQV* stone,
               double size) {
  const std::string number = std::to_string(place);
  showOn(*window.ui<ui::BrelNewButton>("button_" + number), stone, size);
  window.ui("nameplate_" + number)->setVisible(stone != nullptr);
  window.write("nametext_" + number, stone ? stone->title : "");
}

// From "7,0,9" come 7 and 9, so the size is the number of stones, but an index is no place in the
// ring. StoneRing::show() reads the places with numberAt() for that reason.
std::vector<std::int32_t> stonesOf(const model::PackItemDataQV& token) {
  std::vector<std::int32_t> stones;
  for (const std::string_view place : core::split(token.stone, ','))
    if (const std::int32_t stone = core::toInteger(place)) stones.push_back(stone);
  return stones;
}

StoneRing::StoneRing(ui::Window& owner, std::string seal) : Block(owner) {
  // The callback copies `seal`, as the parameter may be gone by the time the layout is built.
  owner.whenBuilt([=, this] {
    for (std::size_t place = 0; place < PLACES; ++place) {
      button(place).add<display::Image>(ui::picture(seal)).moveTo(35, 36);
      // The id is read at the tap and not now, so one handler serves whatever stone show() puts
      // there later.
      owner_.onTap(button(place), [this, place] {
        using generals::InfoRequest;
        core::openWindow("qvwujiangskillinfowin",
                         InfoRequest{.typa = InfoRequest::ITEM, .id = stones_[place]});
      });
      button(place).setTouchable(false);
    }
  });
}

ui::BrelNewButton& StoneRing::button(std::size_t place) const {
  // Places count from 0 in the code and from 1 in the layout: place 0 is "button_1".
  return *owner_.ui<ui::BrelNewButton>("button_" + std::to_string(place + 1));
}

display::Image& StoneRing::addDragon(double width, double height) {
  ui::BrelPanel& disc = *owner_.ui<ui::BrelPanel>("disc");
  auto& dragon = disc.add<display::Image>(ui::picture("bigset", "Qvqinglongbg"));
  dragon.resize(width, height);
  dragon.moveTo((disc.area().width - width) / 2, (disc.area().height - height) / 2);
  return dragon;
}

void StoneRing::show(const model::PackItemDataQV& token) {
  for (std::size_t place = 0; place < PLACES; ++place) {
    stones_[place] = numberAt(token.stone, place);
    const auto stone = model::ItemLib::getInstance().getItem(stones_[place]);
    showStone(owner_, place + 1, stone.get(), 130);
    // An id without a definition is treated as an empty place: no picture, no nameplate and no
    // tap.
    button(place).setTouchable(stone != nullptr);
  }
}

}  // namespace token
