/*
 * Tests what dialogs share: the titled frame with its close buttons, the unfolding card, the
 * scrolled rules, and the questions asked before a command is sent. A sample dialog with a paper
 * and a card stands on the stage. The fixture listens on the bus for toasts and for questions; a
 * test takes the caught alert and calls its functions as the buttons would.
 */
#include "support/recording_painter.h"
#include "support/written_window.h"
#include "ui/blocks/confirm.h"
#include "ui/blocks/rules_text.h"
#include "ui/blocks/titled_dialog.h"
#include "ui/blocks/unfolding.h"

namespace ui {
namespace {

// Its `more` goes into the frame after the other elements, and `fold` is handed on to the
// unfolding card.
struct Sample : Written<TitledDialog> {
  explicit Sample(const std::string& more = "", std::optional<double> fold = {})
      : Written("qv_ac_140"), unfolding(*this, "card", fold) {
    isDialog = true;
    build(R"(<cover id="cover" display="stretch"/>
             <panel id="rootWin" width="800" height="600" scalegrid="true" background="AframeBoxEx">
               <panel id="paper" y="100" width="400" height="300" scalegrid="true" background="AframeBox10"/>
               <panel id="popup" x="400" y="100">
                 <cover id="card" width="300" height="400"/> <textarea id="words" size="30"/>
               </panel>)" +
          more + "</panel>");
  }
  RulesText rules{*this, "paper"};
  Unfolding unfolding;
};

struct DialogsTest : ScreenFixture {
  std::string toasts;
  std::optional<core::Alert> alert;
  const platform::Subscription toasting = bus.addEventListener(
      core::TOP_TIP_ALERT, [this](const core::Toast& toast) { toasts += toast.info_msg; });
  // Keeps a copy of the latest question, so a test can press its buttons after the asking window
  // has gone. A request with anything but an Alert in it throws here.
  const platform::Subscription asking = bus.addEventListener(
      core::OPEN_WINDOW,
      [this](const auto& request) { alert = std::any_cast<core::Alert>(request.data); });
};

TEST_F(DialogsTest, TheFrameStaysInTheMiddleAndEitherCloseButtonCloses) {
  for (const char* own : {"", R"(<image id="close_btn" y="450" background="close_btn"/>)"}) {
    auto& dialog = stage.add<Sample>(own);
    // Centred on a stage of 1080 by 1920: (1080 - 800) / 2 and (1920 - 600) / 2.
    EXPECT_EQ(dialog.ui("rootWin")->x(), 140);
    EXPECT_EQ(dialog.ui("rootWin")->y(), 660);
    tap(540, 640);
    EXPECT_FALSE(dialog.disposed()) << "the banner belongs to it";
    tap(*dialog.ui("close_btn"));
    EXPECT_TRUE(dialog.disposed());
  }
}

TEST_F(DialogsTest, ACardUnfoldsFromItsMiddleBeforeItsWordsAndATapClosesIt) {
  auto& dialog = stage.add<Sample>();
  dialog.unfolding.start();
  pass(400ms);
  // A second start begins anew: 250 ms later the card is half open, 200 high about its middle at
  // 200, though 650 ms have passed since the first.
  dialog.unfolding.start();
  pass(250ms);
  EXPECT_TRUE(near(dialog.ui("card")->bounds(), {0, 100, 300, 200}));
  EXPECT_EQ(dialog.ui("words")->alpha(), 0);
  pass(250ms);
  EXPECT_TRUE(near(dialog.ui("card")->bounds(), {0, 0, 300, 400}));
  EXPECT_EQ(dialog.ui("words")->alpha(), 1);

  dialog.unfolding.start();
  pass(100ms);
  tap(*dialog.ui("card"));
  EXPECT_TRUE(dialog.disposed());
  EXPECT_FALSE(toolkit.motion.moving());

  auto& foldedHigher = stage.add<Sample>("", 50);
  foldedHigher.unfolding.start();
  pass(250ms);
  // With the fold at 50 the upper edge has gone half the way from 50 to 0, and the lower one from
  // 50 to 400, to 225.
  EXPECT_TRUE(near(foldedHigher.ui("card")->bounds(), {0, 25, 300, 200}));
}

TEST_F(DialogsTest, RulesStandClearOfEachOtherAndScrollToTheirLastLine) {
  auto& dialog = stage.add<Sample>();
  dialog.rules.show({{"cailiao"}});
  // Replaces the paragraph shown before; otherwise there would be four below.
  dialog.rules.show({heading("qv_ac_140"), {"text_sel_char_1"}, {"text_sel_char_2", 60}});
  auto& view = dynamic_cast<display::Scroller&>(*dialog.ui<BrelPanel>("paper")->children().back());
  ASSERT_EQ(view.content().children().size(), 3);
  double bottom = 0;
  for (const auto* child : view.content().children()) {
    const display::Rect letters = dynamic_cast<const display::Text&>(*child).textBounds();
    EXPECT_GT(child->y() + letters.y, bottom);
    bottom = child->y() + letters.y + letters.height;
  }
  EXPECT_GE(view.limit().y + view.height(), bottom);
}

TEST_F(DialogsTest, LongRulesShowWholeLinesWhereTheyBeginAndWhereTheyEnd) {
  auto& dialog = stage.add<Sample>();
  for (const double size : {30, 37, 41, 52}) {
    const Paragraph four = written("一<br>二<br>三<br>四", size);
    dialog.rules.show({four, four});
    display::Scroller& view = dialog.rules.view();
    // The upper edge of the view when scrolled to the end; together with view.height(), the lower
    // edge at the start, these are the two places where a line could be cut.
    const double last = view.limit().y;
    EXPECT_GT(last, 0);
    for (const display::DisplayObject* child : view.content().children())
      for (const double end : dynamic_cast<const display::Text&>(*child).lineEnds())
        for (const double edge : {view.height(), last})
          EXPECT_FALSE(edge > child->y() + end - size && edge < child->y() + end)
              << edge << " cuts a line of " << size;
  }
}

TEST_F(DialogsTest, RulesScrollOnlyIfTheirLastLineDoesNotFit) {
  auto& dialog = stage.add<Sample>();
  auto& paper = *dialog.ui<BrelPanel>("paper");
  display::Scroller& view = dialog.rules.view();
  for (const char* words : {"一<br>二<br>三<br>四", "一<br>二<br>三<br>四<br><br>"}) {
    const std::vector<Paragraph> rules{{"text_sel_char_1"}, written(words)};
    // Room enough to measure where the fourth line ends; the empty lines after it in the second
    // text don't count.
    paper.lengthen(1000);
    dialog.rules.show(rules);
    const auto& last = dynamic_cast<const display::Text&>(*view.content().children().back());
    const double end = last.y() + last.lineEnds()[3];
    // Makes the paper just high enough for that line, with the same margin above and below the
    // view.
    paper.lengthen(end + 2 * view.y() - paper.area().height);
    dialog.rules.show(rules);
    EXPECT_EQ(view.limit().y, 0) << words;
    paper.lengthen(-30);
    dialog.rules.show(rules);
    EXPECT_GT(view.limit().y, 0) << words;
  }
}

TEST_F(DialogsTest, RulesThatGoOnShowItByAFadingLineAtTheFootOfAnyPaper) {
  auto& dialog = stage.add<Sample>();
  auto& paper = *dialog.ui<BrelPanel>("paper");
  const std::string section = "【军令】<br>一<br>二<br>三<br><br>";
  std::string rules;
  for (int i = 0; i < 10; ++i) rules += section;
  paper.lengthen(500);
  // Thirty heights, 10 apart, move the foot through different places in a section.
  for (int step = 0; step < 30; ++step) {
    paper.lengthen(10);
    dialog.rules.show({written(rules)});
    const double foot = placeOf(paper).bottom();
    // Stays 0 when nothing fades, and the distance to the foot is then far too great.
    double lowest = 0;
    RecordingPainter painter;
    for (const auto& piece : painter.record(stage))
      if (piece.look.alpha < 0.5) lowest = std::max(lowest, piece.place.bottom());
    EXPECT_LT(foot - lowest, 75) << paper.area().height;
  }
}

TEST_F(DialogsTest, JustAsMuchIsEnoughAndOnlyTheFirstLackIsTold) {
  me.info.money = 10;
  me.info.coin = 20;
  me.info.sw = 30;
  me.info.rongyu = 40;
  me.info.pespect = 50;
  me.packlib_new.addItemOld(21107, 5);
  EXPECT_TRUE(met({gold(10), silver(20), prestige(30), honour(40), respect(50), items(21107, 5)}));
  const std::pair<Need, const char*> cases[] = {
      {gold(11), "金币不足"},   {silver(21), "银币不足"},  {prestige(31), "声望不足"},
      {honour(41), "荣誉不足"}, {respect(51), "威望不足"}, {items(21107, 6), "陨铁不足"}};
  for (const auto& [lacking, told] : cases) {
    // The last need fails too, but it comes after the lacking one and mustn't be told.
    EXPECT_FALSE(met({gold(1), lacking, need(false, "cailiao")}));
    EXPECT_EQ(std::exchange(toasts, ""), told);
  }
}

TEST_F(DialogsTest, NothingIsSentUnlessNeedsAreMetAndTheAskerHearsOk) {
  auto& dialog = stage.add<Sample>();
  int commands = 0;
  confirm(dialog, {.needs = {gold(1)}, .text = "?", .send = [&] { ++commands; }});
  EXPECT_FALSE(alert);
  confirm(dialog, {.text = "?", .send = [&] { ++commands; }});
  ASSERT_TRUE(alert && alert->cancel == true && commands == 0);
  alert->fun();
  EXPECT_EQ(commands, 1);

  // From here on an OK comes too late: the asker is closed, and then emptied from the bin, so the
  // count stays at 1.
  dialog.hide();
  alert->fun();
  toolkit.emptyBin();
  alert->fun();
  EXPECT_EQ(commands, 1);
}

TEST_F(DialogsTest, NeedsAfterOkAreThoseOfThatMomentAndCancelHasItsOwnAction) {
  auto& dialog = stage.add<Sample>();
  std::string done;
  me.info.money = 10;
  confirm(dialog, {.text = "?",
                   .cancelKey = "cailiao",
                   .needsAfterOk = [] { return std::vector{gold(10)}; },
                   .send = [&] { done += "ok "; },
                   .cancel = [&] { done += "cancel "; }});
  EXPECT_EQ(alert->canceltext, "材料");
  // Enough when the question was asked, one short when OK is pressed: the needs are worked out at
  // the press.
  me.info.money = 9;
  alert->fun();
  EXPECT_EQ(toasts, "金币不足");
  alert->cancelfun();
  me.info.money = 10;
  alert->fun();
  dialog.hide();
  alert->cancelfun();
  EXPECT_EQ(done, "cancel ok ");
}

TEST_F(DialogsTest, AQuestionWithoutAnAskerOutlivesTheWindowThatAskedIt) {
  auto& dialog = stage.add<Sample>();
  int commands = 0;
  // No dialog is passed, so the question isn't bound to the one whose tap asks it.
  dialog.onTap("paper", [&] { confirm({.text = "?", .send = [&] { ++commands; }}); });
  tap(*dialog.ui("paper"));
  dialog.hide();
  toolkit.emptyBin();
  ASSERT_TRUE(alert);
  alert->fun();
  EXPECT_EQ(commands, 1);
}

TEST_F(DialogsTest, WordsAreWrittenPlainAndAClosedWindowTakesThemSilently) {
  auto& dialog = stage.add<Sample>();
  // Tags in the words are shown as they stand and not read as markup.
  dialog.write("words", "<b>1</b>");
  EXPECT_EQ(dialog.says("words"), "<b>1</b>");
  dialog.hide();
  dialog.write("words", "2");
  EXPECT_EQ(logged(), "");
}

}  // namespace
}  // namespace ui
