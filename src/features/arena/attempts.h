#pragma once

#include <string>
#include <string_view>

#include "features/arena/commands.h"

namespace arena {

// Today's attempts in one ladder, as the player's record has them. Only replies change them.
class Attempts {
 public:
  explicit Attempts(Ladder ladder) : ladder_(ladder) {}

  std::int32_t left() const;
  std::string line() const;                    // 挑战次数：4
  const core::ViewEvent<>& purchased() const;  // the event that follows a purchase

  void take(const core::Fields& reply, std::string_view boughtKey = "buyc",
            std::string_view usedKey = "dekc") const;
  std::int32_t price() const;  // of one more
  void offerOneMore() const;   // opens the purchase dialog, if he has the gold

 private:
  std::int32_t& bought() const;
  std::int32_t& used() const;

  Ladder ladder_;
};

}  // namespace arena
