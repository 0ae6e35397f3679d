#include "features/generals/commands.h"

#include <array>

#include "actions/steps.h"

namespace generals {

using namespace actions;

void ui_wj_zb_wear(std::int32_t id, std::int32_t place, const std::string& wj_id) {
  Command("wj_zb_wear")
      .with("id", id)
      .with("place", place)
      .with("wj_id", wj_id)
      .done([](const Reply& reply) {
        powerCheck(reply);
        const std::int32_t worn = reply.integer("id"), slot = reply.integer("place");
        const model::PackItemLibQV& bag = getMe().packlib_new;
        if (const auto piece = bag.getwjzbItembyphpid(worn)) piece->status = slot;
        if (const auto old = bag.getwjzbItembyphpid(reply.integer("oldid"))) old->status = 0;
        const General general = generalUpdate(reply);
        if (general && slot >= 1 && slot <= 4)
          *std::array{&general->zb1, &general->zb2, &general->zb3, &general->zb4}[slot - 1] = worn;
        core::send(WJ_HUAN_ZB_END, general);
        core::send(PACK_ITEM_CHANGE, {.type = "pack2"});
      })
      .send();
}

}  // namespace generals
