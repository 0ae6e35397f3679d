/*
 * Writes small pictures to the installed and storage folders, loads them singly, in batches,
 * packed or from a local server, and waits for the callbacks. Loading goes on in the background,
 * so results are read only after until or settle has let it run. A picture's width serves as its
 * mark: it tells which file was really read.
 */
#include "platform/compress.h"
#include "support/resources_fixture.h"
#include "support/server.h"

namespace resources {
namespace {

struct LoadersTest : ResourcesFixture {
  RESManager& manager = RESManager::getInstance();

  void add(const std::string& name) {
    manager.add(std::make_shared<IMGLoader>(LibData("./pro_res/" + name)));
  }
};

TEST_F(LoadersTest, AFileIsKnownByItsNameUnlessItIsGivenOne) {
  // The key is what stands between the last slash of either kind and the first dot after it, so
  // "a.b.png" gives "a" and a bare folder gives an empty key. A key given by hand wins over the
  // file name.
  const struct {
    const char *url, *key;
  } cases[] = {{"./pro_res/alert_bg.png", "alert_bg"},
               {"somewhere\\else\\a.b.png", "a"},
               {"x\\y/a", "a"},
               {"plain", "plain"},
               {"./pro_res/", ""}};
  for (const auto& [url, key] : cases) EXPECT_EQ(LibData(url).key, key) << url;
  EXPECT_EQ(LibData("./pro_res/new_3.jpg", "gamebg3").key, "gamebg3");
}

TEST_F(LoadersTest, ABatchLoadsThirtyAtOnceAndEndsWhateverFails) {
  int ended = 0;
  manager.completed.listen([&] { ++ended; });
  manager.load();
  // An empty batch ends within load itself; otherwise whoever waits for completed would wait for
  // good.
  EXPECT_EQ(ended, 1) << "nothing to load";

  for (int i = 0; i < 40; ++i) {
    const std::string name = std::to_string(i) + ".png";
    // Pictures 0, 10, 20 and 30 get no file, so the batch has failures among its successes. The
    // others are as wide as their number.
    if (i % 10) writePicture(name, i);
    add(name);
    add(name);
  }
  manager.load();
  EXPECT_FALSE(manager.model.hasFree());
  // 40 pictures of 100 percent each: adding a name twice counts once.
  EXPECT_EQ(manager.model.totalProgress(), 4000);
  ASSERT_TRUE(until([&] { return ended == 2; }));
  EXPECT_TRUE(manager.model.hasFree());
  EXPECT_FALSE(manager.getIMGLoader({"", "30"}));
  ASSERT_TRUE(manager.getIMGLoader({"", "31"}));
  EXPECT_EQ(manager.getIMGLoader({"", "31"})->getBitmap().width, 31);

  // Both are loaded a second time: 31 has to lose its old width and 30, which failed before, has
  // to appear.
  writePicture("31.png", 5);
  writePicture("30.png", 6);
  add("31.png");
  add("30.png");
  manager.load();
  ASSERT_TRUE(until([&] { return ended == 3; }));
  EXPECT_EQ(manager.getIMGLoader({"", "31"})->getBitmap().width, 5) << "a picture is loaded anew";
  EXPECT_TRUE(manager.getIMGLoader({"", "30"})) << "and after a failure";
}

TEST_F(LoadersTest, AnUpdateCopyComesBeforeTheFileItself) {
  writePicture("shi_1.png", 3);
  write(storage.path / "pro_res/shi_1.png", platform::encodePng(noise(5, 4)));
  IMGLoader loader(LibData("./pro_res/shi_1.png"));
  loader.load();
  ASSERT_TRUE(until([&] { return loader.isLoaded(); }));
  EXPECT_EQ(loader.getBitmap().width, 5);
}

TEST_F(LoadersTest, APackedPictureIsUnpackedAndADamagedOneIsNamed) {
  const std::string picture = platform::encodePng(noise(6, 4));
  // Only the first file is both packed and a picture. The second is a picture that was never
  // packed, the third unpacks to something that is no picture.
  write(installed.path / "pro_res/alert_bg.png", platform::pack(picture));
  write(installed.path / "pro_res/plain.png", picture);
  write(installed.path / "pro_res/text.png", platform::pack("no picture"));

  BinaryLoader good(LibData("./pro_res/alert_bg.png"));
  int completed = 0;
  good.completed.listen([&] { ++completed; });
  good.load();
  // A load under way, and later one that is finished, must not start again: completed is told once
  // for three calls.
  good.load();
  {
    // This loader is destroyed while its file is still being read, and the result must not reach
    // its listener.
    BinaryLoader gone(LibData("./pro_res/alert_bg.png"));
    gone.completed.listen([] { FAIL() << "its window is closed"; });
    gone.load();
  }
  settle();
  good.load();
  settle();
  EXPECT_EQ(completed, 1);
  EXPECT_EQ(good.getBitmap().width, 6);

  for (const char* file : {"./pro_res/plain.png", "./pro_res/text.png", "./pro_res/none.png"}) {
    log.clear();
    BinaryLoader bad{LibData(file)};
    bad.load();
    settle();
    EXPECT_FALSE(bad.isLoaded());
    // Each failure gives one line, and it starts with the path, whatever step went wrong.
    ASSERT_EQ(log.size(), 1u);
    EXPECT_TRUE(log[0].starts_with(file)) << log[0];
  }
}

TEST_F(LoadersTest, PicturesComeFromServersToo) {
  const std::string picture = platform::encodePng(noise(6, 4));
  tests::HttpServer server([&](const std::string& request) {
    const bool known = request.starts_with("GET /face.png");
    // The picture is sent along with the 404 as well, so only the status can make the load fail.
    return tests::Reply{.body = picture, .status = known ? 200 : 404};
  });
  std::string told;
  ResLoader loader;
  const auto load = [&](const std::string& path) {
    told.clear();
    loader.load(
        server.address(path),
        [&](const display::Texture& loaded) { told = std::to_string(int(loaded.width)); },
        [&] { told = "failed"; });
  };
  load("/other.png");
  EXPECT_TRUE(until([&] { return told == "failed"; }));
  load("/other.png");
  // Asked for right after another request on the same loader; the picture that has to arrive in
  // the end is this one, 6 wide.
  load("/face.png");
  EXPECT_TRUE(until([&] { return told == "6"; })) << told;
}

TEST_F(LoadersTest, ProgressIsToldByWholePercents) {
  LoadModel model;
  LoadData first, second;
  int told = 0;
  model.changed.listen([&] { ++told; });
  model.reset(2);
  model.add(first);
  model.add(second);
  first.reset();
  clock.advance(std::chrono::milliseconds{500});
  // A total of 0 is an unknown size: it must neither divide by zero nor count as progress.
  first.calcPercent(1, 0);
  first.calcPercent(512 * 1024, 1024 * 1024);
  // One byte more is still 50 percent, so the listener isn't told again.
  first.calcPercent(512 * 1024 + 1, 1024 * 1024);
  EXPECT_EQ(told, 1);
  EXPECT_EQ(first.bytesInfo(), "512KB/1024KB");
  // 512 KB in half a second make 1024 a second; the model's 512 is the mean of that and the 0 of
  // the second load.
  EXPECT_EQ(first.speedInfo(), 1024);
  EXPECT_EQ(model.speed(), 512);
  model.remove(first);
  second.calcPercent(1, 4);
  // A load that is removed counts as finished: 100 for the first and 25 for the second.
  EXPECT_EQ(model.progress(), 125);
}

}  // namespace
}  // namespace resources
