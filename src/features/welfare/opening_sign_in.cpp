/*
 * Shows the sign-in for a server's first seven days, with the activity's period and text above one
 * row per day. The window asks for the current state and stays hidden until the reply, whose
 * figures are in the player's info before the event comes. The rows read them from there, so after
 * a sign-in the window only has to refresh them.
 */
#include "actions/steps.h"
#include "core/language.h"
#include "features/activities/shared/activity_dialog.h"
#include "features/welfare/commands.h"
#include "frame/window_table.h"
#include "ui/blocks/hidden_until.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/row_list.h"
#include "ui/item_window.h"

namespace welfare {
namespace {

using actions::info;
using core::Language;

constexpr std::int32_t OPENING_SIGN_IN = 1002;  // its id in the opening-server list

class QVHdQiandaoItem final : public ui::GameItemWindow {
 public:
  QVHdQiandaoItem() { loadUIXml(); }

  void setData(int day) {
    // With a count of 3, days 1 to 3 are signed and days 4 to 7 keep their button.
    const bool isSigned = day <= info().osaSignCount;
    write("title_text", Language::getstr("kaifu_qiandao_tianshu", {{"num", day}}));
    write("qiandao_btn", Language::getstr(isSigned ? "kaifu_yiqiandao" : "qv_ac_212"));
    ui<ui::BrelNewButton>("qiandao_btn")->enabledEx(!isSigned);
  }

 private:
  // Whichever row is pressed, the server signs the next day.
  void onInitUIComplete() override {
    setTexts({{"reward_text", "kaifu_qiandao_jinbi"}});
    onTap("qiandao_btn", [] {
      // Unsigned rows stay pressable after today's sign-in, so osaSign is checked at the press and
      // stops a second command.
      if (ui::met({ui::need(info().osaSign != 1, "kaifu_yiqiandao1")})) qiandao_kaifu();
    });
  }
};

// The sign-in of a server's first seven days.
class QVHdQiandaoWin final : public activities::ActivityDialog {
 public:
  QVHdQiandaoWin() : ActivityDialog({"huodongkf_title", 505, 154}) { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    // The ordinary list has another activity under this id, so only this list is asked.
    const auto activity = info().getHdKFData(OPENING_SIGN_IN);
    scene("opening_gate");
    writeCaptions("shijian_label", "neirong_label");
    write("shijian_text", activities::period(activity));
    // The player's list may lack this activity; the text field then stays as it was.
    if (activity)
      ui<ui::BrelNewText>("neirong_text")->setMarkup(core::changeHtmlText(activity->dis));

    addListener(UI_HD_QIANDAO_CUM, [this] { days_.refresh(); });
    ui::hiddenUntil(*this, UI_HD_QIANDAO_OPEN,
                    [this](const net::Reply&) {
                      // Filled only now, because each row reads osaSignCount as it is set.
                      days_.show({1, 2, 3, 4, 5, 6, 7});
                    },
                    {.ask = qiandao_open_net, .givesUp = true});
  }

  ui::RowList<QVHdQiandaoItem, int> days_{*this, "info_bg3", "", {.gap = 2}};
};

using namespace frame::steps;
const frame::Windows openingSignInRows{[](frame::WindowTable& table) {
  table.reuse<QVHdQiandaoWin>("qvhdqiandaowin").once(add).then(name);
}};

}  // namespace
}  // namespace welfare
