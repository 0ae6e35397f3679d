/*
 * Shows the older town's small windows and widgets: bars, a button, tooltips and alerts, laid out
 * on the shelf in the order in which the helpers are called. Each helper has a lambda that makes
 * one piece, gives it its data and only then places it, because the shelf needs the finished size.
 * What needs a whole page or window is opened by a button instead.
 */
#include "core/events.h"
#include "features/gallery/town.h"
#include "features/town/shared/alert_window.h"
#include "features/town/shared/hint_tootip.h"
#include "features/town/shared/small_widgets.h"
#include "ui/game_window.h"

namespace gallery {
namespace {

using town::AlertWindow;
using town::HintTootip;
using town::PercentBar;

// Stands by the window's own rules in the middle of the page, and ends with the section.
void askInTheMiddle(Shelf& shelf) {
  // Climbs from the shelf to the window around it. Nothing else ends the loop, so the shelf must
  // lie inside a GameNewWindow.
  display::Container* page = shelf.parent();
  while (!dynamic_cast<ui::GameNewWindow*>(page)) page = page->parent();
  auto& alert = page->add<AlertWindow>();
  alert.setData(
      {.text = "城中粮草将尽，是否遣人筹粮？", .fun = [] { core::alertWindowQV("已遣人筹粮"); }});
  alert.show();
  // The alert belongs to the page and would outlast the section. It may also have gone before, so
  // it is watched and disposed of only if it is still there.
  shelf.ended.listen([left = display::Watch(alert)] {
    if (left) left->dispose();
  });
}

void smallWidgets(Shelf& shelf) {
  const auto bar = [&](const char* caption, double value, double max, const char* mode = "",
                       const char* icon = "") {
    auto made = std::make_unique<PercentBar>(107, 22, 2, 1, 105, 20, mode, icon);
    made->bgSkin(ui::picture("menu_exp_bg"));
    made->numSkin(ui::picture("menu_blue"));
    made->resetValue(value, max);
    made->level(38);
    // Doubles the bar from 107 by 22 to 214 by 44, before the shelf arranges it.
    made->setScale(2);
    shelf.place(caption, std::move(made));
  };
  bar("四成", 40, 100);
  // The value lies above the maximum on purpose, 150 of 100, to show the bar when it is full.
  bar("已满", 150, 100);
  bar("等级与图标", 70, 100, "lv", "nui_icon_coin");
  auto button =
      std::make_unique<town::SmallButton>("AbuttonCommonBlue", "小按钮", "AbuttonCommonRed");
  button->textSize(36);
  shelf.place("", std::move(button));
}

void tooltips(Shelf& shelf) {
  shelf.heading("提示纸");
  // Sets the text before placing, so that the sheet is laid out with its contents.
  const auto sheet = [&](const char* caption, std::unique_ptr<HintTootip> made) {
    made->setData("催工令", "工匠见了它，手上便快三分。每枚可省下六百息的工时。");
    shelf.place(caption, std::move(made));
  };
  sheet("朝左", std::make_unique<HintTootip>());
  sheet("朝右", std::make_unique<HintTootip>("windowTipBg", true));
  auto turned = std::make_unique<HintTootip>();
  turned->Mirroring(true);
  sheet("翻转", std::move(turned));
  auto bare = std::make_unique<HintTootip>("");
  bare->setData("催工令", "只有文字，底下的纸是百宝阁的。");
  // This one goes into a panel of 190 by 250 that serves as its paper, so it can't go through the
  // lambda above, which places the sheet itself.
  shelf.place<ui::BrelPanel>("无底", "AframeBox10", 190, 250).add(std::move(bare));
}

void alerts(Shelf& shelf) {
  shelf.heading("旧提示框");
  const auto alert = [&](const char* caption, const AlertWindow::Data& data) {
    auto made = std::make_unique<AlertWindow>();
    made->setData(data);
    // Only made visible, not shown as in askInTheMiddle, since here the shelf decides where it
    // stands.
    made->setVisible(true);
    shelf.place(caption, std::move(made));
  };
  alert("告知", {.text = "城墙已经修缮完毕。"});
  // The action does nothing, but giving one is what sets this example apart from the plain notice
  // before it.
  alert("询问", {.text = "修缮城墙需要三个时辰，是否开工？", .fun = [] {}});
  alert("可购买", {.text = "文书不足，无法招募工匠。", .icon = "item_417"});
  shelf.action("older_alert", "居中", [&shelf] { askInTheMiddle(shelf); });
}

}  // namespace

void fillTownWindows(Shelf& shelf) {
  shelf.heading("旧城窗口");
  // The names opened here and in the next line are those registered in bars.cpp and shop.cpp.
  shelf.action("town_page", "状态栏", [] { core::openPage("gallery_town"); });
  shelf.action("shop", "声望商店", [] { core::openWindow("gallery_shop"); });
  smallWidgets(shelf);
  tooltips(shelf);
  alerts(shelf);
}

}  // namespace gallery
