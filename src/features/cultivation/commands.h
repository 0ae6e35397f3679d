#pragma once

#include <cstdint>
#include <string>

#include "core/view_control.h"
#include "model/bag.h"
#include "model/war_skills.h"
#include "net/reply.h"

namespace cultivation {

// What the dialog "qvbingfaleanwin" is given. "qvbingfaleveupwin" takes the tactic alone,
// "danyaoAlert" a pill's row of the bag, and "guantongbamaiAlert" 0 for the own hero or 1 for the
// player who is being looked at.
struct TacticBook {
  model::WarSkillLibQV::Skill data;      // the book's tactic, at the level that the player has
  model::PackItemLibQV::Row itemdata{};  // the book, if the dialog was opened from the bag
};

// Tactics. The events name a tactic by its id in the table, and come after its record has changed.
struct Placing {
  std::int32_t place, skillid;
};
inline constexpr core::ViewEvent<const Placing&> ADD_SKILL_SUCESS{"addSkillSucess"};
inline constexpr core::ViewEvent<const Placing&> ADD_SKILL_SUCESS2{"addSkillSucess2"};
inline constexpr core::ViewEvent<std::int32_t> OFF_SKILL_SUCESS{"offSkillSucess"};
inline constexpr core::ViewEvent<std::int32_t> SKILL_STAR_SUCESS{"SkillStarSucess"};  // learned
// It names the level that was left behind.
inline constexpr core::ViewEvent<std::int32_t> SKILL_LEVE_UP_SUCESS{"SkillLeveUpSucess"};

void skill_study(std::int32_t jid = 101100);  // takes the table's id; the others take a `SeverId`
void skill_add(std::int32_t p, std::int32_t id);   // puts a tactic onto the places 1 to 4
void skill_add2(std::int32_t p, std::int32_t id);  // puts a tactic onto the places 5 to 8
void skill_off(std::int32_t id);
void skill_up(std::int32_t id);

// Insight. The player's record keeps the placed points in `xflis`, and the others in `xfleft`.
inline constexpr std::int32_t INSIGHT_FRUIT = 21105;
inline constexpr core::ViewEvent<const net::Reply&> GET_XINFA_END{"GetXinfaEnd"};  // for any code
inline constexpr core::ViewEvent<const net::Reply&> SET_XINFA_END{"SetXinfaEnd"};
inline constexpr core::ViewEvent<const net::Reply&> UI_USE_ITEM21105{"UI_use_item21105"};

void xf_open();
void xf_add(const std::string& ids);  // "1,a,2,b,3,c,4,d": the points to add to each attribute
void ui_use_item21105_net(std::int32_t num = 1);

// Meridians, numbered `t` from 1 to 4. The second event comes for any code.
inline constexpr core::ViewEvent<const net::Reply&> UI_MERIDIAN_UPLV{"UI_Meridian_uplv"};
inline constexpr core::ViewEvent<const net::Reply&> UI_MERIDIAN_ADVANCED{"UI_Meridian_advanced"};

void ui_meridian_uplv(std::int32_t t, std::int32_t xhzq);       // injects this much true qi
void ui_meridian_advanced(std::int32_t t, std::int32_t isuse);  // 1: gold in place of the material
void ui_s_meridian_dantian_net();                               // raises the cap of true qi

}  // namespace cultivation
