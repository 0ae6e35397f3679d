/*
 * Shows a shop whose offers come from the server and are paid for with items, prestige or honour.
 * Opening the window sends the shop command; its reply reaches refresh, which reads each line into
 * an offer and passes them to the row list, where each gets a plaque. The plaque's button asks for
 * confirmation and then calls zhaocaimao_exc. A finished exchange refreshes the coupon count
 * alone.
 */
#include "actions/steps.h"
#include "core/language.h"
#include "features/activities/shared/activity_dialog.h"
#include "features/draw/commands.h"
#include "frame/window_table.h"
#include "model/rewards.h"
#include "net/command_watch.h"
#include "ui/blocks/confirm.h"
#include "ui/blocks/framed_picture.h"
#include "ui/blocks/row_list.h"
#include "ui/item_window.h"

namespace draw {
namespace {

using core::Language;

constexpr std::int32_t CAT_COUPON = 21129;

// One offer of the shop.
struct QVZhaocaiSpItemData {
  std::int32_t severId = 0;
  model::Reward gain;
  model::Reward cost;  // "sw" for prestige, "rongy" for honour, or else an item

  // Reads "id_kind,item,count_kind,item,count". None if a part is missing.
  static std::optional<QVZhaocaiSpItemData> read(const std::string& line) {
    // For example, "7_pack,21120,2_sw,0,300" is offer 7: two of item 21120 for 300 prestige.
    std::vector<std::string> parts = core::splitToKeep(line, '_');
    // Pads a short line with empty parts, so that the reads below stay in range, and drops parts
    // past the third. An empty part yields no reward, and the line is refused.
    parts.resize(3);
    const auto gain = model::readRewards(parts[1]), cost = model::readRewards(parts[2]);
    if (gain.empty() || cost.empty()) return std::nullopt;
    return QVZhaocaiSpItemData{core::toInteger(parts[0]), gain.front(), cost.front()};
  }
};

// One plaque of the shop. It keeps its own copy of the offer, and both taps work from that copy,
// so setData has to run before the plaque is of use.
class QVZpZhaocaiItem final : public ui::GameItemWindow {
 public:
  QVZpZhaocaiItem() { loadUIXml(); }

  void setData(const QVZhaocaiSpItemData& offer) {
    offer_ = offer;
    const model::ItemLib& items = model::ItemLib::getInstance();
    const model::Reward& cost = offer_.cost;
    write("name_text", items.id2name(offer_.gain.id));
    ui<display::Image>("item_image")
        ->setTexture(ui::itemPicture(items.getItem(offer_.gain.id).get()));
    // Only prestige and honour are told apart by kind. Any other kind counts as an item and is
    // named by its id; exchange makes the same choice for the need it checks.
    const std::string currency = cost.kind == "sw"      ? Language::getstr("qv_ac_163")
                                 : cost.kind == "rongy" ? Language::getstr("qv_ac_164")
                                                        : items.id2name(cost.id);
    write("cost_text", currency + "x" + std::to_string(cost.count));
    ui<ui::BrelNewText>("cost_text")->setColour(cost.kind == "sw" ? 0x9428AE : 0xE71717);
  }
  // The plaques of a line hang side by side, with some room below them.
  display::Rect extent() const override { return {0, 0, 230, 450}; }

 private:
  void onInitUIComplete() override {
    setTexts({{"duihuan_btn", "qv_ac_149"}});
    onTap("item_bg", [this] { describe(); });
    onTap("duihuan_btn", [this] { exchange(); });
  }

  void describe() const {
    core::alertWindowTitle(Language::getstr("qv_ac_140"),
                           model::ItemLib::getInstance().id2fulltext(offer_.gain.id));
  }

  void exchange() const {
    const model::Reward& cost = offer_.cost;
    // The id is copied into the callback, because the plaque may hold another offer, or be gone,
    // by the time the player confirms.
    ui::confirm({.needs = {cost.kind == "sw"      ? ui::prestige(cost.count)
                           : cost.kind == "rongy" ? ui::honour(cost.count)
                                                  : ui::items(cost.id, cost.count, "qv_ac_179")},
                 .titleKey = "qv_ac_149",
                 .text = Language::getstr("qv_ac_181"),
                 .send = [id = offer_.severId] { zhaocaimao_exc(id); }});
  }

  QVZhaocaiSpItemData offer_;
};

// What the lucky cat's coupons, prestige and honour buy.
class QVZhuanpanZhaocaiShopWin final : public activities::ActivityDialog {
 public:
  QVZhuanpanZhaocaiShopWin() : ActivityDialog({"zhaocai_shop_title"}, "image_15") { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    scene("cat_counter");
    setTexts({{"info_static_num", "qv_ac_1144"}});
    showCoupons();

    addListener(UPDATE_ZHAOCAI_DUIHUAN_LIST, [this] { showCoupons(); });
    addListener(UI_ZHAOCAIMAO_SHOP_OPEN, [this](const net::Reply& reply) { refresh(reply); });
    // Runs after the listeners are in place, so that the reply finds refresh waiting. Success
    // needs nothing more here, while a failure shows an empty list. The callback is wrapped in
    // whileLiving since the answer may come after the window has closed.
    net::CommandWatch::run(ui_zhaocaimao_shop_open_net, whileLiving([this](bool succeeded) {
                             if (!succeeded) offers_.show({});
                           }));
  }

  // Counts the coupons in the bag, not in the reply. That works after an exchange because
  // takeExchange removes the spent items before it sends the event that leads here.
  void showCoupons() {
    write("zhaocai_num_text", Language::getstr("qv_ac_1145") + ":" +
                                  std::to_string(actions::getMe().getPackCount(CAT_COUPON)));
  }

  void refresh(const net::Reply& reply) {
    std::vector<QVZhaocaiSpItemData> offers;
    // Without an array under "info" the list is shown empty. A line that can't be read is left
    // out, and the others still appear.
    if (reply.json("info").is_array())
      for (const platform::Json& line : reply.json("info"))
        if (auto offer = QVZhaocaiSpItemData::read(core::toText(line)))
          offers.push_back(std::move(*offer));
    offers_.show(std::move(offers));
  }

  ui::RowList<QVZpZhaocaiItem, QVZhaocaiSpItemData> offers_{
      *this, "item_list_bg", "market_closed", {.gap = 0, .onWood = true}};
};

using namespace frame::steps;
const frame::Windows catShopRows{[](frame::WindowTable& table) {
  // No setData step is listed, as the window takes nothing from its opener and asks for the offers
  // itself.
  table.reuse<QVZhuanpanZhaocaiShopWin>("qvzhuanpaizhaocaishopwin").once(add).then(name);
}};

}  // namespace
}  // namespace draw
