/*
 * Feeds damaged player replies to the fills to show that they either take a reply or refuse it
 * with a std::runtime_error. Spoiler damages a copy of a sound reply, with a seed deciding how,
 * and take sends the result through the player, bag, task and other-player fills. The sound
 * replies go first, since a refusal there would make the damaged ones meaningless.
 */
#include <cstdlib>
#include <gtest/gtest.h>
#include <random>

#include "model/shared_tables.h"
#include "model/tasks.h"
#include "practice_server/world.h"
#include "support/folders.h"
#include "support/session.h"

namespace model {
namespace {

using platform::Json;

// Spoils a reply in ways of its own for every seed.
class Spoiler {
 public:
  explicit Spoiler(unsigned seed) : random_(seed) {}

  // Does one to four single damages, as n starts at 0 to 3 and the loop includes 0. One reply in
  // four is then also damaged as text: a byte is replaced, and half of the time the end is cut
  // off. Text that no longer parses becomes a null value, which is fed to the fills too.
  Json spoil(Json reply) {
    for (int n = below(4); n >= 0; --n) spoilOne(reply);
    if (below(4) != 0) return reply;
    std::string text = platform::writeJson(reply);
    text[below(text.size())] = char(below(256));
    if (below(2) == 0) text.resize(below(text.size()));
    return platform::parseJson(text).value_or(Json());
  }

 private:
  // The end must be above 0, as it divides here. Callers make sure of it by checking for empty
  // containers and texts first.
  std::size_t below(std::size_t end) { return random_() % end; }

  // Walks down from the root through random children and stops at a plain value, at an empty
  // container, or by chance one time in three. The damaged child is then drawn anew from the
  // container reached, so it may be another one than the walk stopped at.
  void spoilOne(Json& within) {
    Json* parent = &within;
    for (;;) {
      if (parent->empty()) return;
      Json& child = *std::next(parent->begin(), long(below(parent->size())));
      if (!child.is_structured() || child.empty() || below(3) == 0) break;
      parent = &child;
    }
    const auto child = std::next(parent->begin(), long(below(parent->size())));
    switch (below(6)) {
      case 0:
        parent->erase(child);
        break;
      case 1:
        if (child->is_string() && !child->empty()) {
          auto& text = child->get_ref<std::string&>();
          text.resize(below(text.size() + 1));
        }
        break;
      case 2: {
        const Json copy = *child;
        // Inserting at a position works on arrays alone, so an object is left as it is. An array
        // grows by 1 to 40 equal rows.
        if (parent->is_array()) parent->insert(parent->end(), 1 + below(40), copy);
        break;
      }
      // Json(within) is a full copy made before the assignment, so the tree gets bigger but never
      // contains itself.
      case 3:
        *child = Json(within);  // the whole in one of its parts
        break;
      // Cases 4 and 5 both land here, which makes an odd value twice as likely as any other
      // damage.
      default:
        *child = odd();
    }
  }

  Json odd() {
    // Among these are the limits of 32-bit integers and their neighbours, such as 2147483647 and
    // 2147483648, numbers written as text that exceed a double, and the first two of the three
    // UTF-8 bytes of the character listed before them.
    static const Json VALUES = {nullptr,
                                true,
                                0,
                                -1,
                                0.5,
                                -7.9,
                                1e308,
                                -1e308,
                                2147483647,
                                2147483648,
                                -2147483649,
                                18446744073709551615U,
                                "",
                                " ",
                                "0",
                                "-1",
                                "1e999",
                                "-inf",
                                "nan",
                                "0x10",
                                "2147483648",
                                "99999999999999999999999999",
                                "x",
                                "刘",
                                "\xE5\x88",
                                ",",
                                ",,,,|,,|",
                                "1,2,3",
                                "1,2|3",
                                "20016,2147483647,2147483647|20016,2147483647,1",
                                "21107,1e300|21107,-5",
                                Json::array(),
                                Json::object(),
                                {1, "2", nullptr},
                                {{"id", 1}},
                                Json::array({Json::object()})};
    switch (below(12)) {
      case 0: {
        Json deep = 1;
        // Wraps the number 1 in 60 layers, each an object or an array by chance, to try code that
        // descends into a value.
        for (int n = 0; n < 60; ++n) deep = below(2) ? Json{{"1", deep}} : Json::array({deep});
        return deep;
      }
      case 1:
        // Up to 99,999 commas give a list of very many empty parts; as many nines give a number
        // far out of range.
        return std::string(below(100'000), below(2) ? ',' : '9');
      default:
        return VALUES[below(VALUES.size())];
    }
  }

  std::mt19937 random_;
};

struct MutationTest : testing::Test, Session {
  Tables tables;
  practice::World world{tests::practiceFolder()};

  MutationTest() {
    registerSharedTables(tables);
    tables.read();
  }

  // A reply may be refused in words; anything else that is thrown fails the test.
  template <class Step>
  static bool accepted(Step step) {
    // The parser library's own exceptions do not derive from std::runtime_error, so a wrong type
    // met without a check passes through here and fails the test.
    try {
      step();
      return true;
    } catch (const std::runtime_error&) {
      return false;
    }
  }

  static void fillBag(PackItemLibQV& bag, const core::Fields& reply) {
    bag.setBaoshiData(reply.text("gems"));
    bag.setData(reply.list("zb"));
    bag.setData(reply.list("wjzb"));
    bag.setPackLunhunData(reply.list("tokeni"));
    bag.setOldPackData(reply.text("packdata"));
  }

  bool take(const Json& json) {
    const core::Fields reply(json);
    // Starts from a new own player, so that one seed's leftovers do not affect the next.
    root.initGameData();
    MyGameData& me = root.getMe();
    const bool filled = accepted([&] { me.setInfo(reply); });
    EXPECT_TRUE(!filled || core::toInteger(me.info.headUrl) >= 1);
    // The fills from here on also run when setInfo refused the reply, so they meet a half-filled
    // player as well.
    fillBag(me.packlib_new, reply);
    for (const auto& row : me.packlib_new.list) EXPECT_TRUE(row->spdata);
    me.resetAbt(reply);
    QVTaskLib::getInstance().setTaskList(reply.list("taski"));
    MyGameData::checkPackMax();
    MyGameData::checkNewWear();

    MyGameData other;
    // A refusal is allowed here but not counted; the result tells about the own player alone.
    accepted([&] { other.setInfo2(reply); });
    other.setMan(reply);
    return filled;
  }
};

// MORVANE_MUTATIONS=100000 takes some minutes.
TEST_F(MutationTest, NoReplyBringsTheRecordsDown) {
  const char* wanted = std::getenv("MORVANE_MUTATIONS");
  const unsigned count = wanted ? unsigned(std::atoi(wanted)) : 300;
  for (const char* sound : {"newcomer", "neighbour", "veteran"})
    ASSERT_TRUE(take(world.player(sound).role)) << sound;
  const Json whole = world.player("veteran").role;
  unsigned filled = 0;
  // Stops at the first seed that fails, and the trace names it, so that seed can be run again by
  // itself.
  for (unsigned seed = 1; seed <= count && !HasFailure(); ++seed) {
    SCOPED_TRACE(seed);
    filled += take(Spoiler(seed).spoil(whole));
  }
  // With 300 seeds, more than 75 replies must still be taken, or the damage would seldom get past
  // the first checks. At least one must be refused, or it would be too mild.
  EXPECT_GT(filled, count / 4);
  EXPECT_LT(filled, count);
}

}  // namespace
}  // namespace model
