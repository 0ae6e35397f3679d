/*
 * Shows the entries of the player's two message queues as dark bars, driven by a one-second timer.
 * tick() puts up a bar for a queue that has none; a notice is then counted down and its entry goes
 * to the back of the queue, while a world line leaves by its own tween and its entry is dropped.
 * The front entry stays in its queue for as long as its bar shows. The timer stops when nothing
 * waits, and NOTICE_FILED starts it again.
 */
#include "frame/notice_frame.h"

#include <algorithm>

#include "core/town_events.h"
#include "display/image.h"
#include "model/jdata.h"
#include "platform/utf8.h"
#include "ui/widgets/text.h"

namespace frame {
namespace {

using namespace std::chrono_literals;

constexpr double BAND = 36, FONT = 24;  // times `offsetScaleY`
constexpr std::size_t LONGEST = 30;     // a message's greatest length, in UTF-16 units

model::UserInfo& player() {
  return model::JData::getInstance().getMe().info;
}

std::string lineOf(const core::Fields& entry) {
  const std::string message = entry.text("msg");
  // Only the message is cut, not the name: 31 units show as the first 30 and "...", exactly 30
  // show whole.
  const std::string shown(platform::utf16Prefix(message, LONGEST));
  std::string line = entry.text("fromname") + ":  " + shown + (shown == message ? "" : "...");
  std::ranges::replace(line, '\n', ' ');
  return line;
}

// Counted in ticks, thus seconds. The sender is tested first, so an entry with both ids holds for
// 10, not 3.
int holdOf(const core::Fields& entry) {
  const bool taskNote = entry.text("fromid") == "99", hearsay = entry.text("subid") == "100";
  return taskNote ? 10 : hearsay ? 3 : 60;
}

}  // namespace

// A dark band, onto which one text slides from the right.
class NoticeFrame::Bar final : public ui::Component {
 public:
  Bar(const core::Fields& entry, display::Rgb colour, std::function<void()> arrived) {
    const core::Game& game = core::Game::getInstance();
    const double height = BAND * game.offsetScaleY;
    add<display::Quad>(game.screenWidth, height, 0).setAlpha(0.7);
    text_ = &add<ui::BrelNewText>(game.screenWidth, height, colour);
    text_->setText(lineOf(entry));
    text_->fSize(FONT * game.offsetScaleY);
    text_->setBold(true);
    text_->setAlign(display::VAlign::Top);
    text_->setWrap(false);  // on a tall screen the letters are too large for the longest lines
    text_->setAutoShrink(true);
    text_->moveTo(game.screenWidth + 20, 8);
    addListener(tween(1s, display::curves::easeOutBack).moveTo(*text_, 0, 4).finished,
                std::move(arrived));
  }

  void leave(std::function<void()> gone) {
    addListener(tween(500ms).delay(2s).moveTo(*text_, -2000, text_->y()).finished, std::move(gone));
  }

 private:
  ui::BrelNewText* text_;
};

NoticeFrame::NoticeFrame() : msgtime_(every(1s, [this] { tick(); })) {
  setTouchable(false);
  restIfIdle();
  addListener(model::NOTICE_FILED, [this] { msgtime_.start(); });
  addListener(core::ACTIVITY_MAINFRAME_SHOW, [this] { setVisible(true); });
  addListener(core::ACTIVITY_SHOW_HEAVEN, [this] { setVisible(false); });
}

void NoticeFrame::free() {
  msgtime_.stop();
  // Otherwise a later NOTICE_FILED would start the timer again.
  dropListeners();
}

void NoticeFrame::tick() {
  model::UserInfo& info = player();
  if (!bg1_ && visible() && !info.newtopMsg.empty()) showNotice(info.newtopMsg.front());
  // The count is also zero while the notice slides in, for only its arrival sets it; a hold of 3
  // ends at the third tick after that.
  if (noticetime_ > 0 && --noticetime_ == 0) {
    std::exchange(bg1_, nullptr)->dispose();
    info.newtopMsg.frontToBack();
  }
  if (!bg2_ && visible() && !info.newwordMsg.empty()) showWorldLine(info.newwordMsg.front());
  restIfIdle();
}

void NoticeFrame::showNotice(const core::Fields& entry) {
  bg1_ = &add<Bar>(entry, 0xFF4E00, [this, hold = holdOf(entry)] { noticetime_ = hold; });
  bg1_->setY(core::Game::getInstance().offsetScaleY);
}

void NoticeFrame::showWorldLine(const core::Fields& entry) {
  const auto gone = [this] {
    std::exchange(bg2_, nullptr)->dispose();
    player().newwordMsg.dropFront();
    restIfIdle();
  };
  bg2_ = &add<Bar>(entry, 0xFFFFFF, [=, this] { bg2_->leave(gone); });
  // The place is chosen once: a line that starts below a notice doesn't move up when the notice
  // goes.
  bg2_->setY(bg1_ ? bg1_->y() + bg1_->height() + 2 : BAND * core::Game::getInstance().offsetScaleY);
}

void NoticeFrame::restIfIdle() {
  // bg2_ needs no test, because its entry leaves newwordMsg only when the bar is gone.
  if (!bg1_ && player().newtopMsg.empty() && player().newwordMsg.empty()) msgtime_.stop();
}

}  // namespace frame
