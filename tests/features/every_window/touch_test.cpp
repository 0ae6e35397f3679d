/*
 * Puts raw touches on open windows and checks that a picture acts on a plain tap only, and that a
 * form keeps what was typed when the player taps beside it. Both suites run over a table of rows.
 * Each row's `Reach` says how to arrive, which window to open and what to tap there first, and
 * `go` carries that out. `go` also empties the toasts and the commands, so the checks see only
 * what the touches of the test itself have caused.
 */
#include "app/client.h"
#include "display/entry_field.h"
#include "features/mail/commands.h"
#include "support/played_fixture.h"

namespace {

struct Reach {
  const char* window;
  std::any data{};
  std::vector<const char*> taps{};  // tapped in that window, until the part shows
  Arrival arrival{};
};

// The order matters: the arrival comes first, then the window, then the taps inside it. Reading
// toasts and commands takes them out of their logs, which is why both are read at the end and
// their results dropped.
void go(Play& play, const Reach& reach) {
  play.enter(reach.arrival);
  play.open(reach.window, reach.data);
  for (const char* id : reach.taps) {
    play.pass(std::chrono::seconds{3});
    play.tap(reach.window, id);
  }
  play.toasts();
  play.commands();
}

// Each of these sends, spends or opens something.
struct Picture {
  const char* id;
  Reach reach;
};
void PrintTo(const Picture& picture, std::ostream* out) {
  *out << picture.reach.window << " " << picture.id;
}

// The row of `boss2`, for example, opens `qvkuangwin` without data, taps `level65` there, and only
// then tries `boss2`.
const Picture PICTURES[] = {
    {"bg_baoshi2", {"qvbaoshixqwinin", 304}},
    {"boss2", {"qvkuangwin", {}, {"level65"}}},
    {"slot6", {"qvkuangwin", {}, {"level55"}}},
    {"ore_slot", {"qvkuangwin", {}, {"tab1"}}},
    {"level55", {"qvkuangwin"}},
    {"slot_1", {"qvbingfawin"}},
    {"tactic_2", {"qvbingfawin"}},
    {"skill", {"qvwujiangwin"}},
    {"stage31", {"qvstagemap"}},
    {"item_bg", {"qvzhuanpaizhaocaishopwin"}},
    {"skill_1", {"qvchibangwin"}},
    {"liaotian_bg", {"qvwarwindow", {}, {"btn_spekAll"}}},
};

struct PictureTest : PlayedFixture, testing::WithParamInterface<Picture> {
  // A second call with nothing in between yields just the names of the open dialogs, because the
  // first has used up the commands and toasts. The dialogs are included because some pictures only
  // open a window.
  std::string outcome() {
    std::string open;
    for (const std::string& dialog : dialogs()) open += dialog + " ";
    return commands() + toasts() + open;
  }
};

TEST_P(PictureTest, OnlyAPlainTapCounts) {
  const auto& [id, reach] = GetParam();
  go(*this, reach);
  const std::string before = outcome();
  drag(part(reach.window, id), {{5, 5}, {300, 0}});
  EXPECT_EQ(outcome(), before) << "lifted elsewhere";
  // This drag ends at {0, 0} after a detour to {0, 20}, so a check of the lifting point alone
  // would take it for a tap.
  drag(part(reach.window, id), {{0, 20}, {0, 0}});
  EXPECT_EQ(outcome(), before) << "strayed";
  // Without this last touch, a picture that reacts to nothing at all would pass the two checks
  // above.
  drag(part(reach.window, id), {{5, 5}});
  EXPECT_NE(outcome(), before);
}

INSTANTIATE_TEST_SUITE_P(Every, PictureTest, testing::ValuesIn(PICTURES));

struct Form {
  const char* field;
  Reach reach;
  // Tells whether a tap beside the form closes it when nothing has been typed since the last such
  // tap. Right after typing, the window has to stay open in either case.
  bool coverCloses = false;
};
void PrintTo(const Form& form, std::ostream* out) {
  *out << form.reach.window;
}

const Arrival LEADER{.orders = {R"(veteran {"gpos": 4})"}};
const Form FORMS[] = {
    {"input_text", {"bpgonggaoAlert", {}, {}, LEADER}},
    {"zhanlinum", {"bprubangAler", {}, {}, LEADER}},
    {"input_text", {"bpyoujianAler"}},
    {"input_text", {"qvbangpaisousuowin"}},
    {"text_mingcheng", {"qvbangpaichuangjianwin"}},
    {"text_name", {"friendtianjia"}},
    {"text_shuru", {"libaocdk"}},
    {"input_text", {"sendmsgwin", std::string("laba")}},
    {"text_liuyan", {"gerenliuyan", mail::LetterRequest{10003}}, true},
    {"text_liuyan", {"zuiduiliuyanAlert"}},
    {"input_text", {"qvgaimingwin"}, true},
    {"name_text", {"chuangjiangame"}, true},
    {"input_text", {"qvguajishezhiwin"}, true},
    {"input_text", {"qvviphuikuiwin"}, true},
};

struct FormTest : PlayedFixture, testing::WithParamInterface<Form> {
  // All fingers go down before the first one is lifted, so with two of them both are on the screen
  // at once, at x 3 and 4.
  void tapBeside(int fingers = 1) {
    std::vector<platform::Input> touch;
    for (const auto phase : {platform::TouchPhase::Began, platform::TouchPhase::Ended})
      for (int finger = 0; finger < fingers; ++finger)
        touch.emplace_back(
            platform::TouchInput{finger, phase, 3.0 + finger, client().window.height() - 3.0});
    client().handle(touch);
    settle();
  }
};

TEST_P(FormTest, ATapBesideItKeepsWhatWasTyped) {
  const auto& [field, reach, coverCloses] = GetParam();
  go(*this, reach);
  for (const int fingers : {1, 2}) {
    tap(reach.window, field);
    const platform::Input typed = platform::TextInput{"123456"};
    client().handle({&typed, 1});
    // Read back from the field instead of being compared with "123456", since the second round
    // types into a field that still holds the text of the first.
    const std::string whole = client().toolkit.focus->text();
    tapBeside(fingers);
    ASSERT_TRUE(shows(reach.window)) << fingers;
    EXPECT_EQ(text(reach.window, field), whole);
  }
  tapBeside();
  EXPECT_EQ(shows(reach.window), !coverCloses);
}

INSTANTIATE_TEST_SUITE_P(Every, FormTest, testing::ValuesIn(FORMS));

}  // namespace
