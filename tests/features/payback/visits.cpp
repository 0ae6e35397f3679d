/*
 * Lists the states of the payback windows to visit, from a plain opening to replies that are
 * empty, refused or very long. Forged replies are queued before the window opens, because opening
 * it sends the request they answer. Where several entries share a window, their names tell them
 * apart.
 */
#include "support/play/visit.h"

namespace {

// The total lies far above the last of seven thresholds, and five gifts with large counts stand
// before the underscore, so the bar, the tiles and the note are filled at once.
void openTheLongestPayback(Play& play) {
  play.answerNext("s_hd_cum", R"({"ret":0,"actime":"1767571200,1768176000","ljmoney":99999999,
      "stmoney":"1200,6000,20000,100000,200000,1000000,2000000",
      "accon":"活动期间累计充值，每满一档，便有一份厚礼送到帐下。各档可以兼得，每个角色每档只可领取一次；奖励由驿使送达，请主公留意邮件，逾期不候。",
      "desc":"coin,0,99999999|money,0,100000|pack,21119,9999|gem,20209,99|pack,21103,1_pack,1,1"})");
  play.open("qvhdhuikuiwin", 1);
}

void openAnEmptyRanking(Play& play) {
  play.answerNext("z_hd_payRank", R"({"ret":0,"info":[]})");
  play.open("rankingpaywin");
}

// A ret of 1 is a failed request, unlike the empty ranking above, which succeeds with ret 0 and no
// rows. The closure copies the pointers and not the texts, so both must outlive the visit; the
// calls below pass literals.
std::function<void(Play&)> refused(const char* window, const char* command) {
  return [=](Play& play) {
    play.answerNext(command, R"({"ret":1})");
    play.open(window);
  };
}

const Visits paybackVisits{{
    {.window = "qvhdhuikuiwin", .name = "recharged", .data = 1},
    {.window = "qvhdhuikuiwin", .name = "spent", .data = 2},
    {.window = "qvhdhuikuiwin", .name = "new_role", .arrival = {.player = "newcomer"}, .data = 1},
    {.window = "qvhdhuikuiwin", .name = "longest", .open = openTheLongestPayback},
    {.window = "qvhdhuikuiwinnew", .data = 3},
    {.window = "qvhdhuikuikfwin", .name = "recharged", .data = 1},
    {.window = "qvhdhuikuikfwin", .name = "spent", .data = 2},
    {.window = "qvhd7daywinnew"},
    {.window = "qvhd7daywinnewkf"},
    {.window = "qvhd7daywinnewkf",
     .name = "refused",
     .open = refused("qvhd7daywinnewkf", "wekt_osa_sevpay")},
    {.window = "qvshouchongwin", .arrival = {.player = "newcomer"}},
    {.window = "qvshouchongfanliwin"},
    {.window = "qvshouchongfanli2beiwin", .arrival = {.orders = {"recharge 6"}}},
    {.window = "qvshouchongfanli2beiwin",
     .name = "claimed",
     .then = [](Play& play) { play.scroll("qvshouchongfanli2beiwin", 1260); }},
    {.window = "rankingpaywin"},
    {.window = "rankingpaywin",
     .name = "end",
     .then = [](Play& play) { play.scroll("rankingpaywin", 5000); }},
    {.window = "rankingpaywin", .name = "details", .data = 1},
    {.window = "rankingpaywin", .name = "empty", .open = openAnEmptyRanking},
    {.window = "rankingpaywin",
     .name = "refused",
     .open = refused("rankingpaywin", "z_hd_payRank")},
    {.window = "qvczlibaowin"},
}};

}  // namespace
