/*
 * Tests founding a corps and answering letters with prepared replies, without a server. One test
 * checks the price at its boundary, the other that replies reach the right letter when two
 * requests are under way.
 */
#include "core/language.h"
#include "features/corps/commands.h"
#include "support/dialog_fixture.h"
#include "taps.h"

namespace {

using namespace corps_taps;

struct CorpsJoiningTest : DialogFixture {
  CorpsJoiningTest() : DialogFixture({CREATION, LETTERS}) {}
};

// 799 gold is refused with a toast, while 800 passes the check and leads to the request for a
// name. As no name has been typed, still no command goes out.
TEST_F(CorpsJoiningTest, FoundingTakes800GoldAndThenAName) {
  const auto refusal = [this](double gold) {
    info.money = gold;
    core::openWindow(CREATION);
    tapOn("btn_queding");
    return toasts();
  };
  EXPECT_TRUE(holds(refusal(799), core::Language::getstr("qv_zz_ywtcjzd_notenough")));
  EXPECT_EQ(dialog("alert"), nullptr);
  EXPECT_EQ(refusal(800), "");
  EXPECT_EQ(texts({"text"}), core::Language::getstr("text_shurutaiduan") + " ");
  EXPECT_EQ(commands(), "");
}

// The replies don't name the letter that they answer.
TEST_F(CorpsJoiningTest, OfTwoWaitingLettersEachTakesItsOwnReply) {
  const auto letters = reply(R"({"ls":[{"id":"7","cid":"4"},{"id":"8","cid":"5"}]})").list("ls");
  for (const auto& [kind, first, second] :
       {std::tuple{"shenqing", "s_corps_aly_pro&id=7&t=2 ", "s_corps_aly_pro&id=8&t=2 "},
        {"shouyao", "s_corps_invis&id=7&cid=4&t=2 ", "s_corps_invis&id=8&cid=5&t=2 "}}) {
    core::openWindow(LETTERS, corps::Letters{kind, letters});
    // The lookup gives the first row's button; the second is hit by its distance of 250 below it,
    // so the two taps depend on the height of a row.
    const auto refuseBoth = [this] {
      constexpr double ROW = 250;
      const display::Rect button = placeOf(named(stage, "btn_refuse"));
      for (const double row : {0.0, ROW})
        tap(button.x + button.width / 2, button.y + button.height / 2 + row);
    };
    refuseBoth();
    EXPECT_EQ(commands(), std::string(first) + second);
    // Replies are matched by the order of the requests: the refusal belongs to letter 7, the
    // success to letter 8. Letter 7 must therefore be open to another try, while 8 is settled.
    answer(R"({"ret":1})");
    answer(R"({"ret":0,"t":2})");
    refuseBoth();
    EXPECT_EQ(commands(), first) << "only the refused one may be tried again";
    // The repeated request has had no reply, so it must be dropped before the next kind of letter
    // is checked.
    forgetCommands();
  }
}

}  // namespace
