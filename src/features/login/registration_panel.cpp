/*
 * Lets the player create an account and hands it to the login panel. The fields open with readable
 * prompts, and gaining focus clears a field and masks it if it is for a password. A tap on the
 * register button checks the three texts and sends them; success stores the account and opens the
 * login with it. Warnings about length are separate from this and don't hold back a registration.
 */
#include <algorithm>
#include <array>

#include "core/game.h"
#include "core/language.h"
#include "core/public_data.h"
#include "display/toolkit.h"
#include "features/login/account_panel.h"
#include "features/login/loginframe.h"

namespace login {
namespace {

using core::Language;
using namespace std::chrono_literals;

// Words that the server refuses in accounts and passwords. Checking them here is no security
// measure.
constexpr std::string_view FORBIDDEN[] = {
    "'",   " ",        "and",  "exec",    "insert", "select", "delete", "update", "count", "*", "%",
    "mid", "truncate", "char", "declare", ";",      "or",     "-",      "+",      ",",     "&"};

std::string applicationOfThisSystem() {
  const core::Game& game = core::Game::getInstance();
  return game.osIndex == 2   ? game.applicationId
         : game.osIndex == 3 ? core::PublicData::getInstance().SFIOSAPPID
                             : "";
}

class RegWindowEx final : public AccountPanel {
 public:
  RegWindowEx() { loadUIXml(); }

  void open(const std::any&) override {
    for (display::EntryField* field : fields_) {
      // The prompts are written into the fields as ordinary text, so masking has to be off for
      // them to be readable.
      field->setMasked(false);
      field->setText(Language::getstr(field == fields_[0] ? "text_reg_1" : "text_reg_2"));
    }
    show();
  }

 private:
  void onInitUIComplete() override {
    fields_ = {&addInput("account", 748, 20, false), &addInput("password", 958, 16, true),
               &addInput("password2", 1158, 16, true)};
    onTap("reg_btn", [this] { onRegClick(); });
    // Closing leads to the login: the account may exist even if the answer was lost.
    onTap("close_btn", [this] {
      hide();
      Loginframe::getInstance().showwin("login");
    });
  }

  display::EntryField& addInput(std::string name, double y, std::size_t limit, bool secret) {
    display::EntryField& field = addField(std::move(name), {544, y, 335, 66}, 30);
    field.setLimit(limit);
    field.setAllowed("A-Za-z0-9");
    addListener(field.gained, [&field, secret] {
      // Clears the field at each gain of focus, so returning to a field means typing its text
      // again.
      field.setText("");
      field.setMasked(secret);
    });
    // The warning waits a moment, and is left out if the player has moved on to another field.
    addListener(field.lost, [this, &field] {
      after(250ms, [this, &field] {
        // No focus at all means that the player has left the fields. `isShown` covers a panel that
        // was hidden during the delay.
        if (field.isShown() && !display::Toolkit::get().focus) warnOfLength(field.text());
      });
    });
    return field;
  }

  void warnOfLength(const std::string& text) {
    // A weight of 3 is reported as too short and 21 as too long; 4 to 20 bring no message.
    const std::uint32_t weight = core::getTextCount(text);
    if (weight < 4) tell(Language::getstr("text_shurutaiduan"));
    if (weight > 20) tell(Language::getstr("text_reg_4"));
  }

  void onRegClick() {
    // Copies, so the account kept for the answer is the one that was sent, whatever is typed
    // meanwhile.
    const std::array texts{fields_[0]->text(), fields_[1]->text(), fields_[2]->text()};
    if (std::ranges::count(texts, "") > 0) return;
    // Looks for the words anywhere in a text and minds the case: "candy" is refused because it
    // contains "and", while "CANDY" passes.
    for (const std::string& text : texts)
      for (const std::string_view word : FORBIDDEN)
        if (text.find(word) != text.npos) return tell(Language::getstr("text_newname2"));
    ask(core::PublicData::getInstance().regIP,
        {{"ac", "user"},
         {"md", "join"},
         {"sns", applicationOfThisSystem()},
         {"face", "1"},
         {"username", "none"},
         {"email", texts[0]},
         {"pwd", texts[1]},
         {"pwd2", texts[2]},
         {"packName", "self"}},
        [this, account = Account{texts[0], texts[1]}](const std::optional<std::string>& text) {
          // After a double tap, the first answer hides the panel and the second is ignored.
          if (text && visible()) onRegistered(account, *text);
        });
  }

  void onRegistered(const Account& account, const std::string& text) {
    const auto reply = objectOf(text);
    // The bare text "null" counts as success too. `objectOf` gives none for it, so it has to be
    // recognised before a missing reply is treated as a refusal.
    if (text != "null" && !(reply && reply->ret() == 0)) return tell(refusalOf(reply));
    // Stored before the login opens, because a login panel made at that moment fills its fields
    // from the remembered account.
    account.remember(true);
    hide();
    // Passing the account makes the login show asterisks in place of the new password.
    Loginframe::getInstance().showwin("login", account);
  }

  // In the order account, password, repeated password, on which `open` and `onRegClick` rely.
  std::array<display::EntryField*, 3> fields_{};
};

const Panels registrationRow{"reg", Panels::of<RegWindowEx>};

}  // namespace
}  // namespace login
