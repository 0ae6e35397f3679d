/*
 * Sends what the player says, either straight over the message socket or as a command of type 5000
 * to the game server. World, game master and friend messages start a poll once they are answered,
 * and the poll is what brings the new lines into the player's record. Guild messages and rumours
 * are sent without a follow-up.
 */
#include "actions/message_hub.h"

#include "actions/steps.h"

namespace actions {
namespace {

Command older(std::string_view name) {
  return Command(name, 5000);
}

}  // namespace

void VadodiCenter::sendLabaMessage(const std::string& line, const std::string& /*uid*/) {
  if (auto& socket = model::JData::getInstance().socketdclient) socket->sendmsg(line);
}

void VadodiCenter::sendGameMessage(const std::string& msg) {
  // The step finds the hub through getInstance when the reply arrives, so it doesn't depend on the
  // hub that sent the message.
  older("sendgamemsg").with("msg", msg).answered([] { getInstance().getMessage("game"); }).send();
}

void VadodiCenter::sendGmMessage(const std::string& msg) {
  older("sendgmmsg").with("msg", msg).answered([] { getInstance().getMessage("gm"); }).send();
}

void VadodiCenter::sendFriendGameMessage(const std::string& fid, const std::string& msg) {
  older("sendfriendgamemsg")
      .with("fid", fid)
      .with("msg", msg)
      .answered([] { getInstance().getFriendMessage(); })
      .send();
}

void VadodiCenter::sendClanMessage(const std::string& msg) {
  older("sendclanmsg").with("msg", msg).send();
}

void VadodiCenter::sendNoticeMessage(const std::string& msg) {
  older("sendnoticemsg")
      .with("msg", msg)
      .answered([](const Reply& reply) {
        const std::int32_t item = reply.integer("itemid");
        // The reply decides which item is paid and how many, and the bag's result goes out as the
        // new count.
        const std::int32_t left = getMe().sellSetPack(item, reply.integer("count"));
        core::send(PACK_ITEM_CHANGE, {.id = item, .count = left});
      })
      .send();
}

void VadodiCenter::AddHearsyMsg(std::int32_t kind, const std::string& player, std::int32_t item,
                                const std::string& value, const std::string& value2) {
  // Kinds 1 to 3 are dropped here, so a caller that must report one has to use sendHearsayMsg
  // directly.
  if (kind < 1 || kind > 3) sendHearsayMsg(kind, player, item, value, value2);
}

void VadodiCenter::sendHearsayMsg(std::int32_t kind, const std::string& player, std::int32_t item,
                                  const std::string& value, const std::string& value2) {
  older("chuanwen")
      .with("t", kind)
      .with("player", player)
      .with("item", item)
      .with("value", value)
      .with("value2", value2)
      .send();
}

void VadodiCenter::alertWindow(std::string text, const std::string& /*icon*/) {
  core::openWindow("alert", core::Alert{std::move(text)});
}

}  // namespace actions
