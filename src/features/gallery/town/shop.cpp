#include "core/snsdata.h"
#include "features/town/commands.h"
#include "features/town/shared/prestige_shop.h"
#include "frame/window_table.h"
#include "model/items.h"
#include "model/town/items.h"

namespace gallery {
namespace {

using model::OlderItemLib;
using model::ShopItemData;

// Items as the older town knew them. The last is in today's catalogue too, so that it can be put
// into today's bag.
struct OlderGoods {
  double id;
  std::int32_t like;  // the item of today whose picture it has; 0 for silver
  const char *title, *type, *text;
  const char* quality;
  double level, power, fangyu;
};
constexpr OlderGoods OLDER_GOODS[] = {
    {501, 10854, "玄铁重剑", "equip", "重剑无锋，大巧不工。", "4", 20, 120, 0},
    {502, 10426, "藤编甲", "wear", "浸过桐油的老藤，刀枪不入，唯独怕火。", "3", 10, 0, 86},
    {503, 10011, "凤翅铁盔", "wear", "戴上它，流矢也不过叮当一响。", "5", 80, 0, 260},
    {504, 0, "银票", "shipin", "可往钱庄兑取银币。", "0", 1, 0, 0},
    {21104, 21104, "兵法残卷", "other", "虫蛀的竹简，拼起来仍可一读。", "2", 1, 0, 0},
};

ShopItemData definitionOf(const OlderGoods& goods) {
  ShopItemData item;
  item.id = goods.id;
  item.title = goods.title;
  item.resname = goods.like ? model::ItemLib::getInstance().id2res(goods.like) : "item_99991";
  item.type = goods.type;
  item.fulltext = goods.text;
  item.level = goods.level;
  item.power = goods.power;
  item.fangyu = goods.fangyu;
  item.skills = {{"skill7", goods.quality}, {"skill12", "15"}};
  return item;
}

// Without a server nobody answers the shop, so the gallery does.
void answerInItsPlace() {
  platform::Json list;
  for (const OlderGoods& goods : OLDER_GOODS)
    list.push_back({{"itemid", goods.id}, {"itemcount", 1}, {"price", 150}});
  core::send(town::UI_GETSWLIST, net::Reply(platform::Json{{"ret", 0}, {"list", list}}));
}

std::unique_ptr<ui::Window> makeShop(const core::WindowRequest&) {
  for (const OlderGoods& goods : OLDER_GOODS)
    OlderItemLib::getInstance().setItem(std::make_shared<const ShopItemData>(definitionOf(goods)));
  auto shop = town::makePrestigeShop();
  shop->ended.listen([] { OlderItemLib::getInstance().freedata(); });
  if (core::snsdata::getInstance().SID.empty()) answerInItsPlace();
  return shop;
}

using namespace frame::steps;
const frame::Windows galleryShopRows{[](frame::WindowTable& table) {
  table.reuse<ui::GameNewWindow>("gallery_shop").made(makeShop).once(add).then(name, show);
}};

}  // namespace
}  // namespace gallery
