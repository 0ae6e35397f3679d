/*
 * Hosts the four rooms and hands the row of an opening request to the room it names. `setData`
 * chooses the tab, and the page makers for forging and seclusion read `preselected_` when they are
 * called.
 */
#include "features/generals/shared/seclusion_tab.h"
#include "features/smithy/commands.h"
#include "features/smithy/tabs.h"
#include "frame/window_table.h"
#include "ui/blocks/backdrop.h"
#include "ui/blocks/tab_pages.h"

namespace smithy {
namespace {

constexpr ui::TabSet::Skin SMITHY_TABS{"AbuttonTab", "AbuttonTabSelected", 30};

// The smithy's roof, with its four rooms as tabs.
class QVRonglianWindow final : public ui::GameNewWindow {
 public:
  QVRonglianWindow() { loadUIXml(); }

  void setData(const SmithyRequest& request) {
    // The row must be in place before `choose`, and is cleared after it, so that a tab opened
    // later by hand starts with null.
    preselected_ = request.sdata;
    tabs_.choose(static_cast<std::size_t>(request.index));
    preselected_ = nullptr;
  }

 private:
  void onInitUIComplete() override {
    coverCloses = false;
    setTexts({{"title", "Atitle_ronglian"}});
  }

  Row preselected_;  // the row for the tab that `setData` opens
  // Declared before `pages_`, whose constructor takes it: members are built in this order.
  ui::TabSet tabs_{
      *this, "tabs", {"qv_ac_1152", "qv_ac_1153", "qv_ac_1154", "qv_ac_1155"}, SMITHY_TABS};
  ui::TabPages pages_{*this,
                      tabs_,
                      "scalingWin",
                      {smeltingTab, [this] { return forgingTab(preselected_); },
                       [this] { return generals::seclusionTab(preselected_); }, lostBookTab}};
  ui::Backdrop roof_{*this, "bg_tilet", "smithy_roof", "jpg"};
};

using namespace frame::steps;
const frame::Windows smithyRows{[](frame::WindowTable& table) {
  table.page<QVRonglianWindow>("qvronglianwin").once(add).then(name, setData, show, add);
}};

}  // namespace
}  // namespace smithy
