#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>

#include "core/single.h"
#include "core/snsdata.h"
#include "core/view_control.h"
#include "model/my_game_data.h"
#include "model/timekeeper.h"
#include "net/socket_client.h"

namespace model {

// The session root: owns what is known of the current entry into the game, and the clock that
// drives it.
class JData : public core::Single<JData> {
 public:
  JData(const platform::Clock& clock, platform::Timers& timers, platform::Network& network);

  // Where there is no such record, as between a reset and the next entry, asking for it throws.
  bool entered() const { return mMyData_ != nullptr; }
  MyGameData& getMe() const { return existing(mMyData_); }
  MyGameData& getMyData() const { return isFriend ? getOtherData() : getMe(); }
  MyGameData& getOtherData() const { return existing(mFriendData_); }
  MyGameData& getWarUserData() const {
    return existing(warmode == 1 ? mFriendData_ : gdWarUserData_);
  }
  void setOtherDataNull();
  core::snsdata& getSnsData() const { return core::snsdata::getInstance(); }

  // The way into the game and out of it, in this order.
  void resetData();
  void initGameData();
  void setHomeDataFirst(const core::Fields& reply);
  void socketInit();
  void clearData();

  void setFriendData(const core::Fields& info);    // for a player who is being looked at
  void setHomeData(const core::Fields& reply);     // for the player's own town, long ago
  void setWarUserData(const core::Fields& reply);  // for his opponent there

  // The application leaves the foreground and returns.
  void LoadingStop();
  void LoadingStart();
  void ServerTimeStop();
  void ServerTimeUpdate();

  double serverTime();  // in seconds; unlike `snsdata::ServerTime` it runs on between the replies

  void updateTimer();  // the player has done something

  // Hints that are shown once a day; they aren't kept beyond the run.
  bool canCharHint(const std::string& key) const;
  void saveClientData(const std::string& key, const std::string& value);

  bool isFriend = false;  // another player is being looked at
  bool isWorkTimeShow = false;
  bool isWorkSpeedShow = false;
  double currentWorkCharId = 0;
  std::string petstrpos, petbigstrpos;
  std::int32_t warmode = 0;
  bool is_enter_war = false;  // a battle is being entered: nobody is visited meanwhile
  // While the application is in the background, the time at which it left; after its return, the
  // seconds that it was away.
  double timeAdd = 0;
  bool is_start_game_loading = false;
  bool is_start_game_loading_change = false;  // the channel's account changed while loading
  bool is_msg_task = false;
  std::int32_t isAccele = 0, Accelenum = 0;  // against a device clock that runs too fast; unused
  std::int32_t excode = 1;                   // the gift-code button shows
  std::optional<net::SocketClient> socketdclient;  // made at the entry into the game
  platform::Signal<> replied;  // sent after each command's steps: the records may have changed

 private:
  static MyGameData& existing(const std::unique_ptr<MyGameData>& record);
  void ServerTimeFn();

  const platform::Clock& clock_;
  platform::Timers& timers_;
  platform::Network& network_;
  std::unique_ptr<MyGameData> mMyData_, mFriendData_, gdWarUserData_;
  std::optional<Timekeeper> ServerTimer_;
  std::map<std::string, std::string> charhint_;
  double lastHintTime_ = 0;
  std::uint32_t heardTime_ = 0;              // the server's time as a reply told it last
  platform::Duration heardAt_{}, leftAt_{};  // on the steady clock
};

}  // namespace model
