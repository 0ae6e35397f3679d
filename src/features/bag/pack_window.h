#pragma once

#include "actions/steps.h"
#include "features/bag/shared/bag_cell.h"
#include "ui/blocks/picture_file.h"
#include "ui/blocks/row_list.h"
#include "ui/blocks/tab_set.h"
#include "ui/game_window.h"

namespace bag {

// One compartment of the chest, with its cell. It is lit when it holds gear of the best quality.
template <CellStyle STYLE>
class Compartment final : public display::Container {
 public:
  Compartment() { cell_.moveTo(5, 6); }
  void setData(const Row& row) {
    cell_.setData(row);
    light_.setVisible(row && row->isHeroGear() && row->pinzhi() == 5);
  }

 private:
  display::Image& well_ = add<display::Image>(ui::picture("bag_compartment"));
  display::Image& light_ = add<display::Image>(ui::picture("bag_compartment_lit"));
  IconQVpackiitemList& cell_ = add<IconQVpackiitemList>(STYLE);
};

// The page "pack": the hero's unworn gear on one tab, and all else that he carries on the other.
class QVPackWindowEx final : public ui::GameNewWindow {
 public:
  QVPackWindowEx() { loadUIXml(); }

  void showTypa2();  // turns to the item tab
  void showSalePanel();
  void show() override;

 private:
  void onInitUIComplete() override;
  void reSetScalingWin() override;
  void remove_stage_handler() override;

  void onPackChanged(const actions::PackItemChange& change);
  void listGear();
  void listItems();
  void updatePack1();
  void updatePack2();
  void writeCount();
  void showTab();
  void placeGlowKnob();

  ui::TabSet tabs_{*this, "tabs", {"pack_zhuangbei", "pack_wupin"}};
  ui::RowList<Compartment<CellStyle::Gear>, Row> gear_{*this, "containerlist"};
  ui::RowList<Compartment<CellStyle::Item>, Row> items_{
      *this, "container_itemlist", "pack_no_items", {.leastGap = 4, .onWood = true}};
  ui::PictureFile lid_;
  display::Watch<ui::GameWindow> salePanel_;
  bool itemsOutdated_ = false;  // they changed while a dialog kept the item tab still
};

}  // namespace bag
