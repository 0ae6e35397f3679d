/*
 * Lets the player pick a game server and logs in there. The list comes by request into `servers_`;
 * `choose` copies one entry into `current_` and the `Game`, and `showList` brings the view in line
 * with both. `onStart` leads through an optional check request to the login request, and a reply
 * with roles goes on to `chooseRole`. All requests share `request_`, so a new one replaces the one
 * before. `entering_` blocks another start from the login request until `open` runs again.
 */
#include "channel/login_forms.h"
#include "core/entry_events.h"
#include "core/events.h"
#include "core/game.h"
#include "core/language.h"
#include "core/public_data.h"
#include "features/login/loginframe.h"
#include "features/login/roles.h"
#include "features/login/servers.h"
#include "ui/blocks/row_list.h"
#include "ui/game_area.h"
#include "ui/item_window.h"

namespace login {
namespace {

using core::Language;
using ui::BrelNewText;

constexpr std::size_t PAGE = 10;
constexpr display::Rgb GREY = 0x8699BC, GREEN = 0x00FF0C, YELLOW = 0xFFF000, RED = 0xFF0000;
// Indexed by a server's status, so the order counts: status 3, `BUSY`, and status 6, `FULL`, both
// give red, and status 7, `OPENING_SOON`, gives grey.
constexpr display::Rgb STATE_COLOURS[] = {GREY, GREEN, YELLOW, RED, GREEN, GREEN, RED, GREY};

core::PublicData& shared() {
  return core::PublicData::getInstance();
}

class ServerItemEx final : public ui::GameItemWindow {
 public:
  ServerItemEx() : GameItemWindow(shared().game_load_ui) {
    loadUIXml();
    // Sends a copy, so the receiver's reference stays unchanged even if this row is given another
    // server during the call.
    onTap("rootWin", [this] { picked(ServerData(server_)); });
  }
  platform::Signal<const ServerData&> picked;

  void setData(const ServerData& server) {
    server_ = server;
    setName("server_" + server.id);
    // The status comes from the reply and may lie outside the table. It is checked before it
    // serves as an index, and an unknown one is drawn in grey.
    const bool known = server.status >= 0 && server.status < std::ssize(STATE_COLOURS);
    const std::pair<const char*, std::string> texts[] = {
        {"server_index_text", server.number()},
        {"server_name_text", server.name},
        {"state_text", Language::L["ui_server_state" + std::to_string(server.status)]}};
    for (const auto& [id, text] : texts) {
      BrelNewText& line = *ui<BrelNewText>(id);
      line.setText(text);
      line.inColor(known ? STATE_COLOURS[server.status] : GREY);
      line.setRim(ui::RED_WORDS_RIM);
    }
  }

 private:
  ServerData server_;
};

struct Tab {
  std::size_t page;  // counts from 1
  bool selected;
};

class ServerItemLeftEx final : public ui::GameItemWindow {
 public:
  ServerItemLeftEx() : GameItemWindow(shared().game_load_ui) {
    loadUIXml();
    onTap("rootWin", [this] { picked(page_); });
  }
  platform::Signal<std::size_t> picked;

  void setData(const Tab& tab) {
    page_ = tab.page;
    setName("page_" + std::to_string(page_));
    BrelNewText& text = *ui<BrelNewText>("text");
    // Page 3 reads "S21 - S30". The label follows from the page number alone, so the last page
    // names a full ten even if it holds fewer servers.
    text.setText("S" + std::to_string((page_ - 1) * PAGE + 1) + " - S" +
                 std::to_string(page_ * PAGE));
    text.inColor(tab.selected ? YELLOW : display::WHITE);
    ui("sel_img")->setVisible(tab.selected);
  }

 private:
  std::size_t page_ = 1;
};

// The server that the player will enter, the list of all others, and the login there.
class ServerWindowEx final : public Panel {
 public:
  ServerWindowEx() { loadUIXml(); }

  void open(const std::any&) override {
    getServerData();
    entering_ = false;
    showList(false);
    show();
  }

 private:
  void onInitUIComplete() override {
    setTexts({{"zuijin_static_text", "ui_server_zuijindenglu"},
              {"server_static_text", "ui_server_liebiao"},
              {"dianji_static_text", "ui_server_huanfu"}});
    // On low screens the list lies over it.
    auto& version = staticBg().add(
        std::make_unique<BrelNewText>(600, 50, 0xB8A078, ui::NO_OUTLINE, 32,
                                      Language::getstr("qv_ac_870") + game_.clientVersion()),
        staticBg().indexOf(*ui("rootWin")));
    version.setAlign(display::HAlign::Left);
    version.moveTo(24, ui::gameArea().height - 60);

    const auto pick = [this](const ServerData& server) {
      // A tap on a closed server changes nothing and leaves the list open.
      if (server.closed()) return;
      choose(server);
      showList(false);
    };
    rows_.onRows(&ServerItemEx::picked, pick);
    recent_.onRows(&ServerItemEx::picked, pick);
    tabs_.onRows(&ServerItemLeftEx::picked, [this](std::size_t page) { showPage(page); });
    onTap("server_bg", [this] { openList(); });
    for (const char* id : {"cover", "close_btn"}) onTap(id, [this] { showList(false); });
    onTap("start_btn", [this] { onStart(); });
  }

  // The list

  void getServerData() {
    request(shared().serverIP, {}, [this](const std::optional<std::string>& text) {
      const auto reply = objectOf(text);
      if (!reply || !reply->json("serverlist").is_array()) return startAgain();
      servers_ = readServers(*reply);
      // On a second try, the server that the player has chosen stays selected.
      const ServerData* server = chooseServer(
          *servers_, current_ ? core::toInteger(current_->id) : remembered("lastserverid"));
      // The pointer leads into `servers_`, and `choose` copies the entry, so `current_` stays
      // valid when a later reply replaces the list. Null means that neither the wanted id nor a
      // recommended server was found; the player then has to choose.
      server ? choose(*server) : current_.reset();
      showList(false);
    });
  }

  void choose(const ServerData& server) {
    current_ = server;
    game_.serverid = server.id;
    game_.serverName = server.name;
  }

  void showList(bool open) {
    for (const char* id : {"list_frame", "bg1", "bg2", "bg3", "close_btn"})
      ui(id)->setVisible(open);
    // Hidden until a list has come, because a tap on it runs `openList`, whose `pages()` reads
    // `servers_` without a check.
    ui("server_bg")->setVisible(!open && servers_);
    ui("start_btn")->setVisible(!open);
    ui<BrelNewText>("server_index_text")->setText(current_ ? current_->number() : "");
    ui<BrelNewText>("server_name_text")->setText(current_ ? current_->name : "-");
    // The first case that applies wins, and the order is needed: the later tests read `servers_`
    // and `current_`, which the earlier ones have shown to be there.
    const char* hint = open                 ? nullptr
                       : !servers_          ? "login_servers_awaited"
                       : servers_->empty()  ? "login_no_servers"
                       : !current_          ? "login_choose_server"
                       : current_->closed() ? "login_server_closed"
                                            : nullptr;
    ui<BrelNewText>("hint_text")->setText(hint ? Language::getstr(hint) : "");
  }

  // Rounds up: 23 servers give (23 + 9) / 10 = 3 pages, and an empty list gives 0. Needs
  // `servers_` to be set.
  std::size_t pages() const { return (servers_->size() + PAGE - 1) / PAGE; }

  void openList() {
    showList(true);
    recent_.show(current_ ? std::vector{*current_} : std::vector<ServerData>{});
    // Starts with the highest page. `showPage` puts that one at the top of the tabs, so they are
    // scrolled to their start.
    showPage(pages());
    tabs_.scrollTo(0);
  }

  void showPage(std::size_t selected) {
    std::vector<Tab> tabs;
    for (std::size_t page = pages(); page > 0; --page) tabs.push_back({page, page == selected});
    tabs_.show(std::move(tabs));
    std::vector<ServerData> rows;
    // The page follows from the position in the whole list, before servers that open soon are left
    // out: position 10 is on page 2, as 10 / 10 + 1. A page can therefore show fewer than ten
    // rows, but no server moves to another page.
    for (std::size_t at = 0; at < servers_->size(); ++at)
      if (at / PAGE + 1 == selected && (*servers_)[at].status != ServerData::OPENING_SOON)
        rows.push_back((*servers_)[at]);
    rows_.show(std::move(rows));
    rows_.scrollTo(0);
  }

  // The login on the chosen server

  void onStart() {
    // With an empty list the start button asks for the servers again instead of logging in.
    if (servers_ && servers_->empty()) return getServerData();
    if (!current_ || current_->closed() || entering_) return;
    // Tested before `hide()`, so the player still has this panel after the message and can pick
    // another server.
    if (current_->status == ServerData::FULL)
      return frame_.alert({Language::getstr("ui_server_yiman")});
    hide();
    frame_.showWaiting();
    // A check form comes first: its login starts only from the answer to the check. Without one,
    // the channel's own login form is used if there is any, or else the account and password kept
    // in the `Game`.
    if (const auto form = channel::checkForm()) return checkLogin(*form);
    channel::loginForm() ? onStartBtn1() : onStartBtn_me();
  }

  void checkLogin(const net::Form& form) {
    frame_.showLoadingFrame();
    request(shared().checkIP, form, [this](const std::optional<std::string>& text) {
      frame_.hideLoadingFrame();
      const auto reply = objectOf(text);
      // Text that holds no object leads back to the server list; no text at all leads back to the
      // start.
      if (!reply) return text ? tryAgain() : startAgain();
      if (reply->ret() != 0) return core::send(core::SHOW_RECONNECT, refusalOf(reply));
      shared().AnySDKUseInfo = reply->text("uid");
      onStartBtn1();
    });
  }

  void onStartBtn1() {
    // Needs a form from the channel, because `value()` throws on none. `onStart` tests for it when
    // it comes here directly.
    logIn(channel::loginForm().value());
    frame_.showLoadingFrame();
  }

  void onStartBtn_me() {
    logIn({{"ac", "user"},
           {"md", "login"},
           {"sns", "kuaiyong"},
           {"ios", std::to_string(game_.osIndex)},
           {"client", "apk"},
           {"email", game_.account},
           {"pwd", game_.pwd},
           {"serverid", game_.serverid},
           {"t", "self"},
           {"packName", "self"}});
    frame_.hideLoadingFrame();
  }

  void logIn(const net::Form& form) {
    entering_ = true;
    request(shared().loginIP, form, [this](const std::optional<std::string>& text) {
      frame_.hideLoadingFrame();
      // The same text is read twice: as an object, to find a refusal with `ret` 1, and then as a
      // list of roles. Anything that is neither, including no text, ends in `tryAgain`.
      if (const auto refusal = objectOf(text); refusal && refusal->ret() == 1)
        return core::send(core::SHOW_RECONNECT, refusalOf(refusal));
      const auto roles = text ? net::parseReply(*text) : std::nullopt;
      roles&& areRoles(*roles) ? chooseRole(*roles) : tryAgain();
    });
  }

  // Asks the login server, and cancels this panel's previous request.
  void request(const std::string& address, const net::Form& form, Answer answer) {
    // `ask` runs first and its listener is stored; the one it replaces is then removed. On the
    // first request that is the initial 0.
    removeListener(std::exchange(request_, ask(address, form, std::move(answer))));
  }

  // After a network error, `tryAgain` returns to the server list and `startAgain` to the start
  // button.
  void tryAgain() {
    // The server panel is shown again only after the message, since `onStart` has hidden it.
    frame_.alert({.msg = Language::getstr("text_neterror"),
                  .afterwards = [] { Loginframe::getInstance().showwin("server"); }});
  }
  void startAgain() {
    frame_.hideLoadingFrame();
    frame_.alert({Language::getstr("text_neterror")});
    core::send(core::GAME_RESET_START, core::NextLogin::ByPlayer);
  }

  static constexpr ui::ListStyle DARK{.gap = 0, .onWood = true, .drawings = false};
  Loginframe& frame_ = Loginframe::getInstance();
  core::Game& game_ = core::Game::getInstance();
  ui::RowList<ServerItemEx, ServerData> recent_{*this, "recent", "", DARK};
  ui::RowList<ServerItemEx, ServerData> rows_{*this, "rows", "login_no_rows", DARK};
  ui::RowList<ServerItemLeftEx, Tab> tabs_{*this, "bg2", "", {.gap = 6}};
  std::optional<std::vector<ServerData>> servers_;  // none until the list has come
  std::optional<ServerData> current_;
  Listener request_ = 0;
  bool entering_ = false;
};

const Panels serverRow{"server", Panels::of<ServerWindowEx>};

}  // namespace
}  // namespace login
