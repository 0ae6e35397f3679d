/*
 * Tests the general alert: which buttons it has, what each way out calls, how its text follows the
 * replies, and how the reconnect alert keeps others away. The tests open an alert, tap its parts
 * and read what the callbacks have noted. There is one alert at a time, so a new one replaces the
 * old together with its callbacks.
 */
#include "core/entry_events.h"
#include "support/layers_fixture.h"

namespace {

using core::Alert;

struct AlertTest : LayersFixture {
  std::string called;
  AlertTest() { enter(); }

  // The note also tells whether the alert was still there when the callback ran, because the two
  // answers differ in that.
  std::function<void()> note(std::string word) {
    return [this, word] { called += word + (dialog("alert") ? " while open" : " when closed"); };
  }
  static display::DisplayObject* part(std::string_view id) {
    return static_cast<display::Container*>(dialog("alert")->children().back())->find(id);
  }
  static std::string words(std::string_view id) {
    return static_cast<display::Text*>(part(id))->text();
  }
};

TEST_F(AlertTest, ItsButtonsFollowFromWhatItIsGiven) {
  // Stands for a button that is missing or hidden.
  constexpr double NONE = -1;
  const auto fun = [] {};
  const struct {
    Alert alert;
    double ok, cancel;
  } CASES[] = {
      {{.text = "a"}, 335.5, NONE},
      {{.text = "b", .cancel = true}, 335.5, NONE},
      {{.text = "c", .fun = fun, .cancel = false}, 335.5, NONE},
      {{.text = "d", .fun = fun}, 335.5, 100},
      {{.text = "e", .fun = fun, .cancel = true}, 571, 100},
      {{.text = "f", .fun = fun, .cancel = true, .nobtn = true}, NONE, NONE},
  };
  for (const auto& [alert, ok, cancel] : CASES) {
    core::openWindow("alert", alert);
    const auto place = [](auto* button) {
      return button && button->visible() ? button->x() : NONE;
    };
    // Each case opens over the one before and must take its place, not pile up.
    EXPECT_EQ(dialogs().windows().size(), 1u);
    EXPECT_EQ(place(part("ok_btn")), ok) << alert.text();
    EXPECT_EQ(place(part("cancel_btn")), cancel) << alert.text();
  }
}

TEST_F(AlertTest, EachWayOutCallsWhatItShould) {
  const struct {
    const char* button;
    // The yes runs before the alert closes and the no after it. The close button calls neither,
    // but it is the only way out that sets pack2_is_update.
    const char* called;
  } CASES[] = {{"ok_btn", "yes while open"}, {"cancel_btn", "no when closed"}, {"close_btn", ""}};
  for (const auto& [button, wanted] : CASES) {
    called.clear();
    me.info.pack2_is_update = false;
    // This alert is replaced at once, so neither of its notes may turn up in the result.
    core::alertWindowTitle("", "replaced", note("old"), true, note("old"));
    core::alertWindowTitle("", "", note("yes"), true, note("no"));
    tap(5, 5);
    ASSERT_TRUE(dialog("alert")) << "its cover closes nothing";
    tap(*part(button));
    EXPECT_EQ(called, wanted);
    EXPECT_FALSE(dialog("alert"));
    EXPECT_EQ(me.info.pack2_is_update, button == std::string("close_btn"));
  }
}

TEST_F(AlertTest, AnAnswerMayBringTheNextQuestionOrFail) {
  // The yes runs while its own alert is open, so the closing that follows must not take the new
  // question with it.
  const auto next = [] { core::alertWindowTitle("", "再问"); };
  for (const char* button : {"ok_btn", "cancel_btn"}) {
    core::alertWindowTitle("", "一问", next, true, next);
    tap(*part(button));
    ASSERT_TRUE(dialog("alert")) << button;
    EXPECT_EQ(words("text"), "再问");
  }
  // An answer that throws still closes the alert, and the error ends up in the log.
  core::alertWindowTitle("", "", [] { throw std::runtime_error("no record"); });
  tap(*part("ok_btn"));
  EXPECT_FALSE(dialog("alert"));
  EXPECT_NE(logged(), "");
}

TEST_F(AlertTest, AQuestionIsWordedAnewAfterEachReply) {
  std::string words = "卖出2个？";
  core::alertWindowTitle(
      "", [&] { return words; }, note("yes"), true);
  // The wording is asked for again after a reply. It is the same here, so the answer still counts.
  session.replied();
  tap(*part("ok_btn"));
  EXPECT_EQ(called, "yes while open") << "nothing has changed";

  core::alertWindowTitle(
      "", [&] { return words; }, note("yes"), true);
  // The number grows from 2 to 32 under his finger, so the next tap must not confirm a sale that
  // he hasn't read.
  words = "卖出32个？";
  session.replied();
  EXPECT_EQ(this->words("text"), words);
  tap(*part("ok_btn"));
  EXPECT_TRUE(dialog("alert")) << "he had read 2";
  // An empty wording closes the alert without calling anything, so the note from the first sale
  // remains the only one.
  words.clear();
  session.replied();
  EXPECT_FALSE(dialog("alert")) << "there is nothing left to sell";
  EXPECT_EQ(called, "yes while open");
}

TEST_F(AlertTest, TheReconnectAlertLeadsToTheLoginOnce) {
  // The unfinished tag has to appear as it is, not be read as markup.
  core::send(core::SHOW_RECONNECT, "网络异常 <b");
  EXPECT_TRUE(dialogs().asksToReconnect());
  EXPECT_EQ(words("title") + words("text"), "系统网络异常 <b");
  EXPECT_FALSE(part("cancel_btn"));
  // Discards what was sent so far, so that only the tap's event is compared.
  sent();
  tap(*part("ok_btn"));
  EXPECT_EQ(sent(), "GAME_OTHER_START ");
  EXPECT_FALSE(dialogs().asksToReconnect());

  core::send(core::SHOW_RECONNECT, "网络异常");
  core::openWindow("alertupdate");
  EXPECT_EQ(dialogs().windows().back().name, "alert") << "no dialog buries it";
  EXPECT_TRUE(dialogs().asksToReconnect());
  // An ordinary alert does replace it, and then nothing asks to reconnect any more.
  core::alertWindowTitle("", "别的事");
  EXPECT_FALSE(dialogs().asksToReconnect());
}

TEST_F(AlertTest, NoCoverLiesOverTheReconnectAlertUntilItIsAnswered) {
  core::send(core::SHOW_BUSY);
  core::send(core::SHOW_RECONNECT, "网络异常");
  EXPECT_FALSE(busy());
  core::send(core::SHOW_BUSY);
  EXPECT_FALSE(busy());

  // The cover is asked for in the middle of the tap. By then the alert must already count as
  // answered, or the cover would be held back.
  const auto leaving =
      bus.addEventListener(core::GAME_OTHER_START, [] { core::send(core::SHOW_BUSY); });
  tap(*part("ok_btn"));
  EXPECT_TRUE(busy());
}

}  // namespace
