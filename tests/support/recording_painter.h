/*
 * Turns the drawing of an object into a list that a test can read. Each `quad` or `fill` that the
 * object causes adds one piece, in the order of drawing, with its place already put through the
 * current matrix.
 */
#pragma once

#include <string>
#include <vector>

#include "display/object.h"
#include "display/painter.h"

// Keeps what is drawn, in place of drawing it.
class RecordingPainter : public display::Painter {
 public:
  struct Piece {
    std::weak_ptr<const display::Sheet> sheet;  // none for a plain colour
    display::Rect pixels;
    display::Rect place;  // in device pixels
    display::Rgb tint;
    display::Look look;
  };

  explicit RecordingPainter(const display::Rect& view = {0, 0, 1080, 1920}) { view_ = view; }

  // The result refers to `pieces`, which the next call clears; copy it to compare two drawings.
  const std::vector<Piece>& record(const display::DisplayObject& object) {
    pieces.clear();
    object.drawInPlace(*this);
    return pieces;
  }

  void fill(const display::Rect& place, display::Rgb colour) override {
    pieces.push_back({{}, {}, look_.matrix.bounds(place), colour, look_});
  }

  std::vector<Piece> pieces;

 protected:
  void quad(const display::Texture& texture, const display::Rect& pixels,
            const display::Rect& place, display::Rgb tint) override {
    pieces.push_back({texture.sheet, pixels, look_.matrix.bounds(place), tint, look_});
  }
};
