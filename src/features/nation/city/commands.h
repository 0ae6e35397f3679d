#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "features/nation/reply_events.h"

// The home side of the nation war. Cities count from 1: Taoyuan, then the three capitals.
namespace nation {

// Gathering. A time type of 1 to 3 stands for 4, 8 or 12 hours.
struct GatheringTime {  // also what "qvtysetingwin" is given
  std::int32_t timetypa = 0, cityid = 0;

  static GatheringTime read(const core::Fields& event);  // reads a script's event
};
struct GatheringNews {
  std::int32_t cityid = 0;
  double starTime = 0;
  std::int32_t TimeSta = 0;
};
inline constexpr CityReply UI_S_TY_MJ_OPEN{"UI_s_ty_mj_open"};  // follows every reply
// Follows every reply, and names the general too.
inline constexpr core::ViewEvent<const net::Reply&, std::int32_t, std::int32_t> UI_S_TY_MJ_DISPATCH{
    "UI_s_ty_mj_dispatch"};
inline constexpr CityReply UI_S_TY_MJ_START{"UI_s_ty_mj_start"};
inline constexpr CityReply UI_S_TY_MJ_REWARD{"UI_s_ty_mj_reward"};
inline constexpr core::ViewEvent<const GatheringTime&> SET_TY_TIME_TYPA_END{"SETTYTIMETYPAEND"};
// For the map, which shows all cities: a gathering has begun, or that of this city has been
// claimed.
inline constexpr core::ViewEvent<const GatheringNews&> STAR_MJ_GO_FN{"STARMJGOFN"};
inline constexpr core::ViewEvent<std::int32_t> END_MJ_GO_FN{"ENDMJGOFN"};
void ui_s_ty_mj_open_net(std::int32_t city = 1);
// `t` is 1 for the city's first general, 2 for one who relieves him.
void ui_s_ty_mj_dispatch_net(std::int32_t city, std::int32_t rid, std::int32_t t);
void ui_s_ty_mj_chtime_net(std::int32_t city, std::int32_t t);
void ui_s_ty_mj_start_net(std::int32_t city = 1);
void ui_s_ty_mj_reward_net(std::int32_t city = 1);

// Petitions
struct PetitionOutcome {  // also what the two petition dialogs are given
  std::int32_t city = 0, curcqid = 0, answer = 0, currnum = 0;
  std::int32_t answertypa = 0;  // 1: there is a reward to claim
  double lasttime = 0;
  std::string answerget{};

  static PetitionOutcome read(const core::Fields& event);  // reads a script's event
};
inline constexpr CityReply UI_S_TY_CQ_OPEN{"UI_s_ty_cq_open"};  // follows every reply
inline constexpr core::ViewEvent<const PetitionOutcome&> ANSWER_CQ_END{"ANSWERCQEND"};
inline constexpr CityReply CQ_ANSWER_END{"CQANSWEREND"};  // a claim's reply names the next petition
void ui_s_ty_cq_open_net(std::int32_t city);
// If `abandoned` says at the reply that nobody is left to show the outcome, its reward is claimed
// at once.
void answerChenqing(std::int32_t city, std::int32_t cqid, std::int32_t answer,
                    std::function<bool()> abandoned = {});
void ChenqingGet(std::int32_t city, std::int32_t cqid);

// The workshop and the great merchant
inline constexpr ReplyEvent UI_TY_ZB_MAKE{"UI_ty_zb_make"};
inline constexpr core::ViewEvent<> PIECE_FORGED{"piece_forged"};  // the next offer isn't known yet
inline constexpr ReplyEvent UI_TY_DSJ_OPEN{"UI_ty_dsjopen"};      // follows every reply
inline constexpr ReplyEvent UI_TY_DSJ{"UI_ty_dsj"};
enum class Refusal { Told, Silent };
// Asks for the present offer (0), or for another (1).
void ui_ty_zb_make_net(std::int32_t ref = 1, Refusal refusal = Refusal::Told);
void ui_ty_zb_makeok_net(std::int32_t id = 1);
void ui_ty_dsj_opennet();
void ui_ty_dsj_net(std::int32_t index = 1);  // 1: silver; 2: grain

// The granary, and aid to those of friends
inline constexpr ReplyEvent UI_S_TY_LC_OPEN{"UI_s_ty_lc_open"};  // follows every reply
inline constexpr ReplyEvent UI_S_TY_LC_GET{"UI_s_ty_lc_get"};
inline constexpr core::ViewEvent<std::int32_t> TY_LC_UP_END{"TYLCUPEND"};  // the new capacity
inline constexpr ReplyEvent GET_TY_LC_SEND{"Get_ty_lc_send"};
void ui_s_ty_lc_open_net();
void ui_s_ty_lc_get_net(std::int32_t count);
void ui_s_ty_lc_up_net();
void ui_s_ty_lc_send_net(std::int32_t t = 1, const std::string& fid = "");

}  // namespace nation
