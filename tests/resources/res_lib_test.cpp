/*
 * Writes atlases into temporary folders, lets the library load them at start-up or for one screen,
 * and asks for pictures by atlas and name. Loading runs in steps, so the tests wait with until or
 * settle and count callbacks to catch any that come twice or too early. Handles returned by the
 * library decide whether a callback may still come, which is why they are held in named variables
 * or dropped on purpose. Most atlases and pictures are given different widths, which show where a
 * result came from.
 */
#include "core/events.h"
#include "support/resources_fixture.h"

namespace resources {
namespace {

struct ResLibTest : ResourcesFixture {
  // Each pack takes its key as folder name and description file alike, so it matches what
  // writeAtlas puts on the disk under that key.
  std::vector<Pack> packs(std::initializer_list<const char*> keys) {
    std::vector<Pack> list;
    for (const std::string key : keys) list.push_back({key, key, key + ".xml", "", "atf"});
    return list;
  }
  void start(std::vector<Pack> list) {
    library.init(
        std::move(list),
        [this](int loaded, int total) {
          // The numbers are strung together, so a comparison also catches steps that are repeated
          // or out of order.
          progress += std::to_string(loaded) + "/" + std::to_string(total) + " ";
        },
        [this] { ++started; });
  }
  // An unknown picture gives an empty texture, whose width of 0 stands for "not found" in the
  // tables below.
  double width(std::string_view atlas, std::string_view name) {
    return library.getTexture(atlas, name).width;
  }

  std::string progress;
  int started = 0;
};

TEST_F(ResLibTest, StartUpPassesOverWhatIsMissingAndNamesItOnce) {
  writeAtlas("cn_newui", {"a"});
  writeAtlas("item", {"b"});
  writeAtlas("kuangdong", {"c"});
  writePicture("qvMainBg.jpg", 7);
  writeAtlas("damaged", {"d"});
  write(installed.path / "pro_res/damaged_etc.atf", "no texture");
  // A mix of packs that load, packs without files, a damaged one, some that wait for their screen
  // and a kind of file that isn't loaded at all.
  auto list = packs({"cn_hdui", "cn_newui", "kuangdong", "damaged", "item", "stageicon"});
  list.push_back({"", "shi_1", "", "", "png"});
  list.push_back({"", "qvMainBg", "", "", "jpg"});
  list.push_back({"", "notes", "", "", "txt"});
  start(list);
  ASSERT_TRUE(until([&] { return started > 0; }));

  // A number is told before each pack that is tried, and it is the pack's place in the list.
  // Places 2, 5 and 8 (kuangdong, stageicon and notes) are passed over without being told, yet
  // they count in the 9.
  EXPECT_EQ(progress, "0/9 1/9 3/9 4/9 6/9 7/9 ");
  EXPECT_TRUE(library.getTexture("cn_newui", "a"));
  EXPECT_TRUE(library.getTexture("item", "b"));
  EXPECT_FALSE(library.getTexture("kuangdong", "c")) << "loaded with its screen only";
  const IMGLoader* picture = RESManager::getInstance().getIMGLoader({"", "qvMainBg"});
  ASSERT_TRUE(picture);
  EXPECT_EQ(picture->getBitmap().width, 7);
  EXPECT_FALSE(RESManager::getInstance().getIMGLoader({"", "shi_1"}));
  // The damaged file gets a line with its reason at once; the second line gathers everything that
  // failed, so absent files don't fill the log one by one.
  ASSERT_EQ(log.size(), 2u);
  EXPECT_NE(log[0].find("damaged_etc.atf: "), std::string::npos) << log[0];
  for (const char* pack : {"cn_hdui", "damaged", "shi_1"})
    EXPECT_NE(log[1].find(pack), std::string::npos) << log[1];

  start(packs({"cn_newui"}));
  // There is no waiting here: a second start calls back within init, without reading the packs
  // again.
  EXPECT_EQ(started, 2) << "the packs are loaded once in a run";
}

TEST_F(ResLibTest, APauseReadsThePackUnderWayAgain) {
  writeAtlas("item", {"a"});
  writeAtlas("effect", {"b"});
  start(packs({"item", "effect"}));
  // Set while the first pack is already being read: its result has to be dropped, since the
  // texture is still absent after the reading has settled.
  state.loading_stop = true;
  settle();
  settle();
  EXPECT_FALSE(library.getTexture("item", "a"));

  state.loading_stop = false;
  library.loadGameRes();
  // The second call must not start a second run beside the first. The progress shows this: one 0/2
  // from before the pause, one for reading the pack again, then 1/2.
  library.loadGameRes();
  ASSERT_TRUE(until([&] { return started > 0; }));
  EXPECT_EQ(progress, "0/2 0/2 1/2 ");
  EXPECT_TRUE(library.getTexture("item", "a"));
  EXPECT_TRUE(library.getTexture("effect", "b"));
}

TEST_F(ResLibTest, APictureIsFoundInTheAtlasesThatItsKeyStandsFor) {
  int width = 0;
  std::vector<Pack> list;
  const auto add = [&](const char* key, std::vector<std::string> names) {
    // Each atlas gets the next width, from 1 to 8, so the width of a found picture names its
    // atlas.
    writeAtlas(key, names, ++width);
    list.push_back(packs({key})[0]);
  };
  add("cn_newui", {"general", "everywhere"});
  add("cn_newui1", {"both", "walk_2", "walk_1"});
  add("cn_newui2", {"everywhere"});
  add("cn_hdui", {"both"});
  add("char_head2", {"head"});
  add("item", {"sword"});
  add("item1", {"bow", "skill7"});
  add("skillicon", {"7", "axe"});
  start(list);
  ASSERT_TRUE(until([&] { return started > 0; }));
  // Stands in for the game's own choice of icons: place 2 has "axe", the other places are empty.
  library.tacticIcon = [](int place) { return place == 2 ? "axe" : ""; };

  // The named atlas comes first, then its relatives: "everywhere" in cn_newui2 gives 3, while
  // "general", which it lacks, falls back to 1. cn_hdui has no such fallback. A skill is sought in
  // skillicon before item1, so "skill7" gives 8 and not 7, and "skill10" gets there through the
  // tactic's "axe".
  const struct {
    const char *atlas, *name;
    int width;
  } cases[] = {
      {"cn_newui", "general", 1},    {"cn_newui", "both", 2},   {"cn_newui2", "everywhere", 3},
      {"cn_newui2", "general", 1},   {"cn_hdui", "general", 0}, {"char_head", "head", 5},
      {"item", "sword", 6},          {"item", "bow", 7},        {"item", "skill10", 8},
      {"item", "skill7", 8},         {"item", "skill5", 0},     {"item", "none", 0},
      {"never registered", "bow", 0}};
  for (const auto& [atlas, name, expected] : cases)
    EXPECT_EQ(this->width(atlas, name), expected) << atlas << " " << name;
  EXPECT_EQ(library.getTextures("cn_newui1", "walk_").size(), 2u);
  EXPECT_TRUE(library.getTextures("cn_newui", "walk_").empty()) << "only the named atlas";
}

TEST_F(ResLibTest, ThePackOfAScreenComesAndGoesWithIt) {
  writeAtlas("jutuan", {"banner"});
  int opened = 0;
  const auto open = [&] {
    return library.UptextTrue(
        "jutuan", [&] { ++opened; }, [] { FAIL(); });
  };
  // Two screens wait for the same pack and both must be called, once each. The third handle is
  // dropped at once, and its callback must never come.
  const auto first = open();
  const auto second = open();
  { const auto closedMeanwhile = open(); }
  EXPECT_EQ(opened, 0);
  ASSERT_TRUE(until([&] { return opened == 2; }));
  settle();
  settle();
  EXPECT_EQ(opened, 2);
  EXPECT_TRUE(library.getTexture("cn_newui2", "banner"));

  // With the art loaded the callback runs inside the call, so the returned handle has nothing left
  // to wait for.
  EXPECT_FALSE(open().active());
  EXPECT_EQ(opened, 3) << "at once when the art is there";
  // Taken before the pack is disposed of: the texture shares ownership of its sheet, so the pixels
  // outlive the library's own hold on them.
  const display::Texture drawn = library.getTexture("cn_newui", "banner");
  library.DisposetextTrue("jutuan");
  library.DisposetextTrue("jutuan");
  EXPECT_FALSE(library.getTexture("cn_newui2", "banner"));
  EXPECT_EQ(drawn.sheet->pixels().width, 4) << "whoever draws a picture keeps it";
}

TEST_F(ResLibTest, AnUnreadablePackReleasesItsOpenerAndTellsThePlayer) {
  writeAtlas("choisejs", {"a"});
  // The description stays and only the texture goes, so this pack fails at its second file, while
  // jutuan, never written, fails at its first. The alert has to name the right one of the two.
  std::filesystem::remove(installed.path / "pro_res/choisejs_etc.atf");
  std::string told;
  const auto busy = bus.addEventListener(core::HIDE_BUSY, [&] { told += "free "; });
  const auto alert = bus.addEventListener(core::OPEN_WINDOW, [&](const core::WindowRequest& open) {
    const auto& data = std::any_cast<const core::Alert&>(open.data);
    told += open.windowName + " " + data.title + " " + data.text() + " ";
  });
  for (const auto& [key, file] : {std::pair{"jutuan", "./pro_res/jutuan.xml"},
                                  std::pair{"choisejs", "./pro_res/choisejs_etc.atf"}}) {
    told.clear();
    bool failed = false;
    const auto opening = library.UptextTrue(
        key, [] { FAIL() << "there is nothing to draw"; }, [&] { failed = true; });
    ASSERT_TRUE(until([&] { return failed; }));
    // The busy sign has to go before the alert opens; the order of the words shows it.
    EXPECT_EQ(told, std::string("free alert 2222 ") + file + " ");
  }

  bool gone = false;
  // This way of loading has a single callback, which comes even though neither file exists, so the
  // login can't hang on its art.
  const auto login =
      library.loadRes("cn_preloadui", "./pro_res/x", "./pro_res/x.xml", [&] { gone = true; });
  EXPECT_TRUE(until([&] { return gone; })) << "the login comes up without art";
}

TEST_F(ResLibTest, UpdateCopiesStandInForInstalledFilesWhenTheyAreSwitchedOn) {
  writeAtlas("item", {"a"}, 1);
  writeAtlas("item", {"a"}, 2, storage.path);
  writeAtlas("effect", {"a"}, 1);
  writeAtlas("effect", {"a"}, 2, storage.path);
  // Three cases are set up: item has a whole update, effect has one without its description, and
  // jutuan exists in the storage alone.
  std::filesystem::remove(storage.path / "pro_res/effect.xml");
  writeAtlas("jutuan", {"a"}, 2, storage.path);
  const auto loadPack = [&] {
    int ready = 0;
    const auto handle = library.UptextTrue(
        "jutuan", [&] { ++ready; }, [] { FAIL(); });
    return until([&] { return ready > 0; });
  };
  EXPECT_TRUE(loadPack()) << "what isn't installed is looked for in the storage";
  EXPECT_EQ(library.getCurResPath("item.xml"), "./pro_res/item.xml");

  game.is_regeng_res = true;
  // A path is settled when it is first asked for and isn't changed by the switch. The texture of
  // the same pack, first asked for after the switch, leads to the update.
  EXPECT_EQ(library.getCurResPath("item.xml"), "./pro_res/item.xml") << "the first answer holds";
  EXPECT_EQ(library.getCurResPath("item_etc.atf"), "file:./pro_res/item_etc.atf");
  start(packs({"item", "effect"}));
  ASSERT_TRUE(until([&] { return started > 0; }));
  EXPECT_EQ(width("item", "a"), 2);
  // Description and texture must come from the same place, or the regions wouldn't fit the sheet;
  // with one of them absent from the update, both are taken from the installed files.
  EXPECT_EQ(width("effect", "a"), 1) << "half an update is none";
}

TEST_F(ResLibTest, ASinglePictureIsReadOnce) {
  write(installed.path / "pro_res/newui/item_405.png", platform::encodePng(noise(3, 3)));
  write(storage.path / "pro_res/item_7.png", platform::encodePng(noise(5, 5)));
  double shown = 0;
  const auto show = [&](const display::Texture& picture) { shown += picture.width; };
  const auto wanted = library.getTextureDynamicUI("item_405", show);
  const auto update = library.getTextureDynamicUI("item_7", show);
  const auto missing = library.getTextureDynamicUI("none", show);
  { const auto closed = library.getTextureDynamicUI("item_405", show); }
  settle();
  EXPECT_EQ(shown, 8);
  ASSERT_EQ(log.size(), 1u);
  EXPECT_NE(log[0].find("./pro_res/newui/none.png"), std::string::npos) << log[0];

  // With the files gone only the copy in memory can answer, and it does so within the call: 8 + 3
  // = 11.
  std::filesystem::remove_all(installed.path / "pro_res");
  EXPECT_FALSE(library.getTextureDynamicUI("item_405", show).active());
  EXPECT_EQ(shown, 11);
  EXPECT_TRUE(library.ishaveTexture("item_405"));
}

TEST_F(ResLibTest, ManySinglePicturesThatNobodyShowsAreForgotten) {
  // Fully transparent pixels make a small file that still takes 16 MB once unpacked, so six of
  // them weigh 96 MB in memory.
  const std::string file =
      platform::encodePng({2048, 2048, std::vector<std::uint8_t>(2048 * 2048 * 4)});
  display::Texture kept;
  for (const std::string name : {"a", "b", "c", "d", "e", "f"}) {
    write(installed.path / "pro_res/newui" / (name + ".png"), file);
    const auto loading = library.getTextureDynamicUI(name, [&](const display::Texture& picture) {
      // Only the first picture is held on to. It has to survive although it is the oldest, while
      // "b", the next oldest, which nobody holds, makes room.
      if (!kept) kept = picture;
    });
    settle();
  }
  EXPECT_TRUE(library.ishaveTexture("a")) << "it is still shown";
  EXPECT_FALSE(library.ishaveTexture("b"));
  EXPECT_TRUE(library.ishaveTexture("f"));
}

}  // namespace
}  // namespace resources
