// The dialogs in which the player types something: a guild's name, its notice, a mail to all.

#include "core/formatting.h"
#include "features/guild/commands.h"
#include "frame/window_table.h"
#include "ui/blocks/backdrop.h"
#include "ui/blocks/prompt_field.h"
#include "ui/blocks/titled_dialog.h"

namespace guild {
namespace {

// Passes the typed name to bangpai_jiaru, the same command that the join button of a row in the
// guild list sends. With an empty field the filled() need isn't met and the dialog stays open.
// Otherwise it hides as soon as the command has gone, without waiting for an answer.
class QvbangpaisousuoAlert final : public ui::FormDialog {
 public:
  QvbangpaisousuoAlert() : FormDialog("Atitle_sousuojuntuan") { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    setTexts({{"btn_queding", "text_ok"}, {"btn_quxiao", "text_cancel"}});
    onTap("btn_queding", [this] { join(); });
    onTap("btn_quxiao", [this] { hide(); });
  }

  void join() {
    if (!ui::met({name_.filled()})) return;
    bangpai_jiaru(name_.text());
    hide();
  }

  ui::PromptField name_{
      *this,
      "input_text",
      {.promptKey = "qv_ac_871", .maxnum = 20, .type = "juntuanmingzi", .beginsEmpty = true}};
};

class QvbangpaichuangjianAlert final : public ui::FormDialog {
 public:
  QvbangpaichuangjianAlert() : FormDialog("Atitle_chjianjuntuan") { loadUIXml(); }

 private:
  // Used here just to test the player's gold. bangpai_create is given the name alone, so changing
  // this number doesn't change what is asked of the server.
  static constexpr int PRICE = 500;

  void onInitUIComplete() override {
    setTexts({{"textarea_40", "bp_chuangjianhuafei"},
              {"btn_queding", "text_ok"},
              {"btn_quxiao", "text_cancel"}});
    onTap("btn_queding", [this] { found(); });
    onTap("btn_quxiao", [this] { hide(); });
  }

  void found() {
    const std::uint32_t width = core::getTextCount(name_.text());
    // All three needs must hold before anything is sent. The width is what getTextCount makes of
    // the name, and both ends are allowed: 4 and 8 pass, 3 and 9 don't and lead to qv_ac_330.
    if (!ui::met(
            {name_.filled(), ui::need(width >= 4 && width <= 8, "qv_ac_330"), ui::gold(PRICE)}))
      return;
    bangpai_create(name_.text());
    hide();
  }

  ui::Backdrop scene_{*this, "scene", "guild_founding", "jpg"};
  ui::PromptField name_{
      *this,
      "text_mingcheng",
      {.promptKey = "qv_ac_871", .maxnum = 8, .type = "juntuanchuangjian", .beginsEmpty = true}};
};

class QvbpgonggaoAlert final : public ui::FormDialog {
 public:
  QvbpgonggaoAlert() : FormDialog("Atitle_juntuangonggao") { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    onTap("send_btn", [this] { save(); });
  }

  void save() {
    if (!ui::met({notice_.filled()})) return;
    bangpai_bjgg(notice_.text());
    hide();
  }

  ui::PromptField notice_{
      *this, "input_text", {.promptKey = "qv_ac_899", .maxnum = 30, .type = "juntuangonggao"}};
};

class QvbpyoujianAler final : public ui::FormDialog {
 public:
  QvbpyoujianAler() : FormDialog("Atitle_juntuanyoujian") { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    setTexts({{"text_cost", "bp_liuyanhuafei"},
              {"text_length", "bp_neirongzishu"},
              {"send_btn", "bp_yijianfasong"}});
    onTap("send_btn", [this] { post(); });
  }

  void post() {
    if (!ui::met({letter_.filled()})) return;
    bangpai_fsyj(letter_.text());
    hide();
  }

  ui::PromptField letter_{
      *this, "input_text", {.promptKey = "qv_ac_900", .maxnum = 50, .type = "juntuanyoujian"}};
};

using namespace frame::steps;
// Other windows open these by name, so a name must match its caller letter for letter: the guild
// list opens the two that end in win, the hall bpgonggaoAlert, the members' window bpyoujianAler.
// A reused window is added once, while a recreated one is a new object and needs add on each
// opening. Search and founding are registered both ways, under different names.
const frame::Windows entryDialogRows{[](frame::WindowTable& table) {
  table.reuse<QvbangpaisousuoAlert>("qvbangpaisousuowin").once(add).then(name, show);
  table.recreate<QvbangpaisousuoAlert>("bangpaisousuo").then(add, name, show);
  table.reuse<QvbangpaichuangjianAlert>("qvbangpaichuangjianwin").once(add).then(name, show);
  table.recreate<QvbangpaichuangjianAlert>("bangpaichuanjianAlert").then(add, name, show);
  table.recreate<QvbpgonggaoAlert>("bpgonggaoAlert").then(add, name, show);
  table.recreate<QvbpyoujianAler>("bpyoujianAler").then(add, name, show);
}};

}  // namespace
}  // namespace guild
