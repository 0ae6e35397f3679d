#include "core/events.h"
#include "core/language.h"
#include "features/gallery/shelf.h"

namespace gallery {
namespace {

void fill(Shelf& shelf) {
  shelf.heading("提示框");
  shelf.action("notice", "通告", [] { core::alertWindowTitle("提示", "背包已满，请先整理。"); });
  shelf.action("question", "询问", [] {
    core::alertWindowTitle(
        "扩充背包", "花费<font color='#a05f14'>50金币</font>扩充十格背包？",
        [] { core::alertWindowTitle("提示", "背包已经扩充。"); }, true);
  });
  shelf.action("long_alert", "长文", [] {
    std::string text;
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
}

const Section section{100, "alerts", "弹窗", fill};

}  // namespace
}  // namespace gallery
