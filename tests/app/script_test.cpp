/*
 * Runs short scripts through a headless client and compares what is printed, one answer for each
 * command. `play` turns client and script by turns until the client stops running, then returns
 * the output and the verdict.
 */
#include "app/script.h"

#include <fstream>
#include <gtest/gtest.h>

#include "app/game.h"
#include "support/temporary_folder.h"

namespace app {
namespace {

// What the client says to a script, and whether the run counts as failed.
struct Played {
  std::string answers;
  bool failed;
};

Played play(const std::string& lines) {
  const TemporaryFolder folder;
  const std::filesystem::path file = folder.path / "script";
  std::ofstream(file) << lines;

  Options options;
  options.headless = true;
  options.storage = folder.path;
  options.width = 540;
  options.height = 960;
  Client client(options, {});
  const Game game(client);
  client.views = [&] { return game.views(); };
  Script script(client, file);
  // Must begin before the first turn, since the script prints its answers while it runs.
  testing::internal::CaptureStdout();
  while (client.running()) {
    client.turn(std::chrono::milliseconds{5});
    script.turn();
  }
  return {testing::internal::GetCapturedStdout(), script.failed()};
}

TEST(ScriptTest, EachCommandAnswersWithALineAndAFailureEndsTheRun) {
  const Played played = play(
      "# the first screen\n"
      "until panel start 5000\n"
      "tapid start start_btn\n"
      "\n"
      "drag 10 10 200 300 20\n"
      "background\n"
      "foreground\n"
      "tapid start no_such_id\n"
      "wait 1\n");
  // The remark and the empty line get no answer. Five commands succeed, the sixth fails, and "wait
  // 1" is never reached.
  EXPECT_EQ(played.answers, "ok\nok\nok\nok\nok\nerror start has no no_such_id\n");
  EXPECT_TRUE(played.failed);
}

TEST(ScriptTest, GoesOnAfterFailuresWhenItSaysSo) {
  const Played played = play("keep-going\ndance\ntap 1\nuntil window bag 10\nwait 1");
  // "keep-going" answers too, so five commands give five lines, and the last runs without a line
  // break behind it.
  EXPECT_EQ(played.answers,
            "ok\nerror unknown command dance\nerror tap X Y\nerror no window bag shows\nok\n");
  EXPECT_FALSE(played.failed);
}

}  // namespace
}  // namespace app
