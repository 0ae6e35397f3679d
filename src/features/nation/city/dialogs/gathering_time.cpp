// How long a city's next gathering is to take.

#include "features/nation/city/commands.h"
#include "features/nation/city/rules.h"
#include "frame/window_table.h"
#include "ui/blocks/tick_box.h"
#include "ui/blocks/titled_dialog.h"

namespace nation {
namespace {

class QVTySetingWindow final : public ui::TitledDialog {
 public:
  QVTySetingWindow() : TitledDialog("Atitle_biangengset") { loadUIXml(); }

  // Unticks first, because the dialog is reused and may still show the last city's choice. The
  // price per step depends on the city: Taoyuan shows 20000, 40000 and 60000, any other city
  // 30000, 60000 and 90000.
  void setData(GatheringTime time) {
    opened_ = time;
    choice_.chosen(std::nullopt);
    // Boxes count from 0 and types from 1, so type 3 ticks the box at index 2. A type outside 1 to
    // 3, such as the default 0, leaves them all unticked.
    if (time.timetypa >= 1 && time.timetypa <= 3) choice_.chosen(time.timetypa - 1);
    const int price = time.cityid == TAOYUAN_CITY ? 20000 : 30000;
    write("textarea_13", std::to_string(price));
    write("textarea_14", std::to_string(2 * price));
    write("textarea_15", std::to_string(3 * price));
  }

 private:
  void onInitUIComplete() override {
    setTexts({{"text_stic_mjt", "qv_jimjsj"},
              {"text_choise1", "qv_timexz4"},
              {"text_choise2", "qv_timexz8"},
              {"text_choise3", "qv_timexz12"},
              {"text_need1", "qv_xiaohao"},
              {"text_need2", "qv_xiaohao"},
              {"text_need3", "qv_xiaohao"},
              {"button_canle", "qv_quxiao"},
              {"button_queren", "qv_baocun"}});
    onTap("button_canle", [this] { hide(); });
    onTap("button_queren", [this] { save(); });
  }

  // Sends a change only if a box is ticked and its type differs from the one the dialog opened
  // with, so saving an untouched choice costs no request. The dialog closes in each case.
  void save() {
    if (const auto chosen = choice_.chosen()) {
      const auto type = static_cast<std::int32_t>(*chosen) + 1;
      if (type != opened_.timetypa) ui_s_ty_mj_chtime_net(opened_.cityid, type);
    }
    hide();
  }

  GatheringTime opened_;
  ui::TickChoice choice_{*this, {"btn_set1", "btn_set2", "btn_set3"}};
};

using namespace frame::steps;
const frame::Windows gatheringTimeRows{[](frame::WindowTable& table) {
  table.reuse<QVTySetingWindow>("qvtysetingwin").once(add).then(setData, name);
}};

}  // namespace
}  // namespace nation
