/*
 * Checks how ItemLib turns item rows into records and answers lookups by id. The fixture wraps
 * bare rows in a document and passes its root to init, so a test states just the attributes it
 * cares about. Lookups take a number or a text, and the id2 methods give a replacement for an
 * unknown id where getItem gives null.
 */
#include "model/items.h"

#include <cmath>
#include <gtest/gtest.h>

#include "support/documents.h"

namespace model {
namespace {

struct ItemsTest : testing::Test {
  ItemLib items;
  void read(std::string_view rows) {
    readDocument("<main><items>" + std::string(rows) + "</items></main>",
                 [this](platform::XmlElement root) { items.init(root); });
  }
};

TEST_F(ItemsTest, AnItemIsReadFromItsAttributes) {
  read(R"(<item id="12111" itemtype="wear" title="【极】文士冠" resname="10111" type="1" grade="105"
          position="1" hole="2.9" description="布" price="738" canuse="true" cansell="1" score="953"
          number1="1105" number3="0,0,0" packdata="20016,5|20017"/>)");
  const ItemLib::Definition item = items.getItem("12111");
  ASSERT_TRUE(item);
  EXPECT_EQ(item->title, "【极】文士冠");
  EXPECT_EQ(item->fulltext, "布");
  EXPECT_EQ(item->level, 105);
  EXPECT_EQ(item->grade, 105);
  EXPECT_EQ(item->hole, 2);
  EXPECT_EQ(item->number1, 1105);
  EXPECT_EQ(item->number3, 0);
  EXPECT_EQ(item->effect, 0);
  // The flags count as set for "1"; the word "true" leaves canuse false.
  EXPECT_FALSE(item->canuse);
  EXPECT_TRUE(item->cansell);
  ASSERT_EQ(item->packdata.size(), 2U);
  EXPECT_EQ(item->packdata[0].count, "5");
  // A pack entry without a comma has no count at all, which differs from a count of 0.
  EXPECT_EQ(item->packdata[1].count, std::nullopt);
  EXPECT_EQ(item->getpackdataItemid(), 20016);
}

TEST_F(ItemsTest, TheFirstOfAnIdStaysAndUnknownOnesHaveStandIns) {
  read(R"(<item id="7" title="a" price="dear"/><item id="7" title="b" type="5"/>)");
  EXPECT_EQ(items.id2name(7), "a");
  EXPECT_EQ(items.id2pinzhi(7), 0);
  // An unreadable price stays NaN in the record, but getSellItemPrice turns it into 0 for its
  // callers.
  EXPECT_TRUE(std::isnan(items.getItem(7)->price));
  EXPECT_EQ(items.getSellItemPrice(7), 0);
  EXPECT_EQ(items.getItem(7)->getpackdataItemid(), 0);
  // A text id is matched as written, so "07" does not find item 7.
  EXPECT_EQ(items.getItem("07"), nullptr);
  EXPECT_EQ(items.id2name(8), "8");
  EXPECT_EQ(items.id2fulltext(8), "8");
  EXPECT_EQ(items.id2res(8), "【由于XML表中缺少物品，无法得到美术资源具体信息】");
  EXPECT_EQ(items.id2pinzhi(8), 0);
}

TEST_F(ItemsTest, AScreenKeepsItsItemWhenTheCatalogueIsReadAfresh) {
  read(R"(<item id="7" title="a"/>)");
  // The held Definition keeps its record alive after freedata, so it still reads "a" when the
  // table already says "b".
  const ItemLib::Definition shown = items.getItem(7);
  items.freedata();
  EXPECT_EQ(items.getItem(7), nullptr);
  read(R"(<item id="7" title="b"/>)");
  EXPECT_EQ(items.id2name(7), "b");
  EXPECT_EQ(shown->title, "a");
}

}  // namespace
}  // namespace model
