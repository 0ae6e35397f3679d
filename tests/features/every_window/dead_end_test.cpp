/*
 * Drives one command of one window through a refusal, an error, a window that closes before the
 * reply and, unless the row is marked once, a plain repeat. For each, tryOnce brings the window
 * up, lets the case arrange the reply, sends, and checks what is left on the screen. A failure
 * makes the later tries return at once.
 */
#include <algorithm>

#include "support/dead_ends.h"

std::string DeadEndTest::nameOf(const testing::TestParamInfo<DeadEnd>& row) {
  return row.param.command + (row.param.name.empty() ? "" : "_" + row.param.name);
}

void PrintTo(const DeadEnd& row, std::ostream* out) {
  *out << row.command;
}

// A window that has stayed open is used again as it is: opening it anew would revive a dead button.
void DeadEndTest::comeToTheWindow() {
  const DeadEnd& row = GetParam();
  if (dialogsThere_ && shows(row.window)) {
    // Closes the dialogs that weren't there when the window was last reached, such as a notice
    // from the try before.
    for (const std::string& dialog : dialogs())
      if (dialog != row.window && std::ranges::count(*dialogsThere_, dialog) == 0) close(dialog);
    return;
  }
  goHome();
  if (!row.reach) return;
  row.reach(*this);
  dialogsThere_ = dialogs();
}

void DeadEndTest::tryOnce(const char* when, const std::function<void()>& prepare) {
  if (HasFailure()) return;
  SCOPED_TRACE(when);
  const DeadEnd& row = GetParam();
  // Comes first, so that the reply which prepare arranges isn't set before the way to the window
  // is done.
  comeToTheWindow();
  prepare();
  // Shared, since the hook may outlive this call if the command doesn't leave.
  const auto left = std::make_shared<bool>(false);
  beforeReplyTo(row.command, [left] { *left = true; });
  row.send(*this);
  ASSERT_TRUE(*left) << row.command << " didn't leave. Toasts: " << toasts();
  EXPECT_FALSE(covered()) << "a cover stays";
  expectToAgreeWithTheServer(row.except);
}

TEST_P(DeadEndTest, IsRefusedFailsAndLosesItsWindow) {
  const DeadEnd& row = GetParam();
  enter(row.arrival);
  tryOnce("when it is refused", [&] { answerNext(row.command, row.refusal); });

  // After any other error the player has to log in again.
  tryOnce("when an error answers it", [&] { orderAt(row.command, "error 9000"); });
  if (HasFailure()) return;
  EXPECT_EQ(logged(), row.command + ": error 9000\n");

  tryOnce("when its window closes before the reply",
          [&] { beforeReplyTo(row.command, [&] { leave(row.window); }); });
  EXPECT_EQ(lastReply(row.command).ret(), row.success) << "the server didn't carry it out";

  if (!row.once) tryOnce("at the next try", [] {});
  if (HasFailure()) return;
  goHome();
  EXPECT_EQ(text("mainwin", "text_monay") + " " + text("mainwin", "text_icon"),
            core::toText(info().money) + " " + core::toText(info().coin));
}
