/*
 * The tests attach windows to commands sent through the fixture and check when ui::hiddenUntil
 * shows them, closes them or reports a failure. openStall sends the command whose good reply tells
 * STALL_OPENED, and Stall counts the events and failures that reach it. A test adds a window,
 * which sends the command, then feeds in replies with answer() in the order of sending. After that
 * it reads the cover through busy() and the messages through toasts(). The last test leaves
 * windows out and drives net::CommandWatch directly.
 */
#include "ui/blocks/hidden_until.h"

#include "actions/steps.h"
#include "net/command_watch.h"
#include "support/command_fixture.h"

// The block with real commands, which the tests of its own layer can't send.
namespace actions {
namespace {

constexpr core::ViewEvent<const Reply&> STALL_OPENED{"stall_opened"};

// A good reply tells the event, while code 7 runs a step that throws, so a test can choose a
// broken step by its reply.
void openStall() {
  Command("stall")
      .done(tell(STALL_OPENED))
      .on(7, [] { throw std::runtime_error("broken step"); })
      .send();
}

struct Blank : ui::GameNewWindow {
  Blank() {}
};

struct Stall : Blank {
  explicit Stall(const ui::Waiting& waiting) {
    ui::hiddenUntil(
        *this, STALL_OPENED, [this](const Reply&) { ++fills; }, waiting);
    // Set after hiddenUntil has begun the wait, and still called when that wait fails.
    loadui_failed_fun = [this] { ++failures; };
  }
  int fills = 0, failures = 0;
};

struct HiddenUntilTest : CommandFixture {
  HiddenUntilTest() { enter(); }
};

// The cases are a refusal, a server error, a step that throws and a command that is dropped. Each
// runs twice: without givesUp the window appears unfilled, with it the window stays hidden and its
// failure function runs once.
TEST_F(HiddenUntilTest, EveryFailureEndsTheCoverThoughNoEventTellsOfIt) {
  constexpr std::string_view DROPPED = "";
  for (const std::string_view reply :
       {R"({"ret":3})", R"({"errorNum":"9000"})", R"({"ret":7})", ""})
    for (const bool givesUp : {false, true}) {
      SCOPED_TRACE(reply);
      // Must be set before the window is added, since adding it sends the command.
      dropsCommands = reply == DROPPED;
      auto& stall = stage.add<Stall>(ui::Waiting{openStall, givesUp, "cailiao"});
      EXPECT_TRUE(busy());
      EXPECT_FALSE(stall.visible());
      if (!dropsCommands) answer(reply);
      // A dropped command gets no answer(), so passing time is what ends its wait.
      pass(std::chrono::milliseconds{20});
      EXPECT_FALSE(busy());
      EXPECT_EQ(stall.visible(), !givesUp);
      EXPECT_EQ(stall.failures, givesUp ? 1 : 0);
      EXPECT_EQ(stall.fills, 0);
      EXPECT_EQ(toasts(), "8 材料|");
      stall.dispose();
    }
  // The exception of code 7 ends up in the log and doesn't reach the test.
  EXPECT_NE(logged().find("broken step"), std::string::npos);
}

// The second window sends the same command while the first one's is unanswered. That repetition
// must not count as a failure, and the single reply fills the window once.
TEST_F(HiddenUntilTest, OpenedAgainItWaitsForTheReplyThatIsStillToCome) {
  const ui::Waiting waiting{openStall, true, "cailiao"};
  stage.add<Stall>(waiting).dispose();
  auto& stall = stage.add<Stall>(waiting);
  pass(std::chrono::milliseconds{20});
  EXPECT_TRUE(busy());
  answer(R"({"ret":0})");
  EXPECT_TRUE(stall.visible());
  EXPECT_EQ(stall.fills, 1);
  EXPECT_EQ(stall.failures, 0);
  EXPECT_EQ(toasts(), "");
}

TEST_F(HiddenUntilTest, OnlyItsOwnFirstCommandDecides) {
  Command("before").send();
  auto& stall = stage.add<Stall>(ui::Waiting{openStall, true, "cailiao"});
  // This refusal belongs to "before", which was sent first, so the stall goes on waiting.
  answer(R"({"ret":3})");
  EXPECT_TRUE(busy());
  answer(R"({"ret":0})");
  EXPECT_TRUE(stall.visible());
  // Once the wait is over, a refusal neither fails nor toasts, and a success still tells the
  // event: fills goes from 1 to 2.
  for (const char* later : {R"({"ret":3})", R"({"ret":0})"}) {
    openStall();
    answer(later);
  }
  EXPECT_EQ(stall.fills, 2);
  EXPECT_EQ(stall.failures, 0);
  EXPECT_EQ(toasts(), "");
}

TEST_F(HiddenUntilTest, ADialogWithoutAnEventWaitsForAllItsCommandsAndClosesIfOneFails) {
  const auto askTwice = [] {
    Command("first").send();
    Command("second").send();
  };
  for (const bool refused : {false, true}) {
    auto& dialog = stage.add<Blank>();
    dialog.isDialog = true;
    ui::hiddenUntil(dialog, {.ask = askTwice, .givesUp = true});
    answer(refused ? R"({"ret":1})" : R"({"ret":0})");
    // Even after a refusal the cover stays until the second command is answered; then the one
    // failure disposes the dialog.
    EXPECT_TRUE(busy());
    answer(R"({"ret":0})");
    EXPECT_FALSE(busy());
    EXPECT_EQ(dialog.disposed(), refused);
    EXPECT_EQ(dialog.visible(), !refused);
  }
}

// Such as the window of a city, after a tap on the next one.
TEST_F(HiddenUntilTest, ANewWaitOfAWindowEndsItsEarlierOne) {
  for (const char* earlierReply : {R"({"ret":0})", R"({"ret":1})"}) {
    auto& dialog = stage.add<Blank>();
    dialog.isDialog = true;
    for (const char* place : {"first", "second"})
      ui::hiddenUntil(
          dialog,
          {.ask = [place] { Command(place).send(); }, .givesUp = true, .toastKey = "cailiao"});
    // This reply belongs to the wait that the second call ended. Code 0 must not show the window
    // yet, and code 1 must not close it or toast.
    answer(earlierReply);
    EXPECT_TRUE(busy());
    EXPECT_FALSE(dialog.visible() || dialog.disposed());
    answer(R"({"ret":0})");
    EXPECT_FALSE(busy());
    EXPECT_TRUE(dialog.visible());
    EXPECT_EQ(toasts(), "");
  }
}

TEST_F(HiddenUntilTest, ARowThatSaysShowDoesNotBreakIntoTheWait) {
  using namespace frame::steps;
  table.reuse<Stall>("stall")
      .made([](const auto&) { return std::make_unique<Stall>(ui::Waiting{openStall}); })
      .once(add)
      .then(name, show);
  // The constructor entered before this row was in the table, so the test enters again.
  enter();
  // The second opening meets a window that is still waiting, and the row's show step must leave it
  // hidden.
  for (int openings = 0; openings < 2; ++openings) {
    core::openWindow("stall");
    EXPECT_FALSE(dialog("stall")->visible());
  }
  answer(R"({"ret":0})");
  EXPECT_TRUE(dialog("stall")->visible());
}

TEST_F(HiddenUntilTest, AWindowThatClosesFirstLeavesNoCoverAndNoToast) {
  stage.add<Stall>(ui::Waiting{openStall, true, "cailiao"}).dispose();
  EXPECT_FALSE(busy());
  // The bin is emptied before the refusal arrives, so handling the reply must not need the closed
  // window.
  toolkit.emptyBin();
  answer(R"({"ret":3})");
  EXPECT_EQ(toasts(), "");
}

TEST_F(HiddenUntilTest, WhoeverWaitsIsToldOfHisOwnReplyThoughItsStepsAskAgain) {
  std::string told;
  const auto tell = [&](char who) { return [&told, who](bool) { told += who; }; };
  int replies = 0;
  // A std::function, because askAgain has to name ask within its own definition.
  const std::function<void()> ask = [&] {
    const auto askAgain = [&] {
      // The first reply starts a second watch from inside the step of the first. That reply still
      // counts for 'a' alone, and the counter stops the asking at the second.
      if (++replies == 1) net::CommandWatch::run(ask, tell('b'));
    };
    Command("list").done(askAgain).send();
  };
  net::CommandWatch::run(ask, tell('a'));
  answer(R"({"ret":0})");
  EXPECT_EQ(told, "a");
  answer(R"({"ret":0})");
  EXPECT_EQ(told, "ab");
}

}  // namespace
}  // namespace actions
