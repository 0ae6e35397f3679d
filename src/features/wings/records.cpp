/*
 * Unpacks the wings' table rows for the screens. Lists in a row are strings with commas between
 * fields, and a list of skills has a bar between its entries; fieldOf() does the cutting for all
 * the readers here. Nothing is kept between calls, so each result shows the record as it is at
 * that moment.
 */
#include "features/wings/records.h"

#include "core/convert.h"
#include "core/language.h"
#include "model/war_skills.h"

namespace wings {
namespace {

// Counts from 0: field 1 of "7,301,5" is "301". A field past the end gives an empty string.
std::string fieldOf(std::string_view list, std::size_t at) {
  const auto fields = core::split(list, ',');
  return at < fields.size() ? std::string(fields[at]) : "";
}

// Reads a "tile,key" entry.
WingSkill stageSkill(std::string_view entry) {
  const std::string key = fieldOf(entry, 1);
  // A skill without a name in the language table is shown by its key.
  const std::string& name = core::Language::L["chibang_skill_name_" + key];
  return {core::toInteger(fieldOf(entry, 0)), name.empty() ? key : name, key};
}

WingSkill skillOnTile(const model::WingsData& wing, std::int32_t number) {
  // The first tile belongs to the wing's own tactic. If that isn't found, the tile is looked up
  // like the others.
  if (number == 1) {
    const double own = core::toReal(fieldOf(wing.skillid, 1));
    if (const auto skill = model::WarSkillLibQV::getInstance().getById(own))
      return {number, skill->name, skill->icon, skill->introduction};
  }
  for (const std::string_view entry : core::split(wing.othskiid, '|'))
    if (WingSkill skill = stageSkill(entry); skill.number == number) return skill;
  // Leaves the key empty, which marks the tile as locked.
  return {number};
}

}  // namespace

Attributes attributesOf(const model::WingsData& wing) {
  return {wing.init_1, wing.init_2, wing.init_3, wing.init_4};
}

Attributes attributesAtLevel(const model::WingsData& wing, const model::WingLevelData& next) {
  Attributes values = attributesOf(wing);
  // The row holds increases, at the odd places 1, 3, 5 and 7: in "1,10,2,20" the first two
  // attributes gain 10 and 20.
  for (std::size_t at = 0; at < values.size(); ++at)
    values[at] += core::toInteger(fieldOf(next.basicattribute, 2 * at + 1));
  return values;
}

void writeAttributes(ui::Window& window, const std::string& idStart, const Attributes& values) {
  for (std::size_t at = 0; at < values.size(); ++at) {
    const std::string number = std::to_string(at + 1);
    window.write(idStart + number,
                 core::Language::getstr("text_zd_" + number) + ":" + std::to_string(values[at]));
  }
}

// Field 0 isn't used: "4,2001,6" means 6 pieces of item 2001.
Material materialOf(std::string_view needitems) {
  return {core::toInteger(fieldOf(needitems, 1)), core::toInteger(fieldOf(needitems, 2))};
}

std::shared_ptr<const model::WingLevelData> nextLevel(const model::WingsData& wing) {
  return model::WingsLib::getInstance().getLevelData(wing.lv + 1);
}

std::shared_ptr<const model::WingsStageData> nextStage(const model::WingsData& wing) {
  const model::WingsLib& tables = model::WingsLib::getInstance();
  const auto stage = tables.getStageData(wing.stageid);
  // A result other than null also proves that the present stage has a row; the advance dialog
  // relies on this.
  return stage ? tables.getStageData(core::toInteger(stage->nextid)) : nullptr;
}

std::vector<WingSkill> skillsOf(const model::WingsData& wing) {
  constexpr std::int32_t TILES = 10;
  std::vector<WingSkill> skills;
  // Locked tiles are included, so the list has ten entries in the order of their numbers.
  for (std::int32_t number = 1; number <= TILES; ++number)
    skills.push_back(skillOnTile(wing, number));
  return skills;
}

WingSkill skillTaughtBy(const model::WingsStageData& stage) {
  return stageSkill(stage.otherskillid);
}

}  // namespace wings
