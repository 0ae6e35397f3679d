/*
 * Runs the change of nation in two windows. The first keeps the marked nation in camp_, checks the
 * conditions when the player goes on and opens the second with that number. The second names the
 * nation and sends the command only once it is confirmed. Nothing in the player's record changes
 * here; that waits for the server's reply.
 */
#include "actions/steps.h"
#include "core/language.h"
#include "features/nation/commands.h"
#include "features/nation/stronghold/rules.h"
#include "frame/window_table.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/titled_dialog.h"

namespace nation {
namespace {

using actions::info;
using core::Language;

// The item of which one is needed before the second window opens. It is only checked here; the
// command's reply takes away what was used.
constexpr std::int32_t NATIONALITY_TOKEN = 21137;

struct NationButtons {
  std::int32_t nation;
  const char *plain, *highlighted;
};
// The numbers are those compared with the player's own nation and sent as the camp, so each must
// stay with its pair of buttons.
constexpr NationButtons NATION_BUTTONS[] = {
    {1, "btn_wei", "btn_wei1"}, {2, "btn_shu", "btn_shu1"}, {3, "btn_wu", "btn_wu1"}};

std::string threeLines(const char* first, const char* second, const char* third) {
  return Language::getstr(first) + "\n" + Language::getstr(second) + "\n" + Language::getstr(third);
}

// Lets the player pick another nation.
class QVZhuanhuanguojiWin final : public ui::TitledDialog {
 public:
  QVZhuanhuanguojiWin() : TitledDialog("Atitle_zhuanhuanguoji") { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    write("jieshao_text", threeLines("qv_ac_697", "qv_ac_698", "qv_ac_699"));
    write("zhuyi_text", threeLines("qv_ac_700", "qv_ac_701", "qv_ac_702"));
    for (const NationButtons& buttons : NATION_BUTTONS) {
      // The lambda may hold a reference to the table's row, because the table is static and
      // outlives the window.
      onTap(buttons.plain, [this, &buttons] { choose(buttons.nation); });
      // The highlighted picture only marks the choice and must not take taps.
      ui(buttons.highlighted)->setTouchable(false);
    }
    onTap("btn_zhuanhuan", [this] { convert(); });
    const std::int32_t own = info().zhenying;
    // Nations 1 and 2 are marked as they are, and whatever else the record holds falls to 3, so
    // camp_ is always one of the three from here on.
    choose(own == 1 || own == 2 ? own : 3);
  }

  void choose(std::int32_t nation) {
    camp_ = nation;
    for (const NationButtons& buttons : NATION_BUTTONS) {
      ui(buttons.plain)->setVisible(buttons.nation != nation);
      ui(buttons.highlighted)->setVisible(buttons.nation == nation);
    }
  }

  void convert() const {
    // The player must be in no guild, hold the token and have marked a nation other than his own.
    // As the window starts on his own nation, going on without a choice is normally refused by the
    // last of these.
    if (ui::met({ui::need(info().clanid <= 0, "qv_ac_694"),
                 ui::items(NATIONALITY_TOKEN, 1, "qv_ac_695"),
                 ui::need(camp_ != info().zhenying, "qv_ac_696")}))
      core::openWindow("qvzhuanhuanguojialartwin", camp_);
  }

  std::int32_t camp_ = 0;
};

// Asks once more before the change.
class QVZhuanhuanguojiAlartWin final : public ui::TitledDialog {
 public:
  QVZhuanhuanguojiAlartWin() : TitledDialog("Atitle_zhuanhuanguoji") { loadUIXml(); }

  void setData(std::int32_t camp) {
    write("info_text", Language::getstr("qv_ac_693", {{"name", stronghold::nationName(camp)}}));
    // The number is captured by value, so the command carries the nation named in the text above.
    onTap("queding_btn", [this, camp] {
      zhuanhuan_guoji(camp);
      hide();
    });
  }

 private:
  void onInitUIComplete() override {
    onTap("quxiao_btn", [this] { hide(); });
  }
};

using namespace frame::steps;
const frame::Windows nationalityRows{[](frame::WindowTable& table) {
  table.reuse<QVZhuanhuanguojiWin>("qvzhuanhuanguojiwin").once(add).then(name);
  table.reuse<QVZhuanhuanguojiAlartWin>("qvzhuanhuanguojialartwin").once(add).then(setData, name);
}};

}  // namespace
}  // namespace nation
