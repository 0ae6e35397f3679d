#pragma once

#include <iosfwd>
#include <string_view>
#include <vector>

#include "app/client.h"

namespace app {

display::DisplayObject* findById(display::DisplayObject& root, std::string_view id);
std::size_t countObjects(const display::DisplayObject& root);

// One JSON object a line for each object: what it is, where it stands in device pixels, and to
// which view it belongs.
void listTree(const display::Stage& stage, const std::vector<View>& views, std::ostream& out);

}  // namespace app
