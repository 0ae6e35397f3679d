/*
 * Sends the wing commands and writes their successful replies into the shared wing records and the
 * player's info. Replies may be partial, so most fields are taken only if present. A try at a
 * level or stage first books its cost, then changes the wing, then raises the event, so that
 * listeners find everything in place. Wearing and taking off change the wings' `isuse` and the
 * player's attributes in the same manner.
 */
#include "features/wings/commands.h"

#include "actions/goods.h"
#include "core/home_events.h"

namespace wings {

using namespace actions;

namespace {

// A reply that names no wing is counted as wing 1 in the events.
std::int32_t idIn(const Reply& reply) {
  return reply.has("id") ? reply.integer("id") : 1;
}

// Null if the player owns no wing of the row's server id. The id 0 would find one that he doesn't.
Wing ownedWing(const core::Fields& row) {
  const std::int32_t id = row.integer("id");
  return id > 0 ? model::WingsLib::getInstance().getWDatabyphpid(id) : nullptr;
}

// Chained ahead of the wing's own changes, so the cost is booked even if the reply's wing isn't
// found.
void payForTry(const Reply& reply) {
  removePairs(reply, "needitem", [](const Pair&) { stacksChanged(); });
  spends("money", reply, "needmoney");
  core::send(core::HEADCOUNT_CHANGED);
  resetAttributes(reply);
}

// Takes plain fields rather than a reply, so that it also serves the record nested under
// "offWings".
void takeIsuse(const core::Fields& row) {
  if (const Wing wing = ownedWing(row)) take(row, "isuse", wing->isuse);
}

}  // namespace

void chibang_jihuo(std::int32_t id) {
  Command("z_wings_acti")
      .with("id", id)
      .done([](const Reply& reply) {
        spends("money", reply, "needmoney");
        core::send(core::HEADCOUNT_CHANGED);
        // The cost is booked above in any case; the event needs a wing in the reply that addHTdata
        // accepts.
        if (reply.has("wings") &&
            model::WingsLib::getInstance().addHTdata(core::Fields(reply.json("wings"))))
          core::send(CHIBANG_JIHUO_UPDATE, idIn(reply));
      })
      .send();
}

void chibang_up(double php_id, Payment payment) {
  Command("z_wings_uplv")
      .with("id", php_id)
      .with("t", static_cast<int>(payment))
      .guard(&ActionCenter::wing_net)
      .done(payForTry)
      .done([](const Reply& reply) {
        if (const Wing wing = ownedWing(reply)) {
          if (reply.has("basabt")) wing->basabt(reply.text("basabt"));
          take(reply, "lv", wing->lv);
          take(reply, "lexp", wing->lexp);
        }
        // "basabt" is the sign of a new level: a try that only adds experience comes without it
        // and gives is_up = false.
        core::send(CHIBANG_UP_UPDATE, {idIn(reply), reply.has("basabt")});
      })
      .on(4022, toast("qv_ac_130"))
      .send();
}

void chibang_jinjie(double php_id) {
  Command("z_wings_upstage")
      .with("id", php_id)
      .done(payForTry)
      .done([](const Reply& reply) {
        if (const Wing wing = ownedWing(reply)) {
          if (reply.has("basabt")) wing->basabt(reply.text("basabt"));
          take(reply, "stage", wing->stage);
          take(reply, "sexp", wing->sexp);
          take(reply, "othskiid", wing->othskiid);
          take(reply, "othskidata", wing->othskidata);
          take(reply, "stageid", wing->stageid);
        }
        // Here "othskiid" marks the new stage, not "basabt" as with levels.
        core::send(CHIBANG_JINJIE_UPDATE, {idIn(reply), reply.has("othskiid")});
      })
      .send();
}

void chibang_wear(double php_id) {
  Command("z_wings_wear")
      .with("id", php_id)
      .done([](const Reply& reply) {
        take(reply, "id", info().zbWings_cur_on);
        takeIsuse(reply);
        // Putting on one wing may take off another, which comes with an id and `isuse` of its own.
        if (reply.has("offWings")) takeIsuse(core::Fields(reply.json("offWings")));
        resetAttributes(reply);
        core::send(core::CHIBANG_WEAR_UPDATE, idIn(reply));
      })
      .send();
}

void chibang_off(double php_id) {
  Command("z_wings_off")
      .with("id", php_id)
      .done([](const Reply& reply) {
        takeIsuse(reply);
        resetAttributes(reply);
        // 0 stands for no wing worn, and is stored before the event tells the listeners.
        info().zbWings_cur_on = 0;
        core::send(core::CHIBANG_OFF_UPDATE, idIn(reply));
      })
      .send();
}

}  // namespace wings
