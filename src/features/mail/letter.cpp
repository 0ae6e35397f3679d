/*
 * Registers the window "gerenliuyan", a dialog that sends a letter to another role for silver.
 * `setData` has to give it the receiver before `post` can send; `post` checks the words and then
 * the silver, and passes both role and text to `friend_playermsg`.
 */
#include "features/friends/commands.h"
#include "features/mail/commands.h"
#include "frame/window_table.h"
#include "ui/blocks/prompt_field.h"
#include "ui/blocks/titled_dialog.h"

namespace mail {
namespace {

// Writes a letter to another player.
class QvgerenliuyanAlert final : public ui::TitledDialog {
 public:
  QvgerenliuyanAlert() : TitledDialog("Atitle_lgereniuyan") { loadUIXml(); }

  void setData(const LetterRequest& request) { t_id_ = request.t_id; }

 private:
  static constexpr double POSTAGE = 30'000;

  void onInitUIComplete() override {
    onTap("btn_baochun", [this] { post(); });
  }

  void post() {
    // Without words the dialog stays open, so the player can go on writing. With too little silver
    // nothing is sent, but the dialog closes.
    if (!ui::met({words_.filled()})) return;
    if (ui::met({ui::silver(POSTAGE)})) friends::friend_playermsg(t_id_, words_.text());
    hide();
  }

  std::int32_t t_id_ = 0;
  ui::PromptField words_{
      *this, "text_liuyan", {.promptKey = "qv_ac_727", .maxnum = 50, .type = "juntuangonggao"}};
};

using namespace frame::steps;
const frame::Windows letterRows{[](frame::WindowTable& table) {
  table.recreate<QvgerenliuyanAlert>("gerenliuyan").then(add, setData, name, show);
}};

}  // namespace
}  // namespace mail
