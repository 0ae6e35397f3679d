/*
 * Builds whole windows from short XML layouts and checks how they are read, placed, closed and
 * ended. Built hands the elements to the window base under test and runs an optional step once the
 * UI is complete, which is where a real window would do its own setup. The layout tests compare
 * bounds on several screen sizes. The later ones tap, hide and dispose of windows and write what
 * happens into a string, so that both the order and the absence of events are checked.
 */
#include "support/written_window.h"

namespace ui {
namespace {

using display::Rect;

// A window of that base from these elements.
template <class Base>
struct Built final : Written<Base> {
  explicit Built(const std::string& elements, std::function<void(Built&)> init = {})
      : init_(std::move(init)) {
    // Called from the body because building leads to onInitUIComplete(), which reads init_; by now
    // init_ has been set.
    this->build(elements);
  }
  void onInitUIComplete() override {
    if (init_) init_(*this);
  }
  std::function<void(Built&)> init_;
};
using New = Built<GameNewWindow>;

// No space separates color from display, so this constant also needs a parser that tolerates it.
const std::string COVER = "<cover id='cover' color='0x0'display='stretch' alpha='0'/>";
const std::string FRAME = " scalegrid='true' background='AframeBoxEx' ";
// Built from the two strings above, which must stay defined before it: within a file such objects
// are initialised in order.
const std::string DIALOG = COVER + "<panel id='rootWin' width='960' height='1200'" + FRAME + "/>";

using WindowTest = ScreenFixture;

TEST_F(WindowTest, ALayoutIsReadLeniently) {
  New window(COVER + R"(<!-- words -->
    <textarea id="twice" text="first"/>
    <textarea id="twice" text="五个字𠀀" size="30" color="0xff3b0e " x=" 89.75" y="610."/>
    <textarea id="empty" size="30" color="0x0x703b22" x="here"/>
    <textarea id="above" parant="dynamic"><textarea id="inside"/></textarea>
    <label id="label"><panel id="in_label"/></label>
    <textfield id="field"/><textinput id="input"><panel id="in_input"/></textinput>
    <button id="low" upicon="AframeBox03" height="80" fontsize="16" fontcolor="0X693b12">
      <image id="on_button" background="iconUIMoney" x="5" width="32"/>
    </button>
    <button id="high" upicon="AbuttonCommonBlue" height="90" fontsize="16" fontcolor="0x663300"/>
    <button id="large" upicon="AbuttonCommonRed" height="110" fontsize="50"/>
    <panel id="plain" scalegrid="True" background="AframeBox13" width="256" height="128"/>)");

  const auto twice = window.ui<BrelNewText>("twice");
  // The box is the given size times the UTF-16 units: the last character takes two, so 5 x 30 =
  // 150. The letters themselves are drawn at 28.
  EXPECT_EQ(twice->bounds(), (Rect{89.75, 610, 150, 30}));
  EXPECT_EQ(twice->style().size, 28);
  EXPECT_EQ(twice->style().colour, 0xFF3B0Eu);
  // Index 0 is the cover and 1 the first "twice". The id leads to the later element, but both stay
  // in the window.
  EXPECT_EQ(window.staticBg().indexOf(*twice), 2u) << "the first is shown too";
  // An x that is no number counts as 0, and a text left out still gets a box one letter wide.
  EXPECT_EQ(window.ui("empty")->bounds(), (Rect{0, 0, 30, 30}));
  EXPECT_EQ(window.ui<BrelNewText>("empty")->style().colour, 0u);
  EXPECT_EQ(window.ui("above")->parent(), &window.dynamicBg());
  for (const char* id : {"inside", "label", "in_label", "field", "input", "in_input"})
    EXPECT_FALSE(window.has(id)) << id;

  const auto label = [&](const char* id) {
    const display::TextStyle& style = window.ui<BrelNewButton>(id)->label().style();
    return std::pair(style.size, style.colour);
  };
  // Two labels come to half their button's height in spite of fontsize 16: 40 of 80 and 45 of 90.
  // The large one keeps its 50, where half would be 55. Only the low one takes its fontcolor.
  EXPECT_EQ(label("low"), std::pair(40.0, 0x693B12u));
  EXPECT_EQ(label("high"), std::pair(45.0, 0xFFFFFFu));
  EXPECT_EQ(label("large"), std::pair(50.0, 0xFFFFFFu));
  EXPECT_EQ(window.ui("on_button")->parent(), window.ui("low"));
  EXPECT_EQ(window.ui("on_button")->bounds(), (Rect{5, 0, 32, 64}));
  // These numbers fit art of 128 by 128: 256 x 256/128 = 512 and 128 x 128/128 = 128.
  EXPECT_EQ(window.ui("plain")->bounds(), (Rect{0, 0, 512, 128})) << "plain art is scaled twice";
}

TEST_F(WindowTest, AnIdThatIsMissingEndsTheBuildingButNotTheGame) {
  try {
    // The id exists but belongs to a panel. Asking for the wrong type during the building throws
    // out of the constructor.
    New(DIALOG, [](New& window) { window.ui<BrelNewButton>("rootWin"); });
    FAIL();
  } catch (const std::logic_error& fault) {
    EXPECT_STREQ(fault.what(), "Built has no BrelNewButton \"rootWin\"");
  }
  New window(DIALOG);
  // Once the window is built, a missing id gives null and a line in the log instead.
  EXPECT_EQ(window.ui("later"), nullptr);
  EXPECT_NE(logged(), "");
  window.dispose();
  EXPECT_EQ(window.ui("rootWin"), nullptr);
  // What ui() returns is checked on use, so an empty result throws here and is not a plain null
  // pointer.
  EXPECT_THROW(window.ui("rootWin")->setX(1), std::logic_error);
}

TEST_F(WindowTest, ADialogIsCentredByItsExtentAfterItsOwnSteps) {
  setScreen(720, 1080);  // 1080 by 1620 points
  // Half of what is left over: (1080 - 960) / 2 = 60 and (1620 - 1200) / 2 = 210.
  EXPECT_TRUE(near(New(DIALOG).ui("rootWin")->bounds(), {60, 210, 960, 1200}));

  const std::string titled = COVER +
                             "<panel id='rootWin' alignment='center' width='960' height='1200'" +
                             FRAME + "><image background='AframeTiltezi' y='-40'/></panel>";
  // The step still sees 210, from the panel's own height; the centring by extent comes after it.
  New window(titled, [](New& built) { EXPECT_NEAR(built.ui("rootWin")->y(), 210, 1e-9); });
  // The image reaches 40 above the panel, so the extent is 1240 high and (1620 - 1240) / 2 = 190.
  EXPECT_NEAR(window.ui("rootWin")->y(), 190, 1e-9);
  EXPECT_TRUE(near(window.ui("cover")->bounds(), {0, 0, 1080, 1620}));
  EXPECT_EQ(Built<GameWindow>(DIALOG).ui("rootWin")->y(), 0) << "the older base centres nothing";
}

TEST_F(WindowTest, TheMiddleOfAPageTakesTheHeightThatIsLeft) {
  // The middle starts at 275 and takes what the other panel leaves: 1920 - 275 - 164 = 1481, which
  // is 3 less than its 1484, so the panel below moves up by 3 to 1753. In the last case the other
  // panel stands higher up and keeps its place, and the middle gets 1920 - 275 = 1645.
  const struct {
    int screen, otherY;
    double height, otherComesTo;
  } CASES[] = {{1920, 1756, 1481, 1753}, {1620, 1756, 1181, 1453}, {1920, 100, 1645, 100}};
  for (const auto& [screen, otherY, height, otherComesTo] : CASES) {
    setScreen(1080, screen);
    New page(COVER + "<panel id='rootWin' width='1080' height='1920'" + FRAME + ">" +
             "<panel id='scalingWin' y='275' width='1080' height='1484'" + FRAME + "/>" +
             "<panel id='other' y='" + std::to_string(otherY) + "' width='1080' height='164'" +
             FRAME + "/></panel>");
    EXPECT_EQ(page.ui("scalingWin")->bounds(), (Rect{0, 275, 1080, height}));
    EXPECT_EQ(page.ui("other")->y(), otherComesTo);
    EXPECT_EQ(page.ui("rootWin")->y(), 0);
    // The middle is moved to the end of the children, so it is drawn over its neighbours.
    EXPECT_EQ(page.ui<BrelPanel>("rootWin")->children().back(), page.ui("scalingWin"));
  }
}

TEST_F(WindowTest, ALowScreenTakesFromAPagesHeadFirst) {
  // Up to crop is cut from the top before the middle shrinks. On 1482 there are 438 missing: 120
  // go from the head and 318 from the middle, and 1366 - 318 = 1048.
  const struct {
    int screen;
    double top, height;
  } CASES[] = {{1920, 0, 1366}, {1860, -60, 1366}, {1482, -120, 1048}};
  for (const auto& [screen, top, height] : CASES) {
    setScreen(1080, screen);
    New page(COVER + "<panel id='rootWin' crop='120' width='1080' height='1920'" + FRAME + ">" +
             "<panel id='scalingWin' y='390' width='1080' height='1366'" + FRAME + "/>" +
             "<panel id='foot' y='1756' width='1080' height='164'" + FRAME + "/></panel>");
    EXPECT_EQ(page.ui("rootWin")->y(), top);
    EXPECT_EQ(page.ui("scalingWin")->height(), height);
    // However the loss is shared out, the foot ends exactly at the bottom of the screen.
    EXPECT_EQ(top + page.ui("foot")->y() + 164, screen);
  }
}

TEST_F(WindowTest, ATapOnTheCoverHidesOnlyAWindowOfTheNewerBase) {
  const auto staysAfterTap = [&](Window& window, double x) {
    tap(x, 960);
    // Read before the stage is cleared for the next window.
    const bool stays = window.visible();
    stage.clear();
    return stays;
  };
  // The dialog spans 60 to 1020, so x = 10 meets the cover and 540 the dialog itself.
  EXPECT_FALSE(staysAfterTap(stage.add<New>(DIALOG), 10));
  EXPECT_TRUE(staysAfterTap(stage.add<New>(DIALOG), 540));
  EXPECT_TRUE(staysAfterTap(stage.add<Built<GameWindow>>(DIALOG), 10));
  auto& equipment = stage.add<New>(DIALOG);
  // This name keeps even a window of the newer base open.
  equipment.windowName = "qvzhuangbeiwin";
  EXPECT_TRUE(staysAfterTap(equipment, 10));
}

TEST_F(WindowTest, AWidgetThatIsHookedAgainActsOnce) {
  auto& window = stage.add<New>(DIALOG);
  std::string acted;
  for (const char* record : {"old", "new"})
    window.onTap("rootWin", [&, record] { acted += record; });
  tap(*window.ui("rootWin"));
  // The second hook replaces the first; both running would give "oldnew".
  EXPECT_EQ(acted, "new");
}

TEST_F(WindowTest, HidingDropsListenersOrAsksToBeClosedByItsBase) {
  std::string heard;
  const auto closes = bus.addEventListener(
      core::CLOSE_WINDOW, [&](const auto& name) { heard += name.value_or("nothing") + " "; });
  auto& newer = stage.add<New>(DIALOG);
  auto& older = stage.add<Built<GameWindow>>(DIALOG);
  older.windowName = "old";
  newer.addListener(core::LEVEL_UP, [&] { heard += "newer "; });
  older.addListener(core::LEVEL_UP, [&] { heard += "older "; });
  // Removed as soon as it is added, so it must stay silent although the window's other listener
  // lives on.
  older.removeListener(older.addListener(core::LEVEL_UP, [&] { heard += "removed "; }));
  newer.hide();
  older.hide();
  // Hiding drops the listeners there were, but one added afterwards is heard.
  newer.addListener(core::LEVEL_UP, [&] { heard += "again "; });
  core::send(core::LEVEL_UP);
  EXPECT_EQ(std::exchange(heard, ""), "old older again ");
  EXPECT_TRUE(newer.stage() && older.stage());

  stage.clear();
  // Off the stage the request goes out without a name.
  older.hide();
  core::send(core::LEVEL_UP);
  EXPECT_EQ(heard, "nothing ") << "its name may be another's by now";
}

TEST_F(WindowTest, WhatAWindowHasBegunEndsWithItEvenWithinTheSameStep) {
  for (const bool onStage : {true, false}) {
    // Declared before the window, so it outlives the callbacks that write to it.
    std::string happened;
    auto owned = std::make_unique<New>(DIALOG);
    New& window = *owned;
    if (onStage) stage.put(window);
    auto& inner = window.add<Component>();
    inner.addListener(core::LEVEL_UP, [&] { happened += "heard "; });
    window.after(10ms, [&] { happened += "once "; });
    window.every(30ms, [&] { happened += "tick "; });
    // Being hidden stops nothing; the timers must still run.
    window.setVisible(false);
    window.tween(50ms).finished.listen([&] {
      window.dispose();
      // Sent straight after dispose(), within the same step: the inner component must be deaf
      // already, and whatever is begun below must never run.
      core::send(core::LEVEL_UP);
      window.after(10ms, [&] { happened += "after "; });
      window.tween(10ms).finished.listen([&] { happened += "moved "; });
      window.addListener(core::LEVEL_UP, [&] { happened += "listened "; });
    });
    window.tween(50ms).finished.listen([&] { happened += "second "; });
    pass(200ms);
    core::send(core::LEVEL_UP);
    // The single tick comes at 30 ms and the window ends at 50, before the next at 60. The second
    // tween was due in that same step and is silent too.
    EXPECT_EQ(happened, "once tick ");
  }
}

}  // namespace
}  // namespace ui
