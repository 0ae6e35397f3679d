/*
 * Sends the guild's commands to the server and carries the answers into the player's record. The
 * record is changed only in the handlers of a reply, never when a command is sent, and events then
 * tell the views to read it again. Officers and members are two separate lists, clanplayers_post
 * and clanplayers, so a change to a person may have to reach both. Apart from expelling and
 * fetching the stock, each command answers code 10 with bangpai_colse.
 */
#include "features/guild/commands.h"

#include "actions/commands.h"
#include "actions/goods.h"
#include "core/language.h"
#include "features/guild/roll.h"

namespace guild {

using namespace actions;

namespace {

using core::Language;

void takeIdentity(const Reply& reply) {
  take(reply, "groupid", info().clanid);
  take(reply, "groupname", info().clanname);
}

// The callers store the guild's id and name before this, so that the page finds them in the record
// when it opens.
void enterTheHall() {
  core::send(core::CLOSE_WINDOW, "Groupno");
  core::openPage("Group");
}

// A key that the reply lacks keeps its old value in the record.
void takeIntoRecord(const Reply& reply, std::initializer_list<const char*> keys) {
  for (const char* key : keys)
    if (reply.has(key)) patchRecord(key, reply.json(key));
}

// The contribution is held twice, as a total in the record and in the player's own row among the
// officers. Both are written here so that they agree: a total of 120 changed by -50 becomes 70 in
// both. If the player has no row in that list, only the record changes. The sum is made in 64 bits
// before it is narrowed.
void changeContribution(std::int64_t by) {
  const std::int32_t total = core::toInteger(platform::Json(info().clan_my_gongxian + by));
  info().clan_my_gongxian = total;
  if (platform::Json* own = findMember(info().clanplayers_post, core::toInteger(info().sid)))
    (*own)["gongx"] = total;
}

void gainsContribution(const Reply& reply) {
  // Without "gongx" nothing was gained, so there is neither a message nor an event.
  if (!reply.has("gongx")) return;
  changeContribution(reply.integer("gongx"));
  core::alertWindowQV(Language::getstr("qv_ac_52") + reply.text("gongx"));
  // An empty Purchase tells the listeners that no purchase lies behind the change.
  core::send(UPDATE_BANGPAI_INFO, Purchase{});
}

void tellOfGoods(const Pair& pair) {
  stacksChanged();
  const std::string name = model::ItemLib::getInstance().id2name(pair.id);
  core::alertWindowQV(Language::getstr("qv_ac_56", {{"num", name + std::to_string(pair.count)}}));
}

std::int32_t positionOf(std::int32_t sid) {
  const platform::Json* member = findMember(info().clanplayers, sid);
  // 0 means that the member isn't in the list. It can't be mistaken for a position, as these begin
  // at 1.
  return member ? core::Fields(*member).integer("pos") : 0;
}

void takePositions(const Reply& reply) {
  const std::int32_t sid = reply.integer("chsid");
  // The message needs the member's name from the list, so it is left out for someone who isn't
  // there. The appointment below is made either way.
  if (const platform::Json* member = findMember(info().clanplayers, sid))
    core::alertWindowQV(Language::getstr(
        "qv_ac_55", {{"name1", core::Fields(*member).text("name")},
                     {"name2", Language::getstr("clan_pos_" + reply.text("pos"))}}));
  appoint(sid, reply.integer("pos"));
  if (reply.has("mypos")) {  // the leadership has passed
    appoint(core::toInteger(info().sid), reply.integer("mypos"));
    info().clanpost = MEMBER;
  }
  // Both events are sent, since a new position can concern the officers' view as well as the
  // members' list.
  core::send(UPDATE_BANGPAI_INFO, Purchase{});
  core::send(UPDATE_BANGPAI_PLAYERS);
}

}  // namespace

void bangpai_list() {
  Command("s_gang_list")
      .busy()
      .done([](const Reply& reply) {
        info().clan_list = reply.json("glist");
        core::send(UPDATE_BANGPAI_LIST, reply.list("glist"));
      })
      .on(NOT_IN_A_GUILD, bangpai_colse)
      .send();
}

void bangpai_jiaru(const std::string& gname) {
  Command("s_gang_jiaru")
      .with("gname", gname)
      .done([](const Reply& reply) {
        // The identity and the position have to be in the record before the page is opened.
        takeIdentity(reply);
        info().clanpost = MEMBER;  // the reply doesn't say so
        enterTheHall();
        taskUpdate(reply);
      })
      .on(2, toast("qv_ac_49"))
      .on(3, toast("qv_ac_47"))
      .on(4, toast("qv_ac_48"))
      .on(NOT_IN_A_GUILD, bangpai_colse)
      .otherwise(toast("qv_ac_50"))
      .send();
}

void bangpai_create(const std::string& name) {
  Command("s_gang_create")
      .with("name", name)
      .done([](const Reply& reply) {
        takeIdentity(reply);
        spends("money", reply, "needmoney", If::NotZero);
        enterTheHall();
        core::send(core::HEADCOUNT_CHANGED);
      })
      .on(5, toast("qv_ac_54"))
      .on(NOT_IN_A_GUILD, bangpai_colse)
      .send();
}

void bangpai_info(std::int32_t t) {
  Command("s_gang_memberl")
      .with("t", t)
      .done([](const Reply& reply) {
        // Here "gongx" is the total and replaces the old one. In the replies to a sign-in or a
        // donation it is a gain, which gainsContribution adds.
        info().clan_my_gongxian = reply.integer("gongx");
        info().claninfo = reply.json("gangi");
        info().clanplayers_post = reply.json("list");
        info().clan_qiandao = reply.integer("gsign");
        core::send(UPDATE_BANGPAI_INFO, Purchase{});
      })
      .on(NOT_IN_A_GUILD, bangpai_colse)
      .send();
}

void bangpai_zhanli(std::int32_t zl) {
  // What enters the record is the reply's "jiarxz", not the value that was sent.
  Command("s_gang_jiarxz")
      .with("zl", zl)
      .done([](const Reply& reply) { takeIntoRecord(reply, {"jiarxz"}); })
      .on(NOT_IN_A_GUILD, bangpai_colse)
      .send();
}

void bangpai_bjgg(const std::string& notice) {
  Command("s_gang_bjgg")
      .with("notice", notice)
      .done([](const Reply& reply) {
        // The reply calls the text "notice", the record "gnotice", so takeIntoRecord, which uses
        // one key for both, doesn't fit here.
        patchRecord("gnotice", reply.json("notice"));
        core::send(UPDATE_BANGPAI_NOTICE);
      })
      .on(NOT_IN_A_GUILD, bangpai_colse)
      .send();
}

void bangpai_fsyj(const std::string& content) {
  Command("s_gang_fsyj")
      .with("content", content)
      .done([](const Reply& reply) { spends("coin", reply, "needcoin", If::NotZero); })
      .done(toast("qv_ac_51"))
      .done(tell(core::HEADCOUNT_CHANGED))
      .on(NOT_IN_A_GUILD, bangpai_colse)
      .send();
}

void bangpai_sign() {
  Command("s_gang_sign")
      .done([](const Reply& reply) {
        takeIntoRecord(reply, {"gexp", "flagc", "maxmc", "gmaxexp", "glv"});
        // The guild's level lies in two places, under "glv" in the guild's record and in clanleve,
        // and both are brought up to date.
        take(reply, "glv", info().clanleve);
        // This is the field that bangpai_info fills from "gsign". Setting it here shows the
        // sign-in without fetching the guild again.
        info().clan_qiandao = 1;
        gainsContribution(reply);
        gains("coin", reply, "coin", If::NotZero);
        core::send(core::HEADCOUNT_CHANGED);
        taskUpdate(reply);
      })
      .on(1, toast("qv_ac_53"))
      .on(NOT_IN_A_GUILD, bangpai_colse)
      .send();
}

void bangpai_juanqi(std::int32_t flagc) {
  Command("s_gang_juanqi")
      .with("flagc", flagc)
      .done([](const Reply& reply) {
        take(reply, "jqc", info().clan_juan_num);
        spends("money", reply, "needmoney", If::NotZero);
        // Here "flagc" is the gain; in the reply to a sign-in it is the total.
        const std::int64_t flags = core::Fields(info().claninfo).integer("flagc");
        // The old count is read first and the gain added: 30 flags and a reply of 5 make 35.
        // Without "flagc" in the reply the count stays.
        if (reply.has("flagc")) patchRecord("flagc", flags + reply.integer("flagc"));
        gainsContribution(reply);
        core::send(core::HEADCOUNT_CHANGED);
      })
      .on(NOT_IN_A_GUILD, bangpai_colse)
      .always(tell(DONATION_ANSWERED))
      .send();
}

void bangpai_shop_buy(Shelf t, std::int32_t id) {
  Command("s_gang_buy")
      .with("id", id)
      .with("t", std::int32_t{t})
      .done([](const Reply& reply) {
        addPairs(reply, "items", tellOfGoods);
        addPairs(reply, "gem", tellOfGoods);
        // Only a reply that names a price lowers the contribution and reports the purchase. The
        // goods above are added in either case.
        if (reply.has("needgx")) {
          // The price is widened before the minus sign, so that the negation can't overflow.
          changeContribution(-std::int64_t{reply.integer("needgx")});
          core::alertWindowQV(Language::getstr("qv_ac_57") + reply.text("needgx"));
          core::send(UPDATE_BANGPAI_INFO, Purchase{reply.integer("id"), reply.integer("type")});
        }
        taskUpdate(reply);
      })
      .on(2, toast("qv_ac_58"))
      .on(3, toast("qv_ac_59"))
      .on(NOT_IN_A_GUILD, bangpai_colse)
      .send();
}

void ui_s_gang_dksjck_net() {
  // The reply goes to the listeners whatever its code, and nothing of it is kept in the record.
  // They have to check the code themselves.
  Command("s_gang_dksjck").always(tell(UI_GANG_DKSJCK)).send();
}

void bangpai_players(std::int32_t t) {
  // The same command as in bangpai_info. Only `t` and the list that takes the reply differ: 1 is
  // the default there, 2 here.
  Command("s_gang_memberl")
      .with("t", t)
      .done([](const Reply& reply) {
        info().clanplayers = reply.json("list");
        core::send(UPDATE_BANGPAI_PLAYERS);
      })
      .on(NOT_IN_A_GUILD, bangpai_colse)
      .send();
}

void bangpai_chpos(Move t, std::int32_t chsid) {
  Command("s_gang_chpos")
      .with("t", std::int32_t{t})
      .with("chsid", chsid)
      .ifStill([chsid] { return positionOf(chsid); })
      .done(takePositions)
      .on(NOT_IN_A_GUILD, bangpai_colse)
      .send();
}

void bangpai_kick(std::int32_t btsid) {
  Command("s_gang_kick")
      .with("btsid", btsid)
      .done([](const Reply& reply) {
        // The expelled member may stand in both lists, so he is taken out of both before either
        // event is sent. The id comes from the reply.
        removeMember(info().clanplayers, reply.integer("btsid"));
        removeMember(info().clanplayers_post, reply.integer("btsid"));
        core::send(UPDATE_BANGPAI_PLAYERS);
        core::send(UPDATE_INFO_BANGPAI_PLAYERS);
      })
      .send();
}

void bangpai_tuichu() {
  // Success and code 10 end alike, because in both cases the player is in no guild any more.
  Command("s_gang_exit").done(bangpai_colse).on(NOT_IN_A_GUILD, bangpai_colse).send();
}

void bangpai_jiesan() {
  // Two refusals have messages of their own, and any code not named here gets the general one. The
  // guild's fields are cleared only on success or code 10.
  Command("wekt_gang_diss")
      .done(bangpai_colse)
      .on(NOT_IN_A_GUILD, bangpai_colse)
      .on(2027, toast("pb_tuichu_tishi3"))
      .on(2028, toast("pb_tuichu_tishi5"))
      .otherwise(toast("pb_tuichu_tishi4"))
      .send();
}

}  // namespace guild
