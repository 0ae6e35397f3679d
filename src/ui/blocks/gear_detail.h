#pragma once

// The full description of one piece of gear, for a paper ground: picture, name, score, attributes,
// gems, dark gold and set. Its lines have names, such as "text_lname" or "tao_name_2".
//
//   auto& detail = panel.add<GearDetail>(880, GearLook{.setColours = ORANGE_SET});
//   detail.show(row);  // again when a reply has changed the row
//   enhance.enabled(canBeEnhanced(*row));

#include <string>

#include "model/bag.h"
#include "ui/widgets/text.h"

namespace ui {

// How a screen treats a general's gear.
enum class GearForm {
  ByType,  // a grade in place of level and score, and its own rule of enhancement
  Hero,    // like a hero's gear
  Row,     // as ByType, but by the hero's rule while the piece has no special attribute
};
bool canBeEnhanced(const model::PackItemDataQV& piece, GearForm form = GearForm::ByType);

struct SetColours {
  display::Rgb idle, worn, lit;  // any line at rest, a worn part's name, a bonus that is in force
};
inline constexpr SetColours OLIVE_SET{0x888888, 0x999900, 0x009900};
inline constexpr SetColours ORANGE_SET{0x807774, 0xF28720, 0x1FBC18};

struct GearLook {
  GearForm form = GearForm::ByType;
  SetColours setColours = OLIVE_SET;
  bool darkGold = true;          // the section shows if the piece has dark gold
  bool set = true;               // shows the set's section, and its overlay on the picture
  bool setFirst = false;         // the set stands above the dark gold
  bool glowsAlone = false;       // an enhancement glows even without a special attribute
  std::string gemJoint = "\t ";  // between a gem's name and its description
  double corner = 0;   // width left free for a button at the top right; else a seal stands there
  bool inRow = false;  // the parts have the fixed heights of a list's row, not those of the content
};

class GearDetail : public display::Container {
 public:
  explicit GearDetail(double width = 880, GearLook look = {});

  void show(model::PackItemLibQV::Row piece);  // null: only an empty frame
  double contentHeight() const { return bottom_; }

  bool collapsible() const;  // the piece has dark gold or a set
  bool collapsed() const { return collapsed_; }
  void collapsed(bool collapsed);  // hides the dark gold and the set

 private:
  void fill();
  void addPicture();
  void addHead();
  void addAttributes(double top, double pitch);
  void addGems(double top, double pitch);
  void addDarkGold();
  void addSet();
  Container& addSection(const char* name, double height);

  const double width_;
  const GearLook look_;
  model::PackItemLibQV::Row piece_;
  double bottom_ = 0;
  bool collapsed_ = false;
};

}  // namespace ui
