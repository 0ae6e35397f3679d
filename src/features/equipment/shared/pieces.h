#pragma once

// What the windows that are about one piece of gear have in common.

#include <array>
#include <functional>
#include <vector>

#include "core/events.h"
#include "features/equipment/commands.h"
#include "frame/steps.h"

namespace equipment {

// The piece that a window is opened with: a Piece, a GearCard, or a script's {"data": 310,
// "wjmedata": 0}, whose server id names hero gear first and else general gear. May hold null.
GearCard gearOf(const core::WindowRequest& request);

// For a window's row, in place of `setData`: it calls `setData(const Piece&)`.
inline const auto setPiece = frame::steps::step(
    "setData",
    [](auto& window, const core::WindowRequest& request) { window.setData(gearOf(request).data); });

bool isOwned(const Piece& row);  // by the player: a row that he has spent or sold is no longer his
bool isForSale(const model::PackItemDataQV& piece);  // hero gear that is neither worn nor locked
bool holdsGems(const model::PackItemDataQV& piece);

// What the player knows of a piece that he gives away: an earlier command may still put it on, lock
// it or make it better. For null, all are 0.
//
//   .ifStill([piece] { return equipment::looksOf(piece); })
using Looks = std::array<std::int32_t, 6>;
Looks looksOf(const Piece& piece);

std::int32_t wearerOf(const model::PackItemDataQV& piece);  // the general's `severid`, or 0
void openInlay(const Piece& piece);  // the gem window for a worn piece, or that for a spare one

// The player's hero gear that passes the test, the highest score first.
std::vector<Piece> heroGearWhere(const std::function<bool(const model::PackItemDataQV&)>& test);
std::vector<Piece> spareGearFor(std::int32_t position);

}  // namespace equipment
