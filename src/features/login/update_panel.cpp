/*
 * Shows a notice about maintenance or an update, and leads on to the server panel or to the store.
 * `open` asks for the notice, and `refresh` sets the store link, the buttons, the countdown and
 * the text from the reply. Without a readable reply the panel hides and the login goes back to its
 * start. `hide` ends the request and the countdown, so it has to run whenever the panel goes.
 */
#include "core/entry_events.h"
#include "core/game.h"
#include "core/language.h"
#include "core/public_data.h"
#include "features/login/announcement.h"
#include "features/login/loginframe.h"
#include "ui/blocks/countdown.h"

namespace login {
namespace {

// What a state of the server shows, and what it hides; the rest stays as it was.
struct Look {
  std::int32_t status;
  std::vector<const char*> shown, hidden;
};
const Look LOOKS[] = {
    {1,
     {"luntan_btn", "zairu_btn", "time_static_text", "time_text"},
     {"jianyigengxin_btn", "tiaoguo_btn", "gengxin_btn"}},
    {2, {"gengxin_btn", "luntan_btn"}, {"jianyigengxin_btn", "tiaoguo_btn", "zairu_btn"}},
    {3, {"jianyigengxin_btn", "tiaoguo_btn"}, {"gengxin_btn", "luntan_btn", "zairu_btn"}},
};

// Maintenance with its countdown, and updates that are required or suggested.
class UpdateWindowEx final : public Panel {
 public:
  UpdateWindowEx() { loadUIXml(); }

  void open(const std::any&) override {
    getData();
    show();
  }

  void hide() override {
    // A late answer must not refresh a panel that is already hidden.
    removeListener(request_);
    left_.stop();
    // Empties the text, so the old notice does not show while the next one is awaited.
    notice_.show({});
    Panel::hide();
  }

 private:
  void onInitUIComplete() override {
    setTexts({{"time_static_text", "text_weihudaojishi"}});
    // Which of these belong on the panel depends on the status, and that comes only with the
    // reply.
    for (const char* id :
         {"jianyigengxin_btn", "zairu_btn", "gengxin_btn", "time_static_text", "time_text"})
      ui(id)->setVisible(false);

    onTap("luntan_btn",
          [] { core::send(core::OPEN_IN_BROWSER, core::PublicData::getInstance().forumIP); });
    for (const char* id : {"zairu_btn", "tiaoguo_btn"})
      onTap(id, [this] {
        Loginframe::getInstance().showwin("server");
        hide();
      });
    for (const char* id : {"gengxin_btn", "jianyigengxin_btn"})
      onTap(id, [this] { gotoUrl(store_); });
  }

  void getData() {
    removeListener(request_);
    request_ = ask(core::PublicData::getInstance().upateIP, {}, [this](const auto& text) {
      if (const auto reply = objectOf(text)) return refresh(*reply);
      hide();
      core::send(core::GAME_RESET_START, core::NextLogin::ByPlayer);
    });
  }

  void refresh(const core::Fields& notice) {
    store_ = notice.text(core::Game::getInstance().osIndex == 2 ? "android_url" : "ios_url");
    for (const Look& look : LOOKS) {
      // A status without a row in `LOOKS` changes no button.
      if (look.status != notice.integer("status")) continue;
      for (const char* id : look.shown) ui(id)->setVisible(true);
      for (const char* id : look.hidden) ui(id)->setVisible(false);
    }
    // The length comes from the reply's own two times, so the device's clock plays no part: start
    // 1000 and end 4600 give 3600.
    if (notice.integer("status") == 1) left_.start(notice.real("end") - notice.real("start"));
    notice_.show({serverText(notice.text("content"))});
  }

  ui::Countdown left_{*this, "time_text"};
  ui::RulesText notice_{*this, "info_bg", {.edge = 20, .margin = 10}};
  std::string store_;
  Listener request_ = 0;
};

const Panels updateRow{"update", Panels::of<UpdateWindowEx>};

}  // namespace
}  // namespace login
