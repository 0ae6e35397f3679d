/*
 * Sends commands that the model and other commands share, and writes their replies into the
 * player's record. Where an event follows, the record is written first, so that listeners read the
 * new state. The requests for attributes and for the absence can repeat themselves once, by a
 * function that calls itself with one try less. The announcement and the message lines bypass
 * Command and use a page fetch and the message hub.
 */
#include "actions/commands.h"

#include <algorithm>

#include "actions/message_hub.h"
#include "actions/rewards.h"
#include "actions/steps.h"
#include "core/formatting.h"
#include "core/game.h"
#include "core/public_data.h"
#include "net/http_request.h"

namespace actions {
namespace {

// "id,name,order,start,end,title,description"
std::shared_ptr<model::QVHdlistData> readActivity(const std::string& line) {
  std::vector<std::string> fields = core::splitToKeep(line, ',');
  // A short line gets empty fields here, so the indexes up to 6 stay valid.
  fields.resize(7);
  return std::make_shared<model::QVHdlistData>(
      model::QVHdlistData{.numberID = core::toInteger(fields[0]),
                          .name = fields[1],
                          .index = core::toInteger(fields[2]),
                          .starttime = core::toReal(fields[3]),
                          .endtime = core::toReal(fields[4]),
                          .dis = fields[6],
                          .titledis = fields[5]});
}

// Kind ggmsg on server 7 with the text hi becomes ggmsg,7,hi.
void sendLine(const std::string& kind, const std::string& text) {
  VadodiCenter::getInstance().sendLabaMessage(
      kind + "," + core::Game::getInstance().serverid + "," + text, info().sid);
}

void takeMineState(const Reply& reply) {
  model::UserInfo& mine = info();
  take(reply, "openkuang", mine.kuangIsOpenNum);
  take(reply, "start_time", mine.wakuangstar);
  const double now = core::snsdata::getInstance().ServerTime;
  // Needs start_time, so that is read first. With curr_time 500, a start at 1000 and now at 1200,
  // the result is 500 - 200 = 300; a start of 0 subtracts nothing.
  if (take(reply, "curr_time", mine.wakuangHas))
    mine.wakuangCurHas = mine.wakuangHas - (mine.wakuangstar == 0 ? 0 : now - mine.wakuangstar);
  take(reply, "buy", mine.wakuangbuy);
  take(reply, "qd", mine.wakuangqd);
  taskUpdate(reply);
}

// The count includes this request, so 2 allows one repeat. An error reply leads to the repeat too,
// as the step always runs.
void askForAttributes(int tries) {
  Command("s_reabt")
      .always([tries](const Reply& reply) {
        if (reply.has("abt"))
          resetAttributes(reply);
        else if (tries > 1)
          askForAttributes(tries - 1);
      })
      .send();
}

// For the server the next fight ends the absence, whose winnings are lost if they haven't been told
// by then. So this goes ahead of a fight that waits, and is asked once more if the first reply
// fails or if the player was away again meanwhile.
bool askForAbsence(int tries) {
  return Command("s_war_guaji")
      .with("t", 1)
      .urgent()
      .done([](const Reply& reply) {
        reportIdleFights({reply, 1});
      })
      .always([tries, away = model::JData::getInstance().timeAdd](const Reply& reply) {
        // The value of timeAdd was noted when the command was built, so a different one now means
        // another absence. WAR_START goes out once the report is complete, the tries are used up
        // or the repeat can't be queued; otherwise the repeat's own reply sends it.
        const bool told = reply.ret() == 0 && model::JData::getInstance().timeAdd == away;
        if (told || tries == 1 || !askForAbsence(tries - 1)) core::send(core::WAR_START);
      })
      .done(tell(BT_LIXIAN))
      .done(taskUpdate)
      .send();
}

}  // namespace

model::UserInfo::Activities readActivities(const Reply& reply) {
  model::UserInfo::Activities list;
  if (const platform::Json& lines = reply.json("info"); lines.is_array())
    for (const platform::Json& line : lines) list.push_back(readActivity(core::toText(line)));
  // Stable, so activities with an equal index keep the order of the reply. Without an info array
  // the list is empty.
  std::ranges::stable_sort(list, {}, &model::QVHdlistData::index);
  return list;
}

void ui_hd_info() {
  Command("s_hd_info")
      .done([](const Reply& reply) {
        info().hd_info_list = readActivities(reply);
        if (reply.has("disi")) info().hd_info_zhekou = core::splitToKeep(reply.text("disi"), ',');
        core::send(UI_HD_INFO_MAIN, reply);
      })
      .send();
}

void GetLixianData() {
  askForAbsence(2);
}

void reportIdleFights(const WarReport& report) {
  // The result is kept so that the celebration can follow the dialog.
  const bool risen = takeIdleFights(report.data);
  core::openWindow("qvbaogaowin", report);
  if (risen) celebrateLevel(report.data);
}

void reGetAbt() {
  askForAttributes(2);
}

void regetList() {
  Command("s_task_list").done(taskUpdate).send();
}

void gamenoticemsg() {
  Command("s_gettaskmsg")
      .done([](const Reply& reply) {
        // Both bounds are exclusive: a notice from 100 to 200 is kept at 150, but not at 100 or
        // 200.
        const double now = core::snsdata::getInstance().ServerTime;
        for (const core::Fields& notice : reply.list("list"))
          if (notice.real("starttime") < now && now < notice.real("endtime"))
            info().noticeqv_msg.push_back(notice);
        if (!info().noticeqv_msg.empty()) info().noticeqv_have = true;
      })
      .send();
}

void kuang_chk_end() {
  Command("kuang_chk_end").done(takeMineState).always(tell(UI_KUANG_CHK_END)).send();
}

void bangpai_colse() {
  model::UserInfo& member = info();
  member.claninfo = member.clanplayers_post = member.clanplayers = nullptr;
  member.clanid = member.clanpost = member.clan_qiandao = 0;
  member.clanname.clear();
  core::send(COLSE_BANGPAI_WIN);
  core::openPage("mainwin");
}

void getGonggaoMsg() {
  // The centre holds the request, so that Centres::retire can end it.
  ActionCenter::getInstance().gonggaoloader = net::HTTPRequest::getInstance().fetchPage(
      core::PublicData::getInstance().upateIP, "", [](const std::optional<std::string>& text) {
        if (text) core::send(UI_GONGGAO_MSG, *text);
      });
}

void sendSystemNotice(const std::string& text) {
  sendLine("ggmsg", core::escapeMarkup(text));
}

// Unlike a notice, the state is sent without escaping.
void sendsocketHeartbeat(const std::string& state) {
  sendLine("heart", state);
}

}  // namespace actions
