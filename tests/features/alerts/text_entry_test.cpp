/*
 * Tests the popup for typing a text: where its field lies, what it accepts, and how it ends. The
 * fixture stands in for the keyboard by noting the place it is given, and for the player by
 * feeding text and keys to the field that has the focus. Below the popup lies an opener that
 * counts the taps reaching it. What the popup returns is gathered in brackets, so an empty text
 * differs from no answer.
 */
#include "support/layers_fixture.h"
#include "ui/chat_window.h"

namespace {

using namespace std::chrono_literals;
using display::EntryField;
using display::Rect;
using ui::QVChatWindow;

struct TextEntryTest : LayersFixture {
  std::string got;
  int tapsBelow = 0;
  std::optional<Rect> keyboard;
  ui::Component* opener = nullptr;

  TextEntryTest() {
    // An empty place means that the keyboard has gone.
    toolkit.keyboard = [this](const auto& place) { keyboard = place; };
    enter();
    opener = &dialogs().add<ui::Component>();
    opener->onTap(opener->add<display::Quad>(1080, 1920), [this] { ++tapsBelow; });
  }
  // Leaving happens here, before the members are destroyed, because the callbacks still write to
  // them.
  ~TextEntryTest() override { leave(); }

  QVChatWindow& open(const ui::TextEntry& entry) {
    return QVChatWindow::open(*opener, entry,
                              [this](const auto& text) { got += "[" + text + "]"; });
  }
  static void type(std::string text) { EntryField::take(platform::TextInput{std::move(text)}); }
  static void done() { EntryField::take(platform::KeyInput{platform::Key::Done}); }
};

TEST_F(TextEntryTest, TheFieldLiesOnItsPixelsOnEveryScreen) {
  const struct {
    int width, height;
    double scale;
    Rect area, field;
  } SCREENS[] = {
      {1080, 1920, 1, {0, 0, 1080, 1920}, {18, 67, 1052, 170}},
      {720, 1280, 2.0 / 3, {0, 0, 720, 1280}, {19, 44, 701.333, 113.333}},
      {1080, 2400, 1, {0, 240, 1080, 1920}, {18, 307, 1052, 170}},
      {1536, 2048, 16.0 / 15, {192, 0, 1152, 2048}, {209, 71, 1122.133, 181.333}},
  };
  for (const auto& [width, height, scale, area, field] : SCREENS) {
    setScreen(width, height);
    game.offsetScale = scale;
    game.screenWidth = static_cast<int>(area.width);
    game.screenHeight = static_cast<int>(area.height);
    enter();
    stage.children()[0]->moveTo(area.x, area.y);
    core::openWindow("qvchatwin");
    EXPECT_TRUE(near(placeOf(*toolkit.focus), field)) << width << " by " << height;
    EXPECT_TRUE(near(keyboard.value_or(Rect{}), field));
    EXPECT_TRUE(near(placeOf(*dialog("qvchatwin")->ui("cover")), area));
    const auto* letters = static_cast<display::Text*>(toolkit.focus->children()[0]);
    // The letters follow the width of the screen, not of the area: 45 * 1536 / 1080 = 64 pixels,
    // though the area there is 1152 wide.
    EXPECT_NEAR(letters->style().size * scale, 45.0 * width / 1080, 0.01);
  }
}

TEST_F(TextEntryTest, ItTakesWhatItsDataAllows) {
  const struct {
    ui::TextEntry entry;
    const char* got;
  } CASES[] = {{{}, "[ a1关2345678901234567]"},
               {{.maxnum = 5, .type = "createplayer", .initstr = "云"}, "[云 a1关]"},
               {{.maxnum = 3, .type = "qq"}, "[123]"},
               {{.maxnum = 3, .type = "jiahaoyou"}, "[123]"},
               {{.maxnum = 3, .type = "juntuanruhui"}, "[123]"}};
  for (const auto& [entry, wanted] : CASES) {
    QVChatWindow& popup = open(entry);
    EXPECT_FALSE(popup.ui("queding_btn")->visible());
    type(" a1关23456789012345678901");
    done();
    EXPECT_EQ(std::exchange(got, ""), wanted);
    EXPECT_TRUE(popup.disposed() && !keyboard);
  }
}

TEST_F(TextEntryTest, ATouchElsewhereEndsItAndDoesNothingElse) {
  open({.initstr = "甲"});
  // The field reaches from 67 down to 237, so this touch is inside it and ends nothing.
  tap(500, 150);
  EXPECT_EQ(got, "") << "in the field";
  tap(500, 900);
  EXPECT_EQ(got, "[甲]");
  // The touch that ends the entry is used up by it. Only the next one reaches what lies below.
  EXPECT_EQ(tapsBelow, 0);
  tap(500, 900);
  EXPECT_EQ(tapsBelow, 1);
}

TEST_F(TextEntryTest, InBattleItWaitsForItsButtons) {
  const auto heard = bus.addEventListener(ui::CHAT_MSG_ENTER, [&] { got += "sent"; });
  QVChatWindow& confirmed = open({.type = "war"});
  type("进攻");
  done();
  tap(500, 900);
  EXPECT_EQ(got, "");
  // The confirm button first gives the text to the callback and then sends the event, in this
  // order.
  tap(960, 280);
  EXPECT_EQ(std::exchange(got, ""), "[进攻]sent");
  EXPECT_TRUE(confirmed.disposed());

  QVChatWindow& cancelled = open({.type = "war", .initstr = "撤退"});
  tap(730, 280);
  // Cancelling answers with an empty text, not with the one it began with, and sends no event.
  EXPECT_EQ(got, "[]");
  EXPECT_TRUE(!cancelled.visible() && !keyboard);
}

TEST_F(TextEntryTest, ItEndsWithItsOpenerAndSurvivesItsCallback) {
  open({}).callbackfn = [](const auto&) { throw std::runtime_error("no record"); };
  done();
  pass(10ms);
  // Only the opener's own quad is left, so the popup has gone although its callback threw.
  EXPECT_TRUE(opener->children().size() == 1 && logged() != "");

  open({}).callbackfn = [&](const auto&) { open({.initstr = "再问"}); };
  done();
  // The keyboard belongs to the second entry, opened from within the first one's callback; the end
  // of the first must not take it away.
  ASSERT_TRUE(keyboard);
  opener->dispose();
  done();
  EXPECT_TRUE(got.empty() && !keyboard && !toolkit.focus);
}

TEST_F(TextEntryTest, ByItsNameItIsFreshAfterEachEntry) {
  for (const char* event : {R"({"title": "暗号", "maxnum": "2", "initstr": 7})",
                            R"({"data": {"title": "暗号", "maxnum": 2, "initstr": "7"}})"}) {
    // This leaves the battle type behind. If it carried over to the next opening, the Done key
    // would not close the window.
    core::openWindow("qvchatwin", ui::TextEntry{.type = "war"});
    core::openWindow("qvchatwin", platform::Json::parse(event));
    type("89");
    // The limit and the first text are taken as numbers or as texts, at the top or inside data. 7
    // is there already, so of 89 only the 8 fits into 2 characters.
    EXPECT_EQ(toolkit.focus->text(), "78");
    EXPECT_EQ(dialog("qvchatwin")->ui<display::Text>("shuru_static_text")->text(), "暗号");
    done();
    EXPECT_FALSE(dialog("qvchatwin"));
  }
}

}  // namespace
