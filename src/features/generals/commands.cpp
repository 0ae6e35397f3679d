/*
 * Sends the commands about generals and applies the replies to the player's data. Each command
 * names its parameters and a handler, which takes what was spent and changed into the records
 * behind getMe() and info() and sends the events that windows listen to. The helpers before the
 * commands read the parts that several replies share. Generals are looked up by id when a reply
 * comes and aren't held meanwhile, since one may have left the roster by then. The read()
 * functions at the end turn events into plain values.
 */
#include "features/generals/commands.h"

#include <algorithm>

#include "actions/commands.h"
#include "actions/goods.h"
#include "actions/rewards.h"
#include "core/home_events.h"
#include "core/language.h"
#include "features/bag/commands.h"
#include "features/generals/rules.h"
#include "model/records.h"

namespace generals {

using namespace actions;

namespace {

// Everybody hears of a general of the classes 3 and 4.
void announceRecruit(std::int32_t type) {
  if (classOf(type) != 3 && classOf(type) != 4) return;
  // A throwaway record, filled only to get at the name; without a definition for the id no notice
  // goes out.
  model::QVWujiangData recruit;
  recruit.resteId(type);
  if (recruit.WujiangRes)
    sendSystemNotice(core::Language::getstr(
        "qv_wj_duihuanOK", {{"wjname", recruit.WujiangRes->name}, {"usname", info().myName}}));
}

void spendStacks(const Reply& reply, std::string_view key) {
  // Without the key nothing was spent, so the change of the stacks isn't announced either.
  if (!reply.has(key)) return;
  removePairs(reply, key, {}, OddList::WholePairs);
  stacksChanged();
}

// Medals and stunt books: only the first pair of "items" counts, and a toast names it.
void spendFirstItem(const Reply& reply) {
  const std::vector<std::string> pair = core::splitToKeep(reply.text("items"), ',');
  // The text "305,2,306,1" takes two of item 305 and leaves the rest unread. Fewer than two parts
  // spend nothing and show no toast.
  if (pair.size() < 2) return;
  const std::int32_t item = core::toInteger(pair[0]), count = core::toInteger(pair[1]);
  getMe().sellSetPack(item, count);
  core::alertWindowQV(core::Language::getstr("qv_ac_84") +
                      model::ItemLib::getInstance().id2name(item) + "x" + std::to_string(count));
  stacksChanged();
}

void takeAttributes(const Reply& reply) {
  if (reply.has("abt")) resetAttributes(reply);
}

// Returns false if "zdl" is 0, which means that the power hasn't changed.
bool takePower(const Reply& reply) {
  // A reply without "zdl" also returns true, so callers go on to take its attributes.
  if (reply.has("zdl") && reply.integer("zdl") == 0) return false;
  take(reply, "zdl", info().zhanli);
  return true;
}

void takeFourValues(const core::Fields& reply, const std::string& prefix,
                    model::QVWujiangData& general) {
  // The prefix selects a set of keys: replies about gear put "wj" before each key, the others send
  // it bare.
  for (const Quality& quality : QUALITIES)
    take(reply, prefix + quality.key, general.*quality.value);
}

bool rollFailed(const Reply& reply) {
  // Only the text "false" means failure, so a reply that says nothing of it counts as a success.
  return reply.text("is") == "false";
}

// Returns the general whose status has changed, or null.
General takeDeployment(const Reply& reply, std::int32_t status) {
  // The attributes and the deployed are taken even if the general turns out not to be in the
  // roster.
  resetAttributes(reply);
  takeDeployed(reply);
  const General general = generalOf(reply.integer("id"));
  if (general) general->status = status;
  return general;
}

// The gear of a general who has left is spare again. Without any general the roster has nothing to
// show: then this opens the hero's page, and returns true.
bool partingEmptiesRoster(const Reply& reply, std::string_view generalKey) {
  // Has to come before the check for an empty roster, which asks whether this was the last
  // general.
  getMe().shanWujiang(reply.integer(generalKey));
  if (reply.has("ids")) {
    // Status 0 marks a piece as spare; ids that the bag doesn't have are passed over.
    for (const std::string& id : core::splitToKeep(reply.text("ids"), ','))
      if (const auto piece = getMe().packlib_new.getwjzbItembyphpid(core::toInteger(id)))
        piece->status = 0;
    stacksChanged();
  }
  if (!getMe().QVWujiangLis.empty()) return false;
  core::openPage("qvzhuangbeiwin");
  return true;
}

void takeStar(const Reply& reply, model::QVWujiangData& general) {
  // Luck changes on a failed roll too, so it is taken before the check.
  general.lucky = reply.integer("currluck");
  if (rollFailed(reply)) return;
  take(reply, "xing", general.xing);
  // These are increments and not totals: a value of 120 with an "add_" of 5 becomes 125, so a
  // reply must be applied only once.
  for (const Quality& quality : QUALITIES)
    general.*quality.value += reply.integer(std::string("add_") + quality.key);
}

void takeGrade(const Reply& reply, model::QVWujiangData& general) {
  take(reply, "xing", general.xing);
  // The "def_" keys go to the base values; the bare keys, taken next, go to the current ones.
  for (const Quality& quality : QUALITIES)
    take(reply, std::string("def_") + quality.key, general.*quality.base);
  takeFourValues(reply, "", general);
  if (reply.has("newitemid")) general.resteId(reply.integer("newitemid"));
}

void takeInheritance(const Reply& reply, model::QVWujiangData& heir) {
  takeFourValues(reply, "", heir);
  take(reply, "smr_lv", heir.smr_lv);
  take(reply, "smr_exp", heir.smr_exp);
  take(reply, "smr_tongs", heir.smr_tongs);
  take(reply, "smr_pol", heir.smr_pol);
  take(reply, "smr_wuLi", heir.smr_wuLi);
  take(reply, "smr_zhiLi", heir.smr_zhiLi);
}

// Learning a stunt and raising one differ only in the key of the silver spent.
Step takeStunts(std::string silverKey) {
  // The key moves into the closure because the step runs when the reply comes, after this call has
  // returned.
  return [silverKey = std::move(silverKey)](const Reply& reply) {
    spendFirstItem(reply);
    spends("money", reply, "needmoney");
    spends("coin", reply, silverKey);
    const General general = generalOf(reply.integer("wjid"));
    if (general) take(reply, "stunt", general->stunt);
    core::send(core::HEADCOUNT_CHANGED);
    // The silver is spent with or without the general, but this event has to carry one.
    if (general) core::send(SHOW_GXZ_END, general);
    takeAttributes(reply);
  };
}

// wornNow is the id of the piece now in the slot, or 0 if it was taken off.
void takeGearChange(const Reply& reply, std::string_view generalKey, std::int32_t wornNow) {
  const General general = generalOf(reply.integer(generalKey));
  if (general) {
    const std::int32_t slot = reply.integer("place");
    // Places count from 1, so place 1 is GEAR_SLOTS[0]; a place outside the table changes no slot.
    if (slot >= 1 && slot <= std::ssize(GEAR_SLOTS)) (*general).*GEAR_SLOTS[slot - 1] = wornNow;
    takeFourValues(reply, "wj", *general);
  }
  // Goes out even if the general wasn't found, so listeners have to expect null.
  core::send(WJ_HUAN_ZB_END, general);
  stacksChanged();
}

void addProficiency(const Reply& reply) {
  const auto book = model::ItemLib::getInstance().getItem(reply.real("itemid"));
  // Null for an unknown book or a tactic that isn't learnt; the points are then dropped.
  const auto tactic = book ? learntTactic(*book) : nullptr;
  if (!tactic) return;
  tactic->shuliandu += reply.integer("addsld");
  // With 90 points, 15 more and a threshold of 100, this is 105 and the tip shows. It comes again
  // at each gain while the points stay at or above the threshold.
  if (tactic->shuliandu >= tactic->proficiency) core::send(core::JINENG_UP_TIP);
}

}  // namespace

General generalOf(std::int32_t severid) {
  return model::findRecord(getMe().QVWujiangLis,
                           [severid](const auto& general) { return general.severid == severid; });
}

void Wj_get_wj(std::int32_t itemid) {
  Command("get_wj")
      .with("itemid", itemid)
      .done([](const Reply& reply) {
        getMe().addWujiang(reply);
        // This reply says "needitem", where the others that spend stacks say "needitems".
        spendStacks(reply, "needitem");
        core::send(GET_WUJIANG_END);
        core::alertWindowQV(core::Language::getstr("qv_ac_62"));
        core::send(bag::DUIHUAN_COMPLETE);
        announceRecruit(reply.object("info").integer("itemid"));
      })
      .on(4, toast("qv_ac_63"))
      .send();
}

void ui_wj_sz_net(std::int32_t id) {
  Command("wj_sz")
      .with("id", id)
      .done([](const Reply& reply) {
        // Status 1 is a deployed general, 0 one at rest.
        takeDeployment(reply, 1);
        core::send(CHANGE_WUJIANG_DATA);
        core::send(UI_WJ_SZ, reply);
      })
      .on(4028, toast("wj_no_free_seat"))
      .on(4029, toast("wj_shangzhenerror1"))
      .send();
}

void ui_wj_xz_net(std::int32_t id) {
  Command("wj_xz")
      .with("id", id)
      .done([](const Reply& reply) {
        if (!takeDeployment(reply, 0)) return;
        core::send(CHANGE_WUJIANG_DATA);
        core::send(UI_WJ_XZ, reply);
      })
      .otherwise(tell(UI_WJ_XZ))
      .send();
}

void ui_wj_lf_net(std::int32_t id) {
  Command("wj_lf")
      .with("id", id)
      .done([](const Reply& reply) {
        // With the roster empty the hero's page has been opened, so the roster's events aren't
        // sent.
        if (partingEmptiesRoster(reply, "id")) return;
        core::send(CHANGE_WUJIANG_DATA);
        core::send(UI_WJ_LF, reply);
      })
      .on(3, toast("qv_ac_102"))
      .send();
}

void ui_wj_addplace_net() {
  Command("wj_addplace")
      .done([](const Reply& reply) {
        take(reply, "num", info().wjOpenNum);
        // A reply that spends no gold leaves the headcount event out, but the new number of places
        // is announced either way.
        if (spends("money", reply, "needmoney")) core::send(core::HEADCOUNT_CHANGED);
        core::send(OPEN_NEW_WJ_POIN_END);
      })
      .send();
}

void ui_wj_sx(std::int32_t id, std::int32_t t) {
  Command("wj_sx")
      .with("id", id)
      .with("t", t)
      .ifNoDearer([id] {
        // Looked up when the count is asked for, since the general may have left by then; 0 souls
        // are missing in that case.
        const General general = generalOf(id);
        return general ? soulsMissing(*general) : 0;
      })
      .done([id](const Reply& reply) {
        if (takePower(reply)) takeAttributes(reply);
        core::alertWindowQV(core::Language::getstr(rollFailed(reply) ? "qv_ac_81" : "qv_ac_82"));
        spends("money", reply, "needmoney", If::NotZero);
        spendStacks(reply, "needitems");
        if (const General general = generalOf(id)) takeStar(reply, *general);
        core::send(core::HEADCOUNT_CHANGED);
        core::send(UI_WJ_SX, reply, id);
      })
      .on(5, toast("qv_ac_2"))
      .otherwise(tell(UI_WJ_SX, id))
      .send();
}

void ui_wj_jj_net(std::int32_t id) {
  Command("wj_jj")
      .with("id", id)
      .done([](const Reply& reply) {
        if (takePower(reply)) {
          takeAttributes(reply);
          core::send(model::UPDATE_ME_ATTRIBUTE);
        }
        spendStacks(reply, "needitems");
        const General general = generalOf(reply.integer("id"));
        if (!general) return;
        // This holds after a failed roll as well: the general counts as deployed from here on.
        general->status = 1;
        // The luck for grades is kept apart from that for stars, which is in lucky.
        general->lucky2 = reply.integer("currluck");
        if (!rollFailed(reply)) {
          takeGrade(reply, *general);
          core::alertWindowQV(core::Language::getstr("qv_ac_79"));
          core::send(CHANGE_WUJIANG_DATA);
        }
        // Sent after a failed roll too, when only the luck, the status and the stacks have
        // changed.
        core::send(UI_WJ_JJ, reply);
      })
      .send();
}

void ui_wj_smriti(std::int32_t id, std::int32_t needid) {
  Command("wj_smriti")
      .with("id", id)
      .with("needid", needid)
      .ifStill([needid] {
        // The general who is used up must still be in the roster and at rest; a deployed one
        // doesn't qualify.
        const General used = generalOf(needid);
        return used && used->status == 0;
      })
      .done([](const Reply& reply) {
        takePower(reply);
        takeAttributes(reply);
        // The general who was used up leaves first; the heir is updated only if the roster still
        // has somebody in it.
        if (partingEmptiesRoster(reply, "needid")) return;
        if (const General heir = generalOf(reply.integer("id"))) takeInheritance(reply, *heir);
        core::send(UI_WJ_CHUANCHENG, reply);
      })
      .otherwise(tell(UI_WJ_CHUANCHENG))
      .send();
}

General officeUpdate(const core::Fields& row) {
  const General general = generalOf(row.integer("wjid"));
  if (!general) return nullptr;
  if (row.has("merit")) {
    // Merit counts from 0 in each office, so a promotion has also filled up the old one.
    const bool promoted = row.has("office") && row.integer("office") != general->office;
    // A general with 80 of 100 merit who is promoted and has 10 in the new office has gained 100 +
    // 10 - 80 = 30. Without a promotion, going from 80 to 90 is 0 + 90 - 80 = 10.
    const double filled = promoted ? meritToLeave(general->office) : 0;
    core::alertWindowQV(core::Language::getstr("qv_ac_68") +
                        core::toText(filled + row.integer("merit") - general->merit));
    general->merit = row.integer("merit");
  }
  // Only now, since the sum for the toast needs the office he had before.
  take(row, "office", general->office);
  for (const Quality& quality : QUALITIES)
    take(row, std::string("gz_") + quality.key, (*general).*quality.fromOffice);
  take(row, "stunt", general->stunt);
  take(row, "stuntNum ", general->stuntNum);  // the server's key ends in a blank
  takeFourValues(row, "", *general);
  return general;
}

void WjShowGXZ(std::int32_t wjid, std::int32_t count, std::int32_t isuse) {
  Command("s_wj_mertok")
      .with("wjid", wjid)
      .with("count", count)
      .with("isuse", isuse)
      .ifNoDearer(lacking(MEDAL, count))
      .done([](const Reply& reply) {
        spendFirstItem(reply);
        spends("money", reply, "needmoney");
        const General general = officeUpdate(reply);
        takeAttributes(reply);
        if (general) core::send(SHOW_GXZ_END, general);
        core::send(core::HEADCOUNT_CHANGED);
      })
      .send();
}

void WjLeanTj(std::int32_t wjid, std::int32_t itemid) {
  Command("s_wjstu_xuexi")
      .with("wjid", wjid)
      .with("itemid", itemid)
      .guard(&ActionCenter::stunt_net)
      .done(takeStunts("needcoin"))
      .send();
}

void WjLeveUpTj(std::int32_t wjid, std::int32_t stuid) {
  Command("s_wjstu_uplv").with("wjid", wjid).with("stuid", stuid).done(takeStunts("coin")).send();
}

void ui_wj_zb_wear_new(std::int32_t id, std::int32_t place, const std::string& wj_id) {
  ui_wj_zb_wear(id, place, wj_id);
}

void ui_wj_zb_wear(std::int32_t id, std::int32_t place, const std::string& wj_id) {
  Command("wj_zb_wear")
      .with("id", id)
      .with("place", place)
      .with("wj_id", wj_id)
      .done([](const Reply& reply) {
        powerCheck(reply);
        const model::PackItemLibQV& bag = getMe().packlib_new;
        const auto piece = bag.getwjzbItembyphpid(reply.integer("id"));
        if (!piece) return;
        // The status of a worn piece is its place, from 1 on, so this both marks it as worn and
        // says where.
        piece->status = reply.integer("place");
        if (const auto old = bag.getwjzbItembyphpid(reply.integer("oldid"))) old->status = 0;
        takeGearChange(reply, "wjid", piece->id);
      })
      .send();
}

void ui_wj_zb_off_net(std::int32_t zbid, std::int32_t place, const std::string& wj_id) {
  Command("wj_zb_off")
      .with("wj_id", wj_id)
      .with("zbid", zbid)
      .with("place", place)
      .done([](const Reply& reply) {
        powerCheck(reply);
        const auto piece = getMe().packlib_new.getwjzbItembyphpid(reply.integer("zbid"));
        if (!piece) return;
        piece->status = 0;
        // The 0 empties the slot. This reply calls the general "wj_id", while the one for wearing
        // says "wjid".
        takeGearChange(reply, "wj_id", 0);
      })
      .send();
}

void ui_bgxl_net(std::int32_t t, double itemid) {
  Command("bgxl")
      .with("t", t)
      .with("itemid", itemid)
      .done([](const Reply& reply) {
        // At most one item is used up, and only if the reply names it.
        if (reply.has("itemid")) getMe().sellSetPack(reply.real("itemid"), 1);
        spends("coin", reply, "needcoin");
        spends("money", reply, "needmoney");
        if (reply.has("addsld")) addProficiency(reply);
        stacksChanged();
        core::send(core::HEADCOUNT_CHANGED);
        core::send(UI_BGXL, reply);
      })
      .on(4, toast("qv_ac_39", core::ToastColour::Gain))
      .send();
}

InfoRequest InfoRequest::read(const core::Fields& event) {
  // Events come in two shapes: the values lie under "data" or in the event itself.
  const core::Fields data = event.has("data") ? event.object("data") : event;
  return {.typa = data.integer("typa"),
          .skillname = data.text("skillname"),
          .id = data.integer("id"),
          .itemid = data.integer("itemid"),
          .x = static_cast<double>(data.integer("x")),
          .y = static_cast<double>(data.integer("y")),
          .name = data.text("name"),
          .skillid = data.text("skillid")};
}

// Takes both shapes of event, as InfoRequest::read() does. "packdata" is only the id of a piece,
// which is looked up in the bag as it is now.
GearSlot GearSlot::read(const core::Fields& event) {
  const core::Fields data = event.has("data") ? event.object("data") : event;
  return {data.integer("manid"), data.integer("sendid"),
          getMe().packlib_new.getwjzbItembyphpid(data.integer("packdata"))};
}

}  // namespace generals
