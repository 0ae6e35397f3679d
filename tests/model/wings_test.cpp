/*
 * Checks how wings from the table take on the server's values and how stage data is read and
 * freed. A server row finds its wing by itemid and changes that object in place, so a pointer
 * taken earlier shows the new values.
 */
#include "support/player_fixture.h"

namespace model {
namespace {

struct WingsTest : PlayerFixture {};

TEST_F(WingsTest, OwnedWingsTakeTheServersValues) {
  const auto shown = wings.getWData(1);
  EXPECT_EQ(shown->init_1, 5);
  EXPECT_EQ(shown->init_4, 8);

  const char* row = R"({"itemid": 1, "id": 77, "isuse": 1, "basabt": "1,50,2,60", "lv": 4,
                        "lexp": 10.5, "stage": 2, "stageid": 1002, "othskiid": "1,a|2,b"})";
  EXPECT_TRUE(wings.addHTdata(reply(row)));
  EXPECT_EQ(info.zbWings_cur_on, 0);
  // Unlike addHTdata() above, this call also puts on the wing whose isuse is 1, recording its
  // server id 77. The unknown item 9 is refused and leaves 77 on.
  EXPECT_TRUE(wings.addHTdata_init(reply(row)));
  EXPECT_EQ(info.zbWings_cur_on, 77);
  EXPECT_TRUE(wings.addHTdata_init(reply(R"({"itemid": 2, "id": 78, "isuse": 0})")));
  EXPECT_FALSE(wings.addHTdata_init(reply(R"({"itemid": 9, "id": 79, "isuse": 1})")));
  EXPECT_EQ(info.zbWings_cur_on, 77);

  EXPECT_EQ(wings.getWDatabyphpid(77), shown);
  EXPECT_EQ(shown->basabt(), "1,50,2,60");
  // The attributes come as pairs of number and value; those without a pair, such as the third,
  // fall to 0.
  EXPECT_EQ(shown->init_2, 60);
  EXPECT_EQ(shown->init_3, 0);
  EXPECT_EQ(shown->lexp, 10.5);
  EXPECT_EQ(shown->stageid, 1002);
}

TEST_F(WingsTest, OnlyTextsOfATableCount) {
  readDocument(
      "<plist><dict><key>1001</key><dict><key>stage</key><string>一阶</string>"
      "<integer>9</integer><string>10</string><string>300</string></dict></dict></plist>",
      [&](auto document) { wings.setStageData(document); });
  ASSERT_NE(wings.getStageData(), nullptr);
  // The integer 9 is skipped, so the second string, 10, is the highest level.
  EXPECT_EQ(wings.getStageData()->maxlv, 10);
  EXPECT_EQ(wings.getStageData()->maxexp, 300);
  EXPECT_EQ(wings.getStageData(1002), nullptr);
  EXPECT_EQ(wings.getLevelData(), nullptr);
  wings.freedata();
  EXPECT_EQ(wings.getStageData(), nullptr);
}

}  // namespace
}  // namespace model
