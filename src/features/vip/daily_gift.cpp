/*
 * Shows in words what the player's VIP level gives each day and what the next level would give,
 * with a button to claim it. The gifts are written by showGifts() and the button by showButton(),
 * once at the start and then on separate events. A claim goes out through GetVipDayF(), whose
 * reply sets the flag that showButton() reads.
 */
#include "actions/steps.h"
#include "core/language.h"
#include "features/activities/shared/activity_dialog.h"
#include "features/vip/commands.h"
#include "frame/window_table.h"
#include "model/rewards.h"
#include "model/vip.h"
#include "ui/blocks/needs.h"

namespace vip {
namespace {

using actions::info;
using core::Language;

constexpr const char* NO_GIFT = "- -";

// "银币*12w、陨铁*60"
std::string describeGift(const model::QVVipData& level) {
  std::string words;
  const auto list = [&words](const std::string& entry) {
    // The separator goes before every entry but the first.
    words += (words.empty() ? "" : "、") + entry;
  };
  // Only coins and packs are described; rewards of other kinds are left out of the text. If
  // nothing is left, NO_GIFT is returned.
  for (const model::Reward& reward : model::readRewards(level.getdayData.value_or(""))) {
    // Coins are counted in units of ten thousand, rounded down: 120000 and 125000 both give "12w".
    if (reward.kind == "coin")
      list(Language::getstr("qv_ac_531") + "*" + std::to_string(reward.count / 10000) + "w");
    if (reward.kind == "pack")
      list(model::ItemLib::getInstance().id2name(reward.id) + "*" + std::to_string(reward.count));
  }
  return words.empty() ? NO_GIFT : words;
}

// The daily gift of the player's VIP level, and that of the next. No screen opens it.
class QVVipDayGetWindow final : public activities::ActivityDialog {
 public:
  QVVipDayGetWindow() : ActivityDialog({"titleVip_day", 710, 212}) { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    scene("vip_stipend");
    setTexts({{"textarea_46", "qv_ac_1249"},
              {"textarea_12", "qv_ac_1250"},
              {"textarea_13", "qv_ac_1251"},
              {"textarea_19", "qv_ac_1252"},
              {"textarea_20", "qv_ac_1251"}});
    for (const char* id : {"panel_bg1", "panel_bg2"}) {
      auto& box = ui<ui::BrelPanel>(id)->add<display::Image>(ui::picture("item", "40009"));
      box.resize(164, 164);
      box.moveTo(14, 14);
    }
    onTap("lingqu_btn", [] {
      // A player below VIP 1 is told of the unmet need, and no request is sent.
      if (ui::met({ui::need(info().vip >= 1, "qv_ac_168")})) GetVipDayF();
    });
    addListener(core::HEADCOUNT_CHANGED, [this] { showGifts(); });
    addListener(VIP_DAY_HAS_GET, [this] { showButton(); });
    showGifts();
    showButton();
  }

  void showGifts() {
    // core::HEADCOUNT_CHANGED is also sent after purchases and other gifts, so the texts are
    // rewritten only when the level has changed.
    if (info().vip == shownLevel_) return;
    shownLevel_ = info().vip;
    const model::QVVipList& levels = model::QVVipList::getInstance();
    showGift(shownLevel_, levels.lastUpTo(shownLevel_), "text_curLev", "text_curInfo");
    showGift(shownLevel_ + 1, levels.getData(shownLevel_ + 1), "text_nextLev", "text_nextInfo");
  }

  // The heading shows `level`, not a level read from the row. If the row is null, as may happen
  // for a next level that doesn't exist, both texts become NO_GIFT.
  void showGift(std::int32_t level, const model::QVVipData* row, std::string_view levelId,
                std::string_view giftId) {
    write(levelId,
          row ? "（VIP" + std::to_string(level) + Language::getstr("qv_ac_1013") + "）" : NO_GIFT);
    write(giftId, row ? describeGift(*row) : NO_GIFT);
  }

  void showButton() {
    const bool claimed = info().vipdgf == 1;
    write("lingqu_btn", Language::getstr(claimed ? "qv_ac_847" : "qv_ac_815"));
    ui<ui::BrelNewButton>("lingqu_btn")->enabledEx(!claimed);
  }

  std::int32_t shownLevel_ = 0;  // 0: a player without VIP sees the layout's own texts
};

using namespace frame::steps;
const frame::Windows vipDailyGiftRows{[](frame::WindowTable& table) {
  table.reuse<QVVipDayGetWindow>("qvvipdaywin").once(add).then(name, show);
}};

}  // namespace
}  // namespace vip
