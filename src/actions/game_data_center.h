#pragma once

#include "core/single.h"
#include "core/view_control.h"
#include "net/reply.h"
#include "platform/network_watch.h"

namespace actions {

inline constexpr core::ViewEvent<> UPDATE_LEFT_UP_FACE_IMAGE{"updateLeftUpFaceImage"};
inline constexpr core::ViewEvent<> NETWORK_CHANGE{"networkChange"};

// Ends the login: fetches all that the client keeps of the chosen role, and opens the first page.
class GameDataCenter : public core::Single<GameDataCenter> {
 public:
  GameDataCenter() : Single("Error -- GameDataCenter") {}

  void getGameData();
  void checknetstate();  // from now on, alerts the player if a network change cuts off the server
  void retire();         // ends its subscriptions, when the entry into the game is over

 private:
  void getGameDataFn(const net::Reply& reply);
  void openFirstPage();

  platform::Subscription firstPage_, networkChange_, myMonitor;
  std::unique_ptr<platform::NetworkWatch> networkWatch_;
};

}  // namespace actions
