#pragma once

// All about one piece of gear, for paper: picture, name, score, attributes, gems, dark gold and
// set. It is as high as what it has to tell.
//
//   auto& detail = panel.add<GearDetail>(900);
//   detail.setOf = [](const auto& piece) { return GearSet{...}; };
//   detail.show(row);  // again when a reply has changed the row
//   enhance.enabled(canBeEnhanced(*row));

#include <functional>
#include <string>
#include <vector>

#include "ui/blocks/item_cell.h"

namespace ui {

bool canBeEnhanced(const model::PackItemDataQV& piece);

struct GearSet {
  struct Part {
    std::string name;
    std::string effect;  // that of the n-th part comes with any n parts
    bool worn = false;
  };
  std::string name;
  std::vector<Part> parts;
};

class GearDetail : public display::Container {
 public:
  explicit GearDetail(double width = 900);

  // What only the screen's tables know. Without them the set, and the line of a dark-gold skill,
  // are left out.
  std::function<GearSet(const model::PackItemDataQV&)> setOf;
  std::function<std::string(std::int32_t id)> darkGoldBonus;

  void show(model::PackItemLibQV::Row piece);  // none: only an empty frame

  bool collapsible() const;  // the piece has dark gold or a set
  bool collapsed() const { return collapsed_; }
  void collapsed(bool collapsed);  // those two are left out

 private:
  void fill();
  void addHead(const model::PackItemDataQV& piece);
  void addAttributes(const model::PackItemDataQV& piece, double top);
  void addGems(const model::PackItemDataQV& piece, double top);
  void addDarkGold(std::string_view entries);
  void addSet(const GearSet& set);
  double addRule();  // below all that stands; gives the place at which to go on
  void addWords(const display::Rect& box, display::Rgb colour, std::string_view text,
                double size = 32);

  const double width_;
  ItemCell& cell_;
  Container& lines_ = add<Container>();
  bool collapsed_ = false;
};

}  // namespace ui
