// Who may join the guild, and the way out of it.

#include <algorithm>
#include <limits>

#include "actions/steps.h"
#include "features/guild/commands.h"
#include "frame/window_table.h"
#include "ui/blocks/backdrop.h"
#include "ui/blocks/titled_dialog.h"
#include "ui/chat_window.h"

namespace guild {
namespace {

// Shows jiarxz from the guild's record, takes another number through a chat window and sends it
// with bangpai_zhanli. The typed value is kept nowhere but in the text of zhanlinum, from which
// save reads it.
class QvbprubangAler final : public ui::FormDialog {
 public:
  QvbprubangAler() : FormDialog("Atitle_rutuantiaojian") { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    setTexts({{"textarea_76", "bp_tianjian"},
              {"textarea_165", "bp_zhanli"},
              {"textarea_168", "bp_bushangxian"},
              {"btn_queren", "qv_queding"}});
    onTap("zhanlinum", [this] { openEntry(); });
    onTap("btn_queren", [this] { save(); });
    showPower("");
  }

  // Empty text brings back the stored value, both at opening and when the entry hands back
  // nothing.
  void showPower(const std::string& typed) {
    write("zhanlinum",
          typed.empty() ? core::Fields(actions::info().claninfo).text("jiarxz") : typed);
  }

  void openEntry() {
    // Disposes of an entry left from an earlier tap, so that two don't write to the same field.
    if (popup_) popup_->dispose();
    write("zhanlinum", "");
    popup_ = display::Watch<ui::Component>(ui::QVChatWindow::open(
        *this, {.title = "请输入进入军团条件", .maxnum = 10, .type = "juntuanruhui"},
        [this](const std::string& typed) { showPower(typed); }));
  }

  void save() {
    // Ten digits can be more than the server's whole numbers hold.
    constexpr double MOST = std::numeric_limits<std::int32_t>::max();
    const double power = core::toReal(ui<display::Text>("zhanlinum")->text());
    // 9999999999 becomes 2147483647. The limit comes before the cast, which is undefined for a
    // number outside the range. Zero, negatives and NaN give 0.
    bangpai_zhanli(power > 0 ? static_cast<std::int32_t>(std::min(power, MOST)) : 0);
    hide();
  }

  display::Watch<ui::Component> popup_;
};

class QvbptuibangAlert final : public ui::TitledDialog {
 public:
  QvbptuibangAlert() : TitledDialog("Atitle_tuichujuntuan") { loadUIXml(); }

  void setData(const std::string& type) {  // "1" leaves the guild; any other dissolves it
    leaves_ = type == "1";
    setTexts({{"textarea_148", leaves_ ? "pb_tuichu_tishi1" : "pb_tuichu_tishi2"}});
  }

 private:
  void onInitUIComplete() override {
    setTexts({{"btn_queren", "text_ok"}, {"btn_quxiao", "text_cancel"}});
    onTap("btn_queren", [this] { confirm(); });
    onTap("btn_quxiao", [this] { hide(); });
  }

  void confirm() {
    if (leaves_)
      bangpai_tuichu();
    else
      bangpai_jiesan();
    hide();
  }

  // Until setData has run, OK leaves the guild and can't dissolve it.
  bool leaves_ = true;
  ui::Backdrop scene_{*this, "scene", "guild_farewell", "jpg"};
};

using namespace frame::steps;
const frame::Windows membershipRows{[](frame::WindowTable& table) {
  table.recreate<QvbprubangAler>("bprubangAler").then(add, name, show);
  // setData runs before show, so the question on the screen fits what OK will do. The hall passes
  // 2 for a leader and 1 for others.
  table.recreate<QvbptuibangAlert>("bptuibang").then(add, setData, name, show);
}};

}  // namespace
}  // namespace guild
