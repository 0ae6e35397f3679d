/*
 * Sends the smithy's requests and, when a reply comes, brings the local money, smelt value and bag
 * in line with it. The functions return nothing: windows learn the outcome from the events, which
 * go out once the model has been changed. Costs are taken from the reply, not from what a window
 * showed when the button was tapped. Strings and ids that a handler needs later are captured by
 * copy, as it runs after its function has returned.
 */
#include "features/smithy/commands.h"

#include "actions/gems.h"
#include "actions/goods.h"
#include "core/language.h"
#include "features/equipment/commands.h"
#include "features/equipment/shared/pieces.h"

namespace smithy {
namespace {

using namespace actions;
using core::Language;

// Without a value under the key the smelt value stays as it is.
void spendSmeltValue(const Reply& reply, std::string_view key) {
  if (double spent = 0; take(reply, key, spent)) info().ronglian -= spent;
}

// Anything but an array gives an empty list, so callers can loop without a test.
std::vector<platform::Json> entriesOf(const Reply& reply, std::string_view key) {
  const platform::Json& list = reply.json(key);
  return list.is_array() ? list.get<std::vector<platform::Json>>() : std::vector<platform::Json>{};
}

// Changes the bag, and returns the lines that tell of it.
std::vector<core::Toast> takeSmeltYield(const Reply& reply) {
  const model::ItemLib& catalogue = model::ItemLib::getInstance();
  model::PackItemLibQV& bag = getMe().packlib_new;
  // Filled in the order in which the player reads them: gear, iron, gems, and last the note that
  // no gear was found.
  std::vector<core::Toast> lines;

  for (const platform::Json& value : entriesOf(reply, "rlz"))
    info().ronglian += core::toInteger(value);
  // The smelted pieces leave the bag before the found ones enter it. A part that converts to 0
  // names no piece and is passed over.
  for (const std::string& id : core::splitToKeep(reply.text("ids"), ','))
    if (core::toInteger(id) != 0) bag.spendItemphpid(core::toInteger(id), 1);

  const std::vector<core::Fields> found = reply.list("zb");
  bag.setData(found);
  // The bag has been given every row already. A row whose item the catalogue lacks only goes
  // without its line.
  for (const core::Fields& row : found)
    if (const auto gear = catalogue.getItem(row.integer("itemid")))
      lines.push_back(
          {Language::getstr("smelt_found_gear") + core::toText(gear->level) + gear->title,
           core::ToastColour{core::toInteger(gear->type) + 2}});

  // Each amount is added and told on its own: 2 and 3 make two lines, not one of 5.
  for (const platform::Json& amount : entriesOf(reply, "ys")) {
    const std::int32_t count = core::toInteger(amount);
    getMe().buySetPack(METEORIC_IRON, count);
    lines.push_back({Language::getstr("smelt_found_iron", {{"num", count}})});
  }
  returnSingleGems(reply.json("bs"), [&](std::int32_t gem, bool wasHeld) {
    const char* key = wasHeld ? "smelt_found_gem" : "smelt_found_first_gem";
    lines.push_back({Language::getstr(key) + catalogue.id2name(gem)});
  });
  if (found.empty()) lines.push_back({Language::getstr("smelt_found_no_gear")});
  return lines;
}

}  // namespace

void ui_zb_rl_net(const std::string& ids) {
  // Reads the bag afresh on each call, so the result differs once one of the pieces has changed.
  const auto looksOfAll = [ids] {
    std::vector<equipment::Looks> looks;
    for (const std::string& id : core::splitToKeep(ids, ','))
      looks.push_back(equipment::looksOf(getMe().packlib_new.getItembyphpid(core::toInteger(id))));
    return looks;
  };
  Command("s_zb_rl")
      .with("ids", ids)
      .ifStill(looksOfAll)
      .busy()
      .done([](const Reply& reply) {
        // Building this value already changes the bag, so the checks and the event below see the
        // new contents.
        const Smelted smelted{reply, takeSmeltYield(reply)};
        taskUpdate(reply);
        model::MyGameData::checkNewWear();
        model::MyGameData::checkPackMax();
        core::send(UI_ZB_RL, smelted);
      })
      .send();
}

void ui_s_duihuan_yuntie_info_net() {
  Command("z_smelExc_mopen").busy().done(tell(UI_S_DH_INFO)).send();
}

void ui_s_dh_make_net() {
  Command("z_smelExc_mexc")
      .done([](const Reply& reply) {
        spends("money", reply, "needmoney");
        core::send(core::HEADCOUNT_CHANGED);
        spendSmeltValue(reply, "needrongl");
        addPairs(reply, "items", [](const Pair& pair) {
          stacksChanged();
          toastCounted(pair);
        });
        core::send(UI_S_DH_INFO, reply);
        // Must follow spendSmeltValue, so that listeners who read the smelt value find it lowered.
        core::send(UPDATE_RONGLIAN_VALUE);
        taskUpdate(reply);
      })
      .on(2, toast("qv_ac_103"))
      .on(3, toast("qv_ac_104"))
      .send();
}

void ui_s_zb_make_net(std::int32_t ref) {
  Command command = Command("s_zb_make").with("ref", ref);
  // With ref 0 the standing offer is fetched without a guard. Any other value takes making_net,
  // the guard that ui_s_zb_makeok_net uses too. The command is moved through the call and assigned
  // back.
  if (ref != 0) command = std::move(command).guard(&ActionCenter::making_net);
  std::move(command)
      .done([](const Reply& reply) {
        spends("money", reply, "needmoney");
        core::send(core::HEADCOUNT_CHANGED);
        core::send(UI_S_ZB_MAKE, reply);
      })
      .send();
}

void ui_s_zb_makeok_net(std::int32_t id) {
  Command("s_zb_makeok")
      .with("id", id)
      .guard(&ActionCenter::making_net)
      .done([](const Reply& reply) {
        // The reply holds a single piece, so it is wrapped in a list for setData; its itemid also
        // names it in the alert.
        const core::Fields made(reply.json("zb"));
        getMe().packlib_new.setData({made});
        core::send(PACK_ITEM_CHANGE, {.type = "pack1"});
        model::MyGameData::checkPackMax();
        model::MyGameData::checkNewWear();
        spendSmeltValue(reply, "needrlz");
        core::alertWindowQV(Language::getstr("qv_ac_105") +
                            model::ItemLib::getInstance().id2name(made.integer("itemid")));
        core::send(core::HEADCOUNT_CHANGED);
        core::send(UPDATE_RONGLIAN_VALUE);
        taskUpdate(reply);
        core::send(UI_S_ZB_MAKEOK, reply);
      })
      .on(2, toast("qv_ac_103"))
      .on(3, toast("qv_ac_106"))
      .send();
}

void ui_dz_start_net(std::int32_t id, double itemid) {
  Command("dz_start")
      .with("id", id)
      .with("itemid", itemid)
      .done([id, itemid](const Reply& reply) {
        powerCheck(reply);
        // If the piece is no longer in the bag, only its effect is skipped; the costs below are
        // still taken.
        if (const auto piece = getMe().packlib_new.getItembyphpid(reply.integer("id"))) {
          take(reply, "effect", piece->effect);
          take(reply, "effect_num", piece->effect_num);
        }
        // One recipe and one needbs are used up, but iron goes by the amount: needys 5 takes 5.
        if (reply.has("itemid")) getMe().sellSetPack(reply.integer("itemid"), 1);
        spends("coin", reply, "needcoin");
        if (reply.has("needbs")) getMe().sellSetPack(reply.integer("needbs"), 1);
        if (reply.has("needys")) getMe().sellSetPack(METEORIC_IRON, reply.integer("needys"));
        core::send(PACK_ITEM_CHANGE, {});
        taskUpdate(reply);
        core::send(equipment::TAOZHUANG_SHUXING_UPDATE);
        // Passes on the id and itemid of the request, which the forging tab compares with what is
        // chosen by now.
        core::send(UI_DZ_START, reply, id, itemid);
      })
      .on(6, toast("qv_ac_92"))
      .on(2, toast("qv_ac_93"))
      .otherwise(toast("qv_ac_94"))
      .send();
}

void s_zz_hecheng(const std::string& t) {
  Command("s_zz_hecheng")
      .with("t", t)
      .done([t](const Reply& reply) {
        spends("coin", reply, "needcoin");
        removePairs(reply, "needitem", toastSpent);
        addPairs(reply, "items", toastCounted);
        // Told once, after the removals and the additions, so that listeners don't see a
        // half-finished exchange.
        stacksChanged();
        // The tab compares this number with the itemid of its chosen book.
        core::send(YJUANCHENG_END, core::toInteger(t));
        taskUpdate(reply);
      })
      .send();
}

}  // namespace smithy
