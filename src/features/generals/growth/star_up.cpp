#include "actions/steps.h"
#include "core/language.h"
#include "features/generals/growth/comparison.h"
#include "features/generals/tabs.h"
#include "ui/blocks/framed_picture.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/tick_box.h"

namespace generals {
namespace {

// At five stars this is the cost of the next grade's first star, and 0 at the very top.
std::int32_t soulsForNextStar(const Record& general) {
  constexpr std::int32_t SOULS[] = {1, 2, 3, 5, 7, 11, 16, 22, 29, 37, 46, 56, 67, 80, 95};
  const std::int32_t step = (general.pinjie - 1) * MOST_STARS + general.xing;
  return step >= 0 && step < std::ssize(SOULS) ? SOULS[step] : 0;
}

// His own soul is the item that recruits him; 0 for a general whom the table lacks.
std::int32_t ownSoulOf(const Record& general) {
  if (!general.WujiangRes) return 0;
  const auto cost = core::split(general.WujiangRes->needitems, ',');
  return cost.size() >= 2 ? core::toInteger(cost[1]) : 0;
}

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
    addListener(UI_WJ_SX, [this](const net::Reply& reply, std::int32_t id) {
      if (id == general_->severid) showResult(reply);
    });
    addListener(comparison_->luckShown(), [this] {
      if (std::exchange(showsResult_, false) && attemptsLeft_ > 0) attempt();
    });
    refresh(false);
  }

  void reSetScalingWin() override { comparison_->fit(scalingHeight); }

  std::int32_t soulsMissing() const {
    return std::max(
        0, soulsForNextStar(*general_) - actions::getMe().getPackCount(ownSoulOf(*general_)));
  }

  void refresh(bool succeeded) {
    // The texts that name the class souls run from the highest class down.
    const std::int32_t line = 6 - std::clamp(classOf(general_->id), 1, 5);
    const std::string cost = "x" + std::to_string(soulsForNextStar(*general_));
    const std::string substitute = core::Language::getstr(
        "qv_ac_wujiang_shengxing" + std::to_string(line), {{"num", soulsMissing()}});
    write("text_cost", cost);
    write("text_substitute", substitute);
    for (const char* id : {"btn_once", "btn_five"})
      ui<ui::BrelNewButton>(id)->actsOn(cost + substitute);
    comparison_->show({general_->pinjie, general_->xing + 1}, [this](const Quality& quality) {
      return "+" + std::to_string((*general_).*quality.base / 10);
    });
    comparison_->showLuck(general_->lucky, (general_->pinjie - 1) * 50 + (general_->xing + 1) * 10,
                          succeeded);
  }

  void showResult(const net::Reply& reply) {
    showsResult_ = reply.ret() == 0;
    if (showsResult_)
      refresh(reply.text("is") != "false");
    else
      attemptsLeft_ = 0;
  }

  // A single attempt that isn't sent is forgotten: only a run goes on by itself.
  void begin(std::int32_t attempts) {
    attemptsLeft_ = attempts > 1 ? attempts : 0;
    showsResult_ = false;
    attempt();
  }

  void attempt() {
    const std::int32_t missing = soulsMissing();
    const std::int32_t classSouls =
        actions::getMe().getPackCount(CLASS_SOULS + classOf(general_->id));
    if (!ui::met({ui::need(general_->xing < MOST_STARS, "qv_ac_654"),
                  substitute_.ticked() ? ui::need(classSouls >= missing, "wj_shangzhenerror2")
                                       : ui::need(missing == 0, "qv_ac_655")})) {
      attemptsLeft_ = 0;
      return;
    }
    if (ui_wj_sx(general_->severid, missing > 0 ? 1 : 0) && attemptsLeft_ > 0) --attemptsLeft_;
  }

  const General general_;
  Comparison* comparison_ = nullptr;
  ui::TickBox substitute_{*this, "btn_substitute"};
  std::int32_t attemptsLeft_ = 0;  // the attempts that the run still has
  bool showsResult_ = false;       // the bar moves for a reply, and a run goes on when it rests
};

}  // namespace

std::unique_ptr<ui::GameNewWindow> starUpTab(const General& general) {
  return std::make_unique<QVWujiangShengxingWin>(general);
}

}  // namespace generals
