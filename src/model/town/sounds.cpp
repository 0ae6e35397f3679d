/*
 * Fills the table of effect sounds from the sounds/sound elements, emptying it first, and finds
 * one by its id.
 */
#include "model/town/sounds.h"

#include "model/records.h"

namespace model {

void EffectsoundData::setXmlData(platform::XmlElement sound) {
  id = sound.textOf("id");
  soundname = sound.textOf("soundname");
}

void EffectsoundLib::setData(platform::XmlElement root) {
  list.clear();
  for (const platform::XmlElement& sound : root.all("sounds/sound"))
    list.emplace_back().setXmlData(sound);
}

// The pointer is void after the next setData or freedata.
const EffectsoundData* EffectsoundLib::getById(std::string_view id) const {
  return findRecord(list, [id](const EffectsoundData& sound) { return sound.id == id; });
}

}  // namespace model
