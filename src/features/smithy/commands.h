#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/events.h"
#include "model/bag.h"
#include "net/reply.h"

namespace smithy {

// What the page "qvronglianwin" is given. Without data it opens on its first tab.
struct SmithyRequest {
  static constexpr int SMELTING = 0, FORGING = 1, SECLUSION = 2, LOST_BOOKS = 3;

  model::PackItemLibQV::Row sdata{};  // the recipe or the book that the tab is to choose
  int index = SMELTING;

  static SmithyRequest read(const core::Fields& event) {  // reads a script's event
    return {.index = event.integer("index")};
  }
};

inline constexpr std::int32_t METEORIC_IRON = 21107;

// Smelts the hero gear whose server ids are given, each followed by a comma.
struct Smelted {
  net::Reply netdata;
  std::vector<core::Toast> msgdata;  // the yield, which the tab tells after its animation
};
inline constexpr core::ViewEvent<const Smelted&> UI_ZB_RL{"UI_Zb_rl"};
void ui_zb_rl_net(const std::string& ids);

inline constexpr core::ViewEvent<> UPDATE_RONGLIAN_VALUE{"UpdateRonglianValue"};  // some was spent

// Iron for smelt value. After either command the event brings the terms of the next exchange.
inline constexpr core::ViewEvent<const net::Reply&> UI_S_DH_INFO{"UI_s_dh_info"};
void ui_s_duihuan_yuntie_info_net();
void ui_s_dh_make_net();

// Gear for smelt value: the server keeps one offer, and `ref` 1 asks it for another.
inline constexpr core::ViewEvent<const net::Reply&> UI_S_ZB_MAKE{"UI_s_zb_make"};
inline constexpr core::ViewEvent<const net::Reply&> UI_S_ZB_MAKEOK{"UI_s_zb_makeok"};
void ui_s_zb_make_net(std::int32_t ref = 0);
void ui_s_zb_makeok_net(std::int32_t id);

// Gives the piece `id` a recipe's set.
inline constexpr core::ViewEvent<const net::Reply&, std::int32_t /*id*/, double /*itemid*/>
    UI_DZ_START{"UI_dz_start"};
void ui_dz_start_net(std::int32_t id, double itemid);

// Makes a lost book of copies of the book `t`.
inline constexpr core::ViewEvent<std::int32_t /*t*/> YJUANCHENG_END{"YjuanchengEnd"};
void s_zz_hecheng(const std::string& t);

}  // namespace smithy
