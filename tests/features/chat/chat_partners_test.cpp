#include "core/war_events.h"
#include "features/friends/commands.h"
#include "model/block_list.h"
#include "support/command_fixture.h"
#include "support/window_names.h"
#include "ui/lists/scroll_container.h"

namespace {

namespace SiliaoLib = model::SiliaoLib;

struct ChatPartnersTest : CommandFixture {
  // The player's id and the table of windows are set before enter(), so they already hold when the
  // session starts.
  ChatPartnersTest() {
    me.info.sid = "7";
    StandIn::fillAllBut(table, {"qvliaotianlistwin", "qvwarwindow", "alert"});
    enter();
  }

  // Each id yields a partner of level 38 and power 9000 whose name begins with "<", which shows
  // that names are not read as markup. The list is the last child of its panel; if that changes,
  // the cast throws instead of returning wrong cells.
  std::vector<ui::ListItem*> open(std::initializer_list<const char*> ids) {
    std::vector<model::ChatSender> partners;
    for (const std::string id : ids) partners.push_back({id, id, "38", "<将" + id, "9000", "3"});
    core::openWindow("qvliaotianlistwin", partners);
    const auto& inPanel = named<display::Container>(stage, "consoPanl").children();
    return dynamic_cast<ui::ScrollContainer&>(*inPanel.back()).items();
  }
  static std::string text(ui::ListItem& cell, std::string_view id) {
    return named<display::Text>(cell, id).text();
  }
};

// The cells lie in three columns of 300. Of the ids 1, 7, 3 and 4, the player's own 7 gets no cell
// but keeps its slot: 3 stands in the third column, 600 to the right of 1, and 4 begins the next
// row, 450 below it.
TEST_F(ChatPartnersTest, EverybodyButThePlayerHasACellAndHisPlaceStaysEmpty) {
  const auto cells = open({"1", "7", "3", "4"});
  ASSERT_EQ(cells.size(), 3u);
  EXPECT_EQ(std::pair(cells[1]->x() - cells[0]->x(), cells[1]->y() - cells[0]->y()),
            std::pair(600.0, 0.0));
  EXPECT_EQ(std::pair(cells[2]->x() - cells[0]->x(), cells[2]->y() - cells[0]->y()),
            std::pair(0.0, 450.0));
  EXPECT_EQ(
      text(*cells[1], "name_text") + text(*cells[1], "level_text") + text(*cells[1], "power_text"),
      "<将3Lv.38战力:9000");
  EXPECT_FALSE(shownAs(stage, "no_player_text"));

  // A list with nobody but the player counts as empty. The notice must also go away again when a
  // partner is there.
  EXPECT_TRUE(open({"7"}).empty() && shownAs(stage, "no_player_text"));
  EXPECT_TRUE(open({"1"}).size() == 1 && !shownAs(stage, "no_player_text"));
  EXPECT_TRUE(open({}).empty() && shownAs(stage, "no_player_text"));
}

// The ids 1 and 12 are chosen because one begins with the other: a blocked 12 must not make 1 look
// blocked. Player 1 has two cells, so he can be blocked a second time from the cell that the first
// tap did not touch.
TEST_F(ChatPartnersTest, TheButtonBlocksAndUnblocks) {
  SiliaoLib::saveClientData("siliao_ids12");
  const auto cells = open({"1", "12", "1"});
  const auto button = [&](std::size_t n) -> auto& {
    return named<ui::BrelNewButton>(*cells[n], "block_btn");
  };
  const auto stored = [&] { return platform::writeJson(kept.getObject("siliaodata")); };
  EXPECT_EQ(button(0).text() + " " + button(1).text(), "屏蔽 解除屏蔽");

  tap(button(0));
  tap(button(2));
  EXPECT_EQ(stored(), R"({"list":["siliao_ids12","siliao_ids1"]})") << "nobody stands there twice";
  EXPECT_EQ(button(0).text(), "解除屏蔽");
  tap(button(0));
  EXPECT_EQ(stored(), R"({"list":["siliao_ids12"]})");
  EXPECT_EQ(button(0).text(), "屏蔽");

  // A stored value of the wrong type is taken as an empty list, even when its text equals the id
  // asked for.
  kept.setObject("siliaodata", {{"list", "siliao_ids12"}});
  EXPECT_FALSE(SiliaoLib::isHave("siliao_ids12")) << "what is no list blocks nobody";
}

TEST_F(ChatPartnersTest, ADragThatBeginsOnAFaceScrollsAndOpensNothing) {
  const auto cells = open({"1", "2", "3", "4", "5", "6", "8", "9", "10", "11"});
  const display::Rect face = placeOf(named(*cells[4], "face_btn"));
  // The finger goes down inside the face and moves up by 390. The cell must follow by more than
  // 200, and no profile may be requested on release.
  swipe({face.x + 90, face.y + 90}, {face.x + 90, face.y - 300}, std::chrono::milliseconds{300});
  EXPECT_LT(placeOf(*cells[4]).y, face.y - 200);
  EXPECT_EQ(commands(), "");
}

// The first reply is a refusal, which must clear the busy state and the friend flag, or the second
// tap could not lead to the page.
TEST_F(ChatPartnersTest, AFaceLeadsToThePlayersPageAndHisChatClosesTheList) {
  display::DisplayObject& face = named(*open({"3"}).front(), "face_btn");
  tap(face);
  EXPECT_EQ(commands(), "getuserinfo&otherid=3 ");
  answer(R"({"ret":1})");
  EXPECT_FALSE(busy() || dialog("chakanfriendinfo") || session.isFriend);

  tap(face);
  answer(R"({"ret":0,"info":{"sid":"3","level":38,"chenghao":{}}})");
  filesCome();
  EXPECT_TRUE(dialog("chakanfriendinfo"));
  logged();  // a stand-in can't take the page's data
  EXPECT_EQ(session.getOtherData().info.level, 38);

  // The start of a chat arrives as an event, and the list closes itself on it.
  core::send(core::OPEN_WAR, core::Fields());
  EXPECT_FALSE(dialog("qvliaotianlistwin"));
}

// Has its own fixture because ChatPartnersTest enters in its constructor, while this test must
// take a window out of the table before that.
struct WithoutAProfileTest : CommandFixture {};

TEST_F(WithoutAProfileTest, APlayerWhomNoWindowShowsDoesNotStayInView) {
  table.dialogs.erase("chakanfriendinfo");
  enter();
  friends::friend_playerinfo("3", 0);
  answer(R"({"ret":0,"info":{"sid":"3","level":38,"chenghao":{}}})");
  // The data arrived but no window opened for it, so the flag must be dropped again. The log names
  // the window that was not found.
  EXPECT_FALSE(session.isFriend);
  EXPECT_NE(logged().find("chakanfriendinfo"), std::string::npos);
}

}  // namespace
