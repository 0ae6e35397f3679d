/*
 * Sends the battle page's commands and carries their replies over into the player's data, after
 * which events tell the views to redraw. The count of tries is derived here from the player's
 * counters, and Attempt uses it to tell whether a sweep is still on the terms the player saw.
 * Wheel prizes take two paths: a single spin puts items into the bag at once but leaves money and
 * coins to showGet, while ten spins book everything together.
 */
#include "features/battle/commands.h"

#include <algorithm>

#include "actions/commands.h"
#include "actions/rewards.h"
#include "core/language.h"
#include "core/public_data.h"
#include "core/war_events.h"
#include "features/battle/attempt.h"
#include "features/draw/commands.h"

namespace battle {

using namespace actions;

namespace {

using core::Language;

// Where a prize is painted on the wheel. The first row that fits holds.
std::optional<int> sectorOf(std::string_view kind, std::int32_t amountOrItem) {
  constexpr std::int32_t ANY = -1;
  // Rows for a certain item must stand before the ANY row of their kind: pack 21107 gives sector
  // 3, while an unlisted pack falls through to the last row and gives 0. Coins have no ANY row, so
  // 30000 of them have no sector.
  constexpr struct {
    std::string_view kind;
    std::int32_t amountOrItem;
    int sector;
  } SECTORS[] = {{"coin", 20000, 0}, {"money", 400, 1}, {"gem", ANY, 2},    {"pack", 21107, 3},
                 {"pack", 21104, 4}, {"pack1", ANY, 4}, {"coin", 50000, 5}, {"pack", 21105, 6},
                 {"pack", 20100, 7}, {"money", 200, 8}, {"pack", ANY, 0}};
  for (const auto& row : SECTORS)
    if (row.kind == kind && (row.amountOrItem == ANY || row.amountOrItem == amountOrItem))
      return row.sector;
  return std::nullopt;
}

std::string won(const std::string& what) {
  return Language::getstr("qv_ac_708") + what;
}

// "kind,id,count"
SpinPrize takePrize(const std::string& entry) {
  std::vector<std::string> fields = core::splitToKeep(entry, ',');
  // Missing fields become empty strings, so the reads below stay within the vector.
  fields.resize(3);
  const std::string& kind = fields[0];
  const std::int32_t id = core::toInteger(fields[1]), count = core::toInteger(fields[2]);
  const std::string figure = std::to_string(count);
  // Money and coins are placed on the wheel by their count, items by their id. The amount is only
  // noted in the prize here and is added by showGet.
  if (kind == "money")
    return {sectorOf(kind, count), won(figure + Language::getstr("qv_ac_415")), count, 0};
  if (kind == "coin")
    return {sectorOf(kind, count), won(figure + Language::getstr("qv_ac_531")), 0, count};

  SpinPrize prize{sectorOf(kind, id)};
  const auto item = model::ItemLib::getInstance().getItem(id);
  // Without a sector or a known item, the prize goes back with no text and nothing is put into the
  // bag.
  if (!prize.sector || !item) return prize;
  getMe().buySetPack(id, count);
  prize.getText = won(kind == "pack1" ? item->title : item->title + "x" + figure);
  core::send(PACK_ITEM_CHANGE, {.type = "pack2"});
  return prize;
}

void takeExtras(const Reply& reply, std::string_view wonKey) {
  if (reply.text("items2").empty()) return;
  const auto tell = [wonKey](const Pair& pair) {
    if (const auto item = model::ItemLib::getInstance().getItem(pair.id))
      core::alertWindowQV(Language::getstr(wonKey) + item->title + "x" +
                          std::to_string(pair.count));
  };
  addPairs(reply, "items2", tell, OddList::WholePairs);
  core::send(PACK_ITEM_CHANGE, {.type = "pack2"});
}

void spinOnce(const Reply& reply) {
  if (const platform::Json& items = reply.json("items"); items.is_array() && !items.empty()) {
    // The prize is full when the event goes out, so the test after it can fail only if a listener
    // has emptied it. Such a listener then has to call showGet itself, or the money and coins are
    // not added.
    std::optional prize = takePrize(core::toText(items.front()));
    core::send(core::HEADCOUNT_CHANGED);
    core::send(UI_ZP_CJ, prize);
    if (prize) showGet(*prize);
  }
  takeExtras(reply, "qv_ac_708");
}

void spinTenTimes(const Reply& reply) {
  // Booked before the window opens; the window gets the raw reply to show.
  takePrizesOfTen(reply);
  takeExtras(reply, "draw_congratulations");
  core::openWindow("qvnanhuagetwin",
                   core::Fields({{"typa", draw::BATTLE_WHEEL}, {"getdata", reply.json()}}));
}

void takeSweepCounters(const Reply& reply) {
  if (reply.has("exp")) toastGain("qv_ac_585", reply.text("exp"));
  gains("coin", reply, "coin");
  if (!reply.has("zhenqi")) return;
  if (gainZhenqi(reply.integer("zhenqi")) == Qi::Beyond)
    core::alertWindowQV(Language::getstr("qv_ac_586"));
  else
    toastGain("qv_ac_587", reply.text("zhenqi"));
}

void takeSweepGoods(const Reply& reply) {
  addPairs(reply, "items", {}, OddList::WholePairs);
  addPairs(reply, "gem", {}, OddList::WholePairs);
  takeGear(reply, [](const auto& piece) { toastGear(*piece.spdata, piece.level); });
  removePairs(reply, "xhitems", {}, OddList::WholePairs);
  gains("coin", reply, "zbprice", If::AboveZero);
  for (const std::string& id : core::splitToKeep(reply.text("sellid"), ','))
    if (const auto sold = model::ItemLib::getInstance().getItem(id)) toastGear(*sold, sold->level);
}

void takeSweepProgress(const Reply& reply) {
  // Sent only when take() reports a stage id. The counters below are read after this, and
  // SAODANG_UPDATE_NUM at the end of takeSweep makes the boss panel count the tries again.
  if (take(reply, "curfbid", info().curfbid)) core::send(core::CHAGE_CUR_STAGE_ID);
  takeClearedStage(reply);
  take(reply, "failtime", info().failtime);
  take(reply, "bosst", info().bosst);
  take(reply, "buyc", info().buyc);
  take(reply, "winc", info().winc);
}

// Then the gear that he wins is sold at once.
bool bagIsFull() {
  return getMe().packlib_new.getPackEquipNum() >= info().pack_max;
}

void spin(std::int32_t times, void (*takePrizes)(const Reply&)) {
  const bool sent = Command("zp_cj")
                        .with("t", times)
                        .done([=](const Reply& reply) {
                          spends("money", reply, "needmoney", If::NotZero);
                          takePrizes(reply);
                          core::send(core::HEADCOUNT_CHANGED);
                          // Takes off the merit of the spins, but no more than there is, so the
                          // count stops at zero. Once it no longer covers a single spin, the mark
                          // is cleared and ZP_HAS_NO goes out.
                          info().zpnum -= std::clamp(info().zpnum, 0, times * MERIT_A_SPIN);
                          if (info().zpnum >= MERIT_A_SPIN) return;
                          info().hasZPNum = 0;
                          core::send(core::ZP_HAS_NO);
                        })
                        .always(tell(ZP_CJ_ANSWERED))
                        .send();
  // If the command wasn't sent, the answer event is raised here, so that whoever waits for it
  // isn't left waiting.
  if (!sent) core::send(ZP_CJ_ANSWERED);
}

}  // namespace

// Tied to the stage, to kswarc and to whether the bag is full, since each changes what the player
// gets or gives up for the fights.
void ui_s_war_guaji_kuaisu_net() {
  Command("s_war_guaji")
      .with("t", 2)
      .ifStill([] { return info().curfbid; })
      .ifNoDearer([] { return info().kswarc; })
      .ifNoDearer(bagIsFull)
      .done([](const Reply& reply) {
        taskUpdate(reply);
        reportIdleFights({reply, 0});
      })
      .on(3, toast("qv_ac_2"))
      .send();
}

void ui_s_fuben_buytz_net() {
  Command("s_fuben_buytz")
      .ifNoDearer([] { return info().buyc; })
      .done([](const Reply& reply) {
        // Taken before the events below, whose listeners count the tries with it. The stage
        // doesn't change here; its event is used because the boss panel redraws on it.
        take(reply, "buyc", info().buyc);
        spends("money", reply, "needmoney", If::Always);
      })
      .done(toast("qv_ac_46"))
      .done(tell(core::CHAGE_CUR_STAGE_ID))
      .done(tell(core::HEADCOUNT_CHANGED))
      .send();
}

// Two bought tries and four used give 3 + 2 - 4 = 1. More used than granted gives 0 and not a
// negative count.
std::int32_t triesLeft() {
  constexpr double FREE_TRIES = 3;
  return std::max(core::toInteger(FREE_TRIES + info().buyc - info().winc), 0);
}

Attempt Attempt::now() {
  return {.stage = info().curfbid, .takesTicket = triesLeft() == 0};
}

bool Attempt::holds() const {
  // Bools compare as 0 and 1: agreeing to a ticket still holds if a try has turned up (1 >= 0),
  // but agreeing to a try fails once only a ticket would do (0 >= 1). Another stage fails in
  // either case.
  return stage == now().stage && takesTicket >= now().takesTicket;
}

// The terms are noted when the command is built and compared with the current ones when the
// condition is asked. The caller's check on the last try is put to the command too, as a fight may
// change in between.
void ui_s_fuben_sweep_net(std::function<bool()> tryIsFree) {
  Command("s_fuben_sweep")
      .onlyIf([seen = Attempt::now()] { return seen.holds(); })
      .onlyIf(std::move(tryIsFree))
      .ifNoDearer(bagIsFull)
      .done(takeSweep)
      .send();
}

// The reply is taken in full before the closing events, so their listeners read the new values.
// Whether the level rose is remembered, because the celebration has to follow the opening of the
// results window.
void takeSweep(const Reply& reply) {
  takeSweepCounters(reply);
  takeSweepGoods(reply);
  const bool risen = takeLevel(reply);
  takeSweepProgress(reply);
  takeSkills(reply);
  if (reply.has("abt")) resetAttributes(reply);
  takeProficiencies(reply);
  core::send(PACK_ITEM_CHANGE, {});
  core::send(core::HEADCOUNT_CHANGED);
  core::send(core::SAODANG_UPDATE_NUM);
  core::openWindow("qvwarsaodangwin", reply);
  if (risen) celebrateLevel(reply);
}

void ui_s_guaji_set_net(const std::string& set) {
  Command("s_guaji_set")
      .with("set", set)
      .done([](const Reply& reply) {
        // The settings kept are those the server returns, not those sent; without gjset in the
        // reply the old ones stay. The chat reads one of them by position, so empty fields must
        // keep their place.
        if (reply.has("gjset"))
          core::PublicData::getInstance().setArr = core::splitToKeep(reply.text("gjset"), ',');
      })
      .send();
}

bool ui_zp_cj_open_net() {
  // zpnum is stored before UI_ZP_CJ_OPEN goes out, so its listeners find the new count. The return
  // value tells whether the command was sent.
  return Command("zp_cj_open")
      .done([](const Reply& reply) { info().zpnum = reply.integer("num"); })
      .done(tell(UI_ZP_CJ_OPEN))
      .otherwise(tell(ZP_CJ_OPEN_FAILED))
      .send();
}

void ui_zp_cj_net() {
  spin(1, spinOnce);
}

void ui_zp_cj_ten_net() {
  spin(10, spinTenTimes);
}

// Flattens the reply, as one entry may hold several rewards, and gives an empty list if items
// isn't an array. It changes nothing for the player, so it may be called repeatedly;
// takePrizesOfTen does the booking.
std::vector<model::Reward> prizesOfTen(const core::Fields& reply) {
  std::vector<model::Reward> prizes;
  if (reply.json("items").is_array())
    for (const platform::Json& entry : reply.json("items"))
      for (model::Reward& prize : model::readRewards(core::toText(entry)))
        prizes.push_back(std::move(prize));
  return prizes;
}

void takePrizesOfTen(const Reply& reply) {
  for (const model::Reward& prize : prizesOfTen(reply)) {
    if (prize.kind == "money" || prize.kind == "coin")
      info().countAdd(prize.kind, prize.count);
    else
      getMe().buySetPack(prize.id, prize.count);  // gems stack like other items
  }
  core::send(PACK_ITEM_CHANGE, {.type = "pack2"});
}

// Call it once for each prize, because every call adds the amounts again. An item prize has both
// at zero, so it only shows its text.
void showGet(const SpinPrize& prize) {
  if (!prize.getText.empty()) core::alertWindowQV(prize.getText);
  for (const auto& [kind, amount] : {std::pair("money", prize.GetMoney), {"coin", prize.GetCoin}}) {
    if (amount == 0) continue;
    info().countAdd(kind, amount);
    core::send(core::HEADCOUNT_CHANGED);
  }
}

}  // namespace battle
