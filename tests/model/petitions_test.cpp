/*
 * Checks that the petition table reads its rows by element name, in whatever order they stand, and
 * finds them by id. Reading again replaces the former rows.
 */
#include "model/petitions.h"

#include <gtest/gtest.h>

#include "support/documents.h"

namespace {

TEST(PetitionsTest, TheFirstOfAnIdIsFoundAndWhatARowLacksIsEmpty) {
  model::ChenqingLib table;
  const auto read = [&table](const char* rows) {
    readDocument(rows, [&](platform::XmlElement root) { table.init(root); });
  };
  read(R"(<main><infolist>
    <info><select_reward1_des>won</select_reward1_des><select_item3>grain,0,5</select_item3>
          <id>10001</id><infoname>npc_01</infoname>
          <select_reward3_other_des>lost</select_reward3_other_des></info>
    <info><id>10001</id></info><info/></infolist></main>)");
  // The repeated id and the empty row count towards the total, though a lookup of 10001 finds the
  // first.
  EXPECT_EQ(table.total(), 3);
  const model::ChenqingData& first = *table.getData(10001);
  EXPECT_EQ(first.infoName + first.headurl + first.answers[2].need, "npc_01grain,0,5");
  // Any answer but the first two counts as the third.
  EXPECT_EQ(first.outcome(1, true) + first.outcome(4, false) + first.outcome(2, true), "wonlost");
  // A row without an id is found under 0.
  EXPECT_TRUE(table.getData(0)->des.empty());
  EXPECT_EQ(table.getData(10002), nullptr);

  read("<main/>");
  EXPECT_EQ(table.total(), 0);
  EXPECT_EQ(table.getData(10001), nullptr);
}

}  // namespace
