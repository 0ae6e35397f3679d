/*
 * Builds the page with six tactics and the slots for places 1 to 4, and may show a hand that
 * demonstrates the drag. SlotTab handles the touches, while this class supplies the rules and the
 * drawing. setData refills slots and list and then decides about the hand, first at construction
 * and later at each new player level. The hand blocks the tab's touches, and its end releases
 * them.
 */
#include "actions/steps.h"
#include "core/events.h"
#include "features/cultivation/tactics/slot_tab.h"
#include "ui/widgets/pictures.h"

namespace cultivation {
namespace {

using namespace std::chrono_literals;

// A hand that shows once how a tactic is dragged, and then ends.
class DraggingHand final : public ui::Component {
 public:
  DraggingHand(display::Point from, display::Point to) {
    constexpr display::Point PIVOT{80, 95}, FINGERTIP{42, 34};  // places in the hand's picture
    setName("hand");
    // The hand's pivot is put on the given points, so the whole component is shifted by (80 - 42,
    // 95 - 34) = (38, 61) to bring the fingertip there instead.
    moveTo(PIVOT.x - FINGERTIP.x, PIVOT.y - FINGERTIP.y);
    auto& hand = add<display::Image>(ui::picture("cn_newui2", "shou"));
    hand.setPivot(PIVOT.x, PIVOT.y);
    hand.moveTo(from.x, from.y);

    // Every delay counts from the start: the hand presses at 1000 to 1300 ms, moves at 1600 to
    // 2800 and lets go at 3100 to 3600. A change to one time means adjusting the later ones, and
    // the disposal too.
    tween(300ms).scaleTo(hand, 0.9).delay(1000ms);
    tween(1200ms).moveTo(hand, to.x, to.y).delay(1600ms);
    tween(500ms).scaleTo(hand, 1).fadeTo(hand, 0.7).delay(3100ms);
    after(3600ms, [this] { dispose(); });
  }
};

// The six tactics of the hero's own, and the order in which he casts four of them.
class QvBingfaSkill1Win final : public SlotTab {
 public:
  QvBingfaSkill1Win()
      : SlotTab("cultivation_desk", {.kind = 1,
                                     .firstPlace = 1,
                                     .gates = {5, 12, 22, 32},
                                     .place = skill_add,
                                     .placed = ADD_SKILL_SUCESS}) {
    loadUIXml();
    // Needs the tiles and slots that onInitUIComplete makes, so the layout is loaded first.
    setData();
  }

  void setData() {
    showSlots();
    showList();
    // Comes after showSlots, because anyPlaced reads the filled slots. Level 5 is the first gate;
    // below it there is no open slot to drag to.
    if (anyPlaced()) guideWanted_ = false;
    const int level = actions::info().level;
    if (guideWanted_ && level >= 5 && level <= 9) guide();
  }

 private:
  void onInitUIComplete() override {
    setTexts({{"order_heading", "jn_shifangshunxu"},
              {"instruction", "jn_tuoru"},
              {"order_1", "qv_ac_887"},
              {"order_2", "qv_ac_888"},
              {"order_3", "qv_ac_889"},
              {"order_4", "qv_ac_890"}});
    ui<ui::BrelPanel>("painting")->add<display::Image>(ui::picture("bigset", "Aframewugong"));
    bindTiles("tactic_", 6);
    for (std::size_t at = 0; at < slots_.size(); ++at) showTarget(at, false);
    addListener(core::LEVEL_UP, [this] { setData(); });
  }

  void showList() override {
    const std::vector<std::string> ids = model::WarSkillLibQV::getInstance().getPlayerSkillList1();
    // The at call throws if there are fewer ids than tiles, so getPlayerSkillList1 has to give at
    // least six.
    for (std::size_t at = 0; at < tiles_.size(); ++at)
      tiles_[at]->setData(shownRecord(ids.at(at)), TILE, TILE,
                          {.nameColour = 0x663300, .fontSize = 34, .position = int(at) + 1});
  }

  void showTarget(std::size_t slot, bool targeted) override {
    ui(nth("light_", slot))->setVisible(targeted);
  }

  void open(const Skill& skill) override { core::openWindow("qvbingfaleveupwin", skill); }

  // The tab takes no touches for as long as the hand shows.
  void guide() {
    // Once touches are off, the lift of a finger wouldn't arrive, and a picture being dragged
    // would be left hanging.
    endGesture();
    if (hand_) hand_->dispose();
    auto& hand = add<DraggingHand>(middleOf(*tiles_.front()), middleOf(*slots_.front().box));
    hand_ = display::Watch(hand);
    // Follows the disposal of an earlier hand, whose ended listener turns touches on.
    setTouchable(false);
    hand.ended.listen([this] { setTouchable(true); });
  }

  bool guideWanted_ = true;  // false once a fill has found a placed tactic
  display::Watch<DraggingHand> hand_;
};

}  // namespace

std::unique_ptr<ui::GameNewWindow> tacticsTab() {
  return std::make_unique<QvBingfaSkill1Win>();
}

}  // namespace cultivation
