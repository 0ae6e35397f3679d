/*
 * Plays thousands of random fight records on one battle page, to prove that a record always ends
 * and leaves nothing behind. withinTheForm() makes a well-formed record, damage() spoils parts of
 * it, play() hands it over and answers the commands until the page asks for the next, and
 * expectCleanField() inspects what remains. Every record carries 1 experience, so a rise in
 * info.exp tells that a fight has reached its result. Page, dice and experience are shared by all
 * rounds of a test.
 */
#include <random>

#include "support/battle_fixture.h"

namespace {

using namespace std::chrono_literals;
using battle::Phase;

// Records made at random, one after the other on the same page, which is seen now and then.
struct BattleStormTest : BattleFixture {
  static constexpr int RECORDS = 10000;
  // A fixed seed, so that the same build meets the same records on each run and a failure can be
  // repeated.
  std::mt19937 dice{7};
  int reports = 0;

  // The upper bound is included: upTo(3) gives 0 to 3.
  int upTo(int most) { return std::uniform_int_distribution(0, most)(dice); }
  std::string number(int most) { return std::to_string(upTo(most)); }
  template <class T>
  T oneOf(std::initializer_list<T> all) {
    return all.begin()[upTo(int(all.size()) - 1)];
  }

  Json withinTheForm() {
    std::vector<std::string> ids{oneOf({"0", "77"})};
    Json rows{ids[0] + ",阿云,1,1,self," + number(300) + ",50," + number(300) + ",50"};
    // Makes one to five further fighters, more often few than many. The counter at the end of each
    // id keeps the ids apart even when the random parts are equal.
    for (int more = upTo(1) + upTo(1) * upTo(3); more >= 0; --more) {
      const std::string side = oneOf({"self", "other", "monster", "boss"});
      const bool player = side == "self" || side == "other";
      ids.push_back(std::to_string(1 + upTo(60)) + (player ? "00" : "g") + std::to_string(more));
      rows.push_back(ids.back() + ",某," + std::to_string(1 + upTo(7)) + ",9," + side + "," +
                     number(99) + ",0,99," + number(9));
    }
    std::string lines;
    const auto anybody = [&] { return ids[upTo(int(ids.size()) - 1)]; };
    for (int action = upTo(2); action >= 0; --action) {
      const std::string attacker = anybody(),
                        skill = oneOf({"0", "", "101101", "110203", "120100", "130810"});
      // An action is one to three entries with the same attacker and skill, and each entry repeats
      // the number of targets.
      for (int targets = 1 + upTo(1) * upTo(2), left = targets; left > 0; --left) {
        lines += attacker + "," + number(99) + ",9," + skill + "," + number(50) + "," + number(1) +
                 "," + anybody() + "," + number(3) + ",0," + std::to_string(targets) + "," +
                 oneOf({"", "1", "3_7"}) + "," + oneOf({"", "_2", "99"}) + "," +
                 oneOf({"1", "1.5"});
        for (int field = 13; field <= 20; ++field) lines += "," + number(1);
        lines += "|";
      }
    }
    // Drops the last separator. There is at least one action with one target, so the string is
    // never empty here.
    lines.pop_back();
    return record({{"warchar", rows},
                   {"warLog", lines},
                   {"warresult", oneOf({"win", "fail"})},
                   {"deuce", upTo(1)},
                   {"exp", 1}});
  }

  void damage(Json& value) {
    // Three times in four it goes down into a random element; otherwise the whole list is replaced
    // by junk.
    if (value.is_array() && !value.empty() && upTo(3) > 0)
      return damage(value[upTo(int(value.size()) - 1)]);
    if (!value.is_string() || upTo(9) == 0) {
      value = oneOf<Json>(
          {nullptr, -1, 1e300, "", "x", Json::array(), Json::object(), Json{{1}, {2}}, true});
      return;
    }
    std::string text = value;
    // Looks for a comma from a random place on; if none follows, the end of the text is used. One
    // time in four the character there is removed, and a piece of junk goes in.
    const std::size_t at = std::min(text.find(',', upTo(int(text.size()))), text.size());
    value = text.replace(
        at, upTo(1) * upTo(1),
        oneOf({"", ",", ",,", "|", "g", "-", "99999999999", ",-2147483648", "e999", "<b>"}));
  }

  // Plays it as the idle fight or by an event. Tells whether it has come to its result.
  bool play(const Json& made) {
    // About once in 51 rounds the page is opened or left for the main one, so that records are
    // also played unseen.
    if (upTo(50) == 0) upTo(1) ? open() : core::openPage("mainwin");
    const double before = info.exp;
    const auto tick = [this] { pass(1s, page().visible() ? 250ms : 1s); };
    // One record in four comes by an event; the others are the answer to the page's own query.
    bool handed = upTo(3) == 0;
    if (handed) start(oneOf({core::STAR_WAR_WITH_QIYU, core::STAR_WAR_WITH_KUAFU}), made);
    for (int second = 0; second < 80; ++second, tick()) {
      while (!commands().empty()) {
        // A query for a fight after the record was handed over means that the page is done with
        // it. Refusing it with ret 77 keeps the field empty for the checks.
        const bool asks = commands().starts_with("s_war_fuben");
        if (asks && handed) {
          answer(R"({"ret":77})");
          return info.exp > before;  // the next is possible
        }
        handed |= asks;
        reports += commands().starts_with("errormsg");
        answerWith(asks ? made : Json::object());
      }
    }
    ADD_FAILURE() << "it never ended: " << made;
    return false;
  }

  void expectCleanField(const Json& made) {
    // ASSERT leaves only this function; the loops of the tests stop through HasFailure().
    ASSERT_EQ(cards(), "77@0,0x1 ") << made;
    ASSERT_EQ(card("77")->curHp, 200) << made;
    ASSERT_FALSE(shared.isWar || shows("BlackQu") || shows("war_Bossbg") || shows("text_left"))
        << made;
    sent();
    toasts();
  }
};

TEST_F(BattleStormTest, EveryRecordWithinTheFormComesToItsResult) {
  for (int round = 0; round < RECORDS && !HasFailure(); ++round) {
    const Json made = withinTheForm();
    play(made);
    EXPECT_EQ(info.exp, round + 1) << made;
    EXPECT_EQ(reports, 0) << made;
    expectCleanField(made);
  }
}

TEST_F(BattleStormTest, EveryDamagedOneEndsAndLeavesTheFieldClean) {
  int results = 0;
  for (int round = 0; round < RECORDS && !HasFailure(); ++round) {
    Json made = withinTheForm();
    for (int times = upTo(2); times >= 0; --times)
      damage(made[oneOf({"warLog", "warLog", "warchar", "warchar", "ret", "warresult", "deuce"})]);
    results += play(made);
    expectCleanField(made);
  }
  EXPECT_EQ(reports, 1);
  // Guards the test itself: if nearly all records failed, or nearly none, one of the two ways
  // would go untested.
  EXPECT_TRUE(results > RECORDS / 10 && results < RECORDS * 9 / 10)
      << results << ": both ways are to be taken";
}

}  // namespace
