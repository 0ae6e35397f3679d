#pragma once

// The commands of the strongholds. `city` is a stronghold's number, from 1 to 3.

#include <cstdint>
#include <string>

#include "features/nation/reply_events.h"

namespace nation::stronghold {

// Follows every reply, with the city and the page that were asked for.
inline constexpr core::ViewEvent<const net::Reply&, std::int32_t, std::int32_t> UI_TY_GZLIST{
    "UI_ty_gzlist"};
inline constexpr CityReply UI_TY_GZ{"UI_ty_gz"};
inline constexpr CityReply UI_TY_GZGIFT{"UI_ty_gzgift"};
inline constexpr ReplyEvent UI_TY_GJ{"UI_ty_gj"};
void ui_ty_gzlist_net(std::int32_t city, std::int32_t page);  // lists a page of occupiers
void ui_ty_gz_net(std::int32_t city);                         // occupies a position
// Claims the occupation's reward. The reply itself proclaims a notable degree, as the player may
// have left the stronghold's page.
void ui_ty_gzgift_net(std::int32_t city);
// Attacks an occupier. The fight closes that page, so here too the reply proclaims a notable
// victory; `killnum` is the number of those won before.
void ui_ty_gj_net(std::int32_t city, const std::string& othersid, std::int32_t killnum = 0);

// Opens "qvtyzhankuangwin".
struct StatusRequest {
  static constexpr std::int32_t CONTESTED = 1, HELD = 2;
  std::int32_t cityid = 0, typa = 0;
  double zltime = 0;     // when the period of a held stronghold began
  std::int32_t win = 0;  // the nation that holds it

  static StatusRequest read(const core::Fields& event);  // reads a script's event
};

// These three are sent after every reply.
inline constexpr CityReply UI_TY_ZK1{"UI_ty_zk1"};
inline constexpr CityReply UI_TY_ZK2{"UI_ty_zk2"};
inline constexpr CityReply UI_TY_ZK3{"UI_ty_zk3"};
inline constexpr core::ViewEvent<const std::string&, std::int32_t> UP_DATA_ZLD{"UpDataZLD"};
void ui_ty_zk_1net(std::int32_t city);  // fetches the degrees of occupation
void ui_ty_zk_2net(std::int32_t city);  // fetches the ranking by merit
void ui_ty_zk_3net(std::int32_t city);  // fetches the ranking of the guilds

enum class Gift { Bag = 1, MeritRank = 2, GuildRank = 3, Status = 4 };
// Both are sent after every reply. A claim's event names its gift, as several may be under way.
inline constexpr CityReply UI_TY_WINGIFT4{"UI_ty_wingift4"};
inline constexpr core::ViewEvent<const net::Reply&, std::int32_t, Gift> UI_TY_WINGIFT1_3{
    "UI_ty_wingift1_3"};
void ui_ty_wingift_net(std::int32_t city, Gift t);  // claims a gift, or asks which are still open

inline constexpr core::ViewEvent<> ZHANLINGJUDEND{"ZHANLINGJUDEND"};  // the period is over

}  // namespace nation::stronghold
