#pragma once

// The crafts that are worked on one piece or one stack. Their windows are opened with that row of
// the bag. An id is the server's, and `wjid` that of the general who wears the piece, or 0.

#include <cstdint>
#include <functional>
#include <string>

#include "core/view_control.h"
#include "model/bag.h"
#include "net/reply.h"

namespace crafts {

using Row = model::PackItemLibQV::Row;

// Enhancement. The option `t`, from 1, names the charm for hero gear and the price for a general's.
enum class Wearer { General, Hero };
inline constexpr core::ViewEvent<const net::Reply&> UI_S_ZB_DH{"UI_s_zb_dh"};
inline constexpr core::ViewEvent<const net::Reply&> UI_WJ_ZB_DH{"UI_wj_zb_dh"};
void ui_zb_dh(Wearer variant, std::int32_t id, std::int32_t t, std::int32_t wjid = 0);

// Composes `itemNum` charms by the recipe `t`. The event follows every reply, and names the recipe.
inline constexpr core::ViewEvent<const net::Reply&, std::int32_t> UI_DIANHUA_HECHENG{
    "UI_dianhua_hecheng"};
void ui_s_dianhua_hecheng_net(std::int32_t t, std::int32_t itemNum);

void ui_dz_zy_net(std::int32_t id, std::int32_t id2);  // moves the set from the first to the second
void use_canjuan(std::int32_t itemc = 1);              // uses remnant scrolls

// Raises the quality of a general's piece. `ids` are its copies, each followed by a comma; gold
// pays for those that are missing.
void ui_wj_zb_tp_net(std::int32_t zid, const std::string& ids, std::int32_t wjid);

// Refining, for both kinds of gear. `ids` are the entries of the dark gold to roll, such as "3,5".
// The server keeps only the last roll, so the next one waits for the reply. The event brings the
// roll, with the piece that was refined and the row that the reply names, or null.
inline constexpr core::ViewEvent<const net::Reply&, const Row&, const Row&> REFINED{"Refined"};
void refine(const Row& piece, const std::string& ids);
double refiningPrice(const Row& piece,
                     std::size_t locked);  // in gold, less the discount of the day

// Ends with `then`, once a success has been applied. It gets the row that the reply names, or null.
enum class Settling { Replace = 1, Keep = 2 };
void settleRefining(const Row& piece, Settling t, std::function<void(const Row&)> then);

// The same two commands for hero gear alone, one at a time. They know no added line, and no screen
// calls them.
void an_xl(double id, const std::string& ids, double itemid);
void an_xl_set(double id, Settling t = Settling::Replace);

}  // namespace crafts
