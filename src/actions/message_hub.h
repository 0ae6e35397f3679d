#pragma once

#include <cstdint>
#include <string>

#include "core/single.h"

namespace actions {

// The message hub: every line for the message server passes through it, and so do the older
// commands, those of type 5000. It lasts for one entry into the game.
class VadodiCenter : public core::Single<VadodiCenter> {
 public:
  VadodiCenter() : Single("Error -- VadodiCenter") {}

  // Sends the line unchanged, or drops it if there is no socket yet. `uid` isn't sent: the message
  // server knows the sender by the connection.
  void sendLabaMessage(const std::string& line = "", const std::string& uid = "");

  // The older chat, through the game server: to the world, the game masters, a friend, the guild.
  // No screen has it, and nothing fetches its answers yet.
  void sendGameMessage(const std::string& msg);
  void sendGmMessage(const std::string& msg);
  void sendFriendGameMessage(const std::string& fid, const std::string& msg);
  void sendClanMessage(const std::string& msg);
  void sendNoticeMessage(const std::string& msg);  // costs the item that the reply names

  // Reports a rumour about a player to the server. `AddHearsyMsg` doesn't send the kinds 1 to 3.
  void AddHearsyMsg(std::int32_t kind, const std::string& player, std::int32_t item = 0,
                    const std::string& value = "0", const std::string& value2 = "0");
  void sendHearsayMsg(std::int32_t kind, const std::string& player, std::int32_t item,
                      const std::string& value, const std::string& value2);

  // Opens the dialog "alert". `icon` is ignored, because that dialog shows none.
  void alertWindow(std::string text, const std::string& icon = "nui_icon_alert");
};

}  // namespace actions
