#pragma once

#include <cstdint>

#include "core/view_control.h"
#include "net/reply.h"

// The eight-trigram formation. Its events carry "id", "lastwin", "renum" and "maxStage".
namespace formation {

inline constexpr core::ViewEvent<const net::Reply&> UI_Z_BGZ_DAKAI{"UI_z_bgz_dakaiFn"};
void ui_z_bgz_dakai_net();

// A fight is asked for by the battle page, which this opens; a sweep is sent at once.
enum Attack : std::int32_t { FIGHT = 1, SWEEP };
inline constexpr core::ViewEvent<const net::Reply&> BAGUAZHEN_WAR_UPDATE{"Baguazhen_war_update"};
void ui_z_bgz_war_net(Attack t = FIGHT);

inline constexpr core::ViewEvent<const net::Reply&> BAGUAZHEN_RESET_UPDATE{
    "Baguazhen_reset_update"};
void ui_z_bgz_restage_net();

inline constexpr std::int32_t RESET_PRICE = 1000;

// What "qvjiangshanruhuabuywin" is given.
enum Purchase : std::int32_t { TERRITORY_TRY = 1, FORMATION_RESET };

}  // namespace formation
