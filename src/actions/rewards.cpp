/*
 * Credits what a fight's reply brings to the player's bag, counters, tactics and level, and
 * announces it with toasts and events. takeIdleFights chains several of the other steps in a fixed
 * order: counters and items first, then tactics and their proficiencies, and the level last. The
 * steps work on the shared state behind info() and getMe(), so later ones see what earlier ones
 * have stored. Storing a level and celebrating it are separate steps, so a caller can do other
 * work between them.
 */
#include "actions/rewards.h"

#include <cmath>

#include "core/home_events.h"
#include "core/language.h"
#include "core/war_events.h"
#include "model/levels.h"

namespace actions {
namespace {

// One value for the lieutenants, one for the advisers.
template <class T, class Convert>
bool takeBoth(const Reply& reply, std::string_view key, std::array<T, 2>& both, Convert convert) {
  const platform::Json& values = reply.json(key);
  if (!values.is_array()) return false;
  // A short list clears what it lacks, so [7] gives {7, 0}; entries after the second are ignored.
  for (std::size_t at = 0; at < both.size(); ++at)
    both[at] = at < values.size() ? convert(values[at]) : T{};
  return true;
}

void takeIdleCounters(const Reply& reply) {
  // Only the toast: takeLevel adds the experience later, or takes "curexp" in its place.
  if (reply.has("exp")) toastGain("info_exp", reply.text("exp"));
  gains("coin", reply, "coin");
  if (!reply.has("zhenq")) return;
  // A gain that just reaches the cap counts as full too: 95 + 5 of 100 shows the full notice, not
  // the gain.
  if (gainZhenqi(reply.integer("zhenq")) == Qi::Below)
    return toastGain("war_lilian", reply.text("zhenq"));
  core::alertWindowQV(core::Language::getstr("war_lilianyiman"));
  core::send(core::LILIAN_MAN_TIP);
}

void takeAverages(const Reply& reply) {
  if (!reply.has("wart")) return;
  const auto perFight = [&, fights = double(reply.integer("warc"))](std::string_view key) {
    // 1000 coins in 3 fights make 333; without fights the average is 0 instead of a division by
    // zero.
    return fights == 0 ? 0 : std::trunc(reply.integer(key) / fights);
  };
  info().onceTime = perFight("wart");
  info().onceCoin = perFight("coin");
  info().onceExp = perFight("exp");
  info().onceLilian = perFight("zhenq");
  core::send(core::GET_ONE_C_END);
}

}  // namespace

void toastGain(std::string_view nameKey, const std::string& amount) {
  core::alertWindowQV(core::Language::getstr(nameKey) + "\t+" + amount, core::ToastColour::Gain);
}

void toastGear(const model::ShopItemDataQV& gear, double level) {
  core::alertWindowQV(core::Language::getstr("qv_ac_584") + "：Lv." + core::toText(level) +
                      gear.title);
}

void takeGear(const Reply& reply, const std::function<void(const model::PackItemDataQV&)>& each) {
  for (const core::Fields& row : reply.list("md5")) {
    const auto piece = std::make_shared<model::PackItemDataQV>();
    piece->setData(row);
    getMe().packlib_new.addItem(piece);
    // Gear without spdata stays in the bag but isn't passed on, so `each` can read spdata without
    // a check.
    if (piece->spdata) each(*piece);
  }
}

bool takeClearedStage(const Reply& reply) {
  if (!reply.has("fubenid")) return false;
  info().fubenid = core::toInteger(reply.integer("fubenid") + 1.0);
  return true;
}

Qi gainZhenqi(std::int32_t amount) {
  // Summed as doubles, so a large amount can't overflow. At 95 of 100, a gain of 10 stores 100 and
  // returns Beyond.
  const double sum = double(info().zhenqi_value) + amount, cap = info().zhenqi_max;
  info().zhenqi_value = core::toInteger(std::min(sum, cap));
  return sum > cap ? Qi::Beyond : sum == cap ? Qi::AtCap : Qi::Below;
}

void takeSkills(const Reply& reply, const EachSkill& each) {
  const auto& skills = model::WarSkillLibQV::getInstance();
  // The server sends "jn" as a list, or as an object with the entries under their ids.
  for (const platform::Json& value : reply.json("jn")) {
    const core::Fields entry(value);
    const std::int32_t id = entry.integer("jid");
    // Dropping the last two digits leads to the base entry, which keeps the current id in curId:
    // 1203 belongs to 1200.
    const auto skill = skills.getById(id), base = skills.getById(id / 100 * 100);
    if (!skill || !base) continue;
    skill->SeverId = entry.integer("id");
    skill->shuliandu = entry.integer("sld");
    skill->place = entry.integer("place");
    base->curId = id;
    if (each) each(*skill);
  }
}

void takeProficiencies(const Reply& reply, const EachSkill& each) {
  const std::vector<std::string> fields = core::splitToKeep(reply.text("jnsld"), ',');
  // A last id without a value is ignored. The value replaces the old one, even one that takeSkills
  // has just stored.
  for (std::size_t at = 0; at + 1 < fields.size(); at += 2) {
    const auto skill = model::WarSkillLibQV::getInstance().getById(core::toInteger(fields[at]));
    if (!skill) continue;
    skill->shuliandu = core::toInteger(fields[at + 1]);
    if (each) each(*skill);
  }
}

bool takeLevel(const Reply& reply) {
  if (!take(reply, "curlevel", info().level)) {
    if (double gained = 0; take(reply, "exp", gained)) info().exp += gained;
    return false;
  }
  take(reply, "curexp", info().exp);
  if (const auto* level = model::UseLeveMaxExpLib::getInstance().lastUpTo(info().level))
    info().expMax = level->maxExp;
  return true;
}

void celebrateLevel(const Reply& reply) {
  core::openWindow("qvleveupwin");
  takeBoth(reply, "wjopos", info().wjopos,
           [](const platform::Json& value) { return core::toInteger(value); });
  if (takeDeployed(reply)) core::send(OPEN_NEW_WJ_POIN_END);
}

bool takeDeployed(const Reply& reply) {
  return takeBoth(reply, "wjpos", info().wjpos,
                  [](const platform::Json& value) { return core::toText(value); });
}

bool takeIdleFights(const Reply& reply) {
  takeIdleCounters(reply);
  if (take(reply, "iszp", info().hasZPNum)) core::send(core::ZP_HAS_NO);
  addPairs(reply, "items", {}, OddList::WholePairs);
  addPairs(reply, "gem", {}, OddList::WholePairs);
  getMe().packlib_new.setData(reply.list("md5"));
  gains("coin", reply, "zbprice", If::AboveZero);
  spends("money", reply, "needmoney", If::AboveZero);
  take(reply, "kswarc", info().kswarc);
  takeSkills(reply);
  takeProficiencies(reply);
  if (reply.has("abt")) resetAttributes(reply);
  takeAverages(reply);
  // Sent once, after the items and gear are in, since the pairs above were added without a
  // callback.
  core::send(PACK_ITEM_CHANGE, {});
  core::send(core::HEADCOUNT_CHANGED);
  model::MyGameData::checkNewWear();
  model::MyGameData::checkPackMax();

  const bool risen = takeLevel(reply);
  // The first one came before the level and experience changed, so the listeners have to be told
  // again.
  core::send(core::HEADCOUNT_CHANGED);
  return risen;
}

}  // namespace actions
