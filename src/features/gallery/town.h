#pragma once

#include "features/gallery/shelf.h"

namespace gallery {

// The families of the section "town", each in a source of its own in the folder `town`. They show
// what the client still carries of the older town, and what no screen of the game opens.
void fillTownFilters(Shelf& shelf);
void fillTownWindows(Shelf& shelf);
void fillTownWalks(Shelf& shelf);
void fillTownPeople(Shelf& shelf);

}  // namespace gallery
