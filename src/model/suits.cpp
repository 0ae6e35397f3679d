/*
 * Holds the parts of gear sets and the pages of their gallery, and works out which parts of a set
 * are worn. A query builds keys from the set and part numbers, collects the table's own shared
 * records and writes the worn mark into them. The result is thus a view of shared state: the next
 * query for the same set resets the marks in a list that a caller still holds.
 */
#include "model/suits.h"

#include <algorithm>

#include "core/convert.h"
#include "model/columns.h"
#include "model/jdata.h"
#include "model/records.h"

namespace model {

void SuitLib::setData(platform::XmlElement root) {
  constexpr Member<SuitData> FIELDS[] = {&SuitData::partname, &SuitData::level, &SuitData::name,
                                         &SuitData::parts, &SuitData::describe};
  for (const PropertyRow& row : readPropertyList(root)) {
    const auto part = std::make_shared<SuitData>();
    part->id = row.key;
    fill(*part, FIELDS, row.strings);
    // A repeated id replaces the pointer, not the contents, so whoever holds the earlier record
    // keeps it unchanged.
    parts_.insert_or_assign(part->id, part);
  }
}

std::shared_ptr<SuitData> SuitLib::getItem(std::string_view key) const {
  return recordAt(parts_, key);
}

SuitLib::Parts SuitLib::getSuitList(std::int32_t set, std::int32_t count) {
  // The count comes from a server, and no set has more parts than the whole table.
  const std::int32_t last = std::min(count, static_cast<std::int32_t>(parts_.size()));
  // A count of 0 or less leaves the loop without a pass and gives an empty list.
  Parts parts;
  for (std::int32_t number = 1; number <= last; ++number) {
    // Set 1001 and number 3 give the key "100103".
    const auto part = getItem(std::to_string(set) + "0" + std::to_string(number));
    if (!part) continue;
    // The record is shared with the table and may still carry the mark of an earlier query.
    part->state = 0;
    parts.push_back(part);
  }
  return parts;
}

SuitLib::Parts SuitLib::getSuitJihuoList(const PackItemLibQV::Row& piece) {
  // This has to come before the marking below, since it resets every part that it returns.
  Parts parts = getSuitList(piece->effect, piece->effect_num);
  // The player may look at his own piece while another player is in view.
  const JData& session = JData::getInstance();
  const auto& mine = session.getMe().packlib_new.list;
  const bool isMine = std::ranges::count(mine, piece) > 0;
  for (const auto& worn : isMine ? mine : session.getMyData().packlib_new.list) {
    // Pieces that aren't worn, or that belong to another set, can't mark a part.
    if (worn->status < 1 || worn->effect != piece->effect) continue;
    const auto isThisPiece = [&](const SuitData& part) { return part.parts == worn->itemid; };
    // `part` points to the same record as the entry in `parts`, so this marks the result. A worn
    // item that is none of the listed parts is passed over.
    if (const auto part = findRecord(parts, isThisPiece)) part->state = 1;
  }
  return parts;
}

void SuitFbLib::setData(platform::XmlElement root) {
  for (const platform::XmlElement& element : root.all("taozhuanglist/taozhuang")) {
    // Without a "taozhuang1" child the attributes are read from the page's own element.
    const platform::XmlElement sets = element.first("taozhuang1").value_or(element);
    SuitFbData page{.id = core::toInteger(element.textOf("id")),
                    .lvname = std::string(element.textOf("lvname")),
                    .namelist = std::string(sets.attribute("des").value_or("")),
                    .infolist = std::string(sets.attribute("getitem").value_or(""))};
    pages_.insert_or_assign(page.id, std::make_shared<SuitFbData>(page));
  }
}

std::shared_ptr<const SuitFbData> SuitFbLib::getData(std::int32_t page) const {
  return recordAt(pages_, page);
}

void registerSuitTables(Tables& tables) {
  SuitLib& sets = tables.add<SuitLib>();
  SuitFbLib& gallery = tables.add<SuitFbLib>();
  tables.document("Game_suitconfigxml", [&](platform::XmlElement root) { sets.setData(root); });
  tables.document("Game_suitconfig2xml", [&](platform::XmlElement root) { gallery.setData(root); });
}

}  // namespace model
