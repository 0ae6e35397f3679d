#pragma once

#include <cstdint>
#include <string>

#include "core/view_control.h"

namespace core {

// What the scene, the town and the older bars tell each other.
inline constexpr ViewEvent<> SCENE_FRAME_CHANGE{"SceneFrameChange"};
inline constexpr ViewEvent<> ACTIVITY_FRAME_CHANGE{"ActivityFrameChange"};
inline constexpr ViewEvent<> SCENE_FB_CHANGE{"SceneFBChange"};
inline constexpr ViewEvent<> ACTIVITY_SHOW_HEAVEN{"ActivityShowHeaven"};
inline constexpr ViewEvent<> ACTIVITY_HIDE_HEAVEN{"ActivityHideHeaven"};
inline constexpr ViewEvent<> ACTIVITY_MAINFRAME_SHOW{"ActivityMainFrameShow"};
inline constexpr ViewEvent<> ACTIVITY_MAINFRAME_HIDE{"ActivityMainFrameHide"};
inline constexpr ViewEvent<> GOTO_FRIEND{"Goto_Friend"};
inline constexpr ViewEvent<> GOTO_BACK{"Goto_Back"};
inline constexpr ViewEvent<> UPDATE_BAO_ZANG{"Update_Bao_Zang"};
inline constexpr ViewEvent<> HIDE_GAME_STATUS{"hide_game_status"};  // the older status bar
inline constexpr ViewEvent<> MAP_CLICK{"map_click_once"};
inline constexpr ViewEvent<> MAP_CLICK_MOVE{"map_click_move"};
inline constexpr ViewEvent<> CHAR_CONTROL_FRAME_SCALE{"CharControlFrameScale"};
inline constexpr ViewEvent<> FLY_CHANGE{"fly_change"};
inline constexpr ViewEvent<const std::string&> HOME_CHANGE{"HomeChange"};  // "me" or "friend"
inline constexpr ViewEvent<> GO_BACK_MY_HOME{"GO_BACK_MY_HOME"};

inline constexpr ViewEvent<> BOSS_ADD{"boss_add"};
inline constexpr ViewEvent<std::int32_t> BOSS_DELETE{"boss_delete"};  // the boss's type
inline constexpr ViewEvent<> BUILD_NEED_RESTORE{"build_need_restore"};
inline constexpr ViewEvent<> RESET_MAKE_COUNT{"resetMakeCount"};
inline constexpr ViewEvent<> GIFT_CHANGE{"OnGiftChange"};
inline constexpr ViewEvent<> RESET_WAR_MAP{"reset_war_map"};
inline constexpr ViewEvent<> RESET_FUBEN{"reset_fuben"};
struct SkillBought {
  std::int32_t fid, power, count;
};
inline constexpr ViewEvent<const SkillBought&> BUY_SKILL{"buyFubenSkillFn"};

inline constexpr ViewEvent<> RESET_TASK{"reset_task"};
inline constexpr ViewEvent<> RESET_VIEW{"reset_view"};
inline constexpr ViewEvent<> FIRST_ENTER_TALK_STEP_8{"FIRST_ENTER_TALK_STEP_5"};
inline constexpr ViewEvent<> CHANGE_JIAOCHENG{"JiaochengChange"};
inline constexpr ViewEvent<> HINT_LEVEL_UP{"HINT_LEVEL_UP"};
inline constexpr ViewEvent<std::int32_t> UI_MENU_SHOW_HIDE{"UI_MENU_SHOW_HIDE"};
inline constexpr ViewEvent<const std::string&> UPDATE_TOP_BTN_HIDE{"UPDATE_TOP_BTN_HIDE"};
inline constexpr ViewEvent<const std::string&> UPDATE_TOP_BTN_SHOW{"UPDATE_TOP_BTN_SHOW"};
inline constexpr ViewEvent<> INIT_TOP_BTN{"INIT_TOP_BTN"};

// A gift for the time that the player has been online. Its `items` are a comma list: a number that
// nobody reads, "coin" or "money" with the amount, or else any word, an item and its count. Without
// items there is no gift any more.
struct GiftTime {
  std::string items;
  double lasttime = 0;  // when it can be claimed
  std::int32_t index = 0;
};
inline constexpr ViewEvent<const GiftTime&> UPDATE_GIFT_TIME_ITEMS{"Update_gift_time_items"};
inline constexpr ViewEvent<> CLOSE_WEB_VIEW{"close_web_view"};
inline constexpr ViewEvent<> DAILY_GUIDE{"meiritankuang"};
inline constexpr ViewEvent<> FRIEND_AUTO_GET{"FriendAutoGet"};
inline constexpr ViewEvent<> SCROLL_GUIDE{"huoyingwuget6"};

inline constexpr ViewEvent<> SHOW_WORK_SPEED{"show_work_speed"};
inline constexpr ViewEvent<> HIDE_WORK_TIME{"hide_work_time"};

}  // namespace core
