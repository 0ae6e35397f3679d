/*
 * Builds the page that shows one of three lists of tactics at a time, beside the slots for places
 * 5 to 8. SlotTab handles the touches and the slots, and calls back into showList, showTarget and
 * open. Choosing a kind refills only the list, and a new player level redraws only the slots,
 * whose gates depend on it.
 */
#include "core/events.h"
#include "core/language.h"
#include "features/cultivation/tactics/slot_tab.h"
#include "ui/blocks/tab_set.h"
#include "ui/widgets/button.h"

namespace cultivation {
namespace {

// Stratagems, formations and celestial books, one kind at a time. They share the four slots.
class QVBingfaSkill2Win final : public SlotTab {
 public:
  QVBingfaSkill2Win()
      : SlotTab("cultivation_shelves", {.kind = 2,
                                        .firstPlace = 5,
                                        .gates = {20, 28, 36, 40},
                                        .place = skill_add2,
                                        .placed = ADD_SKILL_SUCESS2}) {
    loadUIXml();
  }

 private:
  using Table = model::WarSkillLibQV;
  // Indexed by kinds_.current(), so the order has to match the buttons of kinds_, and a new kind
  // needs an entry in both.
  static constexpr std::array LISTS{&Table::getPlayerSkillList2, &Table::getPlayerSkillList3,
                                    &Table::getPlayerSkillList4};

  void onInitUIComplete() override {
    setTexts({{"slots_heading", "Atitle_chuzhanbingfa"}, {"instruction", "jn_tuorumoulv"}});
    // The names that a set of tabs gives its buttons are taken by the page's own tabs.
    for (std::size_t at = 0; at < LISTS.size(); ++at) kinds_.button(at).setName(nth("kind_", at));
    // Must come before showSlots and showList, which fill the tiles made here.
    bindTiles("strategy_", 16);

    addListener(kinds_.chosen, [this] { showList(); });
    addListener(core::LEVEL_UP, [this] { showSlots(); });
    addListener(SKILL_STAR_SUCESS, [this] {
      core::alertWindowQV(core::Language::getstr("qv_ac_353"));
      showList();
    });
    showSlots();
    showList();
  }

  void showList() override {
    const std::vector<std::string> ids = (Table::getInstance().*LISTS[kinds_.current()])();
    for (std::size_t at = 0; at < tiles_.size(); ++at) {
      // With 6 ids, tiles 6 to 15 get null and their boxes are hidden; ids past the sixteenth
      // aren't shown.
      const Skill skill = at < ids.size() ? shownRecord(ids[at]) : nullptr;
      tiles_[at]->setData(skill, TILE, TILE, {.nameColour = display::WHITE, .fontSize = 28});
      tiles_[at]->parent()->setVisible(skill != nullptr);
    }
  }

  void showTarget(std::size_t slot, bool targeted) override {
    slots_[slot].box->setAlpha(targeted ? 0.5 : 1);
  }

  void open(const Skill& skill) override {
    // Without a server id there is no level to raise, so the other window opens, and it takes a
    // TacticBook instead of the bare record.
    if (skill->SeverId == 0)
      core::openWindow("qvbingfaleanwin", TacticBook{skill});
    else
      core::openWindow("qvbingfaleveupwin", skill);
  }

  // As a member it exists before the constructor's body loads the layout, so onInitUIComplete can
  // rename its buttons.
  ui::TabSet kinds_{*this, "kinds", {"qv_ac_354", "qv_ac_356", "qv_ac_357"}, ui::TabSet::SMALL};
};

}  // namespace

std::unique_ptr<ui::GameNewWindow> strategiesTab() {
  return std::make_unique<QVBingfaSkill2Win>();
}

}  // namespace cultivation
