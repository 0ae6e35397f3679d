/*
 * Offers a remnant scroll for use, one piece or all those seen at opening. setData() keeps the
 * scroll's definition and count; both buttons lead to use(), which sends the command only when
 * some tactic is placed and then closes the dialog. Placement is read from the shared tactic
 * records, where place 0 means that a tactic is not in use.
 */
#include <algorithm>

#include "actions/steps.h"
#include "features/crafts/commands.h"
#include "frame/window_table.h"
#include "model/war_skills.h"
#include "ui/blocks/item_cell.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/titled_dialog.h"

namespace crafts {
namespace {

constexpr std::int32_t FIRST_PLACE_OF_LEARNT_TACTICS = 5;  // the first four hold the hero's own

bool isAnyTacticPlaced() {
  const auto& tactics = model::WarSkillLibQV::getInstance();
  const auto ownIsPlaced = [&](const std::string& id) {
    // The list names a tactic by one id, while a raised tactic has its place on the record of its
    // present level. So a record without a SeverId is followed through curId, for instance from
    // 101100 to 101103.
    auto tactic = tactics.getById(core::toReal(id));
    if (tactic && tactic->SeverId == 0 && tactic->curId != 0)
      tactic = tactics.getById(tactic->curId);
    return tactic && tactic->place != 0;
  };
  const auto learntIsPlaced = [&](std::int32_t id) {
    const auto tactic = tactics.getById(id);
    return tactic && tactic->place >= FIRST_PLACE_OF_LEARNT_TACTICS;
  };
  return std::ranges::any_of(tactics.getPlayerSkillList1(), ownIsPlaced) ||
         std::ranges::any_of(tactics.hasLeanList, learntIsPlaced);
}

// Spends one remnant scroll, or all, on the tactics that the hero fights with.
class QvcanzhangAlert final : public ui::TitledDialog {
 public:
  QvcanzhangAlert() : TitledDialog("Atitle_shiyong") { loadUIXml(); }

  void setData(const Row& scrolls) {
    if (!scrolls) return;
    scroll_ = scrolls->spdata;
    seen_ = scrolls->itemcount;
    write("info_text", scroll_->fulltext);
    ui<ui::BrelPanel>("panel_icon")->add<ui::ItemCell>(170).show(scroll_->id, seen_);
  }

 private:
  void onInitUIComplete() override {
    setTexts({{"btn_quanbu", "qv_ac_901"}, {"btn_shiyong", "qv_ac_902"}});
    onTap("btn_quanbu", [this] {
      // The pack may have shrunk since the opening: with 30 seen and 12 left, 12 are used.
      if (scroll_) use(std::min(seen_, actions::getMe().getPackCount(scroll_->id)));
    });
    onTap("btn_shiyong", [this] { use(1); });
  }

  void use(std::int32_t count) {
    if (scroll_ && ui::met({ui::need(isAnyTacticPlaced(), "qv_ac_373")})) use_canjuan(count);
    hide();
  }

  model::ItemLib::Definition scroll_;
  std::int32_t seen_ = 0;  // what arrives while the dialog is open isn't used with all the others
};

using namespace frame::steps;
const frame::Windows scrollRows{[](frame::WindowTable& table) {
  table.recreate<QvcanzhangAlert>("canzhangAlert").then(add, setData, name, show);
}};

}  // namespace
}  // namespace crafts
