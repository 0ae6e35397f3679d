/*
 * Lays out buttons for trying the pop-up windows: plain notices, questions, item alerts and text
 * entry, along with the events for a lost connection and for waiting. fillAlerts puts in its own
 * buttons and then lets itemAlerts and textEntries add theirs below. Nothing opens during the
 * filling; the handlers run at the tap, so they carry what they need.
 */
#include "core/events.h"
#include "core/language.h"
#include "features/alerts/shared/item_alerts.h"
#include "features/gallery/shelf.h"
#include "ui/chat_window.h"

namespace gallery {
namespace {

void itemAlerts(Shelf& shelf) {
  shelf.heading("物品提示");
  const auto opens = [&](const char* id, const char* label, const char* name,
                         const alerts::ItemAlert& alert) {
    // Copies the alert into the handler, since the one passed to opens is a temporary that is gone
    // by the time of the tap.
    shelf.action(id, label, [=] { core::openWindow(name, alert); });
  };
  opens("vip", "VIP", "alertvip", {.text = "VIP等级不足，达到VIP3即可使用。"});
  opens("buy", "购买", "alertupdate", {.text = "加速令不足，是否前往购买？", .icon = "item_405"});
  opens("update", "升级", "alertupdate", {.text = "升级需要三个时辰，是否开始？", .fun = [] {}});
}

void textEntries(Shelf& shelf) {
  shelf.heading("文字输入");
  const auto opens = [&](const char* id, const char* label, const ui::TextEntry& entry) {
    shelf.action(id, label, [=] { core::openWindow("qvchatwin", entry); });
  };
  opens("entry", "文字", {.title = "请输入名字", .maxnum = 12, .initstr = "常山云骑"});
  opens("digits", "数字", {.title = "请编辑战力", .maxnum = 8, .type = "juntuanruhui"});
  opens("war", "聊天", {.title = "请输入世界聊天内容", .maxnum = 50, .type = "war"});
}

void fillAlerts(Shelf& shelf) {
  shelf.heading("提示框");
  shelf.action("notice", "通告", [] { core::alertWindowTitle("提示", "行囊已满，请先整理。"); });
  shelf.action("question", "询问", [] {
    core::alertWindowTitle(
        "扩充行囊", "花费<font color='#a05f14'>50金币</font>扩充十格行囊？",
        [] { core::alertWindowTitle("提示", "行囊已经扩充。"); }, true);
  });
  shelf.action("long_alert", "长文", [] {
    std::string text;
    // Joins the same sentence six times, so that a long text meets a long title and button labels
    // of its own.
    for (int i = 0; i < 6; ++i) text += "军团战将于今晚戌时开启，请各位将军提前整顿兵马。";
    core::alertWindowTitle(
        "天下第一军团与四方豪杰的会盟通告", text, [] {}, true, {}, "即刻前往会盟", "稍后再议");
  });
  shelf.action("no_button", "无按钮", [] {
    core::openWindow("alert", core::Alert{.text = "服务器正在维护。", .nobtn = true});
  });
  shelf.action("reconnect", "断线",
               [] { core::send(core::SHOW_RECONNECT, core::Language::getstr("text_neterror")); });
  shelf.action("busy", "等候", [] { core::send(core::SHOW_BUSY); });
  itemAlerts(shelf);
  textEntries(shelf);
}

const Section alertsSection{100, "alerts", "弹窗", fillAlerts};

}  // namespace
}  // namespace gallery
