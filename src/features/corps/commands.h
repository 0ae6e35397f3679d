#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/view_control.h"
#include "net/reply.h"

namespace corps {

using Told = core::ViewEvent<const net::Reply&>;

// The player's corps id is no field of his record; "0" means that he has no corps.
inline constexpr core::ViewEvent<const std::string&> ON_SET_NEW_CID_DATA{"onSetNewCidData"};

// The overview: the corps to apply to if "lst" is 1, or else the own corps's chronicle. The replies
// to quitting and to an accepted invitation hold one as "openif".
inline constexpr Told CORPS_OPEN{"onZZ_corps_open"};
inline constexpr core::ViewEvent<> CORPS_CREATED{"onZZ_corps_cre"};
inline constexpr Told CORPS_EXIT{"onZZs_corps_exit"};
void ZZ_corps_open(std::int32_t page);
void ZZ_s_corps_cre(const std::string& cname);
void ZZ_s_corps_exit();

// Management. A kick is told by CORPS_DECIDED, and a new captain by CORPS_ADMIN.
inline constexpr Told CORPS_ADMIN{"onZZ_corps_admin"};
inline constexpr Told CORPS_DISBANDING{"onZZs_corps_dis"};
void ZZ_s_corps_admin(std::int32_t cid);
void ZZ_s_corps_dis();
void ZZ_s_corps_kick(const std::string& ksid);
void ZZ_s_corps_zhuanrang(const std::string& bzrsid);

// Joining. The replies don't name the record that they answer, so the events add its id. An
// application isn't decided if the reply's "lst" tells that the corps is full.
inline constexpr std::int32_t MOST_MEMBERS = 3;
enum Answer : std::int32_t { AGREE = 1, REFUSE = 2 };
using Answered = core::ViewEvent<const net::Reply&, const std::string&>;
inline constexpr Told CORPS_APPLIED{"onZZs_corps_aly"};
inline constexpr Told CORPS_APPLICATIONS{"onZZs_corps_aly_open"};
inline constexpr Answered CORPS_DECIDED{"onZZs_corps_aly_pro"};  // the id is empty after a kick
inline constexpr Answered CORPS_INVITATION_ANSWERED{"onZZs_corps_invis"};
void ZZ_s_corps_aly(std::int32_t cid);
void ZZ_s_corps_aly_open();
void ZZ_s_corps_aly_pro(const std::string& id, Answer t);
void ZZ_s_corps_invfriend(const std::string& fid);
void ZZ_s_corps_inv();
void onZZs_corps_invis(const std::string& id, const std::string& cid, Answer t);

struct Letters {     // what "shouyaoxinxi" is given
  std::string typa;  // "shouyao": invitations; any other: applications
  std::vector<core::Fields> list;

  static Letters read(const core::Fields& event) {  // reads a script's event
    return {event.text("typa"), event.list("list")};
  }
};

inline constexpr Told CORPS_HISTORY{"s_corps_hismsg"};
void onZZ_s_corps_hismsgFn();

inline constexpr Told PRESTIGE_GOODS{"onZZs_pespect_open"};
void onZZs_pespect_open();
void ZZ_s_pespect_coupon(const std::string& id);  // buys goods for the tournament's prestige

}  // namespace corps
