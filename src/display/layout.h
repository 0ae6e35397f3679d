#pragma once

#include <deque>
#include <span>
#include <string>

#include "display/markup.h"

namespace display {

// Lays characters into lines, in points. New ones cost only the line on which they begin.
class Layout {
 public:
  struct Rules {
    double width = 0;  // lines wrap here; 0: they don't
    double size = 30;
    FaceId face = TEXT_FACE;
    double gap = 0;     // extra room between lines
    double shrink = 1;  // multiplies all sizes
    friend bool operator==(const Rules&, const Rules&) = default;
  };
  struct Placed {
    Character character;
    float x = 0;  // where it stands in its line
  };
  // A line is as high as its largest letters: an em.
  struct Line {
    std::size_t begin = 0, end = 0;  // counted from the first character ever
    double top = 0;                  // measured from the first line ever
    double size = 0;
    double width = 0;  // without the blanks at its end
  };

  explicit Layout(Fonts::Faces& faces) : faces_(faces) {}

  void clear();
  void append(std::span<const Character> characters);
  void dropLines(std::size_t count);
  void arrange(const Rules& rules);
  // Shrinks the sizes as far as needed for all lines to fit, and for every word to stand on one.
  void arrangeToFit(Rules rules, double width, double height);

  const std::deque<Line>& lines() const { return lines_; }
  const Placed& at(std::size_t index) const { return letters_[index - dropped_]; }
  double top(const Line& line) const { return line.top - lines_.front().top; }
  double width() const;  // the widest line's
  double height() const;
  double sizeOf(const Accent& accent) const {
    return (accent.size ? accent.size : rules_.size) * rules_.shrink;
  }
  FaceId faceOf(const Accent& accent) const { return accent.faced ? accent.face : rules_.face; }
  std::string text() const;

 private:
  void wrap(std::size_t from);
  Line lineFrom(std::size_t from);

  Fonts::Faces& faces_;
  Rules rules_;
  std::deque<Placed> letters_;
  std::deque<Line> lines_;
  std::size_t dropped_ = 0;
  bool complete_ = false;  // all letters stand on lines
  bool torn_ = false;      // a word was too long for its line
};

}  // namespace display
