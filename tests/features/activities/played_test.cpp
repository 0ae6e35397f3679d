/*
 * Plays whole sessions and checks that the rows of the two activity lists open pages, that a
 * bought pack survives a new entry, and that a closed page lets go of its pictures. The fixture
 * scrolls a list until it finds a row by its text and taps it there; followAll repeats this for a
 * list of records and gathers the names of the dialogs on top. The table at the end describes how
 * each command comes to be sent and is handed to NO_DEAD_END.
 */
#include "core/entry_events.h"
#include "display/image.h"
#include "support/dead_ends.h"

namespace {

struct ActivitiesPlayedTest : PlayedFixture {
  void tapRow(const std::string& list, const std::string& name) {
    constexpr int TEXTS_IN_A_ROW = 3;
    // Each search starts from the beginning, wherever the row before left the list, and then goes
    // on in steps of 600.
    scroll(list, -9000);
    for (int step = 0; step < 30; ++step) {
      const auto words = core::splitToKeep(text(list, "item_list_bg"), '|');
      // A row has three texts, so the position of the name divided by 3 is the index of its
      // button: position 6 gives 6 / 3 = 2, the third row.
      if (const auto found = std::ranges::find(words, name); found != words.end())
        return tap(list, "chakan_btn", static_cast<int>(found - words.begin()) / TEXTS_IN_A_ROW);
      scroll(list, 600);
    }
    throw std::runtime_error("no row is called " + name);
  }

  // The pages that the rows open, with a blank after each.
  std::string followAll(const std::string& list, model::UserInfo::Activities activities) {
    std::string pages;
    for (const auto& activity : activities) {
      tapRow(list, activity->name);
      // The dialog on top is taken for the page. It may still be hidden, so its name is read first
      // and then waited for. If the list itself is on top, it stays open, because the next row is
      // looked for in it.
      const std::string page = dialogs().back();
      until([&] { return shows(page); });
      if (page != list) close(page);
      pages += page + " ";
    }
    return pages;
  }
};

TEST_F(ActivitiesPlayedTest, EveryRowOfTheOpeningServersListOpensItsPage) {
  enter();
  tap("bar", "btzhaocaimao");
  EXPECT_EQ(followAll("qvhuodongkaifuwin", info().hd_info_kf_list),
            "qvhdqiandaowin qvhd7daywinnewkf qvhdhuikuikfwin qvhdhuikuikfwin qvjijinwin qvdaywin "
            "qvhd7daywin qvhdhaopingwin ");
}

TEST_F(ActivitiesPlayedTest, EveryRowOfTheListOfActivitiesOpensItsPage) {
  for (const int id : {1006, 1007, 1011, 1012, 1014, 1016, 1017, 1018, 1020, 1023})
    order("activity " + std::to_string(id));
  enter({.player = "newcomer"});
  open("qvhuodongwin");
  EXPECT_EQ(followAll("qvhuodongwin", info().hd_info_list),
            "qvnanhuawin qvzhuanpanwin qvhdzhekouwin qvhdhuikuiwin qvzhuanpanzhaocaiwin "
            "qvvipgiftwin qvshouchongfanli2beiwin qvhdhuikuiwin qvhd7daywinnew rankingpaywin "
            "qvshouchongwin qvshouchongfanliwin qv7dayqianggou qvhdhuikuiwinnew qvhdzhekouwin "
            "qvhdzhekouwin qvhdzhekouwin qvhdzhekouwin qvjijinwin qvdaywin qvhd7daywin "
            "qvhdhaopingwin ");
}

TEST_F(ActivitiesPlayedTest, TheSevenDayPackIsBoughtOnceAndItsDaysArriveWithTheGameData) {
  const auto openThePack = [this] {
    tap("bar", "btzhaocaimao");
    tapRow("qvhuodongkaifuwin", "七日礼包");
  };
  enter();
  const double gold = info().money;
  openThePack();
  EXPECT_NE(text("qvhd7daywin", "time_num_text"), "不限制");
  tap("qvhd7daywin", "buy_btn");
  // Only the price has gone so far. The first day's 300 aren't in the money yet.
  EXPECT_EQ(info().money, gold - 1888);

  core::send(core::GAME_OTHER_START);  // back to the login
  pass(std::chrono::seconds{1});
  // 86400 seconds are one day, so the second day's goods are due as well. From 5000 the money goes
  // to 3112 after the purchase and to 3712 here.
  enter({.orders = {"later 86400"}});
  EXPECT_EQ(info().money, gold - 1888 + 2 * 300);
  openThePack();
  EXPECT_EQ(text("qvhd7daywin", "buy_btn"), "已购买");
  EXPECT_EQ(lastReply("s_hd_hebdo_open").integer("get"), 2);
  expectToAgreeWithTheServer();
}

TEST_F(ActivitiesPlayedTest, APagesTitleAndSceneAreGivenBackWhenItCloses) {
  enter();
  tap("mainwin", "activity_1010");
  until([this] { return shows("qvhdzhekouwin", "zhekkou_title"); });
  until([this] { return shows("qvhdzhekouwin", "activity_discount"); });
  // A weak pointer doesn't keep the sheet alive, so it expires as soon as the page and all other
  // owners have let go of it.
  const auto sheetOf = [this](const char* picture) {
    return std::weak_ptr(part<display::Image>("qvhdzhekouwin", picture).texture().sheet);
  };
  const auto title = sheetOf("zhekkou_title"), scene = sheetOf("activity_discount");
  tap("qvhdzhekouwin", "close_btn");
  pass(std::chrono::seconds{1});
  EXPECT_TRUE(title.expired());
  EXPECT_TRUE(scene.expired());
}

// The function keeps only the pointer, so the name must outlive it, as a literal does.
std::function<void(Play&)> openingOf(const char* window) {
  return [window](Play& play) { play.open(window); };
}

// Where a command needs a page to be open first, reach opens it and send does only the last step.
// Without reach, the opening itself sends the command.
const DeadEnd ACTIVITY_COMMANDS[] = {
    {.command = "s_hd_info", .window = "qvhuodongwin", .send = openingOf("qvhuodongwin")},
    {.command = "wekt_osa_list",
     .window = "qvhuodongkaifuwin",
     .send = [](Play& play) { play.tap("bar", "btzhaocaimao"); }},
    {.command = "z_hd_sevPanBuy", .window = "qv7dayqianggou", .send = openingOf("qv7dayqianggou")},
    {.command = "s_hd_hebdo_open", .window = "qvhd7daywin", .send = openingOf("qvhd7daywin")},
    {.command = "s_hd_hebdo_buy",
     .window = "qvhd7daywin",
     .reach = openingOf("qvhd7daywin"),
     .send = [](Play& play) { play.tap("qvhd7daywin", "buy_btn"); },
     .once = true,
     .except = {"money", "coin", "item 21104"}},  // the first day's goods, which no reply carries
};
NO_DEAD_END(activities, ACTIVITY_COMMANDS);

}  // namespace
