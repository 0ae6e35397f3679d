/*
 * Fetches the older town's data and moves the player between his own town and a friend's. The
 * loading chain runs from friends to game master data to gifts, each query being sent from a step
 * of the one before. Both journeys first close the windows, then store the reply in the session,
 * and only then send the scene events, so that views redraw from the new data. A failed visit to a
 * friend ends at home.
 */
#include "actions/older_town.h"

#include "actions/game_data_center.h"
#include "actions/steps.h"
#include "core/memory.h"
#include "core/town_events.h"
#include "frame/layer.h"
#include "model/gifts.h"
#include "model/town/friends.h"

namespace actions {
namespace {

model::JData& session() {
  return model::JData::getInstance();
}

// The order is fixed: the frame and the portrait first, then the caller's own events, and
// HOME_CHANGE with the mode last.
void showScene(std::initializer_list<core::ViewEvent<>> events, const std::string& mode) {
  core::send(core::SCENE_FRAME_CHANGE);
  core::send(UPDATE_LEFT_UP_FACE_IMAGE);
  for (const core::ViewEvent<>& event : events) core::send(event);
  core::send(core::HOME_CHANGE, mode);
  core::GC();
}

void askForHome() {
  Command("gobackHome")
      .answered([](const Reply& reply) {
        session().is_enter_war = getMe().is_war_win = false;
        // Has to come before setHomeDataFirst, or it would wipe the items just loaded.
        getMe().packlib_new = {};  // the reply brings all of it again
        session().setHomeDataFirst(reply);
        showScene({core::ACTIVITY_MAINFRAME_SHOW, core::GOTO_BACK, core::ACTIVITY_HIDE_HEAVEN,
                   core::UPDATE_BAO_ZANG},
                  "me");
      })
      .send();
}

}  // namespace

void getCharRace(const std::string& data) {
  Command("getcharrace")
      .with("data", data)
      .answered([](const Reply& reply) {
        if (reply.has("leaderid")) getMe().setMyLeader(reply.real("leaderid"));
        take(reply, "charcount", info().charCount);
        take(reply, "charmax", info().charMax);
        // Empties the list first, so that setMan starts without the previous characters.
        getMe().clearMan();
        getMe().setMan(reply);
        info().isFirst = false;
        core::send(core::ACTIVITY_FRAME_CHANGE);
        core::send(core::HEADCOUNT_CHANGED);
        core::send(core::FIRST_ENTER_TALK_STEP_8);
        core::send(core::HIDE_GAME_STATUS);
        frame::GameBottom::getInstance().setVisible(false);
        core::GC();
      })
      .send();
}

void getJSFirends(const std::string& jsdata) {
  Command("getJSFirends")
      .with("jsdata", jsdata)
      .answered([](const Reply& reply) {
        // An empty list leaves the friends loaded earlier in place.
        if (const auto rows = reply.list("friend"); !rows.empty())
          model::FriendLib::getInstance().loadFromJSObject(rows);
        core::send(FRIEND_FRAME_CHANGE);
        getGmData();
      })
      .send();
}

void getGmData() {
  Command("getGmData")
      .answered([](const Reply& reply) { core::send(GM_DATA_CHANGE, reply.json("gmdata")); })
      .always(getGiftList)
      .send();
}

void getGiftList() {
  Command("getGiftList")
      .answered([](const Reply& reply) { model::GiftLib::getInstance().init(reply.list("gifts")); })
      .send();
}

void gotoFriend(const std::string& fid) {
  core::send(core::CLOSE_WINDOW, std::nullopt);
  // Tested before `is_enter_war`, so the way home stays open while that flag blocks visits to
  // friends. askForHome is also what clears the flag.
  if (fid == info().sid) return askForHome();
  if (session().is_enter_war) return;
  Command("gotoFriend")
      .with("fid", fid)
      .always([](const Reply& reply) {
        if (!reply.result) return askForHome();
        getMe().is_war_win = true;
        session().setFriendData(reply);
        showScene({core::ACTIVITY_MAINFRAME_HIDE, core::GOTO_FRIEND}, "friend");
      })
      .send();
}

void gobackHome() {
  core::send(core::CLOSE_WINDOW, std::nullopt);
  askForHome();
}

void updateMp() {
  Command("pickupcount")
      .always([](const Reply& reply) {
        take(reply, "pickupcount", info().pickupcount);
        // Starts again at 300 after every reply, even one that brings no count.
        info().pickupdatetime = 300;
        core::send(core::HEADCOUNT_CHANGED);
      })
      .send();
}

}  // namespace actions
