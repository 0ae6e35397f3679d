#include "frame/system_notice_frame.h"

#include <algorithm>
#include <cmath>

#include "core/events.h"
#include "core/formatting.h"
#include "display/toolkit.h"
#include "model/jdata.h"
#include "platform/utf8.h"

namespace frame {
namespace {

using namespace std::chrono_literals;

constexpr double ANNOUNCEMENT = 5;  // the kind of message
constexpr double SPARE = 360;       // pixels of the box for all that is no ideograph
// The message server passes on what any player sends. These limits keep announcements from running
// for hours and from covering the screen; ordinary ones don't come near them.
constexpr std::size_t LONGEST_MARQUEE = 1000;  // UTF-16 units, with its markup
constexpr double TALLEST_LINE = 100, TALLEST = 300, WIDEST = 45'000;  // points; all must fit
constexpr int LONGEST_RUN = 90'000;        // ticks without a pause: a quarter of an hour
constexpr platform::Duration PAUSE = 10s;  // between two announcements that aren't of one burst

const core::Game& game() {
  return core::Game::getInstance();
}

}  // namespace

SystemNoticeFrame::SystemNoticeFrame()
    : cover_(add<display::Quad>(game().screenWidth, 0, 0)),
      m_txt_(add<ui::BrelHTMLText>(SPARE, 100 * game().offsetScale, 0xE5D01D, ui::NO_OUTLINE,
                                   std::trunc(40 * game().offsetScale))),
      m_timer_(every(10ms, [this] { scroll(); })),
      m_step_(game().fullScreenWidth / 200.0) {
  setTouchable(false);
  cover_.setAlpha(0.6);
  m_txt_.setAlign(display::HAlign::Left, display::VAlign::Top);
  m_txt_.setWrap(false);
  showNext();
  addListener(core::OSTREL_MESSAGE, [this](const core::Fields& message) { hear(message); });
}

void SystemNoticeFrame::hear(const core::Fields& message) {
  if (model::JData::getInstance().getMe().info.isFirst) return;
  const auto fields = core::splitToKeep(message.text("msg"), '|');
  if (fields.size() > 1 && core::toReal(fields[0]) == ANNOUNCEMENT)
    text(core::changeHtmlText(fields[1]));
}

void SystemNoticeFrame::text(std::string_view markup) {
  const platform::Duration now = display::Toolkit::get().clock.now();
  const bool paused = now - std::exchange(cameAt_, now) > PAUSE;
  systemmsglist_.emplace_back(platform::utf16Prefix(markup, LONGEST_MARQUEE));
  if (m_timer_.running()) return;
  if (run_ <= LONGEST_RUN || paused) run_ = 0;
  showNext();
}

// After the longest run, what still waits is dropped. So is the rest of the burst: the socket
// passes on only one announcement a second.
void SystemNoticeFrame::showNext() {
  if (run_ > LONGEST_RUN) systemmsglist_.clear();
  setVisible(!systemmsglist_.empty());
  if (systemmsglist_.empty()) return m_timer_.stop();
  write(systemmsglist_.front());
  systemmsglist_.pop_front();
  setData();
  m_txt_.setX(game().screenWidth);
  m_timer_.start();
}

// Where the spare room isn't enough the box grows, so that all of the text passes by.
void SystemNoticeFrame::write(const std::string& markup) {
  m_txt_.text(markup);
  const display::Rect letters = m_txt_.textBounds();
  m_txt_.setWidth(
      std::max(m_txt_.style().size * core::getChineseCount(markup) + SPARE, letters.width));
  const double lines = std::max<double>(m_txt_.lineCount(), 1);
  const double tallest = std::min(TALLEST_LINE * lines, TALLEST) * game().offsetScale;
  const double widest = WIDEST * game().offsetScale;
  m_txt_.setScale(
      std::min({1.0, tallest / std::max(letters.height, 1.0), widest / m_txt_.extent().width}));
}

// An empty announcement counts as one line.
void SystemNoticeFrame::setData() {
  const double letters = m_txt_.textBounds().height * m_txt_.scaleY();
  cover_.setHeight(letters > 0 ? letters : m_txt_.style().size);
  setY((game().screenHeight - height()) / 4);
}

void SystemNoticeFrame::scroll() {
  ++run_;
  if (m_txt_.bounds().right() > 0)
    m_txt_.setX(m_txt_.x() - m_step_);
  else
    showNext();
}

}  // namespace frame
