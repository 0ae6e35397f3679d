#pragma once

#include <cstdint>
#include <string>

#include "core/view_control.h"
#include "model/bag.h"
#include "net/reply.h"

// The dragon-soul token. `id` is the server's id of one, and every event follows only a success.
namespace token {

using Row = model::PackItemLibQV::Row;

inline constexpr core::ViewEvent<const net::Reply&> UI_S_TOKEN_WEAR{"UI_s_token_wear"};
inline constexpr core::ViewEvent<const net::Reply&> UI_S_TOKEN_WEAROFF{"UI_s_token_wearoff"};
void ui_s_token_wear_net(std::int32_t id);
void ui_s_token_wearoff_net(std::int32_t id);

// Puts a soul stone of the bag into the token. The server chooses its place, and may overwrite
// another: so the next one waits for the reply, which brings its chances. The second event tells
// the stone: the player may have chosen another by then.
inline constexpr core::ViewEvent<const Row&> LONG_ZHURU_SUCEES{"LongZhuruSucees"};
inline constexpr core::ViewEvent<const net::Reply&, std::int32_t> UI_S_TOKEN_INJ{"UI_s_token_inj"};
void ui_s_token_inj_net(std::int32_t itemid, std::int32_t id);

// One try to raise the aptitude `t`, from 1 to 4. The first event tells that one has risen.
inline constexpr core::ViewEvent<const Row&> LONG_TILIAN_SUCEES{"LongTilianSucees"};
inline constexpr core::ViewEvent<const net::Reply&> UI_TOKEN_REFINE{"UI_token_refine"};
void ui_s_token_refine_net(std::int32_t t, std::int32_t id);

// The token's windows are opened with its Row. The panel "zhbeilonghun" also takes this.
struct TokenView {
  static constexpr const char* OF_ANOTHER = "fre";  // a `typa`: the token can only be looked at

  Row data;
  std::string typa{};
};
inline constexpr core::ViewEvent<> CLOSE_LONGHUN_ZB{"closelonghunzb"};  // closes that panel

}  // namespace token
