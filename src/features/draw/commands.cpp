#include "features/draw/commands.h"

#include "actions/steps.h"
#include "core/home_events.h"
#include "core/language.h"

namespace draw {

using namespace actions;

namespace {

void showPrizes(Source typa, const Reply& reply) {
  core::openWindow("qvnanhuagetwin", core::Fields({{"typa", typa}, {"getdata", reply.json()}}));
}

void announce(const Pair& pair) {
  if (const auto item = model::ItemLib::getInstance().getItem(pair.id))
    core::alertWindowQV(
        core::Language::getstr("qv_ac_56", {{"num", item->title + std::to_string(pair.count)}}));
}

}  // namespace

void setSlc(std::int32_t t) {
  if (t == 0) return;
  Command("slc")
      .with("t", t)
      .done([](const Reply& reply) {
        spends("money", reply, "needmoney");
        core::send(core::HEADCOUNT_CHANGED);
        if (reply.integer("t") == 10) showPrizes(MANUALS, reply);
        addPairs(reply, "items", announce);
        core::send(PACK_ITEM_CHANGE, {.type = "pack2"});
        info().isslc = 0;
        core::send(core::UPDATE_QIANDAO_TIP);
      })
      .on(3, toast("qv_ac_2"))
      .send();
}

void zhuanpanten() {
  Command("hyzp_cj")
      .with("t", 10)
      .done([](const Reply& reply) {
        spends("money", reply, "needmoney", If::NotZero);
        showPrizes(LUCKY_WHEEL, reply);
        core::send(core::HEADCOUNT_CHANGED);
      })
      .otherwise(toast("qv_ac_2"))
      .send();
}

}  // namespace draw
