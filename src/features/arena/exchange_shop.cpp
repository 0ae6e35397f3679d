/*
 * Shows the arena's shop, where goods are paid for with prestige or honour and the selection can
 * be renewed for gold. A reply's list is parsed into goods and handed to the row list, which holds
 * the page's only copy. Each row asks for confirmation and sends its own purchase. The purchase
 * event then brings back the entry's number, and the page removes that row. Loading and renewing
 * share one event, so one handler fills the list for both.
 */
#include <algorithm>

#include "actions/steps.h"
#include "core/language.h"
#include "features/arena/commands.h"
#include "features/arena/shared/rivals.h"
#include "features/arena/tabs.h"
#include "features/mail/commands.h"
#include "ui/blocks/backdrop.h"
#include "ui/blocks/confirm.h"
#include "ui/blocks/face_button.h"
#include "ui/blocks/hidden_until.h"
#include "ui/blocks/item_slot.h"
#include "ui/blocks/row_list.h"
#include "ui/item_window.h"

namespace arena {
namespace {

using core::Language;

// `number` identifies the entry: a purchase sends it and the purchase event returns it. `item`
// serves to look up the icon, name and description.
struct Good {
  std::int32_t number = 0, item = 0;
  std::string currency;  // "sw" or "rongy"
  std::int32_t price = 0;

  static Good read(std::string_view entry) {
    std::vector<std::string> fields = core::splitToKeep(entry, ',');
    // Pads a short entry with empty fields so that the indexes below stay in range. "7,301,sw,500"
    // reads as entry 7, item 301, for 500 prestige.
    fields.resize(4);
    return {core::toInteger(fields[0]), core::toInteger(fields[1]), fields[2],
            core::toInteger(fields[3])};
  }
};

class Qvjinjiduihuanitem final : public ui::GameItemWindow {
 public:
  Qvjinjiduihuanitem() {
    loadUIXml();
    setTexts({{"btn_exchange", "qv_ac_144"}});
    onTap("icon", [this] { describe(); });
    onTap("btn_exchange", [this] { exchange(); });
  }

  void setData(const Good& good) {
    good_ = good;
    icon_.show(good.item);
    write("text_name", itemName());
    // Both price lines are written each time, the unused one as empty text, so that no price of a
    // good shown earlier in this row remains.
    write("text_prestige",
          good.currency == "sw" ? Language::getstr("qv_ac_810") + times(good.price) : "");
    write("text_honour",
          good.currency == "rongy" ? Language::getstr("qv_ac_164") + times(good.price) : "");
  }

 private:
  std::string itemName() const { return model::ItemLib::getInstance().id2name(good_.item); }

  void describe() const {
    core::alertWindowTitle(Language::getstr("qv_ac_138"),
                           model::ItemLib::getInstance().id2fulltext(good_.item));
  }

  void exchange() const {
    std::vector<ui::Need> needs;
    std::string price = std::to_string(good_.price);
    // The currency decides both the balance that is required and the word after the price, so the
    // two branches must keep need and text in agreement.
    if (good_.currency == "sw") {
      needs = {ui::prestige(good_.price)};
      price += Language::getstr("qv_ac_163");
    } else if (good_.currency == "rongy") {
      needs = {ui::honour(good_.price)};
      price += Language::getstr("qv_ac_164");
    }
    // The number is copied into the callback, so the request is for the good the player was asked
    // about, whatever the row holds by the time he agrees.
    ui::confirm({.needs = needs,
                 .titleKey = "qv_ac_144",
                 .text = Language::getstr("qv_ac_166", {{"num", price}, {"name", itemName()}}),
                 .send = [number = good_.number] { rodeo_exc(number); }});
  }

  ui::ItemSlot icon_{*this, "icon"};
  Good good_;
};

// Goods for honour and prestige, each sold once.
class QVBiwuDuanhuaWin final : public ui::GameNewWindow {
 public:
  QVBiwuDuanhuaWin() { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    setTexts({{"textarea_94", "info_sw"},
              {"textarea_100", "info_rongyu"},
              {"label_zdl", "jingji_zhanli"},
              {"text_shuaxi", "jingji_4dianshuaxin"},
              {"button_shuaxin", "jingji_shuaxin"}});
    const model::UserInfo& info = actions::info();
    ui::addFace(*this, "own_face").show({.face = core::toInteger(info.headUrl)});
    write("text_leve", "Lv." + std::to_string(info.level));
    write("text_name", info.myName);
    write("text_zdl", std::to_string(info.zhanli));
    showBalances();

    onTap("button_shuaxin", [this] { offerRenewal(); });
    addListener(mail::UPDATE_RY_SW, [this] { showBalances(); });
    addListener(UPDATE_JINGJI_DUIHUAN_LIST, [this](std::int32_t number) { takeAway(number); });
    // LOAD_GOODS asks for the goods without the gold that RENEW_GOODS costs, which is why opening
    // the page must not rely on the default argument of ui_s_rodeo_reexc_net.
    ui::hiddenUntil(*this, UI_RODEO_REEXC, [this](const net::Reply& reply) { showGoods(reply); },
                    {.ask = [] { ui_s_rodeo_reexc_net(LOAD_GOODS); }});
  }

  void reSetScalingWin() override { ui<ui::BrelPanel>("panel_context")->lengthen(-getup); }

  void showBalances() {
    write("text_royu", times(actions::info().rongyu));
    write("text_shengw", times(actions::info().sw));
  }

  void showGoods(const net::Reply& reply) {
    std::vector<Good> goods;
    // Empty pieces are skipped, because Good::read would pad one into a good with number 0 and no
    // price.
    for (const std::string& entry : core::splitToKeep(reply.text("list"), '|'))
      if (!entry.empty()) goods.push_back(Good::read(entry));
    goods_.show(std::move(goods));
  }

  void takeAway(std::int32_t number) {
    // Works on a copy of the rows' records and shows the result. A number that is not in the list
    // leaves the goods as they were.
    std::vector<Good> goods = goods_.records();
    if (const auto sold = std::ranges::find(goods, number, &Good::number); sold != goods.end())
      goods.erase(sold);
    goods_.show(std::move(goods));
    // rodeo_exc has already taken the cost from the record when its event arrives, so the new
    // balances can be read here.
    showBalances();
  }

  void offerRenewal() {
    constexpr double RENEWAL_PRICE = 200;
    // The gold is checked after OK, unlike the needs of a good, which are given along with the
    // question. The renewed list returns through the handler set up in onInitUIComplete.
    ui::confirm(*this, {.titleKey = "qv_ac_149",
                        .text = Language::getstr("qv_ac_185"),
                        .needsAfterOk = [=] { return std::vector{ui::gold(RENEWAL_PRICE)}; },
                        .send =
                            [this] {
                              ui::restWhile(*this, {"panel_context"},
                                            [] { ui_s_rodeo_reexc_net(RENEW_GOODS); });
                            }});
  }

  ui::Backdrop treasury_{*this, "treasury", "arena_treasury", "jpg"};
  ui::RowList<Qvjinjiduihuanitem, Good> goods_{*this, "panel_context"};
};

}  // namespace

// Keeps the page's class private to this file; the arena window takes this function as the maker
// of its fourth tab.
std::unique_ptr<ui::GameNewWindow> exchangeShop() {
  return std::make_unique<QVBiwuDuanhuaWin>();
}

}  // namespace arena
