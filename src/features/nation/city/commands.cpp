/*
 * Sends the requests of the nation's city and books what the replies cost and bring: gathering,
 * petitions, forging, the merchant, city grain and aid to friends. Each request is a Command with
 * its fields and the steps for its reply. The helpers at the top move amounts from a reply into
 * the player's data and show toasts. Costs and gains are booked before HEADCOUNT_CHANGED goes out,
 * so that its listeners read the new totals. Between calls, only offeredPiece is kept here.
 */
#include "features/nation/city/commands.h"

#include "actions/goods.h"
#include "core/language.h"
#include "core/public_data.h"
#include "features/equipment/commands.h"
#include "features/generals/commands.h"
#include "model/friends.h"

namespace nation {

using namespace actions;

namespace {

std::int32_t offeredPiece = 0;  // in the workshop, by the last reply; 0 until the next one has come

std::string cityItemName(std::int32_t item) {
  return model::ItemLib::getInstance().id2name(item);
}

std::string nameAndCount(const Pair& pair) {
  return cityItemName(pair.id) + std::to_string(pair.count);
}

// City grain has its own field, so it is added here with its own toast. If the reply lacks the
// key, nothing changes and the result is false, which ui_s_ty_lc_get_net() uses to stay silent.
bool gainsCityGrain(const Reply& reply, std::string_view key = "addgrain",
                    std::string_view toastKey = "qv_ty_tshdlc") {
  double amount = 0;
  if (!take(reply, key, amount)) return false;
  info().ty_grain += amount;
  core::alertWindowQV(core::Language::getstr(toastKey) + reply.text(key), core::ToastColour::Gain);
  return true;
}

// What the general on duty has earned, and what that adds to the hero.
void takeGeneralOnDuty(const Reply& reply) {
  if (!reply.has("wjinfo")) return;
  // The nested object is wrapped as a Reply of its own, so that the functions that read replies
  // can take it.
  const Reply general(reply.json("wjinfo"));
  generals::officeUpdate(general);
  // Attributes are reset only if the reply brings new ones.
  if (general.has("abt")) resetAttributes(general);
}

// What a general has come upon while he gathered.
void takeWindfall(const Reply& found) {
  // Shared by plain items and gems: each pair refreshes the stacks and then shows its count.
  const auto counted = [](const Pair& pair) {
    stacksChanged();
    toastCounted(pair);
  };
  addPairs(found, "items", counted);
  addGearRows(found, "itemsmd5", [](std::int32_t item) {
    core::alertWindowQV(core::Language::getstr("qv_ac_60") + cityItemName(item));
  });
  addPairs(found, "addgem", counted);
  addGiftSouls(found);
  gains("money", found, "money", If::NotZero);
  gainsGiftCounters(found);
}

void payForAnswer(const Reply& reply) {
  spends("coin", reply, "needcoin");
  spends("money", reply, "needmoney");
  spends("sw", reply, "needsw");
  spends("rongyu", reply, "needrongy");
  // The grain is taken off by hand, as it is added in gainsCityGrain(), with a toast in the colour
  // of a loss.
  if (double grain = 0; take(reply, "needgrain", grain)) {
    info().ty_grain -= grain;
    core::alertWindowQV(core::Language::getstr("qv_ac_66") + reply.text("needgrain"),
                        core::ToastColour::Loss);
  }
  removePairs(reply, "needitem", [](const Pair& pair) {
    core::alertWindowQV(core::Language::getstr("qv_ac_67", {{"num", nameAndCount(pair)}}),
                        core::ToastColour::Loss);
  });
  // Once is enough here, after all the pairs have been removed.
  stacksChanged();
}

void takePetitionReward(const Reply& reply) {
  addPairs(reply, "items", [](const Pair& pair) {
    core::alertWindowQV(core::Language::getstr("qv_ac_56", {{"num", nameAndCount(pair)}}));
    stacksChanged();
  });
  addGearRows(reply, "itemsmd5");
  if (reply.has("toki")) {
    addDragonSoulRows(reply, "toki");
    stacksChanged();
  }
  gains("money", reply, "money", If::NotZero);
  gains("coin", reply, "coin");
  // A reply can carry coin under two keys, and both go to the same balance.
  gains("coin", reply, "othcoin");
  gains("sw", reply, "sw", If::NotZero);
  gains("rongyu", reply, "rongy", If::NotZero);
  // The petition's grain comes under another key than the default and has its own toast.
  gainsCityGrain(reply, "grain", "qv_ac_6");
  addPairs(reply, "addgem", [](const Pair& pair) {
    stacksChanged();
    addItemMsg(pair.id);
  });
  // Comes last, after all the rewards have been booked.
  levelUpStep(reply);
}

void takeForgedPiece(const Reply& reply) {
  if (reply.has("zb")) {
    // The bag and the card share this one object, so the card shows the very piece that was added.
    const auto piece = std::make_shared<model::PackItemDataQV>();
    piece->setData(reply.object("zb"));
    getMe().packlib_new.addItem(piece);
    core::openWindow("qvzbinfowin", equipment::GearCard{.data = piece, .wjmedata = 0});
  }
  // The costs are booked even if the reply holds no piece.
  spends("coin", reply, "needcoin");
  removePairs(reply, "needitems", {}, OddList::WholePairs);
  // The item's message follows the payment, so it comes after the messages that the costs may
  // show.
  if (reply.has("zb")) addItemMsg(reply.object("zb").integer("itemid"));
  stacksChanged();
  core::send(core::HEADCOUNT_CHANGED);
}

// The returned step keeps only a view of the key, so the key must outlive the request; the
// literals passed below do.
Step aidRefusal(std::string_view key) {
  return [key] {
    core::alertWindowTitle(core::Language::getstr("qv_ac_140"), core::Language::getstr(key));
  };
}

}  // namespace

GatheringTime GatheringTime::read(const core::Fields& event) {
  // Accepts both an event that wraps its values in "data" and one that holds them directly.
  const core::Fields data = event.has("data") ? event.object("data") : event;
  return {data.integer("timetypa"), data.integer("cityid")};
}

PetitionOutcome PetitionOutcome::read(const core::Fields& event) {
  const core::Fields data = event.has("data") ? event.object("data") : event;
  // The values are set by position and must keep the order in which the struct declares its
  // members.
  return {data.integer("city"),    data.integer("curcqid"),    data.integer("answer"),
          data.integer("currnum"), data.integer("answertypa"), data.real("lasttime"),
          data.text("answerget")};
}

void ui_s_ty_mj_open_net(std::int32_t city) {
  // The event is sent through always(), not done(), so it isn't tied to success. The city comes
  // from the call.
  Command("s_ty_mj_open").with("city", city).always(tell(UI_S_TY_MJ_OPEN, city)).send();
}

void ui_s_ty_mj_dispatch_net(std::int32_t city, std::int32_t rid, std::int32_t t) {
  Command("s_ty_mj_dispatch")
      .with("city", city)
      .with("rid", rid)
      .with("t", t)
      .busy()
      .always(tell(UI_S_TY_MJ_DISPATCH, city, rid))
      .send();
}

void ui_s_ty_mj_chtime_net(std::int32_t city, std::int32_t t) {
  Command("s_ty_mj_chtime")
      .with("city", city)
      .with("t", t)
      .done([city](const Reply& reply) {
        // The time type is the one the server returns, not the one asked for; only the city is
        // taken from the call.
        core::send(SET_TY_TIME_TYPA_END, GatheringTime{reply.integer("t"), city});
      })
      .send();
}

void ui_s_ty_mj_start_net(std::int32_t city) {
  Command("s_ty_mj_start")
      .with("city", city)
      .done([](const Reply& reply) { spends("coin", reply, "needcoin"); })
      .done(tell(core::HEADCOUNT_CHANGED))
      .done(tell(UI_S_TY_MJ_START, city))
      .done([city](const Reply& reply) {
        // The start time and the type come from the reply, so the display follows the server's
        // clock and not the moment of the tap.
        core::send(STAR_MJ_GO_FN, {.cityid = city,
                                   .starTime = reply.real("starttime"),
                                   .TimeSta = reply.integer("type")});
      })
      .send();
}

void ui_s_ty_mj_reward_net(std::int32_t city) {
  Command("s_ty_mj_reward")
      .with("city", city)
      .done([city](const Reply& reply) {
        gains("coin", reply, "addcoin");
        gainsCityGrain(reply);
        addPairs(reply, "additem", [](const Pair& pair) {
          core::alertWindowQV(core::Language::getstr("qv_ty_hd") + cityItemName(pair.id) + "X" +
                              std::to_string(pair.count));
        });
        // The stacks are refreshed once for the whole list.
        if (reply.has("additem")) stacksChanged();
        if (reply.has("rand")) takeWindfall(Reply(reply.json("rand")));
        takeGeneralOnDuty(reply);
        taskUpdate(reply);
        // The flag is cleared before its event, so that listeners find it at 0.
        core::PublicData::getInstance().istymjr = 0;
        core::send(core::CHANGE_ISTYMJR);
        core::send(core::HEADCOUNT_CHANGED);
        // The two gathering events come last, when the goods, the general and the tasks have been
        // updated.
        core::send(UI_S_TY_MJ_REWARD, reply, city);
        core::send(END_MJ_GO_FN, city);
      })
      .send();
}

void ui_s_ty_cq_open_net(std::int32_t city) {
  Command("s_ty_cq_open").with("city", city).always(tell(UI_S_TY_CQ_OPEN, city)).send();
}

// The callback is copied into the reply's step because it is asked only when the answer has come.
// It may be empty, which is why it is tested before the call.
void answerChenqing(std::int32_t city, std::int32_t cqid, std::int32_t answer,
                    std::function<bool()> abandoned) {
  Command("s_ty_cq_answer")
      .with("city", city)
      .with("cqid", cqid)
      .with("answer", answer)
      .done([city, abandoned](const Reply& reply) {
        payForAnswer(reply);
        PetitionOutcome outcome = PetitionOutcome::read(reply);
        // These three replace what read() found: the city is the one asked about, and the outcome
        // counts as rewarded (1) exactly when the reply has "reward", whose text becomes
        // answerget.
        outcome.city = city;
        outcome.answertypa = reply.has("reward") ? 1 : 0;
        outcome.answerget = reply.text("reward");
        // If the caller has meanwhile given the petition up, the reward is fetched at once.
        // Otherwise ANSWER_CQ_END only reports it, and ChenqingGet() has to be called separately.
        if (outcome.answertypa == 1 && abandoned && abandoned()) ChenqingGet(city, outcome.curcqid);
        core::send(ANSWER_CQ_END, outcome);
        takeGeneralOnDuty(reply);
        taskUpdate(reply);
        core::send(core::HEADCOUNT_CHANGED);
      })
      .send();
}

// The reward is booked first, then the general's part, and the events follow. CQ_ANSWER_END
// carries only the city.
void ChenqingGet(std::int32_t city, std::int32_t cqid) {
  Command("s_ty_cq_reward")
      .with("city", city)
      .with("cqid", cqid)
      .guard(&ActionCenter::cheqNet)
      .done(takePetitionReward)
      .done(takeGeneralOnDuty)
      .done(tell(core::HEADCOUNT_CHANGED))
      .done(tell(CQ_ANSWER_END, city))
      .send();
}

void ui_ty_zb_make_net(std::int32_t ref, Refusal refusal) {
  Command command = Command("ty_zb_make")
                        .with("ref", ref)
                        .always(tell(core::HIDE_BUSY))  // forging has shown the busy cover
                        .done([](const Reply& reply) {
                          spends("money", reply, "needmoney", If::AboveZero);
                          // Remembers the piece now on offer, before the event that shows it.
                          offeredPiece = reply.object("zb").integer("id");
                        })
                        .done(tell(core::HEADCOUNT_CHANGED))
                        .done(tell(UI_TY_ZB_MAKE));
  // Only a request with a ref other than 0 gets this check on offeredPiece and the success toast;
  // the request with 0 that follows a forging has neither.
  if (ref != 0)
    command = std::move(command).ifStill([] { return offeredPiece; }).done(toast("qv_ty_sxcg"));
  // The steps are chained on a moved Command, so an optional one has to move it out and assign the
  // result back.
  if (refusal == Refusal::Told) command = std::move(command).otherwise(toast("qv_ac_100"));
  std::move(command).send();
}

void ui_ty_zb_makeok_net(std::int32_t id) {
  Command("ty_zb_makeok")
      .with("id", id)
      .busyUntilShown()
      .done(takeForgedPiece)
      .done([] {
        // The piece has been taken, so the offer is cleared before listeners hear of it. The
        // request with 0 then brings the next offer.
        offeredPiece = 0;
        core::send(PIECE_FORGED);
        ui_ty_zb_make_net(0);
      })
      .otherwise(tell(core::HIDE_BUSY))
      .send();
}

void ui_ty_dsj_opennet() {
  // The same command serves both calls: the word "open" asks for the state, and a number in
  // ui_ty_dsj_net() makes a deal.
  Command("ty_dsj").with("index", "open").always(tell(UI_TY_DSJ_OPEN)).send();
}

void ui_ty_dsj_net(std::int32_t index) {
  Command("ty_dsj")
      .with("index", index)
      .guard(&ActionCenter::merchantNet)
      .done([](const Reply& reply) {
        spends("money", reply, "needmoney", If::NotZero);
        gainsCityGrain(reply);
        gains("coin", reply, "addcoin");
        core::send(core::HEADCOUNT_CHANGED);
        core::send(UI_TY_DSJ, reply);
      })
      .send();
}

void ui_s_ty_lc_open_net() {
  Command("s_ty_lc_open").always(tell(UI_S_TY_LC_OPEN)).send();
}

void ui_s_ty_lc_get_net(std::int32_t count) {
  Command("s_ty_lc_get")
      .with("count", count)
      .done([](const Reply& reply) {
        // Without grain in the reply, neither event is sent.
        if (!gainsCityGrain(reply)) return;
        core::send(core::HEADCOUNT_CHANGED);
        core::send(UI_S_TY_LC_GET, reply);
      })
      .send();
}

void ui_s_ty_lc_up_net() {
  Command("s_ty_lc_up")
      .done([](const Reply& reply) {
        spends("money", reply, "needmoney");
        // Passes on the new maximum from the reply.
        core::send(TY_LC_UP_END, reply.integer("maxnum"));
        core::send(core::HEADCOUNT_CHANGED);
      })
      .send();
}

void ui_s_ty_lc_send_net(std::int32_t t, const std::string& fid) {
  Command("s_ty_lc_send")
      .with("t", t)
      .with("fid", fid)
      .done([t, fid](const Reply& reply) {
        // The event is sent only if coin was gained, but the friend is marked as aided either way.
        if (gains("coin", reply, "addcoin")) core::send(core::HEADCOUNT_CHANGED);
        model::FriendLibQV::getInstance().markAided(fid, t);
        core::send(GET_TY_LC_SEND, reply);
      })
      .on(7, aidRefusal("qv_ac_141"))
      .on(8, aidRefusal("qv_ac_142"))
      .send();
}

}  // namespace nation
