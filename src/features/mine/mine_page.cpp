/*
 * Puts digging and synthesis behind two tabs in one window and registers that window as a page. An
 * opening with showtype 1 goes to synthesis, whose start waits for the player's mine fields; with
 * another value the pages start at once.
 */
#include "core/war_events.h"
#include "features/mine/tabs.h"
#include "frame/window_table.h"
#include "ui/blocks/tab_pages.h"

namespace mine {
namespace {

// Hosts the two tabs. Neither shows before the player's mine fields have been asked for.
class QVKuangMainWindow final : public ui::GameNewWindow {
 public:
  QVKuangMainWindow() { loadUIXml(); }

  void setData(const core::Fields& opening) {
    if (opening.integer("showtype") != 1) return pages_.start();
    tabs_.mark(SYNTHESIS);
    onceMineIsKnown(*this, [this] { pages_.start(); });
  }

  void hide() override {
    // A tab's page can be null here, so each is checked before it is disposed of.
    for (const std::size_t tab : {DIG, SYNTHESIS})
      if (GameNewWindow* page = pages_.page(tab)) page->dispose();
    GameNewWindow::hide();
  }

 private:
  static constexpr std::size_t DIG = 0, SYNTHESIS = 1;

  void onInitUIComplete() override {
    setTexts({{"title", "Atitle_kuangdong"}});
    addListener(core::STAR_WAR_WITH_KUANG, [this] { hide(); });
  }

  // pages_ is built from tabs_, so tabs_ must stay declared before it. DIG and SYNTHESIS are
  // positions in both lists, whose orders must agree.
  ui::TabSet tabs_{*this, "tabs", {"kuang_wakuang", "kuang_hecheng"}};
  ui::TabPages pages_{
      *this, tabs_, "scalingWin", {digTab, synthesisTab}, ui::TabPages::Start::ByHost};
};

using namespace frame::steps;
const frame::Windows minePageRows{[](frame::WindowTable& table) {
  table.page<QVKuangMainWindow>("qvkuangwin").atlas("kuangdong").once(add).then(name, setData, add);
}};

}  // namespace
}  // namespace mine
