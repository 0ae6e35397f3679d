#pragma once

// The two lists of members in the player's record: `clanplayers` has everybody, and
// `clanplayers_post` the officers. A list that hasn't been loaded counts as empty.

#include <cstdint>
#include <vector>

#include "core/fields.h"

namespace guild {

bool isMe(const core::Fields& member);

// Sorts the stored list, the highest position first and then the strongest, and returns its rows.
std::vector<core::Fields> sortRoll(platform::Json& roll);

platform::Json* findMember(platform::Json& roll, std::int32_t sid);  // null where there is none
void removeMember(platform::Json& roll, std::int32_t sid);

// Gives a member his new position in both lists. He joins or leaves the officers with it.
void appoint(std::int32_t sid, std::int32_t position);

// Changes a value of the guild's record, unless the guild has been cleared meanwhile.
void patchRecord(const char* key, platform::Json value);

}  // namespace guild
