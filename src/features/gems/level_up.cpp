/*
 * Shows a gem beside its next level, with the price of a try and the luck gathered so far, and
 * sends the tries. start() sets how many are to follow, tryOnce() checks the price and sends one,
 * and onTried() sends the next until none is left or one doesn't succeed. The outcome comes by an
 * event of its own to showOutcome(), which moves gem_ on to the raised gem, so that the later
 * tries of a run go to that one. follow() catches changes made elsewhere.
 */
#include "actions/steps.h"
#include "core/language.h"
#include "features/gems/gem_dialog.h"
#include "features/gems/rules.h"
#include "frame/window_table.h"
#include "net/command_watch.h"
#include "ui/blocks/fill_bar.h"
#include "ui/blocks/item_icons.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/tick_box.h"

namespace gems {
namespace {

// Tries to raise a gem, once or five times in a row. The command applies each reply; this window
// only shows the outcome and tries again.
class QVBaoshiLeveupWin final : public GemDialog {
 public:
  QVBaoshiLeveupWin() : GemDialog("Atitle_level") { loadUIXml(); }

  void setData(const RaisedGem& gem) {
    piece_ = gem.zbdata;
    // The window is reused, so a run begun on the last gem must not go on with this one.
    triesLeft_ = 0;
    trying_ = false;
    ui("zhuanhua_btn")->setVisible(!piece_);
    ui("shengji_btn")->setX(piece_ ? 60 : 359);
    begin(gem.gemdate);
  }

 private:
  static constexpr int CHAIN = 5, GOLD_PER_MATERIAL = 10;

  void onInitUIComplete() override {
    setTexts({{"xingyun_static_text", "bs_xingyunzhi"},
              {"info_static_text", "bs_shengjishuoming"},
              {"xiaohao_static_text", "bs_shengjixiaohao"},
              {"buzu_static_text", "bs_cailiaobuzu"}});
    addArrow();
    material_ = &ui<ui::BrelPanel>("need_icon_bg")->add<ui::FramedPicture>(110, 110, 4);
    onTap("shengji_btn", [this] { start(1); });
    onTap("shengji_5_btn", [this] { start(CHAIN); });
    onTap("zhuanhua_btn", [this] {
      if (gem_) leaveFor(gem_->level == 1 ? "qvbaoshiZhuanhua" : "qvbaoshiFenjie");
    });
    addListener(UI_BAOSHI_UPLV,
                [this](const net::Reply& reply, std::int32_t gem, const Row& piece) {
                  // A gem of the bag and one in a piece can have the same item id, so the piece
                  // has to match as well.
                  if (gem_ && gem == gem_->itemid && piece == piece_) showOutcome(reply);
                });
    afterReplies([this] { follow(); });
  }

  // The buttons act on the luck that the tries begin with, not on what each of them adds.
  void begin(const Row& gem) {
    refresh(gem);
    for (const char* id : {"shengji_btn", "shengji_5_btn"})
      ui<ui::BrelNewButton>(id)->actsOn(std::to_string(gem->itemid), -gem->baoshiExp);
  }

  // Such gems may have been set, taken out or converted elsewhere, which uses up their luck.
  void follow() {
    if (!gem_) return;
    const Row gem = rowOf(gem_->itemid);
    if (!gem) return hide();
    // refresh() moves shownLuck_ along with each outcome it draws, so the window's own tries don't
    // count as a change here, and the buttons keep the luck that the tries began with.
    if (gem->baoshiExp != shownLuck_) begin(gem);
  }

  // For a gem in a piece this is a new row at each call, read from the piece as it is now, so such
  // rows can't be compared by pointer.
  Row rowOf(std::int32_t gem) const {
    return piece_ ? inlaidGem(*piece_, gem) : actions::getMe().packlib_new.getItem(gem);
  }

  void refresh(const Row& gem) {
    setTexts({{"zhuanhua_btn", gem->level == 1 ? "qv_ac_385" : "qv_ac_386"}});
    if (levelOf(gem->itemid) >= TOP_LEVEL) return;
    // Has to come before goldInstead(), which reads gem_.
    showGem(gem);
    shownLuck_ = gem->baoshiExp;

    const model::ItemLib& items = model::ItemLib::getInstance();
    // A gem's definition describes its next step: number1 is the raised gem, number2 the material,
    // neednum how much of it, number4 the luck that fills the bar, and needmoney the silver.
    const model::ShopItemDataQV& step = *gem->spdata;
    write("shuxing_text1", step.fulltext);
    if (const auto next = items.getItem(step.number1)) {
      showResult(2, step.number1, ui::IconQVShopItem::VIOLET);
      write("shuxing_text2", next->fulltext);
      luck_.glideAtPace(gem->baoshiExp, step.number4, std::chrono::milliseconds{1500});
    }
    write("need_text", core::toText(actions::info().coin) + "/" + std::to_string(step.needmoney));
    material_->show("", ui::itemPicture(items.getItem(step.number2).get()));
    write("need_name_text", items.id2name(step.number2));
    write("need_num_text", "x" + core::toText(step.neednum));
    write("yuanbao_text",
          core::Language::getstr("text_gold_instead", {{"num", core::toInteger(goldInstead())}}));
  }

  // A step that needs 6 of the material costs 6 × 10 = 60 gold instead.
  double goldInstead() const { return gem_->spdata->neednum * GOLD_PER_MATERIAL; }

  // A tap during a run is one of its tries.
  void start(int tries) {
    if (!gem_ || triesLeft_ > 0) return;
    // Five tries leave 4 to follow. If a single try is still under way, it counts as the first of
    // the five: nothing is sent here, and onTried() sends the rest.
    triesLeft_ = tries - 1;
    if (!trying_) tryOnce();
  }

  void tryOnce() {
    const model::ShopItemDataQV& step = *gem_->spdata;
    const ui::Need material =
        payGold_.ticked() ? ui::gold(goldInstead(), "qv_ac_338")
                          : ui::items(step.number2, core::toInteger(step.neednum), "qv_ac_338");
    if (!ui::met({material, ui::silver(step.needmoney, "qv_ac_339")})) {
      // Ends the run; with tries left over, start() would ignore each later tap.
      triesLeft_ = 0;
      return;
    }
    trying_ =
        net::CommandWatch::run([this] { ui_gem_uplv(gem_->itemid, payGold_.ticked(), piece_); },
                               whileLiving([this](bool succeeded) { onTried(succeeded); }));
  }

  void onTried(bool succeeded) {
    trying_ = false;
    if (succeeded && triesLeft_ > 0) {
      --triesLeft_;
      tryOnce();
    } else {
      triesLeft_ = 0;
    }
  }

  void showOutcome(const net::Reply& reply) {
    const bool raised = reply.integer("uplv") == 1;
    const std::int32_t now = raised ? reply.integer("upitemid") : gem_->itemid;
    if (!raised) core::alertWindowQV(core::Language::getstr("text_shengjishibai"));
    const Row gem = rowOf(now);
    // A gem of the top level has no next step to show, so the window closes, as it does if the gem
    // can't be found any more.
    if (!gem || !gem->spdata || levelOf(now) >= TOP_LEVEL) return hide();
    refresh(gem);
  }

  ui::FillBar luck_{*this, "img_exp", "text_exp"};
  ui::TickBox payGold_{*this, "btn_sel"};
  ui::FramedPicture* material_ = nullptr;
  Row piece_;  // null for a gem of the bag
  std::int32_t shownLuck_ = 0;
  bool trying_ = false;
  int triesLeft_ = 0;  // the tries that follow the one under way
};

using namespace frame::steps;
const frame::Windows levelUpRows{[](frame::WindowTable& table) {
  table.reuse<QVBaoshiLeveupWin>("qvbaoshileveupwin").once(add).then(name, setGem, show);
}};

}  // namespace
}  // namespace gems
