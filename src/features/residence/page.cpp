/*
 * Registers the residence page, a window that decides itself when its tab pages start. The window
 * table names and hides it, raises the busy sign and then runs setData, which clears that sign,
 * starts the first hall if it is missing and shows the window.
 */
#include "features/corps/shared/martial_hall.h"
#include "features/gates/shared/cultivation_hall.h"
#include "features/residence/commands.h"
#include "features/residence/front_hall.h"
#include "frame/window_table.h"
#include "ui/blocks/backdrop.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/tab_pages.h"

namespace residence {
namespace {

// The hall shows at once; the reply only brings its marks.
std::unique_ptr<ui::GameNewWindow> openFrontHall() {
  auto hall = frontHall();
  getQianTingData();
  return hall;
}

// The residence: its gatehouse with four tabs, above one of three halls.
class QVZZMainWindow final : public ui::GameNewWindow {
 public:
  QVZZMainWindow() { loadUIXml(); }

  void setData() {
    core::send(core::HIDE_BUSY);
    // Where the first hall is already there, the pages are left as they are and the window only
    // shows again.
    if (!pages_.page(FRONT_HALL)) pages_.start();
    show();
  }

 private:
  static constexpr std::size_t FRONT_HALL = 0, INNER_RESIDENCE = 3;

  void onInitUIComplete() override {
    for (std::size_t tab = 0; tab <= INNER_RESIDENCE; ++tab) tabs_.button(tab).bold(true);
    // Four tabs share three page builders, so index 3 has nothing to open; its need fails, and
    // qv_ac_121 is the text given for that.
    tabs_.allowed = [](std::size_t tab) {
      return ui::met({ui::need(tab != INNER_RESIDENCE, "qv_ac_121")});
    };
  }

  ui::Backdrop banner_{*this, "banner", "qvzzmainbg", "jpg"};
  ui::Backdrop title_{*this, "title", "Atitle_zizhai", "png", "title"};
  ui::TabSet tabs_{*this, "tabs", {"qv_zz_qt", "qv_zz_ywt", "qv_zz_xst", "qv_zz_nz"}};
  ui::TabPages pages_{*this,
                      tabs_,
                      "scalingWin",
                      {openFrontHall, corps::martialHall, gates::cultivationHall},
                      ui::TabPages::Start::ByHost};
};

using namespace frame::steps;
const frame::Windows residenceRows{[](frame::WindowTable& table) {
  table.page<QVZZMainWindow>("qvzzmainwin")
      .atlas(ATLAS)
      .once(add)
      .then(name, hidden, busy, setData, add);
}};

}  // namespace
}  // namespace residence
