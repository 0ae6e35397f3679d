/*
 * Shows what one gate gives now, what its next level will give and cost, and sends the request to
 * train it. setData picks the gate and refresh works out the rest, leaving the costs in pills_ and
 * coin_ for train to check. A successful reply comes back as an event, which calls refresh again.
 */
#include <algorithm>

#include "actions/steps.h"
#include "core/convert.h"
#include "core/language.h"
#include "features/gates/bonus.h"
#include "features/gates/commands.h"
#include "frame/window_table.h"
#include "model/gates.h"
#include "ui/blocks/item_slot.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/titled_dialog.h"

namespace gates {
namespace {

using core::Language;

constexpr std::int32_t TEMPERING_PILL = 21138;

// Shows one gate's present and next level, and trains it.
class QVZZXiushentangXiulian final : public ui::TitledDialog {
 public:
  QVZZXiushentangXiulian() : TitledDialog("Atitle_tuitixiulian") { loadUIXml(); }

  void setData(std::int32_t number) {
    // Takes a number from 1 and keeps an index from 0. Numbers out of range go to the nearest
    // gate, so with eight gates 0 gives index 0 and 9 gives index 7; GATES is therefore never read
    // out of bounds.
    index_ = std::clamp<std::int32_t>(number, 1, model::GATES.size()) - 1;
    refresh();
  }

 private:
  void onInitUIComplete() override {
    ui<ui::BrelPanel>("scene")->add<display::Image>(ui::picture("bigset", "zhenqi_zhuru_bg"));
    setTexts({{"label_owned", "qv_ac_1331"},
              {"label_pills", "qv_ac_1332"},
              {"label_coin", "qv_ac_1333"},
              {"text_notice", "qv_ac_1334"},
              {"btn_train", "qv_ac_1335"},
              {"label_cost", "qv_ac_1336"},
              {"label_now", "qv_ac_1337"},
              {"label_next", "qv_ac_1338"}});
    pill_.show(TEMPERING_PILL);
    onTap("btn_train", [this] { train(); });
    addListener(UI_XIUSHENTANG_UPLV, [this] { refresh(); });  // perhaps for another gate
  }

  // A gate holds a pointer to the member of the player's data where its level is kept, so the
  // level is read afresh at each call.
  std::int32_t level() const { return actions::info().*model::GATES[index_].level; }

  void refresh() {
    const model::Gate& gate = model::GATES[index_];
    const std::int32_t nextLevel = core::toInteger(level() + 1.0);
    const model::XiushentangData* row = model::Xiushentanglib::getInstance().getData(nextLevel);
    // If there is no row for the next level, an empty one takes its place and the lines below need
    // no check for null.
    const model::XiushentangData next = row ? *row : model::XiushentangData{};
    std::vector<std::string> costs = core::splitToKeep(next.needitems, '|');
    // Guarantees two entries, even when the text is empty or holds one cost. The amount is the
    // third field of each: "1,2,5|3,4,300" gives 5 pills and 300 coin, and a missing field gives
    // 0.
    costs.resize(2);
    pills_ = fieldOf(costs[0], 2);
    coin_ = fieldOf(costs[1], 2);

    const auto bonus = readBonus(actions::info().*gate.bonus);
    const auto increment = readBonus(next.*gate.increment);
    // The table holds the gain of a level and not the sum, so 360 now and a gain of 40 show as
    // 400. Without a present bonus the gain stands alone; without a gain the total is 0.
    const double total = increment ? increment->amount + (bonus ? bonus->amount : 0) : 0;
    // At the top level the costs and the coming amount are replaced by question marks.
    const auto unlessAtTop = [this](double figure) {
      return level() == model::Xiushentanglib::TOP_LEVEL ? "????" : core::toText(figure);
    };
    write("text_heading",
          gateName(index_ + 1) + ": " + Language::getstr("qv_ac_522", {{"num", level()}}));
    write("level_now", "Lv." + std::to_string(level()));
    write("attribute_now", bonus ? bonus->name + ":" : Language::getstr("qv_ac_523"));
    write("amount_now", bonus ? "+" + core::toText(bonus->amount) : "");
    write("level_next", "Lv." + std::to_string(nextLevel));
    write("attribute_next", increment ? increment->name + ":" : "");
    write("amount_next", "+" + unlessAtTop(total));
    write("text_owned", std::to_string(actions::getMe().getPackCount(TEMPERING_PILL)));
    write("text_pills", unlessAtTop(pills_));
    write("text_coin", unlessAtTop(coin_));
    ui<ui::BrelNewButton>("btn_train")->actsOn(std::to_string(pills_));
  }

  // Relies on the costs that the last refresh stored. The gate's level must also be below the
  // player's own level, so a gate at 30 cannot be trained by a player at 30. The index goes out as
  // it is, since the command counts the gates from 0.
  void train() const {
    const auto cap = actions::info().level;
    if (ui::met({ui::items(TEMPERING_PILL, pills_, "qv_ac_93"),
                 ui::silver(coin_, "qv_ac_92"),
                 {level() < cap, Language::getstr("qv_ac_732") + std::to_string(cap)}}))
      ui_xiushentang_uplv(index_);
  }

  ui::ItemSlot pill_{*this, "pill"};
  std::int32_t index_ = 0;             // the gate's number, from 0
  std::int32_t pills_ = 0, coin_ = 0;  // what the next level costs
};

using namespace frame::steps;
// Opening the window for another gate reuses the same object, so setData must run each time,
// before show.
const frame::Windows gateTrainingRows{[](frame::WindowTable& table) {
  table.reuse<QVZZXiushentangXiulian>("qvxiushentangxiulianwin")
      .once(add)
      .then(name, setData, show);
}};

}  // namespace
}  // namespace gates
