#pragma once

#include <cstdint>
#include <vector>

#include "core/view_control.h"
#include "net/reply.h"

namespace arena {

enum Ladder : std::int32_t { PERSONAL = 1, SAME_NATION, TEAM };

// Opening a ladder: `t` is 1 at first, and 2 for new opponents. The same-nation ladder's event
// follows only a good reply.
inline constexpr core::ViewEvent<const net::Reply&> UI_RODEO_OPEN{"UI_rodeo_open"};
inline constexpr core::ViewEvent<const net::Reply&> UI_RODEO_TGOPEN{"UI_rodeo_tgopen"};
inline constexpr core::ViewEvent<const net::Reply&> UI_S_RODEO_ZUDUI_OPEN{"UI_s_rodeo_zudui_open"};
void ui_s_rodeo_open_net(std::int32_t t);
void ui_s_rodeo_tgopen_net(std::int32_t t);
void ui_s_rodeo_zudui_open_net();

// Fights, whose replies open the battle page. A `variant` other than 0 challenges within the
// nation; `t` is the opponent's player type.
void ui_rodeo_individual_net(std::int32_t btzsid, std::int32_t t = 0, std::int32_t variant = 0);
void rodeo_zudui_pipei();

// Buying an attempt. Each ladder has its own event.
inline constexpr core::ViewEvent<> UPDATE_JINGJI_NUM_TEXT1{"update_jingji_num_text1"};
inline constexpr core::ViewEvent<> UPDATE_JINGJI_NUM_TEXT2{"update_jingji_num_text2"};
inline constexpr core::ViewEvent<> UPDATE_JINGJI_NUM_TEXT3{"update_jingji_num_text3"};
void rodeo_tzbuy(std::int32_t t = PERSONAL);

void rodeo_log(std::int32_t t = PERSONAL);
void openChallengeLog(const net::Reply& reply);  // shows the reply's "log", or an empty one

struct ChallengeLog {  // what "qvjingjirizhiwin" is given
  std::vector<core::Fields> entries;
  bool refused = false;  // nobody knows whether there are any

  static ChallengeLog read(const core::Fields& event) { return {event.list("data")}; }
};

// The shop. The second event has the entry number of the good that was bought.
enum GoodsRequest : std::int32_t { RENEW_GOODS = 1, LOAD_GOODS };
inline constexpr core::ViewEvent<const net::Reply&> UI_RODEO_REEXC{"UI_rodeo_reexc"};
inline constexpr core::ViewEvent<std::int32_t> UPDATE_JINGJI_DUIHUAN_LIST{
    "update_jingji_duihuan_list"};
void ui_s_rodeo_reexc_net(std::int32_t t = RENEW_GOODS);
void rodeo_exc(std::int32_t id = 1);

}  // namespace arena
