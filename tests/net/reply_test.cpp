#include "net/reply.h"

#include <gtest/gtest.h>

namespace net {
namespace {

// 0 means that a purchase was made: nothing else may read as 0.
TEST(ReplyTest, OnlyTheServerSaysThatACommandIsDone) {
  const std::pair<const char*, int> CASES[] = {
      {R"({"ret": 0})", 0},
      {R"({"ret": "10"})", 10},
      {R"({"errorNum": "9999"})", Reply::NO_CODE},
      {R"({"ret": null})", Reply::NO_CODE},
      {R"({"ret": "no"})", Reply::NO_CODE},
      {R"({"ret": []})", Reply::NO_CODE},
      {"[0]", Reply::NO_CODE},
  };
  for (const auto& [text, ret] : CASES) EXPECT_EQ(Reply(*parseReply(text)).ret(), ret) << text;
}

}  // namespace
}  // namespace net
