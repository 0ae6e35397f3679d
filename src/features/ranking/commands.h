#pragma once

namespace ranking {

// The player agrees to stand in a ranking: 1 of wealth, 2 of level, 3 of power.
void uploadranking(int index = 3);

}  // namespace ranking
