/*
 * Reads gift packs from an XML document into a map by the text of their ids, and looks them up
 * there.
 */
#include "model/offers.h"

#include "core/convert.h"

namespace model {

void ThlbData::setXmlData(platform::XmlElement offer) {
  id = core::toInteger(offer.attribute("id").value_or(""));
  items = offer.attribute("items").value_or("");
}

void ThlbList::setData(platform::XmlElement root) {
  for (const platform::XmlElement& offer : root.all("items"))
    list[std::string(offer.attribute("id").value_or(""))].setXmlData(offer);
}

// The text must match the attribute exactly, as the numeric id isn't compared. The pointer leads
// into the map itself, so it holds only while the entry stays there.
const ThlbData* ThlbList::getById(std::string_view id) const {
  const auto found = list.find(id);
  return found == list.end() ? nullptr : &found->second;
}

void registerOfferTables(Tables& tables) {
  ThlbList& offers = tables.add<ThlbList>();
  tables.document("Game_thlbxml", [&](platform::XmlElement root) { offers.setData(root); });
}

}  // namespace model
