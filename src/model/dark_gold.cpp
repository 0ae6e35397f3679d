/*
 * Turns single dark gold entries into display texts and holds the effects that skill entries refer
 * to. Callers cut the "|" list first; here an entry is only split at its commas. The skill text
 * draws on both the war skills and AnjinLib, so both must be loaded before it is asked for.
 */
#include "model/dark_gold.h"

#include <cmath>

#include "core/convert.h"
#include "core/language.h"
#include "model/columns.h"
#include "model/records.h"
#include "model/war_skills.h"

namespace model {

void AnjinLib::setData(platform::XmlElement root) {
  constexpr Column<AnjinData> ATTRIBUTES[] = {
      {"id", &AnjinData::id}, {"des", &AnjinData::des}, {"effect", &AnjinData::effect}};
  for (const platform::XmlElement& item : root.all("items/item")) {
    const auto effect = std::make_shared<AnjinData>();
    fill(*effect, ATTRIBUTES, item);
    // NaN has no place in the order of a map's keys: it would pass for equal to any of them.
    // getAnjinData() turns it away for the same reason.
    if (!std::isnan(effect->id)) effects_.insert_or_assign(effect->id, effect);
  }
}

std::shared_ptr<const AnjinData> AnjinLib::getAnjinData(double id) const {
  return std::isnan(id) ? nullptr : recordAt(effects_, id);
}

std::string darkGoldAttributeText(std::string_view entry) {
  const auto fields = core::split(entry, ',');
  if (fields.size() < 4) return "";
  const std::int32_t percent = core::toInteger(fields[2]), value = core::toInteger(fields[3]);
  const std::string name = core::Language::L["text_zd_" + std::string(fields[0])] + "+";
  // A value wins over a percentage: "3,0,8,120" ends in "+120" and "3,0,8,0" in "+8%". With
  // neither, the text stops at the "+".
  if (value != 0) return name + std::to_string(value);
  return percent > 0 ? name + std::to_string(percent) + "%" : name;
}

bool isDarkGoldLocked(std::string_view entry) {
  const auto fields = core::split(entry, ',');
  return fields.size() > 1 && core::toInteger(fields[1]) == 1;
}

std::string darkGoldSkillText(std::string_view entry) {
  if (entry.empty() || entry == "0") return "";
  auto fields = core::split(entry, ',');
  // Fills up a short entry, so that reading the third field stays within the vector.
  fields.resize(3);
  // The entry's skill number is a hundredth of the table's id: 12 looks up 1200.
  const auto skill = WarSkillLibQV::getInstance().getById(100.0 * core::toInteger(fields[0]));
  const auto effect = AnjinLib::getInstance().getAnjinData(core::toInteger(fields[2]));
  // Cuts the level off the name; one without "LV" stays whole, as substr() then runs to its end.
  const std::string name = skill ? skill->name.substr(0, skill->name.find("LV")) : "";
  return core::Language::getstr("qv_ac_601", {{"name", name}, {"num", effect ? effect->des : ""}});
}

void registerDarkGoldTables(Tables& tables) {
  AnjinLib& effects = tables.add<AnjinLib>();
  tables.document("Game_anjinconfigxml", [&](platform::XmlElement root) { effects.setData(root); });
}

}  // namespace model
