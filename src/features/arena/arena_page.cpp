#include "features/arena/tabs.h"
#include "frame/window_table.h"
#include "ui/blocks/backdrop.h"
#include "ui/blocks/tab_pages.h"

namespace arena {
namespace {

// The frame around the three ladders and the shop. Each tab asks the server by itself.
class QVBiwuMainWindow final : public ui::GameNewWindow {
 public:
  QVBiwuMainWindow() { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    coverCloses = false;
    setTexts({{"title", "Atitle_jingjichang"}});
  }

  ui::Backdrop gate_{*this, "header", "arena_gate", "jpg"};
  ui::TabSet tabs_{*this, "tabs", {"qv_ac_434", "qv_ac_435", "qv_ac_436", "qv_ac_144"}};
  ui::TabPages pages_{
      *this, tabs_, "scalingWin", {personalLadder, teamLadder, nationLadder, exchangeShop}};
};

using namespace frame::steps;
const frame::Windows arenaRows{[](frame::WindowTable& table) {
  table.page<QVBiwuMainWindow>("jingjiWin").once(add).then(name, add);
}};

}  // namespace
}  // namespace arena
