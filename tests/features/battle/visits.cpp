#include "support/play/visit.h"

namespace {

using namespace std::chrono_literals;

// The way over the battle page, by one of its buttons.
auto byButton(const char* id) {
  return [id](Play& play) {
    play.tap("bar", "btFight");
    play.tap("qvwarwindow", id);
  };
}

void fightQuickly(Play& play) {
  byButton("btn_kssj")(play);
  play.tap("qvkuaisuwar", "btn_queren");
}

const Visits battleVisits{{
    {.window = "qvwarwindow", .name = "fight", .rest = 12s},
    {.window = "qvwarwindow", .name = "chat", .open = byButton("btn_spekAll")},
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
