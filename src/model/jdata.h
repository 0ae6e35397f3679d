#pragma once

#include <memory>

#include "core/single.h"
#include "model/my_game_data.h"

namespace model {

// The session root: owns what is known of the current entry into the game.
class JData : public core::Single<JData> {
 public:
  bool entered() const { return mMyData_ != nullptr; }
  MyGameData& getMe() const;      // throws where there is none, as between a reset and an entry
  MyGameData& getMyData() const;  // of whom is being looked at, else the own one
  std::int32_t excode = 1;        // the gift-code button shows

  void initGameData();

 private:
  std::unique_ptr<MyGameData> mMyData_;
};

}  // namespace model
