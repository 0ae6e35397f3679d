/*
 * Shows the login form, sends what was entered to the server and, once that is accepted, moves on
 * to the announcement. The input fields and boxes are created in `onInitUIComplete`, which has to
 * run before `open` uses them. The account and password are kept in the shared `Game` as well as
 * in the fields, and `busy_` blocks both buttons from the first accepted tap until a refusal or
 * the next `open`.
 */
#include "core/game.h"
#include "core/public_data.h"
#include "features/login/account_panel.h"
#include "features/login/loginframe.h"
#include "ui/widgets/older_buttons.h"

namespace login {
namespace {

constexpr const char* UNCHANGED = "******";  // stands for the password that was just registered

// The login with an account of the game's own.
class LoginWindowEx final : public AccountPanel {
 public:
  LoginWindowEx() { loadUIXml(); }

  void open(const std::any& data) override {
    // The pointer form of `any_cast` gives null when `data` is empty or holds another type, so
    // opening without a new account keeps the texts in the fields.
    setAccountText(std::any_cast<Account>(&data));
    busy_ = false;
    show();
  }

 private:
  void onAdded() override { account_->focus(); }

  void onInitUIComplete() override {
    ui("waiting_text")->setVisible(false);
    account_ = &addField("account", {520, 880, 366, 73}, 36);
    password_ = &addField("password", {526, 1040, 366, 73}, 36);
    password_->setMasked(true);
    const Account known = Account::remembered();
    account_->setText(game_.account = known.account);
    password_->setText(game_.pwd = known.password);

    accountcheckbtn_ = &addBox("accountcheckbtn", 328, "loginpassword");
    autocheckbtn_ = &addBox("autocheckbtn", 596, "loginauto");
    onTap(*accountcheckbtn_, [this] { accountcheckbtn_->check(!accountcheckbtn_->checkValue()); });
    onTap(*autocheckbtn_, [this] {
      autocheckbtn_->check(!autocheckbtn_->checkValue());
      // Ticking automatic login ticks the password box as well.
      if (autocheckbtn_->checkValue()) accountcheckbtn_->check(true);
    });
    onTap("login_btn", [this] { onLoginClick(); });
    onTap("reg_btn", [this] {
      if (std::exchange(busy_, true)) return;
      frame_.showwin("reg");
      hide();
    });
  }

  ui::BrelComBox& addBox(std::string name, double x, const std::string& setting) {
    auto& box = ui<ui::BrelPanel>("rootWin")->add<ui::BrelComBox>("AbuttonCheckNO",
                                                                  "AbuttonCheckYES", prefix);
    box.setName(std::move(name));
    box.setWidth(85);
    box.moveTo(x, 1144);
    box.check(remembered(setting) == 1);
    return box;
  }

  void setAccountText(const Account* registered) {
    accountcheckbtn_->check(true);
    if (!registered) return;
    account_->setText(game_.account = registered->account);
    // The field gets six asterisks while the real password goes to `game_.pwd`, where
    // `onLoginClick` finds it.
    password_->setText(UNCHANGED);
    game_.pwd = registered->password;
  }

  void onLoginClick() {
    // The order matters: `busy_` is set last, so a tap with an empty field doesn't lock the panel.
    if (account_->text().empty() || password_->text().empty() || std::exchange(busy_, true)) return;
    game_.account = account_->text();
    // With the asterisks untouched and "abc123" in `game_.pwd`, "abc123" is sent; typing "hello"
    // replaces it.
    if (password_->text() != UNCHANGED || game_.pwd.empty()) game_.pwd = password_->text();
    ui("waiting_text")->setVisible(true);
    ask(core::PublicData::getInstance().checkIP,
        {{"ac", "user"},
         {"md", "checklogin"},
         {"sns", "zz"},
         {"t", "self"},
         {"version", game_.descriptorVersion},
         {"email", game_.account},
         {"pwd", game_.pwd},
         {"packName", "self"}},
        [this](const std::optional<std::string>& text) { onChecked(objectOf(text)); });
  }

  void onChecked(const std::optional<net::Reply>& reply) {
    ui("waiting_text")->setVisible(false);
    if (!reply || reply->ret() != 0) {
      // A refusal frees the buttons for another try. After a success they stay blocked, because
      // the panel is hidden until `open` resets the flag.
      busy_ = false;
      return tell(refusalOf(reply));
    }
    hide();
    frame_.showGonggao();
    remember("loginpassword", accountcheckbtn_->checkValue() ? 1 : 0);
    Account{game_.account, game_.pwd}.remember(accountcheckbtn_->checkValue());
    remember("loginauto", autocheckbtn_->checkValue() ? 1 : 0);
    remember("firstlogin", 1);
  }

  Loginframe& frame_ = Loginframe::getInstance();
  core::Game& game_ = core::Game::getInstance();
  display::EntryField *account_ = nullptr, *password_ = nullptr;
  ui::BrelComBox *accountcheckbtn_ = nullptr, *autocheckbtn_ = nullptr;
  bool busy_ = false;
};

const Panels loginRow{"login", Panels::of<LoginWindowEx>};

}  // namespace
}  // namespace login
