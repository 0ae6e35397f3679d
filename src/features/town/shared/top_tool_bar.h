#pragma once

#include <array>
#include <map>
#include <string>

#include "features/town/shared/icon_task_item.h"
#include "model/friends.h"
#include "ui/widgets/button.h"
#include "ui/widgets/hints.h"

namespace town {

// The older town's activities, tasks, treasure and calling friends, along the lower edge of the
// screen. It is built when it comes onto the stage, and stands in the points of the design.
class TopToolBar final : public ui::Component {
 public:
  void updateFrame();                                               // asks which activities run
  ui::HintEffect& showHint(const std::string& direction = "left");  // the caller places it
  void hideHint();
  void clearItem();             // clears the icons of all tasks
  void onMissionStatusClick();  // opens the list of tasks; no button does so

 private:
  struct Friend {
    ui::BrelNewButton* icon = nullptr;
    model::FriendData data;  // the friend whom it shows
    std::string id = "0";    // "0": nobody
  };

  void onAdded() override;
  void addActivities();
  void addFriends();
  void listen();
  void showWhole(bool shown);

  void layTray();
  double trayX() const;
  void press(const std::string& button);
  void slide(bool out);
  void toggle();
  void showActivities();
  void applyFlags();
  void updateTreasure();
  void openTreasure();

  void resetTasks();
  void openTask(IconTaskItem& cell);
  void callFriend();
  void answerFriend(Friend& caller);

  void guideToScrolls();
  void guideToHeroes();

  bool show_ = false;  // the tray is out
  ui::BrelNewButton* btHuodong_ = nullptr;
  display::Container* huodong_bg_ = nullptr;  // the tray
  std::map<std::string, ui::BrelNewButton*> activities_;
  display::Watch<display::Tween> sliding_;
  ui::BrelNewButton* bztop_ = nullptr;  // the treasure, while the player has one
  display::Container* taskBar_ = nullptr;
  std::array<Friend, 3> friends_;
  int iconcount_ = 0;  // friends who have yet to call
  display::Watch<ui::HintEffect> hinteffect_;
};

}  // namespace town
