/*
 * Sends the game's passing messages on demand: toasts, system announcements and lines at the top
 * of the screen. Toasts go through alertWindowQV or, when they need another drawing, through
 * raise; announcements travel as an event; the top lines are pushed onto the player's own record.
 * fillMessages starts with fillToasts, so these stand first in the section.
 */
#include "core/events.h"
#include "core/game.h"
#include "features/gallery/shelf.h"
#include "frame/top_alert_frame.h"
#include "model/jdata.h"

namespace gallery {
namespace {

using enum core::ToastColour;

// Adds the "5|" prefix to each message, so callers pass the words alone.
void announce(const std::string& text) {
  core::send(core::OSTREL_MESSAGE, core::Fields(platform::Json{{"msg", "5|" + text}}));
}

core::Fields entry(const char* sender, const char* text, const char* id = "1") {
  return core::Fields(platform::Json{{"fromname", sender}, {"msg", text}, {"fromid", id}});
}

// Returns a reference, because the handlers push onto the live record; lines pushed onto a copy
// would be lost with it.
model::UserInfo& player() {
  return model::JData::getInstance().getMe().info;
}

// The game itself raises only single lines.
void raise(const std::string& text, frame::TopAlertItem::Drawing drawing) {
  frame::TopAlertFrame::getInstance()
      .add<frame::TopAlertItem>(text, Gain, drawing)
      .resetY(core::Game::getInstance().screenHeight / 2.0);
}

void fillToasts(Shelf& shelf) {
  shelf.heading("飘字");
  shelf.action("toast", "一条", [] { core::alertWindowQV("银两不足"); });
  shelf.action("colours", "八色", [] {
    core::alertWindowQV("银两 -1200", Loss);
    core::alertWindowQV("经验 +860", Gain);
    core::alertWindowQV("获得 铁剑", White);
    core::alertWindowQV("获得 环首刀", Green);
    core::alertWindowQV("获得 点钢枪", Blue);
    core::alertWindowQV("获得 古锭刀", Violet);
    core::alertWindowQV("获得 青龙偃月刀", Orange);
    core::alertWindowQV("行囊已满", PaleGold);
  });
  shelf.action("burst", "连发", [] {
    // Raises thirty toasts in one go, from +15 to +450, to show how a crowd of them is handled.
    for (int i = 1; i <= 30; ++i) core::alertWindowQV("战力 +" + std::to_string(i * 15), Gain);
  });
  shelf.action("long_toast", "长文", [] {
    // Two long toasts are followed by a short one, so differing lengths meet.
    core::alertWindowQV("今日的挑战次数已经用完，请明日再来一试身手");
    core::alertWindowQV("军团战将于今晚戌时开启，请各位将军提前整顿兵马，按时到校场集结。");
    core::alertWindowQV("报名成功", Gain);
  });
  using enum frame::TopAlertItem::Drawing;
  shelf.action("marked_toast", "标记",
               [] { raise("获得 <font color='#fb6c27'>青龙偃月刀</font>", Markup); });
  shelf.action("paragraph_toast", "多行", [] {
    raise("军团战将于今晚戌时开启，请各位将军提前整顿兵马，按时到校场集结。", Paragraph);
  });
}

void fillMessages(Shelf& shelf) {
  fillToasts(shelf);

  shelf.heading("系统公告");
  shelf.action("announcement", "公告",
               [] { announce("恭喜[font color='#6bcf00'font]常山云骑[/font]招募到名将赵云！"); });
  shelf.action("latin", "字母", [] {
    announce("S128 服将于 2026-01-05 08:00 至 10:30 维护，礼包码 MORVANE-2026-SPRING");
  });

  shelf.heading("顶部消息");
  shelf.action("top_notice", "通知",
               [] { player().newtopMsg.push(entry("系统", "今日的军团任务已经刷新。", "99")); });
  shelf.action("world_line", "世界",
               [] { player().newwordMsg.push(entry("常山云骑", "虎牢关还缺一位谋士，速来！")); });
  shelf.action("long_line", "长文", [] {
    player().newwordMsg.push(entry(
        "江东小霸王孙郎", "军团战将于今晚戌时开启，请各位将军提前整顿兵马，按时到校场集结。"));
  });
}

const Section messagesSection{110, "messages", "消息", fillMessages};

}  // namespace
}  // namespace gallery
