#pragma once

#include <string>
#include <string_view>

namespace platform {

std::string md5(std::string_view text);  // 32 lowercase hexadecimal digits

}  // namespace platform
