#pragma once

#include <memory>

#include "model/bag.h"
#include "ui/game_window.h"

namespace generals {

// The smithy's tab in which a tactic is trained with its book; `book` is chosen at first, unless it
// is null. The tab is laid out as a whole page, and leaves its top 250 points to its host.
std::unique_ptr<ui::GameNewWindow> seclusionTab(model::PackItemLibQV::Row book = nullptr);

}  // namespace generals
