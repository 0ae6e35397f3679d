#include "features/friends/commands.h"

#include <algorithm>

#include "actions/steps.h"
#include "frame/window_frame.h"

namespace friends {

using namespace actions;

void friend_playerinfo(const std::string& otherid, std::int32_t otherServerid) {
  if (otherid == info().sid) return;
  Command command = Command("getuserinfo").with("otherid", otherid);
  if (otherServerid != 0) command = std::move(command).with("otherServerid", otherServerid);
  std::move(command)
      .busy()
      .done([otherServerid](const Reply& reply) {
        model::JData::getInstance().setFriendData(reply.object("info"));
        platform::Json profile = reply.json("info");
        if (otherServerid != 0) profile["type"] = 1;
        core::openWindow("chakanfriendinfo", core::Fields(std::move(profile)));
        // Only the profile's window drops the viewed player, who would else stay in view for good.
        const auto open = frame::WindowFrame::getInstance().windows();
        if (std::ranges::count(open, "chakanfriendinfo", &frame::WindowFrame::Open::name) == 0)
          model::JData::getInstance().setOtherDataNull();
      })
      .send();
}

}  // namespace friends
