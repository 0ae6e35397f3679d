#pragma once

// One row of the bag in its frame. A tap does what suits the item: see ../tap_table.h. A picker
// turns that off, or sets `use_pos`, and listens to `picked`.
//
//   auto& cell = panel.add<bag::IconQVpackiitemList>(bag::CellStyle::Item);
//   cell.setData(row);
//
//   ui::RowList<bag::SmithyTile, bag::Row> books_{*this, "list"};
//   books_.onRows(&bag::SmithyTile::picked, [this](const bag::Row& book) { choose(book); });

#include "model/bag.h"
#include "ui/blocks/framed_picture.h"
#include "ui/blocks/wear_glow.h"
#include "ui/component.h"
#include "ui/widgets/text.h"

namespace bag {

using Row = model::PackItemLibQV::Row;

enum class CellStyle {
  Gear = 1,       // framed by its quality, with its level
  Item = 2,       // on paper, with its title and count
  Described = 4,  // with its title, count and description; a tap does nothing
  Plain = 5,      // the framed picture alone; a tap does nothing
};

struct CellOptions {
  bool showsLock = true;
  bool canTouch = true;
};

class IconQVpackiitemList : public ui::Component {
 public:
  static constexpr double SIDE = 170;  // the frame's side; the captions stand below the frame

  explicit IconQVpackiitemList(CellStyle style, CellOptions options = {});

  void setData(Row row);  // a row that is null or has no definition is an empty place
  void setNullData() { setData(nullptr); }
  void setLock();  // call it after the row's `is_lock` has changed

  const Row& packdata() const { return packdata_; }
  const ui::FramedPicture& frame() const { return frame_; }
  const ui::WearGlow& glow() const { return glow_; }

  int use_pos = 0;  // 1 in the smithy's lists, where books and recipes open nothing
  platform::Signal<const Row&> picked;  // sent at every tap on an item, in any style

 private:
  bool filled() const { return packdata_ && packdata_->spdata; }
  std::string frameName() const;
  void writeCaptions();
  void onClick();

  const CellStyle style_;
  const CellOptions options_;
  Row packdata_;
  ui::FramedPicture& frame_;
  DisplayObject& setMark_;
  ui::WearGlow& glow_;
  DisplayObject& lock_;
  ui::BrelNewText& count_;

 public:
  ui::BrelNewText& text_info;  // the level or title: white, unless its host recolours it
  ui::BrelNewText& Info_text;  // the description
};

// The cell as a row of ui::RowList. With the list's usual gap, tiles stand 10 points apart and
// their rows 60.
template <CellStyle STYLE, int USE_POS = 0>
class BagTile final : public display::Container {
 public:
  BagTile() {
    add<display::Quad>(180, 230).setVisible(false);  // gives the tile its size
    cell.setX(5);
    cell.use_pos = USE_POS;
    cell.picked.listen([this](const Row& row) { picked(row); });
  }
  void setData(const Row& row) { cell.setData(row); }

  IconQVpackiitemList& cell = add<IconQVpackiitemList>(STYLE);
  platform::Signal<const Row&> picked;
};

using GearTile = BagTile<CellStyle::Gear>;
using ItemTile = BagTile<CellStyle::Item>;
using SmithyTile = BagTile<CellStyle::Item, 1>;

}  // namespace bag
