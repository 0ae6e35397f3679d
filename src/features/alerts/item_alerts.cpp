/*
 * Shows a message beside an icon, in two forms that share their cover, panel, icon and text.
 * "alertvip" waits for its background picture and builds itself once that is there; "alertupdate"
 * has its panels from the constructor and gets the rest in `setData`. The window table makes a new
 * window for each alert, so nothing has to be cleared before it is filled. An OK always hides the
 * window before it calls the handler.
 */
#include "features/alerts/shared/item_alerts.h"

#include <algorithm>

#include "core/game.h"
#include "core/language.h"
#include "core/public_data.h"
#include "core/snsdata.h"
#include "frame/window_table.h"
#include "model/items.h"
#include "resources/res_lib.h"
#include "ui/game_area.h"

namespace alerts {
namespace {

using resources::ResLib;

// A message beside an icon, on a panel in the middle of the screen.
class IconAlert : public ui::GameWindow {
 protected:
  explicit IconAlert(double coverAlpha) {
    cover_.resize(ui::gameArea().width, ui::gameArea().height);
    cover_.setAlpha(coverAlpha);
  }

  void resetpos() {
    panel_.moveTo((cover_.width() - panel_.width()) / 2, (cover_.height() - panel_.height()) / 2);
  }

  // The sheet named by `prefix` comes before the one for items. The result is empty when neither
  // has the name, and `addIcon` then falls back on a picture of that name.
  display::Texture findIcon(const std::string& name) const {
    const display::Texture common = ResLib::getInstance().getTexture(prefix, name);
    return common ? common : ResLib::getInstance().getTexture("item", name);
  }

  display::Image& addIcon(const display::Texture& texture, const std::string& name) {
    auto& icon = panel_.add<display::Image>(texture ? texture : ui::picture(name));
    icon.setName("icon");
    // Brings art of 245 points down to 120.
    icon.setScale(120.0 / 245);
    icon.moveTo(50, 40);
    return icon;
  }

  ui::BrelNewText& addBody(const display::Rect& box, display::Rgb colour, const std::string& text) {
    auto& body =
        panel_.add<ui::BrelNewText>(box.width, box.height, colour, ui::NO_OUTLINE, 24, text);
    body.setName("text");
    body.moveTo(box.x, box.y);
    body.setBold(true);  // the letters are small
    body.setAutoShrink(true);
    return body;
  }

  ui::BrelNewButton& addButton(const char* id, const char* face, const char* label,
                               std::function<void()> handler) {
    auto& button = panel_.add<ui::BrelNewButton>(face, core::Language::getstr(label));
    button.setName(id);
    onTap(button, std::move(handler));
    return button;
  }

  void confirm(const std::function<void()>& fun) {
    // `hide` is virtual, so "alertvip" only turns invisible here, while the other form closes in
    // the usual way.
    hide();
    if (fun) fun();
  }

  ui::BrelCover& cover_ = add<ui::BrelCover>(0, 0, 0);
  Container& panel_ = add<Container>();
};

// Becomes visible when its background has loaded. `hide` only makes it invisible: it stays on its
// layer until the next one replaces it.
class AlertVipWindowEx final : public IconAlert {
 public:
  AlertVipWindowEx() : IconAlert(0) {}
  void setData(ItemAlert data) { data_ = std::move(data); }
  void hide() override { setVisible(false); }

 private:
  void onAdded() override {
    hide();
    // Listens before it loads, so that a load that completes at once isn't missed. Until then the
    // window stays invisible.
    addListener(loader_.completed, [this] { build(loader_.getBitmap()); });
    loader_.load();
  }

  void build(const display::Texture& background) {
    panel_.add<display::Image>(background);
    // The panel has only the background so far, so it is centred by that. A portrait added later
    // stands out to the left and mustn't shift it.
    resetpos();
    auto& button = addButton("ok_btn", "AbuttonCommonBlue", "ui_chankantequan",
                             [this] { confirm(data_.fun); });
    button.fontSize(22);
    button.moveTo((background.width - button.width()) / 2, 140);
    button.fontoutColor(0);
    addBody({103, 10, 450, 170}, 0xFFE241, data_.text);
    addIconOrPortrait();
    show();
  }

  void addIconOrPortrait() {
    const display::Texture icon = findIcon(data_.icon);
    const display::Texture portrait =
        ResLib::getInstance().getTexture(core::PublicData::getInstance().game_load_ui, data_.icon);
    display::Image& image = addIcon(icon ? icon : portrait, data_.icon);
    // An icon keeps the small size from `addIcon`. Only a portrait, found under `game_load_ui`
    // when there is no icon, is made tall and moved to the left, partly outside the panel.
    if (icon || !portrait) return;
    image.resize(130, 245);
    image.moveTo(-100, -20);
  }

  ItemAlert data_;
  resources::BinaryLoader loader_{
      resources::LibData(core::snsdata::getInstance().RES_PATH + "alert_bg.png")};
};

class AlertUpdateWindowEx final : public IconAlert {
 public:
  AlertUpdateWindowEx() : IconAlert(1) {
    panel_.add<ui::BrelPanel>("AframeBox13", WIDTH, HEIGHT);  // the next panel is see-through
    panel_.add<ui::BrelPanel>("AframeBox02", WIDTH, HEIGHT);
    panel_.add<ui::BrelPanel>("AframeBox05", 650, 210).moveTo(25, 20);
    panel_.add<ui::BrelPanel>("AframeBox10", 634, 194).moveTo(33, 28);
    // Has to follow the panels, since the centre is worked out from their size.
    resetpos();
  }

  void setData(const ItemAlert& data) {
    addIcon(findIcon(data.icon), data.icon);
    addBody({145, 110, 450, 110}, 0x693B12, data.text).setAlign(display::VAlign::Top);

    // An icon of an item on offer decides the buttons: OK then only closes, even if the data has a
    // handler, and a second button leads to the purchase. For other icons OK calls the handler,
    // and a cancel button joins it unless `withoutCancel` is set.
    const int item = itemOf(data.icon);
    const std::function<void()> fun = item ? nullptr : data.fun;
    place(addButton("ok_btn", "AbuttonCommonBlue", "ui_ok", [this, fun] { confirm(fun); }),
          item || fun ? FIRST : (WIDTH - BUTTON_WIDTH) / 2);
    if (item)
      place(addButton("buy_btn", "AbuttonCommonBlue", "ui_buy", [this, item] { buy(item); }),
            SECOND);
    else if (fun && !data.withoutCancel)
      place(addButton("cancel_btn", "AbuttonCommonYellow", "ui_cancel", [this] { hide(); }),
            SECOND);
  }

 private:
  static constexpr double WIDTH = 700, HEIGHT = 330, BUTTON_WIDTH = 160;
  // The second button starts at 325 + 160 + 30 = 515 and ends at 675, inside the panel's 700.
  static constexpr double FIRST = 325, SECOND = FIRST + BUTTON_WIDTH + 30;

  // At the size of their art, buttons would stand out of the panel.
  static void place(ui::BrelNewButton& button, double x) {
    button.resize(BUTTON_WIDTH, 76);
    button.fontSize(22);
    button.moveTo(x, 240);
  }

  static int itemOf(const std::string& icon) {  // 0 for what isn't on offer
    // Compares whole names, so "item_10" gives 10 and never 1. An icon such as "item_2" isn't on
    // the list and gives 0.
    for (const int id : {1, 10, 11, 401, 405, 406, 410, 415, 417, 420, 421, 422, 423, 424, 450})
      if (icon == "item_" + std::to_string(id)) return id;
    return 0;
  }

  void buy(int id) {
    constexpr int FROM_THE_PANEL[] = {1, 10, 11, 450};
    // An id without a definition opens nothing, and the alert just closes. Of the others, 1, 10,
    // 11 and 450 lead to "sshopingpanel", the rest to "shopbuywin" with their definition.
    if (const auto definition = model::ItemLib::getInstance().getItem(id))
      std::ranges::count(FROM_THE_PANEL, id) ? core::openWindow("sshopingpanel")
                                             : core::openWindow("shopbuywin", definition);
    hide();
  }
};

using namespace frame::steps;
const frame::Windows itemAlertsRows{[](frame::WindowTable& table) {
  // Here the data comes before `add`, because adding starts the load after which `build` reads it.
  // The other form fills itself in `setData`, so it can be added first.
  table.recreate<AlertVipWindowEx>("alertvip").then(setData, name, add);
  table.recreate<AlertUpdateWindowEx>("alertupdate").then(add, name, setData, show);
}};

}  // namespace

void alertVipWindow(ItemAlert alert) {
  core::openWindow("alertvip", std::move(alert));
}

ItemAlert ItemAlert::read(const core::Fields& event) {
  // Here a "cancel" of 1 removes the cancel button; for the dialog "alert" it adds one.
  ItemAlert alert{.text = event.text("text"), .withoutCancel = event.integer("cancel") == 1};
  if (event.has("icon")) alert.icon = event.text("icon");
  // A script's event can't carry a function, so an empty one stands for it. It does nothing when
  // called, but as it isn't null, "alertupdate" shows OK and cancel instead of a lone OK, provided
  // the icon is no item on offer and "cancel" isn't 1.
  if (event.has("fun")) alert.fun = [] {};
  return alert;
}

}  // namespace alerts
