#pragma once

#include <string>

#include "platform/json.h"

// What the device remembers for the role that plays, of which the server knows nothing.
namespace model::JuqingLib {

// The guides that are shown only once. No key may be a part of another: it would count as seen.
bool canJuqing(const std::string& key);  // it hasn't been shown yet
void saveClientData(const std::string& key);

// A map for each city of the nation war; an empty one where none is kept.
platform::Json getQVTycjjRstring(const std::string& city);
void setQVTycjjRstring(platform::Json map, const std::string& city);
void clearTycjjRstring(const std::string& city);

}  // namespace model::JuqingLib
