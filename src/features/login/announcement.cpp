/*
 * Shows the announcement and decides whether the login may go on. A stored text is shown at once;
 * otherwise the window shows a waiting text and asks the server. The reply is written to the
 * shared records before anything is decided, and the confirmation reads the update status, version
 * and links back from there. It then either opens a download page and stays, or hides the window,
 * first telling the login to continue if it was opened for that.
 */
#include "features/login/announcement.h"

#include "actions/commands.h"
#include "core/entry_events.h"
#include "core/game.h"
#include "core/language.h"
#include "core/public_data.h"
#include "core/snsdata.h"
#include "features/login/loginframe.h"
#include "frame/window_table.h"

namespace login {
namespace {

constexpr const char* GREETING = "<font color='#fd0012'  size='37' >祝各位游戏愉快！</font>";

// "application|version|server,..."; the last entry for this application decides.
void applyReviewList(const std::string& list) {
  const core::Game& game = core::Game::getInstance();
  core::PublicData& shared = core::PublicData::getInstance();
  for (const std::string_view entry : core::split(list, ',')) {
    auto fields = core::split(entry, '|');
    // Pads a short entry with empty fields, so that all three can be read. For "app|1.2|7", an
    // application "app" of version 1.2 gets server 7 and the greeting; with another version it
    // gets 0 and keeps its announcement. If no entry names the application, both values stay as
    // they were.
    fields.resize(3);
    if (fields[0] != game.applicationId) continue;
    const bool reviewed = fields[1] == game.descriptorVersion;
    shared.shenhe_show_serverid = reviewed ? core::toInteger(fields[2]) : 0;
    if (reviewed) shared.noticeinfo = GREETING;
  }
}

}  // namespace

QVGonggaoWindow::QVGonggaoWindow() : GameNewWindow(currentAtlas()) {
  coverCloses = false;
  loadUIXml();
}

void QVGonggaoWindow::onInitUIComplete() {
  onTap("ok_btn", [this] { confirm(); });
  addListener(actions::UI_GONGGAO_MSG, [this](const std::string& text) {
    if (const auto reply = objectOf(text)) onReply(*reply);
  });
  addListener(core::OPEN_WINDOW, [this] { hide(); });
  addListener(core::GAME_OTHER_START, [this] { hide(); });
}

void QVGonggaoWindow::setDataEx() {
  const std::string& known = core::PublicData::getInstance().noticeinfo;
  notice_.show(
      {serverText(known.empty() ? core::Language::getstr("login_notice_awaited") : known)});
  if (known.empty()) actions::getGonggaoMsg();
}

void QVGonggaoWindow::onReply(const core::Fields& reply) {
  core::PublicData& shared = core::PublicData::getInstance();
  shared.noticeinfo = reply.text("content");
  // Must follow the storing of the content, because it may replace that text with the greeting.
  applyReviewList(reply.text("examine_zhiyu_new"));
  // The links of an earlier reply are dropped even if this one brings no list.
  shared.downloads.clear();
  if (const platform::Json& links = reply.json("gamels"); links.is_array())
    for (const platform::Json& link : links) shared.downloads.push_back(core::toText(link));
  core::snsdata& keys = core::snsdata::getInstance();
  keys.IS_UPDATE = reply.text("status");
  keys.IOS_UPDATE_PATH = reply.text("ios_url");
  keys.UPDATE_PATH = reply.text("android_url");
  keys.VERSION = reply.text("version");
  // With nothing to read, this acts as if the player had tapped OK. It comes last because confirm
  // needs the keys stored above.
  shared.noticeinfo.empty() ? confirm() : notice_.show({serverText(shared.noticeinfo)});
}

// If the server demands an update and names a download page, that opens and the login stops here.
void QVGonggaoWindow::confirm() {
  const core::snsdata& keys = core::snsdata::getInstance();
  // The versions are compared as text, so any difference counts, even a newer client. Without a
  // matching link the login goes on as usual. With one, the window stays open and the login isn't
  // told to continue, so another tap opens the page again.
  if (keys.IS_UPDATE == "2" && keys.VERSION != core::Game::getInstance().clientVersion())
    if (const std::string link = downloadLink(); !link.empty()) {
      ui<ui::BrelNewText>("title")->setText(core::Language::getstr("login_must_update"));
      notice_.show({serverText(core::PublicData::getInstance().noticeinfo)});
      return gotoUrl(link);
    }
  if (mode_ == "login") core::send(LOGING_GONGGAO_HIDE);
  hide();
}

// An entry is "link|key", and the last one with the right key wins. Two platforms use the
// application's id as the key, and have a link only for the system indexes 2 and 3. Others join
// platform and channel: "ab" and "12" find "page|ab12" and return "page". No match gives an empty
// string.
std::string QVGonggaoWindow::downloadLink() const {
  const core::Game& game = core::Game::getInstance();
  const core::PublicData& shared = core::PublicData::getInstance();
  const bool byApplication = shared.Loginplatform == "dovi" || shared.Loginplatform == "za3";
  if (byApplication && game.osIndex != 2 && game.osIndex != 3) return "";
  const std::string key = byApplication
                              ? game.applicationId
                              : shared.Loginplatform + shared.Loginplatform_zhiyu_ChannelId;
  std::string link;
  for (const std::string& entry : shared.downloads)
    if (const auto fields = core::split(entry, '|'); fields.size() > 1 && fields[1] == key)
      link = fields[0];
  return link;
}

void gotoUrl(const std::string& link) {
  if (link.empty()) return;
  core::send(core::OPEN_IN_BROWSER, link);
  // Confirm comes here only with status "2", so it leaves the application running; the exit
  // applies to other callers, and follows the request to open the page.
  if (core::snsdata::getInstance().IS_UPDATE == "1") core::send(core::EXIT_APPLICATION);
}

namespace {

using namespace frame::steps;
const frame::Windows announcementRows{[](frame::WindowTable& table) {
  table.reuse<QVGonggaoWindow>("qvgonggaowin").once(add).then(name, setDataEx);
}};

}  // namespace
}  // namespace login
