/*
 * Takes a new player through the page where a figure, a nation and a name are chosen, up to the
 * modifyName command and its reply. The constructor marks the player as new before enter(), and
 * open() brings up the page, lets its files arrive and waits for it to come to rest. The tests
 * then check what is sent, what a reply changes in the player's data, and that a failure leaves
 * the page usable. The last test looks at the name lists alone.
 */
#include "display/entry_field.h"
#include "display/scroller.h"
#include "model/names.h"
#include "support/command_fixture.h"

namespace {

using namespace std::chrono_literals;

struct RoleTest : CommandFixture {
  RoleTest() {
    me.info.isFirst = me.info.lixianFist = true;
    me.info.level = 1;
    // The starting sum for the reply that makes the role: its 30 is taken off, which leaves the 70
    // expected there.
    me.info.money = 100;
    enter();
  }
  void open() {
    core::openPage("qvfirstname");
    for (int round = 0; round < 10; ++round) filesCome();
    pass(600ms);
  }
  void tapOn(const char* id) { tap(named(stage, id)); }
  display::Text& name() { return named<display::Text>(stage, "textNameIn"); }
};

TEST_F(RoleTest, TheChosenFigureNationAndNameMakeTheRoleAndLeadHome) {
  open();
  tapOn("btn_6");
  pass(100ms);
  // This tap must be ignored, as face=6 in the command shows.
  tapOn("btn_8");  // the strip is still moving
  pass(600ms);
  tapOn("btn_wu");
  tapOn("textNameIn");
  // Holds characters that have a meaning in a request; they have to leave as a%26b%3D%20c so that
  // the name cannot split the command.
  display::EntryField::take(platform::TextInput{"a&b= c"});
  toolkit.focus->unfocus();
  tapOn("btn_EnterGame");
  // The first command is still unanswered, so neither the new text nor the second tap may send
  // anything.
  name().setText("another");
  tapOn("btn_EnterGame");
  EXPECT_EQ(commands(), "type=3000&name=a%26b%3D%20c&ac=modifyName&t=1&face=6&camp=3 ");

  // The data is filled from the reply and not from what was typed: the name becomes the server's.
  // Face and cretime arrive as numbers and are kept as text.
  answer(R"({"useranme":"小乔","face":6,"camp":3,"cretime":77,"money":30})");
  EXPECT_EQ(
      std::tuple(me.info.myName, me.info.headUrl, me.info.zhenying, me.info.cjTime, me.info.money),
      std::tuple("小乔", "6", 3, "77", 70));
  EXPECT_EQ(pages().winLis(), std::vector<std::string>{"mainwin"});
  EXPECT_TRUE(shownAs(stage, "guide") && !me.info.isFirst);
  EXPECT_EQ(commands(), "s_hd_info ") << "home has no activities yet";
  // Has to stop the test if it fails, as the next line reads both elements.
  ASSERT_EQ(sdk.trace.size(), 2u);
  EXPECT_EQ(sdk.trace[0].key + sdk.trace[1].value, "createrole0,小乔,1,0,0");
  // The pictures of this page must be released once the player is home.
  EXPECT_FALSE(art.getTexture("choisejs", "enterGame"));
}

TEST_F(RoleTest, ANameIsWeighedAndWhateverGoesWrongItCanBeSentAgain) {
  open();
  // The first name is too short and seven Chinese characters are too many; the six used below are
  // accepted.
  for (const auto& [typed, key] :
       {std::pair("刘a", "text_shurutaiduan"), std::pair("一二三四五六七", "qv_ac_197")}) {
    name().setText(typed);
    tapOn("btn_EnterGame");
    EXPECT_EQ(named<display::Text>(dialogs(), "text").text(), core::Language::getstr(key));
    tapOn("ok_btn");
  }
  name().setText("一二三四五六");
  // The command gets lost on its way here. The loop below only works if such a loss does not leave
  // the page waiting.
  dropsCommands = true;
  tapOn("btn_EnterGame");
  dropsCommands = false;
  // Each reply is a failure of another form, and after each the next tap must send again. The
  // first also carries a name, which must not be taken over: at the end myName is still empty and
  // the typed name stands in the field.
  for (const char* reply :
       {R"({"error":1,"useranme":"x"})", R"({"errorNum":9000})", R"({"ret":98})"}) {
    tapOn("btn_EnterGame");
    EXPECT_TRUE(commands().ends_with("face=1&camp=1 "));
    answer(reply);
  }
  EXPECT_EQ(me.info.myName + name().text(), "一二三四五六");
}

TEST_F(RoleTest, OnlyANewPageReplacesTheName) {
  open();
  auto& strip = named<display::Scroller>(stage, "strip");
  // The strip is moved away and scrolled to a page. Coming to rest on page 1 keeps the typed name,
  // while page 4 is a change of figure and brings another name.
  for (const auto& [page, kept] : {std::pair(1, true), std::pair(4, false)}) {
    name().setText("mine");
    strip.setPosition({1200, 0});
    strip.scrollToPage(page, 100ms);
    pass(200ms);
    EXPECT_EQ(name().text() == "mine", kept);
  }
  // After page 4 the ring stands at btn_3, so pages and buttons are not numbered alike.
  EXPECT_TRUE(near(placeOf(named(stage, "ring")), placeOf(named(stage, "btn_3"))));
}

TEST_F(RoleTest, ADamagedPictureKeepsNothingElseFromShowing) {
  for (const char* file : {"choisebgbw.png", "jiaose_1.png"}) {
    // Makes the game look for its pictures in pro_res, where the damaged ones are written.
    game.is_regeng_res = true;
    files.write(std::string("pro_res/") + file, "damaged");
  }
  open();
  const std::string events = sent();
  EXPECT_NE(events.find("FirstNameReady"), std::string::npos);
  int loaded = 0;
  for (std::size_t at = 0; (at = events.find("complocbg", at + 1)) != events.npos;) ++loaded;
  // All eight load events must come in spite of the damaged files, and the damage must show up in
  // the log.
  EXPECT_EQ(loaded, 8);
  EXPECT_NE(logged(), "");
}

TEST_F(RoleTest, EverySuggestedNamePassesAndOnlyTheLastListCounts) {
  model::NamesLib& names = model::NamesLib::getInstance();
  for (int draw = 0; draw < 2000; ++draw) {
    const std::string drawn = draw % 2 ? names.randGetBoy() : names.randGetGirl();
    const std::uint32_t weight = core::getTextCount(drawn);
    // A Chinese character takes three bytes and weighs 2, so size * 2 equals weight * 3 only for
    // names made of such characters: three of them give 9 * 2 = 6 * 3. The limits allow two to
    // four characters.
    ASSERT_TRUE(weight >= 4 && weight <= 8 && drawn.size() * 2 == weight * 3) << drawn;
  }
  // Replaces the whole list. The girl's name has no surname beside it, so that draw gives an empty
  // string and the two calls together read just 刘备.
  readDocument(R"(<main><names><name girl="女"/><name boy_xing="刘" boy="备"/></names></main>)",
               [&](auto document) { names.init(document); });
  EXPECT_EQ(names.randGetBoy() + names.randGetGirl(), "刘备");
}

}  // namespace
