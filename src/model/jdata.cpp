/*
 * Holds the records of the player, a visited friend and a war opponent, and spreads each kind of
 * reply over them. initGameData must run before the replies of a session, as it creates the
 * records and the timer; clearData undoes it. Server time is the last value heard plus what the
 * steady clock has counted since. ServerTimeStop and ServerTimeUpdate bracket a pause of the app
 * and make up for the time away.
 */
#include "model/jdata.h"

#include <algorithm>
#include <ctime>
#include <stdexcept>

#include "core/convert.h"
#include "core/events.h"
#include "core/home_events.h"
#include "core/public_data.h"
#include "model/records.h"
#include "model/server_actions.h"
#include "model/tasks.h"
#include "model/town/bosses.h"
#include "model/town/home.h"
#include "model/town/pets.h"
#include "resources/res_lib.h"

namespace model {

JData::JData(const platform::Clock& clock, platform::Timers& timers, platform::Network& network)
    : clock_(clock), timers_(timers), network_(network), lastHintTime_(getSnsData().ServerTime) {
  // Without this call the moment of arrival would be taken from the next question about the time,
  // and the clock would run late.
  replied.listen([this] { serverTime(); });  // notes when it was heard
}

MyGameData& JData::existing(const std::unique_ptr<MyGameData>& record) {
  // Turns the use of an absent record into an exception instead of a null dereference.
  if (!record) throw std::logic_error("there is no such player's record now");
  return *record;
}

void JData::setOtherDataNull() {
  isFriend = false;
  mFriendData_.reset();
}

void JData::resetData() {
  isFriend = isWorkTimeShow = isWorkSpeedShow = false;
  timeAdd = 0;
  charhint_.clear();
  is_msg_task = false;
  // Detaches ServerTimeFn, which needs the player's record, so that a late tick doesn't reach it.
  if (ServerTimer_) ServerTimer_->change = nullptr;
}

void JData::initGameData() {
  for (auto* record : {&mMyData_, &mFriendData_, &gdWarUserData_})
    *record = std::make_unique<MyGameData>();
  updateTimer();
  ServerTimer_.emplace(timers_, clock_);
  ServerTimer_->setRealTimeValue();
  ServerTimer_->setRealTimeTick();
  // The timer has just been created anew, so its handler must be set again.
  ServerTimer_->change = [this](double) { ServerTimeFn(); };

  // An empty value counts as not shown yet in canCharHint, so this makes the three hints available
  // again.
  for (const char* once : {"marry", "item314", "item313"}) saveClientData(once, "");
  const std::time_t now = std::chrono::duration_cast<std::chrono::seconds>(clock_.wall()).count();
  // The weekday in the device's time zone, from 0 for Sunday to 6.
  saveClientData("day", std::to_string(std::localtime(&now)->tm_wday));
}

// The order matters: each step may read what the steps before it have filled.
void JData::setHomeDataFirst(const core::Fields& reply) {
  MyGameData& me = getMe();
  me.setInfo(reply);
  PackItemLibQV& bag = me.packlib_new;
  bag.setBaoshiData(reply.text("gems"));
  bag.setData(reply.list("zb"));
  bag.setData(reply.list("wjzb"));
  bag.setPackLunhunData(reply.list("tokeni"));
  bag.setOldPackData(reply.text("packdata"));
  getSnsData().resetServerTime(reply);
  me.resetLeader();
  ServerTimer_->startTicking();
  if (reply.has("taski")) QVTaskLib::getInstance().setTaskList(reply.list("taski"));
  if (reply.has("daypi")) {
    me.info._hd_data = reply.object("daypi");
    me.info.daypaynum = me.info._hd_data->integer("daypaynum");
    // With vip 3, the icon goes once daypaynum is 3 or more.
    if (me.info.daypaynum >= me.info.vip) core::send(core::HIDE_DAY_GIFT_ICON);
  }
  isFriend = false;
  ServerActions::getInstance().ui_hd_info();
}

void JData::setFriendData(const core::Fields& info) {
  isFriend = true;
  // The record is gone after setOtherDataNull or clearData. One that is still there is reused,
  // hence clearMan before setMan.
  if (!mFriendData_) mFriendData_ = std::make_unique<MyGameData>();
  MyGameData& other = *mFriendData_;
  other.clearMan();
  other.setInfo2(info);
  other.setMan(info);
  other.packlib_new.setData(info.list("zb"));
  other.packlib_new.setData(info.list("wjzb"));
  other.packlib_new.setPackLunhunData(info.list("toki"));
  getSnsData().resetServerTime(info);
  if (ServerTimer_) ServerTimer_->startTicking();
}

void JData::setHomeData(const core::Fields& reply) {
  isFriend = false;
  MyGameData& me = getMe();
  made(me.map).setData(reply);
  me.clearMan();
  me.setMan(reply);
  made(me.petlib).setData(reply.text("csavatar"));
  made(me.bglib).setData(reply.text("csbg"));
  made(me.bosslib).loadData(reply.text("mapboss"));
  getSnsData().resetServerTime(reply);
}

void JData::setWarUserData(const core::Fields& reply) {
  // A new record each time, so nothing of the last opponent remains; references to the old one end
  // here.
  gdWarUserData_ = std::make_unique<MyGameData>();
  gdWarUserData_->setInfo2(reply);
  gdWarUserData_->setMan(reply);
  gdWarUserData_->packlib.setData(reply.list("packitem"));
}

void JData::socketInit() {
  // The client is created once and kept until clearData. Its callback looks up the player when
  // asked, so it follows a change of role, and gives nothing while no role has entered.
  if (!socketdclient)
    socketdclient.emplace(network_, timers_, [this]() -> std::optional<net::SocketClient::Player> {
      if (!entered()) return std::nullopt;
      return net::SocketClient::Player{getMe().info.sid, getMe().info.myName};
    });
  socketdclient->connect(socketdclient->data());
}

void JData::clearData() {
  // Goes first, so that the timer's handler is detached before the records disappear.
  resetData();
  for (auto* record : {&mMyData_, &mFriendData_, &gdWarUserData_}) record->reset();
  socketdclient.reset();
  getSnsData().updatetime = 0;  // no commands until the next entry
}

void JData::ServerTimeFn() {
  getMe().charTimer(ServerTimer_->getNewTime());
}

void JData::LoadingStop() {
  core::PublicData::getInstance().loading_stop = true;
}

void JData::LoadingStart() {
  core::PublicData& settings = core::PublicData::getInstance();
  settings.loading_stop = false;
  // Loading goes on after a stop unless it had already finished.
  if (!settings.loading_complete) resources::ResLib::getInstance().loadGameRes();
}

// Nothing stops for a new role that is still choosing its name, since no fight runs yet.
void JData::ServerTimeStop() {
  // Noted before the early return, because ServerTimeUpdate uses it for a new role too.
  leftAt_ = clock_.now();
  if (getMe().info.isFirst) return;
  ServerTimer_->stopTicking();
  core::PublicData::getInstance().stop_war = true;
  core::send(core::STOP_WAR_PROCESS);
  if (socketdclient) socketdclient->timestop();
}

void JData::ServerTimeUpdate() {
  if (!ServerTimer_) return;
  // The steady clock may have stood still while the phone slept.
  const std::chrono::duration<double> away{timeAdd}, counted = clock_.now() - leftAt_;
  // If the app was away 600 seconds but the clock counted 100, heardAt_ moves back by 500, and
  // serverTime then includes the full 600.
  if (away > counted) heardAt_ -= std::chrono::duration_cast<platform::Duration>(away - counted);
  // timeAdd is in seconds and the timer in milliseconds: 600 adds 600000.
  ServerTimer_->setValue(ServerTimer_->getValue() + timeAdd * 1000);
  ServerTimer_->startTicking();
  // Matches the early return in ServerTimeStop: for a new role no fight was stopped, so none is
  // resumed.
  if (getMe().info.isFirst) return;
  // Nothing tells when a discount ends, so it may have ended meanwhile.
  const auto& discounts = getMe().info.hd_info_zhekou;
  if (std::ranges::any_of(discounts, [](const auto& text) { return core::toReal(text) > 0; }))
    ServerActions::getInstance().ui_hd_info();
  ServerActions::getInstance().GetLixianData();
  core::send(core::RESET_WAR_PROCESS);
  core::PublicData::getInstance().stop_war = false;
  core::send(core::HIDE_BUSY);
  if (socketdclient) socketdclient->timestart();
}

double JData::serverTime() {
  const std::uint32_t latest = getSnsData().ServerTime;
  // The clock restarts when the server's value changes. Hearing the same value again leaves
  // heardAt_ alone, so the time doesn't jump back.
  if (std::exchange(heardTime_, latest) != latest) heardAt_ = clock_.now();
  // If 1000 was heard 2.5 seconds ago, this gives 1002.5.
  return heardTime_ + std::chrono::duration<double>(clock_.now() - heardAt_).count();
}

void JData::updateTimer() {
  getSnsData().updatetime = std::chrono::duration<double, std::milli>(clock_.now()).count();
}

bool JData::canCharHint(const std::string& key) const {
  // The wait of 60 seconds is shared by all keys, since saving any hint restarts it.
  if (getSnsData().ServerTime - lastHintTime_ < 60) return false;
  const auto hint = charhint_.find(key);
  return hint == charhint_.end() || hint->second.empty();
}

void JData::saveClientData(const std::string& key, const std::string& value) {
  charhint_[key] = value;
  lastHintTime_ = getSnsData().ServerTime;
}

}  // namespace model
