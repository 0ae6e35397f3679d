/*
 * Lists the states in which the draw windows are to be visited, each with the steps that lead
 * there and the time to rest before it counts as settled. The result window is reached through the
 * three windows whose ten-draws fill it, while the reward popup gets its data directly. The small
 * helpers build the steps the rows share.
 */
#include "features/draw/commands.h"
#include "support/play/visit.h"

namespace {

using namespace std::chrono_literals;

// Opens the window, presses its button for ten, and says yes where it asks.
std::function<void(Play&)> tenAtOnce(const char* window, const char* button) {
  // Does not wait after the press; the rest time of the row that uses it covers the flight of the
  // tiles.
  return [=](Play& play) {
    play.open(window);
    play.tap(window, button);
    if (play.shows("alert")) play.tapText("alert", "确定");
  };
}

std::function<void(Play&)> turnOnce(const char* window) {
  // Expects the window to be open already, so it serves as a then step and not as an open step.
  return [=](Play& play) { play.tap(window, "btn_starone"); };
}

draw::WheelRewards doubledRewards() {
  // The resname may be the name of a picture or an item id written as text, as with 21116.
  const auto reward = [](const char* resname, const char* title, int count) {
    return core::Fields({{"resname", resname}, {"title", title}, {"count", count}});
  };
  return {.typa = 1,
          .items = {reward("iconUIMoney", "金币", 300), reward("nui_icon_exp", "经验", 20000),
                    reward("21116", "阵图残片", 1), core::Fields()},
          .bo = 1,
          .str1 = "时来运转，奖励翻倍！"};
}

// A rest of 5s outlasts the landing of ten tiles, and 2300ms outlasts a turn of the pointer, which
// has stopped by 2100ms.
const Visits drawVisits{{
    {.window = "qvnanhuagetwin",
     .name = "battle_wheel",
     .open = tenAtOnce("qvzhuanpanwarwin", "btn_starten"),
     .rest = 5s},
    {.window = "qvnanhuagetwin",
     .name = "lucky_wheel",
     .open = tenAtOnce("qvzhuanpanwin", "btn_starten"),
     .rest = 5s},
    {.window = "qvnanhuagetwin",
     .name = "manuals",
     .open = tenAtOnce("qvnanhuawin", "chou_btn2"),
     .rest = 5s},
    {.window = "qvnanhuawin"},
    {.window = "qvnanhuawin",
     .name = "paid",
     .then = [](Play& play) { play.tap("qvnanhuawin", "chou_btn1"); },
     .rest = 4s},
    {.window = "qvzhuanpanwin"},
    {.window = "qvzhuanpanwin",
     .name = "stopped",
     .then = turnOnce("qvzhuanpanwin"),
     .rest = 2300ms},
    {.window = "qvzhuanpanzhaocaiwin"},
    {.window = "qvzhuanpanzhaocaiwin",
     .name = "stopped",
     .then = turnOnce("qvzhuanpanzhaocaiwin"),
     .rest = 2300ms},
    {.window = "qvzhuanpaizhaocaishopwin"},
    {.window = "qvzhuanpaizhaocaishopwin",
     .name = "end",
     .then = [](Play& play) { play.scroll("qvzhuanpaizhaocaishopwin", 2000); }},
    {.window = "qvzhuanpaizhaocaishopwin",
     .name = "refused",
     .open =
         [](Play& play) {
           // Opening the shop sends this command, so the refusal must be in place before open is
           // called.
           play.answerNext("z_luckyCat_shOpen", R"({"ret":1})");
           play.open("qvzhuanpaizhaocaishopwin");
         }},
    {.window = "zpgetitemwin", .name = "icons", .data = doubledRewards()},
    {.window = "zpgetitemwin",
     .name = "text",
     .data = draw::WheelRewards{.str1 = "这一转与宝物擦肩而过。"}},
}};

}  // namespace
