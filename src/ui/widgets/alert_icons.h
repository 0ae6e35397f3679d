#pragma once

namespace ui {

// What older alerts show beside their words.
inline constexpr const char* ICON_DEFAULT = "nui_icon_alert";
inline constexpr const char* ICON_ERROR = "nui_icon_error";

}  // namespace ui
