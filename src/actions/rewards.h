#pragma once

// What fights bring, be they shown, swept or reported. Each step skips what the tables don't know,
// and goes on with the rest.

#include <functional>

#include "actions/steps.h"
#include "model/war_skills.h"

namespace actions {

void toastGain(std::string_view nameKey, const std::string& amount);
void toastGear(const model::ShopItemDataQV& gear, double level);

// The rows "md5" go into the bag; `each` hears of a piece as soon as it is there.
void takeGear(const Reply& reply, const std::function<void(const model::PackItemDataQV&)>& each);

bool takeClearedStage(const Reply& reply);  // the record keeps the one after it

// Adds true qi, up to the player's cap, and tells where the sum stood. It shows no toast.
enum class Qi { Below, AtCap, Beyond };
Qi gainZhenqi(std::int32_t amount);

// The list "jn" of tactics with their places, and the pairs "jnsld" of proficiencies.
using EachSkill = std::function<void(const model::WarSkillDataQV&)>;
void takeSkills(const Reply& reply, const EachSkill& each = {});
void takeProficiencies(const Reply& reply, const EachSkill& each = {});

// A new level with its experience, and then true; or else "exp" is added, without a toast.
bool takeLevel(const Reply& reply);
void celebrateLevel(const Reply& reply);  // its popup, and the generals' seats that it opens

}  // namespace actions
