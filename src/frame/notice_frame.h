#pragma once

#include "core/fields.h"
#include "frame/layer.h"

namespace frame {

// The two tickers across the top of the screen, fed from the player's record. The notices of
// `newtopMsg` take turns for ever; each world line of `newwordMsg` passes once.
class NoticeFrame final : public Layer<NoticeFrame> {
 public:
  NoticeFrame();

  void free();  // no further text comes

 private:
  class Bar;

  void tick();
  void showNotice(const core::Fields& entry);
  void showWorldLine(const core::Fields& entry);
  void restIfIdle();

  Bar* bg1_ = nullptr;  // for the notice; a bar is there only while it has a text
  Bar* bg2_ = nullptr;  // for the world line
  int noticetime_ = 0;  // ticks for which the notice still holds
  platform::Timer& msgtime_;
};

}  // namespace frame
