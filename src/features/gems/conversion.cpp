/*
 * Lets the player choose one of three other kinds for a gem, and a count, and sends the
 * conversion. setData fills the choices from the gem's level and kind; choose records the wanted
 * id, and the count chooser's event keeps the price up to date. The window closes on the event of
 * a successful conversion.
 */
#include "actions/steps.h"
#include "features/gems/gem_dialog.h"
#include "features/gems/rules.h"
#include "frame/window_table.h"
#include "ui/blocks/count_chooser.h"
#include "ui/blocks/hidden_until.h"
#include "ui/blocks/item_icons.h"
#include "ui/blocks/needs.h"

namespace gems {
namespace {

// Turns gems into gems of the same level and another kind, for silver.
class QVBaoshiZhuanhuaWin final : public GemDialog {
 public:
  QVBaoshiZhuanhuaWin() : GemDialog("Atitle_bshshengji") { loadUIXml(); }

  void setData(const RaisedGem& stack) {
    showGem(stack.gemdate);
    int place = FIRST_TARGET;
    // Fills places 2 to 4 with the kinds that differ from the gem's own: a gem of kind 8 is
    // offered 7, 9 and 6. For a gem of none of these kinds the fourth is left out, as there is no
    // place for it.
    for (const std::int32_t kind : {7, 8, 9, 6}) {
      if (kind == kindOf(gem_->itemid) || place > LAST_TARGET) continue;
      const std::int32_t target = gemOf(gem_->level, kind);
      showResult(place, target, ui::IconQVShopItem::PLAIN);
      onTap(buttonOf(place), [=, this] { choose(place, target); });
      // The first target is chosen from the start, so wanted_ is set before the player can
      // convert.
      if (place == FIRST_TARGET) choose(place, target);
      ++place;
    }
    // The range is set before the price is shown, because the price depends on the count.
    count_.range(1, gem_->itemcount);
    showCost();
  }

 private:
  static constexpr int FIRST_TARGET = 2, LAST_TARGET = 4, SILVER_PER_LEVEL = 2000;

  static std::string buttonOf(int place) { return "bg_baoshi" + std::to_string(place); }

  void onInitUIComplete() override {
    setTexts({{"zhuanhua_btn", "bs_zhuanhua"},
              {"shengji_btn", "bs_shengji"},
              {"info_static_text", "bs_xuanzeleixing"},
              {"xiaohao_static_text", "bs_zhuanhuaxiaohao"},
              {"zhuyi_text", "bs_zhuanhuazhuyi"}});
    addArrow();
    auto& first = *ui<ui::BrelNewButton>("bg_baoshi2");
    // One frame serves all the choices: it is made on the first button, a little larger than it,
    // and choose moves it from button to button.
    selection_ =
        &first.add<ui::BrelPanel>("Aframefrienddiwen", first.width() + 20, first.height() + 20);
    selection_->moveTo(-7, -7);
    onTap("zhuanhua_btn", [this] { convert(); });
    onTap("shengji_btn", [this] { leaveFor("qvbaoshileveupwin"); });
    addListener(count_.changed, [this] { showCost(); });
    closeOn(UI_GEM_ZH);
  }

  void choose(int place, std::int32_t target) {
    constexpr std::size_t ABOVE_THE_FACE = 1;
    ui<ui::BrelNewButton>(buttonOf(place))->put(*selection_, ABOVE_THE_FACE);
    wanted_ = target;
  }

  // Three gems of level 2 cost 12000. Starting with 1.0 makes the whole product a double, so large
  // counts do not overflow an integer.
  double cost() const { return 1.0 * gem_->level * SILVER_PER_LEVEL * count_.count(); }

  void showCost() {
    write("need_text", core::toText(cost()) + "/" + core::toText(actions::info().coin));
  }

  // Does nothing without a gem or when the silver falls short.
  void convert() {
    if (gem_ && ui::met({ui::silver(cost(), "qv_ac_340")}))
      ui::restWhile(*this, {"kinds", "amount"},
                    [this] { ui_s_gem_zh_net(gem_->itemid, wanted_, count_.count()); });
  }

  ui::CountChooser count_{*this, "down_btn", "num_text", "up_btn"};
  DisplayObject* selection_ = nullptr;
  std::int32_t wanted_ = 0;
};

using namespace frame::steps;
// setGem has to run before show at each opening, as the reused window still holds the last gem.
const frame::Windows conversionRows{[](frame::WindowTable& table) {
  table.reuse<QVBaoshiZhuanhuaWin>("qvbaoshiZhuanhua").once(add).then(name, setGem, show);
}};

}  // namespace
}  // namespace gems
