/*
 * Lets the player merge a stack of charms into charms of the next rank by a fixed table of
 * recipes. setData finds the recipe by the stack's item id and limits the count to what the stack
 * covers, and each change of the count rewrites the price and the number of charms needed. A tap
 * checks charms, gold and VIP level and then sends the compose command. The event that comes back
 * closes the dialog if it names the recipe on show.
 */
#include <algorithm>
#include <numbers>

#include "actions/steps.h"
#include "core/language.h"
#include "features/crafts/commands.h"
#include "frame/window_table.h"
#include "ui/blocks/backdrop.h"
#include "ui/blocks/count_chooser.h"
#include "ui/blocks/hidden_until.h"
#include "ui/blocks/item_slot.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/titled_dialog.h"

namespace crafts {
namespace {

using core::Language;

struct CharmRecipe {
  std::int32_t ch_type;  // what the command calls this recipe
  std::int32_t source, product;
  std::int32_t neednum, needmoney;  // charms and gold for one product
  std::int32_t vip = 0;
};
constexpr CharmRecipe CHARM_RECIPES[] = {
    {1, 21100, 21101, 20, 100}, {2, 21101, 21102, 10, 600}, {3, 21102, 21108, 40, 50000, 17}};

// Turns charms of one rank into those of the next.
class QVDianhuaHechengWin final : public ui::TitledDialog {
 public:
  QVDianhuaHechengWin() : TitledDialog("Atitle_hecheng") { loadUIXml(); }

  void setData(const Row& charms) {
    if (!charms) return;
    // Both members are set only after this search succeeds, so an item that no recipe starts from
    // leaves the former row and recipe in place.
    const auto* recipe = std::ranges::find(CHARM_RECIPES, charms->itemid, &CharmRecipe::source);
    if (recipe == std::end(CHARM_RECIPES)) return;
    data_ = charms;
    recipe_ = recipe;
    source_.show(charms->spdata.get());
    product_.show(recipe->product);
    write("name_text1", charms->spdata->title);
    write("name_text2", model::ItemLib::getInstance().id2name(recipe->product));
    ui("vip_image")->setVisible(recipe->vip > 0);
    // Whole products only: 45 charms at 20 each allow a count of 2. Gold plays no part in this
    // limit and is checked at the tap.
    amount_.range(1, charms->itemcount / recipe->neednum);
    amount_.count(1);
    updateNumtext();
  }

 private:
  void onInitUIComplete() override {
    ui::BrelPanel& place = *ui<ui::BrelPanel>("jiantou_bg");
    auto& arrow = place.add<display::Image>(ui::picture("baoshi_jiantou"));
    arrow.setPivot(arrow.width() / 2, arrow.height() / 2);
    arrow.setRotation(std::numbers::pi / 2);
    arrow.moveTo(place.area().width / 2, place.area().height / 2);
    ui("vip_image")->setVisible(false);

    onTap("zhuanhua_btn", [this] { onHechengClick(); });
    addListener(amount_.changed, [this] { updateNumtext(); });
    // recipe_ is null until setData has found a recipe, so it is tested before its number is
    // compared.
    addListener(UI_DIANHUA_HECHENG, [this](const net::Reply&, std::int32_t recipe) {
      if (recipe_ && recipe == recipe_->ch_type) hide();
    });
  }

  std::int32_t charmsNeeded() const { return recipe_->neednum * amount_.count(); }
  // Widened before the multiplication, because 50000 gold times a count of 42950 would already
  // pass the 32-bit range.
  double price() const { return static_cast<double>(recipe_->needmoney) * amount_.count(); }

  void updateNumtext() {
    write("need_text", core::toText(price()) + "/" + core::toText(actions::info().money));
    write("cur_num_text", Language::getstr("qv_ac_402") + ":" + std::to_string(data_->itemcount));
    write("zhuyi_text", Language::getstr("qv_ac_401", {{"num", charmsNeeded()}}));
  }

  void onHechengClick() {
    // data_ and recipe_ are set together, so testing data_ also covers the uses of recipe_ below.
    if (data_ && ui::met({ui::need(data_->itemcount >= charmsNeeded(), "qv_ac_179"),
                          ui::gold(price(), "qv_ac_399"),
                          ui::need(actions::info().vip >= recipe_->vip, "qv_ac_400")}))
      ui::restWhile(*this, {"amount"},
                    [this] { ui_s_dianhua_hecheng_net(recipe_->ch_type, amount_.count()); });
  }

  Row data_;
  const CharmRecipe* recipe_ = nullptr;
  ui::Backdrop scene_{*this, "scene", "crafts_charm_desk", "jpg"};
  ui::ItemSlot source_{*this, "bg_baoshi1"};
  ui::ItemSlot product_{*this, "bg_baoshi2"};
  ui::CountChooser amount_{*this, "down_btn", "num_text", "up_btn"};
};

using namespace frame::steps;
const frame::Windows charmRows{[](frame::WindowTable& table) {
  table.reuse<QVDianhuaHechengWin>("qvdianhuahecheng").once(add).then(name, setData, show);
}};

}  // namespace
}  // namespace crafts
