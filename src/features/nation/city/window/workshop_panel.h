#pragma once

// The city window's first panel in Taoyuan: one piece of generals' gear is on offer at a time.

#include "net/reply.h"
#include "ui/blocks/countdown.h"
#include "ui/blocks/pack_icon.h"

namespace nation {

class WorkshopPanel : public ui::Block {
 public:
  explicit WorkshopPanel(ui::Window& owner);

  platform::Signal<> filled;

  void open(std::function<void(bool succeeded)> asked);  // `asked` hears how the request went
  bool ready() const { return offer_ != nullptr; }

 private:
  void bind();
  void take(const net::Reply& reply);
  void showOffer();
  void showWait(bool shown);
  void forge();

  model::PackItemLibQV::Row offer_;
  std::int32_t forged_ = 0, refreshes_ = 0;
  bool asksAgain_ = false;  // the end of the wait has been asked about before
  ui::IconQVpackitem* tile_ = nullptr;
  ui::Countdown wait_{owner_, "text_gf_time"};
};

}  // namespace nation
