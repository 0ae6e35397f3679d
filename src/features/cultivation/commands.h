#pragma once

#include "model/bag.h"
#include "model/war_skills.h"

namespace cultivation {

// What the dialog "qvbingfaleanwin" is given.
struct TacticBook {
  model::WarSkillLibQV::Skill data;    // the book's tactic, at the level that the player has
  model::PackItemLibQV::Row itemdata;  // the book
};

}  // namespace cultivation
