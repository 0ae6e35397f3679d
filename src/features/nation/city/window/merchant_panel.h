#pragma once

// The great merchant of a capital, who takes the place of the gathering panel.

#include "net/reply.h"
#include "ui/blocks/block.h"

namespace nation {

class MerchantPanel : public ui::Block {
 public:
  explicit MerchantPanel(ui::Window& owner);

  platform::Signal<> changed;  // the merchant has come or gone

  bool present() const { return present_; }
  void dismiss() { present_ = asked_ = false; }

 private:
  void bind();
  void take(const net::Reply& reply);
  void buy(std::int32_t index) const;

  bool present_ = false, asked_ = false;  // who was asked in another city or tab doesn't come
  std::int32_t freeLeft_ = 0, price_ = 0;
};

}  // namespace nation
