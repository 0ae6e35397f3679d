/*
 * Raises a general's stars by spending souls, one attempt at a time or in a run of five. A tap
 * goes through begin, which sets how many attempts are left, to attempt, which checks the souls
 * and sends the command. The command's outcome clears underWay_, the server's reply redraws the
 * comparison and its luck bar, and the bar's own signal sends the next attempt while some are
 * left. A failed check or command ends the run.
 */
#include "actions/steps.h"
#include "core/language.h"
#include "features/generals/growth/comparison.h"
#include "features/generals/tabs.h"
#include "net/command_watch.h"
#include "ui/blocks/framed_picture.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/tick_box.h"

namespace generals {
namespace {

class QVWujiangShengxingWin final : public ui::GameNewWindow {
 public:
  explicit QVWujiangShengxingWin(const General& general) : general_(general) { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    comparison_ = &ui<ui::BrelPanel>("scalingWin")->add<Comparison>(general_);
    setTexts({{"label_cost", "wj_shengjixiaohao"},
              {"btn_once", "wj_shengxing"},
              {"btn_five", "wj_shengxing5"}});
    const auto soul = model::ItemLib::getInstance().getItem(ownSoulOf(*general_));
    ui<ui::BrelPanel>("panel_soul")
        ->add<ui::FramedPicture>(130, 130)
        .show(ui::qualityFrame(soul ? soul->type : 1), ui::itemPicture(soul.get()));
    write("text_soul", soul ? soul->title : "");

    onTap("btn_once", [this] { begin(1); });
    onTap("btn_five", [this] { begin(5); });
    // The reply may belong to another general, so the id is compared first. The attempt counts as
    // a success unless the field says "false".
    addListener(UI_WJ_SX, [this](const net::Reply& reply, std::int32_t id) {
      if (id == general_->severid && reply.ret() == 0) refresh(reply.text("is") != "false");
    });
    addListener(comparison_->luckShown(), [this] {
      if (!underWay_ && attemptsLeft_ > 0) attempt();
    });
    afterReplies([this] { showCost(); });  // another general may have taken the souls
    showCost();
    refresh(false);
  }

  void reSetScalingWin() override { comparison_->fit(scalingHeight); }

  void showCost() {
    // The texts that name the class souls run from the highest class down.
    const std::int32_t line = 6 - std::clamp(classOf(general_->id), 1, 5);
    const std::string cost = "x" + std::to_string(soulsForNextStar(*general_));
    const std::int32_t missing = soulsMissing(*general_);
    write("text_cost", cost);
    write("text_substitute",
          core::Language::getstr("qv_ac_wujiang_shengxing" + std::to_string(line),
                                 {{"num", missing}}));
    for (const char* id : {"btn_once", "btn_five"})
      ui<ui::BrelNewButton>(id)->actsOn(cost, missing);
  }

  void refresh(bool succeeded) {
    // The text for a quality is a tenth of its base value, so a base of 250 gives +25.
    comparison_->show({general_->pinjie, general_->xing + 1}, [this](const Quality& quality) {
      return "+" + std::to_string((*general_).*quality.base / 10);
    });
    // The second figure rises with pinjie and xing: pinjie 3 and xing 2 give 2 * 50 + 3 * 10 =
    // 130.
    comparison_->showLuck(general_->lucky, (general_->pinjie - 1) * 50 + (general_->xing + 1) * 10,
                          succeeded);
  }

  // What he taps during a run is one of its attempts, as one under way is the first of a new run.
  void begin(std::int32_t attempts) {
    // Five tapped while a single attempt is in flight leaves four to follow it. While attempts are
    // still left, a tap does not add to them.
    if (attemptsLeft_ == 0) attemptsLeft_ = underWay_ ? attempts - 1 : attempts;
    if (!underWay_) attempt();
  }

  void attempt() {
    const std::int32_t missing = soulsMissing(*general_);
    const std::int32_t classSouls =
        actions::getMe().getPackCount(CLASS_SOULS + classOf(general_->id));
    // With the box ticked, class souls must cover the whole shortfall: 7 missing need at least 7
    // of them. Without it nothing may be missing.
    if (!ui::met({ui::need(general_->xing < MOST_STARS, "qv_ac_654"),
                  substitute_.ticked() ? ui::need(classSouls >= missing, "wj_shangzhenerror2")
                                       : ui::need(missing == 0, "qv_ac_655")})) {
      // Left standing, the rest of this run would be taken up by the next tap, because begin sets
      // a new number only at zero.
      attemptsLeft_ = 0;
      return;
    }
    --attemptsLeft_;
    underWay_ = true;
    // Class souls are asked for only when the general's own fall short, even if the box is ticked.
    net::CommandWatch::run([&] { ui_wj_sx(general_->severid, missing > 0 ? 1 : 0); },
                           whileLiving([this](bool succeeded) {
                             underWay_ = false;
                             if (!succeeded) attemptsLeft_ = 0;
                           }));
  }

  const General general_;
  Comparison* comparison_ = nullptr;
  ui::TickBox substitute_{*this, "btn_substitute"};
  std::int32_t attemptsLeft_ = 0;  // the next one waits until the bar has shown the last
  bool underWay_ = false;
};

}  // namespace

std::unique_ptr<ui::GameNewWindow> starUpTab(const General& general) {
  return std::make_unique<QVWujiangShengxingWin>(general);
}

}  // namespace generals
