#include <algorithm>
#include <array>

#include "actions/play_time.h"
#include "core/events.h"
#include "core/language.h"
#include "frame/window_table.h"
#include "ui/blocks/picture_file.h"
#include "ui/game_area.h"
#include "ui/game_window.h"
#include "ui/widgets/pictures.h"

namespace guidance {
namespace {

using namespace std::chrono_literals;

constexpr int SCROLLS = 6;
constexpr double SCROLL_WIDTH = 156, SCROLL_HEIGHT = 1551, SCROLL_PITCH = 180;
constexpr int TICKS_APART = 25;    // from one scroll's beginning to the next one's
constexpr int TICKS_TO_SHOW = 50;  // until a scroll is fully there

// Six hanging scrolls fade in from the right to the left, and then the home page opens.
class QVCgwin final : public ui::GameNewWindow {
 public:
  QVCgwin() : actionTime(every(50ms, [this] { timer_handler(); })) {
    const display::Rect screen = ui::gameArea();
    add<ui::BrelCover>(screen.width, screen.height, 0xFFFFFF);
    for (int n = 0; n < SCROLLS; ++n) hang(n, (screen.height - SCROLL_HEIGHT) / 2);
  }

  // The page stack calls this on a page that it has already disposed, timer and all.
  void hide() override {
    if (!disposed()) actionTime.stop();
    actions::showPlayTimeNotice();
    GameNewWindow::hide();
  }

 private:
  struct Scroll {
    Container* place = nullptr;
    ui::PictureFile file;
  };

  void hang(int n, double y) {
    const std::string number = std::to_string(n + 1);
    Container& place = add<Container>();
    place.setName("cgImg_" + number);
    place.moveTo(1080 - SCROLL_PITCH * (n + 1) + 12, y);
    place.setAlpha(0);
    Scroll& scroll = scrolls_[static_cast<std::size_t>(n)];
    scroll.place = &place;
    scroll.file.load("cg", "cg0" + number, "png", [&place](const display::Texture& picture) {
      if (picture) place.add<display::Image>(picture).resize(SCROLL_WIDTH, SCROLL_HEIGHT);
    });
  }

  void timer_handler() {
    int ticksShown = ++ticks_;
    for (const Scroll& scroll : scrolls_) {
      scroll.place->setAlpha(std::clamp(double(ticksShown) / TICKS_TO_SHOW, 0.0, 1.0));
      ticksShown -= TICKS_APART;
    }
    if (ticks_ == (SCROLLS - 1) * TICKS_APART + TICKS_TO_SHOW) leadHome();
  }

  // The home page takes this one's place at once. If it couldn't open, nothing is left to be seen
  // when this page has faded, not even the bar, so the player is led back to the login.
  void leadHome() {
    actionTime.stop();
    after(200ms, [this] { tween(500ms).fadeTo(*this, 0); });
    after(700ms, [this] {
      hide();
      core::send(core::SHOW_RECONNECT, core::Language::getstr("text_page_failed"));
    });
    core::openPage("mainwin");
  }

  void otherClear() override {
    for (Scroll& scroll : scrolls_) scroll.file.cancel();
  }

  platform::Timer& actionTime;
  int ticks_ = 0;
  std::array<Scroll, SCROLLS> scrolls_;
};

using namespace frame::steps;
const frame::Windows openingSequenceRows{[](frame::WindowTable& table) {
  table.page<QVCgwin>("qvcgwin").once(add).then(name, show, add, hideBar);
}};

}  // namespace
}  // namespace guidance
