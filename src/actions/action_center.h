#pragma once

#include <functional>
#include <string>

#include "core/single.h"
#include "net/reply.h"
#include "platform/signal.h"

namespace actions {

// What all commands of one entry into the game share: the channel, and the guards. The commands
// themselves stand with their features, each written as an actions::Command.
class ActionCenter : public core::Single<ActionCenter> {
 public:
  // Tells whether it took the query. If so, it calls the handler once, unless the entry ends first.
  using Channel = std::function<bool(const std::string& query, net::ReplyHandler handler)>;

  explicit ActionCenter(Channel channel)
      : Single("Error -- ActionCenter"), jnet(std::move(channel)) {}

  const Channel jnet;
  platform::Subscription gonggaoloader;  // the announcement, while it is on its way

  // Each is set while the reply to its command is awaited.
  using Guard = bool ActionCenter::*;
  bool is_team_net = false, is_apply_net = false, apply_net = false;  // teams
  bool getVipDayNet = false;                                          // the VIP's daily gift
  bool useitem_net = false;
  bool is_xl = false, is_xl_set = false;  // washing gear
  bool cheqNet = false;                   // a petition's reward
};

}  // namespace actions
