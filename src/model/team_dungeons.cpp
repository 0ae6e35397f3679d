/*
 * Reads the team dungeons from a table document: each "fuben" row under a "fubenlist" becomes one
 * record in a single flat list, in document order.
 */
#include "model/team_dungeons.h"

#include "core/convert.h"

namespace model {

void ZuduiFbDataQV::setFromXml(platform::XmlElement row) {
  id = core::toInteger(row.textOf("id"));
  title = row.textOf("title");
  iconname = row.textOf("iconname");
  // The document counts from 1 and the array from 0, so desc[0] comes from "desc1".
  for (std::size_t index = 0; index < desc.size(); ++index)
    desc[index] = row.textOf("desc" + std::to_string(index + 1));
}

void ZuduiFbLibQV::setData(platform::XmlElement root) {
  for (const platform::XmlElement& group : root.all("fubenlist"))
    for (const platform::XmlElement& row : group.all("fuben")) list.emplace_back().setFromXml(row);
}

void registerTeamDungeonTables(Tables& tables) {
  ZuduiFbLibQV& dungeons = tables.add<ZuduiFbLibQV>();
  tables.document("Game_map1xml", [&](platform::XmlElement root) { dungeons.setData(root); });
}

}  // namespace model
