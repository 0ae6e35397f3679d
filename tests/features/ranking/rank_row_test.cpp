/*
 * Checks how one ranking row picks its columns by kind, and that the ranking store is emptied when
 * the tables are read again.
 */
#include "features/ranking/shared/rank_row.h"

#include "model/rankings.h"
#include "support/dialog_fixture.h"

namespace {

struct RankRowTest : DialogFixture {
  RankRowTest() : DialogFixture({}) {}
};

TEST_F(RankRowTest, EachKindFillsItsOwnColumns) {
  using ranking::Kind;
  // The numbers differ from field to field, so a column filled from the wrong field shows up in
  // the text.
  const auto entry = platform::Json::parse(R"({"username":"甲","zdl":11,"coin":22,"level":33,
      "gredit":44,"gname":"乙","num":55,"cname":"丙","serverid":6,"integ":77,"jfrank":8})");
  ranking::IconQVpaihangitem& row = stage.add<ranking::IconQVpaihangitem>();
  for (const auto& [kind, wanted] : {std::pair(Kind::Power, "甲 11 "),
                                     {Kind::Corps, "<丙> 6服 77 "},
                                     {Kind::Wealth, "甲 22 "},
                                     {Kind::Level, "甲 33 "},
                                     {Kind::Player, "甲 "},
                                     {Kind::Merit, "甲 44 "},
                                     {Kind::Guild, "<乙> 55 "}}) {
    // The same row takes each kind in turn, so a text left over from the kind before would be
    // caught too.
    row.setData({1, entry, kind});
    std::string columns;
    for (const display::DisplayObject* child : row.children())
      if (const auto* text = dynamic_cast<const display::Text*>(child); text && text->text() != "")
        columns += text->text() + " ";
    EXPECT_EQ(columns, wanted);
  }
}

TEST(RankingStoreTest, TheReturnToTheLoginEmptiesIt) {
  model::Tables tables;
  model::registerRankingTables(tables);
  model::RankingLib& store = model::RankingLib::getInstance();
  store.addRankingLeaderData(core::Fields(platform::Json{{"username", "甲"}}), 0);
  // The place passed in counts from 0, the stored index from 1.
  EXPECT_EQ(store.list_leader.at(0).index, 1);
  tables.readAgain();
  EXPECT_TRUE(store.list_leader.empty());
}

}  // namespace
