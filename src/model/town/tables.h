#pragma once

#include "model/tables.h"

namespace model {

// The tables of the older town. Most of them have no document, and stay empty in the game.
void registerTownTables(Tables& tables);

}  // namespace model
