/*
 * Sends a command for one thing, opens the window for another, and then lets the first reply come:
 * the words in the window must stay as they were. Then the same command is sent for what the
 * window does show, and its reply must change them. The fixture fills the bag and the roster with
 * pairs, so that both things of a row exist. A row holds the window, the two things, how to ask,
 * how to open and the reply. All rows run in one test on one fixture, so what a reply changes in
 * the bag is still changed for the rows after it.
 */
#include "features/crafts/commands.h"
#include "features/cultivation/commands.h"
#include "features/equipment/commands.h"
#include "features/gates/commands.h"
#include "features/gems/commands.h"
#include "features/generals/commands.h"
#include "features/mine/commands.h"
#include "features/nation/stronghold/commands.h"
#include "features/token/commands.h"
#include "support/block_fixture.h"
#include "support/dialog_fixture.h"

namespace {

using model::WarSkillLibQV;
using platform::Json;

constexpr const char *STATUS = "qvtyzhankuangwin", *SLOT = "qvwakuangstarwin";

// Windows that show one thing of several, over a bag and a roster that have two of each.
struct LateRepliesTest : DialogFixture {
  LateRepliesTest()
      : DialogFixture({"qvbaoshiZhuanhua", "qvbaoshiFenjie", "qvdianhuahecheng", "qvzbwearwin",
                       "qvzbwearwinhas", "qvwjzbwearwinhas", "zhbeilonghun", "qvbingfaleanwin",
                       "qvbingfaleveupwin", "qvxiushentangxiulianwin", "zhbeixilianWin", SLOT,
                       STATUS}) {
    info.zhenying = 1;
    me.packlib_new.setBaoshiData("20036,9,0|20046,9,0");
    // The recipe row finds these two by adding its number to 21099: recipe 1 gives 21100, recipe 2
    // gives 21101.
    me.buySetPack(21100, 40);
    me.buySetPack(21101, 40);
    for (const int position : {1, 2}) {
      // The ids follow a scheme that the replies rely on. Position 2 gets piece 2, which is worn,
      // the spare piece 12 and the general's piece 22, so "id2":1% becomes 12 and "zbid":2%
      // becomes 22.
      own(position, {{"itemid", heroGearFor(position)}, {"status", position}});
      own(10 + position, {{"itemid", heroGearFor(position)}});
      own(20 + position, {{"itemid", 90043}, {"status", 3}});
      // The tokens have the ids 1 and 2 as well, like the first pieces of gear. That is why the
      // token row also passes TOKEN when it looks one up.
      me.packlib_new.setPackLunhunData(
          {core::Fields(Json{{"id", position}, {"tokid", 21103}, {"stone", "0,0,0,0,0,0,0"}})});
      me.addWujiang(core::Fields(Json{{"id", position}, {"info", {{"itemid", 11011}}}}));
    }
  }

  void own(int id, Json row) {
    row["id"] = id;
    me.packlib_new.setData({core::Fields(std::move(row))});
  }
  // Takes the first piece of hero gear for the position among the items 10011 to 10099, and
  // returns 0 if there is none.
  static int heroGearFor(int position) {
    for (int item = 10011; item < 10100; ++item)
      if (const auto gear = model::ItemLib::getInstance().getItem(item);
          gear && gear->isHeroGear() && gear->position == position)
        return item;
    return 0;
  }
  static WarSkillLibQV::Skill tactic(int id) { return WarSkillLibQV::getInstance().getById(id); }

  std::string shown(const char* window) {
    // A closed window counts as words of its own. So a late reply that closes the window fails the
    // first check, while closing it is a valid answer to the window's own command.
    if (!dialog(window)) return "closed";
    return core::join(BlockFixture::wordsOf(*dialog(window)), " ");
  }
};

// The reply is a template for both commands of a row. Where the two need different keys, as with
// hughlv for 1 and injurylv for 3, ownReply serves the second.
struct LateReply {
  const char* window;
  int earlier, now;        // what is asked for first, and what the window shows by then
  void (*ask)(int which);  // as the window does
  const char* reply;       // with % for what was asked for
  std::function<void(LateRepliesTest&, int which)> open;
  const char* ownReply = nullptr;  // where it needs other keys
};

// A tab of the battle status, or its rewards, for a stronghold.
std::function<void(LateRepliesTest&, int)> status(std::int32_t kind, const char* tab) {
  // Holds the tab's name by pointer, so pass a literal. The tap follows the opening, as the tab
  // belongs to the window just opened.
  return [=](LateRepliesTest& test, int city) {
    core::openWindow(STATUS, nation::stronghold::StatusRequest{city, kind});
    test.tapOn(tab);
  };
}

model::PackItemLibQV::Row pieceOf(int id) {
  return model::JData::getInstance().getMe().packlib_new.getItembyphpid(id);
}
// Wraps the call because ask is a plain function of one number, while the mine wants a pair. The
// 40 is the same in openSlot, so the slot alone tells the two commands apart.
void digIn(int slot) {
  mine::ui_kuang_wanet({40, slot});
}
void stopDiggingIn(int slot) {
  mine::ui_kuang_stopnet({40, slot});
}
// Takes the fixture without using it, to fit the type of open.
void openSlot(LateRepliesTest&, int slot) {
  core::openWindow(SLOT, mine::SlotView{{40, slot}});
}

void openWorn(LateRepliesTest& test, int general, int piece) {
  const auto row = test.me.packlib_new.getwjzbItembyphpid(20 + piece);
  // Puts the piece back on, since the replies of an earlier row may have taken it off. Both rows
  // with this window use the pieces 21 and 22.
  row->status = 3;
  core::openWindow("qvwjzbwearwinhas", generals::GearSlot{.manid = general, .packdata = row});
}

const LateReply LATE_REPLIES[] = {
    {"qvbaoshiZhuanhua", 20036, 20046, [](int gem) { gems::ui_s_gem_zh_net(gem, 20037); },
     R"({"ret":0,"itemid":%,"zhitemid":20037,"zhitemcount":1})",
     [](auto& test, int gem) {
       core::openWindow("qvbaoshiZhuanhua", test.me.packlib_new.getItem(gem));
     }},
    {"qvbaoshiFenjie", 20036, 20046, [](int gem) { gems::ui_s_gem_fj_net(gem, 1); }, R"({"ret":1})",
     [](auto& test, int gem) {
       core::openWindow("qvbaoshiFenjie", test.me.packlib_new.getItem(gem));
     }},
    {"qvdianhuahecheng", 1, 2, [](int recipe) { crafts::ui_s_dianhua_hecheng_net(recipe, 1); },
     R"({"ret":1})",
     [](auto& test, int recipe) {
       core::openWindow("qvdianhuahecheng", test.me.packlib_new.getItem(21099 + recipe));
     }},
    {"qvzbwearwin", 1, 2, [](int position) { equipment::ui_zb_wear(position, position); },
     R"({"ret":0,"id":%,"index":%})",
     [](auto&, int position) { core::openWindow("qvzbwearwin", equipment::GearPick{position}); }},
    {"qvzbwearwinhas", 1, 2, [](int piece) { equipment::ui_zb_wearoff(piece, piece); },
     R"({"ret":0,"id":%})",
     [](auto& test, int piece) {
       core::openWindow("qvzbwearwinhas", test.me.packlib_new.getItembyphpid(piece));
     }},
    {"qvwjzbwearwinhas", 1, 2,
     [](int general) { generals::ui_wj_zb_off_net(20 + general, 3, std::to_string(general)); },
     R"({"ret":0,"wj_id":%,"zbid":2%,"place":3})",
     [](auto& test, int general) { openWorn(test, general, general); }},
    {"qvwjzbwearwinhas", 1, 2,  // two pieces of one general
     [](int piece) { generals::ui_wj_zb_off_net(20 + piece, 3, "1"); },
     R"({"ret":0,"wj_id":1,"zbid":2%,"place":3})",
     [](auto& test, int piece) { openWorn(test, 1, piece); }},
    {"zhbeilonghun", 1, 2, token::ui_s_token_wear_net, R"({"ret":0,"id":%,"zhanli":1})",
     [](auto& test, int id) {
       core::openWindow("zhbeilonghun",
                        test.me.packlib_new.getItembyphpid(id, model::ShopItemDataQV::TOKEN));
     }},
    {"qvbingfaleanwin", 120200, 120300, cultivation::skill_study, R"({"ret":0,"jid":%,"id":9})",
     [](auto& test, int id) {
       core::openWindow("qvbingfaleanwin", cultivation::TacticBook{test.tactic(id)});
     }},
    {"qvbingfaleveupwin", 101101, 102101, cultivation::skill_up, R"({"ret":0,"old":%,"jid":%})",
     [](auto& test, int id) { core::openWindow("qvbingfaleveupwin", test.tactic(id)); }},
    {"qvxiushentangxiulianwin", 1, 3, gates::ui_xiushentang_uplv, R"({"ret":0,"t":1,"hughlv":5})",
     [](auto&, int t) { core::openWindow("qvxiushentangxiulianwin", t + 1); },
     R"({"ret":0,"t":3,"injurylv":5})"},
    {SLOT, 4, 5, digIn, R"({"ret":0,"info":"no"})", openSlot},
    {SLOT, 4, 5, stopDiggingIn, R"({"ret":0})", openSlot},
    {"qvzbwearwinhas", 1, 2, [](int piece) { crafts::ui_dz_zy_net(piece, 10 + piece); },
     R"({"ret":0,"id":%,"id2":1%})",
     [](auto& test, int piece) {
       core::openWindow("qvzbwearwinhas", test.me.packlib_new.getItembyphpid(piece));
     }},
    {"zhbeixilianWin", 1, 2, [](int piece) { crafts::refine(pieceOf(piece), "3"); },
     R"({"ret":0,"id":%,"new":{"3":"9,0,0,70"}})",
     [](auto&, int piece) { core::openWindow("zhbeixilianWin", pieceOf(piece)); }},
    {STATUS, 1, 2, nation::stronghold::ui_ty_zk_1net,
     R"({"ret":0,"list":[{"gjinfo":"1,300,3,200"}]})", status(1, "tab0")},
    {STATUS, 1, 2, nation::stronghold::ui_ty_zk_2net,
     R"({"ret":0,"myrank":3,"mygredit":9,"list":[{"username":"甲%"}]})", status(1, "tab1")},
    {STATUS, 1, 2, nation::stronghold::ui_ty_zk_3net, R"({"ret":0,"list":[{"name":"乙%"}]})",
     status(1, "tab2")},
    {STATUS, 1, 2,
     [](int city) {
       // Wrapped because the call needs the kind of gift besides the city.
       nation::stronghold::ui_ty_wingift_net(city, nation::stronghold::Gift::Status);
     },
     R"({"ret":0,"is":"0,0,0"})", status(2, "tab3")},
};

// On a slow line the player has closed a window and opened it for something else before the reply.
TEST_F(LateRepliesTest, AReplyChangesOnlyTheWindowOfWhatWasAskedFor) {
  for (const auto& [window, earlier, now, ask, reply, open, ownReply] : LATE_REPLIES) {
    SCOPED_TRACE(window + std::string(" ") + reply);
    // Puts the number in place of each %: with 2, {"id":%,"id2":1%} becomes {"id":2,"id2":12}.
    const auto about = [](const char* json, int which) {
      return core::join(core::splitToKeep(json, '%'), std::to_string(which));
    };
    // Asked before the window opens, so the reply is still due when the window shows the other
    // thing.
    ask(earlier);
    open(*this, now);
    // Taken after the opening and before the reply, so a difference below comes from the reply.
    const std::string before = shown(window);
    answer(about(reply, earlier));
    EXPECT_EQ(shown(window), before);

    forgetCommands();
    // The counterpart, without which a window that ignores all replies would pass. It compares
    // with the same words as above, which the late reply has left alone.
    ask(now);
    answer(about(ownReply ? ownReply : reply, now));
    EXPECT_NE(shown(window), before);
    // Several rows share a window, so it is closed here for the next row to open it for its own
    // thing.
    core::send(core::CLOSE_WINDOW, window);
    forgetCommands();
  }
}

}  // namespace
