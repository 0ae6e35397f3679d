#include "features/generals/commands.h"

#include <array>

#include "actions/commands.h"
#include "actions/goods.h"
#include "core/language.h"
#include "features/bag/commands.h"

namespace generals {

using namespace actions;

namespace {

// Everybody hears of a general of the classes 3 and 4, which the second digit of his type tells.
void announceRecruit(std::int32_t type) {
  const std::string digits = std::to_string(type);
  if (digits.size() < 2 || (digits[1] != '3' && digits[1] != '4')) return;
  if (const auto general = model::QVWjpersonLib::getInstance().getData(type)) {
    sendSystemNotice(core::Language::getstr(
        "qv_wj_duihuanOK", {{"wjname", general->name}, {"usname", info().myName}}));
  }
}

}  // namespace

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

void Wj_get_wj(std::int32_t itemid) {
  Command("get_wj")
      .with("itemid", itemid)
      .done([](const Reply& reply) {
        getMe().addWujiang(reply);
        if (reply.has("needitem")) {
          removePairs(reply, "needitem", {}, OddList::WholePairs);
          stacksChanged();
        }
        core::send(GET_WUJIANG_END);
        core::alertWindowQV(core::Language::getstr("qv_ac_62"));
        core::send(bag::DUIHUAN_COMPLETE);
        announceRecruit(reply.object("info").integer("itemid"));
      })
      .on(4, toast("qv_ac_63"))
      .send();
}

}  // namespace generals
