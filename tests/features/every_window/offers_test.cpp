/*
 * Checks for each row of a table that a purchase costs the price on show, even while an earlier
 * purchase still waits for its reply. A row says how to reach the offer, how to open it, where its
 * price stands and which button agrees. The fixture reads the price out of the window's text, and
 * both tests compare the player's gold with the prices read before the taps. Replies are delayed
 * only after the offer is open, so that the way there runs at normal speed.
 */
#include "support/played_fixture.h"

namespace {

using namespace std::chrono_literals;

// What he pays is what he was told, also when the price rises under his finger: he buys once, opens
// the offer again before the reply, and taps as that comes.
struct Offer {
  // The rows of OFFERS name these members in their initializers, and C++ wants them there in the
  // order of declaration.
  std::string command;  // the purchase
  std::string window, terms, button;
  std::function<void(Play&)> reach;   // from the home page to where the offer can be opened
  std::function<void(Play&)> open{};  // none if it stays open after a purchase
  std::string name{};                 // tells the offers of one window apart
  Arrival arrival{};
  std::function<void(Play&)> buyFirst{};  // if he buys the first time at another place
  std::string news{};                     // the dialog that the reply opens over the offer
};
// GoogleTest finds this function through the type's namespace and uses it to describe the
// parameter, where it would otherwise print bytes.
void PrintTo(const Offer& offer, std::ostream* out) {
  *out << offer.window << " " << offer.name;
}

// The strings are captured by value, as the returned function runs long after the arguments are
// gone.
std::function<void(Play&)> tapping(std::string window, std::string id) {
  return [=](Play& play) { play.tap(window, id); };
}

std::function<void(Play&)> arenaTab(std::string tab) {
  return [=](Play& play) {
    play.open("jingjiWin");
    // An empty tab leaves the window on the one with which it opens.
    if (!tab.empty()) play.tap("jingjiWin", tab);
  };
}

// One purchase is sold under three tabs. The tab serves both as the way there and as the name that
// tells the rows apart.
const auto anAttempt = [](std::string tab) {
  return Offer{.command = "s_rodeo_tzbuy",
               .window = "qvjingjicishuwin",
               .terms = "text_info",
               .button = "btn_queding",
               .reach = arenaTab(tab),
               .open = tapping("jingjiWin", "button_buy"),
               .name = tab};
};

std::function<void(Play&)> reaching(std::string window) {
  return [=](Play& play) { play.open(window); };
}

void toTheBattle(Play& play) {
  play.tap("bar", "btFight");
}

void toTheCity(Play& play) {
  play.open("qvtyinfowin", 3);
  play.tap("qvtyinfowin", "btn_dashangj");
}

void toTenManuals(Play& play) {
  play.open("qvnanhuawin");
  play.tap("qvnanhuawin", "chou_btn2");
  play.tap("alert", "ok_btn");
}

const Offer OFFERS[] = {
    anAttempt(""),
    anAttempt("tab1"),
    anAttempt("tab2"),
    {.command = "wj_zb_tp",
     .window = "qvbjzbtipinwin",
     .terms = "yuanbao_text",
     .button = "btn_tipin",
     .reach = [](Play&) {},
     .open =
         [](Play& play) {
           // The tests call open twice, before and after the first purchase, so the choice that
           // follows the opening has to be repeated here and can't stand in reach.
           play.open("qvbjzbtipinwin", 2031);
           play.tap("qvbjzbtipinwin", "xuanze_btn");
         }},
    {.command = "z_wings_uplv",
     .window = "qvchibangupwin",
     .terms = "cailiaobuzu_text2",
     .button = "up_btn",
     .reach =
         [](Play& play) {
           // This row has no open: the window stays, and its terms are read again in place.
           play.open("qvchibangupwin", 1);
           play.tap("qvchibangupwin", "btn_sel");
         },
     .arrival = {.orders = {R"(veteran {"packdata": "21133,2"})"}}},
    {.command = "z_smelExc_mexc",
     .window = "qvduihuanyt",
     .terms = "text_name2",
     .button = "btn_dh",
     .reach = reaching("qvduihuanyt")},
    {.command = "s_fuben_zdtzbuy",
     .window = "fubenAlert",
     .terms = "text_buy",
     .button = "btn_queren",
     .reach = reaching("zuduifubenwin"),
     .open = tapping("zuduifubenwin", "btn_buynum")},
    {.command = "z_jsrh_buynum",
     .window = "qvjiangshanruhuabuywin",
     .terms = "text_info",
     .button = "btn_queding",
     .reach = reaching("qvjiangshanruhuawin"),
     .open = tapping("qvjiangshanruhuawin", "button_buy")},
    {.command = "fd_max",
     .window = "friendkuochong",
     .terms = "moneytext",
     .button = "btn_queren",
     .reach = reaching("friendQV"),
     .open = tapping("friendQV", "button_kuozhan")},
    {.command = "qiyu_reset",
     .window = "qvzzgaimingwin",
     .terms = "text_price",
     .button = "btn_ok",
     .reach = reaching("qvzzqiyuwin"),
     .open = tapping("qvzzqiyuwin", "btn_change")},
    {.command = "s_fuben_buytz",
     .window = "qvkuaisuwar",
     .terms = "text_info",
     .button = "btn_queren",
     .reach = toTheBattle,
     .open = tapping("qvwarwindow", "btn_buy"),
     .name = "a try"},
    {.command = "s_war_guaji",
     .window = "qvkuaisuwar",
     .terms = "text_info",
     .button = "btn_queren",
     .reach = toTheBattle,
     .open = tapping("qvwarwindow", "btn_kssj"),
     .name = "a quick battle",
     .news = "qvbaogaowin"},
    {.command = "kuang_buy_time",
     .window = "qvkuangbuytime",
     .terms = "text_info",
     .button = "btn_ok",
     .reach = reaching("qvkuangwin"),
     .open = tapping("qvkuangwin", "btn_buy")},
    {.command = "s_taskxs_refresh",
     .window = "alert",
     .terms = "text",
     .button = "ok_btn",
     .reach =
         [](Play& play) {
           play.open("Task");
           play.tap("Task", "tab3");
         },
     .open = tapping("Task", "shuaxin_btn"),
     .name = "new bounties"},
    {.command = "s_jysc_refresh",
     .window = "sellAlerted",
     .terms = "text_info",
     .button = "button_queding",
     .reach = tapping("mainwin", "btn_1"),
     .open = tapping("qvsellmainwin", "btn_shuaxi")},
    {.command = "s_ty_lc_up",
     .window = "qvtylckrwin",
     .terms = "text_needmony",
     .button = "btn_cuilian",
     .reach = reaching("qvtyliangcangtwin"),
     .open = tapping("qvtyliangcangtwin", "granary")},
    {.command = "ty_dsj",
     .window = "qvtyinfowin",
     .terms = "text_dsj_ned1",
     .button = "btn_sj_gm1",
     .reach = toTheCity,
     .name = "the great merchant",
     .arrival = {.orders = {R"(veteran {"vip": 5})"}}},
    {.command = "s_meridian_dantian",
     .window = "qvcuilian",
     .terms = "text_needmony",
     .button = "btn_cuilian",
     .reach = [](Play& play) { play.tap("bar", "btBingfa"); },
     .open = reaching("qvcuilian")},
    {.command = "slc",
     .window = "qvnanhuawin",
     .terms = "danchou_static_text",
     .button = "chou_btn1",
     .reach = toTenManuals,
     .buyFirst =
         [](Play& play) {
           // The first purchase is made in the window that lies on top, which is then closed to
           // uncover the offer. The expected gold still comes from the terms of the offer, so both
           // places must ask the same price.
           play.tap("qvnanhuagetwin", "chou_btn1");
           play.close("qvnanhuagetwin");
         }},
};

struct OfferTest : PlayedFixture, testing::WithParamInterface<Offer> {
  // The parameter belongs to GoogleTest and outlives the test, so a reference is enough.
  const Offer& offer = GetParam();

  void open() {
    if (offer.open) offer.open(*this);
  }
  void agree() { tap(offer.window, offer.button); }

  // The gold that its terms name, or else their first number; 0 for what is free.
  double price() const {
    constexpr const char* DIGITS = "0123456789";
    // Hidden terms count as free, whatever text they still hold.
    if (!shows(offer.window, offer.terms)) return 0;
    // From "3次50金币" everything up to the last byte before 金币 that is no digit is erased, which
    // leaves "50金币" and gives 50 instead of 3. The digits must touch the word for this. If the
    // text starts with the number, the search finds nothing, npos + 1 wraps to 0, and nothing is
    // erased.
    std::string terms = text(offer.window, offer.terms);
    if (const std::size_t gold = terms.find("金币"); gold != terms.npos && gold > 0)
      terms.erase(0, terms.find_last_not_of(DIGITS, gold - 1) + 1);
    const std::size_t digit = terms.find_first_of(DIGITS);
    return digit == terms.npos ? 0 : std::stod(terms.substr(digit));
  }
};

TEST_P(OfferTest, CostsWhatItSays) {
  enter(offer.arrival);
  offer.reach(*this);
  open();
  // What must be left after one purchase at the price now on show. It has to be read before the
  // tap, since the terms change with the purchase.
  double gold = info().money - price();
  delayReply(5s);
  offer.buyFirst ? offer.buyFirst(*this) : agree();
  open();
  // The price that he sees while the first reply is still under way.
  const double earlier = price();
  // Reading the commands also empties the record, so the search further down can't find the first
  // purchase.
  commands();
  // This is only registered here and runs during the pass below. Where the reply opens a dialog
  // over the offer there is no tap, and the dialog is closed before the price is read again.
  afterReplyTo(offer.command, [this] {
    if (offer.news.empty()) tapAtOnce(offer.window, offer.button);
  });
  // Six seconds outlast the delay of five, so the reply and the tap that follows it are both over.
  pass(6s);
  if (!offer.news.empty()) close(offer.news);
  EXPECT_EQ(info().money, gold) << "the first purchase";
  EXPECT_EQ(commands().find(offer.command), std::string::npos) << "he had been told another price";
  EXPECT_GT(price(), earlier);

  // The second purchase goes at the risen price. With 1000 gold and prices of 20 and then 40, the
  // first check expects 980 and this one 940.
  gold -= price();
  agree();
  EXPECT_EQ(info().money, gold) << "the second purchase";
  expectToAgreeWithTheServer();
}

// He agrees once more, to the price that he still sees.
TEST_P(OfferTest, IsBoughtAtNoOtherPriceBeforeTheReply) {
  enter(offer.arrival);
  offer.reach(*this);
  open();
  const double gold = info().money - price();
  delayReply(5s);
  offer.buyFirst ? offer.buyFirst(*this) : agree();
  open();
  // This tap falls within the five seconds of delay. Only one price may be gone in the end, so it
  // must not lead to a second payment.
  tapAtOnce(offer.window, offer.button);
  pass(8s);
  EXPECT_EQ(info().money, gold);
  expectToAgreeWithTheServer();
}

// Without a name generator the tests are numbered by row; the text from PrintTo tells which offer
// a number means.
INSTANTIATE_TEST_SUITE_P(Every, OfferTest, testing::ValuesIn(OFFERS));

}  // namespace
