#pragma once

// Steps that credit the rewards of a fight, whether it was shown, swept or fought offline. Each
// skips ids that the tables don't know, and goes on with the rest.

#include <functional>

#include "actions/steps.h"
#include "model/war_skills.h"

namespace actions {

void toastGain(std::string_view nameKey, const std::string& amount);
void toastGear(const model::ShopItemDataQV& gear, double level);

// Puts the gear under the key "md5" into the bag, and calls `each` after every piece.
void takeGear(const Reply& reply, const std::function<void(const model::PackItemDataQV&)>& each);

bool takeClearedStage(const Reply& reply);  // stores the stage after "fubenid" as the next to clear

// Adds true qi, up to the player's cap, and returns how the uncapped sum compares with that cap. It
// shows no toast.
enum class Qi { Below, AtCap, Beyond };
Qi gainZhenqi(std::int32_t amount);

// The list "jn" of tactics with their places, and the pairs "jnsld" of proficiencies.
using EachSkill = std::function<void(const model::WarSkillDataQV&)>;
void takeSkills(const Reply& reply, const EachSkill& each = {});
void takeProficiencies(const Reply& reply, const EachSkill& each = {});

// If the reply has a new level, stores it with its experience and returns true. Otherwise adds
// "exp", without a toast.
bool takeLevel(const Reply& reply);
void celebrateLevel(const Reply& reply);  // opens the level-up popup; stores new generals' seats
bool takeDeployed(const Reply& reply);    // "wjpos", the order of the deployed generals, if present

// All that the idle fights of an absence or of a quick battle have brought. Returns true for a new
// level, which is still to be celebrated.
bool takeIdleFights(const Reply& reply);

}  // namespace actions
