/*
 * Gives names to messages for the event bus, and nothing more: each constant pairs a text with an
 * empty list of data. `ViewControl` finds a line by the text alone and makes it when a listener
 * first subscribes, so a constant costs the bus nothing until then. Sending one that has no line
 * only calls `watch`, if that is set. Since they are `inline constexpr`, every source file that
 * includes them shares the same objects, and their texts are literals that last as long as the
 * program.
 */
#pragma once

#include "core/view_control.h"

namespace core {

// Events that have names, but neither a sender nor a listener.
inline constexpr ViewEvent<> ACTION_START{"action_start"};
inline constexpr ViewEvent<> BABY2MAN_CHANGE{"baby2man_change"};
inline constexpr ViewEvent<> SWAP_LAYER{"swap_layer"};
inline constexpr ViewEvent<> NEW_BABY{"new_baby"};
inline constexpr ViewEvent<> MAP_WEATHER_CHANGE{"weather_change"};
inline constexpr ViewEvent<> MAP_ZENGCHAN_CHANGE{"zengchan_change"};
inline constexpr ViewEvent<> CHAR_EVENT_NOTIFY{"char_event_notify"};
inline constexpr ViewEvent<> HELP_EVENT_NOTIFY{"help_event_notify"};
// The bus compares whole texts, so this one and "JiaochengChange" of `CHANGE_JIAOCHENG` are
// separate lines in spite of their common beginning.
inline constexpr ViewEvent<> CLEAR_JIAOCHENG{"JiaochengClear"};
inline constexpr ViewEvent<> SET_TASK_JIAOCHENG{"SET_TASK_JIAOCHENG"};
// `watch` is given the text and not the constant's name: a script or a test would see
// "pick_item_up" here.
inline constexpr ViewEvent<> PICK_UP_ITEM{"pick_item_up"};
inline constexpr ViewEvent<> BUILD_ENABLE_HINT{"build_enable_hint"};
inline constexpr ViewEvent<> PET_ADD{"pet_add"};
inline constexpr ViewEvent<> PET_DELETE{"pet_delete"};
inline constexpr ViewEvent<> GIFT_CARD_BACK{"gift_card_back"};
inline constexpr ViewEvent<> MP_CHANGE{"mp_change"};
inline constexpr ViewEvent<> WABAO_END{"wabao_end"};
inline constexpr ViewEvent<> WAR_END{"war_end"};
inline constexpr ViewEvent<> WAR_PVP_END{"war_pvp_end"};
inline constexpr ViewEvent<> WAR_PVP_HIDE_BTN{"war_pvp_hide_btn"};
// Look for "HeadImageChange" in what `watch` reports, since the text has nothing in common with
// the constant.
inline constexpr ViewEvent<> FACE_CHANGED{"HeadImageChange"};
inline constexpr ViewEvent<> RESET_VIP_BUILD{"reset_vip_build"};
inline constexpr ViewEvent<> KAIQI_BAR_TASK{"kaiqi_bar_task"};
inline constexpr ViewEvent<> KAIQI_BAR_INIT{"kaiqi_bar_init"};
inline constexpr ViewEvent<> RESET_WORKTIME{"reset_worktime"};
inline constexpr ViewEvent<> BUY_402_END{"onBuy402End"};
inline constexpr ViewEvent<> HINT_FUBEN{"hint_fuben"};
inline constexpr ViewEvent<> HINT_MAKE{"hint_make"};
inline constexpr ViewEvent<> HINT_BABY{"hint_baby"};
inline constexpr ViewEvent<> HINT_BG{"hint_bg"};
inline constexpr ViewEvent<> HINT_MONEY{"hint_money"};
inline constexpr ViewEvent<> JIBAI_END{"onJibaiEnd"};
// To the bus, showing and hiding are two unrelated events. It remembers neither, so a listener
// that subscribes after a send has to find out the present state by itself.
inline constexpr ViewEvent<> CHAR_CTRL_SHOW{"CHAR_CTRL_SHOW"};
inline constexpr ViewEvent<> CHAR_CTRL_HIDE{"CHAR_CTRL_HIDE"};
// Code that asks by text, as `hasEventListener` does, depends on this spelling, and the compiler
// can't warn it of a change.
inline constexpr ViewEvent<> FIRST_COLSE_FUBEN{"first_colse_fuben"};
inline constexpr ViewEvent<> RESET_SKILLS{"reset_skills"};
inline constexpr ViewEvent<> RESET_DAILY{"reset_daily"};
inline constexpr ViewEvent<> BOSS_CTRL_SHOW{"BOSS_CTRL_SHOW"};
inline constexpr ViewEvent<> BOSS_CTRL_HIDE{"BOSS_CTRL_HIDE"};
inline constexpr ViewEvent<> PET_CTRL_SHOW{"PET_CTRL_SHOW"};
inline constexpr ViewEvent<> PET_CTRL_HIDE{"PET_CTRL_HIDE"};
inline constexpr ViewEvent<> HOST_CTRL_SHOW{"HOST_CTRL_SHOW"};
inline constexpr ViewEvent<> HOST_CTRL_HIDE{"HOST_CTRL_HIDE"};
// A listener is told only that it happened. To send data along, put its type between the brackets;
// listeners without a parameter then no longer compile, nor do sends without an argument.
inline constexpr ViewEvent<> SLAVE_LIST_UPDATE{"SLAVE_LIST_UPDATE"};
inline constexpr ViewEvent<> HOSTITEM_LIST_UPDATE{"HOSTITEM_LIST_UPDATE"};
inline constexpr ViewEvent<> GET_NEW_GIFT{"GET_NEW_GIFT"};
inline constexpr ViewEvent<> UPDATE_RANKING_LIST{"UPDATE_RANKING_LIST"};
inline constexpr ViewEvent<> UPDATE_DUIHUAN_LIST{"UPDATE_DUIHUAN_LIST"};
inline constexpr ViewEvent<> UPDATE_DUIHUAN_ITEM{"UPDATE_DUIHUAN_ITEM"};
inline constexpr ViewEvent<> HIDE_CHAR_INFO_WINDOW{"HIDE_CHAR_INFO_WINDOW"};
inline constexpr ViewEvent<> SHOW_CHAR_INFO_WINDOW{"SHOW_CHAR_INFO_WINDOW"};
inline constexpr ViewEvent<> WEAREQUIP_HINT_CLEAR{"WEAREQUIP_HINT_CLEAR"};
inline constexpr ViewEvent<> UPDATE_CLAN_LIST{"UPDATE_CLAN_LIST"};
inline constexpr ViewEvent<> UPDATE_MY_CLAN_INFO{"UPDATE_MY_CLAN_INFO"};
inline constexpr ViewEvent<> UPDATE_MY_CLAN_CHARS{"UPDATE_MY_CLAN_CHARS"};
inline constexpr ViewEvent<> UPDATE_MY_CLAN_NO_CHARS{"UPDATE_MY_CLAN_NO_CHARS"};
inline constexpr ViewEvent<> UPDATE_MY_CLAN_MSG{"UPDATE_MY_CLAN_MSG"};
inline constexpr ViewEvent<> UPDATE_MY_CLAN_REMOVE{"UPDATE_MY_CLAN_REMOVE"};
inline constexpr ViewEvent<> UPDATE_MY_CLAN_CREATE{"UPDATE_MY_CLAN_CREATE"};
inline constexpr ViewEvent<> UPDATE_CLAN_APPLY_STATE{"UPDATE_CLAN_APPLY_STATE"};
inline constexpr ViewEvent<> UPDATE_HUODONG_POS{"UPDATE_HUODONG_POS"};
inline constexpr ViewEvent<> FRIEND_HOME_HINT_BACK_BTN{"FRIEND_HOME_HINT_BACK_BTN"};
// The number is part of the name, not data: whoever wants this event and the next must subscribe
// to both.
inline constexpr ViewEvent<> CLOSE_BTN_HINT_30001{"CLOSE_BTN_HINT_30001"};
inline constexpr ViewEvent<> CLOSE_BTN_HINT_10008{"CLOSE_BTN_HINT_10008"};
inline constexpr ViewEvent<> UPDATE_ZHAOMU_LIST{"UPDATE_ZHAOMU_LIST"};
inline constexpr ViewEvent<> UPDATE_ZHAOMU_NUM{"UPDATE_ZHAOMU_NUM"};
inline constexpr ViewEvent<> UPDATE_HECHENG_LIST{"UPDATE_HECHENG_LIST"};
inline constexpr ViewEvent<> XUNLIAN_END{"XUNLIAN_END"};
inline constexpr ViewEvent<> BUILD_END{"build_end"};
inline constexpr ViewEvent<> TISHI_END{"tishi_end"};

}  // namespace core
