#pragma once

#include "core/fields.h"
#include "core/view_control.h"

namespace core {

// Every fight is shown by the battle page. A feature sends one of these, and opens the page.
using WarStart = ViewEvent<const Fields&>;

// These carry the battle record, which the feature's own command has fetched.
inline constexpr WarStart STAR_WAR_WITH_KUANG{"StarWarWithKuang"};      // digging in the mine
inline constexpr WarStart STAR_WAR_WITH_QIYU{"StarWarWithQiyu"};        // an adventure
inline constexpr WarStart STAR_WAR_WITH_JUDIAN{"StarWarWithJuDian"};    // a stronghold
inline constexpr WarStart STAR_WAR_WITH_GERREN{"StarWarWithGerRen"};    // the personal arena
inline constexpr WarStart STAR_WAR_WITH_TONGGUO{"StarWarWithTongguo"};  // the nation's arena
inline constexpr WarStart STAR_WAR_WITH_ZUDUI{"StarWarWithZudui"};      // the team arena
inline constexpr WarStart STAR_WAR_WITH_KUAFU{"StarWarWithKuafu"};      // the tournament

// These carry the keys named beside them, with which the battle page asks the server for the
// record.
inline constexpr WarStart STAR_ZUDUI_FB_WAR{"StarZuduiFBWAR"};      // fbid, nandu, curName
inline constexpr WarStart STAR_JUNTUAN_WAR{"StarJunTuanWAR"};       // fbid, curName
inline constexpr WarStart STAR_MINGMEN_FB_WAR{"StarMingmenFBWAR"};  // fbid, curName
inline constexpr WarStart STAR_WAR_WITH_KUANG_BOSS{
    "StarWarWithKuangBoss"};  // k_index, k_num, bossid
inline constexpr WarStart STAR_WAR_WITH_JIANGSHAN{"StarWarWithJiangshan"};  // s_type
inline constexpr WarStart STAR_WAR_WITH_BAGUAZHEN{"StarWarWithBaguazhen"};  // none
inline constexpr WarStart STAR_WAR_WITH_USER{"StarWarWithUser"};            // sid

inline constexpr WarStart WAR_STARTS[] = {
    STAR_WAR_WITH_KUANG,     STAR_WAR_WITH_QIYU,  STAR_WAR_WITH_JUDIAN,     STAR_WAR_WITH_GERREN,
    STAR_WAR_WITH_TONGGUO,   STAR_WAR_WITH_ZUDUI, STAR_WAR_WITH_KUAFU,      STAR_ZUDUI_FB_WAR,
    STAR_JUNTUAN_WAR,        STAR_MINGMEN_FB_WAR, STAR_WAR_WITH_KUANG_BOSS, STAR_WAR_WITH_JIANGSHAN,
    STAR_WAR_WITH_BAGUAZHEN, STAR_WAR_WITH_USER};

// The page is to show a channel (`infotypa`), and to talk to this player (`sid`, `name`).
inline constexpr ViewEvent<const Fields&> OPEN_WAR{"OpenWAR"};

// What the idle fight shows has changed in the player's record:
inline constexpr ViewEvent<> CHAGE_CUR_STAGE_ID{"ChageCurStageID"};  // stage, tries or rest
inline constexpr ViewEvent<> GET_NEW_WAR_EFFCT_DATA_AC{
    "GetNewWarEffctDataAC"};                                          // the stage, by a map
inline constexpr ViewEvent<> SAODANG_UPDATE_NUM{"SaodangUpdateNum"};  // the tries, by a sweep
inline constexpr ViewEvent<> ZP_HAS_NO{"ZPHASNO"};                    // whether a spin waits
inline constexpr ViewEvent<> UPDATE_FB_ZHUANPAN_NUM{"update_fb_zhuanpan_num"};  // the wheel's count
inline constexpr ViewEvent<> GET_ONE_C_END{"GetOneCEnd"};  // what one fight brings

}  // namespace core
