/*
 * Serves replies of a thousand equal entries and counts the objects on the stage once the way to
 * the window has been taken. All rows run in one session, with a return home after each.
 */
#include "app/client.h"
#include "app/tree_listing.h"
#include "support/played_fixture.h"

namespace {

// A reply in which one entry comes a thousand times.
struct LongReply {
  std::string command;
  // The reply is begin, a thousand times entry, then end. Where entry closes with a comma, end
  // brings one last element, since JSON takes no trailing comma.
  const char *begin, *entry, *end;
  std::function<void(Play&)> reach;
};

auto toTheMarket(const char* tab) {
  return [=](Play& play) {
    play.tap("mainwin", "btn_1");
    play.tap("qvsellmainwin", tab);
  };
}
auto opening(const char* window) {
  return [=](Play& play) { play.open(window); };
}

const LongReply LONG_REPLIES[] = {
    {"s_jysc_open", R"({"ret":0,"itlist":")", "1,21107,5,coin,10,pack|", R"("})",
     toTheMarket("tab0")},
    {"thshop", R"({"ret":0,"list":[)", "{},", "{}]}", toTheMarket("tab3")},
    {"z_luckyCat_shOpen", R"({"ret":0,"info":[)", R"("1_pack,21104,1_sw,0,5",)", "0]}",
     opening("qvzhuanpaizhaocaishopwin")},
    {"s_biwu_open", R"({"ret":0,"rankif":[)", "{},", "{}]}", opening("qvzzbwdhwin")},
    {"getGiftList", R"({"ret":0,"gifts":[{"id":1,"itemInfo":")", "pack,21104,1|", R"("}]})",
     [](Play& play) { play.tap("bar", "btYoujia"); }},
    {"s_hd_hebdo_open", R"({"ret":0,"selli":[")", "pack,21104,1|", R"("]})",
     opening("qvhd7daywin")},
    {"s_hd_info", R"({"ret":0,"info":[)", R"("1002,a,1,0,0,,",)", "0]}",
     [](Play& play) { play.enterAgain(); }},
};

using LongRepliesTest = PlayedFixture;

TEST_F(LongRepliesTest, NoWindowMakesMoreThanShows) {
  enter();
  for (const LongReply& each : LONG_REPLIES) {
    std::string reply = each.begin;
    for (int count = 0; count < 1000; ++count) reply += each.entry;
    // The reply has to be in place before the window is reached, because the command may leave on
    // the way there.
    answerNext(each.command, reply + each.end);
    each.reach(*this);
    EXPECT_LT(app::countObjects(client().stage), 1500u) << each.command;
    goHome();
  }
}

}  // namespace
