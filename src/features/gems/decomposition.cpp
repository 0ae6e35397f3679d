/*
 * Shows a stack of gems, how many gems of the first level it would break into and what that costs.
 * setGem hands the gem to setData(), which limits the count; a change of the count redraws the
 * terms, and decompose() checks the gems and the gold before it sends the command. A reply about
 * this gem closes the window.
 */
#include "actions/steps.h"
#include "core/language.h"
#include "features/gems/gem_dialog.h"
#include "features/gems/rules.h"
#include "frame/window_table.h"
#include "ui/blocks/count_chooser.h"
#include "ui/blocks/hidden_until.h"
#include "ui/blocks/item_icons.h"
#include "ui/blocks/needs.h"

namespace gems {
namespace {

// Breaks gems up into gems of the first level, for gold.
class QVBaoshiFenjieWin final : public GemDialog {
 public:
  QVBaoshiFenjieWin() : GemDialog("Atitle_baoshifenjie") { loadUIXml(); }

  void setData(const RaisedGem& stack) {
    // showGem() sets gem_, which the lines below and showTerms() read.
    showGem(stack.gemdate);
    showResult(2, gemOf(1, kindOf(gem_->itemid)), ui::IconQVShopItem::PLAIN);
    count_.range(1, gem_->itemcount);
    showTerms();
  }

 private:
  static constexpr int GOLD_PER_GEM = 8;

  void onInitUIComplete() override {
    addArrow();
    onTap("zhuanhua_btn", [this] { decompose(); });
    onTap("shengji_btn", [this] { leaveFor("qvbaoshileveupwin"); });
    addListener(count_.changed, [this] { showTerms(); });
    closeOn(UI_GEM_FENJIE);
  }

  // Three gems of level 4 give 4 × 3 / 2 × 3 = 18 and cost 18 × 8 = 144 gold; a gem of level 1
  // gives 0.
  std::int32_t yield() const { return gem_->level * (gem_->level - 1) / 2 * count_.count(); }
  std::int32_t cost() const { return yield() * GOLD_PER_GEM; }

  void showTerms() {
    write("zhuyi_text", core::Language::getstr("bs_fenjie_yield", {{"num", yield()}}));
    write("need_text", std::to_string(cost()) + "/" + core::toText(actions::info().money));
  }

  void decompose() {
    if (gem_ && ui::met({ui::items(gem_->itemid, count_.count(), "qv_ac_336"),
                         ui::gold(cost(), "qv_ac_337")}))
      ui::restWhile(*this, {"amount"}, [this] { ui_s_gem_fj_net(gem_->itemid, count_.count()); });
  }

  ui::CountChooser count_{*this, "down_btn", "num_text", "up_btn"};
};

using namespace frame::steps;
const frame::Windows decompositionRows{[](frame::WindowTable& table) {
  table.reuse<QVBaoshiFenjieWin>("qvbaoshiFenjie").once(add).then(name, setGem, show);
}};

}  // namespace
}  // namespace gems
