/*
 * Checks two small tables, of levels and of gift packs, and what they do with a repeated id. The
 * level table keeps the first row, the offers keep the last.
 */
#include "model/levels.h"

#include <cmath>
#include <gtest/gtest.h>

#include "model/offers.h"
#include "support/documents.h"

namespace model {
namespace {

TEST(LevelsTest, ALevelTakesWhatItsFirstRowSays) {
  UseLeveMaxExpLib levels;
  // The second row names no fields, so its texts are read by position: the level first, then the
  // experience. The third lacks the experience and gets NaN rather than 0.
  readDocument(R"(<plist><dict>
      <key>1</key><dict><key>level</key><string>1</string><key>exp</key><string>120</string></dict>
      <key>2</key><dict><string>2</string><string>300.5</string></dict>
      <key>1</key><dict><string>1</string><string>7</string></dict>
      <key>3</key><dict><string>3</string></dict></dict></plist>)",
               [&](platform::XmlElement root) { levels.init(root); });
  ASSERT_TRUE(levels.getItem(1));
  EXPECT_EQ(levels.getItem(1)->maxExp, 120);
  EXPECT_EQ(levels.getItem(2)->maxExp, 300.5);
  EXPECT_TRUE(std::isnan(levels.getItem(3)->maxExp));
  EXPECT_EQ(levels.getItem(4), nullptr);
  // A level beyond the table gets the highest row, here 3 for 1200; below the first row there is
  // none.
  EXPECT_EQ(levels.lastUpTo(1200), levels.getItem(3));
  EXPECT_EQ(levels.lastUpTo(0), nullptr);
}

TEST(OffersTest, AGiftPackHoldsWhatItsLastRowSays) {
  ThlbList offers;
  readDocument(R"(<main><items id="40007" items="coin,0,1"/><items id="40008" items=""/>
                  <items id="40007" items="coin,0,1000000"/></main>)",
               [&](platform::XmlElement root) { offers.setData(root); });
  ASSERT_TRUE(offers.getById("40007"));
  EXPECT_EQ(offers.getById("40007")->id, 40007);
  EXPECT_EQ(offers.getById("40007")->items, "coin,0,1000000");
  EXPECT_EQ(offers.getById("40008")->items, "");
  EXPECT_EQ(offers.getById("4"), nullptr);
}

}  // namespace
}  // namespace model
