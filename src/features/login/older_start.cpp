/*
 * Offers alternative ways into the game: a check for maintenance and updates, an automatic login
 * with the remembered account, and a login with the data a channel has handed over. The answers
 * lead to a panel of the login frame or to an alert, and after some failures a small button
 * replaces the start button. The steps share the frame's `entered` flag, which holds off a second
 * attempt until `Loginframe::start` or a failure clears it. Update details pass through `snsdata`,
 * so they have to be stored before `checkStatus` or `updateGame` reads them.
 */
#include "features/login/older_start.h"

#include "core/events.h"
#include "core/game.h"
#include "core/language.h"
#include "core/public_data.h"
#include "core/snsdata.h"
#include "features/login/account_panel.h"
#include "features/login/announcement.h"
#include "features/login/roles.h"
#include "net/http_request.h"

namespace login {
namespace {

using namespace std::chrono_literals;

// Stores the server's version, and returns whether it differs from this client's.
bool noteVersion(const std::string& version) {
  core::snsdata& keys = core::snsdata::getInstance();
  const auto parts = core::split(version, '.');
  keys.VERSION = version;
  // The third part is the number: "1.0.57" gives 57, while "1.0" has no third part and gives 0.
  keys.VERSIONNUMBER = parts.size() > 2 ? core::toInteger(parts[2]) : 0;
  // Compares the texts, so a newer client differs just as an older one does, and "1.0" differs
  // from "1.0.0".
  return version != core::Game::getInstance().descriptorVersion;
}

}  // namespace

void OlderStart::getData() {
  post(core::PublicData::getInstance().upateIP, {}, [this](const std::optional<std::string>& text) {
    const auto notice = objectOf(text);
    if (!notice) {
      // Without a usable answer the attempt is over, so the flag is cleared for the next one.
      frame_.entered = false;
      offerSmallStart();
      return frame_.alert({refusalOf(notice)});
    }
    remember("firstlogin", 1);
    // If another login began while the request was under way, its course is left alone and this
    // answer is dropped.
    if (std::exchange(frame_.entered, true)) return;
    const std::int32_t status = notice->integer("status");
    if (status == 0) return frame_.showwin("server");
    // Called before the status is examined, so the version is stored even where the status alone
    // decides.
    const bool outdated = noteVersion(notice->text("version"));
    // Status 1 asks for the update even when the versions match. Status 2 or 3 does so only when
    // they differ, and otherwise opens the servers.
    if (status >= 1 && status <= 3) frame_.showwin(status == 1 || outdated ? "update" : "server");
  });
}

bool OlderStart::checkStatus(const std::string& version, const std::string& size) {
  if (!noteVersion(version)) return false;
  Message question{core::Language::getstr("text_updataversion", {{"count", size}}), updateGame};
  // The cancel handler is what adds a cancel button, so with "1" the player is offered none.
  if (core::snsdata::getInstance().IS_UPDATE != "1") question.cancelhandlerFun = cancelupdateGame;
  frame_.alert(std::move(question));
  return true;
}

void OlderStart::updateGame() {
  const core::snsdata& keys = core::snsdata::getInstance();
  gotoUrl(core::Game::getInstance().osIndex == 2 ? keys.UPDATE_PATH : keys.IOS_UPDATE_PATH);
}

void OlderStart::cancelupdateGame() {
  // Serves both as the answer to a declined update and as the ordinary next step of `autoLogin`.
  Loginframe::getInstance().showwin("server");
  remember("firstlogin", 1);
}

void OlderStart::gotoUrl(const std::string& url) {
  if (core::Game::getInstance().osIndex != 2) login::gotoUrl(url);
}

void OlderStart::onClick_old() {
  // Tests and sets the flag in one step, so a second tap does nothing while the first is being
  // handled.
  if (std::exchange(frame_.entered, true)) return;
  frame_.showLoading();
  hideHint();
  remembered("loginauto") == 1 ? autoLogin() : frame_.showwin("login");
}

void OlderStart::autoLogin() {
  core::Game& game = core::Game::getInstance();
  const Account known = Account::remembered();
  game.account = known.account;
  game.pwd = known.password;
  post(core::PublicData::getInstance().checkIP,
       {{"ac", "user"},
        {"md", "checklogin"},
        {"sns", "zz"},
        {"serverid", game.serverid},
        {"email", game.account},
        {"pwd", game.pwd}},
       [this](const std::optional<std::string>& text) {
         const auto reply = objectOf(text);
         if (!reply || reply->ret() != 0) {
           // `entered` isn't cleared here; tapping the small button calls `Loginframe::start`,
           // which does that.
           offerSmallStart();
           return frame_.alert({refusalOf(reply)});
         }
         if (reply->has("version")) {
           core::snsdata& keys = core::snsdata::getInstance();
           // Stored before `checkStatus`, which reads `IS_UPDATE`, and before the player can
           // confirm, which reads a path. If the alert comes up, the player's choice decides how
           // things go on.
           keys.UPDATE_PATH = reply->text("updatepath");
           keys.IS_UPDATE = reply->text("isupdate");
           keys.IOS_UPDATE_PATH = reply->text("iosupdatepath");
           if (checkStatus(reply->text("version"), reply->text("size"))) return;
         }
         cancelupdateGame();
       });
}

void OlderStart::logingame() {
  const core::Game& game = core::Game::getInstance();
  remember("firstlogin", 1);
  const bool test = game.ceshi == "lijxtnbeb";
  const auto given = [&](std::size_t at) {
    if (test) return at == 1 ? testUser : "1";
    // An entry that the channel left out is sent as empty text instead of being read past the end.
    return at < payarray.size() ? payarray[at] : "";
  };
  // Building the form also stores the user, time and sign in `PublicData`.
  post(core::PublicData::getInstance().loginIP,
       {{"ac", "user"},
        {"md", "login"},
        {"sns", "kemrios"},
        {"ios", std::to_string(game.osIndex)},
        {"client", "apk"},
        {"userid", core::PublicData::getInstance().kemrioUid = given(1)},
        {"serverid", test ? "1" : game.serverid},
        {"time", core::PublicData::getInstance().kemriotime = given(7)},
        {"sign", core::PublicData::getInstance().kemriosign = given(9)}},
       [this](const std::optional<std::string>& text) {
         // Parsed without `objectOf`, which would discard a reply that isn't a JSON object before
         // `areRoles` could judge it.
         const auto roles = text ? net::parseReply(*text) : std::nullopt;
         if (roles && areRoles(*roles)) {
           frame_.showwin("none");
           chooseRole(*roles);
           return;
         }
         if (!objectOf(text)) core::send(core::CLOSE_WINDOW, std::nullopt);
         frame_.alert({refusalOf(objectOf(text))});
       });
}

void OlderStart::showHint() {
  // Keeps a repeated call from leaving two arrows.
  hideHint();
  const display::Rect button = frame_.startButton()->bounds();
  auto& arrow = add<display::Image>(
      ui::picture(core::PublicData::getInstance().game_load_ui, "effect_DownArrow"));
  arrow.moveTo(button.x + (button.width - arrow.width()) / 2, button.y - arrow.height());
  hint_ = display::Watch<DisplayObject>(arrow);
}

void OlderStart::hideHint() {
  // `hint_` is emptied as it is read, so calling this again, or without a hint, does nothing.
  if (const auto hint = std::exchange(hint_, {})) hint->removeFromParent();
}

void OlderStart::pulseStartButton() {
  ui::BrelNewButton& button = *frame_.startButton();
  const display::Rect place = button.bounds();
  // Shrinking to 0.9 frees a tenth of the size, and moving by half of that keeps the centre still:
  // a button 500 wide becomes 450 wide and moves 25 to the right.
  tween(1s)
      .scaleTo(button, 0.9)
      .moveTo(button, place.x + place.width * 0.05, place.y + place.height * 0.05)
      .repeat(0)
      .reverse();
}

void OlderStart::showLoggingIn() {
  replaceStartButton("Adengluzhong_text", 340, 94);
  // The picture acts as a label here, so it must not start another login.
  replacement_->setTouchable(false);
}

void OlderStart::countDots() {
  every(500ms, [this, tick = 0]() mutable {
    // Odd ticks write the short text and even ticks the long one, so the dots change every half
    // second.
    frame_.loadingLabel(++tick % 2 == 0 ? "资源加载中.........." : "资源加载中...");
  });
}

void OlderStart::offerSmallStart() {
  replaceStartButton("Astart_text", 170, 47);
}

void OlderStart::replaceStartButton(const std::string& picture, double width, double height) {
  if (replacement_) replacement_->removeFromParent();
  frame_.showLoading();
  // The start button is hidden but keeps its place. With its width of 523, a picture 170 wide is
  // set in by 176.5 points and stays centred.
  const display::Rect place = frame_.startButton()->bounds();
  auto& button =
      add<ui::BrelNewButton>(picture, "", nullptr, core::PublicData::getInstance().game_load_ui);
  button.resize(width, height);
  button.moveTo(place.x + (place.width - width) / 2, place.y + (place.height - height) / 2);
  onTap(button, [this, &button] {
    button.removeFromParent();
    frame_.start();
  });
  replacement_ = display::Watch<DisplayObject>(button);
}

void OlderStart::post(const std::string& address, const net::Form& form,
                      std::function<void(const std::optional<std::string>&)> answer) {
  keep(net::HTTPRequest::getInstance().fetchPage(address, net::formBody(form), std::move(answer)));
}

}  // namespace login
