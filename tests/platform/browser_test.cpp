/*
 * Checks which addresses openInBrowser hands to the desktop and how they arrive. The fixture makes
 * its own temporary folder the whole PATH and puts a shell script named xdg-open there, which
 * writes its arguments to a file. The tests then poll that file, since the program may still be
 * running when openInBrowser returns.
 */
#include "platform/browser.h"

#include <chrono>
#include <fstream>
#include <gtest/gtest.h>
#include <thread>

#include "support/environment.h"
#include "support/temporary_folder.h"

namespace platform {
namespace {

// A desktop whose browser writes down what it is asked to show.
struct BrowserTest : testing::Test {
  TemporaryFolder folder;
  const std::filesystem::path program = folder.path / "xdg-open";
  const std::filesystem::path shown = folder.path / "shown";
  const EnvironmentValue path{"PATH", folder.path};

  BrowserTest() {
    // A bar follows each argument, so an address split in two would show a second bar. The stream
    // closes at the end of this statement, so the script is complete before anything runs it.
    std::ofstream(program) << "#!/bin/sh\nprintf '%s|' \"$@\" > '" << shown.native() << "'\n";
    std::filesystem::permissions(program, std::filesystem::perms::owner_all);
  }

  std::string pagesShown(std::chrono::milliseconds patience) const {
    const auto end = std::chrono::steady_clock::now() + patience;
    std::string pages;
    // The closing bar marks a finished file; until then a missing or half-written one is read
    // again.
    while (!pages.ends_with('|') && std::chrono::steady_clock::now() < end) {
      std::this_thread::sleep_for(std::chrono::milliseconds(5));
      std::getline(std::ifstream(shown), pages);
    }
    return pages;
  }
};

TEST_F(BrowserTest, ShowsAPageAndNoShellReadsItsAddress) {
  const std::string address = "https://a.example/pay?a=1&b=$(id);'`x`\"";
  EXPECT_TRUE(openInBrowser(address));
  EXPECT_EQ(pagesShown(std::chrono::seconds(20)), address + '|');
}

TEST_F(BrowserTest, OpensNothingElse) {
  for (const std::string address :
       {"", "file:///etc/passwd", "a.example", "javascript:alert(1)", "--help",
        " https://a.example", "https://a.example/a b", "https://a.example/\n", "ftp://a.example"})
    EXPECT_FALSE(openInBrowser(address)) << address;
  // Nothing can end this wait early, so it costs the whole 100 ms.
  EXPECT_EQ(pagesShown(std::chrono::milliseconds(100)), "");
  std::filesystem::remove(program);
  EXPECT_FALSE(openInBrowser("https://a.example")) << "there is no browser";
}

}  // namespace
}  // namespace platform
