/*
 * Sends the corps requests to the server and turns the replies into events, toasts and changes of
 * the player's goods. A command function returns nothing: it names the steps that follow a reply
 * and sends the request, so a window must listen for the matching event to learn the outcome.
 * Where the player gains or loses his corps, the new id is sent on as well.
 */
#include "features/corps/commands.h"

#include "actions/goods.h"

namespace corps {

using namespace actions;

namespace {

// The step keeps the two pointers, not copies of the texts, so both must outlive the request; the
// callers pass literals. The key differs by reply: "ls" holds invitations and "list" applications.
Step opensLetters(const char* typa, const char* key) {
  return [=](const Reply& reply) {
    core::openWindow("shouyaoxinxi", Letters{typa, reply.list(key)});
  };
}

}  // namespace

void ZZ_corps_open(std::int32_t page) {
  Command("s_corps_open").with("page", page).done(tell(CORPS_OPEN)).send();
}

void ZZ_s_corps_cre(const std::string& cname) {
  Command("s_corps_cre")
      .with("cname", cname)
      .done([](const Reply& reply) {
        core::send(CORPS_CREATED);
        // The cost comes from the reply, not from the price that the founding dialog checks
        // beforehand.
        spends("money", reply, "needmoney");
        // The nested overview is wrapped as a reply of its own, so that listeners get it just as
        // they do after ZZ_corps_open().
        if (reply.has("openif")) core::send(CORPS_OPEN, Reply(reply.json("openif")));
        if (reply.has("cid")) core::send(ON_SET_NEW_CID_DATA, reply.text("cid"));
        core::send(core::HEADCOUNT_CHANGED);
      })
      .on(4, toast("qv_ac_114"))
      .send();
}

void ZZ_s_corps_exit() {
  Command("s_corps_exit")
      .done(tell(CORPS_EXIT))
      .done([] { core::send(ON_SET_NEW_CID_DATA, std::string("0")); })
      .send();
}

void ZZ_s_corps_admin(std::int32_t cid) {
  Command("s_corps_admin").with("cid", cid).done(tell(CORPS_ADMIN)).send();
}

void ZZ_s_corps_dis() {
  Command("s_corps_dis").done(tell(CORPS_DISBANDING)).on(15, toast("qv_ac_115")).send();
}

void ZZ_s_corps_kick(const std::string& ksid) {
  // The empty id keeps the letters' window from marking anything, while the hall still gets the
  // new members.
  Command("s_corps_kick").with("ksid", ksid).done(tell(CORPS_DECIDED, "")).send();
}

void ZZ_s_corps_zhuanrang(const std::string& bzrsid) {
  Command("s_corps_zhuanrang").with("bzrsid", bzrsid).done(tell(CORPS_ADMIN)).send();
}

void ZZ_s_corps_aly(std::int32_t cid) {
  Command("s_corps_aly").with("cid", cid).done(tell(CORPS_APPLIED)).send();
}

void ZZ_s_corps_aly_open() {
  Command("s_corps_aly_open")
      .done(tell(CORPS_APPLICATIONS))
      .done(opensLetters("shenqing", "list"))
      .send();
}

void ZZ_s_corps_aly_pro(const std::string& id, Answer t) {
  Command("s_corps_aly_pro")
      .with("id", id)
      .with("t", std::int32_t{t})
      .done(tell(CORPS_DECIDED, id))
      .send();
}

void ZZ_s_corps_invfriend(const std::string& fid) {
  Command("s_corps_invfriend")
      .with("fid", fid)
      .done(toast("qv_ac_116"))
      .on(5, toast("qv_ac_117"))
      .on(10, toast("qv_ac_118"))
      .send();
}

void ZZ_s_corps_inv() {
  Command("s_corps_inv").done(opensLetters("shouyao", "ls")).send();
}

void onZZs_corps_invis(const std::string& id, const std::string& cid, Answer t) {
  Command("s_corps_invis")
      .with("id", id)
      .with("cid", cid)
      .with("t", std::int32_t{t})
      .done(tell(CORPS_INVITATION_ANSWERED, id))
      .done([cid](const Reply& reply) {
        if (reply.integer("t") == AGREE) core::send(ON_SET_NEW_CID_DATA, cid);
      })
      .on(9, toast("qv_ac_119"))
      .send();
}

void onZZ_s_corps_hismsgFn() {
  Command("s_corps_hismsg").done(tell(CORPS_HISTORY)).send();
}

void onZZs_pespect_open() {
  Command("s_pespect_open").done(tell(PRESTIGE_GOODS)).send();
}

void ZZ_s_pespect_coupon(const std::string& id) {
  Command("s_pespect_coupon")
      .with("id", id)
      .done([](const Reply& reply) {
        addPairs(reply, "additems", [](const Pair& pair) {
          stacksChanged();
          toastObtained(pair);
        });
        spends("pespect", reply, "needpespect");
        // The hall rewrites the prestige on this event, so it must follow the spending, or the old
        // sum could be shown.
        core::send(core::HEADCOUNT_CHANGED);
      })
      .send();
}

}  // namespace corps
