/*
 * Tests the two alerts about items. The update alert chooses its buttons from its data and can
 * lead to a shop; the vip alert waits for its picture, sizes it and is hidden, not removed, when
 * answered. Most tests open an alert by name with an ItemAlert and then tap or measure the parts
 * of its panel.
 */
#include "features/alerts/shared/item_alerts.h"

#include "model/items.h"
#include "support/layers_fixture.h"

namespace {

using alerts::ItemAlert;

struct ItemAlertsTest : LayersFixture {
  int called = 0;
  const std::function<void()> fun = [this] { ++called; };

  ItemAlertsTest() {
    keys.RES_PATH = "pro_res/";
    enter();
  }
  // The panel is the last child of the dialog, and the parts are looked up inside it.
  static display::DisplayObject* part(std::string_view name, std::string_view id) {
    return static_cast<display::Container*>(dialog(name)->children().back())->find(id);
  }
};

TEST_F(ItemAlertsTest, TheButtonsOfAnUpdateFollowFromItsData) {
  const struct {
    ItemAlert alert;
    double ok;
    std::string second;
    int calls;
  } CASES[] = {
      {{.text = "a"}, 270, "", 0},
      {{.text = "b", .fun = fun}, 325, "cancel_btn", 1},
      {{.text = "c", .fun = fun, .withoutCancel = true}, 325, "", 1},
      {{.text = "d", .icon = "item_405", .fun = fun}, 325, "buy_btn", 0},
  };
  for (const auto& [alert, ok, second, calls] : CASES) {
    SCOPED_TRACE(alert.text);
    core::openWindow("alertupdate", alert);
    EXPECT_EQ(placeOf(*dialog("alertupdate")->children().back()),
              (display::Rect{190, 795, 700, 330}));
    EXPECT_EQ(part("alertupdate", "ok_btn")->x(), ok);
    for (const char* id : {"cancel_btn", "buy_btn"})
      EXPECT_EQ(part("alertupdate", id) != nullptr, id == second);
    tap(*part("alertupdate", "ok_btn"));
    EXPECT_EQ(std::exchange(called, 0), calls);
    EXPECT_FALSE(dialog("alertupdate"));
  }
}

TEST_F(ItemAlertsTest, CancelOnlyClosesAndBuyingAsksForTheShop) {
  // Here the data is JSON with numbers. A cancel of 0 doesn't take the button away.
  core::openWindow("alertupdate", platform::Json::parse(R"({"fun": 1, "cancel": 0})"));
  tap(*part("alertupdate", "cancel_btn"));
  EXPECT_FALSE(dialog("alertupdate"));

  auto& items = model::ItemLib::getInstance();
  // The library is shared by the whole program, so it is emptied before the two known items go in.
  // 401 stays unknown and therefore asks for no shop.
  items.freedata();
  for (const char* id : {"405", "450"})
    items.setItem(id, std::make_shared<model::ShopItemDataQV>());
  for (const auto& [icon, shop] :
       {std::pair{"item_405", "shopbuywin"}, {"item_450", "sshopingpanel"}, {"item_401", ""}}) {
    core::openWindow("alertupdate", ItemAlert{.text = "", .icon = icon});
    std::string asked;
    const auto heard = bus.addEventListener(
        core::OPEN_WINDOW, [&](const core::WindowRequest& request) { asked = request.windowName; });
    tap(*part("alertupdate", "buy_btn"));
    EXPECT_EQ(asked, shop);
    EXPECT_FALSE(dialog("alertupdate"));
    logged();  // neither shop has a window
  }
}

TEST_F(ItemAlertsTest, TheVipAlertWaitsForItsPictureAndOnlyHides) {
  // The second opening replaces the data of the first, and the function must run once, not twice.
  core::openWindow("alertvip", ItemAlert{.text = "replaced", .fun = fun});
  core::openWindow("alertvip", ItemAlert{.text = "", .icon = "item_405", .fun = fun});
  EXPECT_FALSE(dialog("alertvip")->visible());
  filesCome();
  ASSERT_TRUE(dialog("alertvip")->visible());
  // The side follows the picture's own width: 245 pixels would give 120, and half of that 60.
  const double side = art.getTexture("item", "item_405").width * 120 / 245;
  EXPECT_TRUE(near(part("alertvip", "icon")->bounds(), {50, 40, side, side}));
  tap(*part("alertvip", "ok_btn"));
  EXPECT_EQ(called, 1);
  EXPECT_FALSE(dialog("alertvip")->visible());
}

TEST_F(ItemAlertsTest, APictureOfTheLoginIsAPortrait) {
  loadAtlas("cn_preloadui");
  core::openWindow("alertvip", ItemAlert{.text = "", .icon = "start_btn"});
  filesCome();
  // The size is fixed at 130 by 245 here, unlike the square of an item's picture.
  EXPECT_TRUE(near(part("alertvip", "icon")->bounds(), {-100, -20, 130, 245}));
}

}  // namespace
