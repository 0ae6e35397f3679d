#include "support/stand_in_fixture.h"

namespace frame {
namespace {

using namespace std::chrono_literals;
using core::openPage;

struct PageStackTest : StandInFixture {
  PageStackTest() { openPage("mainwin"); }

  static StandIn* page(std::string_view name) { return static_cast<StandIn*>(pages().page(name)); }
  static std::string state() {
    std::string words;
    // A page is unseen while it is still missing, as during the wait for its atlas, or built but
    // not yet shown.
    for (const std::string& name : pages().winLis())
      words += name + (page(name) && page(name)->isShown() ? " " : "(unseen) ");
    return words + (pages().isOpenIng() ? "opening" : "idle") + (busy() ? " busy" : "");
  }
};

TEST_F(PageStackTest, APageClosesTheOneBeforeItWithinItsOpening) {
  EXPECT_EQ(sent(), "open_mainwindow FirstNameReady Litlevasibletrue ");
  const StandIn& home = *page("mainwin");
  openPage("qvchibangwin", "1");
  EXPECT_EQ(sent(), "open_mainwindow Litlevasiblefalse ");
  EXPECT_EQ(state(), "qvchibangwin idle");
  const StandIn& wings = *page("qvchibangwin");
  // Opening the current page again does nothing: its journal keeps data(1) alone.
  openPage("qvchibangwin", "2");
  core::send(core::HEADCOUNT_CHANGED);
  EXPECT_TRUE(!home.visible() && home.journal == "heard ") << "hidden is not stopped";

  GameBottom::getInstance().setVisible(false);
  sent();
  openPage("mainwin");
  EXPECT_EQ(sent(), "open_mainwindow Litlevasibletrue ");
  EXPECT_EQ(wings.journal, "data(1) heard hide(ended) ");
  EXPECT_EQ(page("mainwin"), &home);
  EXPECT_EQ(pages().children().size(), 1u);
  EXPECT_TRUE(GameBottom::getInstance().visible());
}

TEST_F(PageStackTest, TheOldPageStaysUntilTheNewOneIsReady) {
  provide("jutuan");
  openPage("Group");
  openPage("pack");
  EXPECT_EQ(state(), "mainwin Group(unseen) opening busy");
  filesCome();
  // The busy sign is gone after four seconds, but the opening goes on and still turns other pages
  // away.
  pass(4s, 100ms);
  openPage("pack");
  EXPECT_EQ(state(), "mainwin Group(unseen) opening");
  StandIn& guild = *page("Group");
  guild.show();
  pass(20s, 100ms);
  EXPECT_EQ(state(), "Group idle");

  core::send(core::SHOW_BUSY);
  sent();
  guild.show();
  EXPECT_EQ(sent() + state(), "Litlevasiblefalse Group idle");

  openPage("jingjiWin");
  guild.show();
  guild.giveUp();
  EXPECT_EQ(state(), "Group jingjiWin(unseen) opening busy") << "its word no longer counts";
  page("jingjiWin")->show();
  EXPECT_EQ(state(), "jingjiWin idle");
  EXPECT_FALSE(loaded("jutuan"));
}

TEST_F(PageStackTest, APageThatNeverComesBlocksNoOther) {
  provide("jutuan");
  // The order of the calls tells the cases apart: with no reply the files come but show does not,
  // with a slow atlas the files come after the 15 s limit and must open nothing.
  const struct {
    const char* trouble;
    std::function<void()> happens;
    bool logs;
  } CASES[] = {
      {"unknown name", [] { openPage("nowhere"); }, true},
      {"no atlas",
       [this] {
         openPage("qvkuangwin");
         filesCome();
       },
       true},
      {"no reply",
       [this] {
         openPage("Group");
         filesCome();
         pass(15s, 100ms);
       },
       false},
      {"slow atlas",
       [this] {
         openPage("Group");
         pass(15s, 100ms);
         filesCome();
       },
       false},
      {"gives up",
       [this] {
         openPage("Group");
         filesCome();
         page("Group")->giveUp();
       },
       false},
      {"breaks off",
       [this] {
         StandIn::built = [](StandIn& broken) { broken.ui("no_such_id")->setX(1); };
         openPage("Group");
         filesCome();
         // The hook is static and would make later pages break off too.
         StandIn::built = nullptr;
       },
       true},
  };
  for (const auto& [trouble, happens, logs] : CASES) {
    happens();
    EXPECT_EQ(state(), "mainwin idle") << trouble;
    EXPECT_FALSE(page("Group") || loaded("jutuan")) << trouble;
    EXPECT_EQ(!logged().empty(), logs) << trouble;
    openPage("pack");
    EXPECT_EQ(state(), "pack idle") << trouble;
    openPage("mainwin");
  }
}

TEST_F(PageStackTest, OneThatBreaksOffAfterItHasShownLeadsHome) {
  // This step runs after show, when the page before has already closed, so only the main page is
  // left to return to.
  table.pages.at("pack").then.push_back({"", [](const Opening&) { throw std::runtime_error(""); }});
  openPage("Task");
  openPage("pack");
  EXPECT_EQ(state(), "mainwin idle");
  EXPECT_NE(logged(), "");
}

TEST_F(PageStackTest, TheBattlePageHearsBeforeItIsSeenAndEndsWithTheEntry) {
  core::send(core::WAR_START);
  const display::Watch battle(*page("qvwarwindow"));
  core::send(core::WAR_START);
  core::send(core::HEADCOUNT_CHANGED);
  EXPECT_TRUE(!battle->stage() && battle->journal == "heard ");
  EXPECT_EQ(state(), "mainwin idle");
  openPage("qvwarwindow");
  EXPECT_TRUE(battle->isShown());
  // With this entry set, the battle page is only hidden when another takes its place.
  shared.setArrzhandou[6] = "1";
  openPage("pack");
  EXPECT_TRUE(!battle->visible() && !battle->disposed());

  enter();
  openPage("mainwin");
  core::send(core::WAR_START);
  const StandIn &unseen = *page("qvwarwindow"), &home = *page("mainwin");
  provide("jutuan");
  openPage("Group");
  sent();
  // Clearing the stage must end the battle page that was not yet shown, the main page and the
  // opening whose files are under way. Neither journal notes the event sent afterwards, and the
  // late files leave no atlas loaded.
  stage.clear();
  EXPECT_EQ(sent(), "close_mainwindow close_mainwindow ");
  core::send(core::HEADCOUNT_CHANGED);
  EXPECT_EQ(unseen.journal + home.journal, "hide(ended) ");
  filesCome();
  EXPECT_FALSE(loaded("jutuan"));
}

}  // namespace
}  // namespace frame
