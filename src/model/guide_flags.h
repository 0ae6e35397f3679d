#pragma once

#include <string>

#include "platform/json.h"

// Values that the device stores for the current role; the server doesn't know them.
namespace model::JuqingLib {

// The guides that are shown only once. Seen keys are found by a substring search, so no key may be
// a part of another.
bool canJuqing(const std::string& key);  // true if that guide hasn't been shown yet
void saveClientData(const std::string& key);

// A map for each city of the nation war; an empty one where none is kept.
platform::Json getQVTycjjRstring(const std::string& city);
void setQVTycjjRstring(platform::Json map, const std::string& city);
void clearTycjjRstring(const std::string& city);

}  // namespace model::JuqingLib
