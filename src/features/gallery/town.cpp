/*
 * Fills one section of the gallery by running four fillers in turn on the same shelf.
 */
#include "features/gallery/town.h"

namespace gallery {
namespace {

void fillTown(Shelf& shelf) {
  for (const auto family : {fillTownWindows, fillTownWalks, fillTownPeople, fillTownFilters})
    family(shelf);
}

const Section townSection{120, "town", "旧城", fillTown};

}  // namespace
}  // namespace gallery
