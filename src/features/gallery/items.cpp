#include "features/gallery/shelf.h"
#include "ui/blocks/attribute_line.h"
#include "ui/blocks/gear_detail.h"
#include "ui/blocks/item_cell.h"
#include "ui/blocks/item_icons.h"
#include "ui/blocks/reward_list.h"

namespace gallery {
namespace {

using model::PackItemDataQV;
using Row = model::PackItemLibQV::Row;
using Caption = ui::ItemCell::Caption;

Row gear(std::int32_t item, platform::Json fields = platform::Json::object()) {
  fields["itemid"] = item;
  auto row = std::make_shared<PackItemDataQV>();
  row->setData(core::Fields(std::move(fields)));
  return row;
}

Row stack(std::int32_t item, std::int32_t count) {
  auto row = std::make_shared<PackItemDataQV>();
  row->setOldPackData(item, count);
  return row;
}

void cells(Shelf& shelf) {
  const auto cell = [&](const char* caption, Caption words) -> auto& {
    return shelf.place<ui::ItemCell>(caption, 170, words);
  };
  shelf.heading("物品格");
  cell("平常", Caption::Level).show(gear(10011));
  cell("锁定", Caption::Level).show(gear(10426, {{"islock", 1}}));
  cell("点化", Caption::Level).show(gear(10833, {{"sxv", 8}}));
  cell("套装", Caption::Level).show(gear(11241, {{"effect", 1}}));
  cell("俱全", Caption::Level).show(gear(12454, {{"sxv", 45}, {"effect", 1}, {"islock", 1}}));
  cell("数量", Caption::Title).show(stack(20056, 12));
  cell("大数", Caption::Title).show(21107, 1234567890);
  cell("长名", Caption::Title).show(gear(11356));
  cell("不识", Caption::Title).show(7);
  cell("空", Caption::Title);

  using Icon = ui::IconQVShopItem;
  shelf.heading("图标");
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

void attributes(Shelf& shelf) {
  using ui::Attribute;
  using Ground = ui::AttributeLine::Ground;
  shelf.heading("属性");
  for (const Ground ground : {Ground::Paper, Ground::Dark}) {
    auto& panel = shelf.place<ui::BrelPanel>(
        "", ground == Ground::Paper ? "AframeBox10" : "AframeBox13", 476, 270);
    double y = 30;
    const auto line = [&](Attribute now, std::optional<double> next) {
      auto& added = panel.add<ui::AttributeLine>(416, ground);
      added.moveTo(30, std::exchange(y, y + ui::AttributeLine::HEIGHT));
      added.show(now, next);
    };
    line({9, 4860}, 5120);
    line({17, 640}, 615);
    line({48, 12.5, Attribute::PERCENT}, 15);
    line({5, 1284600}, std::nullopt);
  }
}

void details(Shelf& shelf) {
  const auto card = [&](const char* caption, Row piece, bool collapsed = false) {
    auto detail = std::make_unique<ui::GearDetail>(900);
    detail->collapsed(collapsed);
    detail->show(std::move(piece));
    detail->moveTo(40, 40);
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
  attributes(shelf);
  details(shelf);
}

const Section itemsSection{50, "items", "物品", fillItems};

}  // namespace
}  // namespace gallery
