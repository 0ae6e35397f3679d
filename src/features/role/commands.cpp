/*
 * Sends requests about the player's name and title. The two modifyName handlers first turn away a
 * bad reply, then book the money spent, copy fields into info() and tell the screens and the
 * platform channel. Both send the new name before writing it to the record, so a listener should
 * use the name the event carries.
 */
#include "features/role/commands.h"

#include "actions/game_data_center.h"
#include "actions/steps.h"
#include "channel/platform_center.h"
#include "core/home_events.h"
#include "core/public_data.h"
#include "core/town_events.h"
#include "frame/top_alert_frame.h"

namespace role {

using namespace actions;

namespace {

// Runs on failure too, so reply.result is tested before any field is read. A refusal ends in
// NAME_REFUSED, which lets the name page send again.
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
  // Reads the name back from the record, so it must come after myName is set above.
  channel.AnySDKgameInformation(std::to_string(info().level), info().myName);
  if (reply.has("abt")) getMe().resetAbt(reply, true);

  core::openPage("mainwin");
  core::send(core::SHOW_HINT_ZHANDOU_BTN);
  frame::TopAlertFrame::getInstance().startTime();
}

void reloginBuluoNameFn(const Reply& reply) {
  if (reply.has("error") || !reply.has("useranme")) return;
  const std::string name = reply.text("useranme");
  spends("money", reply, "money");
  take(reply, "face", info().headUrl);
  // The platform reports hang on what take() says of cretime; the name and its events below go on
  // either way.
  if (take(reply, "cretime", info().cjTime)) {
    channel::PlatformCenter& channel = channel::PlatformCenter::getInstance();
    const core::PublicData& shared = core::PublicData::getInstance();
    if (shared.Loginplatform == "uc") channel.SDKUcSubmitGameUserInfo();
    if (shared.sifuform == "yijie") channel.YijieSetData("createrole");
  }
  core::send(BULUO_NEW_NAME, name);
  info().myName = name;
  core::send(FIRST_NEW_NAME, name);
  core::send(core::FIRST_ENTER_TALK_STEP_8);
  core::send(core::HEADCOUNT_CHANGED);
  core::send(UPDATE_LEFT_UP_FACE_IMAGE);
}

}  // namespace

// The nation goes along as camp; reBuluoName sends the same action without it.
bool modifyName(const std::string& name, int face, int camp) {
  return Command::inOrder({{"type", 3000}, {"name", name}, {"ac", "modifyName"}})
      .with("t", 1)
      .with("face", face)
      .with("camp", camp)
      .always(onNamed)
      .send();
}

void resetInfoName(const std::string& rename) {
  Command("s_rename")
      .with("rename", rename)
      .ifStill([] { return info().myName; })
      .done([](const Reply& reply) {
        take(reply, "rename", info().myName);
        spends("money", reply, "needmoney", If::Always);
        channel::PlatformCenter::getInstance().YijieInGame();
        core::send(core::HEADCOUNT_CHANGED);
      })
      .send();
}

// A face passed together with t = 2 is dropped: the field goes out empty.
void reBuluoName(const std::string& name, int t, int face) {
  Command::inOrder({{"type", 3000}, {"name", name}, {"ac", "modifyName"}})
      .with("t", t)
      .with("face", t == 2 ? "" : std::to_string(face))
      .answered(reloginBuluoNameFn)
      .send();
}

void set_setch(double ctype, double cid) {
  Command("setch").with("ctype", ctype).with("cid", cid).send();
}

}  // namespace role
