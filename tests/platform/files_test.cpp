/*
 * Checks reading, writing and removing in two folders, the installed one and the kept one, which a
 * Files object serves side by side. Each test works in a fresh temporary folder. Reads given a
 * handler answer later: the result waits in the inbox until deliver() is called, and the returned
 * handle must be held until then. The tests therefore pump the inbox themselves through
 * deliverUntil.
 */
#include "platform/files.h"

#include <chrono>
#include <fstream>
#include <gtest/gtest.h>
#include <sys/stat.h>

#include "platform/inbox.h"
#include "platform/log.h"
#include "support/full_disk.h"
#include "support/temporary_folder.h"

namespace platform {
namespace {

struct FilesTest : testing::Test {
  TemporaryFolder folder;
  Inbox inbox;
  // Built from folder and inbox, so it must be declared after both; it is then destroyed before
  // them.
  Files files{folder.path / "installed", folder.path / "kept", inbox};

  FilesTest() {
    std::filesystem::create_directories(folder.path / "installed/pro_res");
    std::ofstream(folder.path / "installed/pro_res/close.png") << "picture";
    std::ofstream(folder.path / "outside") << "not for the client";
    setLogSink([](std::string_view) {});
  }
  ~FilesTest() override { setLogSink({}); }

  // The flag is taken by reference because a handler called from deliver() sets it; a copy would
  // stay false. After twenty seconds the loop gives up, so a lost answer fails the test instead of
  // hanging it.
  void deliverUntil(const bool& done) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
    while (!done && std::chrono::steady_clock::now() < end) {
      inbox.deliver();
      std::this_thread::yield();
    }
  }
};

TEST_F(FilesTest, ReadsWhatWasInstalled) {
  for (const auto path : {"./pro_res/close.png", "pro_res/close.png", "pro_res//./close.png"}) {
    EXPECT_TRUE(files.exists(Folder::Application, path)) << path;
    EXPECT_EQ(files.read(Folder::Application, path), "picture") << path;
  }
  // A folder doesn't count as a file: it neither exists nor can be read here, just like a missing
  // name.
  for (const auto path : {"pro_res/other.png", "pro_res", "."}) {
    EXPECT_FALSE(files.exists(Folder::Application, path)) << path;
    EXPECT_FALSE(files.read(Folder::Application, path)) << path;
  }
  EXPECT_FALSE(files.exists(Folder::Storage, "pro_res/close.png"));
}

TEST_F(FilesTest, KeepsWhatIsWrittenForItsOwnerOnly) {
  // The length is given because the zero byte would otherwise end the text after its first letter.
  const std::string bytes("a\0\xFF\n", 4);
  EXPECT_TRUE(files.write("photos/20260101/7.png", bytes));
  EXPECT_EQ(files.read(Folder::Storage, "photos/20260101/7.png"), bytes);
  // The shorter text must replace the old one entirely. An empty file reads as an empty text,
  // which differs from the nothing that a missing file gives.
  EXPECT_TRUE(files.write("photos/20260101/7.png", ""));
  EXPECT_EQ(files.read(Folder::Storage, "photos/20260101/7.png"), "");
  struct stat status;
  ASSERT_EQ(::stat((folder.path / "kept/photos/20260101/7.png").c_str(), &status), 0);
  EXPECT_EQ(status.st_mode & 0777, 0600u);
  EXPECT_TRUE(files.remove("photos/20260101/7.png"));
  EXPECT_FALSE(files.exists(Folder::Storage, "photos/20260101/7.png"));
  // Removing what is already gone counts as success.
  EXPECT_TRUE(files.remove("photos/20260101/7.png"));
}

TEST_F(FilesTest, NoPathLeadsOutOfItsFolder) {
  ASSERT_TRUE(files.write("inside", ""));
  const std::string absolute = folder.path / "outside";
  // The first two paths and the absolute one lead to a file that the constructor really made, so
  // they can't fail merely because nothing is there. For example, "a/../../outside" goes one
  // folder down and two up, which ends beside "kept".
  for (const std::string_view path : std::initializer_list<std::string_view>{
           "../outside", "a/../../outside", "./..", "", "a\nb", absolute}) {
    EXPECT_FALSE(files.exists(Folder::Storage, path)) << path;
    EXPECT_FALSE(files.read(Folder::Storage, path)) << path;
    EXPECT_FALSE(files.write(path, "x")) << path;
    EXPECT_FALSE(files.remove(path)) << path;
  }
  EXPECT_TRUE(std::filesystem::exists(absolute));
  EXPECT_TRUE(files.write("a..b", "x")) << "dots within a name are harmless";
}

TEST_F(FilesTest, AFullDiskLeavesTheOldFileWhole) {
  ASSERT_TRUE(files.write("settings", "old"));
  bool written = true;
  {
    // The disk is full for this block only: 5000 bytes can't fit where 1000 may be written. The
    // result is carried out and checked once the limit is gone.
    const FullDisk full(1000);
    written = files.write("settings", std::string(5000, 'x'));
  }
  EXPECT_FALSE(written);
  EXPECT_EQ(files.read(Folder::Storage, "settings"), "old");
  // The folder may hold "settings" and nothing else, so the count is 1.
  const std::filesystem::directory_iterator left(folder.path / "kept");
  EXPECT_EQ(std::distance(begin(left), end(left)), 1) << "no half-written draft stays";
}

TEST_F(FilesTest, AWriteThatCannotBeDoneSaysSo) {
  ASSERT_TRUE(files.write("a", "x"));
  // "a" is a file and can't serve as the folder of "b". Below it is the other way round: "folder"
  // holds a file, so it can be neither overwritten nor removed, and its contents must survive the
  // attempt.
  EXPECT_FALSE(files.write("a/b", "x"));
  ASSERT_TRUE(files.write("folder/b", "x"));
  EXPECT_FALSE(files.write("folder", "x"));
  EXPECT_FALSE(files.remove("folder"));
  EXPECT_EQ(files.read(Folder::Storage, "folder/b"), "x");
}

TEST_F(FilesTest, ReadsBesideTheTurnInTheOrderOfAsking) {
  ASSERT_TRUE(files.write("big", std::string(3'000'000, 'b')));
  std::string order;
  bool done = false;
  // The slowest read is asked for first, so it would come last if answers could overtake each
  // other.
  const auto big = files.read(Folder::Storage, "big", [&](Files::Contents contents) {
    order += "big" + std::to_string(contents.value_or("").size());
  });
  // A refused path is told through the handler too, without contents and in its turn, not by an
  // early call.
  const auto none = files.read(Folder::Storage, "../none", [&](Files::Contents contents) {
    order += contents ? "?" : " none";
  });
  const auto last =
      files.read(Folder::Application, "pro_res/close.png", [&](Files::Contents contents) {
        order += " " + contents.value_or("");
        done = true;
      });
  EXPECT_EQ(order, "") << "nobody is called before the turn comes round";
  deliverUntil(done);
  EXPECT_EQ(order, "big3000000 none picture");
}

TEST_F(FilesTest, NobodyIsCalledOnceTheHandleIsGone) {
  bool done = false, unwanted = false;
  // Held in a variable so that it can be ended before the inbox is ever delivered.
  auto first = files.read(Folder::Application, "pro_res/close.png",
                          [&](const Files::Contents&) { unwanted = true; });
  Subscription second;
  // The handler ends its own subscription and then still uses what it captured. If end() destroyed
  // the handler at once, reading owned would touch freed memory.
  second = files.read(Folder::Application, "pro_res/close.png",
                      [&done, &second, owned = std::make_shared<int>(7)](const Files::Contents&) {
                        second.end();
                        done = *owned == 7;
                      });
  first.end();
  deliverUntil(done);
  EXPECT_TRUE(done);
  EXPECT_FALSE(unwanted);
  // Nobody delivers this one. Its handle goes at the end of the test, before the fixture's files
  // and inbox, while the read may still be under way.
  const auto late = files.read(Folder::Application, "pro_res/close.png", [](Files::Contents) {});
}

}  // namespace
}  // namespace platform
