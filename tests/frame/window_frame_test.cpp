#include "support/recording_painter.h"
#include "support/stand_in_fixture.h"
#include "support/written_window.h"

namespace frame {
namespace {

using namespace std::chrono_literals;
using core::openWindow;

struct WindowFrameTest : StandInFixture {
  static StandIn* held(std::string_view name) { return static_cast<StandIn*>(dialog(name)); }
  static std::string order() {
    std::string names;
    for (const auto& open : dialogs().windows()) names += open.name + " ";
    return names;
  }
};

TEST_F(WindowFrameTest, ASecondOpeningReusesOrReplacesAsTheRowSays) {
  // Another dialog is opened in between, so the order shows whether the second request raised the
  // window. The rows are: kept in place with new data, kept with the new data ignored, raised, and
  // built anew.
  const struct {
    std::string name, journal;
    bool same, onTop;
  } CASES[] = {
      {"qvjinangwin", "data(1) data(2) ", true, false},
      {"qvwujiangskillinfowin", "data(1) ", true, false},
      {"qvtyinfowin", "data(1) data(2) ", true, true},
      {"baoxiangAlert", "data(2) ", false, true},
  };
  for (const auto& [name, journal, same, onTop] : CASES) {
    enter();
    openWindow(name, "1");
    const StandIn* first = held(name);
    openWindow("roleinfo");
    openWindow(name, "2");
    EXPECT_EQ(held(name)->journal, journal) << name;
    EXPECT_EQ(held(name) == first, same) << name;
    EXPECT_EQ(first->disposed(), !same) << name;
    EXPECT_EQ(order(), onTop ? "roleinfo " + name + " " : name + " roleinfo ");
  }
}

TEST_F(WindowFrameTest, EveryNameClosesItsOwnWindowAndNoOther) {
  for (const auto& [name, row] : table.dialogs) {
    // A window with an atlas would not be there at once, and roleinfo is the bystander that has to
    // survive each round.
    if (!row.atlas.empty() || name == "roleinfo") continue;
    openWindow("roleinfo");
    openWindow(name);
    const StandIn* window = held(name);
    ASSERT_TRUE(window && window->stage()) << name;
    core::send(core::CLOSE_WINDOW, std::nullopt);
    core::send(core::CLOSE_WINDOW, "shopswwin");
    EXPECT_FALSE(window->disposed());
    // Two windows are closed by another name than the one that opens them.
    core::send(core::CLOSE_WINDOW, name == "friendshenqing"        ? "openfriendshenqingwin"
                                   : name == "baoshigongmingAlert" ? "baoshigongming"
                                                                   : name);
    EXPECT_TRUE(window->disposed() && !window->stage()) << name;
    EXPECT_EQ(order(), "roleinfo ");
  }
  openWindow("mainwin");
  EXPECT_EQ(logged(), "no window is called mainwin\n");
}

TEST_F(WindowFrameTest, TheNoticeStandsAboveLaterDialogs) {
  openWindow("noticewin");
  held("noticewin")->show();
  openWindow("roleinfo");
  // The tap hits the notice, so that is what closes, though the other dialog was opened later.
  tap(5, 5);
  EXPECT_EQ(order(), "roleinfo ");
}

TEST_F(WindowFrameTest, AWindowHearsOfLaterOpeningsButNotOfItsOwn) {
  StandIn::built = [](StandIn& window) {
    window.addListener(core::OPEN_WINDOW, [&window] { window.hide(); });
  };
  openWindow("gameshuoming");
  openWindow("gameshuoming");
  EXPECT_EQ(order(), "gameshuoming ");
  openWindow("videowin");
  EXPECT_EQ(order(), "videowin ");
  // The open window hears its own second request and hides, and no other takes its place; a second
  // request for gameshuoming left one open.
  openWindow("videowin");
  EXPECT_EQ(order(), "");
}

TEST_F(WindowFrameTest, ADialogIsNotDrawnAroundOneThatNearlyCoversIt) {
  struct Framed final : Written<> {
    explicit Framed(const std::string& height) {
      // The height, read as a hexadecimal colour, tints the cover, so the recorded pieces tell
      // which dialogs were drawn.
      build("<cover id='cover' color='0x" + height + "' display='stretch'/>" +
            "<panel id='rootWin' width='900' height='" + height +
            "' scalegrid='true' background='AframeBoxEx'/>");
    }
  };
  using namespace steps;
  for (const char* height : {"1000", "800", "700"})
    table.reuse<Framed>(height)
        .made([height](const auto&) { return std::make_unique<Framed>(height); })
        .then(add, name, show);
  enter();
  const auto drawn = [this](display::Rgb cover) {
    return std::ranges::count(RecordingPainter().record(stage), cover,
                              &RecordingPainter::Piece::tint);
  };

  // A height of 700 leaves too much of the 1000 in view, so both are drawn. 800 covers enough of
  // it and is drawn alone, until it is hidden.
  openWindow("1000");
  openWindow("700");
  EXPECT_TRUE(drawn(0x1000) && drawn(0x700));
  openWindow("800");
  EXPECT_TRUE(!drawn(0x1000) && !drawn(0x700) && drawn(0x800));
  dialog("800")->setVisible(false);
  EXPECT_TRUE(drawn(0x1000) && drawn(0x700));
}

TEST_F(WindowFrameTest, OneThatWaitsInVainIsBuiltAnewAfterTheTimeOut) {
  openWindow("qiandaowin");
  const display::Watch first(*held("qiandaowin"));
  // One second short of the limit, so the waiting window is still kept.
  pass(14s, 100ms);
  openWindow("qiandaowin");
  EXPECT_EQ(held("qiandaowin"), first.get());
  pass(1s);
  openWindow("qiandaowin");
  EXPECT_TRUE(first->disposed());

  const display::Watch second(*held("qiandaowin"));
  second->show();
  pass(20s, 100ms);
  openWindow("qiandaowin");
  EXPECT_FALSE(second->disposed()) << "its reply has come";
}

TEST_F(WindowFrameTest, OnlyTheComposerIsPutAside) {
  for (const char* name : {"sendmsgwin", "roleinfo"}) {
    openWindow(name);
    core::send(core::HIDE_WINDOW, name);
  }
  const StandIn& composer = *held("sendmsgwin");
  EXPECT_TRUE(!composer.visible() && held("roleinfo")->visible());
  core::send(core::SHOW_WINDOW, "sendmsgwin");
  EXPECT_TRUE(composer.visible());

  core::send(core::HIDE_WINDOW, "sendmsgwin");
  // Longer than the 15 s limit: a window that was put aside must not be taken for one still
  // waiting.
  clock.advance(20s);
  openWindow("sendmsgwin");
  EXPECT_FALSE(composer.disposed()) << "it waited for no reply";
}

TEST_F(WindowFrameTest, AnAtlasComesBeforeItsWindowAndGoesWithItHoweverThatGoes) {
  provide("fubenicon");
  const std::function<void()> WAYS_OUT[] = {
      [] { core::send(core::CLOSE_WINDOW, "zuduifubenguanqia"); },
      [] { held("zuduifubenguanqia")->hide(); },
      [] { held("zuduifubenguanqia")->removeFromParent(); },
      [this] { enter(); },
  };
  for (const auto& goOut : WAYS_OUT) {
    openWindow("zuduifubenguanqia", "1");
    // Dropped, as the files are still under way; the third request finds the window open and is
    // dropped too, so only data(1) arrives.
    openWindow("zuduifubenguanqia", "2");
    EXPECT_EQ(order(), "");
    filesCome();
    openWindow("zuduifubenguanqia", "3");
    ASSERT_TRUE(held("zuduifubenguanqia") && loaded("fubenicon"));
    EXPECT_EQ(held("zuduifubenguanqia")->journal, "data(1) ");
    goOut();
    EXPECT_FALSE(held("zuduifubenguanqia") || loaded("fubenicon"));
  }

  openWindow("zuduifubenguanqia");
  enter();
  filesCome();
  EXPECT_FALSE(held("zuduifubenguanqia") || loaded("fubenicon")) << "it came after its entry";

  openWindow("qvstagemap");
  filesCome();
  // This atlas was not provided, so an alert opens in the window's place; a later request tries
  // the files again.
  EXPECT_EQ(order(), "alert ");
  EXPECT_NE(logged(), "");
  provide("stageicon");
  openWindow("qvstagemap");
  filesCome();
  EXPECT_TRUE(held("qvstagemap") && busy());
}

TEST_F(WindowFrameTest, AWindowThatBreaksOffOrClosesWhileItOpensLeavesNothing) {
  using namespace steps;
  table.reuse<StandIn>("broken")
      .made([](const auto&) { return std::make_unique<StandIn>(false, false); })
      .once(add, steps::busy)
      .then(name,
            step("setData",
                 [](StandIn& window, const core::WindowRequest& request) {
                   // Without data the step throws while the busy sign is up, which must then go.
                   // With data it hides the window, and the add and show that follow must not
                   // bring it back.
                   request.data.has_value() ? window.hide() : throw std::runtime_error("no record");
                 }),
            add, show);
  enter();
  openWindow("broken");
  EXPECT_EQ(logged(), "StandIn broke off: no record\n");
  EXPECT_FALSE(busy());
  openWindow("broken", 1);
  EXPECT_TRUE(dialogs().children().empty());
}

TEST_F(WindowFrameTest, AWindowThatBreaksOffAfterItsEndLeavesItsSuccessorAlone) {
  table.dialogs.at("roleinfo").then.push_back({"", [](const Opening& opening) {
                                                 // The request made below carries no data and returns
                                                 // here; otherwise the step would reopen the window
                                                 // without end.
                                                 if (!opening.request.data.has_value()) return;
                                                 opening.window.hide();
                                                 openWindow("roleinfo");
                                                 // Fails because this window has ended. The name now
                                                 // belongs to its successor, so clearing up by name
                                                 // alone would close the wrong one.
                                                 opening.window.ui("rootWin")->setX(0);
                                               }});
  openWindow("roleinfo", 1);
  EXPECT_EQ(order(), "roleinfo ");
  EXPECT_NE(logged(), "");
}

TEST_F(WindowFrameTest, AllThatAreChosenCloseWhateverTheirHideDoes) {
  for (const char* name : {"roleinfo", "qvleveupwin", "levelupwin", "chuangjiangame", "noticewin"})
    openWindow(name);
  // Makes one chosen window close another while closeWhere is at work, so the list changes under
  // it.
  held("roleinfo")->ended.listen([] { core::send(core::CLOSE_WINDOW, "chuangjiangame"); });
  held("levelupwin")->isDialog = false;  // as one of the older base, which has no name
  dialogs().closeWhere([](const auto& open) { return open.name != "qvleveupwin"; });
  EXPECT_EQ(order(), "qvleveupwin ");
}

TEST_F(WindowFrameTest, NothingOpensWhileTheGameIsLeft) {
  openWindow("roleinfo");
  held("roleinfo")->ended.listen([] {
    openWindow("baoxiangAlert");
    core::openPage("pack");
  });
  int built = 0;
  // Set only now, so that the first window is not counted; when that one ends, it asks for a
  // dialog and a page while the stage is being cleared.
  StandIn::built = [&](StandIn&) { ++built; };
  stage.clear();
  core::send(core::SHOW_RECONNECT, "");
  EXPECT_EQ(built, 0);
}

TEST_F(WindowFrameTest, DataComesAsTheKindThatTheWindowTakes) {
  const auto json = [](const char* text) { return platform::Json::parse(text); };
  const auto request = [](std::any data) { return core::WindowRequest{"name", std::move(data)}; };
  // A number may come in another numeric type, as text or as JSON, also under data or type; 7.9
  // loses its fraction.
  for (const std::any& seven : std::vector<std::any>{
           7, 7.9, std::size_t{7}, "7", json("7"), json(R"({"data":"7"})"), json(R"({"type":7})")})
    EXPECT_EQ(dataOf<int>(request(seven)), 7) << seven.type().name();
  EXPECT_EQ(dataOf<int>(request({})), 0);
  EXPECT_EQ(dataOf<double>(request(3)), 3);
  EXPECT_EQ(dataOf<std::string>(request(12)), "12");

  // A Reply is not opened up, so ret is still there, while plain JSON with a data member yields
  // what lies inside it.
  const net::Reply reply(json(R"({"ret":0,"data":{"id":1}})"));
  EXPECT_TRUE(dataOf<core::Fields>(request(reply)).has("ret")) << "a reply stays whole";
  EXPECT_EQ(dataOf<core::Fields>(request(json(R"({"data":{"id":1}})"))).integer("id"), 1);
  // Here nobtn comes out set although its value in the JSON is false.
  const auto alert = dataOf<core::Alert>(request(json(R"({"text":"a","nobtn":false})")));
  EXPECT_TRUE(alert.text() == "a" && alert.nobtn);
  EXPECT_EQ(logged(), "");

  using Row = std::shared_ptr<model::PackItemDataQV>;
  // An Alert cannot become this pointer type: the result is null and the log names the request.
  EXPECT_FALSE(dataOf<Row>(request(core::Alert{"a"})));
  EXPECT_TRUE(logged().starts_with("\"name\" takes "));
}

}  // namespace
}  // namespace frame
