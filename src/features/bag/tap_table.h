#pragma once

#include "core/view_control.h"
#include "model/bag.h"

namespace bag {

// Does what a tap on this item means: opens its card or the window that consumes it, or offers to
// use it, sell it or take it apart.
void actOn(const model::PackItemLibQV::Row& row);

// While such an offer is open, `pack2_is_update` is false and the item tab keeps its rows. This is
// sent when the offer has closed.
inline constexpr core::ViewEvent<> ITEM_OFFER_CLOSED{"pack_item_offer_closed"};

}  // namespace bag
