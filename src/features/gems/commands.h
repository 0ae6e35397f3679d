#pragma once

#include <cstdint>

#include "core/view_control.h"
#include "model/bag.h"
#include "net/reply.h"

namespace gems {

// Below, `gem` is a gem's item id, `id` the server's id of a piece of gear, and `wjid` that of the
// general who wears it, or 0.
using Row = model::PackItemLibQV::Row;

// Setting a gem. The events follow every reply.
inline constexpr core::ViewEvent<const net::Reply&> UI_GEM_XQ{"UI_Gem_xq"};
inline constexpr core::ViewEvent<const net::Reply&> UI_WJ_GEM_XQ{"UI_Wj_Gem_xq"};
void ui_gem_xq_net(std::int32_t id, std::int32_t gem);
void ui_wj_zb_gemxq_net(std::int32_t id, std::int32_t gem, std::int32_t wjid);

// Taking out one gem, or all. The events follow only a success.
inline constexpr core::ViewEvent<const net::Reply&> UI_GEM_XIEX{"UI_Gem_xiex"};
inline constexpr core::ViewEvent<const net::Reply&> UI_WJ_GEM_XIEX{"UI_Wj_Gem_xiex"};
inline constexpr core::ViewEvent<const net::Reply&> UI_GEM_ALLXX{"UI_Gem_allxx"};
inline constexpr core::ViewEvent<const net::Reply&> UI_WJ_GEM_ALLXX{"UI_Wj_Gem_allxx"};
void ui_s_gem_xiex_net(std::int32_t id, std::int32_t gem);
void ui_wj_zb_gemxx_net(std::int32_t id, std::int32_t gem, std::int32_t wjid);
void ui_s_gem_allxx_net(std::int32_t id);
void ui_wj_zb_gemallxx_net(std::int32_t id, std::int32_t wjid);

// One try to raise a gem of the bag, or the one that `piece` holds. With `usemoney`, gold pays in
// place of the material. The events follow a success; the first comes with the gem and the piece
// that were sent, since the dialog may show another gem by then, or its twin.
inline constexpr core::ViewEvent<const net::Reply&, std::int32_t, const Row&> UI_BAOSHI_UPLV{
    "UI_Baoshi_uplv"};
inline constexpr core::ViewEvent<const Row&> BAOSHI_IN_LEVEUP{"BAOSHIINLEVEUP"};  // tells the piece
void ui_gem_uplv(std::int32_t gem, bool usemoney, const Row& piece = nullptr);

// Turning gems into another kind, and breaking them up into gems of the first level. A GemReply
// comes with the `gem` that was sent.
using GemReply = core::ViewEvent<const net::Reply&, std::int32_t>;
inline constexpr GemReply UI_GEM_ZH{"UI_Gem_zh"};          // follows a success
inline constexpr GemReply UI_GEM_FENJIE{"UI_Gem_fenjie"};  // follows every reply
void ui_s_gem_zh_net(std::int32_t gem, std::int32_t wanted, std::int32_t count = 1);
void ui_s_gem_fj_net(std::int32_t gem, std::int32_t count);

// What "qvbaoshileveupwin" is given for a gem in a socket. For a gem of the bag it is given the
// stack, as "qvbaoshiZhuanhua" and "qvbaoshiFenjie" are.
struct RaisedGem {
  Row gemdate;
  Row zbdata{};  // the piece that holds it
};

// What "baoshigongmingAlert" is given; with 1 it is about the player who is being looked at.
inline constexpr int OWN_RESONANCE = 0;

}  // namespace gems
