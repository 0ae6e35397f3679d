/*
 * Shows the marks and pointers that draw a player's eye: a red dot, a badge, a pointing hand and a
 * guiding overlay, and after them a wheel that spins. fillGuides places buttons through button,
 * hangs the marks on the references it gets back, and ends with wheel. The handlers hold
 * references to widgets of the same shelf.
 */
#include "core/events.h"
#include "core/language.h"
#include "features/gallery/shelf.h"
#include "ui/blocks/guide_overlay.h"
#include "ui/blocks/marks.h"
#include "ui/blocks/pointing_hand.h"
#include "ui/blocks/wheel.h"
#include "ui/game_window.h"
#include "ui/widgets/pictures.h"

namespace gallery {
namespace {

using core::Language;

ui::BrelNewButton& button(Shelf& shelf, const char* caption, const char* label) {
  auto made = std::make_unique<ui::BrelNewButton>("AbuttonCommonBlue", label);
  made->resize(210, 100);
  made->fontSize(45);
  return shelf.place(caption, std::move(made));
}

void wheel(Shelf& shelf) {
  shelf.heading("转盘");
  auto& wheel = shelf.place<ui::Wheel>("", ui::picture("item1", "qvzp_mao"));
  wheel.setX((Shelf::WIDTH - wheel.width()) / 2);
  // sector lives in the handler, so each spin starts from the last result and moves on by 4,
  // wrapped at SECTORS. When engage refuses, sector stays as it is.
  shelf.action("spin", "转一次", [&wheel, sector = 0]() mutable {
    if (!wheel.engage()) return;
    sector = (sector + 4) % ui::Wheel::SECTORS;
    wheel.spinTo(sector, [] { core::alertWindowQV("转盘停了"); });
  });
}

void fillGuides(Shelf& shelf) {
  shelf.heading("红点与指引");
  button(shelf, "红点", "签 到").add<ui::RedDot>(178, -12).show();
  button(shelf, "角标", "背 包").add<ui::Badge>(Language::getstr("qv_ac_279"), 156, -26).show();

  auto& pointedAt = button(shelf, "手势", "熔 炼");
  auto& guided = button(shelf, "点此遮罩", "出 征");
  guided.setName("overlay");
  shelf.add<ui::PointingHand>().pointAt(pointedAt);
  // The overlay stands above the gallery's own bar, and a second tap ends it.
  shelf.onTap(guided, [&guided, overlay = display::Watch<ui::GuideOverlay>()]() mutable {
    // The watch starts empty, so the first tap passes; later taps return while the overlay still
    // lives.
    if (overlay && !overlay->disposed()) return;
    // Climbs to the enclosing window, so guided must already stand inside one.
    display::Container* page = guided.parent();
    while (!dynamic_cast<ui::GameNewWindow*>(page)) page = page->parent();
    overlay = display::Watch(page->add<ui::GuideOverlay>(guided, Language::getstr("qv_ac_283")));
  });

  wheel(shelf);
}

const Section guidesSection{70, "guides", "指引", fillGuides};

}  // namespace
}  // namespace gallery
