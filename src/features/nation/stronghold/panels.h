#pragma once

// The two panels of the battle status, which asks the server for what they show.

#include "features/nation/stronghold/commands.h"
#include "ui/blocks/countdown.h"
#include "ui/blocks/fill_bar.h"
#include "ui/item_window.h"

namespace nation::stronghold {

// How far the two nations have come, the player's own above.
class QVTyZhlingduWin final : public ui::GameItemWindow {
 public:
  explicit QVTyZhlingduWin(std::int32_t city);

 private:
  void refresh(const net::Reply& reply);

  ui::FillBar own_{*this, "bar_1", "text_zl1"}, other_{*this, "bar_2", "text_zl2"};
};

// The rewards of a stronghold that is held. It stays blank until the server has answered.
class QVTyLingjiangWin final : public ui::GameItemWindow {
 public:
  explicit QVTyLingjiangWin(const StatusRequest& held);

 private:
  void offer(const net::Reply& status);
  void offer(const char* button, bool open, Gift gift);
  void claim(Gift gift);
  void onClaimed(const net::Reply& reply, Gift gift);

  const StatusRequest held_;
  ui::Countdown period_;
};

}  // namespace nation::stronghold
