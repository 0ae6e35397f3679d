/*
 * Feeds touches, text and keys to an entry field on a test stage and checks its text, focus,
 * events and scrolling. Text and keys go through the static EntryField::take, which answers
 * whether a focused field used them, so a test has to focus a field before it types. Touches are
 * offered to take first and then handed to the stage, which moves the focus. Keyboard requests and
 * focus events share one log, so their order is checked too.
 */
#include "display/entry_field.h"

#include <ctime>
#include <limits>

#include "display/image.h"
#include "support/tree_fixture.h"

namespace display {
namespace {

using platform::Key;

struct EntryFieldTest : TreeFixture {
  // Without a typeface Chinese letters are 20 points wide, others 10.
  EntryField& field = stage.add<EntryField>(103, 40, TextStyle{.size = 20});
  // One letter for each event: k when the keyboard is asked for, x when it is sent away, + and -
  // when the field gains and loses the focus.
  std::string heard;

  EntryFieldTest() {
    toolkit.keyboard = [this](const std::optional<Rect>& place) { heard += place ? 'k' : 'x'; };
    field.gained.listen([this] { heard += '+'; });
    field.lost.listen([this] { heard += '-'; });
  }
  // Sends two events, so a listener that a tap reaches is called twice.
  void tap(double x, double y) {
    for (const auto phase : {TouchPhase::Began, TouchPhase::Ended}) {
      const platform::TouchInput touch{0, phase, x, y};
      EXPECT_FALSE(EntryField::take(touch));
      stage.touch(touch);
    }
  }
  void type(const char* text) { EXPECT_TRUE(EntryField::take(platform::TextInput{text})); }
  void press(std::initializer_list<Key> keys) {
    for (const Key key : keys) EXPECT_TRUE(EntryField::take(platform::KeyInput{key}));
  }
};

TEST_F(EntryFieldTest, ATouchGivesTheFocusAndDoneOrATouchElsewhereEndsIt) {
  EXPECT_FALSE(EntryField::take(platform::TextInput{"nobody listens"}));
  tap(5, 5);
  EXPECT_TRUE(field.focused());
  press({Key::Done});
  tap(5, 5);
  // Back isn't used up by the field, nor does it end the typing: the draft on the next line is
  // still taken.
  EXPECT_FALSE(EntryField::take(platform::KeyInput{Key::Back}));
  EXPECT_TRUE(EntryField::take(platform::ComposingInput{"guan", 4}));
  // A draft stays out of the text until the typing ends, here by the touch at 500.
  EXPECT_EQ(field.text(), "");
  tap(500, 5);
  EXPECT_EQ(field.text(), "guan");  // the draft stood there
  EXPECT_EQ(heard, "k+x-k+x-");

  auto& other = stage.add<EntryField>(100, 40);
  field.focus();
  other.focus();
  EXPECT_FALSE(field.focused());
  other.setVisible(false);
  EXPECT_FALSE(EntryField::take(platform::TextInput{"unseen"}));
  heard.clear();
  field.focus();
  field.removeFromParent();
  EXPECT_EQ(toolkit.focus, nullptr);
  // Leaving the tree sends the keyboard away but doesn't announce the loss, hence no - at the end.
  EXPECT_EQ(heard, "k+x");
}

TEST_F(EntryFieldTest, TheTouchThatEndsTheTypingReachesOnlyWhatActsMeanwhile) {
  struct Button final : Quad {
    using Quad::Quad;
    bool actsWhileTyping() const override { return true; }
  };
  std::string touched;
  auto& cover = stage.add<Quad>(50, 50);
  auto& button = stage.add<Button>(50, 50);
  cover.moveTo(200, 0);
  button.moveTo(300, 0);
  cover.touched.listen([&](const TouchEvent&) { touched += "cover "; });
  button.touched.listen([&](const TouchEvent&) { touched += "button "; });
  const auto typeAndTap = [&](double x) {
    field.focus();
    tap(x, 10);
    return std::exchange(touched, "") + (field.focused() ? "and types on" : "");
  };
  // The tap ends the typing and is swallowed with both its phases; the same tap afterwards gets
  // through.
  EXPECT_EQ(typeAndTap(210), "");
  tap(210, 10);
  EXPECT_EQ(std::exchange(touched, ""), "cover cover ");
  EXPECT_EQ(typeAndTap(310), "button button ");
  EXPECT_EQ(typeAndTap(10), "and types on");
  // Two thumbs are one touch, whether they come down in one turn or after each other.
  using enum TouchPhase;
  const platform::TouchInput thumbs[] = {
      {1, Began, 210, 10}, {2, Began, 211, 10}, {1, Ended, 210, 10}, {2, Ended, 211, 10}};
  field.focus();
  stage.touch(thumbs);
  field.focus();
  for (const platform::TouchInput& thumb : thumbs) stage.touch(thumb);
  EXPECT_EQ(touched, "");
  field.focus();
  stage.touch(thumbs[0]);
  clock.advance(std::chrono::seconds{1});  // a thumb that rests there holds nothing else back
  tap(210, 10);
  EXPECT_EQ(std::exchange(touched, ""), "cover cover ");

  const auto closing = field.lost.subscribe([&] { button.removeFromParent(); });
  // The listener removes the button while the focus is being lost, and the touch must not reach it
  // after that.
  EXPECT_EQ(typeAndTap(310), "");
}

TEST_F(EntryFieldTest, TypesErasesAndMovesByWholeCharacters) {
  field.setText("关a");
  field.focus();
  type("羽\xE2\x9D\xA4\xEF\xB8\x8F\n");  // a heart and what makes it red
  // From 关a羽❤, Backspace takes the heart with its invisible second code, two steps left lead
  // before the a, and Delete removes that. The line break was never taken in.
  press({Key::Backspace, Key::Left, Key::Left, Key::Delete});
  EXPECT_EQ(field.text(), "关羽");
  // Backspace at the start and Right at the end do nothing; only Delete changes the text, by
  // removing 关.
  press({Key::Home, Key::Backspace, Key::Delete, Key::End, Key::Right});
  type("b");
  EXPECT_EQ(field.text(), "羽b");
  // The first character spans 0 to 20, so 12 lies past its middle and puts the caret behind it,
  // while 8 puts it in front.
  tap(12, 20);  // nearer to the end of the first
  type("1");
  tap(8, 20);
  type("0");
  EXPECT_EQ(field.text(), "0羽1b");
}

TEST_F(EntryFieldTest, TakesOnlyWhatIsAllowedUpToItsLimit) {
  field.setText("帐号6-16位");
  field.focus();
  field.setAllowed("0-9A-Z_");
  field.setLimit(11);
  // The seven characters already there stay, though some aren't allowed. Of the new ones a, the
  // hyphen and 关 are refused, since the hyphen only marks ranges; 1, Z, _ and 9 fill the limit of
  // 11.
  type("a1-Z_关9");
  EXPECT_EQ(field.text(), "帐号6-16位1Z_9");
  field.setText("");
  field.setAllowed("");
  field.setLimit(4);
  type("三\U0001F600国志");  // the smiling face counts twice
  EXPECT_EQ(field.text(), "三\U0001F600国");
}

TEST_F(EntryFieldTest, TakesALongPasteInTimeThatGrowsOnlyWithIt) {
  // Of the processor's time, which other programs don't lengthen.
  const auto timeFor = [&](std::size_t letters) {
    const std::string pasted(letters, 'a');
    std::clock_t best = std::numeric_limits<std::clock_t>::max();
    for (int round = 0; round < 3; ++round) {
      field.setText("");
      field.focus();
      const std::clock_t start = std::clock();
      type(pasted.c_str());
      best = std::min(best, std::clock() - start);
    }
    return best;
  };
  // Work that grew with the square of the length would take about 10,000 times as long, so 300
  // leaves room for noise and still tells the two apart.
  EXPECT_LT(timeFor(50'000), 300 * timeFor(500));  // a hundred times the letters
}

TEST_F(EntryFieldTest, GivesItsWholeTextToTheClipboardButNoPassword) {
  std::string clipboard;
  toolkit.copy = [&](const std::string& text) { clipboard = text; };
  field.setText("一二");
  field.focus();
  press({Key::Left, Key::Copy});
  EXPECT_EQ(clipboard + field.text(), "一二一二");
  type("三");
  // Cut empties the field, and Copy on the empty field must leave the clipboard as it was.
  press({Key::Cut, Key::Copy});
  EXPECT_EQ(clipboard + field.text(), "一三二");
  field.setMasked(true);
  type("secret");
  press({Key::Copy, Key::Cut});
  EXPECT_EQ(clipboard + field.text(), "一三二secret");
}

TEST_F(EntryFieldTest, LongTextScrollsSoThatTheCaretStaysInView) {
  const auto& shown = *field.children()[0];
  field.focus();
  type("一二三四五");
  EXPECT_EQ(shown.x(), 0);
  type("六七");
  // Seven letters take 140 points in a field of 103. Moving by 37 would do, but the text moves by
  // whole letters, so by 40.
  EXPECT_EQ(shown.x(), -40);
  press({Key::Left, Key::Left});
  // The caret now stands at 100 - 40 = 60, still in view, so nothing scrolls.
  EXPECT_EQ(shown.x(), -40);
  press({Key::Home});
  EXPECT_EQ(shown.x(), 0);
  press({Key::End, Key::Backspace});
  EXPECT_EQ(shown.x(), -20);
  field.setMasked(true);
  EXPECT_EQ(static_cast<const Text&>(shown).text(), "••••••");
  EXPECT_EQ(field.text(), "一二三四五六");
  field.unfocus();
  EXPECT_EQ(shown.x(), 0);
}

}  // namespace
}  // namespace display
