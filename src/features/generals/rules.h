#pragma once

// What the client knows of the generals' rules. The server decides; these serve to show costs and
// to check them before a command is sent.

#include <cstdint>
#include <string>

#include "features/generals/commands.h"
#include "frame/steps.h"
#include "model/items.h"
#include "model/war_skills.h"

namespace generals {

inline constexpr std::int32_t VICE_GENERAL = 1;  // the value of `typa`; 2 is an advisor
inline constexpr std::int32_t MOST_STARS = 5, TOP_GRADE = 3, TOP_OFFICE = 15;
inline constexpr std::int32_t CLASS_SOULS = 50000;  // the item's id is this plus the class
inline constexpr std::int32_t MEDAL = 21128;

// One of a general's four attributes.
struct Quality {
  using Field = std::int32_t model::QVWujiangData::*;
  const char* key;   // the name in replies, after a prefix such as "def_"
  const char* mark;  // the name in layouts, after a prefix such as "text_"
  const char* labelKey;
  Field value, base, fromOffice;
};
using Record = model::QVWujiangData;
inline constexpr Quality QUALITIES[] = {
    {"tongs", "ts", "text_zd_1", &Record::tongs, &Record::def_tongs, &Record::gz_tongs},
    {"zhiLi", "zl", "text_zd_3", &Record::zhiLi, &Record::def_zhiLi, &Record::gz_zhiLi},
    {"wuLi", "wl", "text_zd_2", &Record::wuLi, &Record::def_wuLi, &Record::gz_wuLi},
    {"pol", "zz", "text_zd_4", &Record::pol, &Record::def_pol, &Record::gz_pol}};
inline constexpr Quality::Field GEAR_SLOTS[] = {&Record::zb1, &Record::zb2, &Record::zb3,
                                                &Record::zb4};

std::int32_t classOf(std::int32_t type);  // the second digit of a type id: 1 to 5
bool slotIsOpen(const Record& general, std::int32_t slot);
std::int32_t meritToLeave(std::int32_t office);  // 0 for an office that doesn't exist

// The souls that a star takes: his own, which are the item that recruits him (0 for a general whom
// the table lacks). Souls of his class may take the place of those that the player lacks.
std::int32_t ownSoulOf(const Record& general);
std::int32_t soulsForNextStar(const Record& general);
std::int32_t soulsMissing(const Record& general);

// The level of the book's tactic that the player has; null if he hasn't learnt it.
model::WarSkillLibQV::Skill learntTactic(const model::ShopItemDataQV& book);

// For a window's row, in place of `setData`: it calls `setData(const General&)`. A script gives the
// server id. Without a general the window gets a blank one, so that it needs no test for null.
General requestedGeneral(const core::WindowRequest& request);
inline const auto setGeneral =
    frame::steps::step("setData", [](auto& window, const core::WindowRequest& request) {
      window.setData(requestedGeneral(request));
    });

}  // namespace generals
