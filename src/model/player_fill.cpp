/*
 * Turns a server reply about a player into the fields of MyGameData. One ordered table, KEY_ROWS,
 * pairs a key with a member to copy into or with a step function to run, and flags tell for whom
 * and when a row applies. setInfo reads the user's own data and setInfo2 another player's profile;
 * both go through fillPlayer, which visits the rows through Apply. Later steps read fields that
 * earlier rows stored, so the order of the table matters. Some steps also write to shared objects
 * outside the player.
 */
#include <algorithm>
#include <stdexcept>

#include "core/convert.h"
#include "core/public_data.h"
#include "model/columns.h"
#include "model/gates.h"
#include "model/jdata.h"
#include "model/levels.h"
#include "model/vip.h"
#include "model/war_skills.h"
#include "model/wings.h"
#include "platform/log.h"

namespace model {
namespace {

using core::Fields;
using platform::Json;
using Info = UserInfo;

// Steps for keys that need more than a copy of their value into a field

void experience(MyGameData& data, const Fields&) {
  // Uses the level stored by the "level" row above this step in the table. A throw here ends the
  // whole fill, with the rows before it already applied and those after it not.
  const auto level = UseLeveMaxExpLib::getInstance().lastUpTo(data.info.level);
  if (!level) throw std::runtime_error("there is no level " + std::to_string(data.info.level));
  data.info.expMax = level->maxExp;
}

// A server that writes its objects as PHP does sends an empty list for a player without any title.
void titles(MyGameData& data, const Fields& reply) {
  // An empty list is structured too and passes this test; a missing or plain value does not.
  if (!reply.json("chenghao").is_structured()) throw std::runtime_error("a player without titles");
  const Fields titles = reply.object("chenghao");
  data.info.chenghao1 = titles.text("1");
  data.info.chenghao2 = titles.text("2");
  data.info.chenghao3 = titles.text("3");
  // The fourth title is optional and keeps its former value when absent, unlike the first three.
  if (titles.has("4")) data.info.chenghao4 = titles.text("4");
}

void attributes(MyGameData& data, const Fields& reply) {
  data.resetAbt(reply, true);
}

void pillLimits(MyGameData& data, const Fields&) {
  // Works on the player alone, so it comes after the rows that read the pill counts.
  setPillCaps(data.info);
}

void dailyGift(MyGameData& data, const Fields& reply) {
  const std::string& channel = core::PublicData::getInstance().Loginplatform;
  // On other channels another player's vipdgf keeps the value it had; the user's own is read by a
  // plain row instead.
  if (channel == "dovi" || channel == "za3") data.info.vipdgf = reply.integer("vipdgf");
}

void idleSettings(MyGameData& data, const Fields&) {
  core::PublicData& shared = core::PublicData::getInstance();
  // Reads the gjset text that the row just above this step has stored. Both shared arrays receive
  // the same parts.
  shared.setArr = shared.setArrzhandou = core::splitToKeep(data.info.gjset, ',');
}

void olderTown(MyGameData& data, const Fields& reply) {
  Info& info = data.info;
  // One key vouches for its pair: warmax is read only if "warcount" came, and mutou only if
  // "shiwu" did. Without them the pairs become 0 of 7 and 0 and 0, so values of an earlier reply
  // do not linger.
  const bool fights = reply.has("warcount"), stores = reply.has("shiwu");
  info.pickupdatetime = 300;
  info.warcount = fights ? reply.integer("warcount") : 0;
  info.warmax = fights ? reply.integer("warmax") : 7;
  info.shiwu = stores ? reply.real("shiwu") : 0;
  info.mutou = stores ? reply.real("mutou") : 0;
}

void goods(MyGameData& data, const Fields& reply) {
  data.info.csgmall = core::splitToKeep(reply.text("csgmall"), '|');
  // Splitting keeps empty parts, so "a||b" would leave a blank entry between the two goods.
  std::erase(data.info.csgmall, "");
}

// The server has no flag for a new role: it is known by level 1, no experience and no portrait.
void portrait(MyGameData& data, const Fields&) {
  Info& info = data.info;
  // Depends on the rows for headurl, level and exp. A role at level 1 with no experience and
  // portrait "0" is marked as first and then shown with "1"; at level 2 it gets the same portrait
  // but no mark.
  const bool chosen = core::toInteger(info.headUrl) >= 1;
  info.isFirst = info.level == 1 && info.exp == 0 && !chosen;
  if (!chosen) info.headUrl = "1";
}

void nextStage(MyGameData& data, const Fields& reply) {
  // The reply names a stage and the player stores the one after it: 12 becomes 13. The lower bound
  // turns negative numbers such as -5 into 1, and adding 1.0 keeps the sum from overflowing an
  // integer.
  data.info.fubenid = std::max(core::toInteger(reply.integer("fubenid") + 1.0), 1);
}

void host(MyGameData& data, const Fields& reply) {
  // The row has no PRESENT flag, so this runs for replies without a host as well and clears the
  // former one.
  data.myhostinfo.reset();
  if (reply.has("hostinfo")) data.myhostinfo.setData(reply.object("hostinfo"));
  data.slavecount = reply.integer("slavecount");
  data.slavemax = reply.has("slavemax") ? reply.integer("slavemax") : 5;
  data.savetime = reply.real("savetime");
}

std::int32_t firstOfFamily(std::int32_t tactic) {
  // Integer division drops the last two digits: 1234 gives 1200, and 1200 gives itself.
  return tactic / 100 * 100;
}

// The entries of the tactics that the table has: a newer server may know more.
std::vector<Fields> knownTactics(const Fields& reply) {
  std::vector<Fields> entries = reply.list("jn");
  std::erase_if(entries, [](const Fields& entry) {
    // Both the tactic and the first of its family must be known, because tactic() dereferences the
    // records of both without a test.
    const WarSkillLibQV& skills = WarSkillLibQV::getInstance();
    const std::int32_t id = entry.integer("jid");
    const bool known = skills.getXMLData(id) && skills.getXMLData(firstOfFamily(id));
    if (!known) platform::log("no tactic ", id);
    return !known;
  });
  return entries;
}

// Notes in a player's records what a reply says of one tactic.
template <class Records>
WarSkillLibQV::Skill tactic(const Fields& entry, const Records& record) {
  // The record function decides whose records are written, the user's or the other player's. The
  // family's first record remembers which member is in use; if a reply lists two of one family,
  // the later one wins.
  const std::int32_t id = entry.integer("jid");
  const WarSkillLibQV::Skill skill = record(id);
  skill->SeverId = entry.integer("id");
  skill->shuliandu = entry.integer("sld");
  skill->place = entry.integer("place");
  record(firstOfFamily(id))->curId = id;
  return skill;
}

void ownTactics(MyGameData& data, const Fields& reply) {
  WarSkillLibQV& skills = WarSkillLibQV::getInstance();
  const auto entries = knownTactics(reply);
  // The mark is cleared only when there are tactics to judge, so a reply without known ones leaves
  // it as it was.
  if (!entries.empty()) data.info.isjinengup = false;
  for (const Fields& entry : entries) {
    const auto skill = tactic(entry, [&](std::int32_t id) { return skills.getById(id); });
    // One tactic ready to rise is enough to set the mark for all. With 120 points against a
    // proficiency of 100, a next skill and level 8 it is ready; with exactly 100 points, or at
    // level 9, it is not.
    data.info.isjinengup |=
        skill->shuliandu > skill->proficiency && skill->next_skill != 0 && skill->level < 9;
    if (skill->consume_prop != 0) skills.AddHasLeanList(core::toInteger(skill->id));
  }
}

void othersTactics(MyGameData&, const Fields& reply) {
  WarSkillLibQV& skills = WarSkillLibQV::getInstance();
  skills.initFriendList();
  // The ids are checked against the same table as the user's own, but the notes go into the friend
  // records, and isjinengup is left alone.
  for (const Fields& entry : knownTactics(reply))
    tactic(entry, [&](std::int32_t id) { return skills.getFriendById(id); });
}

void meridians(MyGameData& data, const Fields& reply) {
  // Four numbers for each of four meridians, in the order of the text.
  constexpr double Info::*PLACES[] = {
      &Info::jingmai_1_pinjie, &Info::jingmai_1, &Info::jingmai_1_exp, &Info::jingmai_1_maxexp,
      &Info::jingmai_2_pinjie, &Info::jingmai_2, &Info::jingmai_2_exp, &Info::jingmai_2_maxexp,
      &Info::jingmai_3_pinjie, &Info::jingmai_3, &Info::jingmai_3_exp, &Info::jingmai_3_maxexp,
      &Info::jingmai_4_pinjie, &Info::jingmai_4, &Info::jingmai_4_exp, &Info::jingmai_4_maxexp};
  const std::string text = reply.text("jingmai");
  const auto parts = core::split(text, ',');
  // Missing parts become 0 and surplus ones are ignored: "2,5" sets the first two places and
  // clears the other fourteen.
  for (std::size_t n = 0; n < std::size(PLACES); ++n)
    data.info.*PLACES[n] = n < parts.size() ? core::toInteger(parts[n]) : 0;
}

void talents(MyGameData& data, const Fields& reply) {
  data.info.xflis(reply.text("xfjd"));
}

void generals(MyGameData& data, const Fields& reply) {
  // The user's own reply comes here even without "wujiang", a profile only when it has the key.
  data.setQVWujiangLis(reply.list("wujiang"));
}

void giftCodes(MyGameData&, const Fields& reply) {
  JData::getInstance().excode = reply.integer("excode");
}

void cardsOnSale(MyGameData&, const Fields& reply) {
  core::PublicData::getInstance().yuekaDis = reply.integer("open_card") == 1;
}

void clockCheck(MyGameData&, const Fields& reply) {
  JData::getInstance().isAccele = reply.integer("isAccele");
}

void clockCheckLimit(MyGameData&, const Fields& reply) {
  JData::getInstance().Accelenum = reply.integer("Accelenum");
}

void training(MyGameData& data, const Fields& reply) {
  const auto parts = core::splitToKeep(reply.text("xlinfo"), '|');
  data.info.xltime = core::toReal(parts[0]);
  // The second part is optional: "90|2" gives type 2, and "90" alone gives type 0.
  data.info.xltimetype = parts.size() > 1 ? core::toInteger(parts[1]) : 0;
}

void ownWings(MyGameData&, const Fields& reply) {
  for (const Fields& row : reply.list("zbWings")) WingsLib::getInstance().addHTdata_init(row);
}

void othersWings(MyGameData& data, const Fields& reply) {
  // Only the item number of the worn wings is taken. Should several rows be in use, the last one
  // wins; if none is, the former value stays.
  for (const Fields& row : reply.list("zbWings"))
    if (row.integer("isuse") == 1) data.info.zbWings_cur_on = row.integer("itemid");
}

void cultivationHall(MyGameData& data, const Fields& reply) {
  const auto halls = reply.list("sansauto");
  // Only the first hall is read, and an empty list changes nothing.
  if (!halls.empty()) readGates(data.info, halls[0]);
}

void activities(MyGameData& data, const Fields& reply) {
  // Both lists are emptied on each own reply, whether or not it has "disi"; the discounts are
  // replaced only if it has.
  data.info.hd_info_list.clear();
  data.info.hd_info_kf_list.clear();
  if (reply.has("disi")) data.info.hd_info_zhekou = core::splitToKeep(reply.text("disi"), ',');
}

// The table of what a reply says of a player, in the order in which it is read

struct Cut {  // a field that could hold a fraction, but gets none
  // Apply reads the key as an integer and stores the result in this double.
  double Info::*member;
};
using Target = std::variant<std::int32_t Info::*, double Info::*, std::string Info::*, bool Info::*,
                            Json Info::*, std::array<std::int32_t, 2> Info::*,
                            std::array<std::string, 2> Info::*, Cut,
                            void (*)(MyGameData&, const Fields& reply)>;

// Bits that a row may combine. PRESENT skips the row if the reply lacks the key, OWN keeps it out
// of setInfo2, and OTHERS keeps it out of setInfo.
enum When : unsigned { ALWAYS = 0, PRESENT = 1, OWN = 2, OTHERS = 4 };

struct KeyRow {
  std::string_view key;
  Target target;
  unsigned when = ALWAYS;
};

// Keep a step below the rows whose fields it uses. An empty key marks a step that works from
// several keys or from stored fields; such a row must not be PRESENT, since the reply would then
// be asked for a key with an empty name. A key may stand in several rows, for instance to be
// copied first and then processed, or to be treated differently for the user and for others.
constexpr KeyRow KEY_ROWS[] = {
    {"headurl", &Info::headUrl},
    {"cretime", &Info::cjTime, PRESENT},
    {"indulge", &Info::fanChenmiBool, PRESENT},
    {"minelv", &Info::minelv},
    {"username", &Info::myName},
    {"charcount", &Info::charCount},
    {"sid", &Info::sid},
    {"newcharmax", &Info::newcharmax},
    {"createdate", &Info::createdata},
    {"createtime", &Info::createtime},
    {"level", &Info::level},
    {"coin", &Info::coin},
    {"money", &Info::money},
    {"sw", &Info::sw, PRESENT},
    {"exp", &Info::exp},
    {"", experience},
    {"vip", &Info::vip},
    {"vipexp", &Info::vipexp},
    {"yueli", &Info::yueli},
    {"ylmax", &Info::yuelimax},
    {"zheny", &Info::zhenying},
    {"rongl", &Info::ronglian},
    {"kswarc", &Info::kswarc},
    {"serverlv", &Info::serverlv},
    {"chenghao", titles},
    {"fdcount", &Info::friend_max},
    {"pespect", &Info::pespect},
    {"zhenq", &Info::zhenqi_value},
    {"zqmax", &Info::zhenqi_max},
    {"abt", attributes},
    {"20011", &Info::dan_zizhi},
    {"20001", &Info::dan_yijin},
    {"20002", &Info::dan_huangu},
    {"20003", &Info::dan_dabuwan},
    {"20004", &Info::dan_huntianwan},
    {"", pillLimits},
    {"vipdgf", &Info::vipdgf, OWN},
    {"vipdgf", dailyGift, OTHERS},
    {"isdouble", &Info::isdouble},
    {"bagmax", &Info::pack_max},
    {"signcount", &Info::signcount},
    {"daysign", &Info::daysign, OWN},
    {"gjset", &Info::gjset, OWN},
    {"gjset", idleSettings, OWN},
    {"rongy", Cut{&Info::rongyu}},
    {"groupid", &Info::clanid, PRESENT},
    {"groupname", &Info::clanname, PRESENT},
    {"gpos", &Info::clanpost, PRESENT},
    {"jqc", &Info::clan_juan_num, PRESENT},
    {"szsids", &Info::szsids, PRESENT},
    {"szcount", &Info::szcount, PRESENT},
    {"zdcount", &Info::zuduicount, PRESENT | OWN},
    {"getgiftlevel", &Info::getgiftlevel, PRESENT | OWN},
    {"gemres", &Info::gemres, PRESENT},
    {"getVipFw", &Info::getVipFw, PRESENT | OWN},
    {"VipFwNotDis", &Info::VipFwNotDis, PRESENT | OWN},
    {"havemsg", &Info::havemsg},
    {"pickupcount", &Info::pickupcount},
    {"pickupmax", &Info::pickupmax},
    {"loginfirst", &Info::loginfirst},
    {"landtype", &Info::landtype},
    {"pvp1", &Info::pvp1},
    {"fbteamwinc", &Info::fbteamwinc},
    {"fbteambuyc", &Info::fbteambuyc},
    {"", olderTown},
    {"csgmall", goods, PRESENT},
    {"", portrait},
    {"shOpen", &Info::shOpen, OWN},
    {"bonus", &Info::bonus},
    {"curfbid", &Info::curfbid},
    {"fubenid", nextStage},
    {"failtime", &Info::failtime, OWN},
    {"failt", &Info::failtime, OTHERS},
    {"bosst", &Info::bosst},
    {"winc", &Info::winc},
    {"buyc", &Info::buyc},
    {"hostinfo", host},
    {"reward", &Info::reward, PRESENT},
    {"bzstep", &Info::baozangstep, PRESENT},
    {"getbid", &Info::baozangid, PRESENT},
    {"viphuikui", &Info::viphuikui, PRESENT},
    {"mxcurrstateid", &Info::mxcurrstateid, PRESENT},
    {"ckl", Cut{&Info::chakela_value}, PRESENT},
    {"tl_exp", Cut{&Info::tongling_exp}, PRESENT},
    {"maxstateid", &Info::maxstateid, PRESENT},
    {"resetnum", &Info::resetnum, PRESENT},
    {"jystate", &Info::jystate, PRESENT},
    {"jn", ownTactics, OWN},
    {"jn", othersTactics, OTHERS},
    {"jingmai", meridians, PRESENT},
    {"xf", &Info::xfleft, PRESENT},
    {"xfjd", talents, PRESENT},
    {"wjadd", &Info::wjOpenNum, PRESENT | OWN},
    {"flagc", &Info::zhanqi, PRESENT | OWN},
    {"glv", &Info::clanleve, PRESENT | OWN},
    {"sxfb", &Info::sxfb, PRESENT | OWN},
    {"sxzd", &Info::sxzd, PRESENT | OWN},
    {"isslc", &Info::isslc, PRESENT | OWN},
    {"ishyzp", &Info::ishyzp, PRESENT | OWN},
    {"payindex", &Info::payindex, PRESENT | OWN},
    {"isPayGetItem", &Info::isPayGetItem, PRESENT | OWN},
    {"wujiang", generals, OWN},
    {"wujiang", generals, PRESENT | OTHERS},
    {"wjopos", &Info::wjopos, PRESENT},
    {"wjpos", &Info::wjpos, PRESENT},
    {"isnew", &Info::is_new_email, PRESENT | OWN},
    {"chm", &Info::chm, PRESENT | OWN},
    {"notexp", &Info::notexp, PRESENT | OWN},
    {"grain", Cut{&Info::ty_grain}, PRESENT | OWN},
    {"gredit", Cut{&Info::ty_gredit}, PRESENT | OWN},
    {"order_level", &Info::order_level, PRESENT | OWN},
    {"order_coin", &Info::order_coin, PRESENT | OWN},
    {"order_zdl", &Info::order_zdl, PRESENT | OWN},
    {"isAccele", clockCheck, PRESENT | OWN},
    {"Accelenum", clockCheckLimit, PRESENT | OWN},
    {"excode", giftCodes, PRESENT | OWN},
    {"open_card", cardsOnSale, OWN},
    {"xlinfo", training, PRESENT | OWN},
    {"zbWings", &Info::zbWings, PRESENT},
    {"zbWings", ownWings, PRESENT | OWN},
    {"zbWings", othersWings, PRESENT | OTHERS},
    {"sansauto", cultivationHall, PRESENT | OWN},
    {"disi", activities, OWN},
    {"bOsa", &Info::bOsa, PRESENT | OWN},
    {"osaSign", &Info::osaSign, PRESENT | OWN},
    {"osaSignCount", &Info::osaSignCount, PRESENT | OWN},
};

using columns::assign;
// Just the value 1 counts as true; 2 does not.
void assign(bool& member, const Json& value) {
  member = core::toReal(value) == 1;
}
// Anything but an array is stored as an empty Json, so readers need not expect an object or a
// plain value here.
void assign(Json& member, const Json& value) {
  member = value.is_array() ? value : Json();
}
// Takes at most two elements and resets the rest: [7] gives 7 and 0, [7,8,9] gives 7 and 8, and a
// value that is no array gives the defaults. The inner call needs the overloads from columns, so
// their using-declaration has to stay above.
template <class Value>
void assign(std::array<Value, 2>& member, const Json& value) {
  member = {};
  for (std::size_t n = 0; value.is_array() && n < std::min(value.size(), member.size()); ++n)
    assign(member[n], value[n]);
}

// Chooses the action by the type of a row's target. The template calls assign by its plain name,
// so the overloads for bool, Json and pairs must be declared before this struct.
struct Apply {
  MyGameData& data;
  const Fields& reply;
  std::string_view key;

  template <class Value>
  void operator()(Value Info::*member) const {
    assign(data.info.*member, reply.json(key));
  }
  void operator()(Cut cut) const { data.info.*cut.member = reply.integer(key); }
  // Steps get the whole reply but not the key, so each names the keys that it reads.
  void operator()(void (*step)(MyGameData&, const Fields&)) const { step(data, reply); }
};

void fillPlayer(MyGameData& data, const Fields& reply, When notFor) {
  data.info.charMax = 8;
  for (const auto& [key, target, when] : KEY_ROWS) {
    // notFor is the flag of the group to leave out. In setInfo it is OTHERS, so a row with PRESENT
    // and OTHERS is skipped even if its key came, while a row with OWN goes on to the test for
    // presence.
    if (when & notFor || (when & PRESENT && !reply.has(key))) continue;
    std::visit(Apply{data, reply, key}, target);
  }
}

}  // namespace

void MyGameData::setInfo(const Fields& reply) {
  fillPlayer(*this, reply, OTHERS);
}

// Writes into the same fields as setInfo, so rows marked OWN leave in this object whatever it held
// before.
void MyGameData::setInfo2(const Fields& profile) {
  fillPlayer(*this, profile, OWN);
}

}  // namespace model
