#include "features/role/commands.h"

#include "actions/steps.h"
#include "channel/platform_center.h"
#include "core/home_events.h"
#include "frame/top_alert_frame.h"

namespace role {

using namespace actions;

namespace {

void onNamed(const Reply& reply) {
  if (!reply.result || reply.has("error") || !reply.has("useranme"))
    return core::send(NAME_REFUSED);
  spends("money", reply, "money");
  take(reply, "face", info().headUrl);
  take(reply, "camp", info().zhenying);
  core::send(BULUO_NEW_NAME, reply.text("useranme"));
  info().myName = reply.text("useranme");

  channel::PlatformCenter& channel = channel::PlatformCenter::getInstance();
  channel.reportCreatedRole(take(reply, "cretime", info().cjTime));
  core::send(core::HEADCOUNT_CHANGED);
  channel.AnySDKgameInformation(std::to_string(info().level), info().myName);
  if (reply.has("abt")) getMe().resetAbt(reply, true);

  core::openPage("mainwin");
  core::send(core::SHOW_HINT_ZHANDOU_BTN);
  frame::TopAlertFrame::getInstance().startTime();
}

}  // namespace

bool modifyName(const std::string& name, int face, int camp) {
  return Command::inOrder({{"type", 3000}, {"name", name}, {"ac", "modifyName"}})
      .with("t", 1)
      .with("face", face)
      .with("camp", camp)
      .always(onNamed)
      .send();
}

}  // namespace role
