/*
 * Checks how a Command writes its query, which steps a reply sets off, and when guards and the
 * busy cover are released. The tests send commands, hand in replies with `answer`, and compare the
 * words that the steps leave in `ran`. `commands()` lists the queries still without an answer, so
 * one that was answered or withdrawn is no longer in it.
 */
#include "actions/steps.h"
#include "support/command_fixture.h"

namespace actions {
namespace {

struct CommandTest : CommandFixture {
  std::string ran;
  // The step keeps a pointer to the test and its own copy of the word, so it may run long after
  // this call.
  Step note(std::string word) {
    return [this, word] { ran += word + " "; };
  }
  static void breakOff() { throw std::runtime_error("half-way"); }
};

TEST_F(CommandTest, KeysStandInTheirOrderAndNoValueAddsOne) {
  // 6e9 is written out in digits, not with an exponent. The characters , _ . - stay as they are,
  // while a space becomes %20 and & becomes %26, so a value can't begin a new parameter.
  Command("a").with("t", 1).with("ids", "3,4_5.-").with("share", 0.5).with("big", 6e9).send();
  Command("b", 5000).with("name", "云&ac=x +%").send();
  // `inOrder` keeps `ac` where the caller put it, here last; `with` still appends behind it.
  Command::inOrder({{"type", 3000}, {"name", "a b"}, {"ac", "c"}}).with("t", -1).send();
  EXPECT_EQ(commands(),
            "a&t=1&ids=3,4_5.-&share=0.5&big=6000000000 "
            "type=5000&ac=b&name=%E4%BA%91%26ac%3Dx%20%2B%25 type=3000&name=a%20b&ac=c&t=-1 ");
}

TEST_F(CommandTest, TheStepsThatFitRunAsTheyAreWritten) {
  // A `ret` of "0" counts like 0, and one that is absent or no number falls to `otherwise`. An
  // `errorNum` runs `otherwise` too, but not `answered`; the two `always` steps run in every case,
  // each at its own place.
  const std::pair<const char*, const char*> CASES[] = {
      {R"({"ret":0})", "first done answered last "},
      {R"({"ret":"0"})", "first done answered last "},
      {R"({"ret":"10"})", "first ten answered last "},
      {R"({"ret":98})", "first other answered last "},
      {R"({})", "first other answered last "},
      {R"({"ret":"none"})", "first other answered last "},
      {R"({"errorNum":9999})", "first other last "},
  };
  for (const auto& [reply, steps] : CASES) {
    Command("a")
        .always(note("first"))
        .done(note("done"))
        .on(10, note("ten"))
        .otherwise(note("other"))
        .answered(note("answered"))
        .always(note("last"))
        .send();
    answer(reply);
    // Emptied here, so that the next case starts without these words.
    EXPECT_EQ(std::exchange(ran, ""), steps) << reply;
  }
}

// A command waits for its turn. What the player saw when he sent it may have gone by then.
TEST_F(CommandTest, LeavesOnlyIfWhatHeSawStillHolds) {
  enter();
  int price = 50;
  std::string seller = "Ma";
  const auto buy = [&](std::string thing) {
    return Command("buy")
        .with("thing", thing)
        .ifStill([&] { return seller; })
        .ifNoDearer([&] { return price; })
        .guard(&ActionCenter::useitem_net)
        .busy()
        .done(note(thing))
        .otherwise(toast("qv_ac_50"))
        .always(note("end"))
        .send();
  };
  // The changes add up: the second round begins with the price already at 60 and alters only the
  // seller, so each check is shown to refuse by itself.
  for (const auto& change :
       std::initializer_list<std::function<void()>>{[&] { price = 60; }, [&] { seller = "Li"; }}) {
    // The change happens during the first reply, when `buy` is already queued with the old values.
    Command("first").done([&] { change(); }).send();
    buy("horse");
    EXPECT_EQ(commands(), "first buy&thing=horse ");
    answer(R"({"ret":0})");
    // The purchase has left the queue without being sent and `done` hasn't run, but `always` has.
    EXPECT_EQ(commands() + std::exchange(ran, ""), "end ");
    EXPECT_EQ(toasts(), "8 情形有变，请看过再定|");
    EXPECT_FALSE(busy());
  }

  // The loop left the price at 60, so 40 is a change for the better and the purchase goes out.
  Command("first").done([&] { price = 40; }).send();
  buy("horse");
  answer(R"({"ret":0})");
  EXPECT_EQ(commands(), "buy&thing=horse ") << "what he has seen since holds, or is better";
  answer(R"({"ret":0})");
  EXPECT_EQ(ran, "horse end ");
}

TEST_F(CommandTest, GuardAndCoverAreReleasedOnEveryWayOut) {
  enter();
  const auto use = [](int item) {
    return Command("use_item")
        .with("id", item)
        .guard(&ActionCenter::useitem_net)
        .busy()
        .on(1, breakOff)
        .send();
  };
  // A command that is dropped gets no reply, so `send` itself has to take the cover off.
  dropsCommands = true;
  EXPECT_FALSE(use(1));
  EXPECT_FALSE(busy());
  dropsCommands = false;

  // The three ways out are a reply with no step of its own, a step that throws, and an error. That
  // `use(1)` succeeds in each round shows that the way before it released the guard.
  for (const char* reply : {R"({"ret":0})", R"({"ret":1})", R"({"errorNum":9999})"}) {
    EXPECT_TRUE(use(1)) << reply;
    EXPECT_FALSE(use(2)) << "another query, but the same guard";
    EXPECT_TRUE(busy());
    answer(reply);
    EXPECT_FALSE(busy()) << reply;
  }
  EXPECT_NE(logged().find("half-way"), std::string::npos);
}

TEST_F(CommandTest, ACoverLeftToAWindowStaysUnlessTheStepsBreakOff) {
  enter();
  Command("a").busyUntilShown().send();
  answer(R"({"ret":0})");
  EXPECT_TRUE(busy());
  // The cover of the first command is still up here; the step that throws leaves none.
  Command("a").busyUntilShown().done(breakOff).send();
  answer(R"({"ret":0})");
  EXPECT_FALSE(busy());
  EXPECT_NE(logged(), "");
}

TEST_F(CommandTest, StepsThatSendTheirCommandAgainKeepItGuarded) {
  const auto apply = [](int team) {
    return Command("zd_apply").with("id", team).guardUntilReply(&ActionCenter::apply_net);
  };
  // The guard has to be free before `done` runs, or the second application would be refused. It
  // must not be freed again afterwards, since by then it belongs to that second one, and the third
  // is refused because of it.
  apply(1).done([&] { apply(2).send(); }).send();
  answer(R"({"ret":0})");
  EXPECT_FALSE(apply(3).send());
  EXPECT_EQ(commands(), "zd_apply&id=2 ");
}

}  // namespace
}  // namespace actions
