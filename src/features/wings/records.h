#pragma once

// What the wings' screens read out of the records and their texts.

#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "features/wings/commands.h"
#include "ui/window.h"

namespace wings {

using Attributes = std::array<std::int32_t, 4>;  // command, force, intelligence, politics
Attributes attributesOf(const model::WingsData& wing);
Attributes attributesAtLevel(const model::WingsData& wing, const model::WingLevelData& next);
// Into the texts whose ids are `idStart` and a number from 1 to 4.
void writeAttributes(ui::Window& window, const std::string& idStart, const Attributes& values);

struct Material {
  std::int32_t item = 0, count = 0;
};
Material materialOf(std::string_view needitems);

// Null after the last one.
std::shared_ptr<const model::WingLevelData> nextLevel(const model::WingsData& wing);
std::shared_ptr<const model::WingsStageData> nextStage(const model::WingsData& wing);

struct WingSkill {
  std::int32_t number = 0;  // the tile's number, from 1 to 10
  std::string name{};
  std::string key{};           // names its icon and its description; empty while the tile is locked
  std::string introduction{};  // replaces that description for a tactic
};
std::vector<WingSkill> skillsOf(const model::WingsData& wing);  // gives one for each tile
WingSkill skillTaughtBy(const model::WingsStageData& stage);

}  // namespace wings
