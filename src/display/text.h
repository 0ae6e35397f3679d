#pragma once

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "display/object.h"

namespace display {

enum class HAlign { Left, Center, Right };
// The last is for a log: from the top while it fits, then with its end in view.
enum class VAlign { Top, Center, Bottom, WARTEXT };

// A border of light or dark around letters: how far it reaches, and how hard it is (8 is a solid
// line, 2 a soft shine).
struct Rim {
  Rgb colour = 0;
  double reachX = 2;
  double reachY = 2;
  double strength = 8;
  // Only for letters that the ground would swallow, and these are bold: a dark rim is for the light
  // ones on paper, and a light rim for the dark ones on a dark ground.
  bool onlyFaint = false;
  friend bool operator==(const Rim&, const Rim&) = default;
};

struct TextStyle {
  std::string font = "text";  // a name that is registered with Fonts
  double size = 30;
  Rgb colour = WHITE;
  bool bold = false;
  friend bool operator==(const TextStyle&, const TextStyle&) = default;
};

struct Character;

// Letters in a box. Lines wrap at the box's width, Chinese between any two characters that may
// part. What doesn't fit in the height is shown all the same, unless the text shrinks to fit; only
// one that is aligned to the bottom leaves out its oldest lines.
class Text : public DisplayObject {
 public:
  Text(double width, double height, std::string_view text = "", TextStyle style = {});
  ~Text() override;

  void setText(std::string_view plain);
  // Font tags with colour, size and face, bold, paragraphs, breaks and character references. What
  // is damaged, or nested deeper than any that we write, shows as it stands.
  void setMarkup(std::string_view markup);
  const std::string& text() const;  // its characters, without markup

  const TextStyle& style() const;
  void setFont(std::string name);
  void setSize(double size);
  void setColour(Rgb colour);
  void setBold(bool bold);
  void setRim(const Rim& rim);
  void clearRim();
  void setAlign(HAlign horizontal);
  void setAlign(VAlign vertical);
  void setAlign(HAlign horizontal, VAlign vertical);
  void setWrap(bool wrap);
  void setAutoShrink(bool shrink);
  void setLineGap(double gap);

  Rect textBounds() const;  // around the letters, in own coordinates
  std::size_t lineCount() const;
  // How far each line that isn't blank reaches down from the first one's top.
  std::vector<double> lineEnds() const;

  // The box; it is also the extent.
  void setWidth(double width) override;
  void setHeight(double height) override;
  Rect extent() const override;
  void draw(Painter& painter) const override;

 private:
  struct Content;
  void show(std::span<const Character> characters);
  template <class T>
  void change(T& field, T value);

  std::unique_ptr<Content> content_;
};

}  // namespace display
