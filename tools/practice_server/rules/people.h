#pragma once

#include <string>

#include "practice_server/world.h"

// The roles that nobody plays, and who fill lists of friends, guilds and rankings.
namespace practice {

// Every world begins with those numbered from 0 to 39. Their levels rise from 1 to 98 with the
// number, and their faces and nations take turns.
constexpr int FIRST_PERSON_ID = 30'001, PEOPLE_AT_START = 40;

// Adds a person, with the next free id and a name of his own. His gear, tactics and generals fit
// his level. Members of `role` replace the made-up ones: {{"zheny", 2}}.
Player& addPerson(World& world, int level, const Json& role = Json::object());

bool isMadeUp(const Player& player);  // he accepts at once whatever he is asked
bool isOnline(const Player& player);  // two in three of the made-up roles, and all others

// What lists show of a role: sid, username, headurl, level, vip, zheny, chenghao, zdl, online.
Json cardOf(const Player& player);

}  // namespace practice
