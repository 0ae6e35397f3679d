/*
 * Shows one section of the widget kit at a time, with a row of buttons made from the registered
 * sections. The buttons are built once the layout is ready and the scrolling view when the window
 * is scaled; choose then refills that view with a new shelf at each pick.
 */
#include "display/scroller.h"
#include "features/gallery/shelf.h"
#include "frame/window_table.h"

namespace gallery {
namespace {

constexpr int ACROSS = 6;

// For those who make screens: every widget and block of the kit, in each of its states.
class Gallery final : public ui::GameNewWindow {
 public:
  Gallery() { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    int place = 0;
    for (const auto& [order, section] : Section::all()) {
      auto& button = ui<ui::BrelPanel>("sections")
                         ->add<ui::BrelNewButton>("AbuttonCommonBlue", section->label);
      button.setName(section->id);
      button.resize(170, 100);
      button.fontSize(45);
      // Six buttons to a row: the ninth has place 8, so column 2 of row 1, at 368, 130.
      button.moveTo(20 + place % ACROSS * 174, 22 + place / ACROSS * 108);
      onTap(button, [this, chosen = section] { choose(*chosen); });
      ++place;
    }
  }

  void reSetScalingWin() override {
    ui<ui::BrelPanel>("rootWin")->put(*ui("scalingWin"), 1);
    view_ = &ui<ui::BrelPanel>("scalingWin")->add<display::Scroller>(1080, scalingHeight - 100);
    view_->setY(50);
    // Needs view_, so it comes last; the map is sorted, so this is the section with the lowest
    // order.
    choose(*Section::all().begin()->second);
  }

  void choose(const Section& section) {
    for (DisplayObject* each : ui<ui::BrelPanel>("sections")->children())
      if (auto* button = dynamic_cast<ui::BrelNewButton*>(each))
        button->ResetBgImg(button->name() == section.id ? "AbuttonCommonRed" : "AbuttonCommonBlue");
    // Drops the old shelf and goes back to the top, or the new section would open at the old
    // scroll position.
    view_->content().clear();
    view_->setPosition({});
    auto& shelf = view_->content().add<Shelf>();
    shelf.setX((1080 - Shelf::WIDTH) / 2);
    section.fill(shelf);
  }

  display::Scroller* view_ = nullptr;
};

using namespace frame::steps;
const frame::Windows galleryRows{[](frame::WindowTable& table) {
  table.page<Gallery>("gallery").once(add).then(name, show, add, hideBar);
}};

}  // namespace
}  // namespace gallery
