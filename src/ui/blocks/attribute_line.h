#pragma once

// An attribute and its value: as words for a text of the layout, or as a line of its own that also
// tells what the next step brings.
//
//   text.setText(Attribute{5, 12, Attribute::PERCENT}.text());  // 气血+12%
//   panel.add<AttributeLine>(600).show({9, now}, next);         // 攻击 120 → 135

#include <cstdint>
#include <optional>
#include <string>

#include "ui/widgets/text.h"

namespace ui {

struct Attribute {
  enum Unit { POINTS, PERCENT };

  std::int32_t id = 0;
  double value = 0;
  Unit unit = POINTS;

  std::string name() const;    // "" for an id that has none
  std::string amount() const;  // 12%
  std::string text() const;    // 气血+12%
};

class AttributeLine : public display::Container {
 public:
  static constexpr double HEIGHT = 52;
  enum class Ground { Paper, Dark };

  explicit AttributeLine(double width, Ground ground = Ground::Paper);

  void show(const Attribute& now, std::optional<double> next = {});  // no `next` at the last step

 private:
  const Ground ground_;
  BrelNewText *name_, *now_, *arrow_, *next_;
};

}  // namespace ui
