#pragma once

#include <cstdint>
#include <string>

#include "core/fields.h"
#include "core/single.h"
#include "core/view_control.h"
#include "ui/widgets/alert_icons.h"

namespace actions {

// Sent after a poll, whether it brought messages or not. The composer's own echo comes with the
// first.
inline constexpr core::ViewEvent<const core::Fields&> ON_READ_MESSAGE{"onReadMessage"};
inline constexpr core::ViewEvent<> ON_OLD_MESSAGE{"onOldMessage"};
inline constexpr core::ViewEvent<> ON_XINXI_BTN_MESSAGE{"onXinxiBtnMessage"};  // a new loudspeaker
inline constexpr core::ViewEvent<> ON_READ_FRIEND_MESSAGE{"onReadFriendMessage"};
inline constexpr core::ViewEvent<> UPDATE_TIME_ITEMS{"Update_Time_Items"};  // older goods were sold

// The message hub: every line for the message server passes through it, and so do the older
// commands, those of type 5000. It lasts for one entry into the game.
class VadodiCenter : public core::Single<VadodiCenter> {
 public:
  VadodiCenter() : Single("Error -- VadodiCenter") {}

  // Sends the line unchanged, or drops it if there is no socket yet. `uid` isn't sent: the message
  // server knows the sender by the connection.
  void sendLabaMessage(const std::string& line = "", const std::string& uid = "");

  // The older chat, through the game server: to the world, the game masters, a friend, the guild.
  // The first three poll for messages afterwards.
  void sendGameMessage(const std::string& msg);
  void sendGmMessage(const std::string& msg);
  void sendFriendGameMessage(const std::string& fid, const std::string& msg);
  void sendClanMessage(const std::string& msg);
  void sendNoticeMessage(const std::string& msg);  // costs the item that the reply names

  // The polls fill the message lists of the player's record. `t` is "game" or "gm".
  void getMessage(const std::string& t, std::int32_t full = 0);  // replaces the histories
  void getMessageBySystem(const std::string& t);                 // adds what the histories lack
  void getFriendMessage();

  // Open the gifts of model::GiftLib. The mailbox has commands of its own.
  void openGift(std::int32_t id);
  void openGiftAll();

  // The older town's trade. The replies to all but the last name items of a catalogue that no
  // longer exists, and so change nothing in the game.
  void buyBuildItem(double iid, double count, double price = 0);
  void buyBgItem(double iid, double count, double price = 0);
  void shopBuyItem(double iid, double count, double price = 0);
  void buy621item(double iid, double count, double price = 0);
  void packSellItem(double iid, double count);
  void wearRepaire(double iid);
  void makeItemStart(double iid, double count, std::int32_t t = 0);  // makes one; none if `t` is 0
  void sellTimeItem(const std::string& k);  // keys of the older bag, with commas between

  // Reports a rumour about a player to the server. `AddHearsyMsg` doesn't send the kinds 1 to 3.
  void AddHearsyMsg(std::int32_t kind, const std::string& player, std::int32_t item = 0,
                    const std::string& value = "0", const std::string& value2 = "0");
  void sendHearsayMsg(std::int32_t kind, const std::string& player, std::int32_t item,
                      const std::string& value, const std::string& value2);

  // Opens the dialog "alert". `icon` is ignored, because that dialog shows none.
  void alertWindow(std::string text, const std::string& icon = ui::ICON_DEFAULT);
};

}  // namespace actions
