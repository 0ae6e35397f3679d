#pragma once

#include <cstdint>

// "qvstagerk" and "qvstagetishiwin" are opened with a model::StageData.
namespace campaign {

void ui_s_fuben_map_net(std::int32_t fbid);  // moves the idle fight to that stage

}  // namespace campaign
