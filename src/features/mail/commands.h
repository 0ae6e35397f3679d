#pragma once

#include <cstdint>

#include "core/fields.h"
#include "core/view_control.h"

namespace mail {

void getYoujianData();  // opens the mailbox, which ends the busy cover

// Claiming what mails hold. The first event has the mail's id and its new status.
inline constexpr core::ViewEvent<std::int32_t, std::int32_t> YOUXIANG_UPDATE{"YouXiangUpdate"};
inline constexpr core::ViewEvent<> YOUXIANG_UPDATE_GET_ALL{"YouXiangUpdateGetAll"};
inline constexpr core::ViewEvent<> UPDATE_RY_SW{"update_ry_sw"};  // honour and prestige may differ
void openGift(std::int32_t id);
void openGiftAll();

// Deleting. A mail's row sends the first event itself, before the command.
inline constexpr core::ViewEvent<std::int32_t> YOUXIANG_UPDATE_DEL{"YouXiangUpdateDel"};
inline constexpr core::ViewEvent<> YOUXIANG_UPDATE_DEL_ALL{"YouXiangUpdateDelAll"};
void delGift(std::int32_t id);
void delGiftAll();

struct LetterRequest {    // what "gerenliuyan" is given
  std::int32_t t_id = 0;  // the role that the letter goes to

  static LetterRequest read(const core::Fields& event) { return {event.integer("t_id")}; }
};

}  // namespace mail
