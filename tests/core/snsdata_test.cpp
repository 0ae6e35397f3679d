/*
 * Calls InitInfo twice on one session and checks which values a second, shorter set replaces,
 * which it keeps and which fall back to a default.
 */
#include "core/snsdata.h"

#include <gtest/gtest.h>

namespace core {
namespace {

TEST(SnsdataTest, ALaterRoleKeepsWhatItDoesNotName) {
  snsdata session;
  session.InitInfo(Fields({{"gamepath", "http://game/"},
                           {"sid", 77},
                           {"stime", "500"},
                           {"resserv", "http://files/"},
                           {"lang", "tw"},
                           {"ssk", "first"},
                           {"noticepath", "http://news/"}}));
  EXPECT_EQ(session.SID, "77");
  // The first time, 500, plus 60 seconds.
  EXPECT_EQ(session.ONLINE_SENDTIME, 560U);
  // The path is made of the server, "android" and the language.
  EXPECT_EQ(session.RES_SERVER, "http://files/android/tw/");
  EXPECT_EQ(session.RES_SERVER_MAIN, "http://files/");

  session.ssk = "from a reply";
  session.InitInfo(Fields({{"gamepath", "http://other/"}, {"sid", "78"}, {"stime", 900}}));
  EXPECT_EQ(session.SERVER, "http://other/");
  // Unlike the language and the news path, a missing file server isn't kept but becomes the local
  // folder.
  EXPECT_EQ(session.RES_SERVER, "./resource/");
  EXPECT_EQ(session.LANG, "tw");
  EXPECT_EQ(session.ssk, "from a reply");
  EXPECT_EQ(session.NOTICE_PATH, "http://news/");

  // An empty reply falls back on the time given to the last InitInfo, 900.
  session.resetServerTime({});
  EXPECT_EQ(session.ServerTime, 900U);
}

}  // namespace
}  // namespace core
