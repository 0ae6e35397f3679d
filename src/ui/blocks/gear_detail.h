#pragma once

// The full description of one piece of gear, in colours for a paper ground: picture, name, score,
// attributes, gems, dark gold and set. Its height follows its content.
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
    std::string effect;  // the n-th part's effect is active once any n parts are worn
    bool worn = false;
  };
  std::string name;
  std::vector<Part> parts;
};

class GearDetail : public display::Container {
 public:
  explicit GearDetail(double width = 900);

  // Look-ups in tables that only the screen knows. Where one isn't set, the set or the line of the
  // dark-gold skill is left out.
  std::function<GearSet(const model::PackItemDataQV&)> setOf;
  std::function<std::string(std::int32_t id)> darkGoldBonus;

  void show(model::PackItemLibQV::Row piece);  // none: only an empty frame

  bool collapsible() const;  // the piece has dark gold or a set
  bool collapsed() const { return collapsed_; }
  void collapsed(bool collapsed);  // hides the dark gold and the set

 private:
  void fill();
  void addHead(const model::PackItemDataQV& piece);
  void addAttributes(const model::PackItemDataQV& piece, double top);
  void addGems(const model::PackItemDataQV& piece, double top);
  void addDarkGold(std::string_view entries);
  void addSet(const GearSet& set);
  double addRule();  // draws a line below the content so far; returns the y at which to go on
  void addWords(const display::Rect& box, display::Rgb colour, std::string_view text,
                double size = 32);

  const double width_;
  ItemCell& cell_;
  Container& lines_ = add<Container>();
  bool collapsed_ = false;
};

}  // namespace ui
