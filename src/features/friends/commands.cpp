/*
 * Sends the friend commands to the server and turns the replies into changes of the stored friends
 * and of the player's own record. Each function builds a Command, attaches steps for the outcomes
 * it cares about and sends it, returning before the reply is handled. Callers therefore get no
 * result: they learn of it through view events, or the player reads it in a toast. Steps that
 * change stored data do so before they send their event, since listeners read that data when it
 * arrives.
 */
#include "features/friends/commands.h"

#include <algorithm>

#include "actions/steps.h"
#include "core/language.h"
#include "core/town_events.h"
#include "features/team/commands.h"
#include "frame/window_frame.h"
#include "platform/attempt.h"

namespace friends {

using namespace actions;
using model::FriendLibQV;

namespace {

constexpr const char* PROFILE_PAGE = "chakanfriendinfo";

// A reply without "list" leaves the stored friends as they are instead of emptying them.
void takeFriends(const Reply& reply) {
  if (reply.has("list")) FriendLibQV::getInstance().loadFromObject(reply.list("list"));
}

// The friends are loaded before FRIEND_INIT_LIST goes out, because its listeners read them from
// FriendLibQV and would otherwise draw the old ones.
void announceFriends(const Reply& reply) {
  takeFriends(reply);
  if (reply.integer("isapply") == 1) core::send(FRIEND_APPLY_TIP);
  core::send(FRIEND_INIT_LIST);
}

// The step runs when the reply comes, after this function has returned, so it holds its own copy
// of the event. A reply without "list" sends nothing.
Step tellRows(const core::ViewEvent<const Rows&>& event) {
  return [event](const Reply& reply) {
    if (reply.has("list")) core::send(event, reply.list("list"));
  };
}

// Only the page drops the viewed player's record. If none opens, it must be dropped here: else
// `getMyData` would go on giving him.
void showProfile(const ProfileRequest& request) {
  model::JData& session = model::JData::getInstance();
  core::send(core::CLOSE_WINDOW, PROFILE_PAGE);
  session.setOtherDataNull();
  platform::attempt(std::function([&] {
    session.setFriendData(request.data);
    core::openWindow(PROFILE_PAGE, request);
  }));
  // Whether the page opened is read from the windows themselves: a count of 0 means that no page
  // is there to drop the record later.
  const auto open = frame::WindowFrame::getInstance().windows();
  if (std::ranges::count(open, PROFILE_PAGE, &frame::WindowFrame::Open::name) == 0)
    session.setOtherDataNull();
}

}  // namespace

void friend_initlist() {
  Command("fd_list").always(announceFriends).send();
}

void friend_YZinitlist() {
  Command("fd_list").with("t", 1).always(announceFriends).send();
}

void ZZfriend_YZinitlist() {
  Command("fd_list").done(takeFriends).send();
}

// The friend to drop is named by the reply's "sid", not by `fid`, and both removals come before
// the event that redraws the list.
void friend_del(const std::string& fid) {
  Command("fd_del")
      .with("fid", fid)
      .with("id", 0)
      .done(toast("qv_ac_22"))
      .done([](const Reply& reply) {
        FriendLibQV::removeapply(reply.text("sid"));
        FriendLibQV::getInstance().removeItem(reply.text("sid"));
        core::send(FRIEND_INIT_LIST);
      })
      .otherwise(toast("qv_ac_23"))
      .send();
}

void friend_max() {
  Command("fd_max")
      .done([](const Reply& reply) {
        take(reply, "fdc", info().friend_max);
        spends("money", reply, "needmoney");
        core::send(core::HEADCOUNT_CHANGED);
      })
      .on(2, toast("qv_ac_2"))
      .send();
}

void friend_online() {
  Command("fd_online").answered(tellRows(FRIEND_TUIJIAN_LIST)).send();
}

void friend_addmsg() {
  Command("fd_appmsg").answered(tellRows(FRIEND_SHENQING_LIST)).send();
}

// Someone who is already a friend gets a toast, and no command is sent.
void friend_add(const std::string& otherid) {
  if (FriendLibQV::getInstance().getItem(otherid))
    return core::alertWindowQV(core::Language::getstr("qv_ac_10"), core::ToastColour::Orange);
  Command("fd_add")
      .with("otherid", otherid)
      .done(toast("qv_ac_11"))
      .on(3, toast("qv_ac_15"))
      .on(4, toast("qv_ac_12"))
      .on(5, toast("qv_ac_13"))
      .on(6, toast("qv_ac_14"))
      .on(7, toast("qv_ac_16"))
      .send();
}

void friend_confirm(std::int32_t id, std::int32_t otherid, std::int32_t status) {
  Command("fd_confirm")
      .with("id", id)
      .with("otherid", otherid)
      .with("status", status)
      .done([](const Reply& reply) {
        const core::Fields added = reply.object("list");  // one row, in spite of its name
        // An empty row adds nobody, but the event goes out all the same.
        if (!added.empty()) FriendLibQV::getInstance().addObject(added);
        core::send(FRIEND_INIT_LIST);
      })
      .on(1, toast("qv_ac_18"))
      .on(4, toast("qv_ac_19"))
      .on(5, toast("qv_ac_20"))
      .on(6, toast("qv_ac_21"))
      .send();
}

void friend_playermsg(std::int32_t otherid, const std::string& msg) {
  Command("fd_msg")
      .with("otherid", otherid)
      .with("msg", msg)
      .done([](const Reply& reply) {
        spends("coin", reply, "needcoin");
        core::send(core::HEADCOUNT_CHANGED);
      })
      .done(toast("qv_ac_17"))
      .send();
}

void friend_sendgift(const std::string& otherid) {
  Command("fd_sendgift")
      .with("otherid", otherid)
      .done([](const Reply& reply) {
        core::alertWindowQV(core::Language::getstr("qv_ac_24") +
                            model::ItemLib::getInstance().id2name(reply.real("items")));
        core::send(core::HEADCOUNT_CHANGED);
      })
      .on(4, toast("qv_ac_25"))
      .send();
}

void friend_gy(const std::string& fid) {
  Command("fd_gy")
      .with("fid", fid)
      .ifNoDearer(team::priceOfAHire)
      .done(team::takeHire)
      .on(1, toast("guyong_wufa1"))
      .on(2, toast("qv_ac_416"))
      .on(3, toast("qv_ac_36"))
      .on(4, toast("qv_ac_39"))
      .send();
}

void friend_playerinfo(const std::string& otherid, std::int32_t otherServerid) {
  if (otherid == info().sid) return;
  Command command = Command("getuserinfo").with("otherid", otherid);
  // With an `otherServerid` of 7 the number is sent and the page gets type 1; with 0 nothing is
  // added and the type stays empty.
  if (otherServerid != 0) command = std::move(command).with("otherServerid", otherServerid);
  std::move(command)
      .busy()
      .done([otherServerid](const Reply& reply) {
        ProfileRequest request{reply.object("info")};
        if (otherServerid != 0) request.type = 1;
        showProfile(request);
      })
      .send();
}

void warFriend(const std::string& fid, double c, const std::string& m) {
  constexpr std::int32_t CHALLENGE_ITEM = 401;
  Command("warfriend", 5000)
      .with("fid", fid)
      .with("c", c)
      .with("m", m)
      .answered([](const Reply& reply) {
        // The pack changes only when the reply brings a count. BUY_SKILL goes out either way, so
        // it must not be taken as a sign that the pack has changed.
        if (reply.has("count")) {
          const std::int32_t left = getMe().sellSetPack(CHALLENGE_ITEM, reply.integer("count"));
          core::send(PACK_ITEM_CHANGE, {.id = CHALLENGE_ITEM, .count = left});
        }
        core::send(core::BUY_SKILL,
                   {reply.integer("fid"), reply.integer("power"), reply.integer("count")});
      })
      .send();
}

}  // namespace friends
