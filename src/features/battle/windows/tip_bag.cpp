/*
 * Looks up a text of advice by boss id and shows it under fixed captions, with a general text for
 * a boss that has none.
 */
#include "core/language.h"
#include "features/battle/windows/idle_dialog.h"
#include "frame/window_table.h"

namespace battle {
namespace {

constexpr std::int32_t LAST_WITH_A_TIP = 347;  // its tip serves all later bosses

// Advice on beating a boss.
class QVWarJinNangWin final : public IdleDialog {
 public:
  QVWarJinNangWin() : IdleDialog("Atitle_jinnang") { loadUIXml(); }

  void setData(const std::string& boss) {
    // Boss "350" reads the tip of 347, while "340" keeps its own id.
    const std::string getLangID =
        core::toInteger(boss) > LAST_WITH_A_TIP ? std::to_string(LAST_WITH_A_TIP) : boss;
    const std::string& tip = core::Language::L["qv_BossJinang_" + getLangID];
    // An empty entry counts as no tip and is replaced by the one for 333.
    write("text_info", tip.empty() ? core::Language::getstr("qv_BossJinang_333") : tip);
  }

 private:
  void onInitUIComplete() override {
    setTexts({{"topText", "qv_ac_1017"}, {"btonText", "qv_ac_1018"}});
  }
};

using namespace frame::steps;
const frame::Windows tipBagRows{[](frame::WindowTable& table) {
  table.reuse<QVWarJinNangWin>("qvjinangwin").once(add).then(name, setData, show);
}};

}  // namespace
}  // namespace battle
