#pragma once

#include <deque>
#include <string>
#include <string_view>

#include "core/fields.h"
#include "display/image.h"
#include "frame/layer.h"
#include "ui/widgets/older_texts.h"

namespace frame {

// The marquee: what the message server announces runs across a dark band from right to left, one
// announcement after the other. It takes no touches.
class SystemNoticeFrame final : public Layer<SystemNoticeFrame> {
 public:
  SystemNoticeFrame();

  void text(std::string_view markup);  // joins the queue
  const std::string& text() const { return m_txt_.text(); }
  void delay(platform::Duration interval) { m_timer_.setInterval(interval); }
  void step(double pixels) { m_step_ = pixels; }
  void setWidth(double) override {}  // it is always the screen's

 private:
  void hear(const core::Fields& message);
  void showNext();
  void write(const std::string& markup);
  void setData();
  void scroll();

  std::deque<std::string> systemmsglist_;
  display::Quad& cover_;
  ui::BrelHTMLText& m_txt_;
  platform::Timer& m_timer_;  // runs while an announcement shows
  double m_step_;
  int run_ = 0;                   // ticks since the line was last empty
  platform::Duration cameAt_{0};  // the latest announcement
};

}  // namespace frame
