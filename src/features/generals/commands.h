#pragma once

#include <cstdint>
#include <string>

namespace generals {

// Puts a piece of general gear into the slot `place` of the general whose server id is `wj_id`.
void ui_wj_zb_wear(std::int32_t id, std::int32_t place, const std::string& wj_id);

}  // namespace generals
