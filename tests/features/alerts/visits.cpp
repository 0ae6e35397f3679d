/*
 * Lists the states in which the alert windows and the text entry window are visited. Each entry
 * names a window and, where it needs one, the data it opens with; further entries for the same
 * window carry a name that tells them apart.
 */
#include "core/events.h"
#include "features/alerts/shared/item_alerts.h"
#include "support/play/visit.h"
#include "ui/chat_window.h"

namespace {

// Six times 24 characters of three UTF-8 bytes each make 432 bytes. Where it is cut below, substr
// counts bytes: 150 of them are 50 whole characters, the same number as maxnum there. A length
// that is no multiple of three would split a character.
std::string longestText() {
  std::string text;
  for (int line = 0; line < 6; ++line) text += "军团战将于今晚戌时开启，请各位将军提前整顿兵马。";
  return text;
}

const Visits alertVisits{{
    {.window = "alert", .data = core::Alert{.text = "行囊已满，请先整理。", .title = "提示"}},
    {.window = "alert",
     .name = "longest",
     .data = core::Alert{.text = longestText(),
                         .title = "天下第一军团与四方豪杰的会盟通告",
                         .fun = [] {},
                         .cancel = true}},
    {.window = "alert",
     .name = "untitled",
     .data = core::Alert{.text = "花费50金币刷新商品？", .fun = [] {}, .cancel = true}},
    {.window = "alertvip", .data = alerts::ItemAlert{.text = "VIP等级不足，达到VIP3即可使用。"}},
    {.window = "alertupdate",
     .data = alerts::ItemAlert{.text = "加速令不足，是否前往购买？", .icon = "item_405"}},
    {.window = "alertupdate",
     .name = "longest",
     .data = alerts::ItemAlert{.text = longestText(), .fun = [] {}}},
    {.window = "qvchatwin",
     .data = ui::TextEntry{.title = "请输入名字", .maxnum = 12, .initstr = "常山云骑"}},
    {.window = "qvchatwin", .name = "empty"},
    {.window = "qvchatwin",
     .name = "longest",
     .data = ui::TextEntry{.title = "[和西凉锦马超孟起将军的私聊]",
                           .maxnum = 50,
                           .type = "war",
                           .initstr = longestText().substr(0, 150)}},
}};

}  // namespace
