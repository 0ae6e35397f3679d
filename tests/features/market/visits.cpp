/*
 * Lists the states in which the market's windows are visited, each with the taps and the prepared
 * replies that lead there. Visits without a prepared reply show whatever the server has to offer.
 */
#include "support/play/visit.h"

namespace {

// The reply is prepared before the first tap, because that tap already sends the stall's request.
// Without a tab the visit stays at the stall, and a reply counts only together with its command.
auto market(const char* tab = nullptr, const char* command = nullptr, const char* reply = nullptr) {
  return [=](Play& play) {
    if (command) play.answerNext(command, reply);
    play.tap("mainwin", "btn_1");
    if (tab) play.tap("qvsellmainwin", tab);
  };
}

// The longest names and prices, every kind of mark, and an item that the catalogue lacks.
constexpr const char* ODD_GOODS = R"({"ret":0,"lastt":0,"renum":0,"itlist":
    "1,12446,99999999,coin,1,md5|2,90052,12000,money,9,md5|3,77777,5,money,10,pack,9999"})";

// A refusal and an empty list are separate visits: "closed" has ret 1, while "sold_out" succeeds
// with no goods. The refresh question can only be reached from the open stall, so its visit runs
// the plain one first.
const Visits marketVisits{{
    {.window = "qvsellmainwin", .name = "stall", .open = market()},
    {.window = "qvsellmainwin", .name = "odd", .open = market(nullptr, "s_jysc_open", ODD_GOODS)},
    {.window = "qvsellmainwin",
     .name = "closed",
     .open = market(nullptr, "s_jysc_open", R"({"ret":1})")},
    {.window = "qvsellmainwin",
     .name = "sold_out",
     .open = market(nullptr, "s_jysc_open", R"({"ret":0,"lastt":0,"renum":0,"itlist":""})")},
    {.window = "qvsellmainwin", .name = "coins", .open = market("tab1")},
    {.window = "qvsellmainwin", .name = "dragon_souls", .open = market("tab2")},
    {.window = "qvsellmainwin",
     .name = "no_dragon_souls",
     .open = market("tab2", "s_lhshop_open", R"({"ret":1})")},
    {.window = "qvsellmainwin", .name = "special_offers", .open = market("tab3")},
    {.window = "qvsellmainwin",
     .name = "no_special_offers",
     .open = market("tab3", "thshop", R"({"ret":1})")},
    {.window = "sellAlerted",
     .open =
         [](Play& play) {
           market()(play);
           play.tap("qvsellmainwin", "btn_shuaxi");
         }},
    {.window = "sellshuaxin"},
    {.window = "sellshuoming"},
}};

}  // namespace
