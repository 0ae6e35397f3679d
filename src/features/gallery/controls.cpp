/*
 * Shows the input and progress controls in various states: tabs, count choosers, bars, countdowns
 * and tick boxes. Each sample is a small window whose blocks are members, built before the
 * constructor body runs; the body then loads the layout and only afterwards sets the state.
 * fillControls places the samples under their headings, with the arguments that select each state.
 */
#include "features/gallery/shelf.h"
#include "ui/blocks/count_chooser.h"
#include "ui/blocks/countdown.h"
#include "ui/blocks/fill_bar.h"
#include "ui/blocks/tab_set.h"
#include "ui/blocks/tick_box.h"
#include "ui/item_window.h"

namespace gallery {
namespace {

class GalleryTabs final : public ui::GameItemWindow {
 public:
  GalleryTabs() {
    loadUIXml();
    // Forces two states that a resting set wouldn't show; index 2 is the third tab in both sets.
    large_.button(2).enabledEx(false);
    Shelf::press(low_.button(2));
  }

 private:
  ui::TabSet large_{
      *this, "large", {"gallery_gear", "gallery_gems", "gallery_pills", "gallery_long_tab"}};
  ui::TabSet small_{*this, "small", {"gallery_gear", "gallery_gems"}, ui::TabSet::SMALL};
  ui::TabSet low_{*this, "low", {"gallery_gear", "gallery_gems", "gallery_pills"}, ui::TabSet::LOW};
};

class GalleryCount final : public ui::GameItemWindow {
 public:
  GalleryCount(std::int32_t count, std::int32_t most) {
    loadUIXml();
    // The lower limit is 1 for every sample; the arguments choose only the upper one and the
    // starting count.
    count_.range(1, most);
    count_.count(count);
  }

 private:
  ui::CountChooser count_{*this, "down_btn", "num_text", "up_btn"};
};

// Each tap brings two fifths more.
class GalleryBar final : public ui::GameItemWindow {
 public:
  GalleryBar(const char* fill, double part, double whole) {
    loadUIXml();
    ui<display::Image>("img_exp")->setTexture(ui::picture(fill));
    bar_.show(part, whole);
    // The handler keeps its own part and whole from tap to tap. At 260 of 400 a tap adds 160,
    // which makes 420, so a level is gained and 20 is left. One subtraction is enough as long as
    // part starts no higher than whole.
    onTap("trough", [this, part, whole]() mutable {
      part += whole * 2 / 5;
      const bool levelGained = part >= whole;
      if (levelGained) part -= whole;
      bar_.glide(part, whole, levelGained);
    });
  }

 private:
  ui::FillBar bar_{*this, "img_exp", "text_exp"};
};

class GalleryTime final : public ui::GameItemWindow {
 public:
  GalleryTime(double seconds, ui::Countdown::Format format)
      : left_(*this, "text_time", std::move(format)) {
    loadUIXml();
    left_.start(seconds);
  }

 private:
  ui::Countdown left_;
};

class GalleryTicks final : public ui::GameItemWindow {
 public:
  GalleryTicks() {
    loadUIXml();
    switch_.ticked(true);
    days_.chosen(0);
    ui<ui::BrelNewButton>("barred")->enabledEx(false);
  }

 private:
  ui::TickBox switch_{*this, "switch"};
  ui::TickChoice days_{*this, {"short", "long", "barred"}};
};

void fillControls(Shelf& shelf) {
  shelf.heading("页签");
  shelf.place<GalleryTabs>("选中、平常、禁用、长文；两种小页签，末一个按下");

  shelf.heading("数量");
  shelf.place<GalleryCount>("下限", 1, 10);
  shelf.place<GalleryCount>("居中", 5, 10);
  shelf.place<GalleryCount>("上限", 99'999, 99'999);

  shelf.heading("进度");
  shelf.place<GalleryBar>("点击增长", "GameStatusExp", 260, 400);
  shelf.place<GalleryBar>("空", "bar_fill_blue", 0, 400);
  shelf.place<GalleryBar>("满", "bar_fill_gold", 400, 400);
  // 4,000,000,000 doesn't fit a signed 32-bit integer; the bar takes doubles, which hold both of
  // these numbers exactly.
  shelf.place<GalleryBar>("长文", "bar_fill_red", 1'234'567'890, 4'000'000'000);

  shelf.heading("倒计时与勾选");
  shelf.place<GalleryTime>("时分秒", 7'384, core::timeStr);
  shelf.place<GalleryTime>("约数", 12'000, core::timeStrExJuntuan);
  shelf.place<GalleryTime>("即将结束", 5, [](double seconds) {
    return seconds > 0 ? core::timeStrfen(seconds) : "<font color='#7fd0b0'>已完成</font>";
  });
  shelf.place<GalleryTicks>("开关；三选一，末一个禁用");
}

const Section controlsSection{40, "controls", "控件", fillControls};

}  // namespace
}  // namespace gallery
