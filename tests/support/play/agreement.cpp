/*
 * Compares what the client holds about its player with what the server says, fact by fact. Each
 * side is flattened into a map from names to texts; the server's reply is first loaded into a
 * fresh `MyGameData`, so that the same functions note both. `differencesFrom` goes through the
 * names of both maps and writes a line where the texts differ. `lastingDifferences` repeats this,
 * with the corps added, until nothing differs or its tries are used up, and lets game time pass in
 * between.
 */
#include "support/play/agreement.h"

#include <algorithm>
#include <map>
#include <set>

#include "core/public_data.h"
#include "frame/main_activity_frame.h"
#include "model/gates.h"
#include "model/war_skills.h"
#include "support/play/play.h"

namespace {

using Facts = std::map<std::string, std::string>;  // "gear 301 status" is "1"

// Notes members of one record under their own names.
struct FactWriter {
  Facts& facts;
  // Put before each member's name as it stands, so it is empty or ends with a space: "gear 301 "
  // and "status" give "gear 301 status".
  std::string record;

  void add(const char* member, const std::string& value) { facts[record + member] = value; }
  // Integers come here too, so that numbers on both sides are written by the same rule.
  void add(const char* member, double value) { add(member, core::toText(value)); }
};
// The member's spelling in the code becomes its name in the facts, brackets included: `xflis()` is
// noted as "xflis()". Renaming a member therefore changes what `except` has to say.
#define NOTE(record, member) note.add(#member, (record).member)

void noteCounters(const model::UserInfo& info, FactWriter note) {
  NOTE(info, level);
  NOTE(info, exp);
  NOTE(info, coin);
  NOTE(info, money);
  NOTE(info, zhenqi_value);
  NOTE(info, sw);
  NOTE(info, rongyu);
  NOTE(info, pespect);
  NOTE(info, ronglian);
  NOTE(info, gemres);
  NOTE(info, ty_grain);
  NOTE(info, ty_gredit);
  NOTE(info, zhenying);
  NOTE(info, vip);
  NOTE(info, pack_max);
  NOTE(info, clanid);
  NOTE(info, clanname);
  NOTE(info, clanpost);
  NOTE(info, clan_juan_num);
  NOTE(info, curfbid);
  NOTE(info, fubenid);
  NOTE(info, winc);
  NOTE(info, buyc);
  NOTE(info, kswarc);
}

void noteAttributes(const model::UserInfo& info, FactWriter note) {
  NOTE(info, zhanli);
  NOTE(info, qixue_attr);
  NOTE(info, fali_attr);
  NOTE(info, tongshuai_attr);
  NOTE(info, wuli_attr);
  NOTE(info, zhili_attr);
  NOTE(info, zhengzhi_attr);
  NOTE(info, gongji_attr);
  NOTE(info, fangyu_attr);
  NOTE(info, gongji_moulve_attr);
  NOTE(info, fangyu_moulve_attr);
  NOTE(info, mingzhong_attr);
  NOTE(info, shanbi_attr);
  NOTE(info, baoji_attr);
  NOTE(info, renxing_attr);
  NOTE(info, sudu_attr);
  NOTE(info, wuxing);
  NOTE(info, jiyuan);
  NOTE(info, hengxin);
  NOTE(info, qiyun);
}

void noteCultivation(const model::UserInfo& info, FactWriter note) {
  for (const model::Gate& gate : model::GATES) {
    // The temporary string lives until the call is over, and `add` copies the name.
    note.add(std::string(gate.levelKey).c_str(), info.*gate.level);
    note.add(std::string(gate.bonusKey).c_str(), info.*gate.bonus);
  }
  NOTE(info, stagelv);
  NOTE(info, stage_abt);
  NOTE(info, xflis());
  NOTE(info, xfleft);
  NOTE(info, zhenqi_max);
  NOTE(info, dan_zizhi);
  NOTE(info, dan_yijin);
  NOTE(info, dan_huangu);
  NOTE(info, dan_dabuwan);
  NOTE(info, dan_huntianwan);
  NOTE(info, jingmai_1);
  NOTE(info, jingmai_1_exp);
  NOTE(info, jingmai_1_maxexp);
  NOTE(info, jingmai_1_pinjie);
  NOTE(info, jingmai_2);
  NOTE(info, jingmai_2_exp);
  NOTE(info, jingmai_2_maxexp);
  NOTE(info, jingmai_2_pinjie);
  NOTE(info, jingmai_3);
  NOTE(info, jingmai_3_exp);
  NOTE(info, jingmai_3_maxexp);
  NOTE(info, jingmai_3_pinjie);
  NOTE(info, jingmai_4);
  NOTE(info, jingmai_4_exp);
  NOTE(info, jingmai_4_maxexp);
  NOTE(info, jingmai_4_pinjie);
}

void notePiece(const model::PackItemDataQV& piece, FactWriter note) {
  NOTE(piece, itemid);
  NOTE(piece, status);
  NOTE(piece, bs);
  NOTE(piece, is_lock);
  NOTE(piece, dhnum);
  NOTE(piece, anjin);
  // Twelve numbers make one fact, so a change in one of them gives a single line that shows them
  // all.
  std::string attributes;
  for (const int number : {piece.zd, piece.zdv, piece.zd1, piece.zdv1, piece.zd2, piece.zdv2,
                           piece.zd3, piece.zdv3, piece.zd4, piece.zdv4, piece.sxid, piece.sxv})
    attributes += std::to_string(number) + " ";
  note.add("attributes", attributes);
  NOTE(piece, stone);
  NOTE(piece, tokexp);
  NOTE(piece, refinec);
  NOTE(piece, addv);
  NOTE(piece, isuse);
}

void noteBag(const model::PackItemLibQV& bag, Facts& facts) {
  // Summed over all rows of an item, so that only the totals must agree: stacks of 99 and 21 here
  // equal one of 120 there.
  std::map<std::string, int> counts;
  for (const auto& row : bag.list) {
    const std::string item = "item " + std::to_string(row->itemid) + " ";
    counts[item + "count"] += row->itemcount;
    counts[item + "baoshiExp"] += row->baoshiExp;
    // Rows without an id count only towards the totals; a row with one is also noted as a piece.
    if (row->id == 0) continue;
    // The same id may stand for a piece of each kind.
    const std::string kind = row->isHeroGear()                        ? "gear "
                             : row == bag.getwjzbItembyphpid(row->id) ? "general's gear "
                                                                      : "token ";
    notePiece(*row, {facts, kind + std::to_string(row->id) + " "});
  }
  // A total of zero is left out, so that an emptied row on one side equals no row on the other.
  for (const auto& [what, count] : counts)
    if (count != 0) facts[what] = std::to_string(count);
}

void noteGeneral(const model::QVWujiangData& general, FactWriter note) {
  NOTE(general, id);
  NOTE(general, status);
  NOTE(general, xing);
  NOTE(general, lucky);
  NOTE(general, lucky2);
  NOTE(general, tongs);
  NOTE(general, pol);
  NOTE(general, wuLi);
  NOTE(general, zhiLi);
  NOTE(general, zb1);
  NOTE(general, zb2);
  NOTE(general, zb3);
  NOTE(general, zb4);
  NOTE(general, merit);
  NOTE(general, office);
  NOTE(general, stunt);
  NOTE(general, smr_lv);
}

#undef NOTE

Facts factsOf(const model::MyGameData& player) {
  Facts facts;
  noteCounters(player.info, {facts, ""});
  // The prefix keeps these apart from the counters and lets a test excuse them all with "attribute
  // ".
  noteAttributes(player.info, {facts, "attribute "});
  noteCultivation(player.info, {facts, ""});
  noteBag(player.packlib_new, facts);
  for (const auto& general : player.QVWujiangLis)
    noteGeneral(*general, {facts, "general " + std::to_string(general->severid) + " "});
  return facts;
}

void noteTactic(Facts& facts, std::int32_t id, std::int32_t proficiency, std::int32_t place) {
  // The last two digits of the id are the level, the rest is the tactic: 1203 is noted as "tactic
  // 1200 " with level 3. So a tactic at different levels on the two sides gives a differing level,
  // not two unrelated tactics.
  FactWriter note{facts, "tactic " + std::to_string(id / 100 * 100) + " "};
  note.add("level", id % 100);
  note.add("shuliandu", proficiency);
  note.add("place", place);
}

Facts factsOfTheClient() {
  Facts facts = factsOf(Play::me());
  const model::WarSkillLibQV& tactics = model::WarSkillLibQV::getInstance();
  // Only the rows with a round id carry `curId`, which leads to the row of the present level; its
  // proficiency and place are the ones noted. A `curId` of 0 is passed over.
  for (const auto& [id, whole] : tactics.list)
    if (id % 100 == 0 && whole->curId != 0)
      if (const auto own = tactics.getById(whole->curId))
        noteTactic(facts, whole->curId, own->shuliandu, own->place);
  return facts;
}

// Reading a player writes some keys outside his record, which would mend what is to be compared.
Facts factsOfTheServer(const core::Fields& gameData) {
  platform::Json harmless = gameData.json();
  for (const char* key : {"jn", "zbWings"}) harmless.erase(key);
  // The client's present setting replaces the server's, so that reading the record puts back what
  // is there already.
  harmless["gjset"] = core::join(core::PublicData::getInstance().setArr, ",");
  model::MyGameData told;
  told.setInfo(core::Fields(std::move(harmless)));
  model::PackItemLibQV& bag = told.packlib_new;
  bag.setBaoshiData(gameData.text("gems"));
  for (const char* gear : {"zb", "wjzb"}) bag.setData(gameData.list(gear));
  bag.setPackLunhunData(gameData.list("tokeni"));
  bag.setOldPackData(gameData.text("packdata"));

  Facts facts = factsOf(told);
  // Read straight from the reply, since "jn" was taken out of what `setInfo` got.
  for (const core::Fields& tactic : gameData.list("jn"))
    noteTactic(facts, tactic.integer("jid"), tactic.integer("sld"), tactic.integer("place"));
  return facts;
}

// The corps is no part of the game data.
std::string differencesFromTheServer(Play& play, const std::vector<std::string>& except) {
  std::string lines = differencesFrom(play.serverRecord(), except);
  // While the client has heard of no corps, the server isn't asked. The line about the corps is
  // added after the others, so `except` doesn't apply to it.
  if (play.corps().empty()) return lines;
  if (const std::string known = play.ask("s_lobby_open").text("cid"); play.corps() != known)
    lines += "corps: the client has " + play.corps() + ", the server " + known + "\n";
  return lines;
}

}  // namespace

std::string differencesFrom(const core::Fields& gameData, const std::vector<std::string>& except) {
  // The order matters: the client's facts are copied before the server's record is read, so
  // nothing that reading it writes can reach them.
  const Facts client = factsOfTheClient(), server = factsOfTheServer(gameData);
  const auto valueIn = [](const Facts& facts, const std::string& what) {
    // A fact that one side lacks is reported too, with "none" in its place.
    return facts.contains(what) ? facts.at(what) : "none";
  };
  // Holds each name once and in order, so the lines come out sorted.
  std::set<std::string> all;
  for (const Facts* facts : {&client, &server})
    for (const auto& [what, value] : *facts) all.insert(what);

  std::string lines;
  for (const std::string& what : all) {
    // Any part of the name will do, so short words excuse much: "exp" also covers "jingmai_1_exp"
    // and "gear 301 tokexp".
    const auto excuses = [&](const std::string& words) { return what.find(words) != what.npos; };
    const std::string had = valueIn(client, what), known = valueIn(server, what);
    if (had != known && std::ranges::none_of(except, excuses))
      lines += what + ": the client has " + had + ", the server " + known + "\n";
  }
  return lines;
}

std::string lastingDifferences(Play& play, const std::vector<std::string>& except) {
  // Decided once, at the start: up to 40 tries of two seconds give a fight 80 seconds of game
  // time, anything else gets 10. The server's record is asked for anew at each try, since it may
  // change as well.
  const bool fights = frame::MainActivityFrame::getInstance().page("qvwarwindow") != nullptr;
  std::string lines = differencesFromTheServer(play, except);
  for (int tries = fights ? 40 : 5; !lines.empty() && tries > 0; --tries) {
    play.pass(std::chrono::seconds{2});
    lines = differencesFromTheServer(play, except);
  }
  return lines;
}
