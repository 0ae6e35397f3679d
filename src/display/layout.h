#pragma once

#include <span>
#include <string>
#include <vector>

#include "display/markup.h"

namespace display {

// Lays characters into lines, in points.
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
    std::size_t begin = 0, end = 0;  // its characters
    double top = 0;
    double size = 0;
    double width = 0;  // without the blanks at its end
  };

  explicit Layout(Fonts::Faces& faces) : faces_(faces) {}

  void set(std::span<const Character> characters);
  void arrange(const Rules& rules);
  // Shrinks the sizes as far as needed for all lines to fit, and for every word to stand on one.
  void arrangeToFit(Rules rules, double width, double height);

  const std::vector<Line>& lines() const { return lines_; }
  const Placed& at(std::size_t index) const { return letters_[index]; }
  double width() const;  // the widest line's
  double height() const;
  double sizeOf(const Accent& accent) const {
    return (accent.size ? accent.size : rules_.size) * rules_.shrink;
  }
  FaceId faceOf(const Accent& accent) const { return accent.faced ? accent.face : rules_.face; }
  std::string text() const;

 private:
  void wrap();
  Line lineFrom(std::size_t from);

  Fonts::Faces& faces_;
  Rules rules_;
  std::vector<Placed> letters_;
  std::vector<Line> lines_;
  bool arranged_ = false;  // all letters stand on lines
  bool torn_ = false;      // a word was too long for its line
};

}  // namespace display
