/*
 * Loads the petitions from XML and answers lookups by id and by the answer given. The registered
 * callback passes the document's root to init, which rebuilds the list from its rows.
 */
#include "model/petitions.h"

#include <algorithm>

#include "core/convert.h"

namespace model {

void ChenqingData::setFromXml(platform::XmlElement row) {
  const auto text = [&row](const std::string& name) { return std::string(row.textOf(name)); };
  id = core::toInteger(text("id"));
  headurl = text("headurl");
  infoName = text("infoname");
  des = text("des");
  for (std::size_t index = 0; index < answers.size(); ++index) {
    // The element names count from 1 and the array from 0, so answers[0] reads "select1",
    // "select_item1", "select_reward1_des" and "select_reward1_other_des".
    const std::string n = std::to_string(index + 1);
    answers[index] = {text("select" + n), text("select_item" + n),
                      text("select_reward" + n + "_des"), text("select_reward" + n + "_other_des")};
  }
}

const std::string& ChenqingData::outcome(std::int32_t answer, bool rewarded) const {
  // Answer 2 gives index 1, while 0, 3 or 7 all give index 2, so the index stays within the array.
  const Answer& given = answers[answer == 1 || answer == 2 ? answer - 1 : 2];
  return rewarded ? given.reward_des : given.other_des;
}

void ChenqingLib::init(platform::XmlElement root) {
  // Pointers that getData returned earlier are invalid after this.
  list.clear();
  for (const platform::XmlElement& rows : root.all("infolist"))
    for (const platform::XmlElement& row : rows.all("info")) list.emplace_back().setFromXml(row);
}

const ChenqingData* ChenqingLib::getData(std::int32_t id) const {
  const auto found = std::ranges::find(list, id, &ChenqingData::id);
  return found == list.end() ? nullptr : &*found;
}

void registerPetitionTables(Tables& tables) {
  ChenqingLib& petitions = tables.add<ChenqingLib>();
  tables.document("Game_chenqingxml", [&](platform::XmlElement root) { petitions.init(root); });
}

}  // namespace model
