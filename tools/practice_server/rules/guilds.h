#pragma once

#include <limits>
#include <vector>

#include "practice_server/command.h"

// A guild is a row of world/guild.json, and a role's "groupid" and "gpos" say where he belongs.
// Most of a guild's members are only counted, as its "strangers": each becomes a role when somebody
// first asks for him.
namespace practice::guild {

enum Position { MEMBER = 1, ELDER = 2, VICE_LEADER = 3, LEADER = 4 };

Json& allGuilds(World& world);
Json& ownGuild(Call& call);                              // refuses with 10 if he has none
void requirePosition(const Call& call, Position least);  // refuses with 1

// The highest positions first. At least `wanted` of them, if the guild has so many.
std::vector<const Player*> membersOf(World& world, Json& guild,
                                     std::size_t wanted = std::numeric_limits<int>::max());
int headcount(const World& world, const Json& guild);
bool hasRoomAs(const World& world, const Json& guild, int position);

int memberCap(const Json& guild);
int experienceCap(const Json& guild);
void gainGuildExperience(World& world, Json& guild, int amount);

void enrol(Player& player, const Json& guild, Position position);
void discharge(Player& player);

}  // namespace practice::guild
