/*
 * Sends the payback commands and turns their replies into view events, so that windows listen for
 * events and don't handle the requests themselves. The cumulative and seven-day commands pass on
 * every reply, and their listeners must check its code. The ranking and the rebate claim announce
 * their data only on success.
 */
#include "features/payback/commands.h"

#include "actions/steps.h"

namespace payback {

using actions::Command;
using actions::tell;
using net::Reply;

namespace {

void askForTotal(std::string_view command, const TotalEvent& event, std::int32_t t) {
  Command(command).with("t", t).always(tell(event, t)).send();
}

}  // namespace

void ui_s_hd_cum_net(std::int32_t t) {
  askForTotal("s_hd_cum", UI_HD_CUM, t);
}

void ui_s_hd_cum_kf_net(std::int32_t t) {
  askForTotal("wekt_osa_cum", UI_HD_KF_CUM, t);
}

void ui_s_hd_sevpay_open_net() {
  Command("s_hd_sevpay_open").always(tell(UI_HD_SEVPAY_OPEN)).send();
}

void ui_s_hd_sevpay_open_kf_net() {
  Command("wekt_osa_sevpay").always(tell(UI_HD_SEVPAY_KF_OPEN)).send();
}

void rank_pay_list() {
  Command("z_hd_payRank")
      .busy()
      .done([](const Reply& reply) { core::send(RANK_PAY_INIT_LIST, reply.json("info")); })
      .send();
}

void pay_2bei_lingqu(std::int32_t payIndex) {
  Command("z_action_payGetItem")
      .with("payIndex", payIndex)
      .done([](const Reply& reply) {
        if (actions::gainsQuietly("money", reply, "money")) core::send(core::HEADCOUNT_CHANGED);
        // The player's own record takes the new list before the event goes out, so a listener that
        // reads actions::info() finds the claim already entered.
        if (actions::take(reply, "isPayGetItem", actions::info().isPayGetItem))
          core::send(PAY_2BEI_INFO,
                     RebateClaim{reply.json("isPayGetItem"), reply.integer("payIndex")});
      })
      .otherwise(tell(core::HIDE_BUSY))
      .send();
}

}  // namespace payback
