/*
 * Sells goods for contribution from two tabs, a shop table and a stock fetched from the server.
 * choose sets the shelf and fills the list; for the warehouse it shows the last known stock and
 * asks for a new one, which takeStock stores. OK on a purchase sends the shelf and the good's id,
 * and the news of it comes through UPDATE_BANGPAI_INFO to refresh, which lowers the local stock.
 */
#include <algorithm>

#include "actions/commands.h"
#include "actions/steps.h"
#include "core/language.h"
#include "features/guild/commands.h"
#include "features/market/shared/goods_tray.h"
#include "frame/window_table.h"
#include "model/guild_shop.h"
#include "ui/blocks/confirm.h"
#include "ui/blocks/hidden_until.h"
#include "ui/blocks/row_list.h"
#include "ui/blocks/titled_dialog.h"

namespace guild {
namespace {

using actions::info;
using core::Language;
using model::ClanCangkuDataQV;
using model::ItemLib;

// The shelf travels with the good, because the purchase needs it and list compares it with the
// shelf shown next.
struct Offer {
  Shelf shelf = SHOP;
  ClanCangkuDataQV good{};
};

class IconQvbpcangkuitem final : public market::GoodsTray {
 public:
  IconQvbpcangkuitem() : GoodsTray({293, 398}, "qv_ac_144") {
    onTap(icon, [this] {
      const auto item = ItemLib::getInstance().getItem(offer_.good.itemid);
      if (item && item->effect != 0) describe("qv_ac_138");
    });
  }

  void setData(const Offer& offer) {
    // Stored first, as title() reads the item from offer_.
    offer_ = offer;
    showGoods(offer.good.itemid, "AframeBox06", title() + "x" + std::to_string(offer.good.itemnum));
    showPriceIn(Language::getstr("qv_ac_785"), core::toText(offer.good.number));
  }

 private:
  std::string title() const { return ItemLib::getInstance().id2name(offer_.good.itemid); }

  // The handler holds a copy of the offer, because this cell may show another by the time of OK.
  void onMouseAddClick() override {
    const double price = offer_.good.number;
    // Worked out at the tap, from the contribution held then. The price is in contribution, not
    // gold.
    ui::confirm({.needs = {ui::need(info().clan_my_gongxian >= price, "qv_ac_59")},
                 .titleKey = "qv_ac_144",
                 .text = Language::getstr("qv_ac_145", {{"num", price}, {"name", title()}}),
                 .send = [offer = offer_] {
                   bangpai_shop_buy(offer.shelf, core::toInteger(platform::Json(offer.good.id)));
                 }});
  }

  Offer offer_;
};

// The shop, whose goods stand in a table, and the warehouse, whose stock the server holds.
class QvbpcangkuAlert final : public ui::TitledDialog {
 public:
  QvbpcangkuAlert() : TitledDialog("Atitle_juntuancangku") { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    setTexts({{"tab0", "bp_juntuanshangdian"}, {"tab1", "bp_shenjiangcangku"}});
    onTap("tab0", [this] { choose(SHOP); });
    onTap("tab1", [this] { choose(WAREHOUSE); });  // each tap asks for the stock again
    addListener(UI_GANG_DKSJCK, [this](const net::Reply& reply) { takeStock(reply); });
    addListener(UPDATE_BANGPAI_INFO, [this](const Purchase& bought) { refresh(bought); });
    choose(SHOP);
    // stock_ is still empty, so the default Purchase does no more than write the contribution.
    refresh({});
  }

  void choose(Shelf shelf) {
    // Set before list runs, which ignores goods for any other shelf.
    shelf_ = shelf;
    markTab("tab0", shelf == SHOP, "AbuttonTabsBp0", "AbuttonTabSelectedBp0");
    markTab("tab1", shelf == WAREHOUSE, "AbuttonTabsBp1", "AbuttonTabSelectedBp1");
    if (shelf == SHOP) return list(SHOP, model::ClanCangkuLib::getInstance().complist);
    goods_.cells().setVisible(false);  // those of the shop
    // Old stock is shown while the new is on its way; with none, the cells stay hidden until
    // takeStock lists the reply.
    if (!stock_.empty()) list(WAREHOUSE, stock_);
    ui::coverWhile(ui_s_gang_dksjck_net);
  }

  void markTab(const char* id, bool marked, const char* plain, const char* chosen) {
    ui::BrelNewButton& tab = *ui<ui::BrelNewButton>(id);
    tab.ResetBgImg(marked ? chosen : plain);
    tab.fontColor(marked ? 0xFFF3D6 : 0xD2B27A);
    tab.offsetx(30);  // keeps the words clear of its sign
    tab.offsety(marked ? 1 : 5);
  }

  // A reply may come when the other tab has been chosen since.
  void list(Shelf shelf, const std::vector<ClanCangkuDataQV>& goods) {
    if (shelf != shelf_) return;
    // Has to be read before show replaces the records. Going from shop to warehouse starts at the
    // top, while a purchase or new stock on the same shelf doesn't scroll the list.
    const bool anotherShelf = !goods_.records().empty() && goods_.records()[0].shelf != shelf;
    std::vector<Offer> offers;
    for (const ClanCangkuDataQV& good : goods) offers.push_back({shelf, good});
    goods_.show(std::move(offers));
    goods_.cells().setVisible(true);
    if (anotherShelf) goods_.scrollTo(0);
  }

  void takeStock(const net::Reply& reply) {
    if (reply.ret() == NOT_IN_A_GUILD) return actions::bangpai_colse();
    // Any other failure leaves the old stock as it was.
    if (reply.ret() != 0) return;
    stock_.clear();
    for (const core::Fields& row : reply.list("list"))
      stock_.push_back({.id = row.real("id"),
                        .number = row.real("number"),
                        .itemid = row.real("prop"),
                        .itemnum = row.integer("itemc")});
    list(WAREHOUSE, stock_);
  }

  void refresh(const Purchase& bought) {
    write("text_gongxian", Language::getstr("qv_ac_898") + std::to_string(info().clan_my_gongxian));
    // The shop's goods have no stock here to count down.
    if (bought.btype != WAREHOUSE) return;
    const auto good = std::ranges::find_if(stock_, [&](const ClanCangkuDataQV& stocked) {
      // An entry at 0 is passed over, so the count can't go below it. A stock of 3 becomes 2, and
      // a good that runs out stays listed with x0.
      return stocked.id == bought.itemid && stocked.itemnum > 0;
    });
    if (good == stock_.end()) return;
    --good->itemnum;
    list(WAREHOUSE, stock_);
  }

  Shelf shelf_ = SHOP;
  std::vector<ClanCangkuDataQV> stock_;
  ui::RowList<IconQvbpcangkuitem, Offer> goods_{
      *this, "container", "bp_cangkukong", {.onWood = true}};
};

using namespace frame::steps;
const frame::Windows warehouseRows{[](frame::WindowTable& table) {
  table.reuse<QvbpcangkuAlert>("banghuicangku").once(add).then(name, show);
}};

}  // namespace
}  // namespace guild
