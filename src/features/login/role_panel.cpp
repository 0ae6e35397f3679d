/*
 * Shows the roles of the last login as a list of rows and enters the game with the selected one. A
 * tap on a row sends its index through `picked` to `showlist`, which rebuilds the list with that
 * role marked; `start_btn` passes the kept index to `enterWith`. The roles are read from
 * `UserData`, so its `init` has to run before this panel opens.
 */
#include "core/language.h"
#include "core/public_data.h"
#include "features/login/loginframe.h"
#include "features/login/roles.h"
#include "ui/blocks/row_list.h"
#include "ui/item_window.h"

namespace login {
namespace {

struct Choice {
  core::Fields role;
  bool selected;
};

class ServerCharItemEx final : public ui::GameItemWindow {
 public:
  ServerCharItemEx() : GameItemWindow(core::PublicData::getInstance().game_load_ui) {
    loadUIXml();
    // The index is read at the tap, so a row that was given another role sends the new one.
    onTap("rootWin", [this] { picked(charindex_); });
  }
  platform::Signal<std::size_t> picked;

  void setData(const Choice& choice, std::size_t index) {
    charindex_ = index;
    setName("role_" + std::to_string(index));
    const std::string username = choice.role.text("username");
    ui<ui::BrelNewText>("title_txt")
        ->setText(username.empty() ? core::Language::getstr("login_unnamed") : username);
    ui<ui::BrelNewText>("lv_text")->setText("等级:" + choice.role.text("level"));
    ui("sel_img")->setVisible(choice.selected);
  }

 private:
  std::size_t charindex_ = 0;
};

// The choice among several roles. It stays in sight while the game is entered.
class ServerWindowCharEx final : public Panel {
 public:
  ServerWindowCharEx() { loadUIXml(); }

  void open(const std::any&) override {
    showlist(0);
    list_.scrollTo(0);
    show();
  }

 private:
  void onInitUIComplete() override {
    list_.onRows(&ServerCharItemEx::picked, [this](std::size_t index) { showlist(index); });
    onTap("start_btn", [this] { enterWith(selected_); });
  }

  void showlist(std::size_t selected) {
    selected_ = selected;
    std::vector<Choice> choices;
    // The size is read before the push, so it is the index of the role being added: with
    // `selected` 1, the second role finds size 1 and is marked.
    for (const core::Fields& role : UserData::instance().userlist())
      choices.push_back({role, choices.size() == selected});
    list_.show(std::move(choices));
  }

  ui::RowList<ServerCharItemEx, Choice> list_{*this, "list", "", {.gap = 4}};
  std::size_t selected_ = 0;
};

const Panels roleRow{"char", Panels::of<ServerWindowCharEx>};

}  // namespace
}  // namespace login
