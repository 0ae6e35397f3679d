/*
 * Lets the player type a new name and pay for it in gold. The chat window hands the typed text to
 * callbackfunction, which keeps it in entry_ apart from what the field shows, because an empty
 * entry appears there as a prompt. Only entry_ is checked and sent.
 */
#include "core/language.h"
#include "features/role/commands.h"
#include "features/role/name_width.h"
#include "frame/window_table.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/titled_dialog.h"
#include "ui/chat_window.h"

namespace role {
namespace {

constexpr double RENAME_PRICE = 5000;

class QVGaimingWin final : public ui::TitledDialog {
 public:
  QVGaimingWin() : TitledDialog("role_rename_title") { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    ui("input_text")->setTouchable(true);
    onTap("input_text", [this] { text_nameClick(); });
    onTap("Btn_True", [this] { Btn_TrueClick(); });
    // Starts with an empty entry, which puts the prompt in the field.
    callbackfunction("");
  }

  void text_nameClick() {
    write("input_text", entry_);  // shows the entry without the prompt
    ui::QVChatWindow::open(*this,
                           {.title = core::Language::getstr("qv_ac_918"),
                            .maxnum = 30,
                            .type = "juntuangonggao",
                            .initstr = entry_},
                           [this](const std::string& typed) { callbackfunction(typed); });
  }

  void callbackfunction(const std::string& typed) {
    entry_ = typed;
    write("input_text", entry_.empty() ? core::Language::getstr("qv_ac_917") : entry_);
  }

  void Btn_TrueClick() {
    // Too little gold ends the attempt before the width is looked at. Either failure leaves the
    // window open with the entry kept.
    if (!ui::met({ui::gold(RENAME_PRICE)}) || !checkNameWidth(entry_)) return;
    resetInfoName(entry_);
    hide();
  }

  std::string entry_;
};

using namespace frame::steps;
const frame::Windows renameRows{[](frame::WindowTable& table) {
  table.reuse<QVGaimingWin>("qvgaimingwin").once(add).then(name, show);
}};

}  // namespace
}  // namespace role
