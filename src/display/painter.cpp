/*
 * Places pictures as quads and leaves the drawing itself to `quad` in a derived painter. `Inside`
 * and `Clip` save the look or view they replace and put it back when they end, so they must end in
 * the reverse order of their making. The view is in window pixels, so areas go through the look's
 * matrix before they meet it.
 */
#include "display/painter.h"

namespace display {

void Painter::picture(const Texture& texture, const Rect& place, Rgb tint) {
  part(texture, {0, 0, texture.width, texture.height}, place, tint);
}

void Painter::part(const Texture& texture, const Rect& part, const Rect& place, Rgb tint) {
  if (!texture || part.empty()) return;
  // The packer has cut the transparent borders off, so some of the part may have no pixels.
  const Rect there = part.intersected(texture.content);
  if (there.empty()) return;
  const double stretchX = place.width / part.width, stretchY = place.height / part.height;
  const double pixelsX = texture.area.width / texture.content.width;
  const double pixelsY = texture.area.height / texture.content.height;
  // Shifts by what was cut off: if a picture 100 wide is laid 200 wide and its content starts at
  // 10, the quad starts 20 into `place`.
  quad(texture,
       {texture.area.x + (there.x - texture.content.x) * pixelsX,
        texture.area.y + (there.y - texture.content.y) * pixelsY, there.width * pixelsX,
        there.height * pixelsY},
       {place.x + (there.x - part.x) * stretchX, place.y + (there.y - part.y) * stretchY,
        there.width * stretchX, there.height * stretchY},
       tint);
}

bool Painter::shows(const Rect& place) const {
  return !look_.matrix.bounds(place).intersected(view_).empty();
}

void Painter::ifSeen(const Rect& place, std::function<void()> seen) {
  // Knows nothing of what is drawn later, so a covered place counts as seen here.
  if (shows(place)) seen();
}

void Painter::through(const std::shared_ptr<Filter>&, const Rect&,
                      const std::function<void()>& draw) {
  draw();
}

Painter::Inside::Inside(Painter& painter, const Matrix& matrix, double alpha, double grey,
                        bool additive)
    : painter_(painter), outer_(painter.look_) {
  Look& look = painter.look_;
  look.matrix = outer_.matrix * matrix;
  // Alphas multiply, so 0.5 inside 0.5 gives 0.25, while grey takes the stronger of the two.
  look.alpha *= alpha;
  look.grey = std::max(look.grey, grey);
  look.additive |= additive;
}

Painter::Clip::Clip(Painter& painter, const Rect& area) : painter_(painter), outer_(painter.view_) {
  painter.view_ = outer_.intersected(painter.look_.matrix.bounds(area));
}

}  // namespace display
