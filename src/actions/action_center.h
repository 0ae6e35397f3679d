#pragma once

#include <functional>
#include <string>

#include "core/single.h"
#include "net/reply.h"
#include "platform/signal.h"

namespace actions {

// What all commands of one entry into the game share: the connection to the game server, and the
// guards that keep a command from being sent twice. The commands themselves are in their features'
// folders, each written as an actions::Command.
class ActionCenter : public core::Single<ActionCenter> {
 public:
  // Queues a query for the server, and returns false if it was dropped. Otherwise the handler is
  // called once with the reply, unless the entry ends first: see net::JConnector::postRequest.
  using Channel = std::function<bool(const std::string& query, net::ReplyHandler handler,
                                     std::function<bool()> mayLeave, bool urgent)>;

  explicit ActionCenter(Channel channel)
      : Single("Error -- ActionCenter"), jnet(std::move(channel)) {}

  const Channel jnet;
  platform::Subscription gonggaoloader;  // the pending request for the announcement

  // A guard is a flag that is set while its command waits for the reply: see Command::guard.
  using Guard = bool ActionCenter::*;
  bool is_team_net = false, is_apply_net = false, apply_net = false;  // teams
  bool getVipDayNet = false;                                          // the VIP's daily gift
  bool useitem_net = false;
  bool is_xl = false, is_xl_set = false;  // washing gear
  bool making_net = false;                // a piece of gear from smelt value, or another offer
  bool wing_net = false;                  // a try to raise a wing
  bool stone_net = false;                 // a soul stone for a token
  bool stunt_net = false;                 // a stunt that a general learns
  bool cheqNet = false;                   // a petition's reward
  bool qiyu_net = false;                  // the residence's adventure
  bool merchantNet = false;               // the great merchant's silver and grain
  bool coinshopNet = false;               // silver for gold, once or all that is left
  bool jinjieNet = false;                 // raising a meridian's grade
};

}  // namespace actions
