/*
 * Lists the battle windows to be visited, each with the way that leads there. An entry may name an
 * arrival that prepares the player, an open step made of taps, a then step for afterwards and a
 * rest; what it leaves out keeps its default.
 */
#include "support/play/visit.h"

namespace {

using namespace std::chrono_literals;

// The way over the battle page, by one of its buttons.
auto byButton(const char* id) {
  // The lambda keeps only the pointer, so id must outlive the table; string literals do.
  return [id](Play& play) {
    play.tap("bar", "btFight");
    play.tap("qvwarwindow", id);
  };
}

void fightQuickly(Play& play) {
  byButton("btn_kssj")(play);
  play.tap("qvkuaisuwar", "btn_queren");
}

// Two neighbours talk, in lines that don't fit on one.
void longTalk(Play& play) {
  const auto says = [&](const std::string& who, const std::string& words) {
    // who brings its own separators, so the fields of the speaker end up in the same list as the
    // words.
    play.order("push 2|" + who + "|" + words);
    play.pass(2s);
  };
  says("洛水寒|2|58|48210|70001|常胜将军|||1", "关羽怕哪一路兵法？在下连败三阵，已无计可施。");
  says("风满楼|1|61|52600|70002||||3",
       "幸会幸会！在下风满楼，也在此地练兵，不如结伴同行 \U0001F600\U0001F44D");
}

const Visits battleVisits{{
    {.window = "qvwarwindow", .name = "fight", .rest = 12s},
    {.window = "qvwarwindow", .name = "chat", .open = byButton("btn_spekAll")},
    {.window = "qvwarwindow",
     .name = "long_chat",
     .open = byButton("btn_spekAll"),
     .then = longTalk},
    {.window = "qvwarwindow", .name = "new_role", .arrival = {.player = "newcomer"}},
    {.window = "qvkuaisuwar", .name = "quick", .open = byButton("btn_kssj")},
    {.window = "qvkuaisuwar", .name = "buy", .open = byButton("btn_buy")},
    {.window = "qvbaogaowin", .open = fightQuickly, .rest = 3s},
    {.window = "qvguajishezhiwin", .open = byButton("btn_gjbp")},
    {.window = "qvjinangwin", .data = std::string("333")},
    {.window = "qvwarsaodangwin", .open = byButton("btn_zaodang"), .rest = 3s},
    {.window = "qvwarzdinfowin", .arrival = {.idleFight = true}, .open = byButton("btn_Tongji")},
    {.window = "qvzhuanpanwarwin"},
}};

}  // namespace
