/*
 * Shows the older widgets: hints, buttons, tick boxes, frame pictures, gauges, texts and the
 * work-time popup. fillOlderWidgets runs five parts in turn, each adding its own heading and
 * samples to the one shelf. Hints and corner marks are put inside a room, so that the layout has
 * something fixed to measure.
 */
#include "core/language.h"
#include "features/gallery/shelf.h"
#include "frame/layers.h"
#include "frame/town/work_time_frame.h"
#include "resources/res_lib.h"
#include "ui/lists/scroll_container.h"
#include "ui/widgets/gauges.h"
#include "ui/widgets/hints.h"
#include "ui/widgets/older_buttons.h"

namespace gallery {
namespace {

constexpr display::Rgb PALE = 0xFFEEC9;

// Reserves room on the shelf for a widget that moves, or has no size until it is on the stage.
display::Container& room(Shelf& shelf, const char* caption, double width, double height) {
  auto room = std::make_unique<display::Container>();
  // Alpha 0 keeps the quad unseen, yet it still gives the container its bounds, which
  // Shelf::arrange needs.
  room->add<display::Quad>(width, height).setAlpha(0);
  return shelf.place(caption, std::move(room));
}

void hints(Shelf& shelf) {
  shelf.heading("指引");
  for (const char* direction : {"down", "up", "left", "right", "leftup", "rightup", "rightdown"})
    room(shelf, direction, 220, 220).add<ui::HintEffect>(direction).moveTo(110, 110);
  shelf.place<ui::HintTextBg>("气泡", 640, 170, "点击此处招募第一位部将，随主公一同出征。");
  shelf.place<ui::HintTextBg>("空", 300, 170);
  // Tries two phrases from the language table, a single character and the empty word, which gets
  // its own caption.
  for (const std::string& word : {core::Language::getstr("qv_ac_278"), std::string("领"),
                                  core::Language::getstr("qv_ac_279"), std::string()}) {
    auto& corner = room(shelf, word.empty() ? "空" : "角标", 220, 120);
    auto& button = corner.add<ui::BrelNewButton>("AbuttonCommonBlue", "兵法");
    button.resize(190, 100);
    button.setY(20);
    corner.add<ui::QVGameTip>(word).setX(145);
  }
}

void buttons(Shelf& shelf) {
  shelf.heading("旧式按钮");
  const auto button = [&](const char* caption, const char* label, const char* down) -> auto& {
    auto made = std::make_unique<ui::BrelButton>("AbuttonCommonBlue", label, down);
    made->textSize(36);
    // Brings the button to a width of 220 whatever its own: one 440 wide is halved. It comes
    // before place, which lays the piece out by its size.
    made->scale(220 / made->width());
    return shelf.place(caption, std::move(made));
  };
  button("平常", "整理", "");
  Shelf::press(button("按下", "整理", ""));
  Shelf::press(button("按下换图", "整理", "AbuttonCommonRed"));
  button("叠图", "", "").TopPic("nui_icon_coin", 60);

  // Makes one box unticked and one ticked; a tap turns over the state of the box it belongs to.
  for (const bool on : {false, true}) {
    auto box = std::make_unique<ui::BrelComBox>();
    box->setText("记住密码");
    box->check(on);
    auto& placed = shelf.place(on ? "已选" : "未选", std::move(box));
    shelf.onTap(placed, [&placed] { placed.check(!placed.checkValue()); });
  }
}

void pictures(Shelf& shelf) {
  shelf.heading("帧与量表");
  const auto frames = resources::ResLib::getInstance().getTextures("effect", "loading_net_");
  shelf.place<ui::BrelMovieClip>("连播", frames);
  shelf.place<ui::MultiImage>("单帧", "effect", "loading_net_", std::vector<display::Point>{}, true)
      .displayImg(3);
  shelf.place<ui::Gauge>("横 60%", ui::picture("nui_icon_alert")).ratio(0.6);
  shelf.place<ui::HGauge>("竖 60%", ui::picture("nui_icon_alert")).ratio(0.6);
}

void texts(Shelf& shelf) {
  shelf.heading("旧式文字");
  shelf.place<ui::BrelText>("单行", PALE, 0x663300, 40, "卧龙凤雏");
  // Built for five characters and then given nine, so the text has to shrink into the box it
  // started with, as the caption says.
  shelf.place<ui::BrelText>("缩入原框", PALE, ui::NO_OUTLINE, 40, "鞠躬尽瘁死", "Sans", true, true)
      .text("鞠躬尽瘁，死而后已");
  shelf.place<ui::BrelHTMLText>("带标记", 480, 40, PALE, ui::NO_OUTLINE, 36,
                                "<font color='#e2bd73'>关云长</font>获得了青龙偃月刀");

  std::string rules;
  for (int day = 1; day <= 12; ++day)
    rules += "<font size='36' color='#a05f14'>第" + std::to_string(day) +
             "日</font><br><font size='32'>活动期间每日登录即可领取犒赏，连续登录所得更丰；"
             "未领取的奖励将于次日以邮件送达。</font><br>";
  auto& paper = shelf.place<ui::BrelPanel>("长文", "AframeBox10", Shelf::WIDTH, 420);
  // Leaves 20 at each side of the paper and 15 above and below.
  auto& view = paper.add<ui::ScrollContainer>(Shelf::WIDTH - 40, 390);
  view.moveTo(20, 15);
  view.content().add<ui::TarvGGTextField>(rules, Shelf::WIDTH - 60);
}

void workTime(Shelf& shelf) {
  shelf.heading("工时");
  shelf.action("work_time", "伐木", [] {
    frame::WorkTimeFrame& popup = frame::addWorkTimeFrame();
    // A second tap hides the popup again. Otherwise the frame was already added above, so it is
    // there before the event is sent.
    if (popup.visible()) return popup.hide();
    model::CharData worker;
    worker.action = model::CharData::ACTION_FAMU;
    worker.actiontime = 4500;
    worker.landcount = 120;
    core::send(model::SHOW_WORK_TIME, {worker, 300, 560});
  });
}

void fillOlderWidgets(Shelf& shelf) {
  // The order in the braces is the order on the shelf.
  for (const auto part : {hints, buttons, pictures, texts, workTime}) part(shelf);
}

const Section olderWidgetsSection{20, "older", "旧件", fillOlderWidgets};

}  // namespace
}  // namespace gallery
