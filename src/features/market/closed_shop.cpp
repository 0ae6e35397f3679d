#include "features/market/tabs.h"
#include "ui/blocks/backdrop.h"
#include "ui/item_window.h"

namespace market {
namespace {

// The shutters of a shop, and the notice on them.
class ClosedShop final : public ui::GameItemWindow {
 public:
  explicit ClosedShop(std::string_view reasonKey) {
    loadUIXml();
    setTexts({{"notice", reasonKey}});
  }

 private:
  ui::Backdrop shutters_{*this, "shutters", "market_closed", "jpg"};
};

}  // namespace

void closeShop(ui::BrelPanel& shop, std::string_view reasonKey) {
  constexpr const char* NAME = "closed_shop";
  if (auto* closed = shop.find(NAME)) closed->removeFromParent();
  if (reasonKey.empty()) return;
  auto& closed = shop.add<ClosedShop>(reasonKey);
  closed.setName(NAME);
  // It stands on the ground, so a low screen cuts off its top.
  closed.setY(shop.area().height - closed.ui<ui::BrelPanel>("shutters")->area().height);
}

}  // namespace market
