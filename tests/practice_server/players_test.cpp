/*
 * Checks the practice players against the client's own tables and item code, because data which
 * the client doesn't know would stop it or silently vanish there. The built-in documents supply
 * the sets of known ids, and each player's role is then compared with them and loaded into the
 * client's bag.
 */
#include <gtest/gtest.h>
#include <set>

#include "core/convert.h"
#include "core/documents.h"
#include "model/bag.h"
#include "model/items.h"
#include "model/property_list.h"
#include "practice_server/world.h"
#include "support/folders.h"

namespace practice {
namespace {

platform::XmlDocument document(std::string_view name) {
  std::string fault;
  return platform::XmlDocument::parse(core::builtInDocument(name).value(), fault).value();
}

std::set<std::string> keys(std::string_view name) {
  std::set<std::string> found;
  const platform::XmlDocument table = document(name);
  for (const model::PropertyRow& row : model::readPropertyList(table.root()))
    found.emplace(row.key);
  return found;
}

// The client stops at a level or a tactic that its tables lack, and leaves unknown items out.
TEST(PlayersTest, OwnOnlyWhatTheClientKnows) {
  const auto levels = keys("Game_upgradeexpconfig"), tactics = keys("Game_warskillxml"),
             tasks = keys("Game_taskxml"), wings = keys("Game_wingsxml");
  std::set<std::string> generals;
  const platform::XmlDocument persons = document("Game_wj_personxml");
  for (const platform::XmlElement person : persons.root().all("values/value"))
    generals.emplace(*person.attribute("id"));
  model::ItemLib items;
  const platform::XmlDocument catalogue = document("Game_itemdataxml");
  items.init(catalogue.root());

  World world(tests::practiceFolder());
  for (const char* name : {"newcomer", "neighbour", "veteran"}) {
    SCOPED_TRACE(name);
    const Json& role = world.player(name).role;
    // The tables' keys are text, so the number is dumped to compare; a level stored as a string
    // would keep its quotes and not be found.
    EXPECT_TRUE(levels.contains(role["level"].dump()));
    const auto known = [&](const std::set<std::string>& table, const char* list, const char* key) {
      for (const Json& row : role[list])
        EXPECT_TRUE(table.contains(row[key].dump())) << list << " names " << row[key];
    };
    known(tactics, "jn", "jid");
    known(tasks, "taski", "taskid");
    known(wings, "zbWings", "itemid");
    for (const Json& general : role["wujiang"]) {
      std::string id = general["itemid"].dump();
      // For example 11012 is looked up as 11011.
      id.back() = '1';  // a person stands there once, for all grades
      EXPECT_TRUE(generals.contains(id)) << id;
    }

    const core::Fields reply(role);
    model::PackItemLibQV bag;
    bag.setBaoshiData(reply.text("gems"));
    bag.setOldPackData(reply.text("packdata"));
    bag.setData(reply.list("zb"));
    bag.setData(reply.list("wjzb"));
    bag.setPackLunhunData(reply.list("tokeni"));
    // The bag leaves out what it doesn't know, so a smaller list betrays an unknown item. Each
    // entry between bars is one row: "405,1|425,5" counts as two, and an empty text as none.
    std::size_t rows = role["zb"].size() + role["wjzb"].size() + role["tokeni"].size();
    for (const char* list : {"gems", "packdata"})
      if (const std::string text = reply.text(list); !text.empty())
        rows += core::split(text, '|').size();
    EXPECT_EQ(bag.list.size(), rows) << "an item doesn't exist";
    for (const auto& row : bag.list) {
      // A piece is either not worn, with status 0, or worn at the very place its kind belongs to.
      EXPECT_TRUE(row->status == 0 || row->status == row->spdata->position) << row->itemid;
      int socket = 0;
      // Only real gems use up a socket, as "0" ends the check before the count rises. With two
      // holes, "20019,0,20019,0" passes and a third gem would fail.
      for (const std::string_view gem : core::split(row->bs, ','))
        EXPECT_TRUE(gem == "0" || (socket++ < row->spdata->hole && items.getItem(gem)))
            << row->itemid << " holds " << gem;
      for (const std::string_view stone : core::split(row->stone, ','))
        EXPECT_TRUE(stone.empty() || stone == "0" || items.getItem(stone)) << stone;
    }
  }
}

}  // namespace
}  // namespace practice
