#include "features/territory/tabs.h"
#include "frame/window_table.h"
#include "ui/blocks/backdrop.h"
#include "ui/blocks/tab_pages.h"

namespace territory {
namespace {

// The frame around the domains and their rankings. It shows once the domains have come.
class QVJiangshanruhuaMainWin final : public ui::GameNewWindow {
 public:
  QVJiangshanruhuaMainWin() { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    coverCloses = false;
    setTexts({{"title", "Atitle_jiangshanrh"}});
  }

  ui::Backdrop land_{*this, "header", "territory_land", "jpg"};
  ui::TabSet tabs_{*this, "tabs", {"jiangshan_lingyu", "jiangshan_paihang"}};
  ui::TabPages pages_{*this, tabs_, "scalingWin", {domainTab, rankingTab}};
};

using namespace frame::steps;
const frame::Windows territoryRows{[](frame::WindowTable& table) {
  table.page<QVJiangshanruhuaMainWin>("qvjiangshanruhuawin").once(add).then(name, add);
}};

}  // namespace
}  // namespace territory
