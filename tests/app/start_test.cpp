/*
 * Checks the two inputs a start depends on, the argument list and the JSON settings file. Both
 * readers report trouble alike, with a false result and a text in the caller's string, so the
 * tests look at the result and then search the text for the culprit.
 */
#include <fstream>
#include <gtest/gtest.h>

#include "app/options.h"
#include "core/settings.h"
#include "support/temporary_folder.h"

namespace app {
namespace {

TEST(StartTest, AnArgumentThatMakesNoSenseIsNamed) {
  std::string fault;
  const auto options = Options::read(
      {"--size", "720x1280", "--headless", "--storage", "here", "--script", "-"}, fault);
  ASSERT_TRUE(options) << fault;
  EXPECT_EQ(options->width, 720);
  EXPECT_EQ(options->height, 1280);
  EXPECT_TRUE(options->headless);
  EXPECT_EQ(options->storage, "here");
  EXPECT_EQ(options->script, "-");

  // The last word of each list is the one the fault must name. For "--script" that is the option
  // left without a value, for "--size 720" it is the value.
  const std::vector<std::string> senseless[] = {
      {"--seize"}, {"--script"}, {"--size", "720"}, {"--size", "720x1280px"}, {"--size", "0x9"}};
  for (const auto& arguments : senseless) {
    fault.clear();
    EXPECT_FALSE(Options::read(arguments, fault)) << arguments.back();
    EXPECT_NE(fault.find(arguments.back()), std::string::npos) << fault;
  }
}

// Others write this file too: each name must lead to its own value.
TEST(StartTest, SettingsAreReadByTheirNamesAndFaultsNameTheFile) {
  const TemporaryFolder folder;
  const std::filesystem::path file = folder.path / "settings.json";
  std::string fault;
  const auto read = [&](std::string_view text) {
    fault.clear();
    // The stream is a temporary, so the file is closed and complete before the next line reads it.
    std::ofstream(file) << text;
    return core::Settings::read(file, fault);
  };
  // The values run in alphabetical order, with 3 in the place of c, so the joined text shows a
  // mix-up at once: salt and constant exchanged would give "ji" for "ij".
  const auto settings = read(R"({
    "login": "a", "message_host": "b", "message_port": 3, "platform": "d", "edition": "e",
    "os": "f", "application_id": "g", "version": "h", "salt": "i", "constant": "j",
    "chat_salt": "k", "channel_user": {"sdk": "l", "app": "m", "uin": "n", "sess": "o"}})");
  ASSERT_TRUE(settings) << fault;
  const auto& user = settings->channel_user;
  EXPECT_EQ(settings->login + settings->message_host + std::to_string(settings->message_port) +
                settings->platform + settings->edition + settings->os + settings->application_id +
                settings->version + settings->salt + settings->constant + settings->chat_salt +
                user.sdk + user.app + user.uin + user.sess,
            "ab3defghijklmno");
  EXPECT_TRUE(read("{}")) << "what isn't named keeps its value";

  for (const char* damaged : {"", "[]", "{\"login\": 7}", "{\"channel_user\": \"me\"}"}) {
    EXPECT_FALSE(read(damaged)) << damaged;
    EXPECT_NE(fault.find(file.string()), std::string::npos) << fault;
  }
  EXPECT_FALSE(core::Settings::read(folder.path / "none", fault));
}

}  // namespace
}  // namespace app
