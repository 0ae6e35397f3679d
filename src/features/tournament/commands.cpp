/*
 * Sends the tournament's commands and turns their replies into events, a payment or a replayed
 * fight. `stage` and `step` go out as given, so the caller has to keep them in range.
 */
#include "features/tournament/commands.h"

#include "actions/fights.h"
#include "actions/steps.h"

namespace tournament {

using namespace actions;

void onZZ_s_biwu_openFn() {
  Command("s_biwu_open").done(tell(S_BIWU_OPEN)).send();
}

// The fee is booked before the event, so its listeners find the new amount.
void onZZ_s_biwu_enrolFn(const std::string& cid) {
  Command("s_biwu_enrol")
      .with("cid", cid)
      .done([](const Reply& reply) { spends("coin", reply, "needcoin"); })
      .done(tell(S_BIWU_ENROL))
      .send();
}

void onZZ_s_biwu_rankFn(std::size_t stage) {
  Command("s_biwu_rank").with("t", stage).done(tell(QV_BWDH_RANK)).send();
}

void onZZ_s_biwu_seevidFn(std::size_t step) {
  Command("s_biwu_seevid")
      .with("step", step)
      .done([](const Reply& reply) { showFight(core::STAR_WAR_WITH_KUAFU, reply); })
      .done(taskUpdate)
      .send();
}

}  // namespace tournament
