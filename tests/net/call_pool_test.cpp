/*
 * Checks the logger, the pool that hands queued calls to their handlers, and the conversion of
 * models to bytes and back. The first two share an appender that gathers the log in a string, so
 * the tests can compare what was reported. The pool runs on a virtual clock, which makes its pace
 * exact.
 */
#include "net/call_pool.h"

#include <cmath>
#include <gtest/gtest.h>

#include "net/byte_array_utils.h"
#include "net/logger.h"

namespace net {
namespace {

using platform::Json;

struct Lines : IAppender {
  void append(const LoggingData& record) override { text += record.toString() + "\n"; }
  std::string text;
};

struct CallTest : testing::Test {
  // Static, because the logger keeps its appenders from test to test; a new one for each test
  // would pile up.
  static inline const auto LINES = std::make_shared<Lines>();
  std::string& log = LINES->text;

  CallTest() {
    log.clear();
    Logger::addAppender(LINES);
    // Added twice on purpose: the expected logs hold each line once.
    Logger::addAppender(LINES);
  }
};

TEST_F(CallTest, TheLogTellsValuesOfEveryKind) {
  Logger::warn("a\"b", 1, true, 2.5, std::nan(""), nullptr);
  Logger::setLevel(Level::ERROR);
  Logger::warn("dropped");
  Logger::error(Json::parse(R"({"list": [1, "x"], "none": null})"));
  Logger::setLevel(Level::ALL);
  // Text is quoted without escaping, NaN and null pointers print as null, and the keys of an
  // object lose their quotes.
  EXPECT_EQ(log, "\"a\"b\" 1 true 2.5 null null\n{list:[1,\"x\"],none:null}\n");
}

TEST_F(CallTest, CallsAreHandedOutOneAtATimeAndAllAtTheEnd) {
  platform::VirtualClock clock;
  platform::Timers timers(clock);
  CallPool pool(timers);
  std::string heard;
  const auto handler = std::make_shared<const std::function<void(const Json&)>>(
      [&](const Json& args) { heard += args.at(0).get<std::string>(); });
  pool.addCallback("say", handler);
  // The same handler registered twice is still called once per request.
  pool.addCallback("say", handler);
  const auto say = [&](const Json& args) {
    pool.addRequest(CallData::parse({{"method", "say"}, {"args", args}}));
  };
  say({"a"});
  // An empty list makes at(0) throw inside the handler. The pool logs that and goes on to b.
  say(Json::array());
  say({"b"});
  // After 30 milliseconds one update hands out one call; dispose() then runs the rest instead of
  // dropping them.
  clock.advance(std::chrono::milliseconds{30});
  timers.update();
  EXPECT_EQ(heard, "a");
  pool.dispose();
  EXPECT_EQ(heard, "ab");
  EXPECT_EQ(pool.size(), 0U);
  EXPECT_TRUE(log.starts_with("\"method=say\" [] \"")) << log;

  log.clear();
  pool.removeCallback("say", handler);
  say({"c"});
  pool.dispose();
  for (const Json& odd : {Json(), Json{{"method", nullptr}}, Json::object(), Json(5)})
    EXPECT_FALSE(CallData::parse(odd));
  EXPECT_EQ(log,
            "\"say not found callbacks\"\n\"RequestData.parse:value=null\"\n"
            "\"RequestData.parse:method=null\"\n\"RequestData.parse:nosuch method\"\n"
            "\"RequestData.parse:nosuch method\"\n");
}

TEST(ByteArrayUtilsTest, ModelsAreWrittenAndReadInTheirOrder) {
  const BaseModel sent{
      {{"id", "writeInt"},
       {"small", "writeShort"},
       {"rate", "writeFloat"},
       {"on", "writeBoolean"},
       {"name", "writeMultiByte", 6},
       {"long", "writeMultiByte", 2}},
      {{"id", -2}, {"small", 513}, {"rate", 0.5}, {"on", true}, {"name", "刘a"}, {"long", "刘a"}}};
  const std::string bytes = ByteArrayUtils::convertObjectToByteArray(sent);
  // Numbers are little-endian and text is UTF-16 of fixed length, padded with zeros or cut: 刘
  // alone fills the two bytes of long. The length 19 is given because the string contains zero
  // bytes.
  EXPECT_EQ(bytes,
            std::string("\xFE\xFF\xFF\xFF\x01\x02\0\0\0\x3F\x01\x18\x52\x61\0\0\0\x18\x52", 19));

  ObjectTWLUtils::registerClass("game.Player", {{"id", "readInt"},
                                                {"small", "readUnsignedShort"},
                                                {"rate", "readFloat"},
                                                {"on", "readBoolean"},
                                                {"name", "readMultiByte", 6},
                                                {"result", "readByte"},
                                                {"rest", "readBytes", -1}});
  const auto read = ByteArrayUtils::convertByteArrayToObject(bytes, "game.Player");
  ASSERT_TRUE(read);
  // The byte read as result is the first half of long, 0x18 or 24. As it isn't 0, rest is left
  // out.
  EXPECT_EQ(platform::writeJson(read->members),
            R"({"id":-2,"small":513,"rate":0.5,"on":true,"name":"刘a","result":24})");
  // With a result of 0 the remaining bytes are read as rest.
  const std::string fine = bytes.substr(0, 17) + '\0' + "ab";
  EXPECT_EQ(ByteArrayUtils::convertByteArrayToObject(fine, "game.Player")->members["rest"], "ab");
  // The fields up to name take 17 bytes and result one more, so fewer than 18 are refused.
  for (std::size_t size = 0; size < 18; ++size)
    EXPECT_FALSE(ByteArrayUtils::convertByteArrayToObject(bytes.substr(0, size), "game.Player"));
  EXPECT_FALSE(ByteArrayUtils::convertByteArrayToObject(bytes, "game.Nobody"));
}

}  // namespace
}  // namespace net
