#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/view_control.h"
#include "net/reply.h"

// The player's guild lies in his record, in the fields that begin with "clan". Most replies tell
// with code 10 that he is in none, and then actions::bangpai_colse clears them.
namespace guild {

enum Position : std::int32_t { MEMBER = 1, ELDER = 2, VICE_LEADER = 3, LEADER = 4 };
inline constexpr int NOT_IN_A_GUILD = 10;
inline constexpr std::int32_t RANKING_LEVEL = 30;  // the lowest level that may see the rankings

// Finding a guild. Joining and founding close the list and open the guild's page.
inline constexpr core::ViewEvent<const std::vector<core::Fields>&> UPDATE_BANGPAI_LIST{
    "update_bangpai_list"};
void bangpai_list();
void bangpai_jiaru(const std::string& gname);
void bangpai_create(const std::string& name);

enum Shelf : std::int32_t { SHOP = 1, WAREHOUSE = 2 };
struct Purchase {           // both are 0 if the event follows anything else
  std::int32_t itemid = 0;  // the id of the offer, not of its item
  std::int32_t btype = 0;   // its shelf
};
// The guild's record, its officers or the player's contribution have changed.
inline constexpr core::ViewEvent<const Purchase&> UPDATE_BANGPAI_INFO{"update_bangpai_info"};
inline constexpr core::ViewEvent<> UPDATE_BANGPAI_NOTICE{"update_bangpai_notice"};
void bangpai_info(std::int32_t t = 1);     // fetches the record and the officers
void bangpai_zhanli(std::int32_t zl = 1);  // sets the power that a player must exceed to join
void bangpai_bjgg(const std::string& notice);
void bangpai_fsyj(const std::string& content);  // sends a mail to all members

// Earning and spending contribution.
inline constexpr core::ViewEvent<> DONATION_ANSWERED{"DonationAnswered"};  // follows a refusal, too
inline constexpr core::ViewEvent<const net::Reply&> UI_GANG_DKSJCK{"UI_gang_dksjck"};  // any code
void bangpai_sign();
void bangpai_juanqi(std::int32_t flagc = 1);  // donates flags
void bangpai_shop_buy(Shelf t, std::int32_t id);
void ui_s_gang_dksjck_net();  // fetches the warehouse's stock

// The members. Hiring one is team::juntuan_gy.
inline constexpr core::ViewEvent<> UPDATE_BANGPAI_PLAYERS{"update_bangpai_players"};
inline constexpr core::ViewEvent<> UPDATE_INFO_BANGPAI_PLAYERS{// one has been expelled
                                                               "update_info_bangpai_players"};
enum Move : std::int32_t { PROMOTE = 1, DEMOTE = 2 };
void bangpai_players(std::int32_t t = 2);
void bangpai_chpos(Move t, std::int32_t chsid);
void bangpai_kick(std::int32_t btsid);
void bangpai_tuichu();  // leaves the guild
void bangpai_jiesan();  // dissolves the guild

}  // namespace guild
