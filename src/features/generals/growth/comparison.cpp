/*
 * Draws a general's present standing next to one that the caller supplies, with a gain beside each
 * attribute. Field ids are put together from a side or a quality's mark, so the layout must use
 * the same names. The present side is read from the shared record on every show, so callers repeat
 * the call after a change; luck is set by a separate call.
 */
#include "features/generals/growth/comparison.h"

#include "features/generals/shared/looks.h"

namespace generals {

Comparison::Comparison(const General& general) : general_(general) {
  loadUIXml();
}

void Comparison::onInitUIComplete() {
  for (const char* id : {"portrait_now", "portrait_next"}) {
    ui::BrelPanel& place = *ui<ui::BrelPanel>(id);
    // The scale makes the portrait exactly as high as its place.
    place.add<Portrait>(place.area().height / Portrait::HEIGHT).show(general_);
  }
  setTexts({{"label_luck", "wj_xingyun"}, {"text_hint", "wj_xingyunchenggong"}});
  for (const Quality& quality : QUALITIES)
    setTexts({{std::string("label_") + quality.mark, quality.labelKey}});
}

// All keeps to the lower edge. The backdrop loses its top, and the figures shrink where they stand.
void Comparison::fit(double height) {
  // At a height of 1100, cut is 100 and scale is (900 - 100 - 24) / 820, about 0.95. The figures
  // then start at 900 - 776 = 124, which is 24 below the cut. From 1144 upward they keep their
  // full size.
  constexpr double DRAWN_FOR = 1200, FLOOR = 900, FIGURES = 820, HEADROOM = 24;
  const double cut = DRAWN_FOR - height;
  const double scale = std::min(1.0, (FLOOR - cut - HEADROOM) / FIGURES);
  setY(-cut);
  setClip(display::Rect{0, cut, 1080, height});
  for (const char* id : {"figure_now", "figure_next"}) {
    ui::BrelPanel& figure = *ui<ui::BrelPanel>(id);
    figure.moveTo(figure.x() + figure.area().width * (1 - scale) / 2, FLOOR - FIGURES * scale);
    figure.setScale(scale);
  }
  // Halfway up the scaled figures, so the arrow stays level with their middle.
  ui("image_arrow")->setY(FLOOR - FIGURES * scale / 2);
}

// The gain is text from the caller and is written as it comes, so it may also be a placeholder
// such as dashes.
void Comparison::show(const Standing& next, const Gain& gain) {
  showSide("now", {general_->pinjie, general_->xing});
  showSide("next", next);
  for (const Quality& quality : QUALITIES) {
    write(std::string("text_") + quality.mark, std::to_string((*general_).*quality.value));
    write(std::string("gain_") + quality.mark, gain(quality));
  }
}

void Comparison::showSide(const std::string& side, const Standing& standing) {
  write("name_" + side, nameOf(*general_));
  inkByGrade(*ui<ui::BrelNewText>("name_" + side), standing.grade);
  // Every star gets a picture each time, so a lower standing also clears earlier stars; with 0
  // none is lit.
  for (std::int32_t star = 1; star <= MOST_STARS; ++star)
    ui<display::Image>("star_" + side + std::to_string(star))
        ->setTexture(ui::picture(star <= standing.stars ? "wujiangxing2" : "wujiangxing1"));
}

void Comparison::showLuck(std::int32_t luck, std::int32_t cap, bool succeeded) {
  constexpr ui::Duration TIME = std::chrono::milliseconds{300};
  if (succeeded)
    luck_.overflow(luck, cap, TIME);
  else
    luck_.glide(luck, cap, false, TIME);
}

}  // namespace generals
