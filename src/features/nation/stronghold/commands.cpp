/*
 * Sends the strongholds' commands, books their costs and gains into the player's record and passes
 * the replies on as events with the city asked for. Events sent with `always` also follow a
 * failure, so their listeners must look at the reply's code, while those sent with `done` follow a
 * success. The record is changed before HEADCOUNT_CHANGED goes out, so listeners read the new
 * amounts. Notable kills and degrees are announced from the replies themselves.
 */
#include "features/nation/stronghold/commands.h"

#include "actions/fights.h"
#include "actions/goods.h"
#include "core/language.h"
#include "features/nation/stronghold/rules.h"
#include "model/items.h"

namespace nation::stronghold {

using namespace actions;

namespace {

// Changes grain or merit by the amount under `key`, if the reply has it, and tells the player.
void gain(double& supply, const Reply& reply, std::string_view key, std::string_view toastKey) {
  if (!reply.has(key)) return;
  supply += reply.real(key);
  core::alertWindowQV(core::Language::getstr(toastKey) + reply.text(key), core::ToastColour::Gain);
}
// The reply gives the cost as a positive amount, which is subtracted here; without the key neither
// the supply nor the screen changes.
void lose(double& supply, const Reply& reply, std::string_view key, std::string_view toastKey) {
  if (!reply.has(key)) return;
  supply -= reply.real(key);
  core::alertWindowQV(core::Language::getstr(toastKey) + reply.text(key), core::ToastColour::Loss);
}

void proclaimKills(std::int32_t city, std::int32_t kills) {
  constexpr std::pair<std::int32_t, const char*> NOTICES[] = {{5, "qv_ty_judjs1"},
                                                              {15, "qv_ty_judjs2"},
                                                              {20, "qv_ty_judjs5"},
                                                              {30, "qv_ty_judjs3"},
                                                              {60, "qv_ty_judjs4"}};
  // The count must match exactly, so a victory is announced when a mark is reached and not again
  // after it: the 15th is proclaimed, the 16th is not.
  for (const auto& [count, key] : NOTICES)
    if (kills == count) proclaim(key, city, info().myName);
}

void proclaimDegree(std::int32_t city, const Reply& reply) {
  constexpr std::pair<std::int32_t, const char*> NOTICES[] = {
      {100, "qv_ty_xxzld1"}, {200, "qv_ty_xxzld2"}, {400, "qv_ty_xxzld3"}, {600, "qv_ty_xxzld4"}};
  const Degrees degrees(reply.text("zld"));
  // Again an exact match: a degree of 200 is announced, 201 is not. The name comes from the reply
  // and need not be the player's own.
  for (const auto& [degree, key] : NOTICES)
    if (degrees.own == degree) proclaim(key, city, reply.text("firstn"));
}

// Books a claimed gift. Merit can be both spent and gained by one reply; the two are booked and
// told separately.
void receiveGift(const Reply& reply) {
  lose(info().ty_gredit, reply, "needgredit", "qv_xhzg");
  gains("coin", reply, "addcoin");
  gain(info().ty_grain, reply, "addgrain", "qv_ty_tshdlc");
  gain(info().ty_gredit, reply, "addgredit", "qv_ty_hdzg");
  gains("rongyu", reply, "addrongy");
  gains("sw", reply, "addsw");
  // Gathers the changes, so that stacksChanged() runs once after the loop however many items came,
  // and not at all if there were none.
  bool bagChanged = false;
  addPairs(reply, "items", [&bagChanged](const Pair& pair) {
    bagChanged = true;
    core::alertWindowQV(core::Language::getstr("qv_hudewupin") +
                        model::ItemLib::getInstance().id2name(pair.id) +
                        std::to_string(pair.count) + "个");
  });
  if (bagChanged) stacksChanged();
  core::send(core::HEADCOUNT_CHANGED);
}

}  // namespace

void ui_ty_gzlist_net(std::int32_t city, std::int32_t page) {
  Command("ty_gzlist")
      .with("city", city)
      .with("t", 1)
      .with("page", page)
      .always(tell(UI_TY_GZLIST, city, page))
      .send();
}

void ui_ty_gz_net(std::int32_t city) {
  Command("ty_gz")
      .with("city", city)
      .done([](const Reply& reply) {
        // The grain is taken off by the reply's figure, not by the amount the page checks
        // beforehand.
        lose(info().ty_grain, reply, "needgrain", "qv_ty_lcxhm");
        core::send(core::HEADCOUNT_CHANGED);
      })
      .done(tell(UI_TY_GZ, city))
      .on(4, toast("qv_ty_gzrsml"))
      .on(99, toast("qv_ty_jdbzlq"))
      .send();
}

void ui_ty_gzgift_net(std::int32_t city) {
  Command("ty_gzgift")
      .with("city", city)
      .done([city](const Reply& reply) {
        gains("coin", reply, "addcoin");
        gain(info().ty_gredit, reply, "addgredit", "qv_ty_hdzg");
        taskUpdate(reply);
        proclaimDegree(city, reply);
        // Tells the open pages the new degree before the claim's own event; the stronghold's page
        // leaves for the map if it is decided.
        core::send(UP_DATA_ZLD, reply.text("zld"), city);
        if (Degrees(reply.text("zld")).decided())
          core::alertWindowQV(core::Language::getstr("qv_ty_gjdybzl"));
        core::send(core::HEADCOUNT_CHANGED);
      })
      .done(tell(UI_TY_GZGIFT, city))
      .send();
}

// The number of earlier victories travels with the request, because the page that knows it may be
// gone when the reply comes.
void ui_ty_gj_net(std::int32_t city, const std::string& othersid, std::int32_t killnum) {
  Command("ty_gj")
      .with("city", city)
      .with("t", 1)
      .with("othersid", othersid)
      .done([city, killnum](const Reply& reply) {
        const core::Fields fight = reply.object("info");
        showFight(core::STAR_WAR_WITH_JUDIAN, fight);
        lose(info().ty_grain, reply, "needgrain", "qv_ty_lcxhm");
        gain(info().ty_grain, reply, "grain", "qv_ty_tshdlc");
        gain(info().ty_gredit, reply, "addgredit", "qv_ty_hdzg");
        gains("coin", reply, "addcoin");
        taskUpdate(reply);
        core::send(core::HEADCOUNT_CHANGED);
        // This victory is not yet in `killnum`. With 14 won before, the value passed is 15, which
        // is one of the marks.
        if (fight.text("result") == "win") proclaimKills(city, killnum + 1);
        core::send(UI_TY_GJ, reply);
      })
      .send();
}

StatusRequest StatusRequest::read(const core::Fields& event) {
  // The fields may lie under "data" or directly in the event; both forms give the same request.
  const core::Fields data = event.has("data") ? event.object("data") : event;
  return {data.integer("cityid"), data.integer("typa"), data.real("zltime"), data.integer("win")};
}

void ui_ty_zk_1net(std::int32_t city) {
  Command("ty_zk")
      .with("city", city)
      .with("t", 1)
      .always([city](const Reply& reply) {
        // The step also runs after a failure, so the list is checked before its first entry is
        // read. Without an entry no degree is sent on, but UI_TY_ZK1 still follows.
        if (const auto list = reply.list("list"); !list.empty())
          core::send(UP_DATA_ZLD, list.front().text("gjinfo"), city);
      })
      .always(tell(UI_TY_ZK1, city))
      .send();
}

void ui_ty_zk_2net(std::int32_t city) {
  Command("ty_zk").with("city", city).with("t", 2).always(tell(UI_TY_ZK2, city)).send();
}

void ui_ty_zk_3net(std::int32_t city) {
  Command("ty_zk").with("city", city).with("t", 3).always(tell(UI_TY_ZK3, city)).send();
}

void ui_ty_wingift_net(std::int32_t city, Gift t) {
  // The enum's value goes to the server as it is, so the numbers of Gift must not be changed.
  auto command = Command("ty_wingift").with("city", city).with("t", static_cast<int>(t));
  // Asking for the status books nothing. A claim goes through receiveGift() on success, and its
  // event follows either way.
  if (t == Gift::Status) {
    std::move(command).busy().always(tell(UI_TY_WINGIFT4, city)).send();
    return;
  }
  std::move(command).done(receiveGift).always(tell(UI_TY_WINGIFT1_3, city, t)).send();
}

}  // namespace nation::stronghold
