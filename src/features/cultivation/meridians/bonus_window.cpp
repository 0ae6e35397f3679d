#include <algorithm>

#include "actions/steps.h"
#include "core/events.h"
#include "core/language.h"
#include "features/cultivation/meridians/meridian.h"
#include "frame/window_table.h"
#include "ui/blocks/titled_dialog.h"

namespace cultivation {
namespace {

using core::Language;

// What four meridians give together, from the first tier on. A tier is the lowest of their grades.
constexpr int FIRST_TIER = 4;
constexpr struct Bonus {
  int points, percent;  // points of intelligence and of politics; percent of hit points
} BONUSES[] = {{15, 4},   {25, 5},   {50, 6},   {80, 8},   {115, 10}, {155, 12},
               {200, 14}, {250, 17}, {305, 20}, {365, 23}, {430, 26}, {500, 30},
               {575, 34}, {655, 38}, {740, 42}, {830, 46}, {925, 50}};

int tierOf(const model::UserInfo& player) {
  int lowest = TOP_GRADE;
  for (const Meridian& meridian : MERIDIANS) lowest = std::min(lowest, meridian.gradeOf(player));
  return lowest >= FIRST_TIER ? lowest : 0;
}

// Shows the bonus that is in force, and the next one.
class QvguantongbamaiAlert final : public ui::TitledDialog {
 public:
  QvguantongbamaiAlert() : TitledDialog("Atitle_hunxiuxing") { loadUIXml(); }

  void setData(std::int32_t who) {
    const bool own = who == 0;
    ui("btn_tisheng")->setVisible(own);
    ui("motto")->setVisible(!own);
    const int tier = tierOf(own ? actions::info() : model::JData::getInstance().getMyData().info);
    showTier(tier, "", "jihuo_text1");
    showTier(std::max(tier + 1, FIRST_TIER), "1", "jihuo_text2");
  }

 private:
  void onInitUIComplete() override {
    setTexts({{"textarea_6", "qv_ac_1320"},
              {"xiajishuxing", "qv_ac_1322"},
              {"btn_tisheng", "qv_ac_1319"},
              {"motto", "jingmai_guantong_motto"}});
    onTap("btn_tisheng", [] { core::openWindow("qvjingmaijinwin"); });
  }

  // `column` tells the ids of the next tier's lines from those of the present one.
  void showTier(int tier, const std::string& column, std::string_view conditionId) {
    const bool exists = tier >= FIRST_TIER && tier <= TOP_GRADE;
    const Bonus bonus = exists ? BONUSES[tier - FIRST_TIER] : Bonus{0, 0};
    const auto line = [&](const std::string& id, std::string_view key, const std::string& amount) {
      write(id + column + "_text", Language::getstr(key) + "+" + (tier > TOP_GRADE ? "?" : amount));
    };
    line("zhili", "text_zd_3", std::to_string(bonus.points));
    line("naili", "text_zd_4", std::to_string(bonus.points));
    line("qixue", "text_zd_5", std::to_string(bonus.percent) + "%");
    write(conditionId, exists ? Language::getstr("ui_guantongbamai", {{"num", tier}})
                              : Language::getstr("ui_jihuo_no"));
  }
};

using namespace frame::steps;
const frame::Windows bonusRows{[](frame::WindowTable& table) {
  table.reuse<QvguantongbamaiAlert>("guantongbamaiAlert").once(add).then(name, setData, show);
}};

}  // namespace
}  // namespace cultivation
