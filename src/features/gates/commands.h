#pragma once

#include <cstdint>

#include "core/view_control.h"
#include "net/reply.h"

namespace gates {

inline constexpr core::ViewEvent<const net::Reply&> UI_XIUSHENTANG_UPLV{"UI_xiushentang_uplv"};
void ui_xiushentang_uplv(std::int32_t t);  // trains a gate; `t` is 0 to 7 for the gates 1 to 8

}  // namespace gates
