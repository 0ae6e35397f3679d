#pragma once

#include <array>
#include <optional>
#include <vector>

#include "features/cultivation/commands.h"
#include "features/cultivation/tab.h"
#include "ui/blocks/skill_tile.h"

namespace cultivation {

// What the tactics and the strategies share: a list of tiles, and four slots onto which the player
// drags them. The layout has "slot_<place>" and "caption_<place>" for each slot. The slots are
// always drawn from the records, which only the server's replies change.
class SlotTab : public Tab {
 protected:
  using Skill = model::WarSkillLibQV::Skill;
  static constexpr double TILE = 164;

  struct Rules {
    int kind;  // the tactics' kind, as `checkSkillType` takes it
    std::int32_t firstPlace;
    std::array<int, 4> gates;  // the levels at which the slots open
    void (*place)(std::int32_t place, std::int32_t serverId);
    core::ViewEvent<const Placing&> placed;
  };

  SlotTab(std::string backdrop, const Rules& rules) : Tab(std::move(backdrop)), rules_(rules) {}

  // Puts a tile into each box of the list and each slot, and listens to the replies.
  void bindTiles(const char* boxPrefix, std::size_t count);
  // The record that stands for a tactic: the level that the player holds, or else its base record.
  static Skill shownRecord(const std::string& baseId);
  void showSlots();
  bool anyPlaced() const;
  display::Point middleOf(const DisplayObject& tile) const;
  void endGesture();

  virtual void showList() = 0;
  virtual void showTarget(std::size_t slot, bool targeted) = 0;
  virtual void open(const Skill& skill) = 0;  // called when its tile in the list is tapped

  struct Slot {
    ui::BrelPanel* box;
    DisplayObject* lock;
    ui::IconSkillQV* tile;
  };
  std::vector<ui::IconSkillQV*> tiles_;
  std::vector<Slot> slots_;

 private:
  // What one finger has done since it came down on a tile.
  struct Gesture {
    int finger;
    display::Image* picture = nullptr;  // lies under the finger while a tactic is dragged
    std::int32_t serverId = 0;          // the dragged tactic's id
    std::optional<std::size_t> target{};
  };

  std::optional<Gesture> follow(const display::TouchEvent& event);
  void onListTouch(const ui::IconSkillQV& tile, const display::TouchEvent& event);
  void beginDrag(const ui::IconSkillQV& tile, display::Point finger);
  void dragTo(display::Point finger);
  void onRaised();

  const Rules rules_;
  std::optional<Gesture> gesture_;
  display::Tween glide_;
};

}  // namespace cultivation
