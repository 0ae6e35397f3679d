/*
 * Checks what INI takes from a settings document and where it puts it. A reader is built from
 * parsed XML, its getters answer directly, and setItemLib passes the rest on to the fixture's
 * building list and to the shared and root records. With no document the lists stay empty, while a
 * missing post address throws.
 */
#include "model/ini.h"

#include <gtest/gtest.h>

#include "model/town/buildings.h"
#include "support/session.h"

namespace model {
namespace {

struct IniTest : testing::Test, Session {
  BuildLib buildings;
};

TEST_F(IniTest, WithoutADocumentEveryListIsEmpty) {
  const INI settingsReader;
  EXPECT_TRUE(settingsReader.getResXmlUrl().empty());
  settingsReader.setItemLib();
  EXPECT_TRUE(buildings.list.empty());
  EXPECT_THROW(settingsReader.getPostUrl(), std::runtime_error);
}

TEST_F(IniTest, ADocumentNamesTablesBuildingsAndPlaces) {
  std::string fault;
  const INI reader(platform::XmlDocument::parse(R"(<main>
    <postUrl url="here"/>
    <xmlreslist><xmlres name="a" url="a.xml"/><xmlres name="b" url="b.xml" statusText="…"/></xmlreslist>
    <builds><item id="7" title="矿" pos="10,20" pivot="1,2|3,4" need="405,3,406,1|407,2" tt="5,6"/>
            <item id="7" title="later"/></builds>
    <poslist><pos id="kuang" xy="1,2"/><pos id="kuang" xy="5,6|7,8"/><pos id="pets" xy="9,9"/>
             <pos id="elsewhere" xy="0,0"/></poslist></main>)",
                                                fault));
  ASSERT_TRUE(reader.data) << fault;
  EXPECT_EQ(reader.getPostUrl(), "here");
  ASSERT_EQ(reader.getResXmlUrl().size(), 2U);
  EXPECT_EQ(reader.getResXmlUrl()[1].at("url"), "b.xml");

  // Nothing is returned here, so the checks below look in buildings, shared and root.
  reader.setItemLib();
  const BuildItemData& mine = buildings.list.at("7");
  EXPECT_EQ(mine.title, "矿") << "the first of an id stays";
  EXPECT_EQ(mine.y, 20);
  EXPECT_EQ(mine.pivotArr[1][0], 3);
  EXPECT_EQ(mine.maxlevel, 1);
  // A bar starts a new group and commas run through id and count pairs, so 406,1 in group 0
  // becomes key 0_406 with value 1.
  EXPECT_EQ(mine.need.at("0_406"), "1");
  EXPECT_EQ(mine.time, (std::vector<std::string>{"5", "6"}));
  using Places = core::PublicData::Places;
  EXPECT_EQ(shared.KUANG_POS, (Places{{"5", "6"}, {"7", "8"}})) << "the last of an id stays";
  EXPECT_EQ(root.petstrpos, "9,9");
}

}  // namespace
}  // namespace model
