#include "support/played_fixture.h"

namespace {

using namespace std::chrono_literals;

// What he pays is what he was told, also when the price rises under his finger: he buys once, opens
// the offer again before the reply, and taps as that comes.
struct Offer {
  std::string command;  // the purchase
  std::string window, terms, button;
  std::function<void(Play&)> reach;   // from the home page to where the offer can be opened
  std::function<void(Play&)> open{};  // none if it stays open after a purchase
  std::string name{};                 // tells the offers of one window apart
  Arrival arrival{};
  std::string beforePrice{};  // words of its terms, if another number stands before them
};
void PrintTo(const Offer& offer, std::ostream* out) {
  *out << offer.window << " " << offer.name;
}

std::function<void(Play&)> tapping(std::string window, std::string id) {
  return [=](Play& play) { play.tap(window, id); };
}

std::function<void(Play&)> arenaTab(std::string tab) {
  return [=](Play& play) {
    play.open("jingjiWin");
    if (!tab.empty()) play.tap("jingjiWin", tab);
  };
}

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
           play.open("qvbjzbtipinwin", 2031);
           play.tap("qvbjzbtipinwin", "xuanze_btn");
         }},
    {.command = "z_wings_uplv",
     .window = "qvchibangupwin",
     .terms = "cailiaobuzu_text2",
     .button = "up_btn",
     .reach =
         [](Play& play) {
           play.open("qvchibangupwin", 1);
           play.tap("qvchibangupwin", "btn_sel");
         },
     .arrival = {.orders = {R"(veteran {"packdata": "21133,2"})"}}},
    {.command = "z_smelExc_mexc",
     .window = "qvduihuanyt",
     .terms = "text_name2",
     .button = "btn_dh",
     .reach = [](Play& play) { play.open("qvduihuanyt"); }},
    {.command = "s_fuben_zdtzbuy",
     .window = "fubenAlert",
     .terms = "text_buy",
     .button = "btn_queren",
     .reach = reaching("zuduifubenwin"),
     .open = tapping("zuduifubenwin", "btn_buynum"),
     .beforePrice = "花费"},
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
};

struct OfferTest : PlayedFixture, testing::WithParamInterface<Offer> {
  const Offer& offer = GetParam();

  void open() {
    if (offer.open) offer.open(*this);
  }
  void agree() { tap(offer.window, offer.button); }

  // The first number in its terms, or after `beforePrice`; 0 for what is free.
  double price() const {
    const std::string terms = text(offer.window, offer.terms);
    const std::size_t digit = terms.find_first_of("0123456789", terms.find(offer.beforePrice));
    return digit == terms.npos ? 0 : std::stod(terms.substr(digit));
  }
};

TEST_P(OfferTest, CostsWhatItSays) {
  enter(offer.arrival);
  offer.reach(*this);
  open();
  double gold = info().money - price();
  delayReply(5s);
  agree();
  open();
  const double earlier = price();
  commands();
  afterReplyTo(offer.command, [this] { tapAtOnce(offer.window, offer.button); });
  pass(6s);
  EXPECT_EQ(info().money, gold) << "the first purchase";
  EXPECT_EQ(commands().find(offer.command), std::string::npos) << "he had been told another price";
  EXPECT_GT(price(), earlier);

  gold -= price();
  agree();
  EXPECT_EQ(info().money, gold) << "the second purchase";
  expectToAgreeWithTheServer();
}

INSTANTIATE_TEST_SUITE_P(Every, OfferTest, testing::ValuesIn(OFFERS));

}  // namespace
