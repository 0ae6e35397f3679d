#pragma once

// How a general is shown, wherever that is. A general whom the tables lack has his type id for a
// name and a stranger's head, and no skills.

#include <string>

#include "features/generals/commands.h"
#include "ui/blocks/picture_file.h"
#include "ui/window.h"

namespace generals {

std::string nameOf(const model::QVWujiangData& general);
display::Texture headOf(const model::QVWujiangData& general);
void inkByGrade(ui::BrelNewText& name, std::int32_t grade);

// Fills the panels "cunrtl_1" to "cunrtl_5" with his skills, grey where they aren't open yet. A tap
// on one explains it. Null empties the panels.
void showSkills(ui::Window& window, const General& general);

// A general at full length. It has its size from the start, and is blank until the file has come.
class Portrait : public display::Container {
 public:
  static constexpr double WIDTH = 394, HEIGHT = 521;
  explicit Portrait(double scale = 1) : size_{0, 0, WIDTH * scale, HEIGHT * scale} {
    setTouchable(false);
  }

  void show(const General& general);  // null shows nobody
  display::Rect extent() const override { return size_; }

 private:
  const display::Rect size_;
  ui::PictureFile file_;
  std::string face_;
};

}  // namespace generals
