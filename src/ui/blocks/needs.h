#pragma once

// What must hold before a command is sent. The first need that isn't met is told as a toast.
//
//   if (ui::met({ui::need(chosen, "qv_ac_514"), ui::silver(price), ui::items(21100, 20)})) send();

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace ui {

struct Need {
  bool met;
  std::string refusal;
};

Need need(bool met, std::string_view refusalKey);

// The player has at least this much.
Need gold(double amount, std::string_view refusalKey = "qv_ac_2");
Need silver(double amount, std::string_view refusalKey = "qv_ac_39");
Need prestige(double amount, std::string_view refusalKey = "qv_ac_162");  // `sw`, 声望
Need respect(double amount, std::string_view refusalKey = "qv_wwbz");     // `pespect`, 威望
Need honour(double amount, std::string_view refusalKey = "qv_ac_165");
// "%item%" in the refusal is the item's name.
Need items(double item, std::int32_t count, std::string_view refusalKey = "text_itemless");

[[nodiscard]] bool met(const std::vector<Need>& needs);

}  // namespace ui
