/*
 * Fills the sign-in calendar and the level gifts from their documents and looks entries up by day
 * or level. Lookups give null where there is no entry, otherwise a pointer into the map. Reading
 * adds or overwrites entries but doesn't empty the maps first.
 */
#include "model/welfare.h"

#include "core/convert.h"
#include "model/gifts.h"
#include "model/property_list.h"

namespace model {

void SignList::setData(platform::XmlElement root) {
  for (const PropertyRow& row : readPropertyList(root)) {
    list_[std::string(row.key)] = {.id = core::toInteger(row.key),
                                   .itemid = core::toInteger(row.string(2)),
                                   .viplv = core::toInteger(row.string(6))};
  }
}

const SignData* SignList::getById(std::int32_t day) const {
  // The key is the text of the document, so day 5 is found under "5" but would be missed if it
  // were written "05".
  const auto found = list_.find(std::to_string(day));
  return found == list_.end() ? nullptr : &found->second;
}

void LevelGiftLib::setData(platform::XmlElement root) {
  for (const platform::XmlElement& items : root.all("items")) {
    for (const platform::XmlElement& item : items.all("item")) {
      const std::int32_t level = core::toInteger(item.attribute("id").value_or(""));
      // When a level occurs twice, even under different "items", the later gift replaces the
      // earlier.
      list_[level] = {level, std::string(item.attribute("getitems").value_or(""))};
    }
  }
}

const LevelGift* LevelGiftLib::getData(std::int32_t level) const {
  const auto found = list_.find(level);
  return found == list_.end() ? nullptr : &found->second;
}

void registerWelfareTables(Tables& tables) {
  // The calendar's document is read only once in a run. The wrapper hides its `freedata` from the
  // tables, which would empty it at a return to the login.
  struct Kept {
    SignList calendar;
  };
  // This refers to a member inside the wrapper, so the callback below relies on `tables` keeping
  // the wrapper alive.
  SignList& calendar = tables.add<Kept>().calendar;
  tables.document("Game_signxml", [&](platform::XmlElement root) { calendar.setData(root); });
  LevelGiftLib& gifts = tables.add<LevelGiftLib>();
  tables.document("Game_levelgiftxml", [&](platform::XmlElement root) { gifts.setData(root); });
  tables.add<GiftLib>();
}

}  // namespace model
