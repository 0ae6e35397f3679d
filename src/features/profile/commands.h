#pragma once

#include <string>

namespace profile {

void cdkgift(const std::string& code = "");  // redeems a gift code; its reward comes by mail

}  // namespace profile
