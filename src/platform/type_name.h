#pragma once

#include <string>
#include <typeinfo>

namespace platform {

std::string fullName(const std::type_info& type);   // as the source writes it
std::string className(const std::type_info& type);  // without namespaces or outer classes

}  // namespace platform
