#pragma once

#include <cstdint>

#include "core/fields.h"
#include "core/view_control.h"

namespace core {

// Events by which a feature turns the red dots and badges of the home page and the bottom bar on or
// off. Those of the bag and of the tasks are declared with their records, in `src/model`.

// On the home page
inline constexpr ViewEvent<> UPDATE_QIANDAO_TIP{"UpdateQiandaoTip"};       // the day's sign-in
inline constexpr ViewEvent<> UPDATE_VIDEO_PLAY_TIP{"UpdateVideoPlayTip"};  // idle training
inline constexpr ViewEvent<> SHOW_DAY_GIFT_ICON{"ShowDayGiftIcon"};
inline constexpr ViewEvent<> SHOW_DAY_GIFT_ICON_12_LEVEL{"ShowDayGiftIcon12level"};
inline constexpr ViewEvent<> HIDE_DAY_GIFT_ICON{"HideDayGiftIcon"};
// A period of idle training has been set: in the record, or by a reply with "xltime" and "tt".
inline constexpr ViewEvent<> UP_DATA_MAIN_XIULIAN{"UpDataMainXiulian"};
inline constexpr ViewEvent<const Fields&> XIULAN_SET_END{"XIULANSETEND"};
// Wings, by the server's id
inline constexpr ViewEvent<std::int32_t> CHIBANG_WEAR_UPDATE{"UI_Chibang_wear_update"};
inline constexpr ViewEvent<std::int32_t> CHIBANG_OFF_UPDATE{"UI_Chibang_off_update"};

// On the bar: tactics, cultivation, true qi, team and chat
inline constexpr ViewEvent<> JINENG_UP_TIP{"JinengUpTip"};
inline constexpr ViewEvent<> JINENG_NEW_TIP{"JinengNewTip"};
inline constexpr ViewEvent<> JINENG_TIP_REMOVE{"JinengTip_remove"};
inline constexpr ViewEvent<> XIUXING_NEW_TIP{"XiuxingNewTip"};
inline constexpr ViewEvent<> LILIAN_MAN_TIP{"LilianManTip"};
inline constexpr ViewEvent<> LILIAN_MAN_REMOVE_TIP{"LilianManReMoveTip"};
inline constexpr ViewEvent<> ZUDUI_NEW_TIP{"ZuduiNewTip"};
inline constexpr ViewEvent<> CLEAR_MSG_RED_IMAGE{"clear_msg_red_image"};

// The guides that dim all but one button of the bar
inline constexpr ViewEvent<> SHOW_HINT_ZHANDOU_BTN{"show_hint_zhandou_btn"};
inline constexpr ViewEvent<> SHOW_HINT_ZHANDOU_BTN_LV6{"show_hint_zhandou_btn_lv6"};
inline constexpr ViewEvent<> SHOW_HINT_BINGFA_BTN{"show_hint_bingfa_btn"};

// From the bar: the player leaves the chat, whose text entry closes.
inline constexpr ViewEvent<> HIDE_FRIEND_FRAME_SPEED{"Hide_FriendFrame_Speed"};

}  // namespace core
