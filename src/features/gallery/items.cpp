/*
 * Shows items in several forms: cells, icons, a reward list and detailed gear cards. Sample
 * records come from gear, which builds one from an item number and JSON fields. fillItems runs the
 * three parts in turn, and they place their widgets one below the other on the same shelf.
 */
#include "features/gallery/shelf.h"
#include "ui/blocks/gear_detail.h"
#include "ui/blocks/item_cell.h"
#include "ui/blocks/item_icons.h"
#include "ui/blocks/pack_icon.h"
#include "ui/blocks/reward_list.h"

namespace gallery {
namespace {

using model::PackItemDataQV;
using Row = model::PackItemLibQV::Row;

// Takes the fields by value, so it can add itemid to them; without fields the record is given the
// item number alone.
Row gear(std::int32_t item, platform::Json fields = platform::Json::object()) {
  fields["itemid"] = item;
  auto row = std::make_shared<PackItemDataQV>();
  row->setData(core::Fields(std::move(fields)));
  return row;
}

void cells(Shelf& shelf) {
  shelf.heading("物品格");
  shelf.place<ui::ItemCell>("平常", 170).show(10854);
  shelf.place<ui::ItemCell>("数量", 170).show(20056, 12);
  shelf.place<ui::ItemCell>("大数", 170).show(21107, 1234567890);
  // The caption marks 7 as an item that isn't recognised; it returns for the same purpose in the
  // icons and the rewards.
  shelf.place<ui::ItemCell>("不识", 170).show(7);
  shelf.place<ui::ItemCell>("空", 170);

  shelf.heading("图标");
  // Sets the data before placing the icon, because Shelf::arrange goes by the size a piece has at
  // that moment.
  const auto worn = [&](const char* caption, Row piece) {
    auto icon = std::make_unique<ui::IconQVpackitem>(ui::IconQVpackitem::GEAR);
    icon->setData(std::move(piece));
    shelf.place(caption, std::move(icon));
  };
  worn("锁定", gear(10426, {{"islock", 1}}));
  worn("点化", gear(10833, {{"sxv", 8}}));
  worn("套装", gear(11241, {{"effect", 1}}));
  worn("俱全", gear(12454, {{"sxv", 45}, {"effect", 1}, {"islock", 1}}));

  using Icon = ui::IconQVShopItem;
  shelf.place<Icon>("品质", 21108);
  shelf.place<Icon>("紫框", 21100, 156, 156, Icon::VIOLET);
  shelf.place<Icon>("说明", 20098, 156, 156, Icon::DESCRIBED);
  shelf.place<Icon>("持有", 21101, 156, 156, Icon::HELD);
  shelf.place<Icon>("不识", 7, 156, 156, Icon::DESCRIBED);
}

void rewards(Shelf& shelf) {
  shelf.heading("奖励");
  auto& paper = shelf.place<ui::BrelPanel>("末一个不识", "AframeBox10", Shelf::WIDTH, 270);
  auto& tiles = paper.add<ui::RewardList>(156);
  tiles.moveTo(44, 80);
  tiles.show(model::readRewards(
      "coin,0,400000|money,0,100|pack,21104,50|gem,20039,1|md5,11356,1|pack,7,3"));
}

void details(Shelf& shelf) {
  const auto card = [&](const char* caption, Row piece, bool collapsed = false) {
    auto detail = std::make_unique<ui::GearDetail>(900);
    detail->collapsed(collapsed);
    detail->show(std::move(piece));
    detail->moveTo(40, 40);
    // The card is filled first because the panel's height comes from it: 80 is the 40 above plus
    // 40 below. contentHeight is read before detail is moved into the panel.
    shelf.place<ui::BrelPanel>(caption, "AframeBox10", Shelf::WIDTH, detail->contentHeight() + 80)
        .add(std::move(detail));
  };
  shelf.heading("装备详情");
  const Row sword = gear(10854, platform::Json::parse(R"({
      "zd": 9, "zdv": 4860, "zd1": 2, "zdv1": 86, "zd2": 15, "zdv2": 240, "zd3": 13, "zdv3": 175,
      "zd4": 5, "zdv4": 18400, "sxid": 26, "sxv": 32, "bs": "20096,20139,0,0", "effect": 1009,
      "effect_num": 5, "anjin": "9,1,0,120|1011,0,1|15,0,8,0"})"));
  card("暗金与套装", sword);
  card("收起", sword, true);
  card("部将的装备", gear(90022, {{"zd", 2}, {"zdv", 18}}));
}

void fillItems(Shelf& shelf) {
  cells(shelf);
  rewards(shelf);
  details(shelf);
}

const Section itemsSection{50, "items", "物品", fillItems};

}  // namespace
}  // namespace gallery
