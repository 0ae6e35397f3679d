#pragma once

// The city window's middle panel, with the general on duty and the strip from which he is chosen.

#include <array>

#include "features/generals/shared/head_tile.h"
#include "features/nation/city/commands.h"
#include "ui/blocks/countdown.h"

namespace nation {

class GatheringPanel : public ui::Block {
 public:
  explicit GatheringPanel(ui::Window& owner);

  void enter(std::int32_t city);  // forgets all; the reply to "s_ty_mj_open" fills it
  bool manned() const { return state_.onDuty != 0; }
  // An empty name and head if the roster lacks him.
  std::string generalName() const;
  display::Texture generalHead() const;

 private:
  enum class Phase { Idle, Running, Finished };
  struct State {
    std::int32_t city = 0;
    std::int32_t onDuty = 0;              // the id of a general
    bool dispatching = false;             // somebody awaits the server's word
    std::vector<std::string> employed{};  // the ids of those on duty in any city
    Phase phase = Phase::Idle;
    std::int32_t timeType = 1;
    std::vector<std::string> yield{};  // how much silver, grain and goods it brings
  };

  void bind();
  void take(const net::Reply& reply);
  void takeGathering(std::int32_t timeType, double began, bool finished, const std::string& yield);
  void refresh();
  void showYield();
  void showStrip(bool open);
  void toggleStrip();
  void dispatch(const generals::General& general);
  void dispatched(const net::Reply& reply, std::int32_t general);
  void start();
  void changeTime();
  double cost() const;

  State state_;
  ui::Countdown left_{owner_, "text_time"};
  std::array<generals::QVWJHeadItemWin*, 8> tiles_{};
};

}  // namespace nation
