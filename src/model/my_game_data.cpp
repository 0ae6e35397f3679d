#include "model/my_game_data.h"

#include <algorithm>

#include "core/events.h"
#include "core/language.h"
#include "core/snsdata.h"
#include "model/better_gear.h"
#include "model/jdata.h"
#include "model/server_actions.h"

namespace model {
namespace {

constexpr std::int32_t HEARTBEAT = 900;
constexpr double MINE_CHECK = 10, MINE_REFRESH = 3600;  // seconds
constexpr std::int32_t MINE_LEVEL = 35;
constexpr double LONGEST_DIG = 14400;
constexpr std::int32_t NOTICES_ASKED = 15;

}  // namespace

void MyGameData::checkPackMax() {
  MyGameData& me = JData::getInstance().getMe();
  if (me.packlib_new.getPackEquipNum() < me.info.pack_max) return core::send(PACK_HAS_ROOM);
  core::send(PACK_FULL);
  core::alertWindowQV(core::Language::L["qv_ac_106"]);
}

void MyGameData::checkNewWear() {
  const auto places = placesForBetterGear(JData::getInstance().getMe().packlib_new);
  for (const std::int32_t place : places) core::send(BETTER_GEAR_FOR, place);
  core::send(places.empty() ? NO_BETTER_GEAR : BETTER_GEAR);
}

void MyGameData::charTimer(double elapsed) {
  ServerActions& server = ServerActions::getInstance();
  ++loginalertcount_;
  if (loginalertcount_ % HEARTBEAT == 0) server.sendsocketHeartbeat("1");
  if (info.wakuangstar != 0) {
    info.wakuangCurHas -= elapsed;
    if (info.wakuangHas - info.wakuangCurHas > LONGEST_DIG || info.wakuangCurHas <= 0) {
      info.wakuangstar = 0;
      info.kuangCanWa = true;
      server.kuang_chk_end();
    }
  }
  askForMine(elapsed);
  if (++gamemsgtime_ == NOTICES_ASKED) server.gamenoticemsg();
  if (info.noticeqv_have) sendNotices();
}

// Nothing tells of the mining time that each new day brings, so it is asked for now and then. The
// server's time counts too, in case the latest answer was under way while the player was away.
void MyGameData::askForMine(double elapsed) {
  const double now = JData::getInstance().serverTime();
  if (mineCheckedAt_ == 0) mineCheckedAt_ = now;
  sinceMineCheck_ = std::max(sinceMineCheck_ + elapsed, now - mineCheckedAt_);
  if (info.level < MINE_LEVEL) return;
  if (sinceMineCheck_ < (info.kuangIsOpenNum == 0 ? MINE_CHECK : MINE_REFRESH)) return;
  sinceMineCheck_ = 0;
  mineCheckedAt_ = now;
  ServerActions::getInstance().kuang_chk_end();
}

// Each notice is sent once in a cycle, at its minute "intv"; when all have been, the next cycle
// begins. A notice outside its period is never sent, so it keeps the cycle from starting again.
void MyGameData::sendNotices() {
  ++gamenoticetime_;
  const double now = core::snsdata::getInstance().ServerTime;
  for (const core::Fields& notice : info.noticeqv_msg) {
    const bool valid = notice.real("starttime") < now && now < notice.real("endtime");
    if (!valid || gamenoticetime_ != notice.real("intv") * 60) continue;
    core::send(NOTICE_MESSAGE, "6|" + notice.text("content"));
    ++gamenoticelen_;
  }
  if (gamenoticelen_ >= static_cast<std::int32_t>(info.noticeqv_msg.size()))
    gamenoticetime_ = gamenoticelen_ = 0;
}

}  // namespace model
