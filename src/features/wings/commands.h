#pragma once

#include <cstdint>
#include <memory>

#include "core/view_control.h"
#include "model/wings.h"

// The hero's three pairs of wings. Every event follows only a success; those of wearing and taking
// off are in core/home_events.h.
namespace wings {

// The table's own record, which replies change in place. "qvchibangupwin" and "qvchibangjinjiewin"
// are opened with one, and "qvchibangalertwin" with its `id`.
using Wing = std::shared_ptr<model::WingsData>;

// Only here a wing is named by the table's id, from 1 to 3; all other commands take its `php_id`.
inline constexpr core::ViewEvent<std::int32_t> CHIBANG_JIHUO_UPDATE{"UI_Chibang_jihuo_update"};
void chibang_jihuo(std::int32_t id);

struct Growth {
  std::int32_t data;  // the wing's `php_id`
  bool is_up;         // the try has brought a new level or stage
};
inline constexpr core::ViewEvent<const Growth&> CHIBANG_UP_UPDATE{"UI_Chibang_up_update"};
inline constexpr core::ViewEvent<const Growth&> CHIBANG_JINJIE_UPDATE{"UI_Chibang_jinjie_update"};
enum class Payment { Material = 1, GoldForWhatLacks = 2 };
// One try towards the next level. The next waits for the reply, since gold may have to pay for what
// this one spends.
void chibang_up(double php_id, Payment payment);
void chibang_jinjie(double php_id);  // one try towards the next stage

void chibang_wear(double php_id);
void chibang_off(double php_id);

}  // namespace wings
